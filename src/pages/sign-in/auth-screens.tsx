/*
 * Chooses the one sign-in screen that fits the current auth status and wraps it in a common frame.
 * Base_select narrows the app data to the status and the theme, and screenFor maps these to an
 * element. For a completed sign-in the result is null, which leaves out the frame as well.
 */
import type { ReactNode } from "react";
import { Base_select } from "../../app-core/select.tsx";
import type { AppData } from "../../base/store/app-data.ts";
import { Util_unexpected } from "../../base/util/errors.ts";
import { Auth_DevSelect } from "./dev-select.tsx";
import { Auth_Loading } from "./loading.tsx";
import { Auth_ContinueMessage, Auth_Failure, Auth_LoggedOut } from "./messages.tsx";
import { Auth_NoInternet } from "./no-internet.tsx";
import { Auth_UserSelect } from "./user-select.tsx";
import "./auth.css";

/** What a person sees until they are signed in. */
export function Auth_Screens() {
  return Base_select(
    ({ auth, serverPrefs }: AppData) => ({ auth, theme: serverPrefs.theme }),
    (progress) => {
      const screen = screenFor(progress);
      return (
        screen && (
          <main className="Auth">
            <div className="Auth_inner">{screen}</div>
          </main>
        )
      );
    },
  );
}

type SignInProgress = { auth: AppData["auth"]; theme: AppData["serverPrefs"]["theme"] };

function screenFor({ auth, theme }: SignInProgress): ReactNode {
  switch (auth.status) {
    case "ready":
      return <Auth_UserSelect />;
    case "waiting-for-internet":
      return <Auth_NoInternet />;
    case "pending-automatic-login":
    case "waiting-for-redirect":
      return <Auth_ContinueMessage />;
    case "failure":
      return <Auth_Failure />;
    case "logged-out":
      return <Auth_LoggedOut />;
    case "dev-select":
      return <Auth_DevSelect />;
    // Both phases give the same element type in the same place, so React keeps the loading screen
    // mounted when one follows the other.
    case "pending-sync":
    case "syncing":
      return <Auth_Loading theme={theme} takingAWhile={auth.takingAWhile} />;
    case "complete":
      return null;
    default:
      // The compiler rejects this line as soon as a status has no case above; at run time an
      // unknown value ends up in Util_unexpected.
      return Util_unexpected(auth.status satisfies never);
  }
}
