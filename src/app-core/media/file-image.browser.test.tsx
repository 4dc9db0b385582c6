/*
 * Checks what a picture and a video player make of the same url. A file of the server gets the
 * address that getFile gives for its id, here f1. For other urls the picture falls back to the
 * icon, while the player takes the url as it is.
 */
import { expect, test, vi } from "vitest";
import { render } from "vitest-browser-react";
import { Base_commonDeps } from "../common-deps.ts";
import { AppCore_withFileImageOrFallback } from "./file-image.tsx";
import { AppCore_VideoPlayer } from "./video-player.tsx";

const file = "https://lakeside.test/api/files/f1";
const deps = {
  ...Base_commonDeps(),
  reportError: vi.fn(),
  httpClient: { getFile: async (id: string) => `https://files.test/${id}` } as any,
};

test.each([
  [file, "https://files.test/f1", "https://files.test/f1"],
  ["https://elsewhere.test/a.jpg", "shared/images/quelby-fallback-icon.svg", "https://elsewhere.test/a.jpg"],
  ["clip.mp4", "shared/images/quelby-fallback-icon.svg", "clip.mp4"],
])("%s shows as the picture %s, and plays from %s", async (url, picture, video) => {
  const { container } = await render(
    <>
      {AppCore_withFileImageOrFallback(deps, url, (address) => (
        <img src={address} alt="" />
      ))}
      <AppCore_VideoPlayer deps={deps} url={url} />
    </>,
  );
  // The picture stands before the player in the page, so its src comes first.
  const sources = () =>
    [...container.querySelectorAll("img, source")].map((element) => element.getAttribute("src"));
  await expect.poll(sources).toEqual([picture, video]);
});
