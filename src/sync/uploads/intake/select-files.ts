import { whileAway } from "../../../base/device/away.ts";
import { openFileDialog } from "../../../base/device/file-dialog.ts";
import { type ChosenFile, requireShell } from "../../../base/device/shell.ts";
import type { Logger } from "../../../base/log/logger.ts";
import { Util_newId } from "../../../base/util/new-id.ts";
import type { FileUploadData } from "../../../storage/rows/upload.ts";
import { Uplo_bufferSource, Uplo_fileSource } from "../content.ts";
import { Uplo_makeFileUploadData } from "../file-description.ts";
import { uploadQueue } from "../queue.ts";
import { Uplo_isInvalid } from "../states.ts";
import { namedByType } from "./named-by-type.ts";
import { keepContent, writeContent } from "./write-content.ts";

type Selection = {
  groupId: string;
  acceptedExtensions: readonly string[];
  customer: number;
  logger: Logger;
  /** Gets the work that begins once files are chosen, not the choice itself: a dismissed dialog may never answer. */
  follow: <Result>(work: Promise<Result>) => Promise<Result>;
};

const queue = (file: FileUploadData, { acceptedExtensions, customer, groupId }: Selection) =>
  uploadQueue.addUpload(file, acceptedExtensions, undefined, customer, groupId);

/** Gives nothing when the person picked nothing. Fails when the device cannot keep the file. */
export async function Uplo_selectFileOnDevice(selection: Selection): Promise<FileUploadData | null> {
  // A long table, which every start of the app would carry.
  const { Util_mimeTypeFromExtension } = await import("../../../base/files/mime-types.ts");
  const types = selection.acceptedExtensions.map(Util_mimeTypeFromExtension).join(",");
  const shell = requireShell(globalThis.deviceShell);
  const chosen = await whileAway(() => shell.chooseFile(types));
  if (chosen) return selection.follow(takeDeviceFile(chosen, selection));
  selection.logger.log("User didn't select a file");
  return null;
}

async function takeDeviceFile(
  { name, data, mediaType }: ChosenFile,
  selection: Selection,
): Promise<FileUploadData> {
  const fileName = await namedByType(name, mediaType);
  const file = Uplo_makeFileUploadData(Util_newId(), fileName, data.byteLength, mediaType);
  const upload = await queue(file, selection);
  // A refused file is given back, too: screens show the reason that is stored with its upload.
  if (Uplo_isInvalid(upload)) return file;
  await keepContent(upload, Uplo_bufferSource(data), selection.logger);
  return file;
}

/** Gives the files as soon as they are queued. Their content is written afterwards, one after the other. */
export async function Uplo_selectFilesInBrowser(selection: Selection): Promise<FileUploadData[]> {
  const accept = selection.acceptedExtensions.join(", ");
  const chosen = testDriversFiles() ?? (await whileAway(() => openFileDialog({ accept, multiple: true })));
  return selection.follow(takeFiles(chosen, selection));
}

async function takeFiles(contents: File[], selection: Selection): Promise<FileUploadData[]> {
  const chosen = contents.map((content) => ({
    content,
    // Each is described before any is queued: one without a known extension fails the selection.
    file: Uplo_makeFileUploadData(Util_newId(), content.name, content.size, content.type),
  }));
  const writers: (() => Promise<unknown>)[] = [];
  try {
    for (const { file, content } of chosen) {
      const upload = await queue(file, selection);
      if (Uplo_isInvalid(upload)) continue;
      writers.push(() => writeContent(upload, Uplo_fileSource(content), selection.logger));
    }
  } finally {
    void inTurn(writers); // also when a later one could not be queued: these are
  }
  return chosen.map(({ file }) => file);
}

async function inTurn(works: (() => Promise<unknown>)[]): Promise<void> {
  for (const work of works) await work();
}

declare global {
  /** What a test driver hands to the app. */
  var E2E: { htmlFileSelectFiles?: { name: string; content: string; mimeType: string }[] } | undefined;
}

function testDriversFiles(): File[] | undefined {
  return globalThis.E2E?.htmlFileSelectFiles?.map(({ name, content, mimeType }) => {
    const bytes = Uint8Array.from(atob(content), (character) => character.charCodeAt(0));
    return new File([bytes], name, { type: mimeType });
  });
}
