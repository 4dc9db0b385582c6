/*
 * Draws the bar above a section: an optional control, the title and a button that folds the
 * section. It keeps no state of its own: a tap hands the name to onToggleCollapse, and the arrow
 * turns only when the parent passes another collapsed.
 */
import type { ReactNode } from "react";
import { UI_Icon } from "../../../../app-core/ui/icon.tsx";
import { onColour } from "../../../../app-core/ui/on-colour.ts";
import { I18N_pickCurrent } from "../../../../i18n/inline-texts.ts";
import "../../../../css/icons.css";
import "./unit-report.css";

type Props = {
  name: string;
  /**
   * Plain text for the button's aria-label. The title that people see comes as children, which can
   * hold elements.
   */
  label: string;
  color?: string;
  /** Stands before the title. */
  select?: ReactNode;
  collapsed: boolean;
  onToggleCollapse: (name: string) => void;
  children: ReactNode;
};

export function Rpts_SectionHeader(props: Props) {
  const { name, label, color, select, collapsed, onToggleCollapse, children } = props;
  return (
    <div className="Rpts_SectionHeader" style={color ? onColour(color) : undefined}>
      {select}
      <h2 className="Rpts_SectionHeader_title">{children}</h2>
      <button
        type="button"
        className="Rpts_SectionHeader_collapse"
        aria-expanded={!collapsed}
        aria-label={`${I18N_pickCurrent({ enGB: "Show" })} ${label}`}
        onClick={() => onToggleCollapse(name)}
      >
        {UI_Icon(collapsed ? "up" : "down")}
      </button>
    </div>
  );
}
