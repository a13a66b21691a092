// What heroes do around themselves, to a place or to somebody.
import { MathUtils } from '../../../../api/math/MathUtils';
import { MyImage } from '../../../../api/nodes/MyImage';
import { ITimer } from '../../../../api/timer/ITimer';
import { assign } from '../../../../api/utils/assign';
import type { SBDActorShowConfig, SBDDaJiParclose, SBDWarnZone } from '../../../../data/struct_battle';
import { Color, type MotionStep } from '../../../../engine';
import { E_BattleSkillConfig, E_BattleZIndex, E_BDActorEvent, E_ImageExtendType } from '../../../../shared/enums';
import { BDAudioUtils } from '../../data/utils/BDAudioUtils';
import type { ActorShow } from '../../layers/ActorShow';
import { ShowActorUtils } from '../../layers/ShowActorUtils';
import { animation, createTemplate, effect, enlarged, FROM_LEFT, hear, ONCE, picture, sound, tint } from '../effects';
import { archer, fists, type HeroView, heroShow, isSeen, keepUpright, knife } from './attacks';

/**
 * Shows the skills of heroes by listening to events of the hero and laying art on the zones or
 * actors these bring. Simple skills are rows built with `effect`; the others are functions that
 * make their templates once at setup and use them for each picture. Bursts play once and remove
 * themselves, while halos and enclosures follow what they belong to. Some conditions are read when
 * the view is set up and others at each event, which decides whether a change during the battle
 * still shows.
 */
const event = E_BDActorEvent;
const { Halo, ActorCover, FlyActor, KnifeLight } = E_BattleZIndex;
const { None, FixWidth, FixScale, FixAll } = E_ImageExtendType;
const HERO = 'images/battle/hero/';
const LASTING = { fit: FixScale, follows: true };

// ---- areas that last as long as their zone ----

export const ShowAnTuSheng = heroShow(
  'anTuSheng',
  effect(event.AnTuSheng_Halo, animation('hero/an_tu_sheng/meng_jing_qie', Halo, enlarged(1.5)), LASTING),
);

/**
 * Unlike the halos that use `LASTING`, this one does not ask to follow its zone.
 */
export const ShowFanGao = heroShow(
  'fanGao',
  effect(event.FanGao_Zone, animation('hero/fan_gao/fan_gao_ling_yu', Halo, { timeScale: 0.618, ...enlarged(1.3) }), { fit: FixAll }),
  knife,
);

export const ShowLvBu = heroShow(
  'lvBu',
  effect(event.LvBu_Rotate, animation('hero/lv_bu/xuan_feng_zhan', ActorCover, enlarged(1.2)), {
    ...LASTING,
    sound: 'skill_lvbu',
  }),
  archer,
);

export const ShowNiuDun = heroShow(
  'niuDun',
  effect(event.NiuDunZone, animation('hero/niu_dun/yin_li_zhen_new', Halo), { ...LASTING, sound: 'skill_niudun' }),
);

export const ShowZhouSi = heroShow(
  'zhouSi',
  effect(event.ZhouSiZone, animation('hero/zhou_si/yin_yue_kuang_chao', Halo, enlarged(1.6)), LASTING),
  knife,
);

// ---- bursts ----

const AHEAD = { ...ONCE, ...FROM_LEFT };

export const ShowMoZhaTe = heroShow(
  'moZhaTe',
  effect(event.MoZhaTe_BulletBoom, animation('skill/tuzizha', FlyActor, AHEAD), {
    fit: FixAll,
    ifActive: true,
    // Played here rather than through `sound`, because `effect` plays that one before it checks
    // `ifActive`. This way the explosion is silent while the layer is inactive.
    shown: (_show, { world }) => BDAudioUtils.playInBattle(world, 'magic_explosion'),
  }),
);

export const ShowLiuBei = heroShow(
  'liuBei',
  effect(event.LiuBei_ShiBing_Boom, animation('hero/da_er_wen/zidanbaozha', FlyActor, ONCE), {
    fit: FixScale,
    ifActive: true,
  }),
  knife,
);

/**
 * Its `sound` is heard even while the layer is inactive; only the picture is left out then.
 */
export const ShowPanGu = heroShow(
  'panGu',
  effect(event.PanGu_Attack, animation('hero/pan_gu/po_mie_zhi_ren', KnifeLight, AHEAD), {
    fit: FixAll,
    ifActive: true,
    sound: 'skill_pangu',
    // The template knows its hero only if the view was set up with one.
    shown: (show) => show.showConfig.connectActor && keepUpright(show, show.showConfig.connectActor),
  }),
  knife,
);

