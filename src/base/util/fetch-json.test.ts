/*
 * Checks what is sent and which answers count, with a fetch passed in so that nothing goes over
 * the network.
 */
import { expect, test, vi } from "vitest";
import { Util_fetchJson } from "./fetch-json.ts";

test("takes any answer in JSON, whatever its status", async () => {
  // A 404 still resolves, since only the body is looked at.
  const fetch = vi.fn(async () => Response.json({ message: "no such job" }, { status: 404 }));
  const answer = await Util_fetchJson("POST", "https://routes.test/", { a: 1 }, "application/json", {
    fetch,
  });
  expect(answer).toEqual({ message: "no such job" });
  expect(fetch).toHaveBeenCalledWith("https://routes.test/", {
    method: "POST",
    headers: { "Content-Type": "application/json" },
    body: '{"a":1}',
  });
});

test("fails on an answer that is not JSON", async () => {
  const fetch = async () => new Response("<html>");
  // Parsing the body as JSON rejects, and that rejection reaches the caller.
  await expect(Util_fetchJson("GET", "https://routes.test/", undefined, "", { fetch })).rejects.toThrow();
});
