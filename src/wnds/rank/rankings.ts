// The server's rankings: what each is about, and how its scores are written.
import { StringUtils } from '../../api/utils/StringUtils';
import { E_PlayerPropertyId, E_ResId, E_ServerActivityType } from '../../shared/enums';
import { stageText } from '../kit/ranks';
import { GameIconUtils } from '../utils/GameIconUtils';

const { MaxPower, TotalPower, CoinEarnSpeed, BookEarnSpeed, BatteryEarnSpeed, Chapter, Popularity, Prosperous } = E_ServerActivityType;
const FIGHT = 'images/common/embellish/icon_zongzhanli';
const big = StringUtils.getBigNumberShow;
/**
 * Written as a rate per minute.
 */
const perMinute = (score: number): string => `${big(score)}/分`;

/**
 * WndRankMain uses these objects as map keys and compares them by identity, so pass them on as
 * they are.
 */
export interface Ranking {
  readonly kind: E_ServerActivityType;
  /** On its tab below that of its group. */
  readonly tab: string;
  /**
   * A function, so the picture is looked up when a row is drawn and not while this module loads.
   */
  readonly icon: () => string;
  /**
   * Also writes the needed scores in the reward steps.
   */
  readonly text: (score: number) => string;
}

interface Group {
  /** Over the column of scores. */
  readonly title: string;
  /**
   * Must not be empty: the first one names the group's button and is what its tab opens.
   */
  readonly rankings: readonly Ranking[];
}

/**
 * The earning speeds differ in kind, tab and resource; the wording per minute is common to them.
 */
const speed = (kind: E_ServerActivityType, tab: string, resId: E_ResId): Ranking => ({
  kind,
  tab,
  text: perMinute,
  icon: () => GameIconUtils.getEarnSpeedIcon(resId),
});

/**
 * The order here is the order of the lower tabs, and the first ranking of the first group is where
 * the window starts.
 */
export const groups: readonly Group[] = [
  {
    title: '战力',
    rankings: [
      { kind: MaxPower, tab: '最高7人战力', icon: () => FIGHT, text: big },
      { kind: TotalPower, tab: '全员总战力', icon: () => FIGHT, text: big },
    ],
  },
  {
    title: '赚速',
    rankings: [
      speed(CoinEarnSpeed, '金 币', E_ResId.Coin),
      speed(BookEarnSpeed, '格斗书', E_ResId.Book),
      speed(BatteryEarnSpeed, '电 池', E_ResId.EnergyShards),
    ],
  },
  { title: '关卡进度', rankings: [{ kind: Chapter, tab: '', icon: () => 'images/common/embellish/icon_guanqia', text: stageText }] },
  {
    title: '人气值',
    rankings: [
      { kind: Popularity, tab: '人气值', icon: () => GameIconUtils.getPlayerAttrUrl(E_PlayerPropertyId.Popularity), text: big },
      { kind: Prosperous, tab: '繁荣度', icon: () => 'images/common/embellish/icon_fanrong', text: big },
    ],
  },
];
/**
 * The same objects in one row, 2 + 3 + 1 + 2 = 8 of them, in the order of the groups.
 */
export const rankings: readonly Ranking[] = groups.flatMap((group) => group.rankings);
