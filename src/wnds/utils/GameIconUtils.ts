/**
 * Where the pictures and skeletons of the game's things lie. Most are found by the thing's id in a folder of their kind; null
 * means that a thing has none, and its node is hidden.
 */

import { Loader } from '../../api/io/Loader';
import { NodeUtils } from '../../api/nodes/utils/NodeUtils';
import {
  CDBattleSkill,
  type CDDeviceProject,
  CDEquipBasic,
  type CDGuildFlag,
  CDHeroBase,
  type CDInteractEvent,
  CDItemType,
  CDPlayerWeapon,
} from '../../data/excel';
import { MyServer } from '../../data/MyServer';
import type { Player } from '../../data/struct';
import { type SceneNode, TextLabel } from '../../engine';
import {
  E_BattleConfig,
  E_BattleSkillEffectType,
  E_BIZCustomerSpecialCome,
  E_BIZCustomerType,
  E_BIZNpcType,
  E_HeroConfigId,
  E_ResSubType,
  E_RewardType,
  E_SummonedConfigId,
  type HeroId,
  type OpenedKind,
} from '../../shared/enums';
import { CEBattleSkill } from '../../shared/excel_extend/battle';
import { SDHero } from '../../shared/server_data/SDHero';
import { SDPlayer } from '../../shared/server_data/SDPlayer';
import { SDWeapon } from '../../shared/server_data/SDWeapon';

/**
 * Table ids are numbers, but strings pass as well, since an id is only written into a path and
 * never calculated with.
 */
type Id = number | string;

/**
 * Root that the path builders share, without a closing slash. Most paths end in a bare name
 * without a file extension; the skill frames are an exception and carry `.png`.
 */
const ICONS = 'images/dynamic_icon';

/** A folder with a picture for each id. */
const pictures =
  (folder: string) =>
  (id: Id): string =>
    `${ICONS}/${folder}/${id}`;

/** The same where other forms of a picture lie beside it: `3_white`. */
const forms =
  <Form extends Id>(folder: string) =>
  (id: Id, form?: Form | null): string =>
    `${ICONS}/${folder}/${id}${form ? `_${form}` : ''}`;

/** The same for pictures that also come big. */
const sizes =
  (folder: string) =>
  (id: Id, big = false): string =>
    `${ICONS}/${folder}/${id}${big ? '_big' : ''}`;

/**
 * Folder and file below `heros/`, which getHeroSkeletonUrl puts in front. The two are spelled
 * independently, as in `qin_shi_huang/Yingzheng`, so a path cannot be worked out from the id. The
 * `satisfies` clause makes the compiler reject the table when a HeroId lacks an entry, while the
 * declared type still lets any number be looked up.
 */
