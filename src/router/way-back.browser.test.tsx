import { expect, test } from "vitest";
import { page } from "vitest/browser";
import { cleanup, render } from "vitest-browser-react";
import { hashHistory } from "./history.ts";
import { Rout_toReportAction } from "./routes/action.ts";
import { Rout_toPost } from "./routes/post.ts";
import { Rout_toTodo } from "./routes/todo.ts";
import { useWayBack } from "./way-back.ts";

type Opener = (back: () => void) => void;

/** A page that opens another one, which leads back to it. */
function Opening({ open, openNext }: { open: Opener; openNext?: Opener }) {
  const { goBack, returnHere } = useWayBack((back) => open(back!), Rout_toTodo);
  return (
    <>
      <button type="button" onClick={() => openNext?.(returnHere)}>
        Next
      </button>
      <button type="button" onClick={goBack}>
        Back
      </button>
    </>
  );
}

const toAction: Opener = (back) => Rout_toReportAction(57, "oil", back);
const toReport: Opener = (back) => Rout_toPost("report", back);
const press = (name: string) => page.getByRole("button", { name }).click();

/** The page, each time anew, as when it is opened. */
async function show(open: Opener, openNext?: Opener) {
  await cleanup();
  await render(<Opening open={open} openNext={openNext} />);
}

test.each([
  ["the page's own Back", () => press("Back")],
  ["the device's Back", async () => hashHistory.push("/report/57/action/oil")],
])(
  "after a look at the report, by %s, Back still leads to where the action was opened",
  async (_, comeBack) => {
    toAction(() => hashHistory.push("/notifications"));
    await show(toAction, toReport);
    for (const _ of ["a look", "another"]) {
      await press("Next");
      expect(hashHistory.current()).toBe("/post/report");
      await show(toReport);
      await comeBack();
      expect(hashHistory.current()).toBe("/report/57/action/oil");
      await show(toAction, toReport);
    }
    await press("Back");
    expect(hashHistory.current()).toBe("/notifications");

    Rout_toReportAction(57, "oil");
    await show(toAction);
    await press("Back");
    expect(hashHistory.current()).toBe("/todo");
  },
);
