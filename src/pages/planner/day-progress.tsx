/*
 * Shows how far a day has got: two counts with a circle between them that fills up as visits are
 * done. The circle takes a fraction and knows nothing of visits, so it can be used elsewhere.
 */
import { I18N_translate } from "../../i18n/translate.ts";

type Props = { planned: number; done: number };

export function Plan_DayProgress({ planned, done }: Props) {
  // With nothing planned the fraction is 0, as 0 / 0 would give NaN.
  return (
    <div className="Plan_DayProgress">
      <Count value={planned} label={I18N_translate("planner.activities")} />
      <Plan_ProgressCircle radius={50} fraction={planned ? done / planned : 0} />
      <Count value={done} label={I18N_translate("planner.completed")} />
    </div>
  );
}

function Count({ value, label }: { value: number; label: string }) {
  return (
    <div>
      <div className="number-display">{value}</div>
      {label}
    </div>
  );
}

export function Plan_ProgressCircle({ radius, fraction }: { radius: number; fraction: number }) {
  // Leaves 10 units around the circle for its stroke: a radius of 50 gives a side of 120.
  const side = 2 * (radius + 10);
  // The bar is one dash as long as the done part of the circumference, then a gap for the rest.
  // With radius 50 and fraction 0.25 that is about 78.5 and 235.6. Circles start at three o'clock,
  // hence the quarter turn back to the top.
  const length = 2 * Math.PI * radius;
  const circle = { r: radius, cx: side / 2, cy: side / 2 };
  return (
    <div className="progress-circle-container" data-pct={Math.round(fraction * 100)}>
      <svg width={side} height={side} viewBox={`0 0 ${side} ${side}`} aria-hidden="true">
        <circle {...circle} />
        <circle
          {...circle}
          className="bar"
          strokeDasharray={`${length * fraction} ${length * (1 - fraction)}`}
          transform={`rotate(-90 ${side / 2} ${side / 2})`}
        />
      </svg>
    </div>
  );
}
