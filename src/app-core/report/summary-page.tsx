/*
 * Puts a summary into a page with a top bar and an optional footer. The back button is always
 * there, while the options button depends on its callback being given.
 */
import type { ReactNode } from "react";
import { AppCore_tryRender, type GuardDeps } from "../error/try-render.tsx";
import { AppCore__page__Page } from "../page/page.tsx";
import { AppCore__page__TopBar } from "../page/top-bar.tsx";
import {
  AppCore__page__TopBarBackButton,
  AppCore__page__TopBarOptionsButton,
} from "../page/top-bar-buttons.tsx";

type Props = {
  deps: GuardDeps;
  onBackClick: () => void;
  onOptionsClick?: () => void;
  footer?: ReactNode;
  /**
   * A function and not finished nodes, so that the content is built inside AppCore_tryRender. An
   * error thrown in it then arises within that call, after the header has been made.
   */
  children: () => ReactNode;
};

/** The frame of a summary that people see before they start or resume work. */
export function AppCore__report__SummaryPage(props: Props) {
  const { deps, onBackClick, onOptionsClick, footer, children } = props;
  const header = (
    <AppCore__page__TopBar
      deps={deps}
      leftButton={<AppCore__page__TopBarBackButton onClick={onBackClick} />}
      rightButton={onOptionsClick && <AppCore__page__TopBarOptionsButton onClick={onOptionsClick} />}
    />
  );
  return (
    <AppCore__page__Page deps={deps} header={header} footer={footer}>
      {AppCore_tryRender(deps, children)}
    </AppCore__page__Page>
  );
}
