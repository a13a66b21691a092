// The star map: a planet for each chapter. A chapter that was just reached stays locked until it has been announced.
import { ISync } from '../../api/event/ISync';
import { MathUtils } from '../../api/math/MathUtils';
import { Button } from '../../api/nodes/button/Button';
import { NodeUtils } from '../../api/nodes/utils/NodeUtils';
import { PrefabUIWnd } from '../../api/nodes/wnd/PrefabUIWnd';
import { SuspendTip } from '../../api/nodes/wnd/SuspendTip';
import { WndMgr } from '../../api/nodes/wnd/WndMgr';
import { ITimer } from '../../api/timer/ITimer';
import { CDChapterShowConfig } from '../../data/excel';
import { MyServer } from '../../data/MyServer';
import { Chapter, E_Chapter } from '../../data/struct';
import { animate, type Point, type SceneNode } from '../../engine';
import { E_SyncEvent, E_TaskType } from '../../shared/enums';
import { addCopy } from '../kit/copies';
import { fill } from '../kit/fill';
import { onChange } from '../kit/follow';
import { guideNode, weakNode } from '../new_guide/guideNodes';
import { GameIconUtils } from '../utils/GameIconUtils';
import { WndChapterUnlock } from './WndChapterUnlock';
import { WndGameMain } from './WndGameMain';

const T = E_TaskType;
/** What is done in the campaign. */
const QUESTS = [
  T.PassAutoLevel,
  T.PassBossLevel,
  T.OnBattleTeamHeroCount,
  T.AfkRewardCount,
  T.RecvPassBossReward,
  T.FastAutoBattle,
  T.UseResCount,
];
const SCROLL_MS = 618;

/**
 * `init` settles whether a new chapter is to be announced, and `initPrefabUI` places the planets
 * and draws them. During an announcement the map is drawn as if the player were still one chapter
 * back; `announce` ends that state and draws once more.
 */
export class WndChapterSelect extends PrefabUIWnd {
  override fullScreen = true;
  private isAnnouncing = false;

  override init(announce = false): void {
    // Chapter 1 has no planet before it from which the map could move on, so it is never announced
    // here, whatever the caller asks for.
    this.isAnnouncing = announce && MyServer.sdPlayer.chapter.chapterId > 1;
    this.loadUIPrefab('ui/chapter/chapter_select');
  }

  private get universe(): SceneNode {
    return this.need('bg_universe');
  }

  /** The chapter that is drawn as the player's. */
  private getCurrentChapterId(): number {
    // `Number(true)` is 1: with the player in chapter 4 this gives 3 during the announcement and 4
    // afterwards. Drawing, taps and the guide's test go through it, so planet 4 cannot be entered
    // too early.
    return MyServer.sdPlayer.chapter.chapterId - Number(this.isAnnouncing);
  }

  override initPrefabUI(): void {
    const { universe } = this;
    this.click('btn_back', () => this.closeWnd());
    // Dragging adds the finger's steps to the present place; `moveTo` stops the map at its edges.
    Button.addDefaultListener(universe, null, 'none', null, ({ dx, dy }) => this.moveTo({ x: universe.x + dx, y: universe.y + dy }));
    // The children of the map are named by chapter number. One without a config row is hidden and
    // returns an empty list, which `flatMap` drops, so `planets` holds just those that can be
    // drawn.
    const planets = universe.children.flatMap((anchor) => {
      const chapter = Number(anchor.name);
      anchor.active = !!CDChapterShowConfig.getData(chapter);
      if (!anchor.active) return [];
      const planet = addCopy(anchor, this.need('planet_node'));
      this.bind(planet, chapter);
      return [{ planet, chapter }];
    });
    // Each redraw also brings the current planet back to the middle, wherever the player had
    // dragged the map.
    const draw = (): void => {
      for (const { planet, chapter } of planets) this.draw(planet, chapter);
      this.moveTo(this.placeOf(this.getCurrentChapterId()));
    };
    onChange(universe, draw, [Chapter, E_Chapter.CHAPTER_ID]);
    draw();
    // Comes after the first draw, so that the map already rests on the previous planet when the
    // new chapter is presented above it.
    if (this.isAnnouncing) this.announce(draw);
  }

  // ---- planets ----

