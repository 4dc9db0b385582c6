/** What people drew over a photo. Its units are its own: it lies over the whole photo in every size. */
export type Drawing = {
  width: number;
  height: number;
  /** The data address of an earlier drawing that was made elsewhere. It stays whole, beneath the strokes. */
  ground: string | null;
  strokes: Stroke[];
};

/** The path has only M, Q and L commands. */
export type Stroke = { colour: string; width: number; path: string };

/** The drawing as an SVG file that shows in this width when nobody says otherwise. */
export function writeDrawing({ width, height, ground, strokes }: Drawing, shownWidth = width): string {
  const shownHeight = (shownWidth * height) / width;
  return [
    `<svg xmlns="http://www.w3.org/2000/svg" width="${shownWidth}" height="${shownHeight}" viewBox="0 0 ${width} ${height}">`,
    ...(ground ? [`<image width="${width}" height="${height}" href="${ground}"/>`] : []),
    `<g fill="none" stroke-linecap="round" stroke-linejoin="round">`,
    ...strokes.map(
      (stroke) => `<path stroke="${stroke.colour}" stroke-width="${stroke.width}" d="${stroke.path}"/>`,
    ),
    "</g>",
    "</svg>",
  ].join("\n");
}

const number = String.raw`(\d+(?:\.\d+)?)`;
const start = new RegExp(
  `^<svg [^>]* width="${number}" height="${number}" viewBox="0 0 ${number} ${number}">$`,
);
const image = /^<image [^>]* href="(data:image\/svg\+xml,[^"<>&]+)"\/>$/;
const path = new RegExp(`^<path stroke="([#\\w]+)" stroke-width="${number}" d="([MQL\\d. -]+)"/>$`);

/** Reads what `writeDrawing` wrote. Null for everything else: nothing of it may be left out. */
export function readDrawing(svg: string): Drawing | null {
  const lines = svg.split("\n");
  const [, shownWidth, , width, height] = start.exec(lines[0]!) ?? [];
  if (!width) return null;
  const drawing: Drawing = {
    width: Number(width),
    height: Number(height),
    ground: image.exec(lines[1] ?? "")?.[1] ?? null,
    strokes: lines.flatMap((line) => {
      const [, colour, strokeWidth, d] = path.exec(line) ?? [];
      return colour ? [{ colour, width: Number(strokeWidth), path: d! }] : [];
    }),
  };
  return writeDrawing(drawing, Number(shownWidth)) === svg ? drawing : null;
}
