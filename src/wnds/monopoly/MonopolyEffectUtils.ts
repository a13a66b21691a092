// The short effects of the boards: gains that rise and fly to the HUD, the cage, stars for cells, new buffs.
import { IAsync } from '../../api/event/IAsync';
import { Loader } from '../../api/io/Loader';
import { Ani } from '../../api/nodes/ani/Ani';
import { E_AniPlayType } from '../../api/nodes/ani/E_AniPlayType';
import { MyImage } from '../../api/nodes/MyImage';
import { NodeUtils } from '../../api/nodes/utils/NodeUtils';
import { ITimer } from '../../api/timer/ITimer';
import { ApiUtils } from '../../api/utils/ApiUtils';
import { assign } from '../../api/utils/assign';
import type { SMGBlock, SMGChess, SMGChessboard } from '../../data/struct_monopoly';
import { animate, type Point, Prefab, type SceneNode } from '../../engine';
import { E_AsyncEvent, E_BIZWndZIndex, E_ResId } from '../../shared/enums';
import { fill } from '../kit/fill';
import { GuideMain } from '../new_guide/GuideMain';
import { resIcon } from '../utils/GameIconUtils';
import { flyInside, flyInto, MOST_ICONS, swarm } from './flights';
import { addBuff, explainBuff } from './hud/buffs';
import { starTier } from './MonopolyItemUtils';
import { MonopolySoundUtils } from './MonopolySoundUtils';

const SMALL = 'prefabs/ui/monopoly/small_item';
const GAIN = 0x71e14a;
const LOSS = 0xf15858;
/** Raised when the bag has got what it came out for. */
const MOVE_BAG = 'move_bag';
/**
 * The x of `bag_spr` within its button, slid out and slid back.
 */
const BAG_OUT = 0;
const BAG_IN = 145;

/** What happened to an area whose cell gets a star. */
export interface AreaShown {
  readonly cellNum: number;
  readonly level: number;
  /**
   * Only raised areas get a flying star; the others get sparks alone.
   */
  readonly isRaised: boolean;
}

/**
 * Adds the event to the typed list of `IAsync`, with no arguments.
 */
declare module '../../api/event/events' {
  interface GameEvents {
    [MOVE_BAG]: [];
  }
}

/**
 * Replaced at each `init`. Effects that wait for a timer copy the layer into a local first, so
 * they finish on the board they began on.
 */
let boardLayer: SceneNode;
let hudLayer: SceneNode;

/**
 * Most effects turn a place in the ring into the space of the layer they are drawn on, then move
 * throwaway nodes there and destroy them. The two layers come from `init`, which must run before
 * effects that use them. Heights above the piece depend on `chess.height`, which `MonopolyChess`
 * sets once its node is loaded.
 */
export class MonopolyEffectUtils {
  static readonly flyTo = flyInto;
  static readonly flyToLayer = flyInside;

  /** The board that was opened last shows the effects. */
  static init(layers: readonly SceneNode[]): void {
    boardLayer = layers[E_BIZWndZIndex.Business];
    hudLayer = layers[E_BIZWndZIndex.UI];
  }

  /** Halls below the board's own stand in its background, those above are still building sites. */
  static backgroundUnlock(background: SceneNode, boardId: number): void {
    for (let hall = 1; hall <= 4; hall++)
      for (const name of ['unlock', 'lock']) {
        const piece = NodeUtils.need(background, `${name}_${hall}`);
        // The comparison with `boardId` is made first, then matched with the name. For board 3
        // this shows unlock_1, unlock_2, lock_3 and lock_4.
        piece.active = (name === 'unlock') === hall < boardId;
        piece.zIndex = hall > 2 ? 20000 : 4999;
      }
  }

  // ---- gains and losses ----

