// What the game does with the link or icon through which the player came, at the start and at every return.
import { AudioMgr } from '../../api/audio/AudioMgr';
import { IAsync } from '../../api/event/IAsync';
import { SuspendTip } from '../../api/nodes/wnd/SuspendTip';
import { E_Timer } from '../../api/timer/E_Timer';
import { ITimer } from '../../api/timer/ITimer';
import { TimerUtils } from '../../api/timer/TimerUtils';
import { MyServer } from '../../data/MyServer';
import { type MiniGameOptions, platform } from '../../engine';
import { E_AsyncEvent } from '../../shared/enums';
import { Event_WX_OnShow, WeChatUtils } from './WeChatUtils';

export interface OnShowMessage extends MiniGameOptions {
  /** The parameters of the entry. Anybody can write a link: nothing in them is sure. */
  readonly my_ps: Readonly<Record<string, unknown>>;
}

/** The platform's numbers of entries. */
const FROM_GROUP = 1008;
const GROUP_CHATS = [3, 4];
const FROM_LIST = [1103, 1104];
/** These show the list only on platforms that cannot be asked. */
const FROM_LIST_BEFORE_2_30 = [1089, 1001];
const FROM_DESKTOP = [1023, 1223];

/** A share of the evening may still be opened so shortly after midnight. */
const GRACE = 3 * E_Timer.Minute;

export class WeChatOnShowAction {
  /** Whether the player has arrived in the game: the mansion is open, and its checks have begun to listen. */
  static isAtHome = (): boolean => false;
  private static onShowMessage: OnShowMessage | null = null;

  static init(): void {
    platform.miniGame?.onShow((options) => {
      WeChatOnShowAction.setOnShowMessage(WeChatOnShowAction.getEnterOptionsSync(options));
      IAsync.dispatch(Event_WX_OnShow);
      AudioMgr.wndSetResumeMusic();
      WeChatUtils.checkNewVersion();
    });
    WeChatOnShowAction.setOnShowMessage(WeChatOnShowAction.getEnterOptionsSync());
  }

  /** Without options, those of the launch. */
  static getEnterOptionsSync(options = platform.miniGame?.getEnterOptionsSync()): OnShowMessage | null {
    if (!options) return null;
    const { scene, query: given, shareTicket, referrerInfo, chatType } = options;
    const query = given && 'q' in given ? readCode(given['q']) : (given ?? {});
    return query && { scene, query: given, shareTicket, referrerInfo, chatType, my_ps: Object.assign(Object.create(null), query) };
  }

  /** Looked at in the next frame. */
  static setOnShowMessage(message: OnShowMessage | null): void {
    if (!message) return;
    WeChatOnShowAction.onShowMessage = message;
    ITimer.frameOnce(1, WeChatOnShowAction, WeChatOnShowAction.onShowCheck);
  }

  private static onShowCheck(): void {
    const message = WeChatOnShowAction.onShowMessage;
    WeChatOnShowAction.onShowMessage = null;
    if (!message) return;
    WeChatOnShowAction.checkFriendShare(message);
    WeChatOnShowAction.checkCollect(message);
    WeChatOnShowAction.checkGroupShare(message);
  }

  private static checkFriendShare({ my_ps: { qt, player_id } }: OnShowMessage): void {
    if (qt === 'friend_share' && player_id) WeChatUtils.friendSharePlayerId = String(player_id);
  }

  private static checkCollect({ scene }: OnShowMessage): void {
    const from = (scenes: readonly number[]): boolean => scenes.includes(Number(scene));
    const wx = platform.miniGame;
    if (wx && !WeChatUtils.haveAddToMiniGame) {
      if (wx.checkIsAddedToMyMiniProgram)
        wx.checkIsAddedToMyMiniProgram({
          success: ({ added }) => {
            WeChatUtils.haveAddToMiniGame = added === true;
          },
        });
      else {
        const [major, minor] = wx.getSystemInfoSync().SDKVersion.split('.').map(Number);
        const isOld = major === 2 && minor >= 2 && minor < 30;
        WeChatUtils.haveAddToMiniGame = from(FROM_LIST) || (isOld && from(FROM_LIST_BEFORE_2_30));
      }
    }
    WeChatUtils.haveSaveToDesk ||= from(FROM_DESKTOP);
  }

  /** The player opens his own message in a group chat and gets the reward for it, as soon as he is in the game. */
  private static checkGroupShare(message: OnShowMessage): void {
    const { scene, chatType, my_ps } = message;
    if (my_ps['qt'] !== 'group_share' || !my_ps['my_action_time']) return;
    if (Number(scene) !== FROM_GROUP && !GROUP_CHATS.includes(Number(chatType))) SuspendTip.add('需分享至群聊才可领取奖励！');
    else if (!isOfToday(Number(my_ps['my_action_time']))) SuspendTip.add('今日分享的才可以领取奖励！');
    else if (!WeChatOnShowAction.isPlaying()) {
      ITimer.clear(WeChatOnShowAction, WeChatOnShowAction.lookForPlayer);
      ITimer.frameLoop(1, WeChatOnShowAction, WeChatOnShowAction.lookForPlayer, [message]);
    } else if (String(my_ps['player_id']) === MyServer.sdPlayer.playerId) IAsync.dispatch(E_AsyncEvent.GetGroupShareReward);
    else SuspendTip.add('暂时无法领取他人分享的奖励！');
  }

  private static lookForPlayer(message: OnShowMessage): void {
    if (!WeChatOnShowAction.isPlaying()) return;
    ITimer.clear(WeChatOnShowAction, WeChatOnShowAction.lookForPlayer);
    WeChatOnShowAction.checkGroupShare(message);
  }

  private static isPlaying(): boolean {
    return !!MyServer.sdPlayer.playerId && !MyServer.bOfflineTipWndExist && WeChatOnShowAction.isAtHome();
  }
}

/** A printed code holds a link, and behind its "query=" the parameters as JSON. */
function readCode(link: string): object | null {
  try {
    const [, json] = /query=(.*)/s.exec(decodeURIComponent(link)) ?? [];
    const query: unknown = JSON.parse(json);
    return typeof query === 'object' && !Array.isArray(query) ? query : null;
  } catch {
    return null;
  }
}

function isOfToday(time: number): boolean {
  if (!Number.isFinite(time)) return false;
  const now = ITimer.getClientTime();
  const today = TimerUtils.getDayZeroTime(now);
  const day = TimerUtils.getDayZeroTime(time);
  return day >= today || (day === today - E_Timer.Day && now <= today + GRACE);
}
