/*
 * Offers the accounts remembered on this device and a button to sign in with another. The accounts
 * are loaded once on mount, and the state of that load chooses between three screens: the bare
 * logo while waiting, a plain welcome when there are none, and otherwise the list. Both versions
 * of the sign-in button share one busy state, which works because they are not on the screen
 * together.
 */
import { Base_commonDeps } from "../../app-core/common-deps.ts";
import { PromiseState_useOnMount } from "../../app-core/ui/promise-state.tsx";
import { Auth_recentUsers } from "../../domain/account/recent-users.ts";
import { Auth_openSignInPage } from "../../domain/account/single-sign-on.ts";
import { I18N_pickCurrent } from "../../i18n/inline-texts.ts";
import { Auth_AccountList } from "./account-list.tsx";
import { Auth_Logo } from "./logo.tsx";
import { useBusy } from "./use-busy.ts";

/** The accounts that this device knows, and the way to any other. */
export function Auth_UserSelect() {
  const opening = useBusy(() => Auth_openSignInPage());
  const accounts = PromiseState_useOnMount(Base_commonDeps(), Auth_recentUsers);
  const { status } = accounts.getState();
  // Waiting shows neither greeting, so a person who is known here does not see "Welcome" flash by
  // before "Welcome back!".
  if (status === "not-triggered" || status === "in-progress") return <Auth_Logo />;
  // A load that left no value gives undefined here, which is not 0, so that case goes on to the
  // screen below.
  if (accounts.maybeGet()?.length === 0)
    return (
      <div className="Auth_user-select">
        <Auth_Logo />
        <h1 className="Auth_welcome">{I18N_pickCurrent({ enGB: "Welcome" })}</h1>
        <button type="button" className="Auth_button" {...opening}>
          {I18N_pickCurrent({ enGB: "Sign in" })}
        </button>
      </div>
    );
  // The list part is left to accounts.render, which calls back with the loaded accounts. The
  // button stands outside it, so signing in to another account does not depend on the list.
  return (
    <div className="Auth_user-select">
      <Auth_Logo />
      <h1 className="Auth_welcome">{I18N_pickCurrent({ enGB: "Welcome back!" })}</h1>
      <div className="Auth_accounts">
        {accounts.render((known) => (
          <Auth_AccountList accounts={known} />
        ))}
      </div>
      <div className="Auth_or">{I18N_pickCurrent({ enGB: "or" })}</div>
      <button type="button" className="Auth_signin-other-account" {...opening}>
        <quelby-icon icon-name="dashed-plus-icon" />
        {I18N_pickCurrent({ enGB: "Sign in to a different account" })}
      </button>
    </div>
  );
}
