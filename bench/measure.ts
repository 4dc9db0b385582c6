/** Prints a measured ratio with its bound, and fails the run when the bound is passed. */
export function reportRatio(name: string, ratio: number, bound: number): void {
  const line = `${name}: ${ratio.toFixed(2)} (at most ${bound})`;
  console.log(line);
  if (!(ratio <= bound)) throw new Error(`Too slow: ${line}`);
}

export function median(values: number[]): number {
  const sorted = [...values].sort((a, b) => a - b);
  const middle = sorted.length >> 1;
  return sorted.length % 2 ? sorted[middle]! : (sorted[middle - 1]! + sorted[middle]!) / 2;
}

/** How many milliseconds the work took. */
export async function timed(work: () => Promise<unknown>): Promise<number> {
  const start = performance.now();
  await work();
  return performance.now() - start;
}
