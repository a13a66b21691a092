// A raid on another player's school: the roulette chooses whom it hits, then both sides face each other.
import { AudioMgr } from '../../../api/audio/AudioMgr';
import { MathUtils } from '../../../api/math/MathUtils';
import { Skeleton } from '../../../api/nodes/ani/Skeleton';
import { Button } from '../../../api/nodes/button/Button';
import { NodeUtils } from '../../../api/nodes/utils/NodeUtils';
import { SuspendTip } from '../../../api/nodes/wnd/SuspendTip';
import { WndMgr } from '../../../api/nodes/wnd/WndMgr';
import { ITimer } from '../../../api/timer/ITimer';
import { assign } from '../../../api/utils/assign';
import { SortUtils } from '../../../api/utils/SortUtils';
import { StringUtils } from '../../../api/utils/StringUtils';
import { CDMiniWorldConst } from '../../../data/excel';
import { MyServer } from '../../../data/MyServer';
import { Player } from '../../../data/struct';
import type { SBDWorld } from '../../../data/struct_battle';
import type { SMGChess } from '../../../data/struct_monopoly';
import { animate, type SceneNode } from '../../../engine';
import { E_MiniWorldConstant } from '../../../shared/enums';
import { SDPlayer } from '../../../shared/server_data/SDPlayer';
import { tellEnd } from '../../battle/modes/report';
import { WndTrans } from '../../com/WndTrans';
import { fill } from '../../kit/fill';
import { showPerson } from '../../kit/person';
import { ask } from '../../kit/requests';
import { GameIconUtils } from '../../utils/GameIconUtils';
import type { OtherPlayer } from '../../utils/pages';
import { MonopolySoundUtils } from '../MonopolySoundUtils';
import { LandingWnd } from './LandingWnd';
import { WndMonopolyBattle } from './WndMonopolyBattle';
import { WndMonopolyBattleResult } from './WndMonopolyBattleResult';

/**
 * Lights before the opponent's own card. Without repeated draws the waits run from 110 ms to 250
 * ms, 2.7 seconds in total.
 */
const SPINS = 15;
const FIRST_GAP_MS = 100;
const GAP_GROWS_MS = 10;
const LOOK_MS = 2000;
/** The lit card. */
const GROWN = 1.08;
/**
 * Shown in place of the rival's power when that is missing or 0.
 */
const UNKNOWN_POWER = 100000;

/**
 * Leads the raid from start to end: init asks the server for an opponent, challenge fills the
 * rival's side, spin plays the roulette, fight opens the battle, and end reports the outcome. This
 * window stays open beneath the battle and the result, since it owns the opponent's record that
 * both use.
 */
export class WndMonopolyBattleMain extends LandingWnd {
  override fullScreen = true;
  /**
   * Created from the server's reply and released in destroy; null until the reply has come.
   */
  private opponent: Player | null = null;
  private hasDefend = false;

  override init(chess: SMGChess, onClosed: (() => unknown) | null = null): void {
    // Comes before the prefab loads, so the piece is held at once and showMultiple finds its
    // multiple.
    this.land(chess, onClosed);
    this.loadUIPrefab('ui/monopoly/monopoly_battle_main', () => {
      this.showMultiple();
      void this.challenge();
      const { sdPlayer } = MyServer;
      showCamp(this.need('camp_mine'), sdPlayer);
      showSide(this.need('myself'), SDPlayer.playerDataToPlayerInfo(sdPlayer));
      // The rival's side stays hidden until the roulette has stopped, although challenge fills it
      // earlier.
      fill(this, { camp_rival: false, rival: false });
    });
  }

  /**
   * The reply already names the opponent, so the roulette that follows is only a show and decides
   * nothing.
   */
  private async challenge(): Promise<void> {
    const reply = await ask('mini_world/MWPVPChallenge', { playerId: '' });
    // The window may have been closed while the request was under way; its nodes must not be
    // touched then.
    if (this.destroyed) return;
    // Without an opponent there is no raid: the player gets a tip and the window closes, which
    // lets the board go on.
    if (!reply) {
      SuspendTip.add('获取对手数据失败');
      this.close();
      return;
    }
    this.opponent = Player.create(reply.opponent as object);
    this.hasDefend = !!reply.hasDefend;
    const rival = SDPlayer.playerDataToPlayerInfo(this.opponent);
    showCamp(this.need('camp_rival'), this.opponent);
    showSide(this.need('rival'), { ...rival, power: rival.power || UNKNOWN_POWER });
    this.showShield();
    this.spin(rival, reply.otherPlayer);
  }

  private showShield(): void {
    const badge = this.need('buff_shield');
    const box = this.need('buff_box');
    const add = CDMiniWorldConst.getData(E_MiniWorldConstant.defendAddHp)?.param ?? 0;
    // The parameter counts hundredths of a percent: 1500 is shown as +15%.
    fill(box, { '': false, text: `血量+${add / 100}%` });
    badge.active = this.hasDefend;
    // Each tap on the badge shows or hides the explanation.
    Button.addDefaultListener(badge, () => {
      box.active = !box.active;
    });
  }

