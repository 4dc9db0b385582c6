import { notBuilt } from "../base/not-built.ts";
import { missingPage } from "../frame/missing-page.tsx";

export const Actn_ActionPage = missingPage(notBuilt("Actn_ActionPage", "todo"));
