/*
 * Shows the notes on one location as rows of key and value, and opens an editor when a row or the
 * add button is pressed. The rows are derived from the smartData prop at each render, so the page
 * holds no copy of the list that could grow stale. The only state is which note is being edited.
 */
import { useState } from "react";
import { classNames } from "../../app-core/class-names.ts";
import { UI_Col, UI_Row } from "../../app-core/ui/grid.tsx";
import { SD_referenceKey, type SmartDataGroup } from "../../domain/smart-data/records.ts";
import { I18N_pickCurrent } from "../../i18n/inline-texts.ts";
import { Rout_toTimeline } from "../../router/routes/location.ts";
import type { Location } from "../../storage/rows/location.ts";
import type { SmartDataItem } from "../../storage/rows/smart-data.ts";
import { InfoEditor } from "./parts/info-editor.tsx";
import { OneLocationPage } from "./parts/page-frame.tsx";
import "./location-info.css";

type Props = { location: Location; smartData: readonly SmartDataGroup[] };

/** Lists what people have noted about a location. Each note can be changed and deleted. */
export function Loca_EditInfo({ location, smartData }: Props) {
  // Undefined means that no editor is open, "new" opens it without an item, and an item opens it
  // on that note.
  const [edited, setEdited] = useState<SmartDataItem | "new">();
  // Names this location in the form that the groups use. The comparison in itemsOf goes by key, so
  // it does not matter that each render makes a new array.
  const spec = [{ target: "locations", id: location.id }];
  // While a note is edited, inert keeps clicks and keyboard focus off the list. The editor is a
  // sibling of that block, because inside it the editor would be inert as well. In the rows, a
  // value of null or undefined shows as empty text, while 0 and false are written out, since ??
  // replaces only the first two.
  return (
    <OneLocationPage mode="sub-page">
      <div className="Loca_EditInfo">
        <div className={classNames("Loca_EditInfo_body", edited && "blur")} inert={!!edited}>
          <div className="Loca_EditInfo_topbar">
            <button
              type="button"
              className="element-back clickable"
              aria-label={I18N_pickCurrent({ enGB: "Back" })}
              onClick={() => Rout_toTimeline(location.id)}
            >
              <span className="icon icon-left" />
            </button>
            <h2 className="title-text text-center">{location.name}</h2>
          </div>
          <div className="Loca_EditInfo_container Base_scroll-y">
            {itemsOf(smartData, spec).map((item) => (
              <button
                key={item.id}
                type="button"
                className="show-grid clickable"
                onClick={() => setEdited(item)}
              >
                <UI_Row>
                  <UI_Col xs={5} className="location-key">
                    {item.key}
                  </UI_Col>
                  <UI_Col xs={7} className="location-value text-right">
                    {String(item.value ?? "")}
                  </UI_Col>
                </UI_Row>
              </button>
            ))}
          </div>
          <button
            type="button"
            className="Loca_EditInfo_add-item clickable"
            aria-label={I18N_pickCurrent({ enGB: "Add" })}
            onClick={() => setEdited("new")}
          >
            <span className="icon icon-plus" />
          </button>
        </div>
        {edited && (
          <InfoEditor
            spec={spec}
            item={edited === "new" ? undefined : edited}
            onClose={() => setEdited(undefined)}
          />
        )}
      </div>
    </OneLocationPage>
  );
}

/** Only what people wrote, and only of this location: the store can still hold another's. */
function itemsOf(groups: Props["smartData"], spec: SmartDataGroup["spec"]): SmartDataItem[] {
  // Two specs for the same location are different arrays, so === on them would find no match.
  // Their keys can be compared.
  const key = SD_referenceKey(spec);
  const own = groups.filter((group) => SD_referenceKey(group.spec) === key);
  // Several groups may match; their items are joined in the order of the groups. No match gives an
  // empty list.
  return own.flatMap(({ data }) => data).filter(({ source }) => source === "user");
}
