import { createElement, Fragment, type ReactNode } from "react";
import { I18N_emphasise } from "../../i18n/emphasis.ts";

/** A sentence with its names, and what else it stresses, in bold. */
export function UI_emphasised(...sentence: Parameters<typeof I18N_emphasise>): ReactNode {
  const pieces = I18N_emphasise(...sentence).map(({ text, isStrong }) =>
    isStrong ? createElement("b", null, text) : text,
  );
  return createElement(Fragment, null, ...pieces);
}
