/*
 * Shows a total of points as a badge with its title, beside the points and a bar that fills
 * towards the next level.
 */
import { I18N_translate } from "../../../i18n/translate.ts";
import { pictureOf, progressOf, subtitleOf, titleOf } from "./badge-levels.ts";

/** The person's level, and how far the next one is. */
export function Gami_PointsHeader({ total }: { total: number }) {
  // A total of 450 gives the apprentice badge, 350 points left and a bar at 50 percent. On the
  // highest level pointsLeft is absent, and a non-breaking space keeps the height of that line.
  const { badge, pointsLeft, percent } = progressOf(total);
  return (
    <div className="points-section">
      <div className="points-row">
        <img src={pictureOf(badge)} alt="" />
        <div>
          <h2>{I18N_translate(titleOf(badge))}</h2>
          <p>{I18N_translate(subtitleOf(badge))}</p>
        </div>
        <div>
          <h2>{I18N_translate("leaderboard.points", [total])}</h2>
          <div className="points-bar">
            <div className="bar" style={{ width: `${percent}%` }} />
          </div>
          <p>{pointsLeft ? I18N_translate("leaderboard.pointsLeft", [pointsLeft]) : "\u00a0"}</p>
        </div>
      </div>
    </div>
  );
}
