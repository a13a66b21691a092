// What looks wrong on the screen, for pictures of samples: lists problems that a player would see at once.
import { app, assets, display, PressButton, type SceneNode, Vector2 } from './engine';
import { touchTargets } from './engine/input/targets';
import { drawnItems } from './engine/render/screen';

type Box = readonly [left: number, bottom: number, right: number, top: number];
/**
 * `text` is null for a picture. That differs from an empty text, which is no picture and so covers
 * nothing.
 */
interface Shown {
  node: SceneNode;
  text: string | null;
  box: Box;
  isMasked: boolean;
}

/** A finger needs so much room. */
const SMALLEST_BUTTON = 44;
/** Letters may stand out a little. */
const TOLERANCE = 6;

export function findProblems(): string[] {
  const shown = gather();
  // Leaves out blank texts and those that a picture later in the list holds completely, such as
  // texts behind an open window. A later text covers nothing.
  const texts = shown.filter(
    (one, i) => one.text?.trim() && !shown.slice(i + 1).some((later) => later.text === null && holds(later.box, one.box)),
  );
  // Masked texts may lie outside the screen, as rows of a list do. Texts are compared only with
  // those after them, so that a pair is reported once, and only when both are masked or both are
  // not.
  const problems = [
    ...texts
      .filter((one) => !one.isMasked && !holds([0, 0, display.width, display.height], one.box))
      .map((one) => `text leaves the screen: ${name(one)}`),
    ...texts.filter((one) => leavesItsBox(one, shown)).map((one) => `text leaves its box: ${name(one)}`),
    ...texts.flatMap((one, i) =>
      texts
        .slice(i + 1)
        .filter((other) => one.isMasked === other.isMasked && overlap(one.box, other.box))
        .map((other) => `texts over each other: ${name(one)} and ${name(other)}`),
    ),
    ...(app.scene ? buttonProblems(app.scene.root) : []),
    ...drawnItems().flatMap(({ texture }) => (texture.includes('/') && !assets.source?.kindOf(texture) ? [`placeholder: ${texture}`] : [])),
  ];
  // A texture that is drawn several times would give the same line each time.
  return [...new Set(problems)];
}

/** The pieces of a text belong together. */
function gather(): Shown[] {
  const shown: Shown[] = [];
  for (const { node, text, box, masks } of drawnItems()) {
    // Only neighbours in the list are joined: pieces [0, 0, 40, 20] and [40, 0, 90, 20] of one
    // node become [0, 0, 90, 20].
    const last = shown.at(-1);
    if (last && last.node === node && text !== undefined) last.box = around(last.box, box);
    else shown.push({ node, text: text ?? null, box, isMasked: masks > 0 });
  }
  return shown;
}

const around = (a: Box, b: Box): Box => [Math.min(a[0], b[0]), Math.min(a[1], b[1]), Math.max(a[2], b[2]), Math.max(a[3], b[3])];
/**
 * `b` may stand out by up to 6 on each side: [-6, 0, 106, 40] still fits into [0, 0, 100, 40], but
 * from -7 on it does not.
 */
const holds = (a: Box, b: Box): boolean =>
  b[0] >= a[0] - TOLERANCE && b[1] >= a[1] - TOLERANCE && b[2] <= a[2] + TOLERANCE && b[3] <= a[3] + TOLERANCE;
/**
 * The shared part must exceed 6 in both directions: [0, 0, 50, 20] and [45, 0, 90, 20] share a
 * width of 5 and do not count.
 */
const overlap = (a: Box, b: Box): boolean =>
  Math.min(a[2], b[2]) - Math.max(a[0], b[0]) > TOLERANCE && Math.min(a[3], b[3]) - Math.max(a[1], b[1]) > TOLERANCE;
const name = ({ node, text }: Shown): string => `${node.parent?.name}/${node.name} "${text?.slice(0, 20)}"`;

/** The box of a text is the nearest picture around it. */
function leavesItsBox(one: Shown, shown: readonly Shown[]): boolean {
  // Climbs from the text's own node. On each level a picture counts if it belongs to that node or
  // a sibling and overlaps the text; the first one found decides, and the climb ends.
  for (let node: SceneNode | null = one.node; node; node = node.parent) {
    const siblings = node.parent?.children ?? [];
    const picture = shown.find(
      (other) => other.text === null && (other.node === node || siblings.includes(other.node)) && overlap(other.box, one.box),
    );
    if (picture) return !holds(picture.box, one.box) && !one.isMasked;
  }
  return false;
}

/**
 * An inactive node hides its whole subtree, while a disabled button still passes on what its
 * children reported.
 */
function buttonProblems(node: SceneNode): string[] {
  if (!node.active || !node.isValid) return [];
  const problems = node.children.flatMap(buttonProblems);
  const button = node.get(PressButton);
  if (!button?.enabled || !app.scene) return problems;
  // Mirrored nodes have a negative scale. A button of 60x50 at scale 0.8 measures 48x40, and its
  // shorter side makes it tiny.
  const width = node.width * Math.abs(node.globalScaleX);
  const height = node.height * Math.abs(node.globalScaleY);
  if (Math.min(width, height) < SMALLEST_BUTTON) problems.push(`tiny button: ${node.name} ${Math.round(width)}x${Math.round(height)}`);
  // Local places count from the anchor: with anchor 0 and width 100 the middle is at x = 50, with
  // anchor 0.5 at 0.
  const middle = node.toWorld(new Vector2((0.5 - node.anchorX) * node.width, (0.5 - node.anchorY) * node.height));
  if (isMaskedAt(node, middle)) return problems;
  const [target] = touchTargets(app.scene.root, middle);
  // A target inside the button, or one that contains it, does not cover it.
  if (target && target !== node && !isBelow(target, node) && !isBelow(node, target))
    problems.push(`covered button: ${node.name} by ${target.name}`);
  return problems;
}

/** A list shows its last row in part. */
function isMaskedAt({ parent }: SceneNode, place: Vector2): boolean {
  // One ancestor that refuses the touch is enough. Components without `letsTouchIn` give
  // undefined, hence the strict comparison with false.
  return !!parent && (parent.components.some((one) => one.letsTouchIn?.(place) === false) || isMaskedAt(parent, place));
}

/**
 * A node is not below itself, so callers compare for equality first.
 */
function isBelow(node: SceneNode, above: SceneNode): boolean {
  for (let one = node.parent; one; one = one.parent) if (one === above) return true;
  return false;
}
