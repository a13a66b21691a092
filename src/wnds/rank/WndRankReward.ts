/*
 * Shows the first player of each ranking, with a badge where a reward waits. The window stays
 * transparent while it asks the server, then fills one box per ranking and appears complete. A tap
 * on a box opens the reward steps of that ranking.
 */
import { PrefabUIWnd } from '../../api/nodes/wnd/PrefabUIWnd';
import type { SceneNode } from '../../engine';
import { E_RedPointType, type E_ServerActivityType } from '../../shared/enums';
import { closable } from '../kit/closable';
import { fill } from '../kit/fill';
import { nameOf, showPerson } from '../kit/person';
import { lookUp } from '../kit/requests';
import { GameDescUtils } from '../utils/GameDescUtils';
import type { OtherPlayer } from '../utils/pages';
import { RedPointUtils } from '../utils/RedPointUtils';
import { rankings } from './rankings';
import { WndRankRewardInfo } from './WndRankRewardInfo';

export class WndRankReward extends PrefabUIWnd {
  override init(): void {
    this.loadUIPrefab('ui/rank/rank_reward');
  }

  override async initPrefabUI(root: SceneNode): Promise<void> {
    // Hides the unfilled boxes until the answer is in.
    root.opacity = 0;
    closable(this);
    RedPointUtils.rankRewardRedPointCheck();
    const answer = await lookUp('rank/GetRankFirst', {});
    // The window may have been closed during the wait, and its nodes must not be touched then.
    if (!answer || this.destroyed) return;
    // Keyed by ranking kind; a missing array gives an empty map, so the boxes show no player.
    const firstRankMap = new Map(answer.rankFirstArr?.map(({ type, player }) => [type, player]));
    for (const { kind } of rankings) showFirst(this.need(`bg/${kind}`), kind, firstRankMap.get(kind));
    root.opacity = 255;
  }
}

/**
 * Without a player an empty id stands in and the last flag is false; the box can still be tapped.
 */
function showFirst(box: SceneNode, kind: E_ServerActivityType, player: OtherPlayer | undefined): void {
  showPerson(box, player ?? { playerId: '' }, undefined, !!player);
  fill(box, { name: nameOf(player ?? {}), entrance_text: GameDescUtils.getRankTypeName(kind), '': () => WndRankRewardInfo.open(kind) });
  // The kind narrows the badge to this ranking; the button in WndRankMain leaves it out.
  RedPointUtils.setRedPoint(box, [[E_RedPointType.RankRewardCanReceive, kind]]);
}
