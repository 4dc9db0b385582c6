/*
 * Draws a notice with picture, title, message and retry button for when the server can't be
 * reached. It keeps no state and sends no request: the button only calls the caller's onClick. A
 * message from the caller replaces the default advice, while the title and the button label stay
 * the same.
 */
import { I18N_pick } from "../../i18n/inline-texts.ts";
import type { CommonDeps } from "../common-deps.ts";
import "./notices.css";

/**
 * The suffix is joined on as it stands, so it must bring its own hyphen: "-title" gives
 * AppCore__ui__NoInternetPage__offline-title, and "" gives the bare class of the outermost
 * element.
 */
const named = (name: string) => `AppCore__ui__NoInternetPage__offline${name}`;

type Props = { deps: Pick<CommonDeps, "language">; message?: string; onClick: () => void };

/** Stands in place of what only the server can tell, with a button to ask it again. */
export function AppCore__ui__NoInternetPage({ deps: { language }, message, onClick }: Props) {
  return (
    <div className={named("")}>
      <div className={named("-image")}>
        <PulledPlug />
      </div>
      <h2 className={named("-title")}>{I18N_pick(language, { enGB: "No Internet" })}</h2>
      <div className={named("-message")}>
        {message ?? I18N_pick(language, { enGB: "Please check your connection and try again." })}
      </div>
      <button type="button" className={named("-button")} onClick={onClick}>
        {I18N_pick(language, { enGB: "Try again" })}
      </button>
    </div>
  );
}

function PulledPlug() {
  return (
    <svg width="99" height="98" viewBox="0 0 99 98" aria-hidden="true">
      <circle cx="49.5" cy="49" r="49" fill="var(--backgroundGrey)" />
      <g transform="rotate(-45 49.5 49)" fill="none" stroke="var(--darkGrey)" strokeWidth="3.5">
        <path d="M4 49h14M81 49h14" strokeLinecap="round" />
        <path d="M41 37H30a12 12 0 0 0 0 24h11z" fill="var(--darkGrey)" strokeLinejoin="round" />
        <path d="M42 43.5h8M42 54.5h8" strokeLinecap="round" />
        <path d="M60 37h9a12 12 0 0 1 0 24h-9z" fill="var(--white)" strokeLinejoin="round" />
      </g>
    </svg>
  );
}
