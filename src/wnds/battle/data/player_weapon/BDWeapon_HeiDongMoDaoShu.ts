// The book opens holes. A hole holds whom it catches, pulls common monsters to its middle and hurts all until it closes. Bosses and
// rival players are never caught, but hurt as long as they stand in it; a rival's heroes soon tear themselves away.
import {
  type PlayerActor,
  type SBDActor,
  SBDBattleSkill1300000,
  SBDWeaponSkillHeiDongMoDaoShu,
  SBDWeaponSkillHeiDongMoDaoShuHole,
} from '../../../../data/struct_battle';
import {
  E_ActorDeadType,
  E_AttackTargetType,
  E_BattleSkillType,
  E_BattleType,
  E_BDActorEvent,
  E_BDWorldEvent,
  E_CampMask,
  E_NumDepth,
  E_WeaponType,
  WEAPON_SKILL_PREV,
} from '../../../../shared/enums';
import { BDPlayer } from '../actors/BDPlayer';
import { isCommon } from '../actors/hits';
import { battleSkill } from '../skill/selects/battleSkill';
import { BDCollision } from '../utils/BDCollision';
import { BDScreen } from '../utils/BDScreen';
import { CampBonus } from '../utils/CampBonus';
import { hit, openZone, setCircle, stepAll } from '../utils/effects';
import { type Apply, all, enlarge, more, ms, or, perStep, rate, row, unread, whole } from '../utils/params';
import { inSectors, nearer, towards } from '../utils/paths';
import { search } from '../utils/search';
import { Bonus } from '../utils/stats';
import { ATTACK_ADD_MP_TAG, BDWeapon } from './BDWeapon';
import { fromStar, isRepeated, moreRepeats, quicken, resetRelease } from './family';
import { weapon } from './weapon';

const { HeiDongMoDaoShu } = E_WeaponType;
const BIG_BLOW = { type: E_BattleSkillType.Weapon, id: HeiDongMoDaoShu };
/**
 * The tag lets small holes bring energy as ordinary attacks do; the blows of big holes go without
 * it.
 */
const BLOW = { ...BIG_BLOW, tag: ATTACK_ADD_MP_TAG };
const FORCE_BLOW = { ...BIG_BLOW, forceKill: true };
const REBORN_KEY = 'PlayerRebornSuperKey';
/** Whoever is so near the middle stays there. */
const MIDDLE = 10;
/** How long a hole holds a hero: with one after the other he would never come to fight. */
const HERO_HOLD_MS = 300;

const widenHoles = enlarge<SBDWeaponSkillHeiDongMoDaoShu>('holeRadius', 'bigHoleRadius');

/**
 * Attacks, releases and the battle skill only put holes into the book. The work is done in step,
 * where each hole first claims its actors and the book then works every claimed actor once. The
 * holes last from step to step, the claims only for one.
 */
export class BDWeapon_HeiDongMoDaoShu extends weapon('wsHeiDongMoDaoShu', () => SBDWeaponSkillHeiDongMoDaoShu, {
  kinds: {
    1: row(
      { holeCreateRadius: whole, _1: unread, holeContinueTime: ms, holeRadius: whole, holeHitDuration: ms },
      { holePowerRate: rate, pullSpeed: perStep },
    ),
    2: row({ bigHoleCreateRadius: whole, bigHoleCount: whole, bigHoleRadius: whole, bigHoleContinueTime: ms, bigHolePowerRate: rate }),
    3(player, _, [share = 0]) {
      const kind = { of: (actor: SBDActor) => actor.attackPower, who: E_CampMask.Hero, depth: E_NumDepth.Equip, isShare: true };
      new CampBonus(player, { ...kind, value: () => rate(share) });
    },
    4: widenHoles,
    5: ({ player }, _, [share = 0]) => void Bonus.amount(player.weapon.attackSpeed, E_NumDepth.Equip, rate(share)),
    6: all(more({ bigHoleCount: whole }), row({ _0: unread, activeSkillAddTime: ms })),
    7: row({ rebornSuperTime: ms, rebornCount: whole, rebornHpRate: or(8000, rate) }),
  },
  begin(player, book) {
    // The event is heard for every player who is dying, so the listener must compare. A return is
    // granted only while rebornCount is above 0.
    player.world.on(E_BDWorldEvent.ProcessPlayerReBorn, book, (dying) => {
      if (dying === player && book.rebornCount > 0) returnToLife(player, book);
    });
  },
  attack(player, book) {
    openSmall(player, book);
    resetRelease(player.world, BDSkill_1300000.of(player.world));
    player.dispatch(E_BDActorEvent.StartReleaseSkill, HeiDongMoDaoShu);
  },
  release(player, book) {
    const { bigHoleRadius: radius, bigHoleCreateRadius, bigHoleContinueTime, activeSkillAddTime } = book;
    const { world } = player;
    const open = (angle: number): void => {
      // The least distance is the hole's own radius, so the player does not stand inside it when
      // the place is chosen. With a radius of 150 and a reach of 400 the middle lies 150 to 400
      // away.
      const place = towards(player, angle, world.dice.random(Math.ceil(radius), bigHoleCreateRadius));
      // The flag is set after createHole has announced the hole, so whoever hears that event
      // cannot count on it. It does stand before the hole is first worked.
      createHole(player, book, place, radius, bigHoleContinueTime + activeSkillAddTime).isBig = true;
    };
    inSectors(world, book.bigHoleCount, open, 0.1);
  },
  step(player, book) {
    updateHole(player, book);
    // An end time of 0 means that no protection runs. It is set back to 0 below, so the two keys
    // are taken away once and not in every step.
    if (book.rebornSuperEndTime === 0 || player.world.gameTime < book.rebornSuperEndTime) return;
    book.rebornSuperEndTime = 0;
    player.removeImmuneMagicDamage(REBORN_KEY);
    player.removeImmunePhysicalDamage(REBORN_KEY);
  },
}) {}

