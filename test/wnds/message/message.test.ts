/*
 * Checks the talk and mail windows of a signed-in player, partly through the sorting and text
 * functions behind them, partly by tapping nodes and letting time run. There is one sign-in for
 * the whole run, so what a test does to the player or the server stays for those after it. Rewards
 * are measured as a difference in diamonds for that reason, and windows left open have to be
 * closed before the next test.
 */
import { expect, test } from 'vitest';
import { NodeUtils } from '../../../src/api/nodes/utils/NodeUtils';
import { WndMgr } from '../../../src/api/nodes/wnd/WndMgr';
import { E_Timer } from '../../../src/api/timer/E_Timer';
import { MyServer } from '../../../src/data/MyServer';
import { Mail, Message, MessageContent } from '../../../src/data/struct';
import { RichText, type SceneNode, TextLabel } from '../../../src/engine';
import { E_HeroConfigId, E_MessageSenderType, E_ResId } from '../../../src/shared/enums';
import { WndGetReward } from '../../../src/wnds/com/WndGetReward';
import { daysText, sortList } from '../../../src/wnds/mail/mails';
import { WndMailContent } from '../../../src/wnds/mail/WndMailContent';
import { WndMailMain } from '../../../src/wnds/mail/WndMailMain';
import { getContactList } from '../../../src/wnds/message/talks';
import { WndMessageMain } from '../../../src/wnds/message/WndMessageMain';
import { signedIn } from '../../support/signedIn';

const { t, server, player, change } = await signedIn();

/**
 * Children that are no longer valid are passed over, so an index into the result counts usable
 * nodes.
 */
const named = (list: SceneNode, name: string): SceneNode[] => list.children.filter((node) => node.isValid && node.name === name);

/**
 * A `recvRewardTime` of 0 makes a thread that still waits for the player, and 1 makes one that is
 * finished.
 */
const thread = (senderId: number, updateTime: number, recvRewardTime: number): Message =>
  Message.create({ senderId, updateTime, messageList: { 1: { sectionId: 1, recvRewardTime } } });

test('who waits longest comes first, unless the player is led to somebody', () => {
  const pending = [1, 2, 3, 4, 5, 6, 7].map((n) => thread(n, n, 0));
  const done = [11, 12, 13].map((n) => thread(n, n, 1));
  const order = (guided: number): number[] =>
    getContactList([...done, ...pending], ({ senderId }) => senderId === guided).map(({ senderId }) => senderId);
  // Seven threads wait but five are listed, oldest first, followed by the finished ones from
  // newest to oldest. Leading the player to 7 puts it in front within the same five places, which
  // pushes 5 out.
  expect(order(0)).toEqual([1, 2, 3, 4, 5, 13, 12, 11]);
  expect(order(7)).toEqual([7, 1, 2, 3, 4, 13, 12, 11]);
  expect(order(13)).toEqual([1, 2, 3, 4, 5, 12, 11, 13]);
});

test('a talk with two choices goes on where the player left it, and pays once', async () => {
  const { FanGao } = E_HeroConfigId;
  await change(({ messageMgr }) => {
    const talks = { 2003: MessageContent.create({ sectionId: 2003, messageType: 101, createTime: 1 }) };
    messageMgr.putHeroMessage(FanGao, Message.create({ senderId: FanGao, senderType: E_MessageSenderType.Hero, messageList: talks }));
  });
  const open = async (): Promise<WndMessageMain> => {
    const wnd = WndMessageMain.open();
    await t.run(500);
    const contacts = named(wnd.need('contact_view/content'), 'contact_show');
    t.tap(contacts[0].child('tab_hero') as SceneNode);
    await t.run(50);
    return wnd;
  };
  // A line without bubble text is reported as 领奖, which is how the reward line can be told from
  // speech. Lines that are no longer valid add nothing.
  const lines = (wnd: WndMessageMain): string[] =>
    wnd
      .need('chat_view/content')
      .children.flatMap((line) => (line.isValid ? (line.child('bubble')?.child('content')?.get(RichText)?.text ?? '领奖') : []));
  const plain = (wnd: WndMessageMain): string[] => lines(wnd).map((line) => line.replace(/<[^>]+>/g, ''));
  // Looks at the role held by the server, so a choice found here has really arrived there and
  // isn't just shown in the window.
  const reward = () => server.roles.all[0].player.messageMgr.getHeroMessage(FanGao)?.getMessageList(2003);

  let wnd = await open();
  // A lone dot holds the place of the line that is about to be spoken; a second later the text
  // stands there instead.
  expect(plain(wnd)).toEqual(['.']);
  await t.run(1000);
  expect([plain(wnd)[0], wnd.need('selection_box').active]).toEqual(['我想把大厅的墙刷成星空。', true]);
  t.tap(wnd.need('option_2'));
  await t.run(1500);
  expect(reward()?.options.size()).toBe(1);
  wnd.close();

  // What was said before stands there at once, and the rest is played again.
  wnd = await open();
  expect(plain(wnd)).toEqual(['我想把大厅的墙刷成星空。', '先刷一小块看看？', '.']);
  await t.run(1500);
  t.tap(wnd.need('option_1'));
  await t.run(1500);
  expect(plain(wnd).at(-1)).toBe('领奖');
  const before = player.getRes(E_ResId.Diamond);
  const cell = wnd.need('chat_view/content').children.at(-1)?.child('reward_item') as SceneNode;
  // Both taps come before any time runs, so the second one arrives while the first claim is still
  // under way. The gain must nevertheless be 10 and not 20.
  t.tap(cell);
  t.tap(cell);
  await t.run(500);
  expect([player.getRes(E_ResId.Diamond) - before, cell.active, WndMgr.isWindowsInStack(WndGetReward)]).toEqual([10, false, true]);
  // The reward window is still open here and would lie over the mail list of a later test.
  WndMgr.clear();
});

