// The bathroom's game: tiles lie upon each other, and three of a kind in the tray bring what they show.
import { NodeUtils } from '../../../../api/nodes/utils/NodeUtils';
import { SuspendTip } from '../../../../api/nodes/wnd/SuspendTip';
import { ITimer } from '../../../../api/timer/ITimer';
import { CDGameConfig, CDHotspringGame } from '../../../../data/excel';
import { MyServer } from '../../../../data/MyServer';
import { VenueGame } from '../../../../data/struct';
import { animate, type SceneNode } from '../../../../engine';
import { E_BIZVenueType } from '../../../../shared/enums';
import { CUSTOMERS } from '../../../../shared/server_data/SDConnectGame';
import { SDGame3Tiles } from '../../../../shared/server_data/SDGame3Tiles';
import { fill } from '../../../kit/fill';
import { follow } from '../../../kit/follow';
import { ask } from '../../../kit/requests';
import { singly } from '../../../kit/unhurried';
import { showAddIconEffect } from '../../../utils/itemEffects';
import { WndLinkBag } from '../therapy_room/WndLinkBag';
import { VenueGameWnd } from '../VenueGameWnd';
import { SheepBoard, showItem } from './SheepBoard';

/** Units per millisecond. */
const SPEED = 1300 / 618;
const REQUEST_PAUSE_MS = 1000;
const RESET_MS = 2000;

/**
 * Keeps two views of the board in step: the server's record, and the taps it hasn't confirmed yet.
 * A tapped tile is hidden through flyItemIndexMap while a copy of it flies to the tray; report
 * then asks the server, drops both marks and redraws from the record. Until that reply, a copy
 * holds a place in the tray just as a recorded tile does.
 */
export class WndSheep extends VenueGameWnd {
  /**
   * Shared by all openings of the window, so that opening it again within a second sends no
   * further request.
   */
  private static lastReqUpdateTime = 0;
  private board!: SheepBoard;
  private selItemPrefab!: SceneNode;
  /** Copies on their way into the tray, or waiting there for the server's word. */
  private readonly copies: SceneNode[] = [];

  constructor() {
    super(E_BIZVenueType.Bathroom, 'sheep');
  }

  override init(): void {
    if (!this.game) {
      SuspendTip.add('浴室未开启');
      this.close();
      return;
    }
    this.loadUIPrefab('ui/small_game/sheep/sheep');
    const now = ITimer.getServerTime();
    // Comes after the layout is loaded: a quick reopening skips only the request, not the window.
    if (now - WndSheep.lastReqUpdateTime < REQUEST_PAUSE_MS) return;
    WndSheep.lastReqUpdateTime = now;
    void MyServer.deliver('business/venue/game/GenerateGame3TilesMap', {});
  }

  override initPrefabUI(): void {
    this.selItemPrefab = this.need('sel_item');
    this.board = new SheepBoard(this.need('square_bg'), this.need('sheep_square'), (node, index) => this.take(node, index));
    this.followSteps({ cur_tili: (held, most) => `体力：${held}/${most}` }, 'next_recover');
    this.click('btn_back', () => this.close());
    this.click('btn_add', this.buySteps);
    this.click('btn_bag', () => WndLinkBag.open(this.hall));
    // Tiles in flight are known by their places, which these two would change.
    const isStill = (): boolean => !this.copies.length && this.isOpen();
    // There are only so many a day.
    const isSingle = singly();
    // The checks run from left to right and stop at the first that fails, so nothing is sent while
    // copies are in flight. The message appears only when the request has brought a reply.
    this.click('btn_revoke', async () => {
      if (isStill() && isSingle() && (await ask('business/venue/game/RevokeGame3Tiles', {})))
        SuspendTip.add('已撤回，再次拿取仍需消耗体力');
    });
    this.click('btn_reset', () => isStill() && isSingle() && ask('business/venue/game/ResetGame3Tiles', {}));
    follow(this, this.refreshShow, VenueGame);
  }

  /**
   * A field rather than a method, so that follow and callLater are handed the same bound function.
   */
  private readonly refreshShow = (): void => {
    const { game } = this;
    const level = CDHotspringGame.getData(game?.level);
    if (!game || !level) return;
    this.board.refreshShow(game, level);

    const tray = this.need('sel_item_bg');
    // The tray is rebuilt from the record each time. Copies still in flight lie in another node,
    // fly_item_bg, and are not touched by this.
    tray.clearChildren();
    for (const [i, cell] of game.getTempValues().entries()) {
      const item = NodeUtils.instantiate(this.selItemPrefab);
      item.active = true;
      tray.addChild(item);
      item.x = this.slotX(i);
      showItem(item, cell);
    }
    // Without a row for the hall the free counts are 0. The remainder never falls below zero: 3
    // free and 5 used show 0.
    const { freeRevokeCount = 0, freeResetCount = 0 } = CDGameConfig.getData(this.hall) ?? {};
    fill(this, {
      level: `第${game.level}关`,
      revoke_num: `剩余${Math.max(freeRevokeCount - game.revokeCount, 0)}次`,
      reset_num: `剩余${Math.max(freeResetCount - game.resetCount, 0)}次`,
    });
  };

