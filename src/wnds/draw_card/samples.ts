/*
 * Registers named sample screens for the draw, party and turntable windows, each name paired with
 * a function that opens one window. Most of these functions are wrapped: withPools fills the
 * shared player data with open pools and currencies before opening, and party does that too, then
 * adds running activities and prepared server answers. The result samples go through reveal, which
 * opens the result window on one of three fixed rewards. Data has to be in place before the window
 * opens, so the wrappers seed first and call the opener last.
 */
import { E_Timer } from '../../api/timer/E_Timer';
import { ITimer } from '../../api/timer/ITimer';
import { MyServer } from '../../data/MyServer';
import { Activity, LuckDrawInfo } from '../../data/struct';
import { sample } from '../../samples';
import { sampleRanks } from '../../samples/ranks';
import { answerWith } from '../../samples/server';
import { E_CardPoolType, E_HeroConfigId, E_LuckDrawCount, E_ResId, E_ServerActivityType, E_WeaponType } from '../../shared/enums';
import type { DrawResult } from './DrawCardBase';
import { WndBuyDrawCoupon } from './WndBuyDrawCoupon';
import { WndDrawCardMain } from './WndDrawCardMain';
import { WndDrawCardResult } from './WndDrawCardResult';
import { WndDrawPartyGift } from './WndDrawPartyGift';
import { WndDrawPartyMain } from './WndDrawPartyMain';
import { WndDrawPartyRank } from './WndDrawPartyRank';
import { WndDrawPartyReward } from './WndDrawPartyReward';
import { WndDrawPartyRewardInfo } from './WndDrawPartyRewardInfo';
import { WndDrawPartyTask } from './WndDrawPartyTask';
import { WndDrawPointStore } from './WndDrawPointStore';
import { WndDrawSubSelect } from './WndDrawSubSelect';
import { WndDrawSubSelectInfo } from './WndDrawSubSelectInfo';
import { WndFeastHeroPost } from './WndFeastHeroPost';
import { WndFeastWeaponPost } from './WndFeastWeaponPost';
import { WndLuckyTurntable } from './WndLuckyTurntable';
import { WndLuckyTurntableLog } from './WndLuckyTurntableLog';
import { WndLuckyTurntableRewardInfo } from './WndLuckyTurntableRewardInfo';
import { WndWeaponPreviewMain } from './WndWeaponPreviewMain';

const P = E_CardPoolType;
/**
 * Pairs of pool type and pool id that openPools walks through. The const assertion keeps each
 * entry a fixed pair, so destructuring in the loop gives a type and an id with their own types.
 */
const POOLS = [
  [P.Normal, 101],
  [P.Special, 201],
  [P.Special2, 202],
  [P.NormalWeapon, 501],
  [P.FeastHero, 401],
  [P.FeastWeapon, 451],
  [P.HeroEquip, 601],
  [P.LuckyWheel, 1001],
] as const;

/** All pools are open, and the player has drawn from them. */
export function openPools(): void {
  // Writes go straight into the shared player, so running a second sample puts the same pools and
  // amounts again.
  const { luckDrawMgr, res } = MyServer.sdPlayer;
  const now = ITimer.getServerTime();
  for (const [cardPoolType, cardPoolId] of POOLS) {
    // Every pool gets the same counts, spread into its record below; only the type and the id
    // differ from pool to pool.
    const counts = { drawCardCount: 12, bigDrawCardCount: 47, totalDrawCount: 47 };
    // Counted from server time at the moment the sample runs, so the pool has 6 days and 3 hours
    // left whenever it is opened.
    const endTime = now + 6 * E_Timer.Day + 3 * E_Timer.Hour;
    // A start just before now makes the pool already begun, even for a check that wants the start
    // to be strictly in the past.
    luckDrawMgr.putLuckDrawInfo(cardPoolType, LuckDrawInfo.create({ cardPoolType, cardPoolId, ...counts, startTime: now - 1, endTime }));
  }
  luckDrawMgr.heroDrawIntegral = 64;
  for (const id of [E_ResId.DrawCoupon, E_ResId.DrawCouponSenior, E_ResId.FeastHeroCoupon, E_ResId.LuckyWheelCoupon]) res.put(id, 13);
  for (const id of [E_ResId.NormalHeroLuckDrawPoint, E_ResId.LimitHeroLuckDrawPoint, E_ResId.FeastDrawPoint, E_ResId.LuckyWheelPoint])
    res.put(id, 47);
}
/**
 * Returns a function instead of opening at once: nothing is seeded while samples are being
 * registered, only when one is run. The pools go in before the window opens, and what the opener
 * returns is passed on.
 */
