/*
 * Turns the marina's drawings, papers and one film into file records that posts and reports refer
 * to by fileId. Each drawing in marinaPictures becomes one record under its key, and pictureOf
 * hands out that same record whenever it is asked. The records are gathered in one list for the
 * seed, so a file that is referred to is also delivered.
 */
import type { FileRecord } from "../../records.ts";
import { csv, drawing, film, pdf } from "../building/files.ts";
import { marinaPictures } from "./pictures.ts";

export type MarinaPicture = keyof typeof marinaPictures;

/**
 * Object.fromEntries forgets which keys it was given, so the cast restores them. The key also goes
 * into the name passed to drawing: "leak" gives "saltmarsh-leak", and renaming a key changes that
 * too.
 */
const pictures = Object.fromEntries(
  Object.entries(marinaPictures).map(([name, svg]) => [name, drawing(`saltmarsh-${name}`, svg)]),
) as Record<MarinaPicture, FileRecord>;

export const pictureOf = (name: MarinaPicture): FileRecord => pictures[name];

export const liftVideo = film("saltmarsh-lift-video", "Lifting Kittiwake.mp4", -10, "lift.mp4");

/**
 * posts.ts takes the date of a paper's post from its record, so moving a paper in time moves its
 * post as well.
 */
export const papers = {
  generatorChecks: pdf("saltmarsh-generator-checks", "Generator weekly checks.pdf", -40, [
    "Every Friday",
    "1. Fuel above one half, oil between the marks",
    "2. Coolant, belts, battery terminals",
    "3. Ten minutes under load, note the hours",
    "4. Back to AUTO. Really. Look twice.",
  ]),
  generatorManual: pdf("saltmarsh-generator-manual", "Generator start by hand.pdf", -39, [
    "If it does not start by itself",
    "Turn the switch to MAN and wait for the glow lamp.",
    "Press START for ten seconds at most, then rest for thirty.",
    "After three tries ring Carla: 01326 555 016.",
  ]),
  generatorHours: csv("saltmarsh-generator-hours", "Generator hours.csv", -5, [
    "Date,Hours,Signed",
    "3 weeks ago,1204.1,CM",
    "2 weeks ago,1204.3,CM",
    "Last Friday,1204.5,DP",
  ]),
  generatorLoad: pdf("saltmarsh-generator-load", "What the generator carries.pdf", -38, [
    "In this order",
    "Fire pumps, gate locks, office, washrooms.",
    "Not the pontoons: 48 boats would stop it in a minute.",
  ]),
  breakerDelivery: pdf("saltmarsh-breaker-delivery", "Delivery note 20418.pdf", -8, [
    "Delivery note 20418",
    "1 x breaker 16 A, marine",
    "1 x lid seal for pedestal PP-33",
    "Received: C. Mendes",
  ]),
  hoistCertificate: pdf("saltmarsh-hoist-certificate", "Hoist inspection certificate.pdf", -120, [
    "Boat hoist BH-2519",
    "Examined under full load. Fit for use up to 25 t.",
    "Next examination in twelve months.",
  ]),
};

/**
 * A new picture or paper gets in by itself through Object.values. A film has to be added by hand,
 * as liftVideo is.
 */
export const files: FileRecord[] = [...Object.values(pictures), ...Object.values(papers), liftVideo];
