// The heroes who fight beside the players. Each has a special skill, for which his normal attacks gather MP.

import { ArrayUtils } from '../../../../api/utils/ArrayUtils';
import { assign } from '../../../../api/utils/assign';
import { CDHeroBase } from '../../../../data/excel';
import type { Hero } from '../../../../data/struct';
import { CampHeroMgr, type HeroActor, SBDActor, SBDHero, SBDLiving, type SBDWorld } from '../../../../data/struct_battle';
import {
  BDHeroSkillReleaseDelayTimeMax,
  E_ActorDeadType,
  E_ActorMainType,
  E_BattleConfig,
  E_BattleMode,
  E_BattleSkillType,
  E_BattleType,
  E_BDActorEvent,
  E_BDHeroSkillReleaseType,
  E_BDUpdateIndex,
  E_BDWorldEvent,
  E_Camp,
  E_HeroAttrType,
  E_NumDepth,
  E_TalentSkill,
  HERO_HAVE_HP,
} from '../../../../shared/enums';
import { CommonConstant } from '../../../../shared/server_data/SDConstant';
import { SDHero } from '../../../../shared/server_data/SDHero';
import { BDWorld } from '../BDWorld';
import { heroFavour } from '../buff/favours';
import { BDSkill } from '../skill/BDSkill';
import { takeFreeRelease } from '../skill/freeRelease';
import { members } from '../slots';
import { BDBattleCoverMode } from '../utils/BDBattleCoverMode';
import { rate } from '../utils/params';
import { base } from '../utils/stats';
import { BDActor } from './BDActor';
import { BDHeroEquip } from './BDHeroEquip';
import { BDLiving } from './BDLiving';
import { BDMove } from './BDMove';
import { BDNormalAttack } from './BDNormalAttack';
import { BDPlayer, versusHpRate } from './BDPlayer';
import { forgetLostTarget, strikeOrShoot } from './fighters';
import { aimInReach, approachTarget, findAttackTarget, setHeroPos, updateFollow } from './heroMove';
import { talentParams } from './playerTalents';

/** How often a hero looks for another target when the present one is out of reach. */
const FIND_EVERY_MS = 1600;
/**
 * Given to each hero's agent when he joins the crowd.
 */
const RADIUS = 36;
/**
 * A reach above 924 takes 1024 minus reach below this; the mass is then drawn from the dice
 * instead, so it does not sink further or turn negative.
 */
const LIGHTEST = 100;
/**
 * Twice the 1024 from which a hero's mass is reckoned.
 */
const PLAYER_MASS = 2048;
const PLAYER_RADIUS = 8;
/** In development, for all heroes. */
const DEBUG_REBORN_MS = 2000;
/**
 * Stands in for the battle's own HP rate only where that is above 1.
 */
const DEBUG_HP_RATE = 50;

/** Of the listeners who may forbid a normal attack. */
const answer: boolean[] = [];

/**
 * A hero who is down keeps his place in the world: `deadTime` above 0 marks him, while `dead.type`
 * stays UnDead. Code that asks whether a hero can act therefore has to look at both, as
 * BDActor.canReleaseSkill does.
 */
export class BDHero {
  /** Seats of a formation defence around the middle of the map, in degrees: four near ones, then five far ones. */
  static readonly BATTLE_HERO_FORMATION_POS_RADIAN_NINE = [135, 45, 225, 315, 90, 162, 18, 234, 306];

  /**
   * Null when nothing is owned or the id has no config, and then nothing has been registered. The
   * order counts: the numbers and `living` are set before addActor, because its defaults give a
   * heal rate only to an actor that has `living` already.
   */
  static create(world: SBDWorld, owned: Hero | null, campIndex = 0): HeroActor | null {
    const config = owned && BDHero.getConfig(owned.configId);
    if (!config) return null;
    const hero = SBDActor.create() as HeroActor;
    assign(hero, { world, campIndex, camp: E_Camp.Player, actorMainType: E_ActorMainType.Hero, aAName: config.name });
    assign(hero, { hero: SBDHero.create() });
    hero.hero.config = config;
    hero.hero.campIndex = campIndex;
    initHero(hero);

    const { campHero } = BDHero.getCampMgr(world, campIndex);
    // Counted before the hero is put in, so the first one gets seat 0 and `posIndex` 1.
    const seat = campHero.size();
    hero.hero.posIndex = seat + 1;
    campHero.put(config.id, hero);
    // In a world that does not run its logic the hero gets no special skill, but still enters with
    // his listeners and numbers.
    if (!world.stopRunLogic) initSpecial(hero);
    initListener(hero);
    BDActor.addActor(hero);
    setHeroPos(hero, seat);
    BDHeroEquip.process(hero);
    initPlayerAddition(hero, owned.level);
    world.dispatch(E_BDWorldEvent.HeroCreate, hero);
    return hero;
  }

