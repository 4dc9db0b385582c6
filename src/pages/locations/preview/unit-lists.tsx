/*
 * Renders the unit lists of a location that one workflow step asks about, each unit as a button
 * that opens it. The component takes the entities from the store and hands them to the selecting
 * function, which gives back only lists with something to show; these become markup, or a single
 * sentence when none is left. The store is read during rendering without a subscription, so a
 * later change in it does not by itself update the page.
 */
import { AppCore_CachedImage } from "../../../app-core/media/cached-image.tsx";
import { Util_mapBy } from "../../../base/util/collections.ts";
import { I18N_pickCurrent } from "../../../i18n/inline-texts.ts";
import { I18N_slug } from "../../../i18n/translate.ts";
import { Rout_toSmartDataUnit } from "../../../router/routes/smart-data.ts";
import type { LegacyEntities } from "../../../storage/legacy-state/state.ts";
import { store } from "../../../storage/legacy-state/state-store.ts";
import type { Campaign } from "../../../storage/rows/campaign.ts";
import type { LegacyUnit, UnitList } from "../../../storage/rows/legacy-unit.ts";
import type { ActionType } from "../../../storage/rows/workflow.ts";

type Props = { step: ActionType; campaign: Campaign; locationId: number };

export function Loca_UnitListsPreview({ step, campaign, locationId }: Props) {
  const lists = previewUnitLists(store.getState().entities, step, campaign, locationId);
  if (lists.length === 0) return <p>{I18N_pickCurrent({ enGB: "No units today" })}</p>;
  return lists.map(({ list, units }) => (
    <div key={list.id}>
      <h3 className="unit-list-name">{I18N_slug(list.name)}</h3>
      <div className="unit-list">
        {units === "added on site" ? (
          <div className="unit">
            <span className="unit-picture icon icon-plus" />
            {I18N_pickCurrent({ enGB: "Add" })}
          </div>
        ) : (
          units.map((unit) => (
            <button
              key={unit.id}
              type="button"
              className="unit"
              onClick={() => Rout_toSmartDataUnit(locationId, unit.id)}
            >
              <AppCore_CachedImage src={unit.data?.image} className="unit-picture" />
              <span>{I18N_slug(unit.name)}</span>
            </button>
          ))
        )}
      </div>
    </div>
  ));
}

/**
 * The string marks lists whose units are not known beforehand, so a consumer has to test for it
 * before mapping over the units.
 */
type ShownList = { list: UnitList; units: "added on site" | LegacyUnit[] };

/** The lists of the location that the step asks about, without those that would be empty. */
export function previewUnitLists(
  { unitLists, units }: Pick<LegacyEntities, "unitLists" | "units">,
  { options }: Pick<ActionType, "options">,
  campaign: Pick<Campaign, "unitLists">,
  locationId: number,
): ShownList[] {
  const known = Util_mapBy(units, "id");
  return unitLists.flatMap((list): ShownList[] => {
    // A step without unitListTypes asks for no list and a list without locations belongs nowhere,
    // but a campaign without unitLists lets all through: [3] admits list 3 alone, [] none.
    const isAsked =
      options?.unitListTypes?.includes(list.type) &&
      list.locations?.includes(locationId) &&
      (campaign.unitLists?.includes(list.id) ?? true);
    if (!isAsked) return [];
    // Decided before the units are looked at, so such a list shows even when it has none.
    if (list.data?.addUnits) return [{ list, units: "added on site" }];
    // Ids without a known unit vanish here, because flatMap drops the empty array.
    const shown = list.units
      .flatMap(({ id }) => known.get(id) ?? [])
      .filter(({ type }) => type === options?.targetUnitTypeId);
    return shown.length > 0 ? [{ list, units: shown }] : [];
  });
}
