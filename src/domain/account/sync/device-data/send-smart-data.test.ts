/*
 * Checks which calls sendSmartData makes for an item that was once sent as "north" without its
 * answer being heard. Each row gives the value the item has now, the values the server lists and
 * the calls that are to follow. The fake server answers the reading call and notes the others.
 */
import { expect, test } from "vitest";
import { HttpError } from "../../../../api/http-error.ts";
import { sendSmartData } from "./send-smart-data.ts";

const targets = [{ target: "locations", id: 7 }];
const text = (value: string) => ({ type: "text", key: "Gate", value, source: "user" });
/**
 * The item's targets are a list of specs, and the first one is used for asking and adding.
 */
const isNew = { new: true, targets: [targets], sent: text("north") };

test.each([
  { fate: "left alone", value: "north", known: ["east", "north"], told: [] },
  { fate: "corrected", value: "south", known: ["east", "north"], told: ["edit 2 south"] },
  { fate: "corrected and taken", value: "south", known: ["east", "south"], told: [] },
  { fate: "corrected like another", value: "south", known: ["south", "north"], told: ["edit 2 south"] },
  { fate: "deleted", value: "south", isDeleted: true, known: ["south", "north"], told: ["delete 2"] },
  { fate: "found missing", value: "south", known: ["east"], told: ["add south"] },
  { fate: "deleted, but never arrived", value: "north", isDeleted: true, known: ["east"], told: [] },
  { fate: "asked for in vain", value: "north", known: null, told: ["add north"] },
])("a kept item stands at the server once, as it was left: sent, then $fate", async (row) => {
  const told: string[] = [];
  const call = async (method: string, { id, value }: any) => {
    // Empty parts are dropped: a deletion has no value and an addition no id, which gives "delete
    // 2" and "add south".
    if (method !== "v2.smartData.get")
      told.push([method.split(".").pop(), id, value].filter(Boolean).join(" "));
    else if (!row.known) throw new HttpError("Unknown method", 404);
    // Ids are positions counted from 1, so with "south" and "north" known, the sent "north" has id
    // 2.
    return { data: [{ smartData: row.known?.map((value, index) => ({ id: index + 1, ...text(value) })) }] };
  };
  const item = { ...text(row.value), id: "local", meta: { ...isNew, delete: row.isDeleted } };
  await sendSmartData(item, call);
  expect(told).toEqual(row.told);
});
