// Customers stroll about the halls' boards. They are there for the looks alone, on a clock of their own.
import { IAsync } from '../../../api/event/IAsync';
import { Loader } from '../../../api/io/Loader';
import { MathUtils } from '../../../api/math/MathUtils';
import { Skeleton } from '../../../api/nodes/ani/Skeleton';
import { LabelUtils } from '../../../api/nodes/label/LabelUtils';
import { MyNode } from '../../../api/nodes/MyNode';
import { NodeUtils } from '../../../api/nodes/utils/NodeUtils';
import { WndMgr } from '../../../api/nodes/wnd/WndMgr';
import { ITimer } from '../../../api/timer/ITimer';
import { assign } from '../../../api/utils/assign';
import { CDCustomer, CDMiniWorldConst } from '../../../data/excel';
import { MyServer } from '../../../data/MyServer';
import { SMGCustomer, SMGCustomerMgr, SMGCustomerMove } from '../../../data/struct_monopoly';
import { animate, type Point, Prefab, RichText, type SceneNode } from '../../../engine';
import { E_AsyncEvent, E_BIZConfig, E_BIZVenueType } from '../../../shared/enums';
import { SDMiniWorld } from '../../../shared/server_data/SDMiniWorld';
import { BIZWorld } from '../../business/data/BIZWorld';
import { businessHooks } from '../../business/data/businessHooks';
import { BIZCustomer } from '../../business/data/customer/BIZCustomer';
import { GameIconUtils } from '../../utils/GameIconUtils';
import { findWay, placeOnWalk, planWalk, type ZoneGraph } from './wander';

/**
 * Zones a walk is made of. Z zones are the goals of strolling, T zones are passed on the way, and
 * EnumCount is no zone.
 */
export enum E_MGWalkZone {
  Enter,
  Z1,
  Z2,
  Z3,
  Z4,
  T12,
  T14,
  T23,
  T34,
  Leave,
  EnumCount,
}

const { Enter, Z1, Z2, Z3, Z4, T12, T14, T23, T34, Leave } = E_MGWalkZone;
/**
 * Goals are drawn only from these; the other zones serve as way points, entrance and exit.
 */
const WANDER = [Z1, Z2, Z3, Z4];
/**
 * Which zones can be reached directly from each. No zone leads back to Enter, and Leave is entered
 * only from T34, so a way out from Z1 is Z1, T14, T34, Leave.
 */
export const walkAbleMap: ZoneGraph<E_MGWalkZone> = new Map([
  [Enter, [T14]],
  [Z1, [T12, T14]],
  [Z2, [T12, T23]],
  [Z3, [T34, T23]],
  [Z4, [T34, T14]],
  [T12, [Z1, Z2, T14, T23]],
  [T14, [Z1, Z4, T12, T34]],
  [T23, [Z2, Z3, T12, T34]],
  [T34, [Z3, Z4, T14, T23, Leave]],
]);
/** Nodes of the layout that say where the zones are. */
const ZONE_NODES: Partial<Record<E_MGWalkZone, string>> = {
  [Z1]: 'walk_1',
  [Z2]: 'walk_2',
  [Z3]: 'walk_3',
  [Z4]: 'walk_4',
  [Enter]: 'enter_zone',
  [Leave]: 'leave_zone',
  [T12]: 'trans_zone_1_2',
  [T14]: 'trans_zone_1_4',
  [T23]: 'trans_zone_2_3',
  [T34]: 'trans_zone_3_4',
};

const FRAME_MS = 1000 / 60;
/** Of the constants' table: how many there may be at each board level. */
const CAPS = 901;
const AT_FIRST = 8;
/** With so many in the halls nobody looks at the board. */
const CROWD = 68;
/**
 * Per millisecond, because the walkers' clock counts milliseconds.
 */
const SPEED = E_BIZConfig.CustomerMoveSpeed / 1000;
const SCALE = E_BIZConfig.CustomerSkeletonScale;
const RETRY_MS = 3000;
const BUBBLE = 'Shibboleth';

