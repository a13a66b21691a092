// Members of the guild stroll about its map. Their clock runs while the map is open, and they outlive its closing.
import { MathUtils } from '../../api/math/MathUtils';
import { Skeleton } from '../../api/nodes/ani/Skeleton';
import { MyNode } from '../../api/nodes/MyNode';
import { NodeUtils } from '../../api/nodes/utils/NodeUtils';
import { WndMgr } from '../../api/nodes/wnd/WndMgr';
import { ITimer } from '../../api/timer/ITimer';
import { assign } from '../../api/utils/assign';
import { MyServer } from '../../data/MyServer';
import { GuildPlayer, GuildStructMgr } from '../../data/struct_business';
import { type Point, SceneNode } from '../../engine';
import { E_BIZConfig } from '../../shared/enums';
import { BIZWorld } from '../business/data/BIZWorld';
import { fill } from '../kit/fill';
import { nameOf } from '../kit/person';
import { GameIconUtils } from '../utils/GameIconUtils';
import { pages } from '../utils/pages';
import { GuildBase } from './GuildBase';
import { E_GuildPlayerMoveType } from './GuildEnum';

const { Route1, Route2, Route3, Route4, Route5, Route6, Route7 } = E_GuildPlayerMoveType;
type Range = readonly [from: number, to: number];

interface Route {
  readonly points: readonly Point[];
  /** By point: how likely a pause is, in per cent, and its seconds. */
  readonly pauses: Readonly<Record<number, readonly [chance: number, ...Range]>>;
  /** Second of the walkers' clock at which the first one sets out. */
  readonly first: Range;
}

/**
 * Reads points parted by spaces: "80,-535 200,-660" becomes { x: 80, y: -535 } and { x: 200, y:
 * -660 }.
 */
const path = (text: string): Point[] =>
  text.split(' ').map((point) => {
    const [x, y] = point.split(',').map(Number);
    return { x, y };
  });

/**
 * The keys of the pauses are indexes into the points. The first and the last point are never
 * looked up, because a walker draws for a pause after reaching a point from which he goes on. On
 * Route1 he stays at -90,140 (index 2) in about 80 of 100 cases, for 2 to 5 seconds.
 */
const walkablePointMap = new Map<E_GuildPlayerMoveType, Route>([
  [Route1, { points: path('-130,430 -240,325 -90,140 -170,355 -105,425'), pauses: { 1: [30, 1, 3], 2: [80, 2, 5] }, first: [0, 1] }],
  [Route2, { points: path('-130,430 -240,325 -75,305 225,400 340,225'), pauses: { 1: [30, 1, 3], 3: [50, 1, 3] }, first: [2, 3] }],
  [Route3, { points: path('80,-535 65,-595 -60,-760 -275,-860 -60,-760 65,-595 80,-535'), pauses: { 3: [95, 3, 10] }, first: [2, 10] }],
  [Route4, { points: path('80,-535 200,-660 80,-535'), pauses: { 1: [90, 6, 12] }, first: [12, 15] }],
  [Route5, { points: path('-565,-250 -700,-320 -565,-250'), pauses: { 1: [90, 3, 6] }, first: [0, 3] }],
  [Route6, { points: path('-130,430 -400,430 -700,300 -400,430 -130,430'), pauses: { 2: [95, 3, 10] }, first: [4, 6] }],
  [Route7, { points: path('-130,430 -400,430 -550,310 -575,130 -195,200 -130,430'), pauses: { 3: [75, 2, 5] }, first: [8, 15] }],
]);

const ROUTES = [...walkablePointMap.keys()];
/**
 * What one step adds to the walkers' clock, however long the real frame took.
 */
const FRAME_MS = 1000 / 60;
/** Of the map, in each ms. */
const SPEED = 0.05;
const RETRY_MS = 3000;
const NAME_Y = 110;
const SCALE = E_BIZConfig.GuildPlayerSkeletonScale;
/** With it a figure's head reaches up to its name. */
const FIGURE_SIZE = 1.6;

/**
 * A random time in ms from a range in seconds: seconds(2, 5) lies between 2000 and 5000.
 */
const seconds = (from: number, to: number): number => 1000 * MathUtils.random(from, to);
const ORIGIN = { x: 0, y: 0 };
const pointOf = ({ route }: GuildPlayer, index: number): Point => walkablePointMap.get(route)?.points[index] ?? ORIGIN;

/**
 * The node exists from the first drawing on; the figure stays null until its skeleton has loaded.
 */
interface View {
  readonly node: MyNode;
  figure: Skeleton | null;
}

/** By route: the walker's clock before which nobody sets out. */
const routeGenerateTime = new Map([...walkablePointMap].map(([route, { first }]) => [route, seconds(...first)]));
/**
 * Who is on each route. A route with an entry is taken, so two walkers never share one.
 */
const routeMap = new Map<E_GuildPlayerMoveType, GuildPlayer>();
/** By walker: which member he is. */
const playerCreateMap = new Map<number, string>();
/** By member: the time of the walkers' clock before which he does not set out; never, while he is on his way. */
const busyUntil = new Map<string, number>();
/**
 * Views by walker, for the map that is open now.
 */
