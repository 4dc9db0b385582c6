/*
 * Stores one row for each pair of giving and receiving step, holding unit ids grouped by section
 * name, and merges these rows into the receiver's report when it is opened. Instances are made
 * only in that merge, so a row knows a unit by its id, while saved reports and answers know it by
 * its instance id. Taking units back therefore goes through three layers in turn: the rows, the
 * saved report, and then the answers for the instances that were dropped.
 */
import { Util_newId } from "../../base/util/new-id.ts";
import { isDeepEqual } from "../../engine/deep-equal.ts";
import { IDB_connection } from "../../storage/legacy-db/connection.ts";
import { IDB_clear } from "../../storage/legacy-db/raw.ts";
import type { LegacyUnit } from "../../storage/rows/legacy-unit.ts";
import type { ReportSection, UnitInstance } from "../../storage/rows/unit-report.ts";
import type { RoutedUnits, TaskReport } from "../../storage/rows/visit-results.ts";
import { changeStepResults } from "./step-results.ts";
import { Acti_unitInstanceId, Unit_createInstance } from "./unit-instance.ts";
import { removeUnitAnswers } from "./unit-report/exhaustive-answers.ts";

// Units that one step of a visit hands over to another: they stand in the other's report from the next time it is
// opened, until the first step takes them back or the visit ends.

const storeName = "routed_units";

/** Hands units over to a section of another step. */
export function Unit_routeUnits(
  unitIds: readonly number[],
  origin: number,
  destination: number,
  sectionName: string,
): Promise<void> {
  // Reading and writing happen in one transaction, so a handover running at the same time cannot
  // be lost between the two.
  return changeStepResults([storeName], async (transaction) => {
    const routed = transaction.objectStore(storeName);
    const all: RoutedUnits[] = await routed.getAll();
    const pair = all.find(
      ({ originActivity, destinationActivity }) =>
        originActivity === origin && destinationActivity === destination,
    );
    // The rest of a stored row carries its key along, so the put replaces that row. A pair without
    // a row gets a new one.
    const { section, ...rest } = pair ?? {
      originActivity: origin,
      destinationActivity: destination,
      section: [],
    };
    await routed.put({ ...rest, section: withUnits(section, sectionName, unitIds) });
  });
}

/**
 * Joins the ids to the section of that name without repeating any: [11, 12] and then [12, 13] give
 * [11, 12, 13]. The sections passed in stay unchanged.
 */
function withUnits(
  sections: RoutedUnits["section"],
  name: string,
  unitIds: readonly number[],
): RoutedUnits["section"] {
  const present = sections.find((section) => section.name === name);
  if (!present) return [...sections, { name, units: unitIds.map((id) => ({ id })) }];
  const ids = new Set([...present.units.map(({ id }) => id), ...unitIds]);
  const units = [...ids].map((id) => ({ id }));
  return sections.map((section) => (section === present ? { name, units } : section));
}

/**
 * Sections refer to the units by instance id, so both parts have to be extended together.
 */
type Placed = { sections: ReportSection[]; displayUnits: UnitInstance[] };

/** The report of a step with the units that were handed to it, unless it shows them already. */
export function Unit_routedSections(
  destination: number,
  sections: readonly ReportSection[],
  displayUnits: readonly UnitInstance[],
  units: readonly LegacyUnit[],
  routedUnits: readonly RoutedUnits[],
): Placed {
  const byId = new Map(units.map((unit) => [unit.id, unit]));
  const handedOver = routedUnits
    .filter(({ destinationActivity }) => destinationActivity === destination)
    .flatMap(({ section }) => section);
  const start: Placed = { sections: [...sections], displayUnits: [...displayUnits] };
  // What is shown is worked out again for each handed section, so a unit handed over under two
  // names stands only in the first of them.
  return handedOver.reduce((report, { name, units }) => {
    const shown = new Set(report.displayUnits.map(({ unit }) => unit.id));
    const added = units.flatMap((entry) => {
      const unit = byId.get(entry.id);
      // A unit that is no longer known is skipped. No unit list is passed for the new instance,
      // and by that Unit_removeRoutedUnits later tells it from units that the step lists itself.
      return unit && !shown.has(entry.id)
        ? Unit_createInstance(Acti_unitInstanceId(Util_newId()), unit, entry)
        : [];
    });
    // Without this, a section would be made even when none of its units is added.
    if (added.length === 0) return report;
    return {
      sections: placeInSection(report.sections, name, added),
      displayUnits: [...report.displayUnits, ...added],
    };
  }, start);
}

