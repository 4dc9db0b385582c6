import { expect, test } from "vitest";
import { page } from "vitest/browser";
import { render } from "vitest-browser-react";
import { UI_Markdown } from "./markdown.tsx";

test("a link in a text leads out of the app, also without a scheme", async () => {
  await render(<UI_Markdown markdown="See the [tides](www.tides.example/today)" />);
  const link = page.getByRole("link", { name: "tides" }).element();
  expect(link).toMatchObject({ href: "http://www.tides.example/today", target: "_blank" });
});
