import type { FlowSection } from "../../engine/model.ts";
import type { AsSent } from "./as-sent.ts";

/** One step of a visit, with the state it has while the visit is open. */
export type Activity = {
  id: number;
  position: number;
  dependencies: number[];
  checked?: boolean;
  completed?: boolean;
  /** Whether a person has finished it. False since another answer has opened it again. */
  finished?: boolean;
  /** Whether it was done by a person when it was opened again. */
  wasFinished?: boolean;
  blocked?: boolean;
  selected?: boolean;
  note?: string;
  form?: any;
  /** Whether it was left with answers with which nobody could finish it. */
  isIncomplete?: boolean;
  progress?: { count: number; total: number };
} & AsSent;

/** A workflow is either a flow or a list of visit steps. */
export type Workflow = {
  id: number;
  name: string;
  type: "guide" | "task" | "training" | "action";
  isDeleted?: boolean;
  adHoc?: boolean;
  numberOfVersions?: number;
  flow?: FlowSection;
  activities?: Activity[];
} & AsSent;

/** One without a flow: it leads through a visit. */
export type ActivityWorkflow = Workflow & { activities: Activity[] };

/** The definition of one visit step. */
export type ActionType = {
  id: number;
  name: string;
  type: string;
  display?: { color?: string; logo?: string };
  options?: AsSent;
  flow?: FlowSection;
} & AsSent;
