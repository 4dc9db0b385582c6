/*
 * Draws a chosen option as its label, with an optional node before it and a cross after it. It
 * keeps no state: the cross only calls onRemove, and the option stays until the caller stops
 * rendering it.
 */
import type { ReactNode } from "react";
import { I18N_pickCurrent } from "../../i18n/inline-texts.ts";
import { IconButton } from "../controls/icon-button.tsx";
import "./dropdown.css";

/**
 * The label also names the cross, as in "Remove Apple", so that screen readers can tell several
 * apart.
 */
type Props = { label: string; leftNode?: ReactNode; onRemove: () => void };

/** One of several chosen options, with a cross that takes it away. */
export function AppCore__ui__SelectedOption({ label, leftNode, onRemove }: Props) {
  return (
    <div className="AppCore__ui__SelectedOption">
      {leftNode && <div className="AppCore__ui__SelectedOption__leftNode">{leftNode}</div>}
      <quelby-ellipsis className="AppCore__ui__SelectedOption__label">{label}</quelby-ellipsis>
      <IconButton
        className="AppCore__ui__SelectedOption__clear"
        label={`${I18N_pickCurrent({ enGB: "Remove" })} ${label}`}
        onClick={onRemove}
      >
        <svg width="25" height="24" viewBox="0 0 25 24" aria-hidden="true">
          <circle cx="12.5" cy="12" r="11" fill="var(--white)" />
          <path
            d="m9 8.5 7 7m0-7-7 7"
            stroke="var(--darkGrey)"
            strokeWidth="2"
            strokeLinecap="round"
            fill="none"
          />
        </svg>
      </IconButton>
    </div>
  );
}
