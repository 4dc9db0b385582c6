/*
 * Runs the forms of a visit in a browser with its real store and database, while the server is
 * played by functions that the tests pass in. Most of the cases are about order: a form opens
 * before its known answers have loaded, and loads, saves and other forms overlap. slowServer holds
 * each load back until a test replies, so that a test can act in between. What was saved is then
 * read from the database, or from the calls that the next upload makes.
 */
import { beforeAll, beforeEach, expect, test } from "vitest";
import { patiently } from "../../../../test/patiently.ts";
import { hashHistory } from "../../../router/history.ts";
import { Rout_followVisit } from "../../../router/visit-location.ts";
import { IDB_connection } from "../../../storage/legacy-db/connection.ts";
import { IDB_clear } from "../../../storage/legacy-db/raw.ts";
import { IDB_formsWrite, IDB_smartDatasReadAll } from "../../../storage/legacy-db/repositories.ts";
import { store } from "../../../storage/legacy-state/state-store.ts";
import type { FormQuestion } from "../../../storage/rows/form.ts";
import type { SmartDataItem } from "../../../storage/rows/smart-data.ts";
import type { UnitInstance } from "../../../storage/rows/unit-report.ts";
import { holdSession } from "../../../sync/session.ts";
import { SD_fetchSmartData } from "../../smart-data/fetch-smart-data.ts";
import { Sync_uploadSmartData } from "../../smart-data/upload-smart-data.ts";
import { openDeviceWithShop, startVisit } from "../test-visit.ts";
import { openUnitForm } from "../unit-form/open-unit-form.ts";
import { ActivityStore } from "../visit-store.ts";
import { Form_updateQuestion } from "./form-state.ts";
import { Form_openForms } from "./open-forms.ts";
import { Form_savePhotoAnswer } from "./photo-questions.ts";
import {
  Form_saveLocationSmartData,
  Form_saveUnitSmartData,
  Form_withKnownAnswers,
} from "./save-smart-answers.ts";
import { Acti_startFormTask } from "./start-form-task.ts";
import { form, question, sum, unitWith } from "./test-forms.ts";

beforeAll(async () => {
  // The id is read at each call, not once here, because the visits start later, before each test.
  Rout_followVisit(() => ActivityStore.get().selectedStore?.id);
  await openDeviceWithShop();
});
// Several tests compare all stored smart data with an exact list, so rows left by an earlier test
// would make them fail.
beforeEach(async () => {
  await startVisit([{ id: 7, type: "form" }]);
  for (const name of ["smart_data", "smart_data_references"]) await IDB_clear(IDB_connection(), name);
});

const [pumpA, pumpB] = [unitWith(1), unitWith(2)];
const hours = question(1, "text", { smartData: { key: "Opening Hours", target: "unit" } });
const answers = () =>
  ActivityStore.get().form!.forms.flatMap(({ questions }) => questions.map((one) => one.data));
const answer = (data: string, asked: FormQuestion = hours) => Form_updateQuestion({ ...asked, data });

/** A server that answers each load when it is told to, with one group for each request. */
function slowServer() {
  // Loads wait here in the order in which they were sent, and each reply settles the oldest, so a
  // test has to reply in that same order.
  const waiting: ((items: SmartDataItem[]) => void)[] = [];
  // Each requested spec gets a group with the same items, so this server cannot tell one unit from
  // another within a load.
  const send = (_: string, { spec }: any) =>
    new Promise<any>((resolve) =>
      waiting.push((smartData) => resolve({ data: spec.map(() => ({ smartData })) })),
    );
  const fetchSmartData: typeof SD_fetchSmartData = (requests) =>
    SD_fetchSmartData(requests, { isOnline: async () => true, send: send as any, patience: 60_000 });
  const reply = async (...items: SmartDataItem[]) => {
    // A load may be sent some time after the call that causes it; without this wait there might be
    // nothing to take from the queue.
    await patiently(() => expect(waiting).not.toEqual([]));
    waiting.shift()!(items);
  };
  return { fetchSmartData, reply };
}

const item = (id: number, key: string, value: string): SmartDataItem => ({
  id,
  key,
  value,
  type: "text",
  source: "user",
});

