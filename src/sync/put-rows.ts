import type { Table } from "dexie";
import { err } from "../base/log/crash-report.ts";

/** After so many rows the page gets a chance to answer to input. */
const portion = 100;

/** What the server sent, as it is stored. A row that cannot be read is left out: it would hold up all the others. */
export function readRows<Sent, Row>(
  rows: readonly Sent[],
  read: (row: Sent) => Row,
  { report = err } = {},
): Row[] {
  return rows.flatMap((row) => {
    try {
      return [read(row)];
    } catch (error) {
      report(error, { extra: { row } });
      return [];
    }
  });
}

/** Writes rows of the server. One that the database itself refuses is reported and left out. */
export async function putRows<Row>(
  table: Table<Row, any>,
  rows: readonly Row[],
  { report = err } = {},
): Promise<void> {
  for (let from = 0; from < rows.length; from += portion) {
    await writeAccepted((part) => table.bulkPut(part), rows.slice(from, from + portion), { report });
  }
}

/** The same for a single row inside a transaction, which goes on with the others. */
export async function putAccepted(
  store: { put(row: unknown): PromiseLike<unknown> },
  row: unknown,
): Promise<void> {
  await writeAccepted(([one]) => store.put(one), [row]);
}

const refusals = ["DataError", "DataCloneError", "ConstraintError"];

/** Narrows a refused write down to the rows that are refused. Other failures are the caller's. */
export async function writeAccepted<Row>(
  write: (rows: Row[]) => PromiseLike<unknown>,
  rows: readonly Row[],
  { report = err } = {},
): Promise<void> {
  if (rows.length === 0) return;
  try {
    await write([...rows]);
  } catch (error) {
    if (!isRefusal(error)) throw error;
    if (rows.length === 1) return report(error, { extra: { row: rows[0] } });
    const half = rows.length >> 1;
    await writeAccepted(write, rows.slice(0, half), { report });
    await writeAccepted(write, rows.slice(half), { report });
  }
}

function isRefusal(error: unknown): boolean {
  const { name, failures = [] } = error as { name?: string; failures?: Error[] };
  return name === "BulkError" ? failures.every(isRefusal) : refusals.includes(name ?? "");
}
