// Whoever has something to give away glows and sparkles. Over a customer a hint asks for taps, and a bar counts them.

import { Loader } from '../../../api/io/Loader';
import { MathUtils } from '../../../api/math/MathUtils';
import { Button } from '../../../api/nodes/button/Button';
import { NodeUtils } from '../../../api/nodes/utils/NodeUtils';
import { ITimer } from '../../../api/timer/ITimer';
import { assign } from '../../../api/utils/assign';
import type { SBIZActor, VenueActor } from '../../../data/struct_business';
import { animate, Prefab, SceneNode } from '../../../engine';
import { E_BIZConfig, E_BIZWorldEvent } from '../../../shared/enums';
import { fill } from '../../kit/fill';
import { resIcon } from '../../utils/GameIconUtils';
import { FIRST_TAP } from '../data/customer/BIZSpecialReward';
import { askFirstTap } from '../data/firstTaps';
import { tapActor } from '../data/tapActor';
import type { BIZActorShow } from './BIZActorShow';
import type { BIZBaseLayer } from './BIZBaseLayer';
import { BIZShowUtils, E_HeadShowPriority, HEAD_SHOW_ACTIVE_CHECK_KEY } from './BIZShowUtils';
import { say } from './bubbles';

/** Height of the middle of the glow above the feet, and its size. */
const ON_CUSTOMER = { height: 50, scale: 1 / E_BIZConfig.CustomerSkeletonScale };
const ON_GUEST = { height: 70, scale: 1.2 / E_BIZConfig.CustomerSkeletonScale };
const STRETCH = 1.39;
const SPARKLE_MS = 100;
const SPARKLE_AREA = [34, 64];
/** The figure's art stands between them. */
const BEHIND = 0;
const BEFORE = 2;

/** By the node that shows their owner: they end with it. */
const decorations = new WeakMap<SceneNode, Decoration>();

export function showSpecialRewards(venue: VenueActor, layer: BIZBaseLayer): void {
  const { world } = venue;
  const decorationOf = ({ uniqId }: SBIZActor): Decoration | undefined => {
    const show = layer.actorShows.get(uniqId);
    return show ? decorations.get(show.showNode) : undefined;
  };
  world.on(E_BIZWorldEvent.ActorResLoadComplete, layer, (show: BIZActorShow) => {
    if (show.bbl === layer && show.actor.specialReward) decorations.set(show.showNode, new Decoration(show));
  });
  world.on(E_BIZWorldEvent.UpdateActorSpecialReward, layer, (actor: SBIZActor) => decorationOf(actor)?.update());
  world.on(E_BIZWorldEvent.DelActorSpecialReward, layer, (actor: SBIZActor) => decorationOf(actor)?.destroy());
  world.on(E_BIZWorldEvent.ShowActorSpecialReward, layer, (actor: SBIZActor, amount: number) => {
    if (actor.currVenue === venue && actor.specialReward) BIZShowUtils.showResAdd(actor, layer, resIcon(actor.specialReward.resId), amount);
  });
}

class Decoration {
  private readonly nodes: SceneNode[] = [];
  private barHolder: SceneNode | null = null;
  /** Beside the bar, in the place of the hint: who taps on goes on getting something. */
  private readonly tapZone = assign(new SceneNode('tap_zone'), { anchorY: 0 });

  constructor(private readonly show: BIZActorShow) {
    const { actor } = show;
    this.load('prefabs/ui/business/actor_special_reward', (head) => this.build(head));
    if (actor.customer) askFirstTap(actor, FIRST_TAP, (isNew) => this.addHint(isNew));
  }

  update(): void {
    const { specialReward: gift } = this.show.actor;
    if (gift && this.barHolder) fill(this.barHolder, { bar: gift.completeIndex / gift.reward.size() });
  }

  destroy(): void {
    for (const node of this.nodes) node.destroy();
  }

  /** Meanwhile he may have left, or given all. */
  private load(path: string, use: (node: SceneNode) => void): void {
    Loader.loadRes(path, 'prefab', (_error, prefab) => {
      if (!(prefab instanceof Prefab) || !this.show.isCurrent || !this.show.actor.specialReward) return;
      const node = NodeUtils.instantiate(prefab);
      this.nodes.push(node);
      use(node);
    });
  }

  private build(head: SceneNode): void {
    const { showNode, actor } = this.show;
    const [light, barHolder] = [NodeUtils.need(head, 'sp_backlight'), NodeUtils.need(head, 'bar_holder')];
    this.nodes.push(light, barHolder);
    showNode.addChild(light, BEHIND);
    showNode.addChild(head, BEFORE);
    animate(
      NodeUtils.need(light, 'glow'),
      [
        { to: { scale: 0.8 }, in: 0.5 },
        { to: { scale: 1 }, in: 0.5 },
      ],
      { times: Infinity },
    );
    const follow = (): void => {
      this.place(head);
      this.place(light);
    };
    follow();
    ITimer.frameLoop(1, head, follow);
    sparkle(head);
    barHolder.active = false;
    if (!actor.customer) return;
    this.barHolder = barHolder;
    barHolder.addChild(this.tapZone);
    this.addHeadShow(barHolder, true);
    this.update();
  }

  /** At a door the figure is shifted and smaller. */
  private place(node: SceneNode): void {
    const { actor, sysNode: figure } = this.show;
    if (!figure) return;
    const { height, scale } = actor.npc ? ON_GUEST : ON_CUSTOMER;
    node.x = figure.x;
    node.y = height * scale + figure.y - height * (1 - figure.scaleY);
    node.scaleX = scale * figure.scaleX;
    node.scaleY = STRETCH * Math.abs(node.scaleX);
  }

  private addHint(isNew: boolean): void {
    this.load(isNew ? 'prefabs/ui/business/click_me' : 'prefabs/ui/business/oriented_tip_bg', (hint) => {
      if (!isNew) say(hint, '今儿心情好，想找人聊聊天，来必有赏！');
      for (const node of [hint, this.tapZone]) Button.addDefaultListener(node, () => tapActor(this.show.actor));
      assign(this.tapZone, { width: hint.width, height: hint.height });
      this.addHeadShow(hint, false);
    });
  }

  /** The bar shows for a while after each tap, the hint at all other times. */
  private addHeadShow(node: SceneNode, isAfterTap: boolean): void {
    const { actor, bbl } = this.show;
    node.bag[HEAD_SHOW_ACTIVE_CHECK_KEY] = () => !!actor.specialReward?.lastClickTime === isAfterTap;
    BIZShowUtils.addActorHeadShow(actor, node, bbl, { priority: E_HeadShowPriority.SpecialReward });
  }
}

/** The layout has as many as can be seen at once; they take turns. */
function sparkle(head: SceneNode): void {
  const sparks = NodeUtils.need(head, 'flags').children;
  // While a spark is hidden, its motion waits.
  for (const spark of sparks)
    animate(spark, [{ set: { scale: 0 } }, { to: { scale: 1 }, in: 0.5 }, 0.1, () => void (spark.active = false)], { times: Infinity });
  let next = 0;
  ITimer.loop(SPARKLE_MS, head, () => {
    const spark = sparks[next];
    if (!head.activeInHierarchy || spark.active) return;
    next = (next + 1) % sparks.length;
    spark.x = MathUtils.random(-SPARKLE_AREA[0], SPARKLE_AREA[0]);
    spark.y = MathUtils.random(-SPARKLE_AREA[1], SPARKLE_AREA[1]) / STRETCH;
    spark.active = true;
  });
}
