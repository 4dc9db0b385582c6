import type { ServerLanguage } from "../../../i18n/server-language.ts";
import type { ServerSmartData } from "../../../smartdata/records.ts";
import type * as Legacy from "../../../storage/legacy-db/records.ts";

/** What changed on the server for the older half of the app. An absent list counts as empty. */
export type SyncData = Partial<{
  locations: Legacy.Location[];
  locationFocusLists: Legacy.FocusList[];
  issues: Legacy.Issue[];
  smartDataOrdering: Legacy.SmartDataOrdering[];
  actions: Legacy.ActionType[];
  units: Legacy.LegacyUnit[];
  unitTypes: Legacy.UnitType[];
  unitLists: Legacy.UnitList[];
  campaigns: Legacy.Campaign[];
  fixes: Legacy.Fix[];
  forms: Legacy.Form[];
  reports: DownloadedReport[];
  smartData: ServerSmartData[];
  deletedSmartData: number[];
  language: ServerLanguage;
}>;

export type DownloadedReport = { id: number; clientId?: string; items?: any[]; [field: string]: any };
