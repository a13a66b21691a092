// The rewards for cups: a row for each, from the top down, beside a bar that shows how far the player has come.
import { ScrollViewUtils } from '../../../api/nodes/list/ScrollViewUtils';
import { NodeUtils } from '../../../api/nodes/utils/NodeUtils';
import { assign } from '../../../api/utils/assign';
import { StringUtils } from '../../../api/utils/StringUtils';
import { CDBattleKingCupReward, CDBattleKingLevel } from '../../../data/excel';
import { MyServer } from '../../../data/MyServer';
import { PvpMgr } from '../../../data/struct';
import type { SceneNode } from '../../../engine';
import { CEBattleKingLevel } from '../../../shared/excel_extend/arena';
import { blink, type ClaimState } from '../../kit/claims';
import { fill } from '../../kit/fill';
import { follow } from '../../kit/follow';
import { claim } from '../../kit/requests';
import { rewardsIn, showRewards } from '../../kit/rewards';
import { levelBadge } from './levels';
import { ShowBattleKingUtils } from './ShowBattleKingUtils';

/** Between the first level's sign and the bar. */
const BAR_GAP = 13;
/** The tags keep this far below the bar's top. */
const TAG_LEAST = 8;
/**
 * Free space under the last row, counted into the height of the content.
 */
const BOTTOM = 16;

/** Where a row stands, as a distance from above. */
export interface Stop {
  /**
   * Stops must be listed by rising score, because fillLength() takes the first one that lies above
   * the player's.
   */
  readonly score: number;
  /**
   * Measured from the top of the bar, not of the page, to the middle of the row.
   */
  readonly at: number;
}

/** The bar runs evenly from one row to the next, however far apart they stand. */
export function fillLength(stops: readonly Stop[], score: number): number {
  // With stops of 100 at 50 and 200 at 150, a score of 150 is halfway between them and gives 50 +
  // 100 * 50 / 100 = 100.
  const next = stops.findIndex((stop) => score < stop.score);
  // At or past the last stop the bar is full; without stops its length is 0.
  if (next < 0) return stops.at(-1)?.at ?? 0;
  // Below the first stop the stretch starts from score 0 at the top: in the same example, a score
  // of 50 gives 25.
  const [from, to] = [stops[next - 1] ?? { score: 0, at: 0 }, stops[next]];
  return from.at + ((to.at - from.at) * (score - from.score)) / (to.score - from.score);
}

/** The best score ever counts, not the present one. */
function stateOf({ id, score }: CDBattleKingCupReward): ClaimState {
  const { pvpMgr } = MyServer.sdPlayer;
  if (pvpMgr.pvpBattleKingMaxScore < score) return 'locked';
  return pvpMgr.getPvpBattleKingScoreReward(id) ? 'taken' : 'ready';
}

/**
 * Stacks the rows by hand and notes where each one stands; the bar is drawn from these stops
 * afterwards. Rewards are taken in the order of their table, which has to run by rising score.
 */
