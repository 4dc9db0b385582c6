import { notBuilt } from "../not-built.ts";

/** Gives the text that a started report receives as its previous report. */
export type StartContext = () => string | null | undefined | Promise<string | null | undefined>;

export async function WF_openWorkflowDialog(_startContext?: StartContext): Promise<void> {
  notBuilt("WF_openWorkflowDialog")();
}
