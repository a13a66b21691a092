// Easing functions: elapsed time, start value, change and duration give the value. With the time alone they map 0…1 to a
// factor.

/** Amplitude and phase of a swing; an amplitude that would not reach the change is raised to it. */
function swing(change: number, amplitude: number, period: number): [amplitude: number, phase: number] {
  // A quarter period puts the sine at 1, so amplitude times sine equals the change. The change
  // keeps its sign, so falling values swing the right way too.
  if (!amplitude || amplitude < Math.abs(change)) return [change, period / 4];
  // Solves amplitude * sin(phase * PI2 / period) = change: change 1, amplitude 2 and period 0.3
  // give a phase of 0.025.
  return [amplitude, (period / Ease.PI2) * Math.asin(change / amplitude)];
}

export class Ease {
  static readonly PI2 = Math.PI * 2;

  static linearNone(t: number, b = 0, c = 1, d = 1): number {
    return (c * t) / d + b;
  }

  static quadOut(t: number, b = 0, c = 1, d = 1): number {
    const u = t / d;
    return -c * u * (u - 2) + b;
  }

  static expoIn(t: number, b = 0, c = 1, d = 1): number {
    // At 0 the power alone would still leave c / 1024.
    return t === 0 ? b : c * 2 ** (10 * (t / d - 1)) + b;
  }

  static bounceOut(t: number, b = 0, c = 1, d = 1): number {
    const u = t / d;
    // 7.5625 is 2.75 squared, so this parabola reaches the full change at u = 1 / 2.75. The later
    // ones dip to 0.75, 0.9375 and 0.984375 of it and join at the full change.
    if (u < 1 / 2.75) return c * (7.5625 * u * u) + b;
    if (u < 2 / 2.75) return c * (7.5625 * (u - 1.5 / 2.75) ** 2 + 0.75) + b;
    if (u < 2.5 / 2.75) return c * (7.5625 * (u - 2.25 / 2.75) ** 2 + 0.9375) + b;
    return c * (7.5625 * (u - 2.625 / 2.75) ** 2 + 0.984375) + b;
  }

  static elasticIn(t: number, b = 0, c = 1, d = 1, amplitude = 0, period = 0): number {
    if (t === 0) return b;
    if (t === d) return b + c;
    const p = period || d * 0.3;
    const [a, s] = swing(c, amplitude, p);
    return -(a * 2 ** (10 * (t / d - 1)) * Math.sin(((t - d - s) * Ease.PI2) / p)) + b;
  }

  static elasticOut(t: number, b = 0, c = 1, d = 1, amplitude = 0, period = 0): number {
    if (t === 0) return b;
    // The fading swing may still be off by up to a / 1024 here.
    if (t === d) return b + c;
    const p = period || d * 0.3;
    const [a, s] = swing(c, amplitude, p);
    return a * 2 ** ((-10 * t) / d) * Math.sin(((t - s) * Ease.PI2) / p) + c + b;
  }

  static elasticInOut(t: number, b = 0, c = 1, d = 1, amplitude = 0, period = 0): number {
    if (t === 0) return b;
    if (t === d) return b + c;
    const p = period || d * 0.45;
    const [a, s] = swing(c, amplitude, p);
    // Runs from 0 to 2; at 1 the wave is -c / a, so both halves meet at b + c / 2.
    const u = t / (d / 2);
    const wave = Math.sin(((u * d - d - s) * Ease.PI2) / p);
    if (u < 1) return -0.5 * a * 2 ** (10 * (u - 1)) * wave + b;
    return 0.5 * a * 2 ** (-10 * (u - 1)) * wave + c + b;
  }
}
