import { PrefabUIWnd } from '../../api/nodes/wnd/PrefabUIWnd';
import { SuspendTip } from '../../api/nodes/wnd/SuspendTip';
import { MyServer } from '../../data/MyServer';
import { EditBox } from '../../engine';
import { SDPlayer } from '../../shared/server_data/SDPlayer';
import { checkText, E_TextScene } from '../kit/checkText';
import { closable } from '../kit/closable';
import { fill } from '../kit/fill';
import { ask } from '../kit/requests';
import { oneAtATime } from '../utils/oneAtATime';

const MAX_LENGTH = 6;

export class WndChangeName extends PrefabUIWnd {
  override init(): void {
    this.loadUIPrefab('ui/setting/change_name');
  }

  override initPrefabUI(): void {
    closable(this);
    const player = MyServer.sdPlayer;
    const price = SDPlayer.modifyNamePrice(player);
    this.need('name_box', EditBox).placeholder = player.playerInfo.nickname;
    fill(this, { res_num: price > 0 ? `x${price}` : '免费', btn_change: oneAtATime(() => this.change()) });
  }

  private async change(): Promise<void> {
    // Keyboards put a blank behind a word.
    const text = this.need('name_box', EditBox).text.trim();
    if (text.length > MAX_LENGTH) SuspendTip.add('输入名字不能超过6个字符');
    else if (!text) SuspendTip.add('输入名字不能为空');
    else {
      const name = await checkText(text, E_TextScene.Name);
      if (name === null) SuspendTip.add('名字包含敏感字符，请重新输入');
      else if (await ask('settings/UpdateNickName', { name })) {
        SuspendTip.add('修改成功');
        this.close();
      }
    }
  }
}
