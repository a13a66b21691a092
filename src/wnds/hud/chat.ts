// The way into the chat, with the latest lines sliding by.

import { IAsync } from '../../api/event/IAsync';
import { Button } from '../../api/nodes/button/Button';
import { NodeUtils } from '../../api/nodes/utils/NodeUtils';
import { ITimer } from '../../api/timer/ITimer';
import { MyServer } from '../../data/MyServer';
import { animate, characters, escapeText, RichText, type SceneNode, stopMotions } from '../../engine';
import { E_AsyncEvent, E_ChatContentType, E_GameFeature } from '../../shared/enums';
import { readCard, STAR } from '../chat/messages';
import { SDChat } from '../chat/SDChat';
import { fill } from '../kit/fill';
import { FeatureUnLockUtils } from '../utils/FeatureUnLockUtils';
import { GameParamUtils } from '../utils/GameParamUtils';
import { pages } from '../utils/pages';
import { RedPointUtils } from '../utils/RedPointUtils';

/**
 * Wires the chat box of a hud: a tap opens the chat, a badge counts what is unread, and a bubble
 * shows new messages one by one. Each message that arrives is shortened, coloured and put in a
 * queue; a check on every frame takes the next one when the last has had its time. The first line
 * unfolds the bubble, later ones slide in from one side while the old one leaves. Queue and timing
 * belong to one call of showLines, so huds do not share them.
 */
export interface ChatLine {
  readonly content: string;
  readonly contentType?: E_ChatContentType;
  readonly sender?: { readonly playerId?: string; readonly nickname?: string };
}

const PRIVATE = 'private';
/** In a busy channel the older ones are passed over. */
const MOST_WAITING = 20;
/** On the two lines of the bubble, besides the brackets. */
const MOST_LETTERS = 22;
/** Letters of alphabets are narrower than characters, but break as words. */
const LETTER_WIDTH = 0.7;
/**
 * In milliseconds, like the frame time; the two below are in seconds, as animate takes them.
 */
const SHOWN_MS = 2000;
const SLIDE_S = 0.5;
const OPEN_S = 0.3;

export function initChatEnter(hud: SceneNode): void {
  const box = NodeUtils.need(hud, 'chat_bg');
  GameParamUtils.auditingHideBtn(box, () => FeatureUnLockUtils.lockFeatureBtnInMain(box, E_GameFeature.Chat, true));
  const open = (): void => pages.chat.open();
  fill(box, { btn_chat: open });
  Button.addDefaultListener(NodeUtils.need(box, 'line_chat'), open, 'none');

  const enter = NodeUtils.need(box, 'chat_enter');
  const unread = NodeUtils.need(enter, 'un_read_num');
  // No sum is ever -1, so the first count writes its number even when that is 0.
  let shown = -1;
  const count = (): void => {
    if (!enter.activeInHierarchy) return;
    // Each of the two stars adds one: 3 unread messages and both stars show 5.
    const stars = Number(RedPointUtils.meetingStarCanSendHero()) + Number(RedPointUtils.meetingStarCanReceiveReward());
    const sum = SDChat.getUnreadCount() + stars;
    if (unread.parent) unread.parent.active = sum > 0;
    if (sum !== shown) fill(unread, { '': sum });
    shown = sum;
  };
  ITimer.frameLoop(1, enter, count);
  count();
  showLines(NodeUtils.need(enter, 'line_chat'));
}

function showLines(line: SceneNode): void {
  const waiting: string[] = [];
  const content = NodeUtils.need(line, 'content', RichText);
  const { node } = content;
  // Read before anything moves; later slides shift the node, and all of them must end here.
  const restY = node.y;
  let isOpen = false;
  let freeAt = 0;
  line.active = false;
  line.scaleX = 0;

  const slide = (text: string): void => {
    const dy = (content.lineHeight + content.size) / 2;
    // The copy has to be made while the node still holds the old text. It slides out and destroys
    // itself, while the node itself goes on with the new text.
    const leaving = NodeUtils.instantiate(node);
    line.addChild(leaving);
    animate(leaving, [{ to: { y: restY - dy, opacity: 0 }, in: SLIDE_S }, () => leaving.destroy()]);
    content.text = text;
    stopMotions(node);
    animate(node, [{ set: { y: restY + dy, opacity: 0 } }, { to: { y: restY, opacity: 255 }, in: SLIDE_S }]);
  };
  const next = (): void => {
    // While the box is hidden the lines stay in the queue and nothing is lost but what exceeds its
    // limit.
    if (!waiting.length || !line.parent?.activeInHierarchy || ITimer.getFrameTime() < freeAt) return;
    const text = waiting.shift() as string;
    if (!isOpen) {
      isOpen = line.active = true;
      animate(line, [{ set: { opacity: 0 } }, { to: { scaleX: 1, opacity: 255 }, in: OPEN_S }]);
      content.text = text;
      freeAt = ITimer.getFrameTime() + SHOWN_MS;
      return;
    }
    // The slide is added to the reading time: 500 + 2000 ms until the next line.
    freeAt = ITimer.getFrameTime() + SLIDE_S * 1000 + SHOWN_MS;
    slide(text);
  };
  ITimer.frameLoop(1, line, next);
  IAsync.on(E_AsyncEvent.AddChatMsg, line, (channel, message) => {
    const { sender, ...said } = message as ChatLine;
    // What the player himself writes in private is not announced to him.
    if (channel === PRIVATE && sender?.playerId === MyServer.sdPlayer.playerId) return;
    const name = sender?.nickname || '神秘玩家';
    const where = SDChat.getChannelName(channel);
    // Name and channel use up the same room: with 4 and 2 characters, 16 of 22 are left. The text
    // is cut before it is escaped, so that no escape sequence is counted or torn apart.
    const shown = cut(read(said), MOST_LETTERS - widthOf(name) - widthOf(where));
    waiting.push(`<color=#fbe16a>【${escapeText(where)}】</c><color=#c16f4f>${escapeText(name)}</c>：${escapeText(shown)}`);
    if (waiting.length > MOST_WAITING) waiting.shift();
  });
}

const widthOf = (text: string): number => characters(text).reduce((sum, char) => sum + (char < '\u2000' ? LETTER_WIDTH : 1), 0);

/**
 * The first character that goes beyond the room ends the text: with room 3, "Hi你好" measures 0.7,
 * 1.4, 2.4, 3.4 and becomes "Hi你…". The dots are not counted, and without any room they are all
 * that remains.
 */
function cut(text: string, room: number): string {
  const chars = characters(text);
  let width = 0;
  const end = chars.findIndex((char) => {
    width += widthOf(char);
    return width > room;
  });
  return end < 0 ? text : `${chars.slice(0, end).join('')}…`;
}

/** What is no card is shown as it came. */
function read({ content, contentType }: ChatLine): string {
  if (contentType === E_ChatContentType.MeetingStar) return STAR;
  const card = contentType === E_ChatContentType.Card ? readCard(content) : null;
  // A card without content gives an empty text, not its raw form.
  return String(card ? (card['content'] ?? '') : content).replaceAll('<br/>', '');
}
