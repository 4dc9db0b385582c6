import { beforeAll, expect, test, vi } from "vitest";
import { powerBi } from "./power-bi.ts";
import { Shared_registerElements } from "./register.ts";

beforeAll(Shared_registerElements);

test("a report is embedded once, and given each new token", async () => {
  let tellLoaded = () => {};
  const report = {
    off: vi.fn(),
    on: vi.fn((_event: string, handler: () => void) => {
      tellLoaded = handler;
    }),
    setAccessToken: vi.fn(async () => {}),
  };
  const embed = vi.fn(() => report);
  vi.spyOn(powerBi, "load").mockResolvedValue({ embed });

  const element = document.createElement("powerbi-report");
  const tokens: string[] = [];
  element.addEventListener("accessTokenLoaded", (event) =>
    tokens.push((event as CustomEvent).detail.accessToken),
  );
  element.setAttribute("report-id", "r1");
  element.setAttribute("embed-url", "https://reports.example");
  // An address without a token is not enough to embed, so the client is not even fetched yet.
  expect(powerBi.load).not.toHaveBeenCalled();

  element.setAttribute("embed-token", "one");
  document.body.append(element);
  await expect.poll(() => tokens).toEqual(["one"]);
  element.setAttribute("embed-token", "two");
  await expect.poll(() => tokens).toEqual(["one", "two"]);
  // Taking the token away tells nothing, as drawing stops without one. The handler kept from the
  // embedding still holds the first token, so calling it adds `one` again.
  element.removeAttribute("embed-token");
  tellLoaded();
  expect(tokens).toEqual(["one", "two", "one"]);

  expect(embed).toHaveBeenCalledExactlyOnceWith(
    element.shadowRoot!.querySelector(".powerbi-report-container"),
    expect.objectContaining({ id: "r1", embedUrl: "https://reports.example", accessToken: "one" }),
  );
});
