/*
 * Says which machines stand at which customers. Lists 1 to 3 divide the customers among them
 * without overlap, and list 4 offers the machines of all ranges to everybody and sets addUnits.
 * The position in a list gives the ordering, from 1, and the info text is written last, so that
 * extra data cannot replace it.
 */
import { at } from "../days.ts";
import { customerIds } from "./locations.ts";
import { machineType, units } from "./machines.ts";

type Placed = [machine: number, place: string];

/** The info is shown line by line, so it travels as the text of a record. */
const list = (id: number, name: string, locations: number[], placed: Placed[], info: object, data = {}) => ({
  id,
  name,
  type: "machines",
  locations,
  units: placed.map(([unit, place], index) => ({
    id: unit,
    startDate: at(-400, "00:00"),
    ordering: index + 1,
    displayValues: { place },
  })),
  data: { addUnits: false, ...data, info: JSON.stringify(info) },
});

/**
 * Ranges are units too, but nothing that can stand somewhere, so the type filter drops them.
 */
const everyMachine = units
  .filter(({ type }) => type === machineType)
  .map(({ id }): Placed => [id, "On loan"]);

/** Which machines stand where. */
export const unitLists = [
  list(
    1,
    "Full bar",
    [2, 4, 7, 9],
    [
      [3, "Bar, left"],
      [13, "Bar, left"],
      [14, "Bar, right"],
      [18, "Cellar"],
    ],
    { "Before you start": "Ask the barista before you stop a machine", "Last visit": at(-190, "10:00") },
  ),
  list(
    2,
    "Small bar",
    [3, 8, 10, 12],
    [
      [2, "Counter"],
      [12, "Counter"],
      [17, "Under the sink"],
    ],
    { "Last visit": at(-181, "14:00") },
  ),
  list(
    3,
    "Office kitchen",
    [5, 6, 11],
    [
      [8, "First floor"],
      [10, "Waiting room"],
      [19, "First floor"],
    ],
    { Rent: "Monthly, all parts included" },
  ),
  list(
    4,
    "Brought along",
    customerIds,
    everyMachine,
    { Note: "Only what stays with the customer" },
    { addUnits: true },
  ),
];
