/*
 * Runs the step functions against IndexedDB and the state on show, and checks how finishing,
 * reopening, ticking and locking a step affect one another. The device is opened once; before a
 * test a new visit begins, with a second and a third step that wait for the first. The tests then
 * act as somebody at a step, or as an answer that changes steps, and read the outcome through a
 * helper that also compares storage with the screen's state.
 */
import { beforeAll, beforeEach, expect, test, vi } from "vitest";
import { DS_getData } from "../../base/store/get-data.ts";
import {
  IDB_activityOverwritesReadAll,
  IDB_activityOverwriteWrite,
} from "../../storage/legacy-db/repositories.ts";
import { Rpts_openReportChange, Rpts_openReportRead } from "../../storage/main-db/open-report.ts";
import { Acti_reopenLeftSteps } from "./left-steps.ts";
import {
  Acti_beginStep,
  Acti_changeActivities,
  Acti_changeStep,
  Acti_finishTask,
  Acti_reopenStep,
  Acti_unlockSteps,
  Acti_withdrawChanges,
} from "./steps.ts";
import { openDeviceWithShop, shop, startVisit } from "./test-visit.ts";
import { Acti_cancelCurrentActivity, Acti_initialise } from "./visit.ts";
import { ActivityStore } from "./visit-store.ts";

const [a, b, c] = [101, 102, 103];

beforeAll(openDeviceWithShop);
// The second test expects just its own two overwrites although the first one writes one for b, so
// a new visit has to begin without what was said about the steps before.
beforeEach(async () => {
  await startVisit([
    { id: a },
    { id: b, dependencies: [a] },
    { id: c, dependencies: [a], options: { manualBlock: true } },
  ]);
});

/**
 * Looks the step up at the moment of the call, because Acti_beginStep puts the object it gets in
 * the state as the current action: an older copy would carry old flags.
 */
const begin = (id: number) =>
  Acti_beginStep(ActivityStore.get().activity!.activities.find((step) => step.id === id)!);

/** As they are stored and shown. */
async function steps() {
  const stored = (await Rpts_openReportRead())?.workflow.activities;
  // Makes each call a check in itself: a change that reached only the database or only the state
  // fails here, whatever flags the test goes on to compare.
  expect(ActivityStore.get().activity?.activities).toEqual(stored);
  return stored!.map(({ completed, blocked, selected }) => ({ completed, blocked, selected }));
}

const locked = { completed: false, blocked: true, selected: false };
const done = { completed: true, blocked: false, selected: false };

test("a finished step opens the next ones, except those that a process flow keeps locked", async () => {
  const origin = { type: "location", data: shop.id } as const;
  await IDB_activityOverwriteWrite({ origin, activity: b, field: "blocked", value: true });
  await begin(a);
  await Acti_finishTask();
  // Being proposed and being open are separate: b is selected as the next step although the
  // overwrite keeps it blocked. For c its manualBlock option is enough, without an overwrite.
  expect(await steps()).toEqual([done, { ...locked, selected: true }, locked]);
});

test("a step that an answer has set back can be finished again", async () => {
  await begin(a);
  await Acti_finishTask();
  await Acti_changeActivities(shop, { complete: [{ id: a, value: false }] });
  // Step a is named under both complete and lock, and changesOf lets complete win, so its lock is
  // dropped: no overwrite with "blocked" for a may turn up below.
  await Acti_changeActivities(shop, {
    complete: [{ id: a, value: false }],
    lock: [
      { id: a, value: true },
      { id: c, value: false },
    ],
  });
  // The same answer was given twice for a, yet one row is expected: a repeated statement takes the
  // place of the earlier one.
  expect(await IDB_activityOverwritesReadAll()).toMatchObject([
    { activity: a, field: "completed", value: false },
    { activity: c, field: "blocked", value: false },
  ]);
  // The first call touches completion alone and gives one message; the second touches completion
  // of a and the lock of c and gives two.
  expect(DS_getData().snackbarMessages).toEqual([
    "You have completed/uncompleted some activities",
    "You have completed/uncompleted some activities",
    "You have locked/unlocked some activities",
  ]);
  expect((await steps())[0]).toEqual({ ...done, completed: false });
  // Beginning the step comes first, as that marks the answer's word on its completion as seen;
  // finishing then forgets what was seen, so the old "false" no longer holds the step back.
  await begin(a);
  await Acti_finishTask();
  expect((await steps())[0]).toEqual(done);
});

test("a step that an answer has ticked can be opened again once it is begun", async () => {
  await Acti_changeActivities(shop, { complete: [{ id: a, value: true }] });
  await begin(a);
  expect((await steps())[0]).toMatchObject({ completed: true });
  await Acti_reopenStep(a);
  expect((await steps())[0]).toMatchObject({ completed: false });
});

