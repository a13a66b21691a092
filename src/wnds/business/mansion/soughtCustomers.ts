import { WndMgr } from '../../../api/nodes/wnd/WndMgr';
import { MyServer } from '../../../data/MyServer';
import { HeroTask } from '../../../data/struct';
import { E_ActorCanClickType } from '../../../shared/enums';
import { SDTask } from '../../../shared/server_data/SDTask';
import { follow } from '../../kit/follow';
import { BIZWorld } from '../data/BIZWorld';

const MARK = E_ActorCanClickType.HeroTask_FindCustomer;

/** Whom the accepted tasks of the shops' heroes ask for can be tapped, also where he walks around already; nobody else any more. */
export function markSoughtCustomers(): void {
  follow(WndMgr.gameRunNode, mark, HeroTask);
}

function mark(): void {
  SDTask.getFindCustomerList(MyServer.sdPlayer);
  for (const { venue } of BIZWorld.world?.venue.getValues() ?? [])
    for (const actor of venue.customer.getValues())
      if (SDTask.customerList.includes(actor.customer.config.id)) actor.putCanClick(MARK, 1);
      else if (actor.getCanClick(MARK)) actor.removeCanClick(MARK);
}
