/*
 * Puts the whole privacy policy on a page with a bar to accept or decline. The decisions go to the
 * caller through two callbacks, and the one thing remembered here is that the person has declined,
 * which brings up a closing message. Accepting changes nothing on this page itself, so the caller
 * has to replace it.
 */
import { useState } from "react";
import type { CommonDeps } from "../../app-core/common-deps.ts";
import { takeFocus } from "../../app-core/controls/take-focus.ts";
import { I18N_pick } from "../../i18n/inline-texts.ts";
import { Plat_PrivacyPolicy } from "./privacy-policy.tsx";

type Props = {
  /**
   * Just the language is asked for, so the prompt can be drawn before the other common
   * dependencies exist.
   */
  deps: Pick<CommonDeps, "language">;
  onClickAccept: () => void;
  onClickDecline: () => void;
};

/** Asks for consent before anything else happens on a device. */
export function Plat_PrivacyPolicyPrompt({ deps, onClickAccept, onClickDecline }: Props) {
  // Not set back while the prompt is mounted. Both buttons stay in place, so a person who has
  // declined can still accept.
  const [isDeclined, setDeclined] = useState(false);
  const decline = () => {
    // The caller goes first and may close the page; the message matters where the page is still
    // there afterwards. Should the callback throw, the message is not shown.
    onClickDecline();
    setDeclined(true); // most browsers let no page close itself
  };
  // A tabIndex of -1 lets the element take the focus from code without making it a stop for the
  // Tab key. The status paragraph is drawn empty from the start, so that screen readers notice
  // when its text arrives.
  return (
    // With the focus the text can be scrolled by keyboard.
    <main className="Plat_PrivacyPolicyPrompt" tabIndex={-1} ref={takeFocus}>
      <Plat_PrivacyPolicy deps={deps} />
      <div className="Plat_PrivacyPolicyPrompt_bar">
        <p className="Plat_PrivacyPolicyPrompt_declined" role="status">
          {isDeclined &&
            I18N_pick(deps.language, {
              enGB: "You have declined. You can close this page now.",
              zhCN: "您已选择不同意。现在可以关闭此页面。",
            })}
        </p>
        <div className="Plat_PrivacyPolicyPrompt_buttons">
          <button type="button" className="Plat_PrivacyPolicyPrompt_decline" onClick={decline}>
            {I18N_pick(deps.language, { enGB: "Decline", zhCN: "不同意" })}
          </button>
          <button type="button" className="Plat_PrivacyPolicyPrompt_accept" onClick={onClickAccept}>
            {I18N_pick(deps.language, { enGB: "Accept", zhCN: "同意" })}
          </button>
        </div>
      </div>
    </main>
  );
}
