// Who leads each ranking, and the way to the rewards for all when somebody gets far.
import { NodeUtils } from '../../api/nodes/utils/NodeUtils';
import { E_WndPriority } from '../../api/nodes/wnd/E_WndPriority';
import { WndMgr } from '../../api/nodes/wnd/WndMgr';
import { E_RedPointType } from '../../shared/enums';
import { closable } from '../kit/closable';
import { fill } from '../kit/fill';
import { loaded } from '../kit/loaded';
import { nameOf, showPerson } from '../kit/person';
import { ask } from '../kit/requests';
import { GameDescUtils } from '../utils/GameDescUtils';
import { PrefabUIWnd } from '../utils/PrefabUIWnd';
import { RedPointUtils } from '../utils/RedPointUtils';
import { rankings } from './rankings';
import { WndRankRewardInfo } from './WndRankRewardInfo';

export class WndRankReward extends PrefabUIWnd {
  override init(): void {
    loaded(
      this,
      'ui/rank/rank_reward',
      () => ask('rank/GetRankFirst', {}),
      ({ rankFirstArr = [] }) => {
        closable(this);
        for (const { kind } of rankings) {
          const box = NodeUtils.need(this.need('bg'), `${kind}`);
          const { player } = rankFirstArr.find(({ type }) => type === kind) ?? {};
          if (player) showPerson(box, player);
          fill(box, {
            name: nameOf(player ?? {}),
            entrance_text: GameDescUtils.getRankTypeName(kind),
            head: !!player,
            '': () => WndRankRewardInfo.open(kind),
          });
          RedPointUtils.setRedPoint(box, [[E_RedPointType.RankRewardCanReceive, kind]]);
        }
      },
    );
  }
}

WndMgr.register(WndRankReward, E_WndPriority.Normal);
