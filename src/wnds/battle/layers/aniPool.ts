// Frame animations of monsters, kept for the next one of their kind until the last of them has come or the battle ends.
import { Ani } from '../../../api/nodes/ani/Ani';
import { ITimer } from '../../../api/timer/ITimer';
import { assign } from '../../../api/utils/assign';
import { SBDMonsterAniInfo } from '../../../data/struct_battle';
import { E_BattleConfig } from '../../../shared/enums';
import { BDMonsterGenerator } from '../data/actors/BDMonsterGenerator';
import type { BattleLogicLayer } from './BattleLogicLayer';

const idle = new Map<string, Ani[]>();
/** Kinds that are not kept any more. */
const spent = new Set<string>();

export function takeIdle(key: string): Ani | null {
  const kept = idle.get(key) ?? [];
  for (let ani = kept.pop(); ani; ani = kept.pop()) if (ani.isValid) return ani;
  return null;
}

export function giveBack(key: string, ani: Ani): void {
  if (!ani.isValid) return;
  if (spent.has(key)) {
    ani.destroy();
    return;
  }
  ani.removeFromParent();
  ani.resetPlayInfoForReuse(false);
  const kept = idle.get(key);
  if (kept) kept.push(ani);
  else idle.set(key, [ani]);
}

/** Loads all kinds that are to come, and looks from time to time which of them no wave will bring again. */
export function initAniPool(layer: BattleLogicLayer): void {
  const { world, worldTimer } = layer;
  const kinds = [...BDMonsterGenerator.getLastTimes(world)].map(([id, generateEndTime]) => {
    Ani.preload(`monster/${id}`);
    return assign(SBDMonsterAniInfo.create(), { poolKey: `monster/${id}_${id}`, generateEndTime });
  });
  const look = (): void => {
    const playTime = world.bossBattle?.playTime ?? 0;
    for (let i = kinds.length - 1; i >= 0; i--) {
      if (kinds[i].generateEndTime >= playTime) continue;
      const { poolKey } = kinds[i];
      kinds.splice(i, 1)[0].destroy();
      spent.add(poolKey);
      for (const ani of idle.get(poolKey) ?? []) ani.destroy();
      idle.delete(poolKey);
    }
  };
  ITimer.frameLoop(E_BattleConfig.WORLD_FPS, layer, look, null, worldTimer);
}

export function cleanPoolAndReset(): void {
  for (const kept of idle.values()) for (const ani of kept) ani.destroy();
  idle.clear();
  spent.clear();
}
