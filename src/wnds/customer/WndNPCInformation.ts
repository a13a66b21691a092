/*
 * Shows the name, effect and picture of an NPC once the prefab has loaded; an id without a table
 * row leaves name and effect empty.
 */
import { PrefabUIWnd } from '../../api/nodes/wnd/PrefabUIWnd';
import { CDNpc } from '../../data/excel';
import { closable } from '../kit/closable';
import { fill } from '../kit/fill';
import { GameIconUtils } from '../utils/GameIconUtils';

export class WndNPCInformation extends PrefabUIWnd {
  override init(npcId: number): void {
    this.loadUIPrefab('ui/customer/npc_information', () => {
      closable(this);
      const { name = '', effect = '' } = CDNpc.getData(npcId) ?? {};
      fill(this, { name, effect, npc: GameIconUtils.getNpcImage(npcId, true) });
    });
  }
}
