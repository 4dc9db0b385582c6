import { beforeAll, expect, test, vi } from "vitest";
import { type Random, randomFrom } from "../../../test/random.ts";
import { QuietClientLogger } from "../../base/log/logger.ts";
import { testBus } from "../../base/test-bus.ts";
import { Util_range } from "../../base/util/collections.ts";
import { IDB_connection } from "../../storage/legacy-db/connection.ts";
import { IDB_clear } from "../../storage/legacy-db/raw.ts";
import {
  IDB_processFlowsWrite,
  IDB_reportsReadAll,
  IDB_taskReportRead,
  IDB_unitListsWrite,
  IDB_unitsWrite,
} from "../../storage/legacy-db/repositories.ts";
import type { ProcessFlow, ProcessFlowAnswer, ProcessFlowRoute } from "../../storage/rows/process-flow.ts";
import type { Activity } from "../../storage/rows/workflow.ts";
import { Acti_reopenLeftSteps } from "./left-steps.ts";
import { PF_currentTrail, ReportState } from "./report-state.ts";
import { storeFinishedVisit } from "./send/finish-visit.ts";
import { Acti_startTask } from "./start-task.ts";
import { Acti_changeActivities } from "./steps.ts";
import { openDeviceWithShop, shop, startVisit } from "./test-visit.ts";
import { Rpts_lookBack } from "./unit-report/look-back.ts";
import { Rpts_selectAnswer } from "./unit-report/select-answer.ts";
import { flowOf, no, question, select, toEnd, toQuestion, toSection } from "./unit-report/test-report.ts";
import { finishStep, leaveStep } from "./unit-report/units/leave-step.ts";
import { Rpts_startProcessFlow } from "./unit-report/units/start-process-flow.ts";
import { Rpts_toggleSimpleUnit } from "./unit-report/units/toggle-simple-unit.ts";
import { Acti_cancelCurrentActivity } from "./visit.ts";
import { ActivityStore } from "./visit-store.ts";

const types = ["process-flow", "report", "simple-unit", "process-flow", "report"];
const last = types.length + 1;
const size = 4;

/** Its answers tick the same step as those of the others. */
function randomFlow(random: Random, id: number, ticked: number): ProcessFlow {
  const { below, pick } = random;
  const flag = (step: number) => ({ id: step, value: random.happens(0.7) });
  const effects = (): Partial<ProcessFlowRoute> =>
    pick([
      { add: { issues: [below(4)] } },
      { activity: { complete: [flag(ticked)] } },
      { activity: { complete: [flag(ticked)] } },
      { activity: { complete: [flag(ticked)] } },
      { activity: { lock: [flag(1 + below(last))] } },
      { setStatus: below(3) },
      { move: { activity: pick([2, 5]), section: "Broken" } },
    ]);
  const route = () => {
    const next = 1 + below(size);
    return pick([
      toQuestion(next, effects()),
      toQuestion(next, effects()),
      toSection("Check", next, effects()),
      { ...toEnd, ...effects() },
    ]);
  };
  const questions = Util_range(1, size).map((number) =>
    question(
      number,
      number === 1 ? "yes-no" : pick(["yes-no", "numeric", "note"]),
      [{ ...route(), type: "equals", value: true }, route()],
      { issue: below(4) },
    ),
  );
  return { ...flowOf(...questions), id };
}

function randomAnswer(questionId: number, { below, happens }: Random): ProcessFlowAnswer {
  const { type } = ReportState.processFlow.get()!.questions.find(({ id }) => id === questionId)!;
  if (type === "yes-no") return { type: "boolean", value: happens(0.5) };
  if (type === "numeric") return { type: "number", value: below(9) };
  return { type: "text", value: `note ${below(9)}` };
}

const steps = () => ActivityStore.get().activity!.activities;
/** Steps change one at a time. */
const finishing = () => Acti_changeActivities(shop, {});
const open = (step: Activity) => Acti_startTask(step, testBus());

