// The player's phone: heroes and customers write to him, and like to be answered.
import { NodeUtils } from '../../api/nodes/utils/NodeUtils';
import { PrefabUIWnd } from '../../api/nodes/wnd/PrefabUIWnd';
import { MyServer } from '../../data/MyServer';
import { E_MessageContent, type Message, MessageContent } from '../../data/struct';
import { Color, Layout, type SceneNode, ScrollView } from '../../engine';
import { E_MessageSenderType, E_RedPointType, E_TaskType } from '../../shared/enums';
import { CEMainQuest } from '../../shared/excel_extend/task';
import { fill } from '../kit/fill';
import { follow } from '../kit/follow';
import { GuideWeak } from '../new_guide/GuideWeak';
import { wayToMansion, weakNode } from '../new_guide/guideNodes';
import { GameItemUtils } from '../utils/GameItemUtils';
import { RedPointUtils } from '../utils/RedPointUtils';
import { TalkView } from './TalkView';
import { allThreads, contactOf, getContactList, linesOf, sortedTalks } from './talks';

const { Hero } = E_MessageSenderType;
const { RecvHeroMsgReward, RecvCustomerMsgReward, RecvMsgRewardCount } = E_TaskType;
/**
 * Counted after the leading dots are gone and before the closing stops are cut, so a title can be
 * shorter: '…你好呀，老板' becomes '你好呀，' and then '你好呀...'.
 */
const TITLE_LENGTH = 4;
const SCROLL_SECONDS = 0.2;
/** The beginning of a talk's last line, without the dots and stops that it may begin and end with. */
const titleOf = (text: string): string =>
  `${text
    .replace(/^…+/, '')
    .slice(0, TITLE_LENGTH)
    .replace(/[…，。！？]+$/, '')}...`;
/**
 * The same brown that TalkView gives the text in its bubbles.
 */
const OPEN = new Color(0x51, 0x28, 0x11);
const DONE = new Color(0x84, 0x66, 0x4a);

/** The kind of quest that asks for this contact's rewards. */
const questOf = ({ senderType }: Message): E_TaskType => (senderType === Hero ? RecvHeroMsgReward : RecvCustomerMsgReward);

/** The hand leads the player to this contact. */
function isGuided(thread: Message): boolean {
  // Kind and id must both fit: a hero and a customer could have the same id, and the kind tells
  // them apart.
  const { quest } = GuideWeak;
  return quest?.questType === questOf(thread) && quest.param[0] === thread.senderId;
}

/**
 * Lists the contacts in one scrolling row, each followed by his own talks, which stay hidden until
 * he is tapped. A tap on a contact goes through open, a tap on a talk directly to show, and both
 * end in the one TalkView. The list is built once, so its order doesn't change while the window
 * stands.
 */
export class WndMessageMain extends PrefabUIWnd {
  override fullScreen = true;
  private view!: TalkView;
  /** Folders of talks, of which one at most is open. */
  private readonly folders = new Map<Message, { readonly row: SceneNode; readonly talks: SceneNode[] }>();
  /** Talks that the quest for reading them has counted. */
  private readonly saveMessageArr = new Set<number>();

  override init(): void {
    this.loadUIPrefab('ui/message/message_main');
  }

  override initPrefabUI(root: SceneNode): void {
    GameItemUtils.initBg(this.need('roll_bg'), null, 0x7fb2c9, 0x74a6bd);
    wayToMansion(this.click('btn_back', () => this.close()));
    // Made before the contact list, whose handlers use it. The view draws in the chat box but
    // takes its line templates from the root.
    this.view = new TalkView(this.need('chat_box'), root);
    this.initContactList();
  }

  private initContactList(): void {
    const contacts = getContactList(allThreads(), isGuided);
    // The list is already in order, so its first entry is the contact that the hand may point at
    // for the counting quest.
    for (const thread of contacts) this.addContact(thread, thread === contacts[0]);
    const isLedToOne = [RecvHeroMsgReward, RecvCustomerMsgReward].includes(GuideWeak.quest?.questType ?? 0);
    // The list is cut to a limit, so the contact that the quest wants may not be in it; the guide
    // then has nothing to point at.
    if (isLedToOne && !contacts.some(isGuided)) GuideWeak.giveUp();
  }

