import { useLayoutEffect, useRef } from "react";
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
    // On the document: the focus may have left the dialog with a button that went away.
    const onKeyDown = (event: KeyboardEvent) => {
      if (event.key !== "Escape" || event.defaultPrevented || modals.at(-1) !== element) return;
      event.preventDefault();
      ask.current?.();
    };
    element.showModal();
    modals.push(element);
    moveMessages(element);
    document.addEventListener("keydown", onKeyDown);
    return () => {
      document.removeEventListener("keydown", onKeyDown);
      modals.splice(modals.indexOf(element), 1);
      moveMessages(modals.at(-1));
      element.close(); // also gives the focus back
    };
  }, [open]);
  return dialog;
}
