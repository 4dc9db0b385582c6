import type { ReactNode } from "react";
import { classNames } from "../../../app-core/class-names.ts";
import "../../../css/icons.css";
import "./process-flow.css";

type Props = { label: ReactNode; onClick: () => void; disabled?: boolean; disabledOnClick?: () => void };

/** The button that leads on from a question. While it is disabled, a tap can say why. */
export function PF_PurpleButton({ label, onClick, disabled, disabledOnClick }: Props) {
  return (
    <button
      type="button"
      className={classNames("purple-button", disabled && "disabled")}
      aria-disabled={disabled && !disabledOnClick}
      onClick={() => (disabled ? disabledOnClick?.() : onClick())}
    >
      {label}
    </button>
  );
}
