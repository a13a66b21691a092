// The gravity chamber's game: chips that double. Each move costs a step, for which the server gives something.
import { AudioMgr } from '../../../../api/audio/AudioMgr';
import { IAsync } from '../../../../api/event/IAsync';
import { Loader } from '../../../../api/io/Loader';
import { Button } from '../../../../api/nodes/button/Button';
import { NodeUtils } from '../../../../api/nodes/utils/NodeUtils';
import { SuspendTip } from '../../../../api/nodes/wnd/SuspendTip';
import { HashMap } from '../../../../api/struct/HashMap';
import { ITimer } from '../../../../api/timer/ITimer';
import { CDGameConfig } from '../../../../data/excel';
import { MyServer } from '../../../../data/MyServer';
import { GameReward } from '../../../../data/struct';
import { animate, type NodeTouch, type SceneNode } from '../../../../engine';
import { E_AsyncEvent, E_BIZVenueType, E_ResId } from '../../../../shared/enums';
import { type Cell, canMove, MoveDirection } from '../../../../shared/server_data/SDGame2048';
import { WndGetReward } from '../../../com/WndGetReward';
import { fill } from '../../../kit/fill';
import { countRes } from '../../../kit/resCounter';
import { GameIconUtils, resIcon } from '../../../utils/GameIconUtils';
import { forgetTake, keepTake, restoreTake } from '../take';
import { VenueGameWnd } from '../VenueGameWnd';
import { addChip, emptyBoard, fromText, move, type Step, TOP_VALUE, toText, type Values } from './board2048';
import { G2048Block } from './G2048Block';

/**
 * Plays a 2048 board kept on the device while the server counts the steps. A swipe changes datas
 * at once through board2048's move, and moveTo replays the returned steps on the blocks in map; a
 * new chip and the judgement follow by timer. Gains heard through PlayerResUpdate add up in
 * receiveMap and are stored with the board. When judge finds the board finished, renew shows that
 * sum, wipes the storage and starts afresh.
 */
const GAME = 'game2048';
const SWIPE = 40;
const GLIDE = 0.1;
const NEW_CHIP_MS = 150;
/**
 * The three times build on each other: the glide ends at 100 ms, the chip appears at 150, and
 * judge looks at 200, because that chip may be the one that leaves no move.
 */
const JUDGE_MS = 200;
/** Less than a frame: gains that come together rise as one. */
const COUNTER_MS = 0.618;
/** So long a finished board can be seen. */
const LOOK_MS = 1500;
const LEVELS = 11;

export class Game2048 extends VenueGameWnd {
  /**
   * The truth about the board; map holds the block for each filled cell and has to be changed
   * along with it.
   */
  private datas: Values = emptyBoard();
  private map: (G2048Block | null)[][] = [];
  /** What was won on this board. */
  private readonly receiveMap = new HashMap<number, number>();
  /** New chips that are still to come. */
  private chipsDue = 0;
  /** The board is finished, and the next one still to come. */
  private isFinished = false;

  constructor() {
    super(E_BIZVenueType.GravityChamber, '2048');
  }

  override init(): void {
    this.loadUIPrefab('ui/small_game/gravity_chamber/game_2048');
  }

