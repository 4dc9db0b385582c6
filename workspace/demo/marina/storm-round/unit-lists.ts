import { at } from "../../days.ts";

const list = (id: number, name: string, pontoons: number[], addUnits: boolean) => ({
  id,
  name,
  type: "pontoons",
  locations: [1],
  units: pontoons.map((unit, index) => ({ id: unit, startDate: at(-400, "00:00"), ordering: index + 1 })),
  data: { addUnits, info: JSON.stringify({ "Spare lines": "In the boatyard store" }) },
});

/** The visitors' pontoon is only looked at when somebody lies there. */
export const unitLists = [list(1, "Our own boats", [6, 7, 8], false), list(2, "Visitors", [9], true)];
