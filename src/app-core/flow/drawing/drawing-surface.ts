import type { Drawing, Stroke } from "./drawing.ts";

type Point = { x: number; y: number };

/** In pixels of the screen. */
const penWidth = 3;

/** Lets people draw on a canvas, and keeps each stroke so that it can be drawn again in another size. */
export class DrawingSurface {
  colour = "white";
  readonly #context: CanvasRenderingContext2D;
  #pen: Pen | null = null;

  /** What is drawn is added to the given drawing. */
  constructor(
    readonly canvas: HTMLCanvasElement,
    readonly drawing: Drawing,
  ) {
    this.#context = canvas.getContext("2d")!;
    canvas.onpointerdown = this.#begin;
    canvas.onpointermove = this.#go;
    canvas.onpointerup = canvas.onpointercancel = this.#end;
  }

  /** Fits the picture to the size that the canvas has now. */
  resize(): void {
    const { canvas, drawing } = this;
    canvas.width = Math.round(canvas.clientWidth * devicePixelRatio);
    canvas.height = Math.round(canvas.clientHeight * devicePixelRatio);
    this.#context.setTransform(canvas.width / drawing.width, 0, 0, canvas.height / drawing.height, 0, 0);
    for (const stroke of drawing.strokes) this.#draw(stroke, stroke.path);
  }

  clear(): void {
    this.#pen = null;
    this.drawing.ground = null;
    this.drawing.strokes = [];
    this.resize();
  }

  #begin = (event: PointerEvent): void => {
    if (this.#pen || event.button !== 0) return;
    const { canvas, colour, drawing } = this;
    canvas.setPointerCapture(event.pointerId);
    const box = canvas.getBoundingClientRect();
    const scale = drawing.width / box.width;
    const stroke = { colour, width: round(penWidth * scale), path: "" };
    drawing.strokes.push(stroke);
    this.#pen = new Pen(event.pointerId, stroke, ({ clientX, clientY }) => ({
      x: round((clientX - box.left) * scale),
      y: round((clientY - box.top) * scale),
    }));
    this.#pen.begin(event);
  };

  #go = (event: PointerEvent): void => {
    const pen = this.#pen;
    if (pen?.pointerId !== event.pointerId) return;
    const samples = event.getCoalescedEvents?.() ?? [];
    for (const sample of samples.length ? samples : [event]) this.#draw(pen.stroke, pen.go(sample));
  };

  #end = (event: PointerEvent): void => {
    const pen = this.#pen;
    if (pen?.pointerId !== event.pointerId) return;
    this.#draw(pen.stroke, pen.end());
    this.#pen = null;
  };

  #draw({ colour, width }: Stroke, path: string): void {
    const context = this.#context;
    context.strokeStyle = colour;
    context.lineWidth = width;
    context.lineCap = context.lineJoin = "round";
    context.stroke(new Path2D(path));
  }
}

/** Makes one smooth stroke, and gives each new piece of it as a path of its own. */
class Pen {
  /** Where the last piece ended: halfway between two samples. */
  #drawnTo: Point = { x: 0, y: 0 };
  #last: Point = { x: 0, y: 0 };

  constructor(
    readonly pointerId: number,
    readonly stroke: Stroke,
    private readonly place: (event: PointerEvent) => Point,
  ) {}

  begin(event: PointerEvent): void {
    this.#last = this.#drawnTo = this.place(event);
    this.stroke.path = `M${text(this.#last)}`;
  }

  go(event: PointerEvent): string {
    const next = this.place(event);
    const halfway = { x: round((this.#last.x + next.x) / 2), y: round((this.#last.y + next.y) / 2) };
    const piece = this.#add(`Q${text(this.#last)} ${text(halfway)}`);
    this.#drawnTo = halfway;
    this.#last = next;
    return piece;
  }

  /** A tap leaves a dot. A line without any length would draw nothing. */
  end(): string {
    const { x, y } = this.#last;
    return this.#add(`L${text({ x: round(x + 0.01), y })}`);
  }

  #add(piece: string): string {
    this.stroke.path += piece;
    return `M${text(this.#drawnTo)}${piece}`;
  }
}

const text = ({ x, y }: Point) => `${x} ${y}`;
const round = (value: number) => Math.round(value * 100) / 100;
