/*
 * Exports the search page, made by `missingPage` from a `notBuilt` entry.
 */
import { notBuilt } from "../base/not-built.ts";
import { missingPage } from "../frame/missing-page.tsx";

export const Srch_Page = missingPage(notBuilt("Srch_Page", "search"));
