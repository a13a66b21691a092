// Picks of a battle that goes on meanwhile: they slide in from the left, one set after the other.
import { ITimer } from '../../../api/timer/ITimer';
import { animate, type SceneNode } from '../../../engine';
import type { BattleLogicLayer } from '../layers/BattleLogicLayer';
import { SkillOffers } from './skillOffers';

const SLIDE_S = 0.36;
const MARGIN = 100;

/** The panel has the same names as the window that stops a battle. */
export function initPickPanel(layer: BattleLogicLayer, panel: SceneNode): void {
  const { world } = layer;
  const away = -panel.width - MARGIN;
  let isFree = true;
  const leave = (): void => {
    const hide = (): void => {
      panel.active = false;
      isFree = true;
    };
    animate(panel, [{ to: { x: away }, in: SLIDE_S }, hide]);
  };
  const offers = new SkillOffers(world, panel, leave, (left) => `x${left}`);
  panel.active = false;
  panel.x = away;
  const next = (): void => {
    const origin = isFree ? world.battleSkill?.waitToSelectSkill.shift() : undefined;
    if (origin === undefined || !offers.show(origin)) return;
    isFree = false;
    panel.active = true;
    animate(panel, [{ to: { x: 0 }, in: SLIDE_S }]);
  };
  ITimer.frameLoop(1, layer, next);
}
