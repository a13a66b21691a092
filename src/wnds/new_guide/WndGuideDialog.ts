// The panel in which people talk to the player.
import { IAsync } from '../../api/event/IAsync';
import { Loader } from '../../api/io/Loader';
import { Button } from '../../api/nodes/button/Button';
import { NodeUtils } from '../../api/nodes/utils/NodeUtils';
import { E_WndPriority } from '../../api/nodes/wnd/E_WndPriority';
import { PrefabUIWnd } from '../../api/nodes/wnd/PrefabUIWnd';
import { WndMgr } from '../../api/nodes/wnd/WndMgr';
import { ITimer } from '../../api/timer/ITimer';
import { MyServer } from '../../data/MyServer';
import { Align, animate, RichText, type SceneNode, TextLabel } from '../../engine';
import { GameIconUtils } from '../utils/GameIconUtils';
import { GuideMain } from './GuideMain';
import { Voice } from './Voice';
import { WndGuideLight } from './WndGuideLight';

/** A line was tapped while no lesson runs. */
export const Event_Guide_Dialog_Complete = 'Event_Guide_Dialog_Complete';
/**
 * Listeners of this event get no arguments.
 */
declare module '../../api/event/events' {
  interface GameEvents {
    [Event_Guide_Dialog_Complete]: [];
  }
}

/** The first line of a panel can't be tapped away by a touch that was meant for the screen before. */
const READ_MS = 618;

/**
 * The line itself lives in `GuideMain.guideState.dialog`; the panel only draws it. Whoever changes
 * that record calls `updateWold()` to show it, and a tap hands control back to `GuideMain` or to
 * the event's listeners.
 */
export class WndGuideDialog extends PrefabUIWnd {
  private readonly voice = new Voice();
  private isFirstWord = true;
  /**
   * One tap counts for each line; `updateWold()` opens the next one to taps.
   */
  private haveCallNextStep = false;
  private lastUpdateWordTime = 0;

  override init(): void {
    WndMgr.fillScreen(this);
    this.loadUIPrefab('new_guide/guide_dialog', null, false);
  }

  override initPrefabUI(root: SceneNode): void {
    Button.addDefaultListener(root, () => this.onTap(), 'none');
    const marker = this.need('btn_next');
    const [up, down] = [
      { y: marker.y + 16.8, scaleX: 1.3, scaleY: 0.618 },
      { y: marker.y, scaleX: 1, scaleY: 1 },
    ];
    animate(marker, [{ set: up }, { to: down, in: 0.7 }, { to: up, in: 0.7 }], { times: Infinity });
    this.updateWold();
    // `updateWold()` has just cleared this, so it is set again afterwards; otherwise the first
    // line would lose its delay.
    this.isFirstWord = true;
    ITimer.frameLoop(1, root, () => this.dim());
  }

  /** The light darkens the screen by itself. */
  private dim(): void {
    const isAlone = !WndMgr.isWindowsInStack(WndGuideLight);
    // Runs every frame, but the mask is worked out anew only when the light window comes or goes.
    if (this.wndAutoMask === isAlone) return;
    this.wndAutoMask = isAlone;
    WndMgr.updateMask();
  }

  /** Shows the present line. */
  updateWold(): void {
    const { dialog } = GuideMain.guideState;
    // A call before the prefab is there changes nothing; `initPrefabUI()` shows the line then.
    if (!dialog || !this.prefabUINode) return;
    this.haveCallNextStep = this.isFirstWord = false;
    this.lastUpdateWordTime = ITimer.getFrameTime();
    if (dialog.config) this.voice.say(`effect/new_guide/dialog/${dialog.config.id}`);
    this.need('speak_word', RichText).text = dialog.speakContent;

    const isPlayer = !dialog.config?.headType;
    const nickname = MyServer.sdPlayer.playerInfo.nickname || '馆长';
    // A given name wins. A picture without a name leaves it empty, which hides the plate; with
    // neither, the player speaks.
    const name = dialog.speakerName || (dialog.head ? '' : nickname);
    this.showPicture(dialog.head || GameIconUtils.getPlayerFullPicture(), isPlayer);
    this.showName(
      name.replace('馆长', () => nickname),
      isPlayer,
    );
  }

  /** The player stands on the left, everybody else on the right, looking at him. */
  private showPicture(path: string, isPlayer: boolean): void {
    const icon = this.need('speaker_icon');
    const side = isPlayer ? -1 : 1;
    icon.x = (side * this.need('dialog_bg').width) / 2;
    icon.anchorX = 0;
    Loader.loadDynamicSprite(icon, path, () => {
      const { PLAYER_PICTURE_DESIGN_WIDTH: width, PLAYER_PICTURE_DESIGN_HEIGHT: height } = GameIconUtils;
      // The larger ratio wins, so the picture fills the design size both ways: ratios 0.5 and 1
      // give 1. A size of 0 counts as the design size.
      icon.scale = Math.max(width / (icon.width || width), height / (icon.height || height));
      icon.scaleX *= -side;
    });
  }

  private showName(name: string, isPlayer: boolean): void {
    const plate = this.need('bg_name');
    plate.active = name !== '';
    this.need('speaker_name', TextLabel).text = name;
    // The new text changes the plate's width, which is read below.
    NodeUtils.updateLayout(plate);
    const margin = plate.get(Align)?.left ?? 0;
    // With a panel 600 wide, a margin of 20 and a plate of 100 this is 230: the player's plate
    // stands at -230, others at 230.
    const edge = this.need('dialog_bg').width / 2 - margin - plate.width / 2;
    plate.x = isPlayer ? -edge : edge;
  }

  private onTap(): void {
    const isTooEarly = this.isFirstWord && ITimer.getFrameTime() - this.lastUpdateWordTime <= READ_MS;
    if (isTooEarly || this.haveCallNextStep) return;
    // Set before the checks below, so a line with `notSetNextStep` uses up its tap too and stays
    // until other code moves on.
    this.haveCallNextStep = true;
    const { dialog, inGuide } = GuideMain.guideState;
    if (dialog?.notSetNextStep) return;
    if (inGuide) GuideMain.nextStep();
    else IAsync.dispatch(Event_Guide_Dialog_Complete);
  }

  override destroy(): boolean {
    this.voice.stop();
    return super.destroy();
  }
}

WndMgr.register(WndGuideDialog, E_WndPriority.PlayerGuide);
