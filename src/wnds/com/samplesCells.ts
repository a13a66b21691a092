// Cells, cards, prices and tooltips.
import { Image9 } from '../../api/nodes/Image9';
import { Label } from '../../api/nodes/label/Label';
import { NodeUtils } from '../../api/nodes/utils/NodeUtils';
import { PrefabUIWnd } from '../../api/nodes/wnd/PrefabUIWnd';
import { Wnd } from '../../api/nodes/wnd/Wnd';
import { ITimer } from '../../api/timer/ITimer';
import { SceneNode } from '../../engine';
import { sample } from '../../samples';
import {
  E_BIZStreetBuilding,
  E_BIZVenueType,
  E_GoodsBuyMethod,
  E_HeroConfigId,
  E_PlayerPropertyId,
  E_ResId,
  E_RewardType,
  E_WeaponType,
} from '../../shared/enums';
import { CommonEffectUtils } from '../utils/CommonEffectUtils';
import { GameItemUtils } from '../utils/GameItemUtils';
import { HeroAgentItemUtils } from '../utils/HeroAgentItemUtils';
import { ItemInfo } from './ItemInfo';

const { Res, Hero, Weapon, UnlockCustomer, AvatarFrame, Title, HeroEquipment, PlayerSkin, MansionSkin } = E_RewardType;
const COLUMNS = 5;

/** Cells with their names below them. */
class WndCells extends Wnd {
  /**
   * Hands `draw` an `add` function instead of a list. Each `add` makes one cell, places it, lets
   * the caller's `fill` put content in it and then writes the name below. The caller decides what
   * a cell shows, while the position depends on nothing but the running count.
   */
  override init(draw: (add: (fill: (cell: SceneNode) => void) => SceneNode) => void): void {
    this.width = 700;
    this.height = 1000;
    this.addChildAtOrder(new Image9('images/common/bg/dialog', this.width, this.height), 0);
    let count = 0;
    draw((fill) => {
      const cell = GameItemUtils.setRewardItemDef(null, 0.9);
      // Column and row both come from `count`, which goes up in the line for y, so x has to be
      // worked out first. The eighth cell has count 7: 7 % 5 - 2 = 0 gives x 0, and one full row
      // above it gives y 400 - 160 = 240.
      cell.x = ((count % COLUMNS) - 2) * 130;
      cell.y = 400 - Math.floor(count++ / COLUMNS) * 160;
      this.addChildAtOrder(cell, 1);
      fill(cell);
      // The name is read from a static field of `GameItemUtils`, not from the cell. It therefore
      // has to be read after `fill` has run and before the next cell is filled.
      this.addChildAtOrder(new Label(GameItemUtils.showAllForRewardTypeItemName ?? '', 0x5a2f2f, 20).pos(cell.x, cell.y - 70), 1);
      return cell;
    });
  }
}

/**
 * An id has a meaning only together with its kind: 3 stands once with `AvatarFrame` and once with
 * `Title`. Hero and weapon ids with an offset added are listed as `Res`, not as `Hero` or
 * `Weapon`. The 24 entries take five rows of cells, from y 400 down to -240.
 */
const REWARDS: readonly (readonly [kind: E_RewardType, id: number, count: number])[] = [
  [Res, E_ResId.Diamond, 300],
  [Res, E_ResId.Coin, 1_234_567],
  [Res, E_ResId.Book, 12_345],
  [Res, E_ResId.EnergyShards, 80],
  [Res, E_ResId.DrawCoupon, 10],
  [Res, E_ResId.CoinMin10, 3],
  [Res, E_ResId.EightHourCoins, 1],
  [Res, E_HeroConfigId.ZhuGeLiang + 10_000, 30],
  [Res, E_WeaponType.BingShuangZhiJian + 29_200, 20],
  [Res, 23002, 1],
  [Hero, E_HeroConfigId.SunWuKong, 1],
  [Hero, E_HeroConfigId.QinShiHuang, 1],
  [Hero, E_HeroConfigId.DaErWen, 1],
  [Weapon, E_WeaponType.PoDao, 1],
  [Weapon, E_WeaponType.MoYinQin, 1],
  [UnlockCustomer, 1004, 1],
  [UnlockCustomer, 1038, 1],
  [AvatarFrame, 3, 1],
  [Title, 3, 1],
  [PlayerSkin, 4, 1],
  [MansionSkin, 101, 1],
  [HeroEquipment, 311, 1],
  [HeroEquipment, 522, 1],
  [HeroEquipment, 101, 1],
];

sample('cells/rewards', () =>
  WndCells.open((add) => {
    // The tuple starts with the kind, but the call wants id and count before it. The last argument
    // is true for hero equipment alone.
    for (const [kind, id, count] of REWARDS)
      add((cell) => GameItemUtils.showAllForRewardType(cell, id, count, kind, false, true, null, kind === HeroEquipment));
  }),
);