const HEROES: Readonly<Record<number, string>> = {
  [E_HeroConfigId.SunWuKong]: 'sunwukong/Sunwukong',
  [E_HeroConfigId.CaoCao]: 'caocao/Caocao',
  [E_HeroConfigId.YaDianNa]: 'yadianna/Yadianna',
  [E_HeroConfigId.ChangE]: 'change/Change',
  [E_HeroConfigId.BoSaiDong]: 'bosaidong/Bosaidong',
  [E_HeroConfigId.BeiDuoFen]: 'beiduofen/Beiduofen',
  [E_HeroConfigId.DaErWen]: 'da_er_wen/Daerwen',
  [E_HeroConfigId.MoZhaTe]: 'mo_zha_te/Shashibiya',
  [E_HeroConfigId.ShangYang]: 'shang_yang/Shangyang',
  [E_HeroConfigId.SuoEr]: 'suo_er/Suoer',
  [E_HeroConfigId.NeZha]: 'ne_zha/Nezha',
  [E_HeroConfigId.FanGao]: 'fan_gao/Fangao',
  [E_HeroConfigId.PanGu]: 'pan_gu/Pangu',
  [E_HeroConfigId.NvWa]: 'nv_wa/Nvwo',
  [E_HeroConfigId.FuXi]: 'fu_xi/Fuxi',
  [E_HeroConfigId.HouYi]: 'hou_yi/Houyi',
  [E_HeroConfigId.AiDiSheng]: 'ai_di_sheng/Aidisheng',
  [E_HeroConfigId.LvBu]: 'lv_bu/Lvbu',
  [E_HeroConfigId.DiaoChan]: 'diao_chan/Diaochan',
  [E_HeroConfigId.WuZeTian]: 'wu_ze_tian/Wuzhetian',
  [E_HeroConfigId.AnTuSheng]: 'an_tu_sheng/Antusheng',
  [E_HeroConfigId.BaoZheng]: 'bao_zheng/Baozheng',
  [E_HeroConfigId.WuSong]: 'wu_song/Wusong',
  [E_HeroConfigId.LiuBei]: 'liu_bei/Liubei',
  [E_HeroConfigId.LiBai]: 'li_bai/Libai',
  [E_HeroConfigId.NiuDun]: 'niu_dun/Niudun',
  [E_HeroConfigId.ZhuGeLiang]: 'zhu_ge_liang/Zhugeliang',
  [E_HeroConfigId.GuanYu]: 'guan_yu/Guanyu',
  [E_HeroConfigId.ZhouSi]: 'zhou_si/Zhousi',
  [E_HeroConfigId.AiYinSiTan]: 'ai_yin_si_tan/Aiyinsitan',
  [E_HeroConfigId.QinShiHuang]: 'qin_shi_huang/Yingzheng',
  [E_HeroConfigId.FuErMoSi]: 'fu_er_mo_si/Fuermosi',
  [E_HeroConfigId.HuaMuLan]: 'hua_mu_lan/Huamulan',
  [E_HeroConfigId.DaJi]: 'da_ji/Daji',
} satisfies Record<HeroId, string>;

/** Customers whose files are not named as they are. */
const CUSTOMERS: Readonly<Record<number, string>> = {
  [E_BIZCustomerType.XiaoHongMao]: 'Redhongmao/Xiaohongmao',
  [E_BIZCustomerType.Hamuleite]: 'Hamaleite/Hamaleite',
  [E_BIZCustomerType.Lijing]: 'Lingjing/Lingjing',
  [E_BIZCustomerType.Kongyiji]: 'Kouyiji/Kouyiji',
};

/**
 * One word serves as both folder and file, so `Dipi` becomes `npc/Dipi/Dipi`. An id without an
 * entry makes getNpcSkeletonUrl log a warning.
 */
const NPCS: Readonly<Record<number, string>> = {
  [E_BIZNpcType.HeiChangZhiNcJiaoGuan]: 'Nvjiaoguan',
  [E_BIZNpcType.DiPiXiaoHei]: 'Dipi',
  [E_BIZNpcType.ShanYaoAiMeiLi]: 'Aimeili',
  [E_BIZNpcType.JianMeiXiaoLiZi]: 'Jianmeixiaolizi',
};

/** Null: drawn by other means. */
const SUMMONED: Readonly<Record<number, string | null>> = {
  [E_SummonedConfigId.GeDouTu]: 'summoned/gedoutu/Gedoutu',
  [E_SummonedConfigId.MeiRenYu]: 'summoned/meirenyu/Meirenyuzhanshi',
  [E_SummonedConfigId.SmallMeiRenYu]: 'summoned/meirenyu/Meirenyuzhanshi',
  [E_SummonedConfigId.ZhaDanRen]: null,
  [E_SummonedConfigId.LiuBeiShiBing]: 'summoned/liubeisoldier/Xiaobing',
  [E_SummonedConfigId.DiaoChanBattery]: null,
  [E_SummonedConfigId.ADS_Separation]: 'summoned/aidisheng/Aidisheng_1',
};

