/*
 * Offers the recent accounts as buttons that open the sign-in page for the chosen email. The
 * accounts are sorted once, then shown as one flat list or, when there are many, in sections by
 * first letter. Both forms use the same button and differ in its class name.
 */
import type { RecentUser } from "../../base/store/session-records.ts";
import { Auth_openSignInPage } from "../../domain/account/single-sign-on.ts";
import { groupAccounts, sortAccounts } from "./group-accounts.ts";
import { useBusy } from "./use-busy.ts";

/** From this many accounts on, they are grouped by their first letter. */
const groupedFrom = 10;

export function Auth_AccountList({ accounts }: { accounts: RecentUser[] }) {
  const sorted = sortAccounts(accounts);
  // Nine accounts stay a flat list, ten are grouped. The sorted array is passed on because
  // groupAccounts keeps the order it is given within a group.
  if (sorted.length >= groupedFrom) return <Auth_GroupedUserList accounts={sorted} />;
  return (
    <ul className="Auth_user-list Auth_basic-user-list">
      {sorted.map((account) => (
        <li key={account.id}>
          <Auth_AccountButton account={account} className="Auth_account-button-simple" />
        </li>
      ))}
    </ul>
  );
}

function Auth_GroupedUserList({ accounts }: { accounts: RecentUser[] }) {
  return groupAccounts(accounts).map(([letter, group]) => (
    <section className="Auth_grouped-user-list" key={letter} aria-label={letter}>
      <h2 className="Auth_group-user-letter">{letter}</h2>
      <ul className="Auth_user-list">
        {group.map((account) => (
          <li key={account.id}>
            <Auth_AccountButton account={account} className="Auth_account-button-grouped" />
          </li>
        ))}
      </ul>
    </section>
  ));
}

/**
 * A component of its own, so that useBusy is called once per button and not inside a loop. The
 * click handling comes from what useBusy returns, which is spread onto the button.
 */
function Auth_AccountButton({ account, className }: { account: RecentUser; className: string }) {
  const { name, email, profileCircleColor } = account;
  const opening = useBusy(() => Auth_openSignInPage(email, null, "cancelled-login"));
  return (
    <button type="button" className={`Auth_account-button ${className}`} {...opening}>
      <span aria-hidden="true">
        <quelby-profile-circle name={name} color={profileCircleColor} />
      </span>
      <span className="Auth_account-details">
        <span className="Auth_account-details-name">{name}</span>
        <span className="Auth_account-details-email">{email}</span>
      </span>
      <span className="Auth_account-chevron" aria-hidden="true" />
    </button>
  );
}
