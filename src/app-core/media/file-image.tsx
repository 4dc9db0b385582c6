/*
 * Has AppCore_fetchFileUrl turn a file's url into an address that can be shown, and hands that to
 * the caller's render function through AppCore_renderAsync.
 */
import type { ReactNode } from "react";
import { AppCore_fetchFileUrl } from "../../sync/pictures/fetch-file-url.ts";
import type { CommonDeps } from "../common-deps.ts";
import type { GuardDeps } from "../error/try-render.tsx";
import { AppCore_renderAsync } from "../ui/render-async.tsx";

type Deps = GuardDeps & Pick<CommonDeps, "httpClient">;

/** Shows a file of the server by its own address, or null when there is none. */
export function AppCore_withFileImage(
  deps: Deps,
  url: string | null,
  render: (address: string | null) => ReactNode,
) {
  return AppCore_renderAsync(deps, url, () => AppCore_fetchFileUrl(deps, url), render);
}

export function AppCore_withFileImageOrFallback(
  deps: Deps,
  url: string | null,
  render: (address: string) => ReactNode,
) {
  // Here render never gets null: the fallback icon steps in, so the address can go straight into a
  // src.
  return AppCore_withFileImage(deps, url, (address) =>
    render(address ?? deps.getImage("quelby-fallback-icon")),
  );
}
