/*
 * Describes locations and, in separate rows, their owners; both kinds of row carry a `locationId`.
 */
import type { AsSent } from "./as-sent.ts";

/**
 * One row holds the whole list of a location's owners, so several people can share it.
 */
export type LocationOwnership = {
  locationId: number;
  owners: { userId: number; name: string; teams?: any; lastReport?: any }[];
};

export type Location = {
  id: number;
  locationId: number;
  name: string;
  address1: string;
  address2: string;
  city: string;
  postCode: string;
  state?: string;
  country?: number;
  type?: string;
  /** The latitude. Both coordinates are 0 when unknown. */
  xCoord: number;
  /** The longitude. */
  yCoord: number;
  worth?: number;
  displayValue?: string;
  localId?: string;
  barcodeFormat?: string;
} & AsSent;
