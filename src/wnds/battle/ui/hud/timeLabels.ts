// How long the battle has lasted or may last, and how much of it is done.

import { MathUtils } from '../../../../api/math/MathUtils';
import { NodeUtils } from '../../../../api/nodes/utils/NodeUtils';
import { ITimer } from '../../../../api/timer/ITimer';
import { TimerUtils } from '../../../../api/timer/TimerUtils';
import type { SBDBossBattleMgr, SBDWorld } from '../../../../data/struct_battle';
import { E_BattleType } from '../../../../shared/enums';
import { fill } from '../../../kit/fill';
import { BDParamUtils } from '../../data/utils/BDParamUtils';
import type { HudPart } from './HudPart';

const SECOND = 1000;
/** What a resumed battle has behind it at most. */
const MOST_RECORDED = 0.97;
/**
 * Applies to battles other than chapters: time alone brings them to 99% at most, and the last step
 * needs the boss.
 */
const BEFORE_BOSS = 0.99;

export const initTimeoutShow: HudPart = ({ world }, hud) => {
  const label = NodeUtils.getChildByName(hud, 'timeout');
  if (!label) return;
  const show = (): void => fill(label, { '': timeText(world) });
  // The loop brings the later texts; the direct call after it fills the label at once.
  ITimer.loop(SECOND, label, show);
  show();
};

/**
 * One label serves three purposes, by priority: the countdown of an unfinished lightFormation,
 * then the name of the boss, then the time passed.
 */
function timeText({ bossBattle, monsterMgr, playType, gameTime }: SBDWorld): string {
  const { lightFormation } = playType;
  if (lightFormation && !lightFormation.allDoneProcess) {
    // Rounded to the nearest second and held at zero: 2600 ms left shows 3.
    return `${Math.max(0, Math.round((lightFormation.endTime - gameTime) / SECOND))}`;
  }
  return monsterMgr.bossMonster?.monster?.config.name ?? TimerUtils.getTimeDesc(bossBattle?.passTime ?? 0, 2);
}

export const initPlayProgress: HudPart = (layer, hud) => {
  const { world } = layer;
  const { bossBattle } = world;
  const label = NodeUtils.getChildByName(hud, 'game_play_progress');
  if (!label || !bossBattle) return;
  label.active = false;
  // The last entry configured for this level; its delay serves as the length of the battle.
  // Without such an entry the label stays hidden.
  const last = BDParamUtils.getChapterConfigMap(world)?.get(bossBattle.param.bossLevel)?.getValues().at(-1);
  if (!bossBattle.param.fms.showPlayProgress || !last) return;
  // A missing or zero delay becomes 1, so progressOf never divides by zero.
  const duration = BDParamUtils.getChapterDelayMap(world).get(last.id) || 1;
  // No real percentage is -1, so the first 0% is written too.
  let shown = -1;
  const show = (): void => {
    const { bossMonster } = world.monsterMgr;
    // Progress is shown until the boss has appeared: with no boss monster, or while its
    // bossShowTime is still above zero.
    label.active = !bossMonster?.monster || bossMonster.monster.bossShowTime > 0;
    // While the label is hidden the old number is kept, so nothing is computed or filled.
    // Otherwise the fraction is cut off, and 100% appears only at a full share.
    const percent = label.active ? Math.floor(100 * progressOf(world, bossBattle, duration)) : shown;
    if (percent !== shown) fill(label, { '': `进度：${percent}%` });
    shown = percent;
  };
  ITimer.frameLoop(1, label, show, null, layer.worldTimer);
  show();
};

/**
 * Gives a share from 0 to 1. Chapters count dead monsters; other battles count time, with
 * noMonsterSkipTime added to the time played.
 */
function progressOf(
  { monsterMgr }: SBDWorld,
  { param, playTime, noMonsterSkipTime, bossExist }: SBDBossBattleMgr,
  duration: number,
): number {
  if (param.playType !== E_BattleType.Chapter)
    return MathUtils.clamp((playTime + noMonsterSkipTime) / duration, 0, bossExist ? 1 : BEFORE_BOSS);
  const recorded = MathUtils.clamp(monsterMgr.recordKillRate, 0, MOST_RECORDED);
  // The kills of this run fill what the record leaves open. With 0.4 recorded and 30 of 60
  // monsters dead, it is 0.4 + 0.6 * 30 / 60 = 0.7. A count of no monsters is divided by 1 instead
  // of 0.
  return MathUtils.clamp(recorded + ((1 - recorded) * monsterMgr.deadMonsterCount) / Math.max(1, monsterMgr.allMonsterCount));
}
