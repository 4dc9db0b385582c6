/*
 * Builds one room and the two machines in it, each machine with the address of its picture as
 * image.
 */
import { fileAddress } from "../../areas/file-address.ts";
import type { FileRecord, Synced } from "../../records.ts";
import { withFamily } from "../building/units.ts";
import { coldRoomPicture, ovenPicture } from "./pictures.ts";

const roomType = 1;
export const machineType = 2;
/**
 * A unit id, unlike the two type ids above it.
 */
const coldRoom = 3;

export const unitTypes: Synced<"unitTypes">[] = [
  { id: roomType, name: "Room", parents: [] },
  { id: machineType, name: "Machine", parents: [roomType] },
];

/**
 * Parent 1 is the Bakehouse, so withFamily gives that room the children 2 and 3.
 */
const machine = (id: number, name: string, picture: FileRecord) => ({
  ...{ id, type: machineType, parent: 1, name },
  data: { image: fileAddress(picture.fileId) },
});

export const units = withFamily([
  { id: 1, type: roomType, name: "Bakehouse", data: {} },
  machine(2, "Deck oven", ovenPicture),
  machine(coldRoom, "Cold room", coldRoomPicture),
]);
