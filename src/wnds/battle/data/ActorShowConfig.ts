// Which art shows an actor. The rules of a battle need it too: an actor is as large as its picture, and acts as long as its
// animation. Both come from the art manifest, so they don't depend on what is loaded.

import { Ani } from '../../../api/nodes/ani/Ani';
import { atlasPath } from '../../../api/nodes/ani/atlases';
import { Skeleton } from '../../../api/nodes/ani/Skeleton';
import type { BulletActor, SBDActor, SBDActorShowConfig } from '../../../data/struct_battle';
import { art } from '../../../engine';
import {
  E_ActorMainType,
  E_ActorShowType,
  E_AttackTargetType,
  E_BattleConfig,
  E_BattleZIndex,
  E_BulletType,
  E_IndependentType,
  E_SummonedConfigId,
} from '../../../shared/enums';
import { SDPlayer } from '../../../shared/server_data/SDPlayer';
import { GameIconUtils } from '../../utils/GameIconUtils';
import { BDWorld } from './BDWorld';

/**
 * Chooses how an actor is shown by trying a skeleton, then a frame animation, then a still image,
 * and writes the first hit into the actor's showConfig. Finding an animation also sets its speed,
 * loop and sometimes scale, so the lookups are more than queries. Measuring runs the same choice
 * again and scales the size from the manifest. The times of actions and of dying read type, url
 * and timeScale, so the choice must have been made before they are asked for.
 */
const { PERCENT_BASE } = E_BattleConfig;
/** Skeletons of customers that fight as heroes are drawn larger. */
const CUSTOMER_FIGURE = 'monster_';
/**
 * For drawing only: skeletonSize counts the same figure as 0.5 for a hero.
 */
const CUSTOMER_SCALE = 0.7;
/**
 * A factor of play speed, by which getActionMs divides: frames worth 1000 ms last about 1618 ms.
 */
const SLOW = 0.618;
const SLOWER = 0.309;

/** Bullets drawn by frame animations: the group, its evolved form and the skill that evolves it, and the speed of play. */
interface BulletArt {
  readonly group: string;
  /**
   * The level is inclusive: the evolved group shows from exactly this level on.
   */
  readonly top?: readonly [group: string, skill: number, level: number];
  readonly speed?: number;
  readonly scale?: number;
}
/**
 * A type without an entry gets no frame animation, and loadConfig goes on to its still image.
 */
const BULLETS: Readonly<Partial<Record<E_BulletType, BulletArt>>> = {
  [E_BulletType.Weapon_HeiJingQuanBi]: {
    group: 'plist/weapon/hei_jing_qian_bi/hei_jing_qian_bi',
    top: ['plist/weapon/hei_jing_qian_bi/hei_jing_qian_bi_top', 1_100_000, E_BattleConfig.BattleWeaponNormalLevel],
    speed: SLOW,
  },
  [E_BulletType.Weapon_HeiJingQuanBi_Big]: { group: 'plist/weapon/hei_jing_qian_bi/hei_jing_qian_bi_final', speed: SLOW },
  [E_BulletType.SelectSkill_HBSX]: {
    group: 'plist/skill/han_bing_she_xian',
    top: ['plist/skill/ji_dong_she_xian', 50_000, E_BattleConfig.BattleSkillNormalLevel + 1],
    speed: SLOW,
    scale: 1.5,
  },
  [E_BulletType.Hero_ShangYang]: { group: 'plist/hero/shang_yang/sword_power', speed: SLOW },
  [E_BulletType.Hero_WuSong]: { group: 'plist/hero/wu_song/fu_hu_quan', speed: SLOWER, scale: 1 },
  [E_BulletType.Hero_HouYi]: { group: 'plist/hero/hou_yi/lie_yan_jian', speed: SLOW },
  [E_BulletType.Hero_HouYiFire]: { group: 'plist/hero/hou_yi/jian_she_hou_qiu', speed: SLOW },
  [E_BulletType.SelectSkill_PotBoomBullet]: { group: 'plist/hero/hou_yi/jian_she_hou_qiu', speed: SLOW },
  [E_BulletType.SelectSkill_DCSJ]: {
    group: 'plist/skill/duo_chong_she_ji',
    top: ['plist/skill/duo_chong_she_ji_top', 120_000, E_BattleConfig.BattleSkillNormalLevel + 1],
  },
  [E_BulletType.Monster_Skill_121_Fly]: { group: 'plist/monster_skill/missile' },
};
/** Bullets of bosses, by the monster that fires them. */
const BOSS_BULLETS: Readonly<Record<number, string>> = {
  70202: 'plist/monster_skill/70202_bullet',
  70212: 'plist/monster_skill/70202_bullet',
  70203: 'plist/monster_skill/70203_bullet',
  71203: 'plist/monster_skill/71203_bullet',
  70502: 'plist/monster_skill/70502_bullet',
  70512: 'plist/monster_skill/70502_bullet',
};
/**
 * For this monster's Monster_Skill_121_Fly bullets bulletGroup returns null, so they fall back to
 * a still image.
 */
