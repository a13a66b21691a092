// What the screens after a won and a lost battle have in common. The battle stands still behind them.
import { AudioMgr } from '../../../api/audio/AudioMgr';
import { ScrollViewUtils } from '../../../api/nodes/list/ScrollViewUtils';
import { MyImage } from '../../../api/nodes/MyImage';
import { PrefabUIWnd } from '../../../api/nodes/wnd/PrefabUIWnd';
import { WndMgr } from '../../../api/nodes/wnd/WndMgr';
import { assign } from '../../../api/utils/assign';
import type { SBDWorld } from '../../../data/struct_battle';
import { animate, type SceneNode } from '../../../engine';
import { E_BattleType } from '../../../shared/enums';
import { WndTrans } from '../../com/WndTrans';
import { tapAnywhere } from '../../kit/closable';
import { showFigure } from '../../kit/figure';
import { GameIconUtils } from '../../utils/GameIconUtils';
import { HeldWorld } from './HeldWorld';
import { fighterScores } from './scores';

/** Between two rewards that pop in. */
const REWARD_GAP_S = 0.12;
const LIGHT = 'images/common/effect/rays';

export abstract class ResultWindow extends PrefabUIWnd {
  /** The page has a ground of its own, and the last blow is seen in full light. */
  override wndAutoMask = false;
  protected held!: HeldWorld;
  /** The battle's own screen goes on from here. */
  protected isOwnMode = false;
  private closed: (() => unknown) | null = null;
  private popped = 0;

  protected hold(world: SBDWorld, key: string, isOwnMode: boolean, closed: (() => unknown) | null): void {
    this.held = new HeldWorld(world, key);
    this.isOwnMode = isOwnMode;
    this.closed = closed;
    // The battle is seen behind it: it is no full screen, and as large as one.
    WndMgr.fillScreen(this);
    AudioMgr.stopAllEffects();
  }

  protected get playType(): E_BattleType | undefined {
    return this.held.world.bossBattle?.param.playType;
  }

  /** On the ground, and between what the lists show. */
  protected leaveByTap(rewards: string): void {
    const leave = (): void => this.leave();
    tapAnywhere(this, this.need('main_bg'), leave);
    for (const list of [rewards, 'scroll_view_hero']) ScrollViewUtils.touchOutsideCloseWnd(this.need(list), this, leave);
  }

  /** Leaves the screen and goes on from there. */
  protected leave(then?: () => unknown): void {
    const end = (): void => {
      this.close();
      then?.();
    };
    if (this.isOwnMode) end();
    else if (this.playType !== E_BattleType.Tower) this.leaveFor(end);
    else {
      WndTrans.open((lift) => {
        end();
        lift();
      }, '宇宙试炼场');
    }
  }

  /** To the screen from which the battle began, or home. */
  protected abstract leaveFor(end: () => void): void;

  /** The hero who has done most shows how it went. */
  protected showActor(action: 'Cheer' | 'Rest'): void {
    const id = fighterScores(this.held.world).find((score) => score.id)?.id;
    // All figures laugh: without colours it is no triumph.
    assign(this.need('actor'), { gray: action === 'Rest' });
    showFigure(this.need('actor'), id ? GameIconUtils.getHeroSkeletonUrl(id) : GameIconUtils.getPlayerSkeletonUrl(), { action });
  }

  /** One reward after the other, each in a flash of light. Cells have their full size. */
  protected readonly popIn = (cell: SceneNode, index: number): void => {
    if (index < this.popped) return;
    this.popped = index + 1;
    const light = assign(new MyImage(LIGHT), { scale: 0.26 });
    cell.addChild(light, -1);
    const wait = 0.3 + REWARD_GAP_S * index;
    animate(cell, [{ set: { scale: 0 } }, wait, { to: { scale: 1 }, in: 0.3, ease: 'quadOut' }]);
    animate(light, [wait + 0.2, { to: { opacity: 0, angle: 90 }, in: 0.7 }, () => light.destroy()]);
  };

  override destroy(): boolean {
    if (this.destroyed) return false;
    const { closed } = this;
    this.closed = null;
    this.held.release();
    closed?.();
    return super.destroy();
  }
}
