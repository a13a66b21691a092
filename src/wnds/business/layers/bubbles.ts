// What the bubbles over people have in common: how they are loaded, kept, tapped and written on.
import { IAsync } from '../../../api/event/IAsync';
import { Loader } from '../../../api/io/Loader';
import { Button } from '../../../api/nodes/button/Button';
import { LabelUtils } from '../../../api/nodes/label/LabelUtils';
import { NodeUtils } from '../../../api/nodes/utils/NodeUtils';
import type { SBIZActor } from '../../../data/struct_business';
import { Layout, Prefab, RichText, type SceneNode } from '../../../engine';
import { E_AsyncEvent, E_SyncEvent } from '../../../shared/enums';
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

/** Beside the text of a speech bubble. */
const PADDING = 18;

/** Fills a speech bubble, which is then no larger than its text needs. */
export function say(bubble: SceneNode, words: string): void {
  const [panel, text] = [NodeUtils.need(bubble, 'panel', Layout), NodeUtils.need(bubble, 'text', RichText)];
  text.text = words;
  LabelUtils.resetRichTextWidth(text);
  text.layout();
  panel.apply();
  bubble.width = panel.node.width = text.node.width + 2 * PADDING;
  bubble.height = panel.node.y + panel.node.height;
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
      bubble.on(E_SyncEvent.NodeDestroy, () => shown.get(uniqId) === bubble && shown.delete(uniqId));
      build?.(bubble, actor);
      if (tap) Button.addDefaultListener(bubble, () => actor.isSame(uniqId) && tap(actor, bubble));
      BIZShowUtils.addActorHeadShow(actor, bubble, layer, options);
    });
  }

  /** It stays for as long as its actor is seen, whatever is removed later. */
  forget({ uniqId }: A): void {
    if (this.shown.get(uniqId)) this.shown.delete(uniqId);
  }

  /** Also one that is still loading. */
  remove({ uniqId }: A): void {
    this.shown.get(uniqId)?.destroy();
    this.shown.delete(uniqId);
  }
}

/** For lessons and quests: a bubble shows only while its owner is in view. */
export function bringIntoView({ x, y, currVenue }: SBIZActor): void {
  IAsync.dispatch(E_AsyncEvent.VenueScrollInMiddle, { x, y, z: currVenue.venue.venueType });
}
