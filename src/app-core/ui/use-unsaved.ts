import { Rout_back } from "../../router/navigate.ts";
import { useLayer } from "../../shared/use-layer.ts";
import { askToDiscard } from "./ask-first.tsx";

/**
 * For a page on which nothing counts until it is confirmed. Once something has changed, the device's Back asks before
 * that is lost. Gives the way out for the page's own arrow, which asks the same.
 */
export function useUnsaved(isChanged: boolean, leave: () => void = Rout_back, question?: string): () => void {
  const ask = () => askToDiscard(leave, question);
  useLayer(isChanged, ask);
  return isChanged ? ask : leave;
}
