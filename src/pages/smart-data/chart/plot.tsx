// biome-ignore-all lint/suspicious/noArrayIndexKey: a point of a chart is known by its position
import { useLayoutEffect, useRef } from "react";
import { classNames } from "../../../app-core/class-names.ts";
import { User_locale } from "../../../session/user.ts";
import type { Chart, ChartSeries } from "./chart-model.ts";
import { PointButton, type PointChoice } from "./point-button.tsx";
import { chartScale, type Scale } from "./scale.ts";

type Props = { chart: Chart; choice: PointChoice };

/** Columns and lines over their categories. Everything is placed in percent: no size has to be measured. */
export function Plot({ chart, choice }: Props) {
  // first and last are positions in categories, both included.
  const { categories, series, first, last, canScroll } = chart;
  const scrolled = useRef<HTMLDivElement>(null);
  // How many categories are seen at a time. At least 1, because the width of the field is divided
  // by it.
  const fitting = Math.max(1, last - first + 1);
  // A chart that scrolls draws every category and moves to its window; another draws just the
  // window.
  const [from, to] = canScroll ? [0, categories.length - 1] : [first, last];
  const shown = categories.slice(from, to + 1);

  // Runs before the browser paints, so the chart does not jump. With 30 categories and a window
  // from 10 to 19 the field is 300% wide and starts a third of the way in. Other redraws leave the
  // place alone that the person has scrolled to.
  useLayoutEffect(() => {
    const { current } = scrolled;
    if (current && canScroll) current.scrollLeft = (first * current.scrollWidth) / categories.length;
  }, [first, canScroll, categories.length]);

  const hasFoot = series.some(({ kind }) => kind !== "line"); // columns only compare when they start at 0
  // Missing values are left out here; as null they would count as 0 in the scale.
  const values = series.flatMap(({ points }) => points.flatMap(({ y }) => y ?? []));
  // Without any value the 0 is still needed, as the smallest and largest of nothing are infinite.
  const scale = chartScale(hasFoot || values.length === 0 ? [0, ...values] : values);
  const hasLabels = series.some(({ points }) => points.some(({ change }) => change));
  const hasColumns = series.some(({ kind }) => kind === "column");
  // Pixels for one category. Two column series without labels need 16 * 2 + 8 = 40; labels need
  // 56, however many series there are.
  const readableWidth = hasLabels ? 56 : hasColumns ? 16 * series.length + 8 : 8;
  // A rough measure in letters, by the longest name: 12 categories with up to 4 letters make 48,
  // which is over the limit.
  const hasLongNames = shown.length * Math.max(...shown.map((name) => name.length)) > 40;

  return (
    <div className={classNames("SD_Chart_plot", hasLongNames && "long-names")}>
      <div className="SD_Chart_ticks" aria-hidden>
        {scale.ticks.map((tick) => (
          <span key={tick} style={{ bottom: percent(scale.share(tick)) }}>
            {tick.toLocaleString(User_locale())}
          </span>
        ))}
      </div>
      <div className="SD_Chart_scroll" ref={scrolled}>
        <div
          className="SD_Chart_field"
          style={{
            width: percent(shown.length / fitting),
            minWidth: shown.length * readableWidth,
          }}
        >
          {scale.ticks.map((tick) => (
            <div
              key={tick}
              className="SD_Chart_line"
              style={{ "--share": scale.share(tick) } as React.CSSProperties}
            />
          ))}
          <Lines series={series} scale={scale} from={from} count={shown.length} />
          {shown.map((name, at) => (
            <div className="SD_Chart_category" key={from + at}>
              <div className="SD_Chart_points">
                {series.map((one, index) => (
                  <Point key={index} {...{ one, scale, choice }} series={index} index={from + at} />
                ))}
              </div>
              <div className="SD_Chart_name">{name}</div>
            </div>
          ))}
        </div>
      </div>
    </div>
  );
}

/**
 * Shares above 1 are allowed: the field of a scrolling chart becomes wider than its frame.
 */
const percent = (share: number) => `${100 * share}%`;

type PointProps = { one: ChartSeries; scale: Scale; choice: PointChoice; series: number; index: number };

/**
 * One value of one series, as a button with its mark inside. The index counts from the start of
 * the whole series, not from the first category drawn.
 */
function Point({ one: { kind, points }, scale, choice, series, index }: PointProps) {
  const { y, color, change } = points[index]!;
  // The gap holds the place of the missing point among its neighbours, but cannot be focused or
  // tapped.
  if (y === null) return <span className="SD_Chart_gap" />;
  const top = scale.share(y);
  // Columns grow from the zero line, up or down. On a scale from -4 to 6 zero lies at 0.4 and -3
  // at 0.1, so that column starts at 10% and is 30% high.
  const foot = Math.min(1, Math.max(0, scale.share(0)));
  const isColumn = kind === "column";
  return (
    <PointButton className={isColumn ? "SD_Chart_column" : "SD_Chart_dot"} {...{ choice, series, index }}>
      <span
        className="SD_Chart_mark"
        style={
          isColumn
            ? {
                background: color,
                bottom: percent(Math.min(top, foot)),
                height: percent(Math.abs(top - foot)),
              }
            : { background: color, bottom: percent(top) }
        }
      />
      {change && (
        <span className={`SD_Chart_change ${change.trend}`} style={{ bottom: percent(top) }}>
          {change.text}
        </span>
      )}
    </PointButton>
  );
}

type LinesProps = { series: ChartSeries[]; scale: Scale; from: number; count: number };

/**
 * Lines and areas share one drawing that lies over the field. It is one unit wide per category and
 * one unit high, and is stretched to fit, so strokes must not scale with it.
 */
function Lines({ series, scale, from, count }: LinesProps) {
  const drawn = series.filter(({ kind }) => kind !== "column");
  if (drawn.length === 0) return null;
  return (
    <svg className="SD_Chart_lines" viewBox={`0 0 ${count} 1`} preserveAspectRatio="none" aria-hidden>
      {drawn.map(({ kind, color, points }, index) =>
        unbroken(points.slice(from, from + count).map(({ y }) => y)).map((run) => {
          // Half a unit puts a corner in the middle of its category. SVG counts downwards from the
          // top, hence 1 minus the share.
          const corners = run.map(([at, y]) => `${at + 0.5},${1 - scale.share(y)}`).join(" ");
          const [start, end] = [run[0]![0] + 0.5, run.at(-1)![0] + 0.5];
          // An area is closed along the zero line, which is in the scale because any series other
          // than a line adds 0 to the values.
          const foot = 1 - scale.share(0);
          return (
            <g key={`${index} ${start}`}>
              {kind === "area" && (
                <polygon points={`${start},${foot} ${corners} ${end},${foot}`} fill={color} opacity={0.25} />
              )}
              <polyline points={corners} stroke={color} vectorEffect="non-scaling-stroke" />
            </g>
          );
        }),
      )}
    </svg>
  );
}

type Run = [at: number, y: number][];

/** A line stops where there is no value. */
function unbroken(values: readonly (number | null)[]): Run[] {
  // The values 3, null, null, 5 give a run with 3 at position 0, an empty one, and a run with 5 at
  // position 3. Positions count from the first category drawn.
  const runs: Run[] = [[]];
  values.forEach((y, at) => {
    if (y === null) runs.push([]);
    else runs.at(-1)!.push([at, y]);
  });
  // Neighbouring gaps, or one at either end, leave empty runs, and the drawing reads the first and
  // last point of each.
  return runs.filter((run) => run.length > 0);
}
