// News of the fight at the edge of the screen, such as the milestones of heroes.
import { ISync } from '../../../../api/event/ISync';
import { NodeUtils } from '../../../../api/nodes/utils/NodeUtils';
import { E_BDWorldEvent, E_SyncEvent } from '../../../../shared/enums';
import { fill } from '../../../kit/fill';
import { ShowActorUtils } from '../../layers/ShowActorUtils';
import { withPrefab } from '../../show/pins';
import type { HudPart } from './HudPart';

/**
 * The line stands for this many seconds, then shrinks and fades during GONE_S.
 */
const SHOWN_S = 4;
const GONE_S = 0.618;
const MILESTONES = [50, 100, 200, 500];
/**
 * Beyond the list the steps are even: index 4 gives 500 + 300 * (4 - 4 + 1) = 800, and index 5
 * gives 1100.
 */
const FURTHER = 300;

/** Kills of a hero that are worth a word. */
export const milestone = (index: number): number => MILESTONES[index] ?? 500 + FURTHER * (index - MILESTONES.length + 1);

export const initHeroEnemyKill: HudPart = (layer, hud) => {
  const { world } = layer;
  const box = NodeUtils.getChildByName(hud, 'hero_kill_enemy_num_bg');
  if (!box) return;
  // Set up before the check of tipHeroKillEnemyNum, so texts that others dispatch are shown even
  // in battles that do not announce kills.
  ISync.on(E_SyncEvent.BattleUIInfoAdd, box, (text) => {
    withPrefab(layer, 'battle/pop_record', null, (line) => {
      // The box can be gone by the time the prefab is there; the line then belongs to nobody and
      // is destroyed.
      if (!box.isValid) {
        line.destroy();
        return;
      }
      fill(line, { tips: text });
      box.addChild(line);
      ShowActorUtils.animate(layer, line, [SHOWN_S, { to: { opacity: 0, height: 0, scaleY: 0 }, in: GONE_S }, () => line.destroy()]);
    });
  });
  if (!world.bossBattle?.param.fms.tipHeroKillEnemyNum) return;
  world.on(E_BDWorldEvent.HeroKillEnemyCountUpdate, box, ({ hero, campIndex }) => {
    const next = milestone(hero.killEnemyTipIndex);
    // Kills of other camps are not announced. The rest stay silent until the count reaches the
    // hero's next milestone.
    if (campIndex > 0 || hero.killEnemyCount < next) return;
    // The index is kept on the hero, so a milestone is told once. One event tells one milestone at
    // most: a jump from 40 to 120 kills tells 50 now and 100 at the next update.
    hero.killEnemyTipIndex++;
    const text = `<color=#fec753>${hero.config.name}</c>完成了<color=#e9653c>${next}</c>击杀`;
    ISync.dispatch(E_SyncEvent.BattleUIInfoAdd, text);
  });
};
