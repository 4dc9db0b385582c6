/*
 * Draws a list of events as rows, each with a circle, optional content beside and below it, and
 * its own piece of the joining line. A row does not know its neighbours: the caller passes its
 * position, which becomes a class on the line and lets the style sheet decide how much of it
 * shows.
 */
import type { ReactNode } from "react";
import type { ProfileCircleColor } from "../../base/store/session-records.ts";
import type { TimelinePosition } from "./timeline-position.ts";
import "./timeline.css";

/**
 * The keys are what callers pass, the values what the icon element expects.
 */
const icons = {
  lightning: "timeline-lightning",
  pencil: "timeline-pencil",
  cube: "timeline-cube",
} as const;

type ItemProps = {
  position: TimelinePosition;
  displayWithBox?: boolean;
  /** Whose circle it is. Goes before the icon. */
  profile?: { name: string; profileCircleColor: ProfileCircleColor } | null;
  icon?: keyof typeof icons;
  besideCircle?: ReactNode;
  belowCircle?: ReactNode;
};

/** What happened one after the other, joined by a line. */
export function AppCore__ui__Timeline({ children }: { children?: ReactNode }) {
  return <div className="AppCore__ui__Timeline">{children}</div>;
}

export function AppCore__ui__TimelineItem(props: ItemProps) {
  const { position, displayWithBox, profile, icon, besideCircle, belowCircle } = props;
  return (
    <div className="AppCore__ui__TimelineItem">
      <div className={`AppCore__ui__TimelineItem__line ${position}`} />
      <div className={`AppCore__ui__TimelineItem__content${displayWithBox ? " box" : ""}`}>
        <div className="AppCore__ui__TimelineItem__topRow">
          <div className="AppCore__ui__TimelineItem__circle">{renderCircle(profile, icon)}</div>
          {besideCircle}
        </div>
        {belowCircle}
      </div>
    </div>
  );
}

/**
 * Picks the first that applies: the person, a known icon, the plain circle.
 */
function renderCircle(profile: ItemProps["profile"], icon: ItemProps["icon"]) {
  if (profile) {
    const { name, profileCircleColor } = profile;
    const className = "AppCore__ui__TimelineItem__profile-circle";
    return <quelby-profile-circle className={className} name={name} color={profileCircleColor} />;
  }
  // `Object.hasOwn` sends unknown names to the plain circle, and inherited ones such as "toString"
  // too.
  if (icon && Object.hasOwn(icons, icon)) return <quelby-icon icon-name={icons[icon]} />;
  return <div className="AppCore__ui__TimelineItem__fallback-circle" />;
}
