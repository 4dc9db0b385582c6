import type { Form } from "../../../storage/rows/form.ts";
import type { ReportedIssue, UnitInstance } from "../../../storage/rows/unit-report.ts";
import type { FormResult, TaskResult } from "../../../storage/rows/visit-results.ts";
import { toFormResult } from "../form-result.ts";

/** One finding of a step, in the words of the server. */
export type ReportResult = { type: string; [field: string]: unknown };

/** What a step found, if that can be told. `isStored` tells the pictures that were kept from those that never were. */
export function reportResults(
  result: TaskResult | undefined,
  isStored: (fileId: number) => boolean,
): ReportResult[] | undefined {
  const issues = (reported: readonly ReportedIssue[]) =>
    reported.map(({ issue: { id, images, note, value }, fix }) => ({
      issue: { id, images: images.filter(isStored), note, value },
      ...(fix && { fix: { id: fix.id, images: fix.images.filter(isStored), note: "" } }),
    }));
  switch (result?.type) {
    case "location-form":
      return result.forms.map((form) => ({ type: "location-form", ...form, results: answered(form) }));
    case "location-issue":
      return [
        { type: "location-issue", results: issues(result.reportedIssues) },
        ...formResults("location-form", result.forms),
      ];
    case "report":
      return [
        ...result.units.map(({ unit, reportedIssues }) => ({
          type: "unit-issue",
          unit: unit.id,
          results: issues(reportedIssues),
        })),
        ...ofUnits(result.units),
      ];
    case "unit-form":
      return ofUnits(result.displayUnits);
    default:
      return undefined;
  }
}

const ofUnits = (units: readonly UnitInstance[]): ReportResult[] =>
  units.flatMap(({ unit, forms }) => formResults("unit-form", forms, { unit: unit.id }));

const formResults = (type: string, groups: readonly Form[][], about = {}): ReportResult[] =>
  groups.flat().map((form) => ({ type, ...about, form: form.id, results: answered(toFormResult(form)) }));

/** An answer that was cleared says something; a question that nobody touched does not. */
const answered = ({ results }: FormResult) => results.filter(({ answer }) => answer !== undefined);
