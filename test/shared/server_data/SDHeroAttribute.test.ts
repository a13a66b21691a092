/*
 * Pins how SDHero derives a hero's attributes, power, star bonuses, skills, star pieces and roster
 * data. Most expectations are written as sums over the fixture's level, stars, equipment and
 * privileges, so a failing number can be traced to its part. The tests share the variable player,
 * which is made anew before each of them, and then change that player to reach a case. Some also
 * change rows of the configuration tables in place, and there the order of changing and reading
 * decides what a call sees.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { assign } from '../../../src/api/utils/assign';
import { CDHeroAdvance, CDHeroSkill } from '../../../src/data/excel';
import { Hero, type Player } from '../../../src/data/struct';
import { E_BIZBlockAttribute, E_HeroAttrType, E_HeroCamp, E_HeroConfigId, E_ResId } from '../../../src/shared/enums';
import { CEHeroAdvance } from '../../../src/shared/excel_extend/hero';
import { SDHero } from '../../../src/shared/server_data/SDHero';
import { fixturePlayer } from '../../support/player';

const hero = E_HeroConfigId;
const attr = E_HeroAttrType;

let player: Player;
/**
 * Reads player when called, not when defined, so it follows the fresh one of each test. Without
 * further arguments it asks for SunWuKong as he stands, neither at his best nor with his special
 * skill.
 */
const attrOf = (attribute: E_HeroAttrType, id: number = hero.SunWuKong, asMax = false, withSkill = false) =>
  SDHero.getHeroAttrNum(player, id, attribute, asMax, withSkill);

beforeEach(() => {
  player = fixturePlayer();
});

test('attributes follow from level, stars, equipment and privileges', () => {
  // Level 20, star 6 with 2 small stars: 3000 health, 300 attack and a rate of 10% by the stars.
  expect(attrOf(attr.Hp)).toBe(500 + 20 * 50 + 3000);
  // Rates are stored in ten-thousandths, so 1000 is 10%: (25 + 80 + 300) * 1.1 = 445.5. The flat
  // parts are summed before the rate is applied.
  expect(attrOf(attr.Attack)).toBe((25 + 20 * 4 + 300) * (1 + 1000 / 10000));
  // These three come back ready for use: a chance of 0.05, a damage factor of 1.5 and an attack
  // interval of 1200, where a smaller number means a faster hero.
  expect([attr.CritRate, attr.CritDamageRate, attr.AttackSpeed].map((one) => attrOf(one))).toEqual([0.05, 1.5, 1200]);
  // Asked for directly, a rate comes back unscaled: this 1000 is the same 10% that the attack
  // above has already taken in.
  expect([attr.Manage, attr.Accredit, attr.HpRate, attr.AttackRate].map((one) => attrOf(one))).toEqual([410, 1000, 0, 1000]);
  // The job skill adds 10 to the second of them.
  expect([attr.Sensibility, attr.Wise].map((one) => attrOf(one))).toEqual([15, 15 + 10]);
  expect(SDHero.getJobSkillAddAttribute(player, hero.SunWuKong, E_BIZBlockAttribute.Wise)).toBe(10);

  // The number serves both as the slot and as the id of the piece, so piece 1 goes into slot 1,
  // and so on up to 4.
  for (const part of [1, 2, 3, 4]) player.heroMgr.getHero(hero.SunWuKong)?.putEquip(part, part);
  player.vipMgr.vipLevel = 7;
  // The four pieces bring 360 attack and a second rate of 1000, VIP level 7 brings 70. The two
  // rates are added and not multiplied: 835 * 1.2, about 1002. toBe compares doubles exactly, so
  // the order of the additions in the expected value matters.
  expect(attrOf(attr.Attack)).toBe((25 + 20 * 4 + 300 + 360 + 70) * (1 + 1000 / 10000 + 1000 / 10000));
  // A flat value v becomes the share v / (10000 + v), which stays below 1 however large v grows:
  // 103.5 / 10103.5 is about 0.0102.
  expect(attrOf(attr.DamageReductionRate)).toBe((90 * 1.15) / (10000 + 90 * 1.15));
});

