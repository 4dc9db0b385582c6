import type { UploadRecord } from "../../../storage/rows/upload.ts";

/** What has waited longest comes first, as far as the limit allows. Large files go one at a time. */
export function chooseNext(
  waiting: readonly UploadRecord[],
  underWay: readonly UploadRecord[],
  limit: number,
): UploadRecord[] {
  const inOrder = [...waiting].sort((a, b) => waitsSince(a) - waitsSince(b));
  const nextLarge = underWay.some(isLargeAndSent) ? undefined : inOrder.find(isLarge);
  const free = Math.max(0, limit - underWay.length);
  return inOrder.filter((upload) => !isLarge(upload) || upload === nextLarge).slice(0, free);
}

/**
 * One that has failed stands behind those that waited meanwhile, or it could hold them up for good. So does one whose
 * date cannot be read.
 */
function waitsSince({ nextRetry, fileUploadData }: UploadRecord): number {
  const time = Number(nextRetry ?? fileUploadData.createdAt);
  return Number.isNaN(time) ? Number.MAX_VALUE : time;
}

/** Several of them that share a weak line would all begin anew after each break, and none would arrive. */
const isLarge = ({ fileUploadData }: UploadRecord) => fileUploadData.fileSizeInBytes > 2_000_000;

const isLargeAndSent = (upload: UploadRecord) =>
  isLarge(upload) && upload.status !== "UploadWritingFileToDisk";
