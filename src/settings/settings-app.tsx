/*
 * Exports the settings page, made by `missingPage` from a `notBuilt` entry.
 */
import { notBuilt } from "../base/not-built.ts";
import { missingPage } from "../frame/missing-page.tsx";

export const Sett_App = missingPage(notBuilt("Sett_App", "appBar"));