  override initPrefabUI(): void {
    // A chip that doubles shows its new number at once.
    for (let level = 1; level <= LEVELS; level++) Loader.loadRes(GameIconUtils.get2048GameResIcon(level), null);
    this.click('btn_back', () => this.close());
    for (const [k, box] of this.need('res_list').children.entries()) {
      // The order of the boxes decides which resource they show: the third one, k = 2, stands for
      // Point2048 + 3.
      const resId = E_ResId.Point2048 + 1 + k;
      fill(box, { res_icon: resIcon(resId) });
      countRes(NodeUtils.need(box, 'res_num'), resId, { delayMs: COUNTER_MS, gainRise: 20 });
    }
    const rank = CDGameConfig.getData(this.hall)?.rank ?? [];
    fill(this.need('get_res_box'), { res_icon: resIcon(rank[0]) });
    countRes(this.need('get_res_box/num'), rank[0], { text: (amount) => `x${amount}`, delayMs: COUNTER_MS, gainSize: 36, gainRise: 20 });
    this.followSteps({ 'step_box/count_text': (held, most) => `${held}/${most}` }, 'recover_time');
    this.click('btn_add', this.buySteps);

    this.generateMap();
    // Comes after generateMap, since a save before it would write the empty board over the stored
    // one. Rises alone count: 30 to 45 adds 15, spending adds nothing.
    IAsync.on(E_AsyncEvent.PlayerResUpdate, this, (id, before, now) => {
      if (!rank.includes(id) || now <= before) return;
      HashMap.addV(this.receiveMap, id, now - before);
      this.save();
    });
    this.initMap();
    Button.addDefaultListener(this.need('map_node'), null, 'none', null, null, (touch) => this.swipe(touch as NodeTouch));
    // The stored board may already be finished, if the window was closed while it was being looked
    // at.
    this.judge();
  }

  // ---- the board on the device ----

  private get mapKey(): string {
    // Players who share a device each have their own board.
    return `map2048__${MyServer.sdPlayer.playerId}`;
  }

  /** The stored board with what was won on it, or a new one. */
  private generateMap(): void {
    const stored = fromText(Loader.getLocalStorage(this.mapKey));
    this.datas = stored ?? emptyBoard();
    this.receiveMap.clear();
    if (!stored) {
      addChip(this.datas);
      addChip(this.datas);
      return;
    }
    restoreTake(GAME, this.receiveMap);
  }

  private save(): void {
    Loader.setLocalStorage(this.mapKey, toText(this.datas));
    keepTake(GAME, this.receiveMap);
  }

  // ---- drawing ----

  private initMap(): void {
    this.need('map_node').clearChildren();
    this.map = this.datas.map((line, row) => line.map((value, col) => (value ? this.addBlock({ row, col }) : null)));
  }

  private place({ row, col }: Cell): { x: number; y: number } {
    const { width, height } = this.need('map_node');
    // Centres of the cells, from the upper left corner with y upwards: on a board of 400 by 400,
    // row 1 and column 2 give x = 250, y = -150.
    return { x: (width / 4) * (col + 0.5), y: -(height / 4) * (row + 0.5) };
  }

  private addBlock(cell: Cell): G2048Block {
    const node = NodeUtils.instantiate(this.need('block'));
    node.active = true;
    Object.assign(node, this.place(cell));
    this.need('map_node').addChild(node);
    const block = node.add(G2048Block);
    block.init(NodeUtils.need(node, 'chip'), 0);
    // Assigning n goes through its setter, which draws the picture on the node that init has just
    // handed over; the other way round nothing would be drawn.
    Object.assign(block, cell, { n: this.datas[cell.row][cell.col] });
    return block;
  }

  // ---- playing ----

  private swipe({ x, y, startX, startY, mayTap }: NodeTouch): void {
    const [dx, dy] = [x - startX, y - startY];
    const isMeant = mayTap || Math.max(Math.abs(dx), Math.abs(dy)) > SWIPE;
    // hasStep is asked last, after all reasons to ignore the touch. A tap gets that far as well,
    // but moves nothing without more than 40 units. Equal distances count as vertical.
    if (!isMeant || this.isFinished || !CDGameConfig.getData(this.hall) || !this.hasStep()) return;
    if (Math.abs(dx) > Math.abs(dy)) {
      if (Math.abs(dx) > SWIPE) this.move(dx > 0 ? MoveDirection.Right : MoveDirection.Left);
    } else if (Math.abs(dy) > SWIPE) this.move(dy > 0 ? MoveDirection.Up : MoveDirection.Down);
  }

