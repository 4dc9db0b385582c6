/*
 * Chooses the unit lists that apply to a step and turns them into the sections and units of a new
 * report. Sections refer to units by instance id, so a unit of several lists can stand in several
 * sections and still be one instance. Nothing is read or stored here: callers filter the lists,
 * read their units and pass both to the builder.
 */
import { Util_isActiveBetween } from "../../../base/util/dates.ts";
import { Util_newId } from "../../../base/util/new-id.ts";
import type { Campaign } from "../../../storage/rows/campaign.ts";
import type { LegacyUnit, UnitList } from "../../../storage/rows/legacy-unit.ts";
import type { ReportSection, UnitInstance } from "../../../storage/rows/unit-report.ts";
import type { ActionType } from "../../../storage/rows/workflow.ts";
import { Acti_unitInstanceId, Unit_createInstance } from "../unit-instance.ts";

/** The lists of a location that a step is about. */
export function Acti_unitListsForAction(
  unitLists: readonly UnitList[],
  locationId: number,
  campaign: Pick<Campaign, "unitLists"> | null | undefined,
  { options }: Pick<ActionType, "options">,
): UnitList[] {
  // A missing campaign, or missing types, limits nothing, whereas an empty array lets no list
  // through. A list without locations is never taken.
  const types: string[] | undefined = options?.unitListTypes;
  return unitLists.filter(
    ({ id, type, locations, units }) =>
      locations?.includes(locationId) &&
      units.length > 0 &&
      (campaign?.unitLists?.includes(id) ?? true) &&
      (types?.includes(type) ?? true),
  );
}

/** What a new report shows: a section for each list, and those for the rest and for what is done. */
export function Acti_buildUnitListSections(
  unitLists: readonly UnitList[],
  units: readonly LegacyUnit[],
): { sections: ReportSection[]; displayUnits: UnitInstance[] } {
  const known = new Map(units.map((unit) => [unit.id, unit]));
  // Shared by all lists: the first one with a unit creates its instance, and later ones refer to
  // it.
  const placed = new Map<number, UnitInstance>();
  const displayUnits: UnitInstance[] = [];

  const sectionOf = (list: UnitList): ReportSection => {
    const { id, name, data } = list;
    const entries = data?.addUnits ? [] : list.units; // people fill it themselves
    const shown = entries.flatMap((entry) => {
      const unit = known.get(entry.id);
      // The dates belong to the entry, not the unit: a unit whose entry has ended in one list can
      // still be shown by another.
      if (!unit || !Util_isActiveBetween(entry.startDate, entry.endDate)) return [];
      const earlier = placed.get(unit.id);
      if (earlier) return earlier;
      const added = Unit_createInstance(
        Acti_unitInstanceId(Util_newId()),
        unit,
        { ...entry, id: unit.id },
        id,
      );
      displayUnits.push(added);
      return added;
    });
    // Done only after the whole list, so instances are shared between lists but not within one.
    // Two entries for unit 7 in the same list give two instances, and later lists refer to the
    // second.
    for (const unit of shown) placed.set(unit.unit.id, unit);
    return {
      name: `sku_${id}`,
      label: name,
      type: "ready",
      unitListId: id,
      info: data?.info,
      addUnits: !!data?.addUnits,
      collapse: false,
      sectionProducts: shown.map(({ instanceId }) => instanceId),
    };
  };

  const empty = { info: null, addUnits: false, collapse: false, sectionProducts: [] };
  const sections = unitLists.filter((list) => list.units.length > 0).map(sectionOf);
  // Even without any list, a report has these two closing sections.
  return {
    sections: [
      ...sections,
      { name: "ready", label: "report.products", type: "ready", ...empty },
      { name: "finish", label: "report.finished", type: "finished", ...empty },
    ],
    displayUnits,
  };
}
