/*
 * Draws a heading with the number of units, and the units below it while the section is open.
 * Whether it is folded is kept by the caller, which hears of taps through `onToggleCollapse`.
 */
import type { ReactNode } from "react";
import { classNames } from "../../../app-core/class-names.ts";
import type { ReportSection } from "../../../storage/rows/unit-report.ts";
import { Rpts_SectionHeader } from "./units/section-header.tsx";

type Props = Pick<ReportSection, "name" | "label" | "type"> & {
  count: number;
  collapsed: boolean;
  onToggleCollapse: (name: string) => void;
  /** Drawn while the section is open. */
  children: ReactNode;
};

/** A section of units that can be folded. */
export function Rpts_ReportSection({
  name,
  label,
  type,
  count,
  collapsed,
  onToggleCollapse,
  children,
}: Props) {
  // Folding removes the children instead of hiding them, so state inside them is lost. The count
  // comes as its own prop and stays right while folded.
  return (
    <section className={classNames("report-section", type)}>
      <Rpts_SectionHeader name={name} label={label} collapsed={collapsed} onToggleCollapse={onToggleCollapse}>
        {`${label} (${count})`}
      </Rpts_SectionHeader>
      <div className={classNames("item-group", collapsed && "collapse")}>{!collapsed && children}</div>
    </section>
  );
}
