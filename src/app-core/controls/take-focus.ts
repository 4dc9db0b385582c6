/**
 * The `ref` of the element that gets the keyboard focus first. The attribute counts when a dialog opens around the
 * element, the call when it is open already.
 */
export function takeFocus(element: HTMLElement | null) {
  if (!element) return;
  element.autofocus = true;
  element.focus();
}
