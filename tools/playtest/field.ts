// A fight that shows what one skill does: the player walks in a circle through a dense field of enemies who only stand there. His side
// loses HP all the time, and who falls among the enemies is replaced. Skills are released at an interval.
import { CDBattleEnergy } from '../../src/data/excel';
import { Hero, Weapon } from '../../src/data/struct';
import type { PlayerActor, SBDActor, SBDHit, SBDWorld } from '../../src/data/struct_battle';
import {
  E_BattleSkillType,
  E_BattleType,
  E_BDActorEvent,
  E_BDWorldEvent,
  E_HeroAttrType,
  type E_HeroConfigId,
  E_NumDepth,
  type E_WeaponType,
} from '../../src/shared/enums';
import { SDHero } from '../../src/shared/server_data/SDHero';
import { attackerOf } from '../../src/wnds/battle/data/actors/attackerOf';
import { BDActor } from '../../src/wnds/battle/data/actors/BDActor';
import { BDHero } from '../../src/wnds/battle/data/actors/BDHero';
import { BDWorld } from '../../src/wnds/battle/data/BDWorld';
import { BDLevelupRes } from '../../src/wnds/battle/data/levelup/BDLevelupRes';
import { BDWeapon } from '../../src/wnds/battle/data/player_weapon/BDWeapon';
import { NORMAL_ATTACK_SKILL_ID } from '../../src/wnds/battle/data/skill/BDSkill';
import { hit } from '../../src/wnds/battle/data/utils/effects';
import { towards } from '../../src/wnds/battle/data/utils/paths';
import { base } from '../../src/wnds/battle/data/utils/stats';
import { addMonster, ownerOf, runFrame, startTeamBattle } from '../../test/support/battle';

const TOP_STAR = 10;
const FOES = 100;
const FEW = 8;
const FIELD = 360;
/** A speed at which nobody gets anywhere, but which can be slowed. */
const CREEP = 0.01;
const BEAT_MS = 500;
/** Longer than skills go on. */
const RELEASE_EVERY_MS = 12_000;
/** They may have to wait for a target; what is left of their energy then goes. */
const WAIT_MS = 2000;
/** The share of its HP that the player's side loses, and that of creatures in each beat. */
const LOSS = 0.86;
const LOSS_OF_UNITS = 0.1;
/** What it counts, in attacks, to kill somebody at a blow. */
const OUTRIGHT = 100;
/** As with good equipment: some skills count it. */
const CRIT = 0.2;

/** Of the one who has the skill, of those beside him on average, and of all creatures. Power and HP are in attacks. */
export const NUMBERS = { attacks: 0, releases: 0, power: 0, crit: 0, critPower: 0, hp: 0, reach: 0, speed: 0 };
export type Numbers = typeof NUMBERS;
export const COUNTS = {
  /** Of the skill, in attacks of its owner. A weapon's is made of ordinary attacks and the active skill. */
  damage: 0,
  /** One hit of it on average, in attacks of whoever deals it. */
  blow: 0,
  plain: 0,
  special: 0,
  crits: 0,
  healed: 0,
  /** HP that were not lost. */
  spared: 0,
  held: 0,
  slowed: 0,
  orbs: 0,
  /** Whether the player rises again. */
  lives: 0,
};
export type Counts = typeof COUNTS;
export type Tally = Counts & Record<'own' | 'mates' | 'units', Numbers>;

/** With few enemies, who stand far away; longer; and so that he who has the skill, or the heroes beside him, get their energy by themselves. */
export type Mode = 'usual' | 'sparse' | 'long' | 'own' | 'mates';

export interface Skill {
  /** The first one has it, unless the player does. */
  readonly heroes: readonly E_HeroConfigId[];
  readonly isHeros?: boolean;
  readonly weapon?: E_WeaponType;
  /** Lets the tables end with a level. */
  readonly cut?: (level: number) => void;
  /** Gives or takes what the tables don't tell; level 0 is to be without it. */
  readonly begin?: (world: SBDWorld, level: number) => void;
  readonly isIts: (hit: SBDHit, isOwn: boolean, byUnit: boolean) => boolean;
}