  /**
   * Runs after BDMove.update of the same step. While he is down only `deadUpdate` is called, so he
   * neither follows, aims nor attacks.
   */
  static update(hero: HeroActor): void {
    const self = hero.hero;
    if (!self.config) return;
    // The question itself raises him when he is due, and the rest of this step then already runs
    // for him.
    if (self.deadTime > 0 && !returns(hero)) {
      self.deadUpdate?.(hero);
      return;
    }
    forgetLostTarget(self);
    // Asked in each step until he has an agent, since a side may have no crowd.
    if (!self.agent) joinCrowd(hero);
    // On his way back to his player he has no target; for a skill that is asked for whoever is in reach will do.
    if (!self.attackTarget && isTapped(hero)) aimInReach(hero);
    self.updateFunc?.(hero, E_BDUpdateIndex.Common);
    updateFollow(hero);
    BDNormalAttack.update(hero, self.normalAttack);
    const isAway = self.followPlayer || (self.followFormation && !E_BattleConfig.HeroHoldTheLineInRing);
    if (!isAway && BDMove.canMove(hero) && wantsTarget(hero)) findAttackTarget(hero);
    updateAttackTarget(hero);
    // Last, so that the agent stands where this update has left the hero.
    self.agent?.position.setTo(hero.x, hero.y);
  }

  /** A tap on the hero's button counts for a moment, and once. Heroes who need none are always ready. */
  static isCanReleaseSkill(hero: HeroActor): boolean {
    // Only side 0 in click mode depends on taps. For all others the answer is true and nothing is
    // spent.
    const { world, campIndex } = hero;
    if (campIndex !== 0 || world.heroMgr.skillReleaseType !== E_BDHeroSkillReleaseType.Click) return true;
    const isDue = isTapped(hero);
    // Cleared even when the tap came too late. A second question right after it gets false,
    // because 0 means no tap.
    hero.hero.clickReleaseSkillTime = 0;
    return isDue;
  }

  /**
   * Whether a special skill may start now, and in `releaseNoCostMp` whether for nothing. What the answer takes, a free release or
   * a tap, is spent with it: so it comes last among a skill's conditions.
   */
  static defCheckReleaseSkill(hero: HeroActor, needsNoTarget = false): boolean {
    const { mp, maxMpV } = hero.hero;
    // First, so that a hero who cannot act loses neither a free release nor a tap.
    if (!BDHero.isIdle(hero, needsNoTarget)) return false;
    hero.hero.releaseNoCostMp = takeFreeRelease(hero);
    // A free release leaves the tap untouched. MP is compared before the tap is asked for, so a
    // tap made with too little MP is kept until its time runs out. The MP are not taken here.
    return hero.hero.releaseNoCostMp || (mp >= maxMpV && BDHero.isCanReleaseSkill(hero));
  }

  /** Whether he could act, and on whom. */
  static isIdle(hero: HeroActor, needsNoTarget = false): boolean {
    const { attackTarget } = hero.hero;
    // An action under way is checked separately, because canReleaseSkill leaves it out.
    if (hero.releaseSkill.doing || !BDActor.canReleaseSkill(hero)) return false;
    return needsNoTarget || (!!attackTarget && BDActor.inAttackDistance(hero, attackTarget));
  }

  /**
   * The event carries the amount asked for, not what fitted in: at 95 of 100 MP, adding 10 gives
   * 100 and reports 10.
   */
  static addMp(hero: HeroActor, amount: number): void {
    BDHero.setMp(hero, hero.hero.mp + amount);
    hero.world.dispatch(E_BDWorldEvent.ActorReceiveMagic, hero, amount);
  }

  /**
   * Capped at the top only; a value below 0 is kept. The event goes out even if nothing has
   * changed.
   */
  static setMp(hero: HeroActor, mp: number): void {
    hero.hero.mp = Math.min(mp, hero.hero.maxMpV);
    hero.dispatch(E_BDActorEvent.UpdateHeroMp);
  }

