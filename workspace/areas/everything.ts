/*
 * Answers a device's sync with the rows that changed since the moment it names. The large answer
 * gathers many tables and adds the workspace's sync time; the smaller operations do the same for
 * one table each. Locations are narrowed to the person's own, and reports to completed visits in a
 * shorter form.
 */
import type { Report, Unit } from "../records.ts";
import type { Table } from "../table.ts";
import type { Area } from "./area.ts";
import { momentOf } from "./syncing.ts";

/** The sync of everything that visits need, in one answer. */
export const everything = {
  "sync.v2": ({ workspace, person, body }) => {
    const { tables, settings } = workspace;
    const since = momentOf(body.since);
    const changed = <Item extends object>(table: Table<Item>) => table.changedSince(since).items;
    // Somebody without a list gets every location, but an empty list gives none.
    const own = ({ id }: { id: number }) => person.locations?.includes(id) ?? true;
    // Used twice: as rows, and for the names among the dynamic texts. A text of the settings under
    // the same key wins over the unit's name.
    const units = changed(tables.units);
    const result = {
      locations: changed(tables.locations)
        .filter(own)
        .map((location) => ({ ...withoutAddress, ...location })),
      locationFocusLists: changed(tables.focusLists),
      issues: changed(tables.issues),
      smartDataOrdering: changed(tables.smartDataOrdering),
      smartData: changed(tables.smartData),
      deletedSmartData: tables.smartData.changedSince(since).deleted.map(({ id }) => id),
      actions: changed(tables.actionTypes),
      units,
      unitTypes: changed(tables.unitTypes),
      unitLists: changed(tables.unitLists),
      campaigns: changed(tables.procedures),
      reports: changed(tables.reports).filter(isVisit).map(toVisitReport),
      language: { ...settings.language, dynamic: { ...unitNames(units), ...settings.language.dynamic } },
    };
    // Spread last, so the settings can replace even `result` or `time`.
    return { result, time: workspace.syncTime(), ...settings.syncAnswer };
  },

  "forms.getAll": ({ workspace, body }) => ({
    forms: workspace.tables.forms.changedSince(momentOf(body.since)).items,
  }),

  "buzz.getFixes": ({ workspace, body }) => ({
    fixes: workspace.tables.fixes.changedSince(momentOf(body.since)).items,
  }),

  "v2.processFlow.getAll": ({ workspace, body }) => ({
    processFlows: workspace.tables.processFlows.changedSince(momentOf(body.since)).items,
  }),
} satisfies Area;

/**
 * Lies under each location's own fields: one that has only a city keeps it and gets empty texts
 * for the other three.
 */
const withoutAddress = { address1: "", address2: "", city: "", postCode: "" };

/** The search page finds the name of a unit among the customer's texts, under this key. */
const unitNames = (units: Unit[]): Record<string, string> =>
  Object.fromEntries(units.map(({ id, name }) => [`unit${id}`, name]));

/**
 * Compared with `undefined`, so that a location with the id 0 would count.
 */
const isVisit = ({ state, location }: Report) => state === "completed" && location !== undefined;

const toVisitReport = ({ id, clientId, location, endDate }: Report) => ({
  id,
  clientId,
  location,
  date: endDate,
  items: [],
});
