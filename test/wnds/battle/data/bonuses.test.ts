/*
 * Checks that bonuses given outside a battle arrive in the numbers inside it: talents, bonuses of
 * a level, and what a mode favours. battle starts a world from a launch record and an owner,
 * switches the level's bonuses on and runs one frame, after which a test reads the actors or lets
 * time pass. Expected gains are largely worked out against a world without the bonus, so they do
 * not depend on the base values of the tables. Shares are given in ten-thousandths, so 1000 is a
 * tenth.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import type { DPNum } from '../../../../src/api/struct/DPNum';
import { assign } from '../../../../src/api/utils/assign';
import { CDHeroRandPro, CDPlayerWeapon, CDRandPlayerPro } from '../../../../src/data/excel';
import { BattleBuff, BattleRecordChapterBuff, BattleRecordParam } from '../../../../src/data/struct';
import {
  type HeroActor,
  type PlayerActor,
  type SBDActor,
  SBDHit,
  type SBDTalentSkillMgr,
  type SBDWorld,
} from '../../../../src/data/struct_battle';
import {
  E_ChapterBuffType as buff,
  E_BattleSkillSelType,
  E_BattleSkillType,
  E_BattleType,
  E_BDActorEvent,
  E_BDWorldEvent,
  E_HeroConfigId,
  E_NumDepth,
  E_TalentSkill,
} from '../../../../src/shared/enums';
import { SDPlayer } from '../../../../src/shared/server_data/SDPlayer';
import { BDHero } from '../../../../src/wnds/battle/data/actors/BDHero';
import { BDChapterBuff } from '../../../../src/wnds/battle/data/buff/BDChapterBuff';
import { BDLevelupRes } from '../../../../src/wnds/battle/data/levelup/BDLevelupRes';
import { hit } from '../../../../src/wnds/battle/data/utils/effects';
import { addMonster, ownerOf, run, runFrame, startTeamBattle } from '../../../support/battle';
import { fixturePlayer } from '../../../support/player';

const BLOW = { type: E_BattleSkillType.Monster, id: 101 };
const { CritRate, PlayerHP, PlayerDefense, PlayerCoverHPXSec, DelHeroMpMax, AddPowerWhenLoseHp } = buff;
const { AddMonsterFrostXSec, AddMonsterBloodXSec, AddMonsterSlowDownXSec, WeaponPower } = buff;

beforeEach(() => {
  // Takes the spy of the test before away, so that the new one wraps the real console again.
  vi.restoreAllMocks();
  vi.spyOn(console, 'error').mockImplementation(() => {});
});

interface Battle {
  world: SBDWorld;
  player: PlayerActor;
  heroes: HeroActor[];
}

/** The bonuses of the level act from the start. */
function battle(param = BattleRecordParam.create(), owner = fixturePlayer()): Battle {
  const world = startTeamBattle(E_BattleType.Dominator, [owner], param);
  assign(world.bossBattle, { showChapterBuffDone: false });
  BDChapterBuff.active(world);
  runFrame(world);
  // The heroes are copied into an array, so an index keeps meaning the same hero when some die or
  // others join.
  return { world, player: world.ctrlPlayer as PlayerActor, heroes: [...world.getHeroValues()] };
}

test('talents heal the weakest hero and give one of them MP, at their intervals and when somebody stands', () => {
  const { world, heroes } = battle();
  const talents = world.bossBattle?.getTalentSkill(0) as SBDTalentSkillMgr;
  const now = world.gameTime;
  // Both talents are due 500 ms from now. The healing then repeats every 500 ms with a tenth of
  // the maximum, the MP every 1000 ms with 7.
  assign(talents, { smyqNextTime: now + 500, smyqDuration: 500, smyqHpRatio: 0.1 });
  assign(talents, { fljjNextTime: now + 500, fljjDuration: 1000, fljjMp: 7 });
  // Gives 100, 200 and 300 HP, so the first hero is clearly the weakest.
  for (const [i, { living }] of heroes.entries()) if (living) living.hp = 100 + 100 * i;
  const hp = (): number[] => heroes.map(({ living }) => living?.hp ?? 0);
  // At 450 ms nothing is due yet, so neither HP nor MP may have moved.
  run(world, 450);
  expect([hp(), heroes.map(({ hero }) => hero.mp)]).toEqual([
    [100, 200, 300],
    [0, 0, 0],
  ]);
  // Now it is 550 ms: each talent has acted once, and the second healing at 1000 is still ahead.
  run(world, 100);
  expect(hp()).toEqual([100 + Math.floor((heroes[0].living?.maxHpV ?? 0) / 10), 200, 300]);
  // The sum is compared because the test leaves open which hero receives the MP.
  expect(heroes.reduce((sum, { hero }) => sum + hero.mp, 0)).toBe(7);
  // The next MP is due at 1500 and nobody stands then. The clock is at 1550 when one hero is
  // reborn, and he has the 7 within 50 ms: the gift waited for him instead of skipping to 2500.
  for (const hero of heroes) BDHero.dead(hero);
  run(world, 1000);
  BDHero.reborn(heroes[1]);
  const before = heroes[1].hero.mp;
  run(world, 50);
  expect(heroes[1].hero.mp).toBe(before + 7);
});