const playerShowMap = new Map<number, View>();

/** Whose members walk about. */
let walkersGuild = '';

/**
 * Movement and drawing are apart. step advances the clock and the positions kept in mgr; show,
 * driven by the open map, reads those positions and puts nodes there. So a walker needs no node to
 * exist, and a map opened later picks him up where he is.
 */
export class GuildPlayerMove {
  static readonly mgr = GuildStructMgr.create();

  /** For each login. The walkers of one player last as long as the program runs. */
  static init(): void {
    const { mgr } = GuildPlayerMove;
    const { playerId } = MyServer.sdPlayer;
    // The same player logging in again keeps his walkers; for another one they are removed before
    // mgr is given its new owner.
    if (mgr.belong !== playerId) {
      GuildPlayerMove.clear();
      assign(mgr, { belong: playerId, guildId: '' });
    }
    GuildPlayerMove.initGenerator();
  }

  private static clear(): void {
    // toReversed makes a new array, so removing walkers cannot disturb the loop. busyUntil is
    // emptied afterwards, because removePlayer writes a rest for each member into it.
    for (const walker of GuildPlayerMove.mgr.getMovePlayerValues().toReversed()) GuildPlayerMove.removePlayer(walker);
    busyUntil.clear();
  }

  /** Waits until there is a guild and a business. */
  private static initGenerator(): void {
    const { gameRunNode } = WndMgr;
    const start = (): void => {
      if (!GuildBase.guildId || !BIZWorld.world) return;
      ITimer.clear(gameRunNode, start);
      ITimer.frameLoop(1, gameRunNode, GuildPlayerMove.step);
    };
    // The loop is set before the direct call, so that a start which succeeds at once finds it
    // there to clear.
    ITimer.loop(RETRY_MS, gameRunNode, start);
    start();
  }

  static step(): void {
    const members = GuildBase.curMemberList;
    // While the page is closed or the list is empty the clock stands still. Walkers' times are all
    // measured on it, so they go on from the same spot without a jump.
    if (!pages.guild.isOpen || !members.length) return;
    if (walkersGuild !== GuildBase.guildId) GuildPlayerMove.clear();
    walkersGuild = GuildBase.guildId;
    GuildPlayerMove.createNewPlayer();
    GuildPlayerMove.mgr.runTime += FRAME_MS;
    const walkers = GuildPlayerMove.mgr.getMovePlayerValues();
    // Goes backwards because move may remove the walker at i; the indexes still to come are lower
    // and stay valid.
    for (let i = walkers.length - 1; i >= 0; i--) GuildPlayerMove.move(walkers[i]);
  }

  /**
   * Makes one attempt in each step: a random route and a random member. If either is not free,
   * nothing happens until the next step draws again.
   */
  private static createNewPlayer(): void {
    const { mgr } = GuildPlayerMove;
    const route = MathUtils.pick(ROUTES);
    if (routeMap.has(route) || mgr.runTime < (routeGenerateTime.get(route) ?? 0)) return;
    const { playerId, playerInfo } = MathUtils.pick(GuildBase.curMemberList);
    if (mgr.runTime < (busyUntil.get(playerId) ?? 0)) return;
    const walker = GuildPlayer.create();
    // The route must be set before pointOf is asked below, since it looks the points up by it. A
    // skin of 0 or none becomes 1.
    assign(walker, { route, skin: playerInfo.playerSkin || 1, nickname: nameOf(playerInfo), startMoveTime: mgr.runTime });
    const { x, y } = pointOf(walker, 0);
    assign(walker, { posX: x, posY: y });
    mgr.putMovePlayer(walker.uniqId, walker);
    routeMap.set(route, walker);
    playerCreateMap.set(walker.uniqId, playerId);
    // Keeps the member from being drawn for a second route; removePlayer replaces it by a finite
    // time.
    busyUntil.set(playerId, Infinity);
    GuildPlayerMove.createWalkInfo(walker);
  }

  /** The next leg begins when the one before it and the pause are over, whatever the frame. */
  private static createWalkInfo(walker: GuildPlayer): void {
    const [from, to] = [pointOf(walker, walker.moveIdx), pointOf(walker, walker.moveIdx + 1)];
    // needTime and idleDuration still belong to the leg just finished, so this line has to come
    // before needTime is replaced. On Route4 the first leg is about 173.3 long and takes 3466 ms;
    // with a pause of 6000 ms, startTime grows by 9466.
    walker.startTime += walker.needTime + walker.idleDuration;
    walker.needTime = Math.hypot(to.x - from.x, to.y - from.y) / SPEED;
  }

