// What the turntable has brought. It is the player's when he goes on.

import { NodeUtils } from '../../../api/nodes/utils/NodeUtils';
import { PrefabUIWnd } from '../../../api/nodes/wnd/PrefabUIWnd';
import { ITimer } from '../../../api/timer/ITimer';
import { assign } from '../../../api/utils/assign';
import { CDMapProp } from '../../../data/excel';
import type { SBDBattleSelectSkill, SBDWorld } from '../../../data/struct_battle';
import { animate, Color, type SceneNode } from '../../../engine';
import { E_BattleConfig, E_BattleSkillEffectType, E_BattleSkillSelType, E_BDWorldEvent, E_MapPropType } from '../../../shared/enums';
import { CEBattleSkill } from '../../../shared/excel_extend/battle';
import { copies } from '../../kit/copies';
import { fill } from '../../kit/fill';
import { GameIconUtils } from '../../utils/GameIconUtils';

/** Of the descriptions, by kind: passive and food, active, combined or evolved. */
const COLOURS = [new Color(72, 104, 136), new Color(135, 95, 60), new Color(155, 90, 62)];
const APART_S = 0.5;
const ROW = 150;

function kindOf({ skill }: SBDBattleSelectSkill): number {
  // Food has no skill and so falls under 0 together with the passive ones.
  if (skill?.effectType !== E_BattleSkillEffectType.Active) return 0;
  // An active skill counts as combined or evolved with more than one predecessor, or with a level
  // above the normal highest.
  return skill.prevSkill.length > 1 || CEBattleSkill.getLevel(skill) > E_BattleConfig.BattleSkillNormalLevel ? 2 : 1;
}

export const prizeIcon = ({ skill }: SBDBattleSelectSkill): string =>
  skill ? GameIconUtils.getSkillIcon(skill) : GameIconUtils.getMapDropIcon(E_MapPropType.JiTui);

export class WndTurntableResult extends PrefabUIWnd {
  /**
   * Called from destroy(), so the wheel is let go however this window ends, not only by the
   * button.
   */
  private left: (() => unknown) | null = null;

  /** The wheel goes with this window. */
  override init(world: SBDWorld, prizes: readonly SBDBattleSelectSkill[], left: () => unknown): void {
    // Remembered at opening, to tell on the tap whether the world is still the same battle. If it
    // is not, the prizes are not handed out.
    const { uniqId } = world;
    this.left = left;
    this.loadUIPrefab('ui/battle/turntable/wnd_turntable_result', () => {
      copies(this.need('items'), this.need('item_prefab'), prizes, (cell, prize, i) => {
        // The rows lie evenly about the middle: three prizes stand at 150, 0 and -150, a single
        // one at 0.
        cell.y = ((prizes.length - 1) / 2 - i) * ROW;
        showPrize(cell, prize, i);
      });
      // Handing out comes before closing. Closing lets the wheel go, and the wheel destroys the
      // prizes that the events still carry.
      const take = (): void => {
        if (world.isSame(uniqId))
          for (const prize of prizes) world.dispatch(E_BDWorldEvent.SelectSkillProcess, prize, E_BattleSkillSelType.Turntable);
        this.close();
      };
      this.click('btn_continue', take);
      if (E_BattleConfig.DebugBattleBug) ITimer.callLater(this, take);
    });
  }

  override destroy(): boolean {
    // Keeps a second call from telling the wheel again.
    if (this.destroyed) return false;
    this.left?.();
    return super.destroy();
  }
}

function showPrize(cell: SceneNode, prize: SBDBattleSelectSkill, i: number): void {
  const { skill } = prize;
  const kind = kindOf(prize);
  const food = CDMapProp.getData(E_MapPropType.JiTui);
  // Both frames have their children in the order of the kinds, and the one that matches stays
  // visible.
  for (const frames of ['type_bg', 'type_bg_small'])
    for (const [at, frame] of NodeUtils.need(cell, frames).children.entries()) frame.active = at === kind;
  // A skill without a name is titled by its id, as 技能12. The stars are for skills of the first two
  // kinds; food and combined or evolved skills show none.
  fill(cell, {
    icon: prizeIcon(prize),
    title: skill ? skill.skillName || `技能${skill.id}` : food?.name,
    desc: skill ? skill.skillDesc : food?.desc,
    star_bg: !!skill && kind < 2,
  });
  NodeUtils.need(cell, 'desc').color = COLOURS[kind];
  const level = skill ? CEBattleSkill.getLevel(skill) : 0;
  // At level 3, the stars 0 to 2 are lit and those from 3 on are unlit.
  for (const [at, star] of NodeUtils.need(cell, 'star_bg').children.entries()) fill(star, { lit: level > at, unlit: level <= at });
  // Small and faint before the wait starts, or a later row would stand there in full until its
  // turn. The third one begins after 1 s.
  assign(cell, { scale: 0.1, opacity: 32 });
  animate(cell, [APART_S * i, { to: { scale: 1, opacity: 255 }, in: 0.618, ease: 'expoOut' }]);
}
