/*
 * Runs the ways by which a file enters the upload queue: picked in a browser, picked on a device,
 * handed over as a blob, or left by the camera. Each test prepares such a source, calls the intake
 * and reads the stored records and pieces back. Browser selections and camera photos are written
 * after the call has returned, so their tests poll with `patiently`; the other two are written
 * before it returns. A `slice` that throws plays the full disk, since content is read through it.
 */
import { afterEach, beforeAll, beforeEach, expect, test, vi } from "vitest";
import { patiently } from "../../../test/patiently.ts";
import { openDevice, statusOf, storedChunks } from "../../../test/uploading-device.ts";
import { fakeShell } from "../../base/device/fake-shell.ts";
import { UnrecognisedExtensionError } from "../../base/files/file-types.ts";
import { DeviceDB_clearUploads, uploads } from "../../storage/device-db/device-db.ts";
import { readBlob } from "./content.ts";
import {
  blobSaveAndUpload,
  Uplo_keepsAllFiles,
  Uplo_resumeDeviceFiles,
  Uplo_saveFile,
  Uplo_selectFile,
} from "./intake.ts";
import { uploadQueue } from "./queue.ts";

beforeAll(openDevice);
beforeEach(DeviceDB_clearUploads);
// Both globals outlive a test. A leftover E2E list, for one, would answer the next browser
// selection in place of the dialog.
afterEach(() => {
  globalThis.deviceShell = undefined;
  globalThis.E2E = undefined;
});

const sizeLimit = 1_000_000_000;
const select = (...accepted: string[]) => Uplo_selectFile("report", accepted, 1);
/**
 * Each file contains its own name, in base64 as testDriversFiles expects it, so the stored content
 * tells which file it came from.
 */
const choose = (...names: string[]) => {
  globalThis.E2E = {
    htmlFileSelectFiles: names.map((name) => ({ name, content: btoa(name), mimeType: "text/plain" })),
  };
};
const settled = (fileId: string) =>
  patiently(async () => expect(await statusOf(fileId)).toBe("UploadPendingSendFileMeta"));

/**
 * The own property hides the size that the blob would report, so a file at the limit needs no
 * gigabyte of memory.
 */
function withSize<Content extends Blob>(content: Content, size: number): Content {
  return Object.defineProperty(content, "size", { value: size });
}

test("queues the files that a person picks in a browser", async () => {
  choose("a.pdf", "b.txt", "c.png");
  const files = (await select(".pdf", ".txt")) as { fileId: string; fileName: string }[];
  expect(files.map(({ fileName }) => fileName)).toEqual(["a.pdf", "b.txt", "c.png"]);
  const [a, b, c] = files.map(({ fileId }) => fileId) as [string, string, string];
  // Contents are written one after the other in the order of choice, so once b is settled, a is
  // written too.
  await settled(b);
  expect(await (await readBlob(a))?.text()).toBe("a.pdf");
  expect(await uploadQueue.getUpload(c)).toMatchObject({
    status: "UploadInvalid",
    reason: { type: "InvalidExtension" },
  });
  // The refused c has a record but no pieces. The other two fit into one piece each, with index 0;
  // their ids are new in each run, hence the sorting.
  expect(await storedChunks()).toEqual([`${a}-0`, `${b}-0`].sort());
});

test("a selection with a file of an unknown kind queues none of them", async () => {
  choose("a.pdf", "b.exe");
  await expect(select(".pdf")).rejects.toThrow(UnrecognisedExtensionError);
  expect(await uploads().count()).toBe(0);
});

test.each([
  ["image/png", ".png"],
  ["image/svg+xml", ".svg"],
  ["video/quicktime", ".mov"],
])("queues a blob of type %s as a %s file", async (type, extension) => {
  const { fileId, fileName } = await blobSaveAndUpload("report", new Blob(["drawing"], { type }), 1);
  expect(fileName).toBe(fileId + extension);
  expect(await statusOf(fileId)).toBe("UploadPendingSendFileMeta");
  expect(await readBlob(fileId)).toMatchObject({ type, size: 7 });
});

// The first two fail before anything is queued. The last has exactly the limit as its size, so the
// queue refuses it, and that happens before its content is read.
test.each([
  ["without a type", new Blob(["?"]), "Blob has no mimetype"],
  ["of an unknown kind", new Blob(["?"], { type: "image/gif" }), "is unrecognised"],
  ["that is too big", withSize(new Blob([], { type: "image/png" }), sizeLimit), "FileTooBig"],
])("tells who saves a blob %s", async (_name, blob, message) => {
  await expect(blobSaveAndUpload("report", blob, 1)).rejects.toThrow(message);
  expect(await storedChunks()).toEqual([]);
});

test("tells who saves a blob that the device cannot keep", async () => {
  const blob = new Blob(["photo"], { type: "image/jpeg" });
  blob.slice = () => {
    throw new Error("The disk is full");
  };
  await expect(blobSaveAndUpload("report", blob, 1)).rejects.toThrow("could not keep the file");
  // The upload is queued before its content is written, so its record stays behind with the failed
  // state while the caller gets the error.
  expect(await uploads().toArray()).toMatchObject([{ status: "UploadWriteToDiskFailed" }]);
});

