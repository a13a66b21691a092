import { assets } from '../../src/engine';
import type { Driver } from '../../src/engine/testing';

const LOOK_EVERY_MS = 100;

/** Runs frames, and gives what was drawn meanwhile without a file behind it. */
export async function missingArt(t: Driver, ms: number): Promise<string[]> {
  const missing = new Set<string>();
  for (let passed = 0; passed < ms; passed += LOOK_EVERY_MS) {
    await t.run(LOOK_EVERY_MS);
    for (const { texture } of t.drawn()) if (texture.includes('/') && !assets.source?.kindOf(texture)) missing.add(texture);
  }
  return [...missing];
}