  /** "+n" or "-n" above the piece. Lessons leave more time to read it. */
  static resChange(chess: SMGChess, cell: SMGBlock | null, ring: SceneNode, resId: number, amount: number, isGain: boolean): void {
    if (!cell) return;
    // Durations are divided by the pace, so 0.5 doubles them: the text lasts 2.4 seconds in a
    // lesson instead of 1.2.
    const pace = GuideMain.isInGuideOrWaitToGuide() ? 0.5 : 1;
    const look = { icon: resIcon(resId), add_num: `${isGain ? '+' : '-'}${amount}` };
    rise('change_res', ring, { x: cell.posX, y: topOf(chess) }, (text) => {
      fill(text, look);
      NodeUtils.need(text, 'add_num').color = ApiUtils.rgba(isGain ? GAIN : LOSS);
      return [{ to: { opacity: 255 }, by: { y: 40 }, in: 0.2 / pace }, 0.4 / pace, { by: { y: 80 }, to: { opacity: 0 }, in: 0.6 / pace }];
    });
  }

  /** From the piece to the coins, the dice or the bag. */
  static resGoToUINode(chess: SMGChess, resId: number, amount: number): void {
    const hud = hudLayer;
    // Null when the piece's cell has no view in a ring; then nothing flies.
    const start = MonopolyEffectUtils.startOf(chess, hud);
    if (amount <= 0 || !start) return;
    // Whatever is neither coins nor dice goes to the bag.
    const isBag = resId !== E_ResId.Coin && resId !== E_ResId.Dice;
    const target = NodeUtils.need(hud, isBag ? 'btn_bag' : resId === E_ResId.Coin ? 'coin_layout/icon' : 'btn_dice');
    if (isBag) MonopolyEffectUtils.openBag(target);
    // The bag stays out for another 500 before it slides back. Coins pass on the full amount,
    // though fewer icons may have flown; dice need nothing more.
    const landed = (): void => {
      if (isBag) ITimer.once(500, target, () => IAsync.dispatch(MOVE_BAG));
      else if (resId === E_ResId.Coin) IAsync.dispatch(E_AsyncEvent.UpdateGoldMinEffectInMonopoly, amount, resId);
    };
    const go = (): void =>
      swarm(Math.min(amount, MOST_ICONS), 0.6, resIcon(resId), (flight) => flyInto(hud, target, start, flight), landed);
    // The 300 leaves the bag time for its 0.3 second slide, so that the icons find it open.
    ITimer.once(isBag ? 300 : 0, hud, go, null, undefined, false);
  }

  private static openBag(button: SceneNode): void {
    const bag = NodeUtils.need(button, 'bag_spr');
    const slide = (x: number): unknown => animate(bag, [{ to: { x }, in: 0.3, ease: 'expoOut' }]);
    bag.active = true;
    slide(BAG_OUT);
    IAsync.on(MOVE_BAG, button, () => {
      slide(BAG_IN);
      return true;
    });
  }

  /** From the piece to a node of the board. */
  static resGoToLayerNode(chess: SMGChess, resId: number, amount: number, target: SceneNode, done?: () => unknown): void {
    const board = boardLayer;
    const start = MonopolyEffectUtils.startOf(chess, board);
    // A negative amount becomes 0 and a large one is cut to `MOST_ICONS`.
    const count = Math.min(Math.max(amount, 0), MOST_ICONS);
    if (!start || !count) {
      // Called even when nothing flies, so whoever waits for the effect can go on.
      done?.();
      return;
    }
    ITimer.once(0, board, () => {
      swarm(count, 0.6, resIcon(resId), (flight) => flyInside(board, target, start, flight));
      // Matches the 0.6 seconds given to the swarm. `done` hangs on this timer, not on the icons.
      ITimer.once(600, board, done ?? (() => {}), null, undefined, false);
    });
  }

  /** The piece's middle, in the space of a layer. */
  private static startOf(chess: SMGChess, layer: SceneNode): Point | null {
    // `posX` and `posY` of the piece are in the space of the ring, which is reached through the
    // cell it stands on.
    const ring = chess.standBlock?.showNode?.parent;
    return ring ? NodeUtils.coverNodePos(ring, layer, { x: chess.posX, y: chess.posY + chess.height / 2 }) : null;
  }