/**
 * An entry of null is not the same as no entry: null stays null in getSummonedImageUrl, while a
 * missing id may get the default path. The entry of ZhaDanRen equals that default path, but being
 * listed it is also found when the caller asks for no default. HuaMuLan_Solider has no still
 * picture because getSummonedAniUrl supplies its frames.
 */
const SUMMONED_IMAGES: Readonly<Record<number, string | null>> = {
  [E_SummonedConfigId.LiBai_Separation]: 'images/battle/bullet/libai_shadow_stand.png',
  [E_SummonedConfigId.ZhaDanRen]: `images/battle/summoned/${E_SummonedConfigId.ZhaDanRen}`,
  [E_SummonedConfigId.DiaoChanBattery]: 'images/battle/hero/diao_chan/diao_xiang',
  [E_SummonedConfigId.HuaMuLan_Solider]: null,
};

/**
 * The last part of the file name, after `xuanchuan_`. A kind that is not listed has no icon, and
 * getCustomerSpecialComeHeadIcon gives null for it.
 */
const SPECIAL_COMES: Readonly<Record<number, string>> = {
  [E_BIZCustomerSpecialCome.AiMeiLi]: 'aimeili',
  [E_BIZCustomerSpecialCome.Street]: 'jiequ',
  [E_BIZCustomerSpecialCome.JingYing]: 'jingying',
  [E_BIZCustomerSpecialCome.XiaoLiZi]: 'xiaoli',
  [E_BIZCustomerSpecialCome.Overview]: 'xitong',
  [E_BIZCustomerSpecialCome.Draw]: 'zhaomu',
  [E_BIZCustomerSpecialCome.SmallGame]: 'youxi',
};

/** Heroes have five golden stars at least, then up to five red ones instead. */
const GOLDEN_STARS = 5;
/**
 * Caps the number of stars drawn, not the frame: a hero with 12 stars still gets min(10, 12) - 5 =
 * 5 red ones, while his frame is looked up under 12.
 */
const MOST_STARS = 10;
/**
 * Name given to each copied star, by which the next filling finds and removes it. It must differ
 * from the names of the templates, the split and the label, because they are children of the same
 * row and have to survive.
 */
const STAR = 'star';

/**
 * Lets callers pass either the table row of a flag piece or just its id.
 */
const flagOf = (piece: CDGuildFlag | number): number => (typeof piece === 'number' ? piece : piece.id);

/** The icon of a resource or an item. */
export const resIcon = (id: number): string => GameIconUtils.getResIcon(E_RewardType.Res, id);

/**
 * The fields are filled in order while the class is being evaluated, so the builders they call
 * must stand above the class, and an alias must stand below the field it copies. Methods may use
 * constants from below the class, because those are read only when a method is called. Nothing
 * here relies on `this`, so members can be handed over as plain functions, as ICON_OF does. A path
 * is no proof that its file exists.
 */
export class GameIconUtils {
  /** The box that full portraits are scaled to. */
  static readonly PLAYER_PICTURE_DESIGN_WIDTH = 480;
  static readonly PLAYER_PICTURE_DESIGN_HEIGHT = 640;

  // Resources and items
  static readonly getItemQualityBg = pictures('item_quality');
  static readonly getChestSpr = pictures('chest');
  static readonly getResGiftIcon = pictures('res_gift');
  static readonly getResLimitGiftBanner = pictures('res_gift_banner');
  static readonly getGiftSpr = pictures('gift');
  /**
   * With the form, id 3 gives `gift_bg/3_LB`; without it, `gift_bg/3`.
   */
  static readonly getGiftBg = forms<'LB'>('gift_bg');
  static readonly getEarnSpeedIcon = pictures('earn_speed');