  private async move(direction: MoveDirection): Promise<void> {
    const steps = move(this.datas, direction);
    // A swipe that moves nothing costs no step and brings no chip.
    if (!steps.length) return;
    for (const step of steps) this.moveTo(step);
    // A count, not a flag: a second swipe within 150 ms leaves two chips to come.
    this.chipsDue++;
    ITimer.once(NEW_CHIP_MS, this, this.generateNewTile, null, undefined, false);
    ITimer.once(JUDGE_MS, this, this.judge);
    this.save();
    // The board has moved, whatever becomes of the line.
    const reply = await MyServer.deliver('business/venue/game/UseVenueGameStep', { venueId: this.hall }, { isKept: true });
    if (reply.isSucc) this.traceStep();
  }

  /**
   * Steps have to be played in their order, as one may start where another ended. For 0 2 2 0 to
   * the left, the third cell's block first merges into the second, then the same block slides on
   * to the first. The block it meets is destroyed before its place in map is taken.
   */
  private moveTo({ from, to, isMerge }: Step): void {
    const block = this.map[from.row][from.col];
    if (!block) return;
    this.map[to.row][to.col]?.node.destroy();
    this.map[from.row][from.col] = null;
    this.map[to.row][to.col] = block;
    Object.assign(block, to);
    if (isMerge) block.n *= 2;
    animate(block.node, [{ to: this.place(to), in: GLIDE }, () => isMerge && mergeEffectShow(block.node)]);
  }

  private readonly generateNewTile = (): void => {
    this.chipsDue--;
    const cell = addChip(this.datas);
    // Two quick slides on a board with one free cell leave two chips due; the first fills the
    // cell, the second finds none.
    if (!cell) return;
    const block = this.addBlock(cell);
    this.map[cell.row][cell.col] = block;
    mergeEffectShow(block.node, 0.1);
    this.save();
  };

  /** A board that is stuck or complete is looked at for a while; then its take is shown, and a new one begins. */
  private readonly judge = (): void => {
    const isComplete = this.datas.some((line) => line.includes(TOP_VALUE));
    if (this.isFinished || (!isComplete && canMove(this.datas))) return;
    this.isFinished = true;
    SuspendTip.add(isComplete ? '已合成2048，重置中...' : '没有可合成的芯片，重置中...');
    // Chips still due are dropped, or they would land on the finished board and be added once more
    // by destroy.
    ITimer.clear(this, this.generateNewTile);
    this.chipsDue = 0;
    ITimer.once(LOOK_MS, this, this.renew);
  };

  private readonly renew = (): void => {
    const take = GameReward.create();
    for (const id of this.receiveMap.getKeys()) take.putRes(id, this.receiveMap.get(id) ?? 0);
    if (take.getResKeys().length) {
      SuspendTip.add('这一局共获得');
      WndGetReward.open(take);
    }
    take.destroy();
    this.isFinished = false;
    // The storage has to be wiped before generateMap, which would otherwise load the finished
    // board again; receiveMap is read above because generateMap clears it.
    Loader.clearLocalStorage(this.mapKey);
    forgetTake(GAME);
    this.generateMap();
    this.initMap();
    AudioMgr.playEffect('2048_reset');
  };

  override destroy(): boolean {
    if (this.destroyed) return false;
    // Chips whose timer hasn't fired go straight into the values, so a board left within 150 ms of
    // a move is stored with them.
    for (; this.chipsDue > 0; this.chipsDue--) addChip(this.datas);
    // Without the prefab the board was never loaded, and saving would replace the stored one with
    // an empty one.
    if (this.prefabUINode) this.save();
    return super.destroy();
  }
}

function mergeEffectShow(node: SceneNode, from = 1): void {
  animate(node, [{ set: { scale: from } }, { to: { scale: 1.2 }, in: 0.1 }, { to: { scale: 1 }, in: 0.1 }]);
}
