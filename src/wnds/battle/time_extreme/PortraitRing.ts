// The players of the room as portraits over the battle: how they are, and the items that fly between them.
import { IAsync } from '../../../api/event/IAsync';
import { MathUtils } from '../../../api/math/MathUtils';
import { MyImage } from '../../../api/nodes/MyImage';
import { NodeUtils } from '../../../api/nodes/utils/NodeUtils';
import { ITimer } from '../../../api/timer/ITimer';
import { assign } from '../../../api/utils/assign';
import { SortUtils } from '../../../api/utils/SortUtils';
import { CDMapProp } from '../../../data/excel';
import { MyServer } from '../../../data/MyServer';
import { Color, type MotionStep, type Point, type SceneNode, Sprite } from '../../../engine';
import { E_BattleZIndex } from '../../../shared/enums';
import { fill } from '../../kit/fill';
import { GameIconUtils } from '../../utils/GameIconUtils';
import type { OtherPlayer } from '../../utils/pages';
import type { BattleLogicLayer } from '../layers/BattleLogicLayer';
import { ShowActorUtils } from '../layers/ShowActorUtils';
import { placeInGrid } from '../royale/WaitingRoom';
import { Event_MyTimeExtreme_PlayerInfoUpdate } from './roomEvents';
import { ShowTimeExtremeUtils } from './ShowTimeExtremeUtils';

/**
 * Builds the portraits in a grid, keeps their life rings in step with playerInfo, and flies item
 * icons between them and the player's figure. The portraits are made in the constructor alone, so
 * the room's players must be known by then; whoever joins later gets none. Updates and throws find
 * portraits by player id and pass over those that are missing. Every flight goes through fly,
 * which puts the icon into the zone, so the positions given to it must be in the zone's space.
 */
const COLUMNS = 5;
const ROWS = 2;
/**
 * Counted from 0. It is taken out before the others are shuffled, so nobody else can get it.
 */
const OWN_PLACE = 2;
const RAISED = 20;
const FRONT = 99;
const OTHERS = 20;
const WELL = new Color(0x95, 0xc7, 0x3e);
const WEAK = new Color(0xf0, 0x4b, 0x47);
const WEAK_BELOW = 0.2;
const LIT_S = 0.3;
/** Between the own portrait or another and the player's figure; between two portraits. */
export const FLIGHT_MS = 600;
const HOP_S = 0.3;
const ICON_SIZE = 56;
/**
 * It ends at angle 0, after 0.4 seconds in all, so a struck portrait stands straight again.
 */
const SHAKE = [
  [20, 0.05],
  [-20, 0.1],
  [20, 0.1],
  [-20, 0.1],
  [0, 0.05],
].map(([angle, seconds]) => ({ to: { angle }, in: seconds }));

interface Portrait {
  readonly node: SceneNode;
  /**
   * Whichever of the two backgrounds is in use for this player. Head, life ring and skill light
   * are looked up inside it, not in the node.
   */
  readonly face: SceneNode;
  /** Items that he has just used. */
  lit: number;
}

export class PortraitRing {
  private readonly zone: SceneNode;
  private readonly portraits = new Map<string, Portrait>();
  private readonly ownId = MyServer.sdPlayer.playerId;

  constructor(
    private readonly layer: BattleLogicLayer,
    private readonly hud: SceneNode,
  ) {
    this.zone = NodeUtils.need(hud, 'player_info_zone');
    const places = Array.from({ length: COLUMNS * ROWS }, (_, i) => i).filter((place) => place !== OWN_PLACE);
    SortUtils.shuffle(places);
    for (const [i, player] of ShowTimeExtremeUtils.players.entries()) {
      const isOwn = player.playerId === this.ownId;
      const place = isOwn ? OWN_PLACE : places.pop();
      // Nine places are left for the others. When they run out, pop gives undefined and the player
      // has no portrait. The depth falls with the index, 20, 19, 18, so earlier players lie above
      // later ones, and the own portrait above them all.
      if (place !== undefined) this.add(player, place, isOwn ? FRONT : OTHERS - i);
    }
    IAsync.on(Event_MyTimeExtreme_PlayerInfoUpdate, this.zone, (playerId) => this.showLife(playerId));
  }

  has(playerId: string): boolean {
    return this.portraits.has(playerId);
  }

  private add({ playerId, nickname, avatar }: OtherPlayer, place: number, depth: number): void {
    const isOwn = playerId === this.ownId;
    const node = NodeUtils.instantiate(NodeUtils.need(this.hud, 'player_info_prefab'));
    const face = NodeUtils.need(node, isOwn ? 'icon_bg_self' : 'icon_bg_other');
    placeInGrid(node, this.zone, place, COLUMNS, ROWS);
    node.y += RAISED;
    this.zone.addChild(node, depth);
    fill(node, { '': true, icon_bg_self: isOwn, icon_bg_other: !isOwn, player_name: nickname || `神玩${playerId}` });
    fill(face, { player_icon: GameIconUtils.getPlayerHead(avatar || 1) });
    this.portraits.set(playerId, { node, face, lit: 0 });
    // Only now, as showLife looks the portrait up in the map.
    this.showLife(playerId);
  }

