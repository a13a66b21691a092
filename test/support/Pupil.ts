import { vi } from 'vitest';
import { ISync } from '../../src/api/event/ISync';
import { NodeUtils } from '../../src/api/nodes/utils/NodeUtils';
import { SuspendTip } from '../../src/api/nodes/wnd/SuspendTip';
import type { Wnd } from '../../src/api/nodes/wnd/Wnd';
import { WndMgr } from '../../src/api/nodes/wnd/WndMgr';
import { WndNetLoading } from '../../src/api/nodes/wnd/WndNetLoading';
import { MyServer } from '../../src/data/MyServer';
import { type SceneNode, Vector2 } from '../../src/engine';
import type { Driver } from '../../src/engine/testing';
import { E_SyncEvent } from '../../src/shared/enums';
import { WndBattleSelectSkill } from '../../src/wnds/battle/ui/WndBattleSelectSkill';
import { WndTrans } from '../../src/wnds/com/WndTrans';
import { GuideLight } from '../../src/wnds/new_guide/GuideLight';
import { GuideMain } from '../../src/wnds/new_guide/GuideMain';
import { GuideTip } from '../../src/wnds/new_guide/GuideTip';
import { GuideWeak } from '../../src/wnds/new_guide/GuideWeak';
import { WndGuideDialog } from '../../src/wnds/new_guide/WndGuideDialog';
import { WndGuideLight } from '../../src/wnds/new_guide/WndGuideLight';
import { targetsBelow } from './Roamer';

const FRAME_MS = 50;
/** Between two of his moves. */
const PAUSE_MS = 400;
/** He looks so long at a screen that shows him nothing, before he leaves it. */
const PATIENCE_MS = 2500;
/** Buttons that lead out of a window, the likeliest first. */
const WAYS_OUT = [/btn_skip/, /btn_sure|btn_confirm|btn_ok/, /close/, /back|exit|leave/, /btn_receive|btn_continue/];
/** Battles end by themselves. */
const WATCHED = /^Wnd(Arena|Dominator)?Battle$|^WndBattleInvasion$/;

const middleOf = (node: SceneNode): Vector2 =>
  node.toWorld(new Vector2((0.5 - node.anchorX) * node.width, (0.5 - node.anchorY) * node.height));

/** An obedient player: he taps what is lit, taps words away, and asks the quest panel what to do next. */
export class Pupil {
  /** What he has done, for whoever has to find out why he is stuck. */
  readonly trail: string[] = [];
  readonly errors: string[] = [];
  /** Lessons that have led him to their goal, by name. */
  readonly taught = new Set<string>();
  /** Tips that lay over what they explain. */
  readonly covered = new Set<string>();
  /** Whether he goes after the main quests while no lesson runs. */
  isAmbitious = false;
  /** A button that he presses by himself while no lesson runs. */
  habit: RegExp | null = null;
  private screen: Wnd | null = null;
  private idleMs = 0;
  private departures = 0;

  constructor(private readonly t: Driver) {
    vi.spyOn(console, 'error').mockImplementation((...args) => void this.errors.push(args.join(' ')));
    ISync.on(E_SyncEvent.GuideNewComplete, this, () => {
      this.taught.add(GuideMain.getGuideSubKey(GuideMain.lastGuideCompleteMain, GuideMain.lastGuideCompleteSub));
    });
    const add = SuspendTip.add.bind(SuspendTip);
    vi.spyOn(SuspendTip, 'add').mockImplementation((...args) => {
      this.note(`reads "${args[0]}"`);
      return add(...args);
    });
  }

  /** Plays until the test holds; throws with his last moves when it takes too long. */
  async playUntil(test: () => unknown, maxMs: number): Promise<void> {
    const end = this.t.clock.now + maxMs;
    while (!test()) {
      if (this.t.clock.now > end || this.errors.length)
        throw new Error([...this.trail.slice(-30), this.where(), ...this.errors].join('\n'));
      const hasMoved = await this.move();
      this.idleMs = hasMoved ? 0 : this.idleMs + PAUSE_MS;
      await this.wait(PAUSE_MS);
    }
  }

  async wait(ms: number): Promise<void> {
    for (let left = ms; left > 0; left -= FRAME_MS) {
      this.t.step(FRAME_MS - 1);
      await this.t.run(1);
      this.lookAtTip();
    }
  }

  private lookAtTip(): void {
    const { main, sub, third, tip } = GuideMain.guideState;
    if (GuideTip.overlap > 0) this.covered.add(`${GuideMain.getGuideSubKey(main, sub)} ${third}: ${tip?.tipWord}`);
  }

