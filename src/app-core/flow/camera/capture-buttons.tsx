/*
 * Offers the ways to add a photo or video: camera buttons by kind, a gallery button, and a warning
 * where video can't be taken. The element's mediaType and isBrowser decide what appears, and the
 * camera buttons and the warning must read them alike, or a missing video button would go
 * unexplained. A press only reports to the caller.
 */
import type { ReactNode } from "react";
import { I18N_pick } from "../../../i18n/inline-texts.ts";
import type { MediaKind } from "../../photo/camera/get-media.ts";
import { AppCore__ui__Warning } from "../../ui/warning.tsx";
import { CameraIcon, PictureIcon, VideoCameraIcon } from "./capture-icons.tsx";

/**
 * mediaType is compared with "photo", "video" and "any"; another value gives neither camera button
 * nor warning.
 */
type Props = { language: string; isBrowser: boolean; mediaType: string };

/** Browsers take photos only. */
export function Flow_CameraButtons(props: Props & { onClick: (kind: MediaKind) => void }) {
  const { language, isBrowser, mediaType, onClick } = props;
  // "any" allows both kinds. In a browser "video" passes here too, but its button is held back
  // below, so no button is left.
  const takes = (kind: MediaKind) => mediaType === kind || mediaType === "any";
  return (
    <div className="fragment">
      {takes("photo") && (
        <CaptureButton
          icon={<CameraIcon />}
          label={I18N_pick(language, { enGB: "Photo" })}
          onClick={() => onClick("photo")}
        />
      )}
      {takes("video") && !isBrowser && (
        <CaptureButton
          icon={<VideoCameraIcon />}
          label={I18N_pick(language, { enGB: "Video" })}
          onClick={() => onClick("video")}
        />
      )}
    </div>
  );
}

export function GalleryButton({ language, onClick }: { language: string; onClick: () => void }) {
  const label = I18N_pick(language, { enGB: "Gallery" });
  return <CaptureButton icon={<PictureIcon />} label={label} onClick={onClick} />;
}

type ButtonProps = { icon: ReactNode; label: string; onClick: () => void };

/**
 * Gives the camera and gallery buttons the same look; the visible label is also their name.
 */
function CaptureButton({ icon, label, onClick }: ButtonProps) {
  return (
    <button type="button" className="AppCore__flow__ElementCamera__button" onClick={onClick}>
      <span className="AppCore__flow__ElementCamera__button_inner">
        {icon}
        <span className="AppCore__flow__ElementCamera__button_text">{label}</span>
      </span>
    </button>
  );
}

export function Flow_BrowserVideoWarning({ language, isBrowser, mediaType }: Props) {
  // In a browser "any" shows this warning beside the photo button, "video" shows it alone, and
  // "photo" needs none.
  if (!isBrowser || !["video", "any"].includes(mediaType)) return null;
  return (
    <AppCore__ui__Warning
      className="AppCore__flow__ElementCamera__browser_warning"
      message={I18N_pick(language, { enGB: "Video capture is still not supported on browsers" })}
    />
  );
}
