import type { ReactNode } from "react";
import { Base_commonDeps } from "../../../app-core/common-deps.ts";
import { AppCore__page__Page } from "../../../app-core/page/page.tsx";
import { AppCore__page__TopBar } from "../../../app-core/page/top-bar.tsx";
import { AppCore__page__TopBarCloseButton } from "../../../app-core/page/top-bar-buttons.tsx";
import { AppCore__page__TopBarTitle } from "../../../app-core/page/top-bar-title.tsx";
import { UI_BackButton } from "../../../app-core/ui/back-button.tsx";
import { useIsShown } from "../../../app-core/ui/use-is-shown.ts";
import { Cust_isSingleLocationMode } from "../../../base/config/preferences.ts";
import { Util_withTimeout } from "../../../base/util/async.ts";
import { Post_sync } from "../../../domain/posts/sync.ts";
import { I18N_inCapitals } from "../../../i18n/capitals.ts";
import { Rout_back } from "../../../router/navigate.ts";
import { Rout_replacePost } from "../../../router/routes/post.ts";
import { closeTopLayer } from "../../../shared/layers.ts";
import { Navi_DefaultTopBar } from "../../frame/app-bar.tsx";

const longestSyncWait = 1500;

/** Leaves the page. With an unsaved text there is a layer to close (`useUnsaved`), which asks first. */
const leave = () => void (closeTopLayer() || Rout_back());

/** The frame of the pages on which a text is written. */
export function TextPostPage({ title, children }: { title: string; children: ReactNode }) {
  const deps = Base_commonDeps();
  const header = Cust_isSingleLocationMode() ? (
    <AppCore__page__TopBar deps={deps} leftButton={<AppCore__page__TopBarCloseButton onClick={leave} />}>
      <AppCore__page__TopBarTitle deps={deps} header={I18N_inCapitals(title)} />
    </AppCore__page__TopBar>
  ) : (
    <Navi_DefaultTopBar title={title} leftButton={<UI_BackButton onBack={leave} />} />
  );
  return (
    <AppCore__page__Page deps={deps} header={header} hideFooter>
      {children}
    </AppCore__page__Page>
  );
}

/**
 * Opens the post that was written, and gives the server a moment to hear of it before. Who has left the form
 * meanwhile stays where they are.
 */
export function useOpenWrittenPost({ sync = Post_sync } = {}) {
  const isShown = useIsShown();
  return async (postId: string, beforeLeaving?: () => void) => {
    await Util_withTimeout(longestSyncWait, sync).catch(() => {}); // it goes on, and reports itself
    if (!isShown()) return;
    beforeLeaving?.();
    Rout_replacePost(postId);
  };
}
