// The sky behind the login screens, from the start of the program until the game is entered.
import { AudioMgr } from '../../api/audio/AudioMgr';
import { PrefabUIWnd } from '../../api/nodes/wnd/PrefabUIWnd';
import { SuspendTip } from '../../api/nodes/wnd/SuspendTip';
import { WndMgr } from '../../api/nodes/wnd/WndMgr';
import { ITimer } from '../../api/timer/ITimer';
import { animate, platform, random, type SceneNode, TextLabel } from '../../engine';
import { WeChatUtils } from '../../sdk/wechat/WeChatUtils';
import { WndConfirmDialog } from '../com/WndConfirmDialog';
import { askForService } from '../utils/customerService';
import { GameParamUtils } from '../utils/GameParamUtils';
import { showNotice } from './notices';
import { WndAgeTip } from './WndAgeTip';

/**
 * Fills a full-screen window with scenery that moves without end and puts a few buttons over it.
 * The layout is asked for first; initPrefabUI then looks up its nodes by name, so nothing moves
 * before it has come. Each motion is started once and from then on runs by itself, through animate
 * or through an ITimer loop that is given the moving node. The window keeps no state of its own
 * between frames.
 */
const STRIP_MS = 1000 / 12;
/**
 * Taken off x at each call of the frame loop, so the speed follows the frame rate.
 */
const LINE_SPEED = 30;

export class WndLoginBg extends PrefabUIWnd {
  /** Of the content that this client was made with. */
  static readonly HotUpdateVersion = GameParamUtils.HotUpdateVersion;

  override fullScreen = true;

  override init(): void {
    AudioMgr.setMusicVolume(0.8);
    this.loadUIPrefab('login/login_bg', null, false);
  }

  override initPrefabUI(): void {
    this.need('version', TextLabel).text = `版本：${WndLoginBg.HotUpdateVersion}`;
    for (const name of ['lizard_bg', 'lightning_bg', 'sound_barrier_bg']) playStrip(this.need(name));
    animate(this.need('planet'), [{ set: { angle: 0 } }, { to: { angle: 360 }, in: 7 }], { times: Infinity });
    this.flyAircraft();
    this.walkLizard();
    // The two steps add up to zero. Otherwise the character would drift a little further with each
    // round.
    animate(
      this.need('character'),
      [
        { by: { y: 12 }, in: 0.34 },
        { by: { y: -12 }, in: 0.34 },
      ],
      { times: Infinity },
    );
    this.moveSpeedLines();
    this.initButtons();
  }

  /**
   * A round takes at least 5, and the aircraft stays away for at least 2 of it. With a screen
   * width of 750 the flight takes 1.2 and the wait is 5 - 1.2 = 3.8; with 3000 the flight takes
   * 4.8 and the wait is 6.8 - 4.8 = 2.
   */
  private flyAircraft(): void {
    const [start, ctrl, end] = ['start', 'ctrl', 'end'].map((name) => this.need(`aircraft_bg/${name}`));
    const flight = (1.2 * WndMgr.sw) / 750;
    const steps = [
      Math.max(5, flight + 2) - flight,
      { set: { x: start.x, y: start.y, opacity: 255 } },
      { curve: [ctrl, ctrl, end] as const, in: flight },
      { set: { opacity: 0 } },
    ];
    animate(this.need('aircraft_bg/aircraft'), steps, { times: Infinity });
  }

  private walkLizard(): void {
    const lizard = this.need('lizard_bg');
    // Taken as plain numbers, since the animation moves the lizard itself and must still find the
    // way back.
    const home = { x: lizard.x, y: lizard.y };
    const target = this.need('lizard_target_pos');
    // Half way between the two in x: home at 100 and target at 300 give 200. Both legs bend over
    // this same point.
    const over = { x: target.x + (home.x - target.x) / 2, y: target.y + 20 };
    const steps = [{ set: home }, 0.3, { curve: [over, over, target] as const, in: 1.5 }, { curve: [over, over, home] as const, in: 1.5 }];
    animate(lizard, steps, { times: Infinity });
  }

  private moveSpeedLines(): void {
    const lines = this.need('speed_line_bg');
    // Read once, so that the random shifts below start from the same height and do not add up.
    const { y } = lines;
    ITimer.frameLoop(1, lines, () => {
      lines.x -= LINE_SPEED;
      // Goes on until the strip is its own width past the left edge. With a screen of 750 and a
      // strip of 400 that is below -775; then it starts again at 375.
      if (lines.x >= -WndMgr.sw / 2 - lines.width) return;
      lines.x = WndMgr.sw / 2;
      lines.y = y + 16 * (random() - 0.5);
    });
  }

  private initButtons(): void {
    this.click('shiling', () => WndAgeTip.open());
    this.click('btn_notice', () => showNotice());
    // The tip appears only when askForService answers -1. The button itself is hidden where
    // isHideService is set.
    this.click('btn_message', () => askForService() === -1 && SuspendTip.add('请先登陆！')).active = !GameParamUtils.isHideService;
    this.click('btn_clear', clearMiniGame).active = !!platform.miniGame;
  }
}

/** Shows one child after the other. */
function playStrip(node: SceneNode): void {
  let shown = 0;
  const next = (): void => {
    // Wraps round: four children show as 1, 2, 3, 0, and a single child simply stays.
    shown = (shown + 1) % node.children.length;
    node.children.forEach((child, i) => {
      child.active = i === shown;
    });
  };
  // Runs once at once, so that not all children are seen together until the first tick.
  next();
  ITimer.loop(STRIP_MS, node, next);
}

function clearMiniGame(): void {
  WndConfirmDialog.open('清缓存', '本机保存的内容将全部清空，包括场馆中未收取的金币、未完成的战斗和聊天记录。确定要清空吗？', (yes) => {
    // Nothing is touched unless the player agrees.
    if (!yes) return;
    WeChatUtils.clearStorage();
    SuspendTip.add('缓存清理成功');
    WeChatUtils.triggerGC();
  });
}
