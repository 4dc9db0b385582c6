/*
 * Checks the kept tokens against the browser's real IndexedDB and cryptography: who gets a token
 * back, what lies in the database, and what happens when decryption fails or is not there.
 */
import { expect, test, vi } from "vitest";
import { keptCredentials } from "./kept-credentials.ts";

const ann = { userId: 1, customerId: 7 };
const server = "acme.example";

/** Everything that the database holds, as text. */
async function dump(): Promise<string> {
  const database = await new Promise<IDBDatabase>((resolve) => {
    const request = indexedDB.open("KeptCredentials");
    request.onsuccess = () => resolve(request.result);
  });
  const rows = await new Promise<{ sealed: ArrayBuffer }[]>((resolve) => {
    const request = database.transaction("tokens").objectStore("tokens").getAll();
    request.onsuccess = () => resolve(request.result);
  });
  database.close();
  // Latin-1 gives one character for each byte, so sealed bytes decode without an error and a token
  // stored as plain text would be found.
  return rows.map(({ sealed }) => new TextDecoder("latin1").decode(sealed)).join();
}

test("keeps one token for each owner, and none in the clear", async () => {
  await keptCredentials.set(ann, server, "first-token");
  await keptCredentials.set(ann, server, "second-token");
  // The same user id under another customer is another owner: the records are named `7-1` and
  // `8-1`.
  await keptCredentials.set({ userId: 1, customerId: 8 }, server, "other-token");
  expect(await keptCredentials.get(ann, server)).toBe("second-token");
  expect(await keptCredentials.get(ann, "elsewhere.example")).toBeNull();
  expect(await dump()).not.toContain("token");
  await keptCredentials.delete(ann);
  expect(await keptCredentials.get(ann, server)).toBeNull();
  expect(await keptCredentials.get({ userId: 1, customerId: 8 }, server)).toBe("other-token");
});

test("a token that can no longer be read counts as none", async () => {
  await keptCredentials.set(ann, server, "token");
  const decrypt = vi
    .spyOn(crypto.subtle, "decrypt")
    .mockRejectedValue(new DOMException("", "OperationError"));
  expect(await keptCredentials.get(ann, server)).toBeNull();
  decrypt.mockRestore();
});

test("keeps none where the browser has no cryptography", async () => {
  // Without `subtle` no key can be had, so `set` returns before it writes. `getRandomValues` is
  // bound because it fails when called on another object. The owner is a new one, so no earlier
  // token can be found.
  vi.stubGlobal("crypto", { getRandomValues: crypto.getRandomValues.bind(crypto) });
  await keptCredentials.set({ userId: 3, customerId: 7 }, server, "token");
  expect(await keptCredentials.get({ userId: 3, customerId: 7 }, server)).toBeNull();
  vi.unstubAllGlobals();
});