  private async move(): Promise<boolean> {
    const { light } = GuideMain.guideState;
    const top = topWindow();
    // He looks at a new screen first.
    if (top !== this.screen) {
      this.screen = top;
      return true;
    }
    if (!top || top instanceof WndTrans) return false;
    if (!GuideMain.isPopupOpen() && (GuideTip.isAsking || WndMgr.isWindowsInStack(WndGuideDialog))) return this.tap('words');
    const lit = light?.node;
    const isAsked = lit?.isValid && (light?.fromWeakGuide || (!light?.disableMask && !GuideMain.isCovered(lit)));
    return isAsked ? !!light?.showInView && this.use(lit) : this.moveAlone(top);
  }

  /** Nothing is lit. */
  private moveAlone(top: Wnd): boolean {
    const isFree = !GuideMain.isInGuideOrWaitToGuide();
    const hasWaited = this.idleMs >= (GuideMain.isPopupOpen() ? 2 * PAUSE_MS : PATIENCE_MS);
    const offer = top instanceof WndBattleSelectSkill && top.prefabUINode && top.need('sel_skill_bg').children[0];
    if (offer) return hasWaited && this.tap('a skill', middleOf(offer));
    const liked = isFree && this.habit && this.find(top, this.habit);
    if (liked) return hasWaited && this.tap(liked.key, liked.place);
    // A screen with the quest panel is one to stay on.
    const panel = this.find(top, /main_task_info$/);
    if (!panel) return hasWaited && !WATCHED.test(top.constructor.name) && this.leave(top);
    const wondersWhatNext = GuideWeak.inGuide ? hasWaited : this.idleMs > 0;
    return isFree && this.isAmbitious && wondersWhatNext && this.tap(panel.key, panel.place);
  }

  /** Most things are tapped. */
  private async use(node: SceneNode): Promise<boolean> {
    const name = GuideLight.listenEventName ?? `hand on ${node.parent?.name}/${node.name}`;
    if (name === 'game_battle_ctrl_player_move') return this.drag(name, middleOf(node), middleOf(node).add({ x: 80, y: 0 }));
    if (name.startsWith('long_press_hero')) return this.drag(name, middleOf(node), middleOf(freeSeat(node)));
    // The middle of the cards lies between two of them.
    return this.tap(name, middleOf(name === 'monopoly_hunt_treasure_click_zone' ? node.children[0] : node));
  }

  /** Windows without a button close by a tap beside them, or on them. */
  private leave(wnd: Wnd): boolean {
    const button = WAYS_OUT.map((way) => this.find(wnd, way)).find(Boolean);
    return button
      ? this.tap(button.key, button.place)
      : this.tap('anywhere', this.departures++ % 2 ? undefined : new Vector2(WndMgr.sw / 2, 20));
  }

  private find(wnd: Wnd, name: RegExp) {
    return [...targetsBelow(wnd)].find(({ key }) => name.test(key.slice(key.lastIndexOf('/'))));
  }

  private tap(what: string, { x, y } = new Vector2(WndMgr.sw / 2, WndMgr.sh / 2)): boolean {
    this.note(`taps ${what} at ${x | 0},${y | 0}`);
    this.t.touch('start', x, y);
    this.t.touch('end', x, y);
    return true;
  }

  private async drag(what: string, from: Vector2, to: Vector2): Promise<boolean> {
    this.note(`drags ${what}`);
    this.t.touch('start', from.x, from.y);
    await this.wait(600);
    for (let part = 0.25; part <= 1; part += 0.25) {
      this.t.touch('move', from.x + (to.x - from.x) * part, from.y + (to.y - from.y) * part);
      await this.wait(FRAME_MS);
    }
    this.t.touch('end', to.x, to.y);
    return true;
  }

  private note(what: string): void {
    this.trail.push(`${this.where()}: ${what}`);
  }

  private where(): string {
    const { main, sub, third } = GuideMain.guideState;
    const lesson = GuideMain.isInGuideOrWaitToGuide() ? `${GuideMain.getGuideSubKey(main, sub)} ${third}` : '-';
    return `${((this.t.clock.now / 1000) % 1e4).toFixed(0)}s quest ${MyServer.sdPlayer.taskMgr.getMainTaskKeys()} ${topWindow()?.constructor.name} [${lesson}]`;
  }
}

/** Of the starting team. */
function freeSeat(card: SceneNode): SceneNode {
  const seat = [1, 2, 3, 4, 5, 6].find((one) => MyServer.sdPlayer.heroMgr.startingHero.getHero(one - 1) <= 0);
  return NodeUtils.need(WndMgr.getNodeWnd(card) as Wnd, `showing_hero_node_${seat}`);
}

function topWindow(): Wnd | null {
  let top: Wnd | null = null;
  WndMgr.foreachWindows((wnd) => {
    if (!WndMgr.isWndIgnore(wnd, [WndGuideLight, WndGuideDialog, WndNetLoading])) top = wnd;
    return !!top;
  });
  return top;
}