  // Heroes
  static readonly getHeroIcon = pictures('hero');
  static readonly getHeroPicture = pictures('hero_picture');
  static readonly getHeroDrawingSpr = pictures('hero_drawing');
  /** From head to foot. */
  static readonly getHeroFullSpr = pictures('hero_full');
  /**
   * A numeric form of 0 counts as no form, because the builder tests for truth: id 4 with form 2
   * gives `4_2`, with form 0 just `4`.
   */
  static readonly getHeroItemBg = forms<number>('hero_item_bg');
  static readonly getHeroSkillIcon = pictures('hero_skill');
  static readonly getHeroBattleTag = pictures('hero_tag');
  static readonly getHeroJobSkillIcon = pictures('job_skill');
  static readonly getHeroJobAttr = forms<'icon'>('job_attr');
  static readonly getHeroPropertyIconUrl = forms<'white'>('hero_attr');
  static readonly getAgentQuality = forms<1 | 2>('agent');
  static readonly getAgentTagBg = pictures('agent_tag');
  static readonly getDrawPartyHeroSpr = forms<'name'>('draw_party_hero');
  static readonly getCampUrl = forms<'big' | 'name' | 'mark' | 'ka'>('camp');

  // Weapons and equipment
  static readonly getWeaponSpr = pictures('weapon');
  static readonly getWeaponQuality = forms<'skill'>('weapon_quality');
  static readonly getWeaponShowSpr = pictures('weapon_show');
  static readonly getWeaponBattleSpr = forms<'b'>('weapon_skill');
  static readonly getHeroEquipIcon = pictures('equipment');
  static readonly getHeroEquipQualityBg = pictures('equipment_quality');
  /**
   * The very same function as getCampUrl, so it takes the same forms. It has to stay below that
   * field, which would otherwise still be undefined here.
   */
  static readonly getHeroEquipCampIcon = GameIconUtils.getCampUrl;

  // Customers and characters
  static readonly getCustomerHeadUrl = pictures('customer_head');
  /**
   * The flag only adds a suffix: customer 12 gives `customer/12`, and `customer/12_big` when big.
   */
  static readonly getCustomerImgUrl = sizes('customer');
  static readonly getCustomerHeadQuality = forms<'circle' | 'guest'>('customer_frame');
  static readonly getCustomerQualitySpr = forms<2 | 3 | 4>('customer_quality');
  static readonly getCustomerTag = pictures('customer_tag');
  static readonly getCustomerStorePic = forms<'name' | 'pic'>('customer_store');
  static readonly getSkillTypeIcon = pictures('customer_skill');
  static readonly getNpcImage = sizes('npc');

  // The player
  static readonly getPlayerHead = pictures('player_head');
  static readonly getPlayerHeadFrame = pictures('player_frame');
  static readonly getPlayerTitle = pictures('player_title');
  static readonly getPlayerAttrUrl = forms<'white' | 3>('player_attr');
  static readonly getPlayerPropertyUrl = GameIconUtils.getPlayerAttrUrl;
  static readonly getPlayerSkinIconUrl = pictures('player_skin');
  static readonly getPlayerSkinQualityDescUrl = pictures('skin_quality');
  static readonly getPlayerSkinPackUrl = pictures('skin_pack');
  static readonly getMansionSkinIconUrl = pictures('mansion_skin');
  static readonly getMansionBannerIconUrl = pictures('mansion_banner');
  static readonly getTalentSkillSpr = pictures('talent');
  static readonly getPrivilegeIcon = pictures('privilege');

  // The business
  /** Dates, times of day, moods and weathers share their ids. */
  static readonly getStateSprUrl = pictures('date');
  static readonly getVenueSpr = forms<'icon' | 'stage'>('venue');
  /**
   * The type lets callers name a form, but the builder takes the id alone, so `icon` leads to the
   * same picture.
   */
  static readonly getBuildingSpr: (buildingId: number, form?: 'icon') => string = pictures('building');
  static readonly getBuildingBackground = pictures('building_inside');
  static readonly getDeviceSuitSpr = forms<number>('device_suit');
  static readonly getDeviceSuitTitle = forms<number>('device_suit_title');
  static readonly getVenueComponentIcon = forms<number>('venue_component');
  static readonly getWorkItemIcon = pictures('work');
  static readonly getEventCardQuality = forms<1 | 2>('event_card');
  static readonly getEventBuildingSpr = pictures('event_place');
  static readonly getEventHandleRank = pictures('event_rank');

