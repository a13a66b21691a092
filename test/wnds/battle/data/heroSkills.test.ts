// What is particular to the heroes' special skills; members.test.ts lets each of them fight.

import { expect, test } from 'vitest';
import { assign } from '../../../../src/api/utils/assign';
import { CDBattleSkill } from '../../../../src/data/excel';
import type { HeroActor, PlayerActor, SBDActor, SBDHero, SBDWorld } from '../../../../src/data/struct_battle';
import {
  E_BattleSkillType,
  E_BattleType,
  E_BDActorEvent,
  E_BDHeroSkillReleaseType,
  E_BDWorldEvent,
  E_HeroConfigId,
  E_SummonedConfigId,
} from '../../../../src/shared/enums';
import { BDActor } from '../../../../src/wnds/battle/data/actors/BDActor';
import { BDHero } from '../../../../src/wnds/battle/data/actors/BDHero';
import { BDSummoned } from '../../../../src/wnds/battle/data/actors/BDSummoned';
import { BDYaDianNa } from '../../../../src/wnds/battle/data/actors/heros/BDYaDianNa';
import { BDSkill } from '../../../../src/wnds/battle/data/skill/BDSkill';
import { hit } from '../../../../src/wnds/battle/data/utils/effects';
import { base } from '../../../../src/wnds/battle/data/utils/stats';
import { addMonster, ownerOf, run, runFrame, startTeamBattle } from '../../../support/battle';

const id = E_HeroConfigId;
const ALL_LEVELS = 10;
const BLOW = { type: E_BattleSkillType.Monster, id: 101 };
const lost = ({ living }: SBDActor): number => (living ? living.maxHpV - living.hp : 0);

interface Fight<K extends keyof SBDHero> {
  world: SBDWorld;
  player: PlayerActor;
  hero: HeroActor;
  skill: NonNullable<SBDHero[K]>;
  /** Monsters that do nothing, so far to the left of the hero, who stands to the left of his player. */
  foes: SBDActor[];
}

function fight<K extends keyof SBDHero>(slot: K, heroes: E_HeroConfigId[], stars: number, foes = [60]): Fight<K> {
  const world = startTeamBattle(E_BattleType.Quick, [ownerOf(heroes, stars)]);
  const [hero] = world.getHeroValues();
  const { ctrlPlayer: player } = world;
  const skill = hero.hero[slot];
  if (!player || !skill) throw new Error('no hero');
  const monsters = foes.map((x) => addMonster(world, { x: hero.x - x, y: hero.y, hp: 1e9 }));
  run(world, 50);
  return { world, player, hero, skill, foes: monsters };
}

/** Lets him release his skill, and comes back when its effect has been made. */
function release(hero: HeroActor, afterMs = 500): void {
  const before = hero.hero.skillReleaseCount;
  BDHero.setMp(hero, 1e9);
  while (hero.hero.skillReleaseCount === before) runFrame(hero.world);
  run(hero.world, afterMs);
}

/** From now on heroes wait for a tap, whatever their MP. */
const rest = (world: SBDWorld): void => void (world.heroMgr.skillReleaseType = E_BDHeroSkillReleaseType.Click);

test('SunWuKong: strikes that overlap hit once, he keeps 1 HP, and a free release waits until he can pay', () => {
  const { hero, skill, foes } = fight('sunWuKong', [id.SunWuKong], 8);
  const hits: number[] = [];
  foes[0].on(E_BDActorEvent.ReceiveHit, hits, ({ skillType, power }) => {
    if (skillType === E_BattleSkillType.Hero) hits.push(power);
  });
  const before = skill.rangeV;
  release(hero, 1000);
  expect([skill.gjqjNum, hits.length, skill.rangeV - before]).toEqual([2, 1, 100]);
  const { living } = hero;
  if (!living) throw new Error('no HP');
  living.hp = 3;
  release(hero);
  expect(living.hp).toBe(1);
  living.hp = Math.floor(living.maxHpV * skill.costHpRateV);
  BDHero.setMp(hero, 1e9);
  const { skillReleaseCount } = hero.hero;
  run(hero.world, 2000);
  expect(hero.hero.skillReleaseCount).toBe(skillReleaseCount);
});

