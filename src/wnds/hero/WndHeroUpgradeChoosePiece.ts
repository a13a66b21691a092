// The player chooses the pieces of other heroes that pay for a star. A choice is made already; taps change it.
import { NodeUtils } from '../../api/nodes/utils/NodeUtils';
import { PrefabUIWnd } from '../../api/nodes/wnd/PrefabUIWnd';
import { SuspendTip } from '../../api/nodes/wnd/SuspendTip';
import { CDHeroAdvance, CDItemType } from '../../data/excel';
import { MyServer } from '../../data/MyServer';
import type { SceneNode } from '../../engine';
import { E_ResSubType } from '../../shared/enums';
import { SDHero } from '../../shared/server_data/SDHero';
import { showNeed } from '../kit/amounts';
import { closable } from '../kit/closable';
import { fill } from '../kit/fill';
import { fitPanel } from '../kit/fitPanel';
import { GameIconUtils, resIcon } from '../utils/GameIconUtils';
import { choosePieces, usablePieces } from './pieceChoice';

/**
 * Item id to the number of pieces taken from it; an item not chosen has no entry.
 */
type Chosen = Map<number, number>;

/**
 * The window works as a promise: choose opens it, init keeps the resolver in `answer`, and end
 * settles it, with the map after a confirmation or with null from destroy.
 */
export class WndHeroUpgradeChoosePiece extends PrefabUIWnd {
  private pieceMap: Chosen = new Map();
  private answer: ((chosen: Chosen | null) => void) | null = null;

  /** Pieces and their numbers, or null when the player thinks better of it. */
  static choose(heroId: number, column: number, needed: number): Promise<Chosen | null> {
    return new Promise((answer) => WndHeroUpgradeChoosePiece.open(heroId, column, needed, answer));
  }

  override init(heroId: number, column: number, needed: number, answer: (chosen: Chosen | null) => void): void {
    const pieces = usablePieces(heroId, column);
    this.answer = answer;
    this.pieceMap = choosePieces(pieces, needed);
    this.loadUIPrefab('ui/hero/hero_upgrade_choose_piece', () => {
      closable(this);
      if (column === CDHeroAdvance.index.expendAll) fill(this, { 'title_bg/title': '请选择任意格斗家的碎片' });
      fill(this, { empty_tip: !pieces.length });
      // `cells` is declared only below, which works because it is read when a tap asks for a
      // redraw, not while the cell is drawn.
      const draw = (cell: SceneNode, id: number): void => this.drawPiece(cell, id, needed, () => cells.show());
      const cells = this.list('scroll_view_root', 'piece_item', pieces, draw, {
        cellDx: 12,
        cellDy: 12,
        paddingTop: 8,
        autoInMiddle: true,
      });
      fitPanel(this.need('main_box'), this.need('scroll_view_root'));
      this.click('btn_confirm', () => this.confirm(needed));
      this.showSum(needed);
    });
  }

  private get sum(): number {
    return [...this.pieceMap.values()].reduce((sum, count) => sum + count, 0);
  }

  private drawPiece(cell: SceneNode, id: number, needed: number, redraw: () => unknown): void {
    const { quality = 1, sonType } = CDItemType.getData(id) ?? {};
    // Items other than hero pieces have no hero behind them; 0 then hides score and camp.
    const heroId = sonType === E_ResSubType.HeroPiece ? SDHero.getHeroId(id) : 0;
    const [score, camp] = heroId ? [GameIconUtils.getHeroScoreSpr(heroId), GameIconUtils.getHeroCamp(heroId)] : [null, null];
    const held = MyServer.sdPlayer.getRes(id);
    const taken = this.pieceMap.get(id) ?? 0;
    fill(cell, {
      quality_bg: GameIconUtils.getItemQualityBg(quality),
      icon: resIcon(id),
      score: score ? [score, true] : null,
      camp: camp ? [camp, true] : null,
      item_num: taken ? `${taken}/${held}` : held,
      clicked: taken > 0,
      '': () => {
        // A tap on a chosen item drops it whole; otherwise it takes what is still missing, as far
        // as the stock goes. With 40 needed, 30 chosen and 25 held, it takes 10. Once the sum is
        // full the count is 0 and nothing is added until another item is dropped.
        const count = taken ? 0 : Math.min(held, needed - this.sum);
        if (count) this.pieceMap.set(id, count);
        else this.pieceMap.delete(id);
        this.showSum(needed);
        // `taken` belongs to this drawing, so the cell must be drawn again for the next tap to
        // undo this one.
        redraw();
      },
    });
  }

  private showSum(needed: number): void {
    showNeed(NodeUtils.need(this, 'num'), this.sum, needed);
  }

  private confirm(needed: number): void {
    if (this.sum < needed) SuspendTip.add('碎片数量不足');
    else this.end(this.pieceMap);
  }

  private end(chosen: Chosen | null): void {
    const { answer } = this;
    // Emptied before closing: should close lead to destroy, its end(null) finds no resolver and
    // cannot settle the promise with null ahead of the choice.
    this.answer = null;
    // With null the call comes from destroy, so the window is going already.
    if (chosen) this.close();
    answer?.(chosen);
  }

  override destroy(): boolean {
    const done = super.destroy();
    this.end(null);
    return done;
  }
}