  // Battles
  static readonly getMapDropIcon = pictures('map_drop');
  static readonly getMonsterSpr = pictures('monster');
  static readonly getPlanetSpr = pictures('chapter');
  /**
   * The parameters of a buff are accepted and ignored: the picture depends on the type alone.
   */
  static readonly getChapterBuffUrl: (buffType: number, param?: readonly number[]) => string = pictures('chapter_buff');

  // Activities, the board and games
  static readonly getDrawPartyEntranceSpr = pictures('draw_party');
  static readonly getMonopolyBuffIcon = forms<'buff'>('board_event');
  static readonly getMonopolyRandomEventSpr = pictures('board_random');
  static readonly getChessboardBanner = pictures('board_banner');
  static readonly getMiniWorldBlockItem = pictures('board_item');
  static readonly get2048GameResIcon = pictures('game2048');
  static readonly getConnectGameResIcon = pictures('game_connect');

  /** The icon of a reward of any kind. */
  static getResIcon(kind: E_RewardType, id: number): string {
    // A kind without an entry is treated as an item, so its id is then looked up among the items.
    // Only the id is passed on, which means that builders with forms give their plain picture
    // here.
    return (ICON_OF[kind] ?? itemIcon)(id);
  }

  /** By kind of frame: 1 around a head, 2 in the roster, 3 in the starting team, 4 behind a name. */
  static _getHeroQuality(kind: number, star: number): string {
    // Kinds 2 to 4 count from the fifth star: kind 2 with 7 stars gives `huaming_3`. They take the
    // star as it comes, so it should be 5 or more. Kind 1 finds no form and uses the star itself,
    // raised to 5 if lower: 7 gives `hero_bg/7`, 3 gives `hero_bg/5`. Any other kind gets
    // `hero_bg/5` whatever the star.
    const form = { 2: 'huaming', 3: 'shouxi', 4: 'YX_name' }[kind];
    return form
      ? `${ICONS}/quality_bg/${form}_${star - 4}`
      : `${ICONS}/hero_bg/${kind === 1 ? Math.max(GOLDEN_STARS, star) : GOLDEN_STARS}`;
  }

  /**
   * Takes the star from the caller and does not look at the player's heroes, unlike
   * getHeroQuality.
   */
  static getHeroQualityBySendStar(kind: number, star: number): string {
    return GameIconUtils._getHeroQuality(kind, star);
  }

  /** By the stars that the player's hero has; with `asNew`, and for one whom he has not, by those that the hero comes with. */
  static getHeroQuality(player: Player, heroId: number, kind: number, asNew = false): string {
    const owned = asNew ? null : player.heroMgr.getHero(heroId);
    // The first star that is known wins: the owned hero's, then the one in the table, then 5. For
    // kind 2, an owned hero with 8 stars gives `huaming_4`; with `asNew` and a start level of 5
    // the same hero gives `huaming_1`.
    return GameIconUtils._getHeroQuality(kind, owned?.starLevel ?? CDHeroBase.getData(heroId)?.startLevel ?? GOLDEN_STARS);
  }

  /** The badge of the hero's rating. */
  static getHeroScoreSpr(heroId: number): string | null {
    return scoreSpr(CDHeroBase.getData(heroId));
  }

  /** Weapons and heroes share the badges; callers name the variant of weapons all the same. */
  static readonly getWeaponScoreSpr: (weaponId: number, variant?: 2) => string | null = (weaponId) =>
    scoreSpr(CDPlayerWeapon.getData(weaponId));

  static getHeroCamp(heroId: number, form?: 'big' | 'name' | 'mark' | 'ka'): string | null {
    const camp = CDHeroBase.getData(heroId)?.camp;
    // An unknown hero and a camp of 0 both end as null, so no path with an empty camp is built.
    return camp ? GameIconUtils.getCampUrl(camp, form) : null;
  }

