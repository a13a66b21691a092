// What the player is given.
import { GameReward } from '../../data/struct';
import { sample } from '../../samples';
import { E_HeroConfigId, E_ResId, E_WeaponType } from '../../shared/enums';
import { WndConfirmTip } from './WndConfirmTip';
import { WndGetHeroReward } from './WndGetHeroReward';
import { WndGetReward } from './WndGetReward';
import { WndGetRewardAd } from './WndGetRewardAd';

const { Diamond, Coin, Book, EnergyShards, DrawCoupon, Chest3, Dice, Energy, OneHourCoins, MeteoricIron } = E_ResId;
const { SunWuKong, CaoCao, FanGao, ZhuGeLiang, DiaoChan, LiBai, GuanYu, LvBu, DaJi, HuaMuLan } = E_HeroConfigId;

const FEW = { res: { [Diamond]: 100, [Coin]: 25_000, [Book]: 300 } };
/**
 * Holds 22 different rewards, 18 of them resources, to fill the window well beyond `FEW`. The keys
 * are numeric ids, and JavaScript walks such keys in ascending order, so moving lines around in
 * `res` does not change the order in which they are read.
 */
const MANY = {
  res: {
    [Diamond]: 100,
    [Coin]: 250_000,
    [Book]: 300,
    [EnergyShards]: 20,
    [DrawCoupon]: 5,
    [Chest3]: 2,
    [Dice]: 3,
    [Energy]: 10,
    [OneHourCoins]: 2,
    [MeteoricIron]: 12,
    [SunWuKong + 10_000]: 20,
    [LiBai + 10_000]: 10,
    [DaJi + 10_000]: 5,
    [E_ResId.Vitality]: 30,
    [E_ResId.ArenaCoin]: 200,
    [E_ResId.FormationBook]: 60,
    [E_ResId.BreakthroughKey]: 1,
    [E_ResId.StarSoul]: 8,
  },
  hero: { [ZhuGeLiang]: 6 },
  weapon: { [E_WeaponType.MoYinQin]: 1 },
  avatarFrame: { 3: 1 },
  title: { 3: 1 },
};

sample('reward/few', () => WndGetReward.open(GameReward.create(FEW)));
sample('reward/many', () => WndGetReward.open(GameReward.create(MANY)));
sample('reward/before taking', () => WndConfirmTip.open('收取顾客小费', '顾客们留下了这些心意：', GameReward.create(FEW)));
sample('reward/achievement', () => WndGetRewardAd.open(101));
sample('reward/hero', () => WndGetHeroReward.open([ZhuGeLiang], [6]));
sample('reward/hero card', () => {
  // `open` returns the window, and the card is turned by setting the flag on it afterwards; the
  // sample above leaves the flag alone.
  WndGetHeroReward.open([ZhuGeLiang], [6]).isRevealed = true;
});
sample('reward/ten heroes', () => {
  const heroes = [SunWuKong, CaoCao, FanGao, ZhuGeLiang, DiaoChan, LiBai, GuanYu, LvBu, DaJi, HuaMuLan];
  // The two lists belong together by index, so they must have the same length. `i % 4` is 0 at 0,
  // 4 and 8, which gives 6 to SunWuKong, DiaoChan and DaJi and 5 to the other seven.
  const wnd = WndGetHeroReward.open(
    heroes,
    heroes.map((_, i) => (i % 4 ? 5 : 6)),
  );
  wnd.isRevealed = true;
});
