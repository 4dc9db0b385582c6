/** Draws on a canvas with the mouse, from place to place. */
export function drawLine(pad: HTMLCanvasElement, places: [x: number, y: number][]): void {
  const { left, top } = pad.getBoundingClientRect();
  const mouse = (type: string, [x, y]: [number, number]) =>
    pad.dispatchEvent(new MouseEvent(type, { clientX: left + x, clientY: top + y, bubbles: true }));
  mouse("mousedown", places[0]!);
  for (const place of places) mouse("mousemove", place);
  mouse("mouseup", places.at(-1)!);
}

/** Signs with a small cross, as people do who do not write. */
export function drawCross(pad: HTMLCanvasElement): void {
  const steps = [0, 5, 10, 15, 20, 25, 30];
  drawLine(
    pad,
    steps.map((step) => [50 + step, 50 + step]),
  );
  drawLine(
    pad,
    steps.map((step) => [80 - step, 50 + step]),
  );
}

/** Signs with a wave from side to side. */
export function sign(pad: HTMLCanvasElement): void {
  const places: [number, number][] = [];
  for (let x = 20; x < pad.clientWidth - 20; x += 5) places.push([x, 100 + 50 * Math.sin(x / 30)]);
  drawLine(pad, places);
}
