/*
 * Plays visits made of random steps, flows and answers through the real visit code and databases,
 * and checks two properties. Looking around between answers must not change how a visit ends, and
 * no order of work may leave a step stuck or ticked while it lacks something. The choices come
 * from generators with a fixed seed, so a seed named in a failure plays the same visit again.
 * Visits share the stores and the databases, so they run one after the other and each first
 * cancels the one before.
 */
import { beforeAll, expect, test, vi } from "vitest";
import { type Random, randomFrom } from "../../../test/random.ts";
import { QuietClientLogger } from "../../base/log/logger.ts";
import { testBus } from "../../base/test-bus.ts";
import { Util_range } from "../../base/util/collections.ts";
import { IDB_connection } from "../../storage/legacy-db/connection.ts";
import { IDB_clear } from "../../storage/legacy-db/raw.ts";
import {
  IDB_formsWrite,
  IDB_processFlowsWrite,
  IDB_reportsReadAll,
  IDB_routedUnitsReadAll,
  IDB_taskReportRead,
  IDB_unitListsWrite,
  IDB_unitsWrite,
} from "../../storage/legacy-db/repositories.ts";
import { Rpts_openReportRead } from "../../storage/main-db/open-report.ts";
import type { Form } from "../../storage/rows/form.ts";
import type { ProcessFlow, ProcessFlowAnswer, ProcessFlowRoute } from "../../storage/rows/process-flow.ts";
import type { UnitInstance } from "../../storage/rows/unit-report.ts";
import type { Activity } from "../../storage/rows/workflow.ts";
import { Form_isValid } from "./forms/form-state.ts";
import { form, question as formQuestion } from "./forms/test-forms.ts";
import { Acti_reopenLeftSteps } from "./left-steps.ts";
import { PF_currentTrail, ReportState } from "./report-state.ts";
import { storeFinishedVisit } from "./send/finish-visit.ts";
import { Acti_startTask } from "./start-task.ts";
import { Acti_changeActivities } from "./steps.ts";
import { openDeviceWithShop, shop, startVisit } from "./test-visit.ts";
import { readyAddUnits, UF_addUnitsToUnitForm } from "./unit-form/added-units.ts";
import { forgetBegunForms, keepBegunForms } from "./unit-form/begun-forms.ts";
import { finishUnitForms } from "./unit-form/finish-units.ts";
import { openUnitForm } from "./unit-form/open-unit-form.ts";
import { changeUnits } from "./unit-form/save-units.ts";
import { Rpts_addUnitsToReport } from "./unit-report/add-units.ts";
import { Rpts_isCompletionMet } from "./unit-report/completion.ts";
import { Rpts_lookBack } from "./unit-report/look-back.ts";
import { PF_replaceUnits } from "./unit-report/process-flow/sections.ts";
import { isAnsweredAt } from "./unit-report/process-flow/trail.ts";
import { Rpts_keepDraft, Rpts_saveWithoutContinue, Rpts_selectAnswer } from "./unit-report/select-answer.ts";
import { flowOf, no, question, select, toEnd, toQuestion, toSection } from "./unit-report/test-report.ts";
import { Rpts_sectionUnits } from "./unit-report/unit-instances.ts";
import { finishStep, leaveStep } from "./unit-report/units/leave-step.ts";
import { Rpts_startProcessFlow } from "./unit-report/units/start-process-flow.ts";
import { Rpts_toggleSimpleUnit } from "./unit-report/units/toggle-simple-unit.ts";
import { Acti_cancelCurrentActivity } from "./visit.ts";
import { ActivityStore } from "./visit-store.ts";

/**
 * Milliseconds, so five minutes for each of the two tests.
 */
const busyMachine = 300_000;

/**
 * Step n has the type at index n - 1, and its flow has the same id n. Steps 2 and 5 are thus the
 * "report" steps, and step 3 the "simple-unit" one.
 */