const isShown = (node: SceneNode): boolean => node.activeInHierarchy;
/**
 * One object shared by all walkers: placeOnWalk fills it, and update copies the values before the
 * next walker overwrites them.
 */
const place = { x: 0, y: 0, dx: 0 };
/**
 * Takes seconds but returns milliseconds: seconds(2, 5) lies between 2000 and 5000.
 */
const seconds = (from: number, to: number): number => 1000 * MathUtils.random(from, to);

export class MGCustomer {
  /** Those of one player last as long as the program runs. */
  static readonly cusMgr = SMGCustomerMgr.create();
  /**
   * Kept across logins. It hangs in the hidden layer and serves as the coordinate space of all
   * walks.
   */
  static walkZoneNode: SceneNode | null = null;
  private static isListening = false;
  /** Layers of the boards that are open. */
  static readonly monopolyNodeList: SceneNode[] = [];

  /** For each login. */
  static init(): void {
    const { cusMgr, monopolyNodeList } = MGCustomer;
    const { playerId } = MyServer.sdPlayer;
    // The same player finds his walkers again after a new login. The clock may go back to 0 only
    // together with an empty map, since the walkers' times are measured on it.
    if (cusMgr.belong !== playerId) {
      cusMgr.clearCustomerMap(true);
      cusMgr.belong = playerId;
      cusMgr.runTime = 0;
    }
    // Lets somebody speak as soon as a board shows walkers.
    cusMgr.nextShibbolethTime = 0;
    monopolyNodeList.length = 0;
    // The flag keeps a second login from registering the listener twice.
    if (!MGCustomer.isListening) IAsync.on(E_AsyncEvent.MonopolyLayerCreateDestroy, MGCustomer, MGCustomer.boardChanged);
    MGCustomer.isListening = true;
    if (MGCustomer.walkZoneNode?.isValid) {
      MGCustomer.initGenerator();
      return;
    }
    // Remembered before loading, so an answer that comes after this node is gone starts no
    // generator.
    const { gameRunNode } = WndMgr;
    Loader.loadRes('prefabs/ui/monopoly/monopoly_customer_walk_zone', 'prefab', (_error, prefab) => {
      if (!(prefab instanceof Prefab)) {
        console.warn('找不到迷你世界行走路径！');
        return;
      }
      // Another login may have loaded the layout in the meantime; then that one is kept.
      if (!MGCustomer.walkZoneNode?.isValid) {
        MGCustomer.walkZoneNode = NodeUtils.instantiate(prefab);
        WndMgr.hideLayer.addChild(MGCustomer.walkZoneNode);
      }
      if (gameRunNode.isValid) MGCustomer.initGenerator();
    });
  }

  /**
   * Keeps the list of open boards free of duplicates. A street board is listed too, but gets no
   * views of walkers.
   */
  private static boardChanged(layer: { name: string }, isOpen: boolean, isStreet = false, root?: { name: string }): void {
    const { monopolyNodeList } = MGCustomer;
    const at = monopolyNodeList.indexOf(layer as SceneNode);
    if (!isOpen && at >= 0) monopolyNodeList.splice(at, 1);
    if (!isOpen || at >= 0) return;
    monopolyNodeList.push(layer as SceneNode);
    if (!isStreet && root) new WalkerViews(root as SceneNode);
  }

