// What the skills look like that the player picks during a battle.
import { AudioMgr } from '../../../api/audio/AudioMgr';
import { ITimer } from '../../../api/timer/ITimer';
import type { SBDWarnZone } from '../../../data/struct_battle';
import { E_BattleConfig, E_BattleSkillConfig, E_BattleZIndex, E_BDWorldEvent, E_ImageExtendType } from '../../../shared/enums';
import { BDSkill_90000 } from '../data/skill/selects/auras';
import { BDSkill_260000 } from '../data/skill/selects/guards';
import { BDAudioUtils } from '../data/utils/BDAudioUtils';
import type { ActorShow } from '../layers/ActorShow';
import { ShowActorUtils } from '../layers/ShowActorUtils';
import { ShowSelectSkill_70000, ShowSelectSkill_270000 } from './beams';
import {
  animation,
  centre,
  createTemplate,
  effect,
  enlarged,
  FROM_LEFT,
  hasEvolved,
  hear,
  ONCE,
  picture,
  sound,
  THROWN,
  together,
  type View,
} from './effects';
import { flashWhite } from './numbers';

/**
 * Turns the events of picked skills into pictures and sounds. Plain skills are declared with
 * `effect` and `sound`; those with state or several steps make templates once per layer and let a
 * new show follow the zone at each event. An evolved skill changes the `url` of its template,
 * which then holds for everything drawn after it. Shows that replace each other are kept in
 * variables inside their view, so every layer has its own. `together` joins the parts of a skill,
 * and finally all skills, into one view.
 */
const event = E_BDWorldEvent;
const { Halo, UnderEffect, ActorCover, FlyActor, KnifeLight, LightningEtc, LevelupRes } = E_BattleZIndex;
const { None, FixScale, FixAll } = E_ImageExtendType;
const BULLET = 'images/battle/bullet/';
const SKILL = 'images/battle/skill/';
const BURST = 'hero/da_er_wen/zidanbaozha';
const { SelectSkill_40000_FlyTime: FALL_MS, SelectSkill_60000_Destroy: SLASH_MS } = E_BattleSkillConfig;
/** From where weights fall. */
const HIGH = 1800;
/** They are in view for only a part of their fall. */
const FALL_S = (FALL_MS - 150) / 1000;
/**
 * How long weight and shadow remain after the time of the fall.
 */
const LIES_MS = 618;

const dropWeights: View = (layer) => {
  // Shared by weight and shadow, so that both vanish at the same moment.
  const lies = { autoDestroy: true, stayTime: FALL_MS + LIES_MS };
  const weight = createTemplate(layer, picture(`${BULLET}fei_cheng`, FlyActor, lies));
  const shadow = createTemplate(layer, picture(`${SKILL}fei_cheng_shadow`, UnderEffect, lies));
  const rubble = createTemplate(layer, animation('skill/sui_shi', LightningEtc, { ...ONCE, timeScale: 0.7, delay: 100 }));
  hear(layer, event.Skill_40000_Bullet, undefined, (falling) => {
    // The id is kept for `land`, which runs after the fall and must know whether this is still the
    // same weight.
    const { zone, uniqId } = falling;
    // Changed before the show is made, so this weight already has the new picture. Nothing sets it
    // back.
    if (hasEvolved(layer, 40000)) weight.url = `${BULLET}fei_cheng_top`;
    // Both shows stay tied to the zone; the returned inner nodes can be moved and scaled without
    // disturbing that.
    const [body, dark] = [weight, shadow].map((art) => {
      const show = ShowActorUtils.followWarnZone(layer, zone, art, { fit: FixScale });
      centre(show, zone);
      return show.tweenNode;
    });
    const land = (): void => {
      // If the bullet has ended or its object serves another one by now, its zone no longer marks
      // this landing, so no rubble is shown.
      if (!falling.isSame(uniqId)) return;
      const dust = ShowActorUtils.followWarnZone(layer, zone, rubble, { fit: FixScale });
      centre(dust, zone);
      dust.tweenNode.scale = 2;
    };
    // The weight starts 1800 above its zone and its shadow at 0.3 of its size. Both tweens last
    // `FALL_S`, so the shadow is full when the weight arrives.
    body.y = HIGH;
    dark.scale = 0.3;
    // `land` stands after the tween in the list, so the rubble waits for the weight.
    ShowActorUtils.animate(layer, body, [{ to: { y: 0 }, in: FALL_S }, land]);
    ShowActorUtils.animate(layer, dark, [{ to: { scale: 1 }, in: FALL_S }]);
  });
};

