// What heroes send through the air.
import { Loader } from '../../../../api/io/Loader';
import { MathUtils, RADIAN_TO_ANGLE } from '../../../../api/math/MathUtils';
import { MyImage } from '../../../../api/nodes/MyImage';
import { CurveSpriteMesh } from '../../../../api/nodes/mesh/CurveSpriteMesh';
import { ITimer } from '../../../../api/timer/ITimer';
import { assign } from '../../../../api/utils/assign';
import { SBDWarnZone } from '../../../../data/struct_battle';
import { Color } from '../../../../engine';
import { E_BattleConfig, E_BattleZIndex, E_BDActorEvent, E_ImageExtendType } from '../../../../shared/enums';
import { fill } from '../../../kit/fill';
import { BDAudioUtils } from '../../data/utils/BDAudioUtils';
import { setRect } from '../../data/utils/effects';
import type { ActorShow } from '../../layers/ActorShow';
import { ShowActorUtils } from '../../layers/ShowActorUtils';
import { animation, createTemplate, effect, enlarged, FROM_LEFT, hear, ONCE, picture, tint } from '../effects';
import { withPrefab } from '../pins';
import { archer, type HeroView, heroShow, knife } from './attacks';
import { addTrail, spin } from './trails';

const event = E_BDActorEvent;
const { ActorCover, FlyActor, LightningEtc } = E_BattleZIndex;
const { None, FixScale, FixAll, FixHeight } = E_ImageExtendType;
const HERO = 'images/battle/hero/';
/** Frames in which something finds its place. */
const ON_ITS_WAY = 3;

// ---- what turns and leaves a trail ----

export const ShowAiYinSiTan = heroShow(
  'aiYinSiTan',
  effect(event.AiYinSiTanBall, picture(`${HERO}ai_yin_si_tan/ai_yin_si_tan_ball`, FlyActor), {
    fit: FixScale,
    follows: true,
    sound: 'skill_aiyinsitan',
    // Spinning works on the show, while the trail is hung on the ball's zone. That is why both are
    // handed in.
    shown(show, layer, ball) {
      spin(layer, show, 0.1);
      addTrail(layer, ball, 'battle/ai_yin_si_tan_ball_trail', ON_ITS_WAY);
    },
  }),
);

export const ShowBaoZheng = heroShow(
  'baoZheng',
  effect(event.BaoZheng_MoonBlade, picture(`${HERO}bao_zheng/yue_ren`, ActorCover), {
    fit: FixScale,
    follows: true,
    shown(show, layer, blade) {
      spin(layer, show, 0.1);
      addTrail(layer, blade, 'battle/bao_zheng_moon_blade_trail');
    },
  }),
);

export const ShowFuXi = heroShow(
  'fuXi',
  effect(event.FuXi_BaGua, picture(`${HERO}fu_xi/ba_gua`, ActorCover), {
    fit: FixScale,
    follows: true,
    shown: (show, layer) => spin(layer, show, 0.5),
  }),
  knife,
);

export const ShowZhuGeLiang = heroShow(
  'zhuGeLiang',
  effect(event.ZhuGeLiangFan, picture(`${HERO}zhu_ge_liang/zhu_ge_zi_dan`, FlyActor), {
    fit: FixScale,
    follows: true,
    turns: true,
    sound: 'skill_zhugeliang',
    shown: (_show, layer, fan) => addTrail(layer, fan, 'battle/zhu_ge_liang_knife_trail'),
  }),
  knife,
);

// ---- swords: they stand around the hero, then each flies off for itself ----

const SWORD = `${HERO}qin_shi_huang/sword`;
/**
 * With a ghost every 200 ms that lives for 600 ms, a flying sword draws about three of them behind
 * it.
 */
const GHOST_EVERY_MS = 200;
const GHOST_MS = 600;
const GHOST = new Color(40, 79, 173);
const RING_AFTER_MS = 1000;
const RING_EVERY_MS = 2000;

/**
 * Two independent listeners hear the same sword event: the first gives each sword its look, the
 * second makes the sounds for the whole release.
 */
