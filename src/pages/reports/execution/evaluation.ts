import type { ExecutionPageReport } from "../../../domain/reports/shown-report.ts";
import type { FlowAnswer } from "../../../engine/answer-model.ts";
import type { FlowSection } from "../../../engine/model.ts";
import { Flow_sectionSummary, type SectionSummary } from "../../../engine/summary.ts";

type Evaluated = { report: ExecutionPageReport; section: FlowSection; summarise: () => SectionSummary };

/** Evaluates a section once for each list of answers, however often its summary is asked for. */
export class Evaluation {
  readonly #known = new WeakMap<readonly FlowAnswer[], Evaluated[]>();

  constructor(private readonly evaluate = Flow_sectionSummary) {}

  /** Fails when the answers lead in a circle. */
  summaryOf(report: ExecutionPageReport, answers: FlowAnswer[], section = report.flow): SectionSummary {
    const known = this.#known.get(answers) ?? [];
    let found = known.find((one) => one.report === report && one.section === section);
    if (!found) {
      found = { report, section, summarise: once(() => this.#evaluate(report, answers, section)) };
      this.#known.set(answers, [...known, found]);
    }
    return found.summarise();
  }

  /** Takes over what is known of a list. The new one may only lack answers that others have replaced. */
  carryOver(from: FlowAnswer[], to: FlowAnswer[]): void {
    this.#known.set(to, this.#known.get(from) ?? []);
  }

  #evaluate(report: ExecutionPageReport, answers: FlowAnswer[], section: FlowSection): SectionSummary {
    const { startDate, subjectUnitData, subtaskReports, completionDate } = report;
    const isOpen = (id: string) => !completionDate && subtaskReports.get(id)?.status === "open";
    return this.evaluate(section, answers, startDate, subjectUnitData, isOpen, completionDate);
  }
}

/** Does the work only once, and gives its result, or its failure, each time. */
function once<Value>(work: () => Value): () => Value {
  let outcome: { value: Value } | { error: unknown } | undefined;
  return () => {
    if (!outcome) {
      try {
        outcome = { value: work() };
      } catch (error) {
        outcome = { error };
      }
    }
    if ("error" in outcome) throw outcome.error;
    return outcome.value;
  };
}
