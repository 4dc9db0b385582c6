/*
 * Creates a location in steps that the status field keeps apart: look up the address, let the
 * person correct it, create the location, sync, then open its timeline. The address is not part of
 * the component's state: edits go out through Loca_dispatch, and the form shows what the address
 * prop holds. A failed lookup or creation does not end the page, since both failure states still
 * show the form and allow another try.
 */
import { Base_Component } from "../../app-core/base-component.tsx";
import { Base_commonDeps } from "../../app-core/common-deps.ts";
import { FlatButton } from "../../app-core/controls/button.tsx";
import { AppCore__page__Page } from "../../app-core/page/page.tsx";
import { UI_BannerButton } from "../../app-core/ui/banner-button.tsx";
import { AppCore__ui__Spinner } from "../../app-core/ui/spinner.tsx";
import { Logg_trackEvent } from "../../base/log/analytics.ts";
import { simpleError } from "../../base/log/crash-report.ts";
import { Util_sleep } from "../../base/util/async.ts";
import { Util_second } from "../../base/util/time.ts";
import { locationCreator } from "../../domain/locations/create-location.ts";
import { Loca_getLocalAddress } from "../../domain/locations/local-address.ts";
import { Loca_dispatch, type LocationAddress } from "../../domain/locations/location-store.ts";
import { Gami_awardNewLocation } from "../../domain/points/awards.ts";
import { I18N_translate } from "../../i18n/translate.ts";
import { Rout_replaceTimeline } from "../../router/routes/location.ts";
import type { FocusList } from "../../storage/rows/focus-list.ts";
import { Sync_sync } from "../../sync/ask.ts";
import { Navi_DefaultTopBar, Navi_LeftMenuButton } from "../frame/app-bar.tsx";
import { Loca_AddressForm } from "./parts/address-form.tsx";
import "./add-location.css";

type Props = {
  address: LocationAddress;
  focusLists: FocusList[];
  findAddress?: typeof Loca_getLocalAddress;
  /**
   * This is the function that locationCreator() returns, not the factory itself.
   */
  create?: ReturnType<typeof locationCreator>;
  sync?: typeof Sync_sync;
  sleep?: typeof Util_sleep;
};

type State = {
  /**
   * A lookup goes from address-pending to address-success or address-failure. A creation goes from
   * create-pending to create-failure or to sync-pending, which is the last status before the page
   * is left.
   */
  status:
    | "address-pending"
    | "address-success"
    | "address-failure"
    | "create-pending"
    | "create-failure"
    | "sync-pending";
  selectedFocusList?: number;
};

/** Creates a location for the place where the person stands. */
export class Loca_AddLocation extends Base_Component<Props, State> {
  override state: State = { status: "address-pending" };
  /**
   * Read at the end of create(), after several waits: somebody who has left the page by then is
   * not pulled over to the new timeline.
   */
  private isShown = false;
  /**
   * Made once for each instance, so another try after a failure goes through the same creator. A
   * create prop that changes later has no effect.
   */
  private readonly createLocation = this.props.create ?? locationCreator();

  override componentDidMount() {
    this.isShown = true;
    void this.findAddress();
  }

  override componentWillUnmount() {
    this.isShown = false;
  }

  tryRender() {
    const { status } = this.state;
    // While this holds, the footer is hidden together with its button, so a second creation cannot
    // be started during the first.
    const isWorking = status === "create-pending" || status === "sync-pending";
    return (
      <div className="Loca_AddLocation">
        <AppCore__page__Page
          deps={Base_commonDeps()}
          header={
            <Navi_DefaultTopBar
              title={I18N_translate("pageTitles.location")}
              leftButton={<Navi_LeftMenuButton />}
            />
          }
          footer={
            <UI_BannerButton
              label={I18N_translate("addLocation.addLocation")}
              disabled={!this.isValid()}
              onClick={() => void this.create()}
            />
          }
          hideFooter={isWorking}
        >
          {this.renderBody()}
        </AppCore__page__Page>
      </div>
    );
  }

