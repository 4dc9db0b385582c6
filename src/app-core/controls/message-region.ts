let region: HTMLElement | undefined;

/** Where short messages are drawn. A screen reader reads out what appears in it. */
export function messageRegion(): HTMLElement {
  if (!region) {
    region = document.createElement("div");
    region.className = "Snackbar_region";
    region.ariaLive = "polite";
    document.body.append(region);
  }
  return region;
}

/** Moves the messages into the topmost dialog: while one is open, all else can be neither touched nor read. */
export function moveMessages(into: Element = document.body): void {
  const region = messageRegion();
  if (!region.showPopover) return void into.append(region); // an older web view
  const shown = region.querySelectorAll<HTMLElement>(":popover-open");
  into.append(region);
  for (const message of shown) message.showPopover(); // the move has hidden them
}
