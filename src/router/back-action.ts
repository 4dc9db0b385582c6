import { Util_returnSlot } from "../base/util/functions.ts";

export type BackAction = (() => void) | null | undefined;

const slot = Util_returnSlot();

/** What the next page's back button does, once. Without an action it goes where it always goes. */
export function Rout_setBackAction(action?: BackAction): void {
  slot.store(action ?? null);
}

export function Rout_getBackAction(): BackAction {
  return slot.read();
}

export function Rout_consumeBackAction(fallback: () => void): void {
  slot.consume(fallback);
}
