// Frame animations of monsters, kept for the next one of their kind. Only kinds that are expected again are kept.
import type { Ani } from '../../../api/nodes/ani/Ani';

const kept = new Map<string, Ani[]>();

/** An idle animation, or null; undefined where none are kept. */
export function takeIdle(key: string): Ani | null | undefined {
  const idle = kept.get(key);
  if (!idle) return undefined;
  for (let ani = idle.pop(); ani; ani = idle.pop()) if (ani.isValid) return ani;
  return null;
}

export function giveBack(key: string, ani: Ani): void {
  const idle = kept.get(key);
  if (!idle || !ani.isValid) {
    ani.destroy();
    return;
  }
  ani.removeFromParent();
  ani.resetPlayInfoForReuse(false);
  idle.push(ani);
}

export function addPoolKey(key: string): void {
  if (!kept.has(key)) kept.set(key, []);
}

export function removePoolKey(key: string): void {
  for (const ani of kept.get(key) ?? []) ani.destroy();
  kept.delete(key);
}

export function cleanPool(): void {
  for (const key of kept.keys()) removePoolKey(key);
}
