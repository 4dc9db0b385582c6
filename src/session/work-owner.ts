import { DS_getData } from "../base/store/get-data.ts";
import type { Customer, User } from "../base/store/session-records.ts";

/** Whose work is kept. Without a token it waits for the owner's next sign-in. */
export type WorkOwner = { accessToken: string | null; customer: Customer; user: User };

export function presentOwner(): WorkOwner {
  const { accessToken, customer, user } = DS_getData();
  return { accessToken, customer: customer!, user: user! };
}
