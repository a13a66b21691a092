// What the player has, what is added to it, and what the place earns a minute.
import { IAsync } from '../../api/event/IAsync';
import { Label } from '../../api/nodes/label/Label';
import { NodeUtils } from '../../api/nodes/utils/NodeUtils';
import { SuspendTip } from '../../api/nodes/wnd/SuspendTip';
import { HashMap } from '../../api/struct/HashMap';
import { ITimer } from '../../api/timer/ITimer';
import { StringUtils } from '../../api/utils/StringUtils';
import { MyServer } from '../../data/MyServer';
import { Player } from '../../data/struct';
import { animate, type SceneNode } from '../../engine';
import { E_AsyncEvent, E_BIZVenueType, E_GameFeature, E_PlayerPropertyId, E_RedPointType, E_ResId, E_ShopId } from '../../shared/enums';
import { SDBusiness } from '../../shared/server_data/SDBusiness';
import { WndClickGold } from '../click_gold/WndClickGold';
import { ItemInfo } from '../com/ItemInfo';
import { held } from '../kit/amounts';
import { copies } from '../kit/copies';
import { fill } from '../kit/fill';
import { follow } from '../kit/follow';
import { guideNode } from '../new_guide/guideNodes';
import { WndStoreMain } from '../store/WndStoreMain';
import { FeatureUnLockUtils, isUnlocked } from '../utils/FeatureUnLockUtils';
import { resIcon } from '../utils/GameIconUtils';
import { E_AdShareType, GameParamUtils } from '../utils/GameParamUtils';
import { pages } from '../utils/pages';
import { RedPointUtils } from '../utils/RedPointUtils';

/**
 * Shows coins, diamonds, popularity and vitality, lets coin gains roll up, and lists the income
 * per minute. The figures are read anew from the player's data whenever an event reports a change.
 * The coin label has two writers, the plain display and the rolling count; a flag in the label's
 * bag decides between them, and the plain display leaves the label alone while it is set. Vitality
 * holds back what is still on its way.
 */
const { ClickGold, Shop } = E_GameFeature;
const whole = StringUtils.getBigNumberCompleteShow;
/** The coins are just being counted up. */
const ROLLING = 'isRolling';

/** With those that the business has earned since the server last heard of it: else each gain would seem to take some away. */
function coinsNow(): number {
  const { unConfirm, inConfirm } = MyServer.sdPlayer.business.income;
  // The two parts are added before rounding down: 0.6 and 0.7 make 1 coin, while rounding each by
  // itself would lose it.
  return held(E_ResId.Coin) + Math.floor(unConfirm.getRes(E_ResId.Coin) + inConfirm.getRes(E_ResId.Coin));
}

export function initResNumShow(hud: SceneNode): void {
  const bar = NodeUtils.need(hud, 'res_bar');
  const [coins, diamond, pop, buy] = ['coin_value', 'diamond', 'pop', 'btn_go_buy'].map((name) => NodeUtils.need(bar, name));
  // Coins get no text from here during a roll, or the full number would flash up between its
  // steps. Nothing is lost by that, as the roll ends on the full number itself.
  const show = (): void =>
    fill(bar, {
      coin_value: coins.bag[ROLLING] ? undefined : whole(coinsNow()),
      pop_value: whole(MyServer.sdPlayer.getProperty(E_PlayerPropertyId.Popularity)),
      diamond_value: whole(held(E_ResId.Diamond)),
    });
  follow(bar, show, E_AsyncEvent.PlayerResUpdate, Player.TOTAL_EVENT_ID);
  fill(bar, {
    coin: () => (isUnlocked(ClickGold) ? WndClickGold.open() : SuspendTip.add('功能暂未解锁')),
    diamond: () => ItemInfo.add(diamond, E_ResId.Diamond),
    pop: () => ItemInfo.add(pop, E_PlayerPropertyId.Popularity, true),
    btn_go_buy: () => WndStoreMain.open(E_ShopId.CashShop),
  });
  GameParamUtils.auditingHideBtn(buy, () => FeatureUnLockUtils.lockFeatureBtnInMain(buy, Shop, true));
}

/** What still flies to the desk does not count yet. */
export function initVitality(hud: SceneNode): void {
  const panel = NodeUtils.need(hud, 'vitality');
  // The sum of all amounts the event has brought. Nothing else lowers it, so what has landed must
  // be reported as a negative amount. With 120 held and 20 flying, 100 is shown.
  let flying = 0;
  const show = (): void => fill(panel, { icon: resIcon(E_ResId.Vitality), num_word: whole(held(E_ResId.Vitality) - flying) });
  IAsync.on(E_AsyncEvent.ShowHuoLiUpdateDelay, panel, (amount) => {
    flying += amount;
    show();
  });
  follow(panel, show, E_AsyncEvent.PlayerResUpdate, Player.TOTAL_EVENT_ID);
  const report = guideNode('mansion_energy_num', panel);
  fill(panel, {
    '': () => {
      report();
      ItemInfo.add(panel, E_ResId.Vitality);
    },
  });
}

