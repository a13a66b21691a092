// What the tooltip of a cell says, for each kind of thing.
import { Loader } from '../../api/io/Loader';
import { Button } from '../../api/nodes/button/Button';
import { NodeUtils } from '../../api/nodes/utils/NodeUtils';
import { E_Timer } from '../../api/timer/E_Timer';
import { StringUtils } from '../../api/utils/StringUtils';
import {
  CDEquipBasic,
  CDEquipRandomSkill,
  CDGetWay,
  CDHeadFrameUnlock,
  CDItemType,
  CDPlayerProperty,
  CDSuitPro,
  CDTitleUnlock,
} from '../../data/excel';
import { MyServer } from '../../data/MyServer';
import type { HeroEquip } from '../../data/struct';
import { RichText, type SceneNode, TextLabel } from '../../engine';
import { E_AttrAddType, E_GetWayType, E_ResSubType, E_RewardType } from '../../shared/enums';
import { CEEquipLevel } from '../../shared/excel_extend/equipment';
import { SDActivity } from '../../shared/server_data/SDActivity';
import { SDHero } from '../../shared/server_data/SDHero';
import { SDRes } from '../../shared/server_data/SDRes';
import { SDWeapon } from '../../shared/server_data/SDWeapon';
import { addCopy } from '../kit/copies';
import { GameDescUtils } from '../utils/GameDescUtils';
import { GameIconUtils, resIcon } from '../utils/GameIconUtils';
import { GameItemUtils } from '../utils/GameItemUtils';
import { JumpPageUtils } from '../utils/JumpPageUtils';
import { showChannels } from './getWays';

/**
 * The tables give durations in minutes, so this turns them into days: 1440 to a day.
 */
const MINUTES_A_DAY = E_Timer.Day / E_Timer.Minute;
const POPULARITY = '解锁新场馆（重力室、异能室等）、解锁和升级场馆内的设施，能提高人气值';

const write = (box: SceneNode, name: string, text: string): void => {
  NodeUtils.need(box, name, TextLabel).text = text;
};

/**
 * Switches on one box of the tooltip and returns it. Boxes that nobody opens keep the state they
 * have in the layout.
 */
function open(content: SceneNode, name: string): SceneNode {
  const box = NodeUtils.need(content, name);
  box.active = true;
  return box;
}

export function showPopularity(content: SceneNode, propertyId: number): void {
  const box = open(content, 'info_box');
  Loader.loadDynamicSprite(NodeUtils.need(box, 'icon'), GameIconUtils.getPlayerAttrUrl(propertyId));
  // The info box is shared with items, whose pieces carry a score; here there is none.
  NodeUtils.need(box, 'score').active = false;
  write(box, 'name', CDPlayerProperty.getData(propertyId)?.type ?? '');
  showOwned(box, MyServer.sdPlayer.getProperty(propertyId));
  write(box, 'desc', POPULARITY);
}

/** Calls back when the player has tried one of the ways to get more, with whether he got there. */
export function showItem(content: SceneNode, itemId: number, followed: (ok: boolean) => void): void {
  // An unknown id still gets a box, with quality 1 and empty texts.
  const box = open(content, 'info_box');
  const item = CDItemType.getData(itemId);
  Loader.loadDynamicSprite(NodeUtils.need(box, 'quality_bg'), GameIconUtils.getItemQualityBg(item?.quality ?? 1));
  Loader.loadDynamicSprite(NodeUtils.need(box, 'icon'), resIcon(itemId));
  showPieceScore(NodeUtils.need(box, 'score'), itemId);
  write(box, 'name', item?.name ?? '');
  showOwned(box, SDRes.getResNum(MyServer.sdPlayer, itemId));
  write(box, 'desc', item?.text ?? '');

  const ways = showChannels(itemId, item?.getWay ?? []);
  // Leaving here keeps the box of ways closed, so a thing without open ways shows only its
  // description.
  if (!ways.length) return;
  const list = open(content, 'jump_box');
  const template = NodeUtils.need(list, 'get_way');
  // The sale is swapped before the row is made, so the text and the jump both belong to the same
  // way.
  for (const way of ways.map(salesNow)) {
    const row = NodeUtils.instantiate(template);
    row.active = true;
    row.x = 0;
    list.addChild(row);
    write(row, 'jump_name', way.text);
    // The window isn't closed here: followed gets the outcome, and the caller decides what becomes
    // of the tooltip.
    const jump = (): void => JumpPageUtils.storePage(way.skipWindow, way.skipParam[0], followed);
    Button.addDefaultListener(NodeUtils.need(row, 'btn_jump'), jump);
  }
}

