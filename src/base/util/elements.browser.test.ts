/*
 * Runs in a real browser page, since it needs shadow roots, events that travel and style sheets
 * that load. The tests share a host element whose inner span lies in an open shadow root.
 */
import { afterEach, expect, test } from "vitest";
import {
  Shared_assetBase,
  Shared_dispatchErrorEvent,
  Shared_dispatchEvent,
  Shared_waitForStylesheet,
} from "./elements.ts";

afterEach(() => document.body.replaceChildren());

function elementWithShadow() {
  const host = document.createElement("div");
  const inner = document.createElement("span");
  host.attachShadow({ mode: "open" }).append(inner);
  document.body.append(host);
  return { host, inner };
}

test("events leave the shadow root", () => {
  const { host, inner } = elementWithShadow();
  const heard: unknown[] = [];
  // Listening on the body proves that the event both bubbles and crosses the shadow boundary. With
  // once the listener goes after its event; emptying the body would not remove it.
  document.body.addEventListener("picked", (event) => heard.push((event as CustomEvent).detail), {
    once: true,
  });
  document.body.addEventListener(
    "failed",
    (event) => heard.push((event as ErrorEvent).error, (event as ErrorEvent).message),
    { once: true },
  );
  const error = new Error("no");
  Shared_dispatchEvent(inner, "picked", { id: 1 });
  Shared_dispatchErrorEvent(host, "failed", error);
  expect(heard).toEqual([{ id: 1 }, error, "no"]);
});

test.each([
  ["loads", "/index.css"],
  ["fails to load", "http://127.0.0.1:1/sheet.css"],
])("an element is marked until its style sheet %s", async (_, href) => {
  const { host, inner } = elementWithShadow();
  const link = Object.assign(document.createElement("link"), { rel: "stylesheet", href });
  inner.before(link);
  const loaded = Shared_waitForStylesheet(host, "link");
  // Read before the await, so the class has to be set during the call itself.
  expect(host.className).toBe("Shared__css-has-not-loaded");
  await loaded;
  // Expected for both rows: a failed sheet also ends the wait and unmarks the element.
  expect(host.className).toBe("");
});

test("pages opened from a file find their files beside them", () => {
  expect(Shared_assetBase({ protocol: "file:" })).toBe("");
  expect(Shared_assetBase()).toBe("/");
});
