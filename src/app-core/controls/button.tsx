import type { CSSProperties, MouseEvent, ReactNode } from "react";
import "../../css/controls.css";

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
  return <TextButton {...props} kind="FlatButton" />;
}

/** A filled button: the main action of a place. */
export function RaisedButton(props: ButtonProps) {
  return <TextButton {...props} kind="RaisedButton" />;
}

function TextButton({ kind, ...props }: ButtonProps & { kind: "FlatButton" | "RaisedButton" }) {
  const { label, icon, primary, secondary, fullWidth, keyboardFocused, labelStyle, className, ...button } =
    props;
  const names = [kind, primary && "primary", secondary && "secondary", fullWidth && "fullWidth", className];
  return (
    <button
      type="button"
      {...button}
      className={names.filter(Boolean).join(" ")}
      ref={keyboardFocused ? takeFocus : undefined}
    >
      {icon}
      <span className={`${kind}_label`} style={labelStyle}>
        {label}
      </span>
    </button>
  );
}

/** The attribute counts when a dialog opens around the element, the call when it is open already. */
export function takeFocus(element: HTMLElement | null) {
  if (!element) return;
  element.autofocus = true;
  element.focus();
}
