type WithParents<Id> = { parents: readonly Id[] };

/**
 * Adds the ids of the record's ancestors to those found before, each parent followed by its own ancestors. Serves units
 * as well as their types. No parent is visited twice: where all have two parents, the paths double with each level.
 */
export function unitTypeAncestors<Id>(
  record: WithParents<Id>,
  recordsById: ReadonlyMap<Id, WithParents<Id>>,
  found = new Set<Id>(),
): Set<Id> {
  for (const id of record.parents) {
    if (found.has(id)) continue;
    const parent = recordsById.get(id);
    if (!parent) throw new Error(`Could not find parent: ${id}`);
    found.add(id);
    unitTypeAncestors(parent, recordsById, found);
  }
  return found;
}
