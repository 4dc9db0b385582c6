import { useEffect, useState } from "react";
import { takeFocus } from "../../app-core/controls/take-focus.ts";
import { AppCore__ui__Pulse } from "../../app-core/ui/pulse.tsx";
import { I18N_pickCurrent } from "../../i18n/inline-texts.ts";

const shownTrying = 5000;

/** Goes away by itself as soon as the sign-on server answers; the button only shows that the app is trying. */
export function Auth_NoInternet() {
  const [isTrying, setIsTrying] = useState(false);
  const [hasTried, setHasTried] = useState(false);
  const tryAgain = () => {
    setIsTrying(true);
    setHasTried(true);
  };
  useEffect(() => {
    if (!isTrying) return;
    const timer = setTimeout(setIsTrying, shownTrying, false);
    return () => clearTimeout(timer);
  }, [isTrying]);
  return (
    <>
      <img className="Auth_no-internet" src="res/no-internet.png" alt="" width="240" height="180" />
      <p className="Auth_internet-message" role="status">
        {I18N_pickCurrent({ enGB: "Please check your internet connection and try again." })}
      </p>
      <div className="Auth_try-again-container">
        {isTrying ? (
          <AppCore__ui__Pulse />
        ) : (
          // The focus was lost when the button went away: it comes back with the button.
          <button
            type="button"
            className="Auth_button"
            ref={hasTried ? takeFocus : undefined}
            onClick={tryAgain}
          >
            {I18N_pickCurrent({ enGB: "Try again" })}
          </button>
        )}
      </div>
    </>
  );
}
