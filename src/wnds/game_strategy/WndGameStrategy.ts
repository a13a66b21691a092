// The guide to the game: how to get rich, strong and ahead, and what to do each day.
import { NodeUtils } from '../../api/nodes/utils/NodeUtils';
import { PrefabUIWnd } from '../../api/nodes/wnd/PrefabUIWnd';
import { ITimer } from '../../api/timer/ITimer';
import { CDDayWork } from '../../data/excel';
import { MyServer } from '../../data/MyServer';
import { E_GuideMgr, GuideMgr } from '../../data/struct';
import type { SceneNode } from '../../engine';
import { E_WndGameStrategy } from '../../shared/enums';
import { SDPlayer } from '../../shared/server_data/SDPlayer';
import { copies } from '../kit/copies';
import { fill } from '../kit/fill';
import { fitPanel } from '../kit/fitPanel';
import { follow } from '../kit/follow';
import { claim } from '../kit/requests';
import { Tabs } from '../kit/Tabs';
import { GameIconUtils } from '../utils/GameIconUtils';
import { GameItemUtils } from '../utils/GameItemUtils';
import { JumpPageUtils } from '../utils/JumpPageUtils';
import { seenMarks } from '../utils/seenMarks';

const { get_way, improve_profit, daily_work, PlayerLevel } = E_WndGameStrategy;
/** From here on the daily work is what counts. */
const SETTLED_LEVEL = 20;

/** Below the tips, with the gap above it. */
const GIFT_ROOM = 220;

/**
 * Two of the four tabs fill their pages in code, the gift and the daily work; the other two have
 * no `build` step here.
 */
export class WndGameStrategy extends PrefabUIWnd {
  override fullScreen = true;
  override wndNeedReload = true;

  override init(tab?: E_WndGameStrategy | 0): void {
    // A player of level 19 starts at `get_way`, one of level 20 at `daily_work`.
    const usual = SDPlayer.getPlayerLevel(MyServer.sdPlayer) >= SETTLED_LEVEL ? daily_work : get_way;
    // `||` lets a tab of 0 fall back to the usual one, just like a missing tab.
    this.loadUIPrefab('ui/game_strategy/game_strategy', () => this.show(tab || usual));
  }

  private show(start: E_WndGameStrategy): void {
    this.click('btn_back', () => this.close());
    GameItemUtils.initBg(this.need('bg'), null, 0xd8b483, 0xc9a068);
    new Tabs<E_WndGameStrategy>(
      this.need('main_box'),
      [
        { key: get_way, button: 'tab_1', page: 'get_way_view', build: (page) => this.showGift(page) },
        { key: improve_profit, button: 'tab_2', page: 'improve_profit_view' },
        { key: daily_work, button: 'tab_3', page: 'daily_work_view', build: (page) => this.showWork(page) },
        { key: PlayerLevel, button: 'tab_4', page: 'player_level_view' },
      ],
      start,
    );
    // The room is given as a function, so it reads the gift's state at the time of the call: 220
    // for the tips of `get_way_view` while the gift is active, 30 once it has gone and for the
    // other panels.
    for (const name of ['get_way_view/tips', 'improve_profit_view/tips', 'player_level_view/tips', 'daily_work_view/content'])
      fitPanel(this.need('main_box'), this.need(name), () =>
        name.startsWith('get_way') && this.need('free_gift').active ? GIFT_ROOM : 30,
      );
    // The badge rule `StrategyShow` tests this same mark, so opening the guide puts the badge out.
    // A mark that is already set isn't written again.
    if (!seenMarks.strategy.text) seenMarks.strategy.value = 1;
  }

  private showWork(page: SceneNode): void {
    // Closes the guide if the jump succeeds; after a failed one the player stays here.
    const jump = (type: number): void => JumpPageUtils.storePage(type, null, (ok) => ok && this.close());
    // Makes the cells from `work_node`, with the rows of `CDDayWork` as their data. A press passes
    // the row's own `jump` on as the page type.
    copies(NodeUtils.need(page, 'content'), this.need('work_node'), CDDayWork.dataMap.getValues(), (cell, { id, title, text, jump: to }) =>
      fill(cell, { name: title, desc: text, icon: GameIconUtils.getWorkItemIcon(id), '': () => jump(to) }),
    );
  }

  private showGift(page: SceneNode): void {
    const gift = NodeUtils.need(page, 'free_gift');
    const draw = (): void => {
      gift.active = !MyServer.sdPlayer.guideMgr.isRecvTipsReward;
      // Runs on each drawing, before the star is started, so that timers from an earlier drawing
      // don't pile up, and none goes on for a gift that has been taken.
      ITimer.clearAll(gift);
      if (gift.active) GameItemUtils.showBlinkStar(NodeUtils.need(gift, 'star'), gift);
    };
    // The press just sends the request. The gift disappears through `draw`, once the followed flag
    // `IS_RECV_TIPS_REWARD` has changed.
    fill(gift, { '': () => claim('guide/RecvTipsReward', {}) });
    follow(page, draw, [GuideMgr, E_GuideMgr.IS_RECV_TIPS_REWARD]);
  }
}
