/*
 * Collects the file records of the coffee demo: a drawing for each picture, a safety sheet and a
 * film. Loading the module already reads the film's size from disk.
 */
import type { FileRecord } from "../../records.ts";
import { drawing, film, pdf } from "../building/files.ts";
import { coffeePictures } from "./pictures.ts";

export type CoffeePicture = keyof typeof coffeePictures;

/**
 * Other records should get a picture's file id from here, so that it matches the one in files.
 */
export const pictureId = (picture: CoffeePicture): string => `millbrook-${picture}`;

export const descalerSheet = pdf("millbrook-descaler", "Descaler safety sheet.pdf", -200, [
  "Descaler, citric acid 30 %",
  "Gloves and glasses. Never mix it with bleach.",
  "In the eyes: rinse for ten minutes, then see a doctor.",
  "Rinse the machine three times before the first cup.",
]);

export const rinseVideo = film("millbrook-rinse", "Rinse before you leave.mp4", -200, "pour.mp4");

/**
 * Object.entries types its keys as plain strings; the cast holds because they come from
 * coffeePictures itself.
 */
export const files: FileRecord[] = [
  ...Object.entries(coffeePictures).map(([name, svg]) => drawing(pictureId(name as CoffeePicture), svg)),
  descalerSheet,
  rinseVideo,
];
