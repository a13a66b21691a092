/*
 * Checks the sample tables in two ways. Some tests load them and follow rows from table to table,
 * comparing what quests, packages and battle skills promise with what other tables give. The rest
 * hand rows straight to faultsIn, which returns one text per fault and an empty list for good
 * data. Faulty input is made from copies of the sample or from rows written on the spot, so the
 * shared data stays unchanged.
 */
import { expect, test, vi } from 'vitest';
import data from '../../assets/tables';
import { smallLevel } from '../../assets/tables/chapter';
import { goods } from '../../assets/tables/goods';
import {
  CDChapterAuto,
  CDChapterBoss,
  CDConstant,
  CDDrawBasic,
  CDEveryDayGoods,
  CDGeneralCount,
  CDGiftBag,
  CDHeroLevelup,
  CDItemType,
  CDLableId,
  CDMainQuest,
  CDPlotQuest,
  CDShopGoods,
  CDVipCard,
  CDVipLevel,
  CDWeaponLevel,
} from '../../src/data/excel';
import {
  E_BIZCustomerType,
  E_CardPoolType,
  E_ConstantParam,
  E_HeroConfigId,
  E_JumpType,
  E_PlayerPropertyId,
  E_ResId,
  E_RewardType,
  E_TaskCountType,
  E_TaskType,
  E_VipPrivilegeType,
  E_WeaponType,
} from '../../src/shared/enums';
import { CEBattleSkill, CEBattleSkillUnlock } from '../../src/shared/excel_extend/battle';
import { CEExcel } from '../../src/shared/excel_extend/CEExcel';
import { CEVipPrivilege } from '../../src/shared/excel_extend/vip';
import { faultsIn, rows } from '../../tools/tables/rows';
import { loadTables } from '../support/tables';

test('references and assumptions of the sample data hold', () => {
  expect(faultsIn(data)).toEqual([]);
});

test('every index is there and builds over the sample data without a complaint', () => {
  // The spy has to be in place before the tables load; it records the calls and still lets them
  // through to the console.
  const complaints = vi.spyOn(console, 'error');
  loadTables();
  expect([complaints.mock.calls, CEExcel.failed]).toEqual([[], []]);
  // An undefined entry comes out as its position counted from 1, so a failure shows which index is
  // missing.
  expect(CEExcel.EXTEND_EXCEL.flatMap((index, i) => (index ? [] : [i + 1]))).toEqual([]);
});

test('a package brings what the pages show of it', () => {
  loadTables();
  // Goes from the goods to the gift bag named by its reward and joins the three parallel lists
  // into rows of type, id and count. Sorting makes the order in the tables irrelevant, provided
  // that the other side is sorted in the same way.
  const contentsOf = (goodsId: number): number[][] => {
    const { itemType = [], rewardItem = [], rewardNum = [] } = CDGiftBag.getData(CDShopGoods.getData(goodsId)?.rewardItem) ?? {};
    return rewardItem.map((id, i) => [itemType[i], id, rewardNum[i]]).sort();
  };
  // Levels without a package have no goodsId and are passed over.
  for (const { goodsId, rewardType, rewardItem, rewardNum } of CDVipLevel.dataMap.getValues())
    if (goodsId) expect(contentsOf(goodsId)).toEqual(rewardItem.map((id, i) => [rewardType[i], id, rewardNum[i]]).sort());
  for (const { goodsId, vipCardId, price } of CDVipCard.dataMap.getValues()) {
    const atOnce = CEVipPrivilege.privilegeType.get(vipCardId)?.get(E_VipPrivilegeType.JustGetRes)?.getValues() ?? [];
    // The param of such a privilege holds id and count, so with the type in front it must be the
    // whole content of the package, with nothing besides.
    for (const { param } of atOnce) expect(contentsOf(goodsId)).toEqual([[E_RewardType.Res, ...param]]);
    if (goodsId) expect(CDShopGoods.getData(goodsId)?.buyPrice).toEqual([price]);
  }
  // Whoever buys a day's set at once gets no less than with all its parts.
  for (const { goodsId, fastGoodsId } of CDEveryDayGoods.dataMap.getValues()) {
    const parts = new Map<number, number>();
    // Free parts, whose first price is 0, do not count towards the set.
    for (const one of goodsId.filter((id) => CDShopGoods.getData(id)?.buyPrice[0]))
      for (const [, id, count] of contentsOf(one)) parts.set(id, (parts.get(id) ?? 0) + count);
    // Amounts are compared by id alone and must be equal. An id may stand only once in the set,
    // since a Map keeps the last of several entries.
    expect(new Map(contentsOf(fastGoodsId).map(([, id, count]) => [id, count]))).toEqual(parts);
  }
});

