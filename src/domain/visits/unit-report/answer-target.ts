/*
 * Carries the effects of one answer over to its subject, either the visited location or a group of
 * units. The shared methods describe a change to the record's fields and hand it to change(),
 * where each subclass decides how the record is updated. Effects beyond the record, such as step
 * activity and report status, go to functions that the constructor can replace. Each change builds
 * on those before it, so getData() gives the outcome of the calls made so far and belongs at the
 * end.
 */
import { Logg_trackEvent } from "../../../base/log/analytics.ts";
import { IDB_taskReportRead } from "../../../storage/legacy-db/repositories.ts";
import type { Form } from "../../../storage/rows/form.ts";
import type { ProcessFlowRoute, ProcessFlowStep } from "../../../storage/rows/process-flow.ts";
import type { InfoPill, ReportedIssue, UnitInstance } from "../../../storage/rows/unit-report.ts";
import type { ActionType } from "../../../storage/rows/workflow.ts";
import { Rpts_reportStatusForLocation, Rpts_reportStatusForUnits } from "../report-statuses.ts";
import { Unit_routeUnits } from "../routed-units.ts";
import { Acti_changeActivities, Acti_reopenFinishedStep, type AnswerPlace } from "../steps.ts";
import { PF_fillInfoPills } from "./process-flow/info-pills.ts";
import {
  type FixAssignment,
  PF_addFixes,
  PF_addFixPhotos,
  PF_addIssuePhotos,
  PF_addIssues,
  PF_removeIssues,
  PF_setIssueNote,
} from "./process-flow/reported-issues.ts";
import type { GivenAnswer } from "./process-flow/routes.ts";
import { PF_setLastAnswer } from "./process-flow/trail.ts";
import type { ReportLocation } from "./report-location.ts";

type Step = Pick<ActionType, "id">;
type StepsChange = NonNullable<ProcessFlowRoute["activity"]>;
type Move = NonNullable<ProcessFlowRoute["move"]>;

/** What units and locations have in common. */
type Answered = { processFlow: ProcessFlowStep[]; reportedIssues: ReportedIssue[]; forms: Form[][] };

/** What an answer is about, with everything that an answer can do to it. */
export abstract class PF_AnswerTarget<Data> {
  /**
   * The callback gets the current record and returns just the fields to replace; fields it leaves
   * out stay. For units it runs once per unit, so each result has to come from the subject it is
   * given and not from a shared one.
   */
  protected abstract change(changed: (subject: Answered) => Partial<Answered>): void;
  abstract addInfoPills(pills: readonly InfoPill[], value: unknown): void;
  abstract moveUnitsBetweenActivities(move: Move): Promise<void>;
  abstract updateActivityStatus(change: StepsChange): Promise<void>;
  abstract updateReportStatus(statusId: number): Promise<void>;
  abstract getData(): Data;

  setAnswer(answer: GivenAnswer): void {
    this.change(({ processFlow }) => ({ processFlow: PF_setLastAnswer(processFlow, answer) }));
  }

  /**
   * The same ids and value go to each subject, but they are merged into that subject's own issues.
   * Without a value, the issues are added with one of type "null".
   */
  addIssues(ids: readonly number[], value: Parameters<typeof PF_addIssues>[2] = { type: "null" }): void {
    this.#changeIssues((issues) => PF_addIssues(issues, ids, value));
  }

  removeIssues(ids: readonly number[]): void {
    this.#changeIssues((issues) => PF_removeIssues(issues, ids));
  }

  addFixes(assignments: readonly FixAssignment[]): void {
    this.#changeIssues((issues) => PF_addFixes(issues, assignments));
  }

  addIssuePhotos(fileIds: readonly number[]): void {
    this.#changeIssues((issues) => PF_addIssuePhotos(issues, fileIds));
  }

  addFixPhotos(fileIds: readonly number[]): void {
    this.#changeIssues((issues) => PF_addFixPhotos(issues, fileIds));
  }

  addNote(note: string): void {
    this.#changeIssues((issues) => PF_setIssueNote(issues, note));
  }

  /**
   * The forms of one answer are kept together as one group: two groups and an answer with three
   * forms make three groups, not five. An empty answer still adds an empty group.
   */
  addForms(added: Form[]): void {
    this.change(({ forms }) => ({ forms: [...forms, added] }));
  }

  /**
   * All changes to issues pass through here, so the functions that work on them need to know just
   * a list of issues, not whether it belongs to a unit or the location.
   */
  #changeIssues(change: (issues: ReportedIssue[]) => ReportedIssue[]): void {
    this.change(({ reportedIssues }) => ({ reportedIssues: change(reportedIssues) }));
  }
}

const locationDeps = {
  updateActivityStatus: PF_updateActivityStatus,
  addReportStatus: Rpts_reportStatusForLocation,
};

/**
 * Defaults for what reaches beyond the unit records. The constructor lays the given functions over
 * them one by one, so a caller may replace one and keep the others.
 */
const unitsDeps = {
  updateActivityStatus: PF_updateActivityStatus,
  moveUnitsBetweenActivities: PF_moveUnitsBetweenActivities,
  addReportStatus: Rpts_reportStatusForUnits,
};

/** The visited location. Its record is changed in place. */
export class PF_LocationTarget extends PF_AnswerTarget<ReportLocation> {
  readonly #location: ReportLocation;
  readonly #step: Step;
  readonly #deps: typeof locationDeps;

