/*
 * Draws one button of an action sheet, with either its icon and label or a pulse while loading.
 * During loading it has no click handler, so a second press does nothing, and `aria-label` keeps
 * its name although the text is gone.
 */
import type { ReactNode } from "react";
import { AppCore__ui__Pulse } from "./pulse.tsx";
import "./action-sheet.css";

type Props = { icon?: ReactNode; label: string; onClick?: () => void; isLoading?: boolean };

/** One choice of an action sheet. While its action runs it shows only that. */
export function UI_ActionButton({ icon, label, onClick, isLoading = false }: Props) {
  return (
    <button
      type="button"
      className="UI_ActionButton"
      aria-label={label}
      aria-busy={isLoading}
      onClick={isLoading ? undefined : () => onClick?.()}
    >
      {isLoading ? (
        <AppCore__ui__Pulse />
      ) : (
        <>
          <span className="UI_ActionButton-icon">{icon}</span>
          <span className="UI_ActionButton-label">{label}</span>
        </>
      )}
    </button>
  );
}
