/**
 * The small cells in which rewards, costs and belongings are shown all over the game, and what screens do around them:
 * prices, cards of heroes, effects of a gain.
 */
import { Loader } from '../../api/io/Loader';
import { Button, type OnButton } from '../../api/nodes/button/Button';
import { NodeUtils } from '../../api/nodes/utils/NodeUtils';
import { ApiUtils } from '../../api/utils/ApiUtils';
import { StringUtils } from '../../api/utils/StringUtils';
import {
  CDCustomer,
  CDEquipBasic,
  CDHeadFrameUnlock,
  CDHeroBase,
  CDItemType,
  CDMansionSkin,
  CDPlayerSkin,
  CDPlayerWeapon,
  CDTitleUnlock,
} from '../../data/excel';
import { MyServer } from '../../data/MyServer';
import type { Player } from '../../data/struct';
import { SceneNode, Sprite, TextLabel } from '../../engine';
import { E_ItemType, E_RewardType, type OpenedKind } from '../../shared/enums';
import { SDRes } from '../../shared/server_data/SDRes';
import { ItemInfo } from '../com/ItemInfo';
import { GameIconUtils } from './GameIconUtils';
import { GameParamUtils } from './GameParamUtils';
import { calculateHeroWorkAttr, showHero, updateStarLayout } from './heroCards';
import { flyToUI, initBg, showAddEffect, showAddIconEffect, showBlinkStar, showBtnLightOut } from './itemEffects';
import { showPrice, showPriceDiscount, showPriceOnTop } from './itemPrices';
import { type OtherPlayer, pages } from './pages';
import { addCleanMode, hideState, updateTabBtn } from './screenStates';

/**
 * Serve both as the keys of PARTS and as the case labels of showAllForRewardType, so a new kind
 * has to be entered in both places.
 */
const { Res, Hero, Weapon, UnlockCustomer, RecruitmentCustomer, AvatarFrame, Title, HeroEquipment, PlayerSkin, MansionSkin } = E_RewardType;

/** Which part of a cell shows a kind of reward. */
const PARTS: Partial<Record<E_RewardType, string>> = {
  [Res]: 'reward_item',
  [Hero]: 'hero_item',
  [Weapon]: 'weapon_item',
  [UnlockCustomer]: 'customer_item',
  [RecruitmentCustomer]: 'customer_item',
  [AvatarFrame]: 'frame_item',
  [Title]: 'title_item',
  [HeroEquipment]: 'hero_equip_item',
  [PlayerSkin]: 'player_skin',
  [MansionSkin]: 'mansion_skin',
} satisfies Record<OpenedKind, string>;
/**
 * The set drops repeats: both customer kinds share customer_item, so ten kinds give nine names to
 * hide.
 */
const PART_NAMES = [...new Set(Object.values(PARTS))];

/** Titles and avatar frames have no quality of their own. */
const DECORATION_QUALITY = 6;
/** Customer presents among the resources are drawn larger than their cells. */
const LARGE_ICONS = [60_000, 70_000] as const;
/**
 * Replaces the icon's own scale instead of multiplying it.
 */
const LARGE_ICON_SCALE = 0.8;
/** Equipment is drawn for cells of this size, less their border. */
const EQUIPMENT_SIZE = 138;
/**
 * Taken once from the width of the quality node: at a width of 154, (154 - 16) / 138 gives an icon
 * scale of 1.
 */
const EQUIPMENT_BORDER = 16;

/** An amount is never smaller on the screen. */
const LEAST_LETTER = 20;

/** The click that a cell was given here. Those that screens add to the same node are theirs. */
const clicks = new WeakMap<SceneNode, OnButton>();
/** How large nodes were before anybody changed them. */
const ownScales = new WeakMap<SceneNode, number>();

/**
 * showAllForRewardType is the entry for a whole cell: it hides the parts, finds or copies the one
 * for the kind, and lets the method for that kind fill it and set its click. The same methods can
 * be called directly on a part by screens with a layout of their own. Cells are reused, so
 * whatever one filling changes (active parts, clicks, icon scale, count) the next has to set again
 * or take back. The two static fields are shared by all callers and describe only the current or
 * the last filling.
 */
export class GameItemUtils {
  /** The name of what was shown last, for captions. */
  static showAllForRewardTypeItemName: string | null = null;
  /** Leaves out backgrounds and frames of quality; taken back as soon as a whole cell was filled. */
  static showRewardTypeItemHideQuality = false;