  /**
   * The centre of a place counted from 0: with a width of 80, place 0 lies at 40 and place 2 at
   * 200.
   */
  private slotX(place: number): number {
    return this.selItemPrefab.width * (place + 0.5);
  }

  private get taken(): number {
    return this.game?.temp.size() ?? 0;
  }

  /** The tile flies to the next free place; what lay beneath it can be seen at once. */
  private take(tile: SceneNode, index: number): void {
    // Copies count as taken: with a limit of 7, 5 tiles in the tray and 2 in flight refuse the
    // next tap. Counting the tray alone would let quick taps overfill it.
    if (this.taken + this.copies.length >= SDGame3Tiles.getMaxTempCount() || !this.hasStep()) return;
    tile.active = false;
    const layer = this.need('fly_item_bg');
    const copy = NodeUtils.instantiate(tile);
    // The tile was hidden just before it was copied, so the copy has to be made visible
    // explicitly.
    Object.assign(copy, { active: true }, NodeUtils.coverNodePos(tile, layer));
    layer.addChild(copy);
    animate(copy, [{ to: { scale: this.selItemPrefab.width / copy.width }, in: 0.5 }]);
    this.copies.push(copy);
    // Must be marked before the redraw, which then passes over this tile and shows what lay
    // beneath it, though the record still holds it.
    this.board.flyItemIndexMap.add(index);
    ITimer.callLater(this, this.refreshShow);

    const fly = (): void => {
      // The way for one frame: at about 2.1 units per millisecond, a frame of 16 ms covers some 34
      // units.
      const way = ITimer.frameDt * SPEED;
      // Reckoned anew each frame, because the goal can move. With 3 tiles in the tray the second
      // copy aims at place 4; once the first is recorded, 4 and 0 give the same place, but three
      // of a kind leaving the tray would shift it.
      const [dx, dy] = [this.slotX(this.taken + this.copies.indexOf(copy)) - copy.x, -copy.y];
      const distance = Math.hypot(dx, dy);
      // The last step is cut to the exact distance. A copy that has already arrived also gets 1
      // here, which avoids dividing by zero.
      const part = distance <= way ? 1 : way / distance;
      copy.x += dx * part;
      copy.y += dy * part;
      // The server hears of them in the order of the taps: one may have lain under another.
      const earlier = this.copies[this.copies.indexOf(copy) - 1];
      if (part < 1 || copy.bag['isSent'] || (earlier && !earlier.bag['isSent'])) return;
      // The loop goes on after landing, so this mark keeps the copy from being reported again in
      // the next frame.
      copy.bag['isSent'] = true;
      void this.report(copy, index);
    };
    ITimer.frameLoop(1, copy, fly);
  }

  private async report(copy: SceneNode, index: number): Promise<void> {
    // Level and number of tiles are noted before the request, to be compared with the record after
    // the reply.
    const level = this.game?.level ?? 0;
    const left = this.game?.map.size() ?? 0;
    const reply = await MyServer.deliver('business/venue/game/TakeGame3Tiles', { index });
    if (this.destroyed) return;
    // Done on failure as well: the record then still holds the tile, and the redraw puts it back
    // in its place.
    this.board.flyItemIndexMap.delete(index);
    this.copies.splice(this.copies.indexOf(copy), 1);
    copy.destroy();
    ITimer.callLater(this, this.refreshShow);
    // Only a confirmed tile counts as a step and can bring a reward.
    if (!reply.isSucc) return;
    this.traceStep();
    // A board that was cleared makes room for the next one; the last level begins anew.
    if (this.game && !reply.res.isReset && this.game.map.size() > left)
      SuspendTip.add(this.game.level > level ? `过关！进入第${this.game.level}关` : '过关！最后一关重新开始');
    const { idArr = [], numArr = [] } = reply.res.reward?.res ?? {};
    if (idArr[0] === CUSTOMERS) this.announceCustomers(numArr[0]);
    else if (idArr.length) showAddIconEffect(this.need('tray'), idArr[0], numArr[0]);
    if (reply.res.isReset) this.showReset();
  }

  private showReset(): void {
    SuspendTip.add('挑战失败，关卡重置中...');
    const board = this.need('square_bg');
    // The whole board is hidden for two seconds, so no tile can be tapped meanwhile; the redraw at
    // the end shows what the record holds by then.
    board.active = false;
    ITimer.once(RESET_MS, this, () => {
      board.active = true;
      this.refreshShow();
    });
  }
}
