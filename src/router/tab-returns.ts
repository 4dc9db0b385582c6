import { Util_returnSlot } from "../base/util/functions.ts";

export const todoReturn = Util_returnSlot();
export const searchReturn = Util_returnSlot();

/** What the next tap on To-do from another tab reopens, once. */
export function Rout_setTodoReturn(reopen: (() => void) | null): void {
  todoReturn.store(reopen);
}

export function Rout_setSearchReturn(reopen: (() => void) | null): void {
  searchReturn.store(reopen);
}

/** For a sign-out: they would lead the next person to the last one's pages. */
export function Rout_forgetTabReturns(): void {
  todoReturn.store(null);
  searchReturn.store(null);
}
