import type { MouseEvent, ReactNode } from "react";
import "./controls.css";

type Props = {
  title: ReactNode;
  onTitleClick?: (event: MouseEvent) => void;
  left?: ReactNode;
  right?: ReactNode;
};

/** The classic bar: a centred title between two icon buttons. */
export function AppBar({ title, onTitleClick, left, right }: Props) {
  return (
    <header className="AppBar">
      <div className="AppBar_side">{left}</div>
      {/* biome-ignore lint/a11y: a shortcut; the left button does the same from the keyboard */}
      <h1 className="AppBar_title" onClick={onTitleClick}>
        {title}
      </h1>
      <div className="AppBar_side">{right}</div>
    </header>
  );
}
