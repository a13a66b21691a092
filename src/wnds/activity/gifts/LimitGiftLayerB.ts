// Buttons for the gifts of the moment, one for each kind, for screens that have room for them.
import { IAsync } from '../../../api/event/IAsync';
import { NodeUtils } from '../../../api/nodes/utils/NodeUtils';
import { ITimer } from '../../../api/timer/ITimer';
import { TimerUtils } from '../../../api/timer/TimerUtils';
import { MyServer } from '../../../data/MyServer';
import { ShopMgr } from '../../../data/struct';
import type { SceneNode } from '../../../engine';
import { E_AsyncEvent, E_PushGoodsOperateType } from '../../../shared/enums';
import { SDActivity } from '../../../shared/server_data/SDActivity';
import { everySecond } from '../../kit/countDown';
import { fill } from '../../kit/fill';
import { onChange } from '../../kit/follow';
import { ButtonActiveUtils } from '../../utils/ButtonActiveUtils';
import { GameParamUtils } from '../../utils/GameParamUtils';
import { WndCustomerStore } from './WndCustomerStore';
import { WndLimitGiftPermanent } from './WndLimitGiftPermanent';

const { PassChapter, PlayerLevelUp, HeroStartUp, WeaponStartUp } = E_PushGoodsOperateType;
/**
 * The order matters: a button's place here, plus one, is its slot in the list of ends.
 */
const BUTTONS = [
  ['btn_limit_gift_chapter', PassChapter],
  ['btn_limit_gift_player', PlayerLevelUp],
  ['btn_limit_gift_hero', HeroStartUp],
  ['btn_limit_gift_weapon', WeaponStartUp],
] as const;
/** Without a gift, a button looks for one so often. */
const LOOK_MS = 10_000;

const left = (end: number): string => TimerUtils.getTimeDesc(end - ITimer.getServerTime(), 1);

/**
 * The buttons and the main button share one array of end times. Each button writes its own slot
 * whenever it looks for a gift, and the main button reads them all every second to find the
 * nearest end.
 */
export class LimitGiftLayerB {
  /** The root holds "btn_limit_gift_b", which counts down to the first end, and "limit_gift_layer_b" with the others. */
  static init(root: SceneNode): void {
    const main = NodeUtils.need(root, 'btn_limit_gift_b');
    const layer = NodeUtils.need(root, 'limit_gift_layer_b');
    // In this mode the main button is hidden and the method stops before any listener or timer is
    // set up.
    if (GameParamUtils.isAuditingVersion) {
      main.active = false;
      return;
    }
    /** The showcase's end, then those of the kinds; 0 without one. */
    const ends: number[] = [];
    const showcase = NodeUtils.need(layer, 'btn_gkcc');
    fill(main, { '': () => WndLimitGiftPermanent.open() });
    fill(showcase, { '': () => WndCustomerStore.open() });
    ButtonActiveUtils.getCustomerShopLockState(showcase, ends, 0);
    // Slot 0 belongs to the showcase, so the kinds start at 1.
    for (const [i, [name, kind]] of BUTTONS.entries()) LimitGiftLayerB.initLimitGiftButton(NodeUtils.need(layer, name), kind, ends, i + 1);
    everySecond(NodeUtils.need(main, 'count_down'), () => {
      // Slots without a gift hold 0 and would win the minimum, so they are left out: [0, 5000, 0,
      // 9000, 0] counts down to 5000. With nothing running the minimum is Infinity, but the button
      // is hidden then.
      const running = ends.filter((end) => end > 0);
      fill(main, { '': running.length > 0, count_down: left(Math.min(...running)) });
    });
  }

  static initLimitGiftButton(button: SceneNode, kind: E_PushGoodsOperateType, ends: number[], slot: number): void {
    let lookedAt = 0;
    // Sets the slot, the visibility and the gift to open from the same result, so the button
    // always opens the gift whose end it counts down to. Without a gift the slot becomes 0 and the
    // button is hidden.
    const look = (): void => {
      const [first] = SDActivity.getLimitGiftCanShow(MyServer.sdPlayer, kind);
      const giftId = first?.minFinishId ?? 0;
      ends[slot] = first?.minFinishTime ?? 0;
      lookedAt = ITimer.getFrameTime();
      fill(button, { '': [!!first, () => IAsync.dispatch(E_AsyncEvent.OpenLimitGiftWnd, giftId, false)] });
    };
    // The parent is asked, because the button itself is hidden while it has no gift and would then
    // never look for one again.
    const isShown = (): boolean => !!button.parent?.activeInHierarchy;
    onChange(button, look, ShopMgr.TOTAL_EVENT_ID);
    look();
    everySecond(NodeUtils.need(button, 'count_down'), () => {
      // With a gift, the next look comes when its end is reached in server time. Without one, it
      // comes 10 seconds after the last look and only while the layer is visible: after a look at
      // 4000, not before 14000.
      const isDue = ends[slot] ? ends[slot] <= ITimer.getServerTime() : isShown() && ITimer.getFrameTime() - lookedAt >= LOOK_MS;
      if (isDue) look();
      // The slot is read again here, since look may just have emptied it or given it a later end.
      if (ends[slot]) fill(button, { count_down: left(ends[slot]) });
    });
  }
}
