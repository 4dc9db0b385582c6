/*
 * Orders accounts by name and gathers them under their upper-case first characters. Callers sort
 * first; the map then keeps the letters in the order they first appear, which puts Z before A for
 * "Zoe" and "ann".
 */
import type { RecentUser } from "../../base/store/session-records.ts";
import { Util_compareTexts } from "../../base/util/texts.ts";

type Named = Pick<RecentUser, "name">;

/** By character code: "B" comes before "a". */
export function sortAccounts<Account extends Named>(accounts: readonly Account[]): Account[] {
  const name = (account: Account) => account.name ?? "";
  return [...accounts].sort((one, other) => Util_compareTexts(name(one), name(other)));
}

/** The sorted accounts under their first character; digits come first. */
export function groupAccounts<Account extends Named>(accounts: readonly Account[]): [string, Account[]][] {
  const groups = new Map<string, Account[]>();
  for (const account of accounts) {
    // Spreading splits by code point, so a character made of two UTF-16 units stays whole; a
    // missing or empty name gives "#".
    const letter = [...(account.name || "#")][0]!.toUpperCase();
    groups.set(letter, [...(groups.get(letter) ?? []), account]);
  }
  const isDigit = ([letter]: [string, unknown]) => /^\d$/.test(letter);
  const all = [...groups];
  return [
    ...all.filter(isDigit).sort(([one], [other]) => Number(one) - Number(other)),
    ...all.filter((group) => !isDigit(group)),
  ];
}