test('CaoCao: his fist grows with whole steps of loss; with the wave everybody takes one of the two hits', () => {
  const { hero, skill, foes, world } = fight('caoCao', [id.CaoCao], ALL_LEVELS, [0, 235, 300, 500]);
  const { maxHpV = 0 } = hero.living ?? {};
  const power = skill.tieQuanPowerV;
  hit(foes[0], hero, maxHpV * 0.35, BLOW);
  expect(skill.tieQuanPowerV / power).toBeCloseTo(1 + 0.3 / 1.3, 2);
  const blows = foes.map(() => 0);
  for (const [i, foe] of foes.entries())
    foe.on(E_BDActorEvent.ReceiveHit, foe, ({ skillType }) => void (skillType === E_BattleSkillType.Hero && blows[i]++));
  release(hero, 800);
  expect(blows).toEqual([1, 1, 1, 0]);
  BDHero.dead(hero);
  BDHero.reborn(hero);
  run(world, 50);
  expect(skill.tieQuanPowerV).toBeCloseTo(power);
});

test('LvBu: one step of growth for each loss, and no new whirl from a dying hero', () => {
  const { hero, skill, foes, world } = fight('lvBu', [id.LvBu], ALL_LEVELS);
  const { maxHpV = 0 } = hero.living ?? {};
  const { speedV } = hero.move;
  hit(foes[0], hero, maxHpV * 0.35, BLOW);
  const once = skill.rotateRadius;
  hit(foes[0], hero, 1, BLOW);
  expect([skill.rotateRadiusInit, once, skill.rotateRadius].map(Math.round)).toEqual([150, 165, 180]);
  release(hero, 600);
  expect([hero.move.speedV, hero.canNotShow.size(), hero.hero.normalAttackStopAddMp]).toEqual([skill.rotateMoveSpeed, 1, true]);
  hit(foes[0], hero, 1e9, BLOW);
  run(world, 1000);
  expect([hero.move.speedV, hero.canNotShow.size(), skill.zone, hero.releaseSkill.doing]).toEqual([speedV, 0, null, false]);
});

test('HouYi: a volley hits everybody with full power once; after a release he needs no MP for a while', () => {
  const { hero, skill, foes } = fight('houYi', [id.HouYi], 6, [100]);
  const powers: number[] = [];
  foes[0].on(
    E_BDActorEvent.ReceiveHit,
    powers,
    ({ skillType, power }) => void (skillType === E_BattleSkillType.Hero && powers.push(power)),
  );
  const { maxMpV } = hero.hero;
  release(hero, 1500);
  const full = Math.floor(2.5 * hero.attackPowerV);
  expect(powers.filter((power) => power === full).length).toBeGreaterThan(0);
  expect([hero.hero.mp, hero.hero.skillReleaseCount > 1, powers.some((power) => power < full / 2)]).toEqual([maxMpV, true, true]);
  run(hero.world, skill.unCostMpDuration);
  expect(hero.hero.mp).toBeLessThan(maxMpV);
});

test('DaErWen: others fill his store, he fires all of it, and the whole volley counts as one release', () => {
  const { hero, skill, world } = fight('daErWen', [id.DaErWen, id.ChangE], 5, [60]);
  const [, other] = world.getHeroValues();
  release(other, 0);
  expect([skill.storageBullet, hero.hero.mp < hero.hero.maxMpV]).toEqual([12, true]);
  const counted: boolean[] = [];
  hero.on(E_BDActorEvent.StartReleaseSkill, counted, (skillId) => {
    if (skillId > 100) counted.push(hero.hero.use20000AddTime < world.gameTime);
  });
  release(hero, 3000);
  expect([counted.filter(Boolean).length, counted.length, skill.storageBullet]).toEqual([1, 13, skill.initBulletNum]);
  skill.storageBullet = 0;
  BDHero.setMp(hero, 1e9);
  run(world, 1000);
  expect([counted.length, hero.hero.mp]).toEqual([13, hero.hero.maxMpV]);
});

