/*
 * Drives the editor with real key presses and clicks and compares the content it reports with what
 * is expected. `Host` stands in for the surrounding page: it holds the content in state, passes
 * each change back in, and copies the content and its setter to variables that the tests read.
 * Most tests begin with `open`, which renders the host, focuses the box and gives a locator for
 * the offered people.
 */
import { useState } from "react";
import { beforeEach, expect, test, vi } from "vitest";
import { type Locator, userEvent } from "vitest/browser";
import { render } from "vitest-browser-react";
import { Shared_registerElements } from "../register.ts";
import { type CommentContent, type CommentMention, emptyCommentContent } from "./comment-content.ts";
import { Shared_CommentEditor } from "./comment-editor.tsx";

const john = { userId: 5, name: "John", profileCircleColor: "blue" as const, isDeleted: false };
/**
 * The ids run from 10 for Ann to 16 for Жанна. Eve, 14, is the one deleted person, while Joachim,
 * 15, shares "Jo" with John.
 */
const others = ["Ann", "Bob", "Carla", "Dora", "Eve", "Joachim", "Жанна"].map((name, index) => ({
  ...john,
  userId: index + 10,
  name,
  isDeleted: name === "Eve",
}));
const users = [john, ...others];

const mentionOf = (userId: number): CommentMention => ({ type: "mention", userId, children: [{ text: "" }] });
const text = (...paragraphs: string[]): CommentContent =>
  paragraphs.map((line) => ({ children: [{ text: line }] }));

/**
 * Written anew at each render of `Host`, so they belong to the editor that was rendered last.
 */
let content: CommentContent;
let showContent: (content: CommentContent) => void;
const onSubmit = vi.fn();

beforeEach(() => {
  Shared_registerElements();
  onSubmit.mockClear();
});

function Host({ start, usePlain }: { start: CommentContent; usePlain: boolean }) {
  const [shown, setShown] = useState(start);
  content = shown;
  showContent = setShown;
  const callbacks = { onChange: setShown, onSubmit };
  return (
    <Shared_CommentEditor content={shown} users={users} language="en-GB" usePlain={usePlain} {...callbacks} />
  );
}

/** Puts the caret at the end, and gives the people who are offered. */
async function open(start: CommentContent, usePlain = false): Promise<Locator> {
  const screen = await render(<Host start={start} usePlain={usePlain} />);
  await userEvent.click(screen.getByRole("textbox"));
  await userEvent.keyboard("{Control>}{End}{/Control}");
  // A locator searches the page again at each use, so it also finds options that appear later.
  return screen.getByRole("option");
}

test.each<[string, CommentContent["0"]["children"]]>([
  ["Hi @jo{Enter}", [{ text: "Hi " }, mentionOf(5), { text: " " }]],
  ["@{ArrowDown>9/}{ArrowUp}{Tab}", [{ text: "" }, mentionOf(12), { text: " " }]],
  ["Hi @jo there{ArrowLeft>6/}{Enter}!", [{ text: "Hi " }, mentionOf(5), { text: " ! there" }]],
  ["@жан{Enter}", [{ text: "" }, mentionOf(16), { text: " " }]],
  ["Hi @jo{Enter}{ArrowLeft>2/}!", [{ text: "Hi !" }, mentionOf(5), { text: " " }]],
  ["Hi @jo{Enter}{ArrowLeft>2/}{ArrowRight}!", [{ text: "Hi " }, mentionOf(5), { text: "! " }]],
  ["Hi @jo{Enter}{ArrowLeft>2/}{Delete}!", [{ text: "Hi ! " }]],
  ["Hi @jo{Enter}{Backspace>2/}!", [{ text: "Hi !" }]],
  ["@xyz{Enter}{Tab}", [{ text: "@xyz" }]],
  // The highlight stays within the matches as they grow fewer, and a new search begins at the top.
  ["@{ArrowDown>4/}jo{Enter}", [{ text: "" }, mentionOf(15), { text: " " }]],
])("typing %s", async (keys, children) => {
  await open(emptyCommentContent);
  await userEvent.keyboard(keys);
  expect(content).toEqual([{ children }]);
});

