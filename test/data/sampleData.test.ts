import { expect, test, vi } from 'vitest';
import data from '../../assets/tables';
import {
  CDEveryDayGoods,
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
import { E_JumpType, E_ResId, E_RewardType, E_TaskType, E_VipPrivilegeType, E_WeaponType } from '../../src/shared/enums';
import { CEExcel } from '../../src/shared/excel_extend/CEExcel';
import { CEVipPrivilege } from '../../src/shared/excel_extend/vip';
import { faultsIn, rows } from '../../tools/tables/rows';
import { loadTables } from '../support/tables';

test('references and assumptions of the sample data hold', () => {
  expect(faultsIn(data)).toEqual([]);
});

test('every index is there and builds over the sample data without a complaint', () => {
  const complaints = vi.spyOn(console, 'error');
  loadTables();
  expect([complaints.mock.calls, CEExcel.failed]).toEqual([[], []]);
  expect(CEExcel.EXTEND_EXCEL.flatMap((index, i) => (index ? [] : [i + 1]))).toEqual([]);
});

test('a package brings what the pages show of it', () => {
  loadTables();
  const contentsOf = (goodsId: number): number[][] => {
    const { itemType = [], rewardItem = [], rewardNum = [] } = CDGiftBag.getData(CDShopGoods.getData(goodsId)?.rewardItem) ?? {};
    return rewardItem.map((id, i) => [itemType[i], id, rewardNum[i]]).sort();
  };
  for (const { goodsId, rewardType, rewardItem, rewardNum } of CDVipLevel.dataMap.getValues())
    if (goodsId) expect(contentsOf(goodsId)).toEqual(rewardItem.map((id, i) => [rewardType[i], id, rewardNum[i]]).sort());
  for (const { goodsId, vipCardId, price } of CDVipCard.dataMap.getValues()) {
    const atOnce = CEVipPrivilege.privilegeType.get(vipCardId)?.get(E_VipPrivilegeType.JustGetRes)?.getValues() ?? [];
    for (const { param } of atOnce) expect(contentsOf(goodsId)).toEqual([[E_RewardType.Res, ...param]]);
    if (goodsId) expect(CDShopGoods.getData(goodsId)?.buyPrice).toEqual([price]);
  }
  // Whoever buys a day's set at once gets no less than with all its parts.
  for (const { goodsId, fastGoodsId } of CDEveryDayGoods.dataMap.getValues()) {
    const parts = new Map<number, number>();
    for (const one of goodsId.filter((id) => CDShopGoods.getData(id)?.buyPrice[0]))
      for (const [, id, count] of contentsOf(one)) parts.set(id, (parts.get(id) ?? 0) + count);
    expect(new Map(contentsOf(fastGoodsId).map(([, id, count]) => [id, count]))).toEqual(parts);
  }
});

test('the quest before the one for a weapon pays for the iron of its levels', () => {
  loadTables();
  const quests = CDMainQuest.dataMap.getValues();
  const goal = quests.find(({ questType }) => questType === E_TaskType.WeaponMaxLevel) ?? expect.fail();
  const { rewardItem, rewardNum } = quests.find(({ nextQuestId }) => nextQuestId === goal.questId) ?? expect.fail();
  const paid = rewardNum[rewardItem.indexOf(E_ResId.MeteoricIron)];
  const levels = CDWeaponLevel.dataMap.getValues().filter(({ weaponId, level }) => weaponId === E_WeaponType.PoDao && level <= goal.target);
  const costs = levels.map(({ expendId, expendNum }) => expendNum[expendId.indexOf(E_ResId.MeteoricIron)]);
  expect(paid).toBeGreaterThanOrEqual(costs.reduce((sum, cost) => sum + cost, 0));
});

test('faulty data is refused with table, row and column', () => {
  const typo = { label: '热血', lable: '热血' };
  const faulty = [
    rows(CDItemType, [{ id: 1 }]),
    rows(CDItemType, [{ id: 1, type: 256 }]),
    rows(CDPlotQuest, [{ id: 1, skip: E_JumpType.DeviceUnlock, param: [130101] }]),
    rows(CDLableId, [{ id: 2, ...typo }], { needs: [1], check: ({ id }) => id > 1 && 'too high' }),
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
      },
    ),
  ];
  expect(faultsIn(faulty)).toEqual([
    'ItemType, row 1: the key stands twice',
    'ItemType, row 1, type: 256 is no u8',
    'PlotQuest, row 1, param: DeviceUnlock wants a row of Device, not 130101',
    'LableId, row 2, lable: there is no such column',
    'LableId, row 2, check: too high',
    'LableId: row 1 is missing, code names it',
    'HeroLevelup, row 3, needPlayerLevel: LableId has no row 4',
    'HeroLevelup, row 3, addAttr, addNum: lists of 2, 1 entries',
    'HeroLevelup, row 3, item: ItemType has no row 2',
    'HeroLevelup, level: 2 is missing or out of order',
  ]);
});
