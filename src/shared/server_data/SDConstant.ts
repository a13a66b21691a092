/** Constants by name. Each read looks at the table anew; what stands there as 0 or not at all has the value given here. */

import { MathUtils } from '../../api/math/MathUtils';
import { E_Timer } from '../../api/timer/E_Timer';
import { ITimer } from '../../api/timer/ITimer';
import { TimerUtils } from '../../api/timer/TimerUtils';
import { CDConstant, CDGuildConst, CDImConstant, CDMailText, CDMiniWorldConst, CDPvpConstant } from '../../data/excel';
import { E_BIZConfig, E_ConstantParam } from '../enums';

interface Row {
  readonly param: number;
  readonly paramArr: readonly number[];
}

/** The row with its default, a number or a list; a number may have a unit. What is more than that is a function. */
type Member = readonly [row: number, fallback: number | readonly number[], unit?: number] | (() => unknown);
type Value<M> = M extends () => infer V ? V : M extends readonly [number, number, number?] ? number : readonly number[];

function constants<const M extends Readonly<Record<string, Member>>>(
  table: { getData(row: number): Row | null },
  members: M,
): { readonly [K in keyof M]: Value<M[K]> } {
  const set = {};
  for (const [name, member] of Object.entries(members)) {
    const get = (): unknown => {
      if (typeof member === 'function') return member();
      const [id, fallback, unit = 1] = member;
      const row = table.getData(id);
      return typeof fallback === 'number' ? (row?.param || fallback) * unit : (row?.paramArr ?? fallback);
    };
    Object.defineProperty(set, name, { get, enumerable: true });
  }
  return set as never;
}

export const CommonConstant = constants(CDConstant, {
  /** The bingo card has so many rows and columns. */
  BingoRowColumCount: [4501, 5],
  /** Ms. A shorter absence earns nothing of its own. */
  leastTimeAway: [E_ConstantParam.MinOfflineIncomeTime, 5, E_Timer.Minute],
  /** Joins a day. */
  MeetingStarJoinLimit: [E_ConstantParam.MeetingStar, 3],
  /** Days since the player was created, after which the piggy bank is over. */
  piggyBankTotalDays: [4508, 28],
  /** The share of what is spent that goes into the piggy bank. */
  saveInPiggyBankRate: () => (CDConstant.getData(4509)?.param || 1000) / E_BIZConfig.PERCENT_BASE,
  deviceSuitReward: [4502, 100],
  /** Ms until a hero who went down in battle returns. */
  heroRebornTime: [910, 10, 1000],
  /** How many times the HP players and heroes have against other players. */
  versusHpRate: [1201, 10],
  /** The two windows of the online royale, in ms after the beginning of the day. */
  PVPChickenActiveTime(): { startTime: number; endTime: number }[] {
    const hours = CDConstant.getData(4503)?.paramArr ?? [];
    const [start1, end1, start2, end2] = (hours.length === 4 ? hours : [12, 14, 19, 22]).map((hour) => hour * E_Timer.Hour);
    return [
      { startTime: start1, endTime: end1 },
      { startTime: start2, endTime: end2 },
    ];
  },
  /** Points of the lucky wheel for a prize that the player owns. */
  getLuckyWheelFinishReturnRate: [4504, 10],
  /** Yuan that bring a turn of the lucky wheel. */
  LuckyWheelPayAmount: [4505, 30],
  HeroDrawIntegralExchange: [4506, 100],
  /** Gift bag for those who hold all cards. */
  VipFinalRewardId: [4507, 2],
  /** The first period and those that follow: each its beginning, its length and its id. */
  openCycleSchedule() {
    const entries = CDConstant.getData(4101)?.paramArr ?? [];
    return {
      firstStartTime: (entries[0] || 3) * E_Timer.Day,
      firstDuration: (entries[1] || 3) * E_Timer.Day,
      firstId: entries[2] || 201,
      nextStartTime: (entries[3] || 7) * E_Timer.Day,
      nextFirstDuration: (entries[4] || 3) * E_Timer.Day,
      nextFirstId: entries[5] || 301,
    };
  },
});