function createHole(
  player: PlayerActor,
  book: SBDWeaponSkillHeiDongMoDaoShu,
  at: { x: number; y: number },
  radius: number,
  life: number,
): SBDWeaponSkillHeiDongMoDaoShuHole {
  const { world } = player;
  const hole = SBDWeaponSkillHeiDongMoDaoShuHole.create();
  hole.endTime = world.gameTime + life;
  // The key is different for each hole. When two overlap, the closing of one does not free an
  // actor whom the other still holds.
  hole.holdKey = `${WEAPON_SKILL_PREV}${HeiDongMoDaoShu}_${hole.uniqId}`;
  openZone(world, at, 0, hole.zone);
  BDScreen.clampZoneInMapMoveBorder(world, hole.zone);
  setCircle(world, hole.zone, radius);
  book.putHole(hole.uniqId, hole);
  world.dispatch(E_BDWorldEvent.Weapon_1003_Hole, hole.zone);
  return hole;
}

/** On an enemy near the player, or anywhere around him. */
function openSmall(player: PlayerActor, book: SBDWeaponSkillHeiDongMoDaoShu): void {
  const { dice } = player.world;
  const { holeRadius, holeCreateRadius, holeContinueTime } = book;
  // With enemies in reach one of them is picked at random, not the nearest. Otherwise the place is
  // random too, but at least one radius away from the player.
  const place = search((found) => {
    BDCollision.retrieveCircle(player, player.x, player.y, holeCreateRadius, BDPlayer.filterTarget, found);
    if (found.size() > 0) return dice.pick(found.getValues());
    return towards(player, dice.fraction() * 360, dice.random(Math.ceil(holeRadius), holeCreateRadius));
  });
  createHole(player, book, place, holeRadius, holeContinueTime);
}

const isTooStrong = ({ player, monster }: SBDActor): boolean => !!player || !!monster?.isBoss;
const isStatue = ({ attackTarget }: SBDActor): boolean => attackTarget?.type === E_AttackTargetType.Statue;

function updateHole(player: PlayerActor, book: SBDWeaponSkillHeiDongMoDaoShu): void {
  const { hole, target } = book;
  // All holes must have claimed before anybody is worked, or a big hole that comes later could not
  // take an actor from a small one.
  stepAll(player, book, hole, catchAll);
  for (let i = target.size() - 1; i >= 0; i--) {
    const actor = player.world.getActor(target.getKeys()[i]);
    // Each id has one hole here, so overlapping holes do not add up their blows or pulls. An actor
    // who has left the world is passed over.
    if (actor) work(player, book, target.getValues()[i], actor);
  }
  target.clear();
}

/**
 * A hero held since 1000 is free from 1300 on. He stays among the hole's targets, so he is not
 * held a second time but is still hurt.
 */
const hasTornAway = ({ hero, move, world }: SBDActor, holdKey: string): boolean =>
  !!hero && world.gameTime - (move.canNotMove.get(holdKey) ?? 0) >= HERO_HOLD_MS;

/** Whoever is caught stays so until the hole closes, even if something takes him out of it; but then he can walk again. */
function catchAll(player: PlayerActor, book: SBDWeaponSkillHeiDongMoDaoShu, hole: SBDWeaponSkillHeiDongMoDaoShuHole): boolean {
  const { world } = player;
  const { target, zone, holdKey } = hole;
  const isOver = world.gameTime > hole.endTime;
  const found = BDCollision.getActorMap();
  // A hole that is over searches nobody. The empty result makes the loop below release everyone
  // whom it still holds.
  if (!isOver) BDCollision.retrieveZone(player, zone, BDPlayer.filterTarget, found);
  // Backwards, because removing an entry moves those behind it.
  for (let i = target.size() - 1; i >= 0; i--) {
    const id = target.getKeys()[i];
    const actor = target.getValues()[i];
    // The object may by now stand for another actor. Then the entry goes and his movement is left
    // alone, since the hold was not put on him.
    if (!actor.isSame(id)) target.removeAtIndex(i);
    else if (!found.get(id) || hasTornAway(actor, holdKey)) actor.move.removeCanNotMove(holdKey);
  }
  for (const actor of found.getValues()) {
    // These are claimed only in steps in which they are found inside. They never enter the hole's
    // targets, and so they are neither held nor hurt after leaving.
    if (isTooStrong(actor)) claim(book, hole, actor.uniqId);
    // A statue is passed over without a claim, so the hole does not hurt it. Whoever is already a
    // target is not held anew, which would restart the time of his hold.
    if (isTooStrong(actor) || isStatue(actor) || hole.getTarget(actor.uniqId)) continue;
    hole.putTarget(actor.uniqId, actor);
    actor.move.putCanNotMove(holdKey, world.gameTime);
    if (actor.monster && isCommon(actor)) world.dispatch(E_BDWorldEvent.Weapon_1003_PullTarget, actor);
  }
  // The map is given back here, so nothing below may read it.
  BDCollision.recoverActorMap(found);
  if (isOver) return true;
  // The claim goes by the list of the caught and not by what was found, so they are hurt even
  // while they are outside.
  for (const id of target.getKeys()) claim(book, hole, id);
  return false;
}

