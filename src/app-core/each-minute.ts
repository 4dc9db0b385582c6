import { Util_minute } from "../base/util/time.ts";

/** Runs something each minute, and when the app wakes. Gives the function that ends it. */
export function eachMinute(run: () => void): () => void {
  const timer = setInterval(run, Util_minute);
  document.addEventListener("visibilitychange", run);
  return () => {
    clearInterval(timer);
    document.removeEventListener("visibilitychange", run);
  };
}
