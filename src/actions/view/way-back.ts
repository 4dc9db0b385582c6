import { useState } from "react";
import { type BackAction, Rout_getBackAction, Rout_setBackAction } from "../../router/back-action.ts";
import { Rout_toTodo } from "../../router/routes/todo.ts";

/** How a page is left that was opened again by its own return: as it would have been before. */
const innerWays = new WeakMap<() => void, () => void>();

/**
 * The way back of a page from which others are opened: it stays while they are. `open` opens the page again.
 * The device's own Back returns from such a page without its action: then that still waits here.
 */
export function useWayBack(open: (backAction: BackAction) => void) {
  const [way] = useState(() => {
    const stored = Rout_getBackAction();
    const leave = (stored && innerWays.get(stored)) ?? stored ?? Rout_toTodo;
    const returnHere = () => open(leave);
    innerWays.set(returnHere, leave);
    return { leave, returnHere };
  });
  const goBack = () => {
    Rout_setBackAction(null);
    way.leave();
  };
  return { goBack, returnHere: way.returnHere };
}