// The sum is null while question 2 has no answer. The late 70 does not replace the 5 that was
// typed, the 2 fills the gap, and the sum becomes 5 + 2 = 7.
test("a form opens at once; what comes late fills what is still unanswered there, and the sums", async () => {
  const { fetchSmartData, reply } = slowServer();
  const smart = (id: number) => question(id, "number", { smartData: { key: `Key ${id}` } });
  const total = question(3, "calculation", { calcDefinition: sum("1+2") });
  Form_openForms([form(1, smart(1), smart(2), total)], null, { fetchSmartData });
  answer("5", smart(1));
  expect(answers()).toEqual(["5", undefined, null]);
  await reply(item(8, " key 1", "70"), item(9, "KEY 2", "2"));
  await expect.poll(answers).toEqual(["5", "2", 7]);
});

// Both loads are still open when the form of pump B replaces that of pump A, and both forms ask
// the same question. The first reply belongs to the form that is gone and must leave no trace.
test("what comes late for one unit does not reach the form of another", async () => {
  const { fetchSmartData, reply } = slowServer();
  Form_openForms([form(1, hours)], [pumpA], { fetchSmartData });
  answer("x");
  Form_openForms([form(1, hours)], [pumpB], { fetchSmartData });
  await reply(item(9, "opening hours", "of pump A"));
  await reply(item(10, "opening hours", "of pump B"));
  await expect.poll(answers).toEqual(["of pump B"]);
});

// Both units have a form and a question with the id 1, so these ids cannot tell where the picture
// belongs. The save is not awaited until the second form is open, which makes it end late.
test("a picture that is stored late does not answer for another unit", async () => {
  const photo = question(1, "image");
  const withForms = (unit: UnitInstance) => ({ ...unit, forms: [[form(1, photo)]] });
  await openUnitForm(withForms(pumpA));
  const saving = Form_savePhotoAnswer(photo, "data:image/png;base64,AA==");
  await openUnitForm(withForms(pumpB));
  await saving;
  expect(answers()).toEqual([undefined]);
});

test("the second of two taps on a unit does not empty the form that the first has opened", async () => {
  hashHistory.replace("/");
  const boats = question(1, "number");
  const tapped = { ...pumpA, forms: [[form(1, boats)]] };
  // Both calls start before either is awaited, as two quick taps would. The answer 7 is given
  // between their ends, so a second opening that started afresh would lose it.
  const [first, second] = [openUnitForm(tapped), openUnitForm(tapped)];
  await first;
  answer("7", boats);
  await second;
  expect(answers()).toEqual(["7"]);
});

// Both questions are prefilled with the current moment, but the first already holds a date when
// the form opens. That date has to stay, while the empty one gets a new date.
test("a date that means this moment stays as somebody has corrected it", () => {
  const [corrected, open] = [new Date("2026-03-01T08:15"), question(2, "date", { prefill: "now" })];
  const date = question(1, "date", { prefill: "now", includeTime: true, data: corrected });
  Form_openForms([form(1, date, open)], null);
  expect(answers()).toEqual([corrected, expect.any(Date)]);
});

/** What the next sync sends. */
async function sent() {
  // Each call is recorded with all its arguments, so a test sees the method as well as the
  // content, and an empty list proves that nothing was sent.
  const calls: unknown[][] = [];
  const send = async (...call: unknown[]): Promise<any> => {
    calls.push(call);
    return { id: 99 };
  };
  await Sync_uploadSmartData(holdSession(), { send });
  return calls;
}

test("a changed answer changes the item that it came from, also one that only the server has", async () => {
  const { fetchSmartData, reply } = slowServer();
  Form_openForms([form(1, hours)], null, { fetchSmartData });
  await reply(item(9, " opening hours", "9-5"));
  await expect.poll(answers).toEqual(["9-5"]);
  answer("8-4");
  // The save loads what is known once more, so it can be awaited only after the reply below. That
  // load shows that the key belongs to item 9, which is then edited instead of a second item being
  // added.
  const saving = Form_saveLocationSmartData(ActivityStore.get().form!.forms, { fetchSmartData });
  await reply(item(9, " opening hours", "9-5"));
  await saving;
  expect(await sent()).toEqual([["v2.smartData.edit", { id: 9, key: "Opening Hours", value: "8-4" }]]);
});

test("an answer that nobody has changed is not written over what the office has made of it", async () => {
  const { fetchSmartData, reply } = slowServer();
  Form_openForms([form(1, hours)], null, { fetchSmartData });
  await reply(item(9, "Opening hours", "9-5"));
  await expect.poll(answers).toEqual(["9-5"]);
  const { forms } = ActivityStore.get().form!;
  await Form_saveLocationSmartData(forms, { fetchSmartData });
  // The first save leaves an unchanged answer alone. The corrected 8-4 differs from what was
  // known, but Form_withKnownAnswers makes it the known answer, so the second save has nothing to
  // write either.
  const corrected = [form(1, { ...forms[0]!.questions[0]!, data: "8-4" })];
  await Form_saveLocationSmartData(Form_withKnownAnswers(corrected), { fetchSmartData });
  expect(await sent()).toEqual([]);
});

