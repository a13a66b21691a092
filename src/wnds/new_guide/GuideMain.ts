// The tutorial: which lesson runs, and what others may do meanwhile.
import { WndMgr, type WndOrClass } from '../../api/nodes/wnd/WndMgr';
import { SGuideState } from '../../data/struct_business/guide';
import type { E_Guide_Main } from '../../shared/enums';
import { WndNetLoading } from '../com/WndNetLoading';
import { pages } from '../utils/pages';
import { WndUtils } from '../utils/WndUtils';

export class GuideMain {
  /** Without it no lesson ever runs, and screens leave out all that they do for lessons. */
  static GUIDE_ENABLE = true;
  static guideState = SGuideState.create();
  /** Windows that never cover another one. */
  private static readonly defIgnoredWndList: WndOrClass[] = [];

  static isInGuideOrWaitToGuide(): boolean {
    return GuideMain.guideState.inGuide || !!GuideMain.guideState.loopWait;
  }

  static isStepDone(group: E_Guide_Main, step: number): boolean {
    return (GuideMain.guideState.getSubState(group)?.getState(step) ?? 0) > 0;
  }

  /** Whether the player has this window before him. Asked by many screens in every frame. */
  static isWndInTop(wndClass: WndOrClass, ignoreList: readonly WndOrClass[] | null = null): boolean {
    if (!GuideMain.defIgnoredWndList.length) GuideMain.defIgnoredWndList.push(WndNetLoading);
    if (!WndMgr.isInTop(wndClass, null, GuideMain.defIgnoredWndList, ignoreList)) return false;
    return wndClass !== pages.mansion.wnd || !WndUtils.isHaveWndOrNodeInStack();
  }
}
