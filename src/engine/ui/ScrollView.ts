import { Component } from '../core/Component';
import { frameSteps } from '../core/frame';
import { type EventLink, runLinks } from '../core/links';
import type { NodeMouse, NodeTouch } from '../core/NodeTouch';
import { SceneNode } from '../core/SceneNode';
import { registerComponent, type SettingKind } from '../core/settings';
import { Vector2 } from '../core/Vector2';
import { input } from '../input/Input';
import { Align } from './Align';
import { Mask } from './Mask';
import { ScrollAxis } from './ScrollAxis';
import { watched } from './watched';

/** How far a finger slips before it scrolls, in units. */
const SLIP = 7;
const WHEEL_STEP = 120;
const WHEEL_SECONDS = 0.2;

const shown: ScrollView[] = [];

/** Lets the player move a content that is larger than the view around it. Places are distances from the left and upper end. */
export class ScrollView extends Component {
  static override settings: Readonly<Record<string, SettingKind>> = {
    content: 'node',
    bar: 'node',
    horizontal: 'flag',
    vertical: 'flag',
    events: 'links',
  };

  /** What moves within its parent. */
  declare content: SceneNode | null;
  /** Moves within its parent, too, and shows which part of the content is seen. */
  declare bar: SceneNode | null;
  horizontal = false;
  vertical = true;
  /** Called with 'begin', 'scroll' or 'end', and with the view. */
  events: EventLink[] = [];

  protected readonly across = new ScrollAxis(false);
  protected readonly up = new ScrollAxis(true);
  private readonly place = new Vector2();
  private readonly end = new Vector2();
  private watchedContent: SceneNode | null = null;
  private isStale = true;
  /** What `scrollTo` asked for in this frame. */
  private wanted: { x: number; y: number; seconds: number } | null = null;
  /** The touch that pulls the content. After `takesDrag` has said yes it is the next one that moves. */
  private finger: number | null = null;
  private isTaken = false;
  private wasScrolling = false;

  /** The part of the screen in which the content can be seen: its parent. */
  get view(): SceneNode | null {
    return this.content?.parent ?? null;
  }

  /** Where the view stands. One object, which changes with the view. */
  get scrolled(): Readonly<Vector2> {
    this.measure();
    return this.place;
  }

  /** The greatest `scrolled` at rest. One object, too. */
  get maxScroll(): Readonly<Vector2> {
    this.measure();
    return this.end.set(this.across.max, this.up.max);
  }

  /** The player or a `scrollTo` moves the content, or it runs on. */
  get isScrolling(): boolean {
    return this.finger !== null || this.across.isMoving || this.up.isMoving;
  }

  get isOutside(): boolean {
    return this.across.isOutside || this.up.isOutside;
  }

  /** At the end of the frame, when all rows stand; of several calls the last one counts. What lies beyond the ends means the ends. */
  scrollTo(x: number, y: number, seconds = 0): void {
    this.wanted = { x, y, seconds };
  }

  jumpTo(x: number, y: number): void {
    this.wanted = null;
    this.travel(x, y, 0);
  }

  /** Brings content back that lies beyond an end. */
  bounceBack(): void {
    this.across.comeBack();
    this.up.comeBack();
  }

  // ---- the player ----

  override onLoad(): void {
    const { node } = this;
    node.on('touch-start', this.hold, this);
    node.on('touch-move', this.follow, this);
    node.on('touch-end', this.release, this);
    node.on('touch-cancel', this.release, this);
    node.on('wheel', this.wheel, this);
  }

  override takesDrag(dx: number, dy: number): boolean {
    const across = this.canScroll(false) && Math.abs(dx) > SLIP;
    const up = this.canScroll(true) && Math.abs(dy) > SLIP;
    // A quick slanting drag belongs to the list that scrolls along its longer side.
    const isUp = Math.abs(dy) > Math.abs(dx);
    if (!(across || up) || (across !== up && up !== isUp && this.outer(isUp))) return false;
    this.isTaken = true;
    return true;
  }

  protected canScroll(isUp: boolean): boolean {
    this.measure();
    return isUp ? this.vertical && this.up.max > 0 : this.horizontal && this.across.max > 0;
  }

  /** The nearest view around this one that scrolls in that direction. */
  private outer(isUp: boolean): ScrollView | null {
    for (let node = this.node.parent; node; node = node.parent) {
      const view = node.get(ScrollView);
      if (view?.isShown && view.canScroll(isUp)) return view;
    }
    return null;
  }

  private hold(): void {
    if (this.finger !== null) return;
    this.across.stop();
    this.up.stop();
  }

  private follow(touch: NodeTouch): void {
    if (this.isTaken) {
      this.isTaken = false;
      this.finger ??= touch.id;
    }
    if (touch.id !== this.finger) return;
    this.tellState();
    if (this.horizontal) this.across.pull(-touch.dx / (this.node.globalScaleX || 1));
    if (this.vertical) this.up.pull(touch.dy / (this.node.globalScaleY || 1));
    this.measureSpeed(touch);
    this.show();
  }