/** Opens one of the steps that are not locked, with the questions about some of its units if it has any. */
async function openAny({ pick, happens }: Random, except?: number): Promise<string | undefined> {
  await finishing();
  const step = pick(steps().filter(({ id, blocked }) => id !== last && id !== except && !blocked));
  if (!step) return undefined;
  await open(step);
  const { type } = ReportState.actionType.get()!;
  if (type === "report") {
    const { units } = ReportState.report.get()!;
    select(...units.flatMap(({ unit }) => (happens(0.6) ? unit.id : [])));
    await Rpts_startProcessFlow();
  }
  return type;
}

const isAsking = () =>
  ReportState.processFlowType.get() === "location"
    ? !!ReportState.location.get()
    : ReportState.actionUnits.get().length > 0;

async function lookAtQuestions({ below }: Random): Promise<void> {
  const present = PF_currentTrail().length - 1;
  await Rpts_lookBack(below(present + 1));
  await Rpts_lookBack(present);
}

async function look(random: Random): Promise<void> {
  const type = await openAny(random);
  if (type && type !== "simple-unit" && isAsking()) await lookAtQuestions(random);
  // The arrow would save also a report that nobody has begun: the office then reads that nothing was found.
  const isBegun = !!type && !!(await IDB_taskReportRead(ReportState.actionType.get()!.id));
  if (isBegun && random.happens(0.5)) await leaveStep();
  await Acti_reopenLeftSteps(); // as the list of steps does
}

async function answer(random: Random, ticked: number, looks: Random | undefined): Promise<void> {
  const type = await openAny(random, ticked);
  if (type === "simple-unit") {
    const { instanceId } = random.pick(ReportState.report.get()!.units);
    await Rpts_toggleSimpleUnit(instanceId);
  } else {
    for (let more = 3; more > 0 && type && isAsking(); more--) {
      if (looks) await lookAtQuestions(looks);
      if (random.happens(0.5)) await Rpts_lookBack(random.below(PF_currentTrail().length));
      const current = PF_currentTrail().at(-1)!.question;
      await Rpts_selectAnswer(current, randomAnswer(current, random));
    }
  }
  if (type && type !== "process-flow" && random.happens(0.5)) await finishStep();
}

/** Without what is new each time. */
const comparable = (sent: object) =>
  JSON.parse(
    JSON.stringify(sent, (key, value) => (["instance", "timestamp"].includes(key) ? undefined : value)),
  );

/** What becomes of a visit with these answers. */
async function visit(seed: number, looks?: Random) {
  const random = randomFrom(seed);
  const ticked = 1 + random.below(types.length);
  await Acti_cancelCurrentActivity();
  await IDB_processFlowsWrite(types.map((_, index) => randomFlow(random, index + 1, ticked)));
  const needed = (id: number) => Util_range(1, id - 1).filter(() => random.happens(id === last ? 0.6 : 0.2));
  await startVisit([
    ...types.map((type, index) => {
      const id = index + 1;
      const dependencies = type === "simple-unit" ? [] : needed(id);
      return { id, type, dependencies, options: { processFlow: id, defaultAnswer: no } };
    }),
    { id: last, dependencies: needed(last) },
  ]);
  for (const step of steps()) {
    // The first look at units to turn answers for them.
    if (types[step.id - 1] === "simple-unit") await open(step);
  }
  for (let answers = 10; answers > 0; answers--) {
    while (looks?.happens(0.6)) await look(looks);
    await answer(random, ticked, looks);
  }
  await finishing();
  await IDB_clear(IDB_connection(), "reports");
  await storeFinishedVisit(new QuietClientLogger());
  const [report] = await IDB_reportsReadAll();
  const { reportedActionList, answers, status } = report!;
  return {
    steps: steps().map(({ id, completed, blocked }) => ({ id, completed, blocked })),
    sent: comparable({ reportedActionList, answers, status }),
  };
}

beforeAll(async () => {
  vi.spyOn(console, "log").mockImplementation(() => {}); // it would take most of the time
  await openDeviceWithShop();
  const units = [{ id: 11 }, { id: 12 }];
  await IDB_unitsWrite(units);
  await IDB_unitListsWrite([{ id: 4, name: "Machines", locations: [shop.id], units }]);
});

test("a visit ends as if nobody had looked at its steps and questions in between", async () => {
  for (const seed of Util_range(1, 8)) {
    const looked = await visit(seed, randomFrom(-seed));
    expect(looked, `seed ${seed}`).toEqual(await visit(seed));
  }
}, 120_000);
