// The happy fund: what lies in it, or what the last season has brought.

import { ISync } from '../../../api/event/ISync';
import { PrefabUIWnd } from '../../../api/nodes/wnd/PrefabUIWnd';
import { SuspendTip } from '../../../api/nodes/wnd/SuspendTip';
import { ITimer } from '../../../api/timer/ITimer';
import { StringUtils } from '../../../api/utils/StringUtils';
import { MyServer } from '../../../data/MyServer';
import { ExpendItem } from '../../../data/struct';
import { E_AsyncEvent, E_BuyItemType, E_GamePlayInfo, E_MsgCode, E_RedPointType, E_ResBuyMethod } from '../../../shared/enums';
import { SDExpendItem } from '../../../shared/server_data/SDExpendItem';
import { SDMiniWorld } from '../../../shared/server_data/SDMiniWorld';
import { WndComPlayInfo } from '../../com/WndComPlayInfo';
import { closable } from '../../kit/closable';
import { fill } from '../../kit/fill';
import { follow, onChange } from '../../kit/follow';
import { NOT_LOADED } from '../../kit/loaded';
import { ask, claim, lookUp } from '../../kit/requests';
import { deliberate } from '../../kit/unhurried';
import { NEW_GUIDE_CLICK_EVENT, NEW_GUIDE_CONTENT_EVENT } from '../../new_guide/guideEvents';
import { guideNode } from '../../new_guide/guideNodes';
import { resIcon } from '../../utils/GameIconUtils';
import { oneAtATime } from '../../utils/oneAtATime';
import { RedPointUtils } from '../../utils/RedPointUtils';
import { boardHooks } from '../boardHooks';
import { askRanking, type Entry, type Fund, seasonRecord, shareOf, showEntry } from './fund';
import { WndMonopolyFundRank } from './WndMonopolyFundRank';

const { Free, OtherRes } = E_ResBuyMethod;
const complete = StringUtils.getBigNumberCompleteShow;

/** How the next game is paid: the free ones come first. */
function nextPrice(): { buyMethod: E_ResBuyMethod; resId: number; resNum: number; isOffered: boolean } {
  const check = (method: E_ResBuyMethod) => SDExpendItem.check(MyServer.sdPlayer, E_BuyItemType.MiniWorldMiniGame, method);
  if (check(Free).code === E_MsgCode.Success) return { buyMethod: Free, resId: 0, resNum: 0, isOffered: true };
  const { code, resId = 0, resNum = 0 } = check(OtherRes);
  return { buyMethod: OtherRes, resId, resNum, isOffered: code === E_MsgCode.Success };
}

/**
 * One window with two faces: the share of the last season, or the pool of the running one.
 * reqToOpen is the way in, because init expects fund data that has already been fetched.
 */
export class WndMonopolyHappyFund extends PrefabUIWnd {
  static readonly reqToOpen = oneAtATime(() => WndMonopolyHappyFund.openWhatIsDue());

  /** The player's share of the last season comes first. */
  private static async openWhatIsDue(): Promise<void> {
    const previous = await lookUp('mini_world/MWMiniGameInfo', { seq: -1 });
    // Without a season record the end time counts as 0, so the server time is past it and the
    // player is told that the season is being settled.
    if (ITimer.getServerTime() > (seasonRecord()?.endTime ?? 0)) {
      SuspendTip.add('正在结算中...');
      releaseLesson();
    } else if (previous?.totalReward && !previous.isRecvReward) WndMonopolyHappyFund.open(true, previous);
    else {
      // A server that has said nothing so far would keep the player waiting once more.
      const now = previous !== undefined && (await lookUp('mini_world/MWMiniGameInfo', { seq: 0 }));
      // Here now is false if the second request was skipped, undefined if it brought no answer,
      // and null after a refusal. The first two lead to the NOT_LOADED tip below, while null stays
      // silent.
      if (now) WndMonopolyHappyFund.open(false, now);
      else releaseLesson();
      // The reason for a refusal is told anyway.
      if (!now && now !== null) SuspendTip.add(NOT_LOADED);
    }
  }

  override init(showPass: boolean, fund: Fund): void {
    this.loadUIPrefab('ui/monopoly/monopoly_happy_fund', () => {
      closable(this);
      // The lesson is about the pool, which a share that waits does not show.
      if (showPass) releaseLesson();
      else ISync.dispatch(NEW_GUIDE_CLICK_EVENT, 'monopoly_show_happy_fund_entrance');
      // Exactly one of the two parts is visible, and the branch at the end of this callback fills
      // that same part.
      fill(this, { show_result: showPass, show_treasure: !showPass });
      this.click('btn_info', () => WndComPlayInfo.open(E_GamePlayInfo.HappyFund));
      this.click('btn_rank', () => {
        // Without a record the ranking opens with end time 0 and season 1, which also hides its
        // tab for the season before.
        const { endTime = 0, seq = 1 } = seasonRecord() ?? {};
        WndMonopolyFundRank.open(endTime, seq);
      });
      if (showPass) void this.showResult(fund.totalReward ?? 0);
      else this.showPool(fund);
    });
  }

