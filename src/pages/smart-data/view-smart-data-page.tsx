/*
 * Shows what is known about one location or one unit: name, image, rows of label and value, and
 * the list of smart data fetched for it. The ids from the route are looked up in the legacy state
 * on each render, which gives a subject: what to display plus the requests to send. Without a
 * subject a pulse shows until the lists are read; after that the body throws inside the error
 * boundary. When there is a subject, a layout effect in the body sends its requests, and the list
 * below the fields is drawn from SmartDataStore.
 */
import { useLayoutEffect } from "react";
import { Base_commonDeps } from "../../app-core/common-deps.ts";
import { IconButton } from "../../app-core/controls/icon-button.tsx";
import { AppCore__error__ErrorBoundary } from "../../app-core/error/error-boundary.tsx";
import { AppCore_CachedImage } from "../../app-core/media/cached-image.tsx";
import { AppCore__page__Page } from "../../app-core/page/page.tsx";
import { AppCore__ui__Pulse } from "../../app-core/ui/pulse.tsx";
import { useLegacyState } from "../../app-core/use-legacy-state.ts";
import { usePageStore } from "../../app-core/use-page-store.ts";
import { Cust_isSingleLocationMode } from "../../base/config/preferences.ts";
import { TaggedError } from "../../base/log/tagged-error.ts";
import { Util_parseInteger } from "../../base/util/texts.ts";
import { Loca_joinAddress } from "../../domain/locations/with-distance.ts";
import { SD_fetchSmartData } from "../../domain/smart-data/fetch-smart-data.ts";
import type { SmartDataRequest } from "../../domain/smart-data/records.ts";
import { SmartDataStore } from "../../domain/smart-data/smart-data-store.ts";
import { I18N_pickCurrent } from "../../i18n/inline-texts.ts";
import { I18N_slug } from "../../i18n/translate.ts";
import { Rout_back } from "../../router/navigate.ts";
import type { RoutedPage } from "../../router/route.ts";
import { selectAreListsRead, store } from "../../storage/legacy-state/state-store.ts";
import { Navi_DefaultTopBar, Navi_LeftMenuButton } from "../frame/app-bar.tsx";
import { SD_SmartDataList } from "./smart-data-list.tsx";
import "./smart-data.css";

type Subject = {
  type: "unit" | "location";
  name: string;
  image?: string;
  /**
   * Each label also serves as the React key of its row, so labels must differ within one subject.
   * A null or undefined value is written as empty text.
   */
  fields: [label: string, value: unknown][];
  requests: SmartDataRequest[];
};

type Params = Pick<RoutedPage, "params">;

/** What is known about a location, or about a unit at a location. */
export function SD_ViewSmartData({ params }: Params) {
  // The whole state is selected because unitOf and locationOf read the store directly: it is the
  // render caused by this hook that makes them look again when units or locations arrive.
  const lists = useLegacyState((state) => state);
  const deps = Base_commonDeps();
  // A unitId decides for the unit, even though locationId may be there too; that one then only
  // narrows the second request.
  const subject = params.unitId ? unitOf(params) : locationOf(params);
  return (
    <AppCore__page__Page
      deps={deps}
      header={
        <Navi_DefaultTopBar
          title={I18N_pickCurrent({ enGB: "Information" })}
          leftButton={Cust_isSingleLocationMode() ? undefined : <Navi_LeftMenuButton />}
        />
      }
      hideFooter
    >
      {subject || selectAreListsRead(lists) ? (
        <AppCore__error__ErrorBoundary deps={deps} onError={deps.reportError} retryFor={!subject}>
          <SubjectBody subject={subject} params={params} />
        </AppCore__error__ErrorBoundary>
      ) : (
        <AppCore__ui__Pulse />
      )}
    </AppCore__page__Page>
  );
}

function SubjectBody({ subject, params }: Params & { subject: Subject | undefined }) {
  // The hook's result is not used: it ties this component to the store, whose content is read with
  // get() further down.
  usePageStore(SmartDataStore);
  // This is a layout effect so that nobody sees what the store still holds from another page.
  // biome-ignore lint/correctness/useExhaustiveDependencies: once for each page
  useLayoutEffect(() => {
    // The ids are the dependencies, not the subject: unitOf and locationOf build a new object on
    // each render, so depending on it would fetch again after each update of the store.
    if (subject) void SD_fetchSmartData(subject.requests);
  }, [params.locationId, params.unitId]);

  // This check stands below the hooks because they must run in the same order on each render. It
  // throws while rendering, as an error boundary does not catch what an event handler or a promise
  // throws.
  if (!subject) {
    const { unitId, locationId } = params;
    const tags = {
      context: "ViewSmartData",
      focusItemType: unitId ? "unit" : "location",
      unitId,
      locationId,
    };
    throw new TaggedError("ViewSmartData: Could not find specified focusItem", undefined, tags);
  }
  // The type also names the column to highlight: "unit" becomes "unitName" and "location" becomes
  // "locationName", the two types that Highlight allows.
  const { type, name, image, fields } = subject;
  return (
    <div className="SD_ViewSmartData">
      <header>
        <IconButton label={I18N_pickCurrent({ enGB: "Close" })} onClick={Rout_back}>
          <span className="icon icon-cross" />
        </IconButton>
        <AppCore_CachedImage src={image} className="SD_ViewSmartData_image" />
        <h2>{I18N_slug(name)}</h2>
      </header>
      {fields.map(([label, value]) => (
        <div className="SD_Entry_row" key={label}>
          <span>{label}</span>
          <span>{String(value ?? "")}</span>
        </div>
      ))}
      <SD_SmartDataList
        id="smart-data"
        status={SmartDataStore.get().status}
        data={SmartDataStore.get().data}
        ordering={SmartDataStore.get().ordering}
        highlight={{ type: `${type}Name`, value: name }}
      />
    </div>
  );
}

/**
 * Ids in the route are text and are compared with === below, so they must be parsed first. A
 * missing id is parsed as empty text.
 */
const idOf = (text: string | undefined) => Util_parseInteger(text ?? "");

function unitOf({ unitId, locationId }: Params["params"]): Subject | undefined {
  const unit = store.getState().entities.units.find(({ id }) => id === idOf(unitId));
  if (!unit) return undefined;
  const target = { target: "units", id: unit.id };
  // For unit 7 at location 3 the first request asks about unit 7 alone, and the second about unit
  // 7 together with location 3.
  const location = { target: "locations", id: idOf(locationId) };
  return {
    type: "unit",
    name: unit.name,
    image: unit.data?.image,
    fields: Object.entries(unit.foreignIds ?? {}),
    requests: [
      { title: "report.productInfo.productData", spec: [target] },
      { title: "report.productInfo.locationData", spec: [target, location] },
    ],
  };
}

/**
 * A location has no image here and a single row, its address. Undefined is returned when the id is
 * not in the list, which the page takes as "still loading" or "not found", depending on whether
 * the lists are read.
 */
function locationOf({ locationId }: Params["params"]): Subject | undefined {
  const location = store.getState().entities.locations.find(({ id }) => id === idOf(locationId));
  if (!location) return undefined;
  return {
    type: "location",
    name: location.name,
    fields: [["address", Loca_joinAddress(location)]],
    requests: [
      { title: "report.productInfo.locationData", spec: [{ target: "locations", id: location.id }] },
    ],
  };
}
