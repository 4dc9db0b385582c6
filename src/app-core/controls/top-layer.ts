const messages = new Set<HTMLElement>();

/** Messages stay above dialogs: whatever enters the top layer last lies on top, so they enter it again. */
export function raiseMessages(): void {
  for (const message of messages) {
    message.hidePopover();
    message.showPopover();
  }
}

/** Shows the element above everything else, until the returned function is called. */
export function showAbove(message: HTMLElement): () => void {
  messages.add(message);
  message.showPopover();
  return () => {
    messages.delete(message);
    message.hidePopover();
  };
}