  /** Waits until there is a board and a business. */
  private static initGenerator(): void {
    const { gameRunNode } = WndMgr;
    const start = (): void => {
      if (!SDMiniWorld.isOpen(MyServer.sdPlayer) || !BIZWorld.world) return;
      ITimer.clear(gameRunNode, start);
      const { cusMgr } = MGCustomer;
      // Walkers kept from an earlier login go on as they were; only an empty map is filled, with
      // eight strollers and one at the entrance.
      if (!cusMgr.customer.size()) {
        for (let i = 0; i < AT_FIRST; i++) MGCustomer.createNewCus(MathUtils.pick(WANDER));
        MGCustomer.createNewCus(Enter);
        cusMgr.nextGenerateTime = cusMgr.runTime + MathUtils.random(5000, 10_000);
      }
      ITimer.frameLoop(1, gameRunNode, MGCustomer.step);
    };
    // The timer has to exist before the first direct try, because a start that succeeds clears it.
    // In the other order it would keep running and call start again.
    ITimer.loop(RETRY_MS, gameRunNode, start);
    start();
  }

  /** Whether the player looks at the board, which its window says. */
  static isBoardOpen = (): boolean => false;

  /** The clock runs at a third of its pace while nobody looks. */
  static step(): void {
    const { cusMgr, monopolyNodeList } = MGCustomer;
    // Stands still during a battle. With the board closed, only frames divisible by 3 get through.
    if (businessHooks.isHeldByBattle() || (!MGCustomer.isBoardOpen() && ITimer.getFrame() % 3)) return;
    if (!monopolyNodeList.length && BIZCustomer.customerIdMap.size() > CROWD) return;
    // A fixed amount for each step rather than the measured time, so a low frame rate slows the
    // walkers down instead of making them jump.
    cusMgr.runTime += FRAME_MS;
    if (cusMgr.runTime >= cusMgr.nextGenerateTime) {
      MGCustomer.createNewCus(Enter);
      cusMgr.nextGenerateTime = cusMgr.runTime + MathUtils.random(5000, 10_000);
    }
    // Unseen walkers need no update: their place follows from the time since the walk began, so
    // they catch up when a board is shown again.
    if (!monopolyNodeList.some(isShown)) return;
    const walkers = cusMgr.getCustomerValues();
    // Runs backwards because update may remove the walker it is given.
    for (let i = walkers.length - 1; i >= 0; i--) MGCustomer.update(walkers[i]);
  }

  /**
   * A walker is in one of two states: standing while stopStandTime is above 0, otherwise walking
   * along his stages.
   */
  private static update(walker: SMGCustomer): void {
    const now = MGCustomer.cusMgr.runTime;
    if (walker.stopStandTime > 0) {
      if (now < walker.stopStandTime) return;
      walker.stopStandTime = 0;
      // After a rest he strolls on until leaveTime is reached, then heads for Leave. Having rested
      // there, he is removed.
      if (now < walker.leaveTime) MGCustomer.findNextZone(walker);
      else if (walker.targetZone === Leave) MGCustomer.cusMgr.removeCustomer(walker.uniqId, true);
      else MGCustomer.createWalkInfo(walker, Leave);
      return;
    }
    const stages = walker.getMoveInfoValues();
    // The answer is false once the time has run past the last stage, which brings him to a stop
    // below.
    if (placeOnWalk(stages, now - walker.startMoveTime, place)) {
      walker.posX = place.x;
      walker.posY = place.y;
      walker.dx = place.dx;
    } else {
      // Stops exactly at the point of the last stage; without any stages he stays where he is.
      const { x = walker.posX, y = walker.posY } = stages.at(-1) ?? {};
      // He rests for 2 to 5 s. At Leave the rest ends at once, so the next update removes him.
      assign(walker, { posX: x, posY: y, stopStandTime: now + (walker.targetZone === Leave ? 0 : seconds(2, 5)) });
    }
  }

