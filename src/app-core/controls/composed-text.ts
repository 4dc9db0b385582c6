import { insertText } from "./insert-text.ts";

/**
 * Some keyboards, on phones with Android, compose a text in the field and hand it over later. A number field shows the
 * text until then and nobody can prevent it, but what stays of it is read like a typed one.
 */
export function readComposedText(field: HTMLInputElement, read: (text: string) => string): void {
  const composing = new AbortController();
  const { signal } = composing;
  let composed = "";
  const replace = (select?: () => void): boolean => {
    composing.abort();
    const text = read(composed);
    if (text === composed) return false;
    select?.();
    insertText(text);
    return true;
  };
  field.addEventListener("compositionupdate", ({ data }) => (composed = data), { signal });
  // Handed over. The composed text is selected, to be replaced by what the browser knows of it.
  const takeOver = (event: Event) => {
    if (!replace()) return;
    event.preventDefault();
    event.stopPropagation(); // or the field would read it once more, as typed
  };
  field.addEventListener("textInput", takeOver, { signal });
  // Left where it is, as when the field is left.
  const selectComposed = () => {
    for (const _ of composed) getSelection()!.modify("extend", "backward", "character");
  };
  field.addEventListener("compositionend", () => replace(selectComposed), { signal });
}
