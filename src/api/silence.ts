import { Util_minute, Util_second } from "../base/util/time.ts";

/** A request on which nothing moves for so long, in either direction, may never be answered: it has failed. */
const usualPatience = 5 * Util_minute;

/** For a request whose answer somebody waits for in front of a page: they must hear soon that none comes. */
export const watchedPatience = 15 * Util_second;

/** Gives a request up once nothing has been heard of it for as long as `patience` says. */
export function watchSilence(giveUp: () => void, patience = usualPatience) {
  let timer: ReturnType<typeof setTimeout> | undefined;
  const watch = {
    heard() {
      clearTimeout(timer);
      timer = setTimeout(giveUp, patience);
    },
    end: () => clearTimeout(timer),
  };
  watch.heard();
  return watch;
}