/** Pieces of heroes and weapons show how good their owners are. */
export function showPieceScore(badge: SceneNode, itemId: number): void {
  const sonType = CDItemType.getData(itemId)?.sonType;
  // Hidden first, so a cell that showed a piece before doesn't keep its badge for something else.
  badge.active = false;
  // The badge is drawn for the hero or weapon behind the piece, so the piece's id is translated
  // first.
  if (sonType === E_ResSubType.HeroPiece) GameItemUtils.showScoreSpr(badge, SDHero.getHeroId(itemId));
  else if (sonType === E_ResSubType.WeaponPiece) GameItemUtils.showScoreSpr(badge, SDWeapon.getWeaponId(itemId), 2);
}

/**
 * The number stands in its own colour, which is why this goes to a RichText and not through write.
 */
const showOwned = (box: SceneNode, count: number): void => {
  NodeUtils.need(box, 'own_num', RichText).text = `<color=#ffffea>拥有：</c><color=#fff073>${count}</color>`;
};

/** The activity's sale is that of the new server as long as it runs, then that of the store. */
function salesNow(way: CDGetWay): CDGetWay {
  // Only this one way is replaced. If the row of the replacement is missing, the original way
  // stays, so the list doesn't lose an entry.
  if (way.id !== E_GetWayType.activityPurchase) return way;
  const isNewServer = SDActivity.getNewServerBuyTime(MyServer.sdPlayer) >= 0;
  return CDGetWay.getData(isNewServer ? E_GetWayType.newServerBuy : E_GetWayType.storeGift) ?? way;
}

/**
 * Frames and titles share one box with a node for each, and kind decides between them. Whatever
 * isn't an avatar frame is treated as a title.
 */
export function initTitleAndFrame(content: SceneNode, id: number, kind: E_RewardType): void {
  const box = open(content, 'title_and_frame');
  const isFrame = kind === E_RewardType.AvatarFrame;
  const row = (isFrame ? CDHeadFrameUnlock : CDTitleUnlock).getData(id);
  const [frame, title] = ['frame', 'title'].map((name) => NodeUtils.need(box, name));
  // Both nodes are set each time, so just one of them shows.
  frame.active = isFrame;
  title.active = !isFrame;
  Loader.loadDynamicSprite(isFrame ? frame : title, isFrame ? GameIconUtils.getPlayerHeadFrame(id) : GameIconUtils.getPlayerTitle(id));
  write(box, 'name', row?.name ?? '');
  write(box, 'desc', row?.text ?? '');
  // 10080 minutes read as 7 days and 2160 as 1.5. No duration, or no row at all, gives 0 and is
  // shown as permanent.
  const days = (row?.continueTime ?? 0) / MINUTES_A_DAY;
  write(box, 'left_time', days > 0 ? `${StringUtils.toFixedWithoutEndZero(days)}天` : '永久');
}

/** A piece that the player owns, or what pieces with this configuration are like. */
export function initEquipmentInfo(content: SceneNode, id: number): void {
  // The id is tried first as a piece of the player's, then as a row of the table. If neither knows
  // it, nothing is opened. From here on, a missing piece means that only a preview can be shown.
  const piece = MyServer.sdPlayer.heroMgr.heroEquipMgr.getHeroEquip(id);
  const row = piece?.basicConfig ?? CDEquipBasic.getData(id);
  if (!row) return;
  const info = open(content, 'info_box');
  // The shared info box is made for items; equipment is drawn by the reward cell instead, so the
  // item's own nodes have to go.
  for (const name of ['own_list', 'quality_bg', 'icon', 'score']) NodeUtils.need(info, name).active = false;
  write(info, 'name', row.name);
  write(info, 'desc', row.text);
  GameItemUtils.showHeroEquip(open(info, 'reward_item'), id, !piece);

  const box = open(content, 'equipment_box');
  // Despite its name this is no level but the addition for it, in ten-thousandths. It depends on
  // the piece's colour and level; a preview gets 0.
  const levels = piece ? (CEEquipLevel.equipLevelAttrAdd.get(row.color)?.get(piece.level) ?? 0) : 0;
  const basic = NodeUtils.need(box, 'basic_attr');
  // With a base of 200 and an addition of 1500 the row shows 200 * 1.15 = 230.
  addAttribute(basic, 1, row.proType, row.proId, row.proNum * (1 + levels / 10000));
  // An owned piece lists the attributes it has rolled. A preview can't know them and shows a
  // placeholder for each that it will get: wordsNum 3 gives three equal lines.
  if (piece) for (const { attrType, attrId, attrValue } of piece.getRandomAttrValues()) addAttribute(basic, 2, attrType, attrId, attrValue);
  else for (let i = 0; i < row.wordsNum; i++) addRow(basic, 'attr_text', 2, '随机词条');
  showSkills(NodeUtils.need(box, 'passive_skill'), row, piece);
  showSuit(NodeUtils.need(box, 'suit_info'), row.suit);
}

