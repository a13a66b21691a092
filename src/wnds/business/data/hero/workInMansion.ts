// A hero in the mansion brings customers, and chases the street thug away.
import { type HeroActor, type NpcActor, SBIZHeroDriveNpc, SBIZHeroSolicit } from '../../../../data/struct_business';
import {
  E_BIZConfig,
  E_BIZCustomerCreateFrom,
  E_BIZJobSkillType,
  E_BIZMoveStatus,
  E_BIZNpcType,
  E_BIZWorldEvent,
} from '../../../../shared/enums';
import { BusinessConstant } from '../../../../shared/server_data/SDConstant';
import { BIZMove } from '../BIZMove';
import { BIZMansion } from '../mansion/BIZMansion';
import { tapActor } from '../tapActor';
import { BIZHeroSkill } from './BIZHeroSkill';

/**
 * Runs one step of a hero in the mansion: customers are called in on a timer, then he either
 * chases the thug or returns to his post. The state of each skill is created on the hero at first
 * use. The chase and the return share inMansionStandTime and gotoMansionMiddlePathId: the chase
 * sets both to -1, so the way back starts afresh once it ends.
 */
const SHORTEST_CALL_MS = 1000;
const SEARCH_MS = 200;
const TAP_MS = 618;
const TAP_HEIGHT = 61.8;
/** As close to his post as he has to be. */
const AT_POST = 0.68;

/** One step. */
export function updateInMansion(actor: HeroActor): void {
  updateSolicit(actor);
  const drive = getDrive(actor);
  const thug = actor.world.npcMgr.getNpcActor(E_BIZNpcType.DiPiXiaoHei);
  if (drive) drive.busy = !!thug && !thug.npc.clickDone;
  if (drive?.busy && thug) updateDriveNpc(actor, drive, thug);
  else gotoWaitInMansion(actor);
}

function updateSolicit(actor: HeroActor): void {
  const { hero, world, currVenue } = actor;
  const [pause, count, less] = BIZHeroSkill.getParam(actor, E_BIZJobSkillType.Solicit) ?? [];
  if (!count) return;
  hero.solicit ??= SBIZHeroSolicit.create();
  // However far the skill shortens the pause, calls stay at least a second apart: a grown pause of
  // 600 still waits 1000.
  if (world.gameTime < hero.solicit.lastSolicitTime + Math.max(SHORTEST_CALL_MS, BIZHeroSkill.grow(actor, pause, -less))) return;
  // Stored whatever comes of the call, so a full mansion uses up this turn and he waits the whole
  // pause again.
  hero.solicit.lastSolicitTime = world.gameTime;
  for (let i = 0; i < count; i++) BIZMansion.autoRecruitCustomer(currVenue, E_BIZCustomerCreateFrom.HeroSkill);
}

/** The skill makes him faster, too. */
function getDrive(actor: HeroActor): SBIZHeroDriveNpc | null {
  const { hero } = actor;
  const [faster, more] = BIZHeroSkill.getParam(actor, E_BIZJobSkillType.DriveNpc) ?? [];
  if (faster === undefined) return null;
  hero.driveNpc ??= SBIZHeroDriveNpc.create();
  // The speed is set again only when the work level has changed; a grown value of half
  // PERCENT_BASE makes 1.5 times the stroll speed.
  if (hero.driveNpc.lastLevel !== hero.workLevel) {
    hero.driveNpc.lastLevel = hero.workLevel;
    BIZMove.setMoveSpeed(
      actor,
      BusinessConstant.BASE_STROLL_MOVE_SPEED * (1 + BIZHeroSkill.grow(actor, faster, more) / E_BIZConfig.PERCENT_BASE),
    );
  }
  return hero.driveNpc;
}

/** Between the cells he looks for a way now and then; below them he runs straight. Close enough, he taps for the player. */
function updateDriveNpc(actor: HeroActor, drive: SBIZHeroDriveNpc, thug: NpcActor): void {
  const { world, moveInfo, currVenue: mansion } = actor;
  const { gameTime } = world;
  actor.hero.inMansionStandTime = actor.hero.gotoMansionMiddlePathId = -1;
  // VisitorWalkMinY counts from the mansion's lower edge but actor.y from its middle, so half the
  // height comes off.
  if (actor.y < E_BIZConfig.VisitorWalkMinY - 2 - mansion.height / 2) {
    if (moveInfo.pfDistance?.getPath()) BIZMove.stop(actor);
    BIZMove.followWithNoObstacle(actor, thug);
  } else if (gameTime - drive.lastFindPathTime >= SEARCH_MS) {
    drive.lastFindPathTime = gameTime;
    if (BIZMove.setMovePathByPF(actor, actor, thug)) moveInfo.moveStatus = E_BIZMoveStatus.Move;
    else BIZMove.goStraight(actor, thug);
  }
  const isNear = Math.abs(actor.x - thug.x) <= actor.width && Math.abs(actor.y - thug.y) <= TAP_HEIGHT;
  if (!isNear || gameTime - drive.lastDriveTime < TAP_MS) return;
  drive.lastDriveTime = gameTime;
  if (tapActor(thug)) world.dispatch(E_BIZWorldEvent.ClickActor, thug);
}

function gotoWaitInMansion(actor: HeroActor): void {
  const { hero, world } = actor;
  // Without a map his own position is the post: the distance is 0 and he has arrived at once.
  const [x, y] = BIZMansion.places?.hero ?? [actor.x, actor.y];
  // Nothing to do while he stands there or is still on the remembered path; under another path id
  // he is sent back again.
  if (hero.inMansionStandTime >= 0 || actor.moveInfo.pathId === hero.gotoMansionMiddlePathId) return;
  const arrive = (): void => {
    hero.inMansionStandTime = world.gameTime;
  };
  if (Math.abs(actor.x - x) + Math.abs(actor.y - y) <= AT_POST) arrive();
  else BIZMove.walkTo(actor, { x, y }, arrive, 'RETURN_MANSION');
  // Read after walkTo, so the check above knows this walk in the next step.
  hero.gotoMansionMiddlePathId = actor.moveInfo.pathId;
}