const swords: HeroView = (layer, hero) => {
  const { world } = hero;
  const sword = createTemplate(layer, picture(SWORD, ActorCover), hero);
  const ghost = createTemplate(layer, picture(SWORD, FlyActor, { autoDestroy: true, stayTime: GHOST_MS }), hero);
  const leaveGhost = (zone: SBDWarnZone): void => {
    if (!layer.activeInHierarchy) return;
    // Without follows the ghost stays where the sword was at this moment, which is what makes it
    // trail behind.
    const show = ShowActorUtils.followWarnZone(layer, zone, ghost, { fit: None });
    tint(show, GHOST);
    show.zIndexOffset = 2;
    show.tweenNode.opacity = 178;
    // Fades over the same 600 ms as the template's stayTime, so it is fully transparent when it is
    // removed.
    ShowActorUtils.animate(layer, show.tweenNode, [{ to: { opacity: 0 }, in: GHOST_MS / 1000 }]);
  };
  hear(layer, event.QinShiHuang_Sword, hero, (zone) => {
    // The object alone does not tell whether this is still the same sword, so its id is kept and
    // compared later through isSame.
    const { uniqId } = zone;
    const show = ShowActorUtils.followWarnZone(layer, zone, sword, { fit: None, follows: true });
    show.autoRotateWithFollowRadian = true;
    hear(layer, event.QinShiHuang_SwordFly, hero, (flying) => {
      // Each sword has its own listener, so with six swords one flight reaches up to six of them.
      // A sword that is gone has nothing more to wait for and answers true. One that still stands
      // answers false to the flight of another. Only the one meant goes on.
      if (!zone.isSame(uniqId)) return true;
      if (flying !== zone) return false;
      // The show was laid in the layer of ActorCover while the sword stood by the hero. For the
      // flight both its config and the parent of its node have to change to FlyActor, so that the
      // two agree.
      show.showConfig.layerZIndex = FlyActor;
      layer.layers[FlyActor].addChild(show.showNode);
      addTrail(layer, zone, 'battle/qin_shi_huang_trail', ON_ITS_WAY);
      ITimer.loop(GHOST_EVERY_MS, show, () => leaveGhost(zone), null, layer.worldTimer);
      return true;
    });
  });
  // All swords of a release appear in one step, and ring as long as there are any.
  let announced = 0;
  const ring = (): void => {
    // Asks for the swords anew at each call, so the ringing falls silent by itself once none are
    // left.
    if (hero.hero.qinShiHuang?.sword.size()) BDAudioUtils.playInBattle(world, 'skill_qinshihuang_2');
  };
  // Rings once directly, since the loop waits a full interval first. For a release at 0 ms the
  // rings come at 1000, 3000 and 5000 ms.
  const startRinging = (): void => {
    ring();
    ITimer.loop(RING_EVERY_MS, hero, ring, null, layer.worldTimer);
  };
  hear(layer, event.QinShiHuang_Sword, hero, () => {
    // The event comes once for each sword, all with the same game time. The first stores that time
    // and the others of the step stop here, so the opening sound and the delayed ringing are
    // started once.
    if (announced === world.gameTime) return;
    announced = world.gameTime;
    BDAudioUtils.playInBattle(world, 'skill_qinshihuang_1');
    ITimer.once(RING_AFTER_MS, hero, startRinging, null, layer.worldTimer);
  });
};

export const ShowQinShiHuang = heroShow('qinShiHuang', swords, knife);

// ---- dragons wind through the air ----

const SEGMENT = 16;
const SWAY = 0.8;
const SWAY_STEP = 0.16;

