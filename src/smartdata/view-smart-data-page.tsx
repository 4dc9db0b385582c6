/*
 * Sets up the `SD_ViewSmartData` page once, when the module loads.
 */
import { notBuilt } from "../base/not-built.ts";
import { missingPage } from "../frame/missing-page.tsx";

export const SD_ViewSmartData = missingPage(notBuilt("SD_ViewSmartData", "appBar"));
