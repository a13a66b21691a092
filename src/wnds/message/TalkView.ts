// Plays one talk line by line. The player answers where he has a choice; the reward stands at the end.
import { NodeUtils } from '../../api/nodes/utils/NodeUtils';
import { E_Timer } from '../../api/timer/E_Timer';
import { ITimer } from '../../api/timer/ITimer';
import { CDMainQuest, CDMassageType } from '../../data/excel';
import { MyServer } from '../../data/MyServer';
import { E_MessageContent, type Message, MessageContent } from '../../data/struct';
import { type SceneNode, ScrollView } from '../../engine';
import { E_RewardType, E_TaskType } from '../../shared/enums';
import { SDPlayer } from '../../shared/server_data/SDPlayer';
import { say } from '../kit/bubble';
import { fill } from '../kit/fill';
import { follow } from '../kit/follow';
import { showPerson } from '../kit/person';
import { claim } from '../kit/requests';
import { GuideWeak } from '../new_guide/GuideWeak';
import { addHandLight } from '../new_guide/hand';
import { GameItemUtils } from '../utils/GameItemUtils';
import { SeenMark, seenMarks } from '../utils/seenMarks';
import { answerTo, contactNoDealLimit, contactOf, isChoice, isPlayers, type Line, lineOf, linesOf, textOf } from './talks';

/**
 * Both kinds are matched in addReward by the quest's first param, which has to be the sender's id.
 */
const MESSAGE_QUESTS: readonly number[] = [E_TaskType.RecvHeroMsgReward, E_TaskType.RecvCustomerMsgReward];
/**
 * Starts with two dots because the bubble already holds one from add. It goes on as 2, 3, 1, 2, 3,
 * 1.
 */
const DOTS = ['..', '...', '.'];
const DOT_MS = 100;
/** The text comes with the ninth tick. */
const TYPING_TICKS = 9;
const SCROLL_SECONDS = 0.5;
/** Answers that are longer than the first number show so many characters of theirs on the buttons. */
const LONG_ANSWER = 11;
const SHOWN_ANSWER = 12;

/** The end of this talk was reached before: the next time it is shown at once. */
const endMark = (sectionId: number): SeenMark => new SeenMark(`Message_${sectionId}_}`);
const dark = (text: string): string => `<b><color=#512811>${text}</color></b>`;
/**
 * An answer of 11 characters stays whole; one of 20 shows its first 12 and then six dots. This is
 * for the buttons: the bubble gets the full text.
 */
const short = (text: string): string => (text.length > LONG_ANSWER ? `${text.slice(0, SHOWN_ANSWER)}......` : text);

/**
 * Fills one chat box with one talk at a time. show either puts up the known lines at once or lets
 * play, type and goOn call one another, line after line, until addReward closes the talk. A choice
 * breaks this chain: it goes on from the click handler that offer makes. talk and thread belong to
 * the talk shown last.
 */
export class TalkView {
  private talk: MessageContent | null = null;
  private thread!: Message;
  /**
   * Rewards claimed through this view, counted over all the talks it shows and not set back in
   * between.
   */
  private dealNum = 0;
  private readonly content: SceneNode;
  private readonly answers: SceneNode;

  constructor(
    private readonly box: SceneNode,
    /** Holds the templates of the lines. */
    private readonly root: SceneNode,
  ) {
    this.content = NodeUtils.need(box, 'chat_view/content');
    this.answers = NodeUtils.need(box, 'selection_box');
  }

  /** 0 while none is shown. */
  get showingSectionId(): number {
    return this.talk?.sectionId ?? 0;
  }

  show(talk: MessageContent, thread: Message): void {
    // Both are set before anything is drawn, because add, goOn and addReward read them.
    this.talk = talk;
    this.thread = thread;
    const { name, signature, figure } = contactOf(thread);
    fill(NodeUtils.need(this.box, 'contact_box'), { name, signature, figure });
    this.content.clearChildren();
    // A talk left at a choice would otherwise keep its buttons, and their handlers still belong to
    // that talk.
    this.answers.active = false;

    const isClaimed = talk.recvRewardTime > 0;
    const lines = linesOf(thread, talk.sectionId);
    // A talk is played from its first line if it has no end mark, no claimed reward and no
    // recorded progress. Without lines, play gets undefined and goes straight to the reward.
    if (!endMark(talk.sectionId).text && !isClaimed && !talk.msgProcess) {
      this.play(lines[0]);
      return;
    }
    for (const line of lines) {
      if (line.id === talk.msgProcess && !isClaimed && !endMark(talk.sectionId).text) {
        this.add(line, textOf(talk, line));
        this.goOn(line, answerTo(talk, line));
        return;
      }
      this.add(line, textOf(talk, line));
    }
    // Reached when the talk is claimed or marked as ended, or when none of its lines has the id in
    // msgProcess.
    this.addReward();
  }

  // ---- lines ----

  private add(line: Line, text = ''): SceneNode {
    const node = this.append(isPlayers(line) ? 'player_dialogue' : 'contact_dialogue');
    if (isPlayers(line)) showPerson(node, SDPlayer.playerDataToPlayerInfo(MyServer.sdPlayer), undefined, false);
    else {
      const { name, icon } = contactOf(this.thread);
      fill(node, { name, icon });
    }
    say(node, dark(text));
    return node;
  }

