// The tiles of the link game: which one is selected, and what becomes of a pair.
import { AudioMgr } from '../../../../api/audio/AudioMgr';
import { Button } from '../../../../api/nodes/button/Button';
import { NodeUtils } from '../../../../api/nodes/utils/NodeUtils';
import { ITimer } from '../../../../api/timer/ITimer';
import type { Drawing, SceneNode } from '../../../../engine';
import { type ConnectItem, type ConnectMap, SDConnectGame, type Spot, State } from '../../../../shared/server_data/SDConnectGame';
import { fill } from '../../../kit/fill';
import { GameIconUtils } from '../../../utils/GameIconUtils';
import { LinkBlock } from './LinkBlock';

/** Neighbours overlap by so much. */
const OVERLAP = 10;
const WAY_MS = 300;

export class LinkBoard {
  /** Taps count. */
  isOpen = false;
  /**
   * The very array handed to show: link empties cells in it, so the caller's map changes too.
   */
  private map: ConnectMap = [];
  private lastBlock: LinkBlock | null = null;
  private paddingLeft = 0;
  private paddingTop = 0;

  /** The pen lies upon the box. `linked` hears of the first tile of each pair and then whether anything can still be done. */
  constructor(
    private readonly box: SceneNode,
    private readonly template: SceneNode,
    private readonly pen: Drawing,
    private readonly linked: (item: ConnectItem, outcome: 'open' | 'cleared' | 'stuck') => unknown,
  ) {}

  show(map: ConnectMap): void {
    this.clear();
    this.map = map;
    const { box, template } = this;
    // The outermost rows and columns of the map aren't counted as tiles. With tiles 90 wide, 10
    // columns and a box of 700, the 8 inner columns take 8 * 80 = 640, which leaves 30 on the
    // left.
    this.paddingLeft = (box.width - (template.width - OVERLAP) * (map[0].length - 2)) / 2;
    this.paddingTop = (box.height - (template.height - OVERLAP) * (map.length - 2)) / 2;
    for (const [row, line] of map.entries()) for (const [col, item] of line.entries()) if (item) this.addTile(row, col, item);
    this.isOpen = true;
  }

  clear(): void {
    this.isOpen = false;
    this.lastBlock = null;
    this.box.clearChildren();
  }

  /** The middle of a cell, from the upper left corner of the box. */
  private place({ row, col }: Spot): { x: number; y: number } {
    // Column 1 is the first inside the box: with a width of 90 and a padding of 30 its middle is
    // at 75. Column 0 gives -5, so a line can also run around the outside. y is negative because
    // rows count downwards.
    const { width, height } = this.template;
    return {
      x: (width - OVERLAP) * (col - 1) + this.paddingLeft + width / 2,
      y: -((height - OVERLAP) * (row - 1) + this.paddingTop + height / 2),
    };
  }

  private addTile(row: number, col: number, item: ConnectItem): void {
    const tile = NodeUtils.instantiate(this.template);
    Object.assign(tile, this.place({ row, col }));
    fill(tile, { '': true, icon: GameIconUtils.getConnectGameResIcon(item.resId) });
    const block = tile.add(LinkBlock);
    block.init(tile, row, col, item);
    Button.addDefaultListener(tile, () => this.tap(block), 'none');
    this.box.addChild(tile);
  }

  private tap(block: LinkBlock): void {
    // A linked tile can still be tapped while it shrinks, but its cell is already null and the tap
    // is dropped.
    if (!this.isOpen || !this.map[block.row][block.col]) return;
    const selected = this.lastBlock;
    if (block === selected) {
      block.setState(State.IDLE);
      this.lastBlock = null;
      return;
    }
    AudioMgr.doNotPlayDefClickEffect();
    // If the two can't be linked, the new tile takes over the selection below.
    if (selected && this.link(selected, block)) return;
    AudioMgr.playEffect('small_game/link_and_see/game_click');
    selected?.setState(State.IDLE);
    block.setState(State.PRESS);
    this.lastBlock = block;
  }

  private link(first: LinkBlock, second: LinkBlock): boolean {
    const { map } = this;
    const way = SDConnectGame.connect(map, first, second);
    if (!way || !first.item) return false;
    AudioMgr.playEffect('small_game/link_and_see/xiaochu');
    this.drawLine(way);
    // The selection is dropped before the tiles go, so the next tap starts a new pair.
    this.lastBlock = null;
    for (const block of [first, second]) {
      // Both cells must be empty before the outcome is worked out, or this pair would still count
      // as one that can be linked.
      map[block.row][block.col] = null;
      block.remove();
    }
    // judgeWin is asked only when no pair is left to link: then the board is either cleared or
    // stuck.
    const outcome = SDConnectGame.canEliminate(map) ? 'open' : SDConnectGame.judgeWin(map) ? 'cleared' : 'stuck';
    this.linked(first.item, outcome);
    return true;
  }

  private drawLine(way: readonly Spot[]): void {
    const { pen } = this;
    pen.clear();
    for (const [i, spot] of way.entries()) {
      const { x, y } = this.place(spot);
      // The first spot sets the start of the line, the others extend it.
      if (i) pen.lineTo(x, y);
      else pen.moveTo(x, y);
    }
    pen.stroke();
    ITimer.once(WAY_MS, pen.node, () => pen.clear());
  }
}
