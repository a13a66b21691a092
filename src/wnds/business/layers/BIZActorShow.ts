// Somebody of a venue as he is seen there. Views follow the simulation and never change it; they tell it only what the art
// knows: sizes and durations.
import { Loader } from '../../../api/io/Loader';
import { Skeleton } from '../../../api/nodes/ani/Skeleton';
import { MyImage } from '../../../api/nodes/MyImage';
import { NodeUtils } from '../../../api/nodes/utils/NodeUtils';
import { WndMgr } from '../../../api/nodes/wnd/WndMgr';
import { ITimer } from '../../../api/timer/ITimer';
import { assign } from '../../../api/utils/assign';
import type { CustomerActor, SBIZActor, VenueActor } from '../../../data/struct_business';
import { animate, type Point, Prefab, SceneNode, stopMotions, Vector2 } from '../../../engine';
import { E_BIZActorShowType, E_BIZConfig, E_BIZMoveDirX, E_BIZVenueType, E_BIZWorldEvent, E_BIZZIndex } from '../../../shared/enums';
import { BIZVisitor } from '../data/mansion/BIZVisitor';
import { chooseAction } from './actorActions';
import { BIZActorShowConfig } from './BIZActorShowConfig';
import type { BIZBaseLayer } from './BIZBaseLayer';

/** Views this far outside the screen are hidden, and cost nothing. */
const MARGIN = 180;
const GROUND_Z = 999;
/** Of a shadow: its share of the figure's width, and its height. */
const SHADOW = [0.8, 0.618];
const BOUNCE = { least: 0.0618, units: 6.18, seconds: 0.1545 };
const BUBBLE = '__yupao__';
/** From where people fade in at a door, and where they fade to, in the art's units. */
const DOOR_WAY = { x: 0, y: 36 };
const GATE_WAY = { x: 268, y: 198 };

/** Position of the venue's node, and how far from the middle of the screen something is still seen, in the venue's units. */
const view = { x: 0, y: 0, right: 0, top: 0 };

const feet = new Vector2();

/** On its own, since it is handed no number: out of a long function, each fraction goes to a setter as a new object. */
function follow(node: SceneNode, { x, y }: Point): void {
  const { stance } = node;
  if (stance.x !== x) node.x = x;
  if (stance.y !== y) node.y = y;
}

export class BIZActorShow {
  /** Stands where the actor stands. It comes into the scene with the art. */
  readonly showNode = new SceneNode('actor');
  /** Holds small marks over his head. */
  readonly infoNode = new SceneNode('actor_info');
  skeleton: Skeleton | null = null;
  prefabNode: SceneNode | null = null;
  /** Taps make him bounce: a factor of his height. */
  bounce = 1;
  private readonly actorId: number;
  /** On the ground: a ring in the colour of a customer's rank, or a visitor's shadow. */
  private ground: MyImage | null = null;
  private isDestroyed = false;

  constructor(
    readonly bbl: BIZBaseLayer,
    readonly actor: SBIZActor,
  ) {
    this.actorId = actor.uniqId;
    const { customer, visitor } = actor;
    if (customer) this.ground = new MyImage(`images/uis/main/circle_customer_${customer.config.starLevel - 1}`);
    if (visitor) this.ground = new MyImage('images/business/visitor/ying_zi');
    if (this.ground) {
      this.ground.active = false;
      bbl.layers[E_BIZZIndex.Bg].addChild(this.ground, GROUND_Z);
    }
    this.showActor();
  }

  /** The art, once it is there. */
  get sysNode(): SceneNode | null {
    return this.skeleton ?? this.prefabNode;
  }

  /** Whether the view still shows the actor that it was made for. */
  get isCurrent(): boolean {
    return !this.isDestroyed && this.showNode.isValid && this.actor.isSame(this.actorId);
  }

  private showActor(): void {
    const { bbl, actor } = this;
    const { type, url } = BIZActorShowConfig.loadConfig(actor);
    if (type === E_BIZActorShowType.Skeleton)
      Skeleton.createAsync(
        url,
        (figure) => {
          if (!figure || !this.isCurrent) return;
          figure.setPassiveUpdate();
          this.skeleton = figure;
          this.defaultSet(figure);
        },
        bbl,
      );
    else if (type === E_BIZActorShowType.Prefab)
      Loader.loadRes(url, 'prefab', (_error, prefab) => {
        if (!(prefab instanceof Prefab) || !this.isCurrent || !bbl.isValid) return;
        this.prefabNode = NodeUtils.instantiate(prefab);
        this.defaultSet(this.prefabNode);
      });
  }

  private defaultSet(art: SceneNode): void {
    const { actor, showNode, bbl } = this;
    const { anchorX, anchorY, scaleX, scaleY, layerZIndex } = actor.showConfig;
    // Figures on bones stand on their feet whatever their box is.
    if (art === this.prefabNode) assign(art, { anchorX, anchorY });
    if (!actor.sizeSetDone) {
      actor.width = art.width * Math.abs((scaleX || 1) * art.scaleX);
      actor.height = art.height * Math.abs((scaleY || 1) * art.scaleY);
      actor.sizeSetDone = true;
    }
    showNode.addChild(art, 1);
    bbl.layers[layerZIndex].addChild(showNode);
    BIZActorShow.viewOf(bbl.venueActor);
    this.update(E_BIZConfig.WORLD_DT);
    actor.world.dispatch(E_BIZWorldEvent.ActorResLoadComplete, this);
  }

