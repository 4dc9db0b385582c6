/*
 * Checks in a real browser when a component made by `Base_select` draws again. Each test writes to
 * the global store through `DS_setData`, then looks at the calls of the render function or at the
 * page. The store is shared, so each test of drawing first sets the path it starts from.
 */
import { expect, test, vi } from "vitest";
import { page } from "vitest/browser";
import { render } from "vitest-browser-react";
import { settled } from "../../test/settled.ts";
import { DS_setData } from "../base/store/data-store.ts";
import { Base_select } from "./select.tsx";

test("renders again only when a picked value is replaced", async () => {
  DS_setData("UrlChanged", () => ({ pathname: "/a", snackbarMessages: ["one"] }));
  const show = vi.fn(({ pathname }: { pathname: string }) => <p>{pathname}</p>);
  await render(Base_select(({ pathname, snackbarMessages }) => ({ pathname, snackbarMessages }), show));
  // Forgets the calls of the first drawing, so that the counts below start at zero.
  show.mockClear();

  // The selector does not pick `lastSyncTime`, and "/a" equals the path already held, so the
  // shallow comparison finds nothing new.
  DS_setData("SyncSuccess", () => ({ lastSyncTime: 7, pathname: "/a" }));
  await settled();
  expect(show).not.toHaveBeenCalled();
  DS_setData("SnackbarMessage", () => ({ snackbarMessages: ["one"] })); // another list with the same text
  await expect.poll(() => show.mock.calls.length).toBe(1);
  DS_setData("UrlChanged", () => ({ pathname: "/b" }));
  await expect.element(page.getByText("/b")).toBeVisible();
});

test("shows the last of several changes, also when it leads back", async () => {
  DS_setData("UrlChanged", () => ({ pathname: "/start" }));
  const { container } = await render(
    Base_select(
      ({ pathname }) => ({ pathname }),
      ({ pathname }) => pathname,
    ),
  );
  // Both writes come before the wait, so the second must be compared with the pending "/elsewhere"
  // and not with the "/start" still on the screen.
  DS_setData("UrlChanged", () => ({ pathname: "/elsewhere" }));
  DS_setData("UrlChanged", () => ({ pathname: "/start" }));
  await settled();
  expect(container.textContent).toBe("/start");
});

/**
 * Writes to the store while it renders. As the later sibling it runs after the selector's
 * constructor and before `componentDidMount`, where the new path has to be noticed.
 */
function ChangesTheStore() {
  DS_setData("UrlChanged", () => ({ pathname: "/meanwhile" }));
  return null;
}

test("notices a change between its construction and its showing", async () => {
  DS_setData("UrlChanged", () => ({ pathname: "/before" }));
  await render(
    <>
      {Base_select(
        ({ pathname }) => ({ pathname }),
        ({ pathname }) => (
          <p>{pathname}</p>
        ),
      )}
      <ChangesTheStore />
    </>,
  );
  await expect.element(page.getByText("/meanwhile")).toBeVisible();
});

// None of these has `Object.prototype` as its direct prototype; null is checked as 0, whose
// prototype is that of numbers.
test.each([[["a"]], [new Map()], [null]])("refuses a selector that gives %s", async (picked) => {
  vi.spyOn(console, "error").mockImplementation(() => {});
  const selecting = render(
    Base_select(
      () => picked as object,
      () => null,
    ),
  );
  await expect(selecting).rejects.toThrow("Cannot shallow compare if selector doesn't return an object");
});
