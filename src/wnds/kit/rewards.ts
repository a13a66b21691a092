// Rewards side by side, each in the cell that fits its kind.
import { Button, type OnButton } from '../../api/nodes/button/Button';
import { ScrollViewUtils } from '../../api/nodes/list/ScrollViewUtils';
import { NodeUtils } from '../../api/nodes/utils/NodeUtils';
import { MyServer } from '../../data/MyServer';
import { Color, Layout, SceneNode, TextLabel } from '../../engine';
import { E_RewardType } from '../../shared/enums';
import type { Prize } from '../../shared/Prize';
import { GoodsUtils } from '../../shared/server_data/GoodsUtils';
import { GameItemUtils } from '../utils/GameItemUtils';
import { copies } from './copies';

export type Reward = readonly [kind: E_RewardType, id: number, count: number];

/** Tables hold rewards in lists that run side by side; without kinds all are resources. */
export const rewardsOf = (ids: readonly number[], counts: readonly number[], kinds: readonly number[] | null = null): Reward[] =>
  ids.map((id, i) => [kinds ? kinds[i] : E_RewardType.Res, id, counts[i]]);

const ROW = { vertical: false, cellDx: 8, autoInMiddle: true };
const GRID = { cellDx: 10, cellDy: 10, paddingTop: 10, paddingDown: 10, autoInMiddle: true };
export const rewardsIn = ({ rewardType, rewardItem, rewardNum }: Prize): Reward[] => rewardsOf(rewardItem, rewardNum, rewardType);

/** The same as the player gets them: minutes of income as what they come to now. */
export function asReceived(ids: readonly number[], counts: readonly number[]): Reward[] {
  const kinds = ids.map(() => E_RewardType.Res);
  const { rewardType, rewardItem, rewardNum } = GoodsUtils.resolving(kinds, ids, counts, MyServer.sdPlayer, undefined, false);
  return rewardsOf(rewardItem, rewardNum, rewardType);
}

/** Below this scale the amount stands beside the thing: in the corner of the cell nobody could read it. */
const LEAST_SCALE = 0.6;
/** How large the thing itself is then. */
const SMALL_THING = 0.5;
const AMOUNT_COLOR = new Color(90, 47, 47);

const templates = new WeakMap<SceneNode, SceneNode>();

export interface RewardOptions {
  scale?: number;
  /** In a scroll view: lines below each other instead of one row. */
  grid?: boolean;
  /** What a tap does instead of telling about the thing. */
  tap?: OnButton;
  /** Adds to a cell what the screen wants to say about it. */
  dress?: (cell: SceneNode, reward: Reward, index: number) => unknown;
}

/**
 * Puts a cell for each reward into the box, which arranges them itself, or lets them scroll when it is a scroll view. Cells that are
 * there are used again. A layout may bring its own "reward_cell" in the box, with what `dress` needs.
 */
export function showRewards(box: SceneNode, rewards: readonly Reward[], { scale = 0.75, grid, tap, dress }: RewardOptions = {}): void {
  const template = templates.get(box) ?? makeTemplate(box, scale);
  const draw = (cell: SceneNode, reward: Reward, index: number): void => {
    const [kind, id, count] = reward;
    Button.removeDefaultListener(cell);
    const small = cell.child(SMALL);
    GameItemUtils.showRewardTypeItemHideQuality = !!small;
    GameItemUtils.showAllForRewardType(small ?? cell, id, count, kind, !!tap, true, null, kind === E_RewardType.HeroEquipment);
    if (small) moveAmount(cell, small);
    if (tap) Button.setDefaultListener(cell, tap);
    dress?.(cell, reward, index);
  };
  const view = ScrollViewUtils.find(box);
  if (view) ScrollViewUtils.showItems(view.node, template, rewards, draw, grid ? GRID : ROW);
  else copies(box, template, rewards, draw);
}

function makeTemplate(box: SceneNode, scale: number): SceneNode {
  const own = box.child('reward_cell');
  const template = !own && scale < LEAST_SCALE ? smallTemplate() : GameItemUtils.setRewardItemDef(own, own?.scale ?? scale);
  template.active = false;
  if (!own) box.addChild(template);
  templates.set(box, template);
  return template;
}

const SMALL = 'small';

function smallTemplate(): SceneNode {
  const row = new SceneNode('reward_cell');
  row.add(Layout, { direction: 'row', resize: 'container', gapX: 2 });
  const thing = GameItemUtils.setRewardItemDef(null, SMALL_THING);
  thing.name = SMALL;
  row.addChild(thing);
  const amount = new SceneNode('amount');
  amount.color = AMOUNT_COLOR;
  amount.add(TextLabel, { size: 22 });
  row.addChild(amount);
  return row;
}

const amountsIn = (cell: SceneNode): TextLabel[] => cell.children.flatMap((part) => part.child('item_num')?.get(TextLabel) ?? []);

function moveAmount(cell: SceneNode, thing: SceneNode): void {
  const shown = amountsIn(thing).find(({ node }) => node.parent?.active);
  NodeUtils.need(cell, 'amount', TextLabel).text = shown?.text ? `x${shown.text}` : '';
  if (shown) shown.text = '';
}