const types = ["process-flow", "report", "simple-unit", "process-flow", "report"];
/**
 * Step 6, which has no type in the first test. The second test gives the number 6 to its unit
 * form.
 */
const last = types.length + 1;
/**
 * The number of questions in each flow.
 */
const size = 4;

/** Its answers tick the same step as those of the others. */
function randomFlow(random: Random, id: number, ticked: number): ProcessFlow {
  const { below, pick } = random;
  // A flag can also take a tick away: its value is false in about three of ten cases.
  const flag = (step: number) => ({ id: step, value: random.happens(0.7) });
  // Ticking is listed three times to make it the most frequent effect, so that answers in
  // different steps compete for the same tick. Units move to 2 or 5, the steps of type "report".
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
    // Any question from 1 to 4 can come next, an earlier one or the same one included. Such a flow
    // can go round in circles, so whoever answers it has to limit the number of answers.
    const next = 1 + below(size);
    return pick([
      toQuestion(next, effects()),
      toQuestion(next, effects()),
      toSection("Check", next, effects()),
      { ...toEnd, ...effects() },
    ]);
  };
  // The first route applies to the value true, and the one without a condition catches the rest.
  // Question 1 is a yes-no question in every flow, so both of its routes can be taken.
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
  // The flow must be open and contain the question; the answer has to be of the kind that the
  // question's type asks for.
  const { type } = ReportState.processFlow.get()!.questions.find(({ id }) => id === questionId)!;
  if (type === "yes-no") return { type: "boolean", value: happens(0.5) };
  if (type === "numeric") return { type: "number", value: below(9) };
  return { type: "text", value: `note ${below(9)}` };
}

/**
 * Read from the store at each call, since work in one step can tick or lock others.
 */
const steps = () => ActivityStore.get().activity!.activities;
/** Steps change one at a time. */
const finishing = () => Acti_changeActivities(shop, {});
async function backAtList(): Promise<void> {
  // The empty change waits for its turn behind those under way, so their effects are in place
  // before steps are reopened.
  await finishing();
  await Acti_reopenLeftSteps(); // as the list of steps does
}
const open = (step: Activity) => Acti_startTask(step, testBus());

/** Opens one of the steps that are not locked, with the questions about some of its units if it has any. */
async function openAny({ pick, happens }: Random, except?: number): Promise<string | undefined> {
  // Pending changes have to be done first, or a step could be chosen that is just being locked.
  await finishing();
  // The last step has no type and is never opened. `except` leaves out one step more.
  const step = pick(steps().filter(({ id, blocked }) => id !== last && id !== except && !blocked));
  // With every candidate locked there is nothing to pick, and the callers get no type and do no
  // work.
  if (!step) return undefined;
  await open(step);
  const { type } = ReportState.actionType.get()!;
  if (type === "report") {
    // Each unit is selected with a chance of 0.6. It may be none, and then no question is asked.
    const { units } = ReportState.report.get()!;
    select(...units.flatMap(({ unit }) => (happens(0.6) ? unit.id : [])));
    await Rpts_startProcessFlow();
  }
  return type;
}

/**
 * Flows about the location ask as long as a location is set, flows about units as long as units
 * are selected. The loops that give answers end when this turns false.
 */
const isAsking = () =>
  ReportState.processFlowType.get() === "location"
    ? !!ReportState.location.get()
    : ReportState.actionUnits.get().length > 0;

async function lookAtQuestions({ below }: Random): Promise<void> {
  // The index of the newest question. Looking goes back to one between the first and this, then
  // returns here, so that the next answer is given where it would have been without the look.
  const present = PF_currentTrail().length - 1;
  await Rpts_lookBack(below(present + 1));
  await Rpts_lookBack(present);
}

async function look(random: Random): Promise<void> {
  // Nothing is excepted here: looking may open the step that the flows tick, too.
  const type = await openAny(random);
  if (type && type !== "simple-unit" && isAsking()) await lookAtQuestions(random);
  // The arrow would save also a report that nobody has begun: the office then reads that nothing was found.
  const isBegun = !!type && !!(await IDB_taskReportRead(ReportState.actionType.get()!.id));
  if (isBegun && random.happens(0.5)) await leaveStep();
  await backAtList();
}

