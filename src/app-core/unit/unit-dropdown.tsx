/*
 * Offers units in a searchable dropdown, as a sorted list and, where ancestors are given, also as
 * a tree for browsing. Both are made from the same options by `arrange`, which remembers its last
 * outcome. The selection stays with the parent: it comes in as `selectedUnitId` and changes go out
 * through `onSelect`.
 */
import { type ReactNode, useState } from "react";
import { Util_sorted } from "../../base/util/collections.ts";
import { Util_rememberLast } from "../../base/util/functions.ts";
import { Util_compareTexts } from "../../base/util/texts.ts";
import { AppCore__ui__SearchableDropdown } from "../dropdown/searchable-dropdown.tsx";
import { AppCore_tryRender, type GuardDeps } from "../error/try-render.tsx";
import type { renderCachedImage } from "../media/cached-image.tsx";
import { AppCore__unit__UnitImage } from "./unit-image.tsx";
import { type KnownUnit, Unit_displayName, type UnitRef } from "./unit-ref.ts";
import { unitTree } from "./unit-tree.ts";

type Props = {
  deps: GuardDeps;
  renderCachedImage: typeof renderCachedImage;
  units: readonly UnitRef[];
  /** Given, they are the categories for browsing. */
  ancestors?: readonly KnownUnit[] | null;
  selectedUnitId: number | null | undefined;
  /** Those of the units that are not on offer at the moment. */
  hiddenUnitIds?: readonly number[];
  onSelect: (unitId: number | null) => void;
  placeholder?: ReactNode;
  disabled?: boolean;
  overlay?: boolean;
  hasErrors?: boolean;
};

/** Hand in the same lists again where nothing has changed: arranging thousands of units takes its time. */
export function AppCore__unit__UnitDropdown(props: Props) {
  const { deps, renderCachedImage, units, ancestors, selectedUnitId, hiddenUnitIds, onSelect } = props;
  const { placeholder, disabled, overlay, hasErrors } = props;
  // The state's initialiser makes one remembering function for the life of the component; made
  // anew at each drawing, it would remember nothing. The language is an argument because the
  // labels, and so the order, depend on it.
  const [arrange] = useState(() =>
    Util_rememberLast((units: Props["units"], ancestors: Props["ancestors"], language: string) => {
      const toOption = (unit: UnitRef) => ({
        id: unit.id,
        label: Unit_displayName({ language }, unit),
        leftNode: <AppCore__unit__UnitImage {...{ deps, unit, renderCachedImage }} />,
      });
      // The list compares labels as they are written, so "Zeta" stands before "alpha", while the
      // tree ignores case. An empty `ancestors` still gives a tree, an empty one; null or
      // undefined gives none.
      return {
        options: Util_sorted(units.map(toOption), (a, b) => Util_compareTexts(a.label, b.label)),
        searchTree: ancestors ? unitTree(units, ancestors, toOption) : undefined,
      };
    }),
  );
  return AppCore_tryRender(deps, () => (
    <AppCore__ui__SearchableDropdown
      language={deps.language}
      selectedValue={selectedUnitId}
      onChange={onSelect}
      {...arrange(units, ancestors, deps.language)}
      hiddenIds={hiddenUnitIds}
      {...{ placeholder, disabled, overlay, hasErrors }}
    />
  ));
}
