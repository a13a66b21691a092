// A conversation: lines come from the left and from the right, the latest one in view.
import { ScrollViewUtils } from '../../../api/nodes/list/ScrollViewUtils';
import { NodeUtils } from '../../../api/nodes/utils/NodeUtils';
import type { SceneNode } from '../../../engine';
import { fill, type Look } from '../../kit/fill';

const SCROLL_SECONDS = 0.5;

export class TalkView {
  constructor(private readonly root: SceneNode) {}

  /** A copy of the template, below the lines that are there. */
  add(template: string, looks: Readonly<Record<string, Look>>): SceneNode {
    const { root } = this;
    const line = NodeUtils.instantiate(NodeUtils.need(root, template));
    line.active = true;
    NodeUtils.need(root, 'dialogue_view/content').addChild(line);
    fill(line, looks);
    ScrollViewUtils.find(NodeUtils.need(root, 'dialogue_view'))?.scrollTo(0, Number.POSITIVE_INFINITY, SCROLL_SECONDS);
    return line;
  }
}
