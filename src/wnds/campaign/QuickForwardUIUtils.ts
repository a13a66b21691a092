// What the windows of the campaign ask about the player, and the news that wait until he has one of them before him.

import { IAsync } from '../../api/event/IAsync';
import { Loader } from '../../api/io/Loader';
import { CDChapterAuto, CDEnergyExpend, CDPushGoods } from '../../data/excel';
import { MyServer } from '../../data/MyServer';
import type { E_LevelType } from '../../shared/enums';
import { E_AsyncEvent, E_PushGoodsOperateType } from '../../shared/enums';
import { SDActivity } from '../../shared/server_data/SDActivity';
import { SDBattleLevel } from '../../shared/server_data/SDBattleLevel';
import { SDChapter } from '../../shared/server_data/SDChapter';
import { BigStarUtils } from '../big_star/BigStarUtils';
import { WndBigStarPost } from '../big_star/WndBigStarPost';
import { isQuiet, openSale } from '../kit/Poster';
import { mayUse } from '../vip/conveniences';

/** What a stage ends with: the column `gotoBossType`. */
export enum E_StageKind {
  Normal,
  Elite,
  Boss,
}

export class QuickForwardUIUtils {
  static isCanOneKeyForward(): boolean {
    return mayUse('oneKeyForward');
  }

  static isCanAutoForward(): boolean {
    return mayUse('automaticForward');
  }

  /** None after the last stage: the player stays on that one when he has won it. */
  static getChapterConfig(offset: number): CDChapterAuto | null {
    return QuickForwardUIUtils.hasWonAll() ? null : SDChapter.getChapterConfig(MyServer.sdPlayer, offset);
  }

  static hasWonAll(): boolean {
    return SDBattleLevel.hasWonAll(MyServer.sdPlayer);
  }

  /** Of the stage that lies ahead; `missing` where the tables know none. Nobody waits behind the last one. */
  static nextKind(missing: E_StageKind): E_StageKind {
    return QuickForwardUIUtils.getChapterConfig(1)?.gotoBossType ?? (QuickForwardUIUtils.hasWonAll() ? E_StageKind.Normal : missing);
  }

  static energyCost(levelType: E_LevelType): number {
    return CDEnergyExpend.getData(levelType)?.expend ?? 0;
  }

  /** Whether there was a star to announce. */
  static checkToOpenMeetingStar(): boolean {
    const star = BigStarUtils.waitOpenInfo;
    BigStarUtils.waitOpenInfo = null;
    if (star) WndBigStarPost.open(star.id, star.configId);
    return !!star;
  }

  /** Once for each chapter, in a quiet moment. */
  static checkToOpenChapterGift(): void {
    const player = MyServer.sdPlayer;
    const { chapterId } = player.chapter;
    const key = `pass_chapter_gift_open_${chapterId}_${player.playerId}`;
    if (Loader.getLocalStorage(key) === '1') return;
    const isForPassed = (pushId: number): boolean => {
      const stage = CDChapterAuto.getData(CDPushGoods.getData(pushId)?.param[0]);
      return !!stage && stage.chapterId < chapterId;
    };
    const gifts = SDActivity.getLimitGiftCanShow(player, E_PushGoodsOperateType.PassChapter);
    const gift = gifts.find((one) => one.getActiveLogKeys().some(isForPassed));
    if (!gift || !isQuiet()) return;
    Loader.setLocalStorage(key, '1');
    openSale(() => IAsync.dispatch(E_AsyncEvent.OpenLimitGiftWnd, gift.minFinishId, false));
  }
}
