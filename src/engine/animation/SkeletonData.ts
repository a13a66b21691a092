import { Asset } from '../assets/Asset';
import { registerReader } from '../assets/readers';
import { SpriteFrame } from '../assets/SpriteFrame';
import type { Texture } from '../assets/Texture';
import { type Ease, type EaseName, easeOf, eases } from '../core/ease';
import { Matrix } from '../core/Matrix';
import { type Key, keyAt, valueAt } from './keys';

/** Poses are worked out so many times a second. */
export const POSES = 30;
const RADIANS = Math.PI / 180;

type Pair = [x: number, y: number];
type Keys<V> = [time: number, value: V, ease?: EaseName][];

/** The content of `name.skel.json`. Slots stand from back to front; "slot:name" is the track of a slot. */
interface SkeletonFile {
  size: Pair;
  /** Of a skeleton that stands in for missing art: it has every bone that is asked for. */
  anyBone?: boolean;
  bones: Record<string, { parent?: string; at?: Pair; angle?: number; scale?: Pair }>;
  slots: [name: string, bone: string][];
  skins: Record<string, Record<string, { picture: string; at?: Pair; angle?: number }>>;
  actions: Record<string, { seconds: number } & Record<string, Record<string, Keys<number> | Keys<string>>>>;
}

interface Bone {
  readonly name: string;
  readonly parent: number;
  readonly rest: Readonly<Record<BoneValue, number>>;
}
type BoneValue = 'x' | 'y' | 'angle' | 'scaleX' | 'scaleY';
type Track<V> = readonly (Key<V> & { readonly ease?: Ease })[];

/** A picture at its place on a bone. */
export interface Attachment {
  readonly frame: SpriteFrame | null;
  readonly place: Matrix;
}

/** What a skin shows, by the names of the slots. */
export type Skin = Readonly<Record<string, Attachment>>;

/** How a skeleton stands at one moment. */
export interface Pose {
  /** From each bone's space to the skeleton's, whose origin lies between the feet. */
  readonly bones: readonly Matrix[];
  /** Of each slot, 0 to 1. */
  readonly opacities: readonly number[];
  /** Pictures that the action puts in the place of the skin's. */
  readonly frames: readonly (SpriteFrame | null | undefined)[];
}

export interface SkeletonAction {
  readonly seconds: number;
  readonly bones: readonly Partial<Record<BoneValue, Track<number>>>[];
  readonly slots: readonly { opacity?: Track<number>; picture?: Track<string> }[];
  readonly poses: Pose[];
}

type LoadFrame = (picture: string, take: (frame: SpriteFrame) => void) => void;

/** A figure of pictures on bones, with its skins and the actions that move it. */
export class SkeletonData extends Asset {
  width = 0;
  height = 0;
  /** In the file's order. */
  readonly actions = new Map<string, SkeletonAction>();
  /** From back to front. */
  readonly slots: { readonly name: string; readonly bone: number }[] = [];
  /** Code may add skins of its own and take them away again. */
  readonly skins = new Map<string, Skin>();
  private readonly bones: Bone[] = [];
  private readonly frames = new Map<string, SpriteFrame>();
  private readonly rest: SkeletonAction = { seconds: 0, bones: [], slots: [], poses: [] };
  private hasAnyBone = false;

  /** Of all pictures, each once. */
  get textures(): readonly Texture[] {
    return [...new Set([...this.frames.values()].flatMap(({ texture }) => texture ?? []))];
  }

  /** The number of a bone; −1 without one of that name. */
  bone(name: string): number {
    const at = this.bones.findIndex((bone) => bone.name === name);
    return at < 0 && this.hasAnyBone ? this.bones.length - 1 : at;
  }

  /** Of an action's poses number `at`, shared by all who play it. Without an action the skeleton stands at rest. */
  pose(action: SkeletonAction | undefined, at: number): Pose {
    const { poses, seconds } = action ?? this.rest;
    return (poses[at] ??= this.makePose(action ?? this.rest, Math.min(at / POSES, seconds)));
  }

