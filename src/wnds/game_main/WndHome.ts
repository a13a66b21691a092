// Stands where the mansion will be: shows who is in the game.
import { StringUtils } from '../../api/utils/StringUtils';
import { MyServer } from '../../data/MyServer';
import { TextLabel } from '../../engine';
import { GameMain } from '../../game/GameMain';
import { E_ResId } from '../../shared/enums';
import { coverScreen } from '../login/coverScreen';
import { PrefabUIWnd } from '../utils/PrefabUIWnd';

/**
 * Fills its labels once from the player's data when the prefab is ready; nothing here follows
 * later changes.
 */
export class WndHome extends PrefabUIWnd {
  override fullScreen = true;

  override init(): void {
    this.loadUIPrefab('ui/business/home', null, false);
  }

  override initPrefabUI(): void {
    const { sdPlayer } = MyServer;
    const { nickname, level, serverName } = sdPlayer.playerInfo;
    coverScreen(this.need('bg'));
    // An empty nickname falls back to a general title, so the label isn't blank.
    this.need('name', TextLabel).text = nickname || '馆长';
    this.need('place', TextLabel).text = `${serverName}　${level}级`;
    // The keys are node names: `coin` leads to the label `coin/count`.
    for (const [name, id] of Object.entries({ coin: E_ResId.Coin, diamond: E_ResId.Diamond }))
      this.need(`${name}/count`, TextLabel).text = StringUtils.getBigNumberShow(sdPlayer.getRes(id));
    // Handed over as a bare function, so it can't count on `this` being `GameMain`.
    this.click('btn_leave', GameMain.reLogin);
  }
}
