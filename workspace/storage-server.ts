/*
 * Takes uploaded parts over PUT and serves files over GET, both for the workspace that the slug
 * names. Parts stay in the workspace's uploads until Uploads.complete joins them. A file's bytes
 * come from a demo file, a text in its record or the workspace's contents, and go out whole or as
 * one range.
 */
import { readFile } from "node:fs/promises";
import cors from "@fastify/cors";
import type { FastifyInstance, FastifyReply } from "fastify";
import { answer } from "./answer.ts";
import { basicServer } from "./basic-server.ts";
import { demoFilePath } from "./demo/files/path.ts";
import type { FileRecord } from "./records.ts";
import { existing } from "./refusal.ts";
import type { Servers } from "./servers.ts";
import type { Workspace } from "./workspace.ts";

type FileParams = { slug: string; fileId: string };
type PartParams = { slug: string; uploadId: string; part: string };

/** The object storage: takes the parts of files and gives whole files back, to whoever knows the address. */
export function storageServer(servers: Servers): FastifyInstance {
  const app = basicServer();
  void app.register(cors, { methods: ["GET", "PUT"], exposedHeaders: ["ETag"] });
  const workspaceOf = ({ slug }: { slug: string }) => existing(servers.workspaces.get(slug), "workspace");

  app.put<{ Params: PartParams }>("/parts/:slug/:uploadId/:part", (request, reply) => {
    const workspace = workspaceOf(request.params);
    const { uploadId, part } = request.params;
    return answer({ workspace, operation: "storage.putPart" }, request, reply, () => {
      const bytes = Buffer.isBuffer(request.body) ? request.body : Buffer.alloc(0);
      // Path parameters are text, while Uploads keys parts by number: stored under "1", part 1
      // would not be found by complete, which looks up index + 1.
      const tag = existing(workspace.uploads.take(uploadId, Number(part), bytes), "upload");
      return reply.header("ETag", tag).send();
    });
  });

  app.get<{ Params: FileParams; Querystring: { thumbnail?: string } }>(
    "/files/:slug/:fileId",
    (request, reply) => {
      const workspace = workspaceOf(request.params);
      return answer({ workspace, operation: "storage.getFile" }, request, reply, async () => {
        const file = existing(workspace.tables.files.get(request.params.fileId), "file");
        // A file without a known type gets the drawing too; an image is sent as its own thumbnail.
        if (request.query.thumbnail && !file.mimeType?.startsWith("image/")) return sendDrawing(reply, file);
        const bytes = existing(await readContent(workspace, file), "file");
        return sendRange(
          reply.type(file.mimeType ?? "application/octet-stream"),
          bytes,
          request.headers.range,
        );
      });
    },
  );
  return app;
}

function readContent({ contents }: Workspace, { fileId, text, demoFile }: FileRecord) {
  if (demoFile) return readFile(demoFilePath(demoFile));
  // Compared with undefined, so that an empty text still counts as content.
  return text === undefined ? contents.read(fileId) : Buffer.from(text);
}

function sendRange(reply: FastifyReply, bytes: Buffer, range = "") {
  void reply.header("Accept-Ranges", "bytes");
  const [, first, last] = /^bytes=(\d*)-(\d*)$/.exec(range) ?? [];
  // Without a header, or with several ranges, another unit or a bare "bytes=-", both are empty and
  // the whole file goes out.
  if (!first && !last) return reply.send(bytes);
  // Without a first byte, the number counts from the end: "bytes=-200" of 1000 bytes starts at
  // 800, and "bytes=-2000" at 0.
  const start = first ? Number(first) : Math.max(0, bytes.length - Number(last));
  const end = first && last ? Math.min(Number(last), bytes.length - 1) : bytes.length - 1;
  // For 1000 bytes, "bytes=1000-" gives start 1000 and end 999, so there is nothing to send. An
  // empty file has end -1 and lands here too.
  if (start > end) return reply.code(416).header("Content-Range", `bytes */${bytes.length}`).send();
  return reply
    .code(206)
    .header("Content-Range", `bytes ${start}-${end}/${bytes.length}`)
    .send(bytes.subarray(start, end + 1));
}

/** Stands for the small picture of a video or document. */
function sendDrawing(reply: FastifyReply, { extension }: FileRecord) {
  return reply.type("image/svg+xml").send(
    `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 160 120"><rect width="160" height="120" fill="#dde3ea"/>
    <text x="80" y="68" text-anchor="middle" font-family="sans-serif" font-size="22" fill="#4a5a6a">${extension
      .replace(/\W/g, "")
      .toUpperCase()}</text></svg>`,
  );
}
