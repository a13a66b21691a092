/*
 * Registers samples of the mail windows: a full list, an empty one, a mail with attachments and
 * one already dealt with. The mails are put straight into the player's manager before the window
 * opens.
 */
import { E_Timer } from '../../api/timer/E_Timer';
import { ITimer } from '../../api/timer/ITimer';
import { MyServer } from '../../data/MyServer';
import { Mail } from '../../data/struct';
import { sample } from '../../samples';
import { answerWith } from '../../samples/server';
import { E_HeroConfigId, E_MailSenderType, E_ResId, E_RewardType, E_WeaponType } from '../../shared/enums';
import { WndMailContent } from './WndMailContent';
import { WndMailMain } from './WndMailMain';

const TITLES = ['欢迎来到武馆', '排行榜奖励', '停机维护补偿', '版本更新说明', '街坊的感谢信', '竞技场赛季结算', '活动奖励补发'];
const CONTENT = '馆长您好！\n\n武馆重新开张，街坊们凑了份贺礼，请收下。祝生意兴隆，拳脚不停！';

/**
 * Each mail is 2.3 days older than the one before, so of twelve the last is 25.3 days old and has
 * 4 whole days left. Every third from the first is unread, every third from the third is taken,
 * and every fourth from the fourth has no attachments.
 */
function receive(count: number): void {
  const now = ITimer.getServerTime();
  const { Res, Hero, Weapon } = E_RewardType;
  for (let i = 0; i < count; i++) {
    const id = `mail-${i}`;
    const time = now - i * 2.3 * E_Timer.Day;
    const reward = {
      1: { type: Res, id: E_ResId.Diamond, num: 200 },
      2: { type: Hero, id: E_HeroConfigId.CaoCao, num: 1, quality: 7 },
      3: { type: Weapon, id: E_WeaponType.PoDao, num: 1, quality: 3 },
    };
    const mail = { id, sendType: E_MailSenderType.System, title: TITLES[i % TITLES.length], createTime: time };
    MyServer.sdPlayer.mailMgr.putMail(
      id,
      Mail.create({ ...mail, readTime: i % 3 ? time : 0, recvTime: i % 3 === 2 ? time : 0, reward: i % 4 === 3 ? {} : reward }),
    );
  }
}

sample('mail/list', () => {
  receive(12);
  // Without this answer a tap on a mail would have no text to open.
  answerWith({ 'mail/GetMailDetail': { content: CONTENT } });
  WndMailMain.open();
});
sample('mail/none', () => WndMailMain.open());
// Mail 0 is unread and carries all three rewards, so the button offers to claim.
sample('mail/attachments', () => {
  receive(1);
  WndMailContent.open('mail-0', CONTENT);
});
// For mail 11, 11 % 3 is 2 and 11 % 4 is 3: it is taken and has no attachments. The button offers
// to delete and the reward box is hidden.
sample('mail/read', () => {
  receive(12);
  WndMailContent.open('mail-11', CONTENT);
});
