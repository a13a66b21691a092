/*
 * Fills the player's data with made-up threads and opens the messages window on them, for three
 * samples. receive builds a thread and stores it, open does so for five senders before the window
 * reads them, and talkTo adds a tap on one contact.
 */
import { Button } from '../../api/nodes/button/Button';
import { NodeUtils } from '../../api/nodes/utils/NodeUtils';
import { E_Timer } from '../../api/timer/E_Timer';
import { ITimer } from '../../api/timer/ITimer';
import { MyServer } from '../../data/MyServer';
import { Message, MessageContent } from '../../data/struct';
import { sample } from '../../samples';
import { E_BIZCustomerType, E_HeroConfigId, E_MessageSenderType, E_MessageType } from '../../shared/enums';
import { WndMessageMain } from './WndMessageMain';

const { SunWuKong, CaoCao, FanGao } = E_HeroConfigId;

/** Hours since each talk was sent; those below 0 are settled. */
function receive(senderType: E_MessageSenderType, senderId: number, talks: Readonly<Record<number, number>>): void {
  const now = ITimer.getServerTime();
  const thread = Message.create({ senderId, senderType });
  for (const [section, hours] of Object.entries(talks)) {
    // The sign only marks a talk as settled. With { 2001: 5, 2004: -20 }, talk 2001 is five hours
    // old and open, 2004 twenty hours old and claimed, and the thread's updateTime is that of
    // 2001.
    const createTime = now - Math.abs(hours) * E_Timer.Hour;
    const sectionId = Number(section);
    thread.updateTime = Math.max(thread.updateTime, createTime);
    thread.putMessageList(
      sectionId,
      MessageContent.create({ sectionId, messageType: E_MessageType.RecruitHero, createTime, recvRewardTime: hours < 0 ? now : 0 }),
    );
  }
  const { messageMgr } = MyServer.sdPlayer;
  if (senderType === E_MessageSenderType.Hero) messageMgr.putHeroMessage(senderId, thread);
  else messageMgr.putCustomerMessage(senderId, thread);
}

function open(): WndMessageMain {
  const { Hero, Customer } = E_MessageSenderType;
  receive(Hero, SunWuKong, { 2001: 5, 2004: -20 });
  receive(Hero, CaoCao, { 2002: -8 });
  receive(Hero, FanGao, { 2003: 2 });
  receive(Customer, E_BIZCustomerType.ChouXiaoYa, { 1001: -3, 1004: -1 });
  receive(Customer, E_BIZCustomerType.Niumowang, { 1002: 1 });
  return WndMessageMain.open();
}
/** Taps the contact with this number as soon as the window is there. */
const talkTo = (contact: number) => (): void => {
  const wnd = open();
  ITimer.once(600, wnd, () => {
    // Talk rows stand between the contacts in the same container, so the number counts contacts
    // only after this filter.
    const rows = wnd.need('contact_view/content').children.filter((row) => row.name === 'contact_show');
    Button.click(NodeUtils.need(rows[contact], 'tab_hero'));
  });
};

sample('message/contacts', open);
sample('message/choice', talkTo(0));
// With these five threads alone and no guide, three contacts wait and take places 0 to 2; place 3
// is the settled one with the latest message.
sample('message/settled', talkTo(3));