const WITHOUT_MISSILE = 70404;
/** Drawn on their zones, or not at all. */
const WITHOUT_IMAGE: readonly number[] = [E_BulletType.None, E_BulletType.BossBullet];

/**
 * Paths by bullet type. A path depends on nothing but the type, so entries never go stale.
 */
const bulletImages = new Map<number, string>();

export class ActorShowConfig {
  static loadConfig(actor: SBDActor): void {
    const { showConfig } = actor;
    // Unset or zero becomes 1, or else the measured size would shrink to nothing.
    actor.logicForShowScale ||= 1;
    // Must come before the lookups, because getAniUrl replaces this value for a copied monster.
    showConfig.logicScale = actor.logicForShowScale;
    const found =
      use(showConfig, E_ActorShowType.Skeleton, ActorShowConfig.getSkeletonUrl(actor)) ||
      use(showConfig, E_ActorShowType.Animation, ActorShowConfig.getAniUrl(actor, showConfig)) ||
      use(showConfig, E_ActorShowType.Image, ActorShowConfig.getImageUrl(actor));
    // A layer that was set before is kept, also when the config is loaded again.
    if (found) showConfig.layerZIndex ||= actor.inSky ? E_BattleZIndex.FlyActor : E_BattleZIndex.ActorCover;
    else if (!actor.bullet) console.warn(`未找到相关配置显示${actor.aAName}`);
    // Only after the lookups, since skeletonScale reads the url that they have stored.
    if (showConfig.type === E_ActorShowType.Skeleton) showConfig.scaleX = showConfig.scaleY = skeletonScale(actor);
    showConfig.humanoid = !!(actor.monster || actor.summoned || actor.hero || actor.player);
  }

  static getSkeletonUrl(actor: SBDActor): string | null {
    warnOfUnknown(actor, 'skeleton');
    const path = skeletonPath(actor);
    return path && Skeleton.getSkeletonFullUrl(path);
  }

  /** Also sets how the animation is played. */
  static getAniUrl(actor: SBDActor, config: SBDActorShowConfig): string | null {
    const { monster, summoned, attackTarget, world } = actor;
    warnOfUnknown(actor, 'animation');
    if (monster) {
      config.timeScale = SLOWER;
      return `monster/${monster.config.id}`;
    }
    if (summoned) return GameIconUtils.getSummonedAniUrl(summoned.config.id, false);
    // Final for bullets, even when null: the attack target checks below are not reached.
    if (isBullet(actor)) return bulletGroup(actor, config);
    if (attackTarget?.type === E_AttackTargetType.Statue) {
      config.loop = 1;
      // Without battle skills the level counts as 0, which gives the plain statue.
      const hasEvolved = (world.battleSkill?.getLevel(290_000) ?? 0) > E_BattleConfig.BattleSkillNormalLevel;
      return hasEvolved ? 'plist/skill/shi_xiang_top' : 'plist/skill/shi_xiang';
    }
    if (!attackTarget?.ms128Copy) return null;
    config.timeScale = SLOWER;
    config.loop = 1;
    // Replaces the scale from loadConfig. The actor has no monster of its own here, so
    // monsterScale adds nothing and showScale alone sizes the copy.
    config.logicScale = attackTarget.ms128Copy.showScale;
    return `monster/${attackTarget.ms128Copy.config.id}`;
  }

