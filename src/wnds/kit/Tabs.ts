// Pages behind tabs. A page is built when it first shows and stays; nothing happens on a tap on the tab that is open.
import { Button } from '../../api/nodes/button/Button';
import { NodeUtils } from '../../api/nodes/utils/NodeUtils';
import { ITimer } from '../../api/timer/ITimer';
import type { SceneNode } from '../../engine';
import { updateTabBtn } from '../utils/screenStates';
import { noteTab } from './fitPanel';

export interface Tab<K> {
  readonly key: K;
  /** Name of its button, which has a part for each look ("clicked", "unclicked") or one picture. Some pages have none. */
  readonly button?: string;
  /** Name of what shows while the tab is open. */
  readonly page?: string;
  /** Says whether the tab may open, and tells the player why not. */
  readonly enter?: () => boolean;
  /** Fills the page, or the root without one. */
  readonly build?: (page: SceneNode) => unknown;
}

export class Tabs<K extends number | string> {
  private readonly built = new Set<K>();
  private current: K;

  /** `opened` hears of each page that shows, the first one included. */
  constructor(
    private readonly root: SceneNode,
    private readonly tabs: readonly Tab<K>[],
    start: K = tabs[0].key,
    private readonly opened: (key: K) => unknown = () => {},
  ) {
    this.current = start;
    for (const { key, button } of tabs) {
      if (!button) continue;
      const node = NodeUtils.need(root, button);
      Button.addDefaultListener(node, () => this.open(key));
      noteTab(node);
    }
    this.show();
  }

  get key(): K {
    return this.current;
  }

  /** Of several in one frame only the last page is built. */
  open(key: K): void {
    if (key === this.current || this.tabs.find((tab) => tab.key === key)?.enter?.() === false) return;
    this.current = key;
    ITimer.callLater(this.root, this.show);
  }

  private readonly show = (): void => {
    const { root, tabs, current, built } = this;
    for (const { key, button, page } of tabs) {
      if (button) updateTabBtn(NodeUtils.need(root, button), key === current);
      if (page) NodeUtils.need(root, page).active = key === current;
    }
    const tab = tabs.find(({ key }) => key === current);
    if (tab && !built.has(current)) tab.build?.(tab.page ? NodeUtils.need(root, tab.page) : root);
    built.add(current);
    this.opened(current);
  };
}
