import { type SyntheticEvent, useLayoutEffect, useRef } from "react";
import { useLayer } from "../../shared/use-layer.ts";
import { moveMessages } from "./message-region.ts";

const modals: HTMLDialogElement[] = [];

/** Properties of the dialog element. Without them the browser closes it by itself, at the latest after two Escapes. */
export const closedByAppOnly = {
  onCancel: (event: SyntheticEvent) => event.preventDefault(),
  closedby: "none",
} as const;

/** Keeps a dialog element open over the page while `open` is true. Escape and the device's Back only ask to close it. */
export function useModal(open: boolean, requestClose?: () => void) {
  const dialog = useRef<HTMLDialogElement>(null);
  useLayer(open, () => requestClose?.());

  useLayoutEffect(() => {
    const element = dialog.current;
    if (!open || !element) return;
    element.showModal();
    modals.push(element);
    moveMessages(element);
    return () => {
      modals.splice(modals.indexOf(element), 1);
      moveMessages(modals.at(-1));
      element.close(); // also gives the focus back
    };
  }, [open]);
  return dialog;
}
