import { Util_mapBy } from "../../base/util/collections.ts";
import { fetchUnitsByIds } from "./units.ts";

let batch: { ids: Set<number>; names: Promise<Map<number, { name: string }>> } | undefined;

/** For the rows of a list: those that are drawn together have their units read together. */
export async function fetchUnitName(unitId: number): Promise<string | undefined> {
  batch ??= beginBatch();
  batch.ids.add(unitId);
  return (await batch.names).get(unitId)?.name;
}

function beginBatch() {
  const ids = new Set<number>();
  const read = async () => {
    await null; // the other rows ask in the same turn
    batch = undefined;
    return Util_mapBy(await fetchUnitsByIds([...ids]), "id");
  };
  return { ids, names: read() };
}
