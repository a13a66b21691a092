// What the business tells the game server: the income that it has made, and the customers who have come.
import { IAsync } from '../../../api/event/IAsync';
import { ISync } from '../../../api/event/ISync';
import { MathUtils } from '../../../api/math/MathUtils';
import { TouchEventCtrl } from '../../../api/nodes/button/TouchEventCtrl';
import { E_Timer } from '../../../api/timer/E_Timer';
import { ITimer } from '../../../api/timer/ITimer';
import { ArrayUtils } from '../../../api/utils/ArrayUtils';
import { MyServer } from '../../../data/MyServer';
import type { UpdateIncomeSync } from '../../../data/struct';
import type { SBIZCustomerMgr, SBIZWorld } from '../../../data/struct_business';
import { ProtoRpcTracker } from '../../../proto/ProtoRpcTracker';
import { SDKMain } from '../../../sdk/SDKMain';
import { E_AsyncEvent, E_SyncEvent } from '../../../shared/enums';
import { SDReward } from '../../../shared/server_data/SDReward';
import { writeAll } from './saves';

/** Since the last reply: at least so long, and longer while there is no hurry. */
const SHORTEST_GAP = 680;
const AUTO_BATTLE_GAP = 3000;
const BOSS_BATTLE_GAP = 5000;
const UNTOUCHED_GAP = 8000;
/** So long a batch without an answer holds up the next one. */
const LONGEST_WAIT = 60_000;
/** World time until the customers are reported again: after a failure, and at the latest. */
const RETRY_MS = 360;
const LONGEST_REPORT_MS = E_Timer.Hour;

const updateIncomeCheckFlag = [false];
/** Amounts that have changed, gone and come … */
const resUpdatePool: number[][] = [[], [], []];
/** … and in which order they are told. */
const UPDATE_ORDER = [0, 2, 1];
const idsBefore: number[] = [];
const amountsBefore: number[] = [];

export class BIZSync {
  /** Whose batches are out. A record of the former login never holds back the present one. */
  private static readonly sending: UpdateIncomeSync[] = [];
  private static lastUpdateIncomeTouchIndex = 0;
  /** Customers whom the manager's promotion has brought since the last report. Each world begins anew. */
  static promoted = 0;

  /** Remembers the income before the steps of a frame … */
  static mark(): void {
    const { res } = MyServer.sdPlayer.business.income.unConfirm;
    copy(res.getKeys(), idsBefore);
    copy(res.getValues(), amountsBefore);
  }

  /** … and tells the screens what they have changed. */
  static updateRes(): void {
    const { res } = MyServer.sdPlayer.business.income.unConfirm;
    MathUtils.intersectSortedArray(idsBefore, res.getKeys(), amountsBefore, res.getValues(), null, resUpdatePool);
    for (let order = 0; order < UPDATE_ORDER.length; order++) {
      const ids = resUpdatePool[UPDATE_ORDER[order]];
      for (let i = ids.length - 1; i >= 0; i--) {
        const amount = res.get(ids[i]) ?? 0;
        IAsync.dispatch(E_AsyncEvent.PlayerResUpdate, ids[i], amount, amount);
      }
    }
  }

  /** Sends the income when the time has come: seldom in a battle and while nobody touches the screen. */
  static updateIncome(): void {
    const { sdPlayer } = MyServer;
    const { income } = sdPlayer.business;
    const now = ITimer.getServerTime();
    const isWaiting = BIZSync.sending.includes(income) && now - income.inConfirmSendTime < LONGEST_WAIT;
    if (isWaiting || isBusy() || isEmpty(income)) return;
    // The server may have set the clock back meanwhile.
    const gap = Math.abs(now - income.lastConfirmTime);
    if (gap < SHORTEST_GAP || (gap < BOSS_BATTLE_GAP && ask(E_SyncEvent.IsInBossBattle))) return;
    if (gap < AUTO_BATTLE_GAP && ask(E_SyncEvent.IsInAutoBattle)) return;
    if (gap < UNTOUCHED_GAP && TouchEventCtrl.touchEventIndexInc === BIZSync.lastUpdateIncomeTouchIndex) return;
    if (!MyServer.UnUseServer) BIZSync.sendIncome(income, now);
    else {
      income.lastConfirmTime = now;
      SDReward.sendRewardToPlayer(sdPlayer, income.unConfirm);
      SDReward.clear(income.unConfirm);
    }
  }