function placeInSection(
  sections: readonly ReportSection[],
  name: string,
  added: readonly UnitInstance[],
): ReportSection[] {
  const ids = added.map(({ instanceId }) => instanceId);
  const place = (section: ReportSection): ReportSection => ({
    ...section,
    sectionProducts: [...section.sectionProducts, ...ids],
  });
  // An existing section keeps its order and gets the new units at its end; otherwise a section of
  // that name is put last.
  if (sections.some((section) => section.name === name)) {
    return sections.map((section) => (section.name === name ? place(section) : section));
  }
  const section = { name, label: name, type: "ready", info: "", addUnits: false, collapse: false } as const;
  return [...sections, place({ ...section, sectionProducts: [] })];
}

/**
 * Takes units back from the steps that this one handed them to, also from reports that are saved already, and what was
 * answered about them there. What such a step lists itself stays there with its answers, and so does what a third step
 * has handed to it.
 */
export async function Unit_removeRoutedUnits(
  origin: number,
  unitIds: readonly number[],
  isTakenBack: (unitId: number, destination: number) => boolean = () => true,
): Promise<void> {
  const ids = new Set(unitIds);
  const isMeant = (id: number, destination: number) => ids.has(id) && isTakenBack(id, destination);
  // Filled inside the transaction but used after it: IndexedDB commits a transaction that is left
  // idle while other work is awaited.
  const dropped = new Map<number, UnitInstance[]>();
  // Both stores are in one transaction, so the handover and the saved report change together or
  // not at all.
  await changeStepResults([storeName, "task_report"], async (transaction) => {
    const routed = transaction.objectStore(storeName);
    const taskReports = transaction.objectStore("task_report");
    const all: RoutedUnits[] = await routed.getAll();
    const withoutUnits = (row: RoutedUnits): RoutedUnits => ({
      ...row,
      section: row.section.map(({ name, units }) => ({
        name,
        units: units.filter(({ id }) => !isMeant(id, row.destinationActivity)),
      })),
    });
    // All rows are worked out before the first one is used, as the check for other givers below
    // has to see the state after the removal.
    const left = all.map((row) => (row.originActivity === origin ? withoutUnits(row) : row));

    for (const [index, row] of left.entries()) {
      // Rows that lose nothing are left alone, and so are the reports of their destinations.
      if (isDeepEqual(row, all[index])) continue;
      await routed.put(row);
      const saved: TaskReport | undefined = await taskReports.get(row.destinationActivity);
      // A step without a saved unit report needs no more than the changed row, since its report is
      // built from the rows when it is opened.
      if (saved?.report.type !== "report") continue;
      const kept = unitsHandedTo(row.destinationActivity, left);
      // Three things must hold: the step does not list the unit itself, the unit is meant by this
      // call, and no row hands it over any longer. If steps 6 and 7 both gave unit 11 to step 8,
      // it goes only after both have taken it back.
      const isDropped = ({ unit, unitListId }: UnitInstance) =>
        unitListId == null && isMeant(unit.id, row.destinationActivity) && !kept.has(unit.id);
      const units = saved.report.units.filter((unit) => !isDropped(unit));
      dropped.set(row.destinationActivity, saved.report.units.filter(isDropped));
      await taskReports.put({ ...saved, date: new Date(), report: { ...saved.report, units } });
    }
  });
  // Answers are removed by instance, so the step's own instance of the same unit keeps its
  // answers.
  for (const [destination, units] of dropped) {
    await removeUnitAnswers(
      destination,
      units.map(({ instanceId }) => instanceId),
    );
  }
}

function unitsHandedTo(destination: number, rows: readonly RoutedUnits[]): Set<number> {
  const sections = rows.flatMap((row) => (row.destinationActivity === destination ? row.section : []));
  return new Set(sections.flatMap(({ units }) => units.map(({ id }) => id)));
}

export const Unit_clearRoutedUnits = (): Promise<void> => IDB_clear(IDB_connection(), storeName);