test('the quest before the one for a weapon pays for the iron of its levels', () => {
  loadTables();
  const quests = CDMainQuest.dataMap.getValues();
  // Failing here gives a clear message when the quest is gone, and it also tells the compiler that
  // goal is present below.
  const goal = quests.find(({ questType }) => questType === E_TaskType.WeaponMaxLevel) ?? expect.fail();
  // Quests point forward, so the one before is found by searching for whoever names the goal as
  // its next.
  const { rewardItem, rewardNum } = quests.find(({ nextQuestId }) => nextQuestId === goal.questId) ?? expect.fail();
  // The two reward lists run in parallel. Without iron among the rewards the index is -1, paid is
  // undefined, and the comparison at the end fails.
  const paid = rewardNum[rewardItem.indexOf(E_ResId.MeteoricIron)];
  const levels = CDWeaponLevel.dataMap.getValues().filter(({ weaponId, level }) => weaponId === E_WeaponType.PoDao && level <= goal.target);
  // One cost per level up to and including the target; a level without iron would turn the sum
  // into NaN and fail the test as well.
  const costs = levels.map(({ expendId, expendNum }) => expendNum[expendId.indexOf(E_ResId.MeteoricIron)]);
  expect(paid).toBeGreaterThanOrEqual(costs.reduce((sum, cost) => sum + cost, 0));
});

test('the main line asks for no ten draws at once: whoever has drawn one by one could wait for days', () => {
  loadTables();
  const atOnce = [E_TaskType.TenDrawCardCount, E_TaskType.DrawWeaponByTen];
  // Comparing the rows with an empty list, and not just their number, shows the offending quests
  // when it fails.
  expect(CDMainQuest.dataMap.getValues().filter(({ questType }) => atOnce.includes(questType))).toEqual([]);
});

test('whoever is offered new battle skills has read of them when he beat the boss before, on a page with places for eleven', () => {
  loadTables();
  // Skill families tied to a weapon are left out, because this test is about the ones unlocked by
  // stages.
  const all = CEBattleSkill.battleSkills.getKeys().filter((family) => !CEBattleSkill.weaponSkill.get(family));
  const openAt = ({ id }: CDChapterAuto): number[] => {
    // No list for a stage means that nothing is locked there, so all families count as open.
    const open = CEBattleSkillUnlock.getCanSelSkillIdList(id);
    return all.filter((family) => !open || open.get(family));
  };
  const stages = CDChapterAuto.dataMap.getValues();
  // Since slice drops the first stage, index i in stages is the one right before the stage at
  // hand.
  const steps = stages.slice(1).map((stage, i) => {
    const before = stages[i];
    // Only a stage of boss type 2 announces skills. After any other kind the list is empty, so
    // nothing new may open there either.
    const told = before.gotoBossType === 2 ? (CEBattleSkillUnlock.unlockMapUI.get(before.id)?.unlockSkill ?? []) : [];
    return { told: told.map(CEBattleSkill.getBelongId), joined: openAt(stage).filter((family) => !openAt(before).includes(family)) };
  });
  // Order matters in this comparison: the announced skills must stand in the same order as the
  // families in the table.
  expect(steps.map(({ told }) => told)).toEqual(steps.map(({ joined }) => joined));
  expect(Math.max(...steps.map(({ told }) => told.length))).toBeLessThanOrEqual(11);
  expect(openAt(stages[stages.length - 1])).toEqual(all);
});

