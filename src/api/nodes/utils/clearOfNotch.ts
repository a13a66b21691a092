// The upper edge of the screen may lie under a notch or under the menu of the program that the game runs in.
import { Align, display, platform, type SceneNode, Sprite } from '../../../engine';

/** How much of the screen is covered at the top, in design units. */
function coveredTop(): number {
  const bar = display.pixelHeight - display.frame.y - display.frame.height;
  return Math.max(0, platform.topInset() - bar) / display.pixelRatio;
}

/** A page of the layout, or its ground. */
const fills = ({ top, bottom, node }: Align): boolean =>
  (top !== null && bottom !== null && top <= 0 && bottom <= 0) || node.height >= display.design.height;

/**
 * Moves what a full-screen layout aligns to the top so far down that the highest part is free, now and whenever the screen changes.
 * What fills the layout stays as it is; the same is done within its pages.
 */
export function clearOfNotch(layout: SceneNode): void {
  let shift = 0;
  const aligns = (): Align[] => layout.children.map((child) => child.get(Align)).filter((align) => align !== null);
  const settle = (): void => {
    const upper = aligns().filter((align) => align.top !== null && !fills(align));
    const least = Math.min(...upper.map(({ top }) => (top ?? 0) - shift));
    const next = Math.max(0, coveredTop() - least);
    if (upper.length) for (const align of upper) align.top = (align.top ?? 0) - shift + next;
    shift = next;
  };
  for (const align of aligns()) if (fills(align) && !align.node.get(Sprite)) clearOfNotch(align.node);
  settle();
  layout.on('resize', settle);
}

/** A window in the middle of the screen moves down by what its upper edge lacks, as far as there is room below. */
export function lowerBelowNotch(layout: SceneNode): void {
  const { height } = display.design;
  const covered = coveredTop();
  const parts = layout.children.filter((child) => child.active && child.height > 0 && child.height < height);
  if (!covered || !parts.length) return;
  const topOf = (node: SceneNode): number => node.y + (1 - node.anchorY) * node.height;
  // Title and cross stand out above the panel.
  const top = Math.max(...parts.flatMap((part) => [topOf(part), ...part.children.map((child) => part.y + topOf(child))]));
  const bottom = Math.min(...parts.map((part) => topOf(part) - part.height));
  layout.y -= Math.max(0, Math.min(covered - (height / 2 - top), height / 2 + bottom));
}
