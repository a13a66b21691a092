// Every row that names a picture has one: a release draws nothing in the place of a missing file.
import { expect, test } from 'vitest';
import * as excel from '../src/data/excel';
import { pathOfFile } from '../src/engine/assets/FileIndex';
import { FolderFiles } from '../src/engine/assets/FolderFiles';
import { GameMain } from '../src/game/GameMain';
import {
  E_ActivateType,
  E_BIZCustomerSpecialCome,
  E_BIZVenueType,
  E_CardPoolType,
  E_GuildFlagType,
  E_PlayerPropertyId,
  E_RewardType,
  E_ShopId,
  E_SummonedConfigId,
} from '../src/shared/enums';
import { CELuckDraw } from '../src/shared/excel_extend/draw';
import { GameIconUtils as G } from '../src/wnds/utils/GameIconUtils';
import { loadTables } from './support/tables';

// The tables have to be in memory before the constants below are made: `colours` and `icons` read
// rows while the module itself is evaluated, and `test.each` needs its cases at that time, too.
// Moved into a hook such as `beforeAll`, this would come too late.
loadTables();
/**
 * The listing is taken once and its keys go through `pathOfFile`, so the check at the end is a
 * plain lookup in a set, not a visit to the disk for each row.
 */
const files = new Set(Object.keys(new FolderFiles().open().list().files).map(pathOfFile));

/**
 * `null` means that the row has no picture in that place by rule, as equipment with a zero `camp`
 * or the street, which has no stage. The last check passes over it, yet it still counts in the
 * length of its group.
 */
type Path = string | null;
/**
 * Flattens one level, so a row may answer with several paths, with one, or with `[]` to add
 * nothing. `T` is inferred from the table, which lets each callback take columns apart by name
 * with their types known.
 */
const of = <T>(table: { dataMap: { getValues(): readonly T[] } }, paths: (row: T) => readonly Path[]): Path[] =>
  table.dataMap.getValues().flatMap(paths);
/**
 * An enum of numbers also maps back from number to name at run time, so its values are mixed: `{
 * A: 0, B: 1 }` yields 'A', 'B', 0 and 1. The type test drops the names and `one > 0` drops the
 * zero, which leaves 1.
 */
const numbers = (kind: object): number[] => Object.values(kind).filter((one): one is number => typeof one === 'number' && one > 0);
const { FeastHero, FeastWeapon } = E_CardPoolType;
/**
 * An empty array from `flatMap` drops the row, so this filters and picks the id in one go. The
 * flags below join each shape with each of these colours: 3 shapes and 4 colours would make 12
 * paths.
 */
const colours = excel.CDGuildFlag.dataMap.getValues().flatMap(({ id, type }) => (type === E_GuildFlagType.Color ? id : []));

