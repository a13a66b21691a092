// The jail: the player throws dice until both are equal, or until the bail is taken from him.
import { IAsync } from '../../../api/event/IAsync';
import { Loader } from '../../../api/io/Loader';
import { Button } from '../../../api/nodes/button/Button';
import { NodeUtils } from '../../../api/nodes/utils/NodeUtils';
import { ITimer } from '../../../api/timer/ITimer';
import { StringUtils } from '../../../api/utils/StringUtils';
import { MyServer } from '../../../data/MyServer';
import type { SMGChess, SMGChessboard } from '../../../data/struct_monopoly';
import { animate, Prefab, type SceneNode } from '../../../engine';
import { E_AsyncEvent, E_ResId } from '../../../shared/enums';
import { JAIL, SDMiniWorld } from '../../../shared/server_data/SDMiniWorld';
import { fill } from '../../kit/fill';
import { ask } from '../../kit/requests';
import { MonopolyBlock } from '../MonopolyBlock';
import { MonopolyEffectUtils } from '../MonopolyEffectUtils';
import { MonopolySoundUtils } from '../MonopolySoundUtils';
import { catchUp } from '../openBoard';
import { playDiceAni } from './dice';
import { setAutoMode, setWeakGuideDice } from './diceLayer';

/** How the player got out; the pictures have these numbers. */
enum Way {
  Bail = 2,
  Luck = 3,
}

const NOTICE_MS = 1000;
const RESULT_MS = 1500;
const LEAVE_MS = 500;
const DICE_STAY_MS = 500;
/** After a throw that was refused. */
const PAUSE_MS = 360;

/**
 * Joins the jail's parts through flags on the piece: `showJail` brings the cards, `canJailDice`
 * lets the automatic mode throw, and `release` clears them and sends the piece on.
 */
export function initJail(root: SceneNode, board: SMGChessboard): void {
  const place = NodeUtils.need(root, 'jail_show');
  const button = NodeUtils.need(root, 'btn_jail_dice');
  const normalDice = NodeUtils.need(root, 'dice_layer');
  let cards: JailCards | null = null;
  let isThrowing = false;

  // Just one of the two dice buttons is there at a time. `throwDice` checks that its button is
  // active, so hiding it also stops further throws.
  const showDice = (isJailed: boolean): void => {
    button.active = isJailed;
    normalDice.active = !isJailed;
  };
  showDice(false);

  ITimer.frameLoop(1, place, () => {
    const chess = board.curChess;
    if (!chess) return;
    // `cards` stays set until the piece is released, so one stay in jail gets one set of cards
    // although this runs every frame.
    if (chess.showJail && !cards) {
      cards = new JailCards(place);
      showDice(true);
    }
    // True between the notice and the result. While it is, the automatic mode sends
    // MonopolyAutoJailDice each frame.
    chess.canJailDice = !!cards?.isInviting;
  });

  const release = (chess: SMGChess, way: Way, fine: number): void => {
    showDice(false);
    chess.outJail = true;
    const cell = chess.standBlock;
    // The loss is shown over the cell, so it is left out when the cell has no node on the board.
    if (fine > 0 && cell?.showNode?.parent) {
      MonopolyEffectUtils.resChange(chess, cell, cell.showNode.parent, E_ResId.Coin, fine, false);
      MonopolySoundUtils.playSound('mini_lossresource');
    }
    cards?.showResult(way, fine);
    const { uniqId } = chess;
    ITimer.once(RESULT_MS, place, () => cards?.leave());
    // The result stays for 1500 ms and slides away for 500, so the piece goes on after 2000 ms.
    // `showJail` is cleared in the same call that drops the cards; otherwise the next frame would
    // build new ones.
    ITimer.once(RESULT_MS + LEAVE_MS, place, () => {
      cards = null;
      if (!chess.isSame(uniqId)) return;
      chess.inJail = chess.showJail = chess.canJailDice = false;
      MonopolyBlock.goOn(chess);
    });
  };

  const throwDice = async (): Promise<void> => {
    const chess = board.curChess;
    // Swallows the events that the automatic mode repeats each frame while a throw is under way.
    if (isThrowing || !chess || !button.activeInHierarchy) return;
    isThrowing = true;
    const { uniqId } = chess;
    MonopolySoundUtils.playSound('mini_rolling');
    const reply = await ask('mini_world/MWDiceInImprison', {});
    if (!chess.isSame(uniqId)) return;
    if (!reply) {
      // Without this the automatic mode would repeat a refused request as soon as the pause is
      // over.
      setAutoMode(root, false);
      catchUp(board);
      ITimer.once(PAUSE_MS, root, () => {
        isThrowing = false;
      });
      return;
    }
    const { diceNumArr, fine = 0 } = reply;
    playDiceAni(root, diceNumArr, true, (clear) => {
      // A fine decides first, whatever the dice show. Without one, 4 and 4 set the player free,
      // while 2 and 5 just update the number of throws left.
      if (fine > 0) release(chess, Way.Bail, fine);
      else if (diceNumArr[0] === diceNumArr.at(-1)) release(chess, Way.Luck, 0);
      else cards?.showLeft();
      // The next throw has to wait until these dice are gone.
      ITimer.once(DICE_STAY_MS, root, () => {
        clear();
        isThrowing = false;
      });
    });
  };
  Button.addDefaultListener(button, throwDice);
  IAsync.on(E_AsyncEvent.MonopolyAutoJailDice, button, () => void throwDice());
  setWeakGuideDice(button);
}

