/*
 * Sends one 25 MB file through a workspace's client and the storage, then reads it back. The order
 * matters: metadata first, then the upload, then the parts, whose tags go to the completing call
 * in part order. The downloads check the whole, a range and the thumbnail.
 */
import { randomBytes } from "node:crypto";
import { afterAll, beforeAll, expect, test } from "vitest";
import { clientOf } from "./client.ts";
import { type Servers, startServers } from "./servers.ts";
import { Workspace } from "./workspace.ts";

let servers: Servers;
beforeAll(async () => {
  servers = await startServers();
});
afterAll(() => servers.stop());

test("a file sent in three parts comes back byte for byte, whole and in ranges", async () => {
  const workspace = Workspace.fromSeed({ slug: "files", name: "Files", people: [{ id: 1, name: "Ann" }] });
  const ann = clientOf(servers, servers.add(workspace), "Ann");
  const [fileId, partSize] = ["f1", 10 * 1024 * 1024];
  const bytes = randomBytes(25_000_000);

  const meta = { fileId, extension: ".mp4", createdAt: new Date().toISOString(), fileName: "leak.mp4" };
  await ann("addFileMeta", { body: { ...meta, fileSizeInBytes: bytes.length } });
  const { uploadId } = await ann("startMultipartUpload", { body: { fileId, mimeType: "video/mp4" } });
  const eTags: string[] = [];
  for (let part = 1; part <= 3; part += 1) {
    const { uploadUrl } = await ann("generateUploadPartUrl", { body: { part, fileId, uploadId } });
    // Parts count from 1, so part 1 is bytes 0 to 10485759. Part 3 starts at 20971520, and
    // subarray stops at the buffer's end, which leaves it 4028480 bytes.
    const body = bytes.subarray((part - 1) * partSize, part * partSize);
    const headers = { Origin: "http://127.0.0.1:5173" };
    const answer = await fetch(uploadUrl, { method: "PUT", body, headers });
    expect(answer.headers.get("access-control-expose-headers")).toBe("ETag");
    eTags.push(answer.headers.get("etag") ?? "");
  }
  await ann("completeMultipartUpload", { body: { eTags, uploadId, fileId } });

  const address = await ann("getFile", { params: { fileId }, query: { doNotRedirect: "true" } });
  const whole = await fetch(address);
  expect(whole.headers.get("content-type")).toBe("video/mp4");
  expect(Buffer.from(await whole.arrayBuffer()).equals(bytes)).toBe(true);
  // Ten bytes across the seam of parts 1 and 2, five from each. A range includes its last byte and
  // subarray excludes its end, hence 10485765 below.
  const range = await fetch(address, { headers: { Range: "bytes=10485755-10485764" } });
  expect(range.status).toBe(206);
  expect(Buffer.from(await range.arrayBuffer())).toEqual(bytes.subarray(10485755, 10485765));

  const plain = `http://127.0.0.1:${servers.ports.customer}/api/files/${fileId}`;
  expect(Buffer.from(await (await fetch(plain)).arrayBuffer()).equals(bytes)).toBe(true);
  // The file is a video, so the storage answers with a drawing instead of the content.
  const thumbnail = await fetch(`${plain}?thumbnail=true`);
  expect(thumbnail.headers.get("content-type")).toMatch(/^image\//);
});
