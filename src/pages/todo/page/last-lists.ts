import { DB_onWrite } from "../../../storage/main-db/on-write.ts";
import { holdSession, type SyncSession } from "../../../sync/session.ts";
import type { Lists, Tab } from "./lists.ts";

let last: { lists: Partial<Lists>; tab?: Tab; session: SyncSession } | undefined;
let writes = 0;

DB_onWrite(["openReports", "flowReports", "flowAnswers", "scheduledInstances", "doneReports"], () => {
  writes += 1;
  last = undefined;
});

/** What the page showed last, for people who come back to it. Nothing is left once any of it has changed. */
export function lastShown(): { lists: Partial<Lists>; tab?: Tab } {
  return last?.session.isCurrent() ? last : { lists: {} };
}

export function keepTab(tab: Tab): void {
  if (last) last = { ...last, tab };
}

/** Call this before the lists are read, and the function that it gives afterwards, with the lists. */
export function keepLists(): (read: Partial<Lists>) => void {
  const before = writes;
  const session = holdSession();
  return (read) => {
    if (writes !== before) return;
    const { lists, tab } = lastShown();
    last = { lists: { ...lists, ...read }, tab, session };
  };
}
