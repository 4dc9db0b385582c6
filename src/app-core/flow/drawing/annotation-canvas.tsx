/*
 * Lays a canvas over a photo and gives the bars around it a handle to clear, colour and export the
 * drawing. The photo and any earlier drawing are opened first, and only then is `Surface` mounted
 * and the handle filled. `DrawingSurface` and `writeDrawing` work on the same `drawing` object, so
 * what is exported or compared is read from there and not from the pixels of the canvas.
 */
import { type CSSProperties, type Ref, useEffect, useImperativeHandle, useRef, useState } from "react";
import type { CommonDeps } from "../../common-deps.ts";
import { PromiseState_useOnMount } from "../../ui/promise-state.tsx";
import { writeDrawing } from "./drawing.ts";
import { DrawingSurface } from "./drawing-surface.ts";
import { type OpenedPhoto, openPhoto } from "./open-photo.ts";

/** What the bars around the photo do with the drawing. */
export type AnnotationCanvas = {
  clear(): void;
  setColor(colour: string): void;
  toBlob(): Blob;
  /** Whether leaving would lose anything. */
  isChanged(): boolean;
};

type Props = {
  deps: CommonDeps;
  photoUrl: string;
  annotationUrl: string | null;
  /** Stays empty until people can draw. */
  ref: Ref<AnnotationCanvas>;
};

/** A photo to draw on, with what was drawn on it before. */
export function AppCore__photo__AnnotationCanvas({ deps, photoUrl, annotationUrl, ref }: Props) {
  const opened = PromiseState_useOnMount(deps, () => openPhoto(deps, photoUrl, annotationUrl));
  return opened.render((photo) => <Surface photo={photo} ref={ref} />);
}

function Surface({ photo, ref }: { photo: OpenedPhoto; ref: Ref<AnnotationCanvas> }) {
  const { address, drawing } = photo;
  const canvas = useRef<HTMLCanvasElement>(null);
  const surface = useRef<DrawingSurface>(null);
  // The earlier picture beneath the strokes is an `img` of its own, so it is kept in state for
  // React to remove it when all is cleared.
  const [ground, setGround] = useState(drawing.ground);
  // The drawing as text before the first stroke, written once. `isChanged` compares with it.
  const [before] = useState(() => writeDrawing(drawing));

  useEffect(() => {
    const made = new DrawingSurface(canvas.current!, drawing);
    surface.current = made;
    made.resize(); // people may draw before the observer calls
    const observer = new ResizeObserver(() => made.resize());
    observer.observe(canvas.current!);
    // Without this the observer would go on resizing a surface that is no longer on the page.
    return () => observer.disconnect();
  }, [drawing]);

  useImperativeHandle(
    ref,
    () => ({
      clear() {
        // Both steps are needed: the surface clears the drawing, and the state takes the earlier
        // picture off the screen.
        surface.current!.clear();
        setGround(null);
      },
      setColor(colour) {
        surface.current!.colour = colour;
      },
      toBlob() {
        // Passes the width at which the canvas is shown now, so it has to be asked while the
        // canvas is still on the page.
        return new Blob([writeDrawing(drawing, canvas.current!.clientWidth)], { type: "image/svg+xml" });
      },
      // Both texts are written without the width of the canvas, so they are made alike and can be
      // compared.
      isChanged: () => writeDrawing(drawing) !== before,
    }),
    [drawing, before],
  );

  return (
    <div
      className="AppCore__photo__AnnotationCanvas"
      style={{ "--ratio": drawing.width / drawing.height } as CSSProperties}
    >
      <img className="AppCore__photo__AnnotationCanvas__photo" src={address} alt="" />
      {ground && <img src={ground} alt="" />}
      <canvas ref={canvas} />
    </div>
  );
}
