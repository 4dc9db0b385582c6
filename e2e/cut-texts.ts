/** Runs in the page: gives those of the texts and hints that are cut off at the edge of what holds them. */
export function cutTexts(own: string[]): string[] {
  // A text counts only if the whole of it, trimmed, is among these.
  const ownTexts = new Set(own);
  // Climbs from the text's parent to the root, and ends at the window's edges. One pixel of
  // tolerance absorbs rounding.
  const isCut = (left: number, right: number, element: Element | null): boolean => {
    if (!element) return left < -1 || right > innerWidth + 1;
    const { overflowX } = getComputedStyle(element);
    // What sticks out of a box that really scrolls can be scrolled into view, so it is not cut.
    if (/auto|scroll/.test(overflowX) && element.scrollWidth > element.clientWidth) return false;
    const box = element.getBoundingClientRect();
    if (overflowX !== "visible" && (left < box.left - 1 || right > box.right + 1)) return true;
    return isCut(left, right, element.parentElement);
  };
  const texts = document.createTreeWalker(document.body, NodeFilter.SHOW_TEXT);
  const cut: string[] = [];
  while (texts.nextNode()) {
    const text = texts.currentNode;
    const parent = text.parentElement!;
    if (!ownTexts.has(text.nodeValue!.trim()) || !parent.checkVisibility({ opacityProperty: true })) continue;
    // A text node has no box of its own, so a range around it is measured.
    const range = document.createRange();
    range.selectNode(text);
    const { left, right, width, height } = range.getBoundingClientRect();
    if (width < 2 || height < 2 || right <= 0 || left >= innerWidth) continue; // for screen readers, or in a closed drawer
    if (isCut(left, right, parent)) cut.push(text.nodeValue!);
  }
  const measure = document.createElement("canvas").getContext("2d")!;
  const cutHints = (root: ParentNode): string[] =>
    [...root.querySelectorAll("*")].flatMap((element) => {
      // A query does not look into shadow roots, so each one is searched in turn.
      if (element.shadowRoot) return cutHints(element.shadowRoot);
      if (!(element instanceof HTMLInputElement) || !element.checkVisibility()) return [];
      const { font, paddingLeft, paddingRight } = getComputedStyle(element);
      measure.font = font;
      // The client width includes the padding. With 200 and twice 12 there is room for 176, so a
      // hint of 178 is reported and one of 177 is not.
      const room = element.clientWidth - parseFloat(paddingLeft) - parseFloat(paddingRight);
      return measure.measureText(element.placeholder).width > room + 1 ? element.placeholder : [];
    });
  return [...cut, ...cutHints(document)];
}
