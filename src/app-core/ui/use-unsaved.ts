import { I18N_pickCurrent } from "../../i18n/inline-texts.ts";
import { Rout_back } from "../../router/navigate.ts";
import { useLayer } from "../../shared/use-layer.ts";
import { askFirst } from "./ask-first.tsx";

/**
 * For a page on which nothing counts until it is confirmed. Once something has changed, the device's Back asks before
 * that is lost. Gives the way out for the page's own arrow, which asks the same.
 */
export function useUnsaved(isChanged: boolean, leave: () => void = Rout_back): () => void {
  const ask = () => askFirst(I18N_pickCurrent({ enGB: "Discard your changes?" }), leave);
  useLayer(isChanged, ask);
  return isChanged ? ask : leave;
}
