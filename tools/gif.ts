type Frame = {
  width: number;
  height: number;
  /** Red, green, blue and opacity of each pixel. */
  pixels: Uint8Array;
};

/** The index of a pixel that lets through what is under it: the frame before, or the page. */
const clear = 0;

/**
 * Encodes frames as an animation. Made for flat drawings: colours are kept to five bits a channel, rare ones are
 * replaced. Frames lie over each other, so what was painted can change its colour but not go away.
 */
export function encodeGif(frames: readonly Frame[], delay: number, { isEndless = true } = {}): Buffer {
  const { width, height } = frames[0]!;
  const coloured = frames.map(({ pixels }) => coloursOf(pixels));
  const colours = commonest(coloured.flat(), 255);
  const indexOf = remember((colour: number) => 1 + colours.indexOf(nearest(colour, colours)));
  const whole = coloured.map((frame) =>
    Uint8Array.from(frame, (colour) => (colour === null ? clear : indexOf(colour))),
  );
  const bits = Math.max(2, Math.ceil(Math.log2(colours.length + 1)));
  const palette = Buffer.alloc(3 * 2 ** bits);
  colours.forEach((colour, at) => {
    palette.set(channels(colour).map(fullRange), 3 * (at + 1));
  });
  return Buffer.concat([
    Buffer.from("GIF89a"),
    words(width, height),
    Buffer.from([0x80 | (bits - 1), 0, 0]),
    palette,
    isEndless ? Buffer.from("\x21\xff\x0bNETSCAPE2.0\x03\x01\0\0\0", "latin1") : Buffer.alloc(0),
    ...whole.flatMap((indices, frame) => {
      const before = whole[frame - 1];
      const changes = indices.map((index, at) => (index === before?.[at] ? clear : index));
      const [shorter] = [compress(indices, bits), compress(changes, bits)].sort(
        (a, b) => a.length - b.length,
      );
      return [
        Buffer.from([0x21, 0xf9, 4, 5]),
        words(delay / 10),
        Buffer.from([clear, 0, 0x2c]),
        words(0, 0, width, height),
        Buffer.from([0, bits]),
        inBlocks(shorter!),
      ];
    }),
    Buffer.from([0x3b]),
  ]);
}

/** Each pixel's colour in fifteen bits, null where nothing is painted. */
function coloursOf(pixels: Uint8Array): (number | null)[] {
  return Array.from({ length: pixels.length / 4 }, (_, at) => {
    const [red = 0, green = 0, blue = 0, opacity = 0] = pixels.subarray(at * 4, at * 4 + 4);
    return opacity < 128 ? null : ((red >> 3) << 10) | ((green >> 3) << 5) | (blue >> 3);
  });
}

function commonest(colours: readonly (number | null)[], most: number): number[] {
  const counts = new Map<number, number>();
  for (const colour of colours) if (colour !== null) counts.set(colour, (counts.get(colour) ?? 0) + 1);
  return [...counts.keys()].sort((a, b) => counts.get(b)! - counts.get(a)!).slice(0, most);
}

function nearest(colour: number, among: readonly number[]): number {
  const distance = (other: number) =>
    Math.hypot(...channels(other).map((value, at) => value - channels(colour)[at]!));
  return among.reduce((best, other) => (distance(other) < distance(best) ? other : best));
}

function remember<Key, Value>(find: (key: Key) => Value): (key: Key) => Value {
  const known = new Map<Key, Value>();
  return (key) => {
    if (!known.has(key)) known.set(key, find(key));
    return known.get(key)!;
  };
}

const channels = (colour: number) => [colour >> 10, (colour >> 5) & 31, colour & 31];
const fullRange = (fiveBits: number) => Math.round((fiveBits * 255) / 31);
const words = (...values: number[]) => Buffer.from(new Uint16Array(values).buffer);

/** The format's dictionary coding: codes grow by a bit as the dictionary fills, up to twelve. */
function compress(indices: Uint8Array, bits: number): number[] {
  const restart = 2 ** bits;
  const bytes: number[] = [];
  let pending = 0;
  let pendingBits = 0;
  let codeBits = bits + 1;
  let next = restart + 2;
  let dictionary = new Map<number, number>();
  const write = (code: number) => {
    pending |= code << pendingBits;
    pendingBits += codeBits;
    for (; pendingBits >= 8; pendingBits -= 8, pending >>>= 8) bytes.push(pending & 255);
    if (next === 2 ** codeBits && codeBits < 12) codeBits++;
  };

  write(restart);
  let prefix = indices[0]!;
  for (const index of indices.subarray(1)) {
    const key = (prefix << 8) | index;
    const known = dictionary.get(key);
    if (known !== undefined) {
      prefix = known;
      continue;
    }
    write(prefix);
    prefix = index;
    if (next < 4096) dictionary.set(key, next++);
    else {
      write(restart);
      dictionary = new Map();
      codeBits = bits + 1;
      next = restart + 2;
    }
  }
  write(prefix);
  write(restart + 1);
  if (pendingBits > 0) bytes.push(pending);
  return bytes;
}

function inBlocks(bytes: readonly number[]): Buffer {
  const blocks: number[] = [];
  for (let at = 0; at < bytes.length; at += 255) {
    const block = bytes.slice(at, at + 255);
    blocks.push(block.length, ...block);
  }
  return Buffer.from([...blocks, 0]);
}