  constructor(location: ReportLocation, step: Step, deps: Partial<typeof locationDeps> = {}) {
    super();
    this.#location = location;
    this.#step = step;
    this.#deps = { ...locationDeps, ...deps };
  }

  /**
   * Writes into the very object that the constructor was given. A caller that still needs the
   * earlier state must pass a copy, as applyToLocation does; a shallow one is enough as long as
   * the changes put new lists in place of the old.
   */
  protected change(changed: (subject: Answered) => Partial<Answered>): void {
    Object.assign(this.#location, changed(this.#location));
  }

  addInfoPills(): void {} // a location has no tile to show them on

  async moveUnitsBetweenActivities(): Promise<void> {}

  /**
   * The position is worked out when this is called, from the trail as it is by then: a trail of
   * three steps gives position 2.
   */
  updateActivityStatus(change: StepsChange): Promise<void> {
    return this.#deps.updateActivityStatus(this.#location, change, answerIn(this.#step, this.#location));
  }

  updateReportStatus(statusId: number): Promise<void> {
    return this.#deps.addReportStatus(this.#step.id, statusId);
  }

  getData(): ReportLocation {
    return this.#location;
  }
}

/** Units that are answered for together. The given records stay as they are: new ones take their place. */
export class PF_UnitsTarget extends PF_AnswerTarget<UnitInstance[]> {
  #units: UnitInstance[];
  readonly #step: Step;
  readonly #deps: typeof unitsDeps;

  /**
   * Copies the list but not the units in it. That suffices, because change() replaces units and
   * does not write to them.
   */
  constructor(units: readonly UnitInstance[], step: Step, deps: Partial<typeof unitsDeps> = {}) {
    super();
    this.#units = [...units];
    this.#step = step;
    this.#deps = { ...unitsDeps, ...deps };
  }

  /**
   * Later calls see the results of earlier ones, because the list itself is replaced. A unit
   * object taken from getData() before a change is therefore stale after it.
   */
  protected change(changed: (subject: UnitInstance) => Partial<UnitInstance>): void {
    this.#units = this.#units.map((unit) => ({ ...unit, ...changed(unit) }));
  }

  /**
   * The pills are filled in with the answer's value and put behind those that the unit already
   * has, so calling this twice shows them twice.
   */
  addInfoPills(pills: readonly InfoPill[], value: unknown): void {
    this.change(({ infoPills }) => ({ infoPills: [...infoPills, ...PF_fillInfoPills(pills, value)] }));
  }

  moveUnitsBetweenActivities(move: Move): Promise<void> {
    return this.#deps.moveUnitsBetweenActivities(this.#units, move, this.#step.id);
  }

  updateActivityStatus(change: StepsChange): Promise<void> {
    // The first unit's trail gives the position for the whole group, so units answered together
    // must stand at the same place in the flow. Without units the position is 0.
    return this.#deps.updateActivityStatus(this.#units, change, answerIn(this.#step, this.#units[0]));
  }

  updateReportStatus(statusId: number): Promise<void> {
    // The status goes to instances, whereas a move goes by the id of the unit itself. The two ids
    // must not be swapped.
    const ids = this.#units.map(({ instanceId }) => instanceId);
    return this.#deps.addReportStatus(this.#step.id, ids, statusId);
  }

  getData(): UnitInstance[] {
    return this.#units;
  }
}

/** The answer that is being given is the last one. */
const answerIn = ({ id }: Step, subject: Pick<Answered, "processFlow"> | undefined): AnswerPlace => ({
  step: id,
  position: (subject?.processFlow.length ?? 1) - 1,
});

/**
 * Hands the units on from the step being answered to the one named by the move. Two instances of
 * the same unit pass the same id twice.
 */
async function PF_moveUnitsBetweenActivities(
  units: readonly UnitInstance[],
  { activity, section }: Move,
  stepId: number,
): Promise<void> {
  Logg_trackEvent("Start", { label: "report.moveUnitsBetweenActivities" });
  const ids = units.map(({ unit }) => unit.id);
  // The receiving step is dealt with before the units are routed to it; if this fails, no routing
  // takes place. The check is handed over as a function, so the saved report is read when it is
  // called.
  await Acti_reopenFinishedStep(activity, () => lacksUnits(activity, ids));
  await Unit_routeUnits(ids, stepId, activity, section);
}

/** Answers hand over anew whenever a later one is corrected: units that a step has reported on stay as they are. */
async function lacksUnits(stepId: number, unitIds: readonly number[]): Promise<boolean> {
  // A step with no saved report, or with a saved record of another type, counts as lacking
  // nothing.
  const saved = (await IDB_taskReportRead(stepId))?.report;
  if (saved?.type !== "report") return false;
  const present = new Set(saved.units.map(({ unit }) => unit.id));
  // One missing unit is enough: with 4 and 5 handed over and just 4 in the saved report, the
  // result is true. An empty list gives false.
  return unitIds.some((id) => !present.has(id));
}

function PF_updateActivityStatus(
  target: ReportLocation | readonly UnitInstance[],
  change: StepsChange,
  answer: AnswerPlace,
): Promise<void> {
  Logg_trackEvent("Start", { label: "report.updateActivityStatus" });
  return Acti_changeActivities(target, change, answer);
}
