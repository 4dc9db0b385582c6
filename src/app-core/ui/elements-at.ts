export type Place = { x: number; y: number };

/** What lies at that place of the window, from the innermost element outwards, as an event goes. */
export function* elementsAt({ x, y }: Place): Generator<Element> {
  let element = document.elementFromPoint(x, y);
  let inner = element?.shadowRoot?.elementFromPoint(x, y);
  while (inner && inner !== element) {
    element = inner;
    inner = element.shadowRoot?.elementFromPoint(x, y);
  }
  while (element) {
    yield element;
    const { assignedSlot, parentElement, parentNode } = element;
    element = assignedSlot ?? parentElement ?? (parentNode as ShadowRoot | null)?.host ?? null;
  }
}
