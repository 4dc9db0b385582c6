/*
 * Makes the LocationApp page by giving missingPage the result of notBuilt.
 */
import { notBuilt } from "../base/not-built.ts";
import { missingPage } from "../frame/missing-page.tsx";

export const LocationApp = missingPage(notBuilt("LocationApp", "appBar"));