  private measureSpeed({ ms }: NodeTouch): void {
    this.across.follow(ms / 1000);
    this.up.follow(ms / 1000);
  }

  private release(touch: NodeTouch): void {
    if (touch.id !== this.finger) return;
    // Another finger that pulls as well goes on alone.
    this.finger = touch.touches.find(({ id }) => id !== touch.id)?.id ?? null;
    if (this.finger !== null) return;
    // It may have rested before.
    this.measureSpeed(touch);
    this.letGo();
  }

  /** The player has let go of the content, which may run on. */
  protected letGo(): void {
    this.across.release();
    this.up.release();
  }

  private wheel(mouse: NodeMouse): void {
    const isUp = this.canScroll(true);
    const outer = isUp ? null : this.outer(true);
    if (outer) outer.wheel(mouse);
    else if (isUp || this.canScroll(false)) this.roll(isUp ? this.up : this.across, -mouse.delta);
  }

  protected roll(axis: ScrollAxis, steps: number): void {
    axis.travel(axis.goal + steps * WHEEL_STEP, WHEEL_SECONDS);
  }

  // ---- the frame ----

  override onShow(): void {
    shown.push(this);
  }

  override onHide(): void {
    shown.splice(shown.indexOf(this), 1);
    this.finger = null;
    this.isTaken = false;
    this.travel(this.across.at, this.up.at, 0);
  }

  override onBoxChange(): void {
    this.isStale = true;
  }

  override onChildrenChange(): void {
    this.isStale = true;
  }

  /** Other nodes came to be content or view, or they have another size. */
  change(): void {
    this.isStale = true;
    if (this.content === this.watchedContent) return;
    this.watchedContent?.off('resize', this.change, this);
    this.content?.on('resize', this.change, this);
    this.watchedContent = this.content;
  }

  private move(dt: number): void {
    if (this.finger === null && this.isScrolling) {
      this.across.advance(dt);
      this.up.advance(dt);
      this.show();
    }
    // A finger may have stopped it beyond an end, and the end of that touch need not come here.
    else if (input.held === 0) this.bounceBack();
    this.tellState();
  }

  /** For the end of the frame: all sizes are known. */
  protected endFrame(): void {
    this.measure();
    if (!this.wanted) return;
    const { x, y, seconds } = this.wanted;
    this.wanted = null;
    this.travel(x, y, seconds);
  }

  private travel(x: number, y: number, seconds: number): void {
    this.measure();
    this.across.travel(x, seconds);
    this.up.travel(y, seconds);
    this.tellState();
    this.show();
  }

  private measure(): void {
    const { content, view } = this;
    if (!this.isStale || !content || !view) return;
    this.isStale = false;
    this.across.isUsed ||= this.horizontal;
    this.up.isUsed ||= this.vertical;
    this.across.measure(view, content);
    this.up.measure(view, content);
    if (!this.isScrolling) this.rest();
    this.show();
  }

  /** After a change of sizes: stays where it is, within the ends. */
  protected rest(): void {
    this.across.travel(this.across.at, 0);
    this.up.travel(this.up.at, 0);
  }

  /** Puts the content where the view stands. */
  private show(): void {
    const { content, view, bar, across, up, place } = this;
    if (!content || !view) return;
    across.place(view, content);
    up.place(view, content);
    if (bar) (up.isUsed ? up : across).showBar(bar, view);
    if (place.x === across.at && place.y === up.at) return;
    place.set(across.at, up.at);
    this.tell('scroll');
  }

  private tellState(): void {
    const { isScrolling } = this;
    if (isScrolling === this.wasScrolling) return;
    this.wasScrolling = isScrolling;
    this.tell(isScrolling ? 'begin' : 'end');
  }

  protected tell(event: string): void {
    if (this.events.length) runLinks(this.events, event, this);
  }

  static moveAll(dt: number): void {
    for (let i = shown.length - 1; i >= 0; i--) shown[i]?.move(dt);
  }

  static settleAll(): void {
    for (let i = shown.length - 1; i >= 0; i--) shown[i]?.endFrame();
  }
}

watched(ScrollView, { content: null, bar: null }, (view) => view.change());
registerComponent('ScrollView', ScrollView, { word: 'scroll', built: (view: ScrollView) => void furnish(view) });
frameSteps.scrolls = ScrollView.moveAll;
frameSteps.scrollRequests = ScrollView.settleAll;

/** Finds the nodes that a prefab gives to a view under their usual names, or makes them. */
export function furnish(scroll: ScrollView): SceneNode {
  const { node } = scroll;
  const view = node.child('view') ?? part(node, 'view');
  if (!view.get(Mask)) view.add(Mask);
  scroll.content = view.child('content') ?? part(view, 'content');
  scroll.bar = node.child('scrollBar');
  return scroll.content;
}

function part(parent: SceneNode, name: string): SceneNode {
  const node = new SceneNode(name);
  node.width = parent.width;
  node.height = parent.height;
  // Beneath the bar and whatever else the prefab lays over it.
  parent.addChild(node, -1);
  if (name === 'view') node.add(Align, { left: 0, right: 0, top: 0, bottom: 0 });
  return node;
}
