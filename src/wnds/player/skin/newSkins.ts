// Looks that the player has just won. They are presented one by one, when nothing else wants his attention.
import { WndMgr } from '../../../api/nodes/wnd/WndMgr';
import { CDMansionSkin, CDPlayerSkin } from '../../../data/excel';
import { E_MutualExclusionWnd } from '../../../shared/enums';
import { WndBattleWin } from '../../battle/ui/WndBattleWin';
import { WndDrawCardResult } from '../../draw_card/WndDrawCardResult';
import { oncePerLogin } from '../../kit/oncePerLogin';
import { onTurn } from '../../kit/Poster';
import { pages } from '../../utils/pages';

class NewSkins {
  private readonly waitToOpenList: number[] = [];

  constructor(
    private readonly turn: E_MutualExclusionWnd,
    private readonly present: (id: number) => unknown,
  ) {}

  /** What was won before this moment of the login is old. */
  readonly startCheck = oncePerLogin(() => {
    const { waitToOpenList } = this;
    waitToOpenList.length = 0;
    onTurn(
      this.turn,
      () => waitToOpenList.length > 0 && ![WndDrawCardResult, WndBattleWin].some((wnd) => WndMgr.isWindowsInStack(wnd)),
      () => this.present(waitToOpenList.shift() ?? 0),
    );
  });

  checkToOpen(id: number): void {
    if (!this.waitToOpenList.includes(id)) this.waitToOpenList.push(id);
  }
}

export const newPlayerSkins = new NewSkins(E_MutualExclusionWnd.PlayerSkinUnlock, (id) => {
  const row = CDPlayerSkin.getData(id);
  if (row) pages.playerSkin.open(row);
});
export const newMansionSkins = new NewSkins(E_MutualExclusionWnd.MansionSkinUnlock, (id) => {
  const row = CDMansionSkin.getData(id);
  if (row) pages.mansionSkin.open(row, false);
});
