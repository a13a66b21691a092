// What the next rating of the house needs and gives.
import { IAsync } from '../../../api/event/IAsync';
import { ISync } from '../../../api/event/ISync';
import { PrefabUIWnd } from '../../../api/nodes/wnd/PrefabUIWnd';
import { SuspendTip } from '../../../api/nodes/wnd/SuspendTip';
import { CDVenueLevel } from '../../../data/excel';
import { MyServer } from '../../../data/MyServer';
import { E_AsyncEvent, E_PlayerPropertyId, E_ResId } from '../../../shared/enums';
import { SDBusiness } from '../../../shared/server_data/SDBusiness';
import { SDPlayer } from '../../../shared/server_data/SDPlayer';
import { showNeed } from '../../kit/amounts';
import { closable } from '../../kit/closable';
import { fill } from '../../kit/fill';
import { follow } from '../../kit/follow';
import { claim } from '../../kit/requests';
import { rewardsOf, showRewards } from '../../kit/rewards';
import { NEW_GUIDE_CONTENT_EVENT } from '../../new_guide/guideEvents';
import { guideNode } from '../../new_guide/guideNodes';

/**
 * The button is registered under this name, and success is announced under it. The lessons of the
 * business rank spell the same name out, so both must change together.
 */
const LESSON_NODE = 'btn_business_rank_levelup';

/** The first thing that is missing, with the ways to it. */
function tellShortage({ lvUpNeedPop, lvUpNeedLevel }: CDVenueLevel): void {
  const player = MyServer.sdPlayer;
  const { Popularity } = E_PlayerPropertyId;
  // Popularity is a player property, so its id goes in the last place with 0 for the resource. The
  // other two are resources and go the other way round.
  if (player.getProperty(Popularity) < lvUpNeedPop) IAsync.dispatch(E_AsyncEvent.ServerResNotEnough, 0, Popularity);
  else {
    // The badge is not counted here: with popularity and level both sufficient, it is taken to be
    // what is missing. The function therefore suits only a player who has failed the level-up
    // check.
    const isLow = SDPlayer.getPlayerLevel(player) < lvUpNeedLevel;
    IAsync.dispatch(E_AsyncEvent.ServerResNotEnough, isLow ? E_ResId.Experience : E_ResId.BusinessBadge, 0);
  }
}

export class WndBusinessRankUpgrade extends PrefabUIWnd {
  override init(level: number): void {
    const next = CDVenueLevel.getData(level + 1);
    // At the top rating there is no next row, and the window closes before a layout is loaded.
    if (!next) this.close();
    else this.loadUIPrefab('ui/business/business_rank_upgrade', () => this.show(next));
  }

  private show(next: CDVenueLevel): void {
    closable(this);
    const { sdPlayer } = MyServer;
    // The needs stand in the row of the rating to be reached. With next.level at 5, the current
    // name comes from row 4.
    fill(this, { rank_now: CDVenueLevel.getData(next.level - 1)?.name ?? '', rank_next: next.name });
    const showNeeds = (): void => {
      showNeed(this.need('need_pop'), sdPlayer.getProperty(E_PlayerPropertyId.Popularity), next.lvUpNeedPop);
      showNeed(this.need('need_level'), SDPlayer.getPlayerLevel(sdPlayer), next.lvUpNeedLevel);
      showNeed(this.need('need_badge'), sdPlayer.getRes(E_ResId.BusinessBadge), next.lvUpNeedItem);
    };
    follow(this.need('need_list'), showNeeds, E_AsyncEvent.PlayerResUpdate);
    if (!next.lvUpNeedItem) fill(this, { badge_text: false, need_badge: false });
    showRewards(this.need('reward_list'), rewardsOf(next.rewardItem, next.rewardNum, next.rewardType));
    guideNode('show_business_rank_update', this.need('ranks'));
    guideNode('business_rank_levelup_condition_list', this.need('need_list'));
    const button = this.need('btn_levelup');
    guideNode(LESSON_NODE, button);
    const raise = async (): Promise<void> => {
      // Asked at each press, so no request leaves while a condition is unmet.
      if (!SDBusiness.isCanLevelUp(MyServer.sdPlayer)) {
        SuspendTip.add('还没有满足升级条件');
        tellShortage(next);
      } else if (await claim('business/BusinessLevelUp', {})) {
        // Reached only when the claim gives a truthy result. Otherwise the window stays open and
        // the lesson hears nothing.
        this.close();
        ISync.dispatch(NEW_GUIDE_CONTENT_EVENT, LESSON_NODE);
      }
    };
    fill(button, { '': () => void raise() });
  }
}
