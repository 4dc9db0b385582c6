/*
 * Checks the pieces that lay out a page: the class names and widths of the grid, the text shown
 * for a labelled value, and the line breaks made from plain text. All are rendered in a real
 * browser, so widths and markup are what a person would get.
 */
import type { ReactNode } from "react";
import { expect, test, vi } from "vitest";
import { page } from "vitest/browser";
import { render } from "vitest-browser-react";
import { UI_Col, UI_Grid, UI_Row } from "./grid.tsx";
import { UI_KeyValue } from "./key-value.tsx";
import { UI_splitLines } from "./split-lines.tsx";

// A column size given as true or false yields the class without a number, as md={false} does here.
test.each<[string, ReactNode]>([
  ["item-group flexboxgrid-row flexboxgrid-center-xs", <UI_Row key="" center="xs" className="item-group" />],
  [
    "flexboxgrid-row flexboxgrid-middle-md flexboxgrid-between-xs reverse",
    <UI_Row key="" between="xs" middle="md" reverse />,
  ],
  ["flexboxgrid-col-xs-4 text-center", <UI_Col key="" className="text-center" xs={4} />],
  [
    "flexboxgrid-col-md flexboxgrid-col-xs flexboxgrid-col-lg-offset-2",
    <UI_Col key="" md={false} xs lgOffset={2} />,
  ],
  ["flexboxgrid-container-fluid", <UI_Grid key="" fluid tagName="section" />],
  ["flexboxgrid-container", <UI_Grid key="" />],
])("the classes %s", async (classes, element) => {
  const { container } = await render(element);
  // The whole string is compared, so the order of the classes counts as well.
  expect(container.firstElementChild!.className).toBe(classes);
});

test("six of twelve columns are half a row", async () => {
  const { container } = await render(
    <div style={{ width: 400 }}>
      <UI_Row>
        <UI_Col xs={6} id="half" />
        <UI_Col xs id="rest" />
      </UI_Row>
    </div>,
  );
  const widthOf = (id: string) => container.querySelector(`#${id}`)!.getBoundingClientRect().width;
  // Together they are 416 wide: the row reaches 16 pixels beyond its parent of 400, and each
  // column takes half.
  expect([widthOf("half"), widthOf("rest")]).toEqual([208, 208]);
});

test("a value shows in the person's own form, and a missing one as nothing", async () => {
  vi.spyOn(console, "error").mockImplementation(() => {});
  // Months count from 0, so 10 is November.
  const values = ["As it is", 1234.5, new Date(2019, 10, 4), null, undefined];
  const { container } = await render(
    values.map((value) => <UI_KeyValue key={String(value)} keyName="Key" value={value} />),
  );
  const shown = [...container.querySelectorAll(".UI_KeyValue_value")].map((value) => value.textContent);
  expect(shown).toEqual(["As it is", "1,234.5", expect.stringMatching(/^Monday,? 4 November 2019$/), "", ""]);
  // The cast lets a boolean past the types; formatting it throws, and the message stands in place
  // of the value.
  await render(<UI_KeyValue keyName="Key" value={true as any} />);
  await expect.element(page.getByText("Render Failed")).toBeVisible();
});

// "\r\n" counts as one break, and so does a lone "\r". Outer spaces are cut, but a text that is
// only a break keeps it.
test.each([
  ["a\r\n\r\nb", "a<br><br>b"],
  [" x ", "x"],
  ["a\rb\nc", "a<br>b<br>c"],
  ["\r\n", "<br>"],
  ["   ", ""],
])("the lines of %j", async (text, html) => {
  const { container } = await render(<p>{UI_splitLines(text)}</p>);
  expect(container.firstElementChild!.innerHTML).toBe(html);
});
