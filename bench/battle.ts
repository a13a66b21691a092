// What a step of a full battle costs, in time and in garbage.
import { CDHeroBase } from '../src/data/excel';
import { Hero } from '../src/data/struct';
import { type PlayerActor, SBDActor, SBDHit, type SBDWorld } from '../src/data/struct_battle';
import { E_BattleType } from '../src/shared/enums';
import { BDActor } from '../src/wnds/battle/data/actors/BDActor';
import { BDBullet } from '../src/wnds/battle/data/actors/BDBullet';
import { BDMove } from '../src/wnds/battle/data/actors/BDMove';
import { BDPlayer } from '../src/wnds/battle/data/actors/BDPlayer';
import { BDCollision } from '../src/wnds/battle/data/utils/BDCollision';
import { addMonster, runFrame, startTeamBattle } from '../test/support/battle';
import { fixturePlayer } from '../test/support/player';
import { bench, benchHeap } from './bench';

const MONSTERS = 200;
const BULLETS = 100;
/**
 * Seats 0 to 8, filled with the first nine heroes of the table.
 */
const HEROES = 9;

/** With a full team. */
const owner = fixturePlayer();
const team = owner.heroMgr.getHeroTeam(owner.heroMgr.onBattleTeam);
for (let seat = 0; seat < HEROES; seat++) {
  const configId = CDHeroBase.dataMap.getKeys()[seat];
  // The player has to own a hero before it takes its seat in the team.
  owner.heroMgr.putHero(configId, Hero.create({ configId, level: 10, starLevel: 10 }));
  team?.putHero(seat, configId);
}
/**
 * Made only after the team is complete, since shoot counts on nine heroes in the field.
 */
const world = startTeamBattle(E_BattleType.Quick, [owner]);
const player = world.ctrlPlayer as PlayerActor;
for (let i = 0; i < MONSTERS; i++) {
  // Evenly around the centre, at distances from 80 to 280: number 50 of 200 stands a quarter turn
  // from number 0.
  const angle = (i / MONSTERS) * 2 * Math.PI;
  const distance = 80 + 200 * world.dice.fraction();
  // So much health keeps them alive through all measurements. Were they to die, shoot would put
  // bullets in their place.
  addMonster(world, { x: Math.cos(angle) * distance, y: Math.sin(angle) * distance, hp: 1e9 });
}

/** Keeps as many bullets in the air. */
function shoot({ actor }: SBDWorld): void {
  // Counts actors of all kinds: one player, 9 heroes, 200 monsters and 100 bullets make 310.
  // Whatever has left the field is made up for with bullets.
  while (actor.size() < 1 + HEROES + MONSTERS + BULLETS) {
    const shot = BDBullet.create(player, null, 1, BDPlayer.filterTarget, BDBullet.processBulletMultipleTarget);
    shot.bullet.attackMaxCount = 5;
    BDActor.setWidthHeight(shot, 20, 20);
    BDActor.setConfigBaseMoveSpeed(shot, 400);
    BDMove.setMoveAngle(shot, world.dice.random(0, 359));
    // Added last, when size, speed and direction are set. This also raises the count that ends the
    // loop.
    BDActor.addActor(shot);
  }
}

const fight = (): void => {
  shoot(world);
  runFrame(world);
};
// First, so that it is always the same minute of the battle.
benchHeap('a step with 200 monsters, 9 heroes and 100 bullets', fight);
bench('the same', fight, { limitMs: 6 });
// Spent bullets are not replaced here, so the field gets emptier while this runs, and the limit is
// lower.
bench('the same without new bullets', () => runFrame(world), { limitMs: 4 });

bench('an actor, made and given back', () => SBDActor.create().destroy(), { limitMs: 0.02 });
/**
 * Taken once, outside the measured function, so that only the hit itself counts.
 */
const target = world.getMonsterValues()[0];
bench('a hit', () => {
  const hit = SBDHit.create();
  hit.sender = player;
  hit.power = 1;
  BDActor.receiveHit(target, hit);
});
const found = BDCollision.getActorMap();
bench('search in a sector', () => {
  BDCollision.retrieveArc(player, 0, 0, 200, 33, 120, BDPlayer.filterTarget, found);
  // The same map serves all calls and has to be empty for the next one.
  found.clear();
});