test('power weighs attack and health; a hero whom the player has not is worth nothing, except at his best', () => {
  // Attack counts tenfold and health once: 445.5 * 10 + 4500 = 8955. Critical hits then add chance
  // times damage, 0.05 * 1.5 = 7.5%, which makes about 9626.6.
  const power = (405 * 1.1 * 10 + 4500) * (1 + 0.05 * 1.5);
  expect(SDHero.calculateHeroPower(player, hero.SunWuKong)).toBe(power);
  // A real hero who is not owned and an id that no hero has both end at 0 instead of throwing.
  expect([attrOf(attr.Hp, hero.LvBu), attrOf(attr.Hp, -1), SDHero.calculateHeroPower(player, hero.LvBu)]).toEqual([0, 0, 0]);

  // At his best means level 200 and star 10 with step 0, whatever the player has reached;
  // ownership is not asked for either, as the power of LvBu below shows.
  const stars = SDHero.getHeroStarAttrNum(player, hero.SunWuKong, attr.Hp, 10, 0);
  expect(attrOf(attr.Hp, hero.SunWuKong, true)).toBe(500 + 200 * 50 + stars);
  expect(SDHero.calculateHeroPower(player, hero.LvBu, true)).toBeGreaterThan(power);

  // Reductions are plain sums: at 1 and beyond they would make the power endless or negative.
  const steps = CEHeroAdvance.heroAdvance.get(hero.FanGao)?.get(5);
  // The two lists run in parallel: health gets 0 and the reduction 12000, which is 1.2 and so past
  // the whole. A plain division by 1 minus the reduction would turn negative here, hence the
  // bounds on both sides below.
  steps?.put(0, assign(new CDHeroAdvance(), { propertyType: [attr.Hp, attr.DamageReductionRate], propertyNum: [0, 12000] }));
  expect(SDHero.calculateHeroPower(player, hero.FanGao)).toBeGreaterThan(power);
  expect(SDHero.calculateHeroPower(player, hero.FanGao)).toBeLessThan(Number.POSITIVE_INFINITY);
});

test('the stars before a star count whole, however many steps they have', () => {
  const ofHp = (star: number, step: number) => SDHero.getHeroStarAttrNum(player, hero.SunWuKong, attr.Hp, star, step);
  // Star 5 opens with 600 and gains 150 with each of its first two steps. At star 6 the whole of
  // star 5, 1200, is counted beside the 1200 that star 6 opens with. Star 4 gives no health, even
  // at step 9.
  expect([ofHp(4, 9), ofHp(5, 0), ofHp(5, 2), ofHp(6, 0)]).toEqual([0, 600, 900, 2400]);
  const late = assign(new CDHeroAdvance(), { propertyType: [attr.Hp], propertyNum: [7] });
  // Adds a step far behind the others. Step 11 must still read 1200, step 12 adds the 7, and star
  // 6 must carry it as well, so a loop that stops at a fixed number of steps would fail on 2407.
  CEHeroAdvance.heroAdvance.get(hero.SunWuKong)?.get(5)?.put(12, late);
  expect([ofHp(5, 11), ofHp(5, 12), ofHp(6, 0)]).toEqual([1200, 1207, 2407]);
});

/**
 * Turns the value read before the skill into the one expected after it.
 */
type Change = (value: number) => number;
const same: Change = (value) => value;
const plus =
  (by: number): Change =>
  (value) =>
    value + by;

// Flat values such as CritDamage count at all times and show up in the matching rate: 10000 /
// (10000 + 10000) = 0.5. The other attributes count only when the skill is asked for. Attack speed
// divides the interval, so +100% halves it, and a health rate of 10000 doubles the health.
test.each<[raised: E_HeroAttrType, by: number, read: E_HeroAttrType, always: Change, inBattle: Change]>([
  [attr.CritDamage, 10000, attr.CritRate, plus(0.5), plus(0.5)],
  [attr.CritRate, 1000, attr.CritRate, same, plus(0.1)],
  [attr.DamageReductionValue, 10000, attr.DamageReductionRate, plus(0.5), plus(0.5)],
  [attr.DamageReductionRate, 500, attr.DamageReductionRate, same, plus(0.05)],
  [attr.CritDamageRate, 5000, attr.CritDamageRate, same, plus(0.5)],
  [attr.AttackSpeed, 10000, attr.AttackSpeed, same, (interval) => interval / 2],
  [attr.Hp, 100, attr.Hp, same, plus(100)],
  [attr.HpRate, 10000, attr.Hp, same, (health) => health * 2],
])('the special skill raises attribute %i by %i', (raised, by, read, always, inBattle) => {
  const owned = Hero.create({ configId: hero.NeZha, level: 10, starLevel: 8 });
  player.heroMgr.putHero(hero.NeZha, owned);
  // Rows of skills are keyed by hero id * 10000 + skill level, so this is level 4. The row is
  // edited in place, which is what lets the calls below see the change.
  const fourthLevel = CDHeroSkill.getData(hero.NeZha * 10000 + 4) as CDHeroSkill;
  assign(fourthLevel, { propertyType: raised, param: [0] });
  // Taken while the skill raises the attribute by 0. The difference to the later readings is
  // therefore the skill's alone, and the table needs no absolute numbers.
  const before = attrOf(read, hero.NeZha);
  fourthLevel.param = [by];
  expect([attrOf(read, hero.NeZha), attrOf(read, hero.NeZha, false, true)]).toEqual([always(before), inBattle(before)]);
  // That level comes with the eighth star.
  owned.starLevel = 7;
  // With one star less the skill is at level 3, so the edited row is out of reach and adds 0.
  expect([SDHero.getSkillLevel(owned), SDHero.getHeroSkillAddAttr(player, hero.NeZha, raised)]).toEqual([3, 0]);
});

