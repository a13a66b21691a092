/*
 * Pins the values derived from a player's record and the conversions between records. The first
 * tests move the clock around NOW to hit the exact ends of days, frames and renewals. The later
 * ones turn an opponent's compact record into a full player, and a player into the summary that
 * others see.
 */
import { beforeEach, expect, test } from 'vitest';
import type { HeroEquip, Player } from '../../../src/data/struct';
import {
  E_BattleType,
  E_BuyItemType,
  E_HeroConfigId,
  E_HeroEquipPart,
  E_PlayerPropertyId,
  E_TalentSkill,
  E_WeaponType,
} from '../../../src/shared/enums';
import { type PvpOpponent, SDPlayerProfile } from '../../../src/shared/server_data/SDPlayerProfile';
import { DAY, fixturePlayer, HOUR, MINUTE, NOW, setTime } from '../../support/player';

const attr = E_PlayerPropertyId;
let player: Player;
beforeEach(() => {
  player = fixturePlayer();
});

test('levels, talents, days and prices', () => {
  expect(SDPlayerProfile.getPlayerLevel(player)).toBe(15);
  expect([attr.Charm, attr.Iq].map((dimension) => SDPlayerProfile.calculatePlayerLevel(player, dimension))).toEqual([4, 2]);
  // A talent skill that the player does not have gives null instead of an empty list.
  expect([E_TalentSkill.SDBF, E_TalentSkill.BLSH].map((one) => SDPlayerProfile.getTalentSkillConfigParam(player, one))).toEqual([
    [10],
    null,
  ]);
  expect(SDPlayerProfile.getWeaponToppedAddAttrNum(player, E_WeaponType.PoDao, attr.CriticalHitValue)).toBe(5 * 20 + 2 * 40);
  // A weapon without toppings to count gives 0.
  expect(SDPlayerProfile.getWeaponToppedAddAttrNum(player, E_WeaponType.MoYinQin, attr.Attack)).toBe(0);
  // Midnight of UTC+8 is twelve hours away.
  expect(SDPlayerProfile.getCreateDays(player)).toBe(9);
  setTime(NOW + 12 * HOUR);
  expect(SDPlayerProfile.getCreateDays(player)).toBe(10);
  // The clock now lies before the start of the running session, so only the stored 15 seconds
  // count and nothing is subtracted. Half a minute after NOW it is 15 + 30 = 45.
  setTime(NOW - HOUR);
  expect(SDPlayerProfile.getTodayOnlineTime(player)).toBe(15);
  setTime(NOW + MINUTE / 2);
  expect(SDPlayerProfile.getTodayOnlineTime(player)).toBe(45);
  expect(SDPlayerProfile.modifyNamePrice(player)).toBe(200);
  // The first change of the name is free; the price applies once the counter is above 0.
  player.playerInfo.setNameCount = 0;
  expect(SDPlayerProfile.modifyNamePrice(player)).toBe(0);
});

test('a frame with an end gives way to the default when its time is over', () => {
  player.playerInfo.avatarFrame = 5; // for a day
  // Exactly a day ago, so NOW is the last valid instant: the end itself still counts, one
  // millisecond later the default frame 1 is used.
  player.settingsMgt.putAvatarFrameUnlock(5, NOW - DAY);
  const used = () => [SDPlayerProfile.isValidAvatarFrame(player, 5), SDPlayerProfile.getUseAvatarFrame(player)];
  expect(used()).toEqual([true, 5]);
  setTime(NOW + 1);
  expect(used()).toEqual([false, 1]);
  // A cosmetic that the server took back keeps its key with 0.
  player.settingsMgt.putPlayerSkinUnlock(2, 0);
  // Skin 1 is the default and valid without an unlock; skin 3 has no key at all, which counts like
  // the 0 of skin 2.
  expect([2, 3, 1].map((skin) => SDPlayerProfile.isValidPlayerSkin(player, skin))).toEqual([false, false, true]);
  expect([SDPlayerProfile.getUseTitle(player), SDPlayerProfile.getUsePlayerSkin(player)]).toEqual([2, 1]);
});

test('the server has something to renew after the day of the login, or when purchases are counted anew', () => {
  const midnight = NOW + 12 * HOUR;
  const { expendItemMgr } = player;
  // Sets the renewal time of one counter, asks, and puts 0 back so that this counter cannot make
  // the next call due. The type is used twice, for the group and for the counter within it.
  const renews = (type: E_BuyItemType, at: number) => {
    const counter = expendItemMgr.getExpendItemMap(type)?.getExpendItem(type);
    if (counter) counter.nextUpdateTime = at;
    const due = SDPlayerProfile.isNeedUpdate(player);
    if (counter) counter.nextUpdateTime = 0;
    return due;
  };
  expect(renews(E_BuyItemType.GoldClick, NOW + 1)).toBe(false);
  // Due from the very millisecond on. The next two types do not ask for a renewal even when their
  // time has come.
  expect(renews(E_BuyItemType.GoldClick, NOW)).toBe(true);
  expect(renews(E_BuyItemType.Resurrection, NOW)).toBe(false);
  expect(renews(E_BuyItemType.EnergyChallengeSkillRefresh, NOW)).toBe(false);
  // With the counters gone only the change of day is left to decide. Midnight itself still belongs
  // to the old day, unlike the counters, which are due at their exact time.
  expendItemMgr.clearExpendItemMapMap(true);
  expect([midnight, midnight + 1].map((now) => SDPlayerProfile.isNeedUpdate(player, now))).toEqual([false, true]);
});

