import { beforeAll, expect, test, vi } from "vitest";
import { Util_range } from "../../../base/util/collections.ts";
import type {
  ProcessFlow,
  ProcessFlowAnswer,
  ProcessFlowRoute,
  ProcessFlowStep,
} from "../../../storage/rows/process-flow.ts";
import type { UnitReport } from "../../../storage/rows/unit-report.ts";
import { form, question as formQuestion } from "../forms/test-forms.ts";
import { PF_currentTrail, ReportState } from "../report-state.ts";
import { openDeviceWithShop, startVisit } from "../test-visit.ts";
import { Rpts_lookBack } from "./look-back.ts";
import { answeredSteps } from "./process-flow/trail.ts";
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
    const next = 1 + below(size);
    return oneOf([
      toQuestion(next, effects()),
      toQuestion(next, effects()),
      toSection(oneOf(["Check", "Mend"]), next, effects()),
      { ...toEnd, ...effects() },
    ]);
  };
  const questions = Util_range(1, size).map((id) =>
    question(id, oneOf(types), [{ ...route(), type: "equals", value: true }, route()], {
      issue: below(4),
      options: { target: "issues" },
    }),
  );
  return flowOf(...questions);
}

function randomAnswer(type: string, { below, oneOf }: Random): ProcessFlowAnswer | null {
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
      return { type: "form", value: [{ id: below(9), questions: [], locations: [] }] };
    default:
      return null;
  }
}

/** What a report says about a unit. */
function found({ units, sections }: UnitReport, id: number) {
  const unit = units.find((one) => one.unit.id === id)!;
  const { reportedIssues, forms, infoPills, instanceId } = unit;
  const where = sections.flatMap(({ name, sectionProducts }) =>
    sectionProducts.filter((one) => one === instanceId).map(() => name),
  );
  return { reportedIssues, forms, infoPills, where };
}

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

const busyMachine = 120_000;

test(
  "however people go back and forth, a unit is as a new report has it after its answers",
  async () => {
    let looks = 0;
    for (const seed of Util_range(1, 100)) {
      const random = generator(seed);
      const flow = randomFlow(random);
      openUnitReport(7, flow, newUnitReport([1, 2, 3]));
      for (const _ of Util_range(1, 3)) {
        select(...[1, 2, 3].filter((id) => id === 1 || random.below(2) > 0));
        await Rpts_startProcessFlow();
        while (ReportState.actionUnits.get().length > 0 && random.below(5) > 0) {
          if (random.below(3) === 0) {
            const before = ReportState.report.get();
            await Rpts_lookBack(random.below(PF_currentTrail().length));
            expect(ReportState.report.get()).toBe(before);
            looks += 1;
          }
          const { question } = PF_currentTrail().at(-1)!;
          const { type } = flow.questions.find(({ id }) => id === question)!;
          // As while somebody fills in a form: it is kept at each pause.
          for (let pauses = type === "form" ? random.below(3) : 0; pauses > 0; pauses--) {
            const asked = formQuestion(1, "text", { mandatory: true, data: random.oneOf(["", "x"]) });
            await Rpts_saveWithoutContinue(question, { type: "form", value: [form(random.below(9), asked)] });
          }
          await Rpts_selectAnswer(question, randomAnswer(type, random));
        }
      }
      const report = ReportState.report.get()!;
      for (const { unit, processFlow } of report.units) {
        const expected = await foundInNewReport(flow, unit.id, answeredSteps(processFlow));
        expect(found(report, unit.id), `seed ${seed}, unit ${unit.id}`).toEqual(expected);
      }
    }
    expect(looks).toBeGreaterThan(100);
  },
  busyMachine,
);
