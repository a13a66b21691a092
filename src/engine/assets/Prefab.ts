import { SceneNode } from '../core/SceneNode';
import { componentNamed } from '../core/settings';
import { Asset } from './Asset';
import type { Clip } from './clips';
import type { ComponentPlan, NodePlan } from './PrefabPlan';
import { applyChanges, hasSameShape, isSame } from './planChanges';

/** A tree of nodes that can be built any number of times. */
export class Prefab extends Asset {
  root: NodePlan = { name: '', settings: {}, components: [], children: [] };
  clips: Clip[] = [];
  /** What is wrong in the file, each with its line. */
  readonly problems: string[] = [];
  /** For development: what was built, so that it can follow changes of the file. */
  private readonly built: WeakRef<SceneNode>[] = [];

  /** A new tree without a parent. */
  create(): SceneNode {
    const late: (() => void)[] = [];
    const root = build(this.root, late);
    // References between nodes can be set only when all of them stand.
    for (const link of late) link();
    this.addClips(root);
    if (DEVELOPMENT) this.built.push(new WeakRef(root));
    return root;
  }

  override takeOver(fresh: Asset): boolean {
    if (!(fresh instanceof Prefab)) return false;
    const { root, clips } = this;
    this.root = fresh.root;
    this.clips = fresh.clips;
    if (!isSame(clips, fresh.clips) || !hasSameShape(root, fresh.root)) return false;
    for (const built of this.built) {
      const node = built.deref();
      if (node?.isValid) applyChanges(node, root, fresh.root);
    }
    return true;
  }

  private addClips(root: SceneNode): void {
    const player = this.clips.length ? componentNamed('ClipPlayer') : null;
    if (!player) return;
    for (const on of new Set(this.clips.map((clip) => clip.on)))
      nodeAt(root, on)?.add(player, { clips: this.clips.filter((clip) => clip.on === on) } as object);
  }
}

function build(plan: NodePlan, late: (() => void)[]): SceneNode {
  const node = new SceneNode(plan.name);
  Object.assign(node, plan.settings);
  for (const child of plan.children) node.addChild(build(child, late));
  for (const component of plan.components) add(node, component, late);
  return node;
}

function add(node: SceneNode, { type, form, settings, nodes, links }: ComponentPlan, late: (() => void)[]): void {
  const component = node.add(type, settings as object);
  form.built?.(component as never);
  for (const [key, path] of Object.entries(nodes)) late.push(() => Object.assign(component, { [key]: nodeAt(node, path) }));
  for (const [key, list] of Object.entries(links))
    late.push(() => Object.assign(component, { [key]: list.map(({ path, ...link }) => ({ ...link, target: nodeAt(node, path) })) }));
}

/** The node at a path of names; "" and "." are the node itself, ".." is its parent. */
export function nodeAt(node: SceneNode, path: string): SceneNode | null {
  let at: SceneNode | null = node;
  for (const name of path.split('/')) if (name && name !== '.') at = (name === '..' ? at?.parent : at?.child(name)) ?? null;
  return at;
}
