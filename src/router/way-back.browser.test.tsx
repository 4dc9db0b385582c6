import { expect, test } from "vitest";
import { page } from "vitest/browser";
import { cleanup, render } from "vitest-browser-react";
import { Rout_consumeBackAction } from "./back-action.ts";
import { hashHistory } from "./history.ts";
import { Rout_toReportAction } from "./routes/action.ts";
import { Rout_toPost } from "./routes/post.ts";
import { Rout_toTodo } from "./routes/todo.ts";
import { useWayBack } from "./way-back.ts";

function Action() {
  const { goBack, returnHere } = useWayBack((back) => Rout_toReportAction(57, "oil", back), Rout_toTodo);
  return (
    <>
      <button type="button" onClick={() => Rout_toPost("report", returnHere)}>
        Report
      </button>
      <button type="button" onClick={goBack}>
        Back
      </button>
    </>
  );
}

/** The page, each time anew, as when it is opened. */
async function open() {
  await cleanup();
  await render(<Action />);
}

test.each([
  ["the page's own Back", () => Rout_consumeBackAction(() => {})],
  ["the device's Back", () => {}],
])(
  "after a look at the report, by %s, Back still leads to where the action was opened",
  async (_, comeBack) => {
    Rout_toReportAction(57, "oil", () => hashHistory.push("/notifications"));
    await open();
    for (const _ of ["a look", "another"]) {
      await page.getByRole("button", { name: "Report" }).click();
      comeBack();
      await open();
    }
    await page.getByRole("button", { name: "Back" }).click();
    expect(hashHistory.current()).toBe("/notifications");

    Rout_toReportAction(57, "oil");
    await open();
    await page.getByRole("button", { name: "Back" }).click();
    expect(hashHistory.current()).toBe("/todo");
  },
);
