/*
 * Draws the marina's pictures as SVG text, by joining the strings that the drawing helpers return.
 * Coordinates fit an area 320 wide and 240 high, with y growing downwards. What comes later in a
 * string covers what came before, so the order of the parts matters. The keys of marinaPictures
 * become the picture names that files.ts accepts and builds file names from.
 */
import { box, dark, dot, floor, line, scene, sea, shape, sky, steel, wall } from "../building/drawing.ts";

/**
 * The point (x, y) is the left end of the deck, not a corner of the whole boat. The hull runs 92
 * to the right and 22 down, narrowing by 14 at each end, and the cabin stands 20 above the deck.
 * boat(112, 132, ...) therefore covers x 112 to 204 and y 112 to 154.
 */
const boat = (x: number, y: number, hull: string) =>
  shape(`M${x} ${y}h92l-14 22h-64z`, hull) +
  box(x + 26, y - 20, 34, 20, "#f6f8f9", 3) +
  box(x + 32, y - 15, 10, 9, dark, 1);

/** The hoist with a boat in its slings, from the ground (0) up to where it is driven away (1). */
export function lifted(height: number): string {
  // The y of the deck, which shrinks as the boat rises: 158 at height 0, 145 at 0.5 and 132 at 1.
  // Nothing limits the height, so a value outside 0 to 1 moves the boat beyond its two end
  // positions.
  const top = 158 - 26 * height;
  // The legs stand at x 62 and 62 + 196 = 258, and the wheels use the same two x values. Move them
  // together.
  const frame = line("M62 196V52h196v144", "#2d6da3", 14) + dot(62, 204, 14, dark) + dot(258, 204, 14, dark);
  // The upper ends stay at y 58 while the lower ends follow the boat, so the ropes get shorter:
  // they end at 150 for height 0 and at 124 for height 1.
  const ropes = line(`M110 58V${top - 8}M210 58V${top - 8}`, dark, 4);
  // A quadratic curve sinks half as far as its control point, here 30 of 60. Its lowest point is
  // thus top + 20, just at the bottom of the hull, which is at top + 22.
  const slings = line(`M108 ${top - 10}q52 60 104 0`, "#edae49", 6);
  // The slings come after the boat so that they pass in front of the hull. At x 114 the boat
  // reaches to 206, which leaves 4 on each side to the ropes at 110 and 210.
  return scene(sky, floor, 176, frame + ropes + boat(114, top, "#f4f1ea") + slings);
}

/**
 * Removing or renaming a key breaks the pictureOf calls that use it. Parts made with map need
 * join(""), or commas would land between the SVG elements. fenderMark and signature are written
 * without scene, so they have no background. The mark lies on the same 320 by 240 grid as fender,
 * and its ring encloses the crack that runs from (158, 118) to (152, 188): if one is redrawn, the
 * other has to follow.
 */