  /** Shields fly into their slots; those that find none have become dice. */
  static getShield(board: SMGChessboard, ring: SceneNode, count: number, dice: number): void {
    const hud = board.uiNode;
    const chess = board.curChess;
    if (!hud || !chess) return;
    const slots = NodeUtils.need(hud, 'shield_layout');
    // Where the shields land, and also where the spare dice set out from.
    const goal = NodeUtils.coverNodePos(slots, hud);
    // Run by the last shield once it has landed, so the dice follow the shields.
    const spareDice = (): void =>
      swarm(Math.min(dice, MOST_ICONS), 0.8, resIcon(E_ResId.Dice), (flight) =>
        flyInto(hud, NodeUtils.need(hud, 'btn_dice'), goal, flight),
      );
    for (let k = 0; k < count; k++) {
      const shield = new MyImage('images/uis/monopoly/main_ui/shield_1');
      hud.addChild(shield, 10);
      // Each shield starts 0.2 seconds after the one before and takes 0.9 seconds: the first lands
      // at 0.9, the third at 1.3.
      animate(shield, [
        { set: { opacity: 0, scale: 0 } },
        0.2 * k,
        { to: { scale: 3, opacity: 255 }, in: 0.3 },
        0.1,
        { to: { x: goal.x, y: goal.y, scale: 1 }, in: 0.5 },
        () => shield.destroy(),
        () => k === count - 1 && spareDice(),
      ]);
    }
    rise('add_shield', ring, { x: chess.posX, y: topOf(chess) }, (text) => {
      fill(text, { add_num: `+${count}` });
      return [{ to: { opacity: 255 }, by: { y: 40 }, in: 0.3 }, 0.2, { by: { y: 40 }, to: { opacity: 0 }, in: 0.3 }];
    });
  }

  // ---- the jail ----

  static showPrisonInJail(chess: SMGChess): void {
    const ring = chess.standBlock?.showNode?.parent;
    if (!ring) return;
    const { posX: x, posY: y } = chess;
    // Starts 50 above the piece's head. With the anchor at 0, y is the cage's lower edge: for a
    // piece at y 100 with height 80 it drops from 230 to 50.
    const cage = new MyImage('images/uis/monopoly/prison_spr').pos(x, topOf(chess) + 30);
    cage.anchorY = 0;
    ring.addChild(cage, 10002);
    const smoke = (): void =>
      Ani.createAsync(
        'monster_skill/jump_smoke',
        'jump_smoke',
        (ani) => ani && ring.addChild(ani.pos(x, y), 10001),
        ring,
        E_AniPlayType.Once,
      );
    animate(cage, [{ set: { opacity: 0 } }, { to: { y: y - 50, opacity: 255 }, in: 0.5, ease: 'expoIn' }, smoke]);
    // Checks each frame for `outJail`. It clears its own timer and the flag before the cage rises,
    // so one release lifts one cage.
    const lift = (): void => {
      if (!chess.outJail) return;
      ITimer.clear(cage, lift);
      chess.outJail = false;
      animate(cage, [{ to: { y: topOf(chess) + 30, opacity: 0 }, in: 0.3, ease: 'expoOut' }, () => cage.destroy()]);
    };
    ITimer.frameLoop(1, cage, lift);
  }

  // ---- areas ----