test("people are offered while a name is typed after an @ of its own", async () => {
  const offered = await open(emptyCommentContent);
  const offersAfter = async (keys: string) => {
    await userEvent.keyboard(keys);
    return offered.elements().length;
  };
  // The "@" stands right behind a letter, so it starts no search. The next one follows a space and
  // offers everyone, cut to five.
  expect(await offersAfter("a@jo")).toBe(0);
  expect(await offersAfter(" @")).toBe(5);
  expect(await offersAfter("joh")).toBeGreaterThan(0);
  expect(await offersAfter("-")).toBe(0);
  expect(await offersAfter("{Backspace}")).toBeGreaterThan(0);
  // A selection that spans text is no place to type a name, so the list closes.
  await userEvent.keyboard("{Shift>}{ArrowLeft}{/Shift}");
  await expect.poll(() => offered.elements().length).toBe(0);
});

test("a press on a person mentions them where the caret was", async () => {
  const offered = await open(text("Ask  now"));
  // Four steps left pass " now" and put the caret between the two spaces.
  await userEvent.keyboard("{ArrowLeft>4/}@");
  await userEvent.click(offered.nth(1));
  await userEvent.keyboard("!");
  expect(content).toEqual([{ children: [{ text: "Ask " }, mentionOf(10), { text: " ! now" }] }]);
});

test.each([
  [0, ["", "! and ", "", ""]],
  [1, ["", " and ", "!", ""]],
  [2, ["", " and ", "", "!"]],
])("what is typed after taps on mention %i stands behind it", async (index, texts) => {
  // Puts a mention before each part but the first: part 1 follows id 10, part 2 id 11, part 3 id
  // 12.
  const around = (parts: string[]): CommentContent => [
    { children: parts.flatMap((text, id) => (id > 0 ? [mentionOf(id + 9), { text }] : [{ text }])) },
  ];
  await open(around(["", " and ", "", ""]));
  await userEvent.dblClick(document.querySelectorAll(".comment-mention")[index]!);
  await userEvent.keyboard("!");
  expect(content).toEqual(around(texts));
});

test("a mention at the end of a line is typed behind, and replaced whole with what is selected", async () => {
  await open([{ children: [{ text: "Ask " }, mentionOf(5), { text: "" }] }]);
  await userEvent.keyboard("!");
  expect(content).toEqual([{ children: [{ text: "Ask " }, mentionOf(5), { text: "!" }] }]);
  await userEvent.keyboard("{Control>}{Home}{/Control}{Shift>}");
  // With Shift held, the click stretches the selection from the start of the line into the
  // mention. Its end is moved behind the mention, so "Go" replaces "Ask " and the mention, and "!"
  // stays.
  await userEvent.click(document.querySelector(".comment-mention")!);
  await userEvent.keyboard("{/Shift}Go");
  expect(content).toEqual(text("Go!"));
});

test("the editor follows what its host shows, and closes the list", async () => {
  const offered = await open(emptyCommentContent);
  await userEvent.keyboard("Sent @");
  // Changes the state from outside, with no key pressed, while the search after "@" is still open.
  showContent(emptyCommentContent);
  await expect.poll(() => offered.elements().length).toBe(0);
  await userEvent.keyboard("Next");
  expect(content).toEqual(text("Next"));
});

test("Ctrl and Enter go to the start and submit", async () => {
  await open(text("One", "Two"));
  // The mock leaves the content alone, so the ">" shows where the caret went: before "One".
  await userEvent.keyboard("{Control>}{Enter}{/Control}>");
  expect(onSubmit).toHaveBeenCalledOnce();
  expect(content).toEqual(text(">One", "Two"));
});

test("the plain editor makes one text of everything", async () => {
  await open([{ children: [{ text: "Hi" }, mentionOf(5)] }, { children: [{ text: "Bye" }] }], true);
  await userEvent.keyboard("!");
  // Flattening joins the parts with a space and the paragraphs with a line break, and the change
  // comes back as a single paragraph.
  expect(content).toEqual(text("Hi @John\nBye!"));
});

test("a comment that is only shown names who is mentioned now", async () => {
  const shown = [{ children: [{ text: "" }, mentionOf(5), { text: ", " }, mentionOf(14), { text: "" }] }];
  const screen = await render(
    <Shared_CommentEditor content={shown} users={users} language="en-GB" readOnly />,
  );
  const mentions = [...screen.container.querySelectorAll(".comment-mention")];
  // Eve is among the users but deleted, so her name is not shown. The character removed is the
  // invisible one that Slate renders for the empty text inside a mention.
  expect(mentions.map((mention) => mention.textContent?.replace("\uFEFF", ""))).toEqual([
    "@John",
    "@Unknown User",
  ]);
  expect(screen.getByRole("textbox").elements()).toEqual([]);
});