async function answer(random: Random, ticked: number, looks: Random | undefined): Promise<void> {
  // Passes over the step that the flows tick, so that its tick comes from the effects of answers
  // and not from work done in it.
  const type = await openAny(random, ticked);
  if (type === "simple-unit") {
    const { instanceId } = random.pick(ReportState.report.get()!.units);
    await Rpts_toggleSimpleUnit(instanceId);
  } else {
    // At most three answers, because these flows need not come to an end.
    for (let more = 3; more > 0 && type && isAsking(); more--) {
      if (looks) await lookAtQuestions(looks);
      // Half of the time the answer goes to an earlier question, so changed answers and the
      // undoing of their effects are covered too.
      if (random.happens(0.5)) await Rpts_lookBack(random.below(PF_currentTrail().length));
      // Read after the step back, which can change the question that is current.
      const current = PF_currentTrail().at(-1)!.question;
      await Rpts_selectAnswer(current, randomAnswer(current, random));
    }
  }
  // Steps with a flow about the location are not finished by hand here.
  if (type && type !== "process-flow" && random.happens(0.5)) await finishStep();
  await backAtList();
}

/** Without what is new each time. */
const comparable = (sent: object) =>
  JSON.parse(
    JSON.stringify(sent, (key, value) => (["instance", "timestamp"].includes(key) ? undefined : value)),
  );

/** What becomes of a visit with these answers. */
async function visit(seed: number, looks?: Random) {
  // Everything that shapes the visit is drawn from this generator, and looks draw from their own.
  // If they shared one, each look would shift the later draws, and the two visits to compare would
  // give different answers.
  const random = randomFrom(seed);
  // One step from 1 to 5, the same for all flows of this visit.
  const ticked = 1 + random.below(types.length);
  await Acti_cancelCurrentActivity();
  await IDB_processFlowsWrite(types.map((_, index) => randomFlow(random, index + 1, ticked)));
  // Steps depend on earlier ones alone, so there are no circles: step 4 can need 1, 2 and 3. The
  // last step needs each of the others with a chance of 0.6, the rest with 0.2.
  const needed = (id: number) => Util_range(1, id - 1).filter(() => random.happens(id === last ? 0.6 : 0.2));
  await startVisit([
    ...types.map((type, index) => {
      const id = index + 1;
      // The step with simple units must not start locked, because it is opened right after the
      // start, before any other work.
      const dependencies = type === "simple-unit" ? [] : needed(id);
      return { id, type, dependencies, options: { processFlow: id, defaultAnswer: no } };
    }),
    { id: last, dependencies: needed(last) },
  ]);
  for (const step of steps()) {
    // The first look at units to turn answers for them.
    if (types[step.id - 1] === "simple-unit") await open(step);
  }
  await backAtList();
  for (let answers = 10; answers > 0; answers--) {
    // Without `looks` the condition is undefined and the loop does not run. With it, several looks
    // can follow each other before one answer.
    while (looks?.happens(0.6)) await look(looks);
    await answer(random, ticked, looks);
  }
  await finishing();
  // Emptied first, so that the one report read back below is that of this visit.
  await IDB_clear(IDB_connection(), "reports");
  await storeFinishedVisit(new QuietClientLogger());
  const [report] = await IDB_reportsReadAll();
  const { reportedActionList, answers, status } = report!;
  // Both sides count: the state of the steps on the device and what the report would send.
  return {
    steps: steps().map(({ id, completed, blocked }) => ({ id, completed, blocked })),
    sent: comparable({ reportedActionList, answers, status }),
  };
}

beforeAll(async () => {
  vi.spyOn(console, "log").mockImplementation(() => {}); // it would take most of the time
  await openDeviceWithShop();
  // These two units stay in the database for the second test, which adds 13 and 14 in a list of
  // their own.
  const units = [{ id: 11 }, { id: 12 }];
  await IDB_unitsWrite(units);
  await IDB_unitListsWrite([{ id: 4, name: "Machines", locations: [shop.id], units }]);
});

