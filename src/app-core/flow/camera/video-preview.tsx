/*
 * Plays one video of an answer in `PreviewModal`, which brings the close button and the question
 * before deleting. `Flow_withFileUrl` looks up the address for `videoId` and hands it to the
 * callback that draws the player.
 */
import type { CommonDeps } from "../../common-deps.ts";
import type { FileUrlStates } from "../widget-contract.ts";
import { Flow_withFileUrl } from "../with-file-url.tsx";
import { PreviewModal } from "./preview-modal.tsx";

type Props = {
  deps: CommonDeps;
  videoId: string;
  fileUrlStates: FileUrlStates;
  deleteVideo: () => void;
  exitPreview: () => void;
};

/**
 * Without an address the callback draws no player, as a `video` with an empty `src` would only
 * fail. In HTML an empty `preload` means the same as "auto".
 */
export function Flow_VideoPreview({ deps, videoId, fileUrlStates, deleteVideo, exitPreview }: Props) {
  return (
    <PreviewModal
      language={deps.language}
      name={{ enGB: "Video" }}
      deletion={{
        heading: { enGB: "Delete video?" },
        question: { enGB: "Are you sure you want to delete this video? This action cannot be undone." },
      }}
      onDelete={deleteVideo}
      onExit={exitPreview}
    >
      <div className="AppCore__flow__Preview-video-wrapper">
        {Flow_withFileUrl(
          deps,
          fileUrlStates,
          videoId,
          // biome-ignore lint/a11y/useMediaCaption: people film these on site
          (address) => address && <video src={address} controls preload="" playsInline />,
        )}
      </div>
    </PreviewModal>
  );
}
