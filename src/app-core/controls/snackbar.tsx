import { useEffect, useLayoutEffect, useRef } from "react";
import { createPortal } from "react-dom";
import { messageRegion } from "./message-region.ts";
import "./controls.css";

type Props = {
  open: boolean;
  message: string;
  /** Milliseconds after which an open snackbar asks to close. */
  autoHideDuration?: number;
  onRequestClose?: () => void;
};

/** A short message at the foot of the screen. */
export function Snackbar({ open, message, autoHideDuration, onRequestClose }: Props) {
  const bar = useRef<HTMLDivElement>(null);
  const requestClose = useRef(onRequestClose);
  requestClose.current = onRequestClose;

  // As a popover it lies over everything else. Older web views have none.
  useLayoutEffect(() => void bar.current?.togglePopover?.(open), [open]);
  // biome-ignore lint/correctness/useExhaustiveDependencies: each message has its own time
  useEffect(() => {
    if (!open || autoHideDuration === undefined) return;
    const timer = setTimeout(() => requestClose.current?.(), autoHideDuration);
    return () => clearTimeout(timer);
  }, [open, message, autoHideDuration]);

  return createPortal(
    <div ref={bar} popover="manual" hidden={!open} className="Snackbar">
      {open && message}
    </div>,
    messageRegion(),
  );
}
