import { fileAddress } from "../../areas/file-address.ts";
import { drawing, withFamily } from "../building.ts";
import { marinaPictures } from "../pictures.ts";

export const unitTypes = [
  { id: 1, name: "Site", parents: [] },
  { id: 2, name: "Area", parents: [1] },
  { id: 3, name: "Pontoon", parents: [2] },
  { id: 4, name: "Pump", parents: [2] },
  { id: 5, name: "Lifting gear", parents: [2] },
  { id: 6, name: "Power", parents: [2] },
  { id: 7, name: "Boat", parents: [2] },
];

type Picture = keyof typeof marinaPictures;
const pictureId = (picture: Picture) => `saltmarsh-${picture}`;

export const pictures = (Object.keys(marinaPictures) as Picture[]).map((name) =>
  drawing(pictureId(name), marinaPictures[name]),
);

const unit = (
  id: number,
  type: number,
  parent: number | undefined,
  name: string,
  picture: Picture,
  data: Record<string, unknown> = {},
) => ({ id, type, parent, name, data: { image: fileAddress(pictureId(picture)), ...data } });

export const units = withFamily([
  unit(1, 1, undefined, "Saltmarsh Marina", "marina"),
  unit(2, 2, 1, "North basin", "marina"),
  unit(3, 2, 1, "South basin", "marina"),
  unit(4, 2, 1, "Boatyard", "boatyard"),
  unit(5, 2, 1, "Fuel dock", "fuelPump"),
  unit(6, 3, 2, "Pontoon A", "pontoon", { berths: 24 }),
  unit(7, 3, 2, "Pontoon B", "pontoon", { berths: 24 }),
  unit(8, 3, 3, "Pontoon C", "pontoon", { berths: 18 }),
  unit(9, 3, 3, "Visitors' pontoon", "pontoon", { berths: 10 }),
  unit(10, 4, 2, "Fire pump North", "pump", { ratedFlow: 480, serialNumber: "HX-20871" }),
  unit(11, 4, 3, "Fire pump South", "pump", { ratedFlow: 480, serialNumber: "HX-20872" }),
  unit(12, 4, 3, "Pump-out station", "pump", { ratedFlow: 90, serialNumber: "VP-1140" }),
  unit(13, 4, 4, "Wash-down pump", "pump", { ratedFlow: 60, serialNumber: "KR-55102" }),
  unit(14, 4, 5, "Diesel dispenser", "fuelPump", { ratedFlow: 70, serialNumber: "TK-0093" }),
  unit(15, 4, 5, "Petrol dispenser", "fuelPump", { ratedFlow: 40, serialNumber: "TK-0094" }),
  unit(16, 5, 4, "Boat hoist, 25 t", "lift", { safeLoad: 25, serialNumber: "BH-2519" }),
  unit(17, 5, 4, "Yard crane, 3 t", "crane", { safeLoad: 3, serialNumber: "YC-0317" }),
  unit(18, 6, 4, "Standby generator", "generator", { serialNumber: "GS-88-1207" }),
  unit(19, 6, 2, "Power pedestal A1", "pedestal"),
  unit(20, 6, 2, "Power pedestal B4", "pedestal"),
  unit(21, 7, 3, "Work boat Heron", "workboat", { length: 6.2 }),
  unit(22, 2, 1, "Washrooms", "washrooms"),
]);
