// A wheel of prizes. Money that was paid brings its coupons, and each coupon turns it once.

import { AudioMgr } from '../../api/audio/AudioMgr';
import { IAsync } from '../../api/event/IAsync';
import { NodeUtils } from '../../api/nodes/utils/NodeUtils';
import { PrefabUIWnd } from '../../api/nodes/wnd/PrefabUIWnd';
import { ITimer } from '../../api/timer/ITimer';
import { TimerUtils } from '../../api/timer/TimerUtils';
import { StringUtils } from '../../api/utils/StringUtils';
import type { CDLuckyDraw } from '../../data/excel';
import { MyServer } from '../../data/MyServer';
import { ActivityMgr, E_ActivityMgr } from '../../data/struct';
import { animate, type SceneNode, stopMotions } from '../../engine';
import {
  E_AsyncEvent,
  E_CardPoolType,
  E_JumpType,
  E_LuckDrawCount,
  E_RedPointType,
  E_ResId,
  E_RewardType,
  E_ServerActivityType,
} from '../../shared/enums';
import { CommonConstant } from '../../shared/server_data/SDConstant';
import { WndGetReward } from '../com/WndGetReward';
import { held } from '../kit/amounts';
import { fill } from '../kit/fill';
import { follow } from '../kit/follow';
import { flash } from '../kit/motions';
import { ask } from '../kit/requests';
import { countSeason } from '../kit/season';
import { skipBox } from '../kit/skipBox';
import { GameItemUtils } from '../utils/GameItemUtils';
import { JumpPageUtils } from '../utils/JumpPageUtils';
import { RedPointUtils } from '../utils/RedPointUtils';
import { seenMarks } from '../utils/seenMarks';
import type { DrawResult } from './DrawCardBase';
import { showDrawCost } from './drawCost';
import { entriesOf } from './pools';
import { WndDrawPointStore } from './WndDrawPointStore';
import { WndLuckyTurntableLog } from './WndLuckyTurntableLog';
import { WndLuckyTurntableRewardInfo } from './WndLuckyTurntableRewardInfo';

const { LuckyWheel } = E_CardPoolType;
const { LuckyWheelCoupon, LuckyWheelPoint } = E_ResId;
const TURNS = 5;
const SPIN_SECONDS = 5;
const BLINK_SECONDS = 0.3;

export class WndLuckyTurntable extends PrefabUIWnd {
  override fullScreen = true;
  /**
   * Locks both draw buttons from the tap until the prizes are handed over. Every way out of spin
   * that leaves the window open has to clear it, or no further draw is possible.
   */
  private isPlaying = false;
  /** A skin that came again, and became points. */
  private repeatSkin = 0;
  /**
   * Says no until initPrefabUI puts the check of the skip box here. spin calls it after the reply
   * has come, so a tick set while waiting still counts.
   */
  private skips = (): boolean => false;

  static isRepeatSkin({ reward }: Pick<DrawResult, 'reward'>): number {
    // 0 means no repeated skin: a missing reward, a missing list and an empty list all end there.
    // Only the first skin of a draw is told, even if ten draws brought two.
    return reward?.res?.playerSkinIdArr?.[0] ?? 0;
  }

  override init(): void {
    this.loadUIPrefab('ui/draw_card/lucky_turntable');
  }

  override initPrefabUI(): void {
    GameItemUtils.initBg(this.need('bg'), null, 0xb8473a, 0xc65846);
    fill(this, {
      btn_back: () => this.close(),
      btn_recharge: () => JumpPageUtils.storePage(E_JumpType.StoreDaily),
      btn_log: () => WndLuckyTurntableLog.checkToOpen(),
      btn_info: () => WndLuckyTurntableRewardInfo.open(),
      btn_1: () => this.spin(E_LuckDrawCount.OneDraw),
      btn_10: () => this.spin(E_LuckDrawCount.TenDraw),
      points_box: () => WndDrawPointStore.open(LuckyWheel),
    });
    countSeason(this, E_ServerActivityType.LuckyWheel, {
      text: (ms) => TimerUtils.getTimeDesc(ms, 7, true, false, '', ':', '时'),
      over: '已到期',
    });
    this.skips = skipBox(this.need('skip_bg'), this.need('skip_tick'), seenMarks.skipTurntable);
    RedPointUtils.setRedPoint(this.need('points_box'), [[E_RedPointType.DrawPointStoreCanExchange, LuckyWheel]]);
    follow(this.need('recharge_box'), () => this.showRecharge(), [ActivityMgr, E_ActivityMgr.ACTIVITY_INFO]);
    follow(this.need('draw_btn_bar'), () => this.showPurse(), E_AsyncEvent.PlayerResUpdate);
    const prizes = entriesOf(LuckyWheel);
    const wheel = this.need('wheel');
    // Slot i shows entry i of the pool, and spin finds the slot to stop at by the same index. The
    // children of the wheel must therefore stand in the order of the entries.
    for (const [i, slot] of wheel.children.entries()) showSlot(slot, prizes[i]);
    keepUpright(wheel);
    // The turn changes the angle of the wheel frame by frame, so the gondolas have to be set
    // against it just as often.
    ITimer.frameLoop(1, wheel, () => keepUpright(wheel));
    showThing(this.need('tip_points'), E_RewardType.Res, LuckyWheelPoint, CommonConstant.getLuckyWheelFinishReturnRate);
    // The tip about a skin waits until the reward window is closed, where it would otherwise
    // compete with the prizes.
    IAsync.on(E_AsyncEvent.CloseGetReward, this, () => this.tellRepeat());
  }