test('YaDianNa: what she shares counts for herself, too; the weakest is healed for kills; the light comes once', () => {
  const { hero, skill, player, world, foes } = fight('yaDianNa', [id.YaDianNa, id.CaoCao], ALL_LEVELS, [150]);
  run(world, 600);
  const [, other] = world.getHeroValues();
  const alone = hero.attackPower.getV(2);
  expect([hero.attackPowerV / alone, skill.addCampPowerV / alone]).toEqual([expect.closeTo(1.1, 1), expect.closeTo(0.1, 1)]);
  for (const [i, one] of [hero, other].entries()) if (one.living) one.living.hp = 10 - i;
  player.living.hp = 9;
  for (let i = 0; i < 5; i++) hero.dispatch(E_BDActorEvent.KillEnemy, foes[0]);
  expect([hero.living?.hp, other.living?.hp, player.living.hp]).toEqual([10, 9 + Math.floor((other.living?.maxHpV ?? 0) * 0.1), 9]);

  const row = CDBattleSkill.getData(10301) ?? assign(new CDBattleSkill(), { param: [300, 500, 500] });
  BDYaDianNa.addShengGuangJiangLin(player, row);
  const light = skill.sgjl;
  BDYaDianNa.addShengGuangJiangLin(player, row);
  const shone: number[] = [];
  foes[0].on(E_BDActorEvent.ReceiveHit, shone, ({ skillId }) => void (skillId === 102 && shone.push(world.gameTime)));
  run(world, 3100);
  expect([skill.sgjl === light, shone.length]).toEqual([true, 3]);
});

test('BeiDuoFen: a free release costs him his MP as well; the music ends with its time', () => {
  const { hero, player, world } = fight('beiDuoFen', [id.BeiDuoFen], 5);
  const power = player.attackPowerV;
  release(hero);
  expect([hero.hero.mp, player.attackPowerV / power]).toEqual([0, expect.closeTo(1.2)]);
  run(world, 8100);
  expect(player.attackPowerV).toBeCloseTo(power);
});

test('what halos and shares have given is not taken back from a creature that has gone meanwhile', () => {
  const { hero, world } = fight('beiDuoFen', [id.BeiDuoFen, id.YaDianNa], 6);
  const [, yaDianNa] = world.getHeroValues();
  const rabbit = BDSummoned.create(world, hero, E_SummonedConfigId.GeDouTu);
  if (!rabbit) throw new Error('no rabbit');
  assign(rabbit, { x: hero.x, y: hero.y });
  run(world, 1100);
  expect([rabbit.attackSpeedV > 1, rabbit.attackPowerV > 0]).toEqual([true, true]);
  BDActor.destroy(rabbit);
  const shared = hero.attackPowerV;
  base(yaDianNa.attackPower, 1000);
  expect(yaDianNa.hero.yaDianNa?.addCampPowerV).toBeGreaterThan(100);
  BDHero.dead(hero);
  expect([hero.attackSpeedV, hero.attackPowerV > shared]).toEqual([1, true]);
});

test('FanGao: areas spread around him; who is in one is slow until he leaves, and hit once a second', () => {
  const { hero, skill, foes, world } = fight('fanGao', [id.FanGao], 5, [150]);
  const [foe] = foes;
  BDActor.setConfigBaseMoveSpeed(foe, 100);
  let hits = 0;
  foe.on(E_BDActorEvent.ReceiveHit, foe, ({ skillType }) => void (skillType === E_BattleSkillType.Hero && hits++));
  release(hero);
  release(hero);
  const [one, two] = skill.getZoneValues().map(({ zone }) => zone);
  assign(foe, { x: one.x, y: one.y });
  assign(two, { x: one.x, y: one.y });
  hits = 0;
  run(world, 1900);
  expect([foe.move.speedV, hits]).toEqual([70, 2]);
  foe.x += 1000;
  run(world, 300);
  expect(foe.move.speedV).toBe(100);
});

