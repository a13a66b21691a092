/*
 * Offers newspaper issues in the line of news and shows the one that is tapped. A timer bound to
 * the running game looks for an issue that can still be liked and puts up one entry at a time;
 * tapping it opens the window with that table row. The window fills its fixed texts once, while
 * the like button, count and reward follow the player's like log.
 */
import { PrefabUIWnd } from '../../../api/nodes/wnd/PrefabUIWnd';
import { WndMgr } from '../../../api/nodes/wnd/WndMgr';
import { E_Timer } from '../../../api/timer/E_Timer';
import { ITimer } from '../../../api/timer/ITimer';
import { CDNewspaper } from '../../../data/excel';
import { MyServer } from '../../../data/MyServer';
import { Business, E_Business } from '../../../data/struct';
import { SDNewspaper } from '../../../shared/server_data/SDNewspaper';
import { PopImpInfoLayer } from '../../hud/PopImpInfoLayer';
import { closable } from '../../kit/closable';
import { fill } from '../../kit/fill';
import { follow } from '../../kit/follow';
import { claim } from '../../kit/requests';
import { rewardsOf, showRewards } from '../../kit/rewards';
import { GameIconUtils } from '../../utils/GameIconUtils';
import { WndUtils } from '../../utils/WndUtils';

const LOOK_MS = 3 * E_Timer.Second;
/** Days are those of UTC+8. */
const ZONE_MS = 8 * E_Timer.Hour;

export class WndStreetDaily extends PrefabUIWnd {
  /** Once per login: each issue waits in the line of news until it is read. It comes again with the next one while its reward waits. */
  static startCheck(): void {
    // Lives as long as this one call, so an issue that was opened but not liked is offered again
    // only after the next start.
    const read = new Set<CDNewspaper>();
    let infoId = 0;
    ITimer.loop(LOOK_MS, WndMgr.gameRunNode, () => {
      // While an entry is still up nothing is added, so several open issues are told one after
      // another.
      if (PopImpInfoLayer.isIdExist(infoId)) return;
      const issue = CDNewspaper.dataMap.getValues().find((row) => !read.has(row) && SDNewspaper.canLike(MyServer.sdPlayer, row));
      if (!issue) return;
      infoId = PopImpInfoLayer.add(`街区日报<color=#e9653c>${issue.day}</color>：${issue.outline}`, () => {
        PopImpInfoLayer.del(infoId);
        // Marked on opening, whether or not it is liked afterwards; otherwise the next look would
        // put the same issue up again.
        read.add(issue);
        WndStreetDaily.open(issue);
      });
    });
  }

  override init(issue: CDNewspaper): void {
    WndUtils.existWndList.push(this);
    this.loadUIPrefab('ui/business/wnd_street_daily', () => this.show(issue));
  }

  private show(issue: CDNewspaper): void {
    const { newspaperId, day, outline, text, transpond, commentNum, upvote } = issue;
    closable(this);
    // The clock is shifted by eight hours and then read through the UTC getters, which makes the
    // date independent of the device's time zone: 20:00 UTC on the 1st becomes 04:00 on the 2nd.
    const today = new Date(ITimer.getServerTime() + ZONE_MS);
    fill(this, {
      year: today.getUTCFullYear(),
      date: `${today.getUTCMonth() + 1}/${today.getUTCDate()}`,
      caption: day,
      outline,
      main_text: text,
      transpond: `转发 ${transpond}`,
      comment_num: `评论 ${commentNum}`,
    });
    for (const n of [1, 2] as const)
      fill(this.need(`comment_${n}`), {
        icon: GameIconUtils.getCustomerHeadUrl(issue[`head${n}`]),
        name: issue[`name${n}`],
        words: issue[`comment${n}`],
      });
    showRewards(this.need('reward_list'), rewardsOf(issue.rewardItem, issue.rewardNum), { scale: 0.5 });
    const showLike = (): void => {
      const isLiked = MyServer.sdPlayer.business.getNewspaperLikeLog(newspaperId) > 0;
      fill(this, {
        liked: isLiked,
        upvote: upvote + Number(isLiked),
        reward_box: !isLiked,
        btn_like: () => isLiked || claim('business/LikeNewspaper', { newspaperId }),
      });
    };
    follow(this, showLike, [Business, E_Business.NEWSPAPER_LIKE_LOG]);
  }
}