/** What hangs before the jail: a notice, the invitation to throw, the result. The jail works without them. */
class JailCards {
  private pop: SceneNode | null = null;
  private card: SceneNode | null = null;
  private isReady = false;
  /**
   * Kept as a function so that it can be run again once the prefab is there.
   */
  private result: (() => void) | null = null;

  constructor(private readonly place: SceneNode) {
    const invite = (): void => {
      this.isReady = true;
      // The button works from the start, so a quick throw may have brought the result before the
      // notice is over; then no invitation follows.
      if (!this.result) this.invite();
    };
    ITimer.once(NOTICE_MS, place, invite, null, undefined, false);
    Loader.loadRes('prefabs/ui/monopoly/small_item/jail_pop', 'prefab', (_error, prefab) => {
      if (!(prefab instanceof Prefab) || !place.isValid) return;
      this.pop = NodeUtils.instantiate(prefab);
      place.addChild(this.pop);
      for (const name of ['text_box', 'card_box']) NodeUtils.need(this.pop, name).active = false;
      // Catches up with whatever happened while loading: the result comes before the invitation,
      // and the notice shows only if neither is due yet.
      if (this.result) this.result();
      else if (this.isReady) this.invite();
      else {
        const notice = this.add('text_box');
        if (notice) animate(notice, [NOTICE_MS / 1000, { to: { opacity: 0 }, in: 0.2 }, () => notice.destroy()]);
      }
    });
  }

  private invite(): void {
    // Before the prefab is there `add` gives null and nothing shows; the loader then calls this
    // again.
    this.card = this.add('card_box');
    this.showLeft();
  }

  /** What the next throws may cost. */
  showLeft(): void {
    const { sdPlayer } = MyServer;
    // If three throws were allowed and `actionParam` were 1, two would be left. At 0 the line is
    // hidden, since the next throw ends the stay either way.
    const left = JAIL.throws - sdPlayer.miniWorldMgr.normalWorld.actionParam;
    const bail = StringUtils.getBigNumberShow(SDMiniWorld.getMinutesOfIncome(sdPlayer, JAIL.bailMinutes));
    if (this.card?.isValid) fill(this.card, { left: [left > 0, `还可掷${left}次，之后支付保释金${bail}金币`] });
  }

  get isInviting(): boolean {
    return this.isReady && !this.result;
  }

  /** A copy of one of the templates slides in. */
  private add(name: string): SceneNode | null {
    if (!this.pop?.isValid) return null;
    const card = NodeUtils.instantiate(NodeUtils.need(this.pop, name));
    card.active = true;
    this.pop.addChild(card);
    animate(card, [{ set: { opacity: 0 } }, { to: { y: 0, opacity: 255 }, in: 0.2, ease: 'expoIn' }]);
    return card;
  }

  showResult(way: Way, fine: number): void {
    this.result = () => {
      this.card?.destroy();
      const card = this.add('card_box');
      if (!card) return;
      const isPaid = way === Way.Bail;
      fill(card, {
        pic: `images/uis/monopoly/main_ui/jail_pic_${way}`,
        text: isPaid ? '支付保释金' : '运气不错，直接出狱',
        reduce_list: isPaid,
        left: false,
        num: StringUtils.getBigNumberShow(fine),
      });
    };
    // Does nothing visible while the prefab is missing; the loader runs it later.
    this.result();
  }

  leave(): void {
    const { pop, place } = this;
    // Half the height of both takes the pop just past the edge of its place: 800 for heights of
    // 1000 and 600.
    if (pop?.isValid)
      animate(pop, [{ to: { y: (place.height + pop.height) / 2 }, in: LEAVE_MS / 1000, ease: 'expoOut' }, () => pop.destroy()]);
  }
}
