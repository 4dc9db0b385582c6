/*
 * Draws the still picture of a video with a play mark over it. The file-image helper supplies the
 * address for the picture, while the mark is drawn whatever the helper returns.
 */
import { Base_commonDeps } from "../common-deps.ts";
import { AppCore_withFileImageOrFallback } from "./file-image.tsx";
import { Post_PlayIcon } from "./play-icon.tsx";
import "./media.css";

/** The still picture of a video. */
export function UI_Thumbnail(props: { url: string | null }) {
  return (
    <div className="UI_Thumbnail">
      {AppCore_withFileImageOrFallback(Base_commonDeps(), props.url, (address) => (
        <img className="UI_Thumbnail_image" src={address} alt="" />
      ))}
      <div className="UI_Thumbnail_play">
        <Post_PlayIcon />
      </div>
    </div>
  );
}
