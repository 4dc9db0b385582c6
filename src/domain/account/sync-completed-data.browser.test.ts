/*
 * Checks which token and customer kept work goes out with, what stays on the device, and what a
 * failed send holds back. The databases are opened once, so rows left by one test are there for
 * the next: the first two tests end with no completed work, and only the last leaves its failed
 * rows behind. Where a test passes its own send, the calls show what sendKeptWork decided;
 * otherwise the real sendRecord runs.
 */
import { beforeAll, expect, test, vi } from "vitest";
import { acme, ann, ben, openDatabases, setSignIn } from "../../../test/signed-in-device.ts";
import { keptCredentials } from "../../session/kept-credentials.ts";
import { rememberServer } from "../../session/known-servers.ts";
import { deviceCompletedData, deviceInProgressData, uploads } from "../../storage/device-db/device-db.ts";
import { sendKeptWork } from "./sync-completed-data.ts";

beforeAll(openDatabases);

/**
 * The id stays and only the server differs, which is enough for tokenOf not to use Ann's present
 * token for work made for acme.
 */
const moved = { ...acme, domainName: "elsewhere.example" };

const keep = (own: object) =>
  deviceCompletedData().put({ userId: ann.id, customer: acme, type: "photo", value: {}, ...own } as any);

test.each([
  { whose: "their kept token", kept: "ann's", own: undefined, present: ben, at: acme, token: "ann's" },
  { whose: "the token in a row of an earlier version", own: "old", present: ben, at: acme, token: "old" },
  { whose: "their present token", kept: "ann's", own: "old", present: ann, at: acme, token: "present" },
  { whose: "their kept token after a move", kept: "ann's", present: ann, at: moved, token: "ann's" },
])("kept work goes with $whose to the server that it was made for", async (row) => {
  const { kept, own, present, at, token } = row;
  const owner = { userId: ann.id, customerId: acme.id };
  // A row without `kept` must not find the token of the row before, or its own "old" would not be
  // used.
  await keptCredentials.delete(owner);
  if (kept) await keptCredentials.set(owner, acme.domainName, kept);
  await keep({ accessToken: own });
  await rememberServer(at);
  setSignIn({ status: "complete" }, { accessToken: "present", customer: at, user: present });

  const send = vi.fn(async () => {});
  await sendKeptWork({ send });
  // The customer is acme even after the move, as it comes from the record and not from the
  // sign-in.
  expect(send.mock.calls).toMatchObject([[{ type: "photo" }, { accessToken: token, customer: acme }]]);
  expect(await deviceCompletedData().count()).toBe(0);
});

test("a report that its owner has opened again waits for them, with its photos, and so does a post", async () => {
  await keep({ type: "flow-report", value: { id: "round" }, accessToken: "ann's" });
  await keep({ type: "post", value: { id: "they have it back" }, accessToken: "ann's" });
  const report = { type: "flowReport", value: { id: "round", status: "open" } };
  await deviceInProgressData().put({ userId: ann.id, customerId: acme.id, ...report } as any);
  // The groupId ties the photo to the report. Files are not released after a flow-report, so this
  // upload has to remain.
  const photo = { groupId: "round", status: "Uploaded", canBeDeletedWhenDone: false };
  await uploads().put({ ...photo, fileUploadData: { fileId: "photo", fileSizeInBytes: 1 } } as any, "photo");
  await sendKeptWork();
  const tables = [deviceCompletedData(), deviceInProgressData(), uploads()];
  expect(await Promise.all(tables.map((table) => table.count()))).toEqual([0, 1, 1]);
});

test("a kept visit that does not get through holds back its own later deletion, and no other", async () => {
  const visit = (createdDate: string, own: object) => ({ location: 7, template: 3, createdDate, ...own });
  const [first, second] = ["2026-01-05T09:00:00.000Z", "2026-01-05T09:00:01.000Z"];
  // The first two share place, template and creation time, so the deletion with id 5 is skipped
  // once "new" has failed. The third was created a second later and still goes out.
  const values = [
    visit(first!, { id: "new", meta: { new: true } }),
    visit(first!, { id: 5, onlineId: 5, meta: { delete: true } }),
    visit(second!, { id: 6, onlineId: 6, meta: { delete: true } }),
  ];
  for (const value of values) await keep({ type: "calendar-event", value, accessToken: "ann's" });
  const send = vi.fn(async () => Promise.reject(new Error("No answer")));
  await sendKeptWork({ send });
  expect(send.mock.calls).toMatchObject([
    [{ value: { id: "new" } }, {}],
    [{ value: { id: 6 } }, {}],
  ]);
});
