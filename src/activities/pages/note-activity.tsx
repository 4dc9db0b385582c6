/*
 * Builds the note page of a visit with `pageToCome`, which uses `header` and leaves `actionType`
 * unread.
 */
import type { ReactNode } from "react";
import { notBuilt } from "../../base/not-built.ts";
import type { ActionType } from "../../storage/rows/workflow.ts";
import { pageToCome } from "./page-to-come.tsx";

type Props = { header: ReactNode; actionType: ActionType };

/** A note about the location. */
export const Acti_NoteActivity = pageToCome<Props>(notBuilt("Acti_NoteActivity"));
