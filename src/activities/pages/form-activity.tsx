import type { ReactNode } from "react";
import { notBuilt } from "../../base/not-built.ts";
import type { ActionType } from "../../storage/rows/workflow.ts";
import { pageToCome } from "./page-to-come.tsx";

type Props = { header: ReactNode; actionType: ActionType };

/** The forms that a step has for the location. */
export const Acti_FormActivity = pageToCome<Props>(notBuilt("Acti_FormActivity"));
