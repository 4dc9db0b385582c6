/*
 * Draws the tile of a unit, inside a button when there is something to open and inside a plain div
 * otherwise. The image address passes through the `withCachedImageUrl` given by the caller, which
 * calls back with the address to draw.
 */
import type { CommonDeps } from "../common-deps.ts";
import type { withCachedImageUrl } from "../media/cached-image.tsx";
import "./timeline.css";

type Props = {
  unitName: string;
  imageUrl?: string | null;
  withCachedImageUrl: typeof withCachedImageUrl;
  deps: Pick<CommonDeps, "language">;
  compact?: boolean;
  className?: string;
  onClick?: () => void;
};

/** The unit that a report is about. */
export function AppCore__ui__ReportSubject(props: Props) {
  const { unitName, imageUrl, withCachedImageUrl, deps, compact, className, onClick } = props;
  // Undefined leaves an attribute out, while the empty string sets `compact` as a bare flag.
  const tile = withCachedImageUrl(imageUrl, (address) => (
    <quelby-report-subject
      className={className}
      unit-name={unitName}
      image-url={address ?? undefined}
      language={deps.language}
      compact={compact ? "" : undefined}
    />
  ));
  if (!onClick) return <div className="AppCore__ui__ReportSubject">{tile}</div>;
  return (
    <button type="button" className="AppCore__ui__ReportSubject clickable" onClick={onClick}>
      {tile}
    </button>
  );
}
