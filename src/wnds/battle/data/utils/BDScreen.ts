// What a battle sees and where it ends: view, map border and the arena around a boss.
import { MathUtils } from '../../../../api/math/MathUtils';
import { HashMap } from '../../../../api/struct/HashMap';
import type { SBDActor, SBDWorld } from '../../../../data/struct_battle';
import { SystemUtils } from '../../../../sdk/SystemUtils';
import { E_BattleConfig } from '../../../../shared/enums';

type Movable = { x: number; y: number };

export class BDScreen {
  /** Why the device keeps still when the player is hit. */
  static readonly vibratePauseMap = new HashMap<string, boolean>();

  static vibrate(): void {
    if (BDScreen.vibratePauseMap.size() === 0) SystemUtils.vibrateShort();
  }

  /** The bounds within which things are strewn and bounce: those of the map where it is closed, else of the view. */
  static calculateScreenMoveZone(world: SBDWorld): void {
    const { mapEffectMgr: bounds, moveBorderWidth, moveBorderHeight, viewCenterX, viewCenterY, halfViewWidth, halfViewHeight } = world;
    bounds.minX = moveBorderWidth > 0 ? -moveBorderWidth : viewCenterX - halfViewWidth;
    bounds.maxX = moveBorderWidth > 0 ? moveBorderWidth : viewCenterX + halfViewWidth;
    bounds.minY = moveBorderHeight > 0 ? -moveBorderHeight : viewCenterY - halfViewHeight;
    bounds.containUiMaxY = moveBorderHeight > 0 ? moveBorderHeight : viewCenterY + halfViewHeight;
    bounds.maxY = moveBorderHeight > 0 ? moveBorderHeight : viewCenterY + halfViewHeight - E_BattleConfig.MapTypeUIOffset / world.viewSale;
  }

  /** Whether any of the actor's box is. Every bullet asks, hence without handing on its four numbers. */
  static isInView({ x, y, halfWidth, halfHeight, world }: SBDActor): boolean {
    const isAcross = Math.abs(x - world.viewCenterX) <= world.halfViewWidth + halfWidth;
    return isAcross && Math.abs(y - world.viewCenterY) <= world.halfViewHeight + halfHeight;
  }

  static isXYInView(world: SBDWorld, x: number, y: number, halfWidth: number, halfHeight: number): boolean {
    const isAcross = Math.abs(x - world.viewCenterX) <= world.halfViewWidth + halfWidth;
    return isAcross && Math.abs(y - world.viewCenterY) <= world.halfViewHeight + halfHeight;
  }

  static clampActorInMapMoveBorder(actor: SBDActor, marginX = 0, marginY = 0): void {
    clampInBorder(actor.world, actor, marginX, marginY);
  }

  static clampZoneInMapMoveBorder(world: SBDWorld, zone: Movable, margin = 0): void {
    clampInBorder(world, zone, margin, margin);
  }

  /** Nothing without an arena. */
  static clampActorInBossZone({ bossBattle }: SBDWorld, actor: Movable, margin = 0): void {
    const zone = bossBattle?.bossActionZone;
    if (!zone) return;
    if (zone.rect) {
      actor.x = clampTo(actor.x, zone.x, zone.rect.w / 2 - margin);
      actor.y = clampTo(actor.y, zone.y, zone.rect.h / 2 - margin);
    } else if (zone.circle) {
      const reach = Math.max(0, zone.circle.r - margin);
      const dx = actor.x - zone.x;
      const dy = actor.y - zone.y;
      const distance = Math.sqrt(dx * dx + dy * dy);
      if (distance <= reach) return;
      actor.x = zone.x + (dx * reach) / distance;
      actor.y = zone.y + (dy * reach) / distance;
    }
  }
}

function clampInBorder({ moveBorderWidth, moveBorderHeight }: SBDWorld, thing: Movable, marginX: number, marginY: number): void {
  if (moveBorderWidth > 0) thing.x = clampTo(thing.x, 0, moveBorderWidth - marginX);
  if (moveBorderHeight > 0) thing.y = clampTo(thing.y, 0, moveBorderHeight - marginY);
}

function clampTo(value: number, centre: number, half: number): number {
  return half <= 0 ? centre : MathUtils.clamp(value, centre - half, centre + half);
}
