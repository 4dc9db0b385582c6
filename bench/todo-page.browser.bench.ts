/*
 * Measures how long the to-do page takes to show its first row, with 20 scheduled instances and 50
 * done reports and with a hundred times as many of both. Each round fills the two tables, opens
 * the page once without counting it and then once for the measurement. The page gets its data from
 * the local storage, as tasks for the server are refused. The large amount may take at most 3
 * times as long as the small one.
 */
import { createElement } from "react";
import { flushSync } from "react-dom";
import { createRoot } from "react-dom/client";
import { test, vi } from "vitest";
import { cdp } from "vitest/browser";
import { RootContext } from "../src/app-core/base-component.tsx";
import { dataSubscribe, dataUnsubscribe } from "../src/base/store/data-store.ts";
import { DS_getData } from "../src/base/store/get-data.ts";
import { openDeviceWithRound, round } from "../src/domain/reports/test-reports.ts";
import { Todo_ToDoPage } from "../src/pages/todo/todo-page.tsx";
import { Shared_registerElements } from "../src/shared/register.ts";
import { DB_lookup } from "../src/storage/main-db/lookup.ts";
import { doneReports, scheduledInstances, userProfiles } from "../src/storage/main-db/main-db.ts";
import type { DoneReport } from "../src/storage/rows/done-report.ts";
import type { ScheduledInstance } from "../src/storage/rows/scheduled-instance.ts";
import { median, reportRatio, timed } from "./measure.ts";

const rounds = 7;
const hour = 3_600_000;
/**
 * Shared by all rows: instance 0 began an hour ago and is due in one hour, instance 19 in twenty.
 */
const now = Date.now();

/** Work that can be done now, so that each piece has its row. */
const due = (id: number): ScheduledInstance => ({
  ...{ id: `instance-${id}`, schedule: id, workflow: round.id, procedure: 5, subjectUnitId: -1 },
  ...{ startDate: now - hour, dueDate: now + (id + 1) * hour, showOverdue: true, isDeleted: false },
  ...{ occurrences: 100, oncePer: "onlyOnce", description: `Check ${id}`, teams: [], users: [] },
  ...{ origin: null, createdBy: 1 },
});

/**
 * The remainder ties each report to an instance that exists: with 20 instances, done-23 belongs to
 * instance-3. A higher id means an earlier report, by one hour each.
 */
const done = (id: number, instances: number): DoneReport => ({
  ...{
    clientId: `done-${id}`,
    report: id,
    title: `Round ${id}`,
    author: 1,
    workflow: round.id,
    procedure: 5,
  },
  ...{
    startDate: now - id * hour,
    endDate: now - id * hour,
    scheduledInstance: `instance-${id % instances}`,
  },
  ...{ dueDate: now, status: null, commentCount: 0, isSyncing: false, showOverdue: true, description: null },
  ...{ teamDoneFor: null, subjectUnitId: null },
});

async function fill(instances: number, reports: number): Promise<void> {
  // Both must be empty before the writing starts, or the rows of a large fill would stay for the
  // small one after it.
  await Promise.all([scheduledInstances().clear(), doneReports().clear()]);
  await scheduledInstances().bulkPut(Array.from({ length: instances }, (_, id) => due(id)));
  await doneReports().bulkPut(Array.from({ length: reports }, (_, id) => done(id, instances)));
  await open(); // lets the storage come to rest
}

/** Milliseconds from the page's first drawing to the title of the first row. */
async function open(): Promise<number> {
  const place = document.body.appendChild(document.createElement("div"));
  place.style.cssText = "position: fixed; inset: 0";
  const root = createRoot(place);
  // Every task is rejected at once, so no measurement waits for a network.
  const offline = { addTask: () => Promise.reject(new Error("offline")) };
  // Made anew for each opening, so the page starts with the data that the store holds at that
  // moment.
  const context = {
    ...{ data: DS_getData(), dataSubscribe, dataUnsubscribe },
    operations: { getBus: () => offline } as any,
  };
  const page = createElement(RootContext, { value: context }, createElement(Todo_ToDoPage));
  const time = await timed(async () => {
    flushSync(() => root.render(page));
    // Looks inside its own element, once per frame, so a time is exact to about one frame.
    while (!place.querySelector(".Todo_ItemTitle")) await new Promise(requestAnimationFrame);
  });
  // Outside the measured time. Waiting until these elements are gone keeps the page from being
  // removed while it still shows them.
  await vi.waitUntil(() => !place.querySelector(".AppCore__ui__Pulse"));
  root.unmount();
  place.remove();
  return time;
}

test("the to-do list shows its first rows about as fast with much work as with little", async () => {
  vi.spyOn(console, "log").mockImplementation(() => {});
  Shared_registerElements();
  await openDeviceWithRound();
  // User 1 is the author of the done reports and the creator of the instances.
  await userProfiles().put({ userId: 1, name: "Ann Lee", profileCircleColor: "blue", isDeleted: false });
  // Chosen before the page opens, so that it starts on the tab with the instances.
  await DB_lookup("todoPageTab").set("todo");
  const session = cdp() as any;
  await session.send("Emulation.setCPUThrottlingRate", { rate: 4 });
  const times = { little: [] as number[], much: [] as number[] };
  // This round hides the imported one inside the loop. The rows are not affected, because due and
  // done use the import.
  for (let round = 0; round < rounds; round++) {
    await fill(20, 50);
    times.little.push(await open());
    await fill(2000, 5000);
    times.much.push(await open());
  }
  // The slower rate would otherwise stay on after this test.
  await session.send("Emulation.setCPUThrottlingRate", { rate: 1 });
  vi.restoreAllMocks();
  console.log("medians in ms", { little: median(times.little), much: median(times.much) });
  reportRatio(
    "first rows of 2,000 instances and 5,000 done reports",
    median(times.much) / median(times.little),
    3,
  );
});
