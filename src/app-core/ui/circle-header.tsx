/*
 * Sets a circle beside a header and an optional subheader, whose box is left out when there is
 * none.
 */
import type { ReactNode } from "react";
import "./older.css";

type Props = { circle: ReactNode; header: ReactNode; subheader?: ReactNode };

export function UI_CircleHeader({ circle, header, subheader }: Props) {
  return (
    <div className="UI_CircleHeader">
      {circle}
      <div>
        <div className="UI_CircleHeader_header">{header}</div>
        {subheader && <div className="UI_CircleHeader_subheader">{subheader}</div>}
      </div>
    </div>
  );
}
