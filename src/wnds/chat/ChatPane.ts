/*
 * Draws the messages that `SDChat` holds for a channel into a scroll view and keeps them up to
 * date. Events only raise a flag; the drawing, the marking as read and the hiding happen in a
 * frame loop, and only while the box is visible. Drawing goes on after the last message shown, or
 * starts again when the list no longer holds it.
 */
import { IAsync } from '../../api/event/IAsync';
import { NodeUtils } from '../../api/nodes/utils/NodeUtils';
import { ITimer } from '../../api/timer/ITimer';
import { type SceneNode, ScrollView } from '../../engine';
import { E_AsyncEvent, type E_ChatType } from '../../shared/enums';
import type { ImMsg } from '../../shared/protocols/serviceProto_imServer';
import { isMine, isSame } from './messages';
import { SDChat } from './SDChat';
import { showMessage } from './showMessage';

/** So near to the end counts as being there. */
const NEAR_END = 20;
const SCROLL_SECONDS = 0.618;

/** The talk of one channel. The last line stays in sight, unless the player reads older ones. */
export class ChatPane {
  private readonly content: SceneNode;
  private readonly scroller: ScrollView;
  private last: ImMsg | null = null;
  private isNew = true;
  private followsEnd = true;

  constructor(
    readonly box: SceneNode,
    private readonly templates: SceneNode,
    chatType: E_ChatType,
    private readonly channel: string,
  ) {
    this.content = NodeUtils.need(box, 'content');
    this.scroller = NodeUtils.need(box, 'chat_view', ScrollView);
    IAsync.on(E_AsyncEvent.ChatLogUpdate, box, (_type, updated) => {
      // Only ever raises the flag: news of another channel must not wipe out an update still to be
      // drawn.
      this.isNew ||= updated === channel;
    });
    ITimer.frameLoop(1, box, () => this.update());
    // Even an empty list counts as asked for, so the history is not requested again.
    if (!SDChat.msgListMap.has(channel)) SDChat.reqChatLog(chatType, channel);
  }

  private update(): void {
    if (!this.box.activeInHierarchy) return;
    const isAtEnd = this.scroller.scrolled.y >= this.scroller.maxScroll.y - NEAR_END;
    // While the view still glides to the end it is not there yet. Keeping the old answer lets a
    // message that comes meanwhile be followed, too.
    if (isAtEnd || !this.scroller.isScrolling) this.followsEnd = isAtEnd;
    if (this.isNew) this.draw();
    else if (isAtEnd) SDChat.markRead(this.channel);
    this.hideWhatIsOut();
  }

  private draw(): void {
    this.isNew = false;
    const list = SDChat.msgListMap.get(this.channel) ?? [];
    if (!list.length) return;
    const { last } = this;
    // Compared by `isSame`, because a history that is fetched again brings new objects.
    const shown = last ? list.findLastIndex((one) => isSame(one, last)) : -1;
    const startsAnew = shown < 0;
    if (startsAnew) {
      this.content.clearChildren();
      // Cuts the list that `SDChat` holds, not a copy. Of 130 messages the oldest 30 go; with 80
      // the count is -20 and `splice` removes nothing.
      list.splice(0, list.length - SDChat.MAX_MSG_COUNT);
    }
    // With nothing shown yet, -1 + 1 makes this the whole list.
    for (const message of list.slice(shown + 1)) this.addChatMsg(message);
    this.last = list.at(-1) ?? null;
    if (startsAnew) this.scroller.scrollTo(0, Infinity);
    else if (this.followsEnd) this.scroller.scrollTo(0, Infinity, SCROLL_SECONDS);
  }

  private addChatMsg(message: ImMsg): void {
    const line = NodeUtils.instantiate(NodeUtils.need(this.templates, isMine(message) ? 'right_speaker_prefab' : 'left_speaker_prefab'));
    line.active = true;
    this.content.addChild(line);
    showMessage(line, message);
  }

  /** Long talks are drawn only where they can be seen. */
  private hideWhatIsOut(): void {
    const top = this.scroller.scrolled.y;
    const bottom = top + this.scroller.node.height;
    for (const line of this.content.children) {
      const isSeen = -line.y <= bottom && line.height - line.y >= top;
      line.opacity = isSeen ? 255 : 0;
    }
  }
}
