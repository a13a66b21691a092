// Presents the chapter that the player has just reached.
import { ISync } from '../../api/event/ISync';
import { MathUtils } from '../../api/math/MathUtils';
import { NodeUtils } from '../../api/nodes/utils/NodeUtils';
import { PrefabUIWnd } from '../../api/nodes/wnd/PrefabUIWnd';
import { WndMgr } from '../../api/nodes/wnd/WndMgr';
import { ITimer } from '../../api/timer/ITimer';
import { assign } from '../../api/utils/assign';
import { CDChapterShowConfig } from '../../data/excel';
import { MyServer } from '../../data/MyServer';
import { animate, type SceneNode } from '../../engine';
import { E_SyncEvent } from '../../shared/enums';
import { tapAnywhere } from '../kit/closable';
import { fill, orHide } from '../kit/fill';
import { turn } from '../kit/motions';
import { GameIconUtils } from '../utils/GameIconUtils';

/** Nobody taps it away unseen. */
const SHOWN_MS = 1000;
const STAR_MS = 100;

/**
 * Stands over the star map, which waits for it: closing this window is what lets the map move on
 * to the new planet.
 */
export class WndChapterUnlock extends PrefabUIWnd {
  /** The names on the map beneath are not to be read together with the new one. */
  override wndAutoMaskAlpha = 0.88;

  override init(): void {
    WndMgr.fillScreen(this);
    this.loadUIPrefab('ui/chapter/wnd_chapter_unlock');
  }

  override initPrefabUI(root: SceneNode): void {
    const { chapterId } = MyServer.sdPlayer.chapter;
    // The time is taken when the content is built, not when the window is opened, so slow loading
    // does not use up the second in which taps are ignored.
    const since = ITimer.getFrameTime();
    fill(root, {
      planet_icon: GameIconUtils.getPlanetSpr(chapterId),
      planet_name: orHide(CDChapterShowConfig.getData(chapterId)?.name),
    });
    tapAnywhere(this, root, () => ITimer.getFrameTime() - since > SHOWN_MS && this.close());
    const light = this.need('light_show');
    turn(light);
    // A star lives for half a second and a new one comes every 100 ms, so about five are to be
    // seen at once.
    ITimer.loop(STAR_MS, light, () => this.sparkle(light));
  }

  private sparkle(light: SceneNode): void {
    const star = NodeUtils.instantiate(this.need('star_jllq'));
    // Up to 30% of the size to either side of the middle: for a width of 200 that is -60 to 60.
    const within = (size: number): number => MathUtils.random(-0.3 * size, 0.3 * size);
    assign(star, { active: true, x: light.x + within(light.width), y: light.y + within(light.height) });
    // The star is put beside the light, not into it, so it does not turn along with it. That is
    // also why the light's own position is added above.
    light.parent?.addChild(star, 5);
    // Grows from nothing to full size and then removes itself; without that last step the loop
    // would pile up stars.
    animate(star, [{ set: { scale: 0 } }, { to: { scale: 1 }, in: 0.5 }, () => star.destroy()]);
  }

  override destroy(): boolean {
    if (this.destroyed) return false;
    // Sent before the base class takes the window apart, while `planet_icon` can still be found
    // among the children; the window itself stands in if it cannot. The check above makes sure
    // that the map hears of it once.
    ISync.dispatch(E_SyncEvent.ChapterUnlockComplete, NodeUtils.getChildByName(this, 'planet_icon') ?? this);
    return super.destroy();
  }
}
