/*
 * Lets the player type a new name and sends it once it has passed the checks. The cost is worked
 * out from the player's data whenever it is asked for, so the label follows the number of earlier
 * changes. change() trims the text, measures it, has it checked for forbidden words and only then
 * sends the request; the window closes only if that succeeds.
 */
import { PrefabUIWnd } from '../../api/nodes/wnd/PrefabUIWnd';
import { SuspendTip } from '../../api/nodes/wnd/SuspendTip';
import { MyServer } from '../../data/MyServer';
import { E_PlayerInfo, PlayerInfo } from '../../data/struct';
import { EditBox } from '../../engine';
import { SDPlayer } from '../../shared/server_data/SDPlayer';
import { checkText, E_TextScene } from '../kit/checkText';
import { closable } from '../kit/closable';
import { fill } from '../kit/fill';
import { follow } from '../kit/follow';
import { ask } from '../kit/requests';
import { oneAtATime } from '../utils/oneAtATime';

/**
 * Compared with the string's length, which counts UTF-16 units: a Chinese character is one, most
 * emoji are two or more.
 */
const MAX_LENGTH = 6;
const priceNow = (): number => SDPlayer.modifyNamePrice(MyServer.sdPlayer);

export class WndChangeName extends PrefabUIWnd {
  override init(): void {
    this.loadUIPrefab('ui/setting/change_name');
  }

  override initPrefabUI(): void {
    closable(this);
    this.need('name_box', EditBox).placeholder = MyServer.sdPlayer.playerInfo.nickname;
    fill(this, { btn_change: oneAtATime(() => this.change()) });
    // An earlier change may be answered only now.
    const show = (): void => fill(this, { res_num: priceNow() > 0 ? `x${priceNow()}` : '免费' });
    follow(this.need('res_num'), show, [PlayerInfo, E_PlayerInfo.SET_NAME_COUNT]);
  }

  private async change(): Promise<void> {
    // Keyboards put a blank behind a word.
    const text = this.need('name_box', EditBox).text.trim();
    if (text.length > MAX_LENGTH) SuspendTip.add('输入名字不能超过6个字符');
    else if (!text) SuspendTip.add('输入名字不能为空');
    else {
      // Remembered before the text check, which takes time. If an earlier change is answered
      // meanwhile, the price may go from free to paid; the two then differ and nothing is sent at
      // a price he did not see.
      const price = priceNow();
      const name = await checkText(text, E_TextScene.Name);
      if (name === null) SuspendTip.add('名字包含敏感字符，请重新输入');
      else if (price === priceNow() && (await ask('settings/UpdateNickName', { name }, 'new name'))) {
        SuspendTip.add('修改成功');
        this.close();
      }
    }
  }
}