  /** The heroes of a side. */
  static getCampMgr(world: SBDWorld, campIndex: number): CampHeroMgr {
    // Made with its crowd on the first request, so callers need not check for null.
    const known = world.getCampHero(campIndex);
    if (known) return known;
    const camp = CampHeroMgr.create();
    camp.campIndex = campIndex;
    camp.heroRvo = BDWorld.createCrowd();
    world.putCampHero(campIndex, camp);
    return camp;
  }

  /** On the actor's side. */
  static getHeroByConfigId({ world, campIndex }: SBDActor, id: number): HeroActor | null {
    // Asks the world directly, so that a mere lookup does not create a side.
    return world.getCampHero(campIndex)?.getCampHero(id) ?? null;
  }

  static getConfig(id: number): CDHeroBase | null {
    return CDHeroBase.getData(id);
  }

  /** Goes down. He stays where he lies, and nobody finds him, until he returns. */
  static dead(hero: HeroActor): void {
    const { world, living, hero: self } = hero;
    // Another death while he lies there does not put off his return.
    if (self.deadTime > 0) return;
    if (living) living.hp = 0;
    // At least 1, because 0 means that he stands: a death at game time 0 would otherwise go
    // unnoticed.
    self.deadTime = Math.max(1, world.gameTime);
    self.rebornTime = world.gameTime + (E_BattleConfig.DebugHeroAllStar ? DEBUG_REBORN_MS : CommonConstant.heroRebornTime);
    BDSkill.stopRelease(hero, true);
    hero.dispatch(E_BDActorEvent.HeroDead);
  }

  /** Back at his player's side. */
  static reborn(hero: HeroActor): void {
    const { living, hero: self } = hero;
    // Both update and the listener for the player's return come here; for one who stands it does
    // nothing.
    if (self.deadTime === 0) return;
    self.deadTime = self.rebornTime = 0;
    if (living) living.hp = Math.floor(living.maxHpV);
    self.splashMove = true;
    hero.dispatch(E_BDActorEvent.Reborn);
  }

  static destroy(hero: HeroActor): void {
    const { campHero } = BDHero.getCampMgr(hero.world, hero.campIndex);
    const { id } = hero.hero.config;
    // The entry is kept by config id. If another hero with the same config has taken it, it stays
    // his.
    if (campHero.get(id) === hero) campHero.remove(id);
  }
}

/**
 * 0 stands for no tap. The last moment of the allowed delay still counts.
 */
const isTapped = ({ world, hero: { clickReleaseSkillTime } }: HeroActor): boolean =>
  clickReleaseSkillTime > 0 && world.gameTime - clickReleaseSkillTime <= BDHeroSkillReleaseDelayTimeMax;

/**
 * Needs `world`, `campIndex` and `config` on the hero, as the owner and his attributes are looked
 * up through them.
 */
function initHero(hero: HeroActor): void {
  const { world, hero: self } = hero;
  const { config } = self;
  const { bossBattle } = world;
  const owner = BDWorld.getSDPlayer(hero);
  const attribute = (id: E_HeroAttrType): number => SDHero.getHeroAttrNum(owner, config.id, id, false, true);
  self.attackType = BDNormalAttack.getType(config.attackType);
  self.attackSubType = BDNormalAttack.getSubType(self.attackType, config.attackType);
  // In this battle type he stays at least 100 inside half the view's width: with a half width of
  // 375, a configured distance of 300 becomes 275. Elsewhere infinity leaves the configured
  // distance as it is.
  const widest = bossBattle?.param.playType === E_BattleType.Gif ? world.halfViewWidth - 100 : Number.POSITIVE_INFINITY;
  base(self.followDistance, Math.min(config.followDistance, widest));
  BDActor.setConfigBaseMoveSpeed(hero, config.moveSpeed);
  base(hero.attackDistance, config.attackDistance);
  base(hero.attackCD, attribute(E_HeroAttrType.AttackSpeed));
  base(hero.attackPower, attribute(E_HeroAttrType.Attack));
  base(hero.critRate, attribute(E_HeroAttrType.CritRate));
  base(hero.injuryFreeRate, attribute(E_HeroAttrType.DamageReductionRate));
  base(self.maxMp, config.mp);
  // A share that the whole battle asks for.
  const { heroMpNeed } = world.chapterBuff;
  // Reads the value at the Equip depth rather than its own, so the addition does not feed on
  // itself. With 100 MP there and a need of 0.2 it adds 20.
  self.maxMp.addSender(E_NumDepth.FixedSkillBuff, () => self.maxMp.getV(E_NumDepth.Equip) * heroMpNeed.getV(E_NumDepth.Final));
  // `maxMp` does not notice by itself that the battle's share has changed, so it is told to reckon
  // this depth again.
  heroMpNeed.addReceiver(E_NumDepth.Final, () => self.maxMp.setRefresh(E_NumDepth.FixedSkillBuff), self, 0, false);

  if (E_BattleConfig.AutoBattleCoverMode && world.battleMode === E_BattleMode.AutoFind) BDBattleCoverMode.setActorSuper(hero);
  // Without HP of their own heroes get no `living`, which is why dead and reborn check for it.
  if (!HERO_HAVE_HP) return;
  const hpRate = versusHpRate(world);
  assign(hero, { living: SBDLiving.create() });
  // With 1000 HP and a rate of 3 he has 3000, or 50000 in development. A rate of 1 or less applies
  // unchanged there too.
  BDLiving.setMaxHp(hero, attribute(E_HeroAttrType.Hp) * (hpRate > 1 && E_BattleConfig.DebugHeroAllStar ? DEBUG_HP_RATE : hpRate));
}

