/*
 * Registers samples that open the backpack windows in their various states, for looking at and for
 * use. Some first put items into the local player's data, since those windows read the held
 * amounts from there.
 */
import { CDItemType } from '../../data/excel';
import { MyServer } from '../../data/MyServer';
import { sample } from '../../samples';
import { E_ItemType, E_ResId, E_RewardType } from '../../shared/enums';
import { WndBackPack } from './WndBackPack';
import { WndGiftSelectBox } from './WndGiftSelectBox';
import { WndItemFreeSelect } from './WndItemFreeSelect';
import { WndItemRandomInfo } from './WndItemRandomInfo';
import { WndItemShowInfo } from './WndItemShowInfo';

/**
 * An empty array vanishes in flatMap, so filtering and taking the id happen in one pass.
 */
const packs = (type: E_ItemType): number[] => CDItemType.dataMap.getValues().flatMap((row) => (row.type === type ? row.id : []));
/**
 * Makes two functions, for the first and the last pack of choice, or 0 if there is none. As
 * functions they read the table only when a sample runs, not on import.
 */
const [choice, mixed] = [0, -1].map((at) => () => packs(E_ItemType.SelectGiftPackage).at(at) ?? 0);
const random = (): number => packs(E_ItemType.GiftPackage)[0];
const { Res } = E_RewardType;

sample('backpack/items', () => {
  const player = MyServer.sdPlayer;
  // Gives amounts from 1 to 7 that vary with the id: 10 % 7 is 3, so item 10 gets 4.
  for (const { id, canUse } of CDItemType.dataMap.getValues()) if (canUse) player.putRes(id, (id % 7) + 1);
  for (const id of [E_ResId.AdCoupon, E_ResId.BattleReborn, E_ResId.FeastHeroCoupon]) player.putRes(id, 12);
  WndBackPack.open();
});
sample('backpack/choice', () => WndItemShowInfo.open(mixed(), 1, Res));
sample('backpack/choice to use', () => WndItemShowInfo.open(choice(), 7, Res, true));
sample('backpack/random', () => WndItemRandomInfo.open(random(), 3, Res));
sample('backpack/random to use', () => WndItemRandomInfo.open(random(), 3, Res, true));
sample('backpack/item to use', () => WndItemShowInfo.open(E_ResId.EightHourCoins, 5, Res, true));
sample('backpack/free choice', () => {
  // Must come before the opening, because the window takes the held amount as its limit.
  MyServer.sdPlayer.putRes(choice(), 20);
  WndItemFreeSelect.open(choice());
});
sample('backpack/free choice to look at', () => WndItemFreeSelect.open(mixed(), true));
sample('backpack/gift', () => WndGiftSelectBox.open(1, () => {}));
