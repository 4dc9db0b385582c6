/*
 * Shows a video player when the device is online, and a short notice in its place when it is not.
 */
import { Base_commonDeps } from "../../../app-core/common-deps.ts";
import { AppCore_VideoPlayer } from "../../../app-core/media/video-player.tsx";
import { PromiseState_useOnMount } from "../../../app-core/ui/promise-state.tsx";

export function Post_VideoPlayback({ url }: { url: string }) {
  const deps = Base_commonDeps();
  const online = PromiseState_useOnMount(deps, () => deps.isOnline());
  // The player is mounted once isOnline has given true; offline the url goes unused.
  return online.render((isOnline) =>
    isOnline ? (
      <AppCore_VideoPlayer deps={deps} url={url} />
    ) : (
      <p className="Post_VideoPlayback_offline">Video playback only available when online</p>
    ),
  );
}