test(
  "a visit ends as if nobody had looked at its steps and questions in between",
  async () => {
    for (const seed of Util_range(1, 8)) {
      // The seed is the same for both visits; the negative one drives just the looks. For seed 3
      // the looks come from -3.
      const looked = await visit(seed, randomFrom(-seed));
      expect(looked, `seed ${seed}`).toEqual(await visit(seed));
    }
  },
  busyMachine,
);

const [unitForm, end] = [6, 7];
/**
 * Being mandatory, the question tells a complete form from a begun one: `counted("3")` is filled
 * in, `counted("")` is not.
 */
const count = formQuestion(1, "number", { mandatory: true });
const counted = (data: string): Form[] => [form(7, { ...count, data })];

/** Who never says yes comes to its end. */
function endingFlow({ below, pick, happens }: Random, id: number): ProcessFlow {
  // Two of the four effects move units, so that steps often receive units after they have been
  // ticked. Steps 2, 3 and 5 are the ones that work with units.
  const effects = (): Partial<ProcessFlowRoute> =>
    pick([
      {},
      { move: { activity: pick([2, 3, 5]), section: "Broken" } },
      { move: { activity: pick([2, 3, 5]), section: "Broken" } },
      { activity: { complete: [{ id: 1 + below(unitForm), value: happens(0.5) }] } },
    ]);
  // A number beyond the last question means the end of the flow.
  const route = (next: number): ProcessFlowRoute => {
    if (next > size) return { ...toEnd, ...effects() };
    // Flows about the location get no routes to a section.
    const isAboutUnits = types[id - 1] !== "process-flow";
    return isAboutUnits && happens(0.3) ? toSection("Check", next, effects()) : toQuestion(next, effects());
  };
  // A yes can lead to any of the four questions, also back. Otherwise the route goes one or two
  // questions ahead: from 3 it leads to 4 or to 5, and 5 is past the size and ends the flow.
  // Without a yes, four answers are therefore enough, and the loop in `doAll` relies on this.
  const questions = Util_range(1, size).map((number) =>
    question(number, number === 1 ? "yes-no" : pick(["yes-no", "note", "form"]), [
      { ...route(1 + below(size)), type: "equals", value: true },
      route(number + 1 + below(2)),
    ]),
  );
  return { ...flowOf(...questions), id };
}

async function answerCurrent(isYes: boolean, isDraft = false): Promise<unknown> {
  // Answers the newest question, so one must be open. For a yes-no question `isDraft` has no
  // effect.
  const current = PF_currentTrail().at(-1)!.question;
  const { type } = ReportState.processFlow.get()!.questions.find(({ id }) => id === current)!;
  if (type === "yes-no") return Rpts_selectAnswer(current, { type: "boolean", value: isYes });
  if (type === "note") {
    return isDraft
      ? Rpts_keepDraft(current, "Le")
      : Rpts_selectAnswer(current, { type: "text", value: "Left" });
  }
  // As a draft, a yes keeps a complete form and a no keeps one without its mandatory value.
  return isDraft
    ? Rpts_saveWithoutContinue(current, { type: "form", value: counted(isYes ? "1" : "") })
    : Rpts_selectAnswer(current, { type: "form", value: counted("2") });
}

async function fillIn(step: Activity, unit: UnitInstance): Promise<void> {
  const forms = [counted("3")];
  // Starts from the units now in the store, so forms filled in just before for other units are
  // kept.
  await changeUnits(step, PF_replaceUnits(ActivityStore.get().displayUnits, [{ ...unit, forms }]));
  // A form that was begun for this unit would otherwise remain beside the finished one, and
  // `lackingSteps` would count the unit as unfinished.
  await forgetBegunForms(unit.instanceId);
}

