// Orbs of experience: they appear in waves and where monsters die, and the player gathers them. Enough of them ask for a pick, which
// ends the level. They lie in cells, so that a sweep looks only at those around it.
import { MathUtils } from '../../../../api/math/MathUtils';
import { assign } from '../../../../api/utils/assign';
import { CDBattleEnergy, CDBattleLevelup, CDExpCreate } from '../../../../data/excel';
import {
  type PlayerActor,
  SBDLevelupRes,
  SBDLevelupResMgr,
  SBDLevelupResZone,
  type SBDWarnZone,
  type SBDWorld,
} from '../../../../data/struct_battle';
import { E_BattleConfig, E_BattleSkillSelType, E_BDWorldEvent, E_NumDepth, E_TalentSkill } from '../../../../shared/enums';
import { SDPlayer } from '../../../../shared/server_data/SDPlayer';
import { BDWorld } from '../BDWorld';
import { BDAudioUtils } from '../utils/BDAudioUtils';
import { cellCount } from '../utils/cells';
import { isDue, openZone, place, setRect, sweep } from '../utils/effects';
import { rate } from '../utils/params';

const CELL = 128;
/** Further ones melt into the smallest of a cell. */
const MOST_IN_CELL = 8;
const IN_WAVE = 10;
const WAVE_EVERY_MS = 5000;
const SWEEP_EVERY_STEPS = 4;
/** By how much the player's reach is larger than he is, for lying and for flying orbs. */
const REACH = 60;
const CATCH = 20;
/** Units a second, and a second squared: an orb is thrown out, slows down, turns and comes ever faster. */
const THROW = 800;
const SLOW_DOWN = 2500;
const SPEED_UP = 1.23 * SLOW_DOWN;

const VISIBLE_EVERY_MS = 200;
const VISIBLE_MARGIN = 100;
/** How long a cell stays shown out of view. */
const LINGER_MS = 1000;

type Cell = SBDLevelupResZone;
type Point = { readonly x: number; readonly y: number };

export class BDLevelupRes {
  /** While it is off, views are told that no orb is to be seen. */
  static CAN_SHOW_RES = true;

  static init(world: SBDWorld): void {
    const { bossBattle } = world;
    if (!bossBattle) return;
    const orbs = SBDLevelupResMgr.create();
    bossBattle.levelupRes = orbs;
    BDLevelupRes.CAN_SHOW_RES = true;
    orbs.config = CDBattleLevelup.dataMap.getValues()[0];
    orbs.expConfig = CDExpCreate.dataMap.getValues()[0];
    orbs.addResCD.addSender(E_NumDepth.Config, () => orbs.expConfig?.time || WAVE_EVERY_MS);
    orbs.unAddResTime = orbs.addResCDV;
    // Some bonuses of heroes grow with the level.
    let level = 0;
    world.on(E_BDWorldEvent.SelectSkillDone, orbs, (origin) => {
      if (origin !== E_BattleSkillSelType.LevelUp || orbs.config.level === level) return;
      level = orbs.config.level;
      for (const hero of world.getHeroValues()) hero.attackPower.setRefresh(E_NumDepth.TimeSkillBuff);
    });
  }

  static update(world: SBDWorld): void {
    const orbs = orbsOf(world);
    if (!orbs || world.bossBattle?.param.unSelectSkill) return;
    if (orbs.pickUpResZone.size() > 0) orbs.unAddResTime = 0;
    else if ((orbs.unAddResTime += E_BattleConfig.WORLD_DT) >= orbs.addResCDV) {
      orbs.unAddResTime -= orbs.addResCDV;
      for (let i = 0; i < IN_WAVE; i++) BDLevelupRes.addRes(world);
    }
    if (world.ctrlPlayer) gather(orbs, world.ctrlPlayer);
    if (orbs.flyingRes.size() > 0) fly(world, orbs);
    else if (orbs.pickUpResZone.size() > 0) orbs.clearPickUpResZoneMap(true);
  }

