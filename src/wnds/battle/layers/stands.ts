// The nodes that the art of a picture hangs on. Effects come and go several times a second, so theirs are kept for the next ones.
import { SceneNode } from '../../../engine';

/** Depth among what else may hang there. */
const ART = 1;

export class Stand {
  readonly show = new SceneNode('show');
  readonly fit = new SceneNode('fit');
  readonly tween = new SceneNode('tween');

  constructor() {
    this.show.addChild(this.fit, ART);
    this.fit.addChild(this.tween, ART);
  }
}

const MOST = 64;
const idle: Stand[] = [];

function empty(node: SceneNode, kept: SceneNode | null): void {
  for (let i = 0; i < node.children.length; i++) if (node.children[i] !== kept) node.children[i].destroy();
  node.asNew();
}

export const takeStand = (): Stand => idle.pop() ?? new Stand();

/** Ends all that hangs on it. */
export function giveStandBack(stand: Stand): void {
  const { show, fit, tween } = stand;
  // An effect on an actor went with his picture.
  if (!show.isValid || !fit.isValid || !tween.isValid || idle.length >= MOST) {
    show.destroy();
    return;
  }
  show.removeFromParent();
  empty(show, fit);
  empty(fit, tween);
  empty(tween, null);
  fit.zIndex = tween.zIndex = ART;
  idle.push(stand);
}