/** From the fourth level on the fist on the ground shows with its wave, and as large. */
const slams: HeroView = (layer, hero) => {
  const slam = createTemplate(layer, animation('hero/cao_cao/zhen_di_tie_quan', Halo, { ...ONCE, ...enlarged(1.6), delay: 100 }), hero);
  const wave = createTemplate(layer, animation('hero/cao_cao/zhen_dang_bo', Halo, { ...ONCE, delay: 168 }), hero);
  // A function and not a value, because the level may rise during the battle.
  const hasWave = (): boolean => hero.hero.skillLevel >= 4 && !!hero.hero.caoCao?.canReleaseZhenDangBo;
  // Takes the direction in which he moves at this moment.
  const lay = (zone: SBDWarnZone, art: SBDActorShowConfig): unknown =>
    ShowActorUtils.followWarnZone(layer, zone, art, { fit: FixAll, angle: hero.move.angle, follows: true });
  hear(layer, event.CaoCao_ZhenDiTieQuan, hero, ({ tieQuanZone }) => {
    if (!isSeen(layer, hero)) return;
    // With a wave to come, the fist is left to the listener below, which lays it on the wave's
    // zone. Laying it here too would show it twice.
    if (!hasWave()) lay(tieQuanZone, slam);
    BDAudioUtils.playInBattle(hero.world, 'zhenditiequan');
  });
  hear(layer, event.CaoCao_ZhenDangBo, hero, ({ zhenDangBoZone }) => {
    if (!isSeen(layer, hero)) return;
    lay(zhenDangBoZone, wave);
    if (hasWave()) lay(zhenDangBoZone, slam);
  });
};

export const ShowCaoCao = heroShow('caoCao', slams, fists(0.6));

/** The staff grows up once, and falls in each direction. */
const staffs: HeroView = (layer, hero) => {
  // Both templates use the same animation: this one stands upright and plays at 2.1 times the
  // speed, the other lies outwards from its beginning and starts after a delay.
  const raised = animation('hero/sun_wu_kong/gjqj', KnifeLight, { ...ONCE, anchorSet: 2, anchorY: 0, timeScale: 2.1 });
  const fallen = animation('hero/sun_wu_kong/gjqj', KnifeLight, {
    ...AHEAD,
    action: 'zha_di',
    delay: E_BattleSkillConfig.SunWuKong_GJQJ_RotateDelay,
  });
  const [raise, smash] = [raised, fallen].map((art) => createTemplate(layer, art, hero));
  if (!layer.justInitOnceMap.put('AUDIO_gun_zi_zadi', true)) sound(event.SunWuKong_GJQJ, 'skill_sunwukong')(layer, hero);
  hear(layer, event.SunWuKong_GJQJ, hero, ({ zone, createIndex }) => {
    if (!layer.activeInHierarchy) return;
    // The event may come for several zones of one release, but the staff is raised for the first
    // alone. The angle is set back to 0 so that it stands straight whatever the zone's direction.
    if (createIndex === 0) ShowActorUtils.followWarnZone(layer, zone, raise, { fit: None }).scaleRotationNode.angle = 0;
    const count = hero.hero.sunWuKong?.gjqjToCircle ? 8 : 1;
    for (let i = 0; i < count; i++) {
      // Eight staffs lie 45 degrees apart, at 0, 45 and so on up to 315; a single one lies at 0.
      const options = { fit: FixWidth, angle: (360 / count) * i, follows: true };
      const show = ShowActorUtils.followWarnZone(layer, zone, smash, options);
      show.autoRotateWithFollowRadian = true;
      // From the middle of a circle to its edge.
      if (zone.circle) show.tweenNode.scaleX = 0.5;
    }
  });
};

export const ShowSunWuKong = heroShow('sunWuKong', staffs, archer);

// ---- halos ----

const RING_EVERY_MS = 800;
/**
 * One round takes 0.01 + 0.8 + 0.8 + 0.2 + 0.2 = 2.01 seconds. The ring shrinks back while it is
 * invisible, so the jump to full opacity at the start of the next round finds it small.
 */
