// The joystick: a drag anywhere on the screen steers the player. The stick is drawn at its place near the lower edge.
import { MathUtils } from '../../../api/math/MathUtils';
import { MyImage } from '../../../api/nodes/MyImage';
import { MyNode } from '../../../api/nodes/MyNode';
import { WndMgr } from '../../../api/nodes/wnd/WndMgr';
import { ITimer } from '../../../api/timer/ITimer';
import { assign } from '../../../api/utils/assign';
import { type NodeTouch, SceneNode, Vector2 } from '../../../engine';
import { GuideLight } from '../../new_guide/GuideLight';
import { guideNode } from '../../new_guide/guideNodes';
import type { BattleLogicLayer } from './BattleLogicLayer';
import { addGuideAni } from './stickHand';

/**
 * Turns the drag of one finger into a direction for the scene. The touch handlers only note what
 * happened, in `state`, `start`, `current` and `hasMoved`; `frameUpdate` reads these once a frame,
 * so several moves within a frame steer once, with the latest place. While idle it tells the scene
 * each frame to stand still and hides the stick.
 */
const GUIDE_NAME = 'game_battle_ctrl_player_move';
/** The finger is never farther than this from where its drag counts from, nor the knob from its middle. */
const REACH = 65;
const DEAD_ZONE = 16;
const FROM_EDGE = 100;

enum Stick {
  Idle,
  Pressed,
  Dragged,
}

export class BattleTouchLayer extends MyNode {
  private readonly background = new MyImage('images/battle/joystick/joystick_bg');
  private readonly knob = new MyImage('images/battle/joystick/joystick_bar');
  private readonly start = new Vector2();
  private readonly current = new Vector2();
  private state = Stick.Idle;
  private touchId = -1;
  private hasMoved = false;
  private guideHand: SceneNode | null = null;
  private readonly tellGuide: () => void;

  constructor(private readonly scene: BattleLogicLayer) {
    super();
    WndMgr.fillScreen(this);
    // Taps also reach the heroes beneath.
    this.passTouches = true;
    this.addChild(this.background, 1);
    this.addChild(this.knob, 2);
    const place = new SceneNode('stick_place');
    this.addChild(place, 3);
    // The callback lays the marker over the stick and adds the hand at most once, however often it
    // runs.
    this.tellGuide = guideNode(GUIDE_NAME, place, () => {
      assign(place, { y: this.background.y, width: this.background.width, height: this.background.height });
      this.guideHand ??= addGuideAni(place);
    });
    this.on('touch-start', (touch) => this.press(touch));
    this.on('touch-move', (touch) => this.drag(touch));
    this.on('touch-end', () => this.release());
    this.on('touch-cancel', () => this.release());
    ITimer.frameLoop(1, this, this.frameUpdate);
    // Run at once, so that the stick is placed and hidden before the first tick.
    this.frameUpdate();
  }

  private press(touch: NodeTouch): void {
    // While one finger holds the stick, further ones are ignored.
    if (this.touchId >= 0) return;
    this.touchId = touch.id;
    this.toLocal(touch, this.start);
    this.state = Stick.Pressed;
  }

  private drag(touch: NodeTouch): void {
    if (touch.id !== this.touchId || this.state === Stick.Idle) return;
    const { x, y } = this.toLocal(touch, this.current);
    // Each axis is measured by itself: 15 across and 15 up is still a tap, 16 across alone is a
    // drag. Once dragging, smaller moves count too, so the player can turn finely.
    const isFar = Math.abs(x - this.start.x) >= DEAD_ZONE || Math.abs(y - this.start.y) >= DEAD_ZONE;
    if (this.state === Stick.Pressed && !isFar) return;
    this.state = Stick.Dragged;
    this.hasMoved = true;
  }

  /** Whichever finger it was. */
  private release(): void {
    this.state = Stick.Idle;
    this.touchId = -1;
    // A move not yet steered is dropped, or the next frame would set the player going again after
    // the release.
    this.hasMoved = false;
  }

  private frameUpdate(): void {
    const { background, knob, scene, state } = this;
    // With a screen height of 1280 and a picture of 200 this gives 100 - 540 = -440; a picture
    // anchored in its middle then ends 100 above the lower edge at -640.
    background.y = FROM_EDGE + (background.height - WndMgr.sh) / 2;
    if (state === Stick.Idle) {
      background.visible = knob.visible = false;
      scene.onPlayerCtrlMove(0, false);
    }
    // A finger that rests sends nothing new; the scene is told again only on the next move or the
    // release.
    if (!this.hasMoved) return;
    this.hasMoved = false;
    this.steer();
    background.visible = knob.visible = true;
    // While the guide waits for this very step, the first steering reports it and takes the hand
    // away.
    if (GuideLight.listenEventName !== GUIDE_NAME) return;
    this.tellGuide();
    this.guideHand?.destroy();
  }

  private steer(): void {
    const { start, current, knob, background } = this;
    const dx = current.x - start.x;
    const dy = current.y - start.y;
    const length = Math.sqrt(dx * dx + dy * dy);
    // Back on the start there is no direction, and the division below would fail.
    if (length === 0) return;
    this.scene.onPlayerCtrlMove(MathUtils.atan2Angle(dy, dx), true);
    // A drag of 130 to the right gives a share of 0.5: the knob stands 65 from the middle, and the
    // start moves up to 65 behind the finger. Up to 65 the share is 1 and the start stays.
    const share = Math.min(REACH, length) / length;
    knob.pos(background.x + dx * share, background.y + dy * share);
    // The start trails behind: a short way back is enough to turn round.
    if (length > REACH) start.set(current.x - dx * share, current.y - dy * share);
  }
}
