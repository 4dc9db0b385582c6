import { Flow_fileIdOfName } from "../../engine/answer-files.ts";
import type { ExtensibleFile } from "../../engine/answer-model.ts";
import type { ReportAnswer } from "../reports/server-report.ts";

type Answers = readonly Pick<ReportAnswer, "value">[];

/** The documents and older photos among a report's answers. The same file can be there twice. */
export function Actn_answerFileIds(answers: Answers): string[] {
  return answers.flatMap(({ value }) => {
    if (value.type === "files") return value.value;
    return value.type === "photos" ? value.value.map(Flow_fileIdOfName).filter(Boolean) : [];
  });
}

export function Actn_answerExtensibleFiles(answers: Answers): ExtensibleFile[] {
  return answers.flatMap(({ value }) => (value.type === "extensible-files" ? value.value : []));
}
