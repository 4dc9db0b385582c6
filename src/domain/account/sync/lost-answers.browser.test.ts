/*
 * Plays random courses of edits and syncs between the device's stores and a server in memory whose
 * line loses requests and answers, and checks that facts, notes and visits end up there once, as
 * they were last left. Office holds the line and the server's tables; Person makes the changes and
 * remembers what should remain. Both draw from one seeded random source, so an added or moved draw
 * changes the course of a seed. The later tests lose chosen answers by replacing the office's
 * send, then sync until the line is back.
 */
import { afterEach, beforeAll, beforeEach, expect, test, vi } from "vitest";
import { type Random, randomFrom } from "../../../../test/random.ts";
import { ann, openDatabases, setSignIn } from "../../../../test/signed-in-device.ts";
import { calendar } from "../../../../workspace/areas/calendar.ts";
import { smartData } from "../../../../workspace/areas/smart-data.ts";
import { timelines } from "../../../../workspace/areas/timelines.ts";
import { createTables } from "../../../../workspace/tables.ts";
import { HttpError } from "../../../api/http-error.ts";
import { QuietClientLogger } from "../../../base/log/logger.ts";
import { DS_setData } from "../../../base/store/data-store.ts";
import { Util_day } from "../../../base/util/time.ts";
import { IDB_connection } from "../../../storage/legacy-db/connection.ts";
import { IDB_currentLegacyStore } from "../../../storage/legacy-db/legacy-store.ts";
import { IDB_clear } from "../../../storage/legacy-db/raw.ts";
import {
  IDB_calendarEventRead,
  IDB_locationTimelineEventsRead,
  IDB_smartDatasReadAll,
} from "../../../storage/legacy-db/repositories.ts";
import type { CalendarEvent } from "../../../storage/rows/calendar-event.ts";
import { holdSession } from "../../../sync/session.ts";
import { Loca_deleteInfoItem } from "../../locations/delete-info-item.ts";
import { Loca_syncTimelines } from "../../locations/sync-timelines.ts";
import { Loca_addTextEvent } from "../../locations/timeline-events.ts";
import { Sync_uploadTimelineEvents } from "../../locations/upload-timeline-events.ts";
import {
  Cale_addLocalEvent,
  Plan_deleteEvent,
  Plan_updateLocalEvent,
} from "../../planner/calendar-events.ts";
import { Cale_sync } from "../../planner/calendar-sync.ts";
import { SD_addLocalItem, SD_editLocalItem } from "../../smart-data/local-changes.ts";
import { Sync_storeSmartData } from "../../smart-data/store-smart-data.ts";
import { Sync_uploadSmartData } from "../../smart-data/upload-smart-data.ts";

const place = 7;
const spec = [{ target: "locations" as const, id: place }];
/**
 * Finds a server method by its name; a name that two areas shared would go to the later one.
 */
const areas: Record<string, (call: any) => any> = { ...calendar, ...smartData, ...timelines };

beforeAll(openDatabases);
beforeEach(async () => {
  // Only Date is faked: real timers keep running, while the clock stands still until a test moves
  // it.
  vi.useFakeTimers({ toFake: ["Date"], now: new Date(2026, 0, 5, 9) });
  setSignIn({ status: "complete" }, { accessToken: "token", user: ann });
  // Rows left by the test before would be uploaded into the new office and spoil the comparison.
  for (const store of ["smart_data", "smart_data_references", "calendar_events", "location_timeline_events"])
    await IDB_clear(IDB_connection(), store);
});
afterEach(() => vi.useRealTimers());

