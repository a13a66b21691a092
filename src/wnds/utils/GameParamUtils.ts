// What the client knows about its platform and channel, and a few things that screens share from entering the game on.

import { Loader } from '../../api/io/Loader';
import { NodeUtils } from '../../api/nodes/utils/NodeUtils';
import { E_Timer } from '../../api/timer/E_Timer';
import { ITimer } from '../../api/timer/ITimer';
import { MyServer } from '../../data/MyServer';
import { Prefab, type SceneNode } from '../../engine';
import { GameDescUtils } from './GameDescUtils';

const FIRST_CHARGE_MS = 8 * E_Timer.Hour;

/** What a way to more rewards may cost the player besides money. */
export enum E_AdShareType {
  None,
  Share,
  Ad,
  Both,
}

export class GameParamUtils {
  static isWeChatPlatform = false;
  /** Android outside of a mini-game. */
  static isAndroidPlatform = false;
  /** Above 0 in a build that a platform is reviewing. */
  static isAuditing = 0;
  static isAuditingVersion = false;
  /** What players read as the version of the game. */
  static readonly HotUpdateVersion = `v${VERSION}`;

  // What the channel does not offer.
  static isHideAdBtn = false;
  static isHideShareBtn = false;
  static isHideService = false;
  static isHideGameUserAgreementBtn = false;
  static isHideGamePrivacyAgreementBtn = false;

  /** Heroes that the player has seen to be his own; others are shown as new. */
  static ownHeroIdArr: number[] = [];
  /** Lends cells the parts that their own layout lacks. */
  static rewardItem: SceneNode | null = null;

  /** A device project that a screen asked the tutorial to point at. */
  static deviceJump = 0;
  static deviceUnlockShow = false;
  static deviceTrans = false;

  static init(): void {
    GameParamUtils.isAuditingVersion = (GameParamUtils.isWeChatPlatform || DEVELOPMENT) && GameParamUtils.isAuditing > 0;
  }

  static initData(): void {
    GameParamUtils.updateOwnHeroes();
    if (GameParamUtils.rewardItem) return;
    Loader.loadRes('prefabs/ui/com/item_all', 'prefab', (_error, prefab) => {
      if (prefab instanceof Prefab) GameParamUtils.rewardItem ??= NodeUtils.instantiate(prefab);
    });
  }

  static updateOwnHeroes(): void {
    GameParamUtils.ownHeroIdArr = [...MyServer.sdPlayer.heroMgr.getHeroKeys()];
  }

  static auditingHideBtn(node: SceneNode, otherwise?: () => void): void {
    if (GameParamUtils.isAuditingVersion) node.active = false;
    else otherwise?.();
  }

  /** Where both are possible, one is chosen unless both are asked for. */
  static getAdShareSupportType(both = false): E_AdShareType {
    const { isHideAdBtn, isHideShareBtn, isWeChatPlatform } = GameParamUtils;
    if (isHideAdBtn) return isHideShareBtn ? E_AdShareType.None : E_AdShareType.Share;
    if (isHideShareBtn) return E_AdShareType.Ad;
    if (both) return E_AdShareType.Both;
    return isWeChatPlatform ? E_AdShareType.Share : E_AdShareType.Ad;
  }

  static isSupportAd(): boolean {
    return !GameParamUtils.isHideAdBtn;
  }

  static isSupportShare(): boolean {
    return !GameParamUtils.isHideShareBtn;
  }

  /** When the offer for the first purchase ends, or 0 when it has. It begins with the first question. */
  static getFirstChargeCountDown(): number {
    const key = GameDescUtils.getLocalStorageKey('first_charge_count_down_');
    const now = ITimer.getClientTime();
    const stored = Number(Loader.getLocalStorage(key) ?? Number.NaN);
    if (stored > 0) return stored > now ? stored : 0;
    Loader.setLocalStorage(key, `${now + FIRST_CHARGE_MS}`);
    return now + FIRST_CHARGE_MS;
  }
}
