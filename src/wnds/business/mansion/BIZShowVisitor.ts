// What passers-by have beside a figure: rides that hover, eyes that blink, and answers to taps.
import { Loader } from '../../../api/io/Loader';
import { MathUtils } from '../../../api/math/MathUtils';
import { NodeUtils } from '../../../api/nodes/utils/NodeUtils';
import { ITimer } from '../../../api/timer/ITimer';
import type { SBIZActor } from '../../../data/struct_business';
import { animate, Prefab, SceneNode } from '../../../engine';
import { E_BIZConfig } from '../../../shared/enums';
import type { BIZActorShow } from '../layers/BIZActorShow';

/**
 * Moves the figures of passers-by and shows how far the player has won them over. When a visitor's
 * art has loaded, it is lifted, hovers, blinks and burns, each by endless motions or timers of its
 * own. Taps come in separately through clickActor, which bounces the figure and keeps a bar above
 * its head. The bar's node exists before its art, so the share is kept in the node's bag until
 * there is something to draw.
 */
const { VisitorFlyHeight } = E_BIZConfig;
/**
 * A share of the flying height: at a height of 100 the ride would sink by 38.2 and rise again.
 */
const HOVER = { by: 0.382 * VisitorFlyHeight, seconds: 1.59 };
/** Somebody who has agreed. */
const TAKEN_OPACITY = 168;
const FLAME_MS = 68;
const PROGRESS = 'click_progress';
const PROGRESS_WIDTH = 80;
/** Above the head of who walks, and of who hovers. */
const PROGRESS_Y = [26.8, 6.18];

export class BIZShowVisitor {
  /** The art of a visitor is there. */
  static loadResCompleteShow({ actor, prefabNode }: BIZActorShow): void {
    if (!prefabNode || !actor.visitor) return;
    // Kept on the visitor too, because addProgress reads it to place the bar.
    actor.visitor.flyHeight = VisitorFlyHeight;
    prefabNode.anchorY = 0;
    // Lifted before the hover starts. The motion is relative, so this is its highest point.
    prefabNode.y += VisitorFlyHeight;
    const { by, seconds } = HOVER;
    animate(
      prefabNode,
      [
        { by: { y: -by }, in: seconds },
        { by: { y: by }, in: seconds },
      ],
      { times: Infinity },
    );
    BIZShowVisitor.initShow(prefabNode);
  }

  private static initShow(ride: SceneNode): void {
    for (const eye of ride.children.filter(({ name }) => name.startsWith('eye'))) processEye(eye);
    const fire = ride.child('fire');
    if (fire) burn(fire);
  }

  /** He was tapped. */
  static clickActor(show: BIZActorShow): void {
    const { actor, showNode, infoNode } = show;
    // Visitors and guests are counted alike; with neither, both numbers are 0 and no bar appears.
    const { clickCount = 0, config } = actor.visitor ?? actor.npc ?? {};
    const needed = config?.needClickCount ?? 0;
    show.playBounce();
    if (actor.visitor && clickCount >= needed) animate(showNode, [{ to: { opacity: TAKEN_OPACITY }, in: 0.618 }]);
    const progress = infoNode.child(PROGRESS);
    // With 3 taps needed the bar shows 1/3, then 2/3, and goes at the third. A single tap needs no
    // bar.
    if (clickCount <= 0 || clickCount >= needed || needed <= 1) progress?.destroy();
    else if (progress) showShare(progress, clickCount / needed);
    else addProgress(infoNode, actor, clickCount / needed);
  }
}

function addProgress(infoNode: SceneNode, { visitor }: SBIZActor, share: number): void {
  const progress = new SceneNode(PROGRESS);
  progress.y = visitor?.flyHeight ? visitor.flyHeight + PROGRESS_Y[1] : PROGRESS_Y[0];
  infoNode.addChild(progress, 1);
  progress.bag['share'] = share;
  Loader.loadRes('prefabs/business/visitor/progress_zhaomu', 'prefab', (_error, prefab) => {
    // He may have got his last tap during the load, and the node is gone.
    if (!(prefab instanceof Prefab) || !progress.isValid) return;
    progress.addChild(NodeUtils.instantiate(prefab), 1);
    showShare(progress, Number(progress.bag['share']));
  });
}

function showShare(progress: SceneNode, share: number): void {
  // Stored even when there is no bar yet: taps during the load leave their share here, and the
  // loaded bar starts with the latest.
  progress.bag['share'] = share;
  const bar = progress.children[0]?.children[0];
  if (bar) bar.width = PROGRESS_WIDTH * MathUtils.clamp(share);
}

/** The first child is closed, and shows for a moment only. */
function processEye(eye: SceneNode): void {
  let shown = 1;
  let until = 0;
  ITimer.frameLoop(1, eye, () => {
    // With until at 0 the first frame already switches, so an eye starts with a short blink of 88
    // to 128 ms and then stays open for 618 to 1968.
    if (ITimer.getFrameTime() < until) return;
    shown = 1 - shown;
    showOnly(eye, shown);
    until = ITimer.getFrameTime() + (shown ? MathUtils.random(618, 1968) : MathUtils.random(88, 128));
  });
}

function burn(fire: SceneNode): void {
  let shown = 0;
  ITimer.loop(FLAME_MS, fire, () => {
    shown = 1 - shown;
    showOnly(fire, shown);
  });
  // The flame also widens and narrows by 0.1, apart from the change of pictures.
  animate(
    fire,
    [
      { by: { scaleX: 0.1 }, in: 0.3 },
      { by: { scaleX: -0.1 }, in: 0.3 },
    ],
    { times: Infinity },
  );
}

function showOnly(node: SceneNode, index: number): void {
  const { children } = node;
  for (let i = 0; i < children.length; i++) children[i].active = i === index;
}
