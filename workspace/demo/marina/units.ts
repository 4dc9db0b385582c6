/*
 * Describes what the marina consists of: the types of unit, which type may stand in which, and the
 * units themselves as a flat list. Units name their parent by id, and the finished list goes
 * through withFamily. Two helpers build the entries, one for plain units and one for machines that
 * also carry a serial number and an asset tag. Reports, schedules and workflows elsewhere use the
 * same numbers, so an id should not be given to another unit.
 */
import { fileAddress } from "../../areas/file-address.ts";
import type { Synced } from "../../records.ts";
import { withFamily } from "../building/units.ts";
import type { MarinaPicture } from "./files.ts";

/**
 * Kept inside this module; the other five types go on from 3 and are exported.
 */
const [siteType, areaType] = [1, 2];
export const [pontoonType, pumpType, liftingType, powerType, boatType] = [3, 4, 5, 6, 7];
/**
 * Everything except sites and areas, boats included.
 */
export const equipment = [pontoonType, pumpType, liftingType, powerType, boatType];

/** Fields of a unit are shown under their own names. */
export const ratedFlow = "Rated flow (l/min)";
/**
 * Used both as the lookup key and as the field that machine fills. The two have to stay the same
 * for a typed number to match.
 */
const serialNumber = "Serial number";

/** Equipment has a sticker to scan, and a plate with a number to type in. */
const options = {
  lookup: [
    { type: "barcode", target: "foreignIds", keyName: "Asset tag" },
    { type: "code-lookup", target: "data", keyName: serialNumber },
  ],
};

/**
 * Parents lists the types a unit may stand in. Power has two: the generator stands in the
 * boatyard, an area, while the pedestals stand on pontoons.
 */
export const unitTypes: Synced<"unitTypes">[] = [
  { id: siteType, name: "Site", parents: [] },
  { id: areaType, name: "Area", parents: [siteType] },
  { id: pontoonType, name: "Pontoon", parents: [areaType] },
  { id: pumpType, name: "Pump", parents: [areaType], options },
  { id: liftingType, name: "Lifting gear", parents: [areaType], options },
  { id: powerType, name: "Power", parents: [areaType, pontoonType], options },
  { id: boatType, name: "Boat", parents: [areaType] },
];

/**
 * The given data comes after the image, so an image passed in data would win. Only the site has no
 * parent.
 */
const unit = (
  id: number,
  type: number,
  parent: number | undefined,
  name: string,
  picture: MarinaPicture,
  data: Record<string, unknown> = {},
) => ({ id, type, parent, name, data: { image: fileAddress(`saltmarsh-${picture}`), ...data } });

/**
 * A plain unit with a plate and a sticker. The tag is the id padded to four digits, so 10 becomes
 * SM-0010, and it sits beside data because the barcode lookup searches foreignIds. The
 * installation day is set to noon UTC, which keeps the same date in most time zones.
 */
const machine = (
  id: number,
  type: number,
  parent: number,
  name: string,
  picture: MarinaPicture,
  serial: string,
  installed: string,
  data: Record<string, unknown> = {},
) => ({
  ...unit(id, type, parent, name, picture, {
    [serialNumber]: serial,
    Installed: `${installed}T12:00:00.000Z`,
    ...data,
  }),
  foreignIds: { "Asset tag": `SM-${String(id).padStart(4, "0")}` },
});

/**
 * The rated flow of a pump steers its service: 480 for the two fire pumps is above the limit of
 * 400, the other pumps are below it. The winch stays in the list but is marked as deleted.
 */
export const units = withFamily([
  unit(1, siteType, undefined, "Saltmarsh Marina", "marina"),
  unit(2, areaType, 1, "North basin", "marina"),
  unit(3, areaType, 1, "South basin", "marina"),
  unit(4, areaType, 1, "Boatyard", "boatyard"),
  unit(5, areaType, 1, "Fuel dock", "fuelPump"),
  unit(6, pontoonType, 2, "Pontoon A", "pontoon", { Berths: 24, "Gate code": "See the office board" }),
  unit(7, pontoonType, 2, "Pontoon B", "pontoon", { Berths: 24 }),
  unit(8, pontoonType, 3, "Pontoon C", "pontoon", { Berths: 18 }),
  unit(9, pontoonType, 3, "Visitors' pontoon", "pontoon", { Berths: 10 }),
  machine(10, pumpType, 2, "Fire pump North", "pump", "HX-20871", "2019-04-11", { [ratedFlow]: 480 }),
  machine(11, pumpType, 3, "Fire pump South", "pump", "HX-20872", "2019-04-12", { [ratedFlow]: 480 }),
  machine(12, pumpType, 3, "Pump-out station", "pump", "VP-1140", "2021-03-02", { [ratedFlow]: 90 }),
  machine(13, pumpType, 4, "Wash-down pump", "pump", "KR-55102", "2016-09-20", { [ratedFlow]: 60 }),
  machine(14, pumpType, 5, "Diesel dispenser", "fuelPump", "TK-0093", "2014-05-30", { [ratedFlow]: 70 }),
  machine(15, pumpType, 5, "Petrol dispenser", "fuelPump", "TK-0094", "2014-05-30", { [ratedFlow]: 40 }),
  machine(16, liftingType, 4, "Boat hoist, 25 t", "lift", "BH-2519", "2018-02-14", { "Safe load (t)": 25 }),
  machine(17, liftingType, 4, "Yard crane, 3 t", "crane", "YC-0317", "2009-10-05", { "Safe load (t)": 3 }),
  machine(18, powerType, 4, "Standby generator", "generator", "GS-88-1207", "2012-11-22"),
  machine(19, powerType, 6, "Power pedestal A1", "pedestal", "PP-3301", "2020-06-18"),
  machine(20, powerType, 7, "Power pedestal B4", "pedestal", "PP-3308", "2020-06-18"),
  unit(21, boatType, 3, "Work boat Heron", "workboat", { "Length (m)": 6.2, Engine: "Outboard, 40 hp" }),
  unit(22, areaType, 1, "Washrooms", "washrooms"),
  { ...unit(23, liftingType, 4, "Old slipway winch", "crane"), isDeleted: true },
]);
