/*
 * Draws the privacy policy with a Decline and an Accept button after it, stores nothing itself and
 * leaves what follows from either answer to the caller's callbacks.
 */
import type { CommonDeps } from "../../../app-core/common-deps.ts";
import { takeFocus } from "../../../app-core/controls/take-focus.ts";
import { I18N_pick } from "../../../i18n/inline-texts.ts";
import { Plat_PrivacyPolicy } from "./privacy-policy/privacy-policy.tsx";

type Props = {
  /**
   * Asks for the language alone, so a caller can show the prompt without building the rest of the
   * common deps.
   */
  deps: Pick<CommonDeps, "language">;
  /**
   * Runs at every click: a double tap calls it twice, and the handler has to bear that.
   */
  onClickAccept: () => void;
  onClickDecline: () => void;
};

/** Asks for consent before anything else happens on a device. */
export function Plat_PrivacyPolicyPrompt({ deps, onClickAccept, onClickDecline }: Props) {
  return (
    // With the focus the text can be scrolled by keyboard.
    <main className="Plat_PrivacyPolicyPrompt" tabIndex={-1} ref={takeFocus}>
      <Plat_PrivacyPolicy deps={deps} />
      <div className="Plat_PrivacyPolicyPrompt_bar">
        <div className="Plat_PrivacyPolicyPrompt_buttons">
          <button type="button" className="Plat_PrivacyPolicyPrompt_decline" onClick={onClickDecline}>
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
