import { ErrorMessages } from "../../../api/error-messages.ts";
import { Serv_isHttpError } from "../../../api/http-error.ts";
import type { httpClient } from "../../../api/service.ts";
import type { ExtensibleFile } from "../../../engine/answer-model.ts";
import type { FileMeta } from "../../../storage/rows/file-meta.ts";

export type PhotoOrVideo = { type: ExtensibleFile["type"]; file: FileMeta; annotation?: FileMeta };

/** What the server knows of the files that belong to a completed action. */
export type Attachments = { documents: FileMeta[]; media: PhotoOrVideo[] };

type Deps = { httpClient: Pick<typeof httpClient, "getFileMeta"> };

/** Asks the server about each file. Fails when it can't tell about one: a list with gaps would pass for the whole. */
export async function fetchAttachments(
  { httpClient }: Deps,
  fileIds: readonly string[] = [],
  extensibleFiles: readonly ExtensibleFile[] = [],
): Promise<Attachments> {
  const getFileMeta = (fileId: string) => httpClient.getFileMeta(fileId).catch(onItsWay(fileId));
  const photoOrVideo = async (item: ExtensibleFile): Promise<PhotoOrVideo> => {
    if (item.type === "VideoFile") return { type: item.type, file: await getFileMeta(item.video) };
    const [file, annotation] = await Promise.all([
      getFileMeta(item.photo),
      item.annotation ? getFileMeta(item.annotation) : undefined,
    ]);
    return { type: item.type, file, annotation };
  };
  const [documents, media] = await Promise.all([
    Promise.all(fileIds.map(getFileMeta)),
    Promise.all(extensibleFiles.map(photoOrVideo)),
  ]);
  return { documents, media };
}

/** Stands in for a file that the server does not know: it hears of a file only when a device begins to send it. */
const onItsWay =
  (fileId: string) =>
  (error: unknown): FileMeta => {
    const isUnknown = Serv_isHttpError(error) && error.message === ErrorMessages.doesNotExist("file");
    if (!isUnknown) throw error;
    const nothingYet = { fileName: "", extension: "", fileSizeInBytes: 0, fetchUrl: null };
    return { fileId, ...nothingYet, createdAt: new Date(), status: "started" };
  };
