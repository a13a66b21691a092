// The board itself: its ground, the ring of cells with the piece and the tenants, and the fund's treasure.
import { IAsync } from '../../api/event/IAsync';
import { Loader } from '../../api/io/Loader';
import { MyNode } from '../../api/nodes/MyNode';
import { NodeUtils } from '../../api/nodes/utils/NodeUtils';
import { HashMap } from '../../api/struct/HashMap';
import { ITimer } from '../../api/timer/ITimer';
import { assign } from '../../api/utils/assign';
import { StringUtils } from '../../api/utils/StringUtils';
import { CDDeviceArea, CDMiniWorldCellType } from '../../data/excel';
import { MyServer } from '../../data/MyServer';
import { E_MiniWorldData, E_MiniWorldMgr, MiniWorldData, MiniWorldMgr, type TenantPlayer } from '../../data/struct';
import { SMGBlock, SMGChess, type SMGChessboard } from '../../data/struct_monopoly';
import { animate, Prefab, type SceneNode, stopMotions } from '../../engine';
import {
  E_AsyncEvent,
  E_MGChessboardType,
  E_MiniWorldCellType,
  E_MiniWorldConfig,
  E_MiniWorldEvent,
  E_RedPointType,
} from '../../shared/enums';
import { CEMiniWorldBoard } from '../../shared/excel_extend/board';
import { fill } from '../kit/fill';
import { follow } from '../kit/follow';
import { ask, lookUp } from '../kit/requests';
import { GuideMain } from '../new_guide/GuideMain';
import { guideNode } from '../new_guide/guideNodes';
import { GameItemUtils } from '../utils/GameItemUtils';
import { MonopolyCommonParam } from '../utils/MonopolyCommonParam';
import { RedPointUtils } from '../utils/RedPointUtils';
import { MonopolyBlock } from './MonopolyBlock';
import { EVENT_Show_Block_Pop, MonopolyBlockShow } from './MonopolyBlockShow';
import { MonopolyChess, standPoint } from './MonopolyChess';
import { MonopolyEffectUtils } from './MonopolyEffectUtils';
import { MonopolyScene } from './MonopolyScene';
import { MonopolyScrollBgLayer } from './MonopolyScrollBgLayer';
import { ringPlaces } from './ring';
import { tapOnBoard } from './tapOnBoard';
import { WndMonopolyHappyFund } from './ui/WndMonopolyHappyFund';

const PATH = 'prefabs/ui/monopoly';
/** Heights in the ground. */
const Z = { scrolling: 2, ground: 10001, ring: 10003, pop: 10004, front: 10005 };
/**
 * Just below the piece's 10000 in the ring, so the piece passes in front of the heads.
 */
const Z_TENANT = 9999;
const RING_MARGIN = 68;
/**
 * Used as it is for the timer, and divided by 1000 where a motion wants seconds.
 */
const POP_MS = 2000;
const FADE_SECONDS = 0.618;

/** The state that belongs to a board. */
export const dataOf = ({ isInStreet }: SMGChessboard): MiniWorldData =>
  MyServer.sdPlayer.miniWorldMgr[isInStreet ? 'streetWorld' : 'normalWorld'];

/**
 * Builds itself in stages as prefabs arrive: first the root, then the ground and the ring inside
 * it, and the cells once the ring is there. The piece and the tenants come after the cells,
 * because both look cells up by number. The chessboard record is shared with the other modules, so
 * the layer writes its nodes into it and takes them out again in `destroy`.
 */
export class MonopolyLayer extends MyNode {
  /** Those whose heads are on the board, by cell. They stay until it is closed, even when they have moved out. */
  static readonly tenantMap = new HashMap<number, TenantPlayer>();

  /** The curtain waits until this is 0. */
  unLoadedResCount = 0;
  private readonly miniWorldData: MiniWorldData;

  constructor(private readonly chessboard: SMGChessboard) {
    super();
    chessboard.node = this;
    this.miniWorldData = dataOf(chessboard);
    // Comes before the loads that create the cells of a street.
    if (chessboard.isInStreet) MonopolyCommonParam.randomResBlockInStreetChessboard();
    this.initBg();
    MonopolyBlock.init(chessboard);
  }

