// One of the special guests.
import { E_WndPriority } from '../../api/nodes/wnd/E_WndPriority';
import { WndMgr } from '../../api/nodes/wnd/WndMgr';
import { CDNpc } from '../../data/excel';
import { closable } from '../kit/closable';
import { fill } from '../kit/fill';
import { GameIconUtils } from '../utils/GameIconUtils';
import { PrefabUIWnd } from '../utils/PrefabUIWnd';

export class WndNPCInformation extends PrefabUIWnd {
  override init(npcId: number): void {
    this.loadUIPrefab('ui/customer/npc_information', () => {
      closable(this);
      const { name = '', effect = '' } = CDNpc.getData(npcId) ?? {};
      fill(this, { name, effect, npc: GameIconUtils.getNpcImage(npcId, true) });
    });
  }
}

WndMgr.register(WndNPCInformation, E_WndPriority.Normal);