export function initProgress(page: SceneNode): void {
  const [view, content] = ['scroll_view_root', 'content'].map((name) => NodeUtils.need(page, name));
  // A copy, because the loop below shifts levels off it and the table must stay whole.
  const levels = [...CDBattleKingLevel.dataMap.getValues()];
  const stops: Stop[] = [];
  let height = 0;
  let barTop = 0;
  let firstClaimable: SceneNode | null = null;
  // Positions go down as negative y and name the middle of a node: at height 60, a row 100 high
  // gets y = -110 and the next one begins at 160.
  const append = (name: string): SceneNode => {
    const node = NodeUtils.instantiate(NodeUtils.need(page, `templates/${name}`));
    node.y = -height - node.height / 2;
    height += node.height;
    content.addChild(node);
    return node;
  };
  for (const row of CDBattleKingCupReward.dataMap.getValues()) {
    // A level's sign goes before the first reward that reaches its score. With levels at 0 and 500
    // and rewards at 100, 300 and 500, signs stand before 100 and before 500.
    const level = levels[0] && row.score >= levels[0].score ? levels.shift() : undefined;
    if (level) showSplit(append('level_split'), level);
    else if (stops.length) append('line_arena');
    // Taken before the first row is appended, so it holds only what stands above that row: a sign
    // 60 high puts the bar at 73.
    if (!stops.length) barTop = height + BAR_GAP;
    const node = append('reward_list');
    followRow(node, row);
    // In that example a row 100 high has its middle at 110, so its stop lies at 110 - 73 = 37.
    stops.push({ score: row.score, at: -node.y - barTop });
    // Only the first claimable row is kept, which is the one the view scrolls to at the end.
    if (stateOf(row) === 'ready') firstClaimable ??= node;
  }
  // The full height has to be known before the view works out what is visible and scrolls.
  content.height = height + BOTTOM;
  showBar(NodeUtils.need(page, 'progress_bg'), barTop, stops);
  ScrollViewUtils.updateVisible(view);
  if (firstClaimable) ScrollViewUtils.scrollChildInVisible(view, firstClaimable);
}

function showSplit(node: SceneNode, level: CDBattleKingLevel): void {
  const score = StringUtils.getBigNumberShow(level.score);
  fill(node, { icon: levelBadge(level), level_word: CEBattleKingLevel.getLevelName(level), score_word: `${score}+` });
}

/** A tap on any of its cells claims the whole row. */
function followRow(node: SceneNode, row: CDBattleKingCupReward): void {
  const rewards = rewardsIn(row);
  // Changes nothing here by itself: the row is redrawn when the player's data reports the change.
  const take = (): unknown => claim('pvp_battle_king/BattleKingRecvScoreReward', { rewardId: row.id });
  let shown: ClaimState | null = null;
  // Reads the state kept in shown. The mask lies on locked and on taken rows alike; only the taken
  // ones also get the sign of completion.
  const dress = (cell: SceneNode): void => {
    const isOpen = shown === 'ready';
    fill(cell, { mask: !isOpen, complete: shown === 'taken' });
    blink(NodeUtils.need(cell, 'outline'), isOpen);
  };
  const draw = (): void => {
    // The event is not tied to this row, so nothing is rebuilt while its state is the same.
    if (shown === stateOf(row)) return;
    // Set before the cells are shown, because dress() goes by it.
    shown = stateOf(row);
    showRewards(NodeUtils.need(node, 'cells'), rewards, { dress, tap: shown === 'ready' ? take : undefined });
  };
  follow(node, draw, PvpMgr.TOTAL_EVENT_ID);
}

function showBar(bar: SceneNode, top: number, stops: readonly Stop[]): void {
  // The present score fills the bar and marks the points reached, while the best one only places
  // the second tag.
  const { score } = ShowBattleKingUtils;
  const best = MyServer.sdPlayer.pvpMgr.pvpBattleKingMaxScore;
  bar.y = -top;
  bar.height = stops.at(-1)?.at ?? 0;
  NodeUtils.need(bar, 'bar').height = fillLength(stops, score);
  const template = NodeUtils.need(bar, 'point_prefab');
  for (const stop of stops) {
    const point = assign(NodeUtils.instantiate(template), { y: -stop.at });
    bar.addChild(point);
    fill(point, { '': true, point_word: stop.score, reached: score >= stop.score });
  }
  // A score of 0 has a fill length of 0, and its tag then stays at TAG_LEAST.
  const tag = (name: string, value: number, isShown: boolean): void => {
    const node = NodeUtils.need(bar, name);
    node.y = -Math.max(TAG_LEAST, fillLength(stops, value));
    fill(node, { '': isShown, tar_word: value });
  };
  tag('tag_arena', score, true);
  // Shown only when the best score is above the present one; with equal scores both tags would lie
  // on the same spot.
  tag('max_tag_arena', best, best > score);
}