const dragons: HeroView = (layer, hero) =>
  hear(layer, event.GuanYuDragon, hero, (zone) => {
    BDAudioUtils.playInBattle(hero.world, 'skill_guanyu');
    const { uniqId } = zone;
    // The image is put into its layer before its picture is loaded, so it can be destroyed while
    // loading goes on. The callback therefore checks it first.
    const dragon = new MyImage();
    layer.layers[FlyActor].addChild(dragon);
    Loader.loadDynamicSprite(dragon, `${HERO}guan_yu/dragon_all_small`, () => {
      if (!dragon.isValid) return;
      const body = dragon.add(CurveSpriteMesh);
      body.init(SEGMENT, zone.radian * RADIAN_TO_ANGLE + 180);
      // Must come before the first follow, which hands the mesh the way moved since the last
      // place. Otherwise that first way would be measured from wherever the new node happened to
      // lie.
      assign(dragon, { x: zone.x, y: zone.y });
      let aside = 0;
      let step = MathUtils.random(0, 1) ? SWAY_STEP : -SWAY_STEP;
      const follow = (): void => {
        if (!zone.isSame(uniqId)) {
          dragon.destroy();
          return;
        }
        aside += step;
        // Turns back at the first step beyond SWAY, but only when moving outwards. Without the
        // second condition a dragon still beyond the edge after turning would turn again at once
        // and tremble there.
        if (Math.abs(aside) > SWAY && aside * step > 0) step = -step;
        // The sway goes at right angles to the flight, along (-sin, cos). At radian 0 the dragon
        // flies along x and only y changes, by aside. The offset is taken from the zone each time,
        // so it never adds up.
        const x = zone.x - aside * Math.sin(zone.radian);
        const y = zone.y + aside * Math.cos(zone.radian);
        // The mesh needs the way moved in this frame, so it is told before the new place is
        // stored. Afterwards the difference would be zero.
        body.updateInflection(x - dragon.x, y - dragon.y);
        dragon.x = x;
        dragon.y = y;
      };
      // Called once right away so that the dragon has its place in this frame, and because its
      // zone may have ended during loading.
      follow();
      if (dragon.isValid) ITimer.frameLoop(1, dragon, follow, null, layer.worldTimer);
    });
  });

export const ShowGuanYu = heroShow('guanYu', dragons, archer);

// ---- fire and water on their way to the sides ----

const FIRE_EVERY_MS = 120;
const FIRE_WIDTH = 45;

const tornados = effect(event.NeZha_Tornado, animation('hero/ne_zha/huo_yan_xuan_feng', ActorCover, { ...FROM_LEFT, scaleX: 1.2 }), {
  fit: FixHeight,
  follows: true,
  sound: 'longjuanfeng',
});

/** The strip burns from the hero outwards; its flames stand upright whatever its direction. */
const burningStrips: HeroView = (layer, hero) => {
  // All strips share this template, so its offset and angle are written anew directly before each
  // flame is laid.
  const fire = createTemplate(layer, animation('skill/fire_path', ActorCover, { timeScale: 0.618 }));
  hear(layer, event.NeZha_Burn, hero, (strip, angle) => {
    // Counted for each strip on its own, so two strips burning together do not push each other's
    // flames further out.
    let flames = 0;
    const burn = (): void => {
      // Raised before it is multiplied, so the flames lie at 45, 90, 135 and so on, the first one
      // width away from the hero.
      fire.dx = FIRE_WIDTH * ++flames;
      // Takes back the turn that the flame gets from following its strip.
      fire.rotateAngle = -angle;
      ShowActorUtils.followWarnZone(layer, strip, fire, { fit: FixScale, follows: true });
    };
    ITimer.loop(FIRE_EVERY_MS, strip, burn, null, layer.worldTimer);
  });
};

export const ShowNeZha = heroShow('neZha', tornados, burningStrips, archer);

const waves = effect(event.NvWa_Water, animation('hero/nv_wa/shui_liu', ActorCover, { ...FROM_LEFT, timeScale: 0.618 }), {
  fit: FixAll,
  follows: true,
  sound: 'fasheshuiliu',
});

/** It turns white when it takes a blow. */
const covers: HeroView = (layer, hero) => {
  const cover = createTemplate(layer, animation('hero/nv_wa/shui_zhao', ActorCover), hero);
  // Remembers the cover shown last, since a blow is told without a zone and so does not say which
  // show should flash.
  let shown: ActorShow | null = null;
  hear(layer, event.NvWa_CoverUpdate, hero, (zone) => {
    // One event with two meanings: with a zone a new cover stands, without one the present cover
    // was struck. A blow is ignored before the first cover or after its show is destroyed.
    if (zone) {
      shown = ShowActorUtils.followWarnZone(layer, zone, cover, { fit: FixScale, follows: true });
      BDAudioUtils.playInBattle(hero.world, 'shuizhu');
    } else if (shown && !shown.destroyed) shown.lastHitFlashWhiteTime = ITimer.getFrameTime();
  });
};

