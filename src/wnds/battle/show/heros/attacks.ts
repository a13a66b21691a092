// What goes along with the usual attacks of heroes: a sweep through the air, or fists.
import { MathUtils } from '../../../../api/math/MathUtils';
import { assign } from '../../../../api/utils/assign';
import { SortUtils } from '../../../../api/utils/SortUtils';
import type { HeroActor, SBDActor, SBDActorShowConfig, SBDHero } from '../../../../data/struct_battle';
import { E_BattleConfig, E_BattleZIndex, E_BDActorEvent, E_BDWorldEvent, E_ImageExtendType } from '../../../../shared/enums';
import { BDAudioUtils } from '../../data/utils/BDAudioUtils';
import type { ActorShow } from '../../layers/ActorShow';
import type { BattleLogicLayer } from '../../layers/BattleLogicLayer';
import { type OnZone, ShowActorUtils } from '../../layers/ShowActorUtils';
import { type Art, animation, createTemplate, enlarged, FROM_LEFT, hear, ONCE, picture, sound } from '../effects';

/** Sets up what is seen of a hero's special skill and of his attacks. */
export type HeroView = (layer: BattleLogicLayer, hero: HeroActor) => void;

/** A hero without his special skill shows none of it. */
export const heroShow =
  (slot: keyof SBDHero, ...views: readonly HeroView[]): HeroView =>
  (layer, hero) => {
    // The slot is looked at once, when the hero is set up. Without it not even the usual sweep
    // among the views is set up, since that is passed here too.
    if (hero.hero[slot]) for (const view of views) view(layer, hero);
  };

const { KnifeLight } = E_BattleZIndex;
const { FixWidth, FixScale, FixAll } = E_ImageExtendType;

/**
 * Also used by the helpers, which make one template of it for a whole kind of unit.
 */
export const KNIFE = animation('com/wave_knife', KnifeLight, { ...ONCE, ...FROM_LEFT, dx: 20, delay: 190 });
const ARCHER = animation('com/wave_archer', KnifeLight, { ...ONCE, ...FROM_LEFT, ...enlarged(1.4), dx: -20, delay: 120, timeScale: 1.5 });

/**
 * Skill ids are split by number: those below the start id are usual attacks, the start id itself
 * is already a special skill.
 */
export const isUsualAttack = (skillId: number): boolean => skillId < E_BattleConfig.HeroSpecialSkillStartId;

export const isSeen = (layer: BattleLogicLayer, { inScreenView }: SBDActor): boolean => layer.activeInHierarchy && inScreenView;

/** Lies on the area of the attack that has just begun, or before who attacks without one. */
export function layOnAttack(layer: BattleLogicLayer, actor: SBDActor, art: SBDActorShowConfig, fit: OnZone['fit']): ActorShow {
  // An actor may begin an attack that has no area. Callers who move or turn the art afterwards ask
  // for normalAttack again, because the show then hangs on the actor.
  const { normalAttack } = actor.releaseSkill;
  if (!normalAttack) return ShowActorUtils.followActor(layer, actor, art);
  return ShowActorUtils.followWarnZone(layer, normalAttack.zone, art, { fit, follows: true });
}

/** To the left the art would stand on its head. Straight up and down count as right. */
export function keepUpright({ tweenNode }: ActorShow, { move }: SBDActor): void {
  // Brings the angle into -180 to 180 before comparing, so 200 becomes -160 and is mirrored, while
  // 90 and 270 become 90 and -90 and are not. The 540 keeps the remainder positive for negative
  // angles down to -540.
  tweenNode.scaleY = Math.abs(((move.angle + 540) % 360) - 180) > 90 ? -1 : 1;
}

export function sweepOnce(layer: BattleLogicLayer, actor: SBDActor, art: SBDActorShowConfig, fit: OnZone['fit']): void {
  const show = layOnAttack(layer, actor, art, fit);
  // Without an area the art hangs on the actor himself, and its scale is left as it is.
  if (actor.releaseSkill.normalAttack) keepUpright(show, actor);
}

const onAttack = (layer: BattleLogicLayer, hero: HeroActor, attack: () => void): void =>
  hear(layer, E_BDActorEvent.StartReleaseSkill, hero, (skillId) => {
    if (isUsualAttack(skillId) && isSeen(layer, hero)) attack();
  });

const sweep =
  (art: Art, fit: OnZone['fit']): HeroView =>
  (layer, hero) => {
    // Made once for each hero and used again by every one of his attacks, so nothing in an attack
    // may change it for good.
    const template = createTemplate(layer, art, hero);
    onAttack(layer, hero, () => sweepOnce(layer, hero, template, fit));
  };

export const knife = sweep(KNIFE, FixWidth);
export const archer = sweep(ARCHER, FixScale);

// ---- fists ----

const STRUCK: Art = { ...FROM_LEFT, dy: 40, stayTime: 500, autoDestroy: true };
const FIST = picture('images/battle/hero/cao_cao/quantao', KnifeLight, { ...STRUCK, dx: 10 });
const BIG_FIST = animation('hero/wu_song/fu_hu_quan', KnifeLight, { ...STRUCK, dx: -10, timeScale: 0.309 });
const SMALL = 0.2;
const FLASH_S = 0.05;

