/*
 * Lays out photo posts in a grid whose number of columns follows the screen width. The width gives
 * the columns, the columns and the row limit give the number of photos, and empty cells complete
 * the last row. Each photo is a button that opens its post.
 */
import { Base_commonDeps } from "../../../app-core/common-deps.ts";
import { AppCore_withFileImageOrFallback } from "../../../app-core/media/file-image.tsx";
import { Base_select } from "../../../app-core/select.tsx";
import { UI_LongList } from "../../../app-core/ui/long-list.tsx";
import { err } from "../../../base/log/crash-report.ts";
import type { PostView } from "../../../domain/posts/post-view.ts";
import { I18N_pickCurrent } from "../../../i18n/inline-texts.ts";
import { Rout_toPost } from "../../../router/routes/post.ts";
import "../posts.css";

const margins = 36;
const cellWidth = 113;
const mostColumns = 7;

type Props = { posts: readonly PostView[]; maxRows?: number; routeToReturnHere: () => void };

/**
 * A width of 375 gives (375 - 36) / 113 = 3 columns, 374 gives 2, and 148 gives 0. A width of 1200
 * would give 10 and is capped at 7. The lower bound keeps widths under 36 from giving a negative
 * number.
 */
export function imageColumns(screenWidth: number): number {
  return Math.max(0, Math.min(mostColumns, Math.floor((screenWidth - margins) / cellWidth)));
}

/** Photos side by side, as many as the screen has room for. */
export function Post_ImageGrid({ posts, maxRows = Number.POSITIVE_INFINITY, routeToReturnHere }: Props) {
  return Base_select(
    ({ screenWidth }) => ({ columns: imageColumns(screenWidth) }),
    ({ columns }) => {
      // Without this the remainders below would divide by zero and give NaN.
      if (columns === 0) return null;
      // Without a row limit the product is Infinity, and slice then takes all posts.
      const shown = posts.slice(0, maxRows * columns);
      // Four photos in 3 columns leave 3 - 1 = 2 cells to fill. Six leave 3 - 0 = 3, which the
      // outer remainder turns into 0, so a full row gets no extra row of empty cells.
      const missing = (columns - (shown.length % columns)) % columns;
      const cells = shown.map((post) => () => (
        <li key={post.id}>
          <Cell post={post} routeToReturnHere={routeToReturnHere} />
        </li>
      ));
      const fillers = Array.from({ length: missing }, (_, at) => `empty ${at}`).map((key) => () => (
        <li key={key} className="Post_ImageGrid_empty-img" aria-hidden="true" />
      ));
      return (
        <div className="Post_ImageGrid" style={{ "--columns": columns } as object}>
          <UI_LongList rows={[...cells, ...fillers]} first={30} />
        </div>
      );
    },
  );
}

/**
 * A post that can't be shown leaves its list item empty, so the cell count behind the fillers
 * still holds.
 */
function Cell({ post, routeToReturnHere }: { post: PostView; routeToReturnHere: () => void }) {
  const { id, contentType, status, thumbnail, title } = post;
  if (contentType !== "photo") return null;
  if (status === "pendingFileUpload") {
    err(new Error("Expected photo post to be uploaded"), { extra: { post } });
    return null;
  }
  return (
    <button
      type="button"
      className="clickable Post_ImageGrid_img"
      aria-label={title || I18N_pickCurrent({ enGB: "Photo" })}
      onClick={() => Rout_toPost(id, routeToReturnHere)}
    >
      {AppCore_withFileImageOrFallback(Base_commonDeps(), thumbnail ?? null, (address) => (
        <img src={address} alt="" />
      ))}
    </button>
  );
}
