import type { ReactNode } from "react";
import { Util_textSearch } from "../../base/util/texts.ts";

export type DropdownOption<Id extends string | number = string | number> = {
  id: Id;
  label: string;
  tagline?: string;
  leftNode?: ReactNode;
};

/** An option. With `children`, even an empty list, it is a category, of which only the label counts. */
export type DropdownTreeNode<Id extends string | number = string | number> = {
  data: DropdownOption<Id>;
  children?: DropdownTreeNode<Id>[] | null;
};

type Ids = ReadonlySet<string | number>;
const none: Ids = new Set();

/** How many different options stand below the nodes, but for the hidden ones. */
export function AppCore_countTreeLeaves(nodes: readonly DropdownTreeNode[], hidden = none): number {
  const ids = new Set<string | number>();
  const collect = ({ data, children }: DropdownTreeNode) => {
    if (children) children.forEach(collect);
    else if (!hidden.has(data.id)) ids.add(data.id);
  };
  nodes.forEach(collect);
  return ids.size;
}

/** A row of the open tree: a category has the number of its options, an open one its rows. */
export type TreeRow<Id extends string | number = string | number> = {
  data: DropdownOption<Id>;
  count?: number;
  rows?: TreeRow<Id>[];
};

/** The first rows of a tree, from the top down. Categories without any option are left out. */
export function firstTreeRows<Id extends string | number>(
  nodes: readonly DropdownTreeNode<Id>[],
  expanded: Ids,
  most: number,
  hidden = none,
): TreeRow<Id>[] {
  let room = most;
  const rowsOf = (nodes: readonly DropdownTreeNode<Id>[]): TreeRow<Id>[] => {
    const rows: TreeRow<Id>[] = [];
    for (const { data, children } of nodes) {
      if (room === 0) break;
      const count = children ? AppCore_countTreeLeaves(children, hidden) : undefined;
      if (count === 0 || (!children && hidden.has(data.id))) continue;
      room--;
      rows.push({ data, count, rows: children && expanded.has(data.id) ? rowsOf(children) : undefined });
    }
    return rows;
  };
  return rowsOf(nodes);
}

/** The options whose label or tagline contains the text, whatever the case and accents. */
export function searchOptions<Option extends DropdownOption>(
  options: readonly Option[],
  searchTerm: string,
): readonly Option[] {
  if (searchTerm === "") return options;
  const isFound = Util_textSearch(searchTerm);
  return options.filter(({ label, tagline }) => isFound(label) || isFound(tagline ?? ""));
}
