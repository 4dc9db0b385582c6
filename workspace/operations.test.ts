import { expect, test } from "vitest";
import { ApiService } from "../src/api/operations.ts";
import { operations } from "./operations.ts";
import { checkFields } from "./validation.ts";

/** Serves as any argument of any operation: a date, a cursor, an id, a body that goes out as it is. */
const anything = Object.assign(new Date(), { lastSyncTime: new Date(), teams: [] });

/** Has every field that the app looks for. */
const anyAnswer = new Proxy({}, { get: () => "" });

test("the app asks for what the server offers, with the fields that it knows", async () => {
  const asked: string[] = [];
  const service = ApiService((async ({ method, pattern }: any, { body, query = {} }: any) => {
    const known = operations.find(({ verb, path }) => verb === method && path === pattern);
    expect(known, `${method} ${pattern}`).toBeDefined();
    const sent = JSON.parse(JSON.stringify({ body: body ?? {}, query }));
    if (known && body !== anything) checkFields("body", known.body, sent.body);
    if (known && query !== anything) checkFields("query", known.query, sent.query);
    asked.push(known?.name ?? "");
    return { body: anyAnswer };
  }) as any);
  for (const operation of Object.values(service)) {
    await (operation as (...args: unknown[]) => Promise<unknown>)(anything, anything, anything);
  }
  const ofTheApp = operations.filter(({ path }) => !path.startsWith("/api/websocket/"));
  const sentByTheUploader = "addFileMeta";
  expect([...asked, sentByTheUploader].sort()).toEqual(ofTheApp.map(({ name }) => name).sort());
});
