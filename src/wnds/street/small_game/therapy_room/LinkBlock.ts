/*
 * Keeps one tile's place, content and selection state together with the node that shows it, and
 * animates selecting and removing; the map of the board is left to the caller.
 */
import { NodeUtils } from '../../../../api/nodes/utils/NodeUtils';
import { animate, Component, type SceneNode } from '../../../../engine';
import { type ConnectItem, State } from '../../../../shared/server_data/SDConnectGame';

/** A tile of the link game. */
export class LinkBlock extends Component {
  row = 0;
  col = 0;
  state = State.IDLE;
  showNode: SceneNode | null = null;
  item: ConnectItem | null = null;

  init(showNode: SceneNode, row: number, col: number, item: ConnectItem, state = State.IDLE): void {
    this.showNode = showNode;
    this.row = row;
    this.col = col;
    this.item = item;
    this.state = state;
  }

  setState(state: State): void {
    // An unchanged state returns early, so the icon doesn't swell again; before init there is no
    // node to show it on.
    if (state === this.state || !this.showNode) return;
    this.state = state;
    NodeUtils.need(this.showNode, 'clicked').active = state === State.PRESS;
    if (state === State.PRESS)
      animate(NodeUtils.need(this.showNode, 'icon'), [
        { to: { scale: 1.2 }, in: 0.1 },
        { to: { scale: 1 }, in: 0.1 },
      ]);
  }

  /** It shrinks and is gone. */
  remove(): void {
    const node = this.showNode;
    // The node lives on for 0.1 seconds while it shrinks.
    if (node) animate(NodeUtils.need(node, 'bg'), [{ to: { scale: 0.2 }, in: 0.1 }, () => node.destroy()]);
  }
}