  private showLife(playerId: string): void {
    const portrait = this.portraits.get(playerId);
    const life = ShowTimeExtremeUtils.playerInfo.get(playerId);
    if (!portrait || !life) return;
    // A maxHp of 0 counts as 1, which avoids a division by zero. With 30 of 200 the share is 0.15
    // and the ring turns red; at exactly 0.2 it is still green.
    const share = MathUtils.clamp(life.hp / (life.maxHp || 1));
    const ring = NodeUtils.need(portrait.face, 'circle_life', Sprite);
    ring.fillRange = share;
    ring.node.color = share < WEAK_BELOW ? WEAK : WELL;
    fill(portrait.node, { lose_bg: life.isDie });
  }

  /** From the player's figure to his portrait; without one it has arrived at once. */
  collect(item: CDMapProp, arrived: () => unknown): void {
    const own = this.portraits.get(this.ownId)?.node;
    if (own) this.fly(item, this.figurePlace(), [{ to: { x: own.x, y: own.y }, in: FLIGHT_MS / 1000, ease: 'expoOut' }, arrived]);
    else arrived();
  }

  /** The user lights up, and the item flies to those whom it strikes. */
  throwItem(itemId: number, userId: string, targetIds: readonly string[]): void {
    const user = this.portraits.get(userId);
    const item = CDMapProp.getData(itemId);
    if (!user) return;
    // A count and not a flag: with two items used in quick succession it goes 1, 2, 1, 0, and the
    // light stays on until the later one has run out.
    const light = (change: number): void => {
      user.lit += change;
      fill(user.face, { circle_skill: user.lit > 0 });
    };
    light(1);
    ShowActorUtils.animate(this.layer, user.face, [LIT_S, () => light(-1)]);
    // An unknown item still lights its user up, but nothing flies.
    if (!item) return;
    for (const targetId of targetIds.toReversed()) {
      const target = this.portraits.get(targetId)?.node;
      // The player himself is struck at his figure in the battle, the others at their portraits.
      if (targetId === this.ownId) this.chaseFigure(item, user.node);
      else if (target) this.hop(item, user.node, target);
    }
  }

  private hop(item: CDMapProp, from: SceneNode, target: SceneNode): void {
    // The first two points bend the path, half a portrait's height above start and end, and the
    // last is where it lands. From x 0 to x 100 the first lies at 30. The target shakes only after
    // the landing.
    const { x, y, height } = target;
    const curve = [
      { x: from.x + 0.3 * (x - from.x), y: from.y + height / 2 },
      { x, y: y + height / 2 },
      { x, y },
    ] as const;
    this.fly(item, from, [{ curve, in: HOP_S }, () => void ShowActorUtils.animate(this.layer, target, SHAKE)]);
  }

  /** He runs on meanwhile. */
  private chaseFigure(item: CDMapProp, from: SceneNode): void {
    const { world, worldTimer } = this.layer;
    const start = world.gameTime;
    // Two steps of 300 ms, growing to double size and back, last as long as FLIGHT_MS, so the icon
    // is removed just as it arrives.
    const icon = this.fly(
      item,
      from,
      [2, 1].map((scale) => ({ to: { scale }, in: FLIGHT_MS / 2000 })),
    );
    // The place is worked out anew in each frame because the figure moves. What is left falls from
    // 1 to 0: after 150 of 600 ms it is 0.75, so the icon is a quarter of the way from the
    // portrait to where the figure is now.
    const move = (): void => {
      const { x, y } = this.figurePlace();
      const left = 1 - MathUtils.clamp((world.gameTime - start) / FLIGHT_MS);
      icon.x = x + (from.x - x) * left;
      icon.y = y + (from.y - y) * left;
    };
    ITimer.frameLoop(1, icon, move, null, worldTimer);
  }

  /**
   * The icon's removal is added after the given steps, so a caller's last callback still runs
   * before it and callers need not clean up.
   */
  private fly({ skillType }: CDMapProp, { x, y }: Point, steps: readonly MotionStep<'x' | 'y' | 'scale'>[]): SceneNode {
    const icon = assign(new MyImage(GameIconUtils.getMapDropIcon(skillType)), { x, y, width: ICON_SIZE, height: ICON_SIZE });
    this.zone.addChild(icon, FRONT);
    ShowActorUtils.animate(this.layer, icon, [...steps, () => icon.destroy()]);
    return icon;
  }

  /** Of the player in the battle, in the ring's space. */
  private figurePlace(): Point {
    const { layers, world } = this.layer;
    // The player's coordinates are those of the ActorCover layer and go through world space into
    // the zone's. Without a controlled player the layer's origin is used, so a flight still has an
    // end.
    return this.zone.toLocal(layers[E_BattleZIndex.ActorCover].toWorld(world.ctrlPlayer ?? { x: 0, y: 0 }));
  }
}
