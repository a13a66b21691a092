// What all scenery is made of: small motions, passes that repeat, pictures and animations put in their place.
import { Loader } from '../../../api/io/Loader';
import { Ani } from '../../../api/nodes/ani/Ani';
import { E_AniPlayType } from '../../../api/nodes/ani/E_AniPlayType';
import { MyImage } from '../../../api/nodes/MyImage';
import { NodeUtils } from '../../../api/nodes/utils/NodeUtils';
import { ITimer } from '../../../api/timer/ITimer';
import {
  animate,
  type EaseName,
  type Motion,
  type MotionStep,
  type MotionValues,
  type Point,
  Prefab,
  type SceneNode,
} from '../../../engine';

type Key = 'x' | 'y' | 'angle' | 'scale' | 'scaleX' | 'scaleY' | 'skewX' | 'opacity';
export type Step = MotionStep<Key>;
export type Pose = MotionValues<Key>;
/** How a node begins. */
export type Placing = Readonly<Partial<Pick<SceneNode, Key | 'zIndex' | 'active' | 'name' | 'anchorY'>>>;

export const to = (pose: Pose, seconds: number, ease?: EaseName): Step => ({ to: pose, in: seconds, ease });
export const by = (way: Pose, seconds: number, ease?: EaseName): Step => ({ by: way, in: seconds, ease });
export const times = (count: number, ...steps: Step[]): Step => (count > 0 ? { steps, times: count } : 0);
/** To one pose and to the other, so many seconds each way. */
export const swing = (first: Pose, second: Pose, seconds: number): Step => ({ steps: [to(first, seconds), to(second, seconds)] });
export const blink = (seconds: number): Step => swing({ opacity: 0 }, { opacity: 255 }, seconds);
export const flare = (seconds: number, opacity = 255): Step => swing({ opacity }, { opacity: 0 }, seconds);
export const bob = (height: number, seconds: number): Step => ({ steps: [by({ y: height }, seconds), by({ y: -height }, seconds)] });
export const point = (x: number, y: number): Point => ({ x, y });
export const curve = (first: Point, second: Point, end: Point, seconds: number): Step => ({ curve: [first, second, end], in: seconds });

export const once = (node: SceneNode, ...steps: Step[]): Motion => animate(node, steps);
export const forever = (node: SceneNode, ...steps: Step[]): Motion => animate(node, steps, { times: Infinity });
/** The node is gone after the last step. */
export const passing = (node: SceneNode, ...steps: Step[]): Motion => animate(node, [...steps, () => node.destroy()]);

/** Only while the node is shown: under another screen motions stand still, and what they should remove would pile up. */
export function every(ms: number, node: SceneNode, pass: () => unknown, owner: object = node): void {
  ITimer.loop(ms, owner, () => void (node.activeInHierarchy && pass()));
}

export function nowAndEvery(ms: number, node: SceneNode, pass: () => unknown, owner: object = node): void {
  pass();
  every(ms, node, pass, owner);
}

export function everyFrame(node: SceneNode, step: () => unknown): void {
  ITimer.frameLoop(1, node, () => void (node.activeInHierarchy && step()));
}

export function put<T extends SceneNode>(parent: SceneNode, node: T, placing: Placing = {}): T {
  parent.addChild(Object.assign(node, placing));
  return node;
}

export const addImage = (parent: SceneNode, path: string, placing?: Placing): MyImage => put(parent, new MyImage(path), placing);

/** A copy of a hidden template, beside it unless another parent is named. */
export const addCopy = (template: SceneNode, placing: Placing = {}, parent = template.parent ?? template): SceneNode =>
  put(parent, NodeUtils.instantiate(template), { active: true, ...placing });

interface Playing {
  /** It goes after one pass. */
  readonly isOnce?: boolean;
  /** Without it the animation arrives for as long as its parent lives. */
  readonly isWanted?: () => boolean;
  /** Hears of a failure, too. */
  readonly done?: (ani: Ani | null) => unknown;
}

/** The action is named like the last part of its group. */
export function addAni(
  parent: SceneNode,
  group: string,
  frameMs: number,
  placing: Placing = {},
  { isOnce, isWanted, done }: Playing = {},
): void {
  const arrive = (ani: Ani | null): unknown => {
    const shown = ani && (isWanted?.() ?? true) ? put(parent, ani, placing) : null;
    return done?.(shown);
  };
  const action = group.slice(group.lastIndexOf('/') + 1);
  Ani.createAsync(group, action, arrive, parent, isOnce ? E_AniPlayType.Once : E_AniPlayType.Loop, frameMs);
}

/** A layout that comes when its owner is gone shows nothing. `ended` hears of the first attempt. */
export function loadPrefab(path: string, owner: SceneNode, use: (node: SceneNode) => unknown, ended?: () => unknown): void {
  let tell = ended;
  Loader.loadFor(owner, `prefabs/${path}`, 'prefab', (prefab) => {
    if (prefab instanceof Prefab && owner.isValid) use(NodeUtils.instantiate(prefab));
    tell?.();
    tell = undefined;
  });
}

/** Holds one layout at a time. The one that was asked for last wins, and replaces the one before when it is there. */
export class Slot {
  private path: string | null = null;
  private node: SceneNode | null = null;

  /** `count` is told of each load, and gives what to call at its end. */
  constructor(
    private readonly parent: SceneNode,
    private readonly count?: () => () => void,
  ) {}

  show(path: string, dress?: (node: SceneNode) => unknown): void {
    if (path === this.path) return;
    this.path = path;
    const arrive = (node: SceneNode): void => {
      if (path !== this.path) return void node.destroy();
      this.node?.destroy();
      this.node = put(this.parent, node);
      dress?.(node);
    };
    loadPrefab(path, this.parent, arrive, this.count?.());
  }

  clear(): void {
    this.node?.destroy();
    this.path = this.node = null;
  }
}
