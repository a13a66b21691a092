// What tells the ranking sprints apart, and which of them are there.
import { ITimer } from '../../../api/timer/ITimer';
import { StringUtils } from '../../../api/utils/StringUtils';
import { CDLimitRankBasic } from '../../../data/excel';
import { MyServer } from '../../../data/MyServer';
import type { LimitRankActivity } from '../../../data/struct';
import { E_GamePlayInfo, E_LimitRankType, E_PlayerPropertyId, E_ResId } from '../../../shared/enums';
import { CELimitRankReward } from '../../../shared/excel_extend/activity';
import { type RankEntry, stageText } from '../../kit/ranks';
import { GameIconUtils, resIcon } from '../../utils/GameIconUtils';

const T = E_LimitRankType;
const I = E_GamePlayInfo;

/** Rules and the icon of the figure. */
type Kind = readonly [rules: E_GamePlayInfo, icon: () => string];
const KINDS: Partial<Record<E_LimitRankType, Kind>> = {
  [T.Power]: [I.PowerGoRank, () => 'images/common/embellish/icon_zongzhanli'],
  [T.Draw]: [I.LimitDrawGoRank, () => resIcon(E_ResId.DrawCouponSenior)],
  [T.Book]: [I.BookGoRank, () => resIcon(E_ResId.Book)],
  [T.Battery]: [I.BatteryGoRank, () => resIcon(E_ResId.EnergyShards)],
  [T.Manager]: [I.BusinessGoRank, () => GameIconUtils.getPlayerAttrUrl(E_PlayerPropertyId.Popularity)],
  [T.Chapter]: [I.ChapterGoRank, () => 'images/common/embellish/icon_guanqia'],
  [T.IncomePerMinute]: [I.ProfitGoRank, () => GameIconUtils.getPlayerAttrUrl(E_PlayerPropertyId.CoinPerMin)],
  [T.NormalDraw]: [I.NormalDrawGoRank, () => resIcon(E_ResId.DrawCoupon)],
  [T.WeaponDraw]: [I.WeaponDraw, () => resIcon(E_ResId.DrawWeapon)],
  [T.Diamond]: [I.Diamond, () => resIcon(E_ResId.Diamond)],
  [T.CustomerFavor]: [I.CustomerFavor, () => 'images/uis/main/icon_qinmi'],
  [T.HeroStar]: [I.HeroStar, () => resIcon(E_ResId.CommonCampPiece)],
} satisfies Record<Exclude<E_LimitRankType, E_LimitRankType.None | E_LimitRankType.StarUp | E_LimitRankType.EnumCount>, Kind>;
export const rulesOf = (type: E_LimitRankType): E_GamePlayInfo => KINDS[type]?.[0] ?? I.BusinessGoRank;
export const getTankTypeIconUrl = (type: E_LimitRankType): string | null => KINDS[type]?.[1]() ?? null;

/** Those that have begun and still run or show their result, the first to end in front. */
export function listedSprints(): CDLimitRankBasic[] {
  const { activityMgr } = MyServer.sdPlayer;
  const now = ITimer.getServerTime();
  const isListed = (type: number, { startTime, endTime }: LimitRankActivity): boolean =>
    startTime <= now && (endTime > now || (activityMgr.getActivityInfo(type)?.showTime ?? 0) > now);
  const begun = activityMgr.getLimitRankActivityKeys().flatMap((type) => {
    const sprint = activityMgr.getLimitRankActivity(type);
    return sprint && isListed(type, sprint) ? sprint : [];
  });
  return begun.sort((a, b) => a.endTime - b.endTime || a.id - b.id).flatMap(({ id }) => CDLimitRankBasic.getData(id) ?? []);
}

/** The one that the mansion's button is about, and its mark: rather one that shows, then one that runs, then the first to end. */
export function chooseSprint(): CDLimitRankBasic | null {
  const { activityMgr } = MyServer.sdPlayer;
  const now = ITimer.getServerTime();
  const isHidden = ({ serverRankType: type }: CDLimitRankBasic): number =>
    Number((activityMgr.getActivityInfo(type)?.showTime ?? 0) <= now);
  const isOver = ({ serverRankType: type }: CDLimitRankBasic): number =>
    Number((activityMgr.getLimitRankActivity(type)?.endTime ?? 0) <= now);
  return listedSprints().sort((a, b) => isHidden(a) - isHidden(b) || isOver(a) - isOver(b))[0] ?? null;
}

/** A figure of such a sprint, for people. */
export const figureText = (type: E_LimitRankType, figure: number): string =>
  type === T.Chapter ? stageText(figure) : StringUtils.getBigNumberShow(figure);

/** What it takes to be on the list: the threshold, or the score of the last place that earns something. */
export function entryText({ id, rankType, onLimit }: CDLimitRankBasic, ranking: readonly RankEntry[]): string {
  if (rankType === T.Chapter) return figureText(rankType, onLimit);
  const places = CELimitRankReward.rewardMap.get(id)?.getKeys().at(-1) ?? 0;
  return figureText(rankType, Math.max(onLimit, 1, ranking[places - 1]?.score ?? 0));
}
