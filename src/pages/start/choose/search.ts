import { createSearch } from "../../../shared/search-by-name.ts";
import type { StartChoices } from "../start-choices.ts";

type Procedures = StartChoices["procedures"];

/** Finds procedures by their own name, and by those of their workflows. */
export function WF_ProcedureSearcher(procedures: Procedures) {
  const findProcedures = createSearch(procedures, ["name"]);
  const findWorkflows = new Map(procedures.map((one) => [one, createSearch(one.workflows, ["name"])]));
  return {
    /** A procedure whose name matches comes whole, another one with those of its workflows that match. */
    search(text: string): Procedures {
      if (text === "") return procedures;
      const matching = new Set(findProcedures(text));
      return procedures.flatMap((procedure) => {
        if (matching.has(procedure)) return [procedure];
        const workflows = findWorkflows.get(procedure)!(text);
        return workflows.length > 0 ? [{ ...procedure, workflows: [...workflows] }] : [];
      });
    },
  };
}

/** Narrows down everything that the person may choose from. */
export function searchChoices({ openWorkflow, procedures, recentlyUsedWorkflows }: StartChoices) {
  const searcher = WF_ProcedureSearcher(procedures);
  const findOpen = createSearch(openWorkflow ? [openWorkflow] : [], ["procedureName", "workflowName"]);
  const findRecent = createSearch(recentlyUsedWorkflows, ["procedureName", "workflowName"]);
  return (text: string): StartChoices => ({
    openWorkflow: findOpen(text)[0] ?? null,
    procedures: searcher.search(text),
    recentlyUsedWorkflows: [...findRecent(text)],
  });
}