  /** What the screen shows of a venue, with a margin. The result is used again. */
  private static viewOf({ venue }: VenueActor): typeof view {
    const scale = Math.min(venue.viewSale, 1);
    view.x = venue.node?.x ?? 0;
    view.y = venue.node?.y ?? 0;
    view.right = (WndMgr.sw / 2 + MARGIN) / scale;
    view.top = (WndMgr.sh / 2 + MARGIN) / scale;
    return view;
  }

  /** All views of a venue, once a frame. */
  static updateShow(venue: VenueActor, shows: readonly BIZActorShow[]): void {
    BIZActorShow.viewOf(venue);
    const isMansion = venue.venue.venueType === E_BIZVenueType.Mansion;
    // The street sends more passers-by when few are to be seen.
    if (isMansion) BIZVisitor.showVisitorCount = 0;
    for (const show of shows) {
      show.update(ITimer.frameDt);
      const { visitor, x } = show.actor;
      if (isMansion && visitor && Math.abs(x + view.x) < WndMgr.sw / 2 / Math.min(venue.venue.viewSale, 1)) BIZVisitor.showVisitorCount++;
    }
  }

  /** Follows the actor. Figures advance by so many ms while they go on with what they do, and never off screen. */
  private update(advanceMs: number): void {
    const { actor, showNode, skeleton, ground, isCurrent } = this;
    if (!isCurrent) return;
    const { x, y, customer, moveInfo, showConfig } = actor;
    const isSeen = !customer?.showHideCount && Math.abs(x + view.x) < view.right && Math.abs(y + view.y) < view.top;
    showNode.active = isSeen;
    if (ground) ground.active = isSeen && !!this.sysNode;
    if (!isSeen) return;
    const width = showConfig.scaleX || 1;
    const scaleX = skeleton ? Math.abs(width) * (moveInfo.currDirX === E_BIZMoveDirX.Right ? 1 : -1) : width;
    const scaleY = (showConfig.scaleY || 1) * this.bounce;
    follow(showNode, actor);
    // Few change their size, and each number that is set leaves an object behind.
    const { stance } = showNode;
    if (stance.scaleX !== scaleX) showNode.scaleX = scaleX;
    if (stance.scaleY !== scaleY) showNode.scaleY = scaleY;
    if (skeleton) {
      const { name, isLooped } = chooseAction(actor, skeleton);
      const before = skeleton.getPlayingActionName();
      skeleton.play(name, isLooped, 1);
      if (before === name) skeleton.passiveUpdate(advanceMs);
      if (customer) this.dressCustomer(actor as CustomerActor, skeleton);
    }
    if (!ground) return;
    feet.x = skeleton ? x - skeleton.stance.x * Math.abs(scaleX) : x;
    feet.y = skeleton ? y + skeleton.stance.y * scaleY : y;
    follow(ground, feet);
    if (!ground.width || customer) return;
    const share = (actor.width / ground.stance.width) * SHADOW[0];
    const flat = share * SHADOW[1];
    if (ground.stance.scaleX !== share) ground.scaleX = share;
    if (ground.stance.scaleY !== flat) ground.scaleY = flat;
  }

  private dressCustomer(actor: CustomerActor, figure: Skeleton): void {
    const { showSkeletonExtra, enterVenueTime, enterVenue } = actor.customer;
    const hand = figure.sysSkeleton.boneNode('bone2', showSkeletonExtra > 0);
    const bubble = hand?.child(BUBBLE);
    if (showSkeletonExtra <= 0) bubble?.destroy();
    else if (hand && !bubble) {
      const made = assign(new MyImage('images/dynamic_icon/device_extra/yupao'), { name: BUBBLE, angle: -90, scale: 1.6 });
      hand.addChild(made.pos(30, 20));
    }

    if (!enterVenueTime) {
      if (figure.opacity !== 255 || figure.scale !== 1) assign(figure, { opacity: 255, scale: 1, x: 0, y: 0 });
      return;
    }
    const passed = Math.min(Math.max((actor.world.gameTime - enterVenueTime) / E_BIZConfig.CustomerEnterVenueTime, 0), 1);
    const nearness = enterVenue ? 1 - passed : passed;
    const isToGate = enterVenue?.venue.venueType === E_BIZVenueType.FightHall;
    const way = isToGate ? GATE_WAY : DOOR_WAY;
    if (isToGate) this.showNode.scaleX = -Math.abs(this.showNode.scaleX);
    figure.opacity = 64 + 191 * nearness;
    figure.scale = 0.8 + 0.2 * nearness;
    figure.x = (1 - nearness) * way.x;
    figure.y = (1 - nearness) * way.y;
  }

  /** He was tapped. Small people stretch more. */
  playBounce(): void {
    const bounce = 1 + Math.max(BOUNCE.least, BOUNCE.units / (this.actor.height || 1));
    stopMotions(this);
    animate(this as BIZActorShow, [
      { set: { bounce: 1 } },
      { to: { bounce }, in: BOUNCE.seconds },
      { to: { bounce: 1 }, in: BOUNCE.seconds },
    ]);
  }

  /** The marks stand over the head, before their own actor and behind the next one. */
  updateInfoShow(): void {
    const { showNode, infoNode, actor } = this;
    if (!infoNode.isValid) return;
    infoNode.active = showNode.activeInHierarchy && infoNode.children.length > 0 && actor.height > 0;
    if (!infoNode.active) return;
    infoNode.x = showNode.x;
    infoNode.y = showNode.y + actor.height;
    infoNode.zIndex = showNode.zIndex + 0.5;
    if (infoNode.parent !== showNode.parent) showNode.parent?.addChild(infoNode);
  }

  destroy(): void {
    this.isDestroyed = true;
    this.showNode.destroy();
    this.infoNode.destroy();
    this.ground?.destroy();
  }
}