test('NvWa: waves slow for good; every second release covers the player, pushes enemies away and takes hits', () => {
  const { hero, skill, foes, player } = fight('nvWa', [id.NvWa], 6, [60]);
  const [foe] = foes;
  BDActor.setConfigBaseMoveSpeed(foe, 100);
  release(hero, 1000);
  expect([foe.move.speedV, skill.coverZone]).toEqual([70, null]);
  assign(foe, { x: player.x + 50, y: player.y });
  release(hero, 900);
  expect([foe.x - player.x > 180, foe.move.canNotMove.size(), foe.move.speedV]).toEqual([true, 0, 70]);
  const { hp } = player.living;
  for (let i = 0; i < 4; i++) hit(foe, player, 10, BLOW);
  expect([hp > player.living.hp, hp - player.living.hp <= 10]).toEqual([true, true]);
});

test('QinShiHuang: pays at once; while swords are there his side is stronger, he himself twice', () => {
  const { hero, player, skill, world } = fight('qinShiHuang', [id.QinShiHuang], 6);
  const powers = [hero, player].map((one) => one.attackPowerV);
  const growth = (): number[] => [hero, player].map((one, i) => Math.round((one.attackPowerV / powers[i]) * 100) / 100);
  release(hero, 100);
  expect([hero.hero.mp, skill.sword.size()]).toEqual([0, 0]);
  run(world, 500);
  rest(world);
  expect([growth(), skill.sword.size()]).toEqual([[1.2, 1.1], 3]);
  run(world, 6600);
  expect([growth(), skill.sword.size()]).toEqual([[1, 1], 0]);
});

test('SuoEr: a new release recharges the oldest cloud; clouds strike on while he is down', () => {
  const { hero, skill, foes, world } = fight('suoEr', [id.SuoEr], 5, [60]);
  skill.cloudNum = 3;
  release(hero);
  const [first, second] = skill.getCloudValues();
  expect(hero.hero.deadTime).toBe(0);
  release(hero);
  expect([skill.cloud.size(), first.releaseNum > second.releaseNum]).toEqual([3, true]);
  BDHero.dead(hero);
  const before = lost(foes[0]);
  run(world, 3000);
  const places = new Set(skill.getCloudValues().map(({ zone }) => Math.round(zone.x)));
  expect([lost(foes[0]) > before, places.size > 1]).toEqual([true, true]);
});

test('ZhouSi: a great loss brings one free area, and the rest counts on', () => {
  const { hero, skill, foes } = fight('zhouSi', [id.ZhouSi], ALL_LEVELS);
  const { living } = hero;
  if (!living) throw new Error('no HP');
  release(hero);
  expect([skill.zone.size(), skill.unCostHp, lost(hero) > 0]).toEqual([1, 0, true]);
  hit(foes[0], hero, living.maxHpV / 2, BLOW);
  expect([skill.zone.size(), Math.round((skill.unCostHp / living.maxHpV) * 10)]).toEqual([2, 3]);
  living.hp = 1;
  release(hero);
  expect([skill.zone.size(), living.hp]).toEqual([3, 1]);
  hit(foes[0], hero, 1e9, BLOW);
  expect(skill.zone.size()).toBe(0);
});