/** Three fists one after the other, each in another direction. */
function flurry(layer: BattleLogicLayer, hero: HeroActor, fist: SBDActorShowConfig, angles: number[], growth: number): void {
  // Without an area there is no flurry: a single fist is laid on the hero and none of the movement
  // below is applied.
  if (!hero.releaseSkill.normalAttack) {
    layOnAttack(layer, hero, fist, FixScale);
    return;
  }
  // Shuffles in place. The array belongs to one hero and lives as long as his listener, which does
  // no harm as it always holds the same three angles, only in another order.
  SortUtils.shuffle(angles);
  for (const [i, angle] of angles.entries()) {
    const { tweenNode } = layOnAttack(layer, hero, fist, FixScale);
    // The start must be set before animating, because the growth is added to this scale: from 0.2
    // with a growth of 0.6 a fist ends at 0.8.
    assign(tweenNode, { scale: SMALL, opacity: 0, angle });
    const way = { x: MathUtils.random(40, 60), y: MathUtils.random(-10, 10), scale: growth };
    // The fists start at 0, 0.1 and 0.2 s and each takes 0.05 + 0.12 + 0.05 = 0.22 s, so they
    // overlap and the last is gone at 0.42 s. That has to stay below the stayTime of 500 ms in
    // STRUCK, or the last one is cut off.
    ShowActorUtils.animate(layer, tweenNode, [
      0.1 * i,
      { to: { opacity: 255 }, in: FLASH_S },
      { by: way, in: 0.12 },
      { to: { opacity: 0 }, in: FLASH_S },
    ]);
  }
}

export const fists =
  (growth: number): HeroView =>
  (layer, hero) => {
    const fist = createTemplate(layer, FIST, hero);
    const angles = [-30, 0, 30];
    onAttack(layer, hero, () => flurry(layer, hero, fist, angles, growth));
  };

/** As long as he is tall, he strikes with one large fist. */
const growingFists: HeroView = (layer, hero) => {
  // The names on the left follow the order of the arts on the right.
  const [fist, big] = [FIST, BIG_FIST].map((art) => createTemplate(layer, art, hero));
  const angles = [-30, 0, 30];
  // Written by the listener for his size and read by the one for his attacks, so the fist fits the
  // size he has when the attack begins.
  let isTall = false;
  hear(layer, E_BDActorEvent.WuSong_BodyScale, hero, (tall) => {
    isTall = tall;
    if (tall) BDAudioUtils.playInBattle(hero.world, 'skill_wusong');
    const figure = layer.getActorShow(hero)?.skeleton;
    // Falls back to 1 when he shrinks again, and also when no body scale is known.
    const size = (tall && hero.hero.wuSong?.bodyScale) || 1;
    // The sign of scaleX holds the side he faces. Writing the bare size would turn him round
    // whenever he grows while facing the other way.
    if (figure) assign(figure, { scaleX: size * Math.sign(figure.scaleX), scaleY: size });
  });
  onAttack(layer, hero, () => {
    if (!isTall) {
      flurry(layer, hero, fist, angles, 0.6);
      return;
    }
    const { tweenNode } = layOnAttack(layer, hero, big, FixScale);
    // Without an area the large fist just lies on him, with neither sound nor movement.
    if (!hero.releaseSkill.normalAttack) return;
    BDAudioUtils.playInBattle(hero.world, 'fuhuquan');
    assign(tweenNode, { scale: SMALL, opacity: 0 });
    ShowActorUtils.animate(layer, tweenNode, [
      { to: { opacity: 255 }, in: FLASH_S },
      { by: { x: 20, scale: 1 }, in: 0.2 },
      { to: { opacity: 0 }, in: FLASH_S },
    ]);
  });
};

export const ShowWuSong = heroShow('wuSong', growingFists);

// ---- those whose skill shows by its bullets and creatures ----

export const ShowBoSaiDong = heroShow('boSaiDong', archer);
export const ShowChangE = heroShow('changE', fists(0.5));
/**
 * The same knife as others have, but fitted to the area with FixAll instead of by its width.
 */
export const ShowShangYang = heroShow('shangYang', sweep(KNIFE, FixAll));
export const ShowHouYi = heroShow('houYi', sound(E_BDActorEvent.HouYiFire, 'shejian'));
export const ShowHuaMuLan = heroShow('huaMuLan', sound(E_BDActorEvent.HuaMuLan_Solider, 'skill_huamulan'), knife);
export const ShowDiaoChan = heroShow('diaoChan', knife, (layer) => {
  // The cannon event belongs to the world and not to one hero. The key in justInitOnceMap keeps a
  // second hero of this kind from adding another listener, which would play the sound twice for
  // one shot.
  if (!layer.justInitOnceMap.put('AUDIO_fashepaodan', true)) sound(E_BDWorldEvent.DiaoChanCannonFire, 'fashepaodan')(layer);
});