  /** Of a random kind and at a random place unless they are given. */
  static addRes(world: SBDWorld, kind: CDBattleEnergy | null = null, x?: number, y?: number): void {
    const orbs = orbsOf(world);
    if (!orbs || E_BattleConfig.CloseSkillSelect) return;
    const { minX, maxX, minY, containUiMaxY } = world.mapEffectMgr;
    const at =
      x === undefined || y === undefined ? { x: world.dice.random(minX, maxX), y: world.dice.random(minY, containUiMaxY) } : { x, y };
    const cell = cellAt(world, orbs, at);
    const config = kind ?? drawKind(world, orbs);
    if (cell.res.size() >= MOST_IN_CELL) {
      melt(world, cell, config, at);
      return;
    }
    const orb = SBDLevelupRes.create();
    assign(orb, { ...at, config, exp: config.exp, zoneKey: cell.key });
    cell.putRes(orb.uniqId, orb);
    world.dispatch(E_BDWorldEvent.LevelUpResAdd, orb);
  }

  /** Sends all orbs in a rectangle or around a point flying. */
  static pickUpZoneRes(world: SBDWorld, { rect, circle, x, y }: SBDWarnZone): void {
    if (!rect && !circle) {
      console.error('unknown res zone type.');
      return;
    }
    const width = rect?.w ?? 2 * (circle?.r ?? 0);
    const height = rect?.h ?? width;
    const left = rect && !rect.middle ? x : x - width / 2;
    const low = rect && !rect.middle ? y : y - height / 2;
    eachCell(world, left, low, width, height, (cell) => {
      const lying = cell.getResValues();
      for (let i = lying.length - 1; i >= 0; i--) {
        const orb = lying[i];
        if (orb.x > left && orb.x < left + width && orb.y > low && orb.y < low + height) BDLevelupRes.pickUpRes(world, orb);
      }
    });
  }

  static pickUpRes(world: SBDWorld, orb: SBDLevelupRes): void {
    const orbs = orbsOf(world);
    const cell = orbs?.getResZone(orb.zoneKey);
    if (!orbs || !cell || !world.ctrlPlayer) return;
    cell.removeRes(orb.uniqId);
    if (cell.res.size() === 0) orbs.removeResZone(cell.key, true);
    orbs.putFlyingRes(orb.uniqId, orb);
    aim(orb, world.ctrlPlayer, orb);
    orb.flySpeed = THROW;
    orb.flyTime = world.gameTime;
    world.dispatch(E_BDWorldEvent.LevelUpResFly, orb);
  }

  /** The energy of a level goes with its pick; what is left counts for the next one. The last level stays. */
  static resetLevelConfig(world: SBDWorld): void {
    const orbs = orbsOf(world);
    if (!orbs) return;
    orbs.energy = Math.max(0, orbs.energy - orbs.config.exp);
    orbs.config = CDBattleLevelup.dataMap.getValues()[orbs.config.level] ?? orbs.config;
  }

  /** Tells which cells have come into view or left it since the last time. Only views need to know. */
  static updateZoneVisible(world: SBDWorld, caller: object, tell: (cell: Cell, isVisible: boolean) => void): void {
    const orbs = orbsOf(world);
    if (!orbs || !isDue(world, orbs, 'nextCheckVisibleTime', VISIBLE_EVERY_MS)) return;
    const { lastVisibleZone: now, curVisibleZone: before } = orbs;
    orbs.lastVisibleZone = before;
    orbs.curVisibleZone = now;
    now.clear();
    const halfWidth = world.halfViewWidth + VISIBLE_MARGIN;
    const halfHeight = world.halfViewHeight + VISIBLE_MARGIN;
    const see = (cell: Cell): void => {
      cell.visibleTime = world.gameTime;
      now.put(cell.key, true);
    };
    const { viewCenterX: x, viewCenterY: y } = world;
    if (BDLevelupRes.CAN_SHOW_RES) eachCell(world, x - halfWidth, y - halfHeight, 2 * halfWidth, 2 * halfHeight, see);
    for (const key of before.getKeys()) {
      const cell = now.get(key) ? null : orbs.getResZone(key);
      if (!cell) continue;
      if (world.gameTime - cell.visibleTime > LINGER_MS) tell.call(caller, cell, false);
      else now.put(key, true);
    }
    for (const key of now.getKeys()) {
      const cell = before.get(key) ? null : orbs.getResZone(key);
      if (cell) tell.call(caller, cell, true);
    }
  }

