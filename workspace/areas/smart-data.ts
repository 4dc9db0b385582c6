/*
 * Stores key-value entries that are attached to sets of targets, and finds them again by such a
 * set. A lookup answers per requested set, with the entries of which a stored set has as many
 * targets and finds each of them in the requested one. Editing touches key and value only.
 */
import type { SmartDataTarget } from "../records.ts";
import { existing } from "../refusal.ts";
import type { Area } from "./area.ts";

export const smartData = {
  "v2.smartData.get": ({ workspace, body }) => ({
    data: body.spec.map((spec: SmartDataTarget[]) => ({
      spec,
      smartData: workspace.tables.smartData
        .all()
        .filter(({ targets }) => targets.some((target) => isSame(target, spec))),
    })),
  }),

  "v2.smartData.add": ({ workspace, body: { key, value, type, source, targets } }) => {
    const { smartData } = workspace.tables;
    const id = smartData.nextId();
    // A record can hold several sets of targets; a new one starts with the single set that was
    // sent.
    smartData.put({ id, key, value, type, source, targets: [targets], date: new Date().toISOString() });
    return { id };
  },

  "v2.smartData.edit": ({ workspace, body: { id, key, value } }) => {
    existing(workspace.tables.smartData.change(id, { key, value }), "smart data");
  },

  "v2.smartData.delete": ({ workspace, body }) => {
    workspace.tables.smartData.delete(body.id);
  },
} satisfies Area;

/** The order of what an item is attached to carries no meaning. */
const isSame = (a: SmartDataTarget[], b: SmartDataTarget[]): boolean =>
  a.length === b.length &&
  a.every((one) => b.some(({ target, id }) => one.target === target && one.id === id));
