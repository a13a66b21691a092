// The ways into the campaign's window. Whoever comes into a chapter for the first time sees the star map.

import { Loader } from '../../api/io/Loader';
import { WndMgr } from '../../api/nodes/wnd/WndMgr';
import { MyServer } from '../../data/MyServer';
import { WndTrans } from '../com/WndTrans';
import type { BattleVisit } from '../utils/JumpPageUtils';
import { WndBgHangupBattle } from './WndBgHangupBattle';
import { WndChapterSelect } from './WndChapterSelect';

type Arrived = (() => unknown) | null;

const seenKey = (): string => `${MyServer.sdPlayer.playerId}_select_chapter_map`;

export class WndGameMain {
  /** Without anything to do afterwards the star map comes alone, and leads on to the campaign. */
  static checkSelectAndOpen(visit: BattleVisit, arrived: Arrived = null): void {
    const isFirst = isFirstVisit(visit);
    if (isFirst && !arrived) WndChapterSelect.open(true);
    const then = (): void => {
      if (isFirst && arrived) WndChapterSelect.open(true);
      arrived?.();
    };
    if (WndMgr.isWindowsInStack(WndChapterSelect)) then();
    else WndGameMain.tranToOpen(then);
  }

  /** Behind a curtain, unless the window is open beneath others. */
  static tranToOpen(arrived: Arrived = null): void {
    const open = (lift?: () => void): void => {
      WndBgHangupBattle.open(lift);
      arrived?.();
    };
    if (WndMgr.isWindowsInStack(WndBgHangupBattle)) open();
    else WndTrans.open(open, '踢馆');
  }

  /** The star map of this chapter was seen. */
  static saveSelected(): void {
    if (!WndGameMain.isSelectedInStorage()) Loader.setLocalStorage(seenKey(), `${MyServer.sdPlayer.chapter.chapterId}`);
  }

  static isSelectedInStorage(): boolean {
    return (Number(Loader.getLocalStorage(seenKey())) || 0) >= MyServer.sdPlayer.chapter.chapterId;
  }
}

/** From the mansion only the very first chapter is announced, after a won battle each new one. */
function isFirstVisit(visit: BattleVisit): boolean {
  const { chapterId, bossLevel, autoFightId } = MyServer.sdPlayer.chapter;
  const counts = visit === 'win' || (visit === 'home' && chapterId === 1);
  return counts && bossLevel === 1 && autoFightId === 1 && !WndGameMain.isSelectedInStorage();
}