  /**
   * These references are taken once, when the class is set up, and let callers reach the helpers
   * of the neighbouring modules through this class.
   */
  static readonly showHero = showHero;
  static readonly updateStarLayout = updateStarLayout;
  static readonly calculateHeroWorkAttr = calculateHeroWorkAttr;
  static readonly showPrice = showPrice;
  static readonly showPriceDiscount = showPriceDiscount;
  static readonly showPriceOnTop = showPriceOnTop;
  static readonly flyToUI = flyToUI;
  static readonly showBlinkStar = showBlinkStar;
  static readonly showAddEffect = showAddEffect;
  static readonly showAddIconEffect = showAddIconEffect;
  static readonly showBtnLightOut = showBtnLightOut;
  static readonly initBg = initBg;
  static readonly updateTabBtn = updateTabBtn;
  static readonly addCleanMode = addCleanMode;
  static readonly hideState = hideState;

  /** Makes a layout's node a cell for any reward, or gives a new one. Lists copy it. */
  static setRewardItemDef(node: SceneNode | null = null, scale = node?.scale ?? 1): SceneNode {
    // The template is null until GameParamUtils.initData has loaded it. A cell made before that
    // stays without parts here, and partOf copies the one it needs later.
    const { rewardItem } = GameParamUtils;
    const cell = node ?? new SceneNode('reward_cell');
    // A resource part marks a cell as already furnished, so a second call only sets scale and
    // letter size and adds no second set of parts.
    if (rewardItem && !NodeUtils.getChildByName(cell, PARTS[Res] as string)) {
      cell.width = rewardItem.width;
      cell.height = rewardItem.height;
      for (const part of rewardItem.children) cell.addChild(NodeUtils.instantiate(part));
    }
    // Set after the parts were added and before any copying by lists, so that the copies have it
    // too.
    cell.scale = scale;
    for (const part of cell.children) {
      const amount = part.child('item_num')?.get(TextLabel);
      // The cell's scale shrinks its letters as well, so the limit is divided by it: at scale 0.5
      // the size becomes at least 40, which appears as 20. A larger size from the layout is kept.
      if (amount) amount.size = Math.max(amount.size, LEAST_LETTER / scale);
    }
    return cell;
  }

  /**
   * A title has no icon here and gives its quality background instead. For a kind without an entry
   * in PARTS the error is logged and the result is null, which callers must expect.
   */
  static getIconUrlForRewardType(kind: E_RewardType, id: number): string | null {
    if (kind === Title) return GameIconUtils.getItemQualityBg(DECORATION_QUALITY);
    if (PARTS[kind]) return GameIconUtils.getResIcon(kind, id);
    ApiUtils.logError(`未找到对应类型：${kind}`);
    return null;
  }

  /**
   * Fills a cell with a reward of any kind. Heroes and weapons show the star that they come with; with `asNew` false the one that
   * the player's has, and with `star` that one.
   */
  static showAllForRewardType(
    cell: SceneNode,
    id: number,
    count: number | null,
    kind: E_RewardType,
    noClick = false,
    asNew = true,
    star?: number | null,
    isConfigId = false,
  ): void {
    // A reused cell may still show another kind; at most one part is turned on again below.
    for (const name of PART_NAMES) {
      const part = NodeUtils.getChildByName(cell, name);
      if (part) part.active = false;
    }
    // Titles put their click on the cell itself, not on the part. Without this a cell that showed
    // a title before would still open it under the next reward.
    setClick(cell, null);
    GameItemUtils.showAllForRewardTypeItemName = null;
    const part = partOf(cell, kind);
    // Null when the kind has no part name or neither the cell nor the common layout has the part.
    // The cell then stays empty and the name null.
    if (part) {
      part.active = true;
      // For kinds whose filling method sets no click itself. A null click still goes through
      // setClick, since it has to remove the one from an earlier filling.
      const open = (click: () => void): void => setClick(part, noClick ? null : click, 'scale');
      switch (kind) {
        case Res:
          GameItemUtils.showRes(part, id, count, kind, noClick);
          break;
        case Hero:
          GameItemUtils.showHeroHead(part, id, asNew, star, isConfigId);
          open(() => pages.hero.openFrom(part, id, [], 0, true));
          break;
        case Weapon:
          // A star of 0 counts as not given, like null, and leads to the star of a new weapon or
          // of the player's.
          if (star) GameItemUtils.showWeaponByStar(part, id, star);
          else GameItemUtils.showWeaponItem(MyServer.sdPlayer, part, id, asNew);
          open(() => pages.weapon.openFrom(part, id, 0));
          break;
        case UnlockCustomer:
        case RecruitmentCustomer:
          GameItemUtils.showCustomerHead(part, id);
          open(() => pages.customer.openFrom(part, id, true));
          break;
        case AvatarFrame:
          GameItemUtils.showRewardAvatarFrame(part, id, count, noClick);
          break;
        case Title:
          named(CDTitleUnlock.getData(id));
          showFrame(part, GameIconUtils.getItemQualityBg(DECORATION_QUALITY));
          // The tap belongs to the whole cell here, which is why the cell's click is cleared at
          // the start.
          setClick(cell, noClick ? null : () => ItemInfo.add(cell, id, false, null, Title), 'scale');
          break;
        case HeroEquipment:
          GameItemUtils.showHeroEquip(part, id, isConfigId, noClick);
          break;
        case PlayerSkin:
          // Skins are written with a count of 1, whatever count the caller gave.
          GameItemUtils.showPlayerSkin(part, id, 1, noClick);
          break;
        case MansionSkin:
          GameItemUtils.showMansionSkin(part, id, 1, noClick);
          break;
        default:
          // Checked by the compiler alone: if OpenedKind gains a kind without a case above, this
          // line no longer compiles.
          kind satisfies Exclude<E_RewardType, OpenedKind>;
      }
    }
    // The flag holds for one cell, so whoever fills several must set it before each. Methods that
    // fill a part directly, such as showRes, read it but leave it set.
    GameItemUtils.showRewardTypeItemHideQuality = false;
  }

