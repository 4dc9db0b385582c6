/**
 * Runs once the element comes near the visible part of what scrolls it. Returns the function that ends the waiting.
 */
export function whenNear(element: Element, run: () => void): () => void {
  const observer = new IntersectionObserver(
    (entries) => {
      if (!entries.some(({ isIntersecting }) => isIntersecting)) return;
      observer.disconnect();
      run();
    },
    // The margin grows only the root itself, so that must be what scrolls.
    { root: scrollingAncestor(element), rootMargin: "1000px" },
  );
  observer.observe(element);
  return () => observer.disconnect();
}

export function isInView(element: Element): boolean {
  const { top, bottom } = element.getBoundingClientRect();
  return top < innerHeight && bottom > 0;
}

function scrollingAncestor(element: Element): Element | null {
  for (let parent = element.parentElement; parent; parent = parent.parentElement) {
    const mayScroll = /auto|scroll/.test(getComputedStyle(parent).overflowY); // also where only the width is cut
    if (mayScroll && parent.scrollHeight > parent.clientHeight) return parent;
  }
  return null;
}
