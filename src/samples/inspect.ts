// What looks wrong on the screen, for pictures of samples: lists problems that a player would see at once.
import { Wnd } from '../api/nodes/wnd/Wnd';
import { app, assets, display, PressButton, RichText, type SceneNode, Sprite, TextLabel, Vector2, WebFrame } from '../engine';
import { touchTargets } from '../engine/input/targets';
import { drawnItems } from '../engine/render/screen';
import { cuts } from './cuts';
import { type Box, gather, holds, isBelow, isInWorld, overlap, type Shown, TOLERANCE } from './shown';

/** A finger needs so much room. */
const SMALLEST_BUTTON = 44;
/** A picture may be so much wider or higher than it was drawn before its circles look like eggs. */
const MOST_STRETCH = 1.25;
/** Smaller letters cannot be read on a phone. */
const SMALLEST_LETTERS = 16;
/** Still smaller ones are about to grow. */
const LETTERS_IN_THE_BUD = 6;
/** Below it, a dark outline on light ground turns white letters into clots. */
const SMALLEST_OUTLINED = 24;
const LIGHT_GROUND = /common\/bg\/(panel|dialog|sunken|page)|event_card/;
/** A sheet of this height must have something in its lower half. */
const TALL_PANEL = 600;

let before = new Map<SceneNode, string>();

/** Call it some frames before `findProblems`: what moves or fades in between is only passing by, and may be anywhere. */
export function notePlaces(): void {
  before = new Map(gather().map((one) => [one.node, looks(one)]));
}

const looks = ({ box, color }: Shown): string => `${box} ${color}`;

const isResting = (one: Shown): boolean => before.get(one.node) === looks(one);

export function findProblems(): string[] {
  const shown = gather();
  const resting = shown.filter(isResting);
  const texts = shown.filter(
    (one, i) =>
      one.text?.trim() && resting.includes(one) && !shown.slice(i + 1).some((later) => later.text === null && holds(later.box, one.box)),
  );
  const problems = [
    ...texts
      .filter((one) => !one.isMasked && !isInWorld(one.node) && !holds([0, 0, display.width, display.height], one.box))
      .map((one) => `text leaves the screen: ${name(one)}`),
    ...texts.filter((one) => leavesItsBox(one, shown)).map((one) => `text leaves its box: ${name(one)}`),
    ...texts.filter(isTooSmall).map((one) => `small text: ${name(one)} ${lettersOf(one).toFixed(1)}`),
    ...texts.filter((one) => isClotted(one, shown)).map((one) => `outline on light ground: ${name(one)}`),
    ...resting
      .filter((one) => isEmptyBelow(one, shown))
      .map(({ node }) => `empty lower half: ${node.parent?.name}/${node.name} ${Math.round(node.width)}x${Math.round(node.height)}`),
    ...texts.flatMap((one, i) =>
      texts
        .slice(i + 1)
        .filter((other) => one.isMasked === other.isMasked && overlap(one.box, other.box))
        .map((other) => `texts over each other: ${name(one)} and ${name(other)}`),
    ),
    ...uncoveredEdges(resting),
    ...cuts(resting, shown),
    ...resting.filter(isStretched).map(({ node }) => `stretched: ${node.parent?.name}/${node.name} ${node.get(Sprite)?.frame?.path}`),
    ...(app.scene ? buttonProblems(app.scene.root, shown) : []),
    ...drawnItems().flatMap(({ texture }) => (texture.includes('/') && !assets.source?.kindOf(texture) ? [`placeholder: ${texture}`] : [])),
  ];
  return [...new Set(problems)];
}

const name = ({ node, text }: Shown): string => `${node.parent?.name}/${node.name} "${text?.slice(0, 20)}"`;

const middleOf = ([left, bottom, right, top]: Box): Box => [(left + right) / 2, (bottom + top) / 2, (left + right) / 2, (bottom + top) / 2];

/** The box of a text is the nearest plate behind its middle. */
function leavesItsBox(one: Shown, shown: readonly Shown[]): boolean {
  if (one.isMasked) return false;
  const behind = shown.slice(0, shown.indexOf(one)).filter((other) => other.text === null && holds(other.box, middleOf(one.box)));
  for (let node: SceneNode | null = one.node; node && !(node instanceof Wnd); node = node.parent) {
    const { parent } = node;
    const pictures = behind.filter((other) => other.node === node || other.node === parent || other.node.parent === parent);
    if (pictures.length) return pictures.every((picture) => isPlate(picture) && !holds(picture.box, one.box));
  }
  return false;
}

/** Made to carry words, unlike an icon, whose caption may be wider than it or hang over its edge. */
const isPlate = ({ node }: Shown): boolean => node.get(Sprite)?.mode === 'sliced' || node.width > 2 * node.height;

/** Letters of a map are as large as the player makes them. */
function isTooSmall(one: Shown): boolean {
  const size = Math.round(lettersOf(one));
  return size < SMALLEST_LETTERS && size > LETTERS_IN_THE_BUD && !isInWorld(one.node);
}
const lettersOf = ({ node }: Shown): number =>
  ((node.get(TextLabel) ?? node.get(RichText))?.letterSize ?? Infinity) * Math.abs(node.globalScaleY);