  private showRecharge(): void {
    const paid = MyServer.sdPlayer.activityMgr.getActivityInfo(E_ServerActivityType.LuckyWheel)?.value1 ?? 0;
    const needed = CommonConstant.LuckyWheelPayAmount;
    // If 10 were needed and 4 paid, the bar would stand at 0.4 and the words would ask for 6 more.
    // The bar is capped at 1.
    fill(this, { recharge_bar: Math.min(paid / needed, 1), recharge_word: `再充值${needed - paid}元可获得1次抽奖次数` });
  }

  private showPurse(): void {
    fill(this, { coupon_num: held(LuckyWheelCoupon), point_num: StringUtils.getBigNumberShow(held(LuckyWheelPoint)) });
    // The count is part of the button's name: btn_1 costs 1 coupon, btn_10 costs 10. Both are
    // coloured anew whenever the player's resources change.
    for (const count of [1, 10]) showDrawCost(this.need(`btn_${count}`), LuckyWheelCoupon, count);
  }

  // ---- turning ----

  /** One turn for all prizes of a draw. */
  private async spin(size: E_LuckDrawCount): Promise<void> {
    // The lock is set before the request is awaited, so a second tap cannot send another draw in
    // the meantime.
    if (this.isPlaying) return;
    this.isPlaying = true;
    const res = await ask('luck_draw/LuckDrawCard', { cardPoolType: LuckyWheel, drawCountType: size });
    // Without a reply the buttons are free again at once. With one they stay locked until end
    // runs.
    this.isPlaying = !!res;
    // The window may have been closed during the request, and then its wheel must not be touched.
    if (!res || this.destroyed) return;
    // Runs once for a draw, either at once or after the wheel has stopped. The skin is stored
    // before the reward window opens, because tellRepeat reads it when that window closes.
    const end = (): void => {
      this.isPlaying = false;
      this.repeatSkin = WndLuckyTurntable.isRepeatSkin(res);
      WndGetReward.openIfNetRewardNotEmpty({ isSucc: true, res });
    };
    // Ten draws turn the wheel once too: it stops at the first result, while the reward window
    // gets the whole reply.
    const first = res.drawResult?.[0];
    // An id that is not in the pool gives index -1 and so no slot. The prizes are then shown
    // without a turn.
    const slot = this.need('wheel').children[entriesOf(LuckyWheel).findIndex(({ id }) => id === first)];
    if (!slot && DEVELOPMENT) console.warn(`找不到指定奖励id：${first}`);
    if (this.skips() || !slot) end();
    else this.turnTo(slot, end);
  }

  private turnTo(slot: SceneNode, end: () => void): void {
    const wheel = this.need('wheel');
    this.blinkLights(true);
    AudioMgr.playEffect('spin');
    const stopped = (): void => {
      this.blinkLights(false);
      ITimer.frameOnce(1, wheel, end);
    };
    // Starting from 0 makes each turn equally long, wherever the last one stopped. A slot at angle
    // 60 needs -1800 - 60 = -1860; its own 60 added gives -1800, five full rounds, so it rests
    // where a slot of angle 0 stands on an unturned wheel.
    animate(wheel, [{ set: { angle: 0 } }, { to: { angle: -360 * TURNS - slot.angle }, in: SPIN_SECONDS, ease: 'expoOut' }, stopped]);
  }

  /** Neighbours alternate. */
  private blinkLights(on: boolean): void {
    for (let i = 1; i <= 7; i++) {
      const light = this.need(`light_${i}`);
      // The blinking repeats forever, so the old motion must go before a new one starts. With `on`
      // false this is all that happens, and the lights stay dark.
      stopMotions(light);
      light.opacity = 0;
      const shine = { to: { opacity: i % 2 ? 255 : 0 }, in: BLINK_SECONDS };
      // Odd lights shine while even ones are dark, then they change places. A full round takes 0.6
      // seconds.
      const fade = { to: { opacity: i % 2 ? 0 : 255 }, in: BLINK_SECONDS };
      if (on) animate(light, [shine, fade], { times: Infinity });
    }
  }

  private tellRepeat(): void {
    if (!this.repeatSkin) return;
    showThing(this.need('tip_skin'), E_RewardType.PlayerSkin, this.repeatSkin, 1);
    // Forgotten once told, so that the next closing of a reward window does not tell the same skin
    // again.
    this.repeatSkin = 0;
    flash(this.need('repeat_tip'), 1);
  }
}

/** The thing itself tells about it when it is tapped. */
function showThing(cell: SceneNode, kind: E_RewardType, id: number, count: number): void {
  GameItemUtils.showAllForRewardType(GameItemUtils.setRewardItemDef(cell), id, count, kind);
}

function keepUpright(wheel: SceneNode): void {
  // Angles of nested nodes add up. With the wheel at -1860 and the slot at 60 the gondola gets
  // 1800, and the sum is 0: upright.
  for (const slot of wheel.children) NodeUtils.need(slot, 'gondola').angle = -wheel.angle - slot.angle;
}

function showSlot(slot: SceneNode, prize: CDLuckyDraw | undefined): void {
  // A wheel with more slots than the pool has entries hides the spare ones.
  slot.active = !!prize;
  if (!prize) return;
  GameItemUtils.showRewardTypeItemHideQuality = true;
  const { rewardType, rewardId, rewardNum } = prize;
  GameItemUtils.showWithoutNumber(GameItemUtils.setRewardItemDef(NodeUtils.need(slot, 'prize')), rewardId, rewardNum, rewardType);
  fill(slot, { num: `x${rewardNum}` });
}
