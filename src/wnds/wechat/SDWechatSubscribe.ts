// Messages that the platform sends while the player is away, to those who want them.
import { CDSubscribe } from '../../data/excel';
import { MyServer } from '../../data/MyServer';
import { platform } from '../../engine';
import type { E_SubscribeId } from '../../shared/enums';

const ACCEPTED = 'accept';

export class SDWechatSubscribe {
  /** Answers by the message's template: those that the player has given for good, and those of this login. */
  private static answers: Readonly<Record<string, string>> = {};
  private static readonly asked = new Set<E_SubscribeId>();

  static reqWxStatus(): void {
    SDWechatSubscribe.answers = {};
    SDWechatSubscribe.asked.clear();
    platform.miniGame?.getSetting?.({
      withSubscriptions: true,
      success({ subscriptionsSetting }) {
        SDWechatSubscribe.answers = subscriptionsSetting?.itemSettings ?? {};
      },
    });
  }

  static isWanted({ subscribeMsg }: CDSubscribe): boolean {
    return SDWechatSubscribe.answers[subscribeMsg] === ACCEPTED;
  }

  /** Offers a message once in a login. True when the offer takes the tap: the player taps again for what he wanted. */
  static checkToReq(kind: E_SubscribeId): boolean {
    const { asked, answers } = SDWechatSubscribe;
    const row = CDSubscribe.getData(kind);
    if (!row || asked.has(kind) || answers[row.subscribeMsg] || !platform.miniGame?.requestSubscribeMessage) return false;
    asked.add(kind);
    SDWechatSubscribe.subscribe([row]);
    return true;
  }

  /** Asks the player; the game server sends what he accepts. */
  static subscribe(rows: readonly CDSubscribe[], done: () => unknown = () => {}): void {
    platform.miniGame?.requestSubscribeMessage?.({
      tmplIds: rows.map(({ subscribeMsg }) => subscribeMsg),
      success(answers) {
        SDWechatSubscribe.answers = { ...SDWechatSubscribe.answers, ...answers };
        const templateIdArr = rows.filter(SDWechatSubscribe.isWanted).map(({ subscribeMsg }) => subscribeMsg);
        if (templateIdArr.length) MyServer.report('WechatSubscribeMessage', { templateIdArr });
        done();
      },
      fail: (error) => console.warn('no subscription:', error),
    });
  }
}
