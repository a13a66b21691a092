// A list of items of different sizes. Each has a slot of its own, which code fills when it first comes near the view; what
// lies in the slots far from the view is hidden.
import { furnish, Layout, SceneNode, type ScrollView } from '../../../engine';
import { ITimer } from '../../timer/ITimer';
import { NodeUtils } from '../utils/NodeUtils';
import { CELL_DEFAULTS, type CellOptions } from './CellList';

export class ItemList {
  private readonly content: SceneNode;
  private readonly slots: SceneNode[] = [];
  private capacity = 0;

  /**
   * `lengthOf` gives an item's size along the list. `draw` is called in every frame for each item around the view, and fills an
   * empty slot with one child.
   */
  constructor(
    readonly scrollView: ScrollView,
    private readonly lengthOf: (index: number) => number,
    private readonly draw: (index: number, slot: SceneNode) => unknown,
    private readonly vertical: boolean,
    options: CellOptions,
  ) {
    scrollView.vertical = vertical;
    scrollView.horizontal = !vertical;
    this.content = scrollView.content ?? furnish(scrollView);
    const { cellDx, cellDy, paddingTop, paddingDown, paddingLeft, paddingRight } = { ...CELL_DEFAULTS, ...options };
    Object.assign(this.content.get(Layout) ?? this.content.add(Layout), {
      direction: vertical ? 'column' : 'row',
      resize: 'container',
      gapX: cellDx,
      gapY: cellDy,
      padTop: paddingTop,
      padBottom: paddingDown,
      padLeft: paddingLeft,
      padRight: paddingRight,
    } satisfies Partial<Layout>);
    ITimer.frameLoop(1, scrollView.node, () => scrollView.node.activeInHierarchy && this.update());
  }

  /** Sets the number of items. */
  resetCapacity(count: number): this {
    const { slots, content, vertical, scrollView } = this;
    this.capacity = count;
    const breadth = vertical ? 'width' : 'height';
    if (scrollView.view) content[breadth] = scrollView.view[breadth];
    while (slots.length < count) {
      const slot = new SceneNode('slot');
      slots.push(slot);
      content.addChild(slot, slots.length);
    }
    for (const [i, slot] of slots.entries()) {
      slot.active = i < count;
      if (!slot.active) continue;
      slot[breadth] = content[breadth];
      slot[vertical ? 'height' : 'width'] = this.lengthOf(i);
    }
    NodeUtils.updateLayout(content);
    this.update();
    return this;
  }

  /** One more than can be seen at each end takes part. */
  private update(): void {
    const { vertical, capacity, slots, scrollView } = this;
    const { x, y } = scrollView.scrolled;
    const start = vertical ? y : x;
    const end = start + ((vertical ? scrollView.view?.height : scrollView.view?.width) ?? 0);
    for (let i = 0; i < capacity; i++) {
      const isSeen = this.edge(i + 1, 0.5) > start && this.edge(i - 1, -0.5) < end;
      if (isSeen) this.draw(i, slots[i]);
      const child = slots[i].children[0];
      if (child) child.active = isSeen;
    }
  }

  /** How far a slot's near (-0.5) or far edge (0.5) lies from the beginning of the content. */
  private edge(index: number, side: -0.5 | 0.5): number {
    const { vertical, content, slots, capacity } = this;
    const slot = slots[Math.min(Math.max(index, 0), capacity - 1)];
    return vertical
      ? (1 - content.anchorY) * content.height - slot.y + side * slot.height
      : content.anchorX * content.width + slot.x + side * slot.width;
  }
}
