// How a movement runs from 0 to 1. Each family is given by its slow start ("In"); the other three follow from it.

import { warn } from './errors';

export type Ease = (t: number) => number;

const FAMILIES = {
  sine: (t: number) => 1 - Math.cos((t * Math.PI) / 2),
  quad: (t: number) => t * t,
  expo: (t: number) => (t === 0 ? 0 : 2 ** (10 * (t - 1))),
  back: (t: number) => t * t * (2.70158 * t - 1.70158),
  bounce: (t: number) => 1 - bounceOut(1 - t),
  elastic: (t: number) => (t === 0 || t === 1 ? t : -(2 ** (10 * (t - 1))) * Math.sin(((t - 1.075) * 2 * Math.PI) / 0.3)),
};

export type EaseName = 'linear' | `${keyof typeof FAMILIES}${'In' | 'Out' | 'InOut' | 'OutIn'}`;

function bounceOut(t: number): number {
  const hop = (from: number, height: number): number => 7.5625 * (t - from) ** 2 + height;
  if (t < 1 / 2.75) return hop(0, 0);
  if (t < 2 / 2.75) return hop(1.5 / 2.75, 0.75);
  if (t < 2.5 / 2.75) return hop(2.25 / 2.75, 0.9375);
  return hop(2.625 / 2.75, 0.984375);
}

export const eases = { linear: (t: number) => t } as Record<EaseName, Ease>;

for (const [name, slowStart] of Object.entries(FAMILIES)) {
  const family = name as keyof typeof FAMILIES;
  const slowEnd: Ease = (t) => 1 - slowStart(1 - t);
  eases[`${family}In`] = slowStart;
  eases[`${family}Out`] = slowEnd;
  eases[`${family}InOut`] = (t) => (t < 0.5 ? slowStart(t * 2) / 2 : 0.5 + slowEnd(t * 2 - 1) / 2);
  eases[`${family}OutIn`] = (t) => (t < 0.5 ? slowEnd(t * 2) / 2 : 0.5 + slowStart(t * 2 - 1) / 2);
}

/** Movements without a wish of their own, or with an unknown one, are even. */
export function easeOf(ease: string | Ease | undefined): Ease {
  if (typeof ease === 'function') return ease;
  if (ease && !Object.hasOwn(eases, ease)) warn(`unknown ease: ${ease}`);
  return eases[ease as EaseName] ?? eases.linear;
}
