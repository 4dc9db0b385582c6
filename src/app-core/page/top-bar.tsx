import type { ReactNode } from "react";
import { AppCore_tryRender, type GuardDeps } from "../error/try-render.tsx";
import "./page.css";

type Props = { deps: GuardDeps; leftButton?: ReactNode; rightButton?: ReactNode; children?: ReactNode };

/** The bar at the head of a page: a button at each end, what the page is about between them. */
export function AppCore__page__TopBar({ deps, leftButton, rightButton, children }: Props) {
  return AppCore_tryRender(deps, () => (
    <div className="AppCore__page__TopBar">
      <div className="AppCore__page__TopBar__button left">{leftButton}</div>
      <div className="AppCore__page__TopBar__content">{children}</div>
      <div className="AppCore__page__TopBar__button right">{rightButton}</div>
    </div>
  ));
}
