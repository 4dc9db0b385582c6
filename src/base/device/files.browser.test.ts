/*
 * Reads files through a fake shell into data URLs, in a browser because that takes its
 * `FileReader`.
 */
import { expect, test, vi } from "vitest";
import { fakeShell } from "./fake-shell.ts";
import { Plat_readFileAsDataUrlAndRemove } from "./files.ts";

/**
 * The three letters "abc" are "YWJj" in Base64, which the expected data URL ends with.
 */
const picture = { file: async () => new File(["abc"], "a.jpg", { type: "image/jpeg" }) };

test("reads a file of the device, then removes it, if it can", async () => {
  // Removal fails on purpose: it must be tried once, yet the content still has to arrive.
  const remove = vi.fn(() => Promise.reject(new Error("in use")));
  const { shell } = fakeShell("iOS", { resolveFile: async () => ({ ...picture, remove }) });
  expect(await Plat_readFileAsDataUrlAndRemove("file:///a.jpg", { shell })).toBe(
    "data:image/jpeg;base64,YWJj",
  );
  expect(remove).toHaveBeenCalledOnce();
});

test("fails without a file, or without a device", async () => {
  const { shell } = fakeShell("iOS");
  await expect(Plat_readFileAsDataUrlAndRemove("file:///a.jpg", { shell })).rejects.toThrow("no such file");
  await expect(Plat_readFileAsDataUrlAndRemove("file:///a.jpg")).rejects.toThrow("no device shell");
});
