import type { CommonDeps } from "../common-deps.ts";
import { AppCore_tryRender, type GuardDeps } from "../error/try-render.tsx";
import { AppCore_withFileImage } from "./file-image.tsx";
import "./media.css";

type Props = { deps: GuardDeps & Pick<CommonDeps, "httpClient">; url: string; autoPlay?: boolean };

/** Plays a video of the server or of this device, over and over. */
export function AppCore_VideoPlayer({ deps, url, autoPlay }: Props) {
  return AppCore_tryRender(deps, () =>
    AppCore_withFileImage(deps, url, (address) => (
      // biome-ignore lint/a11y/useMediaCaption: people film these on site
      <video className="AppCore_VideoPlayer" controls loop preload="auto" playsInline autoPlay={autoPlay}>
        <source src={address ?? url} />
      </video>
    )),
  );
}
