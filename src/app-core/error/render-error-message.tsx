/*
 * Draws a fixed apology with a picture and a link to support. It takes nothing about the error
 * itself: the error boundary and the tryRender functions catch that, report it where they can, and
 * show this card instead.
 */
import { settings } from "../../base/settings.ts";
import { I18N_pick } from "../../i18n/inline-texts.ts";
import type { CommonDeps } from "../common-deps.ts";
import "./error.css";

/**
 * Kept to what the card reads, as its users spread their own deps onto it.
 */
export type ErrorCardDeps = Pick<CommonDeps, "getImage" | "language">;

/** Stands in place of whatever failed to render. */
export function AppCore__error__RenderErrorMessage({ getImage, language }: ErrorCardDeps) {
  // The alert role has screen readers announce the card when it appears; the empty alt makes them
  // skip the picture.
  return (
    <div className="AppCore__error__RenderErrorMessage" role="alert">
      <img className="AppCore__error__RenderErrorMessage__image" src={getImage("ice-cream")} alt="" />
      <p className="AppCore__error__RenderErrorMessage__paragraph">
        {I18N_pick(language, { enGB: "Oh no! We're sorry but something went wrong." })}
      </p>
      <p className="AppCore__error__RenderErrorMessage__paragraph">
        {I18N_pick(language, { enGB: "Don't worry it's not your fault." })}
      </p>
      <p className="AppCore__error__RenderErrorMessage__suggestion">
        {I18N_pick(language, { enGB: "If this keeps happening contact" })}{" "}
        <a
          className="AppCore__error__RenderErrorMessage__link"
          href={settings.supportWebsite}
          target="_blank"
          rel="noreferrer"
        >
          {I18N_pick(language, { enGB: "support" })}
        </a>
      </p>
    </div>
  );
}
