// Heroes at work are seen where the player has stationed them. Others, whom he could win, stroll before the mansion.
import { AudioMgr } from '../../../../api/audio/AudioMgr';
import { MathUtils } from '../../../../api/math/MathUtils';
import { HashMap } from '../../../../api/struct/HashMap';
import { assign } from '../../../../api/utils/assign';
import { CDHeroBase } from '../../../../data/excel';
import { MyServer } from '../../../../data/MyServer';
import { type HeroActor, SBIZHero, SBIZHeroMansionFree, type VenueActor } from '../../../../data/struct_business';
import { E_ActorCanClickType, E_BIZActorEvent, E_BIZActorMainType, E_BIZVenueType, E_BIZWorldEvent } from '../../../../shared/enums';
import { BusinessConstant } from '../../../../shared/server_data/SDConstant';
import { BIZActor } from '../BIZActor';
import { BIZMove } from '../BIZMove';
import { BIZStroll } from '../BIZStroll';
import { businessHooks } from '../businessHooks';
import { BIZMansion } from '../mansion/BIZMansion';
import { updatePathForStrollInFloor1 } from '../mansion/strollPath';
import { getHalfView, getViewMiddle } from '../mansion/view';
import { BIZStreet } from '../street/BIZStreet';
import { BIZVenue } from '../venue/BIZVenue';
import { BIZHeroSkill } from './BIZHeroSkill';
import { leaveHall, updateInVenue } from './workInHall';
import { updateInMansion } from './workInMansion';

/**
 * Puts heroes into venues, gives them their steps and answers taps on them. A check at intervals
 * compares the player's stationing with the heroes present, then destroys and creates actors until
 * the two agree. Creation fills in the hero's data, finds him a starting place and hands him to
 * the venue; entering and leaving keep the venue's three hero maps in step. Heroes with an
 * `unRecruit` part are passed over when the check removes people. `posts` is shared by all venues
 * and holds just the result of the latest findPosts.
 */
const { Mansion, Street } = E_BIZVenueType;
const SCALE = 0.299;
const CHECK_MS = 188;
/** Who wants to introduce himself comes up to the guests' line, from the first place to the second: x, and y from the line. */
const INTRODUCTION = [
  [476, -236],
  [288, -68],
] as const;

const NOBODY = [] as const;
/** Heroes who should be in a venue, with the shop in which they work. */
const posts = new HashMap<number, number>();

export class BIZHero {
  /** Keeps those who are in a venue equal to those whom the player has stationed there. */
  static updateHero(venue: VenueActor): void {
    const { heroSkillInfo: info, venueType } = venue.venue;
    const { gameTime } = venue.world;
    // Without the mansion's places a hero could not be set down there. The next check time is left
    // as it is in that case, so the check runs as soon as they are known.
    if (gameTime < info.nextCheckHeroTime || !BIZMansion.places) return;
    // The venue type lengthens the pause a little, so venues drift apart instead of checking in
    // the same frame: type 3 waits 191.
    info.nextCheckHeroTime = gameTime + CHECK_MS + venueType;
    findPosts(venueType);
    const present = info.getHeroValues();
    // Runs backwards because destroying an actor can shorten the list.
    for (let i = present.length - 1; i >= 0; i--) {
      const { hero } = present[i];
      // The shop is compared, not just his presence. A hero moved from shop 4 to shop 7 is removed
      // here, and once he is out of the map the loop below creates him for shop 7.
      if (!hero.unRecruit && posts.get(hero.config.id) !== hero.buildingId) BIZActor.destroy(present[i]);
    }
    // Keys and values of `posts` share their order, so the index leads from a hero to his shop.
    for (const [i, heroId] of posts.getKeys().entries()) {
      const actor = info.getHero(heroId) ? null : BIZHero.create(venue, heroId, false, true, posts.getValues()[i]);
      if (actor) venue.dispatch(E_BIZActorEvent.UpdateAccreditHeroInfo, actor);
    }
  }

  /** `isTalkDone`: one who could be won has introduced himself. */
  static create(venue: VenueActor, heroId: number, isFree: boolean, isTalkDone = true, buildingId = 0): HeroActor | null {
    const config = CDHeroBase.getData(heroId);
    if (!config) return null;
    const hero = assign(SBIZHero.create(), { config, buildingId, venueType: venue.venue.venueType });
    if (isFree) hero.unRecruit = assign(SBIZHeroMansionFree.create(), { talkDone: isTalkDone });
    const actor = BIZActor.create({ mainType: E_BIZActorMainType.Hero, name: config.name, currVenue: venue }, { hero });
    actor.putCanClick(E_ActorCanClickType.Hero, 1);
    assign(actor.showConfig, { action: 'Run', aniSpeed: 1, scaleX: SCALE, scaleY: SCALE });
    BIZMove.setMoveSpeed(actor, BusinessConstant.BASE_STROLL_MOVE_SPEED);
    // The starting place depends on the venue, the shop and `unRecruit`, so all of these are set
    // before. The venue receives him only when he has a place.
    generateEnter(actor);
    BIZVenue.addActor(venue, actor);
    return actor;
  }