test("of an answer and its correction the correction stays, also when it has loaded first", async () => {
  const { fetchSmartData, reply } = slowServer();
  const saveHours = (data: string, fetch: typeof SD_fetchSmartData) =>
    Form_saveLocationSmartData([form(1, { ...hours, data })], { fetchSmartData: fetch });
  // The save of 9-5 starts first but waits for the server, while that of 8-4 has its data at once.
  // The order of the calls must decide, not the order in which the loads end.
  const saving = [saveHours("9-5", fetchSmartData), saveHours("8-4", async () => [{ spec: [], data: [] }])];
  await reply();
  await Promise.all(saving);
  expect((await IDB_smartDatasReadAll()).map(({ value }) => value)).toEqual(["8-4"]);
});

// Two units give two rows for the opening hours, but the key holder belongs to the location and
// gives one row, not one for each unit.
test("answers are written back once for each target, while the next form is open", async () => {
  const { fetchSmartData, reply } = slowServer();
  const place = question(2, "text", { smartData: { key: "Key holder", target: "location" }, data: "Ann" });
  const saving = Form_saveUnitSmartData([form(1, { ...hours, data: "9-5" }, place)], [pumpA, pumpB], {
    fetchSmartData,
  });
  Form_openForms([form(1, hours)], [pumpB], { fetchSmartData });
  // This reply is meant for the load of the save, which was started first; the load of the newly
  // opened form stays open until the end of the test.
  await reply();
  await saving;
  const stored = (await IDB_smartDatasReadAll()).map(({ key, value, meta }) => [key, value, meta?.targets]);
  // The rows may come in any order, and arrayContaining would overlook additional ones, so their
  // number is checked as well.
  expect(stored).toHaveLength(3);
  expect(stored).toEqual(
    expect.arrayContaining([
      ["Opening Hours", "9-5", [[{ target: "units", id: 1 }]]],
      ["Opening Hours", "9-5", [[{ target: "units", id: 2 }]]],
      ["Key holder", "Ann", [[{ target: "locations", id: 12 }]]],
    ]),
  );
  expect(answers()).toEqual([undefined]);
  await reply();
});

// Pump A holds 9-5 and pump B nothing, so both agree on 9-5 and only pump B lacks it. Saving
// writes one row for pump B, and saving again with the answers marked as known adds none.
test("what is known of one unit becomes known of the other that a form is about, and of no more", async () => {
  const known = item(9, "Opening hours", "9-5");
  const fetchSmartData: typeof SD_fetchSmartData = async (requests) =>
    requests.map((request) => ({ ...request, data: request.name === "unit-1" ? [known] : [] }));
  Form_openForms([form(1, hours)], [pumpA, pumpB], { fetchSmartData });
  await expect.poll(answers).toEqual(["9-5"]);
  const { forms } = ActivityStore.get().form!;
  await Form_saveUnitSmartData(forms, [pumpA, pumpB], { fetchSmartData });
  await Form_saveUnitSmartData(Form_withKnownAnswers(forms), [pumpA, pumpB], { fetchSmartData });
  const spec = [[{ target: "units", id: pumpB.unit.id }]];
  expect(await IDB_smartDatasReadAll()).toMatchObject([{ value: "9-5", meta: { targets: spec } }]);
});

test("a step opens the forms of its type for the location and its campaign, or those saved with it", async () => {
  // Each of the other forms fails on one condition: form 2 is for location 13, form 3 has another
  // type, and form 4 is not listed in the campaign.
  const elsewhere = { ...form(2, hours), locations: [13] };
  const notInCampaign = form(4, hours);
  await IDB_formsWrite([form(1, hours), elsewhere, { ...form(3, hours), type: "other" }, notInCampaign]);
  store.dispatch({ type: "RECEIVE_CAMPAIGNS", data: [{ id: 7, forms: [1, 2, 3] }] });
  const step = { id: 7, name: "Round", type: "form", options: { formType: "round" } };
  const opened = () => ActivityStore.get().form!.forms.map(({ id }) => id);
  await Acti_startFormTask(step);
  expect(opened()).toEqual([1]);
  expect(location.hash).toBe("#/activity/12/formActivity");
  // Forms that are saved with the step are not filtered, so form 4 opens although the campaign
  // does not list it.
  await Acti_startFormTask({ ...step, form: [notInCampaign] });
  expect(opened()).toEqual([4]);
});
