/*
 * Compares the digest with Node's own, for empty, non-ASCII and long texts and for lengths around
 * the end of a block.
 */
import { createHash } from "node:crypto";
import { expect, test } from "vitest";
import { sha256 } from "./sha256.ts";

test.each(["", "abc", "Grüße, 拍照", "x".repeat(55), "x".repeat(56), "x".repeat(64), "x".repeat(1000)])(
  "digests %j as everybody does",
  (text) => {
    expect(sha256(text)).toBe(createHash("sha256").update(text).digest("hex"));
  },
);
