/*
 * Renders the to-do's row parts in a real browser with their style sheets and checks what they
 * show, which rows take a tap, and how much room they take. The layout checks measure boxes, so
 * the two CSS imports matter as much as the components.
 */
import { expect, test, vi } from "vitest";
import { page } from "vitest/browser";
import { render } from "vitest-browser-react";
import {
  Todo_Item,
  Todo_ItemDetails,
  Todo_ItemSubtitle,
  Todo_ItemTitle,
  Todo_LeftItemDetails,
  Todo_RemainingOccurrences,
  Todo_RightItemDetails,
} from "../../../app-core/report/work-row.tsx";
import { AppCore__ui__Pulse } from "../../../app-core/ui/pulse.tsx";
import { UI_DueTime } from "../due-time.tsx";
import "./rows.css";
import "../todo-page.css";

test("a row shows what it has, and answers a tap if it can", async () => {
  const onClick = vi.fn();
  const { container } = await render(
    <>
      <Todo_Item onClick={onClick}>
        Pump check
        <Todo_ItemSubtitle label="Procedure" subtitle="" />
        <Todo_ItemSubtitle label="Subject" subtitle="Bilge pump" />
        <Todo_RemainingOccurrences remainingOccurrences={2} />
        <UI_DueTime date={new Date(Date.now() + 24.5 * 3_600_000)} />
      </Todo_Item>
      <Todo_Item>
        Locked
        <Todo_RemainingOccurrences remainingOccurrences={1} />
        <UI_DueTime />
      </Todo_Item>
    </>,
  );
  // Subtitle, count and due time add to the button's text, so the name is matched by a part of it.
  await page.getByRole("button", { name: "Pump check" }).click();
  expect(onClick).toHaveBeenCalledOnce();
  const texts = [...container.querySelectorAll(".Todo_Item")].map(({ textContent }) => textContent);
  // An empty subtitle, a count of 1 and a due time without a date each leave no text. That is why
  // the second row reads exactly "Locked", while the first has "x2" but no "Procedure".
  expect(texts).toEqual([expect.stringMatching(/^Pump checkSubject: Bilge pumpx2Due /), "Locked"]);
  await expect.element(page.getByRole("button")).toHaveLength(1);
});

// With a line height of 1 a title's height is its lines times the font size: 1 * 16 = 16 pixels
// for normal text, 3 * 32 = 96 for large.
test.each([
  ["normal", 16, 1, "beside"],
  ["large", 32, 3, "below"],
])("with %s text a title has what it needs", async (_, fontSize, lines, place) => {
  const { container } = await render(
    <div
      className="Todo_ToDoPage_lists"
      style={{ fontSize, lineHeight: 1, whiteSpace: "nowrap", width: 351 }}
    >
      <Todo_ItemDetails>
        <Todo_LeftItemDetails>
          <Todo_Item>
            <Todo_ItemTitle title="The wash-down pump was noisy last month. Please look at it." />
          </Todo_Item>
        </Todo_LeftItemDetails>
        <Todo_RightItemDetails>x2</Todo_RightItemDetails>
      </Todo_ItemDetails>
    </div>,
  );
  await expect.element(page.getByText(/^The wash-down/)).toBeVisible();
  const boxOf = (part: string) => container.querySelector(`.Todo_${part}`)!.getBoundingClientRect();
  expect(boxOf("ItemTitle").height).toBe(lines * fontSize);
  // The right part counts as below once its top reaches the left part's bottom edge; a partial
  // overlap still counts as beside.
  const isBelow = boxOf("RightItemDetails").top >= boxOf("LeftItemDetails").bottom;
  expect(isBelow ? "below" : "beside").toBe(place);
});

test("a line takes no more room while its text is looked up", async () => {
  const { container } = await render(
    <Todo_LeftItemDetails>
      <Todo_ItemSubtitle subtitle="#1 Morning round" />
      <AppCore__ui__Pulse />
    </Todo_LeftItemDetails>,
  );
  const [shown, awaited] = [...container.firstElementChild!.children].map(
    (line) => line.getBoundingClientRect().height,
  );
  expect(awaited).toBeLessThanOrEqual(shown!);
});
