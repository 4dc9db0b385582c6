import { useLayoutEffect, useRef } from "react";
import { closeOnEscape } from "../../shared/escape.ts";
import { moveMessages } from "./message-region.ts";

const modals: HTMLDialogElement[] = [];

/** Keeps a dialog element open over the page while `open` is true. Escape only asks to close it. */
export function useModal(open: boolean, requestClose?: () => void) {
  const dialog = useRef<HTMLDialogElement>(null);
  const ask = useRef(requestClose);
  ask.current = requestClose;

  useLayoutEffect(() => {
    const element = dialog.current;
    if (!open || !element) return;
    element.showModal();
    modals.push(element);
    moveMessages(element);
    const ignoreEscape = closeOnEscape(() => ask.current?.());
    return () => {
      ignoreEscape();
      modals.splice(modals.indexOf(element), 1);
      moveMessages(modals.at(-1));
      element.close(); // also gives the focus back
    };
  }, [open]);
  return dialog;
}