test('pieces that pay for the next star', () => {
  const { expendMyself, expendCamp, expendAll } = CDHeroAdvance.index;
  const pieceOf = SDHero.getHeroPieceId;
  // Pieces of a hero who appears only in the widest column, expendAll, which tells it apart from
  // expendCamp.
  player.putRes(pieceOf(hero.YaDianNa), 5);
  // Gives pairs in the order of the map, so the comparisons below check the order of the pieces
  // too.
  const entries = (column: number) => {
    const held = SDHero.getHeroStarPieceRes(player, hero.SunWuKong, column);
    return held.getKeys().map((id, i) => [id, held.getValues()[i]]);
  };
  const ofCamp = [
    [E_ResId.CampPiece1, 3],
    [pieceOf(hero.SunWuKong), 12],
    [pieceOf(hero.CaoCao), 30],
  ];
  // The hero's own pieces are not offered here as a substitute: this column gives an empty map.
  expect(entries(expendMyself)).toEqual([]);
  expect(entries(expendCamp)).toEqual(ofCamp);
  expect(entries(expendAll)).toEqual([...ofCamp, [pieceOf(hero.YaDianNa), 5]]);
  // The common piece comes first, followed by the same pieces as in the camp column.
  expect(SDHero.getHeroStartRes(player, hero.SunWuKong).getKeys()).toEqual([E_ResId.CommonCampPiece, ...ofCamp.map(([id]) => id)]);
  expect(SDHero.getCampPieceId(E_HeroCamp.Magician)).toBe(E_ResId.CampPiece3);
  expect([5, 6, 7].map((star) => SDHero.getHeroToPieceCount(star))).toEqual([50, 100, 50]);

  // Silences the console and records the calls, so the exact messages can be compared. An unknown
  // hero gives empty maps, not null, and one message from each method.
  const log = vi.spyOn(console, 'log').mockImplementation(() => {});
  expect([SDHero.getHeroStarPieceRes(player, 9, expendCamp).size(), SDHero.getHeroStartRes(player, 9).size()]).toEqual([0, 0]);
  expect(log.mock.calls).toEqual([['未找到对应英雄配置'], ['getHeroStartRes error heroId=9']]);
});

test('job skills, roster points and line-ups', () => {
  const skills = SDHero.getHeroJobSkillNextLevel(player, hero.SunWuKong, 8);
  // At his present stars he has two job skills. A look ahead to star 8 finds three, with skill 102
  // at level 2.
  expect([SDHero.getHeroJobSkill(player, hero.SunWuKong).size(), skills.size(), skills.get(102)]).toEqual([2, 3, 2]);
  // A star beyond the table keeps the last level reached instead of losing the skill.
  expect(SDHero.getHeroJobSkillNextLevel(player, hero.SunWuKong, 99).get(102)).toBe(2);
  expect(SDHero.getHeroJobSkill(player, hero.SunWuKong, 8).get(102)).toBe(2);
  expect(SDHero.getHeroJobSkill(player, hero.LvBu).size()).toBe(0);

  const monkey = player.heroMgr.getHero(hero.SunWuKong) as Hero;
  // Points add up over the stars already collected: 10 at star 5, and 20 more at star 6 make 30.
  const points = [0, 5, 6].map((star) => {
    monkey.receivedIntegralLevel = star;
    return SDHero.calculateHeroRosterPoint(player, hero.SunWuKong);
  });
  expect(points).toEqual([0, 10, 30]);

  expect([SDHero.getStartingCount(player), SDHero.getOnBattleTeamHeroCount(player)]).toEqual([3, 3]);
  expect([hero.CaoCao, hero.ChangE].map((id) => SDHero.isHeroOnDefBattleTeam(player, id))).toEqual([true, false]);
  // The defending team follows onBattleTeam: with team 1 chosen, ChangE is in it and CaoCao no
  // longer.
  player.heroMgr.onBattleTeam = 1;
  expect([hero.CaoCao, hero.ChangE].map((id) => SDHero.isHeroOnDefBattleTeam(player, id))).toEqual([false, true]);
});