const withPools = (open: () => unknown) => (): unknown => {
  openPools();
  return open();
};

sample(
  'draw/heroes',
  withPools(() => WndDrawCardMain.open()),
);
sample(
  'draw/limited',
  withPools(() => WndDrawCardMain.open(P.Special)),
);
sample(
  'draw/weapons',
  withPools(() => WndDrawCardMain.open(P.NormalWeapon)),
);
sample(
  'draw/buy coupons',
  withPools(() => WndBuyDrawCoupon.open(P.NormalWeapon, E_LuckDrawCount.TenDraw)),
);
sample(
  'draw/odds',
  withPools(() => WndDrawPartyRewardInfo.open(P.Special)),
);
sample(
  'draw/odds of a party',
  withPools(() => WndDrawPartyRewardInfo.open(P.FeastHero)),
);
sample(
  'draw/points',
  withPools(() => WndDrawPointStore.open(P.Normal)),
);
sample(
  'draw/choice',
  withPools(() => WndDrawSubSelect.open()),
);
sample(
  'draw/camp',
  withPools(() => WndDrawSubSelectInfo.open(2)),
);
// Opened directly, with no pools or currencies seeded, unlike the other samples here.
sample('draw/weapon preview', () => WndWeaponPreviewMain.open());

const H = E_HeroConfigId;
/**
 * Arrays inside one block run in parallel: index 0 of idArr goes with index 0 of starArr or
 * numArr, so LiBai comes with 5 stars. In res, SunWuKong + 10_000 with 50 is repeated by heroIdArr
 * and heroPieceNumArr, which name the same hero and the same 50. Keep both in step when changing
 * one.
 */
const ten: DrawResult = {
  reward: {
    hero: { idArr: [H.LiBai, H.HuaMuLan], starArr: [5, 5] },
    customer: { idArr: [1001, 1003], numArr: [2, 2] },
    res: {
      idArr: [H.SunWuKong + 10_000, H.WuSong + 10_000, H.LiuBei + 10_000, E_ResId.Coin],
      numArr: [50, 5, 5, 2000],
      heroIdArr: [H.SunWuKong],
      heroStarArr: [5],
      heroPieceNumArr: [50],
    },
  },
};
const weapon: DrawResult = { reward: { weapon: { idArr: [E_WeaponType.MoYinQin] } } };
/**
 * A result with neither hero nor weapon, only 5 of one resource.
 */
const items: DrawResult = { reward: { res: { idArr: [H.WuSong + 10_000], numArr: [5] } } };
/**
 * The weapon flag is worked out from the pool, so a caller can't pass a pair that disagrees. skip
 * is true unless a sample says otherwise. The window is returned so that a caller can still change
 * it after opening.
 */
const reveal = (result: DrawResult, size: E_LuckDrawCount, pool: E_CardPoolType, skip = true): WndDrawCardResult =>
  WndDrawCardResult.open(result, size, null, pool === P.NormalWeapon, pool, skip);

/**
 * Builds the opener for a party or turntable sample. The pool is handed to the callback and
 * nothing else here depends on it, which is why samples that open a fixed window ignore it. rank
 * is the player's own place in the prepared ranking, 12 unless given.
 */
