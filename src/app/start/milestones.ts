/** A moment of the load sequence that callers outside it wait for. */
function milestone() {
  let reach = () => {};
  const moment = {
    isReached: false,
    promise: new Promise<void>((resolve) => {
      reach = resolve;
    }),
    reach() {
      moment.isReached = true;
      reach();
    },
  };
  return moment;
}

export const databasesDeclared = milestone();
export const signInRestored = milestone();
/** What a sign-in needs is there, and the person has consented. */
export const startedAfterConsent = milestone();
/** The load has succeeded or failed: the first screen, or the error card, is about to be drawn. */
export const loadEnded = milestone();
