/*
 * Moves units between the sections of a report: on to a stage, to the finished ones, or back to
 * their list or ready. Sections hold only instance ids, so each move first takes the ids out
 * wherever they are and then adds them to the target. Moving on and finishing also put the given
 * units in place of the report's own, while placing them back changes the sections alone.
 */
import { Util_sorted, Util_unique } from "../../../../base/util/collections.ts";
import type { ProcessFlowNext } from "../../../../storage/rows/process-flow.ts";
import type { ReportSection, UnitInstance, UnitReport } from "../../../../storage/rows/unit-report.ts";
import { nextQuestion } from "./routes.ts";
import { PF_appendQuestion } from "./trail.ts";

// Each gives new records, and leaves the given ones as they are.

type Units = readonly UnitInstance[];

const idsOf = (units: Units) => units.map(({ instanceId }) => instanceId);

const withIds = (section: ReportSection, ids: ReportSection["sectionProducts"]): ReportSection => ({
  ...section,
  sectionProducts: Util_unique([...section.sectionProducts, ...ids]),
});

export function PF_removeUnitsFromSections(
  sections: readonly ReportSection[],
  units: Units,
): ReportSection[] {
  const removed = new Set(idsOf(units));
  // A section that has none of the units stays the same object.
  return sections.map((section) =>
    section.sectionProducts.some((id) => removed.has(id))
      ? { ...section, sectionProducts: section.sectionProducts.filter((id) => !removed.has(id)) }
      : section,
  );
}

/** Puts units back where a new report has them. */
export function PF_placeUnitsInSections(report: UnitReport, units: Units): UnitReport {
  const sections = PF_removeUnitsFromSections(report.sections, units);
  const listIds = new Set(sections.map(({ unitListId }) => unitListId));
  // listIds holds undefined as soon as one section has no list. Without the test for null, a unit
  // without a list would count as listed and be put nowhere.
  const isListed = ({ unitListId }: UnitInstance) => unitListId != null && listIds.has(unitListId);
  // This includes units with a unitListId for which the report has no section.
  const unlisted = idsOf(units.filter((unit) => !isListed(unit)));
  const placed = sections.map((section) => {
    if (section.unitListId != null) {
      return withIds(section, idsOf(units.filter(({ unitListId }) => unitListId === section.unitListId)));
    }
    return section.name === "ready" && section.type === "ready" ? withIds(section, unlisted) : section;
  });
  return { ...report, sections: placed };
}

/**
 * A new stage is appended last, and sorting by this order brings it before the finished section:
 * ready, finish, Check becomes ready, Check, finish. A type that is missing here would get -1 and
 * sort to the front.
 */
const order: ReportSection["type"][] = ["ready", "stage", "finished"];

export function PF_moveUnitsToSection(
  next: ProcessFlowNext & { type: "new-section" },
  report: UnitReport,
  units: Units,
): { report: UnitReport; actionUnits: UnitInstance[] } {
  const { name, display } = next;
  const left = PF_removeUnitsFromSections(report.sections, units);
  const present = left.find((section) => section.name === name);
  // present is taken from left, where the moved ids are already gone. A unit that was in this
  // section before thus goes to its end instead of standing there twice: 1 in Check, moved again
  // with 2, gives 1,2.
  const ids = [...(present?.sectionProducts ?? []), ...idsOf(units)];
  const created = { name, label: name, display, info: "", addUnits: false, collapse: false } as const;
  const sections = present
    ? left.map((section) => (section.name === name ? { ...section, sectionProducts: ids } : section))
    : [...left, { ...created, type: "stage" as const, sectionProducts: ids }];

  // When no question follows, the units keep their trails but are still returned as actionUnits.
  const id = nextQuestion(next);
  const actionUnits = units.map((unit) =>
    id === undefined ? unit : { ...unit, processFlow: PF_appendQuestion({ id }, unit.processFlow) },
  );
  return {
    report: {
      ...report,
      sections: Util_sorted(sections, (a, b) => order.indexOf(a.type) - order.indexOf(b.type)),
      units: PF_replaceUnits(report.units, actionUnits),
    },
    actionUnits,
  };
}

export function PF_finishUnits(units: Units, report: UnitReport): UnitReport {
  // Needs a section of the type finished, as the ids have already been taken out of all others.
  const sections = PF_removeUnitsFromSections(report.sections, units).map((section) =>
    section.type === "finished" ? withIds(section, idsOf(units)) : section,
  );
  return { ...report, sections, units: PF_replaceUnits(report.units, units) };
}

/** The units, each as it was updated; others are not added. */
export function PF_replaceUnits(units: Units, updated: Units): UnitInstance[] {
  const byId = new Map(updated.map((unit) => [unit.instanceId, unit]));
  return units.map((unit) => byId.get(unit.instanceId) ?? unit);
}
