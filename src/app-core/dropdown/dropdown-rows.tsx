import type { ReactNode } from "react";
import { AppCore_countTreeLeaves, type DropdownOption, type DropdownTreeNode } from "./dropdown-options.ts";

const named = (name: string) => `AppCore__ui__SearchableDropdown__${name}`;

type RowProps = {
  option: DropdownOption;
  isSelected: boolean;
  onPick: (id: string | number) => void;
};

export function OptionRow({ option, isSelected, onPick }: RowProps) {
  const { id, label, tagline, leftNode } = option;
  return (
    <button
      type="button"
      className={`${named("option")}${isSelected ? " selected" : ""}`}
      aria-pressed={isSelected}
      onClick={() => onPick(id)}
    >
      {leftNode && <div className={named("leftNode")}>{leftNode}</div>}
      <div className={named("optionTexts")}>
        <quelby-ellipsis className={named("optionLabel")}>{label}</quelby-ellipsis>
        {tagline && <quelby-ellipsis className={named("optionTagline")}>{tagline}</quelby-ellipsis>}
      </div>
    </button>
  );
}

type TreeProps = {
  nodes: readonly DropdownTreeNode[];
  isTopLevel?: boolean;
  expanded: ReadonlySet<string | number>;
  onToggle: (categoryId: string | number) => void;
  renderOption: (option: DropdownOption) => ReactNode;
};

/** Categories that open and close, with the options in them. */
export function OptionTree({ nodes, isTopLevel = false, ...shared }: TreeProps) {
  return (
    <div className={named("tree")}>
      {nodes.map((node, at) =>
        node.children ? (
          <Category
            key={node.data.id}
            {...shared}
            category={node.data}
            nodes={node.children}
            hasSeparator={!isTopLevel || at > 0}
          />
        ) : (
          shared.renderOption(node.data)
        ),
      )}
    </div>
  );
}

type CategoryProps = Omit<TreeProps, "isTopLevel"> & { category: DropdownOption; hasSeparator: boolean };

function Category({ category, nodes, hasSeparator, ...shared }: CategoryProps) {
  const count = AppCore_countTreeLeaves(nodes);
  if (count === 0) return null;
  const isExpanded = shared.expanded.has(category.id);
  return (
    <div className={named("category")}>
      {hasSeparator && <div className={named("category-seperator")} />}
      <button
        type="button"
        className={named("category-item")}
        aria-expanded={isExpanded}
        onClick={() => shared.onToggle(category.id)}
      >
        <div className={`${named("category-chevron")} ${isExpanded ? "expanded" : "collapsed"}`}>
          <ChevronIcon />
        </div>
        <quelby-ellipsis className={named("category-label")}>{category.label}</quelby-ellipsis>
        <div className={named("category-count")}>{count}</div>
      </button>
      {isExpanded && (
        <div className={named("category-children")}>
          <OptionTree {...shared} nodes={nodes} />
        </div>
      )}
    </div>
  );
}

function ChevronIcon() {
  return (
    <svg width="20" height="20" viewBox="0 0 24 24" fill="currentColor" aria-hidden="true">
      <path d="m6.7 8 5.3 5.3L17.3 8l1.4 1.4-6.7 6.7-6.7-6.7z" />
    </svg>
  );
}