  static getHeroStarSpr(star: number): string {
    // Five stars are still gold; the sixth turns the picture red.
    return `${ICONS}/hero_star/${star > GOLDEN_STARS ? 'red' : 'gold'}`;
  }

  static getHeroEquipPartIcon(part: number): string {
    // Lies with the pictures of the windows and not under the shared icon root.
    return `images/uis/equipment/part_icon_${part}`;
  }

  /** All levels of a skill share its icon. */
  static getSkillIcon(skill: CDBattleSkill | number): string {
    return `${ICONS}/battle_skill/${CEBattleSkill.getBelongId(skill)}`;
  }

  /** The frame around it: breakthroughs and combinations, other active skills, and passive ones. */
  static getSkillBg(skill: CDBattleSkill | number): string {
    const row = typeof skill === 'number' ? CDBattleSkill.getData(skill) : skill;
    // A skill without a table row also lands here and gets the passive frame. Past this line the
    // row is known to exist.
    if (row?.effectType !== E_BattleSkillEffectType.Active) return `${ICONS}/battle_skill/skill_beidong.png`;
    // One previous skill is an ordinary chain and does not count; two or more mean a combination.
    // A level above the normal limit is enough by itself.
    const isTop = row.prevSkill.length > 1 || CEBattleSkill.getLevel(row) > E_BattleConfig.BattleSkillNormalLevel;
    return `${ICONS}/battle_skill/${isTop ? 'skill_tupo' : 'skill_zhudong'}.png`;
  }

  static getInteractEventIcon({ iconId }: CDInteractEvent): string {
    return `${ICONS}/interact_event/${iconId}`;
  }

  static getDeviceIconUrl(venueId: number, level: number, imgName: string): string {
    return `${ICONS}/device/venue-${venueId}/level-${level}/${imgName}`;
  }

  static getDeviceProjectIconUrl({ projectId }: CDDeviceProject): string {
    return `${ICONS}/device_project/${projectId}`;
  }

  static getWishSpr(plotId: number, isCustomerProject: boolean): string {
    return `${ICONS}/${isCustomerProject ? 'wish_project' : 'wish'}/${plotId}`;
  }

  /**
   * All parts of a flag share one folder and are told apart by name only: shape 3 in colour 2 is
   * `3_2`, the banner of colour 2 is `banner_2`, and an emblem or a colour is its bare id.
   */
  static getGuildFlagShape(shape: CDGuildFlag | number, colour: number): string {
    return `${ICONS}/guild_flag/${flagOf(shape)}_${colour}`;
  }

  static getGuildBanner(colour: number): string {
    return `${ICONS}/guild_flag/banner_${colour}`;
  }

  static getGuildFlagIcon(emblem: CDGuildFlag | number): string {
    return `${ICONS}/guild_flag/${flagOf(emblem)}`;
  }

  static getGuildFlagColor(colour: CDGuildFlag | number): string {
    return `${ICONS}/guild_flag/${flagOf(colour)}`;
  }

  static getCustomerSpecialComeHeadIcon(kind: E_BIZCustomerSpecialCome): string | null {
    const word = SPECIAL_COMES[kind];
    return word ? `${ICONS}/customer_special_show_icon/xuanchuan_${word}` : null;
  }

  /** The whole figure of the player, also for speakers without a picture. */
  static getPlayerFullPicture(): string {
    return `${ICONS}/player_full`;
  }

  /** The player's figure in a skin, his own when none is named. */
  static getPlayerSkeletonUrl(skinId = SDPlayer.getUsePlayerSkin(MyServer.sdPlayer)): string {
    // The default is worked out anew at each call, so a change of skin shows the next time the
    // path is asked for. Without an argument the signed-in player's data must already be there.
    return `player/skin_${skinId}/Player`;
  }

  // Without `withDefault`, whoever has no figure of his own gives null; otherwise somebody stands in.

