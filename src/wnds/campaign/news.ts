// What waits until the player has the campaign before him: a star who is in town, and the gift for the chapter that he has passed.
import { IAsync } from '../../api/event/IAsync';
import { Loader } from '../../api/io/Loader';
import type { Wnd } from '../../api/nodes/wnd/Wnd';
import { WndMgr } from '../../api/nodes/wnd/WndMgr';
import { E_Timer } from '../../api/timer/E_Timer';
import { ITimer } from '../../api/timer/ITimer';
import { CDChapterAuto, CDPushGoods } from '../../data/excel';
import { MyServer } from '../../data/MyServer';
import { E_AsyncEvent, E_PushGoodsOperateType } from '../../shared/enums';
import { SDActivity } from '../../shared/server_data/SDActivity';
import { BigStarUtils } from '../big_star/BigStarUtils';
import { WndBigStarPost } from '../big_star/WndBigStarPost';

/**
 * Looks once a second for something to tell, with the window as owner of the timer. At most one
 * thing is told in a tick, and the star goes first: while one waits, the gift is not even looked
 * for.
 */
export function tellNews(wnd: Wnd): void {
  ITimer.loop(E_Timer.Second, wnd, () => {
    const star = BigStarUtils.waitOpenInfo;
    // With another window on top nothing is used up; the star and the gift wait for a later tick.
    if (!WndMgr.isInTop(wnd)) return;
    if (!star) offerGift();
    else {
      // Cleared before the window opens, or the next tick would announce the same star again.
      BigStarUtils.waitOpenInfo = null;
      WndBigStarPost.open(star.id, star.configId);
    }
  });
}

/** Once for each chapter. */
function offerGift(): void {
  const player = MyServer.sdPlayer;
  const { chapterId } = player.chapter;
  // The mark is kept for chapter and player, so a second player on the device has his own, and a
  // new chapter asks afresh.
  const key = `pass_chapter_gift_open_${chapterId}_${player.playerId}`;
  if (Loader.getLocalStorage(key) === '1') return;
  // With the player in chapter 5, a gift tied to a stage of chapter 4 counts and one of chapter 5
  // does not. A push without a known stage never counts.
  const isForPassed = (pushId: number): boolean => {
    const stage = CDChapterAuto.getData(CDPushGoods.getData(pushId)?.param[0]);
    return !!stage && stage.chapterId < chapterId;
  };
  const gifts = SDActivity.getLimitGiftCanShow(player, E_PushGoodsOperateType.PassChapter);
  const gift = gifts.find((one) => one.getActiveLogKeys().some(isForPassed));
  if (!gift) return;
  // Written only once a gift is found: until then the search is repeated with each tick.
  Loader.setLocalStorage(key, '1');
  IAsync.dispatch(E_AsyncEvent.OpenLimitGiftWnd, gift.minFinishId, false);
}
