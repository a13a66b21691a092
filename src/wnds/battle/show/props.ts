// What lies on the map glows; what some of it does when it is picked up.

import { MathUtils } from '../../../api/math/MathUtils';
import { Ani } from '../../../api/nodes/ani/Ani';
import { E_AniPlayType } from '../../../api/nodes/ani/E_AniPlayType';
import { MyImage } from '../../../api/nodes/MyImage';
import { WndMgr } from '../../../api/nodes/wnd/WndMgr';
import { ITimer } from '../../../api/timer/ITimer';
import { assign } from '../../../api/utils/assign';
import type { PropActor, SBDActor } from '../../../data/struct_battle';
import { animate, Color, random } from '../../../engine';
import { E_ActorDeadType, E_BattleZIndex, E_BDWorldEvent, E_ImageExtendType, E_MapPropType } from '../../../shared/enums';
import { GameIconUtils } from '../../utils/GameIconUtils';
import type { BattleLogicLayer } from '../layers/BattleLogicLayer';
import { ShowActorUtils } from '../layers/ShowActorUtils';
import { Darkness } from './darkness';
import { animation, effect, FROM_LEFT, hear, ONCE, together, type View } from './effects';
import { pin, withPrefab } from './pins';
import { pointTo } from './wayArrow';

/**
 * Gives dropped props their glow and plays what some of them set off. Drops arrive as world events
 * but are shown a moment later, and are checked by id again before anything is drawn. Turntables
 * are kept in a list that feeds a single arrow, while other drops need no record. The mist works
 * without events: on every frame it reads the active mists from the world and sets one dark layer
 * to match. Bolts and flashes are played once for each event.
 */
const event = E_BDWorldEvent;
const { Halo, ActorCover, FlyActor, LightningEtc, Ctrl } = E_BattleZIndex;
const { FixAll } = E_ImageExtendType;
const REST_S = 2;
const SECOND_RING_MS = 318;

/**
 * Also handed to the pins as `isOver`, so that a glow ends with its prop.
 */
const isGone = ({ dead }: SBDActor): boolean => dead.type !== E_ActorDeadType.UnDead;

/** Rings that widen and fade. */
function ring(layer: BattleLogicLayer, prop: PropActor, rest: number): void {
  const light = pin(layer, prop, new MyImage('images/battle/prop/ZD_light_2'), { on: Halo, dy: () => 0, isOver: isGone });
  // One round is an invisible start, the rest in seconds, 0.6 s of growth and 0.3 s of fading. A
  // rest of 2 makes a round of 2.9 s; a rest of 0 leaves 0.9 s without a pause.
  ShowActorUtils.animate(
    layer,
    light,
    [{ set: { scale: 0, opacity: 255 } }, rest, { to: { scale: 1 }, in: 0.6 }, { to: { opacity: 0, scale: 1.5 }, in: 0.3 }],
    Infinity,
  );
}

/**
 * The id is stored beside the actor because the object alone doesn't prove that it is still the
 * same prop later.
 */
interface Drop {
  readonly prop: PropActor;
  readonly id: number;
}

const isThere = ({ prop, id }: Drop): boolean => prop.isSame(id) && !isGone(prop);

/** Whoever drops it puts it into its place afterwards. */
function whenPlaced(layer: BattleLogicLayer, prop: PropActor, show: (drop: Drop) => unknown): void {
  // The id must be read now; read after the delay, it would match whatever the object had become.
  const drop = { prop, id: prop.uniqId };
  // Waits until the dropping code has set the position. A prop that is gone or changed by then is
  // not shown.
  ITimer.callLater(layer, () => isThere(drop) && show(drop));
}

const listenDrawNew: View = (layer) =>
  hear(layer, event.PropItemDropNew, undefined, ({ skillType }, prop) => {
    // A type without an entry is only reported; it still gets its rings below.
    if (!(skillType in E_MapPropType) && !layer.justInitOnceMap.put(`prop_${skillType}`, true)) {
      console.warn(`wait to add map prop show with id = ${skillType}`);
    }
    // `ShowProp_9101` listens to the same event and lights these.
    if (skillType === E_MapPropType.Turntable) return;
    whenPlaced(layer, prop, (drop) => {
      ring(layer, prop, REST_S);
      // Checks again, since the prop may be picked up within these 318 ms. Both rings have rounds
      // of equal length, so the second keeps its distance behind the first.
      ITimer.once(SECOND_RING_MS, layer, () => isThere(drop) && ring(layer, prop, REST_S), null, layer.worldTimer, false);
    });
  });