  /** For screens that write the count themselves. A tap on a pack still tells of as many as there are. */
  static showWithoutNumber(cell: SceneNode, id: number, count: number, kind: E_RewardType): void {
    // The real count has to go in first, because the click of a pack keeps it; only the written
    // text is emptied afterwards.
    GameItemUtils.showAllForRewardType(cell, id, count, kind);
    for (const part of cell.children) {
      const amount = part.child('item_num')?.get(TextLabel);
      if (amount) amount.text = '';
    }
  }

  /**
   * An id without a table row is drawn with quality 1 and a null name. The kind decides over the
   * icon and is handed on to the pack pages.
   */
  static showRes(part: SceneNode, id: number, count: number | null, kind = Res, noClick = false): void {
    const item = CDItemType.getData(id);
    named(item);
    showQuality(part, 'quality_bg', GameIconUtils.getItemQualityBg(item?.quality ?? 1));
    const icon = NodeUtils.need(part, 'icon');
    Loader.loadDynamicSprite(icon, GameIconUtils.getResIcon(kind, id));
    const isLarge = kind === Res && id >= LARGE_ICONS[0] && id < LARGE_ICONS[1];
    // Read before the scale is changed, so that the layout's value is the one remembered. An icon
    // of scale 1 goes to 0.8 for id 60000 and back to 1 when the cell next shows id 70000, which
    // is outside the range.
    const usual = ownScale(icon);
    icon.scale = isLarge ? LARGE_ICON_SCALE : usual;

    // Minutes of income count in what they turn into.
    const income = item?.isAutoUse && item.type === E_ItemType.BIZOfflineReward ? item.param[0] : 0;
    // The check on count lets null and 0 through unmultiplied: null leaves the label blank, 0 is
    // written as a number. An income item with count 2 that is worth 500 each shows 1000.
    showCount(part, count && count * (income ? SDRes.transTimeResToNumByItem(MyServer.sdPlayer, id) : 1));
    // Decided at the tap, from the row and count of this filling. An unknown count opens a pack as
    // one, and for income items the info is that of the resource they turn into, not of the item.
    const open = (): void => {
      if (item?.type === E_ItemType.SelectGiftPackage) pages.choicePack.openFrom(part, id, count ?? 1, kind);
      else if (item?.type === E_ItemType.GiftPackage) pages.randomPack.openFrom(part, id, count ?? 1, kind);
      else ItemInfo.add(part, income || id);
    };
    setClick(part, noClick ? null : open);
    // Resources have no score, so a badge that the layout brings along is hidden.
    const score = NodeUtils.getChildByName(part, 'score');
    if (score) score.active = false;
  }

