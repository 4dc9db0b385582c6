type Point = { x: number; y: number };
type Sample = Point & { time: number };
export type Dot = Point & { radius: number };

/** How much the newest piece counts for the speed; the one before has the rest. */
const newSpeedWeight = 0.7;
const startRadius = 1.5;
const leastRadius = 0.5;
const lengthSteps = 10;

/** One stroke of a pen: a smooth line through its samples, thinner where the pen was faster. */
export class InkStroke {
  #samples: Sample[] = [];
  #first?: Sample;
  #speed = 0;
  #radius = startRadius;
  #hasDrawn = false;

  /** Gives the dots by which the line grows. It stays one sample behind, to know where the curve leads. */
  add(sample: Sample): Dot[] {
    this.#first ??= sample;
    this.#samples.push(sample);
    if (this.#samples.length < 3) return [];
    if (this.#samples.length === 3) this.#samples.unshift(this.#samples[0]!);
    const [before, start, end, after] = this.#samples as [Sample, Sample, Sample, Sample];
    this.#samples.shift();
    const controls = [controlPoints(before, start, end)[1], controlPoints(start, end, after)[0]] as const;
    const radius = this.#nextRadius(start, end);
    const dots = dotsAlong([start, ...controls, end], this.#radius, radius);
    this.#radius = radius;
    this.#hasDrawn ||= dots.length > 0;
    return dots;
  }

  /** A touch that drew no line leaves a dot. */
  end(): Dot[] {
    return this.#first && !this.#hasDrawn ? [{ ...this.#first, radius: startRadius }] : [];
  }

  #nextRadius(start: Sample, end: Sample): number {
    const time = end.time - start.time;
    const speed = time === 0 ? 1 : distance(start, end) / time;
    this.#speed = newSpeedWeight * speed + (1 - newSpeedWeight) * this.#speed;
    return Math.max(2.5 / (this.#speed + 1), leastRadius);
  }
}

type Curve = readonly [Point, Point, Point, Point];

/** Where a smooth line through the middle one of three points aims before and after it. */
function controlPoints(first: Point, middle: Point, last: Point): [Point, Point] {
  const before = halfway(first, middle);
  const after = halfway(middle, last);
  const lengths = [distance(first, middle), distance(middle, last)] as const;
  const share = lengths[1] / (lengths[0] + lengths[1] || 1);
  const shift = {
    x: middle.x - (after.x + (before.x - after.x) * share),
    y: middle.y - (after.y + (before.y - after.y) * share),
  };
  return [add(before, shift), add(after, shift)];
}

/** One dot for each pixel. The end belongs to the next curve. */
function dotsAlong(curve: Curve, from: number, to: number): Dot[] {
  const count = Math.floor(lengthOf(curve));
  return Array.from({ length: count }, (_, index) => {
    const part = index / count;
    return { ...pointAt(curve, part), radius: from + part ** 3 * (to - from) };
  });
}

function lengthOf(curve: Curve): number {
  let length = 0;
  for (let step = 0; step < lengthSteps; step++) {
    length += distance(pointAt(curve, step / lengthSteps), pointAt(curve, (step + 1) / lengthSteps));
  }
  return length;
}

function pointAt([start, control1, control2, end]: Curve, part: number): Point {
  const rest = 1 - part;
  const weights = [rest ** 3, 3 * rest ** 2 * part, 3 * rest * part ** 2, part ** 3] as const;
  const mix = (axis: "x" | "y") =>
    weights[0] * start[axis] +
    weights[1] * control1[axis] +
    weights[2] * control2[axis] +
    weights[3] * end[axis];
  return { x: mix("x"), y: mix("y") };
}

const add = (a: Point, b: Point) => ({ x: a.x + b.x, y: a.y + b.y });
const halfway = (a: Point, b: Point) => ({ x: (a.x + b.x) / 2, y: (a.y + b.y) / 2 });
const distance = (a: Point, b: Point) => Math.hypot(a.x - b.x, a.y - b.y);
