/** Resolves as soon as the page has nothing else to do. */
export function AppCore_waitForIdle(): Promise<void> {
  return new Promise((resolve) => {
    if ("requestIdleCallback" in globalThis) requestIdleCallback(() => resolve());
    else setTimeout(resolve, 0);
  });
}

export function AppCore_waitForAnimationFrame(): Promise<void> {
  return new Promise((resolve) => {
    if ("requestAnimationFrame" in globalThis) requestAnimationFrame(() => resolve());
    else setTimeout(resolve, 0);
  });
}
