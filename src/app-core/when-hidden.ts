/** Runs something whenever people put the app away: a phone may end it from then on. Gives the function that ends it. */
export function whenHidden(run: () => void): () => void {
  const look = () => {
    if (document.visibilityState === "hidden") run();
  };
  document.addEventListener("visibilitychange", look);
  return () => document.removeEventListener("visibilitychange", look);
}
