import { type ReactNode, useEffect, useLayoutEffect, useRef } from "react";
import { showAbove } from "./top-layer.ts";
import "../../css/controls.css";

type Props = {
  open: boolean;
  message: ReactNode;
  /** Milliseconds after which an open snackbar asks to close. */
  autoHideDuration?: number;
  onRequestClose?: () => void;
};

/** A short message at the foot of the screen. */
export function Snackbar({ open, message, autoHideDuration, onRequestClose }: Props) {
  const bar = useRef<HTMLDivElement>(null);
  const requestClose = useRef(onRequestClose);
  requestClose.current = onRequestClose;

  useLayoutEffect(() => (open && bar.current ? showAbove(bar.current) : undefined), [open]);
  useEffect(() => {
    if (!open || autoHideDuration === undefined) return;
    const timer = setTimeout(() => requestClose.current?.(), autoHideDuration);
    return () => clearTimeout(timer);
  }, [open, autoHideDuration]);

  return (
    <div ref={bar} popover="manual" className="Snackbar" role="status">
      {open && message}
    </div>
  );
}