  private addContact(thread: Message, isFirst: boolean): void {
    const { senderId, senderType } = thread;
    const { icon, name, isGuest } = contactOf(thread);
    // Copied before the talks, because copy appends to one shared container: the order of the
    // calls puts each contact right before his own talks.
    const row = this.copy('contact_show');
    const tab = NodeUtils.need(row, 'tab_hero');
    fill(tab, {
      hero: isGuest ? null : [icon, true],
      customer: isGuest ? [icon, true] : null,
      tab_guest: isGuest,
      name,
      '': () => this.open(thread),
    });
    RedPointUtils.setRedPoint(tab, [[E_RedPointType.messageNotRead, [senderId, senderType]]]);
    weakNode(tab, [questOf(thread)], { param: senderId, outside: true });
    // The counting quest names no contact, so the hand goes to the first one.
    if (isFirst) weakNode(tab, [RecvMsgRewardCount], { outside: true });
    const talks = sortedTalks(thread).map((talk) => this.initHistory(talk, thread));
    this.folders.set(thread, { row, talks });
  }

  private copy(template: string): SceneNode {
    const node = NodeUtils.instantiate(this.need(template));
    node.active = true;
    this.need('contact_view/content').addChild(node);
    return node;
  }

  private initHistory(talk: MessageContent, thread: Message): SceneNode {
    const row = this.copy('history');
    // An unknown section has no lines. The row is still made, with a warning and without a title.
    const last = linesOf(thread, talk.sectionId).at(-1);
    if (!last) console.warn(`no lines in the talk ${talk.sectionId}`);
    const draw = (): void => {
      const isDone = talk.recvRewardTime > 0;
      fill(row, { finish: isDone, yes: isDone, no: !isDone, text: last && titleOf(last.text) });
      NodeUtils.need(row, 'text').color = isDone ? DONE : OPEN;
    };
    follow(row, draw, [MessageContent, E_MessageContent.RECV_REWARD_TIME]);
    weakNode(row, [questOf(thread)], { param: thread.senderId, outside: true });
    fill(row, { '': () => this.show(talk, thread) });
    // Folded at first; open switches the rows on and off.
    row.active = false;
    return row;
  }

  /** Unfolds the contact's talks, or folds them, and shows the first one. */
  private open(thread: Message): void {
    GuideWeak.giveUp();
    for (const [other, { row, talks }] of this.folders) {
      const arrow = NodeUtils.need(row, 'tab_arrow');
      // The arrow's angle is the record of what is open: 0 means folded, -90 unfolded. A second
      // tap finds -90 and folds the talks again, and the other contacts are set back to 0 in any
      // case.
      const isOpen = other === thread && arrow.angle === 0;
      arrow.angle = isOpen ? -90 : 0;
      // The ring stays on the tapped contact even when his talks are folded.
      fill(row, { ring: other === thread });
      for (const talk of talks) talk.active = isOpen;
    }
    // The talks unfold beside him: he moves to the left edge, as far as there is something at the right.
    const place = [...this.folders.keys()].indexOf(thread);
    // The contacts before him are counted and not their talks, which the loop above has just
    // folded. For the third contact, with a width of 200 and a gap of 10, the target is 2 * 210 =
    // 420.
    const { width } = this.need('contact_show');
    this.need('contact_view', ScrollView).scrollTo(place * (width + this.need('contact_view/content', Layout).gapX), 0, SCROLL_SECONDS);
    // This also runs when the talks are folded; show ignores the call if that talk is in view
    // already.
    const [first] = sortedTalks(thread);
    if (first) this.show(first, thread);
    const { senderId, senderType } = thread;
    const quests = senderType === Hero ? CEMainQuest.HERO_SHORT_MESSAGE_TASK : CEMainQuest.CUSTOMER_SHORT_MESSAGE_TASK;
    // Reported only while there is a main quest and the table of message quests has an entry for
    // this sender.
    if (this.hasMainQuest && quests.get(senderId))
      MyServer.report('task/StatisticsTaskByClient', { taskType: questOf(thread), value: 1, params: [senderId] });
  }

  private get hasMainQuest(): boolean {
    // Looks at the first main task alone; no task and a task id of 0 both count as none.
    return !!MyServer.sdPlayer.taskMgr.getMainTaskValues()[0]?.taskId;
  }

  private show(talk: MessageContent, thread: Message): void {
    const { sectionId } = talk;
    // Showing the same talk again would clear the box and start its lines anew.
    if (this.view.showingSectionId === sectionId) return;
    if (isGuided(thread)) GuideWeak.giveUp();
    fill(this, { chat_box: true, no_select_box: false });
    this.view.show(talk, thread);
    this.count(sectionId);
  }

  private async count(sectionId: number): Promise<void> {
    // A talk enters the set only after a successful reply, so a failed report is sent again the
    // next time the talk is shown.
    if (!this.hasMainQuest || this.saveMessageArr.has(sectionId)) return;
    // The reports of different talks read alike, and each counts.
    const reply = await MyServer.report('task/StatisticsTaskByClient', { taskType: RecvMsgRewardCount, value: 1 });
    if (reply.isSucc) this.saveMessageArr.add(sectionId);
  }
}
