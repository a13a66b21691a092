// Another player's treasure: twelve cards, and three equal ones are taken along.
import { Loader } from '../../../api/io/Loader';
import { MathUtils } from '../../../api/math/MathUtils';
import { Button } from '../../../api/nodes/button/Button';
import { NodeUtils } from '../../../api/nodes/utils/NodeUtils';
import { ITimer } from '../../../api/timer/ITimer';
import { ApiUtils } from '../../../api/utils/ApiUtils';
import { StringUtils } from '../../../api/utils/StringUtils';
import type { GameReward } from '../../../data/struct';
import type { SMGChess } from '../../../data/struct_monopoly';
import { animate, escapeText, type SceneNode } from '../../../engine';
import type { GameReply } from '../../../shared/protocols/serviceProto_gameServer';
import { fill } from '../../kit/fill';
import { nameOf, showPerson } from '../../kit/person';
import { GuideMain } from '../../new_guide/GuideMain';
import { guideNode } from '../../new_guide/guideNodes';
import { MonopolyCommonParam } from '../../utils/MonopolyCommonParam';
import { CARD_COUNT, E_Treasure, HuntDeck, TREASURES } from './hunt';
import { LandingWnd } from './LandingWnd';
import { WndMonopolyHuntResult } from './WndMonopolyHuntResult';

export type HuntData = NonNullable<GameReply<'mini_world/MWDice'>['landings'][number]['hunt']>;

const ART = 'images/uis/monopoly/hunt_treasure';
/**
 * Longest time for counting up the best amount; after it the final number is written at once.
 */
const COUNT_MS = 1680;
const TURN_MS = 618;
const RESULT_AFTER_MS = 1000;
const WAIT_SECONDS = ApiUtils.RELEASED ? 10 : 5;

/**
 * Taps and the automatic mode both end in turn, which takes the next kind from the deck. The deck
 * and not the chosen card decides what appears. Once the deck is over, end uncovers the remaining
 * cards and the result window follows.
 */
export class WndMonopolyHuntTreasure extends LandingWnd {
  override fullScreen = true;
  private data: HuntData = { player: { playerId: '' }, rewardArr: [0, 0, 0] };
  private reward: GameReward | null = null;
  private deck = new HuntDeck(E_Treasure.Junior);
  private readonly cards: SceneNode[] = [];
  /** Kinds of the turned cards. */
  private readonly faces = new Map<SceneNode, E_Treasure>();
  private isOpen = false;
  private isPickingItself = false;

  override init(data: HuntData, reward: GameReward, chess: SMGChess, onClosed: (() => unknown) | null = null): void {
    this.land(chess, onClosed);
    this.data = data;
    // The window keeps a copy of its own, which destroy gives up again.
    this.reward = reward.clone();
    // The index counts from 0 and the kinds from 1: index 0 becomes kind 1, and a missing index
    // counts as 2 and becomes kind 3.
    this.deck = new HuntDeck((data.rewardIndex ?? 2) + 1);
    this.loadUIPrefab('ui/monopoly/monopoly_hunt_treasure', () => this.build());
  }

  private build(): void {
    const { player } = this.data;
    const name = escapeText(nameOf(player));
    showPerson(this.need('owner'), player, undefined, false);
    fill(this, {
      found: `<outline width=2 color=#291405><color=#fefcf6>运气爆棚，发现了<color=#da6bfa>${name}</c>的宝藏!</color></outline>`,
    });
    const template = this.need('card');
    const pool = this.need('card_pool');
    for (let i = 0; i < CARD_COUNT; i++) {
      const card = NodeUtils.instantiate(template);
      card.active = true;
      pool.addChild(card);
      this.cards.push(card);
      Button.addDefaultListener(card, () => this.tap(card), 'none');
    }
    guideNode('monopoly_hunt_treasure_click_zone', pool);
    guideNode('monopoly_hunt_treasure_best', this.need('item_1'));
    this.showAmounts();
    this.waitForPlayer();
  }

  // ---- what can be found ----

  /** What the roll's multiple adds to the best treasure is counted up before the eyes of the player. */
  private showAmounts(): void {
    // A multiple of 0 is replaced too, since the amounts below are divided by it.
    const multiple = this.chess?.multiple || 1;
    const [best] = this.data.rewardArr;
    const write = (amount: number): void => fill(this.need('item_1'), { num: StringUtils.getBigNumberShow(Math.floor(amount)) });
    for (const kind of [E_Treasure.Senior, E_Treasure.Junior]) fill(this.need(`item_${kind}`), { num: false, coin: false });
    // Starts with the amount before the multiple: a best treasure of 3000 at multiple 3 is first
    // shown as 1000.
    write(best / multiple);
    this.showMultiple();
    const tag = this.need('tag_multi');
    // With nothing to count up the tag goes at once, and the cards can be tapped straight away.
    if (multiple <= 1) {
      tag.destroy();
      this.isOpen = true;
      return;
    }
    // The place of item_1 is worked out in relation to the tag's parent, so that the tag can fly
    // there.
    const { x, y } = NodeUtils.coverNodePos(this.need('item_1'), tag.parent ?? this);
    // The cards open when the tag has arrived; the player need not wait for the counting to
    // finish.
    const countUp = (): void => {
      tag.destroy();
      this.isOpen = true;
      const start = ITimer.getFrameTime();
      let shown = best / multiple;
      const grow = (): void => {
        // Each step adds a hundredth of the best amount: from 1000 to 3000 that is 30 a step, so
        // 67 steps. The minimum keeps the sum from overshooting, and the time limit ends the
        // counting when steps come slowly.
        shown = ITimer.getFrameTime() - start >= COUNT_MS ? best : Math.min(shown + best / 100, best);
        write(shown);
        if (shown >= best) ITimer.clear(this, grow);
      };
      ITimer.loop(10, this, grow);
    };
    animate(tag, [
      { set: { opacity: 0 } },
      { to: { opacity: 255, scale: 1.5 }, in: 0.5 },
      1,
      { to: { opacity: 0, scale: 1, x, y }, in: 0.5 },
      countUp,
    ]);
  }

