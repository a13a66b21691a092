// A conversation: lines come from the left and from the right, the latest one in view.
import { ScrollViewUtils } from '../../../api/nodes/list/ScrollViewUtils';
import { NodeUtils } from '../../../api/nodes/utils/NodeUtils';
import type { SceneNode } from '../../../engine';
import { fill, type Look } from '../../kit/fill';

const SCROLL_SECONDS = 0.5;

export const bold = (text: string): string => `<color=#512811><b>${text}</b></color>`;

/** A copy of the template, below the lines that are there. */
export function addLine(root: SceneNode, template: string, looks: Readonly<Record<string, Look>>): SceneNode {
  const line = NodeUtils.instantiate(NodeUtils.need(root, template));
  const content = NodeUtils.need(root, 'dialogue_view/content');
  line.active = true;
  content.addChild(line);
  fill(line, looks);
  NodeUtils.updateLayout(content);
  ScrollViewUtils.find(NodeUtils.need(root, 'dialogue_view'))?.scrollTo(0, Number.POSITIVE_INFINITY, SCROLL_SECONDS);
  return line;
}

/** The view makes room for the choices, and takes it back. */
export function setTalkHeight(root: SceneNode, height: number): void {
  const view = NodeUtils.need(root, 'dialogue_view');
  view.height = height;
  NodeUtils.updateAlignment(view);
}