const PULSE: readonly MotionStep<'opacity' | 'scale'>[] = [
  { to: { opacity: 255 }, in: 0.01 },
  { to: { scale: 0.5 }, in: 0.8 },
  { to: { scale: 1, opacity: 0 }, in: 0.8 },
  { to: { scale: 0.2 }, in: 0.2 },
  0.2,
];

/** Notes when he begins to play. From his second level on, rings run outwards through his halo. */
const concert: HeroView = (layer, hero) => {
  // Spread into the art of the notes: they play once, at half speed and a little smaller.
  const notes = { ...ONCE, timeScale: 0.5, ...enlarged(0.8), anchorSet: 2, anchorY: 0.15 };
  const play = createTemplate(layer, animation('hero/bei_duo_fen/play_music', Halo, notes), hero);
  hear(layer, event.BeiDuoFen_Play_Music, hero, () => {
    if (!layer.activeInHierarchy) return;
    ShowActorUtils.followActor(layer, hero, play, { angle: 0 });
    BDAudioUtils.playInBattle(hero.world, 'skill_beiduofen');
  });
  // Looked up once, at setup; without a zone at that time no rings are made.
  const halo = hero.hero.beiDuoFen?.haloZone;
  if (!halo) return;
  const ring = createTemplate(layer, picture(`${HERO}bei_duo_fen/healing`, Halo), hero);
  for (let i = 0; i < 3; i++) {
    const show = ShowActorUtils.followWarnZone(layer, halo, ring, { fit: FixAll, follows: true });
    // Hidden and small until its turn, since the second and third ring wait for their timers.
    assign(show.tweenNode, { opacity: 0, scale: 0.2 });
    const begin = (): unknown => ShowActorUtils.animate(layer, show.tweenNode, PULSE, Infinity);
    // The rings start at 0, 800 and 1600 ms, so they run through the halo one behind the other.
    ITimer.once(i * RING_EVERY_MS, show, begin, null, layer.worldTimer);
  }
};

export const ShowBeiDuoFen = heroShow('beiDuoFen', concert);

/** Around her; the holy light may come during the battle. */
const halos: HeroView = (layer, hero) => {
  const { yaDianNa } = hero.hero;
  if (!yaDianNa) return;
  const lasting = { fit: FixAll, follows: true };
  // Read at setup only, unlike the holy light below.
  if (yaDianNa.haveHalo) {
    const haste = createTemplate(layer, picture(`${HERO}ya_dian_na/jia_gong_su`, Halo), hero);
    const { tweenNode } = ShowActorUtils.followWarnZone(layer, yaDianNa.haloZone, haste, lasting);
    const beat = [
      { to: { scale: 1.1, opacity: 150 }, in: 0.5 },
      { to: { scale: 1, opacity: 255 }, in: 0.5 },
    ];
    // Swells to 1.1 and back within a second, without end.
    ShowActorUtils.animate(layer, tweenNode, beat, Infinity);
  }
  // Tells whether the light could be laid. The template is made after the check, so a try that
  // comes too early leaves nothing behind.
  const sgjl = (): boolean => {
    if (!yaDianNa.sgjl) return false;
    // Made without the hero, so it has no `connectActor` and its animation is not preloaded.
    const light = createTemplate(layer, animation('hero/ya_dian_na/zhi_liao_halo', Halo, { action: 'zhi_liao' }));
    ShowActorUtils.followWarnZone(layer, yaDianNa.sgjl.haloZone, light, lasting);
    return true;
  };
  // Tries at once, and listens for the event only if he has no such light yet.
  if (!sgjl()) hear(layer, event.YaDianNa_SGJL, hero, sgjl);
};

export const ShowYaDianNa = heroShow('yaDianNa', halos);

// ---- magnifiers ----

const RED = new Color(255, 54, 29);

/**
 * The glass shares its layer with the ray and the glint, which raise their `zIndexOffset` to 1 and
 * 2 to lie over it in this order.
 */
const magnifiers = effect(event.FuErMoSi_Magnifier, picture(`${HERO}fu_er_mo_si/magnifier`, FlyActor), {
  fit: None,
  follows: true,
  turns: true,
});