  private load(path: string, parent: SceneNode, show: (node: SceneNode) => unknown, isAwaited = true): void {
    // Counted as the load is asked for, so the number is above 0 before the first prefab arrives.
    if (isAwaited) this.unLoadedResCount++;
    Loader.loadRes(`${PATH}/${path}`, 'prefab', (_error, prefab) => {
      if (!(prefab instanceof Prefab) || !parent.isValid) return;
      // Lowered just before `show`, which may start further loads. Those raise it again within the
      // same callback, so a check in a later frame does not take the gap for the end.
      if (isAwaited) this.unLoadedResCount--;
      show(NodeUtils.instantiate(prefab));
    });
  }

  private initBg(): void {
    const { chessboard } = this;
    const { isInStreet } = chessboard;
    this.load(isInStreet ? 'monopoly_street_main' : 'monopoly_main', this, (root) => {
      this.addChildAtOrder(root, 1);
      if (!isInStreet) this.initGround(root);
      this.initPopBlock(root);
      this.load('chessboard', root, (ring) => this.initChessboard(root, ring));
      if (chessboard.id > E_MGChessboardType.FightHall_Chessboard) this.initFundTreasure(root);
      if (isInStreet) root.addChild(new MonopolyScrollBgLayer(), Z.scrolling);
      else MonopolyEffectUtils.backgroundUnlock(root, chessboard.id);

      // A hall goes back to where it was last left; a street keeps the position it has.
      const { x, y } = isInStreet ? this : MonopolyScene.savedPosition();
      this.pos(x, y);
      MonopolyScene.initScale(chessboard);
      // Announces the root. The ground and the ring may still be loading then; `unLoadedResCount`
      // tells about those.
      IAsync.dispatch(E_AsyncEvent.MonopolyLayerCreateDestroy, this, true, isInStreet, root);
    });
  }

  /** On the last board some of it stands before the ring. */
  private initGround(root: SceneNode): void {
    const { id } = this.chessboard;
    this.load(`chessboard_bg/chessboard_bg_${id}`, root, (ground) => {
      root.addChild(ground, Z.ground);
      if (id !== E_MGChessboardType.TherapyRoom_Chessboard) return;
      // Adding a piece to the root takes it from the ground, so the loop runs over a copy of the
      // children. The front height of 10005 puts it over the ring's 10003.
      for (const piece of [...ground.children]) if (!/^down_[12]$/.test(piece.name)) root.addChild(piece, Z.front);
    });
  }

  private initChessboard(root: SceneNode, ring: SceneNode): void {
    const { chessboard } = this;
    root.addChild(ring, Z.ring);
    const places = ringPlaces(chessboard.id, chessboard.config?.cellCount ?? 0);
    // Side cells copy the first template, corners the second; `isCorner` as 0 or 1 is the index.
    const templates = [NodeUtils.need(ring, 'block_1'), NodeUtils.need(ring, 'block_2')];
    for (const { cellNum, x, y, isCorner, isMirrored } of places) {
      const node = NodeUtils.instantiate(templates[Number(isCorner)]);
      node.active = true;
      assign(node, { x, y });
      // Multiplied rather than set, to keep the template's own scale: 0.8 becomes -0.8.
      if (isMirrored) node.scaleX *= -1;
      // Lower cells are drawn in front: y -200 gives 200, y 150 gives -150.
      ring.addChild(node, -y);
      this.createBlock(node, cellNum, x, y);
    }
    const first = chessboard.getBlock(1)?.showNode;
    // The cell a quarter of the way round from the first: with 24 places it is number 7. Together
    // the two cells give the extent of the ring.
    const left = chessboard.getBlock(places.length / 4 + 1);
    if (first && left?.showNode) {
      // The size is worked out from the middle. A first cell at y -300 with height 100 gives 300 +
      // 50 + 68 = 418; a quarter cell at x -310 with width 120 gives 620 + 120 + 68 = 808.
      ring.height = Math.abs(first.y) + first.height / 2 + RING_MARGIN;
      ring.width = 2 * Math.abs(left.posX) + left.showNode.width + RING_MARGIN;
    }
    NodeUtils.updateAlignment(root);
    // Needs the height set above, and follows the alignment so that this y is the one that stays:
    // a height of 418 gives 209 plus the fixed offset.
    ring.y = ring.height / 2 + E_MiniWorldConfig.ChessBoardDy;
    this.initChess(ring);
    this.initTenantPlayer(ring);
    chessboard.boardNode = ring;
  }

