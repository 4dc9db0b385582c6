/*
 * Draws two pictures as SVG text and wraps them as file records, whose fileId the units use for
 * their images.
 */
import { box, dark, dot, floor, line, scene, steel, wall } from "../building/drawing.ts";
import { drawing } from "../building/files.ts";

/**
 * The oven ends at 50 + 146 = 196, just below the horizon at 190, so it stands on the floor.
 */
export const ovenPicture = drawing(
  "thistledown-oven",
  scene(
    wall,
    floor,
    190,
    `${box(60, 50, 200, 146, steel, 8)}${[66, 108, 150].map((y) => box(76, y, 140, 30, dark, 3)).join("")}
    ${box(88, 78, 110, 8, "#edae49", 4)}${[80, 122, 164].map((y) => dot(238, y, 7, "#d1495b")).join("")}`,
  ),
);

export const coldRoomPicture = drawing(
  "thistledown-cold-room",
  scene(
    wall,
    floor,
    196,
    `${box(90, 40, 140, 160, "#f6f8f9", 6)}${line("M214 100v44", steel, 8)}${box(112, 62, 60, 24, dark, 3)}
    ${line("M122 74h12M142 68v12M152 74h10", "#56a8cf", 4)}`,
  ),
);