function initSpecial(hero: HeroActor): void {
  const { id } = hero.hero.config;
  // Found by config id. A hero without an entry is logged and still fights, with normal attacks
  // only.
  const special = members.heroSkills[id];
  if (special) special.create(hero);
  else console.error(`unknown hero config when init with id = ${id}.`);
}

function initListener(hero: HeroActor): void {
  const { world, hero: self } = hero;
  const inFormation = !!world.bossBattle?.param.fms.inFormationDefenseMode;
  // A time of 0 makes wantsTarget say yes, so once an action has stopped he may look for a new
  // target without waiting.
  hero.on(E_BDActorEvent.StopReleaseSkill, self, () => {
    self.findTargetTime = 0;
  });
  // In a formation defence the finished attack brings the MP, elsewhere the hit.
  hero.on(inFormation ? E_BDActorEvent.NormalAttackDone : E_BDActorEvent.NormalAttackHitTarget, self, () => gainMp(hero));
  // The player's return raises his heroes at once, without regard to `rebornTime`.
  if (hero.campIndex === 0) world.on(E_BDWorldEvent.BattlePlayerReborn, hero, () => BDHero.reborn(hero));

  const owner = BDWorld.getSDPlayer(hero);
  // Talents that are missing count as 0. These numbers are read once, at creation, and stay fixed
  // for the hero's hits.
  const [trained = 0] = talentParams(owner, E_TalentSkill.JYZX, 1) ?? [];
  const stronger = trained + heroFavour(world, owner, self.config.id);
  const [chance = 0, factor = 0] = talentParams(owner, E_TalentSkill.GFSG, 2) ?? [];
  hero.on(E_BDActorEvent.ProcessToHit, self, (_target, hit) => {
    // The general bonus comes first and the strong blow multiplies the result: 100 with a share of
    // 0.2 becomes 120, and with a factor of 2 then 240.
    hit.power += hit.power * rate(stronger);
    // The dice come last in the condition, so they are thrown only for normal attacks and only
    // with the talent.
    const isStrong = factor > 0 && hit.skillType === E_BattleSkillType.NormalAttack && world.dice.chance(rate(chance));
    if (isStrong) hit.power *= factor;
  });
}

/** What a hero adds to the numbers of his player for the whole battle. */
function initPlayerAddition(hero: HeroActor, level: number): void {
  const player = BDPlayer.getCtrlPlayer(hero);
  if (!player) return;
  const { config } = hero.hero;
  const { living, attackPower, attackDistance, injuryFreeRate, move } = player;
  // The senders read the player's numbers one depth below the one they add to; reading their own
  // would count their addition again.
  const below = E_NumDepth.FixedSkillBuff - 1;
  // Grows in a straight line with the level: 5 at first and 2 a level make rate(25) at level 10.
  const share = (first: number, growing: number): number => rate(first + growing * level);
  const hp = share(config.roleHpAddition, config.roleHpGrowing);
  // A plain amount, unlike the shares around it, so it does not pass through `rate`.
  const attack = config.roleAttackAddition + config.roleAttackGrowing * level;
  const protection = share(config.roleInjuryFreeAddition, config.roleInjuryFreeGrowing);
  const distance = share(0, config.roleAttackDistanceGrowing);
  const speed = share(0, config.roleMoveSpeedGrowing);
  // The HP below are read whenever the sender is asked, so the addition follows the player's own
  // changes.
  living.maxHp.addSender(E_NumDepth.FixedSkillBuff, () => Math.floor(hp * living.maxHp.getV(below)));
  attackPower.addSender(E_NumDepth.FixedSkillBuff, () => attack);
  injuryFreeRate.addSender(E_NumDepth.FixedSkillBuff, () => protection);
  attackDistance.addSender(E_NumDepth.FixedSkillBuff, () => config.roleAttackDistance + distance * attackDistance.getV(below));
  move.speed.addSender(E_NumDepth.FixedSkillBuff, () => config.roleMoveSpeed + speed * move.speed.getV(below));
}