/** People add units, begin this and that, and tick what they can. */
async function doSome(step: Activity, random: Random): Promise<void> {
  const { happens, pick, below } = random;
  await open(step);
  if (step.id === unitForm) {
    if (happens(0.5)) {
      await readyAddUnits(5);
      const fetchSmartData = async () => undefined;
      await UF_addUnitsToUnitForm(step, [pick([13, 14])], 5, { fetchSmartData });
      // Leaves at once half of the time, so the added unit is still without a form when the list
      // of steps comes back.
      if (happens(0.5)) return;
    }
    for (const unit of ActivityStore.get().displayUnits) {
      // About eight in ten units get a complete form, and some of the rest one that is merely
      // begun, so this often leaves the step incomplete.
      if (happens(0.8)) await fillIn(step, unit);
      else if (happens(0.3)) {
        await openUnitForm(unit);
        await keepBegunForms(step, unit.instanceId);
      }
    }
    // Tried even when units lack their forms. The result is not looked at here, since a refusal is
    // a fair outcome; `doAll` does check it.
    if (happens(0.7)) await finishUnitForms(step);
    return;
  }
  const type = types[step.id - 1];
  if (type === "report") {
    // The unit may be one that the report already has, as 13 or 14 is picked anew each time.
    if (happens(0.3)) await Rpts_addUnitsToReport([pick([13, 14])], 5);
    select(...ReportState.report.get()!.units.flatMap(({ unit }) => (happens(0.5) ? unit.id : [])));
    await Rpts_startProcessFlow();
  }
  if (type === "simple-unit") await Rpts_toggleSimpleUnit(pick(ReportState.report.get()!.units).instanceId);
  // Gives none to three answers, so flows are often left halfway.
  for (let more = below(4); more > 0 && isAsking(); more--) {
    if (happens(0.3)) await lookAtQuestions(random);
    if (happens(0.3)) await Rpts_lookBack(below(PF_currentTrail().length));
    await answerCurrent(happens(0.5), happens(0.3));
  }
  // Finishes just when the step's completion rule is met, as far as the units have got.
  if (type !== "process-flow" && Rpts_isCompletionMet() && happens(0.8)) await finishStep();
}

/** People do all that the step asks for, and tick it. */
async function doAll(step: Activity): Promise<void> {
  await open(step);
  if (step.id === unitForm) {
    for (const unit of ActivityStore.get().displayUnits) await fillIn(step, unit);
    // An empty list means that no unit kept the step from being finished.
    expect(await finishUnitForms(step)).toEqual([]);
    return;
  }
  // Computed at each call, because answers move units from one section to another.
  const unfinished = () => {
    const { sections, units } = ReportState.report.get()!;
    return sections.flatMap((section) =>
      section.type === "finished" ? [] : Rpts_sectionUnits(section, units),
    );
  };
  const type = types[step.id - 1];
  // Takes the unfinished units of a "report" step one by one until none is left. Steps of other
  // types go through once.
  do {
    if (type === "report") {
      ReportState.actionUnits.set(unfinished().slice(0, 1));
      await Rpts_startProcessFlow();
    }
    // Saying no each time brings every flow from `endingFlow` to its end, so this loop stops.
    while (isAsking()) await answerCurrent(false);
  } while (type === "report" && unfinished().length > 0);
  if (type !== "process-flow") await finishStep();
}