  static getImageUrl({ summoned, prop, bullet }: SBDActor): string | null {
    if (summoned) return GameIconUtils.getSummonedImageUrl(summoned.config.id);
    if (prop) return GameIconUtils.getMapDropIcon(prop.config.skillType);
    if (!bullet || WITHOUT_IMAGE.includes(bullet.bulletType)) return null;
    let path = bulletImages.get(bullet.bulletType);
    // The file is named after the enum member in lower case, so Monster_Skill_121_Fly gives
    // images/battle/bullet/monster_skill_121_fly. Renaming a member changes the path it looks for.
    if (!path) bulletImages.set(bullet.bulletType, (path = `images/battle/bullet/${E_BulletType[bullet.bulletType].toLowerCase()}`));
    return path;
  }

  /** Width and height of an actor as the rules see it; null when nothing tells. A bullet with a zone is as large as that. */
  static measure(actor: SBDActor): readonly [width: number, height: number] | null {
    const rect = actor.bullet?.zone.rect;
    // A zone with one side missing counts as a square: 40 by 0 gives 40 by 40. This way out leaves
    // showConfig untouched.
    if (rect && (rect.w > 0 || rect.h > 0)) return [rect.w || rect.h, rect.h || rect.w];
    ActorShowConfig.loadConfig(actor);
    const { type, url, logicScale } = actor.showConfig;
    // The url of an animation names a group, while its size is kept under the atlas, hence the
    // detour by atlasPath.
    const size = url ? art.get(type === E_ActorShowType.Animation ? atlasPath(url) : url)?.size : null;
    if (!size) return null;
    // An image of 100 by 80 with a logicScale of 1.5 and no monster measures 150 by 120. The
    // scaleX and scaleY of the drawing play no part.
    const scale = (logicScale || 1) * (type === E_ActorShowType.Skeleton ? skeletonSize(actor) : 1) * monsterScale(actor);
    return [size[0] * scale, size[1] * scale];
  }

  /** How long an action's animation lasts in ms; 0 when it has none. */
  static getActionMs({ type, url, timeScale }: SBDActorShowConfig, action: string): number {
    // Skeleton times are in ms already and ignore timeScale.
    if (type === E_ActorShowType.Skeleton) return art.get(url)?.actionsMs?.[action] ?? 0;
    if (type !== E_ActorShowType.Animation) return 0;
    const frames = art.get(atlasPath(url))?.frames;
    // Frames times interval, stretched by slow play: 8 frames at 0.309 last about 25.9 intervals.
    // An unknown action has 0 frames and gives 0.
    return ((frames?.[action] ?? 0) * Ani.DEFAULT_INTERVAL) / (timeScale || 1);
  }

  /** How long dying looks like something. */
  static getDeathMs({ monster, showConfig }: SBDActor): number {
    const isFigure = showConfig.type === E_ActorShowType.Skeleton;
    // A time of 0 counts as none, so a monster without such an action gets the default time and
    // others get 0.
    return ActorShowConfig.getActionMs(showConfig, isFigure ? 'Stand' : 'dead') || (monster ? E_BattleConfig.DefDeadPlayAniTime : 0);
  }
}

/**
 * Only warns; the search goes on. An unknown type without a skeleton is reported twice in one
 * load, once for each kind.
 */
function warnOfUnknown({ actorMainType }: SBDActor, kind: string): void {
  const isKnown = actorMainType !== E_ActorMainType.None && actorMainType in E_ActorMainType;
  if (!isKnown) console.warn(`未知的角色 ${kind} 搜索路径：${actorMainType}`);
}

/**
 * Without a url the config stays as it is and false lets the chain in loadConfig try the next
 * kind.
 */
