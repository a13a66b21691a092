// Puts the pictures of effects where they belong: on a zone, beside an actor, or onto an actor's own picture.
import { RADIAN_TO_ANGLE } from '../../../api/math/MathUtils';
import type { SBDActor, SBDActorShowConfig, SBDWarnZone } from '../../../data/struct_battle';
import { animate, type Motion, type MotionStep } from '../../../engine';
import { E_ActorShowType, E_BattleConfig, E_BDActorEvent, E_ImageExtendType } from '../../../shared/enums';
import { ActorShow } from './ActorShow';
import type { BattleLogicLayer } from './BattleLogicLayer';

export interface OnZone {
  /** What the zone decides of its size. */
  readonly fit?: E_ImageExtendType;
  /** Degrees on top of the zone's direction. */
  readonly angle?: number;
  readonly follows?: boolean;
}

export interface OnActor {
  /** 0: upright; otherwise it lies in the actor's direction. */
  readonly angle?: number;
  readonly follows?: boolean;
  readonly endsWithActor?: boolean;
}

export class ShowActorUtils {
  /** Unless it ends by itself, the view ends with the zone. */
  static followWarnZone(layer: BattleLogicLayer, zone: SBDWarnZone, art: SBDActorShowConfig, options: OnZone = {}): ActorShow {
    const { fit = E_ImageExtendType.FixWidth, angle = 0, follows = false } = options;
    const show = add(layer, art);
    show.showNode.x = zone.x;
    show.showNode.y = zone.y;
    show.showConfig.imageExtendType = fit;
    show.scaleRotationNode.angle = zone.radian * RADIAN_TO_ANGLE + angle;
    show.autoRotateAngleOffset = angle;
    show.updateWithZone(zone);
    if (!art.autoDestroy) zone.on(E_BDActorEvent.Destroy, show, show.destroy);
    if (follows) show.follow(zone);
    show.showActor();
    return show;
  }

  static followActor(layer: BattleLogicLayer, actor: SBDActor, art: SBDActorShowConfig, options: OnActor = {}): ActorShow {
    const { angle, follows = true, endsWithActor = false } = options;
    const show = add(layer, art);
    show.showNode.x = actor.x;
    show.showNode.y = actor.y;
    show.scaleRotationNode.angle = angle === 0 ? 0 : actor.move.angle;
    if (follows) show.follow(actor);
    if (endsWithActor) actor.on(E_BDActorEvent.Dead, show, show.destroy);
    show.showActor();
    return show;
  }

  /** Null while the actor has no picture. The art names no layer: it moves with that picture. */
  static stickOnActor(layer: BattleLogicLayer, actor: SBDActor, art: SBDActorShowConfig): ActorShow | null {
    const own = layer.getActorShow(actor);
    if (!own) return null;
    const show = add(layer, art);
    show.isStuck = true;
    // Figures on bones begin at their feet.
    if (own.showConfig.type === E_ActorShowType.Skeleton) show.showNode.y = actor.halfHeight;
    own.showNode.addChild(show.showNode, 1);
    if (!art.autoDestroy) console.warn('show stick on actor with not auto destroy.');
    show.showActor();
    return show;
  }

  /** Moves something by the clock of the battle, which stands still while it is paused. */
  static animate<T extends object, K extends keyof T & string>(
    layer: BattleLogicLayer,
    target: T,
    steps: readonly MotionStep<K>[],
    times = 1,
  ): Motion {
    return animate(target, steps, { times, clock: layer.worldSeconds });
  }
}

function add(layer: BattleLogicLayer, art: SBDActorShowConfig): ActorShow {
  const show = new ActorShow(layer, art);
  layer.addNotActorShow(show);
  if (!E_BattleConfig.ShowSkillEffect) show.scaleRotationNode.active = false;
  return show;
}
