import { DS_getData } from "../../../base/store/get-data.ts";
import { fetchUnitsByIds } from "../../../domain/workflows/units.ts";
import { I18N_slug } from "../../../i18n/translate.ts";
import { posts, procedures } from "../../../storage/main-db/main-db.ts";

/** A procedure or a unit, by the name that people know it by. */
export type SearchItem = { type: "procedure" | "unit"; id: number; name: string; postsCount: number };

type PostCounts = { byProcedure: Map<number, number>; byUnit: Map<number, number> };

/** The procedures assigned to the person, and the units in use. */
export async function Srch_fetchSearchItems(): Promise<SearchItem[]> {
  const unitIds = [...DS_getData().activeUnitIds];
  const [known, ownNames, { byProcedure, byUnit }] = await Promise.all([
    procedures().toArray(),
    namesOfNewUnits(unitIds),
    Srch_countPostsByTarget(),
  ]);
  const assigned = known.filter(({ isAssigned, isDeleted }) => isAssigned && !isDeleted);
  return [
    ...assigned.map(({ id, name }) => ({
      ...{ type: "procedure" as const, id, name: I18N_slug(name) },
      postsCount: byProcedure.get(id) ?? 0,
    })),
    ...unitIds.map((id) => ({
      ...{ type: "unit" as const, id, name: ownNames.get(id) ?? I18N_slug(nameKey(id)) },
      postsCount: byUnit.get(id) ?? 0,
    })),
  ];
}

/** A post of a unit that names a procedure counts for both. */
export async function Srch_countPostsByTarget(): Promise<PostCounts> {
  const counts: PostCounts = { byProcedure: new Map(), byUnit: new Map() };
  for (const { procedure, unit, isDeleted, status } of await posts().toArray()) {
    if (isDeleted || status === "syncFailed") continue;
    count(counts.byProcedure, procedure);
    count(counts.byUnit, unit);
  }
  return counts;
}

function count(counts: Map<number, number>, id: number | null): void {
  if (id !== null && id >= 0) counts.set(id, (counts.get(id) ?? 0) + 1);
}

/** Where the customer's texts hold the name of a unit. */
const nameKey = (unitId: number) => `unit${unitId}`;

/** The names of the units that have none in the customer's texts: units may arrive before those. */
async function namesOfNewUnits(unitIds: number[]): Promise<Map<number, string>> {
  const unnamed = unitIds.filter((id) => I18N_slug(nameKey(id)) === nameKey(id));
  return new Map((await fetchUnitsByIds(unnamed)).map(({ id, name }) => [id, name]));
}
