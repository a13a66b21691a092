// Until the fighting hall has its sandbag, customers come in small groups to wait for it.
import { WndMgr } from '../../api/nodes/wnd/WndMgr';
import { ITimer } from '../../api/timer/ITimer';
import { CDGuideTip } from '../../data/excel';
import { random } from '../../engine';
import { E_BIZCustomerCreateFrom, E_BIZCustomerType, E_BIZVenueType, E_BIZWorldEvent } from '../../shared/enums';
import { BIZWorld } from './data/BIZWorld';
import { BIZCustomer } from './data/customer/BIZCustomer';

const GROUP = 4;
const PAUSE_MS = 4000;
/** What the first ones say. */
const FIRST_LINE = 1300000;
const SPEAK_MS = 3000;

/** They belong to one login. */
let owner: object | null = null;
let isDone = (): boolean => true;
/** The very first group has one more. */
let inGroup = -1;
let inAll = 0;
let lastTime = 0;

/** Until the test holds and the first ones have had their say. */
export function sendGuideCustomers(done: () => boolean): void {
  if (owner === WndMgr.gameRunNode) return;
  owner = WndMgr.gameRunNode;
  isDone = done;
  inGroup = -1;
  inAll = lastTime = 0;
  ITimer.frameLoop(1, owner, send);
}

function send(): void {
  const { world } = BIZWorld;
  const hall = world?.venue.get(E_BIZVenueType.FightHall);
  if (isDone() && inAll >= GROUP) ITimer.clear(owner ?? WndMgr.gameRunNode, send);
  else if (world && hall) {
    if (inGroup >= GROUP && !hall.venue.customer.size()) inGroup = lastTime = 0;
    if (inGroup >= GROUP || world.gameTime < lastTime + PAUSE_MS) return;
    inGroup++;
    inAll++;
    lastTime = world.gameTime;
    const type = random() < 0.5 ? E_BIZCustomerType.ChouXiaoYa : E_BIZCustomerType.XiaoHongMao;
    const customer = BIZCustomer.create(hall, type, E_BIZCustomerCreateFrom.PlayerGuide);
    const words = inAll <= GROUP && CDGuideTip.getData(FIRST_LINE + inAll)?.content;
    if (customer && words) hall.dispatch(E_BIZWorldEvent.ActorSpeak, customer, words, SPEAK_MS);
  }
}
