import { E_WeaponRating, E_WeaponType, E_WeaponUnlockType } from '../../src/shared/enums';

type Effect = readonly [text: string, ...param: number[]];

export interface WeaponData {
  readonly id: E_WeaponType;
  readonly name: string;
  /** How far its attacks reach. */
  readonly range: number;
  /** Ms from attack to attack. */
  readonly attackSpeed: number;
  /** Hits of its attacks that the active skill takes: the more it hits at once, the more. */
  readonly mp: number;
  readonly score: E_WeaponRating;
  readonly activeCondition: E_WeaponUnlockType;
  readonly text: string;
  readonly skillName: string;
  /** The weapon's kinds of effects in order: what players read, and the parameters. The second is the active skill. */
  readonly effects: readonly Effect[];
  /** The active skill from the second star on, where that star improves it. */
  readonly improvedSkill?: Effect;
}

/** What the player can fight with. */
export const WEAPONS: readonly WeaponData[] = [
  {
    id: E_WeaponType.PoDao,
    name: '朴刀',
    range: 120,
    attackSpeed: 1000,
    mp: 40,
    score: E_WeaponRating.ARank,
    activeCondition: E_WeaponUnlockType.DiamondBuy,
    text: '武馆祖传，刀口朴实，刀法更朴实。',
    skillName: '刀气纵横',
    effects: [
      ['挥刀斩向面前的敌人', 120, 11000],
      ['8秒内每次挥刀都斩出一道刀气', 8000, 260, 110, 15000],
      ['挥刀伤害提高20%', 2200],
      ['刀气多持续3秒', 3000],
    ],
  },
  {
    id: E_WeaponType.HeiJingQuanBi,
    name: '黑晶拳臂',
    range: 300,
    attackSpeed: 1000,
    mp: 30,
    score: E_WeaponRating.SRank,
    activeCondition: E_WeaponUnlockType.AdUnlock,
    text: '黑晶打造的机械拳臂，一拳下去地动山摇。',
    skillName: '旋风连拳',
    effects: [
      ['发射穿透敌人的拳劲', 60, 90, 16000, 700],
      ['向四周连续轰出8道巨大拳劲', 120, 45, 8, 20000, 800],
      ['拳劲伤害提高20%', 3200],
      ['每有20拳打中，恢复2%生命', 20, 200],
      ['攻击距离提高15%', 1500],
      ['多轰出4道巨大拳劲', 4],
      ['攻击距离再提高15%', 1500],
    ],
    improvedSkill: ['巨大拳劲的伤害提高25%', 120, 45, 8, 25000, 800],
  },
  {
    id: E_WeaponType.PaoPaoQiang,
    name: '泡泡枪',
    range: 140,
    attackSpeed: 1000,
    mp: 20,
    score: E_WeaponRating.SRank,
    activeCondition: E_WeaponUnlockType.CashBuy,
    text: '看着好玩，被泡泡裹住可就不好玩了。',
    skillName: '泡泡派对',
    effects: [
      ['射出会爆开的泡泡', 1, 200, 14000, 500, 30],
      ['向两侧吹出巨大泡泡', 20000, 240, 240, 20000, 2, 180],
      ['暴击率提高5%', 500],
      ['泡泡爆开后留下一滩肥皂水', 2000, 500, 3000],
      ['每击败20名敌人，一位格斗家能量+10', 20, 10],
      ['多吹一轮巨大泡泡', 2, 680],
      ['泡泡爆开后分出3个小泡泡', 3, 120, 5000, 5000],
    ],
  },
  {
    id: E_WeaponType.HeiDongMoDaoShu,
    name: '黑洞魔导书',
    range: 300,
    attackSpeed: 1200,
    mp: 60,
    score: E_WeaponRating.SSRank,
    activeCondition: E_WeaponUnlockType.CashBuy,
    text: '翻到最后一页，什么都会被吸进去。',
    skillName: '黑洞降临',
    effects: [
      ['在附近召唤吸引敌人的小黑洞，不会暴击', 260, 1, 2000, 90, 500, 6500, 120],
      ['召唤两个巨大的黑洞', 320, 2, 180, 3000, 16000],
      ['全体格斗家攻击提高10%', 1000],
      ['黑洞面积扩大20%', 2000],
      ['攻击速度提高15%', 1500],
      ['多召唤一个巨大的黑洞', 1, 500],
      ['倒下后复活一次', 3000, 1, 8000],
    ],
  },
  {
    id: E_WeaponType.BingShuangZhiJian,
    name: '冰霜之剑',
    range: 180,
    // Much longer than its longest spin: the player is seen only between two, and faster attacks shorten that.
    attackSpeed: 2800,
    mp: 24,
    score: E_WeaponRating.SSRank,
    activeCondition: E_WeaponUnlockType.CashBuy,
    text: '三伏天拿着它练剑，最是凉快。',
    skillName: '冰天雪地',
    effects: [
      ['持剑旋转，斩击周围的敌人，不会暴击', 1000, 250, 320, 6000, 250],
      ['化出巨大冰剑持续旋转', 3000, 480, 8500],
      ['攻击提高10%', 1000],
      ['旋转时射出3枚冰锥', 3, 5000, 600],
      ['旋转范围扩大20%', 2000],
      ['巨大冰剑更大，也更持久', 2000, 1000],
      ['冰锥炸开并冻住敌人', 120, 5000, 1000],
    ],
  },
  {
    id: E_WeaponType.MoYinQin,
    name: '魔音琴',
    range: 240,
    attackSpeed: 1000,
    mp: 50,
    score: E_WeaponRating.SSSRank,
    activeCondition: E_WeaponUnlockType.ActivityUnlock,
    text: '一弦伤神，二弦伤身，三弦邻居来敲门。',
    skillName: '余音绕梁',
    effects: [
      ['向四周弹出一圈音符', 8, 6000, 500],
      ['荡开一圈音浪', 600, 900, 40000, 60],
      ['暴击率提高5%', 500],
      ['音符有10%的机会让敌人入睡', 1000, 1500],
      ['敌人多睡30%的时间', 3000],
      ['多荡开一圈音浪', 2],
      ['每弹10次，让附近的敌人全部入睡', 10, 480, 1500],
    ],
  },
];

/** The star that brings an effect. The active skill comes with the weapon; the fists have something else for their second star. */
export const starOf = (weapon: E_WeaponType, effect: number): number => {
  if (effect <= 2) return 1;
  return weapon === E_WeaponType.HeiJingQuanBi ? effect : effect - 1;
};