function use(config: SBDActorShowConfig, type: E_ActorShowType, url: string | null): boolean {
  if (!url) return false;
  config.type = type;
  config.url = url;
  return true;
}

function skeletonPath(actor: SBDActor): string | null {
  const { living, hero, summoned, player } = actor;
  // Comes first, so that a transformed actor loses its own look, whatever it is.
  if (living?.magicallyChange.size()) return GameIconUtils.getSummonedSkeletonUrl(E_SummonedConfigId.GeDouTu, false);
  if (hero) return GameIconUtils.getHeroSkeletonUrl(hero.config.id, false);
  if (summoned) return GameIconUtils.getSummonedSkeletonUrl(summoned.config.id, false);
  return player && GameIconUtils.getPlayerSkeletonUrl(SDPlayer.getUsePlayerSkin(BDWorld.getSDPlayer(actor)));
}

function skeletonScale({ actorMainType, showConfig }: SBDActor): number {
  // Tested before the actor types, as such a figure would otherwise get the scale of a plain hero.
  if (showConfig.url.includes(CUSTOMER_FIGURE)) return CUSTOMER_SCALE;
  if (actorMainType === E_ActorMainType.Player) return E_BattleConfig.PlayerSkeletonScale;
  if (actorMainType === E_ActorMainType.Hero) return E_BattleConfig.HeroSkeletonScale;
  return actorMainType === E_ActorMainType.Summoned ? E_BattleConfig.SummonedSkeletonScale : E_BattleConfig.MonsterSkeletonScale;
}

/** What can be hit is not quite what is drawn. */
function skeletonSize({ actorMainType, showConfig }: SBDActor): number {
  if (actorMainType === E_ActorMainType.Hero) return showConfig.url.includes(CUSTOMER_FIGURE) ? 0.5 : E_BattleConfig.HeroSkeletonScale;
  const isOwnSide = actorMainType === E_ActorMainType.Player || actorMainType === E_ActorMainType.Summoned;
  // Summoned actors are measured by the player's scale, though skeletonScale draws them by their
  // own.
  return isOwnSide ? E_BattleConfig.PlayerSkeletonScale : E_BattleConfig.MonsterSkeletonScale;
}

/**
 * A missing or zero scale counts as PERCENT_BASE, which makes the factor 1.
 */
const monsterScale = ({ monster }: SBDActor): number => (monster?.config.scale || PERCENT_BASE) / PERCENT_BASE;

const isBullet = (actor: SBDActor): actor is BulletActor => actor.actorSubType === E_IndependentType.Bullet && !!actor.bullet;

function bulletGroup({ bullet, world, move }: BulletActor, config: SBDActorShowConfig): string | null {
  // Without a firing monster this is 0, which matches neither a boss nor WITHOUT_MISSILE.
  const firedBy = bullet.fireActor?.monster?.config.id ?? 0;
  if (bullet.bulletType === E_BulletType.BossBullet2) return BOSS_BULLETS[firedBy] ?? null;
  const look = BULLETS[bullet.bulletType as E_BulletType];
  if (!look || (bullet.bulletType === E_BulletType.Monster_Skill_121_Fly && firedBy === WITHOUT_MISSILE)) return null;
  if (look.speed) config.timeScale = look.speed;
  if (look.scale) config.scaleX = config.scaleY = look.scale;
  // Mirrors the picture for flight to the left. It must follow the line above, which sets both
  // scales back to 1 on each load.
  if (bullet.bulletType === E_BulletType.Hero_WuSong && move.dx < 0) config.scaleY = -1;
  const [top, skill, level] = look.top ?? [];
  // Without an evolved form all three are undefined and the plain group is used. SelectSkill_DCSJ
  // keeps its plain group at BattleSkillNormalLevel and evolves one level above;
  // Weapon_HeiJingQuanBi evolves at BattleWeaponNormalLevel itself.
  return top && skill && (world.battleSkill?.getLevel(skill) ?? 0) >= (level ?? 0) ? top : look.group;
}