  static isZoneVisible(world: SBDWorld, x: number, y: number): boolean {
    const isAcross = Math.abs(x - world.viewCenterX) <= world.halfViewWidth + VISIBLE_MARGIN;
    return isAcross && Math.abs(y - world.viewCenterY) <= world.halfViewHeight + VISIBLE_MARGIN;
  }

  static getZoneKey(x: number, y: number): string {
    return keyOf(cellOf(y), cellOf(x));
  }
}

const orbsOf = ({ bossBattle }: SBDWorld): SBDLevelupResMgr | null => bossBattle?.levelupRes ?? null;

const cellOf = (position: number): number => Math.floor(position / CELL);
/** Each text is made once: a frame looks through all cells in view. */
const keys = new Map<number, string>();

function keyOf(row: number, column: number): string {
  const place = row * 2 ** 20 + column;
  let key = keys.get(place);
  if (key === undefined) keys.set(place, (key = `res_zone_${row}_${column}`));
  return key;
}

function cellAt(world: SBDWorld, orbs: SBDLevelupResMgr, { x, y }: Point): Cell {
  const key = BDLevelupRes.getZoneKey(x, y);
  const known = orbs.getResZone(key);
  if (known) return known;
  const cell = SBDLevelupResZone.create();
  cell.key = key;
  orbs.putResZone(key, cell);
  if (BDLevelupRes.isZoneVisible(world, x, y)) {
    cell.visibleTime = world.gameTime;
    orbs.putCurVisibleZone(key, true);
  }
  return cell;
}

function eachCell(world: SBDWorld, left: number, low: number, width: number, height: number, use: (cell: Cell) => void): void {
  const orbs = orbsOf(world);
  const [firstRow, firstColumn] = [cellOf(low), cellOf(left)];
  const rows = cellCount(firstRow, cellOf(low + height));
  const columns = cellCount(firstColumn, cellOf(left + width));
  for (let i = 0; i < rows; i++) {
    for (let k = 0; k < columns; k++) {
      const cell = orbs?.getResZone(keyOf(firstRow + i, firstColumn + k));
      if (cell) use(cell);
    }
  }
}

/** The table of the orbs moves on when the player has outgrown it. */
function drawKind({ dice }: SBDWorld, orbs: SBDLevelupResMgr): CDBattleEnergy {
  const next = orbs.config.level > orbs.expConfig.warLevel ? CDExpCreate.getData(orbs.expConfig.id + 1) : null;
  if (next) {
    orbs.expConfig = next;
    orbs.addResCD.setRefresh(E_NumDepth.Config);
  }
  const { exp1Prob, exp2Prob, exp3Prob } = orbs.expConfig;
  const drawn = dice.fraction() * E_BattleConfig.PERCENT_BASE;
  const type = [exp1Prob, exp1Prob + exp2Prob, exp1Prob + exp2Prob + exp3Prob].findIndex((upTo) => drawn <= upTo) + 1;
  return CDBattleEnergy.getData(type || 1) ?? CDBattleEnergy.dataMap.getValues()[0];
}

