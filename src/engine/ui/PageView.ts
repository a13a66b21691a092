import type { SceneNode } from '../core/SceneNode';
import { registerComponent, type SettingKind } from '../core/settings';
import { Vector2 } from '../core/Vector2';
import { platform } from '../platform/platform';
import { Layout } from './Layout';
import type { ScrollAxis } from './ScrollAxis';
import { furnish, ScrollView } from './ScrollView';

const TURN_SECONDS = 0.3;
/** Units per second from which a short swipe turns the page, too. */
const SWIPE_SPEED = 500;
/** The parts of a swipe over a trackpad follow each other more closely, down to its slow end. */
const SWIPE_PAUSE_MS = 250;

const place = new Vector2();

/** A scroll view that comes to rest on its pages, the active children of its content. Another page calls the links with 'page'. */
export class PageView extends ScrollView {
  static override settings: Readonly<Record<string, SettingKind>> = { turnAt: 'number', swipe: 'flag' };

  override horizontal = true;
  override vertical = false;
  /** The part of a page that the player must move to turn it. */
  turnAt = 0.5;
  /** Whether the player may turn the pages. */
  swipe = true;
  private current = 0;
  private readonly list: SceneNode[] = [];
  /** Seconds for the way to the current page, which begins at the end of the frame. */
  private turning: number | null = null;
  private rolledAt = 0;
  /** A trackpad moves the pages, not a mouse's wheel. */
  private isSwiped = false;

  /** One list, renewed whenever it is asked for. */
  get pages(): readonly SceneNode[] {
    const { list } = this;
    list.length = 0;
    for (const child of this.content?.children ?? []) if (child.isValid && child.active) list.push(child);
    return list;
  }

  /** The number of the page that is shown or on its way, from 0. */
  get page(): number {
    return this.current;
  }

  get pageWidth(): number {
    return this.view?.width ?? 0;
  }

  get pageHeight(): number {
    return this.view?.height ?? 0;
  }

  /** Numbers beyond the pages mean the first or the last one. */
  scrollToPage(page: number, seconds = TURN_SECONDS): void {
    if (Number.isNaN(page)) return;
    this.turning = seconds;
    this.choose(page);
  }

  private choose(page: number): void {
    const next = Math.max(0, Math.min(page, this.pages.length - 1));
    if (next === this.current) return;
    this.current = next;
    this.tell('page');
  }

  protected override canScroll(isUp: boolean): boolean {
    return this.swipe && super.canScroll(isUp);
  }

  protected override letGo(): void {
    const { x, y } = this.findPage();
    const [axis, from, size] = this.vertical ? [this.up, y, this.pageHeight] : [this.across, x, this.pageWidth];
    const moved = axis.at - from;
    const isSwipe = Math.abs(axis.speed) > SWIPE_SPEED && axis.speed * moved > 0;
    this.scrollToPage(this.current + (isSwipe || Math.abs(moved) > size * this.turnAt ? Math.sign(moved) : 0));
    this.endFrame();
  }

  protected override roll(_axis: ScrollAxis, steps: number): void {
    const now = platform.now();
    const isNew = now - this.rolledAt > SWIPE_PAUSE_MS;
    this.rolledAt = now;
    // Only a wheel begins with a whole turn, and each further one counts.
    if (isNew) this.isSwiped = Math.abs(steps) < 1;
    if (!this.isScrolling && (isNew || !this.isSwiped)) this.scrollToPage(this.current + Math.sign(steps));
  }

  protected override rest(): void {
    this.choose(this.current);
    if (this.turning !== null) {
      super.rest();
      return;
    }
    const { x, y } = this.findPage();
    this.across.travel(x, 0);
    this.up.travel(y, 0);
  }

  protected override endFrame(): void {
    if (this.turning !== null) {
      const { x, y } = this.findPage();
      this.scrollTo(x, y, this.turning);
      this.turning = null;
    }
    super.endFrame();
  }

  /** Where the view stands when the current page is in its middle. */
  private findPage(): Vector2 {
    const { content, view } = this;
    const page = this.pages[this.current];
    if (!content || !view || !page) return place.set(0, 0);
    const x = page.x + (0.5 - page.anchorX) * page.width * page.scaleX + content.anchorX * content.width;
    const y = (1 - content.anchorY) * content.height - page.y - (0.5 - page.anchorY) * page.height * page.scaleY;
    return place.set(x * content.scaleX - view.width / 2, y * content.scaleY - view.height / 2);
  }
}

registerComponent('PageView', PageView, {
  word: 'pages',
  built: (view: PageView) => {
    const content = furnish(view);
    if (!content.get(Layout)) content.add(Layout, { direction: view.vertical ? 'column' : 'row', resize: 'container' });
  },
});
