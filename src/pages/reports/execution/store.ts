import type { GuardDeps } from "../../../app-core/error/try-render.tsx";
import {
  type PromiseController,
  type PromiseState,
  PromiseState_cancelAll,
  PromiseState_controller,
  PromiseState_notTriggered,
} from "../../../app-core/ui/promise-state.tsx";
import type { UserProfile } from "../../../base/store/session-records.ts";
import type { ExecutionPageReport } from "../../../domain/reports/shown-report.ts";
import type { FlowAnswer } from "../../../engine/answer-model.ts";
import type { FileMeta } from "../../../storage/rows/file-meta.ts";
import type { Unit } from "../../../storage/rows/unit.ts";
import type { UploadRecord } from "../../../storage/rows/upload.ts";
import type { Workflow } from "../../../storage/rows/workflow.ts";

/** What the page loads. */
type Loaded = {
  report: ExecutionPageReport | null;
  /** Every answer of the report, and those that are still being written. */
  answers: FlowAnswer[];
  filesMetaData: ReadonlyMap<string, FileMeta>;
  uploads: UploadRecord[];
  subject: Unit | null;
  /** The workflows of the flow's sub-task elements. */
  workflows: Workflow[];
  userProfiles: UserProfile[];
  allUnits: Unit[];
  /** The work of the last tap on Done. */
  done: unknown;
};

const keys = [
  ...(["report", "answers", "filesMetaData", "uploads", "subject"] as const),
  ...(["workflows", "userProfiles", "allUnits", "done"] as const),
] satisfies (keyof Loaded)[];

/** Something to bring into view as soon as it is drawn. `takeFocus` brings keyboard and screen reader there, too. */
export type Target = { elementId: string; smooth?: boolean; takeFocus?: boolean } | { scrollTop: number };

export type ExecutionState = { [Key in keyof Loaded]: PromiseState<Loaded[Key]> } & {
  /** Whether elements say what is wrong with their answers: from the first Done that found something missing. */
  showValidation: boolean;
  target: Target | null;
};

/** Everything that a report's page knows. It outlives the page: what was typed last is written after it is left. */
export class ExecutionStore {
  #state: ExecutionState;
  readonly #listeners = new Set<() => void>();
  readonly loads: { [Key in keyof Loaded]: PromiseController<Loaded[Key]> };

  constructor(getDeps: () => GuardDeps) {
    const notTriggered = Object.fromEntries(keys.map((key) => [key, PromiseState_notTriggered]));
    this.#state = { ...notTriggered, showValidation: false, target: null } as ExecutionState;
    const controller = (key: keyof Loaded) =>
      PromiseState_controller<any>(getDeps, {
        get: () => this.#state[key],
        set: async (value) => this.change({ [key]: value }),
      });
    this.loads = Object.fromEntries(keys.map((key) => [key, controller(key)])) as typeof this.loads;
  }

  getState = (): ExecutionState => this.#state;

  subscribe = (listener: () => void): (() => void) => {
    this.#listeners.add(listener);
    return () => this.#listeners.delete(listener);
  };

  change(changes: Partial<ExecutionState>): void {
    this.#state = { ...this.#state, ...changes };
    for (const listener of this.#listeners) listener();
  }

  cancelLoads(): void {
    PromiseState_cancelAll(this.loads);
  }
}
