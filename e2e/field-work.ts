/*
 * Writes a visit, a post, a fact or a note through the app's own operations, without a tap on the
 * screen. The actions run inside the page, so they can't see the variables of the test: ids and
 * texts go in as an argument of inApp. Somebody must be signed in, and the workspace needs the ids
 * of siteSeed, because the functions use location 7, workflow 3 and unit 12 as they stand. What
 * they write is left for a later sync or sign-out to send.
 */
import type { Page } from "@playwright/test";
import { inApp } from "./running-app.ts";

// What the app's pages write when a person works with them.

/** A workspace to work in: location 7, workflow 3, unit 12. */
export const siteSeed = {
  people: [
    { id: 1, name: "Ann Lee" },
    { id: 2, name: "Ben Okafor" },
  ],
  locations: [{ id: 7, name: "Harbour Café", xCoord: 51.5, yCoord: -0.1 }],
  workflows: [{ id: 3, name: "Service visit", type: "task" as const, numberOfVersions: 1 }],
  units: [{ id: 12, name: "Coffee machine", type: 1 }],
};

/** Plans a visit and finishes it. */
export const finishVisit = (page: Page, clientId: string) =>
  inApp(
    page,
    async ({ legacy, main, createLogger, Cale_addLocalEvent }, reportClientId) => {
      const logger = createLogger("test");
      // The event comes first because the report below carries it.
      const event = await Cale_addLocalEvent(logger, new Date(), 7, 3, undefined);
      const now = new Date();
      // Post and report belong together through reportClientId: for "visit" the post is "post of
      // visit", and it has the status pendingReportUpload while the report isn't uploaded.
      await main.posts().put({
        id: `post of ${reportClientId}`,
        unit: -1,
        location: 7,
        workflow: 3,
        procedure: -1,
        createdAt: now,
        createdBy: 1,
        lastModifiedAt: now,
        lastModifiedBy: 1,
        lastModifiedType: "created",
        serverSyncTime: null,
        isDeleted: false,
        commentCount: 0,
        contentType: "report",
        status: "pendingReportUpload",
        reportClientId,
      });
      await legacy.IDB_reportWrite(logger, {
        clientId: reportClientId,
        location: 7,
        event,
        uploaded: false,
        startDate: now.toISOString(),
        endDate: now.toISOString(),
        coordinates: { lat: 0, lon: 0 },
        reportedActionList: { actionList: 3, reportedActions: [] },
        answers: [],
        workflowVersion: 1,
      });
    },
    clientId,
  );

/** Writes a post on the unit, or changes it. */
export const writePost = (page: Page, id: string, text: string) =>
  inApp(
    page,
    async ({ main, DS_getData }, post) => {
      const userId = DS_getData().user!.id;
      // Undefined for a new id, which makes the spread below add nothing and the post count as
      // "created".
      const stored = await main.posts().get(post.id);
      const now = new Date();
      // The order of the fields matters. The defaults come first, a stored post replaces them and
      // so keeps its createdAt and serverSyncTime, then come the new id and text, and last the
      // fields that mark a change. Writing "old" a second time thus changes its text and makes it
      // "updated" and "pendingSync" again.
      await main.posts().put({
        unit: 12,
        location: -1,
        workflow: -1,
        procedure: -1,
        createdAt: now,
        createdBy: userId,
        serverSyncTime: null,
        isDeleted: false,
        commentCount: 0,
        contentType: "text",
        ...stored,
        ...post,
        lastModifiedAt: now,
        lastModifiedBy: userId,
        lastModifiedType: stored ? "updated" : "created",
        status: "pendingSync",
      });
    },
    { id, text },
  );

/** Writes a fact about the unit, or changes it; a change finds the fact by its key. */
export const writeSmartData = (page: Page, key: string, value: string) =>
  inApp(
    page,
    async ({ legacy, SD_addLocalItem, SD_editLocalItem }, { key, value }) => {
      // The key isn't the id of a fact, so all of them are read to find the one to edit. With two
      // of the same key, the first is changed.
      const items = await legacy.IDB_smartDatasReadAll();
      const stored = items.find((item) => item.key === key);
      const fields = { key, value, type: "text", source: "user", date: new Date() };
      if (stored) await SD_editLocalItem(stored.id, { value });
      else await SD_addLocalItem([{ target: "units", id: 12 }], fields);
    },
    { key, value },
  );

/**
 * The 7 is the location from siteSeed.
 */
export const writeNote = (page: Page, text: string) =>
  inApp(page, ({ Loca_addTextEvent }, note) => Loca_addTextEvent(note, 7), text);