  /**
   * The frame follows the first star found: with fromConfig the row's startLevel, otherwise the
   * star given. If that is null or 0, the player's own hero or, with asNew, a new one decides.
   * With fromConfig, a startLevel of 3 and a star of 5 the frame is that of 3.
   */
  static showHeroHead(part: SceneNode, heroId: number, asNew = false, star?: number | null, fromConfig = false): void {
    const row = CDHeroBase.getData(heroId);
    named(row);
    showBadge(part, 'score', GameIconUtils.getHeroScoreSpr(heroId));
    showBadge(part, 'camp', GameIconUtils.getHeroCamp(heroId));
    const given = fromConfig ? row?.startLevel : star;
    const frame = given
      ? GameIconUtils.getHeroQualityBySendStar(1, given)
      : GameIconUtils.getHeroQuality(MyServer.sdPlayer, heroId, 1, asNew);
    showFrame(part, frame);
    Loader.loadDynamicSprite(NodeUtils.need(part, 'icon'), GameIconUtils.getHeroIcon(heroId));
  }

  /**
   * Uses the player's star for the weapon. It falls back to 1 when isFirstStar is set, when the
   * player lacks the weapon or when its value is 0.
   */
  static showWeaponItem(player: Player, part: SceneNode, weaponId: number, isFirstStar = false, variant?: 'skill' | null): void {
    const star = (!isFirstStar && player.weaponMgr.getWeapon(weaponId)?.topped) || 1;
    GameItemUtils.showWeaponByStar(part, weaponId, star, variant);
  }

  /**
   * The star affects the frame alone; badge and icon depend on the weapon's id.
   */
  static showWeaponByStar(part: SceneNode, weaponId: number, star: number, variant?: 'skill' | null): void {
    named(CDPlayerWeapon.getData(weaponId));
    showBadge(part, 'score', GameIconUtils.getWeaponScoreSpr(weaponId));
    Loader.loadDynamicSprite(NodeUtils.need(part, 'icon'), GameIconUtils.getWeaponSpr(weaponId));
    showFrame(part, GameIconUtils.getWeaponQuality(star, variant));
  }

  /**
   * A customer without a table row gets the frame of star level 1.
   */
  static showCustomerHead(part: SceneNode, customerId: number): void {
    const row = CDCustomer.getData(customerId);
    named(row);
    Loader.loadDynamicSprite(NodeUtils.need(part, 'customer'), GameIconUtils.getCustomerHeadUrl(customerId));
    showFrame(part, GameIconUtils.getCustomerHeadQuality(row?.starLevel ?? 1));
  }

  static showRewardAvatarFrame(part: SceneNode, frameId: number, count: number | null, noClick = false): void {
    named(CDHeadFrameUnlock.getData(frameId));
    // Passing String writes the count in full, without the rounding and shortening that other
    // cells use: 12345 stays 12345.
    showCount(part, count, String);
    Loader.loadDynamicSprite(NodeUtils.need(part, 'frame'), GameIconUtils.getPlayerHeadFrame(frameId));
    showFrame(part, GameIconUtils.getItemQualityBg(DECORATION_QUALITY));
    setClick(part, noClick ? null : () => ItemInfo.add(part, frameId, false, null, AvatarFrame), 'scale');
  }

  static showPlayerSkin(part: SceneNode, skinId: number, count: number | null = 1, noClick = false): void {
    const row = CDPlayerSkin.getData(skinId);
    showSkin(part, row, GameIconUtils.getPlayerSkinIconUrl(skinId), count);
    // The row is checked inside the click, so a skin without one can still be tapped but opens
    // nothing.
    setClick(part, noClick ? null : () => row && pages.playerSkin.openFrom(part, row));
  }

  static showMansionSkin(part: SceneNode, skinId: number, count: number | null = 1, noClick = false): void {
    const row = CDMansionSkin.getData(skinId);
    showSkin(part, row, GameIconUtils.getMansionSkinIconUrl(skinId), count);
    setClick(part, noClick ? null : () => row && pages.mansionSkin.openFrom(part, row, true));
  }

  /** A piece of the player's, or with `isConfigId` any piece of that kind. */
  static showHeroEquip(part: SceneNode, id: number, isConfigId = false, noClick = false): void {
    // Without isConfigId the id names one piece the player owns, and its config id has to be
    // looked up among his equipment.
    const configId = isConfigId ? id : MyServer.sdPlayer.heroMgr.heroEquipMgr.getHeroEquip(id)?.configId;
    // Leaves before anything on the part is changed, its click included.
    if (!configId) return;
    GameItemUtils.showEquipmentItem(part, configId);
    setClick(part, noClick ? null : () => ItemInfo.add(part, id, false, null, HeroEquipment));
  }

