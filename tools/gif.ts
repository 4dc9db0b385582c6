type Frame = {
  width: number;
  height: number;
  /** Red, green, blue and opacity of each pixel. */
  pixels: Uint8Array;
};

/** Encodes frames as an endless animation. Takes drawings of few colours: each is kept to five bits a channel. */
export function encodeGif(frames: readonly Frame[], delay: number): Buffer {
  const { width, height } = frames[0]!;
  const colours = new Map<number, number>();
  const indexed = frames.map(({ pixels }) => {
    const indices = new Uint8Array(width * height);
    for (let at = 0; at < indices.length; at++) {
      const [red = 0, green = 0, blue = 0] = pixels.subarray(at * 4, at * 4 + 3);
      const colour = ((red >> 3) << 10) | ((green >> 3) << 5) | (blue >> 3);
      if (!colours.has(colour)) colours.set(colour, colours.size);
      indices[at] = colours.get(colour)!;
    }
    return indices;
  });
  const bits = Math.max(2, Math.ceil(Math.log2(colours.size)));
  if (bits > 8) throw new Error(`${colours.size} colours are too many`);
  const palette = Buffer.alloc(3 * 2 ** bits);
  for (const [colour, index] of colours) {
    palette.set([colour >> 10, (colour >> 5) & 31, colour & 31].map(fullRange), index * 3);
  }
  return Buffer.concat([
    Buffer.from("GIF89a"),
    words(width, height),
    Buffer.from([0x80 | (bits - 1), 0, 0]),
    palette,
    Buffer.from([0x21, 0xff, 11]),
    Buffer.from("NETSCAPE2.0"),
    Buffer.from([3, 1, 0, 0, 0]),
    ...indexed.flatMap((indices) => [
      Buffer.from([0x21, 0xf9, 4, 4]),
      words(delay / 10),
      Buffer.from([0, 0, 0x2c]),
      words(0, 0, width, height),
      Buffer.from([0, bits]),
      inBlocks(compress(indices, bits)),
    ]),
    Buffer.from([0x3b]),
  ]);
}

const fullRange = (fiveBits: number) => Math.round((fiveBits * 255) / 31);
const words = (...values: number[]) => Buffer.from(new Uint16Array(values).buffer);

/** The format's dictionary coding: codes grow by a bit as the dictionary fills, up to twelve. */
function compress(indices: Uint8Array, bits: number): number[] {
  const clear = 2 ** bits;
  const bytes: number[] = [];
  let pending = 0;
  let pendingBits = 0;
  let codeBits = bits + 1;
  let next = clear + 2;
  let dictionary = new Map<number, number>();
  const write = (code: number) => {
    pending |= code << pendingBits;
    pendingBits += codeBits;
    for (; pendingBits >= 8; pendingBits -= 8, pending >>>= 8) bytes.push(pending & 255);
    if (next === 2 ** codeBits && codeBits < 12) codeBits++;
  };

  write(clear);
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
      write(clear);
      dictionary = new Map();
      codeBits = bits + 1;
      next = clear + 2;
    }
  }
  write(prefix);
  write(clear + 1);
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
