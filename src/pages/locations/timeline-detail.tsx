/*
 * Shows one note in full, with the initials and name of its author and the time text below it.
 * Everything comes from the props: nothing is fetched or kept here. The way back leads to the
 * timeline of `locationId` and does not depend on the page that was open before.
 */
import { Base_commonDeps } from "../../app-core/common-deps.ts";
import { AppCore__page__Page } from "../../app-core/page/page.tsx";
import { UI_DetailTopBar } from "../../app-core/ui/detail-top-bar.tsx";
import { UI_Col, UI_Row } from "../../app-core/ui/grid.tsx";
import { Util_initials } from "../../base/util/texts.ts";
import type { ShownEvent } from "../../domain/locations/location-store.ts";
import { I18N_pickCurrent } from "../../i18n/inline-texts.ts";
import { I18N_translate } from "../../i18n/translate.ts";
import { Rout_toTimeline } from "../../router/routes/location.ts";
import { Navi_DefaultTopBar, Navi_LeftMenuButton } from "../frame/app-bar.tsx";
import "./timeline-detail.css";

/**
 * `timeAgo` arrives as finished text and is not worked out again while the page stays open.
 * `locationId` serves only the way back.
 */
type Props = { locationId: number; event: ShownEvent };

/** The whole of a note that the timeline only begins. */
export function Loca_TimelineDetailPage({ locationId, event: { item, author, timeAgo } }: Props) {
  // An event may lack an author. The empty text keeps `name` a string for `Util_initials` and for
  // the line that shows it.
  const name: string = author?.name ?? "";
  // The initials are split into characters and joined with blanks, so "AB" would read "A B". They
  // are hidden from screen readers, which get the full name right after.
  return (
    <AppCore__page__Page
      deps={Base_commonDeps()}
      header={
        <>
          <Navi_DefaultTopBar
            title={I18N_pickCurrent({ enGB: "Location" })}
            leftButton={<Navi_LeftMenuButton />}
          />
          <UI_DetailTopBar
            title={I18N_translate("locations.note")}
            onBack={() => Rout_toTimeline(locationId)}
            hasRight={false}
          />
        </>
      }
      hideFooter
    >
      <div className="Loca_TimelineDetailPage_container">
        <UI_Row>
          <UI_Col xs={10} xsOffset={1}>
            <img src="res/ico_text.svg" alt="" />
            <p className="Loca_TimelineDetailPage_message">{item}</p>
            <div className="Loca_TimelineDetailPage_author">
              <span className="Loca_TimelineDetailPage_initials" aria-hidden="true">
                {[...Util_initials(name)].join(" ")}
              </span>
              <span>
                {I18N_pickCurrent({ enGB: "by " })}
                {name}
              </span>
              <span className="Loca_TimelineDetailPage_time">{timeAgo}</span>
            </div>
          </UI_Col>
        </UI_Row>
      </div>
    </AppCore__page__Page>
  );
}
