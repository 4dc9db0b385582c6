import { useEffect, useReducer } from "react";
import { eachMinute } from "./each-minute.ts";

/** Draws the component again each minute, and when the app wakes: what it says of the time would be out of date. */
export function useEachMinute(): void {
  const [, drawAgain] = useReducer((count: number) => count + 1, 0);
  useEffect(() => eachMinute(drawAgain), []);
}