/** What screens ask for. */
const icons: Record<string, readonly Path[]> = {
  resources: of(excel.CDItemType, ({ id, quality }) => [G.getResIcon(E_RewardType.Res, id), G.getItemQualityBg(quality)]),
  offers: of(excel.CDResourceNotEnough, ({ resId }) => [G.getResGiftIcon(resId)]),
  gifts: of(excel.CDShopGoods, ({ shopId, rewardItem }) => {
    // The reward of a gift may stand in either of two tables. `CDFreeSelect` is asked first, and
    // `CDGiftBag` only when the first has no row. Goods of other shops are not looked up at all.
    const pack = shopId === E_ShopId.GiftShop ? (excel.CDFreeSelect.getData(rewardItem) ?? excel.CDGiftBag.getData(rewardItem)) : null;
    // The picture goes by the id of the reward, the background by the quality in the row found
    // above. Without a pack the list is empty, not `[null]`, so such goods do not add to the
    // length of the group.
    return pack ? [G.getGiftSpr(rewardItem), G.getGiftBg(pack.giftQuality)] : [];
  }),
  chests: of(excel.CDChestBasic, ({ id }) => [G.getChestSpr(id)]),
  heroes: of(excel.CDHeroBase, ({ id }) => [
    ...[G.getHeroIcon, G.getHeroPicture, G.getHeroDrawingSpr, G.getHeroFullSpr, G.getHeroScoreSpr].map((get) => get(id)),
    ...([undefined, 'big', 'name', 'mark', 'ka'] as const).map((form) => G.getHeroCamp(id, form)),
    G.getHeroSkeletonUrl(id),
  ]),
  'stars of heroes': of(excel.CDHeroAdvance, ({ star }) => [
    G.getHeroStarSpr(star),
    ...[1, 2, 3].map((kind) => G._getHeroQuality(kind, star)),
  ]),
  'skills of heroes': of(excel.CDHeroSkill, ({ id, skillTag }) => [
    G.getHeroSkillIcon(id),
    ...skillTag.flatMap((tag) => (tag ? G.getHeroBattleTag(tag) : [])),
  ]),
  'skills at work': [
    ...of(excel.CDJobSkill, ({ skillIcon }) => [G.getHeroJobSkillIcon(skillIcon)]),
    ...of(excel.CDStarBusinessSkill, ({ bigIcon }) => [G.getSkillTypeIcon(bigIcon)]),
    ...of(excel.CDCustomerSkill, ({ skillIcon }) => [G.getSkillTypeIcon(skillIcon)]),
  ],
  weapons: of(excel.CDPlayerWeapon, ({ id }) => [
    ...[G.getWeaponSpr, G.getWeaponShowSpr, G.getWeaponScoreSpr].map((get) => get(id)),
    G.getWeaponBattleSpr(id, 'b'),
  ]),
  'stars of weapons': of(excel.CDWeaponTopped, ({ topperd }) => [G.getWeaponQuality(topperd), G.getWeaponQuality(topperd, 'skill')]),
  equipment: of(excel.CDEquipBasic, ({ id, color, part, camp }) => [
    G.getResIcon(E_RewardType.HeroEquipment, id),
    G.getHeroEquipQualityBg(color),
    G.getHeroEquipPartIcon(part),
    camp ? G.getHeroEquipCampIcon(camp) : null,
  ]),
  customers: of(excel.CDCustomer, ({ id, starLevel }) => [
    ...[G.getCustomerHeadUrl, G.getCustomerImgUrl, G.getCustomerSkeletonUrl].map((get) => get(id)),
    ...[G.getCustomerHeadQuality(starLevel), G.getCustomerHeadQuality(starLevel, 'guest')],
    ...([2, 3, 4] as const).map((form) => G.getCustomerQualitySpr(starLevel, form)),
  ]),
  'labels of customers': of(excel.CDCustomerLabel, ({ id }) => [G.getCustomerTag(id)]),
  'customers on show': of(excel.CDShopCustomer, ({ shopId }) => [
    G.getCustomerStorePic(shopId, 'name'),
    G.getCustomerStorePic(shopId, 'pic'),
  ]),
  'ways to come': numbers(E_BIZCustomerSpecialCome).map(G.getCustomerSpecialComeHeadIcon),
  'other characters': of(excel.CDNpc, ({ id }) => [G.getNpcImage(id), G.getNpcImage(id, true), G.getNpcSkeletonUrl(id)]),
  'looks of the player': [
    ...of(excel.CDHeardUnlock, ({ id }) => [G.getPlayerHead(id)]),
    ...of(excel.CDHeadFrameUnlock, ({ id }) => [G.getPlayerHeadFrame(id)]),
    ...of(excel.CDTitleUnlock, ({ id }) => [G.getPlayerTitle(id)]),
    ...of(excel.CDPlayerSkin, ({ id, color }) => [
      ...[G.getPlayerSkinIconUrl(id), G.getPlayerSkeletonUrl(id)],
      ...[G.getPlayerSkinQualityDescUrl(color), G.getPlayerSkinPackUrl(id)],
    ]),
    ...of(excel.CDMansionSkin, ({ id }) => [
      ...[G.getMansionSkinIconUrl(id), G.getMansionBannerIconUrl(id)],
      `images/uis/business/mansion_skin/${id}/main_btn`,
    ]),
  ],
  attributes: [
    // One is known in battles only.
    ...of(excel.CDPlayerProperty, ({ id }) =>
      id === E_PlayerPropertyId.HealRate ? [] : [G.getPlayerAttrUrl(id), G.getPlayerAttrUrl(id, 'white')],
    ),
    ...of(excel.CDHeroProType, ({ id }) => [G.getHeroPropertyIconUrl(id, 'white')]),
  ],
  talents: of(excel.CDTalentSkill, ({ smallType }) => [G.getTalentSkillSpr(smallType)]),
  'states of the world': [excel.CDDate, excel.CDFeeling, excel.CDWeather].flatMap(({ dataMap }) => dataMap.getKeys().map(G.getStateSprUrl)),
  halls: of(excel.CDVenue, ({ id }) => [G.getVenueSpr(id, 'icon'), id && id !== E_BIZVenueType.Street ? G.getVenueSpr(id, 'stage') : null]),
  shops: of(excel.CDBlockBuilding, ({ id }) => [G.getBuildingSpr(id), G.getBuildingSpr(id, 'icon'), G.getBuildingBackground(id)]),
  devices: [
    ...of(excel.CDDeviceSuit, ({ venueId, deviceLevel }) => [G.getDeviceSuitSpr(venueId, deviceLevel)]),
    ...of(excel.CDDeviceLevel, ({ deviceId, level }) => {
      // A level knows only the id of its device; the hall and the type stand in the row of the
      // device. The `{}` keeps the destructuring from throwing when there is no such row:
      // `venueId` is then 0 and `deviceType` undefined.
      const { venueId = 0, deviceType } = excel.CDDevice.getData(deviceId) ?? {};
      // The name of the image is one table further on, under the type of the device. Where it is
      // absent an empty name is passed on, so a path is still asked for and looked up, and the row
      // is not skipped.
      return [G.getDeviceIconUrl(venueId, level, excel.CDDeviceType.getData(deviceType)?.imgName ?? '')];
    }),
    ...of(excel.CDDeviceProject, (row) => [G.getDeviceProjectIconUrl(row)]),
  ],
  'parts of games': [
    ...of(excel.CDGameComponentLevel, ({ venueId, componentId, smallIcon }) => [
      G.getVenueComponentIcon(venueId, componentId),
      ...smallIcon.map(G.getSkillTypeIcon),
    ]),
    ...of(excel.CDConnectGame, ({ items, mysteryItems }) => [...items, ...mysteryItems].map(G.getConnectGameResIcon)),
    ...of(excel.CDGamePoint2048, ({ moduleLevel }) => [moduleLevel ? G.get2048GameResIcon(moduleLevel) : null]),
  ],
  'works of the day': of(excel.CDDayWork, ({ id }) => [G.getWorkItemIcon(id)]),
  events: [
    ...of(excel.CDEventBase, ({ grade, triggerPlace }) => [
      ...[G.getEventCardQuality(grade, 1), G.getEventCardQuality(grade, 2)],
      G.getEventBuildingSpr(triggerPlace),
    ]),
    ...of(excel.CDInteractEvent, (row) => [G.getInteractEventIcon(row)]),
  ],
  battles: [
    ...of(excel.CDBattleSkill, (row) => [G.getSkillIcon(row), G.getSkillBg(row)]),
    ...of(excel.CDMapProp, ({ skillType }) => [G.getMapDropIcon(skillType)]),
    ...of(excel.CDMonster, ({ id }) => [G.getMonsterSpr(id)]),
    ...of(excel.CDChapterShowConfig, ({ chapterId }) => [G.getPlanetSpr(chapterId)]),
    ...of(excel.CDChapterBuff, ({ id }) => [G.getChapterBuffUrl(id)]),
    ...numbers(E_SummonedConfigId).flatMap((id) => [G.getSummonedSkeletonUrl(id, false), G.getSummonedImageUrl(id, false)]),
  ],
  'the board': [
    ...of(excel.CDMiniWorldEvent, ({ eventType }) => [
      ...[G.getMonopolyBuffIcon(eventType), G.getMonopolyBuffIcon(eventType, 'buff')],
      G.getMonopolyRandomEventSpr(eventType),
    ]),
    ...of(excel.CDMiniWorldBasic, ({ id }) => [id ? G.getChessboardBanner(id) : null]),
  ],
  sprints: of(excel.CDLimitRankBasic, ({ btnIcon, banner }) =>
    [`btn_icon/${btnIcon}`, `banner/${banner}`].map((picture) => `images/uis/activity/challenge_top/${picture}`),
  ),
  feasts: of(excel.CDDrawBasic, ({ id, type }) => {
    // Which heroes a feast promotes is not in its own row but in `upCardPool`, under the id of the
    // draw. A feast without an entry there has an empty list, and so has a draw of another type.
    const heroes = type === FeastHero ? (CELuckDraw.upCardPool.get(id) ?? []) : [];
    // A hero feast with two promoted heroes gives 1 + 2 × 2 = 5 paths: the entrance, then a
    // portrait and a name for each. A weapon feast gives its entrance alone, and other draws a
    // single `null`.
    return [
      type === FeastHero || type === FeastWeapon ? G.getDrawPartyEntranceSpr(id) : null,
      ...heroes.flatMap(({ rewardId }) => [G.getDrawPartyHeroSpr(rewardId), G.getDrawPartyHeroSpr(rewardId, 'name')]),
    ];
  }),
  wishes: of(excel.CDMainPlot, ({ startPlotId, produceType }) => [
    G.getWishSpr(startPlotId, produceType === E_ActivateType.ClickCustomerProject),
  ]),
  'ways to goods': of(excel.CDGetWay, ({ icon, wayEnum }) => [
    icon ? `images/dynamic_icon/get_way/${icon}` : `images/common/icon/way_${wayEnum}`,
  ]),
  flags: of(excel.CDGuildFlag, ({ id, type }) =>
    type === E_GuildFlagType.Shape ? colours.map((colour) => G.getGuildFlagShape(id, colour)) : [G.getGuildFlagIcon(id)],
  ),
  'stand-ins': ['hero/1', 'battle_skill/1', 'player_skin/skin_text_1'].map((icon) =>
    GameMain.addDynamicSpriteResCallback(`images/dynamic_icon/${icon}`),
  ),
};

// Each entry of `icons` becomes a test of its own, named by its key, so a missing picture is
// reported under the group that asks for it and does not hide those of other groups.
test.each(Object.entries(icons))('%s', (_kind, paths) => {
  // A group without rows would pass the next check with nothing looked at, so an empty table has
  // to fail here.
  expect(paths.length).toBeGreaterThan(0);
  // Many rows share a picture, such as a background for a quality; the set names each missing one
  // once. A `.png` ending is cut off before the lookup. Comparing with `[]`, not counting, makes
  // the failure print the paths themselves.
  expect([...new Set(paths)].filter((path) => path && !files.has(path.replace(/\.png$/, '')))).toEqual([]);
});
