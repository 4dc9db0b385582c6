// Makes the app's sounds: `npx tsx tools/make-sounds.ts`.
import { mkdirSync, writeFileSync } from "node:fs";
import { Mp3Encoder } from "@breezystack/lamejs";

const rate = 44_100;

/** A note starts after so many seconds, and rings out in so many. */
type Note = { midi: number; start: number; length: number };

/**
 * Notes begin a step apart but ring for the whole length, so they overlap: `melody(0.07, 0.35, 76,
 * 81)` starts at 0 and 0.07 and ends at 0.42 seconds. A step of 0 makes a chord.
 */
const melody = (step: number, length: number, ...midi: number[]): Note[] =>
  midi.map((note, index) => ({ midi: note, start: index * step, length }));

/**
 * The keys become file names, in the folder of each theme.
 */
const sounds: Record<string, Note[]> = {
  get_points: melody(0.07, 0.35, 76, 81),
  positive: melody(0.09, 0.45, 72, 76, 79),
  level_up: melody(0.1, 0.7, 72, 76, 79, 84),
  message: melody(0.13, 0.45, 79, 74),
  splash: melody(0.05, 1.1, 60, 67, 72, 76, 84),
  submit: melody(0.08, 0.35, 67, 72),
  system_error: melody(0.16, 0.5, 64, 60, 57),
  user_error: melody(0.12, 0.25, 62, 62),
  event: melody(0, 0.8, 81, 69),
};

/** Partials by their ratio to the note: how loud they are, and how much faster than the note they fade. */
type Voice = { transpose: number; partials: { ratio: number; loudness: number; fading: number }[] };

const themes: Record<string, Voice> = {
  // wooden bars
  default: {
    transpose: 0,
    partials: [
      { ratio: 1, loudness: 1, fading: 1 },
      { ratio: 2, loudness: 0.15, fading: 2 },
      { ratio: 4, loudness: 0.25, fading: 5 },
    ],
  },
  // glass
  bright: {
    transpose: 7,
    partials: [
      { ratio: 1, loudness: 1, fading: 1 },
      { ratio: 2.76, loudness: 0.3, fading: 2.5 },
      { ratio: 5.4, loudness: 0.12, fading: 4 },
    ],
  },
};

/**
 * Adds up a sine wave for each partial of each note. The sum may go beyond 1, because `toMp3`
 * scales it afterwards.
 */
function play(notes: Note[], { transpose, partials }: Voice): Float64Array {
  const seconds = Math.max(...notes.map(({ start, length }) => start + length));
  const samples = new Float64Array(Math.ceil(seconds * rate));
  for (const { midi, start, length } of notes) {
    // MIDI note 69 is 440 Hz and twelve steps double it, so 81 gives 880 Hz. A `transpose` of 7
    // lifts 69 to about 659 Hz.
    const frequency = 440 * 2 ** ((midi + transpose - 69) / 12);
    const first = Math.round(start * rate);
    for (let index = 0; index < length * rate; index++) {
      const time = index / rate;
      // Rises from 0 in the first 4 ms and falls back to 0 in the last 30 ms: a wave cut off
      // abruptly would click.
      const softly = Math.min(1, time / 0.004, (length - time) / 0.03);
      for (const { ratio, loudness, fading } of partials) {
        // With `fading` 1 a partial ends at e^-5, under one percent of its loudness; with 2 it
        // gets there in half the time.
        const fade = Math.exp((-5 * fading * time) / length);
        const at = first + index;
        samples[at] =
          (samples[at] ?? 0) + softly * loudness * fade * Math.sin(2 * Math.PI * frequency * ratio * time);
      }
    }
  }
  return samples;
}

/**
 * Scales the loudest sample to half of the 16-bit range, about 16,383, so that all sounds peak
 * alike however many notes they add up. Silence would divide 0 by 0, and the NaN is stored as 0.
 */
function toMp3(samples: Float64Array): Uint8Array {
  const loudest = samples.reduce((most, sample) => Math.max(most, Math.abs(sample)), 0);
  const pcm = Int16Array.from(samples, (sample) => (sample / loudest) * 0.5 * 32_767);
  const encoder = new Mp3Encoder(1, rate, 64);
  // The flush has to come second: it gives out what the encoder still holds back.
  const parts = [encoder.encodeBuffer(pcm), encoder.flush()];
  return Buffer.concat(parts.map((bytes) => Uint8Array.from(bytes))); // the encoder gives signed bytes
}

for (const [theme, voice] of Object.entries(themes)) {
  mkdirSync(`public/audio/${theme}`, { recursive: true });
  for (const [sound, notes] of Object.entries(sounds)) {
    writeFileSync(`public/audio/${theme}/${sound}.mp3`, toMp3(play(notes, voice)));
  }
}
