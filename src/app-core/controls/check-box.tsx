/*
 * A check box without state of its own: a click hands the wanted value to `onChange`, and the tick
 * stays changed only when the caller passes the new `checked` back.
 */
import type { ReactNode } from "react";
import { classNames } from "../class-names.ts";
import "./controls.css";

type Props = {
  label: ReactNode;
  checked: boolean;
  onChange: (checked: boolean) => void;
  disabled?: boolean;
  className?: string;
};

export function CheckBox({ label, checked, onChange, disabled, className }: Props) {
  return (
    <label className={classNames("CheckBox", className)}>
      <input
        type="checkbox"
        checked={checked}
        disabled={disabled}
        onChange={(event) => onChange(event.target.checked)}
      />
      <span className="CheckBox_label">{label}</span>
    </label>
  );
}