test('faulty data is refused with table, row and column', () => {
  // Properties that come in through a spread escape the compiler's check for unknown columns, so
  // the misspelt one reaches faultsIn.
  const typo = { label: '热血', lable: '热血' };
  // Rows of one table may come in several parts and are judged together: the two ItemType rows are
  // each fine as to their key, but both have id 1. References cross the parts too, so item 1 of
  // the first hero level is found and item 2 of the other is not.
  const faulty = [
    rows(CDItemType, [{ id: 1 }]),
    rows(CDItemType, [{ id: 1, type: 256 }]),
    rows(CDPlotQuest, [{ id: 1, questType: E_TaskType.PVPCount, skip: E_JumpType.DeviceUnlock, param: [130101] }]),
    rows(CDLableId, [{ id: 2, ...typo }], { needs: [1], known: { 1: 'hot' }, check: ({ id }) => id > 1 && 'too high' }),
    rows(
      CDHeroLevelup,
      [
        { level: 1, item: [1], itemNum: [5] },
        { level: 3, item: [2], itemNum: [5], addAttr: [1, 2], addNum: [1], needPlayerLevel: 4 },
      ],
      {
        gapless: ['level'],
        rewards: [[null, 'item', 'itemNum']],
        parallel: [['addAttr', 'addNum']],
        refers: { needPlayerLevel: CDLableId },
        places: { addAttr: 2 },
      },
    ),
  ];
  // The list is exact, so a fault reported twice or one too many fails as well. The third
  // HeroLevelup row breaks four rules by itself, and its jump from level 1 to 3 gives the last
  // message.
  expect(faultsIn(faulty)).toEqual([
    'ItemType, row 1: the key stands twice',
    'ItemType, row 1, type: 256 is no whole number from 0 to 255',
    'PlotQuest, row 1, param: DeviceUnlock wants a row of Device, not 130101',
    'LableId, row 2 (热血), lable: there is no such column',
    'LableId, row 2 (热血), check: too high',
    'LableId: row 1 is missing, code names it',
    'LableId: row 2 is nothing that code knows',
    'HeroLevelup, row 1, addAttr: 0 entries, the window shows 1 to 2',
    'HeroLevelup, row 3, needPlayerLevel: LableId has no row 4',
    'HeroLevelup, row 3, addAttr, addNum: lists of 2, 1 entries',
    'HeroLevelup, row 3, item: ItemType has no row 2',
    'HeroLevelup, level: 2 is missing or out of order',
  ]);
  // A stage that does not exist is refused at once by an exception, before there are rows to
  // check.
  expect(() => smallLevel(1, 7)).toThrow('there is no stage 1-7');
});

