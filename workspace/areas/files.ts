/*
 * Keeps a record of each file in a table and its bytes in the workspace's contents. Large files
 * take several calls: the record is added, an upload started, an address fetched for each part,
 * and the upload completed. Other files come whole, as base64 in one call. The record's status
 * decides whether `getFile` gives out an address.
 */
import type { FileRecord } from "../records.ts";
import { existing, fileIsComplete, Refusal } from "../refusal.ts";
import type { Area } from "./area.ts";
import { fileAddress, fileIdOf } from "./file-address.ts";

export const files = {
  /** Gives the file's own address in the object storage; without `doNotRedirect` the server leads there. */
  getFile: ({ workspace, params, query, storageAddress }) => {
    const { fileId, status } = existing(workspace.tables.files.get(params.fileId), "file");
    if (status !== "complete") throw new Refusal(404, "File is not complete");
    const thumbnail = query.thumbnail === "true" ? "?thumbnail=true" : "";
    return `${storageAddress}/files/${workspace.settings.slug}/${encodeURIComponent(fileId)}${thumbnail}`;
  },

  getFileMeta: ({ workspace, params }) => toMeta(existing(workspace.tables.files.get(params.fileId), "file")),

  getFileMetaBulk: ({ workspace, body }) => ({
    fileMeta: body.fileIds.flatMap((id: string) => {
      // Unknown ids are left out, so the answer can be shorter than the question.
      const file = workspace.tables.files.get(id);
      return file ? [toMeta(file)] : [];
    }),
  }),

  addFileMeta: ({ workspace, body }) => {
    const { files } = workspace.tables;
    // A repeated call changes nothing; otherwise it would set a complete file back to "started".
    if (!files.get(body.fileId)) files.put({ ...body, status: "started" });
  },

  startMultipartUpload: ({ workspace, body: { fileId, mimeType } }) => {
    // The record has to be there already, so `addFileMeta` comes first.
    const { status } = existing(workspace.tables.files.get(fileId), "file");
    if (status === "complete") throw new Refusal(400, fileIsComplete);
    workspace.tables.files.change(fileId, { mimeType });
    return { uploadId: workspace.uploads.start(fileId) };
  },

  generateUploadPartUrl: ({ workspace, storageAddress, body: { uploadId, part } }) => ({
    uploadUrl: `${storageAddress}/parts/${workspace.settings.slug}/${uploadId}/${part}`,
  }),

  completeMultipartUpload: async ({ workspace, body: { fileId, uploadId, eTags } }) => {
    const bytes = workspace.uploads.complete(uploadId, eTags);
    if (!bytes) throw new Refusal(400, "The parts do not make a whole file");
    // The bytes go first: the status opens the file to `getFile`, and a failed write must leave it
    // closed.
    await workspace.contents.write(fileId, bytes);
    workspace.tables.files.change(fileId, { status: "complete", fileSizeInBytes: bytes.length });
  },

  /** Photos of visits, and signatures, come whole. */
  "file.put": async ({ workspace, body: { fileName, file, type } }) => {
    // "ab12.png" is kept under the id "ab12".
    const fileId = fileIdOf(fileName);
    const bytes = Buffer.from(file, "base64");
    await workspace.contents.write(fileId, bytes);
    workspace.tables.files.put({
      fileId,
      fileName,
      extension: `.${type}`,
      mimeType: `image/${type}`,
      fileSizeInBytes: bytes.length,
      createdAt: new Date().toISOString(),
      status: "complete",
    });
  },

  generateUploadUrl: () => undefined,
} satisfies Area;

/**
 * Takes out the fields that stay on the server, and adds the address that the app reads the id
 * from, not the one in the object storage.
 */
const toMeta = ({ mimeType: _, text: __, demoFile: ___, ...file }: FileRecord) => ({
  ...file,
  fetchUrl: fileAddress(file.fileId),
});
