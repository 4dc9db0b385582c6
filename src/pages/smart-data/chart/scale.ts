/** Where values lie between the foot of a chart and its top, and the round values written beside it. */
export type Scale = { ticks: number[]; share: (value: number) => number };

const wantedTicks = 4;

export function chartScale(values: readonly number[]): Scale {
  const [low, high] = [Math.min(...values), Math.max(...values)];
  const step = roundStep((high - low || Math.abs(high) || 1) / wantedTicks);
  const first = Math.floor(low / step);
  const last = Math.max(Math.ceil(high / step), first + 1);
  const ticks = Array.from({ length: last - first + 1 }, (_, index) =>
    Number(((first + index) * step).toPrecision(12)),
  );
  return { ticks, share: (value) => (value / step - first) / (last - first) };
}

/** The next 1, 2, 5 or 10 of its size. */
function roundStep(step: number): number {
  const size = 10 ** Math.floor(Math.log10(step));
  return size * [1, 2, 5, 10].find((round) => round * size >= step * (1 - 1e-9))!;
}
