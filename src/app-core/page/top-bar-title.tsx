/*
 * Lays out a page's title: a header, optionally a time in the same row and a subheader below.
 * Whether there is a subheader also decides the header's class, so that a header alone can have a
 * style of its own.
 */
import type { ReactNode } from "react";
import { AppCore_tryRender, type GuardDeps } from "../error/try-render.tsx";
import "./page.css";

type Props = {
  deps: GuardDeps;
  header: ReactNode;
  subheader?: ReactNode;
  time?: ReactNode;
  leftAligned?: boolean;
};

export function AppCore__page__TopBarTitle({ deps, header, subheader, time, leftAligned = false }: Props) {
  // Centred is the default: a class "x" becomes "x centered" unless `leftAligned` is set. Top row
  // and subheader both use this, so they cannot drift apart.
  const aligned = (name: string) => (leftAligned ? name : `${name} centered`);
  return AppCore_tryRender(deps, () => (
    <div className="AppCore__page__TopBarTitle">
      <div className={aligned("AppCore__page__TopBarTitle__topRow")}>
        <quelby-ellipsis
          role="heading"
          aria-level={1}
          className={
            subheader ? "AppCore__page__TopBarTitle__header" : "AppCore__page__TopBarTitle__header-alone"
          }
        >
          {header}
        </quelby-ellipsis>
        {time && <div className="AppCore__page__TopBarTitle__time">{time}</div>}
      </div>
      {subheader && (
        <quelby-ellipsis className={aligned("AppCore__page__TopBarTitle__subheader")}>
          {subheader}
        </quelby-ellipsis>
      )}
    </div>
  ));
}
