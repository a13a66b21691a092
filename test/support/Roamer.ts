import { vi } from 'vitest';
import { Random } from '../../src/api/math/Random';
import { SuspendTip } from '../../src/api/nodes/wnd/SuspendTip';
import { WndMgr } from '../../src/api/nodes/wnd/WndMgr';
import { app, assets, PressButton, type SceneNode, Vector2 } from '../../src/engine';
import { touchTargets } from '../../src/engine/input/targets';
import type { Driver } from '../../src/engine/testing';
import { gameHooks } from '../../src/game/gameHooks';
import { E_JumpType } from '../../src/shared/enums';
import { GuideMain } from '../../src/wnds/new_guide/GuideMain';
import { JumpPageUtils } from '../../src/wnds/utils/JumpPageUtils';
import { pages } from '../../src/wnds/utils/pages';

/** What no player should ever read. */
const BROKEN_TEXT = /undefined|NaN|Infinity|\[object|\bnull\b|没有处理|参数错误/;
/** The share of taps that go to any place, for what is no button: people, devices, the ground. */
const STRAY = 0.12;
const PAUSES_MS = [50, 300, 300, 600, 600, 1500];
const FRAME_MS = 33;
/** And of those that are strokes, for what lies outside of a list or a scene. */
const STROKES = 0.05;
/** After so many taps, or fewer without anything new, he goes where a quest would lead him. */
const [PATIENCE, STAY] = [30, 60];
const JUMPS = Object.values(E_JumpType).filter((type) => typeof type === 'number');

export interface Target {
  readonly node: SceneNode;
  readonly key: string;
  readonly place: Vector2;
}

/** A curious player: he taps whatever he has tapped least, and notes all that goes wrong. */
export class Roamer {
  /** What went wrong, each with the last taps before it. */
  readonly troubles = new Map<string, string>();
  readonly windows = new Set<string>();
  readonly placeholders = new Set<string>();
  readonly tips = new Set<string>();
  readonly trail: string[] = [];
  private readonly taps = new Map<string, number>();
  private readonly dice: Random;
  private bored = 0;
  private stay = 0;

  constructor(
    private readonly t: Driver,
    seed: number,
  ) {
    this.dice = new Random(seed);
    vi.spyOn(console, 'error').mockImplementation((...args) => this.note(...args));
    // He stays in the game.
    vi.spyOn(gameHooks, 'changeServer').mockImplementation(() => {});
    const add = SuspendTip.add.bind(SuspendTip);
    vi.spyOn(SuspendTip, 'add').mockImplementation((...args) => {
      const tip = String(args[0]);
      this.tips.add(tip);
      if (!tip || BROKEN_TEXT.test(tip)) this.note(`a toast reads "${tip}"`);
      return add(...args);
    });
  }

  async roam(taps: number): Promise<void> {
    for (let i = 0; i < taps; i++) {
      const { key, place } = this.choose();
      this.bored = this.timesTapped(key) ? this.bored + 1 : 0;
      if (this.bored > PATIENCE || ++this.stay > STAY) this.goElsewhere();
      this.taps.set(key, this.timesTapped(key) + 1);
      this.trail.push(key);
      const isStroke = this.dice.randBySeed(1) < STROKES;
      const end = isStroke ? new Vector2(this.dice.random(0, WndMgr.sw), this.dice.random(0, WndMgr.sh)) : place;
      this.attempt(() => this.t.touch('start', place.x, place.y));
      if (isStroke) this.attempt(() => this.t.touch('move', end.x, end.y));
      this.attempt(() => this.t.touch('end', end.x, end.y));
      for (let ms = this.pick(PAUSES_MS); ms > 0; ms -= FRAME_MS) {
        this.attempt(() => this.t.step(FRAME_MS - 1));
        await this.t.run(1).catch((error) => this.note(error));
      }
      this.look();
    }
  }

  /** All that he has seen, for a reader. */
  report(): string {
    const troubles = [...this.troubles].map(([what, trail]) => `${what}\n  after ${trail}`);
    const seen = Object.entries({ windows: this.windows, tips: this.tips, placeholders: this.placeholders });
    return [...seen.map(([name, set]) => `${set.size} ${name}: ${[...set].join(', ')}`), ...troubles].join('\n\n');
  }

  private choose(): Omit<Target, 'node'> {
    const targets = [...targetsBelow(app.scene?.root as SceneNode)];
    if (!targets.length || this.dice.randBySeed(1) < STRAY)
      return { key: 'anywhere', place: new Vector2(this.dice.random(0, WndMgr.sw), this.dice.random(0, WndMgr.sh)) };
    const fewest = Math.min(...targets.map(({ key }) => this.timesTapped(key)));
    return this.pick(targets.filter(({ key }) => this.timesTapped(key) === fewest));
  }

  /** A long battle, or a corner where he knows every button. */
  private goElsewhere(): void {
    this.bored = this.stay = 0;
    if (GuideMain.isInGuideOrWaitToGuide()) return;
    const jump = this.pick(JUMPS);
    this.trail.push(`to ${E_JumpType[jump]}`);
    this.attempt(() => pages.mansion.returnTo());
    this.attempt(() => JumpPageUtils.storePage(jump));
  }

  private look(): void {
    WndMgr.foreachWindows((wnd) => void this.windows.add(wnd.constructor.name));
    for (const { node, text, texture } of this.t.drawn()) {
      if (text && BROKEN_TEXT.test(text)) this.note(`${keyOf(node)} reads "${text}"`);
      if (texture.includes('/') && !assets.source?.kindOf(texture)) this.placeholders.add(texture);
    }
  }

  private attempt(action: () => void): void {
    try {
      action();
    } catch (error) {
      this.note(error);
    }
  }

  private note(...what: unknown[]): void {
    const told = what.map((one) => (one instanceof Error ? one.stack?.split('\n', 5).join('\n') : one)).join(' ');
    if (!this.troubles.has(told)) this.troubles.set(told, this.trail.slice(-4).join(' → '));
  }

  private timesTapped(key: string): number {
    return this.taps.get(key) ?? 0;
  }

  private pick<T>(list: readonly T[]): T {
    return list[this.dice.random(0, list.length - 1)];
  }
}

/** Rows of a list differ by their place. */
function keyOf(node: SceneNode): string {
  const place = (one: SceneNode | null): string => {
    const alike = one?.parent?.children.filter(({ name }) => name === one.name) ?? [];
    return `${one?.name}${alike.length > 1 && one ? alike.indexOf(one) : ''}`;
  };
  return `${WndMgr.getNodeWnd(node)?.constructor.name}:${place(node.parent)}/${place(node)}`;
}

/** All that listens to a finger and can be reached by one in its middle. */
export function* targetsBelow(node: SceneNode): Generator<Target> {
  if (!node.active || !node.isValid || !node.hasTouchers) return;
  for (const child of node.children) yield* targetsBelow(child);
  if (!(node.hears('touch-end') || node.get(PressButton)) || !WndMgr.getNodeWnd(node)) return;
  const place = node.toWorld(new Vector2((0.5 - node.anchorX) * node.width, (0.5 - node.anchorY) * node.height));
  const isOnScreen = place.x > 0 && place.x < WndMgr.sw && place.y > 0 && place.y < WndMgr.sh;
  if (isOnScreen && touchTargets(app.scene?.root as SceneNode, place).includes(node)) yield { node, key: keyOf(node), place };
}
