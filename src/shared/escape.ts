const closings: (() => void)[] = [];

/**
 * Lets a press of Escape close something. Of all that is open the latest answers, and nothing else. Gives the
 * function that ends it.
 */
export function closeOnEscape(close: () => void): () => void {
  const entry = () => close();
  if (closings.length === 0) document.addEventListener("keydown", onKeyDown);
  closings.push(entry);
  return () => {
    closings.splice(closings.indexOf(entry), 1);
    if (closings.length === 0) document.removeEventListener("keydown", onKeyDown);
  };
}

/** On the document: the focus may have been left nowhere by a button that went away. */
function onKeyDown(event: KeyboardEvent): void {
  if (event.key !== "Escape" || event.defaultPrevented) return;
  event.preventDefault();
  closings.at(-1)!();
}
