/*
 * Makes the Loca_OwnershipPage page by giving missingPage the result of notBuilt.
 */
import { notBuilt } from "../base/not-built.ts";
import { missingPage } from "../frame/missing-page.tsx";

export const Loca_OwnershipPage = missingPage(notBuilt("Loca_OwnershipPage", "appBar"));
