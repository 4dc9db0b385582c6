/*
 * Walks through small chains of pages in a real browser and checks that the arrow on each still
 * leads to its opener. Every address is drawn by the same component, with buttons that open a post
 * or a form or go back. The test presses them in turn and reads the heading, which is the address.
 */
import { useSyncExternalStore } from "react";
import { expect, test } from "vitest";
import { page } from "vitest/browser";
import { render } from "vitest-browser-react";
import { Rout_setBackAction } from "./back-action.ts";
import { hashHistory } from "./history.ts";
import { Rout_back, Rout_push } from "./navigate.ts";
import { useWayBack } from "./way-back.ts";

function Pages() {
  const address = useSyncExternalStore(hashHistory.listen, hashHistory.current);
  // The key makes React mount a new page for a new address. Without it the state in `useWayBack`
  // would stay that of the first page.
  return <Page key={address} address={address} />;
}

/** Opens the others, which lead back to it; a form knows only the way that the page itself has. */
function Page({ address }: { address: string }) {
  const open = (back?: (() => void) | null) => {
    Rout_setBackAction(back);
    Rout_push(address);
  };
  // `/search` as the fallback shows in the heading that a page had no way of its own.
  const { goBack, returnHere } = useWayBack(open, () => Rout_push("/search"));
  const openPost = () => {
    Rout_setBackAction(returnHere);
    Rout_push(`${address}/post`);
  };
  return (
    <>
      <h1>{address}</h1>
      <button type="button" onClick={openPost}>
        post
      </button>
      <button type="button" onClick={() => Rout_push(`${address}/form`)}>
        form
      </button>
      <button type="button" onClick={goBack}>
        arrow
      </button>
    </>
  );
}

const there = "/unit/post";

test.each<[string, [press: string, leadsTo: string][]]>([
  [
    "a look at another page",
    [
      ["post", `${there}/post`],
      ["arrow", there],
      ["arrow", "/unit"],
    ],
  ],
  [
    "the device's Back",
    [
      ["post", `${there}/post`],
      ["device", there],
      ["arrow", "/unit"],
    ],
  ],
  [
    "two of them",
    [
      ["post", `${there}/post`],
      ["device", there],
      ["device", "/unit"],
      ["arrow", "/search"],
    ],
  ],
  [
    "both kinds of Back",
    [
      ["arrow", "/unit"],
      ["device", there],
      ["arrow", "/unit"],
      ["arrow", "/search"],
    ],
  ],
  [
    "a look and a form",
    [
      ["post", `${there}/post`],
      ["device", there],
      ["form", `${there}/form`],
      ["arrow", "/unit"],
    ],
  ],
])("after %s each page still leads to where it was opened", async (_, steps) => {
  // Starts `/unit` without a way back, so its arrow ends at `/search`.
  Rout_setBackAction(null);
  hashHistory.push("/unit");
  await render(<Pages />);
  for (const [press, leadsTo] of [["post", there], ...steps]) {
    if (press === "device") Rout_back();
    else await page.getByRole("button", { name: press }).click();
    // Exact, because `/unit` is also a part of `/unit/post`. Waiting here also keeps the next
    // press from hitting the previous page.
    await expect.element(page.getByRole("heading", { name: leadsTo, exact: true })).toBeVisible();
  }
});