test('WuZeTian: machines take the emptiest place; every two of them sharpen her side, herself twice', () => {
  const { hero, player, skill } = fight('wuZeTian', [id.WuZeTian], 7);
  const rates = [hero, player].map((one) => one.critRateV);
  skill.machineCount = 5;
  release(hero);
  const places = (): number[] => skill.getMachineValues().map(({ posIndex }) => posIndex);
  expect(places()).toEqual([0, 1, 2, 3, 0]);
  expect([hero, player].map((one, i) => Math.round((one.critRateV - rates[i]) * 100))).toEqual([12, 6]);
  for (const [i, machine] of skill.getMachineValues().entries()) machine.posIndex = [0, 2, 2, 2, 2][i];
  skill.machineCount = 3;
  release(hero);
  expect(places().slice(5)).toEqual([1, 3, 0]);
});

test('ZhuGeLiang: a fan hits on its way out and on its way back', () => {
  const { hero, skill, foes } = fight('zhuGeLiang', [id.ZhuGeLiang], 5, [150]);
  let hits = 0;
  foes[0].on(E_BDActorEvent.ReceiveHit, foes, ({ skillType }) => void (skillType === E_BattleSkillType.Hero && hits++));
  release(hero, 2500);
  expect([hits, skill.fan.size()]).toEqual([2, 0]);
});

test('DaJi: each enclosure ends with exactly one of its two events', () => {
  const { hero, foes, world } = fight('daJi', [id.DaJi], 8, [60, 90, 120]);
  const log: string[] = [];
  hero.on(E_BDActorEvent.DaJi_ParcloseCreate, log, () => void log.push('+'));
  hero.on(E_BDActorEvent.DaJi_ParcloseBoom, log, () => void log.push('burst'));
  hero.on(E_BDActorEvent.DaJi_ParcloseDestroy, log, ({ target }) => void log.push(target === foes[0] ? 'dead' : 'quiet'));
  const skill = hero.hero.daJi;
  if (skill) skill.parcloseRate = 1;
  release(hero);
  expect(BDActor.canReleaseSkill(foes[1])).toBe(false);
  BDActor.dead(foes[0]);
  run(world, 3000);
  expect(log).toEqual(['+', '+', '+', 'dead', 'burst', 'burst']);
});

test('WuSong: is taller for a while, and as before then', () => {
  const { hero, world } = fight('wuSong', [id.WuSong], 5);
  const numbers = (): number[] => [hero.attackDistanceV, hero.attackCDV, hero.attackPowerV];
  const before = numbers();
  release(hero);
  rest(world);
  expect(numbers()).toEqual([260, 600, expect.closeTo(before[2] * 1.5)]);
  run(world, 6000);
  expect(numbers()).toEqual(before);
});

// ---- Creatures ----

test('AiDiSheng: the last ghost ends what all of them bring', () => {
  const { hero, skill, world } = fight('aiDiSheng', [id.AiDiSheng], ALL_LEVELS);
  const { critRateV } = hero;
  release(hero);
  run(world, 3000);
  release(hero);
  expect([skill.lastGhostNum, hero.attackCDV, hero.critRateV - critRateV]).toEqual([6, 800, expect.closeTo(0.1)]);
  run(world, 5000);
  expect([skill.lastGhostNum, hero.hero.normalAttackStopAddMp]).toEqual([3, true]);
  run(world, 4000);
  expect([skill.lastGhostNum, hero.hero.normalAttackStopAddMp, hero.critRateV]).toEqual([0, false, critRateV]);
});

test('HuaMuLan: cut short, she has paid for nothing; her soldiers strengthen and heal her side, but seldom', () => {
  const { hero, skill, player, world } = fight('huaMuLan', [id.HuaMuLan], ALL_LEVELS);
  release(hero, 100);
  BDSkill.stopRelease(hero);
  run(world, 800);
  expect([hero.hero.mp < 50, world.summoned.size()]).toEqual([true, 0]);
  release(hero);
  const soldiers = world.getSummonedValues();
  expect([soldiers.length, skill.getCountAddPowerRateValues(), skill.unAddPowerSoliderCount]).toEqual([3, [0.1], 1]);
  run(world, 10_000 - world.gameTime);
  player.living.hp = 100;
  for (const soldier of [...soldiers]) BDActor.dead(soldier);
  expect(player.living.hp).toBe(100 + Math.floor(player.living.maxHpV * 0.05));
});

