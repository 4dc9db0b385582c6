import { type ReactNode, useEffect, useRef } from "react";
import { InkPad } from "./ink-pad.ts";
import "./signature.css";

export type Drawing = {
  /** False while there is so little ink that somebody may only have touched the pad. */
  isSigned: boolean;
  /** True while only people can tell whether the little ink is a signature. */
  isInDoubt: boolean;
  /** Gives what is drawn so far as a data address. */
  getPicture: () => string;
};

type Props = {
  /** After each stroke. */
  onEnd?: (event: Event, drawing: Drawing) => void;
  /** The address of a picture that the pad gave before, to go on with. */
  picture?: string;
  /** Places the pad, and the buttons that belong to it. */
  children: (pad: {
    signaturePad: ReactNode;
    clearSignature: () => void;
    /** Gives a PNG picture. */
    getSignature: () => Promise<Blob>;
  }) => ReactNode;
};

/** A place to sign with a finger or the mouse. */
export function AppCore__ui__SignaturePad({ onEnd, picture, children }: Props) {
  const canvas = useRef<HTMLCanvasElement>(null);
  const pad = useRef<InkPad>(null);
  const latestOnEnd = useRef(onEnd);
  latestOnEnd.current = onEnd;

  // biome-ignore lint/correctness/useExhaustiveDependencies: a later picture is the pad's own
  useEffect(() => {
    const mounted = new AbortController();
    pad.current = new InkPad(canvas.current!, (event) =>
      latestOnEnd.current?.(event, {
        isSigned: pad.current!.isSigned(),
        isInDoubt: pad.current!.isInDoubt(),
        getPicture: () => canvas.current!.toDataURL(),
      }),
    );
    pad.current.follow(mounted.signal);
    if (picture) void pad.current.drawPicture(picture);
    return () => mounted.abort();
  }, []);

  return children({
    signaturePad: (
      <div className="AppCore__ui__SignaturePad Shared__paper">
        <canvas ref={canvas} />
      </div>
    ),
    clearSignature: () => pad.current!.clear(),
    getSignature: () => pad.current!.toPng(),
  });
}
