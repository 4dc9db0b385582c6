/*
 * Serves two of the three build files and lets the third fail, then checks that the other rows
 * still have their values.
 */
import { expect, test, vi } from "vitest";
import { page } from "vitest/browser";
import { render } from "vitest-browser-react";
import { Sett_BuildInfo } from "./build-info.tsx";

test("a missing file costs its own row alone", async () => {
  vi.spyOn(console, "error").mockImplementation(() => {}); // the missing file is reported
  const commit = "0123456789".repeat(4);
  const files: Record<string, string> = { "/COMMIT": `${commit}\n`, "/BUILD_ID": "7" };
  // BUILD_NAME gets a 404 with a body, which would appear as the name if the status were ignored.
  const get = async (path: any) =>
    path in files ? new Response(files[path]) : new Response("<html>", { status: 404 });
  const { container } = await render(<Sett_BuildInfo onBack={() => {}} get={get} />);
  const link = page.getByRole("link", { name: "0123456789" });
  await expect.element(link).toHaveAttribute("href", expect.stringMatching(`/-/commit/${commit}$`));
  await expect.element(page.getByRole("alert")).toBeVisible();
  const rows = [...container.querySelectorAll(".Sett_BuildInfo_info-row")].map(
    ({ textContent }) => textContent,
  );
  // The 40-digit commit shows only its first ten. The failing fifth row is left out of the
  // comparison.
  expect(rows.slice(0, 4)).toEqual([
    "Is Productionfalse",
    "Skip privacy policy promptfalse",
    "Default Languageen-GB",
    "Commit0123456789",
  ]);
  expect(rows.at(-1)).toBe("Build Id7");
});
