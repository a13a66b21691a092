// One line of a talk: who says it, and the words or what they invite to.
import { NodeUtils } from '../../api/nodes/utils/NodeUtils';
import { escapeText, type SceneNode } from '../../engine';
import { E_ChatContentType, E_JumpType, E_ServerActivityType } from '../../shared/enums';
import type { ImMsg } from '../../shared/protocols/serviceProto_imServer';
import { WndBigStarInfo } from '../big_star/WndBigStarInfo';
import { WndBigStarMain } from '../big_star/WndBigStarMain';
import { say } from '../kit/bubble';
import { fill } from '../kit/fill';
import { showPerson } from '../kit/person';
import { JumpPageUtils } from '../utils/JumpPageUtils';
import { readCard, STAR } from './messages';

const { Card, MeetingStar } = E_ChatContentType;
const BUTTON = 72;

interface Said {
  readonly text: string;
  /** Where an invitation leads. */
  readonly button?: readonly [text: string, go: () => unknown];
  /** What a tap on the words tells about it. */
  readonly more?: () => unknown;
}

/**
 * Everything that depends on the kind of message is settled in `read`; here a line differs only by
 * having a button or not.
 */
export function showMessage(line: SceneNode, message: ImMsg): void {
  const { text, button, more } = read(message);
  showPerson(line, message.sender);
  fill(line, { btn_go: !!button, bubble: more });
  // The words come from players, so they are escaped before the colour tags go round them: `<b>`
  // is shown as typed.
  say(line, `<color=#512811>${escapeText(text)}</color>`);
  if (!button) return;
  const [caption, go] = button;
  const node = NodeUtils.need(line, 'btn_go');
  fill(node, { text: caption, '': go });
  const bubble = NodeUtils.need(line, 'bubble');
  // Half the button's height below the bubble's lower edge: with the bubble at -30 and 60 high,
  // the button lies at -30 - 60 - 36 = -126.
  node.y = bubble.y - bubble.height - BUTTON / 2;
  line.height += BUTTON;
}

function read({ content, contentType }: ImMsg): Said {
  if (contentType !== Card && contentType !== MeetingStar) return { text: content };
  // Content that is no card leaves all four undefined. Even a readable card may hold values of any
  // type, hence the checks below.
  const { id, configId, param, content: words } = readCard(content) ?? {};
  if (contentType === MeetingStar) {
    const text = `【偶遇大明星】${STAR}`;
    // Without an id there is nowhere to lead, so the invitation stays as plain words.
    if (typeof id !== 'string') return { text };
    return {
      text,
      button: ['去打CALL', () => WndBigStarMain.checkToOpen(id, Number(configId))],
      more: () => WndBigStarInfo.checkToOpen(id),
    };
  }
  const text = typeof words === 'string' ? words : '';
  // Compared strictly: a `param` that came as a string gives no button.
  const isRoyale = param === E_ServerActivityType.PVPChicken;
  return isRoyale ? { text, button: ['去看看', () => JumpPageUtils.storePage(E_JumpType.BattleTimeExtreme)] } : { text };
}
