/*
 * Sends one finished report from the kept work in progress, with the credentials of the person it
 * belongs to. It gathers the report's rows, passes them on as one tree, writes progress back to
 * the same rows, and deletes them once the sending has succeeded. Files that were held for these
 * reports are released last.
 */
import { Serv_createHttpClient } from "../../../../api/http-client.ts";
import { ApiService } from "../../../../api/operations.ts";
import { Serv_isAnswerAboutReport } from "../../../../api/refusals.ts";
import { type Credentials, Serv_send } from "../../../../api/server-methods.ts";
import { simpleError } from "../../../../base/log/crash-report.ts";
import { QuietClientLogger } from "../../../../base/log/logger.ts";
import { deviceInProgressData } from "../../../../storage/device-db/device-db.ts";
import type { CompletedDataRecord, InProgressDataRecord } from "../../../../storage/rows/kept-work.ts";
import { changeRow } from "../../../../storage/transaction.ts";
import { Uplo_releaseGroups } from "../../../../sync/uploads/queue.ts";
import { Flow_sendFinishedReport } from "../../../reports/send-finished-report.ts";

/**
 * Sends a finished report whose rows wait for their owner among the work in progress, and deletes them. What the server
 * does not want stays for the owner alone.
 */
export async function sendFinishedReport(
  reportId: string,
  { userId, customer }: Pick<CompletedDataRecord, "userId" | "customer">,
  credentials: Credentials,
): Promise<void> {
  const records = await keptTree(reportId, { customerId: customer.id, userId });
  const isFinished = records.some(({ value }) => value.id === reportId && value.status === "completed");
  if (!isFinished) return; // the owner has it back, or had it, and opened it again
  const rows = <Type extends InProgressDataRecord["type"]>(type: Type) =>
    records.flatMap((record) => (record.type === type ? [record.value] : [])) as Extract<
      InProgressDataRecord,
      { type: Type }
    >["value"][];
  const tree = { reports: rows("flowReport"), answers: rows("flowAnswer"), posts: rows("post") };
  // The row is found by identity, so it has to be the very object handed over in the tree, changed
  // in place; a copy would match no record. Storing it lets a later attempt go on from there.
  const save = async (row: object) => {
    const { id } = records.find(({ value }) => value === row)!;
    await changeRow(
      deviceInProgressData(),
      id!,
      (stored) => stored && ({ ...stored, value: row } as typeof stored),
    );
  };
  const { features } = await Serv_send<{ features: string[] }>("info", {}, credentials);
  try {
    await Flow_sendFinishedReport(tree, {
      api: ApiService(Serv_createHttpClient(credentials)),
      userId,
      features,
      save,
    });
  } catch (error) {
    // An answer about the report itself is logged and ends the attempt normally, with the rows
    // left in place. Other failures, such as a lost connection, go to the caller.
    if (!Serv_isAnswerAboutReport(error)) throw error;
    return simpleError(error);
  }
  await deviceInProgressData().bulkDelete(records.map(({ id }) => id!));
  await Uplo_releaseGroups(
    new QuietClientLogger(),
    tree.reports.map(({ id }) => id),
  );
}

/** The report with its sub-tasks, and the answers and posts of them all. */
async function keptTree(
  reportId: string,
  owner: { customerId: number; userId: number },
): Promise<InProgressDataRecord[]> {
  const records: InProgressDataRecord[] = [];
  // One by one: photos are large.
  await deviceInProgressData()
    .where(owner)
    .each((record) => void (record.type !== "photo" && records.push(record)));
  // Goes one level deep: for "r1" it takes "r1" and the reports whose progenitorClientId is "r1",
  // but not those that name one of these sub-tasks instead.
  const reports = new Set(
    records.flatMap(({ type, value }) =>
      type === "flowReport" && [value.id, value.progenitorClientId].includes(reportId) ? [value.id] : [],
    ),
  );
  // Other kinds of work, such as an open visit, fall through to false and so are neither sent nor
  // deleted.
  return records.filter(({ type, value }) => {
    if (type === "flowReport") return reports.has(value.id);
    if (type === "flowAnswer") return reports.has(value.report);
    return type === "post" && reports.has(value.reportClientId ?? "");
  });
}
