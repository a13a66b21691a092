// What acts on the player of what he has picked up, and for how long. Several of a kind are one line.
import { NodeUtils } from '../../../../api/nodes/utils/NodeUtils';
import { ITimer } from '../../../../api/timer/ITimer';
import type { SceneNode } from '../../../../engine';
import { E_BDActorEvent } from '../../../../shared/enums';
import { fill } from '../../../kit/fill';
import { GameIconUtils } from '../../../utils/GameIconUtils';
import { hear } from '../../show/effects';
import type { HudPart } from './HudPart';

/**
 * One line of the list, standing for all running buffs with the same skillType.
 */
interface Buff {
  count: number;
  /**
   * In milliseconds of game time, the latest end among the buffs of this kind.
   */
  endTime: number;
  readonly line: SceneNode;
}

export const initPropBuffs: HudPart = (layer, hud) => {
  const { world } = layer;
  const list = NodeUtils.getChildByName(hud, 'my_buff_info/item_di');
  if (!list || !world.ctrlPlayer) return;
  const template = NodeUtils.need(list, 'buff_item');
  list.active = template.active = false;
  const buffs = new Map<number, Buff>();
  hear(layer, E_BDActorEvent.UpdateBuffStatus, world.ctrlPlayer, ({ skillType, desc }, change, duration = 0) => {
    let buff = buffs.get(skillType);
    if (!buff) {
      // An end without a known beginning must not create a line.
      if (change < 0) return;
      // The constant gives show a record that is surely there, while buff may be undefined. show
      // reads endTime from it at each run, so a prolonged buff needs no new timer.
      const added: Buff = { count: 0, endTime: world.gameTime + duration, line: NodeUtils.instantiate(template) };
      buff = added;
      buffs.set(skillType, buff);
      list.addChild(buff.line, 2);
      const show = (): void => {
        // Rounded down and never below zero: with 2900 ms left the line says 2.
        const left = Math.max(0, Math.floor((added.endTime - world.gameTime) / 1000));
        fill(added.line, { buff_word: `${desc}<color=#fff073>(${left}秒)</c>` });
      };
      fill(buff.line, { '': true, buff_icon: GameIconUtils.getMapDropIcon(skillType) });
      ITimer.frameLoop(1, buff.line, show, null, layer.worldTimer);
      show();
    }
    buff.count += change;
    // The end can only move later. If a buff runs to 10000 and another of 3000 comes at 6000, 9000
    // loses and 10000 stays. A removal without a duration therefore does not shorten the time.
    buff.endTime = Math.max(buff.endTime, world.gameTime + duration);
    // The line goes when the count is used up, not when the time shown reaches zero. The map entry
    // goes with it, so the next pick-up starts a new line.
    if (buff.count <= 0) {
      buff.line.destroy();
      buffs.delete(skillType);
    }
    list.active = buffs.size > 0;
  });
};