function isClotted(one: Shown, shown: readonly Shown[]): boolean {
  if (!one.node.get(TextLabel)?.outline?.width || lettersOf(one) >= SMALLEST_OUTLINED) return false;
  const ground = shown.slice(0, shown.indexOf(one)).findLast(({ text, box }) => text === null && holds(box, middleOf(one.box)));
  return !!ground && isPale(ground.color) && LIGHT_GROUND.test(ground.node.get(Sprite)?.frame?.path ?? '');
}

const isPale = (color: number): boolean => color >>> 24 > 200 && Math.min((color >> 16) & 255, (color >> 8) & 255) > 160;

function isEmptyBelow(panel: Shown, shown: readonly Shown[]): boolean {
  const [left, bottom, right, top] = panel.box;
  // The browser itself shows what lies in a frame.
  if (panel.node.get(WebFrame)) return false;
  if (panel.node.get(Sprite)?.mode !== 'sliced' || panel.isMasked || right - left < display.width / 2 || top - bottom < TALL_PANEL)
    return false;
  const middle = (bottom + top) / 2;
  // A sheet on the sheet is no content.
  const isContent = ({ node, text, box }: Shown): boolean =>
    box[1] < middle && box[3] > bottom && (text !== null || box[3] < middle || node.get(Sprite)?.mode !== 'sliced');
  return !shown.slice(shown.indexOf(panel) + 1).some(isContent);
}

/** A background that was painted for another screen leaves bars beside or above it. What is no larger than a dialog has none. */
function uncoveredEdges(shown: readonly Shown[]): string[] {
  const { design, width, height } = display;
  const solid = shown.filter(({ text, color, isMasked }) => text === null && !isMasked && color >>> 24 > 250);
  const ground = solid.find(
    ({ box: [left, bottom, right, top] }) => right - left > design.width - TOLERANCE && top - bottom > design.height * 0.8,
  );
  if (!ground) return [];
  const isBare = (x: number, y: number): boolean => !solid.some(({ box }) => holds(box, [x, y, x, y]));
  const edges = { left: [0, height / 2], right: [width, height / 2], top: [width / 2, height], bottom: [width / 2, 0] };
  return Object.entries(edges)
    .filter(([, [x, y]]) => isBare(x, y))
    .map(([edge]) => `uncovered edge: ${edge} of ${ground.node.parent?.name}/${ground.node.name}`);
}

/** Only icons and figures suffer from it: bars, glows and backgrounds are made to be stretched. */
function isStretched({ node, box }: Shown): boolean {
  const sprite = node.get(Sprite);
  if (sprite?.mode !== 'simple' || node.angle || !sprite.frame || !/icon|btn\/arrow/.test(sprite.frame.path)) return false;
  const stretch = (box[2] - box[0]) / (box[3] - box[1]) / (sprite.frame.rect.width / sprite.frame.rect.height);
  return Math.max(stretch, 1 / stretch) > MOST_STRETCH;
}

function buttonProblems(node: SceneNode, shown: readonly Shown[]): string[] {
  if (!node.active || !node.isValid) return [];
  const problems = node.children.flatMap((child) => buttonProblems(child, shown));
  const button = node.get(PressButton);
  if (!button?.enabled || !app.scene || isInWorld(node)) return problems;
  const middle = node.toWorld(new Vector2((0.5 - node.anchorX) * node.width, (0.5 - node.anchorY) * node.height));
  if (isMaskedAt(node, middle)) return problems;
  const [target] = touchTargets(app.scene.root, middle);
  if (target && target !== node && !isBelow(target, node) && !isBelow(node, target))
    return isMeantToCover(target, node, middle, shown) ? problems : [...problems, `covered button: ${node.name} by ${target.name}`];
  // It may be growing out of nothing, or have shrunk away.
  if (!shown.some((one) => (one.node === node || isBelow(one.node, node)) && isResting(one))) return problems;
  const width = node.width * Math.abs(node.globalScaleX);
  const height = node.height * Math.abs(node.globalScaleY);
  if (Math.round(Math.min(width, height)) < SMALLEST_BUTTON)
    problems.push(`tiny button: ${node.name} ${Math.round(width)}x${Math.round(height)}`);
  return problems;
}

/** Another window lies in front, or a panel that hides the button; or they are pieces of one heap. */
function isMeantToCover(cover: SceneNode, button: SceneNode, { x, y }: Vector2, shown: readonly Shown[]): boolean {
  if (windowOf(cover) !== windowOf(button) || (cover.parent === button.parent && kindOf(cover) === kindOf(button))) return true;
  const last = shown.findLastIndex(({ node }) => node === button || isBelow(node, button));
  // A list that drops down brings a plate of its own.
  const isPanel = ({ node, text, box, isMasked }: Shown): boolean =>
    text === null && holds(box, [x, y, x, y]) && (box[2] - box[0] > display.width / 2 || (!isMasked && isBelow(cover, node)));
  return last < 0 || shown.slice(last + 1).some(isPanel);
}

const kindOf = ({ name }: SceneNode): string => name.replace(/[\d_]+$/, '');

const windowOf = (node: SceneNode | null): SceneNode | null => (!node || node instanceof Wnd ? node : windowOf(node.parent));

/** A list shows its last row in part. */
function isMaskedAt({ parent }: SceneNode, place: Vector2): boolean {
  return !!parent && (parent.components.some((one) => one.letsTouchIn?.(place) === false) || isMaskedAt(parent, place));
}
