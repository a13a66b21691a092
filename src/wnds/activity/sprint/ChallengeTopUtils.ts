// The rankings of the running sprints, kept for the length of a login.
import { IAsync } from '../../../api/event/IAsync';
import { HashMap } from '../../../api/struct/HashMap';
import type { CDLimitRankBasic } from '../../../data/excel';
import { MyServer } from '../../../data/MyServer';
import type { E_LimitRankType } from '../../../shared/enums';
import type { GameReply } from '../../../shared/protocols/serviceProto_gameServer';
import { lookUp } from '../../kit/requests';

export const Event_LimitRankUpdate = 'Event_LimitRankUpdate';

declare module '../../../api/event/events' {
  interface GameEvents {
    [Event_LimitRankUpdate]: [rankType: E_LimitRankType];
  }
}

export class ChallengeTopUtils {
  /** By E_LimitRankType. */
  static readonly rankInfoMap = new HashMap<E_LimitRankType, GameReply<'rank/GetRankList'>>();

  static init(): void {
    ChallengeTopUtils.rankInfoMap.clear();
  }

  /** The player's place; 0 while nobody knows it. Then it is asked for. */
  static getRank(sprint: CDLimitRankBasic): number {
    const known = ChallengeTopUtils.rankInfoMap.get(sprint.rankType);
    if (!known) ChallengeTopUtils.reqRank(sprint);
    return known?.myRank?.rank ?? 0;
  }

  /** Lists that are on their way are not asked for again. */
  static async reqRank({ rankType, serverRankType }: CDLimitRankBasic): Promise<void> {
    if (MyServer.bOfflineTipWndExist) return;
    const reply = await lookUp('rank/GetRankList', { type: serverRankType });
    if (!reply) return;
    ChallengeTopUtils.rankInfoMap.put(rankType, reply);
    IAsync.dispatch(Event_LimitRankUpdate, rankType);
  }
}
