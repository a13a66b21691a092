import type { Clip } from '../assets/clips';
import { nodeAt } from '../assets/Prefab';
import type { Color } from '../core/Color';
import { Component } from '../core/Component';
import { type Ease, easeOf } from '../core/ease';
import { warn } from '../core/errors';
import { frameSteps } from '../core/frame';
import { Signal } from '../core/Signal';
import { registerComponent, type SettingKind } from '../core/settings';
import { type Key, valueAt } from './keys';
import { stepping } from './players';

interface Track {
  node: Record<string, unknown>;
  property: string;
  keys: readonly Key<number | Color>[];
  ease: Ease;
}

const shown = new Set<ClipPlayer>();
frameSteps.clips = stepping(shown);

/** Plays the clips of a prefab: they move nodes below this one, which stay as the clip leaves them. */
export class ClipPlayer extends Component {
  static override settings: Readonly<Record<string, SettingKind>> = { clips: 'data', speed: 'number' };

  clips: readonly Clip[] = [];
  speed = 1;
  /** A single pass is over. */
  readonly finished = new Signal<[name: string]>();
  /** A place of the clip that the prefab gave a name. */
  readonly event = new Signal<[name: string]>();
  private clip: Clip | null = null;
  private tracks: readonly Track[] = [];
  private loop = false;
  private time = 0;

  /** From its start; without a name the first clip. */
  play(name = this.clips[0]?.name, loop = false): void {
    const clip = this.clips.find((one) => one.name === name);
    if (!clip) {
      warn(`no clip ${name} at ${this.node.name}`);
      return;
    }
    this.clip = clip;
    this.loop = loop;
    this.time = 0;
    this.tracks = clip.tracks.flatMap((track) => this.find(clip, track));
    this.pose();
  }

  /** Leaves everything where it stands. */
  stop(): void {
    this.clip = null;
  }

  override onShow(): void {
    shown.add(this);
  }

  override onHide(): void {
    shown.delete(this);
  }

  step(dt: number): void {
    const { clip, time } = this;
    if (!clip || !(dt * this.speed > 0)) return;
    const now = time + dt * this.speed;
    const isOver = now >= clip.seconds;
    // After a long frame whole passes are left out.
    this.time = isOver && this.loop ? now % clip.seconds : Math.min(now, clip.seconds);
    this.pose();
    this.tell(clip, time, isOver ? Number.POSITIVE_INFINITY : now);
    if (!isOver || this.clip !== clip) return;
    if (this.loop) {
      this.tell(clip, 0, this.time);
      return;
    }
    this.clip = null;
    this.finished.emit(clip.name);
  }

  private find(clip: Clip, { path, property, keys, ease }: Clip['tracks'][number]): Track[] {
    const node = nodeAt(this.node, path);
    if (node && property in node) return [{ node: node as unknown as Track['node'], property, keys, ease: easeOf(ease) }];
    warn(`clip ${clip.name} moves what is not there: ${path} ${property}`);
    return [];
  }

  private pose(): void {
    for (const { node, property, keys, ease } of this.tracks) node[property] = valueAt(keys, this.time, ease);
  }

  /** Names the places from one time up to another, unless a listener plays something else. */
  private tell(clip: Clip, from: number, to: number): void {
    for (const { time, name } of clip.events) if (this.clip === clip && time >= from && time < to) this.event.emit(name);
  }
}

registerComponent('ClipPlayer', ClipPlayer);
