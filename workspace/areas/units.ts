/*
 * Hands out the units that changed since a given moment, with shared defaults for fields that a
 * stored unit lacks, and lists all unit types.
 */
import type { Area } from "./area.ts";
import { momentOf } from "./syncing.ts";

const plain = { data: {}, parents: [], children: [], version: 1, isDeleted: false };

export const units = {
  syncUnits: ({ workspace, query }) => ({
    units: workspace.tables.units
      .changedSince(momentOf(query.lastSyncTime))
      .items.map((unit) => ({ ...plain, ...unit })),
    syncTime: workspace.syncTime(),
  }),

  getAllUnitTypesWithNames: ({ workspace }) => workspace.tables.unitTypes.all(),
} satisfies Area;
