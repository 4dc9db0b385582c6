/*
 * Exports a missing page, made from notBuilt's result, as Rpts_View.
 */
import { notBuilt } from "../base/not-built.ts";
import { missingPage } from "../frame/missing-page.tsx";

export const Rpts_View = missingPage(notBuilt("Rpts_View", "plain"));
