/*
 * Makes a point of a chart a real button that can be pointed at, focused, tapped and reached with
 * the arrow keys. What these mean is left to the choice it is given; the button adds just its
 * series and index. Moving between points goes through the page itself, by the data-series
 * attribute.
 */
import type { CSSProperties, KeyboardEvent, ReactNode } from "react";

export type PointChoice = {
  say: (series: number, index: number) => string;
  onRead: (series: number, index: number) => void;
  onChoose: (series: number, index: number) => void;
};

type Props = {
  choice: PointChoice;
  series: number;
  index: number;
  className: string;
  style?: CSSProperties;
  children: ReactNode;
};

export function PointButton({ choice, series, index, children, ...button }: Props) {
  const read = () => choice.onRead(series, index);
  return (
    <button
      type="button"
      {...button}
      aria-label={choice.say(series, index)}
      onPointerEnter={read}
      onFocus={read}
      onClick={() => {
        // Reading comes first, so that a point is read even if the tap brought neither hover nor
        // focus.
        read();
        choice.onChoose(series, index);
      }}
      onKeyDown={toNeighbour}
      // One stop of the Tab key for a whole chart; the arrows lead on from there.
      tabIndex={series === 0 && index === 0 ? 0 : -1}
      data-series={series}
    >
      {children}
    </button>
  );
}

/** Sideways along a series, up and down through all points. */
function toNeighbour(event: KeyboardEvent<HTMLButtonElement>): void {
  const steps: Record<string, number> = { ArrowLeft: -1, ArrowUp: -1, ArrowRight: 1, ArrowDown: 1 };
  const step = steps[event.key];
  // Other keys keep their usual effect, among them Enter, which clicks the button.
  if (!step) return;
  event.preventDefault();
  const { series } = event.currentTarget.dataset;
  const isSideways = event.key === "ArrowLeft" || event.key === "ArrowRight";
  // Gives the buttons in the order of the page: category by category, and within one, series by
  // series.
  const all = event.currentTarget.closest(".SD_Chart")!.querySelectorAll<HTMLElement>("[data-series]");
  const points = [...all].filter((point) => !isSideways || point.dataset.series === series);
  // Beyond either end there is no element, and the focus stays where it is.
  points[points.indexOf(event.currentTarget) + step]?.focus();
}