/** The more reach, the lighter: those who fight close go first. */
function joinCrowd(hero: HeroActor): void {
  const { world, campIndex, x, y } = hero;
  const { dice, ctrlPlayer } = world;
  const { heroRvo } = BDHero.getCampMgr(world, campIndex);
  if (!heroRvo) return;
  const agent = heroRvo.addAgent(x, y);
  const mass = 1024 - hero.attackDistanceV;
  // A reach of 100 gives 924, and the third in the world's list of heroes gets 40 more. The
  // fraction makes equal masses unlikely.
  agent.mass = (mass < LIGHTEST ? dice.random(98, 128) : mass) + 20 * world.getHeroKeys().indexOf(hero.uniqId) + dice.fraction();
  agent.radius = RADIUS;
  hero.hero.agent = agent;
  hero.hero.agentMassBase = agent.mass;
  // The first hero of side 0 to join brings the player into the same crowd; later ones find his
  // agent there.
  if (campIndex !== 0 || !ctrlPlayer || ctrlPlayer.player.agent) return;
  ctrlPlayer.player.agent = heroRvo.addAgent(ctrlPlayer.x, ctrlPlayer.y);
  assign(ctrlPlayer.player.agent, { mass: PLAYER_MASS, radius: PLAYER_RADIUS });
}

function returns(hero: HeroActor): boolean {
  const isDue = hero.hero.rebornTime <= hero.world.gameTime;
  // Being due is not enough: he lies on while his player is dying, dead or absent.
  if (!isDue || BDPlayer.getCtrlPlayer(hero)?.dead.type !== E_ActorDeadType.UnDead) return false;
  BDHero.reborn(hero);
  return true;
}

function wantsTarget(hero: HeroActor): boolean {
  const { attackTarget, attackTargetId, attackTargetDone, findTargetTime } = hero.hero;
  if (!attackTarget || attackTargetId === 0 || findTargetTime === 0) return true;
  // Measured without the edge that inAttackDistance may add, so he can look for another target
  // while the present one is still just within a blow.
  const isOutOfReach = BDActor.getActorDistance(hero, attackTarget) > hero.attackDistanceV;
  // Out of reach, a target found at 10000 is kept until 11600, unless `attackTargetDone` lets him
  // look at once.
  return isOutOfReach && (attackTargetDone || hero.world.gameTime - findTargetTime >= FIND_EVERY_MS);
}

function updateAttackTarget(hero: HeroActor): void {
  strikeOrShoot(hero, hero.hero, hero.hero.config.hitBulletNum, mayAttack);
  approachTarget(hero);
}

function mayAttack(hero: HeroActor, strikesAir: boolean): boolean {
  // The MP come before the listeners are asked, so a forbidden attack does not take them back.
  // Later blows of a series, with an index above 0, bring none here.
  if (!strikesAir && hero.releaseSkill.naIndex === 0) gainMp(hero);
  // The array is shared by all heroes; an answer left from the question before would decide this
  // one.
  ArrayUtils.clear(answer);
  hero.dispatch(E_BDActorEvent.CheckNormalAttack, strikesAir, answer);
  // The first answer counts, and silence allows the attack.
  return answer[0] ?? true;
}

/** For a blow that hits, or a shot that starts. */
function gainMp(hero: HeroActor): void {
  if (hero.hero.normalAttackStopAddMp) return;
  const isShow = hero.world.bossBattle?.param.playType === E_BattleType.Gif;
  // Goes through setMp and not addMp, so the views hear of the new MP but no ActorReceiveMagic is
  // sent.
  BDHero.setMp(hero, hero.hero.mp + E_BattleConfig.HeroAttackAddMp * (isShow ? 2 : 1));
}