/** The office's server, behind a line on which requests and answers get lost. */
class Office {
  /**
   * While this is false, send loses nothing, draws no random numbers and does not run meanwhile.
   */
  isStormy = true;
  /** Happens on the device while the server is at work. */
  meanwhile = async () => {};
  readonly #random: Random;
  /**
   * Goes up whenever the tables ask for the time, so later changes have higher numbers, and
   * #downloaded can mark how far the device has read.
   */
  #time = 0;
  readonly tables = createTables(() => ++this.#time);
  #downloaded = 0;

  constructor(random: Random) {
    this.#random = random;
  }

  send = async (method: string, parameters: object): Promise<any> => {
    // Each call draws anew, with three chances in ten, so the request, the interruption and the
    // answer are decided independently.
    const isLost = () => this.isStormy && this.#random.happens(0.3);
    const lost = new HttpError("Failed to fetch");
    if (isLost()) throw lost;
    // Going through JSON turns dates into strings and drops undefined fields, as on a real line,
    // and keeps the server's tables from sharing objects with the device.
    const body = JSON.parse(JSON.stringify(parameters));
    const answer = areas[method]!({ workspace: this, person: ann, body });
    // The person may change something here, when the server has already taken the request but the
    // device has not heard of it. An upload that marked the row as sent afterwards, without
    // looking again, would lose that change.
    if (isLost()) await this.meanwhile();
    // The same error as for a lost request, though the tables have changed by now: the device
    // cannot tell the two cases apart.
    if (isLost()) throw lost;
    return structuredClone(answer);
  };

  /** One sync of the device. */
  async sync() {
    const { send, tables } = this;
    const session = holdSession();
    const { items, deleted } = tables.smartData.changedSince(this.#downloaded);
    // The mark moves before the uploads, so what these change on the server comes down with the
    // next sync. This download does not go through send and is not lost.
    this.#downloaded = this.#time;
    await Sync_storeSmartData({ smartData: items, deletedSmartData: deleted.map(({ id }) => id) } as any);
    // A failure ends this upload alone, so visits and timelines still get their turn.
    await Sync_uploadSmartData(session, { send }).catch(() => {});

    // Leaves out the fields that the server is not to get; the id is the device's own, and an
    // update adds onlineId in its place.
    const planned = ({ id, onlineId, meta, author, ...event }: CalendarEvent) => event;
    // Has no catch, unlike its neighbours: if the calendar sync rejected because of a lost line,
    // the test would fail.
    await Cale_sync({
      online: async () => true,
      send,
      addEvent: async (event) => {
        const { id } = await send("calendar.add", planned(event));
        return { ...event, onlineId: id, meta: {} };
      },
      updateEvent: (event) => send("calendar.update", { ...planned(event), id: event.onlineId }),
      deleteEvent: ({ onlineId }) => send("calendar.delete", { id: onlineId }),
    });

    // Passes the lossy send on to the timeline sync that runs inside the upload, which would
    // otherwise use its default.
    const syncTimelines: typeof Loca_syncTimelines = (store, stored, locations, time, onChanged) =>
      Loca_syncTimelines(store, stored, locations, time, onChanged, { send });
    const options = { send, syncTimelines, report: () => {} };
    await Sync_uploadTimelineEvents(IDB_currentLegacyStore!, session, 0, options).catch(() => {});
  }

  /** What stands there: facts and notes as they read, visits by their days. */
  content() {
    const { smartData, timelineEvents, calendarEvents } = this.tables;
    return [
      ...smartData.all().map(({ value }) => `fact ${value}`),
      ...timelineEvents.all().map(({ item }) => `note ${item}`),
      ...calendarEvents.all().map(({ startDate }) => `visit ${new Date(startDate).toISOString()}`),
    ].sort();
  }
}

type Own = { id: any; text: string };

/** Somebody who writes facts and notes, plans visits, and thinks again. */
class Person {
  readonly #random: Random;
  /**
   * What should stand at the office in the end. The entries are changed in place, so wishes reads
   * the latest text.
   */
  readonly #own = { fact: new Set<Own>(), note: new Set<Own>(), visit: new Set<Own>() };
  #count = 0;

  constructor(random: Random) {
    this.#random = random;
  }

  act = async () => {
    // The faked clock moves by a second with each act, so that changes made one after another have
    // different times.
    vi.setSystemTime(Date.now() + 1000);
    const kind = this.#random.pick(["fact", "note", "visit"] as const);
    const known = [...this.#own[kind]];
    // Seven times in ten an existing entry is taken up, if there is one; otherwise something is
    // added.
    const one = known.length > 0 && this.#random.happens(0.7) ? this.#random.pick(known) : undefined;
    // Notes are only ever added here, neither edited nor deleted.
    if (!one || kind === "note") return this.#add(kind);
    if (this.#random.happens(0.4)) {
      this.#own[kind].delete(one);
      await (kind === "fact" ? Loca_deleteInfoItem(spec, one.id) : Plan_deleteEvent(one.id));
    } else if (kind === "fact") {
      // The counter gives each fact and note a text of its own, so a duplicate or an outdated
      // value shows in the comparison.
      one.text = `${++this.#count}`;
      await SD_editLocalItem(one.id, { value: one.text });
    } else {
      const startDate = this.#anyDay();
      one.text = startDate;
      // Read afresh, because a sync may have given the event its onlineId since; writing back an
      // older copy would lose it.
      const event = await IDB_calendarEventRead(one.id);
      await Plan_updateLocalEvent({ ...event!, startDate, endDate: startDate });
    }
  };

  async #add(kind: "fact" | "note" | "visit") {
    const text = `${++this.#count}`;
    if (kind === "note") {
      this.#own.note.add({ id: text, text });
      await Loca_addTextEvent(text, place);
    } else if (kind === "fact") {
      await SD_addLocalItem(spec, { key: text, value: text, type: "text", source: "user", date: new Date() });
      // The item is found again by its key, which is unique here as it comes from the counter. The
      // id is needed for later edits and deletions.
      const { id } = (await IDB_smartDatasReadAll()).find(({ key }) => key === text)!;
      this.#own.fact.add({ id, text });
    } else {
      const event = await Cale_addLocalEvent(
        new QuietClientLogger(),
        new Date(this.#anyDay()),
        place,
        3,
        undefined,
      );
      // Takes the start from the event that was made and not the drawn day, in the ISO form that
      // content uses too.
      this.#own.visit.add({ id: event.id, text: new Date(event.startDate).toISOString() });
    }
  }

  #anyDay = () => new Date(Date.now() + this.#random.below(1000) * Util_day).toISOString();

  /**
   * Must give the same words and order as content: the kinds serve as its prefixes, and both lists
   * are sorted.
   */
  wishes = () =>
    Object.entries(this.#own)
      .flatMap(([kind, own]) => [...own].map(({ text }) => `${kind} ${text}`))
      .sort();
}

// Of a hundred storms, those in which something once stood there twice, or came back.
test.each([1, 8, 12, 20, 34, 42, 52, 54, 69, 72])(
  "facts, notes and planned visits stand at the office once, as they were left: storm %i",
  async (seed) => {
    const random = randomFrom(seed);
    // With one location the planned visits do not come down with each sync.
    const single = random.happens(0.5);
    DS_setData("ServerPreferencesFetched", () => ({ serverPrefs: { location: { single } } }));
    const office = new Office(random);
    const person = new Person(random);
    office.meanwhile = person.act;
    // Fifteen acts, with a sync after about six in ten, so several changes can pile up before one
    // goes out.
    for (let step = 0; step < 15; step++) {
      await person.act();
      if (random.happens(0.6)) await office.sync();
    }
    // From here on meanwhile does not run either, so the person's wishes are final before the last
    // two syncs.
    office.isStormy = false;
    for (const _ of ["finds out what has arrived", "sends what was changed since"]) await office.sync();
    expect(office.content()).toEqual(person.wishes());
  },
);

test("a note that the office has stays on its timeline while the line is down, and then stands there once", async () => {
  const office = new Office(randomFrom(1));
  office.isStormy = false;
  const { send } = office;
  const notes = async () => (await IDB_locationTimelineEventsRead(place))!.events.map(({ item }) => item);
  await Loca_addTextEvent("Ring twice", place);
  office.send = async (method, parameters) => {
    // Lets requests through until the office holds the note. The one that stores it is still
    // answered, and those after it fail.
    if (office.content().length > 0) throw new HttpError("Failed to fetch");
    return send(method, parameters);
  };
  await office.sync();
  expect([office.content(), await notes()]).toEqual([["note Ring twice"], ["Ring twice"]]);
  office.send = send;
  await office.sync();
  expect([office.content(), await notes()]).toEqual([["note Ring twice"], ["Ring twice"]]);
  // Without meta the note no longer counts as waiting, so a further sync has nothing to send.
  expect((await IDB_locationTimelineEventsRead(place))!.events[0]).not.toHaveProperty("meta");
});

/** A visit and a note wait for the office. It takes them, but until `send` is back the device hears only the failure. */
async function sendUnheard(failure: HttpError) {
  const office = new Office(randomFrom(1));
  office.isStormy = false;
  const { send } = office;
  await Cale_addLocalEvent(new QuietClientLogger(), new Date(), place, 3, undefined);
  await Loca_addTextEvent("Ring twice", place);
  const heard = new Set(["v2.timeline.getAll"]); // or the note would not go out
  office.send = async (method, parameters) => {
    // The request is carried out before the failure is thrown, so the tables hold what the device
    // believes to be lost.
    const answer = await send(method, parameters);
    // Deleting from the set gives true just once, so the first timeline request is answered and a
    // second one fails like the rest.
    if (heard.delete(method)) return answer;
    throw failure;
  };
  return { office, send };
}

/**
 * By these the device learns what the office already has. While they fail, it cannot know whether
 * its visit and note arrived.
 */
const lists = ["v2.calendar.get", "v2.timeline.getAll"];

test.each([
  ["has had too many requests", lists, 429, "Too Many Requests"],
  ["is too busy to tell what it has", lists, 409, "Server is busy"],
  ["refuses everything", [...lists, "calendar.add", "timeline.set"], 400, "Not now"],
])(
  "a visit and a note whose answer was lost stand at the office once, also when it %s for a while",
  async (_, refused, status, message) => {
    const { office, send } = await sendUnheard(new HttpError("Failed to fetch"));
    await office.sync();
    office.send = async (method, parameters) => {
      // Refused before it reaches the tables, unlike in the sync before, where the office took the
      // request and only the answer failed.
      if (refused.includes(method)) throw new HttpError(message, status);
      return send(method, parameters);
    };
    await office.sync();
    office.send = send;
    await office.sync();
    // The visit is matched by its prefix, as its date does not matter here; a second visit would
    // make the list longer and fail.
    expect(office.content()).toEqual(["note Ring twice", expect.stringContaining("visit")]);
  },
);

test.each([408, 502, 520, 599])(
  "a visit and a note stand at the office once, though a gateway answers each sync with %i in its place",
  async (status) => {
    const { office, send } = await sendUnheard(new HttpError("", status));
    // The office carries out the requests in all three syncs, so an addition repeated in any of
    // them would stand there twice.
    for (const _ of ["sends both", "cannot tell", "cannot tell either"]) await office.sync();
    office.send = send;
    await office.sync();
    expect(office.content()).toEqual(["note Ring twice", expect.stringContaining("visit")]);
  },
);