  private createBlock(showNode: SceneNode, cellNum: number, posX: number, posY: number): void {
    const { chessboard } = this;
    const config = CEMiniWorldBoard.getCell(chessboard.id, cellNum);
    // Position and view are kept together, as `standPoint` reads the view and falls back on the
    // position.
    const block = assign(SMGBlock.create(), { chessboard, config, posX, posY, cellNum, showNode });
    MonopolyBlockShow.addBlock(block, showNode);
    chessboard.putBlock(cellNum, block);
  }

  private initChess(ring: SceneNode): void {
    const { chessboard, miniWorldData } = this;
    // A position of 0 or none means the first cell.
    const cell = chessboard.getBlock(miniWorldData.pos || 1);
    if (!cell) {
      console.warn(`未找到对应的格子 ${miniWorldData.pos}`);
      return;
    }
    const { x: posX, y: posY } = standPoint(cell);
    const { action, stepNum } = miniWorldData;
    // An existing chess record is reused and brought up to date. The action and the step count go
    // along because `MonopolyChess` resumes them when its node is shown.
    const chess = assign((chessboard.curChess ??= SMGChess.create()), { posX, posY, standBlock: cell, action, stepNum });
    MonopolyChess.init(chessboard, chess, ring);
  }

  // ---- tenants ----

  private initTenantPlayer(ring: SceneNode): void {
    const { chessboard, miniWorldData } = this;
    const show = (cells: readonly number[]): void => {
      for (const cellNum of cells) this.showTenant(ring, cellNum);
    };
    const showAll = (): void => show(miniWorldData.getTenantPlayerKeys());
    const update = async (): Promise<void> => {
      const reply = await ask('mini_world/MWUpdateTenant', {});
      // The board may have been closed while the request was under way. Without a reply there are
      // no new cells to show.
      if (ring.isValid) show(reply?.newTenantCellArr ?? []);
    };
    update();
    chessboard.on(E_MiniWorldEvent.AddNewTenant, ring, () => void update());
    const isHall = !chessboard.isInStreet;
    // Halls also react to changes of the tenant data. A street relies on the lap flag and on
    // `AddNewTenant`.
    follow(
      ring,
      showAll,
      [MiniWorldMgr, E_MiniWorldMgr.IS_RUNED_CIRCLE],
      ...(isHall ? [[MiniWorldData, E_MiniWorldData.TENANT_PLAYER] as const] : []),
    );
  }

  private showTenant(ring: SceneNode, cellNum: number): void {
    const cell = this.chessboard.getBlock(cellNum);
    if (!cell) console.warn(`没有对应格子序号的格子${cellNum}`);
    const { tenantMap } = MonopolyLayer;
    const tenant = this.miniWorldData.getTenantPlayer(cellNum);
    // Read before the `put` below, which would make every tenant look shown already.
    const isShown = !!tenantMap.get(cellNum);
    // Whoever has moved in since gets no head, but it is he who pays.
    if (cell && tenant) tenantMap.put(cellNum, tenant.clone())?.destroy();
    if (!cell || isShown) return;
    const sign = NodeUtils.instantiate(NodeUtils.need(ring, 'tenant'));
    assign(sign, { active: true, x: cell.posX, y: cell.posY - 70 });
    ring.addChild(sign, Z_TENANT);
    // Picture 1 stands in when the tenant's data or avatar is missing.
    GameItemUtils.showPlayerHead(NodeUtils.need(sign, 'head'), tenant?.avatar ?? 1, 1);
    // Up and down by the same 10, so the sign does not drift however long it runs.
    animate(
      sign,
      [
        { by: { y: 10 }, in: 1 },
        { by: { y: -10 }, in: 1 },
      ],
      { times: Infinity },
    );
    // Registered with the sign as the caller. The event carries a cell number, and the sign goes
    // only when it is its own.
    cell.on(E_MiniWorldEvent.RentDestroyTenant, sign, (left) => left === cellNum && sign.destroy());
  }

  // ---- the fund's treasure and the cells' explanations ----

