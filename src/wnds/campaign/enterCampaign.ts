// The ways into the campaign's window. Whoever comes into a chapter for the first time sees the star map.
import { Loader } from '../../api/io/Loader';
import { WndMgr } from '../../api/nodes/wnd/WndMgr';
import { MyServer } from '../../data/MyServer';
import { WndTrans } from '../login/WndTrans';
import type { BattleVisit } from '../utils/JumpPageUtils';
import { WndBgHangupBattle } from './WndBgHangupBattle';
import { WndChapterSelect } from './WndChapterSelect';

type Arrived = (() => unknown) | null;

const seenKey = (): string => `${MyServer.sdPlayer.playerId}_select_chapter_map`;
const seenChapter = (): number => Number(Loader.getLocalStorage(seenKey())) || 0;

/** The star map of this chapter was seen. */
export function saveSelected(): void {
  const { chapterId } = MyServer.sdPlayer.chapter;
  if (chapterId > seenChapter()) Loader.setLocalStorage(seenKey(), `${chapterId}`);
}

/** From the mansion only the very first chapter is announced, after a won battle each new one. */
function isFirstVisit(visit: BattleVisit): boolean {
  const { chapterId, bossLevel, autoFightId } = MyServer.sdPlayer.chapter;
  const counts = visit === 'win' || (visit === 'home' && chapterId === 1);
  return counts && bossLevel === 1 && autoFightId === 1 && seenChapter() < chapterId;
}

/** Without anything to do afterwards the star map comes alone, and leads on to the campaign. */
export function enterCampaign(arrived: Arrived = null, visit: BattleVisit = 'jump'): void {
  const isFirst = isFirstVisit(visit);
  if (isFirst && !arrived) WndChapterSelect.open(true);
  const then: Arrived =
    isFirst && arrived
      ? () => {
          WndChapterSelect.open(true);
          arrived();
        }
      : arrived;
  if (WndMgr.isWindowsInStack(WndChapterSelect)) then?.();
  else openCampaign(then);
}

/** Behind a curtain, unless the window is open beneath others. */
export function openCampaign(arrived: Arrived = null): void {
  const open = (lift?: () => void): void => {
    WndBgHangupBattle.open(lift);
    arrived?.();
  };
  if (WndMgr.isWindowsInStack(WndBgHangupBattle)) open();
  else WndTrans.open(open, '踢馆');
}
