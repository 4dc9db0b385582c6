/** Runs at once after a quiet time; calls that follow within `milliseconds` become one call at its end. */
export function throttle(milliseconds: number, run: () => void): () => void {
  let isWaiting = false;
  let isWanted = false;
  const runAndWait = () => {
    isWaiting = true;
    isWanted = false;
    run();
    setTimeout(() => {
      isWaiting = false;
      if (isWanted) runAndWait();
    }, milliseconds);
  };
  return () => {
    if (isWaiting) isWanted = true;
    else runAndWait();
  };
}
