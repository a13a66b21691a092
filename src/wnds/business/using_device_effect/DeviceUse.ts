// One use of a device as the hall shows it. Whatever it starts is entered here and undone at its end, however that comes.
import { ITimer } from '../../../api/timer/ITimer';
import { MyServer } from '../../../data/MyServer';
import { type CustomerActor, type DeviceActor, SBIZUsingDevice } from '../../../data/struct_business';
import type { Point, SceneNode } from '../../../engine';
import { E_BIZZIndex } from '../../../shared/enums';
import { BIZDeviceNodeData, type NodeData } from '../data/BIZDeviceNodeData';
import { BIZWorld } from '../data/BIZWorld';
import type { BIZLayer } from '../layers/BIZLayer';
import { addAni, forever, nowAndEvery, once, type Placing, type Step } from '../scenery/props';

export type Config = Partial<
  Pick<
    SBIZUsingDevice,
    | 'showShadow'
    | 'isChild'
    | 'isMask'
    | 'scaleX'
    | 'angle'
    | 'animationName'
    | 'actionTime'
    | 'zIndex'
    | 'count'
    | 'idleCount'
    | 'addSkeletonChild'
    | 'createCount'
    | 'zConnectDeviceId'
    | 'zConnectOffset'
    | 'sortInVenue'
  >
>;

/** How customers are shown at one type of device. */
export interface Performance extends Config {
  /** Which of the device's nodes it belongs to; that of the customer's seat unless said otherwise. */
  readonly entry?: number | ((seat: number) => number);
  /** Where the figure stands, from the node's anchor. */
  readonly at?: (use: DeviceUse) => Point;
  /** What is decided with each use. */
  readonly choose?: (use: DeviceUse) => Config;
  /** What the device does from the start, and what it does once the customer is out of sight inside. */
  readonly effects?: (use: DeviceUse) => unknown;
  readonly inside?: (use: DeviceUse) => unknown;
}

/** By type of device. */
export type Performances = Readonly<Partial<Record<number, Performance>>>;

/** A figure of the customer on the device stands in for him. */
export const onDevice = (animationName: string, more: Performance): Performance => ({ animationName, isChild: true, count: 1, ...more });
/** He stands before it as he is. */
export const stayVisible: Performance = { entry: 0, count: -1, idleCount: 1 };
/** He steps in, and the device shows the rest. */
export const deviceOnly = (inside: Performance['inside'], more: Performance = {}): Performance => ({
  count: 1,
  idleCount: 1,
  createCount: 1,
  inside,
  ...more,
});

export class DeviceUse {
  readonly config = SBIZUsingDevice.create();
  readonly customerId: number;
  /** As which the device is shown. */
  readonly level: number;
  /** The node of the device that the use belongs to. */
  node!: SceneNode;
  /** Carries the figure. */
  holder: SceneNode | null = null;
  /** Where the figure was put, in the scene's space. */
  position: Point | null = null;
  /** Whether its end is told to others. */
  isRegistered = false;
  isOver = false;
  private readonly undo: (() => unknown)[] = [];

  constructor(
    readonly layer: BIZLayer,
    readonly actor: CustomerActor,
    readonly device: DeviceActor,
    readonly seat: number,
  ) {
    const { venueId, id } = device.device.config;
    this.customerId = actor.uniqId;
    this.level = MyServer.sdPlayer.business.getVenue(venueId)?.getDevice(id)?.showLevel ?? 0;
    this.config.scaleX = this.config.actionTime = 1;
  }

  get type(): number {
    return this.device.device.config.deviceType;
  }

  get seconds(): number {
    return this.device.device.useTimeV / 1000;
  }

  private get entries(): readonly NodeData[] {
    const { venueId, id } = this.device.device.config;
    return BIZDeviceNodeData.getDeviceNode(venueId, this.level, id)?.node ?? [];
  }

  entry(index: number): SceneNode | null {
    const name = this.entries[index]?.id;
    return this.layer.layers[E_BIZZIndex.ActorCover].children.find((node) => node.isValid && node.name === name) ?? null;
  }

  /** The node's own children in their stored order, without what this use or the one before has added. */
  get parts(): SceneNode[] {
    const { children = [] } = this.entries.find(({ id }) => id === this.node.name) ?? {};
    return children.flatMap(({ id }) => this.node.child(id) ?? []);
  }

  // ---- what ends with it ----

  atEnd(undo: () => unknown): void {
    this.undo.push(undo);
  }

  /** Changes a part of the device for as long as the use lasts. */
  change(part: SceneNode | undefined | null, values: Placing): void {
    if (!part) return;
    this.restore(part, Object.fromEntries(Object.keys(values).map((key) => [key, part[key as keyof Placing]])));
    Object.assign(part, values);
  }

  /** Moves a part once; at the end of the use it takes its pose of rest. */
  move(part: SceneNode | undefined | null, rest: Placing, ...steps: Step[]): void {
    if (part) this.stopAtEnd(part, rest, once(part, ...steps));
  }

  loop(part: SceneNode | undefined | null, rest: Placing, ...steps: Step[]): void {
    if (part) this.stopAtEnd(part, rest, forever(part, ...steps));
  }

  keep<T extends SceneNode>(node: T): T {
    this.atEnd(() => node.destroy());
    return node;
  }

  addAni(parent: SceneNode, name: string, frameMs: number, placing: Placing): void {
    addAni(parent, `device/${name}`, frameMs, placing, { isWanted: () => !this.isOver, done: (ani) => ani && this.keep(ani) });
  }

  after(ms: number, then: () => unknown): void {
    ITimer.once(ms, this, then);
  }

  /** The same in the time of the business world. */
  afterWorld(ms: number, then: () => unknown): void {
    if (BIZWorld.timer) ITimer.once(ms, this, then, null, BIZWorld.timer);
  }

  repeat(ms: number, pass: () => unknown): void {
    nowAndEvery(ms, this.node, pass, this);
  }

  endEffects(): void {
    this.isOver = true;
    ITimer.clearAll(this);
    for (const undo of this.undo.splice(0)) undo();
  }

  private stopAtEnd(part: SceneNode, rest: Placing, motion: { stop(): void }): void {
    this.atEnd(() => motion.stop());
    this.restore(part, rest);
  }

  private restore(part: SceneNode, rest: Placing): void {
    this.atEnd(() => part.isValid && Object.assign(part, rest));
  }
}