  static getHeroSkeletonUrl(heroId: E_HeroConfigId, withDefault = true): string | null {
    const path = HEROES[heroId] ?? (withDefault ? HEROES[E_HeroConfigId.SunWuKong] : null);
    return path && `heros/${path}`;
  }

  static getCustomerSkeletonUrl(customerId: E_BIZCustomerType, withDefault = true): string | null {
    // Reads the enum backwards, from number to member name, so renaming a member also changes the
    // path of its files. None has a member name too and must be ruled out by hand.
    const known = customerId !== E_BIZCustomerType.None && E_BIZCustomerType[customerId];
    const name = known || (withDefault ? E_BIZCustomerType[E_BIZCustomerType.ChouXiaoYa] : null);
    if (!name) return null;
    const file = name[0].toUpperCase() + name.slice(1).toLowerCase();
    // The exceptions go first: Kongyiji is found under `Kouyiji/Kouyiji` in spite of its member
    // name.
    return `customer/${CUSTOMERS[customerId] ?? `${file}/${file}`}`;
  }

  static getNpcSkeletonUrl(npcId: E_BIZNpcType, withDefault = true): string | null {
    if (!NPCS[npcId]) console.warn(`未配置 npc = ${npcId} 的显示`);
    const name = NPCS[npcId] ?? (withDefault ? NPCS[E_BIZNpcType.ShanYaoAiMeiLi] : null);
    return name && `npc/${name}/${name}`;
  }

  static getSummonedSkeletonUrl(summonedId: E_SummonedConfigId, withDefault = true): string | null {
    const path = SUMMONED[summonedId];
    return path === undefined && withDefault ? 'summoned/gedoutu/Gedoutu' : (path ?? null);
  }

  static getSummonedImageUrl(summonedId: E_SummonedConfigId, withDefault = true): string | null {
    const path = SUMMONED_IMAGES[summonedId];
    // Same rule as for the skeletons, except that the default path is made from the unit's own id.
    return path === undefined && withDefault ? `images/battle/summoned/${summonedId}` : (path ?? null);
  }

  /** The group of frame animations of a summoned unit that is drawn by one. */
  static getSummonedAniUrl(summonedId: E_SummonedConfigId, withDefault = true): string | null {
    // With the default left on, every id gets this group. To learn whether a unit is really drawn
    // by frames, pass false.
    return withDefault || summonedId === E_SummonedConfigId.HuaMuLan_Solider ? 'hero/hua_mu_lan/solider' : null;
  }