/** Of equally small ones the first. An orb that has grown enough becomes one of a higher kind, at the new place. */
function melt(world: SBDWorld, cell: Cell, { exp }: CDBattleEnergy, at: Point): void {
  const lying = cell.getResValues();
  let smallest = lying[0];
  for (let i = lying.length - 1; i > 0; i--) if (lying[i].exp < smallest.exp) smallest = lying[i];
  smallest.exp += exp;
  const kind = CDBattleEnergy.dataMap.getValues().findLast((one) => one.exp <= smallest.exp);
  if (!kind || kind.type <= smallest.config.type) return;
  Object.assign(smallest, at, { config: kind });
  world.dispatch(E_BDWorldEvent.LevelUpResRemove, smallest);
  world.dispatch(E_BDWorldEvent.LevelUpResAdd, smallest);
}

function gather(orbs: SBDLevelupResMgr, player: PlayerActor): void {
  const { world, width, height } = player;
  if (!orbs.resCheckZone && width > 0) {
    const growth = 1 + rate(talentOf(player, E_TalentSkill.WYYY));
    orbs.resCheckZone = openZone(world, player);
    setRect(world, orbs.resCheckZone, (width + REACH) * growth, (height + REACH) * growth, true);
  }
  if (++orbs.updateCount < SWEEP_EVERY_STEPS) return;
  orbs.updateCount = 0;
  if (!orbs.resCheckZone) return;
  place(world, orbs.resCheckZone, player);
  BDLevelupRes.pickUpZoneRes(world, orbs.resCheckZone);
}

const talentOf = (player: PlayerActor, talent: E_TalentSkill): number =>
  SDPlayer.getTalentSkillConfigParam(BDWorld.getSDPlayer(player), talent)?.[0] ?? 0;

function fly(world: SBDWorld, orbs: SBDLevelupResMgr): void {
  if (world.ctrlPlayer) sweep(orbs.flyingRes, flyOn, world.ctrlPlayer);
  for (const zone of orbs.getPickUpResZoneValues()) BDLevelupRes.pickUpZoneRes(world, zone);
}

/** Whether it has arrived: only after its turn, wherever it was thrown. */
function flyOn(orb: SBDLevelupRes, player: PlayerActor): boolean {
  const { WORLD_DT_SECOND: dt } = E_BattleConfig;
  if (orb.flySpeedUp) {
    const isAcross = Math.abs(orb.x - player.x) <= player.halfWidth + CATCH;
    if (isAcross && Math.abs(orb.y - player.y) <= player.halfHeight + CATCH) {
      collect(player.world, orb, player);
      return true;
    }
    orb.flySpeed += SPEED_UP * dt;
    aim(orb, orb, player);
  } else {
    orb.flySpeed = Math.max(0, orb.flySpeed - SLOW_DOWN * dt);
    orb.flySpeedUp = orb.flySpeed === 0;
  }
  orb.x += orb.dx * orb.flySpeed * dt;
  orb.y += orb.dy * orb.flySpeed * dt;
  return false;
}

function aim(orb: SBDLevelupRes, from: Point, to: Point): void {
  const radian = MathUtils.atan2(to.y - from.y, to.x - from.x);
  orb.dx = MathUtils.cos(radian);
  orb.dy = MathUtils.sin(radian);
}

function collect(world: SBDWorld, orb: SBDLevelupRes, player: PlayerActor): void {
  const orbs = orbsOf(world);
  if (!orbs) return;
  BDAudioUtils.playInBattle(world, 'collect_exp');
  world.dispatch(E_BDWorldEvent.ProcessGetLevelUpRes, orb);
  if (!orbs.jzscCheckDone) {
    orbs.jzscCheckDone = true;
    orbs.jzscRate = rate(talentOf(player, E_TalentSkill.JZSC));
  }
  orbs.energy += (orb.exp + orb.skillChangeValue) * (1 + orbs.jzscRate);
  if (orbs.energy >= orbs.config.exp && !E_BattleConfig.CloseSkillSelect) world.dispatch(E_BDWorldEvent.SelectSkill);
  world.dispatch(E_BDWorldEvent.LevelUpResRemove, orb);
}
