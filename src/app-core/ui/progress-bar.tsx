/*
 * Draws a progress bar that tells the same percentage to the eye, as a width, and to assistive
 * technology, as a rounded number.
 */
import { I18N_pickCurrent } from "../../i18n/inline-texts.ts";
import "./progress.css";

export function AppCore__ui__ProgressBar({ percentComplete }: { percentComplete: number }) {
  // 250 becomes 100 here, so the filled part never outgrows the bar.
  const percent = Math.min(percentComplete, 100);
  return (
    <div
      className="AppCore__ui__ProgressBar"
      role="progressbar"
      aria-label={I18N_pickCurrent({ enGB: "Progress" })}
      aria-valuenow={Math.round(percent)}
      aria-valuemin={0}
      aria-valuemax={100}
    >
      <div
        className="AppCore__ui__ProgressBar__completePart"
        style={{
          width: `${percent}%`,
          backgroundColor: percentComplete >= 100 ? "var(--green)" : "var(--primary-color)",
        }}
      />
    </div>
  );
}