test('creatures explode once, with the strength of their owner', () => {
  const { hero, foes, world, player } = fight('changE', [id.ChangE, id.LiuBei], 8, [60]);
  const [, liuBei] = world.getHeroValues();
  const [foe] = foes;
  const burst = (unit: SBDActor, power: number): number => {
    assign(unit, { x: foe.x, y: foe.y });
    let sum = 0;
    foe.on(E_BDActorEvent.ReceiveHit, unit, ({ sender, skillType, power: blow }) => {
      if (sender === unit || skillType === E_BattleSkillType.Hero) sum += blow;
    });
    BDActor.dead(unit);
    run(world, 900);
    foe.offCaller(unit);
    return Math.round((sum / power) * 100) / 100;
  };
  const create = (owner: SBDActor, kind: E_SummonedConfigId): SBDActor => {
    const unit = BDSummoned.create(world, owner, kind);
    if (!unit) throw new Error('no unit');
    runFrame(world);
    return unit;
  };
  const bomb = create(player, E_SummonedConfigId.ZhaDanRen);
  const state = bomb.summoned?.zhaDanRen;
  if (state) assign(state, { belong: player, mgr: { boomRadius: 100, powerRate: 2 } });
  expect(burst(create(hero, E_SummonedConfigId.GeDouTu), hero.attackPowerV)).toBeCloseTo(1.5, 1);
  expect(burst(create(liuBei, E_SummonedConfigId.LiuBeiShiBing), liuBei.attackPowerV)).toBeCloseTo(1.2, 1);
  expect(burst(bomb, player.attackPowerV)).toBeCloseTo(2, 1);

  const { uniqId } = create(player, E_SummonedConfigId.ZhaDanRen);
  run(world, 300);
  expect(world.getActor(uniqId)).not.toBeNull();
  assign(foe, { x: player.x, y: player.y });
  run(world, 300);
  expect(world.getActor(uniqId)).toBeNull();
});

test('DiaoChan: a battery fires all its shots and lives its own time, whatever another battle sets up', () => {
  const { hero, skill, world } = fight('diaoChan', [id.DiaoChan], 5);
  skill.batteryCount = 1;
  let shots = 0;
  world.on(E_BDWorldEvent.DiaoChanCannonFire, skill, () => void shots++);
  release(hero);
  hero.hero.normalAttackStopAddMp = true;
  release(fight('diaoChan', [id.DiaoChan], ALL_LEVELS).hero);
  run(world, skill.batteryDuration + 100);
  expect([shots, skill.battery.size()]).toEqual([skill.batteryAttackCount, 0]);
});

test('BoSaiDong: for every five kills of his mermaids, each big one calls two small ones', () => {
  const { hero, skill, world, foes } = fight('boSaiDong', [id.BoSaiDong], 8);
  const kinds = (): number[] => world.getSummonedValues().map(({ summoned }) => summoned.config.id);
  release(hero);
  const [mermaid] = world.getSummonedValues();
  const kill = (): void => mermaid.dispatch(E_BDActorEvent.KillEnemy, foes[0]);
  for (let i = 0; i < 4; i++) kill();
  runFrame(world);
  expect(kinds()).toEqual([E_SummonedConfigId.MeiRenYu]);
  for (let i = 0; i < 8; i++) kill();
  run(world, 50);
  expect([kinds().length, skill.noCallKillEnemyCount, mermaid.summoned.meiRenYu?.killCount]).toEqual([5, 2, 12]);
  release(hero);
  expect(kinds().filter((kind) => kind === E_SummonedConfigId.MeiRenYu).length).toBe(1);
});
