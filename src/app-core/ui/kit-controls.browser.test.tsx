/*
 * Tries out a button for long actions, a search box and a placeholder that draws late, in a real
 * browser. The button tests decide themselves when an action ends, the search test keeps the text
 * as a caller would, and the list tests count how many rows have been drawn at a given scroll
 * position.
 */
import { useState } from "react";
import { expect, test, vi } from "vitest";
import { page } from "vitest/browser";
import { render } from "vitest-browser-react";
import { Base_commonDeps } from "../common-deps.ts";
import { UI_AsyncRoundedButton } from "./async-rounded-button.tsx";
import { UI_Lazy } from "./lazy.tsx";
import { AppCore__ui__SearchBox } from "./search-box.tsx";

/**
 * A locator looks the button up anew at each use, so the tests can share it.
 */
const button = page.getByRole("button");

test("the button of a long action tells how it goes, can be tried again, and ends with the success", async () => {
  // Each call of onClick leaves its two ends here, so ends[0] belongs to the first try and ends[1]
  // to the second.
  const ends: { resolve: () => void; reject: () => void }[] = [];
  const onClick = vi.fn(() => new Promise<void>((resolve, reject) => ends.push({ resolve, reject })));
  await render(<UI_AsyncRoundedButton buttonText="Send" style="primary" loadingText="" onClick={onClick} />);

  await button.click();
  await expect.element(button).toHaveTextContent("Working on it");
  // With force the click does not wait for the button to become ready. The count of one shows that
  // it starts nothing while the action runs.
  await button.click({ force: true });
  expect(onClick).toHaveBeenCalledTimes(1);
  ends[0]!.reject();
  await expect.element(button).toHaveTextContent("Something went wrong");
  await button.click();
  ends[1]!.resolve();
  await expect.element(button).toHaveTextContent("Success!");
  // After the success a further click must start nothing either, so the count stays at two.
  await button.click({ force: true });
  expect(onClick).toHaveBeenCalledTimes(2);
});

test("a button that keeps its success to itself can be used again", async () => {
  const onClick = vi.fn(async () => {});
  await render(<UI_AsyncRoundedButton buttonText="Refresh" showSuccess={false} onClick={onClick} />);
  await button.click();
  await expect.element(button).toHaveTextContent("Refresh");
  await button.click();
  expect(onClick).toHaveBeenCalledTimes(2);
});

/**
 * The box gets its text back as a prop, so somebody has to hold it between two changes.
 */
function Search({ onChange }: { onChange: (text: string) => void }) {
  const [text, setText] = useState("");
  const change = (changed: string) => {
    setText(changed);
    onChange(changed);
  };
  return <AppCore__ui__SearchBox deps={Base_commonDeps()} searchTerm={text} onChange={change} />;
}

test("the search box hands on each text, and clears only what is there", async () => {
  const onChange = vi.fn();
  const { container } = await render(<Search onChange={onChange} />);
  const clear = container.querySelector<HTMLElement>(".AppCore__ui__SearchBox__cross")!;
  // Called on the element itself, this works whether or not the cross can be seen. The text is
  // still empty, so no change may follow.
  clear.click();
  await page.getByRole("textbox").fill("cr");
  await page.getByRole("button", { name: "Clear" }).click();
  // The first click on the cross has left no entry, and filling in "cr" counts as one change, not
  // one per letter.
  expect(onChange.mock.calls).toEqual([["cr"], [""]]);
  await expect.element(page.getByRole("textbox")).toHaveValue("");
  await expect.element(page.getByRole("textbox")).toHaveFocus();
});

test("a long list draws only what is near the visible part of its scroller", async () => {
  const { container } = await render(
    <div style={{ height: 300, overflow: "auto" }}>
      {Array.from({ length: 100 }, (_, at) => at).map((at) => (
        <div key={at} style={{ height: 100 }}>
          <UI_Lazy placeholder="…" render={() => `row ${at}`} />
        </div>
      ))}
    </div>,
  );
  const drawn = () => container.textContent!.match(/row/g)?.length ?? 0;
  await expect.poll(drawn).toBeGreaterThanOrEqual(13); // 300 pixels in sight and 1000 below
  expect(drawn()).toBeLessThan(20);
  // Now 5000 to 5300 is in sight, and 1000 more below reaches 6300, which takes in row 62 at 6200.
  container.firstElementChild!.scrollTop = 5000;
  await expect.element(page.getByText("row 62")).toBeInTheDocument();
  // A row once drawn stays drawn after it has left the view.
  await expect.element(page.getByText("row 12")).toBeInTheDocument();
  // The rows jumped over stay undrawn: drawing everything down to row 62 would make 63.
  expect(drawn()).toBeLessThan(45);
});

test("rows that show nothing before they are drawn wait as well, also in a part that only cuts the width", async () => {
  // Cutting only the width makes the browser compute overflow-y as auto, so the inner part looks
  // like a scroller, though the outer one does the scrolling.
  const { container } = await render(
    <div style={{ height: 300, overflow: "auto" }}>
      <div style={{ overflowX: "hidden" }}>
        {Array.from({ length: 100 }, (_, at) => at).map((at) => (
          <UI_Lazy key={at} render={() => <p>row {at}</p>} />
        ))}
      </div>
    </div>,
  );
  const drawn = () => container.querySelectorAll("p").length;
  await expect.poll(drawn).toBeGreaterThanOrEqual(13);
  // Undrawn rows are held at 50 pixels, so about 26 fit into the 1300 at first. Without a height
  // all 100 would be near.
  expect(drawn()).toBeLessThan(40);
});
