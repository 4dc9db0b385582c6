/*
 * Upgrades what localStorage holds, step by step, from the layout number stored beside it.
 * Stor_migrate runs the steps newer than that number in ascending order and then stores the
 * present number. The steps build on each other's results through the stored keys, and a failing
 * one is reported without stopping the rest.
 */
import { simpleError } from "../../base/log/crash-report.ts";
import { DS_setData } from "../../base/store/data-store.ts";
import { Util_parseInteger } from "../../base/util/texts.ts";
import { parseStored } from "./stored-values.ts";

const layoutKey = "lStorageVersion";

/** Each step runs where the stored layout is older than its number. */
const steps: [layout: number, step: () => void][] = [
  [1, takeCustomerOutOfUser],
  [2, makeUpMissingCustomer],
  [3, () => write("user", without(readRecord("user"), "routing"))],
  [4, renewUser],
  [5, () => localStorage.removeItem("language")],
  [6, () => localStorage.removeItem("hasSSOAccessToken")],
  [7, () => DS_setData("ShouldResyncToUpdateForms", () => ({ shouldResync: true }))],
];

/**
 * Must match the number of the last step. If a step 8 were added while this stayed "7", that step
 * would run at every start.
 */
const currentLayout = "7";

/** Brings the stored keys to the present layout. Runs before anything else reads them. */
export function Stor_migrate(): void {
  attempt(() => {
    if (localStorage.length < 5) return; // a new installation, or one that has just been emptied
    // A missing number, or one that is not an integer, counts as 0, so every step runs.
    const storedLayout = Util_parseInteger(localStorage.getItem(layoutKey) ?? "") ?? 0;
    for (const [layout, step] of steps) {
      if (storedLayout < layout) attempt(step);
    }
  });
  // Stored even when a step has failed, so that step is not tried again at the next start.
  attempt(() => localStorage.setItem(layoutKey, currentLayout));
}

function takeCustomerOutOfUser(): void {
  const user = readRecord("user");
  const { id, name } = user.customer;
  // The customer is written before it is taken out of the user: if this write fails, the step ends
  // and the user record still holds it.
  write("customer", { id, name, domainName: read("mure.connectionAddress") });
  write("user", without(user, "customer"));
}

function makeUpMissingCustomer(): void {
  // Does nothing once step 1 has stored a customer, or when nobody is signed in.
  if (read("user") && !read("customer")) {
    write("customer", { id: -1, name: "", domainName: read("mure.connectionAddress") });
  }
}

function renewUser(): void {
  const user = readRecord("user");
  const now = new Date().toISOString();
  write("user", {
    ...without(user, "forename", "surname", "token", "password", "newPassword"),
    name: `${user.forename} ${user.surname}`,
    nickname: user.forename,
    locale: user.language,
    createdAt: now,
    activatedAt: now,
    isLegacy: true,
  });
  // A user without a token gives undefined here, and write then removes the key.
  write("accessToken", user.token);
}

function attempt(step: () => void): void {
  try {
    step();
  } catch (error) {
    simpleError(error);
  }
}

function read(key: string): any {
  const text = localStorage.getItem(key);
  return text === null ? null : parseStored(text);
}

/**
 * Throws for a missing or null record, which ends the calling step before it writes anything.
 */
function readRecord(key: string): Record<string, any> {
  const record = read(key);
  if (!record) throw new Error(`Nothing is stored under "${key}"`);
  return record;
}

function write(key: string, value: unknown): void {
  const text = JSON.stringify(value);
  // JSON.stringify gives undefined for undefined, and setItem would store that as the word
  // "undefined".
  if (text === undefined) localStorage.removeItem(key);
  else localStorage.setItem(key, text);
}

function without(record: Record<string, any>, ...keys: string[]): Record<string, any> {
  return Object.fromEntries(Object.entries(record).filter(([key]) => !keys.includes(key)));
}
