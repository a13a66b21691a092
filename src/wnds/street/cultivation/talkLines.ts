// A conversation: lines come from the left and from the right, the latest one in view.
import { ScrollViewUtils } from '../../../api/nodes/list/ScrollViewUtils';
import { NodeUtils } from '../../../api/nodes/utils/NodeUtils';
import { Layout, type SceneNode } from '../../../engine';
import { CETalkExp } from '../../../shared/excel_extend/talk';
import { showFigure } from '../../kit/figure';
import { fill, type Look } from '../../kit/fill';
import { GameIconUtils } from '../../utils/GameIconUtils';

const SCROLL_SECONDS = 0.5;

export const bold = (text: string): string => `<color=#512811><b>${text}</b></color>`;

/** A copy of the template, below the lines that are there. */
export function addLine(root: SceneNode, template: string, looks: Readonly<Record<string, Look>>): SceneNode {
  const line = NodeUtils.instantiate(NodeUtils.need(root, template));
  const content = NodeUtils.need(root, 'dialogue_view/content');
  line.active = true;
  content.addChild(line);
  fill(line, looks);
  gather(root);
  ScrollViewUtils.find(NodeUtils.need(root, 'dialogue_view'))?.scrollTo(0, Number.POSITIVE_INFINITY, SCROLL_SECONDS);
  return line;
}

/** The view makes room for the choices, and takes it back. */
export function setTalkHeight(root: SceneNode, height: number): void {
  const view = NodeUtils.need(root, 'dialogue_view');
  view.height = height;
  NodeUtils.updateAlignment(view);
  gather(root);
}

/** A few lines stand at the foot of the view, on the floor: the keeper's face stays free. */
function gather(root: SceneNode): void {
  const content = NodeUtils.need(root, 'dialogue_view/content');
  const layout = NodeUtils.need(root, 'dialogue_view/content', Layout);
  layout.padTop = 0;
  NodeUtils.updateLayout(content);
  layout.padTop = Math.max(NodeUtils.need(root, 'dialogue_view').height - content.height, 0);
  NodeUtils.updateLayout(content);
}

/** The keeper stands in the middle of his shop. */
export function showKeeper(root: SceneNode, buildingId: number): void {
  const keeper = CETalkExp.talkExp.get(buildingId)?.getValues()[0]?.talkerId;
  showFigure(NodeUtils.need(root, 'keeper'), keeper ? GameIconUtils.getHeroSkeletonUrl(keeper) : null);
}
