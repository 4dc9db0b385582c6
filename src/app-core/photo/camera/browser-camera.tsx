/*
 * Shows a browser camera's live picture with a shutter and, where there are several cameras, a
 * button to switch. `AppCore__photo__BrowserPhotoCapture` does the camera work and passes its
 * state and functions to the render function here, while the lookup remembers the chosen camera. A
 * tap on the shutter runs `capture`, which turns the photo into a data URL and hands it to
 * `addImage`.
 */
import { readAsDataUrl } from "../../../base/device/files.ts";
import { I18N_pickCurrent } from "../../../i18n/inline-texts.ts";
import { DB_lookup } from "../../../storage/main-db/lookup.ts";
import { Base_Component } from "../../base-component.tsx";
import { Base_commonDeps } from "../../common-deps.ts";
import { UI_Icon } from "../../ui/icon.tsx";
import { AppCore__photo__BrowserPhotoCapture } from "../browser-photo-capture.tsx";
import "./camera.css";

type Props = {
  /** Gets a JPEG picture as a data URL. Until it has kept that, no other is taken. */
  addImage: (dataUrl: string) => unknown;
  cameraFailed: () => void;
  /**
   * The limit for the photo's longer side, in pixels; a smaller picture is not enlarged.
   */
  targetSize: number;
};

/** Takes a photo with a camera that the browser offers. */
export class Plat_BrowserCamera extends Base_Component<Props> {
  private readonly deps = Base_commonDeps();
  private readonly chosenCamera = DB_lookup("browserCameraDeviceIndex");
  /**
   * A field and not state, because it must hold at once for a second tap that comes before any new
   * render.
   */
  private isTaking = false;

  tryRender() {
    return (
      <AppCore__photo__BrowserPhotoCapture
        deps={this.deps}
        onFailure={this.props.cameraFailed}
        browserCameraDeviceIndexLookup={this.chosenCamera}
      >
        {({ videoElement, devices, recording, takePhoto, toggleCamera }) => (
          <div className="Plat_BrowserCamera">
            <div className="Plat_BrowserCamera_video">{videoElement}</div>
            <div className="Plat_BrowserCamera_bottom">
              {devices.length > 1 && (
                <button
                  type="button"
                  className="Plat_BrowserCamera_bottom-button"
                  aria-label={I18N_pickCurrent({ enGB: "Switch camera" })}
                  onClick={() => toggleCamera()}
                >
                  {UI_Icon("sync-2")}
                </button>
              )}
              <button
                type="button"
                className="Plat_BrowserCamera_bottom-button"
                aria-label={I18N_pickCurrent({ enGB: "Take photo" })}
                disabled={!recording}
                onClick={() => this.capture(takePhoto)}
              >
                {UI_Icon("camera")}
              </button>
            </div>
          </div>
        )}
      </AppCore__photo__BrowserPhotoCapture>
    );
  }

  private async capture(takePhoto: (targetSize: number) => Promise<Blob | null | undefined>) {
    if (this.isTaking) return; // the second of two taps, which a slow device may hear of much later
    this.isTaking = true;
    try {
      const { addImage, targetSize } = this.props;
      const photo = await takePhoto(targetSize);
      // Without a live picture there is no photo, and nothing is added. Awaiting `addImage` keeps
      // the shutter blocked until its promise settles; if it returns no promise, the block ends
      // right away.
      if (photo) await addImage(await readAsDataUrl(photo));
    } finally {
      // Has to happen after an error too, or one failed photo would block the shutter for as long
      // as this component lives.
      this.isTaking = false;
    }
  }
}