test('mails that need attention come first; the time left counts whole days', () => {
  const mail = (id: string, readTime: number, recvTime: number, createTime: number): Mail =>
    Mail.create({ id, readTime, recvTime, createTime });
  // Each neighbouring pair tests one key against the next. Unread `c` precedes `b` although its
  // goods are taken, and `d` precedes the much newer `c` because its goods aren't. `e` and `d`
  // differ in their id alone, and `e` comes first although it was listed last.
  const mails = [mail('a', 1, 1, 9), mail('b', 1, 0, 8), mail('c', 0, 1, 9), mail('d', 0, 0, 1), mail('e', 0, 0, 1)];
  expect(mails.sort(sortList).map(({ id }) => id)).toEqual(['e', 'd', 'c', 'b', 'a']);
  const day = 86_400_000;
  // A day that lacks 400 ms still counts as whole, one that lacks 500 ms doesn't. A time already
  // past gives 0 and no negative number.
  expect([30 * day - 400, 30 * day - 500, day - 600, -5].map(daysText)).toEqual(['剩余30天', '剩余29天', '剩余0天', '剩余0天']);
});

test('a mail is read, taken and deleted', async () => {
  const list = WndMailMain.open();
  await t.run(500);
  // The search also finds titles under hidden nodes, hence the check of `activeInHierarchy`. It is
  // run anew for each use because the list changes when a mail is deleted.
  const titles = (): TextLabel[] =>
    NodeUtils.getComponentBFS(list, TextLabel).filter(({ node }) => node.name === 'mail_title' && node.activeInHierarchy);
  const texts = (): string[] => titles().map(({ text }) => text);
  expect(texts()).toEqual(['馆长须知', '欢迎来到武馆']);
  t.tap(titles()[1].node);
  await t.run(500);
  const wnd = WndMgr.getWindowsByClass(WndMailContent) as WndMailContent;
  const before = player.getRes(E_ResId.Diamond);
  // The same button is tapped twice: between them the two rounds take the goods and delete the
  // mail. Closing the reward window in between uncovers the button again.
  for (let i = 0; i < 2; i++) {
    t.tap(wnd.need('btn_receive'));
    await t.run(400);
    WndMgr.close(WndGetReward);
    await t.run(100);
  }
  // The goods are paid once, 200 in all, and the letter's window goes together with its mail.
  expect([player.getRes(E_ResId.Diamond) - before, wnd.destroyed, texts()]).toEqual([200, true, ['馆长须知']]);
  // It brings no goods.
  t.tap(titles()[0].node);
  await t.run(500);
  const letter = WndMgr.getWindowsByClass(WndMailContent) as WndMailContent;
  expect(letter.need('btn_receive/lbl').get(TextLabel)?.text).toBe('删 除');
  letter.close();
});

test('mails are kept for 30 days', async () => {
  await change(({ mailMgr }) => {
    // Ages the mails by moving their creation back 30 days, which spares the test from running the
    // clock that long.
    for (const mail of mailMgr.getMailValues()) mail.createTime -= 30 * E_Timer.Day;
  });
  expect(MyServer.sdPlayer.mailMgr.getMailKeys()).toEqual([]);
});
