/*
 * Checks the top bar, the back button and the banner button through real clicks, the rendered
 * glyphs and the address hash. The back test uses the shared hashHistory, so it pushes the entries
 * that it needs itself.
 */
import { expect, test, vi } from "vitest";
import { page } from "vitest/browser";
import { render } from "vitest-browser-react";
import { hashHistory } from "../../router/history.ts";
import { UI_BackButton } from "./back-button.tsx";
import { UI_BannerButton } from "./banner-button.tsx";
import { UI_DetailTopBar } from "./detail-top-bar.tsx";

// Without props both sides have their glyph. In the last row hasNav: false wins, although hasLeft
// and hasRight are both true.
test.each([
  [{}, ["icon-left", "icon-tick"]],
  [{ hasRight: false, backIcon: "icon-cross" }, ["icon-cross"]],
  [{ hasNav: false, hasLeft: true, hasRight: true }, []],
])("the bar with %j has the glyphs %j", async (props, glyphs) => {
  const { container } = await render(<UI_DetailTopBar title="Units" {...props} />);
  for (const button of container.querySelectorAll("button")) button.click(); // nobody listens, nothing fails
  // The glyph is the second class: "icon icon-tick" gives "icon-tick".
  const icons = [...container.querySelectorAll(".icon")].map(({ classList }) => classList[1]);
  expect(icons).toEqual(glyphs);
});

test("back is a step in the history, unless the screen sees to it", async () => {
  // Two entries, so that a step back from "/two" has a known place to land.
  hashHistory.push("/one");
  hashHistory.push("/two");
  const onBack = vi.fn();
  const { rerender } = await render(<UI_BackButton onBack={onBack} />);
  const button = page.getByRole("button", { name: "Back" });
  await button.click();
  expect([onBack.mock.calls.length, location.hash]).toEqual([1, "#/two"]);
  await rerender(<UI_BackButton />);
  await button.click();
  // Going back in the browser's history takes effect later, so the hash is polled.
  await expect.poll(() => location.hash).toBe("#/one");
});

test("the click on a banner button stays there, and does nothing while it is disabled", async () => {
  const clicked = vi.fn();
  const banner = (disabled: boolean) => (
    // biome-ignore lint/a11y/noStaticElementInteractions: a row that can be clicked, as older screens have them
    // biome-ignore lint/a11y/useKeyWithClickEvents: the same
    <div onClick={() => clicked("row")}>
      <UI_BannerButton
        label="Save"
        disabled={disabled}
        onClick={() => clicked("button")}
        style={{ height: 60 }}
      />
    </div>
  );
  const { container, rerender } = await render(banner(false));
  const button = container.querySelector("button")!;
  expect(button.style.height).toBe("60px");
  button.click();
  await rerender(banner(true));
  button.click();
  // No "row" in the calls means that neither click reached the surrounding div, and the single
  // "button" comes from the click made while enabled.
  expect(clicked.mock.calls).toEqual([["button"]]);
});