test('heroes who come later grow with the level of the battle', () => {
  const owner = fixturePlayer();
  // The talent has to be there before the battle starts, as the world is built from this owner.
  owner.talentMgr.putTalentSkill(E_TalentSkill.YXQH, 1);
  const [share] = SDPlayer.getTalentSkillConfigParam(owner, E_TalentSkill.YXQH) ?? [];
  const { world, heroes } = battle(BattleRecordParam.create(), owner);
  // Created after the start, so he missed whatever the heroes of the team were given then.
  const later = BDHero.create(world, owner.heroMgr.getHero(heroes[0].hero.config.id)) as HeroActor;
  const { attackPower } = later;
  // Divides the full attack by its value just below the layer TimeSkillBuff. What remains after
  // taking away 1 is the share added from that layer upwards.
  const growth = (): number => later.attackPowerV / attackPower.getV(E_NumDepth.TimeSkillBuff - 1) - 1;
  expect(growth()).toBeCloseTo(share / 10_000, 5);
  BDLevelupRes.resetLevelConfig(world);
  BDLevelupRes.resetLevelConfig(world);
  // The level went up twice but the event comes once, and the growth goes from one share to three.
  // It therefore has to follow from the level, not from counting events.
  world.dispatch(E_BDWorldEvent.SelectSkillDone, E_BattleSkillSelType.LevelUp);
  expect(growth()).toBeCloseTo((3 * share) / 10_000, 5);
});

/** What a share is of. */
const below = (number: DPNum): number => number.getV(E_NumDepth.Equip);

// A row holds the bonus with its numbers, the value to read, and the gain expected, worked out
// from the world without the bonus. Rates gain the share itself, so 1000 adds 0.1; health and
// attack gain a share of their value up to the equipment. For the weapon the first number tells
// which one is meant: the player holds 1000, so the row with 1001 gains nothing.
test.each<[string, number, number[], (one: Battle) => number, (plain: Battle) => number]>([
  ['critical hits of the whole side', CritRate, [1000], ({ heroes }) => heroes[0].critRateV, () => 0.1],
  ['the player’s health', PlayerHP, [5000], ({ player }) => player.living.hp, ({ player }) => 0.5 * below(player.living.maxHp)],
  ['his protection', PlayerDefense, [2000], ({ player }) => player.injuryFreeRateV, () => 0.2],
  [
    'the energy of a hero’s skill',
    DelHeroMpMax,
    [2000],
    ({ heroes }) => heroes[0].hero.maxMpV,
    ({ heroes }) => -0.2 * heroes[0].hero.config.mp,
  ],
  ['one weapon', WeaponPower, [1000, 1000], ({ player }) => player.attackPowerV, ({ player }) => 0.1 * below(player.attackPower)],
  ['no other weapon', WeaponPower, [1001, 1000], ({ player }) => player.attackPowerV, () => 0],
])('bonuses of a level: %s', (_, type, param, value, gain) => {
  const plain = battle();
  // One digit allows a difference of less than 0.05, which still tells a gain of 0.1 from none.
  expect(value(battle(withBuff(type, param))) - value(plain)).toBeCloseTo(gain(plain), 1);
});

function withBuff(type: number, param: number[]): BattleRecordParam {
  const launch = BattleRecordParam.create();
  // The key of the map and buftType inside the entry are the same number and have to stay so.
  launch.putChapterBuff(type, BattleRecordChapterBuff.create({ buffType: type, param }));
  return launch;
}