  private append(template: string): SceneNode {
    const node = NodeUtils.instantiate(NodeUtils.need(this.root, template));
    node.active = true;
    this.content.addChild(node);
    // Put off, because add fills in the text only after this returns, and the text has its part in
    // how far there is to scroll.
    ITimer.callLater(this.box, this.scroll);
    return node;
  }

  /**
   * An arrow field, so that the timer can call it without losing this. Infinity asks for the very
   * bottom.
   */
  private readonly scroll = (): void => NodeUtils.need(this.box, 'chat_view', ScrollView).scrollTo(0, Infinity, SCROLL_SECONDS);

  private play(line: Line | null | undefined): void {
    // An id that the tables don't have ends the talk too, so the player still gets to the reward.
    if (!line) this.addReward();
    else if (isPlayers(line) && isChoice(line)) this.offer(line);
    else {
      const node = this.add(line, '.');
      const end = (): void => {
        say(node, dark(line.text));
        this.goOn(line, 0);
      };
      type(node, end);
    }
  }

  /** Each line names the next one by the answer, or by itself. */
  private goOn(line: Line, answer: 0 | 1 | 2): void {
    // An endMark above 0 wins over the skips. Otherwise the answer is the index: 0 takes
    // natureSkip, 1 optionASkip and 2 optionBSkip.
    if (line.endMark > 0) this.addReward();
    else this.play(lineOf(this.thread, [line.natureSkip, line.optionASkip, line.optionBSkip][answer]));
  }

  private offer(line: Line): void {
    // The section is kept here, so the reply names the talk in which the choice was offered.
    const { showingSectionId: sectionId, thread, answers } = this;
    const node = this.add(line, '.');
    // Without a callback the dots don't stop by themselves; choose has to clear the node's timers.
    type(node);
    answers.active = true;
    const choose = (option: 1 | 2, text: string) => (): void => {
      answers.active = false;
      // Must be done, or the next tick would write dots over the answer.
      ITimer.clearAll(node);
      say(node, dark(text));
      const { senderId, senderType } = thread;
      // The next choice may be answered alike before this one is confirmed: both have to go out.
      MyServer.deliver('message/ReplyMessage', { senderId, senderType, sectionId, option });
      this.goOn(line, option);
    };
    for (const [i, text] of [line.optionA, line.optionB].entries())
      fill(answers.children[i], { content: short(text), '': choose(i ? 2 : 1, text) });
  }

  // ---- the reward ----

  private addReward(): void {
    const { talk, thread } = this;
    if (!talk) return;
    const { sectionId, messageType } = talk;
    // A type without a table entry gives item 0 and number 0 instead of an error.
    const { rewardItem = 0, rewardNum = 0 } = CDMassageType.getData(messageType) ?? {};
    const row = this.append('reward_show');
    const cell = GameItemUtils.setRewardItemDef(NodeUtils.need(row, 'reward_item'));
    GameItemUtils.showAllForRewardType(cell, rewardItem, rewardNum, E_RewardType.Res, true);
    const draw = (): void => {
      // Read anew with each draw, so the same row changes from button to receipt once the reward
      // time is set.
      const isTaken = talk.recvRewardTime > 0;
      fill(row, { card: !isTaken, reward_item: !isTaken, btn_take: !isTaken, receive_state: isTaken });
    };
    follow(row, draw, [MessageContent, E_MessageContent.RECV_REWARD_TIME]);
    endMark(sectionId).value = 1;
    const take = async (): Promise<void> => {
      const { senderId, senderType } = thread;
      // A failed claim leaves the mark and the counter alone, and the button can be pressed again.
      if (!(await claim('message/RecvMessageReward', { senderId, senderType, sectionId }))) return;
      endMark(sectionId).text = '';
      // With a limit of 5, the fifth claim and each later one set the rest to a minute from now.
      if (++this.dealNum >= contactNoDealLimit) seenMarks.message.value = ITimer.getClientTime() + E_Timer.Minute;
    };
    fill(cell, { '': take });
    fill(row, { btn_take: take });
    // The quest that has led the player here is about this reward.
    const quest = CDMainQuest.getData(GuideWeak.getMainTask()?.taskId);
    const isAsked = !!quest && MESSAGE_QUESTS.includes(quest.questType) && quest.param[0] === thread.senderId;
    if (isAsked && !talk.recvRewardTime) addHandLight(NodeUtils.need(row, 'btn_take'), 0, 0, 270, 0.5, true);
  }
}

/** Dots run until the text is there, or for ever. */
function type(node: SceneNode, done?: () => void): void {
  let ticks = 0;
  const tick = (): void => {
    ticks++;
    // At 100 ms a tick the text comes after 900 ms. The loop is cleared first, since a tenth tick
    // would write dots over the text.
    if (done && ticks === TYPING_TICKS) {
      ITimer.clear(node, tick);
      done();
    } else say(node, dark(DOTS[(ticks - 1) % DOTS.length]));
  };
  ITimer.loop(DOT_MS, node, tick);
}