const rank = { level: 30, startLevel: 7, subStartLevel: 2 };
/**
 * Ids and values lie in parallel lists. The null in the line-up is an empty place, DaJi comes
 * without equipment lists, and two talents stand against a single level.
 */
const OPPONENT: PvpOpponent = {
  playerId: 'p9',
  info: { playerId: 'p9', nickName: '隔壁馆长', avatar: 3 },
  playerSkin: 2,
  attrIdArr: [attr.Attack, attr.CriticalChance],
  attrValueArr: [900, 0.25],
  lineup: [
    { heroId: E_HeroConfigId.LvBu, ...rank, equipPartArr: [E_HeroEquipPart.Coat], equipArr: [{ id: 7, configId: 313, level: 5 }] },
    null,
    { heroId: E_HeroConfigId.DaJi, ...rank },
  ],
  weapon: { weaponId: E_WeaponType.PaoPaoQiang, ...rank },
  talentIdArr: [attr.Attack, attr.Health],
  talentLevelArr: [3],
  talentSkillIdArr: [E_TalentSkill.BLSH],
  talentSkillLevelArr: [3],
};

test('an opponent becomes a player of his own', () => {
  const made = SDPlayerProfile.pvpPlayerToPlayer(OPPONENT);
  const { heroMgr, weaponMgr, talentMgr } = made;
  expect([made.playerId, made.playerBaseConfigId, made.playerInfo.nickname, made.playerInfo.headIcon]).toEqual(['p9', 1111, '隔壁馆长', 3]);
  expect([SDPlayerProfile.getUsePlayerSkin(made), made.getProperty(attr.CriticalChance)]).toEqual([2, 0.25]);
  // The empty place becomes -1 and is not closed up, so DaJi keeps the third position.
  expect(heroMgr.getHeroTeam(heroMgr.onBattleTeam)?.getHeroValues()).toEqual([E_HeroConfigId.LvBu, -1, E_HeroConfigId.DaJi]);
  // The hero stores only the id of the piece; the piece itself lies with the equipment manager and
  // has to be fetched there.
  const coat = heroMgr.heroEquipMgr.getHeroEquip(heroMgr.getHero(E_HeroConfigId.LvBu)?.getEquip(E_HeroEquipPart.Coat) ?? 0);
  expect((coat as HeroEquip).configId).toBe(313);
  // The stars of the record become the toppings of the weapon: startLevel 7 is topped,
  // subStartLevel 2 is subTopped.
  expect(weaponMgr.getWeapon(weaponMgr.useWeaponId)).toMatchObject({ id: E_WeaponType.PaoPaoQiang, topped: 7, subTopped: 2 });
  // The talent lists of unequal length leave no talents at all, not even the first; the skill
  // lists match and are taken over.
  expect([talentMgr.talent.size(), talentMgr.getTalentSkill(E_TalentSkill.BLSH)]).toEqual([0, 3]);

  // The default skin needs no unlock and gets none, and an empty line-up creates no team instead
  // of an empty one.
  const plain = SDPlayerProfile.pvpPlayerToPlayer({ ...OPPONENT, playerSkin: 1, lineup: [] });
  expect([plain.settingsMgt.playerSkinUnlock.size(), plain.heroMgr.heroTeam.size()]).toEqual([0, 0]);
});

test('a summary shows the heroes of a mode and the income', () => {
  const summary = SDPlayerProfile.playerDataToPlayerInfo(player);
  expect(summary).toMatchObject({
    playerId: 'player-1',
    nickname: '馆长',
    avatarFrame: 2,
    title: 2,
    playerSkin: 2,
    mansionSkin: 1,
    level: 15,
  });
  expect(summary.heroArr[0]).toEqual({ heroId: E_HeroConfigId.SunWuKong, level: 20, startLevel: 6, subStartLevel: 2 });
  expect(summary.attrArr.map(({ type, value }) => [type, value])).toEqual([
    [1001, 150],
    [1002, 20],
    [1003, 4],
    [106, 900],
    [110, 800],
  ]);
  // A player in serialized form is accepted as well and must give the same summary.
  expect(SDPlayerProfile.playerDataToPlayerInfo(player.stringify(true))).toEqual(summary);

  // Each mode keeps its line-up in a place of its own. The -1 must not show up as a hero, and a
  // hero at place 2 alone must give a list of one, without gaps.
  player.pvpMgr.putPvpChickenHero(0, -1);
  player.pvpMgr.putPvpBattleKingHero(2, E_HeroConfigId.ChangE);
  player.battleMgr.monsterInvade.putHero(1, E_HeroConfigId.PanGu);
  const heroes = (type: E_BattleType) => SDPlayerProfile.playerDataToPlayerInfo(player, type).heroArr.map(({ heroId }) => heroId);
  const { Chapter, TimeExtreme, BattleKing, Invasion } = E_BattleType;
  expect([Chapter, TimeExtreme, BattleKing, Invasion].map(heroes)).toEqual([
    [E_HeroConfigId.SunWuKong, E_HeroConfigId.CaoCao, E_HeroConfigId.YaDianNa],
    [],
    [E_HeroConfigId.ChangE],
    [E_HeroConfigId.PanGu],
  ]);
});