export function fight({ heroes, isHeros, weapon, cut, begin, isIts }: Skill, level: number, seed: number, mode: Mode): Tally {
  const tally: Tally = { ...COUNTS, own: { ...NUMBERS }, mates: { ...NUMBERS }, units: { ...NUMBERS } };
  const owner = ownerOf([]);
  const owned = heroes.map((configId, i) => Hero.create({ configId, level: 10, starLevel: isHeros && i === 0 ? TOP_STAR : 5 }));
  for (const hero of owned) owner.heroMgr.putHero(hero.configId, hero);
  if (weapon) {
    owner.weaponMgr.putWeapon(weapon, Weapon.create({ id: weapon, level: 1, topped: TOP_STAR }));
    owner.weaponMgr.useWeaponId = weapon;
  }
  cut?.(level);
  const world = startTeamBattle(E_BattleType.Tower, [owner]);
  world.dice.roll(seed);
  const player = world.ctrlPlayer as PlayerActor;
  const team = owned.map((hero) => BDHero.create(world, hero)).filter((hero) => !!hero);
  const self = isHeros ? team[0] : player;
  const mates: readonly SBDActor[] = [player, ...team].filter((one) => one !== self);
  for (const mate of mates) base(mate.critRate, CRIT);
  const powerOf = ({ attackPower }: SBDActor): number => attackPower.getV(E_NumDepth.Config);
  const attack = isHeros ? SDHero.getHeroAttrNum(owner, heroes[0], E_HeroAttrType.Attack) : powerOf(player);
  begin?.(world, level);

  const fallen: SBDActor[] = [];
  const place = (x: number, y: number, hp: number): void => {
    const foe = addMonster(world, { x, y, hp });
    BDActor.setConfigBaseMoveSpeed(foe, CREEP);
    foe.on(E_BDActorEvent.Dead, fallen, () => void fallen.push(foe));
  };
  const random = (): number => world.dice.random(-FIELD, FIELD);
  for (let i = 0; i < (mode === 'sparse' ? FEW : FOES); i++) {
    const at = mode === 'sparse' ? towards({ x: 0, y: 0 }, (360 / FEW) * i, FIELD + random() / 6) : { x: random(), y: random() };
    place(at.x, at.y, i % 3 ? 1e4 * attack : 1.2 * powerOf(player));
  }

  let hits = 0;
  const numbersOf = (one: SBDActor): Numbers => (one === self ? tally.own : one.summoned ? tally.units : tally.mates);
  world.on(E_BDWorldEvent.ActorReceiveHit, tally, (target, blow) => {
    const { sender, crit } = blow;
    if (!sender) return;
    if (!target.monster) {
      if (target.living) tally.spared -= blow.power / target.living.maxHpV;
      return;
    }
    if (crit) tally.crits++;
    const attacker = attackerOf(sender);
    const by = attacker.summoned?.belongActor ?? attacker;
    if (!isIts(blow, by === self, !!attacker.summoned)) return;
    const power = Math.min(blow.power / attack, OUTRIGHT);
    hits++;
    tally.blow += blow.power / powerOf(by);
    tally.damage += power;
    tally[BDWeapon.isNormalAttack(blow) ? 'plain' : 'special'] += power;
  });
  world.on(E_BDWorldEvent.ActorReceiveHealing, tally, (one, { num }) => void (tally.healed += num / (one.living?.maxHpV ?? 1)));
  world.on(E_BDWorldEvent.ActorStartReleaseSkill, tally, (one, id) => {
    if (id === NORMAL_ATTACK_SKILL_ID && !one.monster && one !== player) numbersOf(one).attacks++;
  });
  // Some weapons tell only him.
  player.on(E_BDActorEvent.StartReleaseSkill, tally, () => void numbersOf(player).attacks++);

  const tormentor = addMonster(world, { x: 9999, hp: 1e12 });
  const torment = { type: E_BattleSkillType.Monster, id: 101 };
  const [orb] = CDBattleEnergy.dataMap.getValues();
  const beats = (mode === 'usual' || mode === 'sparse' ? 3 : 5) * (RELEASE_EVERY_MS / BEAT_MS);
  for (let beat = 1; beat <= beats; beat++) {
    while (world.gameTime < beat * BEAT_MS) {
      Object.assign(player.player, { inTouch: true, touchAngle: world.gameTime / 5 });
      runFrame(world);
      for (const { x, y, living } of fallen.splice(0)) place(x, y, living?.maxHpV ?? 1);
    }
    BDLevelupRes.addRes(world, orb, player.x, player.y);
    for (const one of [self, ...mates, ...world.getSummonedValues()]) {
      const { living } = one;
      const isMate = mates.includes(one);
      const numbers = numbersOf(one);
      const share = 1 / beats / (isMate ? mates.length : 1);
      numbers.power += (share * one.attackPowerV) / (isMate ? powerOf(one) : attack);
      numbers.crit += share * one.critRateV;
      numbers.critPower += share * one.critPowerRateV;
      numbers.hp += (share * (living?.maxHpV ?? 0)) / attack;
      numbers.reach += share * one.attackDistanceV;
      numbers.speed += share * one.move.speedV;
      if (!living || living.hp <= 0) continue;
      const loss = one.summoned ? LOSS_OF_UNITS : Math.max(LOSS / beats, living.hp / living.maxHpV - 1 + (LOSS * beat) / beats);
      tally.spared += loss;
      hit(tormentor, one, loss * living.maxHpV, torment);
    }
    for (const { frost, sleep, vertigo, move } of world.getMonsterValues()) {
      if (frost.endTime.size() + sleep.endTime.size() + vertigo.endTime.size() + move.canNotMove.size()) tally.held++;
      if (move.speedV) tally.slowed += 1 - move.speedV / CREEP;
    }
    const sinceLast = (beat * BEAT_MS) % RELEASE_EVERY_MS;
    const isTime = sinceLast === BEAT_MS;
    if (!isTime && sinceLast > 0 && sinceLast < WAIT_MS) continue;
    for (const hero of team) if (mode !== (hero === self ? 'own' : 'mates')) BDHero.setMp(hero, isTime ? hero.hero.maxMpV : 0);
    player.player.weapon.mp = isTime ? player.player.weapon.config.mp : 0;
    player.player.weapon.wantToRelease = isTime;
  }
  // With the energy for the next one.
  for (const hero of team) numbersOf(hero).releases += hero.hero.skillReleaseCount + Math.min(1, hero.hero.mp / hero.hero.maxMpV);
  const done = { ...tally, blow: tally.blow / (hits || 1), orbs: world.bossBattle?.levelupRes?.energy ?? 0 };
  hit(tormentor, player, 1e15, torment);
  done.lives = player.living.hp > 0 ? 1 : 0;
  BDWorld.destroy(world);
  return done;
}