/** The ray opens, glows and goes out. It lies over its magnifier. */
const rays = effect(event.FuErMoSi_Line, picture(`${HERO}fu_er_mo_si/magnifier_line`, FlyActor, FROM_LEFT), {
  fit: FixScale,
  follows: true,
  turns: true,
  sound: 'skill_fuermosi',
  shown(show, layer) {
    const { tweenNode } = show;
    show.zIndexOffset = 1;
    // Flat at first, so that the first step can open it.
    tweenNode.scaleY = 0;
    // Opens in 0.15 seconds, stays for 0.25, turns red and thins to 3 / 45, about 0.07 of its
    // height: 0.6 seconds with the last pause.
    ShowActorUtils.animate(layer, tweenNode, [
      { to: { scaleY: 1 }, in: 0.15 },
      0.25,
      () => tint(show, RED),
      { to: { scaleY: 3 / 45, opacity: 128 }, in: 0.15 },
      0.05,
    ]);
  },
});

/** Where the ray leaves the glass. */
const glints = effect(event.FuErMoSi_Line, animation('hero/fu_er_mo_si/magnifier_light', FlyActor, { anchorSet: 1, anchorX: 0.14 }), {
  fit: None,
  follows: true,
  shown: (show) => void (show.zIndexOffset = 2),
});

export const ShowFuErMoSi = heroShow('fuErMoSi', magnifiers, rays, glints, knife);

// ---- enclosures ----

const HEART_EVERY_MS = 200;
/**
 * At one heart every 200 ms, about six are on their way from each ball at a time.
 */
const HEART_S = 1.2;

/** Balls around the enclosed, with hearts that rise from them. Some burst in the end. */
const enclosures: HeroView = (layer, hero) => {
  const ball = createTemplate(layer, picture(`${HERO}da_ji/ball`, ActorCover), hero);
  const burst = createTemplate(layer, animation('hero/da_ji/ball_destroy', FlyActor, ONCE), hero);
  // By the id of the enclosure, so that its end finds the right ball.
  const balls = new Map<number, ActorShow>();
  const open = ({ uniqId }: SBDDaJiParclose): void => {
    // An id without a ball does no harm, so an enclosure may both burst and be reported as
    // destroyed, in either order.
    balls.get(uniqId)?.destroy();
    balls.delete(uniqId);
  };
  const sendHeart = ({ sysNode, showNode }: ActorShow): void => {
    // Until the ball has its node there is no height to measure, and this heart is skipped.
    if (!sysNode || !layer.activeInHierarchy) return;
    const half = sysNode.height / 2;
    const heart = new MyImage(`${HERO}da_ji/heart`);
    // Straight up is 90, so hearts stray up to 60 degrees to either side.
    const angle = MathUtils.random(30, 150);
    // For a ball 120 high, `half` is 60 and the way lies between 30 and 90.
    const way = MathUtils.random(half / 2, half * 1.5);
    // Starts 20 above the lower edge. Subtracting 90 leaves a heart that rises straight up
    // unturned, and one that leaves at 30 is turned by -60.
    assign(heart, { x: MathUtils.random(-20, 20), y: 20 - half, scale: MathUtils.random(50, 100) / 100, angle: angle - 90 });
    showNode.addChild(heart, 2);
    const [x, y] = [heart.x + way * MathUtils.cosAngle(angle), heart.y + way * MathUtils.sinAngle(angle)];
    ShowActorUtils.animate(layer, heart, [{ to: { x, y, opacity: 32 }, in: HEART_S }, () => heart.destroy()]);
  };
  hear(layer, event.DaJi_ParcloseDestroy, hero, open);
  hear(layer, event.DaJi_ParcloseBoom, hero, (parclose) => {
    // Comes before the check of the target, so the ball goes even if there is nobody left to show
    // the burst on.
    open(parclose);
    const { target } = parclose;
    if (!target || !isSeen(layer, target)) return;
    ShowActorUtils.followActor(layer, target, burst, { angle: 0 });
    BDAudioUtils.playInBattle(hero.world, 'pao_pao_qiang');
  });
  hear(layer, event.DaJi_ParcloseCreate, hero, ({ uniqId, target }) => {
    // Heard even when the enclosure has no target and no ball is made.
    BDAudioUtils.playInBattle(hero.world, 'skill_daji');
    if (!target) return;
    const show = ShowActorUtils.followActor(layer, target, ball, { angle: 0 });
    balls.set(uniqId, show);
    // Belongs to the show and runs on the world's timer, as the animations of the battle should
    // keep its time.
    ITimer.loop(HEART_EVERY_MS, show, () => sendHeart(show), null, layer.worldTimer);
  });
};

export const ShowDaJi = heroShow('daJi', enclosures);