export const BusinessConstant = constants(CDConstant, {
  /** Levels of a customer from which his further skills work. */
  openSecondSkillLevel: [211, 0],
  openThirdSkillLevel: [212, 0],
  /** Factors on what customers pay in the halls and in the street. */
  venueIncomeRate: [231, 1],
  streetIncomeRate: [232, 1],
  /** Every so many customers one brings a special reward, and in so many portions. */
  specialRewardMin: [241, 30],
  specialRewardMax: [242, 35],
  specialRewardPortions: [243, 5],
  /** Chance that a customer goes on from the mansion to the street, over 10000, and how many shops he means to visit there. */
  gotoStreetRate: [4407, 0],
  streetVisitCount: [4408, 0],
  /** Orders: how often customers have one, over 10000; ms until they leave and until they look angry; shortest and longest ms before. */
  GENERATE_PROJECT_RATE: [4402, 10000],
  PROJECT_MAX_WAIT_TIME: (): number => entry(4401, 0, 15000),
  PROJECT_ANGRY_TIME: (): number => entry(4401, 1, 10000),
  CUSTOMER_DP_STROLL_TIME_MIN: (): number => entry(4406, 0, 1000),
  CUSTOMER_DP_STROLL_TIME_MAX: (): number => entry(4406, 1, 5000),
  /** Heroes in the halls: pace on the way to an order, ms to serve it, and pace at all other times. */
  BASE_PROJECT_MOVE_SPEED: (): number => entry(4403, 0, 88),
  BASE_DISPOSE_SPEED: (): number => entry(4403, 1, 3000),
  BASE_STROLL_MOVE_SPEED: (): number => entry(4403, 2, 50),
});

/** One of a row's list; missing or 0 it has its value here. */
const entry = (row: number, index: number, fallback: number): number => CDConstant.getData(row)?.paramArr[index] || fallback;

export const MiniWorldConstant = constants(CDMiniWorldConst, {
  StreetCircleCountLimit: [101, 3],
  MiniGameDefaultBonus: [801, 100000],
  DeviceIncomeMin: [602, 10],
  RentRate: [603, 5],
  PkWinMin: [311, 5],
  PkLoseMin: [312, 1],
  TreasureHuntMini(): readonly number[] {
    const stored = CDMiniWorldConst.getData(301)?.paramArr;
    return stored?.length === 3 ? stored : [30, 15, 5];
  },
  Level1FirstDiceFixNum: [1001, 4],
  Level2FirstDiceFixNum: [1002, 4],
  addIncomeByPassport: [1101, 1000],
  addDiceNumLimitByPassport: [1102, 10],
  addPassStartRateByPassport: [1103, 5000],
});

export const ImConstant = constants(CDImConstant, {
  ChatLogMax: [101, 100],
  ContentLengthMax: [102, 30],
});

export const MailConstant = {
  get getWelcomeMail() {
    const { title = '', text = '', rewardType = [], rewardId = [], rewardNum = [] } = CDMailText.getData(1) ?? {};
    return { title, content: text, rewardTypeArr: rewardType, rewardIdArr: rewardId, rewardNumArr: rewardNum };
  },
};

export const GuildConstant = constants(CDGuildConst, {
  MaxPushHelpCount: [0, 3],
  CreateGuildCost: [1, 500],
  RecvPacketMaxNum: [2, 30],
  SendPacketMaxNum: [3, 5],
  /** Players who can take from one packet. */
  PacketRecvLimitCount: [4, 10],
  ReJoinTimeLimit: [5, 120, E_Timer.Minute],
  GoodsDuration: [6, 360, E_Timer.Minute],
  /** When the merchant comes today: each read draws one of his hours. */
  GoodsUpdateTime(): number {
    const [hour = 0] = MathUtils.getRandomList(CDGuildConst.getData(6)?.paramArr, 1) ?? [];
    return TimerUtils.getDayZeroTime(ITimer.getServerTime()) + hour * E_Timer.Hour;
  },
  MaxHelperCount: [7, 4],
  GuildApplyLevelArr: [8, [0]],
  NoticeLength: [9, 50],
  CreateGuildLevel: [10, 10],
});

export const PVPConstant = constants(CDPvpConstant, {
  BaseScore: [1, 1000],
  HeroCount: [2, 1000],
  Attr: [3, [500, 100]],
  RefreshPlayerCount: [4, 4],
  RobotCount: (): number | null => CDPvpConstant.getData(5)?.param ?? null,
});
