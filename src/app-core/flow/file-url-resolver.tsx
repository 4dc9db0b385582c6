/*
 * Ties the lookup of file addresses to the life of a component. Effects pass it the files and
 * uploads, it hands back a new map of states through the state setter, and that redraws the
 * contents.
 */
import { type ReactNode, useEffect, useState } from "react";
import type { UploadRecord } from "../../storage/rows/upload.ts";
import type { CommonDeps } from "../common-deps.ts";
import { AppCore_tryRender } from "../error/try-render.tsx";
import { FileAddresses } from "./file-addresses.ts";
import type { FileUrlStates } from "./widget-contract.ts";

type Props = {
  deps: CommonDeps;
  fileIds: string[];
  uploads: UploadRecord[];
  readBlob: (fileId: string) => Promise<Blob | null>;
  render: (fileUrlStates: FileUrlStates) => ReactNode;
};

/** Draws its contents with the addresses of the files. They hold for as long as it stays on the screen. */
export function Flow_FileUrlResolver({ deps, fileIds, uploads, readBlob, render }: Props) {
  const [fileUrlStates, onChange] = useState<FileUrlStates>(new Map());
  // The initialiser runs for the first render only, so later renders keep the same instance and
  // its object addresses.
  const [addresses] = useState(
    () => new FileAddresses({ readBlob, getFile: deps.httpClient.getFile, onChange }),
  );
  // Without a dependency list this runs after every render, which is how new uploads get noticed.
  useEffect(() => addresses.follow(fileIds, uploads));
  useEffect(() => () => addresses.release(), [addresses]);
  return AppCore_tryRender(deps, () => render(fileUrlStates));
}