  // ---- the running season ----

  private showPool({ totalReward = 0 }: Fund): void {
    // Used for the amount the window was opened with and again by renew, so both look alike.
    const write = (total: number): void => fill(this.need('show_treasure'), { res_num: complete(total) });
    write(totalReward);
    guideNode('monopoly_show_happy_fund_money', this.need('pop_box'));
    const button = this.need('btn_play');
    const report = guideNode('monopoly_play_happy_fund_game', button);
    // The game takes a moment to open.
    const play = deliberate()(() => this.play());
    // The guide hears of the tap before the game is asked for, whatever the server then answers.
    this.click('btn_play', () => {
      report();
      return play();
    });
    RedPointUtils.setRedPoint(button, [[E_RedPointType.MonopolyHappyFundHaveFreeTimes]]);
    // Works out the price anew at each call. A resId of 0 means that there is no price to show:
    // the icon goes and the text says that the games are used up. A price that is known but
    // refused stays readable on a gray button.
    const showPrice = (): void => {
      const { buyMethod, resId, resNum, isOffered } = nextPrice();
      const isFree = buyMethod === Free;
      fill(button, { free: isFree, price: !isFree });
      const icon = resId ? [resIcon(resId), true] : false;
      if (!isFree) fill(button, { 'price/icon': icon, 'price/num': resId ? resNum : '已用完' });
      button.gray = !isOffered;
    };
    // Paying for a game can change both the player's resources and the way the next one is paid,
    // so the button follows both.
    follow(button, showPrice, E_AsyncEvent.PlayerResUpdate, ExpendItem);
    // The pool is asked for again after a game result or a call for new ranking data. If the
    // answer fails, the old amount stays.
    const renew = async (): Promise<void> => {
      const now = await lookUp('mini_world/MWMiniGameInfo', { seq: 0 });
      if (now && !this.destroyed) write(now.totalReward ?? 0);
    };
    onChange(this, renew, E_AsyncEvent.HappyFundGameResult, E_AsyncEvent.ReRequestFundRankData);
  }

  /** Odd seasons are played with basketballs, even ones with pins. */
  private async play(): Promise<void> {
    // The way of paying is worked out at the moment of the tap and not taken from the last drawing
    // of the button.
    const { buyMethod } = nextPrice();
    const reply = await ask('mini_world/MWMiniGameStart', { buyMethod, isReborn: false });
    // No reply means no game. Season 3 gives 3 % 2 = 1 and basketball, season 4 gives 0 and
    // stickPin; a missing record counts as season 1.
    if (reply) boardHooks.playForFund((seasonRecord()?.seq ?? 1) % 2 ? 'basketball' : 'stickPin');
  }

  // ---- the season before ----

  private async showResult(total: number): Promise<void> {
    // The total and the button are ready before the ranking is asked for, so the share can be
    // claimed even if the ranking does not come.
    fill(this, { total_coin: complete(total) });
    this.click('btn_receive', async () => {
      const reply = await claim('mini_world/MWRecvMiniGameReward', {});
      if (!reply) return;
      // This window goes first, since reqToOpen may open another one of the same class. After a
      // failed claim it stays open, and the player can tap again.
      this.close();
      // Without a share the running season follows at once.
      if (!reply.reward) WndMonopolyHappyFund.reqToOpen();
    });
    const ranking = await askRanking(-1);
    if (!ranking || this.destroyed) return;
    const places = ranking.rankList ?? [];
    // The place is read from the end of the node's name: a slot ending in _3 shows places[2]. A
    // slot with no entry for its place is hidden, so a short ranking leaves no empty rows.
    for (const slot of this.need('rank_bg').children) {
      const place = Number(slot.name.split('_').at(-1));
      const entry = places[place - 1];
      slot.active = !!entry;
      if (entry) showShare(slot, entry, total);
    }
    const own = ranking.myRank ?? { rank: 0, score: 0 };
    const { playerId, playerInfo } = MyServer.sdPlayer;
    // A rank that brings nothing changes just the text of the button. The tap still sends the
    // claim, whose reply without a reward leads on to the running season.
    if (!SDMiniWorld.getMiniGameRankReward(total, own.rank)) fill(this, { 'btn_receive/text': '知道了' });
    const mine = this.need('my_score');
    // The player's own entry may come without a person, who is then put together from the local
    // data.
    showShare(mine, { ...own, player: own.player ?? { playerId, nickname: playerInfo.nickname, avatar: playerInfo.headIcon } }, total);
    fill(mine, { rank_num: own.rank > 0 ? own.rank : '未上榜' });
  }
}

function showShare(cell: Parameters<typeof showEntry>[0], entry: Entry, total: number): void {
  showEntry(cell, entry);
  fill(cell, { score: entry.score, share: shareOf(total, entry.rank) });
}

/** A lesson that leads here does not wait for a window that cannot open. */
const releaseLesson = (): void => ISync.dispatch(NEW_GUIDE_CONTENT_EVENT, 'monopoly_happy_fund_closed');
