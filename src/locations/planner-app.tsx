import { notBuilt } from "../base/not-built.ts";
import { missingPage } from "../frame/missing-page.tsx";

export const PlannerApp = missingPage(notBuilt("PlannerApp", "appBar"));
