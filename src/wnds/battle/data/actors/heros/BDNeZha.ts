// Sends fire tornados out to the sides. Behind each the ground burns for a while.
import { type HeroActor, SBDNeZha, SBDNeZhaTornado } from '../../../../../data/struct_battle';
import { E_BattleConfig, E_BDActorEvent, E_NumDepth } from '../../../../../shared/enums';
import { BDScreen } from '../../utils/BDScreen';
import { forgetGone, isDue, openZone, place, setRect, stepAll, strike } from '../../utils/effects';
import { more, ms, none, perStep, radians, rate, row, unread, whole } from '../../utils/params';
import { crosswise } from '../../utils/paths';
import { openColumn } from './columns';
import { faster, HERO_BLOW, heroSkill } from './heroSkill';

/**
 * Each tornado joins a moving column that strikes with a strip of burning ground that grows behind
 * it. A release creates the pairs, and scorch then advances each of them on every step: first the
 * column runs, and once it is gone outScreenTime counts up until the strip has burnt long enough.
 * The column strikes with a target map of its own tornado, while all strips of the skill share
 * burnTarget.
 */
const CHECK_EVERY_MS = 168;
const CLEAR_EVERY_MS = 5000;

export class BDNeZha extends heroSkill('neZha', () => SBDNeZha, {
  levels: [
    row(
      { tornadoNum: whole, tornadoWidth: whole, tornadoHeight: whole, moveSpeed: perStep, powerRate: rate, _5: unread },
      { burnHeight: whole, hitInterval: ms, burnPowerRate: rate, burnExistTime: ms },
    ),
    faster(E_NumDepth.Config),
    more({ tornadoNum: whole }),
    none,
    more({ burnExistTime: ms }),
    more({ tornadoNum: whole }),
  ],
  step: updateTornado,
  effect(hero, skill) {
    for (let i = skill.tornadoNum - 1; i >= 0; i--) createTornado(hero, skill, i);
  },
  // Ends columns and strips together, even those whose time is not yet up.
  down: (_, skill) => skill.clearTornadoMap(true),
}) {}

function createTornado(hero: HeroActor, skill: SBDNeZha, i: number): void {
  const { world, x, y, halfHeight } = hero;
  const angle = crosswise(hero, skill.tornadoNum, i);
  const tornado = SBDNeZhaTornado.create();
  skill.putTornado(tornado.uniqId, tornado);
  tornado.zone = openColumn(hero, tornado, angle, skill.tornadoWidth, skill.tornadoHeight);
  openZone(world, { x, y: y - halfHeight }, radians(angle), tornado.burnZone);
  // The strip starts with length 1 at the hero's feet; run stretches it as the column moves away.
  setRect(world, tornado.burnZone, 1, skill.burnHeight);
  // Their searches fall into different steps.
  tornado.zoneNextCheckTime = world.gameTime + i * (E_BattleConfig.WORLD_DT + 1);
  // One step and 1 ms after the first search of its own column, so a tornado does not begin both
  // searches at once.
  tornado.burnNextCheckTime = tornado.zoneNextCheckTime + E_BattleConfig.WORLD_DT + 1;
  hero.dispatch(E_BDActorEvent.NeZha_Tornado, tornado.zone);
  hero.dispatch(E_BDActorEvent.NeZha_Burn, tornado.burnZone, angle);
}

function updateTornado(hero: HeroActor, skill: SBDNeZha): void {
  stepAll(hero, skill, skill.tornado, scorch);
  // burnTarget belongs to the skill and outlives single tornados, so it has to be cleared of
  // actors that are gone from time to time.
  if (isDue(hero.world, skill, 'clearBurnTargetTime', CLEAR_EVERY_MS)) forgetGone(hero.world, skill.burnTarget);
}

function scorch(hero: HeroActor, skill: SBDNeZha, tornado: SBDNeZhaTornado): boolean {
  const { world } = hero;
  // run may set the zone to null, which is why it is tested again below: in the step in which the
  // column leaves the view it no longer strikes. The burning time starts to count one step later.
  if (tornado.zone) run(hero, skill, tornado);
  else if (tornado.outScreenTime >= skill.burnExistTimeV) return true;
  else tornado.outScreenTime += E_BattleConfig.WORLD_DT;
  if (tornado.zone && isDue(world, tornado, 'zoneNextCheckTime', CHECK_EVERY_MS)) {
    strike(hero, tornado.zone, hero.attackPowerV * skill.powerRateV, HERO_BLOW, tornado.target);
  }
  // Searches three times per hit interval, while the full interval goes to strike. With an
  // interval of 600 ms there is a search every 200 ms, so whoever steps onto the strip is noticed
  // early.
  if (!tornado.destroyed && isDue(world, tornado, 'burnNextCheckTime', skill.hitIntervalV / 3)) {
    strike(hero, tornado.burnZone, hero.attackPowerV * skill.burnPowerRateV, HERO_BLOW, skill.burnTarget, skill.hitIntervalV);
  }
  return false;
}

/** The column runs until it has left the view; the strip reaches as far. */
function run({ world }: HeroActor, { moveSpeedV, burnHeight }: SBDNeZha, tornado: SBDNeZhaTornado): void {
  const { zone, burnZone, dx, dy } = tornado;
  if (!zone?.rect) return;
  const { w, h } = zone.rect;
  if (BDScreen.isXYInView(world, zone.x, zone.y + w / 2, h / 2, w / 2)) {
    place(world, zone, { x: zone.x + dx * moveSpeedV, y: zone.y + dy * moveSpeedV });
    // Measured after the move, so that the strip reaches the column's new place. The larger offset
    // is the length, which is exact along an axis: a column 120 to the left and 0 down gives 120.
    // When the column is gone, the last length stays.
    setRect(world, burnZone, Math.max(Math.abs(zone.x - burnZone.x), Math.abs(zone.y - burnZone.y)), burnHeight);
  } else {
    zone.destroy();
    // The null tells scorch to start counting the time that is left for the strip.
    tornado.zone = null;
  }
}
