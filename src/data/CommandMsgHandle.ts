/** Carries out what the game server pushes outside of replies: a request that follows, a resync, news for a feature. */
import { IAsync } from '../api/event/IAsync';
import type { CallResult } from '../api/net/services';
import { ITimer } from '../api/timer/ITimer';
import { E_AsyncEvent, E_Command, E_GameFeature } from '../shared/enums';
import { syncPlayer } from './playerSync';
import type { Player } from './struct';

export interface MsgCommand {
  command: number;
  /** Depends on the command. */
  params?: unknown;
}

/** What commands need of the server hub. */
interface Hub {
  readonly sdPlayer: Player | null;
  readonly wsClient: { callApi(path: string, request: object): Promise<CallResult<unknown> | undefined> } | null;
  readonly bOfflineTipWndExist: boolean;
}

/** Filled by the hub and by the features that own the rest. */
export const commandHooks = {
  hub: null as Hub | null,
  addShowNewCustomer(_customerIds: number[]): void {},
  addAttention(_text: string): void {},
  // Until a feature replaces this, everything counts as locked, so `notice` drops the texts that
  // depend on it.
  isFeatureUnlock(_player: Player | null, _feature: E_GameFeature): boolean {
    return false;
  },
  lightGuildBadge(_kind: number): void {},
  checkRankBadges(): void {},
  tipOffLine(_why?: string): void {},
  meetBigStar(_id: string, _configId: number, _time: number): void {},
};

/**
 * `handle` picks the action by the command's number and waits for nothing; what needs the server
 * goes through `call`, and its answer is dealt with later.
 */
export class CommandMsgHandle {
  /**
   * Numbers the reloads in the order of sending; `lastApplied` holds the number of the newest one
   * whose reply was used.
   */
  private static lastSent = 0;
  private static lastApplied = 0;

  static handle({ command, params }: MsgCommand): void {
    // Some commands carry a list or a plain number instead of fields: those cases read `params`
    // itself.
    const given = (params ?? {}) as Record<string, unknown>;
    switch (command) {
      case E_Command.AsyncMail:
        CommandMsgHandle.call('mail/AsyncMail');
        break;
      case E_Command.UnlockCustomer:
        if (Array.isArray(params) && params.length) commandHooks.addShowNewCustomer(params);
        break;
      case E_Command.AsyncPlayer:
        CommandMsgHandle.reload(given.apiName as string | undefined);
        break;
      case E_Command.NoticeBar:
        CommandMsgHandle.notice(String(given.content ?? ''));
        break;
      case E_Command.TimeGiftPackage:
        CommandMsgHandle.offerGift(given);
        break;
      case E_Command.PushCustomer:
        break;
      case E_Command.AsyncRedPoint:
        // Missing params become NaN, which fails the comparison like zero does.
        if (Number(params) > 0) commandHooks.lightGuildBadge(Number(params));
        break;
      case E_Command.AsyncRankData:
        commandHooks.checkRankBadges();
        break;
      case E_Command.AsyncActivity:
        CommandMsgHandle.call('activity/AsyncActivity');
        break;
      case E_Command.ForceOffline:
        // Without a hub the tip is shown too; with one, an open dialog is not raised a second
        // time.
        if (!commandHooks.hub?.bOfflineTipWndExist) commandHooks.tipOffLine('您的账号已在其他设备登录，请重新登录');
        break;
      case E_Command.MeetingStar:
        // The time is that of handling, not one from the message.
        commandHooks.meetBigStar(given.id as string, given.configId as number, ITimer.getServerTime());
        break;
      case E_Command.UpdateRank:
        CommandMsgHandle.call('activity/UpdateRank');
        break;
      case E_Command.PaySuccess:
        if (given.orderId) IAsync.dispatch(E_AsyncEvent.ServerPaySuccess, given.orderId as string);
        break;
      default:
        console.error('error command');
    }
  }

  /** Reads the whole player again. Replies may overtake each other: an older one than the last applied is dropped. */
  static async reload(apiName: string | null = null): Promise<void> {
    // Taken before the wait, so that a reply for a player who has since been replaced is
    // recognised below.
    const player = commandHooks.hub?.sdPlayer;
    const number = ++CommandMsgHandle.lastSent;
    const reply = await CommandMsgHandle.call('player/GetPlayer');
    // If reloads 1 and 2 are under way and 2 answers first, `lastApplied` is 2 and reply 1 is
    // dropped. Had 2 failed, it would not have counted, and 1 would still be applied.
    if (!player || !reply?.isSucc || number < CommandMsgHandle.lastApplied || commandHooks.hub?.sdPlayer !== player) return;
    CommandMsgHandle.lastApplied = number;
    syncPlayer(player, (reply.res as { player: unknown }).player, apiName || 'player/GetPlayer');
  }

  private static notice(text: string): void {
    // A function, so that the feature is asked about only when the text mentions it.
    const isLocked = (): boolean => !commandHooks.isFeatureUnlock(commandHooks.hub?.sdPlayer ?? null, E_GameFeature.TimeExtreme);
    if (text.includes('星际极限挑战') && isLocked()) return;
    if (!text.includes('李白') && !text.includes('梵高')) commandHooks.addAttention(text);
  }

  /**
   * The server confirms the offer first; `id` is not sent but goes to the window with the event.
   */
  private static async offerGift({ id, operateType, operateParam }: Record<string, unknown>): Promise<void> {
    const reply = await CommandMsgHandle.call('shop/CheckTimeGiftPackage', { operateType, operateParam, isPush: false });
    if (reply?.isSucc) IAsync.dispatch(E_AsyncEvent.OpenLimitGiftWnd, id as number, true);
  }

  /**
   * Gives undefined while there is no hub or connection, hence the `reply?.` of those who use the
   * answer.
   */
  private static async call(path: string, request: object = {}): Promise<CallResult<unknown> | undefined> {
    return commandHooks.hub?.wsClient?.callApi(path, request);
  }
}
