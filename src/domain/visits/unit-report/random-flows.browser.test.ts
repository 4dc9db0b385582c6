/*
 * Plays random flows with random answers and checks the outcome against a simpler run. Units go
 * through a flow in changing groups, with looks back and half-filled forms on the way. Then the
 * form answers on each unit's trail are compared with the stored exhaustive answers, and its
 * issues, forms, pills and sections with those of a new report that gets just the answers left on
 * that trail. Everything works on the one open report in ReportState, so the steps have to be
 * awaited one by one.
 */
import { beforeAll, expect, test, vi } from "vitest";
import { Util_range } from "../../../base/util/collections.ts";
import { isDeepEqual } from "../../../engine/deep-equal.ts";
import { Rpts_openReportChange, Rpts_openReportRead } from "../../../storage/main-db/open-report.ts";
import type {
  ProcessFlow,
  ProcessFlowAnswer,
  ProcessFlowRoute,
  ProcessFlowStep,
} from "../../../storage/rows/process-flow.ts";
import type { UnitInstance, UnitReport } from "../../../storage/rows/unit-report.ts";
import { Form_isValid } from "../forms/form-state.ts";
import { form, question as formQuestion } from "../forms/test-forms.ts";
import { PF_currentTrail, ReportState } from "../report-state.ts";
import { openDeviceWithShop, startVisit } from "../test-visit.ts";
import { ActivityStore } from "../visit-store.ts";
import { Rpts_buildExhaustiveAnswers, Rpts_mergeExhaustiveAnswers } from "./exhaustive-answers.ts";
import { Rpts_lookBack } from "./look-back.ts";
import { answeredSteps, cycleAt } from "./process-flow/trail.ts";
import { Rpts_saveWithoutContinue, Rpts_selectAnswer } from "./select-answer.ts";
import {
  flowOf,
  newUnitReport,
  openUnitReport,
  question,
  select,
  toEnd,
  toQuestion,
  toSection,
} from "./test-report.ts";
import { Rpts_startProcessFlow } from "./units/start-process-flow.ts";

/** The same numbers for the same seed. */
function generator(seed: number) {
  let state = seed;
  const below = (limit: number): number => {
    // Math.imul multiplies within 32 bits and >>> 0 makes the sum a whole number from 0 to 2 ** 32
    // - 1, so below gives 0 to limit - 1. From seed 1 the state becomes 1015568748, about 0.236 of
    // the range, and below(5) is 1.
    state = (Math.imul(state, 1664525) + 1013904223) >>> 0;
    return Math.floor((state / 2 ** 32) * limit);
  };
  return { below, oneOf: <Item>(items: readonly Item[]): Item => items[below(items.length)]! };
}
type Random = ReturnType<typeof generator>;

const size = 5;
const types = ["yes-no", "numeric", "select-issue", "note", "photo", "form", "display-markdown"];

function randomFlow(random: Random): ProcessFlow {
  const { below, oneOf } = random;
  const effects = (): Partial<ProcessFlowRoute> =>
    oneOf([
      {},
      { add: { issues: [below(4)] } },
      { remove: { issues: [below(4)] } },
      { display: [{ content: [{ type: "value" }] }] },
    ]);
  const route = () => {
    // May be the question itself or an earlier one, so flows can loop and a trail can meet a
    // question several times.
    const next = 1 + below(size);
    // All four are built, each with its own draw of effects, before one is picked. One more draw,
    // or another order of them, gives different flows for the same seeds.
    return oneOf([
      toQuestion(next, effects()),
      toQuestion(next, effects()),
      toSection(oneOf(["Check", "Mend"]), next, effects()),
      { ...toEnd, ...effects() },
    ]);
  };
  // The first route is only for the answer true, so a yes can lead elsewhere than a no; other
  // answers fall to the second.
  const questions = Util_range(1, size).map((id) =>
    question(id, oneOf(types), [{ ...route(), type: "equals", value: true }, route()], {
      issue: below(4),
      options: { target: "issues" },
    }),
  );
  return flowOf(...questions);
}

const filled = (id: number, data: string): ProcessFlowAnswer => ({
  type: "form",
  value: [form(id, formQuestion(1, "text", { mandatory: true, data }))],
});

function randomAnswer(id: number, type: string, { below, oneOf }: Random): ProcessFlowAnswer | null {
  const { answer } = PF_currentTrail().at(-1)!;
  switch (type) {
    case "yes-no":
      return { type: "boolean", value: oneOf([true, false]) };
    case "numeric":
      return { type: "number", value: below(9) };
    case "select-issue":
      return { type: "choice", value: [below(4)] };
    case "note":
      return { type: "text", value: `note ${below(9)}` };
    case "photo":
      return { type: "photo", value: [below(9)] };
    case "form":
      // Often as it is there, be it filled in about one of the units only.
      if (answer?.type === "form" && Form_isValid(answer.value) && below(3) > 0) return answer;
      return filled(id, `${below(9)}`);
    default:
      return null;
  }
}

/** As the page of a form does, which tells only what somebody has changed there. */
async function tell(question: number, answer: ProcessFlowAnswer | null): Promise<void> {
  const trail = PF_currentTrail();
  // Only forms are told, since written and read compare nothing else. A form that is submitted
  // just as it stands on the trail is left out, as its page would not report it either.
  if (answer?.type !== "form" || isDeepEqual(answer, trail.at(-1)!.answer)) return;
  const units = ReportState.actionUnits
    .get()
    .map(({ unit, instanceId }) => ({ id: unit.id, instance: instanceId }));
  // Question and cycle together tell the answers of a unit apart: a form met twice on a trail is
  // stored under cycle 0 and cycle 1, and written counts them in the same way.
  await Rpts_mergeExhaustiveAnswers(
    Rpts_buildExhaustiveAnswers({
      label: "Q1",
      value: { type: "string", value: answer.value[0]!.questions[0]!.data },
      activityId: 7,
      pfNodeId: question,
      cycleId: cycleAt(trail, trail.length - 1),
      subject: { type: "units", units },
    }),
  );
}