/** Coins count up to their new number within so long after the last gain. */
const ROLL_MS = 680;

/** Shows gains as they come in. */
export function addResEffect(bar: SceneNode): void {
  const label = NodeUtils.getChildByName(bar, 'coin_value');
  if (!label) return;
  let shown = 0;
  let lastGain = 0;
  /** What came in since the last frame: a long one brings much at once. */
  let fresh = 0;
  let floating: Label | null = null;
  // One step of the count. The target is read anew each time, so coins that come in meanwhile are
  // included.
  const roll = (): void => {
    const target = coinsNow();
    const left = ROLL_MS - (ITimer.getFrameTime() - lastGain);
    // Spreads what is missing over the time that is left: with 680 coins to go, 680 ms left and a
    // frameDt of 16, it adds 16. When the time is up, or coins were spent and the target lies
    // below, it jumps to the target, which also keeps the division away from zero.
    shown = shown < target && left > 0 ? shown + (ITimer.frameDt * (target - shown)) / left : target;
    // A frame longer than the time left overshoots, so the number is set back to the target.
    // Clearing the flag hands the label back to the plain display.
    if (shown >= target) {
      shown = target;
      label.bag[ROLLING] = false;
      ITimer.clear(label, roll);
    }
    fill(label, { '': whole(Math.floor(shown)) });
  };
  const gain = (): void => {
    const amount = fresh;
    // Emptied before the checks: a second call finds 0 and leaves, and gains made while the bar is
    // hidden are dropped instead of being added to a later one.
    fresh = 0;
    if (!label.parent?.activeInHierarchy || amount <= 0) return;
    // Each gain starts the 680 ms again, also for a roll that is already under way.
    lastGain = ITimer.getFrameTime();
    // The last one may still be there, above all under a screen that has just gone: two can't be read.
    floating?.destroy();
    const text = new Label(`+${amount}`, 0xffffff, 32, 3, 0, 0);
    floating = text;
    label.parent.addChild(text.pos(label.x, label.y + label.height / 4), 1);
    animate(text, [{ by: { y: 10 }, in: 0.618, ease: 'expoOut' }, () => text.destroy()]);
    // A running roll finds the higher target by itself; starting over would make the number jump
    // back.
    if (label.bag[ROLLING]) return;
    label.bag[ROLLING] = true;
    // The gain is already in coinsNow, so the count starts below it: with 1500 now and 200 gained,
    // at 1300.
    shown = Math.max(0, coinsNow() - amount);
    fill(label, { '': whole(Math.floor(shown)) });
    ITimer.frameLoop(1, label, roll);
  };
  IAsync.on(E_AsyncEvent.UpdateGoldMinEffect, label, (amount) => {
    // Gains are gathered here and shown together later, as one text with their sum.
    fresh += amount;
    ITimer.callLater(label, gain);
  });

  const button = NodeUtils.getChildByName(bar, 'btn_click_gold');
  // A bar without this button still counts its coins, as that is set up above.
  if (!button) return;
  FeatureUnLockUtils.lockFeatureBtnInMain(button, ClickGold, true);
  fill(button, { '': () => WndClickGold.open() });
  const { ClickGoldHasFreeTimes, ClickGoldCanShare } = E_RedPointType;
  const canShare = GameParamUtils.getAdShareSupportType() !== E_AdShareType.None;
  RedPointUtils.setRedPoint(button, [[ClickGoldHasFreeTimes, null, ClickGold], ...(canShare ? [[ClickGoldCanShare] as const] : [])]);
}

export function initVenueCoin(hud: SceneNode, venueType: E_BIZVenueType): void {
  const panel = NodeUtils.need(hud, 'venue_add_res_minute_bg');
  const [row, template] = ['venue_add_res_minute', 'res_info'].map((name) => NodeUtils.need(panel, name));
  // Relies on the order of the enum: halls run from FightHall up to, but not including, AutoInc.
  // Only they have an income and a profit page of their own; elsewhere the overall figures are
  // used.
  const isHall = venueType >= E_BIZVenueType.FightHall && venueType < E_BIZVenueType.AutoInc;
  const kinds = venueType === E_BIZVenueType.Street ? [E_ResId.Book, E_ResId.EnergyShards] : [E_ResId.Coin];
  const income = new HashMap<number, number>();
  const show = (): void => {
    if (isHall) SDBusiness.getIndependentVenueIncomePerMin(MyServer.sdPlayer, venueType, income);
    else SDBusiness.getIncomePerMin(MyServer.sdPlayer, income);
    // One cell for each kind, in ascending order of id. Income is rounded down, so 12.7 shows as
    // 12, and a kind missing from the map shows 0.
    copies(
      row,
      template,
      kinds.toSorted((a, b) => a - b),
      (cell, resId) => fill(cell, { icon: resIcon(resId), text: `${Math.floor(income.get(resId) ?? 0)}/分` }),
    );
  };
  follow(panel, show, E_AsyncEvent.AllUpdateShowNode);
  fill(panel, { '': () => (isHall ? pages.venueProfit.open(venueType) : pages.profit.open()) });
}