/** Turntables shine without a rest, and an arrow leads to the one that has been there for longest. */
const ShowProp_9101: View = (layer) => {
  // In the order of their placing, so the oldest is at the front.
  const turntables: Drop[] = [];
  // Drops those that are gone from the front only. With A, B and C, losing B changes nothing at
  // first; once A goes too, both are shifted out and C is returned. An empty list gives undefined,
  // and the arrow has no target.
  const oldest = (): PropActor | undefined => {
    while (turntables.length && !isThere(turntables[0])) turntables.shift();
    return turntables[0]?.prop;
  };
  let hasArrow = false;
  hear(layer, event.PropItemDropNew, undefined, ({ skillType }, prop) => {
    if (skillType !== E_MapPropType.Turntable) return;
    whenPlaced(layer, prop, (drop) => {
      ring(layer, prop, 0);
      withPrefab(layer, 'battle/drop_box_effect', prop, (light) =>
        pin(layer, prop, light, { on: ActorCover, dy: () => 0, isOver: isGone }),
      );
      turntables.push(drop);
      // Later turntables need no arrow of their own: `oldest` reaches them through the list.
      if (!hasArrow) pointTo(layer, oldest, GameIconUtils.getMapDropIcon(skillType));
      hasArrow = true;
    });
  });
};

/** A bomb is only a flash. */
const ShowProp_5001: View = (layer) =>
  hear(layer, event.Prop_5001_Boom, undefined, () => {
    withPrefab(layer, 'ui/battle/white_flash', null, (light) => {
      assign(light, { opacity: 0, width: WndMgr.sw, height: WndMgr.sh });
      WndMgr.topLayer.addChild(light);
      // Up in 0.1 s, down in 0.1 s, then destroyed, so repeated bombs leave nothing in the top
      // layer.
      animate(light, [{ to: { opacity: 255 }, in: 0.1 }, { to: { opacity: 0 }, in: 0.1 }, () => light.destroy()]);
    });
  });

// ---- the mist: the player sees only what is close to him ----

const CLOSING_MS = 360;
/**
 * A diameter: the darkness isn't opened with a radius below 107, however small the mist makes the
 * hole.
 */
const SMALLEST = 214;
/** The picture that softens the edge of a small hole. */
const RIM = 250;

/**
 * One dark layer serves all mists. It is hidden while there are none, and shown again by the same
 * loop.
 */
const ShowProp_10001: View = (layer) => {
  const { world } = layer;
  const dark = new Darkness(Color.BLACK);
  const rim = assign(new MyImage('images/uis/time_extreme/shadow'), { width: RIM, height: RIM });
  dark.addChild(rim);
  dark.active = false;
  layer.layers[Ctrl].addChild(dark, 2);
  const update = (): void => {
    const { gameTime: now, ctrlPlayer, viewCenterX, viewCenterY, halfViewWidth, halfViewHeight } = world;
    const mists = world.propMgr.prop10001.getValues();
    dark.active = mists.length > 0 && !!ctrlPlayer;
    if (!dark.active || !ctrlPlayer) return;
    const dx = ctrlPlayer.x - viewCenterX;
    const dy = ctrlPlayer.y - viewCenterY;
    // How far a hole around the player must reach to pass the farthest side of the view. Half
    // sizes of 400 and 700 with the player 50 and 30 off centre give 732.
    const all = Math.max(halfViewWidth + Math.abs(dx), halfViewHeight + Math.abs(dy)) + 2;
    // Starts fully open; each mist can only make it smaller, so the tightest one wins.
    let hole = all;
    let least = all;
    for (const { r, createTime, destroyTime } of mists) {
      // It closes around the player, and opens again before it ends.
      const share = Math.max(0, 1 - (now - createTime) / CLOSING_MS, 1 - (destroyTime - now) / CLOSING_MS);
      // With `r` 150, `all` 732 and 90 ms since the start, the share is 0.75 and the hole 586.5. A
      // share of 0 leaves exactly `r`.
      hole = Math.min(hole, r + (all - r) * share);
      least = Math.min(least, r);
    }
    // This layer keeps the size of the screen.
    dark.scale = world.viewSale;
    // The offset is in world units and this layer isn't scaled with the world, so it is multiplied
    // here.
    dark.x = dx * world.viewSale;
    dark.y = dy * world.viewSale;
    // Darkens as the hole nears its final size. With `least` 150 and `all` 732 it begins near 52
    // and reaches 255 when the hole has closed to 150.
    dark.opacity = 255 * MathUtils.clamp(1 - (hole - least) / all);
    dark.open(Math.max(hole, SMALLEST / 2));
    // Shown once the hole is no wider than the picture, at a radius of 125 or less.
    rim.active = 2 * hole <= RIM;
  };
  ITimer.frameLoop(1, layer, update, null, layer.worldTimer);
};

