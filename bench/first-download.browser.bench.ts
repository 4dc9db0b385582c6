import { test, vi } from "vitest";
import { Serv_parseAnswer } from "../src/api/parse-answer.ts";
import { QuietClientLogger } from "../src/base/log/logger.ts";
import { firstDownload } from "../src/domain/account/first-download.ts";
import { IDB_connection } from "../src/storage/legacy-db/connection.ts";
import { IDB_clear } from "../src/storage/legacy-db/raw.ts";
import { IDB_locationsReadAll } from "../src/storage/legacy-db/repositories.ts";
import { DB_resetSyncParams } from "../src/storage/main-db/lookup.ts";
import { logs, posts, units } from "../src/storage/main-db/main-db.ts";
import { acme, ann, openDatabases, setSignIn } from "../test/signed-in-device.ts";
import { openBareStorage, writeRows } from "./bare-storage.ts";
import { median, reportRatio, timed } from "./measure.ts";
import { unitRow } from "./unit-row.ts";

const rounds = 5;
/**
 * Text as in a JSON answer, one minute apart for each index.
 */
const date = (index: number) => new Date(1.7e12 + index * 60_000).toISOString();
const times = { syncTime: date(0), time: date(0), teams: [] };

const unit = (_: unknown, id: number) => ({ ...unitRow(id), lastModifiedAt: date(id) });
const location = (_: unknown, id: number) => ({
  id,
  name: `Shop ${id}`,
  address1: `${id} High Street`,
  address2: "",
  city: "Northtown",
  postCode: `N${id}`,
  xCoord: 51 + id / 1e4,
  yCoord: -id / 1e4,
});
const post = (_: unknown, index: number) => ({
  id: `post-${index}`,
  unit: index,
  procedure: index % 20,
  createdAt: date(index),
  createdBy: 1,
  lastModifiedAt: date(index),
  lastModifiedBy: 1,
  lastModifiedType: "created",
  serverSyncTime: date(index),
  isDeleted: false,
  commentCount: 0,
  contentType: "text",
  text: `All fine on round ${index}`,
});
/**
 * Array.from calls the row function with an undefined value and the index, which is why the row
 * functions above ignore their first parameter.
 */
const many = <Row>(length: number, row: (_: unknown, index: number) => Row) => Array.from({ length }, row);

/** Whatever else is asked for is empty. */
const answers: Record<string, string> = Object.fromEntries(
  Object.entries({
    "sync.v2": { result: { locations: many(2000, location) } },
    "posts.sync": { posts: many(5000, post), failures: [] },
    units: { units: many(20_000, unit) },
    "serverPreferences.get": { preferences: [{ type: "location", data: { single: true } }] },
    info: { features: [] },
    "user.syncProfiles": { profiles: [], deletedProfiles: [] },
    sync: { procedures: [] },
    syncTeams: { teams: [], deletions: [] },
    reportStatuses: { reportStatuses: [] },
  }).map(([name, answer]) => [name, JSON.stringify({ ...times, ...answer })]),
);

/** Answers without a network. */
class QuickRequest {
  upload = {};
  status = 200;
  responseText = "";
  /**
   * Does nothing until the caller puts its own handler here; send calls whatever is there by then.
   */
  onload = () => {};
  onloadend = () => {};
  open(_method: string, address: string) {
    // The last part of the path chooses the answer: a path that ends in /posts.sync gets the
    // posts, whatever its query. A name without an answer gets an empty object.
    this.responseText = answers[new URL(address).pathname.split("/").at(-1)!] ?? "{}";
  }
  setRequestHeader() {}
  getAllResponseHeaders = () => "";
  send() {
    // Answers after send has returned, as a real request does, but without waiting for a timer.
    // onload comes before onloadend, in the browser's order.
    queueMicrotask(() => {
      this.onload();
      this.onloadend();
    });
  }
}

test("a large workspace is stored fast, and the page goes on answering", async () => {
  vi.stubGlobal("XMLHttpRequest", QuickRequest);
  const silenced = vi.spyOn(console, "log").mockImplementation(() => {});
  await openDatabases();
  const took = {
    download: [] as number[],
    parsing: [] as number[],
    bare: [] as number[],
    pause: [] as number[],
  };
  // Runs six rounds for five measurements, as round 0 is left out.
  for (let round = 0; round <= rounds; round++) {
    await emptyDevice();
    const pauses = watchPauses();
    const download = await timed(() => firstDownload(new QuietClientLogger()));
    // Ended right after the download, before the rows are read back, so that this reading does not
    // count as a pause.
    const pause = pauses.end();
    const rows = {
      units: await units().toArray(),
      posts: await posts().toArray(),
      locations: await IDB_locationsReadAll(),
    };
    // 20,000 units, 5,000 posts and 2,000 locations. A download that stored less would look faster
    // than it is.
    if (rows.units.length + rows.posts.length + rows.locations.length !== 27_000)
      throw new Error("Not stored");
    // The inner await opens the database and gives a function; only that function, which writes,
    // is timed.
    const bare = await timed(await bareWrite(rows));
    // The units are the longest answer and are parsed in one go, which makes this a yardstick for
    // a pause that is hard to avoid.
    const parsing = await timed(async () => Serv_parseAnswer(answers.units!));
    if (round === 0) continue; // not measured: the browser compiles the code
    took.download.push(download);
    took.pause.push(pause);
    took.bare.push(bare);
    took.parsing.push(parsing);
  }
  const middle = Object.fromEntries(Object.entries(took).map(([name, all]) => [name, median(all)]));
  // Later than the rounds, which are silent, and before the medians are logged.
  silenced.mockRestore();
  console.log(middle);
  reportRatio("first download to bare writing", middle.download! / middle.bare!, 2);
  reportRatio("longest pause to parsing the units", middle.pause! / middle.parsing!, 2);
});

async function emptyDevice(): Promise<void> {
  setSignIn({ status: "syncing" }, { accessToken: "token", customer: acme, user: ann });
  // The sync parameters go together with the rows, so that each round starts as a first download
  // and not as a continuation.
  await Promise.all([units().clear(), posts().clear(), logs().clear(), DB_resetSyncParams()]);
  await IDB_clear(IDB_connection(), "locations");
}

/** Gives the longest time, in milliseconds, in which the page could not have answered to a tap. */
function watchPauses() {
  const { port1, port2 } = new MessageChannel();
  let last = performance.now();
  let longest = 0;
  // Each message received sends the next, so there is one in flight at a time, and the gap between
  // two is time spent on other work. Messages are not held back to some milliseconds as nested
  // timers are, so short gaps can be seen as well.
  port1.onmessage = () => {
    const now = performance.now();
    longest = Math.max(longest, now - last);
    last = now;
    port2.postMessage(null);
  };
  port2.postMessage(null);
  return {
    end() {
      // Closing the port ends the loop, which would otherwise go on through the rest of the test.
      port1.close();
      return longest;
    },
  };
}

/** Prepares the writing of the same rows with nothing in between. */
async function bareWrite(rows: Record<"units" | "posts" | "locations", any[]>): Promise<() => Promise<void>> {
  // Described by hand, as these rows come from the legacy database and not from a table like the
  // other two. Their key is locationId.
  const locations = { name: "locations", schema: { primKey: { keyPath: "locationId" }, indexes: [] } };
  const database = await openBareStorage([units(), posts(), locations]);
  return async () => {
    await writeRows(database, rows);
    // The next round deletes this database before it opens it again, and that deletion would wait
    // for a connection that is still open.
    database.close();
  };
}
