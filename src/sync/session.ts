import { DS_setData, dataSubscribe, dataUnsubscribe } from "../base/store/data-store.ts";
import { DS_getData } from "../base/store/get-data.ts";

/** Thrown where work goes on for somebody who has left. It is no failure: nothing reports it. */
export class SessionOver extends Error {
  override name = "SessionOver";
}

export type SyncSession = {
  isCurrent(): boolean;
  /** Ends the work when its person has left. Call it right before each request and each write. */
  check(): void;
};

/** Tokens that were replaced while their sign-in went on, each with the next one. */
const renewed = new Map<string, string>();

/** A changed password brings a new token: what is under way for its person goes on with it. */
export function renewToken(token: string): void {
  const { accessToken } = DS_getData();
  if (accessToken) renewed.set(accessToken, token);
  DS_setData("PasswordSetRedirectReceived", () => ({ accessToken: token }));
}

let isWorkBeingKept = false;

/**
 * Runs the part of a sign-out that copies the person's work, and ends every session for as long: what is sent after
 * the copy was made would be sent again from there.
 */
export async function whileWorkIsKept(signOut: () => Promise<void>): Promise<void> {
  isWorkBeingKept = true;
  try {
    await signOut();
  } finally {
    isWorkBeingKept = false;
  }
}

/**
 * The sign-in that a piece of work begins with. What outlives it must neither store its person's data for
 * the next one, nor send with the next one's token.
 */
export function holdSession(): SyncSession {
  const isHere = holdPerson();
  let isOver = false;
  const isCurrent = () => {
    isOver ||= !isHere() || isWorkBeingKept;
    return !isOver;
  };
  return {
    isCurrent,
    check() {
      if (!isCurrent()) throw new SessionOver("The person has left");
    },
  };
}

/** Waits for the work, but no longer than the person stays who is here now: a request may never be answered. */
export async function untilPersonLeaves(work: () => Promise<void>): Promise<void> {
  const isHere = holdPerson();
  let leave = () => {};
  const left = new Promise<void>((resolve) => {
    leave = resolve;
  });
  const look = () => {
    if (!isHere()) leave();
  };
  dataSubscribe(look);
  try {
    await Promise.race([work(), left]);
  } finally {
    dataUnsubscribe(look);
  }
}

/** Gives a function that tells whether whoever is signed in now still is. */
function holdPerson(): () => boolean {
  let { accessToken: token } = DS_getData();
  const { customer } = DS_getData();
  return () => {
    const now = DS_getData();
    while (token !== now.accessToken && renewed.has(token!)) token = renewed.get(token!)!;
    return now.accessToken === token && now.customer?.id === customer?.id;
  };
}