/** What the forms about a unit say. */
const written = ({ processFlow }: UnitInstance) =>
  processFlow.flatMap(({ question, answer }, position) =>
    answer?.type === "form"
      ? [[question, cycleAt(processFlow, position), answer.value[0]!.questions[0]!.data]]
      : [],
  );

/** What the office reads of them. */
async function read({ instanceId }: UnitInstance) {
  const answers = Object.values((await Rpts_openReportRead())!.exhaustiveAnswers!);
  return answers.flatMap(({ value, activityIds: { unit, node } }) =>
    unit.instance === instanceId ? [[node.id, node.cycle, value.value]] : [],
  );
}

/** What a report says about a unit. */
function found({ units, sections }: UnitReport, id: number) {
  const unit = units.find((one) => one.unit.id === id)!;
  const { reportedIssues, forms, infoPills, instanceId } = unit;
  // A unit in two sections gives two names and one in no section gives none, so a doubled or lost
  // id shows up in the comparison.
  const where = sections.flatMap(({ name, sectionProducts }) =>
    sectionProducts.filter((one) => one === instanceId).map(() => name),
  );
  return { reportedIssues, forms, infoPills, where };
}

/**
 * The unit is alone in its report, so answers about other units cannot play a part. This opens
 * another report in ReportState: a caller that still needs the current one has to keep it first.
 */
async function foundInNewReport(flow: ProcessFlow, id: number, answers: readonly ProcessFlowStep[]) {
  openUnitReport(7, flow, newUnitReport([id]));
  for (const { question, answer } of answers) {
    select(id);
    await Rpts_selectAnswer(question, answer);
  }
  return found(ReportState.report.get()!, id);
}

beforeAll(async () => {
  vi.spyOn(console, "log").mockImplementation(() => {}); // it would take most of the time
  await openDeviceWithShop();
  await startVisit([{ id: 7, type: "report" }]);
});

/**
 * In milliseconds, passed to test as its timeout.
 */
const busyMachine = 120_000;

test(
  "however people go back and forth, a unit is as a new report has it after its answers",
  async () => {
    let looks = 0;
    for (const seed of Util_range(1, 100)) {
      const random = generator(seed);
      const flow = randomFlow(random);
      // All seeds use the same visit, activity and unit ids, so answers left from the seed before
      // would be read as answers of this one.
      await Rpts_openReportChange(ActivityStore.get().visitId, (visit) => ({
        ...visit,
        exhaustiveAnswers: {},
      }));
      openUnitReport(7, flow, newUnitReport([1, 2, 3]));
      for (const _ of Util_range(1, 3)) {
        // Unit 1 always takes part, so the selection is never empty. Each of the others joins in
        // about half of the rounds, which gives the units different trails.
        select(...[1, 2, 3].filter((id) => id === 1 || random.below(2) > 0));
        await Rpts_startProcessFlow();
        // Stops by chance after about one step in five, so that units are also left in the middle
        // of a flow and picked up in a later round.
        while (ReportState.actionUnits.get().length > 0 && random.below(5) > 0) {
          if (random.below(3) === 0) {
            const before = ReportState.report.get();
            await Rpts_lookBack(random.below(PF_currentTrail().length));
            // Compares by identity: looking back must not even replace the report with an equal
            // copy.
            expect(ReportState.report.get()).toBe(before);
            looks += 1;
          }
          const { question } = PF_currentTrail().at(-1)!;
          const { type } = flow.questions.find(({ id }) => id === question)!;
          // As while somebody fills in a form: it is kept at each pause.
          for (let pauses = type === "form" ? random.below(3) : 0; pauses > 0; pauses--) {
            const soFar = filled(question, random.oneOf(["", "x"]));
            // Told before it is saved, because tell compares the form with the answer that the
            // trail has until then.
            await tell(question, soFar);
            await Rpts_saveWithoutContinue(question, soFar);
          }
          const answer = randomAnswer(question, type, random);
          // Has to come before Rpts_selectAnswer: tell takes the cycle and the units from the
          // question that is still open.
          await tell(question, answer);
          await Rpts_selectAnswer(question, answer);
        }
      }
      const report = ReportState.report.get()!;
      for (const unit of report.units) {
        // Sorted on both sides, as only the content counts and not the order in which the answers
        // were stored.
        expect((await read(unit)).sort(), `seed ${seed}, unit ${unit.unit.id}`).toEqual(written(unit).sort());
      }
      // A loop of its own, after all stored answers are read: foundInNewReport opens other reports
      // and answers questions in them. The variable report still holds the one that was played.
      for (const { unit, processFlow } of report.units) {
        // A last question that waits for its answer is dropped, as there is nothing to give for it
        // in the new report.
        const expected = await foundInNewReport(flow, unit.id, answeredSteps(processFlow));
        expect(found(report, unit.id), `seed ${seed}, unit ${unit.id}`).toEqual(expected);
      }
    }
    // Makes sure that looking back was really tried often, and that the test does not pass merely
    // because the draws seldom led there.
    expect(looks).toBeGreaterThan(100);
  },
  busyMachine,
);
