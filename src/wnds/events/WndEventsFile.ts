// The event house and its agents: what the next level costs, and what they have earned with theirs.
import { NodeUtils } from '../../api/nodes/utils/NodeUtils';
import { PrefabUIWnd } from '../../api/nodes/wnd/PrefabUIWnd';
import { SuspendTip } from '../../api/nodes/wnd/SuspendTip';
import { E_Timer } from '../../api/timer/E_Timer';
import type { CDEventHouseLevel } from '../../data/excel';
import { MyServer } from '../../data/MyServer';
import { EventMgr, Hero } from '../../data/struct';
import type { SceneNode } from '../../engine';
import { E_AsyncEvent, E_MsgCode, E_RedPointType } from '../../shared/enums';
import { CEEventHouseLevel } from '../../shared/excel_extend/customerEvent';
import { SDEvent } from '../../shared/server_data/SDEvent';
import { priceOfEventHouseLevel } from '../../shared/server_data/terms';
import { showCost, showNeed } from '../kit/amounts';
import { closable } from '../kit/closable';
import { fill } from '../kit/fill';
import { follow } from '../kit/follow';
import { ask, claim } from '../kit/requests';
import { rows } from '../kit/rows';
import { singly } from '../kit/unhurried';
import { HeroAgentItemUtils } from '../utils/HeroAgentItemUtils';
import { RedPointUtils } from '../utils/RedPointUtils';

/**
 * The house box is drawn again when the event record or the player's resources change, the agent
 * list when a hero changes. Nothing is counted up here: upgrades and rewards are requests, and the
 * new state comes back through those changes.
 */
export class WndEventsFile extends PrefabUIWnd {
  override init(): void {
    this.loadUIPrefab('ui/events/events_file');
  }

  override initPrefabUI(root: SceneNode): void {
    closable(this);
    const { heroMgr } = MyServer.sdPlayer;
    const isSingle = singly();
    this.click('btn_upgrade', () => {
      // Only an unmet condition is answered on the spot; any other result goes on to the request.
      // The guard is asked last, so a tap that merely shows the tip doesn't use it.
      if (priceOfEventHouseLevel(MyServer.sdPlayer) === E_MsgCode.ConditionNotMet) SuspendTip.add('完成更多委托，经验足够后可升级');
      else if (isSingle()) ask('event/EventHouseLevelUp', {});
    });
    RedPointUtils.setRedPoint(this.need('btn_upgrade'), [[E_RedPointType.eventsRoomCanUpgrade]]);
    follow(this.need('house_box'), () => this.drawHouse(), EventMgr, E_AsyncEvent.PlayerResUpdate);
    const exp = (id: number): number => heroMgr.getHero(id)?.heroAgent.experience ?? 0;
    // Most experience first, equal ones by lower id, so the order stays the same between draws:
    // hero 7 with 50, 3 with 50 and 9 with 80 give 9, 3, 7.
    const agents = (): number[] => [...heroMgr.getHeroKeys()].sort((a, b) => exp(b) - exp(a) || a - b);
    const draw = (cell: SceneNode, heroId: number): void => {
      HeroAgentItemUtils.showItem(NodeUtils.need(cell, 'agent_card'), heroId, true);
      // The button depends on whether a reward is waiting for this agent, and the tap claims it
      // for this hero alone.
      fill(cell, {
        btn_reward: [!!SDEvent.getAgentReward(MyServer.sdPlayer, heroId), () => claim('event/RecvAgentLevelReward', { heroId })],
      });
      RedPointUtils.setRedPoint(NodeUtils.need(cell, 'btn_reward'), [[E_RedPointType.eventsAgentCanReceiveReward, heroId]]);
    };
    // The agents are handed over as a function, so their order can be worked out again when a hero
    // gains experience.
    rows(root, 'scroll_view_root', 'agent', agents, draw, { rowColSize: 3, cellDx: 8, cellDy: 10, paddingTop: 10, on: [Hero] });
  }

  private drawHouse(): void {
    const { level, experience } = MyServer.sdPlayer.eventMgr;
    // Null at the highest level, which is what hides the upgrade below.
    const next = CEEventHouseLevel.eventHouseLevel.get(level + 1);
    // Level 0 is treated as level 1 here and in the title. Its next row is then level 1 too, so no
    // arrows appear.
    const now = CEEventHouseLevel.eventHouseLevel.get(Math.max(level, 1));
    // Shows an arrow only for a real gain: 5 now and 6 next give 5→6, while 5 and 5, or no next
    // level, give just 5.
    const gain = (name: string, of: (row: CDEventHouseLevel) => number, unit = ''): string => {
      const [before, after] = [now ? of(now) : 0, next ? of(next) : 0];
      return `${name}${before}${after > before ? `→${after}` : ''}${unit}`;
    };
    // Odds are stored in hundredths of a percent, so 500 shows as 5%. The time saved is divided by
    // E_Timer.Minute to give minutes.
    fill(this, {
      house_level: `万事屋 Lv.${Math.max(level, 1)}`,
      limit: [
        gain('委托栏位', (row) => row.eventLimit),
        gain('高级委托+', (row) => row.expertEventOddsup / 100, '%'),
        gain('用时-', (row) => row.eventTimeReduce / E_Timer.Minute, '分钟'),
      ].join('  '),
      btn_upgrade: !!next,
      cost_box: !!next,
      exp: next ? true : '已满级',
    });
    // At the highest level the text just filled in has to stay, and there is no row to take a cost
    // from.
    if (!next) return;
    showNeed(this.need('exp'), experience, CEEventHouseLevel.eventHouseLevelNeedExp.get(level + 1) ?? 0);
    // Only the first item of the next level's cost is shown.
    showCost(this.need('cost_box'), next.needItem[0], next.needNum[0]);
  }
}