  /** Lights up one card after the other, slower and slower, and the opponent's at last. */
  private spin(rival: OtherPlayer, others: readonly OtherPlayer[]): void {
    const box = this.need('player_box');
    // Keyed by player id, so nobody gets two cards. The rival comes last: he is certain to be
    // among them, and his own record replaces a copy from the others.
    const players = [...new Map([...others, rival].map((one) => [one.playerId, one])).values()];
    // Mixes the places, as the rival would otherwise tend to sit at the end and be given away by
    // it.
    SortUtils.shuffle(players);
    const cards = new Map<string, SceneNode>();
    for (const [i, slot] of box.children.entries()) {
      // Slots without a player are hidden: with 4 players, those from the fifth on.
      slot.active = i < players.length;
      if (!slot.active) continue;
      const head = NodeUtils.instantiate(this.need('show_head'));
      assign(head, { active: true, x: 0, y: 0 });
      slot.addChild(head);
      showPerson(head, players[i], undefined, false);
      cards.set(players[i].playerId, head);
    }
    // Goes through all cards, not just the chosen one, so that the card lit before shrinks and
    // loses its outline.
    const light = (id: string): void => {
      for (const [own, card] of cards) {
        animate(card, [{ to: { scale: own === id ? GROWN : 1 }, in: 0.05 }]);
        animate(NodeUtils.need(card, 'outline'), [{ to: { opacity: own === id ? 255 : 0 }, in: 0.05 }]);
      }
    };
    const sound = MonopolySoundUtils.playSound('mini_random', true);
    let gap = FIRST_GAP_MS;
    let last = '';
    // Counts down from SPINS through the timer. At 0 the rival's card is lit whatever was drawn
    // last, the looping sound is stopped, and his side appears in place of the riddle.
    const step = (left: number): void => {
      if (!left) {
        light(rival.playerId);
        AudioMgr.stopEffect(sound);
        fill(this, { camp_rival: true, rival: true, riddle: false });
        // Leaves the player two seconds to look at the opponent before the fight.
        ITimer.once(LOOK_MS, box, () => this.fight());
        return;
      }
      let next = last;
      // Every draw slows it down, those that would repeat the last one, too.
      do {
        next = MathUtils.pick(players).playerId;
        // Draws again until another card comes up, so the light visibly moves each time. With a
        // single player no other card exists, and without the length check the loop would not end.
        gap += GAP_GROWS_MS;
      } while (next === last && players.length > 1);
      last = next;
      light(next);
      ITimer.once(gap, box, step, [left - 1]);
    };
    step(SPINS);
  }

  /**
   * The transition hands over lift, which has to be called in either case: here at once when the
   * raid is gone, otherwise it is passed to the battle window.
   */
  private fight(): void {
    WndTrans.open((lift) => {
      const { opponent, hasDefend } = this;
      if (!opponent || this.destroyed) lift();
      else WndMonopolyBattle.open(opponent, hasDefend, lift, (isWin, world) => this.end(isWin, world));
    }, '踢馆战斗');
  }

  /** What the server does not hear of stays pending: the raid begins anew when the board opens again. */
  private async end(isWin: boolean, world: SBDWorld): Promise<void> {
    const reply = await tellEnd('mini_world/MWPVPResult', { isWin });
    // The window can also go while the result is being sent; then there is nothing left to show or
    // close.
    if (this.destroyed || !this.opponent) return;
    if (reply) {
      // The result window closes the battle and this window when it is closed itself.
      WndMonopolyBattleResult.open(world, this.opponent, isWin, reply.reward);
      return;
    }
    // Without a reply no result window opens, so both windows have to be closed here.
    WndMgr.close(WndMonopolyBattle);
    this.close();
  }

  override destroy(): boolean {
    const done = super.destroy();
    // Released only when the base class reports that the window was really destroyed, so a
    // repeated call does not release it again.
    if (done) this.opponent?.destroy();
    return done;
  }
}

/**
 * Adds the power, shortened for big numbers, to the person's usual data.
 */
function showSide(panel: SceneNode, player: OtherPlayer): void {
  showPerson(panel, player, undefined, false);
  fill(panel, { power: StringUtils.getBigNumberShow(player.power ?? 0) });
}

/** The player in his skin, and his team around him. */
function showCamp(camp: SceneNode, player: Player): void {
  // Puts a figure on a named place. A place that the prefab lacks or a figure without a url is
  // skipped, and the place is switched on only once its skeleton has loaded.
  const stand = (name: string, url: string | null, action: string): void => {
    const place = NodeUtils.getChildByName(camp, name);
    if (!place || !url) return;
    Skeleton.createAsync(
      url,
      (figure) => {
        if (!figure) return;
        figure.play(action);
        place.active = true;
        place.addChild(figure);
      },
      place,
    );
  };
  stand('player', GameIconUtils.getPlayerSkeletonUrl(SDPlayer.getUsePlayerSkin(player)), 'Idle');
  // A player without a team in use simply stands alone.
  const team = player.heroMgr.getHeroTeam(player.heroMgr.onBattleTeam)?.hero;
  for (const [i, seat] of (team?.getKeys() ?? []).entries()) {
    // Keys and values run in parallel: the key is the seat, the value the hero. Seat 0 stands on
    // place_1, and a hero id of 0 is an empty seat.
    const heroId = team?.getValues()[i] ?? 0;
    if (heroId > 0) stand(`place_${seat + 1}`, GameIconUtils.getHeroSkeletonUrl(heroId), 'Stand');
  }
}
