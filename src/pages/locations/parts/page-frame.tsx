import type { ReactNode } from "react";
import { Base_Component } from "../../../app-core/base-component.tsx";
import { Base_commonDeps } from "../../../app-core/common-deps.ts";
import { AppCore__page__Page } from "../../../app-core/page/page.tsx";
import { UI_BackButton } from "../../../app-core/ui/back-button.tsx";
import { DS_setData } from "../../../base/store/data-store.ts";
import { Loca_clearSelectedEvent } from "../../../domain/locations/select-location.ts";
import { I18N_translate } from "../../../i18n/translate.ts";
import { Rout_toHome } from "../../../router/home.ts";
import { Rout_back } from "../../../router/navigate.ts";
import { Rout_toLocationAddNote } from "../../../router/routes/location.ts";
import { closeTopLayer } from "../../../shared/layers.ts";
import { store } from "../../../storage/legacy-state/state-store.ts";
import { Navi_DefaultTopBar } from "../../frame/app-bar.tsx";

/** A "sub-page" is opened from the location's own page, and leads back there. */
export type LocationPageMode = "normal" | "report-end" | "sub-page";

type Props = { mode?: LocationPageMode; children: ReactNode; footer?: ReactNode };

/** The frame of the pages of one location. */
export function OneLocationPage({ mode = "normal", children, footer }: Props) {
  return (
    <AppCore__page__Page
      deps={Base_commonDeps()}
      header={<LocationTopBar mode={mode} />}
      footer={footer}
      hideFooter={!footer}
    >
      {children}
    </AppCore__page__Page>
  );
}

export function LocationTopBar({ mode = "normal" }: { mode?: LocationPageMode }) {
  return (
    <Navi_DefaultTopBar
      title={I18N_translate("pageTitles.location")}
      leftButton={<Loca_BackButton mode={mode} />}
      rightMenu={<SidebarContent />}
    />
  );
}

/**
 * Leads back, or after a visit to the home page. The next location opens on its timeline tab again. Who leaves the
 * location's own page no longer wants the planned visit by way of which they came.
 */
export class Loca_BackButton extends Base_Component<{ mode: LocationPageMode }> {
  tryRender() {
    return <UI_BackButton onBack={this.goBack} />;
  }

  private goBack = () => {
    if (closeTopLayer()) return; // a note that is being written asks first
    const { mode } = this.props;
    if (mode === "report-end") Rout_toHome();
    else Rout_back();
    if (mode !== "sub-page") Loca_clearSelectedEvent();
    store.dispatch({ type: "location_SELECT_TAB", tab: "timeline" });
  };
}

export function SidebarContent() {
  const addNote = () => {
    DS_setData("MenuNavigate", () => ({ menuRightIsOpen: false }));
    Rout_toLocationAddNote();
  };
  return (
    <button type="button" className="Navi_MainMenu_entry" onClick={addNote}>
      <span className="icon icon-report" />
      <span className="Navi_MainMenu_label">{I18N_translate("locations.addNote")}</span>
    </button>
  );
}
