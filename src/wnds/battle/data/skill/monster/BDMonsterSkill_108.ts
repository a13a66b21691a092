// Falls apart into smaller ones when it dies.
import { BDMonster } from '../../actors/BDMonster';
import { rate } from '../../utils/params';
import { towards } from '../../utils/paths';
import { deathSkill } from './monsterSkill';

/** They do not fall apart again. */
const TYPE = 108;
const DISTANCE = 30.9;
const SPREAD = 10;

export class BDMonsterSkill_108 extends deathSkill((monster, [count, strength]) => {
  const { world, living, attackPowerV } = monster;
  const share = rate(strength);
  for (let i = 0; i < count; i++) {
    // Health, attack and shown size shrink by the same share: with 0.5, a monster of 1000 maximum
    // health leaves copies of 500.
    const copy = BDMonster.create(world, monster.monster.config, living.maxHpV * share, attackPowerV * share, 0, TYPE);
    if (!copy) return;
    copy.logicForShowScale = share;
    // Each copy lands in a random direction, between 20.9 and 40.9 away from the dead monster.
    Object.assign(copy, towards(monster, world.dice.random(0, 360), DISTANCE + world.dice.random(-SPREAD, SPREAD)));
  }
}) {}
