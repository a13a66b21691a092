// What hangs over somebody's head: bubbles, skill signs, progress. It follows him in the steps of the business world, so it
// stands still with the world, and of several only the most important one shows.
import { Loader } from '../../../api/io/Loader';
import { MathUtils } from '../../../api/math/MathUtils';
import { NodeUtils } from '../../../api/nodes/utils/NodeUtils';
import { ITimer } from '../../../api/timer/ITimer';
import type { SBIZActor } from '../../../data/struct_business';
import { animate, type Point, Prefab, type SceneNode, TextLabel } from '../../../engine';
import { E_BIZConfig, E_BIZZIndex } from '../../../shared/enums';
import { GuideMain } from '../../new_guide/GuideMain';
import { BIZWorld } from '../data/BIZWorld';
import type { BIZActorShow } from './BIZActorShow';
import type { BIZBaseLayer } from './BIZBaseLayer';

/** The higher one wins. */
export enum E_HeadShowPriority {
  None = 0,
  SpecialReward = 1,
  OrientedEvent = 2,
  CustomerSkill = 3,
  InteractEvent = 4,
  ResAdd = 5,
  SpeakWord = 6,
  DeviceProject = 7,
  Angry = 8,
  EnumCount = 9,
}

/** A node may keep a test in its bag under this name: it stays hidden while that gives false. */
export const HEAD_SHOW_ACTIVE_CHECK_KEY = 'BIZLayerCustomer_HEAD_SHOW_ACTIVE_CHECK_KEY';

export interface HeadShowOptions {
  readonly priority?: E_HeadShowPriority;
  /** Otherwise it stays where it was put, and hides nothing. */
  readonly follow?: boolean;
  /** Units above its usual place. */
  readonly dy?: number;
  /** Shows even while the figure can't be seen. */
  readonly ignoreVisibility?: boolean;
}

const ABOVE_HEAD = 12;
const { CustomerMaxZIndex, CustomerSkeletonScale } = E_BIZConfig;

/** The one that each person shows. */
const holders = new WeakMap<SceneNode, { readonly node: SceneNode; readonly priority: number }>();

export class BIZShowUtils {
  /** Before the actor's figure has loaded nothing shows. It goes with him. */
  static addActorHeadShow(actor: SBIZActor, node: SceneNode, layer: BIZBaseLayer, options: HeadShowOptions = {}): void {
    const tips = layer.layers[E_BIZZIndex.EventTip];
    if (!node.isValid || !tips?.isValid) return;
    const { priority = E_HeadShowPriority.SpecialReward, follow = true, dy = 0, ignoreVisibility = false } = options;
    const { uniqId } = actor;
    const above = node.height * node.anchorY + ABOVE_HEAD + MathUtils.random(3, 7) + dy;
    let show: BIZActorShow | null = null;
    let height = 0;
    node.active = false;
    tips.addChild(node);

    const step = (): void => {
      const current = layer.actorShows.get(uniqId);
      if (!actor.isSame(uniqId) || (show && show !== current)) {
        node.destroy();
        return;
      }
      if (!layer.activeInHierarchy || !current?.sysNode) return;
      if (!show) height = actor.height + above;
      show = current;
      // Out of view his figure stays behind.
      hang(node, actor, height);
      if (!follow) {
        node.active = true;
        ITimer.clear(node, step);
        return;
      }
      const isWanted = ignoreVisibility || isSeen(actor, show, node);
      if (isWanted) followFigure(node, show, height);
      node.active = isWanted && !hidesTarget(node) && takePlace(show.showNode, node, priority);
    };
    if (BIZWorld.timer) ITimer.frameLoop(1, node, step, null, BIZWorld.timer);
    step();
  }

  /** A "+n" that rises from him and stays behind when he goes on. */
  static showResAdd(actor: SBIZActor, layer: BIZBaseLayer, icon: string | null, count: number): void {
    if (!layer.activeInHierarchy) return;
    Loader.loadRes('prefabs/ui/business/customer_favorability', 'prefab', (_error, prefab) => {
      if (!(prefab instanceof Prefab) || !layer.isValid) return;
      const bubble = NodeUtils.instantiate(prefab);
      if (icon) fitIcon(bubble, icon);
      const [label] = NodeUtils.getComponentBFS(bubble, TextLabel);
      if (label) label.text = `${count > 0 ? '+' : ''}${count}`;
      const [body] = bubble.children;
      if (body) {
        animate(body, [{ to: { scale: 2 }, in: 0.9 }]);
        animate(body, [{ by: { y: 86 }, in: 0.618 }, { by: { opacity: -200 }, in: 0.3 }, () => bubble.destroy()]);
      }
      BIZShowUtils.addActorHeadShow(actor, bubble, layer, { priority: E_HeadShowPriority.ResAdd, follow: false });
    });
  }
}

/** The picture is as large as the box around it allows. */
function fitIcon(bubble: SceneNode, path: string): void {
  const icon = NodeUtils.need(bubble, 'icon');
  const { width = 0, height = 0 } = icon.parent ?? {};
  Loader.loadDynamicSprite(icon, path, () => {
    icon.scale = Math.min(width / icon.width, height / icon.height);
  });
}

/** Most people stand, and each number that is set leaves an object behind. */
function hang(node: SceneNode, { x, y }: Point, height: number): void {
  const { stance } = node;
  const top = y + height;
  if (stance.x !== x) node.x = x;
  if (stance.y === top) return;
  node.y = top;
  node.zIndex = CustomerMaxZIndex - top;
}

function isSeen({ customer }: SBIZActor, { showNode }: BIZActorShow, node: SceneNode): boolean {
  const check = node.bag[HEAD_SHOW_ACTIVE_CHECK_KEY];
  if (!showNode.activeInHierarchy || showNode.opacity <= 0 || customer?.showHideCount) return false;
  // While a hero leads him to his service he shows nothing.
  return customer?.deviceProject?.moveToProjectStatus !== 1 && (typeof check !== 'function' || !!check());
}

/** Where the finger may come down on what the hand points at, in parts of its height. */
const FINGERTIPS = [0.1, 0.5, 0.9];

/** What the hand points at stays free for the player's finger. */
function hidesTarget(node: SceneNode): boolean {
  const target = GuideMain.guideState.light?.node;
  if (!target?.isValid || NodeUtils.isChildOf(target, node)) return false;
  const { width, height, anchorX, anchorY } = target;
  return FINGERTIPS.some((part) => {
    const tip = target.toWorld({ x: (0.5 - anchorX) * width, y: (part - anchorY) * height });
    return [node, ...node.children].some((one) => one.holds(tip));
  });
}

/** Of two with the same right the first one stays. */
function takePlace(showNode: SceneNode, node: SceneNode, priority: number): boolean {
  const holder = holders.get(showNode);
  if (holder && holder.node !== node && holder.node.isValid && holder.node.activeInHierarchy) {
    if (holder.priority >= priority) return false;
    holder.node.active = false;
  }
  if (holder?.node !== node) holders.set(showNode, { node, priority });
  return true;
}

/** At a door the figure is shifted, smaller and fading. */
function followFigure(node: SceneNode, { showNode, skeleton: figure }: BIZActorShow, height: number): void {
  if (!figure?.y) return;
  node.x += showNode.scaleX * figure.x;
  node.y += figure.y * CustomerSkeletonScale - height * (1 - figure.scaleY);
  node.scale = figure.scale;
  node.opacity = figure.opacity;
}