export const ShowNvWa = heroShow('nvWa', waves, covers);

// ---- thunder clouds ----

const CLOUD_HEIGHT = 350;
const CLOUD_SCALE = 1.2;
/** The counter lies in the lower right corner. */
const COUNTER = { right: 47, up: 12 };

const clouds: HeroView = (layer, hero) => {
  const cloud = createTemplate(layer, picture(`${HERO}suo_er/thunder_cloud`, LightningEtc, enlarged(CLOUD_SCALE)), hero);
  hear(layer, event.SuoEr_Cloud, hero, (zone) => {
    BDAudioUtils.playInBattle(hero.world, 'leiyun');
    const show = ShowActorUtils.followWarnZone(layer, zone, cloud, { fit: FixAll, follows: true });
    show.posZ = CLOUD_HEIGHT;
    withPrefab(layer, 'battle/suo_er_thunder_num', hero, (counter) => {
      // The prefab arrives later, and by then the cloud may be gone. The counter would then have
      // no parent to be removed with, so it is destroyed here.
      if (show.destroyed || !zone.rect) {
        counter.destroy();
        return;
      }
      // The picture is enlarged but the rect is not, so the corner is scaled by hand. For a width
      // of 200 this gives 100 * 1.2 - 47 = 73.
      counter.x = (zone.rect.w / 2) * CLOUD_SCALE - COUNTER.right;
      counter.y = (-zone.rect.h / 2) * CLOUD_SCALE + counter.height / 2 + COUNTER.up;
      show.showNode.addChild(counter, 99);
      const tell = (strikes: number | undefined): void => fill(counter, { word: `${strikes ?? ''}` });
      // The event tells only of later changes, so the number that holds when the counter has
      // loaded is read from the hero.
      tell(hero.hero.suoEr?.getCloudValues()[0]?.releaseNum);
      hero.on(event.SuoEr_Thunder_Num, counter, ({ releaseNum }) => tell(releaseNum));
    });
  });
};

/** It stands on whom it strikes and reaches up into the cloud. */
const bolts: HeroView = (layer, hero) => {
  const bolt = createTemplate(layer, animation('hero/suo_er/lei_dian', FlyActor, { ...ONCE, anchorSet: 2, anchorY: 0 }), hero);
  hear(layer, event.SuoEr_Lightning, hero, (cloud, { x, y }) => {
    BDAudioUtils.playInBattle(hero.world, 'suoer_leiyun');
    // The sound comes before this check, so a strike is heard even when no bolt can be shown.
    if (!layer.activeInHierarchy || !cloud.rect) return;
    const { w, h } = cloud.rect;
    const depth = 0.618 * (h / 2);
    // The upper end lies at a random height within the cloud, up to 0.618 of its half height from
    // the middle. For a height of 100 that is 30.9 up or down. The height above ground is first
    // turned into a distance in y.
    const top = cloud.y + CLOUD_HEIGHT * E_BattleConfig.PosZAddYRatio + MathUtils.random(-depth, depth);
    const zone = SBDWarnZone.create();
    // Keeps the bolt below the cloud even if the one struck stands outside. For a cloud at x 500
    // with a width of 200, the bolt stays between 410 and 590.
    zone.x = MathUtils.clamp(x, cloud.x - 0.45 * w, cloud.x + 0.45 * w);
    zone.y = y - 1;
    setRect(hero.world, zone, MathUtils.random(68, 128), Math.abs(top - y));
    ShowActorUtils.followWarnZone(layer, zone, bolt, { fit: FixAll });
    // The zone served only to place and size the bolt. As the bolt does not follow it, it can be
    // given back at once.
    zone.destroy();
  });
};

export const ShowSuoEr = heroShow('suoEr', clouds, bolts, knife);
