/*
 * Shows one captured file as a button: a video by its own element, a photo together with its
 * drawing. Both get their addresses from the shared fileUrlStates and show the same loading state
 * meanwhile. The tile opens nothing itself; onClick leaves that to the caller.
 */
import type { ExtensibleFile } from "../../../engine/answer-model.ts";
import { Flow_extensibleFileId } from "../../../engine/answers.ts";
import { I18N_pick } from "../../../i18n/inline-texts.ts";
import type { CommonDeps } from "../../common-deps.ts";
import { Post_PlayIcon } from "../../media/play-icon.tsx";
import type { FileUrlStates } from "../widget-contract.ts";
import { Flow_withFileUrl } from "../with-file-url.tsx";
import { AnnotatedPhoto } from "./annotated-photo.tsx";
import { ExpandIcon } from "./capture-icons.tsx";
import { AppCore__flow__ElementCamera__LoadingState } from "./loading-state.tsx";

type Props = {
  deps: CommonDeps;
  file: ExtensibleFile;
  /** Its place among the element's files, from 1. */
  number: number;
  /**
   * Handed on to the lookups unchanged, for videos and photos alike.
   */
  fileUrlStates: FileUrlStates;
  onClick: () => void;
};

/** A photo or video of the answer. A tap opens it. */
export function CapturedTile({ deps, file, number, fileUrlStates, onClick }: Props) {
  const loading = AppCore__flow__ElementCamera__LoadingState;
  // Also narrows the type of file below: AnnotatedPhoto accepts photos only.
  const isVideo = file.type === "VideoFile";
  // The number is added to it, as in "Open photo 2", because the picture itself gives screen
  // readers no name to tell tiles apart.
  const name = isVideo
    ? I18N_pick(deps.language, { enGB: "Open video" })
    : I18N_pick(deps.language, { enGB: "Open photo" });
  return (
    <button
      type="button"
      className="AppCore__flow__ElementCamera__photo"
      aria-label={`${name} ${number}`}
      onClick={onClick}
    >
      {isVideo ? (
        Flow_withFileUrl(
          deps,
          fileUrlStates,
          Flow_extensibleFileId(file),
          (address) => <video src={address} preload="auto" muted playsInline />,
          loading,
        )
      ) : (
        <AnnotatedPhoto {...{ deps, file, fileUrlStates, loading }} />
      )}
      <span
        className={
          isVideo
            ? "AppCore__flow__ElementCamera__play"
            : "AppCore__flow__ElementCamera__photo-preview-button"
        }
      >
        {isVideo ? <Post_PlayIcon /> : <ExpandIcon />}
      </span>
    </button>
  );
}