  private static createNewCus(zone: E_MGWalkZone): void {
    const { cusMgr } = MGCustomer;
    const caps = CDMiniWorldConst.getData(CAPS)?.paramArr ?? [];
    // Levels count from 1. Level 0 uses the first cap, and a level beyond the table uses the last
    // one.
    const level = Math.min(Math.max(MyServer.sdPlayer.miniWorldMgr.level, 1), caps.length);
    const mansion = BIZWorld.world?.getVenue(E_BIZVenueType.Mansion);
    if (!caps.length || cusMgr.customer.size() > caps[level - 1] || !mansion) return;
    const walker = SMGCustomer.create();
    cusMgr.putCustomer(walker.uniqId, walker);
    const { x: posX, y: posY } = MGCustomer.randomZonePos(zone);
    // He strolls for 60 to 120 s of the walkers' clock before he looks for the exit.
    const leaveTime = cusMgr.runTime + 60_000 + MathUtils.random(0, 60_000);
    // Zone and position must be set before the first walk is planned, as it starts from them.
    assign(walker, { type: BIZCustomer.getTypeByRate(mansion), targetZone: zone, posX, posY, leaveTime });
    MGCustomer.findNextZone(walker);
  }

  private static findNextZone(walker: SMGCustomer): void {
    // The zone he is in is left out, so each new goal lies elsewhere.
    MGCustomer.createWalkInfo(walker, MathUtils.pick(WANDER.filter((zone) => zone !== walker.targetZone)));
  }

  /**
   * Picks a random point of the zone in the layout's space. If the layout or the zone's node is
   * not there, the origin is used.
   */
  private static randomZonePos(zone: E_MGWalkZone): Point {
    const { walkZoneNode: zones } = MGCustomer;
    const node = NodeUtils.getChildByName(zones, ZONE_NODES[zone] ?? '');
    if (!node || !zones) return { x: 0, y: 0 };
    // Offsets are measured from the middle: a width of 101 gives -50 to 50.
    const [w, h] = [Math.floor(node.width / 2), Math.floor(node.height / 2)];
    return NodeUtils.coverNodePos(node, zones, { x: MathUtils.random(-w, w), y: MathUtils.random(-h, h) });
  }

  private static createWalkInfo(walker: SMGCustomer, zone: E_MGWalkZone): void {
    // Until it is replaced below, targetZone is the zone he stands in and so the start of the way.
    const way = findWay(walkAbleMap, walker.targetZone as E_MGWalkZone, zone) ?? [];
    if (!way.length) console.log(`找不到路径:${walker.targetZone}->${zone}`);
    walker.startMoveTime = MGCustomer.cusMgr.runTime;
    walker.targetZone = zone;
    // His real position takes the place of the first zone, so he does not jump. A way Z1, T12,
    // T23, Z3 gives that position and three random points.
    const points = [{ x: walker.posX, y: walker.posY }, ...way.slice(1).map((one) => MGCustomer.randomZonePos(one))];
    walker.clearMoveInfoMap(true);
    for (const [i, stage] of planWalk(points, SPEED).entries()) walker.putMoveInfo(i, Object.assign(SMGCustomerMove.create(), stage));
  }
}

interface View {
  readonly node: MyNode;
  figure: Skeleton | null;
}

/** The walkers as one board shows them; one more comes in each frame. */
class WalkerViews {
  private readonly customerNode = new Map<number, View>();

  constructor(private readonly root: SceneNode) {
    // Each board has its own views, and those of a hidden board are not updated.
    ITimer.frameLoop(1, root, () => root.activeInHierarchy && this.update());
  }

  private update(): void {
    const { cusMgr } = MGCustomer;
    // Views whose walker is gone are removed here, since the shared manager knows nothing of them.
    // A Map allows deleting the current entry during the loop.
    for (const [id, view] of this.customerNode) {
      const walker = cusMgr.getCustomer(id);
      if (walker) this.place(walker, view);
      else {
        view.node.destroy();
        this.customerNode.delete(id);
      }
    }
    // A single newcomer in each frame spreads out the loading of the skeletons.
    const next = cusMgr.getCustomerValues().find(this.isUnseen);
    if (next) this.add(next);
    if (cusMgr.runTime >= cusMgr.nextShibbolethTime) this.letOneSpeak();
  }

  private readonly isUnseen = ({ uniqId }: SMGCustomer): boolean => !this.customerNode.has(uniqId);

