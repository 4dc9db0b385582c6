/*
 * Holds the places of the coffee demo and the lists of places due for a visit. One helper fills in
 * what the places share; the visit lists then join the customers with the reports from visits.ts
 * by location id. So visits.ts names places by bare number: importing this module there would
 * close a circle and read a constant before it is set.
 */
import type { Location } from "../../records.ts";
import { at } from "../days.ts";
import { reports } from "./visits.ts";

/** Scanned codes begin with "01" before the machine's own code. */
const barcodeFormat = "^01CODE";

/**
 * What stands in more is spread last and wins over the defaults. xCoord takes the latitude and
 * yCoord the longitude.
 */
const place = (
  id: number,
  name: string,
  type: string,
  address1: string,
  postCode: string,
  xCoord: number,
  yCoord: number,
  worth?: number,
  more: Partial<Location> = {},
): Location => ({
  id,
  name,
  type,
  address1,
  address2: "",
  city: "Shrewsbury",
  postCode,
  state: "Shropshire",
  country: 1,
  xCoord,
  yCoord,
  worth,
  localId: "",
  ...more,
});

/**
 * The depot stays first, since customers is cut from the second entry on.
 */
export const locations = [
  place(1, "Millbrook depot", "Depot", "4 Canal Yard", "SY1 2QJ", 52.7169, -2.7445),
  place(2, "The Corner Oven", "Café", "18 Castle Row", "SY1 1LA", 52.7109, -2.7502, 9, {
    displayValue: "Full service",
  }),
  place(3, "Ferry Lane Books", "Café", "3 Ferry Lane", "SY3 8LR", 52.7061, -2.7615, 4),
  place(4, "Station Buffet", "Café", "Platform 3", "SY1 2DQ", 52.7117, -2.7498, 8),
  place(5, "Wren & Partners", "Office", "41 Abbey Walk", "SY2 6BS", 52.7076, -2.7436, 5),
  place(6, "Hillside Dental Practice", "Office", "9 Copthorne Rise", "SY3 8XQ", 52.7101, -2.7781, 3),
  place(7, "Café Meridian", "Café", "27 Wyle Steps", "SY1 1XB", 52.7067, -2.7513, 9, {
    displayValue: "Full service",
    barcodeFormat,
  }),
  place(8, "Garden Centre Kitchen", "Café", "Oteley Lane", "SY2 6QP", 52.6874, -2.7325, 6),
  place(9, "Town Hall Café", "Café", "The Square", "SY1 1LH", 52.7073, -2.7547, 7),
  place(10, "Riverside Hostel", "Hostel", "12 Smithfield Bank", "SY1 1PW", 52.7105, -2.7552, 3),
  place(11, "Belle Vue Garage", "Office", "88 Belle Vue Road", "SY3 7LN", 52.6981, -2.7524, 2),
  place(12, "Swimming Pool Kiosk", "Café", "Priory Bank", "SY1 1RU", 52.7088, -2.7601, 4),
];

/** Everywhere but the depot. */
export const customers = locations.slice(1);
export const customerIds = customers.map(({ id }) => id);

/** Each location of a list is to be visited a number of times within its period. */
const list = (id: number, name: string, from: number, to: number, visits: number, places: number[]) => ({
  id,
  name,
  range: { startDate: at(from, "00:00"), endDate: at(to, "00:00") },
  locations: places.map((place) => ({
    id: place,
    callQuantity: visits,
    reports: reports.filter(({ location }) => location === place).map((report) => ({ id: report.id })),
  })),
});

/**
 * Reports are matched by place alone, not by date: place 3 brings its visit into the first list,
 * while 4, 7 and 9 have no report and keep an empty array.
 */
export const focusLists = [
  list(1, "Yearly service, first half", -20, 40, 1, customerIds),
  list(2, "Hard water follow-up", -5, 15, 2, [4, 7, 9]),
];
