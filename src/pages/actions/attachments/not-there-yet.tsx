/*
 * Draws a crossed-out page above two short texts, which Tile puts in the picture's place while a
 * file is "started" or "processing". The drawing is hidden from screen readers, since the texts
 * already say what is wrong.
 */
import type { CommonDeps } from "../../../app-core/common-deps.ts";
import { I18N_pick } from "../../../i18n/inline-texts.ts";

/** In place of a file that the server does not have whole. */
export function NotThereYet({ deps: { language } }: { deps: CommonDeps }) {
  return (
    <div className="Actn_Files_missing">
      <svg width="32" height="43" viewBox="0 0 32 43" fill="none" stroke="var(--grey3)" aria-hidden="true">
        <path
          d="M3 1.5h17l9 9v28a3 3 0 0 1-3 3H3a2 2 0 0 1-2-2v-36a2 2 0 0 1 2-2zM20 1.5v9h9"
          strokeWidth="2"
        />
        <circle cx="15" cy="25" r="8" strokeWidth="2" />
        <path d="M12 22l6 6M18 22l-6 6" strokeWidth="2" strokeLinecap="round" />
      </svg>
      <strong>{I18N_pick(language, { enGB: "Oops!" })}</strong>
      <span>{I18N_pick(language, { enGB: "We couldn't synchronise this file" })}</span>
    </div>
  );
}
