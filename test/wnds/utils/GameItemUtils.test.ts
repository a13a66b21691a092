/*
 * Checks how a reward cell, a hero card and a price box are filled, and what a tap on a cell
 * opens. One cell is made anew for each test and kept in a module variable that the small helpers
 * read; a test may put another node there and go on using them. Everything runs in one headless
 * game, where pictures and prefabs arrive only as game time runs, so the tests let time pass
 * before reading sprites. Some results are kept on GameItemUtils itself, such as the last item
 * name, and outlive a single call.
 */
import { beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { Button } from '../../../src/api/nodes/button/Button';
import { NodeUtils } from '../../../src/api/nodes/utils/NodeUtils';
import { WndMgr } from '../../../src/api/nodes/wnd/WndMgr';
import { CDItemType } from '../../../src/data/excel';
import { MyServer } from '../../../src/data/MyServer';
import { assets, Prefab, SceneNode, Sprite, TextLabel } from '../../../src/engine';
import { startHeadless } from '../../../src/engine/testing';
import '../../../src/game/GameInterface';
import { samplePlayer } from '../../../src/samples/player';
import {
  E_BIZStreetBuilding,
  E_GoodsBuyMethod,
  E_HeroConfigId,
  E_ItemType,
  E_ResId,
  E_RewardType,
  E_WeaponType,
} from '../../../src/shared/enums';
import { GameItemUtils } from '../../../src/wnds/utils/GameItemUtils';
import { GameParamUtils } from '../../../src/wnds/utils/GameParamUtils';
import { pages } from '../../../src/wnds/utils/pages';
import { loadTables } from '../../support/tables';

const { Res, Hero, Weapon, AvatarFrame, MansionSkin, HeroEquipment } = E_RewardType;
const t = await startHeadless({ scene: 'game' });
let cell: SceneNode;

// Tables come first, then the shared data. The reward item is not there as soon as initData
// returns, so the tests wait for it before any cell is made.
beforeAll(async () => {
  loadTables();
  t.step();
  GameParamUtils.initData();
  await t.until(() => GameParamUtils.rewardItem);
});

// Empties the layer first, so that a node left by an earlier test cannot lie over the new cell and
// take its taps. The player is new as well, which keeps stars and resources the same for each
// test.
beforeEach(() => {
  MyServer.sdPlayer = samplePlayer(t.clock.now);
  WndMgr.baseLayer.clearChildren();
  cell = GameItemUtils.setRewardItemDef();
  WndMgr.baseLayer.addChild(cell, 100_000);
});

const at = (name: string): SceneNode => NodeUtils.need(cell, name);
const text = (name: string): string => NodeUtils.need(cell, name, TextLabel).text;
/**
 * Gives the path without its common folder, or undefined if the node has no sprite or no picture
 * yet.
 */
const picture = (node: SceneNode): string | undefined => node.get(Sprite)?.frame?.path.replace('images/dynamic_icon/', '');
/**
 * A cell holds a part for each kind of reward; a filled one should show exactly one.
 */
const parts = (): string[] => cell.children.filter((part) => part.active).map((part) => part.name);

test('one cell shows one reward after the other, each in its own way', async () => {
  const star = MyServer.sdPlayer.weaponMgr.getWeapon(E_WeaponType.PoDao)?.topped;
  // The count is optional: left out, the number is not checked, while an empty string demands an
  // empty label. A false as sixth argument takes the stars the player really has, and a number
  // after it overrides them, as 8 does for the frame. Coins are shortened, 12345 to 12.34K, while
  // avatar frames show the full number and a mansion skin reads 1 even when 3 are given.
  const cases: [fill: () => void, part: string, frame: string, name: string, count?: string][] = [
    [() => GameItemUtils.showAllForRewardType(cell, 101, 3, MansionSkin), 'mansion_skin', 'item_quality/4', '端午龙舟', '1'],
    [() => GameItemUtils.showAllForRewardType(cell, E_HeroConfigId.SunWuKong, 1, Hero), 'hero_item', 'hero_bg/5', '孙悟空'],
    [() => GameItemUtils.showAllForRewardType(cell, E_HeroConfigId.SunWuKong, 1, Hero, false, false), 'hero_item', 'hero_bg/6', '孙悟空'],
    [() => GameItemUtils.showAllForRewardType(cell, E_HeroConfigId.SunWuKong, 1, Hero, false, true, 8), 'hero_item', 'hero_bg/8', '孙悟空'],
    [() => GameItemUtils.showAllForRewardType(cell, E_WeaponType.PoDao, 1, Weapon), 'weapon_item', 'weapon_quality/1', '朴刀'],
    [
      () => GameItemUtils.showAllForRewardType(cell, E_WeaponType.PoDao, 1, Weapon, false, false),
      ...(['weapon_item', `weapon_quality/${star}`, '朴刀'] as const),
    ],
    [() => GameItemUtils.showAllForRewardType(cell, 2, 12345, AvatarFrame), 'frame_item', 'item_quality/6', '新星头像框', '12345'],
    [() => GameItemUtils.showAllForRewardType(cell, 1, 1, HeroEquipment), 'hero_equip_item', 'equipment_quality/3', '铁血武器'],
    [() => GameItemUtils.showAllForRewardType(cell, E_ResId.Coin, 12345, Res), 'reward_item', 'item_quality/2', '金币', '12.34K'],
    [() => GameItemUtils.showAllForRewardType(cell, E_ResId.Coin, null, Res), 'reward_item', 'item_quality/2', '金币', ''],
    // Ten minutes of 150 coins, twice.
    [() => GameItemUtils.showAllForRewardType(cell, E_ResId.CoinMin10, 2, Res), 'reward_item', 'item_quality/2', '金币中袋', '3000'],
  ];
  // All cases go through the same cell without clearing it, so each one also proves that the part
  // shown before is hidden again.
  for (const [fill, part, frame, name, count] of cases) {
    fill();
    await t.run(50);
    const shown = at(part);
    // Some parts carry the quality picture on a child and others on themselves.
    const quality = NodeUtils.getChildByName(shown, 'quality_bg') ?? shown;
    expect([parts(), GameItemUtils.showAllForRewardTypeItemName, picture(quality)]).toEqual([[part], name, frame]);
    if (count !== undefined) expect(NodeUtils.need(shown, 'item_num', TextLabel).text).toBe(count);
  }
  const error = vi.spyOn(console, 'error').mockImplementation(() => {});
  // This kind of reward has no part. The cell must then be empty instead of keeping the last
  // reward, and the kind is reported as an error.
  GameItemUtils.showAllForRewardType(cell, 1, 1, E_RewardType.Gift);
  expect([parts(), error.mock.calls]).toEqual([[], [['未找到对应类型：5']]]);
  error.mockRestore();
});

test('quality can be left out once; presents for customers are drawn smaller', () => {
  // The flag lasts for one fill and is reset by it, so it has to be set right before the call it
  // is meant for.
  GameItemUtils.showRewardTypeItemHideQuality = true;
  GameItemUtils.showAllForRewardType(cell, E_HeroConfigId.CaoCao, 1, Hero);
  expect([at('hero_item').get(Sprite)?.enabled, GameItemUtils.showRewardTypeItemHideQuality]).toEqual([false, false]);
  // The ids lie on either side of 60000: the one above is drawn at 0.8, the one below at full
  // size. The quality background is active again here, since the flag has been used up.
  const scales = [60_001, 59_999].map((id) => {
    GameItemUtils.showAllForRewardType(cell, id, 1, Res);
    return at('reward_item/icon').scale;
  });
  expect([scales, at('reward_item/quality_bg').active]).toEqual([[0.8, 1], true]);
});

test('a cell that is filled again opens what it shows now; clicks of screens stay', async () => {
  // A spy without a replacement: the prefabs are really created, and the calls can be counted.
  const opened = vi.spyOn(NodeUtils, 'instantiate');
  // Counts how many info windows a single tap opens. The record is cleared first, so creations
  // from earlier taps or fills do not count.
  const infos = async (): Promise<number> => {
    opened.mockClear();
    t.tap(at('reward_item'));
    await t.run(50);
    const count = opened.mock.calls.filter(([source]) => source instanceof Prefab && source.path.endsWith('item_info')).length;
    t.touch('start', 1, 1);
    t.touch('end', 1, 1);
    await t.run(50);
    return count;
  };
  const clicked = vi.fn();
  // Filling three times must not pile up listeners, or one tap would open three windows.
  for (let i = 0; i < 3; i++) GameItemUtils.showAllForRewardType(cell, E_ResId.Coin, 1, Res);
  Button.addDefaultListener(at('reward_item'), clicked);
  t.step();
  // The array is evaluated from left to right, so the clicks are read after the tap inside infos
  // has happened. The infos are counted per tap, the clicks in total.
  expect([await infos(), clicked.mock.calls.length]).toEqual([1, 1]);
  // With true as fifth argument the cell no longer opens its info, yet the listener added by the
  // screen must survive the new fill, so its total rises to 2.
  GameItemUtils.showAllForRewardType(cell, E_ResId.Coin, 1, Res, true);
  expect([await infos(), clicked.mock.calls.length]).toEqual([0, 2]);
  opened.mockRestore();
});

test('a pack whose number the screen writes itself still tells of as many as there are', () => {
  // Takes whichever gift pack the table lists first and fails outright if there is none.
  const pack = CDItemType.dataMap.getValues().find(({ type }) => type === E_ItemType.GiftPackage) ?? expect.fail();
  const open = vi.spyOn(pages.randomPack, 'open').mockImplementation(() => {});
  // The label stays empty, but the tap must still hand over the 3, so the number cannot be read
  // back from the label.
  GameItemUtils.showWithoutNumber(cell, pack.id, 3, Res);
  t.tap(at('reward_item'));
  expect([text('reward_item/item_num'), open.mock.calls]).toEqual(['', [[pack.id, 3, Res]]]);
  open.mockRestore();
});

test('stars begin anew beyond the slots; a card for a shop tells what the shop asks for', async () => {
  // Loading finishes only while game time runs, so the run is started inside the promise and not
  // awaited there.
  const prefab = await new Promise<Prefab>((done) => {
    assets.load('prefabs/ui/com/hero_card', 'prefab', (_error, asset) => done(asset as Prefab));
    t.run(50);
  });
  // From here on the helpers look into the hero card instead of the reward cell.
  cell = prefab.create();
  const row = at('star_layout');
  const stars = (star: number, steps = 0): [shown: number, tier: string | undefined, added: boolean] => {
    GameItemUtils.updateStarLayout(row, 0, at('sub_star'), star, steps);
    t.step();
    return [row.children.filter((slot) => slot.active).length, picture(row.children[0]), at('sub_star').active];
  };
  // This first call is there to get the red picture loaded; the later ones are read after a single
  // step.
  stars(7);
  await t.run(50);
  // Seven stars show as 2 red ones, since the slots begin again after five, and 5 still fills them
  // all in gold. With 0 no slot is shown. The extra mark depends only on the steps passed in.
  expect([stars(7, 2), stars(5), stars(0)]).toEqual([
    [2, 'hero_star/red', true],
    [5, 'hero_star/gold', false],
    [0, 'hero_star/gold', false],
  ]);

  GameItemUtils.showHero(cell, E_HeroConfigId.CaoCao, E_BIZStreetBuilding.Barbecue);
  await t.run(50);
  const values = GameItemUtils.calculateHeroWorkAttr(MyServer.sdPlayer, E_HeroConfigId.CaoCao);
  // The barbecue shop puts the value at index 4 in the first box and the one at index 3 in the
  // second, so value and icon must be switched together. The star row is hidden on such a card.
  const [first, second] = [1, 2].map((i) => [text(`attr_own_box${i}/text_attr`), picture(at(`attr_own_box${i}/icon_attr`))]);
  expect([text('level'), row.active, first, second]).toEqual([
    'Lv.15',
    false,
    [`${values[4]}`, 'job_attr/105_icon'],
    [`${values[3]}`, 'job_attr/104_icon'],
  ]);
});

test('prices: free, with the former price, with a discount, in a resource', () => {
  const box = new SceneNode();
  for (const name of ['price', 'original_price', 'tag_off', 'icon']) {
    const part = new SceneNode(name);
    part.add(TextLabel);
    box.addChild(part);
  }
  const discount = new SceneNode('discount');
  discount.add(TextLabel);
  box.child('tag_off')?.addChild(discount);
  // Builds just the fields that the price functions read; price and currency are arrays, as these
  // functions expect.
  const goods = (price: number, originalPrice: number, showRebate: number, currency: number = E_GoodsBuyMethod.Cash) => ({
    buyPrice: [price],
    originalPrice,
    showRebate,
    currencyType: [currency],
  });
  // Lists the visible parts from first to last, by their text or, if they have none, by name. The
  // tag is read through its discount child, because that is where its text is.
  const shown = (): string[] =>
    box.children.filter((part) => part.active).map((part) => (part.child('discount') ?? part).get(TextLabel)?.text || part.name);

  // A price of 0 reads as free, and the former price is hidden although one is given.
  GameItemUtils.showPriceDiscount(box, goods(0, 30, 0));
  expect(shown()).toEqual(['免 费', 'icon']);
  // A rebate of 85 means 85 percent of the price is paid, written as 8.5.
  GameItemUtils.showPriceDiscount(box, goods(6, 30, 85));
  expect(shown()).toEqual(['￥6', '￥30', '8.5折', 'icon']);
  // This variant writes 0 as a price and keeps the former one visible. The box is reused, and the
  // 8.5 is still the text of the call before, as a rebate of 0 does not change the tag here.
  GameItemUtils.showPriceOnTop(box, goods(0, 30, 0));
  expect(shown()).toEqual(['￥0', '￥30', '8.5折']);
  // A price in a resource has no currency sign and brings back the icon that a cash price had
  // hidden.
  GameItemUtils.showPriceOnTop(box, goods(300, 0, 0, E_ResId.Diamond));
  expect(
    shown()
      .slice(0, 1)
      .concat(box.child('icon')?.active ? 'icon' : ''),
  ).toEqual(['300', 'icon']);
  // Sold out replaces the price and hides the former one, whatever the goods cost.
  GameItemUtils.showPrice(box.children[0], box.children[1], goods(6, 30, 0), true);
  expect(shown()).toEqual(['已售罄', 'icon']);
});

test('an icon flies to its target, to the right for odd sides and to the left for even ones', async () => {
  const target = new SceneNode();
  WndMgr.baseLayer.addChild(target);
  for (const [side, direction] of [
    [3, 1],
    [2, -1],
  ]) {
    GameItemUtils.flyToUI(cell, target, 'images/common/icon/coin', 0, 1, side);
    // Stops in mid-flight, where the sign of x shows to which side the path bends.
    await t.run(400);
    expect(Math.sign(target.children[0].x)).toBe(direction);
    // After landing, the icon must be gone and the target back at its normal size, or repeated
    // flights would leave nodes behind.
    await t.run(1200);
    expect([target.children.length, target.scale]).toEqual([0, 1]);
  }
});
