/*
 * Draws the rows of the open dropdown, either plain options or a tree of categories that calls
 * itself for each open one. Nothing here holds state: whether a category is open is read from the
 * presence of its `rows`, and clicks go up through callbacks. Each row is one button, and the
 * dropdown relies on that when it counts buttons to see how many rows are drawn.
 */
import type { MouseEvent, ReactNode } from "react";
import type { DropdownOption, TreeRow } from "./dropdown-options.ts";

const named = (name: string) => `AppCore__ui__SearchableDropdown__${name}`;

type RowProps = {
  option: DropdownOption;
  isSelected: boolean;
  onPick: (id: string | number) => void;
};

/**
 * `type="button"` keeps a click from submitting a form around the dropdown.
 */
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

type TreeProps<Id extends string | number> = {
  rows: readonly TreeRow<Id>[];
  isTopLevel?: boolean;
  /** `category` is the row with what is in it. */
  onToggle: (categoryId: Id, category: HTMLElement) => void;
  /**
   * What it returns goes straight into a mapped array, so it needs a `key`.
   */
  renderOption: (option: DropdownOption<Id>) => ReactNode;
};

/** Categories that open and close, with the options in them. */
export function OptionTree<Id extends string | number>(props: TreeProps<Id>) {
  const { rows, isTopLevel = false, onToggle, renderOption } = props;
  // A missing `count` marks an option. `onToggle` gets the button's parent, so the button has to
  // stay a direct child of the category's element. `isTopLevel` is not handed down: within a
  // category even the first subcategory has a separator above it, while the very first row of the
  // whole tree has none.
  return (
    <div className={named("tree")}>
      {rows.map(({ data, count, rows }, at) =>
        count === undefined ? (
          renderOption(data)
        ) : (
          <div key={data.id} className={named("category")}>
            {!(isTopLevel && at === 0) && <div className={named("category-seperator")} />}
            <CategoryRow
              label={data.label}
              count={count}
              isExpanded={!!rows}
              onClick={(event) => onToggle(data.id, event.currentTarget.parentElement!)}
            />
            {rows && (
              <div className={named("category-children")}>
                <OptionTree {...{ rows, onToggle, renderOption }} />
              </div>
            )}
          </div>
        ),
      )}
    </div>
  );
}

type CategoryProps = {
  label: string;
  count: number;
  isExpanded: boolean;
  onClick: (event: MouseEvent<HTMLElement>) => void;
};

/**
 * The count is part of the button's text and so of its accessible name: "Sea" with two options is
 * found as "Sea 2".
 */
function CategoryRow({ label, count, isExpanded, onClick }: CategoryProps) {
  return (
    <button type="button" className={named("category-item")} aria-expanded={isExpanded} onClick={onClick}>
      <div className={`${named("category-chevron")} ${isExpanded ? "expanded" : "collapsed"}`}>
        <ChevronIcon />
      </div>
      <quelby-ellipsis className={named("category-label")}>{label}</quelby-ellipsis>
      <div className={named("category-count")}>{count}</div>
    </button>
  );
}

function ChevronIcon() {
  return (
    <svg width="20" height="20" viewBox="0 0 24 24" fill="currentColor" aria-hidden="true">
      <path d="m6.7 8 5.3 5.3L17.3 8l1.4 1.4-6.7 6.7-6.7-6.7z" />
    </svg>
  );
}