  /** Fills the head of a hero: frame, icon, rating and stars. A head that is shown again loses its former stars. */
  static initHeroIconAndStarShow(node: SceneNode, heroId: number, star: number, addedStars = 0): void {
    // Frame and stars both work from this raised number, so a star of 0 looks like 5.
    const shown = Math.max(star, GOLDEN_STARS);
    // Heads come in two layouts; the frame named `hero_with_star` is preferred where it exists.
    const frame = NodeUtils.getChildByName(node, 'hero_with_star') ?? NodeUtils.need(node, 'quality_bg');
    Loader.loadDynamicSprite(frame, GameIconUtils._getHeroQuality(1, shown));
    Loader.loadDynamicSprite(NodeUtils.need(node, 'icon'), GameIconUtils.getHeroIcon(heroId));
    const badge = NodeUtils.getChildByName(node, 'score_spr');
    const score = GameIconUtils.getHeroScoreSpr(heroId);
    // Set both ways, because a head that is used again may still show or hide the badge for the
    // hero before. Layouts without a badge are left alone.
    if (badge) badge.active = !!score;
    if (badge && score) Loader.loadDynamicSprite(badge, score);

    const row = NodeUtils.need(node, 'star_bg');
    const [red, gold, split] = ['star_red', 'star_gold', 'split'].map((name) => NodeUtils.need(row, name));
    // These two are only templates to copy from and stay hidden; each copy is switched on by
    // itself.
    red.active = gold.active = false;
    split.zIndex = 19;
    const label = NodeUtils.need(row, 'star_add_label', TextLabel);
    label.text = `+${addedStars}`;
    // The text is written in any case, but `+0` or a negative number is never seen.
    label.node.active = addedStars > 0;
    label.node.zIndex = 20;

    // The filter makes a list of its own, so destroying stars does not disturb the loop. This must
    // come before the new stars are added, since they bear the same name and would be removed too.
    for (const former of row.children.filter((child) => child.name === STAR)) former.destroy();
    const isGolden = shown <= GOLDEN_STARS;
    // Red stars replace the golden ones: 5 stars give five golden copies, 6 give one red, 8 give
    // three red, and 10 or more give five red. The loop counts down, so with three stars the
    // places handed to the row are 3, 2 and 1.
    for (let i = (isGolden ? GOLDEN_STARS : Math.min(MOST_STARS, shown) - GOLDEN_STARS) - 1; i >= 0; i--) {
      const one = NodeUtils.instantiate(isGolden ? gold : red);
      // The copy would otherwise keep its template's name, and the next filling would not find it.
      one.name = STAR;
      one.active = true;
      row.addChild(one, i + 1);
      // Uses the star of the whole hero, not the place in the row, so all stars have the same
      // colour. It changes above 5, just as the choice of template does.
      Loader.loadDynamicSprite(one, GameIconUtils.getHeroStarSpr(shown));
    }
    row.active = true;
  }
}

/**
 * A missing row and a score of 0 both mean no badge. As a constant below the class it can be used
 * only once the module has been loaded.
 */
const scoreSpr = (row: { readonly score: number } | null): string | null => (row?.score ? `${ICONS}/score/${row.score}` : null);

/** The pieces of heroes and weapons show what they belong to. */
function itemIcon(id: number): string {
  // An id without a row leaves the kind undefined, matches neither sort of piece and falls through
  // to the plain picture under `res`.
  const { sonType } = CDItemType.getData(id) ?? {};
  // The id of a piece is not the id of its hero, so it is translated before the picture is looked
  // up. The weapons below work the same way.
  if (sonType === E_ResSubType.HeroPiece) return GameIconUtils.getHeroIcon(SDHero.getHeroId(id));
  if (sonType === E_ResSubType.WeaponPiece) return GameIconUtils.getWeaponSpr(SDWeapon.getWeaponId(id));
  return `${ICONS}/res/${id}`;
}

/**
 * Has to stand below the class, because its entries read the class's fields as soon as the table
 * is built. The `satisfies` clause makes the compiler demand an entry for each OpenedKind; other
 * kinds may be left out and are then handled by getResIcon's fallback.
 */
const ICON_OF: Partial<Record<E_RewardType, (id: number) => string>> = {
  [E_RewardType.Res]: itemIcon,
  [E_RewardType.Hero]: GameIconUtils.getHeroIcon,
  [E_RewardType.Weapon]: GameIconUtils.getWeaponSpr,
  [E_RewardType.UnlockCustomer]: GameIconUtils.getCustomerHeadUrl,
  [E_RewardType.RecruitmentCustomer]: GameIconUtils.getCustomerHeadUrl,
  [E_RewardType.AvatarFrame]: GameIconUtils.getPlayerHeadFrame,
  [E_RewardType.Title]: GameIconUtils.getPlayerTitle,
  // Equipment names its picture in its table row, so several pieces can share one; without a row
  // the id itself is used.
  [E_RewardType.HeroEquipment]: (id) => GameIconUtils.getHeroEquipIcon(CDEquipBasic.getData(id)?.icon ?? id),
  [E_RewardType.PlayerSkin]: GameIconUtils.getPlayerSkinIconUrl,
  [E_RewardType.MansionSkin]: GameIconUtils.getMansionSkinIconUrl,
} satisfies Record<OpenedKind, (id: number) => string>;