/** Each cross is one picture on the first of its slashes. A burst stands before them. */
const ShowSelectSkill_60000: View = (layer) => {
  const cross = createTemplate(layer, animation('skill/x_sword', KnifeLight, { ...ONCE, ...enlarged(2), stayTime: SLASH_MS }));
  const ring = createTemplate(layer, animation('skill/x_sword_f', KnifeLight, { ...ONCE, timeScale: 1.5 }));
  hear(layer, event.Skill_60000_Bullet, undefined, (crosses) => {
    // Outside the loops: one sound for the event, however many crosses it brings.
    BDAudioUtils.playInBattle(layer.world, 'xzhan');
    for (const { bullet } of crosses) {
      // Circles get a ring and the search goes on; the first other zone gets the cross and ends
      // it. Burst, slash, slash gives one ring and one cross. The order matters, as a circle after
      // the first slash would not be reached.
      for (const { zone } of bullet) {
        if (zone.circle) {
          ShowActorUtils.followWarnZone(layer, zone, ring, { fit: FixScale, follows: true });
          continue;
        }
        const show = ShowActorUtils.followWarnZone(layer, zone, cross, { fit: None, follows: true });
        show.followZoneRectToMiddle = true;
        // The picture has both slashes in their directions.
        show.scaleRotationNode.angle = 0;
        break;
      }
    }
  });
};

/** After each change all of them are drawn anew. */
const ShowSelectSkill_80000: View = (layer) => {
  const aura = createTemplate(layer, animation('skill/dian_yin_bo', ActorCover, { timeScale: 0.618 }));
  // What the last event drew, kept so that the next can remove it.
  let shown: ActorShow[] = [];
  hear(layer, event.Skill_80000_Levelup, undefined, (level, areas) => {
    // Must come before the redraw below, so that the new auras use the evolved animation.
    if (level > E_BattleConfig.BattleSkillNormalLevel) aura.url = 'skill/dian_yin_bo_top';
    for (const one of shown) one.destroy();
    // Built from the full set of areas, so added, changed and removed ones need no separate
    // handling.
    shown = areas.getValues().map(({ zone }) => ShowActorUtils.followWarnZone(layer, zone, aura, { fit: FixAll, follows: true }));
  });
};

const showHammer: View = (layer) => {
  const top = `${BULLET}thor_hammer_top`;
  const hammer = createTemplate(layer, picture(`${BULLET}thor_hammer`, FlyActor));
  // At most one hammer is shown at a time.
  let shown: ActorShow | null = null;
  // Used for new bullets and for the change of picture: removes the old show first, then draws
  // with the template as it is by then.
  const show = (zone: SBDWarnZone): void => {
    shown?.destroy();
    if (hasEvolved(layer, 100000)) hammer.url = top;
    shown = ShowActorUtils.followWarnZone(layer, zone, hammer, { fit: FixScale, follows: true });
    shown.autoRotateWithFollowRadian = true;
  };
  hear(layer, event.Skill_100000_Bullet, undefined, show);
  hear(layer, event.Skill_100000_Levelup, undefined, (_level, zone) => {
    // Redraws a flying hammer once, at the level where it evolves. `show` then sets the `url`, so
    // further levels fail this test and leave it alone.
    if (hasEvolved(layer, 100000) && hammer.url !== top) show(zone);
  });
};

/** As long as blades turn. */
const whirr: View = (layer) => {
  const { world } = layer;
  // The handle of the running sound; 0 means silence.
  let playing = 0;
  const listen = (): void => {
    // Needs all three: no pause, at least one blade, and sounds allowed in this battle.
    const isHeard = !world.pauseGame.size() && !!BDSkill_260000.of(world)?.info.size() && BDAudioUtils.canPlayInBattle(world);
    // `||=` starts the sound only when none is running. If no handle comes back, the next frame
    // tries again.
    if (isHeard) playing ||= AudioMgr.playEffect('xuanzhuancilun', true);
    else if (playing) {
      AudioMgr.stopEffect(playing, false);
      // Without the reset, the old handle would keep the sound from starting again.
      playing = 0;
    }
  };
  // Polls, because the answer depends on pause, blades and settings together. It isn't given the
  // world's timer, as a pause is one of the things it looks for.
  ITimer.frameLoop(1, layer, listen);
};

/** Gloves. */
const ShowSelectSkill_30000 = together(
  sound(event.Skill_30000_Fire, 'fashequantao'),
  effect(event.Skill_30000_Bullet, animation(BURST, Halo, { ...ONCE, ...FROM_LEFT }), {
    fit: FixScale,
    sound: 'quantao_putong',
    // `FROM_LEFT` is meant for the animation itself; the show is then centred on the zone.
    shown: (show, _layer, zone) => centre(show, zone),
  }),
  effect(event.Skill_30000_Bullet_Boom, animation(BURST, FlyActor, ONCE), { fit: FixScale }),
);

const ShowSelectSkill_40000 = together(dropWeights, sound(event.Skill_40000_Bullet_Hit, 'zhongwuzadi'));

/** Rays of ice and arrows are bullets, which show by themselves. */
const ShowSelectSkill_50000 = sound(event.Skill_50000_Bullet, 'hanbingshexian');
const ShowSelectSkill_120000 = sound(event.Skill_120000_Fire_Bullet, 'shejian');

