/*
 * Describes the machines of the coffee demo as a tree of two levels, ranges and the machines
 * within them. Two small builders turn a row of values into a unit, and withFamily takes the flat
 * list, in which a machine points to its range by parent id. The unit types say which keys of a
 * unit are shown and looked up, so those keys must match what the builders write.
 */
import { fileAddress } from "../../areas/file-address.ts";
import type { Synced } from "../../records.ts";
import { withFamily } from "../building/units.ts";
import { type CoffeePicture, pictureId } from "./files.ts";

const rangeType = 1;
export const machineType = 2;
/**
 * Serves as the key under foreignIds, in the display settings and in both lookups; one spelling
 * keeps a scanned code findable.
 */
const articleNumber = "Article number";

export const unitTypes: Synced<"unitTypes">[] = [
  { id: rangeType, name: "Range", parents: [] },
  {
    id: machineType,
    name: "Machine",
    parents: [rangeType],
    display: {
      displayValues: {
        data: [{ key: "cupsPerDay", name: "Cups a day", ordering: 2 }],
        foreignIds: [{ key: articleNumber, ordering: 3 }],
        unitListItem: [{ key: "place", ordering: 1 }],
      },
    },
    options: {
      lookup: [
        { type: "barcode", target: "foreignIds", keyName: articleNumber },
        { type: "code-lookup", target: "foreignIds", keyName: articleNumber },
      ],
    },
  },
];

const range = (id: number, name: string, picture: CoffeePicture) => ({
  id,
  type: rangeType,
  name,
  data: { image: fileAddress(pictureId(picture)) },
});

/**
 * The article number follows from the id: machine 2 gets MB-2002.
 */
const machine = (
  id: number,
  parent: number,
  name: string,
  picture: CoffeePicture,
  brandName: string,
  cupsPerDay: number,
) => ({
  id,
  type: machineType,
  parent,
  name,
  data: { image: fileAddress(pictureId(picture)), brandName, cupsPerDay },
  foreignIds: { [articleNumber]: `MB-${2000 + id}` },
});

/**
 * The second value of a machine is the id of its range, so 6 puts Tamper 40 among the bean-to-cup
 * machines.
 */
export const units = withFamily([
  range(1, "Espresso machines", "espresso"),
  machine(2, 1, "Lido, two groups", "espresso", "Fontana", 250),
  machine(3, 1, "Lido, three groups", "espresso", "Fontana", 400),
  machine(4, 1, "Piccola, one group", "espresso", "Fontana", 90),
  machine(5, 1, "Volta, two groups", "espresso", "Amper", 300),
  range(6, "Bean-to-cup machines", "bean"),
  machine(7, 6, "Tamper 40", "bean", "Amper", 40),
  machine(8, 6, "Tamper 80", "bean", "Amper", 80),
  machine(9, 6, "Tamper 80 with fresh milk", "bean", "Amper", 80),
  machine(10, 6, "Office Duo", "bean", "Kettlewell", 60),
  range(11, "Grinders", "grinder"),
  machine(12, 11, "Flint 64", "grinder", "Flint", 200),
  machine(13, 11, "Flint 83", "grinder", "Flint", 400),
  machine(14, 11, "Flint decaf", "grinder", "Flint", 60),
  machine(15, 11, "Filter grinder", "grinder", "Kettlewell", 120),
  range(16, "Water treatment", "filter"),
  machine(17, 16, "Softener S", "filter", "Clearwell", 150),
  machine(18, 16, "Softener L", "filter", "Clearwell", 400),
  machine(19, 16, "Carbon filter", "filter", "Clearwell", 250),
  machine(20, 16, "Under-counter chiller", "filter", "Clearwell", 100),
]);
