// Rankings: places, and what each band of places earns.
import type { ValueOf } from '../../api/net/kinds';
import { NodeUtils } from '../../api/nodes/utils/NodeUtils';
import { StringUtils } from '../../api/utils/StringUtils';
import { CDChapterAuto, CDChapterShowConfig } from '../../data/excel';
import { Color, type SceneNode } from '../../engine';
import type { Prize } from '../../shared/Prize';
import type { RankEntry as Entry } from '../../shared/protocols/gameServer/common';
import { GameItemUtils } from '../utils/GameItemUtils';
import { fill, orHide } from './fill';
import { nameOf, showPerson } from './person';
import { rewardsIn, showRewards } from './rewards';

export type RankEntry = ValueOf<typeof Entry>;
const VACANT = new Color(0x38, 0xf7, 0x96);

/** Somebody who is not on the list. */
export const UNRANKED: RankEntry = { rank: 0, score: 0 };

/** Scores of rankings by stages are rows of the campaign. */
export function stageText(score: number): string {
  const row = CDChapterAuto.getData(score);
  return row ? `${CDChapterShowConfig.getData(row.chapterId)?.name ?? ''}第${row.level}关` : '-';
}

type ScoreText = (score: number) => string;

/** The last place of a band, and its rewards. */
export interface Band extends Prize {
  readonly rank: number;
}

/** The picture for one of the first three places. */
export const medalOf = (rank: number): string | null => (rank >= 1 && rank <= 3 ? `images/uis/rank/icon_rank_${rank}` : null);

/** A place with a medal shows it ("medal"), all others a text ("index_num"). */
export function showPlace(cell: SceneNode, rank: number, text: string | number = rank): void {
  const medal = medalOf(rank);
  fill(cell, { medal: orHide(medal), index_num: !medal && [text, true] });
}

/** A band with its places and its rewards ("reward_list"). */
export function showBand(cell: SceneNode, bands: readonly Band[], index: number): void {
  const { rank } = bands[index];
  const first = (bands[index - 1]?.rank ?? 0) + 1;
  showPlace(cell, rank, first < rank ? `${first}-${rank}` : rank);
  showRewards(NodeUtils.need(cell, 'reward_list'), rewardsIn(bands[index]), { scale: 0.7 });
}

/** The first three ("rank_1" to "rank_3"). Places that nobody has earned wait. */
export function showPodium(
  box: SceneNode,
  top: readonly (RankEntry | undefined)[],
  icon: string | null,
  text: ScoreText = StringUtils.getBigNumberShow,
): void {
  for (const place of [0, 1, 2]) {
    const cell = NodeUtils.need(box, `rank_${place + 1}`);
    const entry = top[place];
    fill(cell, {
      icon: orHide(icon),
      name: entry ? nameOf(entry.player ?? {}) : '???',
      num: entry ? text(entry.score) : '虚位以待',
      level: entry ? `Lv.${entry.player?.level ?? 1}` : '',
      head: !!entry,
    });
    NodeUtils.need(cell, 'num').color = entry ? Color.WHITE : VACANT;
    if (entry?.player) GameItemUtils.showPlayerHeadByInfo(NodeUtils.need(cell, 'head'), entry.player, false);
  }
}

/** A row of the list behind them. */
export function showRankRow(
  cell: SceneNode,
  { rank, score, player }: RankEntry,
  icon: string | null,
  text: ScoreText = StringUtils.getBigNumberShow,
): void {
  fill(cell, { rank_place: rank, level: `Lv.${player?.level ?? 1}`, num: text(score), icon: orHide(icon) });
  if (player) showPerson(cell, player);
}
