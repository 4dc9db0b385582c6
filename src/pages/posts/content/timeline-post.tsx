/*
 * Renders one timeline post as a button with the person, the sentence, the time and a body that
 * suits the content type. The outer list item is rendered at once, while the entry inside it is
 * drawn lazily behind a placeholder and within an error boundary, so one broken post doesn't take
 * the timeline down. References to a report have no body and lead to the report's post instead of
 * their own.
 */
import { type ReactNode, useEffect, useRef } from "react";
import { Base_commonDeps } from "../../../app-core/common-deps.ts";
import { AppCore__error__ErrorBoundary } from "../../../app-core/error/error-boundary.tsx";
import { UI_FileButton } from "../../../app-core/media/file-button.tsx";
import { AppCore_withFileImageOrFallback } from "../../../app-core/media/file-image.tsx";
import { UI_Thumbnail } from "../../../app-core/media/thumbnail.tsx";
import { AppCore__ui__TimelineItem } from "../../../app-core/timeline/timeline.tsx";
import type { TimelinePosition } from "../../../app-core/timeline/timeline-position.ts";
import { UI_Lazy } from "../../../app-core/ui/lazy.tsx";
import { UI_splitLines } from "../../../app-core/ui/split-lines.tsx";
import { DS_getData } from "../../../base/store/get-data.ts";
import type { PostView } from "../../../domain/posts/post-view.ts";
import { Rout_toPost } from "../../../router/routes/post.ts";
import { Post_CommentCount } from "../comments/comment-count.tsx";
import { isNotUploaded } from "../parts/not-uploaded.ts";
import { Post_ReportPost } from "../parts/report-post-body.tsx";
import { postSentence } from "./post-sentence.tsx";

type Props = { post: PostView; position: TimelinePosition; routeToReturnHere: () => void };

/**
 * One post in a timeline. It opens the post's own page. Changed words come in new elements: in a page that the browser
 * has translated, the old ones hold other texts than they were given.
 */
export function Post_TimelinePost(props: Props) {
  const { post } = props;
  const deps = Base_commonDeps();
  const block = useRef<HTMLLIElement>(null);
  // Scrolls to the post that the person comes back from, on mount or when the id changes. The ref
  // is on the list item and not on the lazy entry, so it is set by the time this runs. It works
  // only if the list has rendered this row, which the timeline tab sees to by loading that far.
  useEffect(() => {
    if (DS_getData().postToScrollTo === post.id) block.current!.scrollIntoView({ block: "center" });
  }, [post.id]);
  return (
    <li ref={block} className={`Post_TimelinePost ${post.contentType}`}>
      <AppCore__error__ErrorBoundary deps={deps} onError={deps.reportError}>
        <UI_Lazy
          placeholder={<div className="Post_TimelinePost_placeholder" />}
          render={() => <Entry {...props} />}
        />
      </AppCore__error__ErrorBoundary>
    </li>
  );
}

function Entry({ post, position, routeToReturnHere }: Props) {
  const { language, locale } = Base_commonDeps();
  const isReference = post.contentType === "reportReference";
  const open = () => {
    // A reference whose report isn't on the device has no post to open, and the tap then does
    // nothing.
    const opened = isReference ? post.reportPost : post;
    if (opened) Rout_toPost(opened.id, routeToReturnHere);
  };
  // The circle shows who last changed the post, who needn't be its author. The sentence is keyed
  // by the time of that change, so each later change replaces the element and not just its text.
  return (
    <button type="button" className="Post_TimelinePost_entry" onClick={open}>
      <AppCore__ui__TimelineItem
        position={position}
        displayWithBox={!isReference}
        profile={post.lastModifiedBy}
        besideCircle={
          <div className="Post_TimelinePost_text">
            <div key={post.lastModifiedAt.getTime()}>{postSentence(post)}</div>
            <quelby-relative-time time={post.lastModifiedAt.toISOString()} lang={language} locale={locale} />
          </div>
        }
        belowCircle={
          !isReference && (
            <div className="Post_TimelinePost_body">
              {body(post)}
              <Post_CommentCount commentCount={post.commentCount} />
            </div>
          )
        }
      />
    </button>
  );
}

/**
 * Gives the part below the sentence. Report references don't get here, as the entry leaves out
 * their whole lower part.
 */
function body(post: PostView): ReactNode {
  // A post that isn't uploaded shows no content, but its sentence and comment count remain.
  if (isNotUploaded(post)) return null;
  const { contentType, title, fileSizeInBytes, mimeType, url, thumbnail, text } = post;
  switch (contentType) {
    case "file":
      return <UI_FileButton fileName={title ?? ""} fileSize={fileSizeInBytes ?? 0} mimeType={mimeType} />;
    // The photo is loaded from its full url here, whereas the grid uses the thumbnail. Without a
    // url, null is passed on.
    case "photo":
      return AppCore_withFileImageOrFallback(Base_commonDeps(), url ?? null, (address) => (
        <img className="Post_TimelinePost_photo" src={address} alt={title ?? ""} />
      ));
    case "report":
      return <Post_ReportPost post={post} />;
    case "text":
      // The text is its own key, so edited words arrive in a new paragraph.
      return (
        <p key={text} className="Post_TimelinePost_words">
          {UI_splitLines(text ?? "")}
        </p>
      );
    case "video":
      return <UI_Thumbnail url={thumbnail ?? null} />;
    default:
      return null;
  }
}
