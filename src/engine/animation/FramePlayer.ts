/*
 * Elapsed time picks the picture here. Setting the atlas or the action gathers the matching frames
 * anew and starts the clock at 0, as each showing does; each step then adds its seconds as
 * milliseconds and shows the frame that is due.
 */
import type { Atlas } from '../assets/Atlas';
import type { SpriteFrame } from '../assets/SpriteFrame';
import { frameSteps } from '../core/frame';
import { registerComponent, type SettingKind } from '../core/settings';
import { Sprite } from '../render/Sprite';
import { stepping } from './players';

const shown = new Set<FramePlayer>();
frameSteps.frames = stepping(shown);

/** Shows the frames of an atlas that are named like the action and numbered from 0, one after the other, from its showing on. */
export class FramePlayer extends Sprite {
  static override settings: Readonly<Record<string, SettingKind>> = {
    atlas: 'atlas',
    action: 'text',
    frameMs: 'number',
    loop: 'flag',
  };

  frameMs = 100;
  loop = true;
  private source: Atlas | null = null;
  private run = '';
  private frames: SpriteFrame[] = [];
  private time = 0;

  get atlas(): Atlas | null {
    return this.source;
  }

  set atlas(atlas: Atlas | null) {
    this.source = atlas;
    this.restart();
  }

  get action(): string {
    return this.run;
  }

  set action(action: string) {
    this.run = action;
    this.restart();
  }

  override onShow(): void {
    this.time = 0;
    shown.add(this);
  }

  override onHide(): void {
    shown.delete(this);
  }

  step(dt: number): void {
    this.time += dt * 1000;
    this.show();
  }

  private restart(): void {
    this.frames = [];
    // The list's length is the next number to ask for, so a gap ends it: of walk0, walk1 and walk3
    // two are kept. Without an atlas it stays empty, and the present picture remains.
    for (let frame = this.numbered(0); frame; frame = this.numbered(this.frames.length)) this.frames.push(frame);
    this.time = 0;
    this.show();
  }

  private numbered(number: number): SpriteFrame | null {
    return this.source?.frame(`${this.run}${number}`) ?? null;
  }

  private show(): void {
    const { frames, frameMs, loop } = this;
    if (!frames.length) return;
    // At 100 ms and three frames, 450 ms gives 4: frame 1 in a loop, otherwise the last, 2.
    const at = frameMs > 0 ? Math.floor(this.time / frameMs) : 0;
    const frame = frames[loop ? at % frames.length : Math.min(at, frames.length - 1)];
    if (frame !== this.frame) this.frame = frame;
  }
}

registerComponent('FramePlayer', FramePlayer, {
  word: 'frames',
  // "units/hero/walk" gives atlas "units/hero" and action "walk"; without a slash both get the
  // whole text.
  main: (text) => ({ atlas: text.replace(/\/[^/]*$/, ''), action: text.replace(/^.*\//, '') }),
});