export const marinaPictures = {
  marina: scene(
    sky,
    sea,
    110,
    `${shape("M0 110q60-34 130-18t190-6v24z", "#7f9f78")}${box(20, 160, 280, 12, "#c9a878")}${box(90, 118, 10, 46, "#c9a878")}
    ${box(210, 118, 10, 46, "#c9a878")}${boat(112, 132, "#d1495b")}${boat(18, 196, "#f4f1ea")}${boat(196, 200, "#edae49")}`,
  ),
  pontoon: scene(
    sky,
    sea,
    90,
    `${shape("M132 90h56l92 150H40z", "#c9a878")}${line("M124 120h72M104 156h112M78 200h164", "#a58254", 4)}
    ${box(60, 108, 10, 60, dark, 2)}${box(250, 108, 10, 60, dark, 2)}${dot(65, 104, 8, "#edae49")}${dot(255, 104, 8, "#edae49")}`,
  ),
  boatyard: scene(
    sky,
    floor,
    150,
    `${shape("M50 150V84l110-36 110 36v66z", "#5d7f94")}${box(104, 96, 112, 54, dark)}${boat(114, 126, "#d1495b")}
    ${box(20, 168, 60, 8, "#a58254", 2)}${box(20, 180, 60, 8, "#a58254", 2)}`,
  ),
  lift: lifted(1),
  crane: scene(
    sky,
    floor,
    180,
    `${line("M112 190V60l150 26", "#edae49", 14)}${line("M112 60l-36 40", "#edae49", 10)}${line("M248 86v58", dark, 3)}
    ${shape("M238 144h20l-10 16z", dark)}${box(84, 180, 56, 22, dark, 4)}`,
  ),
  pump: scene(
    wall,
    floor,
    170,
    `${box(88, 106, 84, 62, "#2d6da3", 10)}${box(172, 118, 52, 38, steel, 6)}${line("M224 136h66M100 106V60H30", steel, 14)}
    ${dot(130, 136, 20, "#f4f1ea")}${line("M130 136l10-10", "#d1495b", 4)}${box(80, 168, 150, 12, dark, 3)}`,
  ),
  fuelPump: scene(
    sky,
    sea,
    150,
    `${box(0, 176, 320, 64, "#c9a878")}${box(112, 66, 80, 122, "#d1495b", 8)}${box(124, 80, 56, 30, "#f6f8f9", 3)}
    ${box(130, 88, 44, 6, dark)}${box(130, 98, 30, 5, steel)}${line("M192 110q46 6 40 60", dark, 6)}`,
  ),
  generator: scene(
    wall,
    floor,
    172,
    `${box(60, 84, 200, 98, "#5f8f5a", 8)}${[80, 96, 112, 128].map((x) => box(x, 104, 8, 54, "#3f6a3b", 2)).join("")}
    ${box(168, 100, 70, 44, dark, 4)}${dot(184, 122, 7, "#edae49")}${dot(208, 122, 7, "#4dd387")}${box(220, 54, 14, 30, steel)}`,
  ),
  pedestal: scene(
    sky,
    sea,
    120,
    `${box(0, 170, 320, 70, "#c9a878")}${box(132, 70, 56, 112, "#f6f8f9", 10)}${box(142, 84, 36, 18, "#4dd387", 3)}
    ${dot(150, 124, 9, "#2d6da3")}${dot(172, 124, 9, "#2d6da3")}${line("M150 133q-40 30-70 48", dark, 5)}`,
  ),
  workboat: scene(
    sky,
    sea,
    130,
    `${shape("M40 150h240l-36 46H74z", "#edae49")}${box(116, 96, 80, 54, "#f6f8f9", 6)}${box(126, 106, 24, 18, dark, 2)}
    ${box(160, 106, 24, 18, dark, 2)}${line("M156 96V60", dark, 4)}${line("M52 160h216", "#b87d1c", 5)}`,
  ),
  washrooms: scene(
    sky,
    floor,
    176,
    `${box(50, 96, 220, 84, wall)}${shape("M38 98l122-44 122 44z", "#b3543f")}${box(84, 122, 36, 58, "#2d6da3", 2)}
    ${box(200, 122, 36, 58, "#2d6da3", 2)}${box(142, 122, 36, 24, "#cfe6f2", 2)}`,
  ),
  leak: scene(
    wall,
    "#7d8f98",
    180,
    `${line("M20 90h120q24 0 24 24v66", steel, 22)}${box(128, 76, 22, 30, dark, 3)}${shape("M142 112q16 26 0 34t-12-8z", "#56a8cf")}
    ${shape("M70 206q80-22 178 2-40 24-110 20t-68-22z", "#56a8cf")}`,
  ),
  fender: scene(
    sky,
    sea,
    70,
    `${box(0, 70, 320, 64, "#c9a878")}${line("M0 100h320", "#a58254", 4)}${box(126, 96, 68, 118, "#f4f1ea", 30)}
    ${line("M158 118l-12 26 22 14-16 30", dark, 5)}${line("M144 60v40M176 60v40", "#2d6da3", 6)}`,
  ),
  /** What somebody drew over the photo of the fender: everything else lets it through. */
  fenderMark: `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 320 240" width="960" height="720">
${line("M204 152a46 52 0 1 1-2-16", "#ed325a", 7)}${line("M262 60l-50 46m4-20l-4 20 20 0", "#ed325a", 7)}</svg>`,
  breaker: scene(
    steel,
    dark,
    214,
    `${box(92, 20, 136, 186, "#f6f8f9", 8)}${[44, 78, 112].map((y) => box(112, y, 96, 24, "#2d6da3", 3)).join("")}
    ${box(112, 146, 96, 24, "#d1495b", 3)}${shape("M128 170q32 26 70 4v18h-70z", "#5b4636")}${dot(196, 158, 6, "#f6f8f9")}`,
  ),
  evening: scene(
    "#f3c98b",
    "#7a5a8a",
    130,
    `${dot(226, 124, 26, "#f6efe0")}${box(0, 130, 320, 110, "#5d5f8c")}${line("M120 176h200M160 200h110", "#f3c98b", 3)}
    ${boat(40, 150, dark)}${line("M92 132V40l44 84", dark, 4)}`,
  ),
  signature: `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 320 120" width="640" height="240">
${line("M30 78c24-70 44-60 26 2s34-52 44-20-6 34 14 6 30-18 22 8 40-34 60-18 30-6 54-10", dark, 4)}</svg>`,
};
