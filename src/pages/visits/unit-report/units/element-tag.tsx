import { memo } from "react";
import { classNames } from "../../../../app-core/class-names.ts";
import type { InfoPill } from "../../../../storage/rows/unit-report.ts";
import { displayStyle } from "./display-style.ts";
import "../../../../css/icons.css";

/** A tag on a unit's tile: what an answer says about the unit, in a word. */
export const Rpts_ElementTag = memo(function Rpts_ElementTag({ info }: { info: InfoPill }) {
  const { icon, style, content } = info;
  return (
    <span className="element-tag" style={displayStyle(style)}>
      {icon && <span className={classNames("icon", `icon-${icon}`)} />}
      <span>{content.map(({ value }) => value).join("")}</span>
    </span>
  );
});
