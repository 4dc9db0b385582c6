import { isLetter, isSignature } from "./ink-meaning.ts";
import { type Dot, InkStroke } from "./ink-stroke.ts";

type Place = { clientX: number; clientY: number };
type Mark = (context: CanvasRenderingContext2D) => void;

/** Lets people write on a canvas with a mouse or a finger. What they wrote outlives each change of its size. */
export class InkPad {
  readonly #canvas: HTMLCanvasElement;
  readonly #context: CanvasRenderingContext2D;
  #marks: Mark[] = [];
  /** The canvas's width when the first mark was made. On a narrower one all is drawn smaller. */
  #writtenWidth = 0;
  /** The ink of each stroke. */
  #strokes: Dot[][] = [];
  #stroke: InkStroke | null = null;
  /** The finger that writes, or the mouse. A second one, or the ball of the hand, draws nothing. */
  #writer: number | "mouse" | null = null;

  constructor(
    canvas: HTMLCanvasElement,
    private readonly onEnd: (event: Event) => void,
  ) {
    this.#canvas = canvas;
    this.#context = canvas.getContext("2d")!;
  }

  /** Listens to the canvas until the signal ends it. */
  follow(signal: AbortSignal): void {
    const canvas = this.#canvas;
    const active = { signal, passive: false }; // or the page would scroll
    canvas.addEventListener(
      "mousedown",
      (event) => event.button === 0 && this.#begin("mouse", event),
      active,
    );
    canvas.addEventListener("mousemove", (event) => this.#go("mouse", event), active);
    document.addEventListener("mouseup", (event) => event.button === 0 && this.#end("mouse", event), active);
    const byTouch =
      (act: (finger: number, touch: Touch, event: TouchEvent) => void) => (event: TouchEvent) => {
        if (event.target !== canvas) return;
        event.preventDefault();
        for (const touch of event.changedTouches) act(touch.identifier, touch, event);
      };
    canvas.addEventListener(
      "touchstart",
      byTouch((finger, touch) => this.#begin(finger, touch)),
      active,
    );
    canvas.addEventListener(
      "touchmove",
      byTouch((finger, touch) => this.#go(finger, touch)),
      active,
    );
    for (const name of ["touchend", "touchcancel"] as const) {
      document.addEventListener(
        name,
        byTouch((finger, _touch, event) => this.#end(finger, event)),
        active,
      );
    }
    this.#redraw(); // people may write before the observer calls
    const observer = new ResizeObserver(() => this.#redraw());
    observer.observe(canvas);
    signal.addEventListener("abort", () => observer.disconnect());
  }

  /** Whether what was written here can be a signature. */
  isSigned(): boolean {
    return isSignature(this.#strokes);
  }

  /** Whether it is too little for one, and yet more than people leave who do not mean to write. */
  isInDoubt(): boolean {
    return !this.isSigned() && isLetter(this.#strokes);
  }

  clear(): void {
    this.#marks = [];
    this.#strokes = [];
    this.#stroke = null;
    this.#redraw();
  }

  /** Lays an earlier picture of the pad beneath what is written. */
  async drawPicture(address: string): Promise<void> {
    const picture = new Image();
    picture.src = address;
    await picture.decode();
    const { clientWidth, clientHeight } = this.#canvas;
    const scale = Math.min(clientWidth / picture.width, clientHeight / picture.height);
    this.#add((context) => context.drawImage(picture, 0, 0, picture.width * scale, picture.height * scale));
  }

  async toPng(): Promise<Blob> {
    const picture = await new Promise<Blob | null>((resolve) =>
      this.#canvas.toBlob(resolve, "image/png", 0.8),
    );
    if (!picture) throw new Error("The signature pad has no size");
    return picture;
  }

  #begin(writer: number | "mouse", place: Place): void {
    if (this.#writer !== null) return;
    this.#writer = writer;
    this.#stroke = new InkStroke();
    this.#strokes.push([]);
    this.#go(writer, place);
  }

  #go(writer: number | "mouse", { clientX, clientY }: Place): void {
    if (writer !== this.#writer || !this.#stroke) return;
    const { left, top } = this.#canvas.getBoundingClientRect();
    const scale = this.#scale();
    const sample = { x: (clientX - left) / scale, y: (clientY - top) / scale, time: Date.now() };
    this.#ink(this.#stroke.add(sample));
  }

  #end(writer: number | "mouse", event: Event): void {
    if (writer !== this.#writer) return;
    this.#writer = null;
    if (!this.#stroke) return; // cleared meanwhile
    this.#ink(this.#stroke.end());
    this.#stroke = null;
    this.onEnd(event);
  }

  #ink(dots: Dot[]): void {
    if (dots.length === 0) return;
    const path = new Path2D();
    for (const { x, y, radius } of dots) {
      path.moveTo(x, y);
      path.arc(x, y, radius, 0, 2 * Math.PI);
    }
    this.#strokes.at(-1)!.push(...dots);
    this.#add((context) => context.fill(path));
  }

  #add(mark: Mark): void {
    if (this.#marks.length === 0) this.#writtenWidth = this.#canvas.clientWidth;
    this.#marks.push(mark);
    mark(this.#context);
  }

  #scale(): number {
    return this.#marks.length ? Math.min(1, this.#canvas.clientWidth / this.#writtenWidth) : 1;
  }

  #redraw(): void {
    const canvas = this.#canvas;
    const ratio = Math.max(globalThis.devicePixelRatio || 1, 1);
    canvas.width = canvas.clientWidth * ratio;
    canvas.height = canvas.clientHeight * ratio;
    const scale = ratio * this.#scale();
    this.#context.scale(scale, scale);
    for (const mark of this.#marks) mark(this.#context);
  }
}