  /**
   * Files him by actor id and by hero id. updateHero looks into `heroSkillInfo`, so without that
   * entry it would create the same hero again at the next check.
   */
  static enterVenue(actor: HeroActor): void {
    const { venue } = actor.currVenue;
    venue.putHero(actor.uniqId, actor);
    venue.putConfigHero(actor.hero.config.id, actor);
    venue.heroSkillInfo.putHero(actor.hero.config.id, actor);
  }

  static leftVenue(actor: HeroActor): void {
    const { venue } = actor.currVenue;
    // Comes first, while his venue still lists him, so that his order and his locks are given up
    // before he is gone.
    leaveHall(actor);
    venue.removeHero(actor.uniqId);
    venue.removeConfigHero(actor.hero.config.id);
    venue.heroSkillInfo.removeHero(actor.hero.config.id);
    // Comes last because the rates are summed over the heroes still listed; any earlier, he would
    // count among them.
    BIZHeroSkill.updateRates(actor.currVenue);
  }

  /** One step. */
  static update(actor: HeroActor): void {
    const { hero, currVenue } = actor;
    const { venueType } = currVenue.venue;
    BIZHeroSkill.updateJobSkillLevel(actor);
    if (hero.unRecruit) {
      // Until his talk is done he gets no stroll, which would cut into the walk he was given at
      // his creation.
      if (hero.unRecruit.talkDone) updatePathForStrollInFloor1(actor, hero.unRecruit.rm);
    } else if (venueType === Mansion) updateInMansion(actor);
    else if (venueType === Street) BIZStroll.update(actor, hero.randomWalk);
    else updateInVenue(actor);
  }

  static click(actor: HeroActor): boolean {
    const { hero, world, currVenue } = actor;
    AudioMgr.playEffect('zhaolan');
    // Each tap counts until `clickDone` is set. Only this case returns true; a tap on a stationed
    // hero of the mansion is passed on, yet the result is false.
    if (hero.unRecruit && !hero.unRecruit.clickDone) {
      hero.unRecruit.clickCount++;
      world.dispatch(E_BIZWorldEvent.ClickUnRecruitHero, actor);
      return true;
    }
    if (!hero.unRecruit && currVenue.venue.venueType === Mansion) businessHooks.tapHero(hero.config.id);
    return false;
  }
}

function findPosts(venueType: E_BIZVenueType): void {
  const { business } = MyServer.sdPlayer;
  // Emptied for each venue, so the posts of one venue never mix with those of another.
  posts.clear();
  if (venueType === Street) {
    for (const { id, unlockTime, accreditMgr } of business.streetMgr.getBuildingValues())
      if (unlockTime > 0) addPosts(accreditMgr.getAccreditHeroValues(), id);
  } else addPosts(business.getVenue(venueType)?.accreditMgr.getAccreditHeroValues() ?? NOBODY, 0);
}

/** An empty slot holds a value below 1. */
function addPosts(slots: readonly number[], place: number): void {
  for (const heroId of slots) if (heroId > 0) posts.put(heroId, place);
}

/**
 * The street and the other halls are dealt with first, so the remaining cases all belong to the
 * mansion: stationed, strolling, or about to introduce himself.
 */
function generateEnter(actor: HeroActor): void {
  const { hero, currVenue: venue } = actor;
  const { venueType } = venue.venue;
  const { line = 0, hero: post = [0, 0] } = BIZMansion.places ?? {};
  if (venueType === Street) {
    // Kept on `randomWalk`, which the stroll is handed later, so the place where he starts and the
    // places he goes to follow one rule.
    hero.randomWalk.nextPosFunc = () => BIZStreet.getCanWalkRandomPos(venue, hero.buildingId);
    const { x, y } = hero.randomWalk.nextPosFunc();
    assign(actor, { x, y });
  } else if (venueType !== Mansion) BIZVenue.getCanWalkRandomPos(venue, actor);
  else if (!hero.unRecruit) [actor.x, actor.y] = post;
  else if (hero.unRecruit.talkDone) {
    const half = getHalfView(venue);
    actor.x = getViewMiddle(venue) + MathUtils.random(-half, half);
    // In a venue 1000 high, an actor of height 200 starts at y = -700.
    actor.y = -actor.height - venue.height / 2;
  } else {
    // With the line at y = 500 he starts at (476, 264) and walks to (288, 432).
    const [[x, dy], [toX, toDy]] = INTRODUCTION;
    assign(actor, { x, y: line + dy });
    BIZMove.goStraight(actor, { x: toX, y: line + toDy });
  }
}
