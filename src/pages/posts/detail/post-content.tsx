/*
 * Shows what was posted according to its type: photo, file, text or video. Posts that are not
 * uploaded yet are sorted out before the choice, and types without a branch draw nothing. The
 * address of a file is fetched only on a click; then the file is downloaded and opened, with a
 * spinner meanwhile.
 */
import { useState } from "react";
import { Base_commonDeps } from "../../../app-core/common-deps.ts";
import { UI_FileButton } from "../../../app-core/media/file-button.tsx";
import { AppCore_withFileImageOrFallback } from "../../../app-core/media/file-image.tsx";
import { Plat_downloadAndOpenFile } from "../../../app-core/media/open-file.ts";
import { UI_okDialog } from "../../../app-core/ui/dialog.tsx";
import { UI_splitLines } from "../../../app-core/ui/split-lines.tsx";
import { useOneRun } from "../../../app-core/use-one-run.ts";
import type { PostView } from "../../../domain/posts/post-view.ts";
import { I18N_pickCurrent } from "../../../i18n/inline-texts.ts";
import { fromHere } from "../../../router/from-here.ts";
import { AppCore_fetchFileUrl } from "../../../sync/pictures/fetch-file-url.ts";
import { isNotUploaded } from "../parts/not-uploaded.ts";
import { Post_VideoPlayback } from "./video-playback.tsx";

/** What was posted. Posts of reports are shown by `ReportContent`. */
export function PostContent({ post }: { post: PostView }) {
  if (isNotUploaded(post)) return null;
  const { contentType, url, title, text } = post;
  switch (contentType) {
    case "photo":
      return AppCore_withFileImageOrFallback(Base_commonDeps(), url ?? null, (address) => (
        <img className="Post_DetailPage_photo" src={address} alt={title ?? ""} />
      ));
    case "file":
      return <File post={post} />;
    case "text":
      return (
        <p key={text} className="Post_DetailPage_text">
          {UI_splitLines(text ?? "")}
        </p>
      );
    case "video":
      return <Post_VideoPlayback url={url ?? ""} />;
    default:
      return null;
  }
}

/**
 * The defaults stand in for undefined fields only: a file without a size is passed on with 0, one
 * without a title with an empty name.
 */
function File({ post: { url, title = "", fileSizeInBytes = 0, mimeType = "" } }: { post: PostView }) {
  const [isOpening, setIsOpening] = useState(false);
  const open = useOneRun(async () => {
    // Taken before the first `await`, so that "here" is the place where the person clicked and not
    // where they may be once the address has come.
    const goOn = fromHere();
    setIsOpening(true);
    const address = await AppCore_fetchFileUrl(Base_commonDeps(), url ?? null);
    // Without an address there is nothing to download, so the person is told to try again later.
    if (address) await Plat_downloadAndOpenFile(address, title, mimeType, { goOn });
    else goOn(tellNoAddress);
    setIsOpening(false);
  });
  return (
    <button type="button" onClick={open} aria-busy={isOpening}>
      <UI_FileButton
        fileName={title}
        fileSize={fileSizeInBytes}
        mimeType={mimeType}
        showSpinner={isOpening}
      />
    </button>
  );
}

/**
 * Passed to `goOn` without being called, which leaves it to `goOn` to open the dialog.
 */
const tellNoAddress = () =>
  UI_okDialog(
    I18N_pickCurrent({ enGB: "This file cannot be opened now" }),
    I18N_pickCurrent({ enGB: "Please try again when you are online." }),
  );
