import type { CSSProperties, MouseEvent, ReactNode } from "react";
import "../../css/controls.css";

type Props = {
  /** What a screen reader says. */
  label: string;
  children?: ReactNode;
  disabled?: boolean;
  onClick?: (event: MouseEvent<HTMLButtonElement>) => void;
  style?: CSSProperties;
  className?: string;
  id?: string;
};

export function IconButton({ label, className = "", ...button }: Props) {
  return <button type="button" aria-label={label} className={`IconButton ${className}`.trim()} {...button} />;
}