const party =
  (open: (pool: E_CardPoolType) => unknown, pool = P.FeastHero, rank = 12) =>
  (): unknown => {
    openPools();
    // Spread together with the wheel's activity below, so both feasts and the wheel are running
    // whichever window is shown.
    const activities = { [P.FeastHero]: E_ServerActivityType.FeastHeroCardPool, [P.FeastWeapon]: E_ServerActivityType.FeastWeaponCardPool };
    const now = ITimer.getServerTime();
    for (const type of [...Object.values(activities), E_ServerActivityType.LuckyWheel])
      MyServer.sdPlayer.activityMgr.putActivityInfo(
        type,
        Activity.create({ type, startTime: now - 1, endTime: now + 6.2 * E_Timer.Day, value1: 18 }),
      );
    // The ranking has eight scores in falling order; the player's own entry is made from rank and
    // 47.
    const ranks = sampleRanks([230, 150, 120, 96, 81, 72, 64, 59], rank, 47);
    const prizes = [E_ResId.Diamond, E_ResId.Coin];
    // One log row for each ranked player, with the prize alternating by index: row 0 gets 300
    // Diamond, row 1 gets 20000 Coin, row 2 Diamond again. A player without a nickname gives an
    // empty one.
    const logList = ranks.rankList.map(({ player }, i) => ({
      nickname: player.nickname ?? '',
      rewardType: 1,
      rewardId: prizes[i % 2],
      rewardNum: i % 2 ? 20_000 : 300,
    }));
    // Has to come before open, because windows opened through reqToOpen or checkToOpen may ask the
    // server first and need their answer ready.
    answerWith({ 'rank/GetRankList': ranks, 'luck_draw/GetLuckDrawLog': { logList } });
    return open(pool);
  };
sample(
  'party/heroes',
  party(() => WndDrawPartyMain.open(P.FeastHero)),
);
sample(
  'party/weapons',
  party(() => WndDrawPartyMain.open(P.FeastWeapon)),
);
sample(
  'party/ranking',
  party((pool) => WndDrawPartyRank.reqToOpen(pool)),
);
// Rank 0 stands for a player who has no place in the list; the pool is spelled out only to reach
// the third argument.
sample(
  'party/not ranked',
  party((pool) => WndDrawPartyRank.reqToOpen(pool), P.FeastHero, 0),
);
sample(
  'party/rank rewards',
  party((pool) => WndDrawPartyReward.reqToOpen(pool)),
);
sample(
  'party/tasks',
  party((pool) => WndDrawPartyTask.open(pool)),
);
sample(
  'party/gifts',
  party((pool) => WndDrawPartyGift.open(pool)),
);
sample(
  'party/hero poster',
  party(() => WndFeastHeroPost.open()),
);
sample(
  'party/weapon poster',
  party(() => WndFeastWeaponPost.open()),
);
sample(
  'turntable/wheel',
  party(() => WndLuckyTurntable.open()),
);
sample(
  'turntable/log',
  party(() => WndLuckyTurntableLog.checkToOpen()),
);
sample(
  'turntable/odds',
  party(() => WndLuckyTurntableRewardInfo.open()),
);

// The one sample that passes false for skip; the other result samples keep the default.
sample(
  'draw/opening',
  withPools(() => reveal(ten, E_LuckDrawCount.TenDraw, P.Normal, false)),
);
sample(
  'draw/new hero',
  withPools(() => reveal(ten, E_LuckDrawCount.TenDraw, P.Normal)),
);
sample(
  'draw/new weapon',
  withPools(() => reveal(weapon, E_LuckDrawCount.OneDraw, P.NormalWeapon)),
);
sample(
  'draw/one result',
  withPools(() => reveal(items, E_LuckDrawCount.OneDraw, P.Normal)),
);
// Same reward as the samples above, but isRevealed is set on the window that reveal returns, right
// after it opens.
sample(
  'draw/ten results',
  withPools(() => {
    reveal(ten, E_LuckDrawCount.TenDraw, P.Normal).isRevealed = true;
  }),
);