/** Fires behind who walks. */
const ShowSelectSkill_90000 = effect(event.Skill_90000_Bullet, animation('skill/fire_path', ActorCover, { timeScale: 0.618 }), {
  fit: FixScale,
  follows: true,
  top: ['skill/fire_path_top', 90000],
  shown(show, layer) {
    // The fade ends 100 ms before the fire's own time: 2000 ms gives 1.9 s. Durations under 100,
    // or a missing skill, give 0 and never a negative time.
    const burns = BDSkill_90000.of(layer.world)?.duration ?? 0;
    ShowActorUtils.animate(layer, show.tweenNode, [{ to: { opacity: 0 }, in: Math.max(0, burns - 100) / 1000 }]);
  },
});

/** The hammer with its balls of thunder. */
const ShowSelectSkill_100000 = together(
  showHammer,
  effect(event.Skill_100000_Light, animation('skill/thunder_ball', FlyActor), { fit: FixScale, follows: true }),
  effect(event.Skill_100000_LightBoom, animation('skill/thor_hammer_explode', FlyActor, ONCE), { fit: FixScale }),
);

/** Lighters. */
const ShowSelectSkill_110000 = together(
  effect(event.Skill_110000_Fly, picture(`${BULLET}fly_lighter`, FlyActor), {
    ...THROWN,
    top: [`${BULLET}fly_lighter_top`, 110000],
    sound: 'dahuoji',
  }),
  effect(event.Skill_110000_Lighter, animation('skill/lighter_fire', UnderEffect, { timeScale: 0.618, ...enlarged(1.2) }), {
    fit: FixAll,
    follows: true,
    top: ['skill/lighter_fire_big', 110000],
  }),
);

/** Pots; they are as large as their pull is wide. */
const ShowSelectSkill_250000 = together(
  effect(event.Skill_250000_PullZone, picture(`${SKILL}pingdiguo`, Halo, { ...enlarged(0.7), dy: -20 }), {
    fit: FixScale,
    top: [`${SKILL}pingdiguo_top`, 250000],
  }),
  effect(event.Skill_250000_PullZone, animation('skill/guo_xian', LevelupRes, { timeScale: 0.618, ...enlarged(1.2) }), { fit: FixScale }),
  effect(event.Skill_250000_PotBoom, animation(BURST, FlyActor, { ...ONCE, ...enlarged(2) }), {
    // This event brings an object that holds the zone in a field, so the zone has to be picked
    // out.
    zone: ({ potZone }) => potZone,
    fit: FixScale,
  }),
  effect(event.Skill_250000_SmallFireBoom, animation(BURST, FlyActor, ONCE), { fit: FixScale }),
);

/** Blades. */
const ShowSelectSkill_260000 = together(
  effect(event.Skill_260000_Bullet, picture(`${BULLET}xuanzhuandan`, FlyActor), {
    fit: FixScale,
    follows: true,
    turns: true,
    top: [`${BULLET}xuanzhuandan_top`, 260000],
    sound: 'feidan',
  }),
  whirr,
);

/** Balls that bounce. */
const ShowSelectSkill_280000 = together(
  effect(event.Skill_280000_Bullet, picture(`${BULLET}yue_qian_zi_dan`, FlyActor, enlarged(1.5)), {
    ...THROWN,
    top: [`${BULLET}yue_qian_zi_dan_top`, 280000],
    sound: 'tanshe',
  }),
  sound(event.Skill_280000_BulletHit, 'tanshe'),
);

/** The statue and its stones. */
const ShowSelectSkill_290000 = together(
  effect(event.Skill_290000_Stone, picture(`${BULLET}stone_290000`, ActorCover), {
    fit: FixScale,
    follows: true,
    top: [`${BULLET}stone_290000_big`, 290000],
    sound: 'luoshi',
    // Each round turns the stone by a further half turn in 0.5 s; `by` adds to the present angle,
    // so it spins on without a jump. The statue is the extra argument of the event and flashes
    // once for each stone.
    shown(show, layer, _zone, statue) {
      ShowActorUtils.animate(layer, show.tweenNode, [{ by: { angle: -180 }, in: 0.5 }], Infinity);
      flashWhite(layer, statue);
    },
  }),
  sound(event.Skill_290000_create_statue, 'zhongwuzadi'),
);

/** All listen from the start, so that the skills of a resumed battle are seen as well. */
export const ShowSelectSkill = together(
  ShowSelectSkill_30000,
  ShowSelectSkill_40000,
  ShowSelectSkill_50000,
  ShowSelectSkill_60000,
  ShowSelectSkill_70000,
  ShowSelectSkill_80000,
  ShowSelectSkill_90000,
  ShowSelectSkill_100000,
  ShowSelectSkill_110000,
  ShowSelectSkill_120000,
  ShowSelectSkill_250000,
  ShowSelectSkill_260000,
  ShowSelectSkill_270000,
  ShowSelectSkill_280000,
  ShowSelectSkill_290000,
);