function showSkills(section: SceneNode, row: CDEquipBasic, piece: HeroEquip | null): void {
  // Skills whose row is missing are left out and leave no empty line.
  const skills = piece?.getRandomSkillValues().flatMap((id) => CDEquipRandomSkill.getData(id) ?? []) ?? [];
  // The texts of an owned piece depend on its quench level. A preview has skillNum placeholders
  // instead.
  const texts = piece
    ? skills.map((skill) => GameDescUtils.getHeroEquipSkillDesc(skill, piece.quenchLevel))
    : Array<string>(row.skillNum).fill('随机技能');
  // Without skills the whole section goes, heading included.
  section.active = texts.length > 0;
  for (const text of texts) addRow(section, 'passive_text', 3, text);
}

function showSuit(section: SceneNode, suitId: number): void {
  // Equipment that belongs to no known suit has its section hidden.
  const suit = CDSuitPro.getData(suitId);
  section.active = !!suit;
  if (!suit) return;
  write(section, 'title_text', suit.name);
  const { equipNum, addType, proId, proNum } = suit;
  // The lists run in parallel, and the rows stop at the shortest of the three: lengths of 2, 2 and
  // 1 give one row.
  for (let i = 0; i < Math.min(equipNum.length, addType.length, proId.length); i++)
    addRow(section, 'suit_text', 4, attributeText(addType[i], proId[i], proNum[i]));
}

/** "攻击"; what benefits the player himself says so. */
export const attributeName = (kind: E_AttrAddType, attribute: number): string =>
  (kind === E_AttrAddType.Player ? '馆长' : '') + GameDescUtils.getHeroEquipAttributeTitle(kind, attribute);

/**
 * Name and number are joined without a space between them. The number's form is left to
 * GameDescUtils, since it depends on the kind and the attribute.
 */
export const attributeText = (kind: E_AttrAddType, attribute: number, value: number): string =>
  attributeName(kind, attribute) + GameDescUtils.getHeroEquipAttributeNum(kind, attribute, value);

/**
 * The player's own attributes and those of heroes have separate sets of icons; both are taken in
 * white.
 */
export const attributeIcon = (kind: E_AttrAddType, attribute: number): string =>
  kind === E_AttrAddType.Player
    ? GameIconUtils.getPlayerPropertyUrl(attribute, 'white')
    : GameIconUtils.getHeroPropertyIconUrl(attribute, 'white');

/**
 * The template is a row with an icon and a word, so the text goes into its child and not through
 * addRow's text.
 */
function addAttribute(section: SceneNode, z: number, kind: E_AttrAddType, attribute: number, value: number): void {
  const row = addRow(section, 'attr_item', z);
  Loader.loadDynamicSprite(NodeUtils.need(row, 'icon'), attributeIcon(kind, attribute));
  write(row, 'word', attributeText(kind, attribute, value));
}

/** A copy of the section's template, which may be a text itself. */
function addRow(section: SceneNode, template: string, z: number, text = ''): SceneNode {
  // The template is looked up within the section, so sections can use the same names without
  // getting in each other's way.
  const row = addCopy(section, NodeUtils.need(section, template), z);
  const label = row.get(TextLabel);
  // A template that is no text itself, such as attr_item, is left for the caller to fill.
  if (label) label.text = text;
  return row;
}
