// The rules of the tower.
import { E_WndPriority } from '../../api/nodes/wnd/E_WndPriority';
import { WndMgr } from '../../api/nodes/wnd/WndMgr';
import { closable } from '../kit/closable';
import { PrefabUIWnd } from '../utils/PrefabUIWnd';

export class WndDungeonPlayInfo extends PrefabUIWnd {
  override init(): void {
    this.loadUIPrefab('ui/dungeon/dungeon_play_info', () => closable(this));
  }
}

WndMgr.register(WndDungeonPlayInfo, E_WndPriority.Normal);