// ---- a thunderbolt: three of them, and what they leave where they strike ----

const BOLTS = 3;
const BOLTS_WITHIN_MS = 360;

/** By the clock of the battle. It goes when it has played. */
function playLightning(layer: BattleLogicLayer, action: string, place: (ani: Ani) => unknown, ended = (): void => {}): void {
  // If the animation can't be had, neither `place` nor `ended` is called, so a chain of two stops
  // at the first.
  const parent = layer.layers[LightningEtc];
  const play = (ani: Ani | null): void => {
    if (!ani) return;
    place(ani);
    parent.addChild(ani);
    ani.onceAutoHold(ended);
    ani.setPassiveUpdate();
    ITimer.frameLoop(1, ani, () => ani.update(layer.world.frameShowDt), null, layer.worldTimer);
  };
  Ani.createAsync('skill/skill_lightning', action, play, parent, E_AniPlayType.Once);
}

/** Each bolt stays where the player was when it came; the first one is straight on him. */
const ShowProp_13001: View = (layer) =>
  hear(layer, event.Prop_13001_FollowZone, undefined, (zone) => {
    // Id and position are copied now because the bolts come later, when the zone may have ended.
    const { uniqId } = zone;
    let { x, y } = zone;
    const strike = (isAside: boolean): void => {
      // While it is the same zone, the bolt takes its present place; afterwards it uses the last
      // one known. The strikes share `x` and `y`.
      if (zone.isSame(uniqId)) ({ x, y } = zone);
      // Fixed at the moment of the strike, so the spark appears at that spot even if the zone
      // moves while the bolt plays.
      const foot = { x: x + 8, y: y + 70 };
      const away = (): number => (isAside ? 40 * (random() - 0.5) : 0);
      const place = (bolt: Ani): void => {
        assign(bolt, { scale: Math.SQRT2, x: x + 13 + away(), y: y + (bolt.height * Math.SQRT2) / 2 - 16 + away() });
        // Overrides the width of the common scale only: bolts at the side are slimmer but equally
        // tall.
        if (isAside) bolt.scaleX = 0.6 + 0.4 * random();
      };
      playLightning(layer, 'lightning_middle', place, () =>
        playLightning(layer, 'lightning_bottom', (spark) => Object.assign(spark, foot)),
      );
    };
    // Every bolt draws its own delay, so the straight one, index 0, may come after the others.
    for (let i = 0; i < BOLTS; i++) ITimer.once(random() * BOLTS_WITHIN_MS, layer, () => strike(i > 0), null, layer.worldTimer);
  });

const ShowProp_1001 = effect(event.Prop_1001_Zone, animation('prop/tornado', ActorCover), { fit: FixAll, follows: true });

const BEAM = animation('hero/cao_cao/zhen_dang_bo', FlyActor, { ...ONCE, ...FROM_LEFT });
const ShowProp_2001 = effect(event.Prop_2001_Zone, BEAM, { fit: FixAll, follows: true, turns: true });

export const ShowProp = together(listenDrawNew, ShowProp_1001, ShowProp_2001, ShowProp_5001, ShowProp_9101, ShowProp_10001, ShowProp_13001);
