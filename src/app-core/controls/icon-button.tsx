import type { CSSProperties, MouseEvent, ReactNode } from "react";
import { classNames } from "../class-names.ts";
import "./controls.css";

type Props = {
  /** What a screen reader says. */
  label: string;
  children?: ReactNode;
  disabled?: boolean;
  /** For a button that leads to another page. */
  role?: "link";
  onClick?: (event: MouseEvent<HTMLButtonElement>) => void;
  style?: CSSProperties;
  className?: string;
  id?: string;
};

export function IconButton({ label, className, ...button }: Props) {
  return (
    <button type="button" aria-label={label} className={classNames("IconButton", className)} {...button} />
  );
}
