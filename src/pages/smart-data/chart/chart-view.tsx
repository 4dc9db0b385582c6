// biome-ignore-all lint/suspicious/noArrayIndexKey: a point of a chart is known by its position
import { useState } from "react";
import { I18N_pickCurrent } from "../../../i18n/inline-texts.ts";
import type { Chart } from "./chart-model.ts";
import { Plot } from "./plot.tsx";
import { PointButton, type PointChoice } from "./point-button.tsx";
import "./chart.css";

/**
 * The two numbers are positions in chart.series and in the points of that series, in this order.
 */
type Props = { chart: Chart; onPoint: (series: number, index: number) => void };

/** Draws a chart. Each point is a button that reads its value out, for fingers, keyboards and screen readers. */
export function ChartView({ chart, onPoint }: Props) {
  // Keeps the position of the point read last and not its text, so that the line above the chart
  // follows when the chart's data changes. Undefined until a point has been read.
  const [read, setRead] = useState<[series: number, index: number]>();
  const { categories, series } = chart;
  const say = (seriesIndex: number, index: number) => {
    const { name, points } = series[seriesIndex]!;
    // Empty parts are dropped before joining: a series without a name, the category "May" and the
    // value "12" give "May, 12" with no leading comma.
    return [name, categories[index], points[index]!.value].filter(Boolean).join(", ");
  };
  // Bundles what the three kinds of chart hand to their point buttons, so that reading and
  // choosing work alike in all of them.
  const choice: PointChoice = {
    say,
    onRead: (...point) => setRead(point),
    onChoose: onPoint,
  };
  // The remembered position may be missing from a newer chart with fewer series or points. Without
  // this check, say would fail on the missing entry.
  const isThere = read && series[read[0]]?.points[read[1]];
  // The legend is left out for a pie, which names its slices itself, and for a single series,
  // where there is nothing to tell apart.
  return (
    <div className="SD_Chart">
      <p className="SD_Chart_reading" aria-hidden>
        {isThere ? say(...read) : I18N_pickCurrent({ enGB: "Tap the chart to read its values" })}
      </p>
      {chart.kind === "plot" && <Plot chart={chart} choice={choice} />}
      {chart.kind === "bar" && <Bars chart={chart} choice={choice} />}
      {chart.kind === "pie" && <Pie chart={chart} choice={choice} />}
      {chart.kind !== "pie" && series.length > 1 && (
        <ul className="SD_Chart_legend">
          {series.map(({ name, color }, index) => (
            <li key={index}>
              <span className="SD_Chart_swatch" style={{ background: color }} />
              {name}
            </li>
          ))}
        </ul>
      )}
    </div>
  );
}

type PartProps = { chart: Chart; choice: PointChoice };

/** A row for each category: names of any length have room. */
function Bars({ chart: { categories, series }, choice }: PartProps) {
  // Sizes are compared without their sign, so a bar for -50 is as long as one for 50. A missing
  // value counts as 0.
  const values = series.flatMap(({ points }) => points.map(({ y }) => Math.abs(y ?? 0)));
  // When all values are 0 the divisor becomes 1, which gives bars of no length instead of NaN.
  const longest = Math.max(...values) || 1;
  // The longest bar takes 70% of the width, which leaves room for the value beside it. With 200 as
  // the longest, a value of 50 gets 70 * 50 / 200 = 17.5%. Looking up points by the category's
  // index is sound because readChart makes every series as long as the categories.
  return (
    <div className="SD_Chart_bars">
      {categories.map((category, index) => (
        <div key={index}>
          <div className="SD_Chart_bar-name">{category}</div>
          {series.map(({ points }, at) => (
            <PointButton key={at} className="SD_Chart_bar" choice={choice} series={at} index={index}>
              <span
                className="SD_Chart_bar-length"
                style={{
                  background: points[index]!.color,
                  width: `${(70 * Math.abs(points[index]!.y ?? 0)) / longest}%`,
                }}
              />
              {points[index]!.value}
            </PointButton>
          ))}
        </div>
      ))}
    </div>
  );
}

function Pie({ chart: { categories, series }, choice }: PartProps) {
  // A pie draws the first series; without one there are simply no slices.
  const points = series[0]?.points ?? [];
  // A total of 0 is replaced by 1 to keep the division below from giving NaN.
  const total = points.reduce((sum, { y }) => sum + (y ?? 0), 0) || 1;
  let end = 0;
  // Each slice starts where the one before it ended, so the order of the points matters and end
  // has to be carried along. The values 1 and 3 have a total of 4 and give "0% 25%" and "25%
  // 100%".
  const slices = points.map(({ y, color }) => {
    const start = end;
    end += (100 * (y ?? 0)) / total;
    return `${color} ${start}% ${end}%`;
  });
  // The disc is a single element painted with a gradient and has no parts to tap, so the rows
  // beside it serve as the buttons for the slices.
  return (
    <div className="SD_Chart_pie">
      <div className="SD_Chart_pie-disc" style={{ background: `conic-gradient(${slices.join(",")})` }} />
      <div>
        {points.map(({ color, value }, index) => (
          <PointButton key={index} className="SD_Chart_slice" choice={choice} series={0} index={index}>
            <span className="SD_Chart_swatch" style={{ background: color }} />
            <span>{categories[index]}</span>
            <strong>{value}</strong>
          </PointButton>
        ))}
      </div>
    </div>
  );
}
