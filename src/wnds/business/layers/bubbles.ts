import { Loader } from '../../../api/io/Loader';
import { Button } from '../../../api/nodes/button/Button';
import { NodeUtils } from '../../../api/nodes/utils/NodeUtils';
import type { SBIZActor } from '../../../data/struct_business';
import { Prefab, type SceneNode } from '../../../engine';
import type { BIZBaseLayer } from './BIZBaseLayer';
import { BIZShowUtils, type HeadShowOptions } from './BIZShowUtils';

interface BubbleOptions<A extends SBIZActor> extends HeadShowOptions {
  /** Below "prefabs/". */
  readonly path: string | ((actor: A) => string);
  /** Fills the new bubble, before it is put over the head. */
  readonly build?: (bubble: SceneNode, actor: A) => unknown;
  readonly tap?: (actor: A, bubble: SceneNode) => unknown;
  /** Asked once more when the layout has loaded. */
  readonly isWanted?: (actor: A) => boolean;
}

/** Bubbles of one kind over the people of a scene, at most one for each. */
export class Bubbles<A extends SBIZActor> {
  /** By the actor's `uniqId`; null while the layout is loading. */
  private readonly shown = new Map<number, SceneNode | null>();

  constructor(
    private readonly layer: BIZBaseLayer,
    private readonly options: BubbleOptions<A>,
  ) {}

  get(actor: A): SceneNode | null {
    const bubble = this.shown.get(actor.uniqId);
    return bubble?.isValid ? bubble : null;
  }

  show(actor: A): void {
    const { shown, layer, options } = this;
    const { path, build, tap, isWanted } = options;
    const { uniqId } = actor;
    const before = shown.get(uniqId);
    if (before === null || before?.isValid || isWanted?.(actor) === false) return;
    shown.set(uniqId, null);
    Loader.loadRes(`prefabs/${typeof path === 'string' ? path : path(actor)}`, 'prefab', (_error, prefab) => {
      if (shown.get(uniqId) !== null) return;
      shown.delete(uniqId);
      if (!(prefab instanceof Prefab) || !layer.isValid || !actor.isSame(uniqId) || isWanted?.(actor) === false) return;
      const bubble = NodeUtils.instantiate(prefab);
      shown.set(uniqId, bubble);
      build?.(bubble, actor);
      if (tap) Button.addDefaultListener(bubble, () => actor.isSame(uniqId) && tap(actor, bubble));
      BIZShowUtils.addActorHeadShow(actor, bubble, layer, options);
    });
  }

  /** Also one that is still loading. */
  remove({ uniqId }: A): void {
    this.shown.get(uniqId)?.destroy();
    this.shown.delete(uniqId);
  }
}
