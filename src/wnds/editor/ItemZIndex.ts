// Shows the footprints of the nodes beside it, for whoever arranges them: those of the first level that is switched on, or else all.
import { Component, Drawing, registerComponent } from '../../engine';
import { outline } from '../business/sort/BIZRenderSort';
import { ItemZIndexComp } from '../business/sort/ItemZIndexComp';

export class ItemZIndex extends Component {
  override update(): void {
    const { node } = this;
    const beside = node.parent?.children ?? [];
    const level = beside.find(({ name, active }) => active && /^level-\d+$/.test(name));
    const g = node.get(Drawing) ?? node.add(Drawing, { lineWidth: 4 });
    g.clear();
    for (const piece of level?.children ?? beside) outline(g, piece.get(ItemZIndexComp)?.getCorners() ?? []);
    g.stroke();
  }
}

registerComponent('ItemZIndex', ItemZIndex);
