import { simpleError } from "../base/log/crash-report.ts";
import { DS_getData } from "../base/store/get-data.ts";
import { keptCredentials } from "./kept-credentials.ts";

// The signed-in person's token, where it is on the disk at once: local storage may lose it to a sudden end.

/** Never fails: only a sudden end within the next minute would need it. */
export async function keepToken(token: string): Promise<void> {
  await change(({ owner, server }) => keptCredentials.set(owner, server, token));
}

/** Forgets the token of a session that has ended, unless another tab has signed in anew. */
export async function forgetToken(token: string): Promise<void> {
  await change(async ({ owner, server }) => {
    if ((await keptCredentials.get(owner, server)) === token) await keptCredentials.delete(owner);
  });
}

type Present = { owner: { userId: number; customerId: number }; server: string };

async function change(work: (present: Present) => Promise<void>): Promise<void> {
  const { user, customer } = DS_getData();
  if (!user || !customer) return;
  try {
    await work({ owner: { userId: user.id, customerId: customer.id }, server: customer.domainName });
  } catch (error) {
    simpleError(error);
  }
}
