import { Util_groupBy } from "../../base/util/collections.ts";
import { type AwayServers, serverOf } from "./away-servers.ts";

/**
 * Gives each picture once, those that have failed least first, and none of a server that counts as away. Lost pictures
 * stand together, as those of one import. Two of them in a row lead to the other end of the list, more to anywhere.
 */
export function* inTryOrder(
  addresses: readonly string[],
  failuresOf: (address: string) => number,
  away: AwayServers,
): Generator<string> {
  const byFailures = [...addresses].sort((one, other) => failuresOf(one) - failuresOf(other));
  const lists = Util_groupBy(byFailures, (address) => `${failuresOf(address)} ${serverOf(address)}`);
  for (const waiting of lists.values()) {
    while (waiting.length > 0 && !away.has(waiting[0]!)) {
      const next = waiting.shift()!;
      const before = away.failuresOf(next);
      yield next;
      const inARow = away.failuresOf(next);
      if (inARow <= before) continue; // it came, or was left to a page that waits for it
      if (inARow >= 3) waiting.push(...waiting.splice(0, Math.random() * waiting.length));
      else if (inARow >= 2) waiting.reverse();
    }
  }
}
