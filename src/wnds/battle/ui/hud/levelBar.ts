// The bar at the top: how near the next level is, and the boss's health once he is there.

import { MathUtils } from '../../../../api/math/MathUtils';
import { NodeUtils } from '../../../../api/nodes/utils/NodeUtils';
import { WndMgr } from '../../../../api/nodes/wnd/WndMgr';
import { ITimer } from '../../../../api/timer/ITimer';
import { CDEnergyBoss } from '../../../../data/excel';
import type { SBDWorld } from '../../../../data/struct_battle';
import type { SceneNode } from '../../../../engine';
import { E_BattleConfig, E_BattleSkillSelType, E_BattleType, E_BDWorldEvent } from '../../../../shared/enums';
import { fill } from '../../../kit/fill';
import { WndBattleSelectSkill } from '../WndBattleSelectSkill';
import type { HudPart } from './HudPart';

/** Part of the way that a bar goes in a frame. */
const SPEED = 0.18;

const bossShare = ({ monsterMgr }: SBDWorld): number => {
  const { living } = monsterMgr.bossMonster ?? {};
  return living ? MathUtils.clamp(living.hp / (living.maxHpV || 1)) : 0;
};

/** Brings the bar's fill to the share, in some frames. */
function slider(bar: SceneNode): (share: number) => void {
  const full = bar.width;
  return (share) => {
    bar.width += (full * MathUtils.clamp(share) - bar.width) * SPEED;
  };
}

export const initLevelUpResBar: HudPart = ({ world }, hud) => {
  const { bossBattle, monsterMgr } = world;
  const levels = NodeUtils.getChildByName(hud, 'levelup_exp_bg');
  const boss = NodeUtils.getChildByName(hud, 'boss_hp_bg');
  if (!levels || !boss || !bossBattle) return;
  levels.active = boss.active = false;
  const { inFormationDefenseMode, selectSkillWnd, selectSkillNotStopBattle } = bossBattle.param.fms;
  if (inFormationDefenseMode) return;
  const showEnergy = slider(NodeUtils.need(levels, 'bar'));
  const showBoss = slider(NodeUtils.need(boss, 'bar'));
  // A level is complete: the window of its pick has a bar of its own.
  let isComplete = false;
  world.on(E_BDWorldEvent.SelectSkill, levels, () => void (isComplete = selectSkillWnd && !selectSkillNotStopBattle));
  world.on(E_BDWorldEvent.SelectSkillDone, levels, (origin) => {
    if (origin === E_BattleSkillSelType.LevelUp) isComplete = false;
  });
  let shown = 0;
  const show = (): void => {
    const { levelupRes } = bossBattle;
    boss.active = !!monsterMgr.bossMonster?.living && !WndMgr.isWindowsInStack(WndBattleSelectSkill);
    levels.active = !!levelupRes && !boss.active && !isComplete;
    if (boss.active) showBoss(bossShare(world));
    if (!levelupRes || !levels.active) return;
    showEnergy(levelupRes.energy / (levelupRes.config.exp || 1));
    const { level } = levelupRes.config;
    if (level !== shown) fill(levels, { level: `Lv${level}` });
    shown = level;
  };
  ITimer.frameLoop(1, hud, show);
};

const SKULL = 20;
/** Marks on the dominator's bar: how much harm brings a reward. */
export const initDominatorBox: HudPart = ({ world }, hud) => {
  const template = NodeUtils.getChildByName(hud, 'dominator_box');
  const { param } = world.bossBattle ?? {};
  if (!template) return;
  template.active = false;
  const marks = param?.playType === E_BattleType.Dominator ? CDEnergyBoss.getData(param.battleConfigId)?.attHp : null;
  const { width = 0 } = NodeUtils.getChildByName(hud, 'levelup_exp_bg/bar') ?? {};
  for (const mark of marks ?? []) {
    const share = mark / E_BattleConfig.PERCENT_BASE;
    const box = NodeUtils.instantiate(template);
    template.parent?.addChild(box);
    box.active = true;
    // The skull at the left end stays free.
    box.x = (width - SKULL) * (0.5 - share) + SKULL / 2;
    const show = (): void => fill(box, { reached: !!world.monsterMgr.bossMonster && 1 - bossShare(world) >= share });
    ITimer.frameLoop(10, box, show);
    show();
  }
};
