/** Drawings that stand for photographs: a scene in two colours with a few plain shapes in it. */
export const scene = (above: string, below: string, horizon: number, shapes: string) =>
  `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 320 240" width="960" height="720">
<rect width="320" height="240" fill="${above}"/><rect y="${horizon}" width="320" height="${240 - horizon}" fill="${below}"/>
${shapes}</svg>`;

/**
 * Coordinates count from the top left corner of the 320 by 240 viewBox, whatever size the picture
 * is shown at. Shapes that come later in the text cover earlier ones. Without round the corners
 * are square.
 */
export const box = (x: number, y: number, width: number, height: number, fill: string, round = 0) =>
  `<rect x="${x}" y="${y}" width="${width}" height="${height}" fill="${fill}" rx="${round}"/>`;
export const dot = (x: number, y: number, radius: number, fill: string) =>
  `<circle cx="${x}" cy="${y}" r="${radius}" fill="${fill}"/>`;
export const shape = (path: string, fill: string) => `<path d="${path}" fill="${fill}"/>`;
/**
 * The fill has to be none, since SVG would otherwise fill the area that an open path encloses with
 * black.
 */
export const line = (path: string, color: string, width: number) =>
  `<path d="${path}" fill="none" stroke="${color}" stroke-width="${width}" stroke-linecap="round" stroke-linejoin="round"/>`;

/**
 * Colours shared by the drawings, so that the same material looks alike in each of them.
 */
export const sky = "#cfe6f2";
export const sea = "#3f7f99";
export const floor = "#b9b4a8";
export const wall = "#e9e4d8";
export const dark = "#2b3a45";
export const steel = "#8fa1ad";
