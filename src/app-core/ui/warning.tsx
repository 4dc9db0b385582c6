/*
 * Draws a notice with an orange info icon, the message and, where asked for, a button that clears
 * it. It holds no state of its own, so the notice stays until the parent stops drawing it.
 */
import type { ReactNode } from "react";
import { I18N_pickCurrent } from "../../i18n/inline-texts.ts";
import { classNames } from "../class-names.ts";
import { IconButton } from "../controls/icon-button.tsx";
import { AppCore__ui__ClearIcon, AppCore__ui__InfoIcon } from "./icons.tsx";
import "./notices.css";

/**
 * Without `onClear` no button is drawn; with it, a press only calls back. `className` joins the
 * notice's own class.
 */
type Props = { message: ReactNode; onClear?: () => void; className?: string };

export function AppCore__ui__Warning({ message, onClear, className }: Props) {
  return (
    <div className={classNames("AppCore__ui__Warning", className)}>
      <div className="AppCore__ui__Warning__icon">
        <AppCore__ui__InfoIcon color="var(--bright-orange)" />
      </div>
      <div className="AppCore__ui__Warning__message">{message}</div>
      {onClear && (
        <IconButton
          className="AppCore__ui__Warning__clear"
          label={I18N_pickCurrent({ enGB: "Clear" })}
          onClick={onClear}
        >
          <AppCore__ui__ClearIcon />
        </IconButton>
      )}
    </div>
  );
}