  /** Without regard to the gaps: there may be no later. */
  static sendRest(): void {
    const { income } = MyServer.sdPlayer.business;
    if (!MyServer.UnUseServer && !isEmpty(income)) BIZSync.sendIncome(income, ITimer.getServerTime());
  }

  /** Each batch is credited once. What is refused goes back and is sent with the next one. */
  private static sendIncome(income: UpdateIncomeSync, now: number): void {
    // Where a deed is not known again, nothing leaves the device before it can be heard.
    if (MyServer.isReady || MyServer.knowsDeeds) BIZSync.deliverIncome(income, now);
  }

  private static async deliverIncome(income: UpdateIncomeSync, now: number): Promise<void> {
    const { unConfirm, inConfirm, unConfirmTips: tips } = income;
    const res: number[] = [];
    SDReward.foreachRes(unConfirm, null, (_kind, id, count) => {
      res.push(id, count);
    });
    SDReward.joinReward(unConfirm, inConfirm);
    SDReward.clear(unConfirm);
    income.inConfirmTips += tips;
    income.unConfirmTips = 0;
    income.inConfirmSendTime = now;
    BIZSync.sending.push(income);
    BIZSync.lastUpdateIncomeTouchIndex = TouchEventCtrl.touchEventIndexInc;
    const { token } = MyServer;
    // The batch is on the device from now on, and the piles that it comes from are no longer.
    const answer = MyServer.report('business/UpdateIncome', { res, updateTime: now, tips }, { isKept: true });
    writeAll();
    const { isSucc } = await answer;
    BIZSync.sending.splice(BIZSync.sending.indexOf(income), 1);
    // What this login does not hear of, the next one asks for.
    if (!isSucc && token === MyServer.token) {
      income.unConfirmTips += tips;
      for (let i = 0; i < res.length; i += 2) SDReward.addResNum(unConfirm, res[i], res[i + 1]);
    }
    income.lastConfirmTime = ITimer.getServerTime();
    if (BIZSync.sending.includes(income)) return;
    income.inConfirmSendTime = income.inConfirmTips = 0;
    SDReward.clear(inConfirm);
  }

  /** Reports the customers who came since the last time. */
  static updateCustomer(world: SBIZWorld): void {
    const { createCount, customerUpdateReqTime } = world.customerMgr;
    if (createCount.size() > 0 && customerUpdateReqTime <= world.gameTime && !isBusy()) BIZSync.sendCustomers(world);
  }

  private static async sendCustomers(world: SBIZWorld): Promise<void> {
    const { customerMgr, gameTime } = world;
    const customerDataArr = customerMgr
      .getCreateCountValues()
      .map(({ type, count }) => ({ type, idArr: [...count.getKeys()], numArr: [...count.getValues()] }))
      .reverse();
    const { uniqId } = customerMgr;
    const { promoted } = BIZSync;
    customerMgr.customerUpdateReqTime = gameTime + LONGEST_REPORT_MS;
    const { isSucc } = await MyServer.report('business/customer/RecruitCustomer', { customerDataArr, promoted });
    // The next login may have begun meanwhile, and have taken the record over.
    if (!customerMgr.isSame(uniqId)) return;
    customerMgr.customerUpdateReqTime = isSucc ? 0 : world.gameTime + RETRY_MS;
    if (!isSucc) return;
    BIZSync.promoted -= promoted;
    for (const { type, idArr, numArr } of customerDataArr)
      for (const [i, id] of idArr.entries()) subtract(customerMgr, type, id, numArr[i]);
  }
}

const isEmpty = (income: UpdateIncomeSync): boolean => SDReward.isEmpty(income.unConfirm) && !income.unConfirmTips;

const isBusy = (): boolean => SDKMain.isCheckingOrder() || ProtoRpcTracker.isNetReqDoing();

function ask(event: E_SyncEvent.IsInBossBattle | E_SyncEvent.IsInAutoBattle): boolean {
  updateIncomeCheckFlag[0] = false;
  ISync.dispatch(event, updateIncomeCheckFlag);
  return updateIncomeCheckFlag[0];
}

function copy(from: readonly number[], to: number[]): void {
  ArrayUtils.clear(to);
  for (let i = 0; i < from.length; i++) to.push(from[i]);
}

/** Those who came while the report was out stay for the next one. */
function subtract(mgr: SBIZCustomerMgr, type: number, id: number, reported: number): void {
  const counted = mgr.getCreateCount(type);
  if (!counted) return;
  const left = counted.getCount(id) - reported;
  if (left > 0) counted.putCount(id, left);
  else counted.removeCount(id);
  if (!counted.count.size()) mgr.removeCreateCount(type, true);
}
