/*
 * Checks how FileAddresses turns file ids into states that hold an address, taken from a file on
 * this device, from the upload record or from the server. The resolver helper builds it with fakes
 * for reading and fetching, and keeps the latest states passed to onChange. Tests call follow
 * repeatedly with newer upload records, and release to end the work.
 */
import { expect, test, vi } from "vitest";
import type { FileUploadData, UploadRecord, UploadStatus } from "../../storage/rows/upload.ts";
import { FileAddresses } from "./file-addresses.ts";
import type { FileUrlStates } from "./widget-contract.ts";

/**
 * The cast lets a record hold only the fields these tests need.
 */
const upload = (fileId: string, status: UploadStatus, own: Partial<FileUploadData> = {}) =>
  ({ status, fileUploadData: { fileId, fileSizeInBytes: 3, fetchUrl: null, ...own } }) as UploadRecord;

function resolver(own: Partial<ConstructorParameters<typeof FileAddresses>[0]> = {}) {
  let states: FileUrlStates = new Map();
  const deps = {
    readBlob: vi.fn(async (_: string): Promise<Blob | null> => new Blob(["abc"])),
    getFile: vi.fn(async (fileId: string) => `https://files.example/${fileId}`),
    // The state reader looks at this variable when called, so it follows later changes.
    onChange: (changed: FileUrlStates) => {
      states = changed;
    },
    ...own,
  };
  const addresses = new FileAddresses(deps);
  return { ...deps, addresses, state: (fileId: string) => states.get(fileId) };
}

test("a file of this device shows once it is written, and is read once", async () => {
  const { addresses, state, readBlob } = resolver();
  const follow = (status: UploadStatus) => addresses.follow(["a"], [upload("a", status)]);
  follow("UploadWritingFileToDisk");
  expect(state("a")?.status).toBe("in-progress");
  follow("UploadWriteToDiskFailed");
  expect(state("a")?.status).toBe("rejected");
  // A failed write is not final: a new attempt takes the file from rejected back to in-progress.
  follow("UploadWritingFileToDisk");
  expect(state("a")?.status).toBe("in-progress");
  follow("UploadPendingSendFileMeta");
  await vi.waitFor(() => expect(state("a")?.status).toBe("resolved"));
  const { value } = state("a") as { value: string };
  // The address yields the very bytes that readBlob gave, and is expected to stop working after
  // release.
  expect(await (await fetch(value)).text()).toBe("abc");
  follow("Uploaded");
  expect(readBlob).toHaveBeenCalledTimes(1);

  addresses.release();
  await expect(fetch(value)).rejects.toThrow();
});

test("refused and unreadable files say so; photos of a visit bring their address", async () => {
  const { addresses, state } = resolver({ readBlob: async () => null });
  // The address in the record is enough: the state is resolved right after follow, although
  // readBlob gives null here. File "b" has no such address and is rejected once its read comes
  // back empty.
  const visitPhoto = upload("c", "Uploaded", { fileSizeInBytes: -1, fetchUrl: "data:image/png;base64," });
  addresses.follow(["a", "b", "c"], [upload("a", "UploadInvalid"), upload("b", "Uploaded"), visitPhoto]);
  expect(state("a")?.status).toBe("rejected");
  expect(state("c")).toEqual({ status: "resolved", value: "data:image/png;base64," });
  await vi.waitFor(() => expect(state("b")?.status).toBe("rejected"));
});

test("a colleague's file is asked for each minute until the server has it, or the page is left", async () => {
  const waits: { milliseconds: number; end: () => void }[] = [];
  // Waits are noted instead of slept; calling end lets the minute pass at once.
  const sleep = (milliseconds: number) =>
    new Promise<void>((end) => {
      waits.push({ milliseconds, end });
    });
  const getFile = vi.fn().mockRejectedValue(new Error("offline"));
  const { addresses, state } = resolver({ getFile, sleep });
  addresses.follow(["a"], []);
  await vi.waitFor(() => expect(waits).toHaveLength(1));
  expect(waits[0]!.milliseconds).toBe(60_000);
  expect(state("a")?.status).toBe("in-progress");
  // Following the same file during its wait must not send another request, which the count at the
  // end confirms.
  addresses.follow(["a"], []);
  // Holds for the next call alone; after it getFile rejects again, so "b" runs into a wait as
  // well.
  getFile.mockResolvedValueOnce("https://files.example/a");
  waits[0]!.end();
  await vi.waitFor(() =>
    expect(state("a")).toEqual({ status: "resolved", value: "https://files.example/a" }),
  );

  addresses.follow(["b"], []);
  await vi.waitFor(() => expect(waits).toHaveLength(2));
  addresses.release();
  waits[1]!.end();
  // Leaves time for a request after release to show up before the calls are counted.
  await new Promise(setImmediate);
  // Two calls for "a", one failed and one answered, and one for "b". A fourth would mean that
  // release did not stop the retries.
  expect(getFile).toHaveBeenCalledTimes(3);
});
