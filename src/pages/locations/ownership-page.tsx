/*
 * Lists the owners of the location whose id is in the route. The request starts when the page is
 * made, and its promise is kept in a field. Each drawing hands that same promise to the async
 * renderer, which calls back with the owners to make one entry for each. The page frame around
 * them has a back button and no footer.
 */
import { Base_Component } from "../../app-core/base-component.tsx";
import { Base_commonDeps } from "../../app-core/common-deps.ts";
import { AppCore__page__Page } from "../../app-core/page/page.tsx";
import { UI_BackButton } from "../../app-core/ui/back-button.tsx";
import { AppCore_renderPromise } from "../../app-core/ui/render-async.tsx";
import { Util_parseInteger } from "../../base/util/texts.ts";
import { Loca_ownersGet, type LocationOwner } from "../../domain/locations/owners.ts";
import { I18N_timeAgo } from "../../i18n/dates.ts";
import { I18N_pickCurrent } from "../../i18n/inline-texts.ts";
import type { RoutedPage } from "../../router/route.ts";
import { Navi_DefaultTopBar } from "../frame/app-bar.tsx";
import "./location-ownership.css";

/** Who looks after a location, and when each last reported from there. */
export class Loca_OwnershipPage extends Base_Component<Pick<RoutedPage, "params">> {
  /**
   * Runs once for each instance, so drawing again does not ask again; another location needs a new
   * instance of the page. An id that is not a number becomes NaN, which keeps the argument a
   * number.
   */
  private readonly owners = Loca_ownersGet(Util_parseInteger(this.props.params.locationId!) ?? Number.NaN);

  tryRender() {
    return (
      <div className="Loca_OwnershipPage">
        <AppCore__page__Page
          deps={Base_commonDeps()}
          header={
            <Navi_DefaultTopBar title={I18N_pickCurrent({ enGB: "Agents" })} leftButton={<UI_BackButton />} />
          }
          hideFooter
        >
          <div className="Loca_OwnershipPage_body">
            {AppCore_renderPromise(this.owners, (owners) =>
              owners.map((owner) => <Owner key={owner.userId} owner={owner} />),
            )}
          </div>
        </AppCore__page__Page>
      </div>
    );
  }
}

/**
 * The name in the text comes from the owner, while the circle takes name and colour from the
 * profile, which may be absent. An owner without a last report gets no line for it.
 */
function Owner({ owner: { name, lastReport, profile } }: { owner: LocationOwner }) {
  return (
    <>
      <div className="Loca_OwnershipPage-owner">
        <quelby-profile-circle
          className="Loca_OwnershipPage-profile-circle"
          name={profile?.name}
          color={profile?.profileCircleColor}
        />
        <div className="Loca_OwnershipPage-details">
          <div className="Loca_OwnershipPage-name">{name}</div>
          {lastReport && (
            <div className="Loca_OwnershipPage-last-report">
              {I18N_pickCurrent({ enGB: "Last report" })}{" "}
              <span className="Loca_OwnershipPage-last-report-date">{I18N_timeAgo(lastReport)}</span>
            </div>
          )}
        </div>
      </div>
      <hr />
    </>
  );
}
