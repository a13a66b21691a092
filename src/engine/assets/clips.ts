import { Color } from '../core/Color';
import type { Complain, NodeText } from './prefabText';

/** Moves nodes below the one that plays it. Times are in seconds. */
export interface Clip {
  name: string;
  seconds: number;
  /** Path of the node whose player holds the clip; "" is the prefab's root. */
  on: string;
  tracks: ClipTrack[];
  events: { time: number; name: string }[];
}

export interface ClipTrack {
  /** Path from the playing node. */
  path: string;
  /** A property of the node, such as `y` or `opacity`. */
  property: string;
  keys: { time: number; value: number | Color }[];
  ease: string;
}

/** Reads `clip name seconds` and the tracks below it. */
export function readClip({ at, words, children }: NodeText, complain: Complain): Clip {
  const on = words.find((word) => word.key === 'on' && word.mark === '=')?.value ?? '';
  const clip: Clip = { name: words[0]?.key ?? '', seconds: Number(words[1]?.key), on, tracks: [], events: [] };
  if (!(clip.seconds > 0)) complain(at, 'a clip has a name and a length in seconds: clip roll 0.9');
  for (const line of children) {
    const pairs = line.words
      .filter((word) => word.mark === '=' && word.key !== 'ease')
      .map(({ key, value }) => ({ time: Number(key), value }));
    if (pairs.some(({ time }) => Number.isNaN(time))) complain(line.at, 'keys are written time=value');
    if (line.name === 'event') {
      clip.events.push(...pairs.map(({ time, value }) => ({ time, name: value })));
      continue;
    }
    const property = line.words[0]?.mark === '' ? line.words[0].key : '';
    if (!property || !pairs.length) complain(line.at, 'a track has a node, a property and keys: ani y 0=300 0.3=0');
    const keys = pairs.map(({ time, value }) => ({ time, value: readKey(value) }));
    if (keys.some(({ value }) => Number.isNaN(value))) complain(line.at, 'the value of a key is a number or a colour');
    const ease = line.words.find((word) => word.key === 'ease')?.value ?? 'linear';
    clip.tracks.push({ path: line.name, property, keys, ease });
  }
  return clip;
}

function readKey(text: string): number | Color {
  return (text.startsWith('#') && Color.parse(text)) || Number(text);
}
