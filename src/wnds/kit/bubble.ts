import { NodeUtils } from '../../api/nodes/utils/NodeUtils';
import { RichText, type SceneNode } from '../../engine';

const PAD_X = 22;
const PAD_Y = 16;
/** The speaker's name stands above the bubble, his head beside it. */
const NAME = 40;
const HEAD = 104;

/**
 * Writes into the speech bubble ("bubble" > "content") of a line in a talk, which hangs from the line's top. The bubble fits around
 * the text, and the line around the bubble.
 */
export function say(line: SceneNode, text: string): void {
  const bubble = NodeUtils.need(line, 'bubble');
  const words = NodeUtils.need(bubble, 'content', RichText);
  words.hugs = true;
  words.text = text;
  words.layout();
  bubble.width = words.node.width + 2 * PAD_X;
  bubble.height = words.node.height + 2 * PAD_Y;
  // The text stays in the bubble's middle, from wherever that hangs.
  words.node.x = (0.5 - bubble.anchorX) * bubble.width;
  words.node.y = (0.5 - bubble.anchorY) * bubble.height;
  line.height = Math.max(NAME + bubble.height, HEAD);
}
