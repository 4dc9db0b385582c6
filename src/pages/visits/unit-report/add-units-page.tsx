/*
 * Walks people down a tree of unit types, one level a page, until they reach the type that can be
 * added. A waiting page is shown until the lookups of the tree are there. Then a level lists the
 * units that fit the choices made above it; a tap goes one level deeper or, on a unit of the
 * target type, adds it. Ticks are kept in the tree, not in this page, and the button at the bottom
 * adds all ticked units of the target type.
 */
import { type ReactNode, useEffect, useMemo } from "react";
import { Base_commonDeps } from "../../../app-core/common-deps.ts";
import { AppCore__page__Page } from "../../../app-core/page/page.tsx";
import { UI_BannerButton } from "../../../app-core/ui/banner-button.tsx";
import { UI_DetailTopBar } from "../../../app-core/ui/detail-top-bar.tsx";
import { UI_LongList } from "../../../app-core/ui/long-list.tsx";
import { AppCore__ui__Pulse } from "../../../app-core/ui/pulse.tsx";
import { useOneRun } from "../../../app-core/use-one-run.ts";
import { err } from "../../../base/log/crash-report.ts";
import type { UnitFilterTree } from "../../../domain/visits/unit-filter-tree.ts";
import { levelUnits } from "../../../domain/visits/unit-report/adding/level-units.ts";
import { I18N_pickCurrent } from "../../../i18n/inline-texts.ts";
import { I18N_slug, I18N_translate } from "../../../i18n/translate.ts";
import { Rout_back } from "../../../router/navigate.ts";
import type { LegacyUnit } from "../../../storage/rows/legacy-unit.ts";
import { UA_UnitRow } from "./adding/unit-row.tsx";
import "../../../css/icons.css";
import "./add-units.css";

type Props = {
  /** The units that can be picked, and which of them are. */
  tree: UnitFilterTree;
  /** The type of units on show; the topmost one without it. */
  displayUnitTypeId: number | null;
  /** What was chosen at the levels above. */
  filterSelectedParentIds: readonly (number | null)[];
  /** One tap on a unit adds it. */
  addUnitSingleClick?: boolean;
  /** Picks the unit with all that is below it, or drops them. */
  onSelectAllByType: (unitId: number) => void;
  /**
   * Receives ids of the target type only, whether from a single tap or from the button at the
   * bottom.
   */
  onAddUnits: (unitIds: number[], unitListId: number) => Promise<void>;
  /** Opens the next level. */
  selectPage: (unitTypeId: number, parentIds: number[]) => void;
  header: ReactNode;
};

/** Lets people pick units by way of those above them: region, store, product. */
export function UA_AddUnits(props: Props) {
  const { unitsLookup, filterUnitsLookup, filterUnitsByUnitTypeId, unitListIdToAddUnitTo } = props.tree;
  // Level relies on this check where it asserts that the lookups and the list id are present. The
  // id is compared with null so that 0 would count as present.
  const isReady =
    unitsLookup && filterUnitsLookup && filterUnitsByUnitTypeId && unitListIdToAddUnitTo !== null;
  if (isReady) return <Level {...props} />;
  return (
    <AppCore__page__Page deps={Base_commonDeps()} header={props.header}>
      <AppCore__ui__Pulse />
    </AppCore__page__Page>
  );
}

function Level({ tree, displayUnitTypeId, addUnitSingleClick, header, ...props }: Props) {
  const { orderedUnitTypes, filterUnitsLookup } = tree;
  const targetId = tree.targetUnitTypeId!;
  const typeOf = (id: number | undefined) => orderedUnitTypes.find((type) => type.id === id);
  // Falls back to the first of the ordered types. With no types at all it is undefined, which
  // gives an empty list and no button at the bottom.
  const levelId = displayUnitTypeId ?? orderedUnitTypes[0]?.id;
  // Reported from an effect, so that it happens once for a levelId and not at each render.
  useEffect(() => {
    if (levelId === undefined) err("Unable to determine displayUnitTypeId for addUnits page.");
  }, [levelId]);

  // The ids as one text serve as the memo's key, since a new array with the same ids would
  // otherwise rebuild the list: [12, null, 7] becomes "12,,7".
  const parents = props.filterSelectedParentIds.join();
  // biome-ignore lint/correctness/useExhaustiveDependencies: the ticks change within the tree, the units do not
  const units = useMemo(
    () => (levelId === undefined ? [] : levelUnits(tree, levelId, props.filterSelectedParentIds)),
    [tree, levelId, parents],
  );
  // Read anew at each render and kept out of the memo above, because ticks change inside the same
  // tree object.
  const isSelected = (id: number) => !!filterUnitsLookup!.get(id)?.selected;
  // Takes ticked units of the target type from the whole tree, not just those on show. If a store
  // is ticked along with five products below it, the button counts and adds the five products.
  const selected = (tree.filterUnitsByUnitTypeId!.get(targetId) ?? []).filter(isSelected);
  const add = useOneRun((ids: number[]) => props.onAddUnits(ids, tree.unitListIdToAddUnitTo!));
  // A unit of the target type is added by itself, whatever else is ticked. Any other unit leads to
  // the type that follows its own in the order; after the last type there is nowhere to go and the
  // tap does nothing.
  const open = ({ id, type }: LegacyUnit) => {
    if (type === targetId) return void add([id]);
    const next = orderedUnitTypes[orderedUnitTypes.findIndex((one) => one.id === type) + 1];
    // Levels without a choice are dropped before the new one is appended: [null, 4] and a tap on
    // unit 9 pass on [4, 9].
    const chosen = props.filterSelectedParentIds.filter((parent) => parent !== null);
    if (next) props.selectPage(next.id, [...chosen, id]);
  };
  const nameOf = (id: number | undefined) => I18N_slug(typeOf(id)?.name) ?? "";

  // In single click mode there are no ticks to collect: the rows get no selection state and the
  // button at the bottom is left out.
  return (
    <div className="UA_AddUnits_root">
      <AppCore__page__Page
        deps={Base_commonDeps()}
        header={
          <>
            {header}
            <UI_DetailTopBar
              title={
                typeOf(levelId)
                  ? I18N_translate("report.selectUnit", [nameOf(levelId)])
                  : I18N_translate("report.addProduct")
              }
              hasRight={false}
              onBack={Rout_back}
            />
          </>
        }
        footer={
          !addUnitSingleClick &&
          levelId !== undefined && (
            <UI_BannerButton
              label={
                selected.length > 0
                  ? I18N_translate("report.addUnits", [selected.length, nameOf(targetId)])
                  : I18N_translate("report.selectAUnit", [nameOf(targetId)])
              }
              disabled={selected.length === 0}
              onClick={() => add(selected)}
            />
          )
        }
      >
        {units.length === 0 && (
          <p className="UA_AddUnits_empty">{I18N_pickCurrent({ enGB: "There is nothing to add." })}</p>
        )}
        <UI_LongList
          rows={units.map((unit) => () => (
            <UA_UnitRow
              key={unit.id}
              unit={unit}
              isSelected={addUnitSingleClick ? undefined : isSelected(unit.id)}
              isTarget={unit.type === targetId}
              onToggle={props.onSelectAllByType}
              onOpen={open}
            />
          ))}
        />
      </AppCore__page__Page>
    </div>
  );
}
