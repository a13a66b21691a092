/*
 * Turns the guild's log entries into coloured lines and lists them in a window, in the reverse of
 * the order in which they were handed over. The wording comes from a table row found by the
 * entry's type, with the entry's values set into it.
 */
import { TimerUtils } from '../../api/timer/TimerUtils';
import { CDGuildLog } from '../../data/excel';
import { escapeText } from '../../engine';
import { closable } from '../kit/closable';
import { copies } from '../kit/copies';
import { fill } from '../kit/fill';
import { fitPanel } from '../kit/fitPanel';
import { GameDescUtils } from '../utils/GameDescUtils';
import type { GuildLogInfo } from './GuildBase';
import { GuildWnd } from './GuildWnd';

/** Names in it are shown as they are, whatever marks they hold. */
export function logText({ logType, time, param }: GuildLogInfo): string {
  // Escaping comes before the text is put together: done on the finished line, it would spoil the
  // colour tag as well. Numbers stay numbers.
  const values = (param as (string | number)[]).map((value) => (typeof value === 'string' ? escapeText(value) : value));
  const text = GameDescUtils.getGuildLogDesc(CDGuildLog.getData(logType)?.text ?? '', logType, values);
  return `<color=#512811>${TimerUtils.getTimeDate(time, 9, '-')}, ${text}</color>`;
}

export class WndGuildLog extends GuildWnd {
  override init(logList: readonly GuildLogInfo[]): void {
    this.loadUIPrefab('ui/guild/guild_log', () => {
      closable(this);
      // toReversed makes a copy, so the caller's list keeps its order.
      copies(this.need('content'), this.need('log_box'), logList.toReversed(), (cell, entry) => fill(cell, { '': logText(entry) }));
      fitPanel(this.need('main_box'), this.need('scroll_view_root'));
    });
  }
}
