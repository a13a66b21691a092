// Looks that the player has just won. They are presented one by one, when nothing else wants his attention.

import { WndMgr } from '../../../api/nodes/wnd/WndMgr';
import { ITimer } from '../../../api/timer/ITimer';
import { CDMansionSkin, CDPlayerSkin } from '../../../data/excel';
import { E_ClientWeakGuide, E_MutualExclusionWnd } from '../../../shared/enums';
import { celebrations } from '../../com/comHooks';
import { oncePerLogin } from '../../kit/oncePerLogin';
import { onTurn } from '../../kit/Poster';
import { GuideMain } from '../../new_guide/GuideMain';
import { GuideWeak } from '../../new_guide/GuideWeak';
import { pages } from '../../utils/pages';
import { WndUtils } from '../../utils/WndUtils';

class NewSkins {
  private readonly waitToOpenList: number[] = [];
  private shown = 0;

  constructor(
    private readonly turn: E_MutualExclusionWnd,
    private readonly guide: E_ClientWeakGuide,
    private readonly present: (id: number) => unknown,
  ) {}

  /** What was won before this moment of the login is old. */
  readonly startCheck = oncePerLogin(() => {
    const { waitToOpenList } = this;
    waitToOpenList.length = 0;
    onTurn(
      this.turn,
      () => waitToOpenList.length > 0 && !GuideMain.isPopupOpen() && !celebrations.some((wnd) => WndMgr.isWindowsInStack(wnd)),
      () => {
        this.shown = waitToOpenList.shift() ?? 0;
        this.present(this.shown);
        if (!waitToOpenList.length) ITimer.frameLoop(1, WndMgr.gameRunNode, this.leadOn);
      },
    );
  });

  /** Once the player has seen it, a hand shows him where to put it on. */
  private readonly leadOn = (): void => {
    if (WndUtils.isHaveWndOrNodeInStack() || pages.playerSkin.isOpen || pages.mansionSkin.isOpen) return;
    ITimer.clear(WndMgr.gameRunNode, this.leadOn);
    if (pages.mansion.isOnTop()) GuideWeak.startClientGuide(this.guide, [this.shown]);
  };

  checkToOpen(id: number): void {
    if (!this.waitToOpenList.includes(id)) this.waitToOpenList.push(id);
  }
}

export const newPlayerSkins = new NewSkins(E_MutualExclusionWnd.PlayerSkinUnlock, E_ClientWeakGuide.ReplacePlayerSkin, (id) => {
  const row = CDPlayerSkin.getData(id);
  if (row) pages.playerSkin.open(row);
});
export const newMansionSkins = new NewSkins(E_MutualExclusionWnd.MansionSkinUnlock, E_ClientWeakGuide.ReplaceMansionSkin, (id) => {
  const row = CDMansionSkin.getData(id);
  if (row) pages.mansionSkin.open(row, false);
});
