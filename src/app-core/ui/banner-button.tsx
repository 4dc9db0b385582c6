/*
 * Wraps the raised button in a fixed large look and keeps its clicks from reaching the elements
 * around it.
 */
import type { MouseEvent } from "react";
import { type ButtonProps, RaisedButton } from "../controls/button.tsx";
import "./older.css";

/** The main action at the foot of a screen: tall, and as wide as the screen. */
export function UI_BannerButton({ onClick, ...props }: ButtonProps) {
  const { disabled, secondary } = props;
  const click = (event: MouseEvent<HTMLButtonElement>) => {
    event.preventDefault();
    event.stopPropagation();
    onClick?.(event);
  };
  // The caller's props come after the defaults, so a passed `style` replaces the whole object,
  // minimum height included. The click handler comes last and is dropped when disabled.
  return (
    <RaisedButton
      primary={!secondary}
      fullWidth
      className="UI_BannerButton_root"
      style={{ minHeight: 85, background: disabled ? "var(--grey6)" : undefined }}
      labelStyle={{
        fontSize: "1.25rem",
        fontFamily: "var(--font-black)",
        letterSpacing: "0.075em",
        color: disabled ? "var(--white)" : undefined,
      }}
      {...props}
      onClick={disabled ? undefined : click}
    />
  );
}
