import { Util_minute, Util_second } from "../base/util/time.ts";

/** A request on which nothing moves for so long, in either direction, may never be answered: it has failed. */
const usualPatience = 5 * Util_minute;

/** For a request whose answer somebody waits for in front of a page: they must hear soon that none comes. */
export const watchedPatience = 15 * Util_second;

/** So long it may take when something moves on other requests: photos that fill a weak line hold it up. */
const patienceBehindOthers = Util_minute;

/** Tells each open request that something has moved on one of them. */
const tellLine = new Set<() => void>();

/** Gives a request up once nothing has been heard of it for as long as `patience` says. */
export function watchSilence(giveUp: () => void, patience = usualPatience) {
  const longest = patience === watchedPatience ? patienceBehindOthers : patience;
  let ownTimer: ReturnType<typeof setTimeout> | undefined;
  let lineTimer: typeof ownTimer;
  const end = () => {
    clearTimeout(ownTimer);
    clearTimeout(lineTimer);
    tellLine.delete(onLineMoved);
  };
  const fail = () => {
    end();
    giveUp();
  };
  const onMoved = () => {
    clearTimeout(ownTimer);
    ownTimer = setTimeout(fail, longest);
  };
  const onLineMoved = () => {
    clearTimeout(lineTimer);
    lineTimer = setTimeout(fail, patience);
  };
  const heard = () => {
    onMoved();
    for (const tell of tellLine) tell();
  };
  tellLine.add(onLineMoved);
  onMoved();
  onLineMoved();
  return { heard, end };
}
