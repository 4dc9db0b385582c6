/*
 * Puts a profile circle in front of a left-aligned top bar title, both inside the guard of
 * `AppCore_tryRender`. Header, subheader and time pass through to the title unchanged.
 */
import type { ReactNode } from "react";
import type { ProfileCircleColor } from "../../base/store/session-records.ts";
import { AppCore_tryRender, type GuardDeps } from "../error/try-render.tsx";
import { AppCore__page__TopBarTitle } from "./top-bar-title.tsx";
import "./page.css";

type Props = {
  deps: GuardDeps;
  /**
   * With null or undefined the circle is still rendered, its name and color then being undefined.
   */
  profile?: { name: string; profileCircleColor: ProfileCircleColor } | null;
  header: ReactNode;
  subheader?: ReactNode;
  time?: ReactNode;
};

/** The title of a page that somebody wrote. */
export function AppCore__page__TopBarProfileTitle({ deps, profile, ...title }: Props) {
  return AppCore_tryRender(deps, () => (
    <div className="AppCore__page__TopBarProfileTitle">
      <quelby-profile-circle name={profile?.name} color={profile?.profileCircleColor} />
      <AppCore__page__TopBarTitle deps={deps} {...title} leftAligned />
    </div>
  ));
}
