import { WndNetLoading } from '../api/nodes/wnd/WndNetLoading';
import { HashMap } from '../api/struct/HashMap';
import { ITimer } from '../api/timer/ITimer';

/** Calls that only the game makes, by itself: no tap waits for them, and the player never sees them waiting. */
const _NetLoadingHide = new Set<string | number>([
  'battle/energy/EnergyRecover',
  'business/SearchOfflineIncome',
  'business/UpdateIncome',
  'business/customer/RecruitCustomer',
  'business/street_manager/AsyncStreetIncome',
  'business/street_manager/SubUnRecruitCustomer',
  'env/UpdateDate',
  'env/UpdateFeeling',
  'env/UpdateWeather',
  'general_count/RecoverCount',
  'guide/BeginnerGuide',
  'guide/UnlockFeature',
  'im/SearchImServer',
  'luck_draw/GetDrawServerAchievement',
  'other/GetStorage',
  'other/SetStorage',
  'player/ScheduledUpdate',
  'rank/GetRankAchieve',
  'task/OpenPlot',
]);

/** Calls of buttons that are easily tapped twice. */
const _netSendInSimpleMap = new Set<string | number>(['battle/energy/UseEnergy', 'business/device/DeviceUnlock', 'task/RecvTaskReward']);

const overlayKey = (path: string): string => `rpc:${path}`;

/** Which calls of the game server are on their way. Two of one path count as one. */
export class ProtoRpcTracker {
  /** Path and server time of sending. */
  static readonly sendingProtoMap = new HashMap<string, number>();

  static init(): void {
    const paths = ProtoRpcTracker.sendingProtoMap.getKeys();
    while (paths.length) ProtoRpcTracker.removeProto(paths[paths.length - 1]);
  }

  static clear(): void {
    ProtoRpcTracker.init();
    ITimer.clearAll(ProtoRpcTracker);
  }

  static addProto(path: string, isQuiet = false): void {
    ProtoRpcTracker.sendingProtoMap.put(path, ITimer.getServerTime());
    if (!isQuiet && !ProtoRpcTracker.isNetLoadingHide(path)) WndNetLoading.addShow(overlayKey(path));
  }

  static removeProto(path: string): void {
    ProtoRpcTracker.sendingProtoMap.remove(path);
    if (!ProtoRpcTracker.isNetLoadingHide(path)) WndNetLoading.removeShow(overlayKey(path));
  }

  /** Whoever has time waits while this is true. */
  static isNetReqDoing(): boolean {
    return ProtoRpcTracker.sendingProtoMap.size() > 0;
  }

  static isNetLoadingHide(path: string | number): boolean {
    return _NetLoadingHide.has(path);
  }

  static isNetLoadingSimple(path: string | number): boolean {
    return _netSendInSimpleMap.has(path);
  }
}