test('what nobody could finish is refused', () => {
  const T = E_TaskType;
  // Each entry is a quest type, its target and then the parameters. The target lies above what the
  // data can reach, or the parameter is wrong. A parameter can lower the ceiling: UnlockBuilding
  // comes to 10 without one, but only to 1 when it names building 4.
  const quests: [type: number, target: number, ...param: number[]][] = [
    [T.UnlockBuilding, 11],
    [T.UnlockBuilding, 2, 4],
    [T.UnlockBuilding, 1, 44],
    [T.HeroMaxLevel, 201],
    [T.PassBossLevel, 1],
    [T.FindSpecialCustomer, 2, 1005],
    [T.FindSpecialCustomer, 2, 1005, 1],
    [T.PhotoDevice, 1, 1, 999],
    [9999, 1],
    [T.Property, 99_999, E_PlayerPropertyId.Popularity],
    [T.Dimension, 31, E_PlayerPropertyId.Charm],
    [T.OnBattleTeamHeroCount, 10],
    [T.HeroChat, 1, E_HeroConfigId.ZhuGeLiang],
    [T.CustomerChat, 1, E_BIZCustomerType.Wudalang],
    [T.CustomerChat, 99],
    [T.PVPCount, 1, 5],
    [T.Venue2GameCount, 1, 3],
    [T.VenueGameLevel, 999, 2],
    [T.VenueAccreditHero, 4, 1],
    [T.EquipmentWeapon, 2],
    [T.UnlockDevice, 99, 210101, 1],
    [T.HeroLevelCountByHeroCount, 1, 201],
    [T.TypeXDimension, 6, 1],
  ];
  // Each predicate picks the rows to be taken out, here ones that other tables, code or a check
  // rely on.
  const missing: [table: object, isGone: (row: Readonly<Record<string, unknown>>) => boolean][] = [
    [CDChapterBoss, ({ chapterId, bossLevel }) => chapterId === 2 && bossLevel === 3],
    [CDGeneralCount, ({ id }) => id === E_ResId.Dice],
    [CDDrawBasic, ({ type }) => type === E_CardPoolType.NormalWeapon],
  ];
  const rest = data.map((one) => {
    // Tables that are not listed get the default, which drops nothing.
    const [, isGone = () => false] = missing.find(([table]) => table === one.table) ?? [];
    return { ...one, rows: one.rows.filter((row) => !isGone(row)) };
  });
  // Quest ids count up from 900001 in the order of the list above, so the message for row 900004
  // belongs to its fourth entry, HeroMaxLevel with 201.
  const faulty = [
    ...rest,
    rows(
      CDMainQuest,
      quests.map(([questType, target, ...param], i) => ({
        questId: 900_001 + i,
        countType: E_TaskCountType.History,
        questType,
        target,
        param,
      })),
    ),
    ...goods(1, [{ id: 900_001, name: '', price: [7777, 1] }]),
  ];
  // Two ceilings depend on the sample data and are matched by pattern: any four digits for
  // Property, and for CustomerChat a number of one or two digits that is not 0, which shows that
  // without a parameter the quest can be done.
  expect(faultsIn(faulty)).toEqual([
    'ChapterAuto, row 20301, chapterId, level: nothing in ChapterBoss belongs to it',
    'DrawBasic, row 101, check: heroes and weapons have a pool each that is always open',
    'GeneralCount: row 1103 is missing, code names it',
    'MainQuest, row 900001, questType: UnlockBuilding comes to 10 at most, not to 11',
    'MainQuest, row 900002, questType: UnlockBuilding comes to 1 at most, not to 2',
    'MainQuest, row 900003, questType: UnlockBuilding wants a row of BlockBuilding, not 44',
    'MainQuest, row 900004, questType: HeroMaxLevel comes to 200 at most, not to 201',
    'MainQuest, row 900005, questType: PassBossLevel wants a parameter',
    'MainQuest, row 900006, questType: FindSpecialCustomer comes to 1 at most, not to 2',
    'MainQuest, row 900007, questType: FindSpecialCustomer wants a row of Customer, not 1',
    'MainQuest, row 900008, questType: PhotoDevice wants a row of DeviceType, not 999',
    'MainQuest, row 900009, questType: there is no quest of type 9999',
    expect.stringMatching(/^MainQuest, row 900010, questType: Property comes to \d{4} at most, not to 99999$/),
    'MainQuest, row 900011, questType: Dimension comes to 30 at most, not to 31',
    'MainQuest, row 900012, questType: OnBattleTeamHeroCount comes to 9 at most, not to 10',
    'MainQuest, row 900013, questType: HeroChat comes to 0 at most, not to 1',
    'MainQuest, row 900014, questType: CustomerChat comes to 0 at most, not to 1',
    expect.stringMatching(/^MainQuest, row 900015, questType: CustomerChat comes to [1-9]\d? at most, not to 99$/),
    'MainQuest, row 900016, questType: PVPCount wants no parameter, not 5',
    'MainQuest, row 900017, questType: Venue2GameCount wants 2, not 3',
    'MainQuest, row 900018, questType: VenueGameLevel comes to 30 at most, not to 999',
    'MainQuest, row 900019, questType: VenueAccreditHero comes to 3 at most, not to 4',
    'MainQuest, row 900020, questType: EquipmentWeapon comes to 1 at most, not to 2',
    'MainQuest, row 900021, questType: UnlockDevice comes to 10 at most, not to 99',
    'MainQuest, row 900022, questType: HeroLevelCountByHeroCount comes to 0 at most, not to 1',
    'MainQuest, row 900023, questType: TypeXDimension comes to 5 at most, not to 6',
    'ShopGoods, row 900001, currencyType: ItemType has no row 7777',
  ]);
});

test('what works is accepted: new names for nothing, and quests with a parameter that they have no use for, and without one', () => {
  const { ModifyNameDiamond } = E_ConstantParam;
  // Rows are copied with the new param, so the imported data keeps its price for later tests.
  const free = data.map((one) => ({
    ...one,
    rows: one.rows.map((row) => (one.table === CDConstant && row.id === ModifyNameDiamond ? { ...row, param: 0 } : row)),
  }));
  const { TalentSkillCount, CustomerChat, HeroChat } = E_TaskType;
  // The first quest carries a parameter that its type ignores, the other two leave out one that
  // their types would accept. HeroChat is thus reachable for heroes in general, although the test
  // above refuses it for one particular hero.
  const quests = [
    { questType: TalentSkillCount, target: 5, param: [0] },
    { questType: CustomerChat, target: 2 },
    { questType: HeroChat, target: 1 },
  ].map((one, i) => ({ questId: 900_001 + i, countType: E_TaskCountType.History, ...one }));
  expect(faultsIn([...free, rows(CDMainQuest, quests)])).toEqual([]);
});