  static showEquipmentItem(part: SceneNode, configId: number): void {
    const row = CDEquipBasic.getData(configId);
    if (!row) {
      ApiUtils.logError(`hero equip can not find config with id = ${configId}.`);
      return;
    }
    named(row);
    const level = NodeUtils.getChildByName(part, 'level');
    // Hidden at each filling; a screen that wants to show a level has to turn it on after this
    // call.
    if (level) level.active = false;
    // Layouts name this node in one of two ways. It is kept even when hidden, because its width
    // sets the size of the icon.
    const quality = showQuality(
      part,
      NodeUtils.getChildByName(part, 'quality_bg') ? 'quality_bg' : 'quality',
      GameIconUtils.getHeroEquipQualityBg(row.color),
    );
    const icon = NodeUtils.need(part, 'icon');
    // The scale is worked out once the icon has arrived, from the width that the quality node has
    // then: a width of 85 gives (85 - 16) / 138 = 0.5.
    Loader.loadDynamicSprite(icon, GameIconUtils.getHeroEquipIcon(row.icon), () => {
      icon.scale = (quality.width - EQUIPMENT_BORDER) / EQUIPMENT_SIZE;
    });
    const corner = NodeUtils.getChildByName(part, 'subscript_bg');
    if (corner) {
      // The pictures are numbered one above the colour: colour 2 loads corner_3.
      Loader.loadDynamicSprite(corner, `images/uis/equipment/subscript/corner_${1 + row.color}`);
      Loader.loadDynamicSprite(NodeUtils.need(corner, 'icon'), GameIconUtils.getHeroEquipPartIcon(row.part));
    }
    const camp = NodeUtils.getChildByName(part, 'camp_bg');
    // Not every layout has a camp mark, so this has to stay the last step or the return would skip
    // what follows.
    if (!camp) return;
    // Camp 0 means none, and the mark is hidden.
    camp.active = row.camp > 0;
    if (camp.active) Loader.loadDynamicSprite(NodeUtils.need(camp, 'icon'), GameIconUtils.getHeroEquipCampIcon(row.camp));
  }

  /** A tap opens what is known of the player, when that is given. */
  static showPlayerHead(
    head: SceneNode,
    avatar: number,
    frame: number,
    canChange = false,
    level = -1,
    player: OtherPlayer | null = null,
  ): void {
    // An avatar or frame of 0 is replaced by number 1, so there is a picture for players who have
    // chosen none.
    Loader.loadDynamicSprite(head, GameIconUtils.getPlayerHead(avatar || 1));
    Loader.loadDynamicSprite(NodeUtils.need(head, 'frame'), GameIconUtils.getPlayerHeadFrame(frame || 1));
    const mark = NodeUtils.getChildByName(head, 'mark_change');
    if (mark) mark.active = canChange;
    const label = NodeUtils.getChildByName(head, 'level');
    if (label) {
      // Levels of 0 and below hide the label, the default of -1 among them.
      label.active = level > 0;
      NodeUtils.need(head, 'level', TextLabel).text = `${level}`;
    }
    // Without a player this passes null, which takes away the click of whoever the head showed
    // before.
    setClick(head, player && (() => pages.player.open(player)), 'scale');
  }

  static showPlayerHeadByInfo(head: SceneNode, player: OtherPlayer, canChange = true, canOpen = true): void {
    // The defaults here cover only undefined; a 0 is caught in showPlayerHead. An undefined level
    // becomes -1 there and hides the label. Unlike there, canChange is true unless the caller says
    // otherwise.
    const { avatar = 1, avatarFrame = 1, level } = player;
    GameItemUtils.showPlayerHead(head, avatar, avatarFrame, canChange, level, canOpen ? player : null);
  }

  static showPlayerTitle(node: SceneNode, titleId: number): void {
    Loader.loadDynamicSprite(node, GameIconUtils.getPlayerTitle(titleId || 1));
  }

  static showPlayerTitleByInfo(node: SceneNode, { title = 1 }: OtherPlayer): void {
    GameItemUtils.showPlayerTitle(node, title);
  }

  /** The badge of a hero, or of a weapon with `kind` 2. */
  static showScoreSpr(badge: SceneNode, id: number, kind?: 2): void {
    const path = kind === 2 ? GameIconUtils.getWeaponScoreSpr(id) : GameIconUtils.getHeroScoreSpr(id);
    // Set in both directions, since a reused badge may have been hidden for an entry without a
    // score.
    badge.active = !!path;
    if (path) Loader.loadDynamicSprite(badge, path);
  }

