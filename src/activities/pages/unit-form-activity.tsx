import type { ReactNode } from "react";
import { notBuilt } from "../../base/not-built.ts";
import type { UnitFormMode } from "../../router/routes/activity.ts";
import type { ActionType } from "../../storage/rows/workflow.ts";
import { pageToCome } from "./page-to-come.tsx";

type Props = {
  header: ReactNode;
  actionType: ActionType;
  /** None on an address that is not of these pages. */
  subpage: UnitFormMode | null;
  /** The units on offer are of this type, and below these units. */
  unitTypeId: number | null;
  parentIds: readonly number[];
};

/** The forms that a step has for each unit. What they show is in the visit's store. */
export const UF_UnitFormActivity = pageToCome<Props>(notBuilt("UF_UnitFormActivity"));
