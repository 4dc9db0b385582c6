/*
 * A focus list whose range is kept as text and whose locations hold their reports by id alone.
 */
import type { AsSent } from "./as-sent.ts";

export type FocusList = {
  id: number;
  locationFocusListId: number;
  name: string;
  range: { startDate: string; endDate: string };
  locations: { id: number; callQuantity?: number; reports: { id: number }[] }[];
} & AsSent;
