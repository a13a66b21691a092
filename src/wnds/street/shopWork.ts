// The heroes' work in the shops: what it has brought, how long it still pays, and how to hasten it.

import { SuspendTip } from '../../api/nodes/wnd/SuspendTip';
import { ITimer } from '../../api/timer/ITimer';
import { TimerUtils } from '../../api/timer/TimerUtils';
import { StringUtils } from '../../api/utils/StringUtils';
import { CDUnlockFeature } from '../../data/excel';
import { MyServer } from '../../data/MyServer';
import type { SceneNode } from '../../engine';
import { SDKMain } from '../../sdk/SDKMain';
import { SystemUtils } from '../../sdk/SystemUtils';
import { E_BuyItemType, E_GameFeature, E_MsgCode, E_PlayAdType, E_ResBuyMethod } from '../../shared/enums';
import { CEBlockProfit } from '../../shared/excel_extend/street';
import { SDBusiness } from '../../shared/server_data/SDBusiness';
import { SDExpendItem } from '../../shared/server_data/SDExpendItem';
import { SDServer } from '../../shared/server_data/SDServer';
import { SDStreet } from '../../shared/server_data/SDStreet';
import { copies } from '../kit/copies';
import { everySecond } from '../kit/countDown';
import { fill } from '../kit/fill';
import { ask, isAwaited } from '../kit/requests';
import { GuideLight } from '../new_guide/GuideLight';
import { resIcon } from '../utils/GameIconUtils';
import { GameParamUtils } from '../utils/GameParamUtils';

/** Days until heroes may work in the street. */
export const daysToWork = (): number =>
  Math.max(0, (CDUnlockFeature.getData(E_GameFeature.StreetWork)?.parameters2 ?? 0) - SDServer.getServerOpenDays(MyServer.sdPlayer));

/** Resources that the work in a shop pays. */
const paidBy = (buildingId: number): readonly number[] => CEBlockProfit.buildLevel.get(buildingId)?.[0]?.reward ?? [];

/** What the work has brought so far, kept up every second. */
export function showEarned(list: SceneNode, template: SceneNode, buildingId: number): void {
  const draw = (): void => {
    const income = SDBusiness.calcBuildingAccreditIncome(MyServer.sdPlayer, buildingId);
    copies(list, template, paidBy(buildingId), (cell, resId) =>
      fill(cell, {
        res_icon: resIcon(resId),
        res_num: StringUtils.getBigNumberShow(Math.max(0, Math.floor(income.get(resId) ?? 0))),
      }),
    );
  };
  ITimer.clearAll(list);
  everySecond(list, draw);
}

/** The hours at work, with a hint once they bring nothing more. */
export function showWorkTime(label: SceneNode, hint: SceneNode, buildingId: number): void {
  const draw = (): void => {
    const { sdPlayer } = MyServer;
    fill(label, { '': TimerUtils.getTimeDesc(SDBusiness.getWorkTime(sdPlayer, buildingId), 1) });
    hint.active = SDStreet.isWorkingTimeOut(sdPlayer, buildingId);
  };
  ITimer.clearAll(label);
  everySecond(label, draw);
}

/** Why the work can't be hastened now; empty when it can. */
export function hasteRefusal(buildingId: number): string {
  const { sdPlayer } = MyServer;
  if (SDStreet.isWorkingTimeOut(sdPlayer, buildingId)) return '打工时间已满，先领取收益吧';
  const { code } = SDExpendItem.check(sdPlayer, E_BuyItemType.SpeedUpJob, E_ResBuyMethod.AD, buildingId);
  return code === E_MsgCode.Success ? '' : '本日加速已达上限';
}

export const HASTE_LESSON = 'street_accredit_speed_up';

/** The button that hastens the work after an advertisement; the lesson about it gives that for nothing. */
export function showHaste(button: SceneNode, buildingId: number, done: (ok: boolean) => unknown = () => {}): void {
  const send = async (): Promise<boolean> => {
    button.gray = true;
    const ok = !!(await ask('business/building/WorkSpeedUp', { buildingId }));
    if (button.isValid) button.gray = !!hasteRefusal(buildingId);
    done(ok);
    return ok;
  };
  const hasten = (): void => {
    if (isAwaited('business/building/WorkSpeedUp', { buildingId })) return;
    const reason = hasteRefusal(buildingId);
    button.gray = !!reason;
    if (reason) SuspendTip.add(reason);
    else if (GuideLight.listenEventName === HASTE_LESSON) void send();
    else
      SystemUtils.playAd(E_PlayAdType.StreetWorkSpeedUp, async () => {
        if (await send()) SDKMain.buryingAd(E_PlayAdType.StreetWorkSpeedUp, 'AD_ac', '', '点击完成打工');
      });
  };
  button.gray = !!hasteRefusal(buildingId);
  fill(button, { '': hasten });
}

export const hasAds = (): boolean => GameParamUtils.isSupportAd();