test("queues the file that a person picks on a device", async () => {
  const chosen = { name: "a.pdf", data: new Uint8Array([1, 2, 3]), mediaType: "application/pdf" };
  const chooseFile = vi.fn(async (): Promise<typeof chosen | null> => chosen);
  globalThis.deviceShell = fakeShell("Android", { chooseFile }).shell;
  const [file] = await select(".pdf", ".png");
  expect(chooseFile).toHaveBeenCalledWith("application/pdf,image/png");
  expect(await statusOf(file!.fileId)).toBe("UploadPendingSendFileMeta");

  chooseFile.mockResolvedValueOnce({ ...chosen, name: "document 1000000033" }); // as some phones name it
  // The name has no extension, so namedByType appends the one that belongs to application/pdf.
  expect(await select(".pdf", ".png")).toMatchObject([{ fileName: "document 1000000033.pdf" }]);

  // The shell offers a.pdf again, which this selection does not accept. The file is still given
  // back, and the reason is found on its stored upload.
  const [refused] = await select(".png");
  expect((await uploadQueue.getUpload(refused!.fileId)).reason?.type).toBe("InvalidExtension");
  chooseFile.mockResolvedValueOnce(null);
  expect(await select(".pdf")).toEqual([null]);

  const data = new Uint8Array([1]);
  // The shell hands over bytes and not a Blob, so the failing slice has to sit on the array that
  // Uplo_bufferSource reads.
  data.slice = () => {
    throw new Error("The disk is full");
  };
  chooseFile.mockResolvedValueOnce({ ...chosen, data });
  await expect(select(".pdf")).rejects.toThrow("could not keep the file");
});

/** A device whose camera left one photo. */
function takePhoto({ size = 5, onRead = () => {} }) {
  const file = withSize(new File(["photo"], "photo.jpg", { type: "image/jpeg" }), size);
  // Calls onRead before each read, then the prototype's slice; calling file.slice here would
  // recurse without end.
  file.slice = (...range) => {
    onRead();
    return Blob.prototype.slice.apply(file, range);
  };
  // Only records the call: resolveFile goes on giving the photo afterwards, unless a test replaces
  // it.
  const remove = vi.fn(async () => {});
  const resolveFile = async () => ({ file: async () => file, remove });
  globalThis.deviceShell = fakeShell("Android", { resolveFile }).shell;
  return remove;
}

const savePhoto = () => Uplo_saveFile("photo", "report", "file:///tmp/photo.jpg", 1);

test("removes the camera's file once its content is written", async () => {
  const remove = takePhoto({});
  await savePhoto();
  // Uplo_saveFile leaves the takeover to a later timer and does not wait for it, so the only copy
  // must still be there now.
  expect(remove).not.toHaveBeenCalled();
  await patiently(() => expect(remove).toHaveBeenCalled());
  expect(await uploadQueue.getUpload("photo")).toMatchObject({
    status: "UploadPendingSendFileMeta",
    fileUploadData: { fileName: "photo.jpg" },
  });
  expect(await (await readBlob("photo"))?.text()).toBe("photo");
});

test("keeps the camera's file when its content cannot be written, and writes it at the next start", async () => {
  // Only the first read fails. Later ones find a mock that does nothing, so the second attempt
  // succeeds.
  const onRead = vi.fn().mockImplementationOnce(() => {
    throw new Error("The disk is full");
  });
  const remove = takePhoto({ onRead });
  await savePhoto();
  await patiently(async () => expect(await statusOf("photo")).toBe("UploadWriteToDiskFailed"));
  expect(remove).not.toHaveBeenCalled();

  await Uplo_resumeDeviceFiles();
  expect(await statusOf("photo")).toBe("UploadPendingSendFileMeta");
  expect(await (await readBlob("photo"))?.text()).toBe("photo");
  expect(remove).toHaveBeenCalledTimes(1);
});

test("two runs at once neither lose a photo that found no room before, nor write it twice", async () => {
  const onRead = vi.fn().mockImplementationOnce(() => {
    throw new Error("The disk is full");
  });
  const remove = takePhoto({ onRead });
  await savePhoto();
  await patiently(async () => expect(await statusOf("photo")).toBe("UploadWriteToDiskFailed"));
  const { resolveFile } = globalThis.deviceShell!;
  let asked = 0;
  // The first question gets the photo, any later one hears that there is none, but only after the
  // photo was removed. If both runs worked at once, the second would take that answer for a lost
  // file and delete the upload that the first had just saved.
  globalThis.deviceShell!.resolveFile = async (address) => {
    if (++asked === 1) return resolveFile(address);
    await patiently(() => expect(remove).toHaveBeenCalled()); // answers late
    throw { status: 1 };
  };
  await Promise.all([Uplo_resumeDeviceFiles(), Uplo_resumeDeviceFiles()]);
  // This would hold for a deleted upload as well, since nothing unkept is left then. The content
  // read next shows that the photo survived.
  expect(await Uplo_keepsAllFiles("report")).toBe(true);
  expect(await (await readBlob("photo"))?.text()).toBe("photo");
});

test("gives up a camera's file only when the device says that there is none", async () => {
  takePhoto({
    onRead: () => {
      throw new Error("The disk is full");
    },
  });
  await savePhoto();
  await patiently(async () => expect(await statusOf("photo")).toBe("UploadWriteToDiskFailed"));
  // The order matters, as both rows use the same photo: status 2 must leave its record for another
  // run, then status 1 deletes it, and statusOf finds nothing.
  for (const [error, status] of [
    [{ status: 2 }, "UploadWriteToDiskFailed"],
    [{ status: 1 }, undefined],
  ]) {
    globalThis.deviceShell = fakeShell("Android", { resolveFile: () => Promise.reject(error) }).shell;
    await Uplo_resumeDeviceFiles();
    expect(await statusOf("photo")).toBe(status);
  }
});

test("removes the camera's file at once when the queue refuses it", async () => {
  // A size equal to the limit is refused. No takeover follows that could remove the file later, so
  // Uplo_saveFile has to do it before it throws.
  const remove = takePhoto({ size: sizeLimit });
  await expect(savePhoto()).rejects.toThrow("FileTooBig");
  expect(remove).toHaveBeenCalled();
});
