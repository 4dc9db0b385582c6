/** Drawings that stand for photographs: a scene in two colours with a few plain shapes in it. */
const scene = (above: string, below: string, horizon: number, shapes: string) =>
  `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 320 240" width="960" height="720">
<rect width="320" height="240" fill="${above}"/><rect y="${horizon}" width="320" height="${240 - horizon}" fill="${below}"/>
${shapes}</svg>`;

/**
 * Corners are square unless a radius is given. As in the other helpers, the numbers are units of
 * the 320 by 240 viewBox and not pixels of the 960 by 720 picture, so one unit is three pixels
 * wide.
 */
const box = (x: number, y: number, width: number, height: number, fill: string, round = 0) =>
  `<rect x="${x}" y="${y}" width="${width}" height="${height}" fill="${fill}" rx="${round}"/>`;
/**
 * x and y are the centre here, while box takes its top left corner.
 */
const dot = (x: number, y: number, radius: number, fill: string) =>
  `<circle cx="${x}" cy="${y}" r="${radius}" fill="${fill}"/>`;
/**
 * Takes SVG path data and fills the area that it encloses.
 */
const shape = (path: string, fill: string) => `<path d="${path}" fill="${fill}"/>`;
/**
 * Here fill has to be none: SVG fills a path with black by default, which would turn a bent pipe
 * or cable into a solid patch. The round caps reach half the width beyond both ends.
 */
const line = (path: string, color: string, width: number) =>
  `<path d="${path}" fill="none" stroke="${color}" stroke-width="${width}" stroke-linecap="round" stroke-linejoin="round"/>`;

/**
 * Also written out as a literal for the small window in washrooms, which keeps its colour if this
 * one changes.
 */
const sky = "#cfe6f2";
const sea = "#3f7f99";
const floor = "#b9b4a8";
/**
 * The background of the indoor scenes, and the front of the washrooms building.
 */
const wall = "#e9e4d8";
const dark = "#2b3a45";
const steel = "#8fa1ad";

/**
 * The hull is 92 wide at deck height y and tapers by 14 on each side to 64 at the bottom, 22
 * lower. The cabin ends exactly at y, so it sits on the deck, and the window is drawn last to lie
 * on top of it. boat(112, 132, …) therefore covers x from 112 to 204 and y from 112 to 154.
 */
const boat = (x: number, y: number, hull: string) =>
  shape(`M${x} ${y}h92l-14 22h-64z`, hull) +
  box(x + 26, y - 20, 34, 20, "#f6f8f9", 3) +
  box(x + 32, y - 15, 10, 9, dark, 1);

/**
 * Each scene gets the colour above, the colour below, the height where they meet, and its shapes.
 * Later shapes cover earlier ones, so the order within a string counts: in lift the two dark
 * straps come before the boat and vanish behind it, while the yellow sling comes after it. In
 * pontoon the deck widens from 56 at the horizon to 240 at the lower edge, which gives it depth.
 * The bars of generator are joined with an empty string, since an array put straight into a
 * template would bring commas along.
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
  lift: scene(
    sky,
    floor,
    176,
    `${line("M62 196V52h196v144", "#2d6da3", 14)}${line("M110 58v66M210 58v66", dark, 4)}${boat(114, 132, "#f4f1ea")}
    ${line("M108 122q52 60 104 0", "#edae49", 6)}${dot(62, 204, 14, dark)}${dot(258, 204, 14, dark)}`,
  ),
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
};

/**
 * Built with the same helpers and colours as the marina's pictures. Things stand on the horizon
 * because their numbers add up to it: the foot of grinder starts at 176 and is 14 high, which
 * gives 190, so a horizon that moves needs its shapes moved too.
 */
export const coffeePictures = {
  espresso: scene(
    wall,
    "#8a5f3c",
    184,
    `${box(62, 74, 196, 108, "#b9c4cb", 12)}${box(62, 74, 196, 30, dark, 10)}${box(100, 112, 34, 16, dark, 3)}
    ${box(186, 112, 34, 16, dark, 3)}${box(106, 150, 24, 24, "#f6f8f9", 4)}${box(192, 150, 24, 24, "#f6f8f9", 4)}${dot(160, 90, 7, "#edae49")}`,
  ),
  bean: scene(
    wall,
    "#8a5f3c",
    190,
    `${box(104, 66, 112, 124, dark, 12)}${shape("M120 66l10-34h60l10 34z", "#a9744b")}${box(118, 82, 84, 40, "#56a8cf", 4)}
    ${box(134, 136, 52, 46, "#14202a", 4)}${box(150, 156, 20, 22, "#f6f8f9", 3)}`,
  ),
  grinder: scene(
    wall,
    "#8a5f3c",
    190,
    `${shape("M112 46h96l-18 56h-60z", "#d9b48f")}${box(130, 102, 60, 74, "#b9c4cb", 6)}${box(116, 176, 88, 14, dark, 3)}
    ${box(142, 136, 36, 8, dark, 2)}${dot(160, 118, 7, "#d1495b")}`,
  ),
  filter: scene(
    wall,
    floor,
    190,
    `${box(110, 50, 34, 128, "#2d6da3", 14)}${box(176, 50, 34, 128, "#56a8cf", 14)}${line("M40 44h240", steel, 10)}
    ${line("M127 44v10M193 44v10", steel, 10)}`,
  ),
  shop: scene(
    sky,
    floor,
    184,
    `${box(50, 70, 220, 118, "#f4f1ea")}${shape("M44 92l12-34h208l12 34z", "#2f7d6b")}${box(70, 112, 90, 54, "#56a8cf", 3)}
    ${box(188, 108, 50, 80, "#8a5f3c", 3)}${dot(228, 150, 4, "#edae49")}`,
  ),
};
