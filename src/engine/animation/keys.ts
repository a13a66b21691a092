import { Color } from '../core/Color';
import type { Ease } from '../core/ease';

const mix = (from: number, to: number, ratio: number): number => from + (to - from) * ratio;

/** A value on the way between two numbers or colours; at 1 it is the last one itself. */
export function mixValue(from: unknown, to: number | Color, ratio: number): number | Color {
  if (ratio === 1) return to;
  if (typeof to === 'number') return mix(Number(from), to, ratio);
  const { r, g, b, a } = from instanceof Color ? from : to;
  return new Color(mix(r, to.r, ratio), mix(g, to.g, ratio), mix(b, to.b, ratio), mix(a, to.a, ratio));
}

/** What a track has at a time. Keys are in order of time. */
export interface Key<V> {
  readonly time: number;
  readonly value: V;
}

/** The last key whose time has come; before all of them the first. */
export function keyAt<K extends Key<unknown>>(keys: readonly K[], time: number): number {
  let at = keys.length - 1;
  while (at > 0 && keys[at].time > time) at--;
  return at;
}

export function valueAt<V extends number | Color>(keys: readonly (Key<V> & { readonly ease?: Ease })[], time: number, ease: Ease): V {
  const at = keyAt(keys, time);
  const from = keys[at];
  if (at === keys.length - 1 || time <= from.time) return from.value;
  const to = keys[at + 1];
  return mixValue(from.value, to.value, (from.ease ?? ease)((time - from.time) / (to.time - from.time))) as V;
}
