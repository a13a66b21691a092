// The board's own transitions: through the street to another board, or what happens before a hunt and a raid.
import { Loader } from '../../../api/io/Loader';
import { MathUtils } from '../../../api/math/MathUtils';
import { MyImage } from '../../../api/nodes/MyImage';
import { NodeUtils } from '../../../api/nodes/utils/NodeUtils';
import { E_WndPriority } from '../../../api/nodes/wnd/E_WndPriority';
import { PrefabUIWnd } from '../../../api/nodes/wnd/PrefabUIWnd';
import { WndMgr } from '../../../api/nodes/wnd/WndMgr';
import { ITimer } from '../../../api/timer/ITimer';
import { animate, ClipPlayer, Prefab, type SceneNode } from '../../../engine';
import { resIcon } from '../../utils/GameIconUtils';
import { MonopolyCommonParam } from '../../utils/MonopolyCommonParam';

export enum E_BoardTrans {
  Street = 1,
  Event = 2,
}
/** What the second kind shows. */
export enum E_BoardPicture {
  Hunt = 1,
  Raid = 2,
}
/** Whether resources rain on the way through the street. */
export enum E_Rain {
  LevelUp = 0,
  None = 1,
  Street = 2,
}

/**
 * The time after which the caller's next step runs is counted from the moment the clip is on the
 * stage.
 */
const CLIPS = {
  [E_BoardTrans.Street]: { path: 'clip_ani/jiequ', nextMs: 1000 },
  [E_BoardTrans.Event]: { path: 'clip_ani/shijian', nextMs: 2450 },
};
/**
 * 15 icons fall at once after 500 ms, then one more every 3 frames until 2000 ms, both times
 * counted from the start of the rain.
 */
const RAIN = { fromMs: 500, tillMs: 2000, first: 15, everyFrames: 3 };

/**
 * Plays one clip over the screen and lets the caller go on at a fixed time, while the end of the
 * clip closes the window. These two can come in either order, so the timer hangs on gameRunNode
 * and not on this window.
 */
export class WndMonopolyTrans extends PrefabUIWnd {
  override wndAutoMask = false;
  private next: (() => unknown) | null = null;
  private isPlayed = false;

  /**
   * What param means depends on type. The default 0 equals E_Rain.LevelUp, so a street without a
   * param has rain.
   */
  override init(next: () => unknown, type: E_BoardTrans, param: E_Rain | E_BoardPicture = 0): void {
    this.next = next;
    WndMgr.fillScreen(this);
    this.loadUIPrefab('ui/monopoly/monopoly_trans', (root) => this.play(root, type, param), false);
  }

  override isSingle(): boolean {
    return false;
  }

  /** Nobody waits for an animation that does not come. */
  override loadPrefabFail(): void {
    this.goOn();
  }

  /**
   * Kept as a field so that the very same function can be given to the timer and cleared from it
   * in destroy.
   */
  private readonly goOn = (): void => {
    const { next } = this;
    // Emptied before the call, so the next step runs once at most, however often goOn is reached.
    this.next = null;
    next?.();
    // When the clip ended first, destroy has already raised this flag; it is raised again after
    // the next step has run.
    if (this.destroyed) MonopolyCommonParam.canInit = true;
  };

  private play(root: SceneNode, type: E_BoardTrans, param: number): void {
    const { path, nextMs } = CLIPS[type];
    Loader.loadRes(path, 'prefab', (_error, prefab) => {
      // A window destroyed during loading plays nothing and does not call the next step.
      if (this.destroyed) return;
      const clip = prefab instanceof Prefab ? NodeUtils.instantiate(prefab) : null;
      const player = clip?.get(ClipPlayer);
      if (!clip || !player) {
        // Without a usable clip the caller goes on at once instead of waiting for nextMs.
        this.goOn();
        this.close();
        return;
      }
      root.addChild(clip);
      // An animation may be shorter than that.
      ITimer.once(nextMs, WndMgr.gameRunNode, this.goOn, null, undefined, false);
      player.finished.add(() => {
        // Has to be set before close, because destroy reads it to decide whether the pending goOn
        // survives.
        this.isPlayed = true;
        this.close();
      });
      player.play();
      // The type must be asked first, since the numbers overlap: 1 is both E_BoardPicture.Hunt and
      // E_Rain.None.
      if (type === E_BoardTrans.Event) {
        const picture = param === E_BoardPicture.Hunt ? 'xunbao' : 'tiguan';
        Loader.loadDynamicSprite(NodeUtils.need(clip, 'get'), `move_animation/effect/shijian/${picture}`);
      } else if (param !== E_Rain.None) this.rain(NodeUtils.need(clip, 'add_area'));
    });
  }

  private rain(area: SceneNode): void {
    // Only the first resource rains; with none there is no rain.
    const [resId] = MonopolyCommonParam.blockShowRes.getValues();
    if (!resId) return;
    const icon = resIcon(resId);
    ITimer.once(RAIN.fromMs, area, () => {
      for (let i = 0; i < RAIN.first; i++) drop(area, icon);
      ITimer.frameLoop(RAIN.everyFrames, area, drop, [area, icon]);
    });
    ITimer.once(RAIN.tillMs, area, () => area.destroy());
  }

  override destroy(): boolean {
    const done = super.destroy();
    if (done) {
      MonopolyCommonParam.canInit = true;
      // Whoever clears the screen wants nothing to open on it afterwards.
      if (!this.isPlayed) ITimer.clear(WndMgr.gameRunNode, this.goOn);
    }
    return done;
  }
}

/**
 * Lets one icon fall from the top edge or up to 120 above it, taking the middle of the area as the
 * middle of the screen.
 */
function drop(area: SceneNode, icon: string): void {
  const { sw, sh } = WndMgr;
  const falling = new MyImage(icon).pos(MathUtils.random(-sw / 2, sw / 2), sh / 2 + MathUtils.random(0, 120));
  falling.angle = MathUtils.random(0, 360);
  area.addChild(falling);
  const seconds = MathUtils.random(1, 3) < 3 ? 1 : 2;
  // Between half the screen's height and all of it: with sh at 1000 an icon falls 500 to 1000, so
  // from the edge it ends between the middle and the bottom.
  const way = (sh / 2) * (1 + MathUtils.random(0, 100) / 100);
  const turn = MathUtils.random(68, 188) * (MathUtils.random(0, 1) ? 1 : -1);
  animate(falling, [{ by: { y: -way, angle: turn }, in: seconds }, () => falling.destroy()]);
  // Runs beside the fall and fades the icon over its last 0.3 seconds, so it is invisible when the
  // fall destroys it.
  animate(falling, [seconds - 0.3, { to: { opacity: 0 }, in: 0.3 }]);
}

WndMgr.register(WndMonopolyTrans, E_WndPriority.TransWnd);
