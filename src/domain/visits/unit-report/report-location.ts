import type { LocationIssueReport } from "../../../storage/rows/visit-results.ts";

/** The visited location as a report shows it, with what was answered about it. */
export type ReportLocation = Omit<LocationIssueReport, "type"> & {
  id: number;
  name: string;
  country?: number;
  barcodeFormat?: string;
  address: string;
  /** In kilometres, from where the device was last; absent while that is unknown. */
  distance?: number;
  /** What a map finds it by. */
  mapAddress: string;
};
