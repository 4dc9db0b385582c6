import type { ServerPrefs } from "../../base/config/server-prefs.ts";
import type { Customer, User } from "../../base/store/session-records.ts";

export type InactivitySettings = { on: boolean; timeInMins: number };

export type PrivacyPolicySettings = { skipPrompt: boolean };

/** Whose data the device holds. Earlier versions kept no more than the two ids, and so `user` may be missing. */
type SignInMark = {
  userId: number;
  customer: Customer;
  user?: User;
  serverPrefs?: ServerPrefs | null;
};

export type DeviceSettings = {
  inactivitySettings: InactivitySettings;
  privacyPolicySettings: PrivacyPolicySettings;
  /** When pages of the sign-on server were opened that have not sent the person back; once it was only the last one. */
  awaitsLogin: Date[] | Date | null;
  awaitsPasswordChange: Date[] | Date | null;
  /** Digests of the tokens that people signed in with, the newest last. */
  usedTokens: string[];
  /** The server of each customer whose people signed in here, by the customer's id. */
  customerServers: Record<number, string>;
  /** Null after a sign-out, until the end of the next login. */
  signedIn: SignInMark | null;
  /** Copies of work whose originals are still in use; null when there are none. */
  unconfirmedCopies: UnconfirmedCopies | null;
};

export type UnconfirmedCopies = {
  owner: { userId: number; customerId: number };
  /** Keys in the tables of these names. */
  deviceInProgressData: number[];
  deviceCompletedData: number[];
};
