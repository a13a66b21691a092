// The ability chamber's game: the player digs his way down, a pickaxe for each blow.
import { AudioMgr } from '../../../../api/audio/AudioMgr';
import { NodeUtils } from '../../../../api/nodes/utils/NodeUtils';
import { SuspendTip } from '../../../../api/nodes/wnd/SuspendTip';
import { ITimer } from '../../../../api/timer/ITimer';
import { StringUtils } from '../../../../api/utils/StringUtils';
import { MyServer } from '../../../../data/MyServer';
import { VenueGame } from '../../../../data/struct';
import { animate, type SceneNode } from '../../../../engine';
import { E_BIZVenueType, E_ItemValueType, E_ResId, E_WeChatShareType } from '../../../../shared/enums';
import { CUSTOMERS } from '../../../../shared/server_data/SDConnectGame';
import { SDGameMining } from '../../../../shared/server_data/SDGameMining';
import { fill } from '../../../kit/fill';
import { follow } from '../../../kit/follow';
import { ask } from '../../../kit/requests';
import { countRes } from '../../../kit/resCounter';
import { CommonEffectUtils } from '../../../utils/CommonEffectUtils';
import { flyToUI, showAddEffect } from '../../../utils/itemEffects';
import { VenueGameWnd } from '../VenueGameWnd';
import { findIcon, MiningBoard } from './MiningBoard';

/**
 * Lets the player dig cell by cell, with the server deciding what each blow brings. A tap comes
 * from the board to dig, which checks it against the local record, swings the pickaxe at once and
 * sends the request; sound, splinters and the find wait for the reply. The ground itself is
 * redrawn only through draw, which follows changes of the game's record, so dig never touches the
 * board's cells. An empty map is requested on opening.
 */
const REQUEST_PAUSE_MS = 1000;
/** What was found flies for so long. */
const FLIGHT_MS = 750;

/** Where each find is counted. */
const COUNTERS: Readonly<Record<number, string>> = {
  [E_ResId.SuperCrystal]: 'energy_num',
  [E_ResId.Coin]: 'coin_num',
  [E_ResId.Diamond]: 'diamond_num',
  [E_ResId.Pickaxe]: 'pickaxe_num',
};

export class WndMining extends VenueGameWnd {
  /**
   * Static, so that it outlives the window: closing and opening again within the pause sends no
   * second request.
   */
  private static lastReqUpdateTime = 0;
  protected override readonly shareType = E_WeChatShareType.AddPickaxes;
  private board!: MiningBoard;

  constructor() {
    super(E_BIZVenueType.AbilityChamber, 'mining');
  }

  override init(): void {
    // Without a game there is nothing to draw, so the window closes before its layout is loaded.
    if (!this.game) {
      SuspendTip.add('异能室未开启');
      this.close();
      return;
    }
    this.loadUIPrefab('ui/small_game/mining/mining');
    if (!this.game.map.size()) this.reqUpdateMap();
  }

  private reqUpdateMap(): void {
    const now = ITimer.getServerTime();
    // A call 400 ms after the last request is dropped, not put off; one after exactly 1000 ms goes
    // through.
    if (now - WndMining.lastReqUpdateTime < REQUEST_PAUSE_MS) return;
    WndMining.lastReqUpdateTime = now;
    void MyServer.deliver('business/venue/game/GenerateGameMiningMap', { isOneClickClaim: true });
  }

  override initPrefabUI(): void {
    this.click('btn_back', () => this.close());
    this.click('btn_add', this.buySteps);
    const digits = StringUtils.getBigNumberCompleteShow;
    this.followSteps({ pickaxe_num: (held, most) => `${held}/${most}`, left_num_1040: String }, 'recover_time', '下次恢复\n');
    // The new amount is held back for as long as the icon flies, so that the number changes when
    // the find arrives.
    countRes(this.need('energy_num'), E_ResId.SuperCrystal, { text: StringUtils.getBigNumberShow, delayMs: FLIGHT_MS, shake: 'change' });
    countRes(this.need('coin_num'), E_ResId.Coin, { text: digits, gainSize: 0, shake: 'never' });
    countRes(this.need('diamond_num'), E_ResId.Diamond, { text: digits, delayMs: FLIGHT_MS, gainSize: 30, shake: 'never' });

    this.board = new MiningBoard(this.need('ground'), this.need('cell'), (index, cell) => this.dig(index, cell));
    // Reads the game anew at each call, since the record may have changed or be absent; without
    // one the depth shows 0m and the cells stay as they are.
    const draw = (): void => {
      fill(this, { current_deep: `${this.game?.level ?? 0}m` });
      if (this.game) this.board.refresh(this.game);
    };
    follow(this, draw, VenueGame);
  }

  private async dig(index: number, node: SceneNode): Promise<void> {
    const { game } = this;
    if (!game) return;
    if (!SDGameMining.isCanDig(index, game)) {
      // Dug already, or with nothing open beside it.
      if (game.getMap(index)) CommonEffectUtils.shake(node);
      return;
    }
    // Comes after the check of the cell, so a tap on ground that can't be dug never gets as far as
    // the question of steps.
    if (!this.hasStep()) return;
    // Read before the request, because the record may no longer hold this cell's kind once the
    // reply is there.
    const kind = game.getMap(index)?.getValue(E_ItemValueType.GridType) ?? 0;
    const pick = this.need('pick');
    // The pickaxe belongs to another parent than the cell, so the cell's place is converted into
    // that parent's coordinates first.
    Object.assign(pick, NodeUtils.coverNodePos(node, pick.parent as SceneNode));
    // Not awaited: the swing of 0.12 s and the fading of 0.15 s run while the request is under
    // way, and the tap is answered at once.
    animate(pick, [
      { set: { opacity: 255, angle: 40 } },
      { to: { angle: -30 }, in: 0.12, ease: 'quadIn' },
      { to: { opacity: 0 }, in: 0.15 },
    ]);
    const reply = await ask('business/venue/game/DigGameMining', { index });
    // The window may have been closed during the wait, and all that follows works on its nodes. A
    // failed dig ends here too, with no step traced.
    if (!reply || this.destroyed) return;
    this.traceStep();
    AudioMgr.playEffect(kind === 1 ? 'small_game/mining/soil' : 'small_game/mining/stone');
    const effects = this.need('effects');
    const { x, y } = NodeUtils.coverNodePos(node, effects);
    MiningBoard.showEffect(effects, x, y, kind);
    const { idArr = [], numArr = [] } = reply.reward?.res ?? {};
    // Only the first entry of the reward is shown, and a blow that brought nothing shows no find.
    if (idArr.length) this.showFind(node, idArr[0], numArr[0]);
  }

  /**
   * Customers have no counter in this window and are announced instead. Anything else flies to its
   * counter, or to energy_num if COUNTERS has no entry for it.
   */
  private showFind(node: SceneNode, resId: number, num: number): void {
    if (resId === CUSTOMERS) {
      this.announceCustomers(num);
      return;
    }
    const counter = this.need(COUNTERS[resId] ?? 'energy_num');
    flyToUI(node, counter, findIcon(resId), 0, FLIGHT_MS / 1000, -1, 0.7);
    // The gain is shown 750 ms later, when the flying pickaxe has reached its counter.
    if (resId === E_ResId.Pickaxe) ITimer.once(FLIGHT_MS, this, () => showAddEffect(counter, resId, num));
  }
}
