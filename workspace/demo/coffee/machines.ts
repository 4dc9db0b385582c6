import { fileAddress } from "../../areas/file-address.ts";
import { drawing, withFamily } from "../building.ts";
import { at } from "../days.ts";
import { coffeePictures } from "../pictures.ts";

type Picture = keyof typeof coffeePictures;
const pictureId = (picture: Picture) => `millbrook-${picture}`;

export const pictures = (Object.keys(coffeePictures) as Picture[]).map((name) =>
  drawing(pictureId(name), coffeePictures[name]),
);

export const [rangeType, modelType] = [1, 2];

export const unitTypes = [
  { id: rangeType, name: "Range", parents: [] },
  {
    id: modelType,
    name: "Machine",
    parents: [rangeType],
    display: { displayValues: { data: [{ key: "cupsPerDay", name: "Cups a day", ordering: 1 }] } },
  },
];

const range = (id: number, name: string, picture: Picture) => ({
  id,
  type: rangeType,
  name,
  data: { image: fileAddress(pictureId(picture)) },
});

const machine = (id: number, parent: number, name: string, picture: Picture, cupsPerDay: number) => ({
  id,
  type: modelType,
  parent,
  name,
  data: { image: fileAddress(pictureId(picture)), cupsPerDay },
  foreignIds: { "Article number": `MB-${2000 + id}` },
});

export const units = withFamily([
  range(1, "Espresso machines", "espresso"),
  machine(2, 1, "Marina, two groups", "espresso", 250),
  machine(3, 1, "Marina, three groups", "espresso", 400),
  machine(4, 1, "Piccola, one group", "espresso", 90),
  machine(5, 1, "Volta, two groups", "espresso", 300),
  range(6, "Bean-to-cup machines", "bean"),
  machine(7, 6, "Tamper 40", "bean", 40),
  machine(8, 6, "Tamper 80", "bean", 80),
  machine(9, 6, "Tamper 80 with fresh milk", "bean", 80),
  machine(10, 6, "Office Duo", "bean", 60),
  range(11, "Grinders", "grinder"),
  machine(12, 11, "Flint 64", "grinder", 200),
  machine(13, 11, "Flint 83", "grinder", 400),
  machine(14, 11, "Flint decaf", "grinder", 60),
  machine(15, 11, "Filter grinder", "grinder", 120),
  range(16, "Water treatment", "filter"),
  machine(17, 16, "Softener S", "filter", 150),
  machine(18, 16, "Softener L", "filter", 400),
  machine(19, 16, "Carbon filter", "filter", 250),
  machine(20, 16, "Under-counter chiller", "filter", 100),
]);

const list = (id: number, name: string, locations: number[], machines: number[], info?: string) => ({
  id,
  name,
  type: "machines",
  locations,
  units: machines.map((unit) => ({ id: unit, startDate: at(-400, "00:00") })),
  data: { info, addUnits: false },
});

/** Which machines stand where. */
export const unitLists = [
  list(
    1,
    "Cafés with a full bar",
    [2, 4, 7, 9],
    [3, 13, 14, 18],
    "Ask the barista before you stop a machine.",
  ),
  list(2, "Small cafés", [3, 8, 10, 12], [2, 12, 17]),
  list(3, "Offices and waiting rooms", [5, 6, 11], [8, 10, 19]),
];
