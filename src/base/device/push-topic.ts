/*
 * Derives the push topic by hashing the person's email, the customer's id and a salt.
 */
import { settings } from "../settings.ts";
import type { AppData } from "../store/app-data.ts";
import { DS_getData } from "../store/get-data.ts";
import { sha256 } from "../util/sha256.ts";

/** The topic that reaches all devices of the signed-in person. */
export async function Plat_pushTopicName(
  { user, customer }: Pick<AppData, "user" | "customer"> = DS_getData(),
  salt: string = settings.pushSalt,
): Promise<string> {
  if (!user || !customer) throw new Error("Only a signed-in person has a push topic");
  return sha256(`${user.email}-${customer.id}-${salt}`);
}
