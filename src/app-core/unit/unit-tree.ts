/*
 * Builds the tree for browsing units by category. It starts from the ancestors that have no parent
 * among the ancestors and follows their `children` down, turning each id into a category, a unit
 * or nothing. Units that no ancestor lists are added at the top, and each level is sorted on its
 * own.
 */
import { Util_compact, Util_mapBy, Util_sorted, Util_unique } from "../../base/util/collections.ts";
import { Util_compareTexts } from "../../base/util/texts.ts";
import type { DropdownOption, DropdownTreeNode } from "../dropdown/dropdown-options.ts";
import type { KnownUnit, UnitRef } from "./unit-ref.ts";

type Node = DropdownTreeNode<number>;

/** The units below their ancestors, each level by name whatever the case. Units without ancestors stand at the top. */
export function unitTree(
  units: readonly UnitRef[],
  ancestors: readonly KnownUnit[],
  toOption: (unit: UnitRef) => DropdownOption<number>,
): Node[] {
  if (ancestors.length === 0) return [];
  const unitsById = Util_mapBy(units, "id");
  const ancestorsById = Util_mapBy(ancestors, "id");

  // `above` holds the ids on the way down to this level, not all that were visited, so a unit may
  // stand under several categories but never below itself.
  const nodesOf = (ids: readonly number[], above: readonly number[] = []): Node[] => {
    const nodes = ids.map((id): Node | undefined => {
      const ancestor = ancestorsById.get(id);
      const unit = unitsById.get(id);
      if (above.includes(id)) return undefined; // faulty data: a unit below itself
      // The ancestor goes first: an id found in both lists becomes a category and is not repeated
      // as a unit.
      if (ancestor) return { data: toOption(ancestor), children: nodesOf(ancestor.children, [...above, id]) };
      return unit && { data: toOption(unit) };
    });
    return byLabel(Util_compact(nodes));
  };

  const roots = ancestors.filter(({ parents }) => !parents.some((id) => ancestorsById.has(id)));
  const below = new Set(ancestors.flatMap(({ children }) => children));
  // Only the `children` of the ancestors count here; a unit's own `parents` are not looked at.
  const orphans = units.filter(({ id }) => !below.has(id) && !ancestorsById.has(id));
  return byLabel([
    ...nodesOf(Util_unique(roots.map(({ id }) => id))),
    ...orphans.map((unit) => ({ data: toOption(unit) })),
  ]);
}

function byLabel(nodes: readonly Node[]): Node[] {
  // Lower case is worked out once for each node, not again at every comparison of the sort.
  const labels = new Map(nodes.map((node) => [node, node.data.label.toLowerCase()]));
  return Util_sorted(nodes, (a, b) => Util_compareTexts(labels.get(a)!, labels.get(b)!));
}
