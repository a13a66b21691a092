// What lies on the map glows; what some of it does when it is picked up.

import { MathUtils } from '../../../api/math/MathUtils';
import { MyImage } from '../../../api/nodes/MyImage';
import { WndMgr } from '../../../api/nodes/wnd/WndMgr';
import { ITimer } from '../../../api/timer/ITimer';
import type { PropActor, SBDActor } from '../../../data/struct_battle';
import { animate, Color, random } from '../../../engine';
import { E_ActorDeadType, E_BattleZIndex, E_BDWorldEvent, E_ImageExtendType, E_MapPropType } from '../../../shared/enums';
import { GameIconUtils } from '../../utils/GameIconUtils';
import type { BattleLogicLayer } from '../layers/BattleLogicLayer';
import { ShowActorUtils } from '../layers/ShowActorUtils';
import { Darkness } from './darkness';
import { animation, createTemplate, effect, FROM_LEFT, hear, ONCE, type View } from './effects';
import { pin, withPrefab } from './pins';
import { pointTo } from './wayArrow';

const event = E_BDWorldEvent;
const { Halo, ActorCover, FlyActor, LightningEtc, Ctrl } = E_BattleZIndex;
const { None, FixAll } = E_ImageExtendType;
const REST_S = 2;
const SECOND_RING_MS = 318;

const isGone = ({ dead }: SBDActor): boolean => dead.type !== E_ActorDeadType.UnDead;

/** Rings that widen and fade. */
function ring(layer: BattleLogicLayer, prop: PropActor, rest: number): void {
  const light = pin(layer, prop, new MyImage('images/battle/prop/ZD_light_2'), { on: Halo, dy: () => 0, isOver: isGone });
  ShowActorUtils.animate(
    layer,
    light,
    [{ set: { scale: 0, opacity: 255 } }, rest, { to: { scale: 1 }, in: 0.6 }, { to: { opacity: 0, scale: 1.5 }, in: 0.3 }],
    Infinity,
  );
}

const listenDrawNew: View = (layer) => {
  const turntables: { prop: PropActor; id: number }[] = [];
  const isThere = ({ prop, id }: { prop: PropActor; id: number }): boolean => prop.isSame(id) && !isGone(prop);
  /** The one that has been there for longest. */
  const oldest = (): PropActor | undefined => {
    while (turntables.length && !isThere(turntables[0])) turntables.shift();
    return turntables[0]?.prop;
  };
  let hasArrow = false;
  hear(layer, event.PropItemDropNew, undefined, ({ skillType }, prop) => {
    if (!(skillType in E_MapPropType) && !layer.justInitOnceMap.put(`prop_${skillType}`, true)) {
      console.warn(`wait to add map prop show with id = ${skillType}`);
    }
    const { uniqId: id } = prop;
    const isTurntable = skillType === E_MapPropType.Turntable;
    // Its place is still to be set.
    ITimer.callLater(layer, () => {
      if (!isThere({ prop, id })) return;
      if (!isTurntable) {
        ring(layer, prop, REST_S);
        ITimer.once(SECOND_RING_MS, layer, () => isThere({ prop, id }) && ring(layer, prop, REST_S), null, layer.worldTimer, false);
        return;
      }
      ring(layer, prop, 0);
      withPrefab(layer, 'battle/drop_box_effect', prop, (light) =>
        pin(layer, prop, light, { on: ActorCover, dy: () => 0, isOver: isGone }),
      );
      turntables.push({ prop, id });
      if (!hasArrow) pointTo(layer, oldest, GameIconUtils.getMapDropIcon(skillType));
      hasArrow = true;
    });
  });
};

const flash: View = (layer) =>
  hear(layer, event.Prop_5001_Boom, undefined, () => {
    withPrefab(layer, 'ui/battle/white_flash', null, (light) => {
      Object.assign(light, { opacity: 0, width: WndMgr.sw, height: WndMgr.sh });
      WndMgr.topLayer.addChild(light);
      animate(light, [{ to: { opacity: 255 }, in: 0.1 }, { to: { opacity: 0 }, in: 0.1 }, () => light.destroy()]);
    });
  });

// ---- the mist: the player sees only what is close to him ----

const CLOSING_MS = 360;
const SMALLEST = 214;
/** The picture that softens the edge of a small hole. */
const RIM = 250;

const showMist: View = (layer) => {
  const { world } = layer;
  const dark = new Darkness(Color.BLACK);
  const rim = Object.assign(new MyImage('images/uis/time_extreme/shadow'), { width: RIM, height: RIM });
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
    const all = Math.max(halfViewWidth + Math.abs(dx), halfViewHeight + Math.abs(dy));
    let hole = all;
    let least = all;
    for (const { r, createTime, destroyTime } of mists) {
      // It closes around the player, and opens again before it ends.
      const share = Math.max(0, 1 - (now - createTime) / CLOSING_MS, 1 - (destroyTime - now) / CLOSING_MS);
      hole = Math.min(hole, r + (all - r) * share);
      least = Math.min(least, r);
    }
    // This layer keeps the size of the screen.
    dark.scale = world.viewSale;
    dark.x = dx * world.viewSale;
    dark.y = dy * world.viewSale;
    dark.opacity = 255 * MathUtils.clamp(1 - (hole - least) / all);
    dark.open(Math.max(hole, SMALLEST / 2));
    rim.active = 2 * hole <= RIM;
  };
  ITimer.frameLoop(1, layer, update, null, layer.worldTimer);
};

// ---- a thunderbolt: three of them, and what they leave where they strike ----

const strike: View = (layer) => {
  const look = { ...ONCE, scaleX: Math.SQRT2, scaleY: Math.SQRT2 };
  const bolt = createTemplate(layer, animation('skill/skill_lightning', LightningEtc, { ...look, action: 'lightning_middle' }));
  const spark = createTemplate(layer, animation('skill/skill_lightning', LightningEtc, { ...look, action: 'lightning_bottom' }));
  hear(layer, event.Prop_13001_FollowZone, undefined, (zone) => {
    for (let i = 0; i < 3; i++) {
      // The first one is straight on him.
      const away = (): number => i && 40 * (random() - 0.5);
      const delay = random() * 360;
      Object.assign(bolt, { delay, dx: 13 + away(), dy: 100 + away(), scaleX: i ? 0.6 + 0.4 * random() : Math.SQRT2 });
      Object.assign(spark, { delay: delay + 100, dx: 8 });
      for (const art of [bolt, spark]) ShowActorUtils.followWarnZone(layer, zone, art, { fit: None, follows: true });
    }
  });
};

export const propViews: readonly View[] = [
  listenDrawNew,
  effect(event.Prop_1001_Zone, animation('prop/tornado', ActorCover), { fit: FixAll, follows: true }),
  effect(event.Prop_2001_Zone, animation('hero/cao_cao/zhen_dang_bo', FlyActor, { ...ONCE, ...FROM_LEFT }), {
    fit: FixAll,
    follows: true,
    turns: true,
  }),
  flash,
  showMist,
  strike,
];