/** The tooltip of a cell at a place of its own. */
const info = (
  name: string,
  x: number,
  y: number,
  ...about: Parameters<typeof ItemInfo.add> extends [unknown, ...infer R] ? R : never
): void =>
  sample(`cells/info ${name}`, () => {
    // The class is declared inside the callback so that its `init` can use x, y and the tooltip
    // arguments of this one sample; `open` is called without arguments.
    class WndAnchor extends Wnd {
      override init(): void {
        const cell = new SceneNode();
        // The bare node has no picture, so it gets a size by hand and lies exactly on the 100 by
        // 100 panel image, which marks its place for the eye.
        cell.width = cell.height = 100;
        this.addChildAtOrder(new Image9('images/common/bg/panel', 100, 100).pos(x, y), 0);
        cell.x = x;
        cell.y = y;
        this.addChild(cell);
        ItemInfo.add(cell, ...about);
      }
    }
    WndAnchor.open();
  });

info('item', 0, 0, E_ResId.Coin);
info('hero piece at the edge', 320, 600, E_HeroConfigId.CaoCao + 10_000);
info('popularity', 0, 0, E_PlayerPropertyId.Popularity, true);
// The arguments after the position are id, flag, text and kind. Here the text is given directly
// and the id is 0.
info('text', -300, -400, 0, false, '战力由格斗家的等级、星级、装备以及馆长的修炼共同决定。');
info('title', 0, 0, 3, false, null, Title);
info('frame', 0, 0, 2, false, null, AvatarFrame);
info('equipment', 0, -300, 1, false, null, HeroEquipment);
info('equipment preview', 0, -300, 522, false, null, HeroEquipment);

/**
 * The order matters, as `WndCards` goes by index: the first three entries are shown with
 * `showPriceDiscount`, the fourth with `showPriceOnTop`. A further entry would also need a node
 * `goods_5` in the prefab.
 */
const GOODS = [
  { buyPrice: [30], originalPrice: 60, showRebate: 50, currencyType: [E_GoodsBuyMethod.Cash] },
  { buyPrice: [0], originalPrice: 30, showRebate: 0, currencyType: [E_GoodsBuyMethod.Cash] },
  { buyPrice: [6], originalPrice: 0, showRebate: 85, currencyType: [E_GoodsBuyMethod.Cash] },
  { buyPrice: [300], originalPrice: 0, showRebate: 0, currencyType: [E_ResId.Diamond] },
];

class WndCards extends PrefabUIWnd {
  override init(): void {
    this.loadUIPrefab('samples/cards');
  }

  override initPrefabUI(): void {
    const { SunWuKong, CaoCao, FanGao, ChangE } = E_HeroConfigId;
    for (const [i, id] of [SunWuKong, CaoCao, FanGao, ChangE].entries()) {
      GameItemUtils.showHero(this.need(`hero_${i + 1}`), id);
      GameItemUtils.showHero(this.need(`worker_${i + 1}`), id, E_BIZStreetBuilding.Barbecue);
      // There are agent boxes for the first three heroes only, and the flag is false for the first
      // and true for the other two.
      if (i < 3) HeroAgentItemUtils.showItem(this.need(`agent_${i + 1}`), id, i > 0);
    }
    for (const [i, goods] of GOODS.entries()) {
      const box = this.need(`goods_${i + 1}`);
      if (i < 3) GameItemUtils.showPriceDiscount(box, goods);
      else GameItemUtils.showPriceOnTop(box, goods);
      // The icon is switched on for the diamond price and off for the three cash prices. The
      // fourth box also hides its original price, which is 0 in its data.
      NodeUtils.need(box, 'icon').active = i === 3;
      if (i === 3) NodeUtils.need(box, 'original_price').active = false;
    }
  }
}

class WndEffects extends PrefabUIWnd {
  override init(): void {
    this.loadUIPrefab('samples/effects');
  }

  override initPrefabUI(): void {
    GameItemUtils.initBg(this.need('panel'), E_BIZVenueType.GravityChamber);
    GameItemUtils.updateTabBtn(this.need('tab_on'), true);
    GameItemUtils.updateTabBtn(this.need('tab_off'), false);
    GameItemUtils.showBtnLightOut(this.need('btn_light'));
    GameItemUtils.showBlinkStar(this.need('star'), this.need('area'), 200);
    // The level-up effect has a slower timer of its own; the lighter effects below run three times
    // for each of its rounds.
    ITimer.loop(900, this, () => CommonEffectUtils.levelUp(this.need('main_box'), 1, 0, -380));
    ITimer.loop(300, this, () => {
      GameItemUtils.showAddEffect(this.need('number'), E_ResId.Coin, 120);
      GameItemUtils.showAddIconEffect(this.need('gain'), E_ResId.Diamond, 20, 0.5);
      GameItemUtils.flyToUI(this.need('from'), this.need('to'), GameItemUtils.getIconUrlForRewardType(Res, E_ResId.Coin) ?? '', 0, 0.8);
    });
  }
}

sample('cells/cards', () => WndCards.open());
sample('cells/effects', () => WndEffects.open());