/** The steps that somebody has ticked, and that lack something all the same. */
async function lackingSteps(): Promise<number[]> {
  // Needs an open visit; without a stored report this throws.
  const { workflow, begunForms = {} } = (await Rpts_openReportRead())!;
  const handedOver = await IDB_routedUnitsReadAll();
  const lacks = async ({ id }: Activity): Promise<boolean> => {
    // A ticked step without a stored result lacks nothing by this measure: it falls through to the
    // false below.
    const result = (await IDB_taskReportRead(id))?.report;
    // Each unit needs a valid form, and none may still have a begun one.
    if (result?.type === "unit-form") {
      return result.displayUnits.some(
        ({ instanceId, forms: [group] }) => !group || !Form_isValid(group) || instanceId in begunForms,
      );
    }
    // The last question of the trail must have its answer, and the forms given along the way must
    // be valid.
    if (result?.type === "location-issue") {
      return (
        !isAnsweredAt(result.processFlow, result.processFlow.length - 1) || !result.forms.every(Form_isValid)
      );
    }
    if (result?.type !== "report") return false;
    const { units, sections } = result;
    // Units that other steps have handed over to this one. Each has to be among its own units, or
    // it got lost on the way.
    const due = handedOver.flatMap((row) => (row.destinationActivity === id ? row.section : []));
    // Counts for step 2 alone, the one that the test sets up with "allFixed". The other "report"
    // step may be ticked with units left in open sections.
    const isLeft = sections.some(
      (section) => section.type !== "finished" && Rpts_sectionUnits(section, units).length > 0,
    );
    return (
      (id === 2 && isLeft) ||
      due.some((section) => section.units.some((one) => !units.some(({ unit }) => unit.id === one.id)))
    );
  };
  // Goes by `finished`, whereas the choice of what is still to do goes by `completed`.
  const ticked = workflow.activities.filter(({ finished }) => finished);
  const found = await Promise.all(ticked.map(async (step) => ((await lacks(step)) ? [step.id] : [])));
  return found.flat();
}

test(
  "whatever people do in a visit, no step is ever stuck, and none that they have ticked lacks anything",
  async () => {
    // Units 13 and 14 are in a list of their own that allows adding, so `doSome` can bring them
    // into a visit that starts without them.
    const others = [{ id: 13 }, { id: 14 }];
    await IDB_unitsWrite(others);
    const list = { id: 5, name: "Others", locations: [shop.id], units: others, data: { addUnits: true } };
    await IDB_unitListsWrite([list]);
    // The type "count" is what the unit form step asks for in its options.
    await IDB_formsWrite([{ ...form(7, count), type: "count" }]);
    for (const seed of Util_range(1, 10)) {
      const random = randomFrom(seed);
      const needed = (id: number) => Util_range(1, id - 1).filter(() => random.happens(0.3));
      await Acti_cancelCurrentActivity();
      await IDB_processFlowsWrite(types.map((_, index) => endingFlow(random, index + 1)));
      await startVisit([
        ...types.map((type, index) => {
          const id = index + 1;
          const completion = { type: id === 2 ? "allFixed" : undefined };
          return {
            id,
            type,
            dependencies: needed(id),
            options: { processFlow: id, defaultAnswer: no, completion },
          };
        }),
        { id: unitForm, type: "unit-form", dependencies: needed(unitForm), options: { formType: "count" } },
        { id: end, dependencies: Util_range(1, unitForm) },
      ]);
      // Checked after each single piece of work, so a failure shows up right after the work that
      // caused it.
      const goBack = async () => {
        await backAtList();
        expect(await lackingSteps(), `seed ${seed}`).toEqual([]);
      };
      const isToDo = ({ id, completed, blocked }: Activity) => id !== end && !completed && !blocked;
      // The second round starts from a visit in which everything has been done, and twice as many
      // random turns then upset it. It must be possible to complete it once more.
      for (const turns of [4, 8]) {
        for (let more = turns; more > 0; more--) {
          await doSome(random.pick(steps().filter(({ id, blocked }) => id !== end && !blocked)), random);
          await goBack();
        }
        // Searches anew after each step, because doing one can unlock others or take back their
        // ticks. A step that never got its tick would keep this loop going until the time limit.
        for (let step = steps().find(isToDo); step; step = steps().find(isToDo)) {
          await doAll(step);
          await goBack();
        }
        // The end depends on steps 1 to 6, so a locked end here means that one of them is stuck.
        expect(
          steps().find(({ id }) => id === end),
          `seed ${seed}`,
        ).toMatchObject({ blocked: false });
      }
    }
  },
  busyMachine,
);
