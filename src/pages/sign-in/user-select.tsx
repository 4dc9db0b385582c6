import { Base_commonDeps } from "../../app-core/common-deps.ts";
import { AppCore_renderAsync } from "../../app-core/ui/render-async.tsx";
import { Auth_recentUsers } from "../../domain/account/recent-users.ts";
import { Auth_openSignInPage } from "../../domain/account/single-sign-on.ts";
import { I18N_pickCurrent } from "../../i18n/inline-texts.ts";
import { Auth_AccountList } from "./account-list.tsx";
import { Auth_Logo } from "./logo.tsx";
import { useBusy } from "./use-busy.ts";

/** The accounts that this device knows, and the way to any other. */
export function Auth_UserSelect() {
  const opening = useBusy(() => Auth_openSignInPage());
  return (
    <div className="Auth_user-select">
      <Auth_Logo />
      <h1 className="Auth_welcome">{I18N_pickCurrent({ enGB: "Welcome back!" })}</h1>
      <div className="Auth_accounts">
        {AppCore_renderAsync(Base_commonDeps(), null, Auth_recentUsers, (accounts) => (
          <Auth_AccountList accounts={accounts} />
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