  private bind(planet: SceneNode, chapter: number): void {
    const row = CDChapterShowConfig.getData(chapter);
    const icon = GameIconUtils.getPlanetSpr(chapter);
    const bubble = NodeUtils.need(planet, 'desc_box');
    const [picture, name] = [NodeUtils.need(planet, 'planet'), NodeUtils.need(planet, 'planet_name_box')];
    const told = guideNode('sel_auto_fight_planet', picture, undefined, chapter);
    weakNode(picture, QUESTS, { test: () => chapter === this.getCurrentChapterId() });
    fill(planet, { chapter_num: `${chapter}`, name: row?.name, desc: row?.test, planet: icon, mask: icon });
    // The name and the picture count as inside because they handle the bubble themselves. If a tap
    // on the name closed it here first, the toggle below would open it again.
    NodeUtils.touchNodesOutside([bubble, name, picture], bubble, () => void (bubble.active = false));
    Button.addDefaultListener(name, () => void (bubble.active = !bubble.active), 'none');
    // The current chapter is asked for at the time of the tap, not when the listener is made, so
    // the answer changes once the announcement is over. Just the current planet leads on; those
    // before and after it give a tip.
    Button.addDefaultListener(picture, () => {
      bubble.active = false;
      if (chapter > this.getCurrentChapterId()) SuspendTip.add('先通过前面的星球');
      else if (chapter < this.getCurrentChapterId()) SuspendTip.add('已通关该星球，无法再次挑战');
      else {
        told();
        this.closeWnd();
      }
    });
  }

  private draw(planet: SceneNode, chapter: number): void {
    const current = this.getCurrentChapterId();
    const [isLocked, isCurrent] = [chapter > current, chapter === current];
    // A planet that is passed has the tick, the current one has its mark and an open description,
    // and a later one has mask and lock.
    fill(planet, {
      unlock: !isLocked,
      'unlock/tick': !isCurrent,
      mask: isLocked,
      lock: isLocked,
      current_state: isCurrent,
      desc_box: isCurrent,
    });
  }

  private announce(draw: () => void): void {
    const { universe } = this;
    // `WndChapterUnlock` sends this event when it is destroyed. The listener has to stand before
    // that window is opened below.
    ISync.on(E_SyncEvent.ChapterUnlockComplete, universe, () => {
      // Takes the real chapter from the player, since `getCurrentChapterId` is still one behind at
      // this point.
      animate(universe, [{ to: this.clamp(this.placeOf(MyServer.sdPlayer.chapter.chapterId)), in: SCROLL_MS / 1000 }]);
      // The new planet stays locked while the map glides to it. The timer counts in milliseconds
      // and the animation in seconds, so both last 0.618 s; the draw that follows then finds the
      // map where it should be.
      ITimer.once(SCROLL_MS, universe, () => {
        this.isAnnouncing = false;
        draw();
      });
      return true;
    });
    WndChapterUnlock.open();
  }

  // ---- the map under the screen ----

  /** Where the map lies when this chapter is in the middle. */
  private placeOf(chapter: number): Point {
    const anchor = this.universe.child(`${chapter}`);
    // The map moves against the planet: an anchor at (300, -200) puts the map at (-300, 200).
    // Without an anchor the map stays in the centre.
    return { x: -(anchor?.x ?? 0), y: -(anchor?.y ?? 0) };
  }

  private moveTo(place: Point): void {
    Object.assign(this.universe, this.clamp(place));
  }

  /** The map covers the screen wherever it lies. */
  private clamp({ x, y }: Point): { x: number; y: number } {
    const { width, height } = this.universe;
    // Half of what sticks out is the way the map can go to either side. A map 2000 wide on a
    // screen of 1200 may lie from -400 to 400; one narrower than the screen gets 0 and cannot
    // move.
    const reachX = Math.max(0, (width - WndMgr.sw) / 2);
    const reachY = Math.max(0, (height - WndMgr.sh) / 2);
    return { x: MathUtils.clamp(x, -reachX, reachX), y: MathUtils.clamp(y, -reachY, reachY) };
  }

  private closeWnd(): void {
    // The map closes in the callback, after the campaign's window has been opened, so the screen
    // is not left without either of them.
    WndGameMain.tranToOpen(() => this.close());
  }

  override destroy(): boolean {
    if (this.destroyed) return false;
    // However the map is closed, the chapter counts as seen and `WndGameMain` does not announce it
    // again. The check above keeps this from running twice.
    WndGameMain.saveSelected();
    return super.destroy();
  }
}