  private makePose({ bones, slots }: SkeletonAction, time: number): Pose {
    const matrices: Matrix[] = [];
    this.bones.forEach(({ parent, rest }, i) => {
      const value = (key: BoneValue, none: number): number => {
        const track = bones[i]?.[key];
        return track ? valueAt(track, time, eases.linear) : none;
      };
      const angle = (rest.angle + value('angle', 0)) * RADIANS;
      const scaleX = rest.scaleX * value('scaleX', 1);
      const scaleY = rest.scaleY * value('scaleY', 1);
      const matrix = placed(rest.x + value('x', 0), rest.y + value('y', 0), angle, scaleX, scaleY);
      matrices.push(parent < 0 ? matrix : matrix.combine(matrices[parent], matrix));
    });
    return {
      bones: matrices,
      opacities: this.slots.map((_, i) => {
        const track = slots[i]?.opacity;
        return track ? valueAt(track, time, eases.linear) / 255 : 1;
      }),
      frames: this.slots.map((_, i) => {
        const pictures = slots[i]?.picture;
        return pictures && (this.frames.get(pictures[keyAt(pictures, time)].value) ?? null);
      }),
    };
  }

  /** Takes the content of a file; `load` brings the pictures. */
  fill(file: SkeletonFile, load: LoadFrame): void {
    const show: LoadFrame = (picture, take) =>
      load(picture, (frame) => {
        this.frames.set(picture, frame);
        // A late one is still missing in those that have been shown.
        for (const { poses } of this.actions.values()) poses.length = 0;
        take(frame);
      });
    [this.width, this.height] = file.size;
    this.addBones(file);
    this.addSkins(file, show);
    this.addActions(file, show);
    this.hasAnyBone = file.anyBone ?? false;
  }

  private addBones({ bones, slots }: SkeletonFile): void {
    for (const [name, { parent, at = [0, 0], angle = 0, scale = [1, 1] }] of Object.entries(bones)) {
      const rest = { x: at[0], y: at[1], angle, scaleX: scale[0], scaleY: scale[1] };
      this.bones.push({ name, parent: parent === undefined ? -1 : indexOf(this.bones, parent), rest });
    }
    for (const [name, bone] of slots) this.slots.push({ name, bone: indexOf(this.bones, bone) });
  }

  private addSkins({ skins }: SkeletonFile, show: LoadFrame): void {
    for (const [name, pictures] of Object.entries(skins)) {
      const skin: Record<string, Attachment> = {};
      for (const [slot, { picture, at = [0, 0], angle = 0 }] of Object.entries(pictures)) {
        const attachment = { frame: null as SpriteFrame | null, place: placed(at[0], at[1], angle * RADIANS) };
        show(picture, (frame) => (attachment.frame = frame));
        skin[slot] = attachment;
      }
      this.skins.set(name, skin);
    }
  }

  private addActions({ actions }: SkeletonFile, show: LoadFrame): void {
    for (const [name, { seconds, ...tracks }] of Object.entries(actions)) {
      const action = { seconds, bones: [] as object[], slots: [] as object[], poses: [] };
      for (const [target, values] of Object.entries(tracks)) {
        const read = Object.fromEntries(Object.entries(values).map(([key, keys]) => [key, readKeys(keys as Keys<number | string>)]));
        if (target.startsWith('slot:')) action.slots[indexOf(this.slots, target.slice(5))] = read;
        else action.bones[indexOf(this.bones, target)] = read;
        // An empty name hides the slot.
        for (const [, picture] of (values['picture'] as Keys<string> | undefined) ?? []) if (picture) show(picture, () => {});
      }
      this.actions.set(name, action);
    }
  }
}

/** What a file refers to stands before it. */
function indexOf(list: readonly { name: string }[], name: string): number {
  const at = list.findIndex((one) => one.name === name);
  if (at < 0) throw new Error(`no bone or slot ${name}`);
  return at;
}

function placed(x: number, y: number, angle: number, scaleX = 1, scaleY = 1): Matrix {
  const cos = Math.cos(angle);
  const sin = Math.sin(angle);
  return new Matrix().set(cos * scaleX, sin * scaleX, -sin * scaleY, cos * scaleY, x, y);
}

function readKeys<V>(keys: Keys<V>): Track<V> {
  return keys.map(([time, value, ease]) => ({ time, value, ...(ease && { ease: easeOf(ease) }) }));
}

registerReader('skeleton', (reading) => {
  const data = new SkeletonData();
  reading.text((text) =>
    data.fill(JSON.parse(text), (picture, take) =>
      reading.need(picture, 'frame', (frame) => {
        if (frame instanceof SpriteFrame) take(frame);
      }),
    ),
  );
  return data;
});
