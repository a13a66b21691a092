// Windows that are looked at, and once more when they are opened anew.
import { vi } from 'vitest';
import type { Wnd, WndClass } from '../../src/api/nodes/wnd/Wnd';
import { WndMgr } from '../../src/api/nodes/wnd/WndMgr';
import { RichText, type SceneNode, Sprite, TextLabel } from '../../src/engine';

/** Worlds in motion, which look different at any time, and what needs more than its arguments. */
export const ALIVE =
  /^(api|arena|royale|battle|heroes in|weapons in|skills in|monsters in|marks in|curses in|scenery|dominator|intro|login|cells|guide|small_game|editor|stroll)|^campaign.(idle|run|auto)|^business.(mansion|hall|street|shop|news)|^com.(toast|notice|network)|^board.(first|third|last|street|jail|new|about|on the|raid|hunt)|^draw.(opening|new|ten)|^guild.main|^reward.(hero|ten)|^service.order|^time_space_relics.battle|^dungeon.inv|^customer.closer|^training.exp/;

export interface Opened {
  readonly wnd: Wnd;
  readonly type: WndClass;
  readonly args: never[];
}

export const push = WndMgr.push.bind(WndMgr) as (type: WndClass, ...args: never[]) => Wnd;

/** Those that open from now on, in this list. */
export function noteOpened(): Opened[] {
  const opened: Opened[] = [];
  vi.spyOn(WndMgr, 'push').mockImplementation(((type: WndClass, ...args: never[]) => {
    const wnd = push(type, ...args);
    opened.push({ wnd, type, args });
    return wnd;
  }) as never);
  return opened;
}

/** All texts and pictures, with the names above them. Some pictures are a matter of chance. */
export function look(node: SceneNode = WndMgr.baseLayer, path = ''): string[] {
  if (!node.active || node.name === 'suspend_tip') return [];
  const at = `${path}/${/^my_game_node/.test(node.name) ? '' : node.name}`;
  const text = (node.get(TextLabel) ?? node.get(RichText))?.text.trim();
  const picture = node.get(Sprite)?.frame?.path ?? '';
  const what = text || (picture.includes('/') && !/mark_\d|new_guide|icon.star|camp.._big/.test(picture) ? picture : '');
  return [...(what ? [`${at.split('/').slice(-3).join('/')}: ${what}`] : []), ...node.children.flatMap((child) => look(child, at))];
}

/** What only the first list has. */
export const without = (
  list: readonly string[],
  other: readonly string[],
  isSame = (a: string, b: string): boolean => a === b,
): string[] => {
  const left = [...other];
  return list.filter((one) => {
    const at = left.findIndex((two) => isSame(one, two));
    if (at >= 0) left.splice(at, 1);
    return at < 0;
  });
};
