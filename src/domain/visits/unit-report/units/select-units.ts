/*
 * Keeps the selection in `ReportState.actionUnits` and tells the pages of each change through
 * `select`. Toggling a unit removes it or hands it on to `Rpts_selectUnit`, which guards the rule
 * of one section. Toggling a section replaces the whole selection.
 */
import { Logg_trackEvent } from "../../../../base/log/analytics.ts";
import type { UnitInstance, UnitInstanceId } from "../../../../storage/rows/unit-report.ts";
import { ReportState, Rpts_emitChange } from "../../report-state.ts";
import { Rpts_sectionUnits } from "../unit-instances.ts";

// The selected units are always those of one section.

let counted: readonly UnitInstance[] = [];
let selectedIds: ReadonlySet<UnitInstanceId> = new Set();

/** Quick to tell: every unit on the page asks with each change. */
export function isUnitSelected(id: UnitInstanceId): boolean {
  const selected = ReportState.actionUnits.get();
  // The array itself is the cache key: the ids are gathered once for each new array. A selection
  // altered in place would go unnoticed here, so changes have to set a new array.
  if (selected !== counted) {
    counted = selected;
    selectedIds = new Set(selected.map(({ instanceId }) => instanceId));
  }
  return selectedIds.has(id);
}

function select(units: UnitInstance[]): void {
  ReportState.actionUnits.set(units);
  Rpts_emitChange();
}

/** A unit can stand in several sections. */
const areInOneSection = (units: readonly UnitInstance[]) =>
  !!ReportState.report
    .get()
    ?.sections.some((section) => Rpts_sectionUnits(section, units).length === units.length);

const isSame = (unit: UnitInstance) => (other: UnitInstance) => other.instanceId === unit.instanceId;

export function Rpts_selectUnit(unit: UnitInstance): void {
  Logg_trackEvent("Start", { label: "report.selectUnit" });
  const selected = ReportState.actionUnits.get();
  // With A and B selected from one section, a tap on C that shares no section with both leaves
  // just C. A unit that is selected already stands in this list twice, but the lengths still
  // match.
  const others = areInOneSection([...selected, unit]) ? selected : [];
  select(others.some(isSame(unit)) ? others : [...others, unit]);
}

export function Rpts_toggleUnitSelection(unit: UnitInstance): void {
  Logg_trackEvent("Start", { label: "report.toggleUnitSelection" });
  const selected = ReportState.actionUnits.get();
  if (selected.some(isSame(unit))) select(selected.filter((other) => !isSame(unit)(other)));
  else Rpts_selectUnit(unit);
}

export function Rpts_toggleSectionSelection(name: string, isAllSelected: boolean): void {
  Logg_trackEvent("Start", { label: "report.toggleSectionSelection" });
  const report = ReportState.report.get();
  const section = report?.sections.find((one) => one.name === name);
  if (report && section) select(isAllSelected ? [] : Rpts_sectionUnits(section, report.units));
}
