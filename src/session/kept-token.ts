import { simpleError } from "../base/log/crash-report.ts";
import { DS_getData } from "../base/store/get-data.ts";
import { keptCredentials } from "./kept-credentials.ts";

// A second copy of the signed-in person's token, which is on the disk at once. Local storage gets there up to a minute
// later, and a sudden end of the app would lose it.

/** Never fails: the copy is needed only if the app ends suddenly within the next minute. */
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
