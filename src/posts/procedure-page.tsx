/*
 * Passes "search" through `notBuilt` to `missingPage`, once, on import.
 */
import { notBuilt } from "../base/not-built.ts";
import { missingPage } from "../frame/missing-page.tsx";

export const Proc_ContentPage = missingPage(notBuilt("Proc_ContentPage", "search"));
