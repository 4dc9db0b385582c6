/*
 * Drives the comment boxes in a browser page, through attributes set as JSON text and through
 * mouse and keys. Listeners on the outer element gather what comes out, and the checks read the
 * page and these events. The elements must be registered first, as an unknown tag would draw
 * nothing.
 */
import { beforeAll, expect, test } from "vitest";
import { page, userEvent } from "vitest/browser";
import { Shared_registerElements } from "./register.ts";

beforeAll(Shared_registerElements);

test("the adorned box dresses the editor once it is there, and lets its events through", async () => {
  const box = document.createElement("quelby-adorned-textbox");
  const heard: unknown[] = [];
  for (const name of ["onChange", "onSubmit", "QUELBY_ACTION_CLICKED"]) {
    box.addEventListener(name, (event) => heard.push([name, (event as CustomEvent).detail]));
  }
  const set = (name: string, value: unknown) => box.setAttribute(name, JSON.stringify(value));
  set("content", [{ children: [{ text: "" }] }]);
  set("users", []);
  set("placeholder", "Comment");
  set("profile", { name: "Ann Lee", profileCircleColor: "red" });
  set("action", true);
  document.body.append(box);
  expect(box.querySelector("quelby-comment-add")!.childElementCount).toBe(0);

  // Without a language the inner comment box has stayed empty. Setting it brings the editor, which
  // loads a moment later, hence the wait for the initials of "Ann Lee".
  set("language", "en-GB");
  await expect.element(page.getByText("AL")).toBeVisible();
  await userEvent.click(box.querySelector("quelby-icon-lightning")!);
  // The press carries no detail, and a CustomEvent without one reports null.
  expect(heard).toEqual([["QUELBY_ACTION_CLICKED", null]]);

  await userEvent.click(page.getByRole("textbox"));
  await userEvent.keyboard("Hi");
  expect(heard.at(-1)).toEqual(["onChange", [{ children: [{ text: "Hi" }] }]]);
  await userEvent.keyboard("{Control>}{Enter}{/Control}");
  expect(heard.filter(([name]: any) => name === "onSubmit")).toHaveLength(1);

  set("action", false);
  expect(box.querySelector("quelby-icon-lightning")).toBeNull();
});

test.each([
  ["quelby-comment-add", { plaintext: true }],
  ["quelby-comment-add", {}],
  ["quelby-adorned-textbox", { profile: { name: "Ann Lee" } }],
])("typing into the midst of a %s with %o keeps each letter and the caret", async (tag, more) => {
  const box = document.createElement(tag);
  const set = (name: string, value: unknown) => box.setAttribute(name, JSON.stringify(value));
  const start = [{ children: [{ text: "Pump is leaking" }] }];
  const given = { content: start, users: [], placeholder: "Comment", language: "en-GB", ...more };
  for (const [name, value] of Object.entries(given)) set(name, value);
  // This plays the host: each change is written straight back as the new content, so the editor is
  // handed its own text between two key presses.
  box.addEventListener("onChange", (event) => set("content", (event as CustomEvent).detail));
  document.body.append(box);
  const textbox = page.elementLocator(box).getByRole("textbox");
  await expect.element(textbox).toBeVisible();
  const { width } = textbox.element().getBoundingClientRect();
  await userEvent.click(textbox, { position: { x: width - 2, y: 10 } }); // behind the text
  // From the end, eight steps left pass "leaking" and the space before it, so " not" goes in
  // behind "is". A caret that jumped after a letter would scatter the rest.
  await userEvent.keyboard("{ArrowLeft>8/} not");
  expect(JSON.parse(box.getAttribute("content")!)).toEqual([{ children: [{ text: "Pump is not leaking" }] }]);
});

test("a comment that is only shown needs nothing but its content", async () => {
  const comment = document.createElement("quelby-comment-add");
  const mention = { type: "mention", userId: 9, children: [{ text: "" }] };
  comment.setAttribute("content", JSON.stringify([{ children: [{ text: "Ask " }, mention, { text: "" }] }]));
  comment.setAttribute("readonly", "true");
  comment.setAttribute("users", "null");
  document.body.append(comment);
  await expect.element(page.getByText("@Unknown User")).toBeVisible();
});
