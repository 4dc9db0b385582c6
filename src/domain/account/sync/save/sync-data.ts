/*
 * Describes the part of a sync's answer that goes into the older database, and the language that
 * comes with it. Every key is optional, so whoever stores a list has to cope with its absence. The
 * keys also decide which functions `storeList` must have.
 */
import type { ServerLanguage } from "../../../../i18n/server-language.ts";
import type { Without } from "../../../../storage/rows/as-sent.ts";
import type { Campaign } from "../../../../storage/rows/campaign.ts";
import type { FocusList } from "../../../../storage/rows/focus-list.ts";
import type { Form } from "../../../../storage/rows/form.ts";
import type { Fix, Issue } from "../../../../storage/rows/issue-and-fix.ts";
import type { LegacyUnit, UnitList, UnitType } from "../../../../storage/rows/legacy-unit.ts";
import type { Location } from "../../../../storage/rows/location.ts";
import type { SmartDataOrdering } from "../../../../storage/rows/smart-data.ts";
import type { ActionType } from "../../../../storage/rows/workflow.ts";
import type { ServerSmartData } from "../../../smart-data/records.ts";
import type { DownloadedReport } from "../../../visits/store-reports.ts";

/** What changed on the server for the older half of the app. An absent list counts as empty. */
export type SyncData = Partial<{
  /**
   * `locationId` is missing from what is sent; `storeList` copies it from `id`.
   */
  locations: Without<Location, "locationId">[];
  locationFocusLists: Without<FocusList, "locationFocusListId">[];
  issues: Issue[];
  smartDataOrdering: SmartDataOrdering[];
  actions: ActionType[];
  units: LegacyUnit[];
  unitTypes: UnitType[];
  unitLists: UnitList[];
  campaigns: Campaign[];
  fixes: Fix[];
  forms: Form[];
  reports: DownloadedReport[];
  smartData: ServerSmartData[];
  deletedSmartData: number[];
  /**
   * Not a list to store: the sync passes it to `I18N_syncLanguage` before it processes the flows,
   * even when it is absent.
   */
  language: ServerLanguage;
}>;
