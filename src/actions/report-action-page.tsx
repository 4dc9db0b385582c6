/*
 * Builds the `Actn_ReportActionPage` component with `missingPage`, in the `plain` variant.
 */
import { notBuilt } from "../base/not-built.ts";
import { missingPage } from "../frame/missing-page.tsx";

export const Actn_ReportActionPage = missingPage(notBuilt("Actn_ReportActionPage", "plain"));