test('bonuses that come again and again, and one that grows with the loss', () => {
  const start = (type: number, param: number[]): Battle & { monster: SBDActor } => {
    const one = battle(withBuff(type, param));
    // With 1e9 HP the monster outlives whatever the heroes do to it during the run.
    return { ...one, monster: addMonster(one.world, { x: 300, hp: 1e9 }) };
  };
  const healed = start(PlayerCoverHPXSec, [1000, 1000]);
  // With 1 HP left there is room for the whole healing, which the maximum would otherwise cut
  // short.
  healed.player.living.hp = 1;
  // Just past the first interval of 1000 ms and well before the second, so the bonus has acted
  // exactly once.
  run(healed.world, 1050);
  expect(healed.player.living.hp).toBe(1 + Math.floor(healed.player.living.maxHpV / 10));

  const frozen = start(AddMonsterFrostXSec, [1000, 500]);
  run(frozen.world, 1050);
  expect(frozen.monster.frost.endTime.size()).toBe(1);
  // The frost came at 1000 and lasts 500 ms. At 1650 it is over, and the next one is not due
  // before 2000.
  run(frozen.world, 600);
  expect(frozen.monster.frost.endTime.size()).toBe(0);

  const bleeding = start(AddMonsterBloodXSec, [1000, 1100]);
  run(bleeding.world, 1050);
  expect(bleeding.monster.bleed.item.size()).toBe(1);

  const slowed = start(AddMonsterSlowDownXSec, [1000, 500]);
  // Gives the monster a speed of 100 to slow down, so the 70 below can be read as a loss of 30
  // percent.
  slowed.monster.move.speed.addSender(0, () => 100);
  run(slowed.world, 1050);
  expect(slowed.monster.move.speedV).toBeCloseTo(70);
  run(slowed.world, 600);
  expect(slowed.monster.move.speedV).toBeCloseTo(100);

  const { world, player, monster } = start(AddPowerWhenLoseHp, [2000, 500]);
  // Read before the blow, so that the comparison measures the growth alone.
  const power = player.attackPowerV;
  hit(monster, player, player.living.maxHpV * 0.6, BLOW);
  runFrame(world);
  expect(player.attackPowerV).toBeCloseTo(power + 0.1 * below(player.attackPower), 0);
});

test('a mode strengthens the weapon and the heroes that it favours, other modes do not', () => {
  const heroId = E_HeroConfigId.SunWuKong;
  const owner = ownerOf([heroId]);
  const [weapon] = CDPlayerWeapon.dataMap.getKeys();
  owner.weaponMgr.useWeaponId = weapon;
  // Takes the first two rows of the table as the bonuses for attack and for health, so this test
  // depends on their order.
  const [attack, health] = CDRandPlayerPro.dataMap.getKeys();
  const heroAttrBuff = CDHeroRandPro.dataMap.getKeys()[0];
  // Changes the owner for all battles that start later. A second call takes the place of the
  // first: at the end the attack is back at its plain value.
  const favour = (bonus: number): unknown =>
    owner.battleMgr.putBattleBuff(
      E_BattleType.Arena,
      BattleBuff.create({ heroAttrBuff, heroBuff: { [heroId]: 1 }, weaponBuff: { [weapon]: 1 }, weaponAttrBuff: { [weapon]: bonus } }),
    );
  // Starts a new world each time, since the favours of the owner are to be seen in a battle that
  // begins after they were given.
  const strength = (type: E_BattleType): { attack: number; hp: number; isWhole: boolean; blow: number } => {
    const world = startTeamBattle(type, [owner]);
    const { attackPowerV, living } = world.ctrlPlayer as PlayerActor;
    const [hero] = world.getHeroValues();
    const blow = assign(SBDHit.create(), { sender: hero, power: 100 });
    // Sends a blow of 100 through the hero's own listeners, which change its power in place. That
    // shows his bonus without a real fight and its chances.
    hero.dispatch(E_BDActorEvent.ProcessToHit, addMonster(world, {}), blow);
    return { attack: attackPowerV, hp: living.maxHpV, isWhole: living.hp === living.maxHpV, blow: blow.power };
  };
  const plain = strength(E_BattleType.Arena);
  // Both plain values are taken before the first favour, because the owner is shared.
  const plainElsewhere = strength(E_BattleType.Dominator);
  favour(attack);
  const strong = strength(E_BattleType.Arena);
  expect([strong.attack / plain.attack, strong.blow / plain.blow]).toEqual([expect.closeTo(1.1), expect.closeTo(1.1)]);
  expect(strength(E_BattleType.Dominator)).toEqual(plainElsewhere);
  favour(health);
  const healthy = strength(E_BattleType.Arena);
  // A higher maximum alone would leave the player wounded from the start, so his HP must have
  // risen with it.
  expect([healthy.hp / plain.hp, healthy.isWhole, healthy.attack]).toEqual([expect.closeTo(1.15), true, plain.attack]);
});
