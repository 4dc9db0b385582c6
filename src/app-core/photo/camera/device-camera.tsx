/*
 * Has the device take a photo or fetch one from the gallery, and tells the outcome through
 * callbacks. Without `allowGallery` mounting opens the camera at once; with it, two buttons wait
 * for the person's choice. Both ways end in `take`, where an address goes to `addImage`, no
 * address to `onGiveUp` and an error to `cameraFailed`.
 */
import { err } from "../../../base/log/crash-report.ts";
import { I18N_pickCurrent } from "../../../i18n/inline-texts.ts";
import { Rout_saveRecoveryPath } from "../../../router/navigate.ts";
import { newAskOnce } from "../../ask-once.ts";
import { Base_Component } from "../../base-component.tsx";
import { UI_Icon } from "../../ui/icon.tsx";
import { type MediaSource, Plat_getMedia } from "./get-media.ts";
import { tellOfUnusableCamera } from "./unusable-camera.ts";
import "./camera.css";

type Props = {
  /** Gets the address of a file, which is then the caller's. */
  addImage: (address: string) => void;
  cameraFailed: () => void;
  onGiveUp?: () => void;
  beforeCapture?: () => Promise<void>;
  targetSize: number;
  /** Offers the gallery beside the camera. Without it the camera opens at once. */
  allowGallery?: boolean;
  getMedia?: typeof Plat_getMedia;
  reportError?: typeof err;
};

/** Takes a photo with the device's own camera. */
export class Plat_DeviceCamera extends Base_Component<Props> {
  /**
   * One for both buttons, which give it the promise of `take`. That promise must not settle before
   * the person is back from the camera or gallery.
   */
  private readonly askOnce = newAskOnce();

  override componentDidMount() {
    // Tied to mounting and not to rendering, so new props do not open the camera a second time.
    if (!this.props.allowGallery) this.take("camera");
  }

  tryRender() {
    if (!this.props.allowGallery) return null;
    return (
      <div className="Plat_DeviceCamera">
        {this.button("camera", "camera", I18N_pickCurrent({ enGB: "Take photo" }))}
        {this.button("gallery", "photos-2", I18N_pickCurrent({ enGB: "Select from gallery" }))}
      </div>
    );
  }

  private button(source: MediaSource, icon: string, label: string) {
    return (
      <button
        type="button"
        className="Plat_DeviceCamera_button"
        onClick={() => this.askOnce(() => this.take(source))}
      >
        <span className="Plat_DeviceCamera_icon">{UI_Icon(icon)}</span>
        <span className="Plat_DeviceCamera_label">{label}</span>
      </button>
    );
  }

  private async take(source: MediaSource) {
    const { addImage, cameraFailed, onGiveUp, beforeCapture, targetSize } = this.props;
    const { getMedia = Plat_getMedia, reportError = err } = this.props;
    let address: string | null;
    try {
      // Must finish before the camera covers the page. If it rejects, that is reported and the
      // photo is taken all the same.
      await beforeCapture?.().catch(reportError);
      address = await getMedia(source, targetSize, "photo");
    } catch (error) {
      reportError(error, { tags: { context: "Plat_DeviceCamera picture request failed" } });
      tellOfUnusableCamera();
      return cameraFailed();
    } finally {
      // Runs after success and failure alike: before `addImage` or `onGiveUp`, but after
      // `cameraFailed`, which the return above has already called.
      Rout_saveRecoveryPath();
    }
    if (address) addImage(address);
    else onGiveUp?.();
  }
}
