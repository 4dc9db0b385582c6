import { createElement, Fragment, type ReactNode } from "react";
import { splitAtNames } from "../../../i18n/placeholders.ts";

/** A sentence whose named placeholders are replaced by pieces of the screen. */
export function fillNames(text: string, values: Record<string, ReactNode>): ReactNode {
  const pieces = splitAtNames(text).map((piece, at) => (at % 2 === 1 ? values[piece] : piece));
  return createElement(Fragment, null, ...pieces);
}
