/*
 * Frames a page that shows a target's posts of one kind, with a top bar, a back button and the
 * bottom bar of the search tab. The target comes from the query of the location, its ordering
 * supplies the ids of the chosen kind, and the loaded posts go to the children function. On mount
 * the page also registers itself as the place to which the search tab returns.
 */
import { type ReactNode, useEffect } from "react";
import { Base_commonDeps } from "../../../app-core/common-deps.ts";
import { AppCore__page__Page } from "../../../app-core/page/page.tsx";
import { AppCore__page__TopBar } from "../../../app-core/page/top-bar.tsx";
import { AppCore__page__TopBarBackButton } from "../../../app-core/page/top-bar-buttons.tsx";
import { AppCore__page__TopBarTitle } from "../../../app-core/page/top-bar-title.tsx";
import type { ContentPageOrdering } from "../../../domain/posts/content-order.ts";
import type { PostView } from "../../../domain/posts/post-view.ts";
import { Post_routeToTarget } from "../../../domain/posts/target.ts";
import { Post_targetFromQuery } from "../../../domain/posts/target-fields.ts";
import { I18N_inCapitals } from "../../../i18n/capitals.ts";
import { Rout_setBackAction } from "../../../router/back-action.ts";
import type { PostTarget } from "../../../router/post-targets.ts";
import type { RoutedPage } from "../../../router/route.ts";
import { Rout_toSearch } from "../../../router/routes/search.ts";
import { Rout_setSearchReturn } from "../../../router/tab-returns.ts";
import { useWayBack } from "../../../router/way-back.ts";
import { AppCore__page__BottomBar } from "../../frame/bottom-bar.tsx";
import { readOrdering } from "./ordered-content.tsx";
import { usePosts } from "./use-posts.ts";
import "../posts.css";

/**
 * The name is used as the class of the outermost element, while the title is the heading, shown in
 * capitals.
 */
type Props = Pick<RoutedPage, "location"> & {
  name: string;
  title: string;
  /**
   * Selects one list of ids from the ordering, such as photo or file.
   */
  kind: keyof ContentPageOrdering;
  /** Opens this page. */
  open: (target: PostTarget) => void;
  /**
   * Receives the way back to this page along with the posts, so that a post opened from here can
   * return.
   */
  children: (posts: PostView[], routeToReturnHere: () => void) => ReactNode;
};

/** All posts of one kind about a target. Back leads to the target's page, and from there to where that was opened. */
export function MediaPage({ location, name, title, kind, open, children }: Props) {
  const deps = Base_commonDeps();
  const target = Post_targetFromQuery(location.query);
  // Returning here first puts the earlier back action in place again and then opens the page. In
  // the other order the page would open before its way back was set.
  const { backAction, returnHere } = useWayBack((back) => {
    Rout_setBackAction(back);
    open(target);
  }, Rout_toSearch);
  // Only the list of the chosen kind is passed on. If the ordering isn't known, readOrdering
  // throws and the failure reaches usePosts as a rejected promise.
  const loaded = usePosts(deps, async () => (await readOrdering(target))[kind]);
  // biome-ignore lint/correctness/useExhaustiveDependencies: once
  useEffect(() => Rout_setSearchReturn(returnHere), []);
  return (
    <div className={name}>
      <AppCore__page__Page
        deps={deps}
        header={
          <AppCore__page__TopBar
            deps={deps}
            leftButton={
              <AppCore__page__TopBarBackButton onClick={() => Post_routeToTarget(target, backAction)} />
            }
          >
            <AppCore__page__TopBarTitle deps={deps} header={I18N_inCapitals(title)} />
          </AppCore__page__TopBar>
        }
        footer={AppCore__page__BottomBar("search")}
      >
        {loaded.render(({ posts }) => (
          <div className="Post_MediaPage_body">{children(posts, returnHere)}</div>
        ))}
      </AppCore__page__Page>
    </div>
  );
}
