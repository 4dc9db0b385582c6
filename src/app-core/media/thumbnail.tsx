import { Base_Component } from "../base-component.tsx";
import { Base_commonDeps } from "../common-deps.ts";
import { AppCore_withFileImageOrFallback } from "./file-image.tsx";
import { Post_PlayIcon } from "./play-icon.tsx";
import "./media.css";

/** The still picture of a video. */
export class UI_Thumbnail extends Base_Component<{ url: string | null }> {
  tryRender() {
    return (
      <div className="UI_Thumbnail">
        {AppCore_withFileImageOrFallback(Base_commonDeps(), this.props.url, (address) => (
          <img className="UI_Thumbnail_image" src={address} alt="" />
        ))}
        <div className="UI_Thumbnail_play">
          <Post_PlayIcon />
        </div>
      </div>
    );
  }
}
