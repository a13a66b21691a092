// The comic that tells new players how they came to their hall. It leads on to the home screen, and is told once.
import { Loader } from '../../api/io/Loader';
import { Button } from '../../api/nodes/button/Button';
import { NodeUtils } from '../../api/nodes/utils/NodeUtils';
import { E_WndPriority } from '../../api/nodes/wnd/E_WndPriority';
import { PrefabUIWnd } from '../../api/nodes/wnd/PrefabUIWnd';
import { WndMgr } from '../../api/nodes/wnd/WndMgr';
import { ITimer } from '../../api/timer/ITimer';
import { MyServer } from '../../data/MyServer';
import { animate, random, report, type SceneNode } from '../../engine';
import { openHome } from '../../game/openFirstScreen';
import { SDK_Brisal } from '../../sdk/brisal/SDK_Brisal';
import { SDK_UMeng } from '../../sdk/SDK_UMeng';
import { E_BuryingType } from '../../shared/enums';
import { WndUtils } from '../utils/WndUtils';
import { ComicPlayer } from './ComicPlayer';

/**
 * The interval handed to the timer in rain().
 */
const METEOR_EVERY = 300;

export class WndStoryboard extends PrefabUIWnd {
  /** With the player's id behind it, it keeps "1" for those who know the story. */
  static readonly STORYBOARD_LOCAL_STORAGE = 'STORYBOARD_LOCAL_STORAGE_';

  override fullScreen = true;
  /**
   * Set once the way to the home screen has been taken; from then on wantToCloseWnd does nothing.
   */
  toOpenMansion = false;
  private readonly player = new ComicPlayer(this);

  override init(): void {
    WndUtils.existWndList.push(this);
    this.loadUIPrefab('login/wnd_storyboard', null, false);
  }

  override initPrefabUI(layout: SceneNode): void {
    SDK_Brisal.trackOnboarding('play_storyboard');
    // A tap anywhere on the layout goes to the comic player.
    Button.addDefaultListener(layout, () => this.player.tap(), 'none');
    // Skipping ends the story in the same way as watching it to the end, so it also counts as
    // told.
    this.click('btn_skip', () => {
      this.end();
      SDK_UMeng.buryingPoint(E_BuryingType.Animation_Skip, 'Animation_Skip', 'Animation_Skip', '跳过开头动画');
    });
    // The story runs on its own while the window stays responsive; a failure in any scene is
    // reported here.
    this.play().catch(report);
  }

  /** Without its pictures the story is left out this time. */
  override loadPrefabFail(): void {
    this.wantToCloseWnd();
  }

  /**
   * Several ways lead here: the end of the story, the skip button and a failed load. The flag lets
   * the first of them open the home screen, so a play() that finishes after a skip does not open
   * it again.
   */
  wantToCloseWnd(): void {
    if (this.toOpenMansion) return;
    this.toOpenMansion = true;
    openHome(this);
  }

  /**
   * The mark is written here and not in wantToCloseWnd, so a story whose prefab failed to load is
   * not counted as told.
   */
  private end(): void {
    this.need('btn_skip').active = false;
    Loader.setLocalStorage(WndStoryboard.STORYBOARD_LOCAL_STORAGE + MyServer.sdPlayer.playerId, '1');
    this.wantToCloseWnd();
  }

  /**
   * The scenes run strictly one after another, each awaited before the next. The pages are swapped
   * before the flight, because the scenes from there on lie on the second page.
   */
  private async play(): Promise<void> {
    await this.playLetter();
    this.need('page_1').active = false;
    this.need('page_2').active = true;
    await this.playFlight();
    await this.playCrash();
    await this.playMaster();
    await this.playPromise();
    this.end();
  }

  /** The first page: its panels gather until it is full. */
  private async playLetter(): Promise<void> {
    const { player } = this;
    for (const [i, panel] of this.need('page_1').children.entries()) {
      player.begin(panel);
      // A panel right of the middle slides in with direction 1, the others with -1.
      await player.slideIn(300, panel, panel.x > 0 ? 1 : -1);
      await player.type(panel.children[0]);
      // The fourth panel is held longer than the rest, 1618 against 618.
      await player.beat(i === 3 ? 1618 : 618);
    }
  }

  /** A scene of the second page covers the one before it, of which only the background stays. */
  private turnTo(scene: SceneNode): void {
    // Only the children of the other scenes are hidden. The scene nodes themselves stay active,
    // which is what leaves their backgrounds in place.
    for (const other of scene.parent?.children ?? []) if (other !== scene) for (const child of other.children) child.active = false;
    this.player.begin(scene);
  }

