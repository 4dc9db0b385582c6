/*
 * Derives ids from fixed words or from a day, so every file that asks for the same work gets the
 * same id.
 */
import { uuidOf } from "../building/uuid-of.ts";
import { at } from "../days.ts";

/** Scheduled work that reports and events name. */
export const roundOf = (days: number): string => uuidOf(`round ${at(days, "12:00").slice(0, 10)}`);
/**
 * Matched by position, so names and texts must keep the same order.
 */
export const [repairB4, tapeOffA12, replaceFender, checkCleats, orderFenders] = [
  uuidOf("repair B4"),
  uuidOf("tape off A12"),
  uuidOf("replace the fender"),
  uuidOf("check the cleats"),
  uuidOf("order fenders"),
];
