// The book store: each book finds its place when the pointer stops in the zone.

import { AudioMgr } from '../../../../api/audio/AudioMgr';
import { IAsync } from '../../../../api/event/IAsync';
import { MathUtils } from '../../../../api/math/MathUtils';
import { NodeUtils } from '../../../../api/nodes/utils/NodeUtils';
import { PrefabUIWnd } from '../../../../api/nodes/wnd/PrefabUIWnd';
import { ITimer } from '../../../../api/timer/ITimer';
import type { SceneNode } from '../../../../engine';
import { E_SmallGameType } from '../../../../shared/enums';
import { fill } from '../../../kit/fill';
import { Pointer } from '../Pointer';
import { EVENT_SmallGame_Timeout, SmallGameUI } from '../SmallGameUI';

/**
 * Runs one timed round in which the player stops a swinging pointer again and again. A stop inside
 * the zone adds a point and puts a copy of a book on the shelf; a miss only shows its verdict and
 * plays a sound. After either, the pointer starts anew when PAUSE_MS has passed, until the timeout
 * event ends this loop. isSwinging is the gate between these steps: a stop counts only while it is
 * true.
 */
const PLAY_MS = 60_000;
const PAUSE_MS = 500;

export class WndLibrary extends PrefabUIWnd {
  override fullScreen = true;
  private gameUI!: SmallGameUI;
  private pointer!: Pointer;
  private isSwinging = false;

  override init(): void {
    this.loadUIPrefab('ui/small_game/library/library');
  }

  override initPrefabUI(node: SceneNode): void {
    this.gameUI = new SmallGameUI(node, this, [8, 16, 24]);
    this.gameUI.gameType = E_SmallGameType.Library;
    this.pointer = new Pointer(this.need('arrow'), this.need('zone'));
    this.click('btn_stop', () => this.stop());
    this.next();
    this.gameUI.setTimeout(PLAY_MS);
    // The pending restart must go first: a stop at 59.8 s has its next swing due at 60.3 s, which
    // would set the pointer going after the round is over.
    IAsync.on(EVENT_SmallGame_Timeout, this, () => {
      ITimer.clear(this, this.next);
      this.pointer.stop();
      this.isSwinging = false;
    });
  }

  /**
   * Kept as a field, so that ITimer.clear gets the very function that ITimer.once was given.
   */
  private readonly next = (): void => {
    fill(this, { verdict: '' });
    this.pointer.start();
    this.isSwinging = true;
  };

  private stop(): void {
    // Taps during the pause end here; otherwise a pointer resting in the zone would score with
    // each of them.
    if (!this.isSwinging) return;
    this.isSwinging = false;
    this.pointer.stop();
    const isHit = this.pointer.isInZone;
    fill(this, { verdict: isHit ? '摆放正确！' : '放错了…' });
    AudioMgr.playEffect(`small_game/barbecue/${isHit ? 'chenggong' : 'shibai'}`);
    if (isHit) this.shelve();
    ITimer.once(PAUSE_MS, this, this.next);
  }

  shelve(): void {
    this.gameUI.addScore(1);
    const book = NodeUtils.instantiate(this.need(`book_${MathUtils.random(1, 4)}`));
    book.active = true;
    this.need('shelf').addChild(book);
    fill(this.need('shelf_box'), { title: `已整理 ${this.gameUI.gameScore} 本` });
  }
}
