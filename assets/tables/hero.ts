import {
  CDAgentLevel,
  CDAgentRecord,
  CDChiefPower,
  CDHeroAdvance,
  CDHeroBase,
  CDHeroJob,
  CDHeroLevelup,
  CDHeroProType,
  CDHeroRoster,
  CDHeroRosterPoint,
  CDHeroSkill,
  CDLableId,
  CDPlayerProperty,
} from '../../src/data/excel';
import { E_HeroAttrType, E_HeroConfigId, E_HeroRating, E_PlayerPropertyId, E_ResId } from '../../src/shared/enums';
import { gapless, rows } from '../../tools/tables/rows';
import { HEROES, jobOf } from './heroes';

const attr = E_HeroAttrType;
const MELEE = ['挥棍', '挥枪', '持枪', '挥剑', '挥刀', '打拳'];
const ATTACK_TYPES = [...MELEE, '投掷', '射击', '发射', '吟唱'];
const LABELS = ['热血', '社恐', '吃货', '夜猫子', '完美主义', '话痨', '路痴', '爱干净', '戏精', '佛系', '好胜', '文艺'];
const labelsOf = (hero: number): number[] => [hero % 12, (hero * 5 + 3) % 12].map((label) => label + 1);

/** Heroes come with five stars, the rarest with six, and can have ten. */
const FIRST_STAR = 5;
const LAST_STAR = 10;
const SMALL_STARS = 5;
/** What each star, the first included, adds to the income of the place where a hero is stationed; over 10000. */
const ACCREDIT_PER_STAR = 500;

/** For the roster: what a hero brings, and then each of his stars. */
const HERO_POINTS = 10;
const STAR_POINTS = 20;
/** What each next chest of the roster asks for; all heroes with all their stars open the last one. */
const ROSTER_CHESTS: number[] = [];
for (let left = HEROES.length * (HERO_POINTS + (LAST_STAR - FIRST_STAR) * STAR_POINTS), next = 60; left >= next; next += 20) {
  ROSTER_CHESTS.push(next);
  left -= next;
}

const startStar = (score: E_HeroRating): number => (score === E_HeroRating.SSSRank ? FIRST_STAR + 1 : FIRST_STAR);

const steps = HEROES.flatMap(({ id: heroId, name, score }) =>
  gapless((LAST_STAR - FIRST_STAR) * SMALL_STARS + 1, (step) => {
    const star = FIRST_STAR + Math.floor((step - 1) / SMALL_STARS);
    const minStar = (step - 1) % SMALL_STARS;
    const rank = star - FIRST_STAR + 1;
    const takesOthers = minStar === 0 && star > 6;
    // The rarest begin a star higher, and are strong enough without what the one before brings to others.
    const gain = star < startStar(score) ? 0 : score;
    return {
      id: (heroId - 1000) * 100 + step,
      heroId,
      name,
      star,
      minStar,
      expendMyself: step === 1 || takesOthers ? 0 : rank * 10,
      expendCamp: takesOthers && star <= 8 ? rank * 20 : 0,
      expendCommon: minStar === 0 && star > 6 ? rank * 5 : 0,
      expendAll: takesOthers && star > 8 ? rank * 20 : 0,
      propertyType: minStar === 0 ? [attr.Hp, attr.Attack, attr.AttackRate, attr.Accredit] : [attr.Hp, attr.Attack],
      propertyNum: minStar === 0 ? [rank * gain * 200, rank * gain * 20, 500, ACCREDIT_PER_STAR] : [rank * gain * 50, rank * gain * 5],
    };
  }),
);

/**
 * From the second on, each thirtieth step asks for meteoric iron, too. Beyond level 90 the price in books rises faster: by then heroes
 * earn some in every hall. Behind the main line's last quest all halls are built, and nothing else takes what they earn: there prices
 * follow the income, which is some thousand coins for each book.
 */
function levelCost(level: number) {
  const breaks = level % 30 === 1 && level > 1;
  const books = Math.round(level * level * Math.max(5, level / 18, 1.5 * (level - 130)));
  const coins = Math.round(Math.max(level * 100, 1000 * books * Math.min(1, level / 140) ** 12));
  return {
    item: [E_ResId.Book, E_ResId.Coin, ...(breaks ? [E_ResId.MeteoricIron] : [])],
    itemNum: level === 1 ? [0, 0] : [books, coins, ...(breaks ? [Math.ceil(level / 3)] : [])],
  };
}

/** A rate is shown in per cent. */
const attribute = (id: E_HeroAttrType, proType: string, rate = false, fightCoeff = 0) => ({
  id,
  proType,
  numType: rate ? 2 : 1,
  fightCoeff,
});

