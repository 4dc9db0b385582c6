/** Replaces what is selected in the focused field. The one way that keeps the cursor's place and can be undone. */
export function insertText(text: string): void {
  document.execCommand(text ? "insertText" : "delete", false, text);
}
