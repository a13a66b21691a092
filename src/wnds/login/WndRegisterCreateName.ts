// Creates the account's role on the chosen server; the window asks for its name before.
import { ISync } from '../../api/event/ISync';
import { NodeUtils } from '../../api/nodes/utils/NodeUtils';
import { PrefabUIWnd } from '../../api/nodes/wnd/PrefabUIWnd';
import { SuspendTip } from '../../api/nodes/wnd/SuspendTip';
import { pause, until } from '../../api/timer/until';
import { SensitiveWord } from '../../api/utils/SensitiveWord';
import { MyServer } from '../../data/MyServer';
import { EditBox, type SceneNode } from '../../engine';
import { SDK_Brisal } from '../../sdk/brisal/SDK_Brisal';
import { tellSDK } from '../../sdk/events';
import { WeChatUtils } from '../../sdk/wechat/WeChatUtils';
import { E_MsgCode, E_SDKEvent, E_SyncEvent } from '../../shared/enums';
import { CERandName } from '../../shared/excel_extend';
import { VenueBgScrollLayer } from '../kit/VenueBgScrollLayer';

/**
 * Asks for a name, checks it and has the server create the role under it. The box starts with the
 * name given to init, or with a random one once the tables are there. The confirm button runs the
 * checks and hands the name to reqCreateRole, which is static and so works without the window too.
 * Its callback tells whether the window may close or the player has to try again.
 */
const TRIES = 4;
const RETRY_MS = 100;
/**
 * The g flag makes match return every hit, so that the length of the result counts the characters.
 */
const CHINESE = /[\u4e00-\u9fa5]/g;

export class WndRegisterCreateName extends PrefabUIWnd {
  override fullScreen = true;
  private initName = '';
  /**
   * True while a request runs, so that a second press does not send another.
   */
  private isCreating = false;

  override init(name = MyServer.sdPlayer.playerInfo.nickname): void {
    this.initName = name;
    this.loadUIPrefab('login/wnd_register_create_name');
  }

  override initPrefabUI(layout: SceneNode): void {
    layout.zIndex = 2;
    // Order 1 puts the background behind the layout, which has just been raised to 2.
    this.addChildAtOrder(new VenueBgScrollLayer(0xd57d67, 0xc97360), 1);
    const [box] = NodeUtils.getComponentBFS(layout, EditBox);
    box.text = this.initName;
    // The names come with the tables. By then the player may have thought of one.
    until(this, () => box.text || CERandName.surnameArr.length).then(() => {
      // The wait also ends when the box has text, perhaps before any names are loaded; then the
      // right side is not evaluated.
      box.text ||= CERandName.randomNickName();
    });
    this.click('btn_dice', () => {
      if (CERandName.surnameArr.length) box.text = CERandName.randomNickName();
      else SuspendTip.add('字库载入中');
    });
    this.click('btn_yes', () => this.confirm(box));
  }

  /**
   * A Chinese character counts twice. With a maxLength of 12, six of them make 6 + 6 = 12 and
   * pass, while five and three letters make 8 + 5 = 13 and are refused. Blanks at the ends are cut
   * off first, so a name of blanks alone counts as empty.
   */
  private confirm({ text, maxLength }: EditBox): void {
    const name = text.trim();
    const chinese = name.match(CHINESE)?.length ?? 0;
    if (!name) SuspendTip.add('请输入您的名字');
    else if (chinese && name.length + chinese > maxLength)
      SuspendTip.add(`对不起，请输入${Math.floor(maxLength / 2)}个中文字符以内的名字！`);
    else if (SensitiveWord.getSensitiveWord(name)) SuspendTip.add('名字包含敏感字符，请重新输入');
    else if (!this.isCreating) {
      this.isCreating = true;
      WndRegisterCreateName.reqCreateRole(name, (ok) => {
        // Freed on failure too, so that the window, which then stays open, can be used again.
        this.isCreating = false;
        if (ok) this.close();
      });
    }
  }

  /** Without a name the server's own rules name the role. */
  static async reqCreateRole(nickName: string, done: (ok: boolean) => void): Promise<void> {
    const request = { token: MyServer.token, nickName, serverId: MyServer.serverId, inviterPlayerId: WeChatUtils.friendSharePlayerId };
    for (let tries = 1; ; tries++) {
      // Without a wsClient the reply is undefined, which counts as a failed try like any other.
      const reply = await MyServer.wsClient?.callApi('player/LoginGame', request);
      if (reply?.isSucc) {
        ISync.dispatch(E_SyncEvent.CreatePlayerNameDone, reply.res.player);
        done(true);
        SDK_Brisal.trackOnboarding('create_role');
        return;
      }
      // Trying again with the same token would not help, so this leaves the loop at once and asks
      // for a new sign-in.
      if (reply?.err.code === E_MsgCode.TokenInvalid) {
        tellSDK(E_SDKEvent.SDK_Login);
        break;
      }
      if (tries === TRIES) {
        SuspendTip.add('联网失败，请检查网络！');
        break;
      }
      // Reached only between tries, so four failures wait three times, 300 ms in all.
      await pause(WndRegisterCreateName, RETRY_MS);
    }
    done(false);
  }
}
