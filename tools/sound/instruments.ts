// What the sounds of this world are played on: wood, skin, strings and bells, and what moves air, fire, water and stars.
import { type Curve, fade, filter, hall, mix, noise, type Overtone, RATE, ring, type Samples, shape, slide, swell, tone } from './synth';

/** Steps of the pentatonic scale on D, the hall's own, counted from the D above middle C. */
export const note = (step: number): number => 293.66 * 2 ** (Math.floor(step / 5) + [0, 2, 4, 7, 9][((step % 5) + 5) % 5] / 12);
/** The same chance for the same number, from 0 to 1. */
const chance = (i: number): number => Math.abs(Math.sin(12.9898 * i + 4.1) * 43_758.5453) % 1;

// ---- struck and plucked ----

export const string = (seconds: number): readonly Overtone[] =>
  Array.from({ length: 9 }, (_, i) => [(i + 1) * (1 + 0.0003 * (i + 1) ** 2), Math.sin(0.9 * (i + 1)) / (i + 1), seconds / (1 + 0.35 * i)]);
export const bell = (seconds: number): readonly Overtone[] => [
  [1, 1, seconds],
  [2.76, 0.5, 0.6 * seconds],
  [5.4, 0.25, 0.25 * seconds],
];
export const WOOD: readonly Overtone[] = [
  [1, 1, 0.07],
  [2.57, 0.5, 0.04],
  [4.2, 0.2, 0.02],
];
export const steel = (seconds: number): readonly Overtone[] => [
  [1, 1, seconds],
  [1.47, 0.7, 0.8 * seconds],
  [2.09, 0.4, 0.6 * seconds],
  [2.56, 0.3, 0.4 * seconds],
];

export const knock = (...steps: readonly number[]): Samples => tune(WOOD, 0.014, ...steps);
export const tune = (partials: readonly Overtone[], gap: number, ...steps: readonly number[]): Samples =>
  mix(...steps.map((step, i) => [ring(note(step), partials), 1, i * gap] as const));
/** Low pitches are lost on phones: there the upper tones of the skin tell a small drum from a large one, and the hand on it. */
export const drum = (pitch: number, seconds = 0.35): Samples =>
  mix(
    [
      ring(slide(2.2 * pitch, pitch, 0.08), [
        [1, 0.6, seconds],
        [1.59, 0.6, seconds / 2],
        [2.3, 0.5, seconds / 2],
        [3.6, 0.5, seconds / 2],
        [5.1, 0.4, seconds / 2.5],
        [6.4, 0.2, seconds / 3],
      ]),
    ],
    [shape(filter('band', noise(0.06), 1400), fade(0.05)), 0.6],
  );
/** A small thing again and again, with gaps that grow or shrink. */
export const rattle = (seconds: number, gap: number, growth: number, hit: (i: number) => Samples): Samples => {
  const hits: [Samples, number, number][] = [];
  for (let start = 0, wait = gap; start < seconds; start += wait, wait = Math.max(growth * wait, 0.03))
    hits.push([hit(hits.length), 1, start]);
  return mix(...hits);
};

// ---- moved ----

/** Air that something cuts: it rises to a pitch and falls again. */
export const whoosh = (seconds: number, low: number, high: number, width = 0.7): Samples => {
  const rise = swell(seconds, 0.4);
  return shape(
    filter('band', noise(seconds), (t) => low + (high - low) * rise(t), width),
    rise,
  );
};
export const blade = (seconds: number, pitch: number): Samples =>
  mix([whoosh(seconds, 900, 4000)], [shape(ring(pitch, steel(1.2 * seconds)), swell(1.2 * seconds, 0.3)), 0.15, 0.2 * seconds]);
export const blast = (seconds: number, pitch: number): Samples =>
  mix([drum(pitch, 0.6 * seconds)], [shape(filter('low', noise(seconds, 5), slide(5000, 3 * pitch, seconds)), fade(seconds)), 1.4]);
/** Light that cracks. */
export const spark = (seconds: number, seed = 1): Samples =>
  mix(
    [shape(filter('band', noise(seconds, seed), 3500), (t) => chance(seed + Math.floor(70 * t)) ** 3 * fade(seconds)(t))],
    [
      shape(
        tone(seconds, (t) => 110 + 500 * chance(seed + Math.floor(45 * t)), [1, 0.8, 0.7, 0.6, 0.5, 0.4, 0.3]),
        fade(seconds),
      ),
      0.12,
    ],
  );
export const flame = (seconds: number, pitch = 700): Samples =>
  shape(
    filter('band', noise(seconds, 9), (t) => pitch * (0.7 + 0.6 * chance(Math.floor(25 * t))), 1.2),
    swell(seconds, 0.25),
  );
/** Bubbles, each with a pitch that rises; the first comes at once. */
export const water = (seconds: number, count: number, pitch = 500): Samples =>
  mix(
    ...Array.from({ length: count }, (_, i) => {
      const from = pitch * (0.7 + 1.2 * chance(i));
      const bubble = shape(
        tone(0.09, (t) => from * (1 + 7 * t), [1]),
        fade(0.09, 0.006),
      );
      return [bubble, 0.4 + 0.6 * chance(i + 50), (i && chance(i + 99)) * (seconds - 0.09)] as const;
    }),
    [shape(filter('band', noise(seconds, 4), 2 * pitch), swell(seconds)), 0.12],
  );
export const beam = (seconds: number, from: number, to: number): Samples =>
  shape(tone(seconds, slide(from, to, seconds), [1, 0.5, 0.33, 0.25, 0.2]), fade(seconds, 0.01));
/** Stars that hum together, and come and go. */
export const glow = (seconds: number, bend: Curve, ...steps: readonly number[]): Samples => {
  const pitch = (step: number, drift: number) => (t: number) => drift * note(step) * (typeof bend === 'number' ? bend : bend(t));
  const voices = steps.flatMap((step) => [0.996, 1.004].map((drift) => [tone(seconds, pitch(step, drift), [1, 0.3, 0.2])] as const));
  return shape(hall(mix(...voices), 0.4).slice(0, seconds * RATE), swell(seconds, 0.3));
};
