/*
 * Shows one fixed prefab and makes the window closable once it has loaded.
 */
import { PrefabUIWnd } from '../../api/nodes/wnd/PrefabUIWnd';
import { closable } from '../kit/closable';

export class WndDungeonPlayInfo extends PrefabUIWnd {
  override init(): void {
    this.loadUIPrefab('ui/dungeon/dungeon_play_info', () => closable(this));
  }
}