  private renderBody() {
    switch (this.state.status) {
      case "address-pending":
        return <p role="status">{I18N_translate("addLocation.searching")}</p>;
      case "create-pending":
        return this.renderWork(I18N_translate("addLocation.creatingNewLocation"));
      case "sync-pending":
        return this.renderWork(I18N_translate("addLocation.syncingWithServer"));
      case "address-failure":
        return (
          <>
            <div className="Loca_AddLocation_failure">
              <p>{I18N_translate("addLocation.couldNotRetrieve")}</p>
              <p>{I18N_translate("addLocation.couldNotRetrieve2")}</p>
              <FlatButton
                primary
                icon={<span className="icon icon-refresh" />}
                label={I18N_translate("addLocation.retry")}
                onClick={() => void this.findAddress()}
              />
            </div>
            {this.renderForm()}
          </>
        );
      case "create-failure":
        return (
          <>
            <div className="Loca_AddLocation_problem" role="alert">
              <p>{I18N_translate("addLocation.problemCreatingLocation")}</p>
              <p>{I18N_translate("addLocation.problemCreatingLocation2")}</p>
            </div>
            {this.renderForm()}
          </>
        );
      case "address-success":
        return this.renderForm();
    }
  }

  private renderWork(text: string) {
    return (
      <div className="Loca_AddLocation_work" role="status">
        <p>{text}</p>
        {this.data.serverPrefs.theme ? (
          <AppCore__ui__Spinner color="var(--primary-color)" />
        ) : (
          <img src="res/Process-loader.gif" alt="" />
        )}
      </div>
    );
  }

  private renderForm() {
    return (
      <Loca_AddressForm
        address={this.props.address}
        focusLists={this.props.focusLists}
        selectedFocusList={this.focusList()}
        onChange={(field, value) => {
          // The event carries a fixed label only, neither the field nor what was typed.
          Logg_trackEvent("Start", { label: "location.setAddressField" });
          Loca_dispatch("SET_ADDRESS_FIELD", { field, value });
        }}
        onSelectFocusList={(selectedFocusList) => this.setState({ selectedFocusList })}
      />
    );
  }

  /** The chosen focus list, or the only one, which may not be known yet when the page opens after a restart. */
  private focusList(): number | undefined {
    // With a single list of id 4 and no choice made, the result is 4. With two lists it is
    // undefined until one is chosen, and with none it is undefined as well.
    const [first, ...others] = this.props.focusLists;
    return this.state.selectedFocusList ?? (others.length === 0 ? first?.id : undefined);
  }

  /**
   * The failure states are not excluded, so an address typed by hand after a failed lookup can be
   * submitted, and a failed creation can be tried again. During a lookup the form is not on
   * screen, so what the address holds then cannot be checked by the person.
   */
  private isValid(): boolean {
    const { name, street, city, postcode, state } = this.props.address;
    const isFilled = [name, street, city, postcode, state].every((text) => text !== "");
    return isFilled && this.focusList() !== undefined && this.state.status !== "address-pending";
  }

  /**
   * Runs on mount and again from the retry button. The result serves only as a yes or no: the
   * address itself does not pass through here.
   */
  private async findAddress(): Promise<void> {
    this.setState({ status: "address-pending" });
    const { findAddress = Loca_getLocalAddress } = this.props;
    const isFound = await findAddress();
    this.setState({ status: isFound ? "address-success" : "address-failure" });
  }

  private async create(): Promise<void> {
    const { address, sync = Sync_sync, sleep = Util_sleep } = this.props;
    this.setState({ status: "create-pending" });
    let id: number;
    try {
      // The assertion holds because the button that calls create() is disabled while focusList()
      // gives undefined.
      id = await this.createLocation(address, this.focusList()!);
    } catch (error) {
      simpleError(error);
      // Keeps the progress message readable for a second, even when the creation fails at once.
      await sleep(Util_second);
      this.setState({ status: "create-failure" });
      return;
    }
    // The form is emptied, so that nobody creates the location a second time.
    Loca_dispatch("SET_ADDRESS", { name: "", street: "", city: "", postcode: "", state: "" });
    // The status is still create-pending here, so the progress message is on screen and not the
    // form that was just emptied.
    await sleep(Util_second);
    this.setState({ status: "sync-pending" });
    await sync("Location created", this.operations.getBus()).catch(() => {}); // the bus reports it, and the location exists
    await sleep(Util_second);
    // The points are given even when the page has been left; only the navigation depends on
    // isShown. The award is not awaited, so the timeline opens without waiting for it.
    void Gami_awardNewLocation();
    if (this.isShown) Rout_replaceTimeline(id);
  }
}