  // ---- turning cards ----

  private waitForPlayer(): void {
    const hint = this.need('auto_hint');
    hint.active = MonopolyCommonParam.inAutoMode;
    // Outside the automatic mode no countdown starts, and stopWaiting keeps doing nothing.
    if (!hint.active) return;
    let left = WAIT_SECONDS;
    const write = (): void => fill(hint, { text: `${left}秒后自动翻开图案` });
    const count = (): void => {
      const isOn = MonopolyCommonParam.inAutoMode;
      // The mode is read again at each tick, so switching it off ends the wait without a card
      // being turned. Starting from 5, five ticks show 4 down to 0, and the sixth turns the first
      // card.
      if (isOn && --left >= 0) {
        write();
        return;
      }
      this.stopWaiting();
      if (isOn) this.pick();
    };
    // Replaced here because the function needs this hint and this count; it has to be set before
    // the loop can call it.
    this.stopWaiting = () => {
      hint.active = false;
      ITimer.clear(hint, count);
    };
    write();
    ITimer.loop(1000, hint, count);
  }

  /**
   * Does nothing until a countdown runs, so tap can call it in either mode.
   */
  private stopWaiting = (): void => {};

  private tap(card: SceneNode): void {
    // turn draws without checking anything, so the conditions stand here. A second tap on a turned
    // card would take another kind out of the deck.
    if (!this.isOpen || this.isPickingItself || this.faces.has(card) || this.deck.isOver) return;
    this.turn(card);
    // One tap of the player ends the countdown for good, and he turns the remaining cards himself.
    this.stopWaiting();
    if (GuideMain.isInGuideOrWaitToGuide()) this.reportCard();
  }

  private readonly reportCard = guideNode('monopoly_hunt_treasure_click_card', this);

  private pick(): void {
    // This is not set back: once the automatic mode has turned a card, taps are ignored and it
    // plays on to the end.
    this.isPickingItself = true;
    const hidden = this.cards.filter((card) => !this.faces.has(card));
    this.turn(MathUtils.pick(hidden));
    // The next card follows after a pause, until the deck is over.
    if (!this.deck.isOver) ITimer.once(TURN_MS, this, this.pick);
  }

  private turn(card: SceneNode): void {
    const kind = this.deck.draw();
    // The card must be noted before end runs, which tells turned cards from hidden ones by this
    // map. Otherwise the last card would be uncovered a second time.
    this.faces.set(card, kind);
    reveal(card, kind);
    // The count is read after the draw, so the box belongs to the card just turned.
    fill(this.need(`item_${kind}/box_${this.deck.count(kind)}`), { shadow: true, mask: false });
    if (this.deck.isOver) this.end();
  }

  private end(): void {
    // The kinds left in the deck go to the cards that were not turned. Those get another back, and
    // the turned cards of the winning kind shine.
    const rest = this.deck.rest();
    for (const card of this.cards) {
      if (!this.faces.has(card)) {
        Loader.loadDynamicSprite(card, `${ART}/back_0`);
        reveal(card, rest.pop() ?? E_Treasure.Junior);
      } else if (this.faces.get(card) === this.deck.winner) shine(card);
    }
    for (const kind of TREASURES) {
      const row = this.need(`item_${kind}`);
      // Kinds start at 1 and the array at 0, so kind 1 reads rewardArr[0]. This also brings back
      // the amounts that showAmounts had hidden.
      fill(row, { num: [true, StringUtils.getBigNumberShow(this.data.rewardArr[kind - 1])], coin: true });
    }
    ITimer.once(RESULT_AFTER_MS, this, () => this.reward && WndMonopolyHuntResult.open(this.data, this.reward));
  }

  override destroy(): boolean {
    // The copy of the reward is destroyed only when the base class reports true. The result window
    // has read it in its init by the time it closes this one.
    const done = super.destroy();
    if (done) this.reward?.destroy();
    return done;
  }
}

function reveal(card: SceneNode, kind: E_Treasure): void {
  // The halves part once the picture has loaded, so the card does not open on an empty icon. By
  // then the card may be gone, hence the check.
  Loader.loadDynamicSprite(NodeUtils.need(card, 'icon'), `${ART}/treasure_${kind}`, () => {
    if (!card.isValid) return;
    // Each half moves by its own height: at a height of 80 the upper one goes up by 80 and the
    // lower one down by 80.
    for (const [name, side] of Object.entries({ back_up: 1, back_down: -1 })) {
      const half = NodeUtils.need(card, name);
      animate(half, [{ by: { y: side * half.height }, in: 0.2 }]);
    }
  });
}

function shine(card: SceneNode): void {
  const light = NodeUtils.need(card, 'light_out');
  light.active = true;
  // The endless turning runs apart from the fading in, which happens once.
  animate(light, [{ by: { angle: 360 }, in: 5 }], { times: Infinity });
  animate(light, [{ set: { opacity: 0 } }, { to: { scale: 1.5, opacity: 255 }, in: 0.5 }]);
  animate(NodeUtils.need(card, 'icon'), [{ to: { scale: 1.2 }, in: 0.5 }]);
}