test("what waits for a step that an answer has ticked is open when people come back to the steps", async () => {
  await Acti_changeActivities(shop, { complete: [{ id: a, value: true }] });
  // The answer changed the flags of a alone, so b is still blocked until this call goes over the
  // steps again. Step c stays shut because of its manualBlock.
  await Acti_reopenLeftSteps();
  expect(await steps()).toMatchObject([{ completed: true }, { blocked: false }, { blocked: true }]);
});

test("what waits for a step is locked with it by an answer that takes the place of one that had ticked it", async () => {
  const ticked = { complete: [{ id: a, value: true }] };
  const place = { step: c, position: 0 };
  // The same place is used three times: tick, take back, then lock. If the withdrawn tick still
  // counted, a would pass for done and b would be opened.
  await Acti_changeActivities(shop, ticked, place);
  await Acti_withdrawChanges(shop, place, [ticked]);
  await Acti_changeActivities(shop, { lock: [{ id: a, value: true }] }, place);
  await Acti_reopenLeftSteps();
  expect(await steps()).toMatchObject([{ blocked: true }, { blocked: true }, { blocked: true }]);
});

test("a look at the steps opens none that an answer has locked, also when what it said cannot be read", async () => {
  await Acti_finishTask(a);
  await Acti_changeActivities(shop, { lock: [{ id: b, value: true }] });
  // Fails one read and no more, so that steps() can read normally afterwards. Acti_unlockSteps
  // reads the overwrites before it changes the visit, which is why a failure leaves b locked
  // instead of opening it by the dependencies alone.
  vi.spyOn(IDBObjectStore.prototype, "getAll").mockImplementationOnce(() => {
    throw new Error("The disk does not answer");
  });
  await expect(Acti_unlockSteps()).rejects.toThrow("disk");
  expect(await steps()).toMatchObject([done, { blocked: true }, locked]);
});

test("a step that is opened again while an answer sets it back stays open when that is corrected", async () => {
  const said = { complete: [{ id: a, value: false }] };
  const place = { step: b, position: 0 };
  await Acti_finishTask(a);
  await Acti_changeActivities(shop, said, place);
  // The answer has already made completed false, so this call can get past its check only through
  // the step's finished field.
  await Acti_reopenStep(a);
  await Acti_withdrawChanges(shop, place, [said]);
  expect((await steps())[0]).toMatchObject({ completed: false });
});

test("what a step keeps is only written when it is another: the visit can be large", async () => {
  await Acti_changeStep(a, { isIncomplete: true });
  const shown = ActivityStore.get().activity;
  expect(shown!.activities[0]).toMatchObject({ isIncomplete: true });
  await Acti_changeStep(a, { isIncomplete: true });
  // Compares identity, not content: an equal copy would mean that the visit was written again for
  // nothing.
  expect(ActivityStore.get().activity).toBe(shown);
});

test("changes at the same time are all kept, and none reaches the next visit", async () => {
  const before = ActivityStore.get().visitId;
  // Two of these wait for each other in the queue of the step functions, while the middle one goes
  // to the stored visit directly. Finishing a comes before the lock in that queue, so b ends up
  // locked.
  await Promise.all([
    Acti_finishTask(a),
    Rpts_openReportChange(before, (visit) => ({ ...visit, exhaustiveAnswers: { a101: "yes" } })),
    Acti_changeActivities(shop, { lock: [{ id: b, value: true }] }),
  ]);
  expect(await Rpts_openReportRead()).toMatchObject({ exhaustiveAnswers: { a101: "yes" } });
  expect(await steps()).toMatchObject([{ completed: true }, { blocked: true }, locked]);

  await Acti_cancelCurrentActivity();
  await Acti_finishTask(a, before);
  expect(await Rpts_openReportRead()).toBeUndefined();
  await startVisit([{ id: a }, { id: b }]);
  // The new visit has steps with the same ids, so the visit id handed in is all that keeps a late
  // finish from ticking its first step.
  await Acti_finishTask(a, before);
  expect(await steps()).toMatchObject([{ completed: false }, { completed: false }]);
});

test("an open visit is back on its pages after a restart", async () => {
  await Acti_finishTask(a);
  const before = await steps();
  // Empties the state but not the database, as a restart does; Acti_initialise has to bring the
  // visit back from storage.
  ActivityStore.reset();
  await Acti_initialise(undefined);
  expect(ActivityStore.get().selectedStore).toEqual(shop);
  expect(await steps()).toEqual(before);
  await Acti_finishTask(b);
  expect(await steps()).toMatchObject([done, done, { completed: false }]);
});
