import type { ReactNode } from "react";

export type DropdownOption<Id extends string | number = string | number> = {
  id: Id;
  label: string;
  tagline?: string;
  leftNode?: ReactNode;
};

/** Without children it stands for the option, with any (even none) for a category that only has its label. */
export type DropdownTreeNode<Id extends string | number = string | number> = {
  data: DropdownOption<Id>;
  children?: DropdownTreeNode<Id>[] | null;
};

/** How many different options stand below the nodes. */
export function AppCore_countTreeLeaves(nodes: readonly DropdownTreeNode[]): number {
  const ids = new Set<string | number>();
  const collect = ({ data, children }: DropdownTreeNode) => {
    if (children) children.forEach(collect);
    else ids.add(data.id);
  };
  nodes.forEach(collect);
  return ids.size;
}

/** The options whose label or tagline contains the text, whatever the case. */
export function searchOptions<Option extends DropdownOption>(
  options: readonly Option[],
  searchTerm: string,
): Option[] {
  const wanted = searchTerm.toLowerCase();
  return options.filter(({ label, tagline }) =>
    [label, tagline].some((text) => text?.toLowerCase().includes(wanted)),
  );
}