  private async playFlight(): Promise<void> {
    const { player } = this;
    const scene = this.need('flight');
    const [sky] = scene.children;
    this.turnTo(scene);
    // The meteors start before the scene slides in, so they are already falling as it arrives.
    rain(sky);
    await player.slideIn(300, scene, -1, 'linear');
    await player.type(this.need('storyboard_5 (6)'));
    await player.beat(0.618);
    await player.type(this.need('storyboard_5 (7)'));
    await player.beat(0.5);
    // Stops new meteors. Those still falling finish their animation and then destroy themselves.
    ITimer.clearAll(sky);
  }

  private async playCrash(): Promise<void> {
    const { player } = this;
    const [man, cloud, notes] = ['man', 'cloud', 'music_flag'].map((name) => this.need(name));
    this.turnTo(this.need('crash'));
    await player.slideIn(300, this.need('crash'));
    man.active = true;
    // The man starts at four times his size and shrinks to 1.
    await player.move(300, man, [{ set: { scale: 4 } }, { to: { scale: 1 }, in: 0.3, ease: 'expoOut' }], { scale: 1 });
    for (const node of [this.need('broken'), this.need('word_6'), cloud, notes]) node.active = true;
    animate(cloud, [{ to: { scale: 2, opacity: 0 }, in: 0.618 }]);
    // The first and last swings turn 10 degrees in 0.0625 and the three between turn 20 in 0.125,
    // so the speed stays even. Together they take 0.5.
    const wobble = [10, -10, 10, -10, 0].map((angle, i) => ({ to: { angle }, in: i % 4 ? 0.125 : 0.0625 }));
    await player.move(1118, notes, wobble, { angle: 0 });
  }

  private async playMaster(): Promise<void> {
    const { player } = this;
    const scene = this.need('master');
    this.turnTo(scene);
    await player.slideIn(800, scene, 1);
    await player.type(scene.children[0], 3);
    await player.beat(618);
  }

  private async playPromise(): Promise<void> {
    const { player } = this;
    const [scene, wind, bird] = ['promise', 'wind', 'bird'].map((name) => this.need(name));
    this.turnTo(scene);
    await player.slideIn(800, scene);
    // The resting place is read before the animation, whose first step moves the node 200 across
    // and 161.8 up and makes it transparent.
    const { x, y } = wind;
    const here = { x, y, opacity: 255 };
    wind.active = true;
    await player.move(500, wind, [{ set: { x: x + 200, y: y + 161.8, opacity: 0 } }, { to: here, in: 0.5 }], here);
    const words = this.need('word_8');
    if (words.parent) words.parent.active = true;
    await player.type(words, 5);
    bird.active = true;
    // With centred anchors the bird stops with its right edge 36 short of the scene's. A scene 720
    // wide and a bird 120 wide give 300 - 36 = 264.
    const end = (scene.width - bird.width) / 2 - 36;
    // The last picture stays until the mansion can be seen.
    await player.move(2100, bird, [{ to: { x: end }, in: 1.8 }], { x: end });
  }
}

/** Copies of the sky's pictures fall across it, the later ones of them slower and in front. */
function rain(sky: SceneNode): void {
  // A copy of the list is needed, because the meteors added below become children of the sky too
  // and would otherwise be picked as patterns.
  const meteors = [...sky.children];
  const { width, height } = sky;
  for (const meteor of meteors) meteor.active = false;
  // The timer belongs to the sky, which is how playFlight can stop it through
  // ITimer.clearAll(sky).
  ITimer.loop(METEOR_EVERY, sky, () => {
    const k = Math.floor(random() * meteors.length);
    const meteor = NodeUtils.instantiate(meteors[k]);
    meteor.active = true;
    // The start lies between -0.68 and 0.10 of the width: for a sky 1000 wide, from -680 to 100.
    // The drift to the right in the target below makes up for this lean to the left.
    meteor.x = width * (0.78 * random() - 0.68);
    meteor.y = height / 2 + meteor.height;
    sky.addChild(meteor, 2 + k);
    const to = { x: meteor.x + width / 2 + 28 * random() + 100, y: -(height + meteor.height) / 2 };
    // The first picture falls in 0.68 to 0.816, the third in 1.36 to 1.496. Each copy is destroyed
    // when it lands, so they do not pile up in the sky.
    animate(meteor, [{ to, in: 0.68 * (1 + 0.5 * k + 0.2 * random()) }, () => meteor.destroy()]);
  });
}

WndMgr.register(WndStoryboard, E_WndPriority.ImportantTip);
