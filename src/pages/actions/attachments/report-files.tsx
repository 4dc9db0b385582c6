/*
 * Loads the attachments of a completed action and hands them to Actn_Files. The two exported
 * components differ in where the file ids come from: props, or the answers of a report that is
 * fetched first. Both pass a fetch function to Fetched, which runs it and draws the result.
 */
import { Base_commonDeps } from "../../../app-core/common-deps.ts";
import { PromiseState_useOnMount } from "../../../app-core/ui/promise-state.tsx";
import { Actn_answerExtensibleFiles, Actn_answerFileIds } from "../../../domain/actions/answer-files.ts";
import { Rpts_fetchReportView } from "../../../domain/reports/server-report.ts";
import type { ExtensibleFile } from "../../../engine/answer-model.ts";
import { type Attachments, fetchAttachments } from "./fetch-attachments.ts";
import { Actn_Files } from "./files.tsx";

/** The files of a completion whose answers are at hand. */
export function ReportActionFiles(props: { fileIds?: string[]; extensibleFiles?: ExtensibleFile[] }) {
  return <Fetched fetch={() => fetchAttachments(Base_commonDeps(), props.fileIds, props.extensibleFiles)} />;
}

/** The files of a report that the server has. */
export function Actn_ReportFiles({ reportId }: { reportId: number }) {
  const fetch = async () => {
    // Without a report or answers this goes on with an empty list, so both headings appear with
    // the text for no files.
    const answers = (await Rpts_fetchReportView(reportId))?.answers ?? [];
    const extensibleFiles = Actn_answerExtensibleFiles(answers);
    return fetchAttachments(Base_commonDeps(), Actn_answerFileIds(answers), extensibleFiles);
  };
  return <Fetched fetch={fetch} />;
}

function Fetched({ fetch }: { fetch: () => Promise<Attachments> }) {
  const deps = Base_commonDeps();
  return PromiseState_useOnMount(deps, fetch).render((found) => <Actn_Files deps={deps} {...found} />);
}
