/** The digest of a text, in hexadecimal. The browser's own is missing on pages served over plain HTTP. */
export function sha256(text: string): string {
  const state = primes(8).map((prime) => fractionBits(Math.sqrt(prime)));
  const constants = primes(64).map((prime) => fractionBits(Math.cbrt(prime)));
  const message = padded(new TextEncoder().encode(text));
  // mix changes state in place, so the blocks must go in order: each starts from the words that
  // the one before it left.
  for (let block = 0; block < message.byteLength; block += 64) mix(state, constants, message, block);
  // A word may be negative, and >>> 0 makes it unsigned before it is printed. The padding keeps
  // leading zeros, so that eight words give 64 digits.
  return state.map((word) => (word >>> 0).toString(16).padStart(8, "0")).join("");
}

function mix(state: number[], constants: number[], message: DataView, block: number): void {
  const words: number[] = [];
  let [a, b, c, d, e, f, g, h] = state as [number, number, number, number, number, number, number, number];
  for (let round = 0; round < 64; round++) {
    // getInt32 reads the high byte first unless told otherwise, as the algorithm needs.
    const word = round < 16 ? message.getInt32(block + round * 4) : nextWord(words);
    words.push(word);
    const choice = (e & f) ^ (~e & g);
    const majority = (a & b) ^ (a & c) ^ (b & c);
    // These sums may outgrow 32 bits. They stay exact as floating-point numbers, and | 0 cuts them
    // back below.
    const t1 = h + (turn(e, 6) ^ turn(e, 11) ^ turn(e, 25)) + choice + constants[round]! + word;
    const t2 = (turn(a, 2) ^ turn(a, 13) ^ turn(a, 22)) + majority;
    [a, b, c, d, e, f, g, h] = [(t1 + t2) | 0, a, b, c, (d + t1) | 0, e, f, g];
  }
  for (const [index, value] of [a, b, c, d, e, f, g, h].entries()) state[index] = (state[index]! + value) | 0;
}

function nextWord(words: number[]): number {
  // Counts from the end, so at least 16 words must be there already.
  const back = (distance: number) => words[words.length - distance]!;
  const s0 = turn(back(15), 7) ^ turn(back(15), 18) ^ (back(15) >>> 3);
  const s1 = turn(back(2), 17) ^ turn(back(2), 19) ^ (back(2) >>> 10);
  return (back(16) + s0 + back(7) + s1) | 0;
}

const turn = (word: number, bits: number) => (word >>> bits) | (word << (32 - bits));

/** The text, a one bit, zeros, and the length in bits at the end of a block of 64 bytes. */
function padded(bytes: Uint8Array): DataView {
  // The 9 is one byte for the marker and eight for the length: 55 bytes still fit into 64, while
  // 56 need 128.
  const message = new Uint8Array(Math.ceil((bytes.length + 9) / 64) * 64);
  message.set(bytes);
  message[bytes.length] = 0x80;
  const view = new DataView(message.buffer);
  // Only the low four bytes of the length are written and the upper four stay zero, which holds
  // for texts under 2 ** 29 bytes.
  view.setUint32(message.length - 4, bytes.length * 8);
  return view;
}

const fractionBits = (root: number) => ((root % 1) * 2 ** 32) | 0;

function primes(count: number): number[] {
  const found: number[] = [];
  // A remainder of 0 is falsy and rules n out. With nothing found yet, every() is true, so 2 gets
  // in.
  for (let n = 2; found.length < count; n++) if (found.every((prime) => n % prime)) found.push(n);
  return found;
}