  private initFundTreasure(root: SceneNode): void {
    // Passed as not awaited at the end of the call, so the treasure does not hold the curtain.
    this.load(
      'small_item/fund_treasure',
      root,
      (treasure) => {
        treasure.name = 'fund_treasure';
        treasure.y = 50;
        root.addChild(treasure, Z.pop);
        tapOnBoard(treasure, () => void WndMonopolyHappyFund.reqToOpen());
        RedPointUtils.setRedPoint(treasure, [[E_RedPointType.MonopolyHappyFundHaveFreeTimes]], 0, 1, 85, 85, false, 1.5);
        // In lessons the board is brought back to its origin, so that the treasure can be pointed
        // out.
        if (GuideMain.GUIDE_ENABLE)
          guideNode('monopoly_show_happy_fund_entrance', treasure, () => animate(this, [{ to: { x: 0, y: 0 }, in: FADE_SECONDS }]));

        const pop = NodeUtils.need(treasure, 'coin_pop');
        pop.opacity = 0;
        // Further events are dropped while the bubble runs, about 3.2 seconds in all: two fades of
        // 0.618 and 2 seconds between them.
        let isShowing = false;
        IAsync.on(E_AsyncEvent.ShowCoinPop, treasure, () => {
          if (isShowing) return;
          isShowing = true;
          const end = (): void => {
            isShowing = false;
          };
          animate(pop, [{ to: { opacity: 255 }, in: FADE_SECONDS }, POP_MS / 1000, { to: { opacity: 0 }, in: FADE_SECONDS }, end]);
        });
        const showTotal = async (): Promise<void> => {
          const reply = await lookUp('mini_world/MWMiniGameInfo', { seq: 0 });
          // The bubble may be gone when the answer comes. A reply without a total shows 0.
          if (reply && pop.isValid) fill(pop, { num: StringUtils.getBigNumberCompleteShow(reply.totalReward ?? 0) });
        };
        follow(treasure, showTotal, E_AsyncEvent.ReqToGetHappyFundTotalReward);
      },
      false,
    );
  }

  private initPopBlock(root: SceneNode): void {
    const pop = NodeUtils.need(root, 'block_pop');
    pop.zIndex = Z.pop;
    pop.active = false;
    // Deactivated only after the fade, so the pop can be seen going.
    const hide = (): unknown =>
      animate(pop, [
        { to: { opacity: 0 }, in: FADE_SECONDS },
        () => {
          pop.active = false;
        },
      ]);
    IAsync.on(EVENT_Show_Block_Pop, pop, (cell, kind, param) => {
      const { x, y } = NodeUtils.coverNodePos(cell, root);
      // A fade still running from the last explanation would end by deactivating the pop, and so
      // hide the new one.
      stopMotions(pop);
      assign(pop, { x, y: y - 30, opacity: 255, active: true });
      const { cellType: name = '', tips = '' } = CDMiniWorldCellType.getData(kind) ?? {};
      // An area of devices goes by its own name; without one, or for other kinds, the name of the
      // cell type is used.
      const area = kind === E_MiniWorldCellType.DeviceArea && CDDeviceArea.getData(param)?.name;
      fill(pop, { text: `${area || name}\n${tips}` });
      ITimer.once(POP_MS, pop, hide);
    });
  }

  override destroy(): boolean {
    if (this.destroyed) return false;
    const { chessboard } = this;
    // The static piece may belong to another board by now, which must keep it. For its own piece
    // this stops the polling before the record is destroyed below.
    if (MonopolyChess.chess === chessboard.curChess) MonopolyChess.destroy();
    // The board's record outlives what has listened to it.
    for (const view of [chessboard.boardNode, ...chessboard.getBlockValues().map(({ showNode }) => showNode)])
      if (view) chessboard.offCaller(view);
    chessboard.clearBlockMap(true);
    chessboard.curChess?.destroy();
    assign(chessboard, { curChess: null, node: null, boardNode: null, uiNode: null });
    // The map is static and outlives the layer; left filled, it would make the next board skip
    // those cells as already shown.
    for (const tenant of MonopolyLayer.tenantMap.getValues()) tenant.destroy();
    MonopolyLayer.tenantMap.clear();
    // Sent before the node itself is destroyed, so listeners still receive a living layer.
    IAsync.dispatch(E_AsyncEvent.MonopolyLayerCreateDestroy, this, false);
    return super.destroy();
  }
}
