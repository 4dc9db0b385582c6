import type { ReactNode } from "react";
import { Util_sorted } from "../../base/util/collections.ts";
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
  onSelect: (unitId: number | null) => void;
  placeholder?: ReactNode;
  disabled?: boolean;
  overlay?: boolean;
  hasErrors?: boolean;
};

export function AppCore__unit__UnitDropdown(props: Props) {
  const { deps, renderCachedImage, units, ancestors, selectedUnitId, onSelect } = props;
  const { placeholder, disabled, overlay, hasErrors } = props;
  const toOption = (unit: UnitRef) => ({
    id: unit.id,
    label: Unit_displayName(deps, unit),
    leftNode: <AppCore__unit__UnitImage {...{ deps, unit, renderCachedImage }} />,
  });
  return AppCore_tryRender(deps, () => (
    <AppCore__ui__SearchableDropdown
      language={deps.language}
      selectedValue={selectedUnitId}
      onChange={onSelect}
      options={Util_sorted(units.map(toOption), (a, b) => Util_compareTexts(a.label, b.label))}
      searchTree={ancestors ? unitTree(units, ancestors, toOption) : undefined}
      {...{ placeholder, disabled, overlay, hasErrors }}
    />
  ));
}