  /** Ends what an effect has done to the size of a count. */
  static numToScaleToInit(label: SceneNode): void {
    // The size to return to is the one at the first call for this label, so that call has to come
    // before any effect. showCount makes it at each filling.
    label.scale = ownScale(label);
  }
}

/**
 * A constant below the class, so it exists only once the module has run; the methods may not be
 * called earlier. Without a row the name becomes null and no older one lingers.
 */
const named = (row: { readonly name: string } | null): void => {
  GameItemUtils.showAllForRewardTypeItemName = row?.name ?? null;
};

/** The part of the cell for a kind of reward. What the cell lacks is taken from the common layout. */
function partOf(cell: SceneNode, kind: E_RewardType): SceneNode | null {
  const name = PARTS[kind];
  if (!name) {
    ApiUtils.logError(`未找到对应类型：${kind}`);
    return null;
  }
  // The cell's own part comes first, and the common layout is searched only when there is none. A
  // copied part counts as the cell's own from then on, so it is copied once per cell.
  const own = NodeUtils.getChildByName(cell, name);
  const spare = own ? null : NodeUtils.getChildByName(GameParamUtils.rewardItem, name);
  if (!spare) return own;
  const part = NodeUtils.instantiate(spare);
  // The copy goes beside the resource part, wherever the layout keeps that, and directly into the
  // cell if there is none.
  (NodeUtils.getChildByName(cell, PARTS[Res] as string)?.parent ?? cell).addChild(part);
  return part;
}

/**
 * Each filling makes a new function, so the former one must be remembered to be removed; otherwise
 * a tap would open the old reward along with the new one. Listeners added elsewhere are not
 * touched.
 */
function setClick(node: SceneNode, click: OnButton, transition: 'none' | 'scale' = 'none'): void {
  const former = clicks.get(node);
  if (former) Button.removeDefaultListener(node, former);
  clicks.set(node, click);
  if (click) Button.addDefaultListener(node, click, transition);
}

function ownScale(node: SceneNode): number {
  const known = ownScales.get(node);
  // Compared with undefined so that a remembered scale of 0 is not overwritten.
  if (known === undefined) ownScales.set(node, node.scale);
  return known ?? node.scale;
}

/** The quality as a node behind the thing. */
function showQuality(part: SceneNode, name: string, path: string): SceneNode {
  // Returned even while hidden, because showEquipmentItem measures it. When it is hidden no
  // picture is loaded.
  const node = NodeUtils.need(part, name);
  node.active = !GameItemUtils.showRewardTypeItemHideQuality;
  if (node.active) Loader.loadDynamicSprite(node, path);
  return node;
}

/** The quality as the part's own picture. */
function showFrame(part: SceneNode, path: string): void {
  const sprite = part.get(Sprite);
  // Only the sprite is switched off: the icon and the other children hang on the same node and
  // would vanish with it.
  if (sprite) sprite.enabled = !GameItemUtils.showRewardTypeItemHideQuality;
  if (sprite?.enabled) Loader.loadDynamicSprite(part, path);
}

function showBadge(part: SceneNode, name: string, path: string | null): void {
  const badge = NodeUtils.getChildByName(part, name);
  // A null path hides the badge that an earlier filling may have left visible.
  if (badge) badge.active = !!path;
  if (path) Loader.loadDynamicSprite(badge, path);
}

/**
 * Null empties the label while 0 is written. Fractions are cut off before the number is shortened,
 * so 3.7 becomes 3.
 */
function showCount(part: SceneNode, count: number | null, write = (num: number) => StringUtils.getBigNumberShow(Math.floor(num))): void {
  const label = NodeUtils.need(part, 'item_num', TextLabel);
  label.text = count === null ? '' : write(count);
  GameItemUtils.numToScaleToInit(label.node);
}

/**
 * Shared by both kinds of skin; one without a table row gets quality 1 and a null name.
 */
function showSkin(part: SceneNode, row: CDPlayerSkin | CDMansionSkin | null, icon: string, count: number | null): void {
  named(row);
  showQuality(part, 'quality_bg', GameIconUtils.getItemQualityBg(row?.color ?? 1));
  Loader.loadDynamicSprite(NodeUtils.need(part, 'icon'), icon);
  showCount(part, count);
}
