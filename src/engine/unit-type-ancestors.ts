type WithParents<Id> = { parents: readonly Id[] };

/**
 * The ids of all ancestors of a unit or unit type: each parent is followed by its own ancestors.
 * An ancestor reached by two paths comes twice.
 */
export function unitTypeAncestors<Id>(
  record: WithParents<Id>,
  recordsById: ReadonlyMap<Id, WithParents<Id>>,
): Id[] {
  return ancestors([record], recordsById);
}

function ancestors<Id>(
  path: readonly WithParents<Id>[],
  recordsById: ReadonlyMap<Id, WithParents<Id>>,
): Id[] {
  return path.at(-1)!.parents.flatMap((id) => {
    const parent = recordsById.get(id);
    if (!parent) throw new Error(`Could not find parent: ${id}`);
    if (path.includes(parent)) return []; // the parents go in a circle
    return [id, ...ancestors([...path, parent], recordsById)];
  });
}
