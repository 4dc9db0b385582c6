import { Util_minute, Util_second } from "../base/util/time.ts";

/** How many milliseconds a request may go without a sign of the server. Then it may never be answered: it has failed. */
export type Patience = {
  /** While nothing moves on any request, in either direction. */
  silence: number;
  /** While something moves on others: photos that fill a weak line hold it up. Left out, it is the same. */
  behindOthers?: number;
  /** Whether it has that long, too, while so many others were there first that it cannot have gone out yet. */
  waitsInQueue?: boolean;
  /** Whether it keeps its patience while somebody signs in. */
  isUnhurried?: boolean;
};

export const usualPatience: Patience = { silence: 5 * Util_minute };

/**
 * For work that holds up nobody who signs in, and would be sent again if it was cut off: a part of a file goes to the
 * storage, and what earlier people left goes one by one.
 */
export const unhurriedPatience: Patience = { ...usualPatience, isUnhurried: true };

/** For a request whose answer somebody waits for in front of a page: they must hear soon that none comes. */
export const watchedPatience = { silence: 15 * Util_second, behindOthers: Util_minute };

/** For a ping. Unanswered ones would take up the browser's few connections to the server. */
export const pingPatience: Patience = { silence: 5 * Util_second };

/** So many requests to a server a browser sends at a time. The next ones wait for one of them to end. */
const mostAtOnce = 6;

/** The open requests, in the order in which they began. */
const openRequests = new Set<{ onLineMoved: () => void; hurry: () => void }>();

/**
 * From now on the open requests have no more patience than those that somebody waits for. Browsers open only a few
 * connections to a server: whoever signs in would stand behind what the last person asked for without an answer.
 */
export function hurryOpenRequests(): void {
  for (const { hurry } of openRequests) hurry();
}

/** Gives a request up once nothing has been heard of it for as long as its patience lasts. */
export function watchSilence(giveUp: () => void, patience = usualPatience) {
  let { silence, behindOthers = silence } = patience;
  const isInQueue = () => !!patience.waitsInQueue && [...openRequests].indexOf(request) >= mostAtOnce;
  let ownTimer: ReturnType<typeof setTimeout> | undefined;
  let lineTimer: typeof ownTimer;
  const end = () => {
    clearTimeout(ownTimer);
    clearTimeout(lineTimer);
    openRequests.delete(request);
  };
  const fail = () => {
    end();
    giveUp();
  };
  const onMoved = () => {
    clearTimeout(ownTimer);
    ownTimer = setTimeout(fail, behindOthers);
  };
  const onLineMoved = () => {
    clearTimeout(lineTimer);
    lineTimer = setTimeout(() => (isInQueue() ? onLineMoved() : fail()), silence);
  };
  const heard = () => {
    onMoved();
    for (const other of openRequests) other.onLineMoved();
  };
  const hurry = () => {
    if (patience.isUnhurried) return;
    silence = Math.min(silence, watchedPatience.silence);
    behindOthers = Math.min(behindOthers, watchedPatience.behindOthers);
    onMoved();
    onLineMoved();
  };
  const request = { onLineMoved, hurry };
  openRequests.add(request);
  onMoved();
  onLineMoved();
  return { heard, end };
}
