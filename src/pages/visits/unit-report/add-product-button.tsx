/*
 * A tile that hands the section's unit list id to its caller when tapped.
 */
import { I18N_translate } from "../../../i18n/translate.ts";
import type { ReportSection } from "../../../storage/rows/unit-report.ts";
import { AddUnitTile } from "./units/add-unit-tile.tsx";

type Props = { section: Pick<ReportSection, "unitListId">; onClick: (unitListId: number) => void };

/** Leads to the units that can be added to the section. */
export function Rpts_AddProductButton({ section: { unitListId }, onClick }: Props) {
  // Without a unitListId the tap does nothing; comparing with undefined lets an id of 0 through.
  return (
    <AddUnitTile
      icon="plus"
      label={I18N_translate("report.addProduct")}
      onClick={() => unitListId !== undefined && onClick(unitListId)}
    />
  );
}
