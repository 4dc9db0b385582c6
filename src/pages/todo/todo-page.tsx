/*
 * Shows open work and finished work on two tabs. One subscription, started when the page mounts,
 * delivers the lists piece by piece; they are merged into local state, and both the tab's content
 * and the count in the header are worked out from that state on each render. Until something
 * arrives, the page starts from what was last shown.
 */
import { type ReactNode, useContext, useEffect, useState } from "react";
import { RootContext } from "../../app-core/base-component.tsx";
import { Base_commonDeps } from "../../app-core/common-deps.ts";
import { AppCore__error__RenderErrorMessage } from "../../app-core/error/render-error-message.tsx";
import { AppCore__page__Page } from "../../app-core/page/page.tsx";
import { AppCore__ui__Pulse } from "../../app-core/ui/pulse.tsx";
import { simpleError } from "../../base/log/crash-report.ts";
import { Todo_queueSync } from "../../domain/todo/sync.ts";
import { Rout_setTodoReturn } from "../../router/tab-returns.ts";
import { DB_lookup } from "../../storage/main-db/lookup.ts";
import { AppCore__page__BottomBar } from "../frame/bottom-bar.tsx";
import { DoneTab } from "./page/done-tab.tsx";
import { Header } from "./page/header.tsx";
import { keepTab, lastShown } from "./page/last-lists.ts";
import { followLists, type Lists, type Tab } from "./page/lists.ts";
import { TodoTab } from "./page/todo-tab.tsx";
import "./todo-page.css";

const storedTab = DB_lookup("todoPageTab");

/** The work that is to be done, and the work that was done. */
export function Todo_ToDoPage() {
  const deps = Base_commonDeps();
  const { operations } = useContext(RootContext);
  const [first, setFirst] = useState(lastShown().tab);
  const [chosen, setChosen] = useState<Tab>();
  // A tab the user has pressed wins over the starting tab, so a start that comes late through
  // setFirst cannot move them away from it.
  const tab = chosen ?? first;
  const { lists, hasFailed } = useLists(setFirst);

  // Without a dependency list this runs after each render, so the remembered tab follows both
  // sources.
  useEffect(() => {
    if (tab) keepTab(tab);
  });
  // The tab changes without waiting for the write; if storing it fails, the error goes to
  // simpleError and the choice still holds on screen.
  const changeTab = (to: Tab) => {
    storedTab.set(to).catch(simpleError);
    setChosen(to);
    Todo_queueSync("Todo page tab changed", operations.getBus()).catch(() => {}); // the bus reports it
  };
  return (
    <AppCore__page__Page
      deps={deps}
      header={<Header deps={deps} tab={tab} toDoCount={countWork(lists)} onTabChange={changeTab} />}
      footer={AppCore__page__BottomBar("todo")}
    >
      {tabContent()}
    </AppCore__page__Page>
  );

  // Lists are looked at before the failure, so a tab that has its lists stays readable after an
  // error. The to-do tab needs both inProgress and due; with one of them it still shows the pulse.
  function tabContent(): ReactNode {
    const { inProgress, due, done } = lists;
    if (tab === "todo" && inProgress && due) return <TodoTab {...{ deps, inProgress, due }} />;
    if (tab === "done" && done) return <DoneTab deps={deps} done={done} />;
    if (hasFailed) return <AppCore__error__RenderErrorMessage {...deps} />;
    return tab && <AppCore__ui__Pulse />;
  }
}

/** The lists as they are on the device. The tab to begin with is known before them. */
function useLists(begin: (tab: Tab) => void): { lists: Partial<Lists>; hasFailed: boolean } {
  const { operations } = useContext(RootContext);
  const [lists, setLists] = useState(lastShown().lists);
  const [hasFailed, setHasFailed] = useState(false);
  // biome-ignore lint/correctness/useExhaustiveDependencies: once
  useEffect(() => {
    DB_lookup("homePage").set("todo").catch(simpleError);
    Rout_setTodoReturn(null);
    return followLists({
      bus: operations.getBus(),
      begin,
      // Merging keeps the lists that a message leaves out: one with just done does not clear due.
      show: (changed) => setLists((last) => ({ ...last, ...changed })),
      fail: () => setHasFailed(true),
    });
  }, []);
  return { lists, hasFailed };
}

/** How much work there is to do now; 0 until that is known. */
function countWork({ inProgress, due }: Partial<Lists>): number {
  if (!inProgress || !due) return 0;
  // A visit counts as one. With a visit, 2 reports, 1 overdue and 3 available the result is 1 + 2
  // + 1 + 3 = 7.
  return (inProgress.visit ? 1 : 0) + inProgress.reports.length + due.overdue.length + due.available.length;
}
