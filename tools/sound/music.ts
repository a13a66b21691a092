// Plays tunes in numbered notation, and turns them into loops without a seam.
import { bell, drum, string, WOOD } from './instruments';
import { fade, filter, hall, lay, level, mix, noise, RATE, ring, type Samples, shape, swell, tone } from './synth';

type Player = (pitch: number, seconds: number) => Samples;

export interface Part {
  /**
   * Numbers of the scale, with "," an octave lower and with "'" one higher, and "+" between those of a chord; "-" holds what
   * sounds, "0" is a rest, "|" is for the eye.
   */
  readonly line: string;
  /** Steps in a beat, 2 unless told. */
  readonly steps?: number;
  readonly level: number;
  readonly play: Player;
}
export interface Track {
  readonly beatsPerMinute: number;
  /** Of four beats each. Lines that are shorter begin again. */
  readonly bars: number;
  /** The pitch of "1". */
  readonly key: number;
  /** Seconds in which the echo dies away. */
  readonly echo: number;
  readonly parts: readonly Part[];
}

const HALF_TONES = [0, 0, 2, 4, 5, 7, 9, 11];
/** Softer than effects, since it never ends. */
const LOUDNESS = -27;
/** A hand needs that long from one string of a chord to the next. */
const STRUM = 0.012;

export function play({ beatsPerMinute, bars, key, echo, parts }: Track): Samples {
  const beat = 60 / beatsPerMinute;
  const loop = new Float32Array(Math.round(4 * bars * beat * RATE));
  for (const part of parts) playPart(loop, part, beat, key);
  // In the second round the echoes of the first are there already.
  return level(hall(new Float32Array([...loop, ...loop]), echo, 0.6), LOUDNESS).slice(loop.length, 2 * loop.length);
}

function playPart(loop: Samples, { line, steps = 2, level, play }: Part, beat: number, key: number): void {
  const names = line.split(/[\s|]+/).filter(Boolean);
  const count = Math.round(loop.length / RATE / (beat / steps));
  if (count % names.length) throw new Error(`${names.length} steps do not fill the loop: ${line}`);
  const known = new Map<string, Samples>();
  for (let i = 0; i < count; i++) {
    const name = names[i % names.length];
    if (name === '0' || name === '-') continue;
    let held = 1;
    while (names[(i + held) % names.length] === '-') held++;
    // The first of a bar is the strongest, and nobody plays all others alike.
    const strength = level * (i % (4 * steps) ? 0.75 + 0.05 * ((i * 5) % 4) : 1);
    for (const [n, note] of name.split('+').entries()) {
      const sound = known.get(note + held) ?? play(key * pitchOf(note), (held * beat) / steps);
      known.set(note + held, sound);
      lay(loop, sound, strength, (i * beat) / steps + n * STRUM);
    }
  }
}

function pitchOf(note: string): number {
  const octave = note.split("'").length - note.split(',').length;
  return 2 ** (octave + HALF_TONES[Number.parseInt(note, 10)] / 12);
}

// ---- players ----

export const zither: Player = (pitch) => ring((t) => pitch * (1 + 0.006 * Math.exp(-40 * t)), string(1.8));
/** Strings that a hand stops at once. */
export const plucked: Player = (pitch) => ring(pitch, string(0.5));
export const flute: Player = (pitch, seconds) => {
  const length = seconds + 0.2;
  const sway = (t: number): number => pitch * (1 + 0.005 * Math.min(t, 1) * Math.sin(32 * t));
  return shape(mix([tone(length, sway, [1, 0.3, 0.12, 0.04])], [filter('band', noise(length), 2 * pitch, 0.4), 0.2]), swell(length, 0.25));
};
/** A short call: it begins at once and ends with its note. */
export const pipe: Player = (pitch, seconds) => {
  const length = seconds + 0.08;
  const rise = (t: number): number => pitch * (1 - 0.04 * Math.exp(-60 * t) + 0.006 * Math.min(4 * t, 1) * Math.sin(38 * t));
  const breath = mix([tone(length, rise, [1, 0.45, 0.2, 0.08])], [filter('band', noise(length), 2 * pitch, 0.5), 0.35]);
  return shape(breath, (t) => Math.min(t / 0.02, 1, (length - t) / 0.08) * (0.7 + 0.3 * Math.exp(-8 * t)));
};
/** Low strings under a hard bow. */
export const bow: Player = (pitch, seconds) => {
  const length = seconds + 0.06;
  const strings = mix([tone(length, pitch, SAW)], [tone(length, 1.004 * pitch, SAW), 0.7]);
  return shape(
    filter('low', strings, (t) => 900 + 2200 * Math.exp(-12 * t)),
    (t) => Math.min(t / 0.012, 1, (length - t) / 0.06) * (0.45 + 0.55 * Math.exp(-7 * t)),
  );
};
const SAW = Array.from({ length: 14 }, (_, i) => 1 / (i + 1));
/** The dark between the stars: voices a little apart that drift in and out of each other. */
export const space: Player = (pitch, seconds) => {
  const length = 1.5 * seconds;
  const voice = (drift: number): Samples => tone(length, pitch * drift, [1, 0.4, 0.3, 0.1, 0.1]);
  return shape(mix([voice(0.997)], [voice(1.003)], [voice(1.498), 0.4]), swell(length));
};
export const star: Player = (pitch) => ring(2 * pitch, bell(1.2));
export const wood: Player = (pitch) => ring(2 * pitch, WOOD);
/** The hand that comes next ends it. */
export const skin: Player = (pitch, seconds) => drum(pitch / 4, Math.min(2 * seconds, 0.5));
/** Seeds in a shell. */
export const shaker: Player = () => shape(filter('high', noise(0.07, 3), 5000), fade(0.07, 0.008));
