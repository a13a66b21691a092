// An auto battle may begin behind a cover: an ellipse around the origin that holds the player's side in and the monsters out.
import { MathUtils } from '../../../../api/math/MathUtils';
import type { SBDActor, SBDWorld } from '../../../../data/struct_battle';
import { E_BattleConfig, E_BDWorldEvent, E_NumDepth } from '../../../../shared/enums';

const SUPER_KEY = 'AutoBattleCoverModeSuperKey';
/** How far beyond the edge monsters are put. */
const GAP = 20;
/** How long the cover stands against each crowd. */
const STAND_MS = 5000;

export class BDBattleCoverMode {
  static isStanding({ autoBattle }: SBDWorld): boolean {
    return E_BattleConfig.AutoBattleCoverMode > 0 && autoBattle?.autoCover.maskDestroyTime === 0;
  }

  /** The cover goes after its time. Whoever sets `maskDestroyTime` back to 0 raises it again. */
  static update(world: SBDWorld): void {
    const cover = world.autoBattle?.autoCover;
    if (!cover || !BDBattleCoverMode.isStanding(world)) return;
    if (cover.toDestroyTime === 0) {
      cover.toDestroyTime = world.gameTime + STAND_MS;
      world.dispatch(E_BDWorldEvent.CoverMode_CoverCreate);
    } else if (world.gameTime >= cover.toDestroyTime) {
      cover.toDestroyTime = 0;
      cover.maskDestroyTime = world.gameTime;
      world.dispatch(E_BDWorldEvent.CoverMode_CoverDestroy);
    }
  }

  /** Actors stand on their foot line. */
  static clampPosInOrOutOfMoveZone(actor: SBDActor): void {
    const { x, y, halfWidth, halfHeight } = actor;
    const { AutoBattleCoverModeA, AutoBattleCoverModeB } = E_BattleConfig;
    const foot = y - halfHeight;
    if (actor.monster) {
      const reach = AutoBattleCoverModeA + halfWidth;
      if (Math.abs(x) > reach || Math.abs(y) > reach) return;
      const edge = (Math.sqrt(reach * reach - x * x) * AutoBattleCoverModeB) / reach + GAP;
      if (Math.abs(foot) <= edge) actor.y = (foot > 0 ? edge : -edge) + halfHeight;
    } else if (actor.hero || actor.player) {
      const reach = AutoBattleCoverModeA - halfWidth;
      actor.x = MathUtils.clamp(x, -reach, reach);
      const edge = (Math.sqrt(reach * reach - actor.x * actor.x) * AutoBattleCoverModeB) / reach;
      actor.y = MathUtils.clamp(foot, -edge, edge) + halfHeight;
    }
  }

  /** For players and heroes: nothing harms them while the cover stands, and heroes attack at the speed of auto battles. */
  static setActorSuper(actor: SBDActor): void {
    const { world, hero, attackSpeed } = actor;
    const speed = (hero?.config.attSpeedAuto ?? 0) / E_BattleConfig.PERCENT_BASE;
    if (speed > 0) attackSpeed.addSender(E_NumDepth.FixedSkillBuff, () => speed - attackSpeed.getV(E_NumDepth.Config));
    if (world.autoBattle?.autoCover.maskDestroyTime === 0) protect(actor);
    world.on(E_BDWorldEvent.CoverMode_CoverCreate, actor, () => protect(actor));
    world.on(E_BDWorldEvent.CoverMode_CoverDestroy, actor, () => {
      actor.removeImmuneMagicDamage(SUPER_KEY);
      actor.removeImmunePhysicalDamage(SUPER_KEY);
    });
  }
}

function protect(actor: SBDActor): void {
  const since = actor.world.gameTime + 1;
  actor.putImmuneMagicDamage(SUPER_KEY, since);
  actor.putImmunePhysicalDamage(SUPER_KEY, since);
}
