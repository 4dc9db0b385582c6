/*
 * Builds the page of a visit's steps with `pageToCome`, which uses `header` and leaves `workflow`
 * and `actionTypes` unread.
 */
import type { ReactNode } from "react";
import { notBuilt } from "../../base/not-built.ts";
import type { ActionType, ActivityWorkflow } from "../../storage/rows/workflow.ts";
import { pageToCome } from "./page-to-come.tsx";

type Props = { header: ReactNode; workflow: ActivityWorkflow; actionTypes: readonly ActionType[] };

/** The steps of the visit. */
export const Acti_SelectAction = pageToCome<Props>(notBuilt("Acti_SelectAction"));
