/*
 * Shows the support details from the server's preferences, each under its own label. A detail that
 * is empty is left out together with its label, and a missing message gives way to a general one.
 */
import type { ReactNode } from "react";
import { DS_getData } from "../../../base/store/get-data.ts";
import { I18N_pickCurrent } from "../../../i18n/inline-texts.ts";
import { I18N_slug } from "../../../i18n/translate.ts";

/** How to reach the customer's support. */
export function Sett_Contact() {
  // Read at each draw and not subscribed to: a change in the store shows when something else draws
  // this again.
  const { supportMessage, supportNumber, supportEmail, supportWebsite } = DS_getData().serverPrefs;
  return (
    <section>
      <h3>{I18N_pickCurrent({ enGB: "Contact" })}</h3>
      <p>
        {I18N_slug(supportMessage) ||
          I18N_pickCurrent({ enGB: "If you run into any problems, please contact support" })}
      </p>
      {supportNumber && <Detail label={I18N_pickCurrent({ enGB: "Call: " })}>{supportNumber}</Detail>}
      {supportEmail && (
        <Detail label={I18N_pickCurrent({ enGB: "Email: " })}>
          <a href={`mailto:${supportEmail}`}>{supportEmail}</a>
        </Detail>
      )}
      {supportWebsite && (
        <Detail label={I18N_pickCurrent({ enGB: "Website: " })}>
          <a href={webAddress(supportWebsite)} target="_blank" rel="noopener noreferrer">
            {supportWebsite}
          </a>
        </Detail>
      )}
    </section>
  );
}

/**
 * The children are plain text for the number and a link for the email and the website.
 */
function Detail({ label, children }: { label: string; children: ReactNode }) {
  return (
    <div className="contact-detail">
      <span>{label}</span>
      {children}
    </div>
  );
}

/** Whatever else the text begins with, no link runs a script. */
function webAddress(text: string): string {
  // A bare host name needs the scheme in front, or the browser would take it for a path within the
  // app.
  return /^https?:\/\//.test(text) ? text : `http://${text}`;
}
