import { ErrorMessages } from "../../../../api/error-messages.ts";
import { deviceInProgressData } from "../../../../storage/device-db/device-db.ts";
import type { SyncParams } from "../../../../storage/main-db/sync-params.ts";
import type { CompletedDataRecord, InProgressDataRecord } from "../../../../storage/rows/kept-work.ts";
import type { Post } from "../../../../storage/rows/post.ts";
import { changeRow } from "../../../../storage/transaction.ts";
import { Post_toServer } from "../../../posts/server-post.ts";
import { Post_datesUntil, Post_syncRequest, type PostSync } from "../../../posts/sync.ts";

/**
 * Sends a post whose row waits for its author among the work in progress, and deletes it there. What the server does not
 * want stays for the author alone; only a date from a clock that runs ahead is mended, and goes again.
 */
export async function sendWaitingPost(
  { id, ...cursor }: { id: string } & SyncParams,
  { userId, customer }: Pick<CompletedDataRecord, "userId" | "customer">,
  call: (method: string, parameters: object) => Promise<PostSync>,
): Promise<void> {
  const isPost = (record: InProgressDataRecord) => record.type === "post" && record.value.id === id;
  const kept = await deviceInProgressData().where({ customerId: customer.id, userId }).filter(isPost).first();
  if (!kept) return; // the author has it back
  const post = kept.value as Post;
  const { failures, syncTime } = await call("posts.sync", Post_syncRequest([Post_toServer(post)], cursor));
  const refusal = failures.find((failure) => failure.id === id);
  if (!refusal) return deviceInProgressData().delete(kept.id!);
  if (refusal.reason !== ErrorMessages.post.dateValidity) return;
  await changeRow(deviceInProgressData(), kept.id!, (stored) =>
    stored?.type === "post"
      ? { ...stored, value: { ...post, ...Post_datesUntil(syncTime, post) } }
      : undefined,
  );
  throw new Error("A kept post comes from a clock that runs ahead");
}
