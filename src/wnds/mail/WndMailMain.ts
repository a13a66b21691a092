/*
 * Lists the player's mails, with buttons to delete those already read and to claim all
 * attachments. The list and the note for an empty box both read getMailList again on each change,
 * so neither keeps mails of its own. Tapping a mail fetches its text first and then opens
 * WndMailContent with it.
 */
import { NodeUtils } from '../../api/nodes/utils/NodeUtils';
import { PrefabUIWnd } from '../../api/nodes/wnd/PrefabUIWnd';
import { SuspendTip } from '../../api/nodes/wnd/SuspendTip';
import { TimerUtils } from '../../api/timer/TimerUtils';
import { MyServer } from '../../data/MyServer';
import { type Mail, MailMgr } from '../../data/struct';
import type { SceneNode } from '../../engine';
import { E_RedPointType } from '../../shared/enums';
import { closable } from '../kit/closable';
import { countDown } from '../kit/countDown';
import { fill } from '../kit/fill';
import { follow } from '../kit/follow';
import { NOT_LOADED } from '../kit/loaded';
import { ask, claim, lookUp } from '../kit/requests';
import { rows } from '../kit/rows';
import { RedPointUtils } from '../utils/RedPointUtils';
import { daysText, endOf, sortList } from './mails';
import { WndMailContent } from './WndMailContent';

/**
 * Sorting works in place, so it is done on a copy and the manager's own values keep their order.
 */
const getMailList = (): Mail[] => [...MyServer.sdPlayer.mailMgr.getMailValues()].sort(sortList);
/** Year, month and day. */
const DATE = 9;

export class WndMailMain extends PrefabUIWnd {
  override init(): void {
    this.loadUIPrefab('ui/mail/mail_main');
  }

  override initPrefabUI(): void {
    closable(this);
    // The function itself is passed, not its result, so that the rows can fetch the current mails
    // on each redraw.
    rows(this.need('mail_view_box'), 'scroll_view_root', 'mail_box', getMailList, showMail, {
      on: [MailMgr.TOTAL_EVENT_ID],
      cellDy: 12,
      paddingTop: 8,
      panel: 'main_box',
    });
    follow(this.need('mail_view_box'), () => fill(this, { no_mail: !getMailList().length }), MailMgr);
    fill(this, {
      btn_delete: () => ask('mail/DeleteMail', { isDeleteRead: true }),
      // An empty box gives a tip and sends no request.
      btn_receive_all: () =>
        getMailList().length ? claim('mail/RecvMailReward', { mailId: '', isRecvAll: true }) : SuspendTip.add('暂时没有邮件哦'),
    });
  }
}

function showMail(cell: SceneNode, mail: Mail): void {
  const { id, title, createTime, readTime, recvTime } = mail;
  const isRead = readTime > 0;
  const open = async (): Promise<void> => {
    // The window opens after the text has arrived. Of the falsy answers, only undefined brings the
    // tip that nothing was loaded; any other ends the tap silently.
    const answer = await lookUp('mail/GetMailDetail', { mailId: id });
    if (answer) WndMailContent.open(id, answer.content);
    else if (answer === undefined) SuspendTip.add(NOT_LOADED);
  };
  // A mail counts as finished when it is read, its attachments are taken and it had some to begin
  // with. One without attachments never gets that mark.
  fill(cell, {
    mail_title: title,
    mail_send_time: TimerUtils.getTimeDate(createTime, DATE, '/'),
    mail_new: !isRead,
    mail_read: isRead,
    finished: isRead && recvTime > 0 && mail.reward.size() > 0,
    '': open,
  });
  // The countdown ends 30 days after the mail was created and shows whole days.
  countDown(NodeUtils.need(cell, 'mail_left_time'), endOf(mail), { text: daysText });
  RedPointUtils.setRedPoint(cell, [[E_RedPointType.mailCanReceiveReward, id]]);
}