/** One hole works each actor: a big one before a small one, then the youngest. */
function claim(book: SBDWeaponSkillHeiDongMoDaoShu, hole: SBDWeaponSkillHeiDongMoDaoShuHole, id: number): void {
  const other = book.getTarget(id);
  if (!other || (hole.isBig && !other.isBig)) book.putTarget(id, hole);
}

function work(player: PlayerActor, book: SBDWeaponSkillHeiDongMoDaoShu, hole: SBDWeaponSkillHeiDongMoDaoShuHole, actor: SBDActor): void {
  const { gameTime } = player.world;
  const { isBig, zone } = hole;
  const isSoft = !!actor.monster && isCommon(actor);
  // The time is kept by each hole, and 0 means never hit: an actor passing to another hole can be
  // hit at once. With a duration of 500 a hit at 1000 allows the next at 1500.
  const last = hole.getHitTime(actor.uniqId);
  if (last === 0 || gameTime - last >= book.holeHitDuration) {
    hole.putHitTime(actor.uniqId, gameTime);
    const share = (isBig ? book.bigHolePowerRate : book.holePowerRate) * getExtendPowerRate(player);
    // Only a big hole strikes common monsters with forceKill. Bosses, players and others get its
    // plain blow.
    hit(player, actor, BDWeapon.getPower(player) * share, isBig ? (isSoft ? FORCE_BLOW : BIG_BLOW) : BLOW);
  }
  // Squares are compared to spare the root: 6 and 7 away give 85, which is under 100 and counts as
  // near.
  const isNear = (actor.x - zone.x) ** 2 + (actor.y - zone.y) ** 2 < MIDDLE ** 2;
  // The blow above may have killed the actor, so this is asked after it; the dead are not pulled.
  if (!isSoft || isNear || actor.dead.type !== E_ActorDeadType.UnDead) return;
  const { x, y } = nearer(actor, zone, book.pullSpeed);
  actor.x = x;
  actor.y = y;
}

const getExtendPowerRate = ({ world }: PlayerActor): number => 1 + (BDSkill_1300000.of(world)?.powerRate ?? 0);

function returnToLife(player: PlayerActor, book: SBDWeaponSkillHeiDongMoDaoShu): void {
  const { world, living } = player;
  book.rebornCount--;
  // The protection is put on under one key and taken off by the weapon's step once this time is
  // reached.
  book.rebornSuperEndTime = world.gameTime + book.rebornSuperTime;
  player.putImmuneMagicDamage(REBORN_KEY, world.gameTime);
  player.putImmunePhysicalDamage(REBORN_KEY, world.gameTime);
  // Without a boss battle this is false and health is filled up. In the arena a maximum of 1001
  // and a rate of 0.8 give 800, rounded down.
  const isDuel = world.bossBattle?.param.playType === E_BattleType.Arena;
  living.hp = isDuel ? Math.floor(living.maxHpV * book.rebornHpRate) : living.maxHpV;
  world.dispatch(E_BDWorldEvent.PlayerAddHP, living.hp, 0);
}

const strengthen: Apply<SBDBattleSkill1300000, PlayerActor> = all(more({ powerRate: rate }), fromStar(HeiDongMoDaoShu, 1, moreRepeats));

export class BDSkill_1300000 extends battleSkill(1300000, () => SBDBattleSkill1300000, {
  levels: {
    1: moreRepeats,
    2: strengthen,
    // This level changes the book itself and not the skill. A player with another weapon gains
    // nothing from it.
    3(player, _, param) {
      const book = player.player.weapon.wsHeiDongMoDaoShu;
      if (book) widenHoles(player, book, param);
    },
    4: strengthen,
    5: all(moreRepeats, fromStar(HeiDongMoDaoShu, 2, quicken)),
  },
  step(player, skill) {
    const book = player.player.weapon.wsHeiDongMoDaoShu;
    // These holes go into the same book, so the weapon's step works them exactly like those of an
    // attack.
    if (book && isRepeated(player.world, skill)) openSmall(player, book);
  },
}) {}
