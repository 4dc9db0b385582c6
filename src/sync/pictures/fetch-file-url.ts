import type { httpClient } from "../../api/service.ts";
import type { err } from "../../base/log/crash-report.ts";

type Deps = { httpClient: typeof httpClient; reportError: typeof err };

/** The address at which the server's file of ".../api/files/<id>" can be fetched; null for other addresses. */
export async function AppCore_fetchFileUrl(deps: Deps, url: string | null): Promise<string | null> {
  if (url === null) return null;
  try {
    const { pathname, searchParams } = new URL(url);
    const [, api, files, fileId] = pathname.split("/");
    if (api !== "api" || files !== "files" || !fileId) return null;
    const thumbnail = searchParams.get("thumbnail") === "true";
    return await deps.httpClient.getFile(fileId, { thumbnail, doNotRedirect: true });
  } catch (error) {
    deps.reportError(error, {});
    return null;
  }
}
