import { eachMinute } from "../../../app-core/each-minute.ts";
import { afterPress } from "../../../app-core/ui/after-press.ts";
import { AppCore_waitForIdle } from "../../../app-core/ui/waits.ts";
import type { Bus } from "../../../base/bus.ts";
import { simpleError } from "../../../base/log/crash-report.ts";
import { createLogger } from "../../../base/log/create-logger.ts";
import type { Logger } from "../../../base/log/logger.ts";
import { dataSubscribe, dataUnsubscribe } from "../../../base/store/data-store.ts";
import { DS_getData } from "../../../base/store/get-data.ts";
import { Flow_getOpenReports } from "../../../domain/reports/open-reports.ts";
import type { FullFlowReport } from "../../../domain/reports/report-records.ts";
import { type ReportUpdate, ReportUpdateBus } from "../../../domain/reports/report-updates.ts";
import { Todo_fetchTodoBuckets, type TodoBuckets } from "../../../domain/todo/buckets.ts";
import { type DoneReportView, Todo_fetchDoneReports } from "../../../domain/todo/done-list.ts";
import type { ScheduledInstanceView } from "../../../domain/todo/scheduled-instances.ts";
import { Todo_queueSync } from "../../../domain/todo/sync.ts";
import { DB_lookup } from "../../../storage/main-db/lookup.ts";
import { Rpts_openReportRead } from "../../../storage/main-db/open-report.ts";
import type { OpenReport } from "../../../storage/rows/open-report.ts";
import { keepLists } from "./last-lists.ts";

export type Lists = {
  inProgress: { visit: OpenReport | undefined; reports: FullFlowReport[] };
  due: TodoBuckets;
  done: DoneReportView[];
};

export type Tab = "todo" | "done";

type Name = keyof Lists;

const collaborators = {
  readTab: () => DB_lookup("todoPageTab").get(),
  inProgress: async (logger: Logger): Promise<Lists["inProgress"]> => {
    const [visit, reports] = await Promise.all([Rpts_openReportRead(), Flow_getOpenReports(logger)]);
    return { visit, reports };
  },
  due: fetchPossibleWork,
  done: Todo_fetchDoneReports,
  queueSync: Todo_queueSync,
};

/** Leaves out the work whose workflow is not on the device: it can neither be shown nor started. */
async function fetchPossibleWork(logger: Logger): Promise<TodoBuckets> {
  const { overdue, available, upcoming } = await Todo_fetchTodoBuckets(logger);
  const isPossible = ({ workflowIsMissing }: ScheduledInstanceView) => !workflowIsMissing;
  return {
    overdue: overdue.filter(isPossible),
    available: available.filter(isPossible),
    upcoming: upcoming.filter(isPossible),
  };
}

type Follower = {
  bus: Bus;
  /** Called with the tab that the person chose last, before the lists are read. */
  begin: (tab: Tab) => void;
  show: (lists: Partial<Lists>) => void;
  /** Called when the lists cannot be read at first: the page then has nothing to show. */
  fail: (error: unknown) => void;
};

/**
 * Gives the lists as they are on the device, at once, and again after each to-do sync and whenever a report opens or
 * ends; what is due also each minute. Returns the function that ends this.
 */
export function followLists(
  { bus, begin, show, fail }: Follower,
  deps: Partial<typeof collaborators> = {},
): () => void {
  const use = { ...collaborators, ...deps };
  const shownRun = { inProgress: 0, due: 0, done: 0 };
  let runs = 0;
  let isEnded = false;

  /** Shows those lists together. Of two readings of a list the later one counts. */
  const read = async (logger: Logger, names: Name[]) => {
    if (isEnded) return;
    const run = ++runs;
    const keep = keepLists();
    const lists = await Promise.all(names.map(async (name) => [name, await use[name](logger)] as const));
    const newer = lists.filter(([name]) => shownRun[name] < run);
    for (const [name] of newer) shownRun[name] = run;
    const read: Partial<Lists> = Object.fromEntries(newer);
    keep(read);
    afterPress(() => isEnded || show(read));
  };
  const readInTurn = async (logger: Logger, groups: Name[][]) => {
    logger.log("fetching todo items");
    for (const names of groups) {
      await read(logger, names);
      await AppCore_waitForIdle(); // what was read is drawn first
    }
    logger.log("done");
  };
  /** When it fails, what is shown stays. */
  const refresh = (logGroup: string, names: Name[]) => {
    const logger = createLogger(logGroup);
    readInTurn(logger, [names, ["done"]]).catch((error) => logger.error(error));
  };

  let { todoSyncTime } = DS_getData();
  const onDataStoreChange = () => {
    if (DS_getData().todoSyncTime === todoSyncTime) return;
    todoSyncTime = DS_getData().todoSyncTime;
    refresh("ToDoPage.onDataStoreChange", ["due"]);
  };
  const onFlowReportUpdate = ({ type }: ReportUpdate) => {
    if (type === "OpenStateChangeUpdate") refresh("ToDoPage.onFlowReportUpdate", ["inProgress", "due"]);
  };
  /** Runs each minute: the time of some work may have come. */
  const readDue = () => {
    const logger = createLogger("ToDoPage.readDue");
    read(logger, ["due"]).catch((error) => logger.error(error));
  };
  const endReadingDue = eachMinute(readDue);
  dataSubscribe(onDataStoreChange);
  ReportUpdateBus.subscribe(onFlowReportUpdate);

  const logger = createLogger("ToDoPage.componentDidMount");
  const load = async () => {
    const tab = (await use.readTab()) ?? "todo";
    begin(tab);
    const groups: Name[][] = [["inProgress", "due"], ["done"]];
    await readInTurn(logger, tab === "done" ? groups.reverse() : groups);
  };
  load().catch((error) => fail(logger.error(error)));
  use.queueSync("Todo page loaded", bus).catch(() => logger.warn("the to-do sync failed"));

  return () => {
    isEnded = true;
    endReadingDue();
    dataUnsubscribe(onDataStoreChange);
    ReportUpdateBus.unsubscribe(onFlowReportUpdate, simpleError);
  };
}