  private add(walker: SMGCustomer): void {
    const view: View = { node: new MyNode(), figure: null };
    this.root.addChild(view.node);
    this.customerNode.set(walker.uniqId, view);
    this.place(walker, view);
    // The node is placed and registered first, so the walker is not added again while his figure
    // is loading.
    Skeleton.createAsync(
      GameIconUtils.getCustomerSkeletonUrl(walker.type),
      (figure) => {
        if (!figure) return;
        // From now on the figure moves only when place advances it, by the same fixed step as the
        // clock.
        figure.setPassiveUpdate();
        figure.scale = SCALE;
        view.node.addChild(figure, 1);
        view.figure = figure;
      },
      view.node,
    );
  }

  /**
   * The smaller posY is, the further in front he stands: 100 gives a zIndex of 9900, while 0 gives
   * 10000 plus the layout's height.
   */
  private place(walker: SMGCustomer, { node, figure }: View): void {
    const { posX, posY, dx, stopStandTime } = walker;
    node.pos(posX, posY);
    // Those in front of the board stand before all of it.
    node.zIndex = 10_000 - posY + (posY <= 0 ? (MGCustomer.walkZoneNode?.height ?? 0) : 0);
    if (figure?.isValid) {
      figure.play(stopStandTime > 0 ? '00_Idle' : '01_Zoulu');
      figure.passiveUpdate(FRAME_MS);
      // Mirrored only when he moves to the left; with dx at 0 he faces the unmirrored way.
      figure.scaleX = SCALE * (dx < 0 ? -1 : 1);
    }
    // A time of 0 means that he is not speaking.
    if (walker.hideShibbolethTime <= 0 || MGCustomer.cusMgr.runTime < walker.hideShibbolethTime) return;
    // The 0 also tells a bubble that is still loading not to appear any more.
    walker.hideShibbolethTime = 0;
    walker.showShibbolethDone = true;
    const bubble = node.child(BUBBLE);
    if (bubble) animate(bubble, [{ to: { opacity: 32 }, in: 0.2 }, () => bubble.destroy()]);
  }

  /** Everybody has his say once. */
  private letOneSpeak(): void {
    const { cusMgr } = MGCustomer;
    // Leaves out walkers this board does not show yet, those who have spoken and those who are
    // speaking.
    const silent = cusMgr
      .getCustomerValues()
      .filter((one) => this.customerNode.has(one.uniqId) && !one.showShibbolethDone && !one.hideShibbolethTime);
    const walker = silent.length ? MathUtils.pick(silent) : null;
    const view = walker && this.customerNode.get(walker.uniqId);
    if (!walker || !view) return;
    // The pause of 20 to 40 s is set only when a speaker was found; otherwise the search is
    // repeated with the next update.
    cusMgr.nextShibbolethTime = cusMgr.runTime + seconds(20, 40);
    // The bubble stays for 5 to 10 s, as 50,000 to 100,000 ms are divided by 10.
    walker.hideShibbolethTime = cusMgr.runTime + seconds(50, 100) / 10;
    Loader.loadRes('prefabs/ui/business/oriented_tip_bg', 'prefab', (_error, prefab) => {
      // By now the walker may have left, or his time to speak may have run out.
      if (!(prefab instanceof Prefab) || !view.node.isValid || !walker.hideShibbolethTime) return;
      const bubble = NodeUtils.instantiate(prefab);
      bubble.name = BUBBLE;
      bubble.y = 128;
      view.node.addChild(bubble, 2);
      const [text] = NodeUtils.getComponentBFS(bubble, RichText);
      if (!text) return;
      // Read before the text changes, as the limit for fitting the width afterwards.
      const { maxWidth } = text;
      // An empty phrase falls back to the default as well as a missing one.
      text.text = CDCustomer.getData(walker.type)?.petPhrase || '不想说话！';
      LabelUtils.resetRichTextWidth(text, maxWidth);
    });
  }
}
