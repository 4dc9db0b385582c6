import "./progress.css";

/** Three dots that light up one after the other. */
export function UI_LoadingEllipsis() {
  return (
    <span className="UI_LoadingEllipsis">
      {[1, 2, 3].map((dot) => (
        <span key={dot} className="UI_LoadingEllipsis_dot">
          .
        </span>
      ))}
    </span>
  );
}
