import { DS_getData } from "../../base/store/get-data.ts";
import { keptCredentials } from "../../session/kept-credentials.ts";
import type { UploadRecord } from "../../storage/rows/upload.ts";

/** Older uploads don't say whose they are: they go with whoever is here. */
export function isOwn({ user }: UploadRecord): boolean {
  return user === undefined || user === DS_getData().user?.id;
}

/**
 * A file that outlasted its owner's sign-out goes in their name, with the token that was kept. Without one it waits
 * for their next sign-in.
 */
export async function tokenFor(upload: UploadRecord): Promise<string | null> {
  const { accessToken, customer } = DS_getData();
  if (isOwn(upload)) return accessToken;
  return keptCredentials.get({ userId: upload.user!, customerId: upload.customer! }, customer!.domainName);
}