  private static move(walker: GuildPlayer): void {
    const { mgr } = GuildPlayerMove;
    // idleTime is the moment on the clock when the pause ends, idleDuration its length. Both are
    // reset, or a later leg without a pause would count the old length again.
    if (walker.idleTime > 0) {
      if (mgr.runTime < walker.idleTime) return;
      walker.idleTime = walker.idleDuration = 0;
    }
    // Time spent on the present leg; startTime counts from startMoveTime, not from the clock's
    // zero.
    const time = mgr.runTime - walker.startMoveTime - walker.startTime;
    if (time >= walker.needTime) {
      const route = walkablePointMap.get(walker.route);
      // moveIdx is the point where the leg began. On Route4 with 3 points the leg from index 1 is
      // the last, as 1 + 2 >= 3: the walker goes, and the route stays empty for up to 8 seconds.
      if (!route || walker.moveIdx + 2 >= route.points.length) {
        routeGenerateTime.set(walker.route, mgr.runTime + seconds(0, 8));
        GuildPlayerMove.removePlayer(walker);
        return;
      }
      walker.moveIdx++;
      // The pause is drawn first, because createWalkInfo adds its length to the start of the next
      // leg.
      GuildPlayerMove.getIdleState(walker, route);
      GuildPlayerMove.createWalkInfo(walker);
    } else if (time >= 0) {
      const from = pointOf(walker, walker.moveIdx);
      const to = pointOf(walker, walker.moveIdx + 1);
      // needTime is above 0 here, since time is at least 0 and below it. Half way along the first
      // leg of Route4 the share is 0.5 and the place 140,-597.5.
      const share = time / walker.needTime;
      walker.dx = to.x - from.x;
      walker.posX = from.x + walker.dx * share;
      walker.posY = from.y + (to.y - from.y) * share;
    }
  }

  /** At some points he may stay for a while. */
  private static getIdleState(walker: GuildPlayer, { pauses }: Route): void {
    // A point without an entry leaves chance undefined, which means no pause. With a chance of 80,
    // a draw above 80 walks on.
    const [chance, from, to] = pauses[walker.moveIdx] ?? [];
    if (!chance || MathUtils.random(1, 100) > chance) return;
    walker.idleDuration = seconds(from, to);
    walker.idleTime = GuildPlayerMove.mgr.runTime + walker.idleDuration;
  }

  private static removePlayer(walker: GuildPlayer): void {
    const { mgr } = GuildPlayerMove;
    const id = walker.uniqId;
    const playerId = playerCreateMap.get(id);
    // The member rests 2 to 6 seconds before he can be drawn again.
    if (playerId) busyUntil.set(playerId, mgr.runTime + seconds(2, 6));
    routeMap.delete(walker.route);
    playerCreateMap.delete(id);
    playerShowMap.get(id)?.node.destroy();
    playerShowMap.delete(id);
    mgr.removeMovePlayer(id, true);
  }

  // ---- the map ----

  /** A map opens, or is about to close. */
  static changeMap(isOpen: boolean, map: { name: string }): void {
    // Views belong to one map's nodes, so they are forgotten both on opening and on closing; show
    // then makes new ones under the new map. The walkers themselves stay.
    playerShowMap.clear();
    const root = map as SceneNode;
    if (isOpen) ITimer.frameLoop(1, root, () => root.activeInHierarchy && GuildPlayerMove.show(root));
  }

  private static show(map: SceneNode): void {
    for (const walker of GuildPlayerMove.mgr.getMovePlayerValues()) {
      const view = playerShowMap.get(walker.uniqId) ?? GuildPlayerMove.addView(map, walker);
      const { node, figure } = view;
      node.pos(walker.posX, walker.posY);
      // A smaller y gives a higher zIndex, so that figure covers the one behind. With a map height
      // of 1600, y 430 gives 9570 and y -535 gives 12135.
      node.zIndex = 10_000 - walker.posY + (walker.posY <= 0 ? map.height : 0);
      if (!figure?.isValid) continue;
      figure.play(walker.idleTime > 0 ? 'Idle' : 'Run');
      // The figure is set to passive update when it loads, so its animation is advanced here by
      // hand.
      figure.passiveUpdate(FRAME_MS);
      // dx keeps its value during a pause, so he goes on facing the way he came; at 0 or less he
      // is mirrored.
      figure.scaleX = walker.dx <= 0 ? -SCALE : SCALE;
    }
  }

  private static addView(map: SceneNode, { uniqId, skin, nickname }: GuildPlayer): View {
    const view: View = { node: new MyNode(), figure: null };
    map.addChild(view.node);
    // The view is stored before this loading starts, so the next frame finds it and does not add a
    // second one.
    playerShowMap.set(uniqId, view);
    Skeleton.createAsync(
      GameIconUtils.getPlayerSkeletonUrl(skin),
      (figure) => {
        // Without a skeleton the node stays empty, and the name is not shown either.
        if (!figure) return;
        figure.setPassiveUpdate();
        figure.scale = SCALE;
        // show overwrites the figure's own scaleX, so the extra size sits on a node around it. The
        // name plate hangs on the outer node and is not mirrored with the figure.
        const holder = new SceneNode('figure');
        holder.scale = FIGURE_SIZE;
        holder.addChild(figure);
        view.node.addChild(holder);
        view.figure = figure;
        const plate = assign(NodeUtils.instantiate(NodeUtils.need(map, 'walker_name')), { x: 0, y: NAME_Y });
        fill(plate, { '': true, name: nickname });
        view.node.addChild(plate);
      },
      view.node,
    );
    return view;
  }
}
