/*
 * Two exported buttons that differ only in the `kind` they hand to the shared TextButton, which
 * draws a native button with the icon before the label. `kind` becomes a class name and the stem
 * of the label's class, so the style sheet tells the two apart.
 */
import type { CSSProperties, MouseEvent, ReactNode } from "react";
import { classNames } from "../class-names.ts";
import { takeFocus } from "./take-focus.ts";
import "./controls.css";

export type ButtonProps = {
  label?: ReactNode;
  icon?: ReactNode;
  primary?: boolean;
  secondary?: boolean;
  fullWidth?: boolean;
  disabled?: boolean;
  /** Takes the keyboard focus as soon as it shows. */
  keyboardFocused?: boolean;
  onClick?: (event: MouseEvent<HTMLButtonElement>) => void;
  style?: CSSProperties;
  labelStyle?: CSSProperties;
  className?: string;
  id?: string;
  type?: "button" | "submit";
};

/** A button without much weight: the actions of a dialog. */
export function FlatButton(props: ButtonProps) {
  // `kind` comes after the spread, so nothing in `props` can replace it.
  return <TextButton {...props} kind="FlatButton" />;
}

/** A filled button: the main action of a place. */
export function RaisedButton(props: ButtonProps) {
  return <TextButton {...props} kind="RaisedButton" />;
}

function TextButton({ kind, ...props }: ButtonProps & { kind: "FlatButton" | "RaisedButton" }) {
  // What is named here would not be valid on a DOM button. The rest, such as `disabled`,
  // `onClick`, `style` and `id`, goes straight to the element, and a `type` of "submit" overrides
  // the default "button".
  const { label, icon, primary, secondary, fullWidth, keyboardFocused, labelStyle, className, ...button } =
    props;
  return (
    <button
      type="button"
      {...button}
      className={classNames(
        kind,
        primary && "primary",
        secondary && "secondary",
        fullWidth && "fullWidth",
        className,
      )}
      ref={keyboardFocused ? takeFocus : undefined}
    >
      {icon}
      <span className={`${kind}_label`} style={labelStyle}>
        {label}
      </span>
    </button>
  );
}
