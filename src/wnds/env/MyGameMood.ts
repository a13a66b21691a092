// The mood in the halls follows from how many customers are there. Whoever arrives also counts towards the next cases of the event house.
import { IAsync } from '../../api/event/IAsync';
import { Loader } from '../../api/io/Loader';
import { WndMgr } from '../../api/nodes/wnd/WndMgr';
import { ITimer } from '../../api/timer/ITimer';
import { CDFeeling } from '../../data/excel';
import { MyServer } from '../../data/MyServer';
import { ProtoRpcTracker } from '../../proto/ProtoRpcTracker';
import { E_AsyncEvent, E_FeelingType } from '../../shared/enums';
import { CEEventHouseLevel } from '../../shared/excel_extend/customerEvent';
import { SDEvent } from '../../shared/server_data/SDEvent';
import { BIZCustomer } from '../business/data/customer/BIZCustomer';
import { readCounts } from '../business/data/saves';
import { ask } from '../kit/requests';
import { GameDescUtils } from '../utils/GameDescUtils';

const CHECK_MS = 100;

/** Customers that bring the next cases. */
export const neededArrivals = (): number => CEEventHouseLevel.eventHouseLevel.get(MyServer.sdPlayer.eventMgr.level || 1)?.needCustomer ?? 0;

export class MyGameMood {
  static curMoodId: number = E_FeelingType.Sad;
  /** Arrivals towards the next cases. */
  static customerNum = 0;

  static init(): void {
    MyGameMood.curMoodId = E_FeelingType.Sad;
    MyGameMood.customerNum = 0;
    if (!MyServer.wsClient) return;
    followCrowd();
    countArrivals();
  }
}

function followCrowd(): void {
  const moods = CDFeeling.dataMap.getKeys();
  let seen = -1;
  const check = (): void => {
    const count = BIZCustomer.customerIdMap.size();
    // What comes while the server is busy is looked at again.
    if (count === seen || ProtoRpcTracker.isNetReqDoing()) return;
    seen = count;
    const feelingId = moods.find((id) => (CDFeeling.getData(id)?.customerCount ?? 0) <= count);
    if (!feelingId || feelingId === MyGameMood.curMoodId) return;
    MyGameMood.curMoodId = feelingId;
    void MyServer.deliver('env/UpdateFeeling', { feelingId });
    IAsync.dispatch(E_AsyncEvent.UpdateMood, feelingId);
  };
  ITimer.loop(CHECK_MS, WndMgr.gameRunNode, check);
  check();
}

const ARRIVALS = 'arrivals';

function countArrivals(): void {
  const login = WndMgr.gameRunNode;
  // They wait on the device: many logins end before there are enough.
  const key = GameDescUtils.getLocalStorageKey('case_arrivals_');
  let arrived = readCounts(Loader.getLocalStorage(key)).filter(Boolean);
  MyGameMood.customerNum = arrived.length;
  const bring = async (): Promise<void> => {
    const customerIds = arrived;
    arrived = [];
    await ask('event/CreateEvent', { customerIds }, ARRIVALS);
    if (login === WndMgr.gameRunNode) publish();
  };
  /** Who comes while the server answers waits for the next time. */
  const publish = (): void => {
    const needed = neededArrivals();
    const isFull = needed > 0 && arrived.length >= needed;
    MyGameMood.customerNum = arrived.length;
    if (isFull && !MyServer.isUnderWay(ARRIVALS)) void bring();
    Loader.setLocalStorage(key, JSON.stringify(arrived));
  };
  IAsync.on(E_AsyncEvent.UpdateCustomerNum, login, (customerId) => {
    if (SDEvent.isReachedMaxEventCount(MyServer.sdPlayer)) return;
    arrived.push(customerId);
    publish();
  });
}
