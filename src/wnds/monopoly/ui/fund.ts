// Seasons of the happy fund and their rankings.
import type { ValueOf } from '../../../api/net/kinds';
import { StringUtils } from '../../../api/utils/StringUtils';
import { CDMiniWorldFunny } from '../../../data/excel';
import { MyServer } from '../../../data/MyServer';
import type { Activity } from '../../../data/struct';
import type { SceneNode } from '../../../engine';
import { E_ServerActivityType } from '../../../shared/enums';
import type { RankEntry } from '../../../shared/protocols/gameServer/common';
import type { GameReply } from '../../../shared/protocols/serviceProto_gameServer';
import { SDMiniWorld } from '../../../shared/server_data/SDMiniWorld';
import { fill } from '../../kit/fill';
import { showPerson } from '../../kit/person';
import { lookUp } from '../../kit/requests';

export type Entry = ValueOf<typeof RankEntry>;
export type Fund = GameReply<'mini_world/MWMiniGameInfo'>;

const TYPE = E_ServerActivityType.MiniWorldMiniGame;
const PICTURES = 3;

/**
 * Looked up again on each call, so the result is as current as the activity manager; callers must
 * handle null.
 */
export const seasonRecord = (): Activity | null => MyServer.sdPlayer.activityMgr.getActivityInfo(TYPE);

/** Of the season before only the places that win something. */
export function askRanking(seq: 0 | -1): Promise<GameReply<'rank/GetRankList'> | null | undefined> {
  // The last row's rank is the number of places to ask for, or 1 if the table has no rows.
  const places = CDMiniWorldFunny.dataMap.getValues().at(-1)?.rank ?? 1;
  // Ranks count from 0 here: with 50 places, season -1 asks for 0 to 49. For season 0 the spread
  // adds nothing, so no limits are sent.
  return lookUp('rank/GetRankList', { seq, type: TYPE, ...(seq ? { minRank: 0, maxRank: places - 1 } : {}) });
}

export const shareOf = (total: number, place: number): string =>
  StringUtils.getBigNumberShow(SDMiniWorld.getMiniGameRankReward(total, place));

/** The place as a picture or as a number; `listed`: places beyond are none. */
export function showPlace(cell: SceneNode, place: number, listed = Infinity): void {
  // Zero and negative places count as unranked, and `listed` itself is still ranked. With `listed`
  // 10, place 2 gets a picture, 5 its number and 11 the text.
  const isRanked = place > 0 && place <= listed;
  const isPicture = isRanked && place <= PICTURES;
  fill(cell, {
    icon_rank: isPicture && `images/uis/rank/icon_rank_${place}`,
    rank_num: [!isPicture, isRanked ? place : '未上榜'],
  });
  if (isPicture) fill(cell, { icon_rank: true });
}

/**
 * The default replaces an undefined player only, so showPerson() then still receives an object.
 */
export function showEntry(cell: SceneNode, { player = { playerId: '' } }: Entry): void {
  showPerson(cell, player);
}
