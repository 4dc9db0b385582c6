/*
 * Builds its page on import, giving `notBuilt` the value "search".
 */
import { notBuilt } from "../base/not-built.ts";
import { missingPage } from "../frame/missing-page.tsx";

export const Unit_ContentPage = missingPage(notBuilt("Unit_ContentPage", "search"));