  /** A star for each area with a new level and sparks for all; `UpdateBlockStar` tells when the last one has landed. */
  static flyStarToBlock(areas: readonly AreaShown[], chessboard: SMGChessboard, start: Point): void {
    const [board, hud] = [boardLayer, hudLayer];
    // `start` is given in the HUD's space, but the stars fly on the board's layer.
    const from = NodeUtils.coverNodePos(hud, board, start);
    // Areas without a cell, or whose cell has no view, drop out here and count neither as goals
    // nor as the last one.
    const goals = areas.flatMap((area) => {
      const cell = chessboard.getBlock(area.cellNum);
      return cell?.showNode ? [{ area, cell, view: cell.showNode }] : [];
    });
    const starred = goals.filter(({ area }) => area.isRaised).map(({ view }) => view);
    const last = goals.at(-1)?.view ?? board;
    const landed = (): void => {
      MonopolySoundUtils.playSound('mini_starfall');
      IAsync.dispatch(E_AsyncEvent.UpdateBlockStar, last, starred);
    };
    // The event goes out at once when there is nothing to fly to, with the board's layer in place
    // of a last cell.
    if (!goals.length) {
      landed();
      return;
    }
    MonopolySoundUtils.playSound('mini_starflying');
    // The same half second as the flight in `fly`. One timer serves the whole group, however many
    // stars there are.
    ITimer.once(500, board, landed);
    const fly = (thing: SceneNode, z: number, goal: Point): void => {
      assign(thing, { x: from.x, y: from.y });
      board.addChild(thing, z);
      animate(thing, [{ to: { x: goal.x, y: goal.y, scale: 1 }, in: 0.5 }, () => thing.destroy()]);
    };
    for (const { area, cell, view } of goals) {
      const goal = NodeUtils.coverNodePos(view.parent ?? board, board, { x: cell.posX, y: cell.posY });
      if (area.isRaised) {
        // Levels 1 to 3 give the first colour and 4 to 6 the second; from 7 on it is the third.
        const star = new MyImage(`images/uis/monopoly/star_${starTier(area.level)}`);
        star.scale = 1.5;
        fly(star, 10, goal);
      }
      // Sparks set out when their prefab has loaded, and stay one step behind the stars.
      loadSmall('particle', board, (particle) => fly(particle, 9, goal));
    }
  }

  // ---- timed events ----

  /** A new one comes from the middle of the screen and explains itself. */
  static showEventBuff(eventId: number): void {
    const hud = hudLayer;
    const buff = addBuff(hud, eventId);
    if (!buff) return;
    const place = NodeUtils.coverNodePos(buff, hud);
    // Copied before the original is made transparent, or the copy would be invisible too. The
    // original keeps its place in the row meanwhile and shows when the copy arrives.
    const flying = NodeUtils.instantiate(buff);
    buff.opacity = 0;
    hud.addChild(flying, 10);
    animate(flying, [
      { set: { x: 0, y: 0 } },
      { to: { x: place.x, y: place.y }, in: 0.5 },
      () => {
        flying.destroy();
        buff.opacity = 255;
        explainBuff(eventId);
      },
    ]);
  }
}

const topOf = ({ posY, height }: SMGChess): number => posY + height + 20;

function loadSmall(name: string, owner: SceneNode, show: (node: SceneNode) => unknown): void {
  Loader.loadRes(`${SMALL}/${name}`, 'prefab', (_error, prefab) => {
    // A failed load, or an owner destroyed in the meantime, means that `show` is not called.
    if (prefab instanceof Prefab && owner.isValid) show(NodeUtils.instantiate(prefab));
  });
}

/** Puts a text over a point of the ring and lets it go. */
function rise(name: string, ring: SceneNode, point: Point, dress: (text: SceneNode) => Parameters<typeof animate>[1]): void {
  loadSmall(name, ring, (text) => {
    if (!ring.parent) return;
    // The text hangs beside the ring, not in it, so the point has to be converted to the parent's
    // space.
    const { x, y } = NodeUtils.coverNodePos(ring, ring.parent, point);
    assign(text, { x, y, opacity: 100 });
    ring.parent.addChild(text, 10010);
    // `dress` runs when the text is already in place, and its relative moves start from there.
    // Removal is added here, so the steps from callers need not end with it.
    animate<SceneNode, never>(text, [...dress(text), () => text.destroy()] as never);
  });
}
