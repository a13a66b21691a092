// Frame animations of monsters, kept for the next one of their kind as long as the battle lasts.
import type { Ani } from '../../../api/nodes/ani/Ani';

const idle = new Map<string, Ani[]>();

export function takeIdle(key: string): Ani | null {
  const kept = idle.get(key) ?? [];
  for (let ani = kept.pop(); ani; ani = kept.pop()) if (ani.isValid) return ani;
  return null;
}

export function giveBack(key: string, ani: Ani): void {
  if (!ani.isValid) return;
  ani.removeFromParent();
  ani.resetPlayInfoForReuse(false);
  const kept = idle.get(key);
  if (kept) kept.push(ani);
  else idle.set(key, [ani]);
}

export function cleanPoolAndReset(): void {
  for (const kept of idle.values()) for (const ani of kept) ani.destroy();
  idle.clear();
}
