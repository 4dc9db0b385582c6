import { beforeEach, expect, test } from "vitest";
import { deviceDBInitialise, uploads } from "./device-db/device-db.ts";
import { IDB_open } from "./legacy-db/open.ts";
import { DB_open, teams } from "./main-db/main-db.ts";
import { changeRow, IDB_change } from "./transaction.ts";

type Change = (row: any) => any;

beforeEach(() => {
  DB_open();
  deviceDBInitialise();
});

test.each<[string, (change: Change) => Promise<any>]>([
  ["with its key inside", (change) => changeRow(teams(), 1, change)],
  ["with its key beside it", (change) => changeRow(uploads(), "file", change)],
  ["of the legacy database", (change) => IDB_change("issues", 1, change)],
  [
    "of the legacy database, with its key beside it",
    (change) => IDB_change("language_overrides", "a", change),
  ],
])("no change of a row %s is lost", async (_name, changeTheRow) => {
  const connection = await IDB_open();
  const count: Change = (row) => ({ id: 1, count: (row?.count ?? 0) + 1 });
  await Promise.all(Array.from({ length: 5 }, () => changeTheRow(count)));
  const leaveAlone = () => undefined;
  expect(await changeTheRow(leaveAlone)).toEqual({ id: 1, count: 5 });
  await expect(
    changeTheRow(() => {
      throw new Error("refused");
    }),
  ).rejects.toThrow("refused");
  expect(await changeTheRow(leaveAlone)).toEqual({ id: 1, count: 5 });
  connection.close();
});
