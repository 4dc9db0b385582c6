/*
 * Exports a page that missingPage makes from a notBuilt entry.
 */
import { notBuilt } from "../base/not-built.ts";
import { missingPage } from "../frame/missing-page.tsx";

export const Flow_ExecutionPage = missingPage(notBuilt("Flow_ExecutionPage", "todo"));
