import { warn } from '../core/errors';
import { frameSteps } from '../core/frame';
import { Matrix } from '../core/Matrix';
import { SceneNode } from '../core/SceneNode';
import { registerComponent, type SettingKind } from '../core/settings';
import { Box } from '../render/Box';
import type { Painter } from '../render/Painter';
import { RenderComponent } from '../render/RenderComponent';
import { stepping } from './players';
import { POSES, type Pose, type SkeletonData, type Skin } from './SkeletonData';

const shown = new Set<BonePlayer>();
frameSteps.bones = stepping(shown);

/** Where the picture that is being drawn lies in the node's own space. */
const place = new Matrix();
const box = new Box();

/** Shows a skeleton whose feet stand at the node's position, whatever the node's size and anchor. */
export class BonePlayer extends RenderComponent {
  static override settings: Readonly<Record<string, SettingKind>> = {
    data: 'skeleton',
    action: 'text',
    loop: 'flag',
    skin: 'text',
    speed: 'number',
  };

  /** What it plays. Without one the skeleton stands at rest. */
  action = '';
  loop = true;
  speed = 1;
  /** The first skin in the place of an unknown one. */
  skin = 'default';
  /** Off: only `advance` moves it. */
  automatic = true;
  private source: SkeletonData | null = null;
  private played = 0;
  private readonly boneNodes = new Map<string, SceneNode>();

  get data(): SkeletonData | null {
    return this.source;
  }

  /** Gives the node the size and the anchor that fit the skeleton. */
  set data(data: SkeletonData | null) {
    this.source = data;
    if (!data) return;
    this.node.fitSize(data.width, data.height);
    this.node.anchorX = 0.5;
    this.node.anchorY = 0;
    this.moveBoneNodes();
  }

  /** In the data's order. */
  get actions(): readonly string[] {
    return [...(this.source?.actions.keys() ?? [])];
  }

  /** Seconds played since `play`, over all passes; a single pass stops at its end. */
  get time(): number {
    return this.played;
  }

  /** The length of an action; 0 for an unknown one. */
  seconds(action: string): number {
    return this.source?.actions.get(action)?.seconds ?? 0;
  }

  /** Always from the start. */
  play(action: string, loop = this.loop): void {
    if (!this.source?.actions.has(action)) {
      warn(`no action ${action} in ${this.source?.path ?? 'a skeleton without data'}`);
      return;
    }
    this.action = action;
    this.loop = loop;
    this.played = 0;
    this.moveBoneNodes();
  }

  /** Moves it on by so much, times its speed. */
  advance(seconds: number): void {
    const step = seconds * this.speed;
    if (!(step > 0)) return;
    this.played += step;
    if (!this.loop) this.played = Math.min(this.played, this.seconds(this.action));
    this.moveBoneNodes();
  }

  /** A child that moves with a bone and is named like it. Null for an unknown bone, and without `make` when there is none yet. */
  boneNode(name: string, make = true): SceneNode | null {
    const known = this.boneNodes.get(name);
    if (known?.isValid || !make) return known?.isValid ? known : null;
    if (!this.source || this.source.bone(name) < 0) return null;
    const node = new SceneNode(name);
    this.boneNodes.set(name, node);
    this.node.addChild(node);
    this.moveBoneNodes();
    return node;
  }

  override onShow(): void {
    shown.add(this);
  }

  override onHide(): void {
    shown.delete(this);
  }

  /** For the frame. */
  step(dt: number): void {
    if (this.automatic) this.advance(dt);
  }

  private pose(data: SkeletonData): Pose {
    const action = data.actions.get(this.action);
    if (!action) return data.pose(action, 0);
    const { seconds } = action;
    const time = this.loop && seconds > 0 ? this.played % seconds : this.played;
    return data.pose(action, time < seconds ? Math.floor(time * POSES + 1e-6) : Math.ceil(seconds * POSES));
  }

  private moveBoneNodes(): void {
    const { source, boneNodes } = this;
    if (!source || !boneNodes.size) return;
    const { bones } = this.pose(source);
    for (const [name, node] of boneNodes) {
      const bone = bones[source.bone(name)];
      if (!bone) continue;
      const { a, b, c, d, tx, ty } = bone;
      node.x = tx;
      node.y = ty;
      node.angle = (Math.atan2(b, a) * 180) / Math.PI;
      node.scaleX = Math.hypot(a, b);
      node.scaleY = (a * d - b * c) / (node.scaleX || 1);
    }
  }

  protected override draw(p: Painter): void {
    const { source, skin } = this;
    if (!source?.isValid) return;
    const pose = this.pose(source);
    const worn: Skin | undefined = source.skins.get(skin) ?? source.skins.values().next().value;
    for (let i = 0; i < source.slots.length; i++) {
      const { name, bone } = source.slots[i];
      const attachment = worn?.[name];
      const frame = pose.frames[i] === undefined ? attachment?.frame : pose.frames[i];
      if (!attachment || !frame?.texture?.isValid) continue;
      place.combine(pose.bones[bone], attachment.place);
      const { rect, offsetX, offsetY, uv, texture } = frame;
      box.left = offsetX - rect.width / 2;
      box.bottom = offsetY - rect.height / 2;
      box.right = box.left + rect.width;
      box.top = box.bottom + rect.height;
      p.reserve(texture, 4, 6).boxIn(place, box, uv, pose.opacities[i] === 1 ? undefined : p.tint(p.stance.color, pose.opacities[i]));
    }
  }
}

registerComponent('BonePlayer', BonePlayer, { word: 'bones', main: 'data' });
