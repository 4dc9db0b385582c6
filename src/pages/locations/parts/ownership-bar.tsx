/*
 * Shows the first five owners of a location as profile circles, with a count of the others, as one
 * button that leads to the ownership page. The owners are asked for when the component is created,
 * and tryRender passes the promise on so that renderOwners can draw the result.
 */
import { Base_Component } from "../../../app-core/base-component.tsx";
import { AppCore_renderPromise } from "../../../app-core/ui/render-async.tsx";
import { Loca_ownersGet, type LocationOwner } from "../../../domain/locations/owners.ts";
import { I18N_pickCurrent } from "../../../i18n/inline-texts.ts";
import { Rout_toLocationOwnership } from "../../../router/routes/location.ts";

const shownOwners = 5;

/** Who looks after a location. Leads to the page that says more about them. */
export class Loca_OwnershipBar extends Base_Component<{ locationId: number }> {
  /**
   * Kept in a field so that rendering again reuses the same promise. A call inside tryRender would
   * ask for the owners at each render.
   */
  private readonly owners = Loca_ownersGet(this.props.locationId);

  tryRender() {
    return (
      <div className="Loca_OwnershipBar">
        {AppCore_renderPromise(this.owners, (owners) => this.renderOwners(owners))}
        <hr />
      </div>
    );
  }

  private renderOwners(owners: LocationOwner[]) {
    const heading = <span className="Loca_OwnershipBar-heading">{I18N_pickCurrent({ enGB: "Agents" })}</span>;
    // Without owners the row is a plain div instead of a button, so it does not lead to the
    // ownership page.
    if (owners.length === 0) {
      return (
        <div className="Loca_OwnershipBar-row">
          {heading}
          <span className="Loca_OwnershipBar-empty">{I18N_pickCurrent({ enGB: "No agents" })}</span>
        </div>
      );
    }
    // With 8 owners there are five circles and "+3". With 5 owners this is 0 and with 3 it is -2,
    // which is why the count is only shown above zero.
    const others = owners.length - shownOwners;
    return (
      <button
        type="button"
        className="Loca_OwnershipBar-row"
        onClick={() => Rout_toLocationOwnership(this.props.locationId)}
      >
        {heading}
        {owners.slice(0, shownOwners).map(({ userId, profile }) => (
          <quelby-profile-circle
            key={userId}
            className="Loca_OwnershipBar_profile-circle"
            name={profile?.name}
            color={profile?.profileCircleColor}
          />
        ))}
        {others > 0 && <span className="Loca_OwnershipBar-count">+{others}</span>}
      </button>
    );
  }
}