export default [
  rows(
    CDHeroBase,
    HEROES.map(({ id, name, camp, score, attackType }) => {
      const melee = MELEE.includes(attackType);
      return {
        id,
        name,
        camp,
        score,
        attackType,
        startLevel: startStar(score),
        desc: `${name}，武馆的常驻格斗家。`,
        attackDistance: melee ? 90 : 280,
        followDistance: melee ? 280 : 320,
        moveSpeed: 280,
        attackSpeed: melee ? 1200 : 1400,
        // Blows strike everybody in front; shots make up for it.
        hitBulletNum: melee ? 1 : 2,
        mp: melee ? 50 : 100,
        crit: 500,
        critAtt: 15000,
        attackBase: 10 + score * 5,
        attackGrowing: 1 + score,
        hpBase: 200 + score * 100,
        hpGrowing: 20 + score * 10,
        agentLabel: labelsOf(id),
        attSpeedAuto: 2000,
        playerProType: [E_PlayerPropertyId.Attack],
        playerProNum: [score * 5],
        playerProGrowing: [1],
        roleHpAddition: score * 50,
        roleHpGrowing: 5,
        roleAttackAddition: score,
        roleAttackGrowing: 1,
        roleInjuryFreeAddition: score * 10,
        roleInjuryFreeGrowing: 1,
        moveSpeed2: 10000,
        disposeSpeed: 10000,
      };
    }),
    {
      known: E_HeroConfigId,
      refers: { agentLabel: CDLableId, playerProType: CDPlayerProperty },
      owns: [[CDHeroSkill, { id: 'heroId' }]],
      parallel: [['playerProType', 'playerProNum', 'playerProGrowing']],
      check(row) {
        if (!ATTACK_TYPES.includes(row.attackType)) return `${row.attackType} is no kind of attack`;
        // Arcs are made of boxes; a hero that attacks without a pause or never comes near is none.
        if (row.attackDistance < 60 || row.followDistance <= row.attackDistance) return 'the distances are too short';
        return (!row.attackSpeed || !row.mp || !row.hitBulletNum) && 'attackSpeed, mp and hitBulletNum must be above 0';
      },
    },
  ),
  rows(CDHeroAdvance, steps, {
    refers: { heroId: CDHeroBase, propertyType: CDHeroProType },
    parallel: [['propertyType', 'propertyNum']],
    check({ id, heroId, star, minStar, expendMyself, expendCamp, expendAll }, all) {
      // The same pieces count for all three kinds, which are looked at one by one.
      if ([expendMyself, expendCamp, expendAll].filter((cost) => cost > 0).length > 1) return 'only one of these kinds of pieces can pay';
      return (
        all.some((one) => one.heroId === heroId && one.id < id && one.star * 100 + one.minStar >= star * 100 + minStar) &&
        'the steps of a hero must follow each other'
      );
    },
  }),
  rows(
    CDHeroJob,
    HEROES.map((hero) => ({ id: hero.id, name: hero.name, job: jobOf(hero) })),
    { refers: { id: CDHeroBase } },
  ),
  rows(
    CDHeroLevelup,
    gapless(200, (level) => ({
      level,
      ...levelCost(level),
      addAttr: [attr.Manage],
      addNum: [10 + level],
      needPlayerLevel: Math.ceil(level / 5),
      moveSpeedVenue: 20,
      disposeSpeedVenue: 20,
    })),
    { gapless: ['level'], rewards: [[null, 'item', 'itemNum']], refers: { addAttr: CDHeroProType }, parallel: [['addAttr', 'addNum']] },
  ),
  rows(
    CDHeroProType,
    [
      attribute(attr.Sensibility, '感性'),
      attribute(attr.Wise, '睿智'),
      attribute(attr.Power, '力量'),
      attribute(attr.Enthusiasm, '热情'),
      attribute(attr.Affinity, '亲和'),
      attribute(attr.ServiceMoveSpeed, '服务移速'),
      attribute(attr.ServiceSpeed, '服务速度'),
      attribute(attr.Hp, '生命', false, 1),
      attribute(attr.Attack, '攻击', false, 10),
      attribute(attr.CritDamage, '暴击值'),
      attribute(attr.MoveSpeed, '移动速度'),
      attribute(attr.DamageReductionValue, '减伤值'),
      attribute(attr.HpRate, '生命加成', true),
      attribute(attr.AttackRate, '攻击加成', true),
      attribute(attr.CritRate, '暴击率', true),
      attribute(attr.CritDamageRate, '暴击伤害', true),
      attribute(attr.AttackSpeed, '攻击速度', true),
      attribute(attr.DamageReductionRate, '减伤率', true),
      attribute(attr.Manage, '经营'),
      attribute(attr.Accredit, '派驻加成', true),
    ],
    { needs: [attr.Hp, attr.Attack] },
  ),
  rows(
    CDHeroRoster,
    gapless(ROSTER_CHESTS.length, (rosterLeave) => ({
      rosterLeave,
      leavePoint: ROSTER_CHESTS[rosterLeave - 1],
      leaveAward: [E_ResId.Diamond, E_ResId.DrawCoupon],
      awardNum: [50 + rosterLeave * 10, 1],
    })),
    { gapless: ['rosterLeave'], rewards: [[null, 'leaveAward', 'awardNum']] },
  ),
  rows(
    CDHeroRosterPoint,
    gapless(LAST_STAR, (heroStar) => ({ heroStar, starPoint: heroStar > FIRST_STAR ? STAR_POINTS : HERO_POINTS })),
    { gapless: ['heroStar'], needs: [1, 2, 3, 4, 5] },
  ),
  rows(
    CDChiefPower,
    gapless(60, (leavel) => ({
      leavel,
      expendId: [E_ResId.FormationBook, E_ResId.Coin],
      consumeNum: [leavel * leavel * 10, leavel * 1000],
      shareLeavelMax: leavel * 5,
      att: leavel * 20,
      blood: leavel * 200,
      crit: leavel * 10,
      critDamage: leavel * 25,
    })),
    {
      gapless: ['leavel'],
      rewards: [[null, 'expendId', 'consumeNum']],
      places: { expendId: 2 },
      parallel: [['propertyType', 'propertyNum']],
    },
  ),
  rows(
    CDAgentRecord,
    HEROES.map(({ id: heroId, name: heroName, petPhrase }) => ({ heroId, heroName, petPhrase, label: labelsOf(heroId) })),
    { refers: { heroId: CDHeroBase, label: CDLableId } },
  ),
  rows(
    CDAgentLevel,
    gapless(20, (agentLevel) => ({ agentLevel, agentExp: (agentLevel - 1) * 100 })),
    { gapless: ['agentLevel'] },
  ),
  rows(
    CDLableId,
    LABELS.map((label, i) => ({ id: i + 1, label })),
  ),
];
