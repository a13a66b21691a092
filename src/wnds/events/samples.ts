// The event house: cases at every stage.
import { E_Timer } from '../../api/timer/E_Timer';
import { ITimer } from '../../api/timer/ITimer';
import { assign } from '../../api/utils/assign';
import { CDEventBase } from '../../data/excel';
import { MyServer } from '../../data/MyServer';
import { sample } from '../../samples';
import { E_BIZEventResult, E_HeroConfigId } from '../../shared/enums';
import { WndEventsFile } from './WndEventsFile';
import { WndEventsHandlePage } from './WndEventsHandlePage';
import { WndEventMain } from './WndEventsMain';
import { WndEventsRewardReceive } from './WndEventsRewardReceive';
import { WndEventsSelectHero } from './WndEventsSelectHero';

/**
 * Opens the page of one case by its index. A missing case falls back to ids of 0, and nothing
 * opens unless the table has a row for the id.
 */
const handle = (index: number): void => {
  const { eventId = 0, customerId = 0 } = MyServer.sdPlayer.eventMgr.getEvent(index) ?? {};
  const row = CDEventBase.getData(eventId);
  if (row) WndEventsHandlePage.open(row.eventType, index, customerId, row);
};
/**
 * Makes case 2 look as if it had been dealt with a day ago, with the given result. It has to run
 * before a window opens, as in the samples below, because the window should find the finished
 * state when it first draws.
 */
const end = (dealResultLevel: E_BIZEventResult): void => {
  const event = MyServer.sdPlayer.eventMgr.getEvent(2);
  assign(event, { dealTime: ITimer.getServerTime() - E_Timer.Day, dealResultLevel });
};

sample('events/board', () => WndEventMain.open());
sample('events/board with a solved case', () => {
  end(E_BIZEventResult.BLevel);
  WndEventMain.open();
});
sample('events/case', () => handle(1));
sample('events/case under way', () => handle(2));
// One hero is excluded on purpose, so that the list shows the filter at work.
sample('events/agents', () => WndEventsSelectHero.open(0, [E_HeroConfigId.CaoCao]));
sample('events/result', () => {
  end(E_BIZEventResult.BLevel);
  WndEventsRewardReceive.open(2, 1001);
});
sample('events/perfect result', () => {
  // Same case and same customer as in the sample above; only the result level differs.
  end(E_BIZEventResult.SLevel);
  WndEventsRewardReceive.open(2, 1001);
});
sample('events/files', () => WndEventsFile.open());
