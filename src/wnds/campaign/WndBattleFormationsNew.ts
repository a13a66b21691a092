// The team of the campaign: nine seats around the player, of which he opens more and more.
import { ISync } from '../../api/event/ISync';
import { NodeUtils } from '../../api/nodes/utils/NodeUtils';
import { PrefabUIWnd } from '../../api/nodes/wnd/PrefabUIWnd';
import { SuspendTip } from '../../api/nodes/wnd/SuspendTip';
import { assign } from '../../api/utils/assign';
import { MyServer } from '../../data/MyServer';
import { HeroMgr } from '../../data/struct';
import type { Point, SceneNode } from '../../engine';
import { E_TaskType } from '../../shared/enums';
import { isSeatReached, levelOfSeat } from '../../shared/server_data/terms';
import { Formation, saveTeam } from '../battle/formation/Formation';
import { type HeroChoice, heroChoice } from '../battle/formation/heroChoice';
import { showSeat } from '../battle/formation/seats';
import { carry } from '../kit/carry';
import { closable } from '../kit/closable';
import { fill } from '../kit/fill';
import { onChange } from '../kit/follow';
import { onPress } from '../kit/hold';
import { ask } from '../kit/requests';
import { GuideWeak } from '../new_guide/GuideWeak';
import { NEW_GUIDE_CONTENT_EVENT } from '../new_guide/guideEvents';
import { guideNode, weakNode } from '../new_guide/guideNodes';

/**
 * Lets the player fill, empty and swap the seats of the team in battle. The Formation object holds
 * who sits where and has draw as its callback; taps and drags change it through clear or change
 * and hand save along. Whether a seat can be used comes from elsewhere: its status in heroMgr, and
 * whether the player has reached its level. Opening a seat is a separate request, and the window
 * redraws when HeroMgr changes.
 */
const SEATS = 9;
/** A card counts as on a seat when it is let go this much above or below. */
const REACH_Y = 40;

export class WndBattleFormationsNew extends PrefabUIWnd {
  /**
   * Seats count from 0 while their nodes count from 1, so seat 0 is the node seat_1. An id of 0 or
   * less is an empty seat.
   */
  private readonly formation = new Formation(SEATS, () => this.draw());
  /**
   * Still null during the first draw, which therefore leaves the cards out.
   */
  private cards: HeroChoice | null = null;

  override init(): void {
    this.loadUIPrefab('ui/battle/battle_formations_new');
  }

  override initPrefabUI(root: SceneNode): void {
    closable(this);
    this.formation.takeTeam(this.teamId);
    // The sheet moves all of its seats when it fits itself to the cards.
    this.draw();
    this.cards = heroChoice(this.need('main_box'), {
      isSeated: this.formation.has,
      tap: (heroId) => this.toggle(heroId),
      hasRoom: () => this.freeSeat >= 0,
    });
    guideNode('leave_battle_formation', this.need('new_guide_node'));
    guideNode('open_formation_seat', this.need('next_seat'));
    // The first seat not opened yet, or -1 when all of them are open.
    const nextSeat = (): number => this.formation.seats.findIndex((_, seat) => !this.isOpen(seat));
    // The hint to open a seat is held back while a hero could still be placed on an open one.
    const canOpen = (): boolean => this.freeSeat < 0 && isSeatReached(MyServer.sdPlayer, nextSeat());
    weakNode(this.need('next_seat'), [E_TaskType.OnBattleTeamHeroCount], { test: canOpen });
    // open does not draw by itself; a newly opened seat changes its look through this.
    onChange(root, () => this.draw(), HeroMgr);
  }

  private get teamId(): number {
    return MyServer.sdPlayer.heroMgr.onBattleTeam;
  }

  /**
   * An arrow function, so it can be handed to the formation without losing this. The team id is
   * read when saving, not when the window opens.
   */
  private readonly save = (): Promise<boolean> => saveTeam(this.teamId, this.formation.seats);

  // ---- seats ----

  private isOpen(seat: number): boolean {
    return MyServer.sdPlayer.heroMgr.getBattleTeamSiteStatus(seat) > 0;
  }

  /**
   * The lowest seat that is empty, open and reached, or -1. With heroes on seats 0 and 2 and the
   * first four seats open, it is 1.
   */
  private get freeSeat(): number {
    return this.formation.seats.findIndex((id, seat) => id <= 0 && this.isOpen(seat) && isSeatReached(MyServer.sdPlayer, seat));
  }

  private draw(): void {
    // The formation and the data can call back after the window has been closed, when its nodes
    // are gone.
    if (this.destroyed) return;
    const { seats } = this.formation;
    for (const [seat, heroId] of seats.entries()) this.drawSeat(this.need(`seat_${seat + 1}`), seat, heroId);
    // The marker for the next seat is moved onto the first closed one, and hidden once none is
    // left.
    const next = seats.findIndex((_, seat) => !this.isOpen(seat));
    const place = next < 0 ? null : this.need(`seat_${next + 1}`);
    fill(this, { next_seat: !!place });
    if (place) assign(this.need('next_seat'), { x: place.x, y: place.y });
    // The cards stay where the finger found them.
    this.cards?.redraw();
  }

  /**
   * The press handlers are set anew on each draw, because they close over the hero and the state
   * the seat has now. A tap on an open seat sends its hero away, a tap on a closed one tries to
   * open it, and only a seat with a hero can be dragged.
   */
  private drawSeat(node: SceneNode, seat: number, heroId: number): void {
    const isOpen = this.isOpen(seat);
    const isReached = isSeatReached(MyServer.sdPlayer, seat);
    showSeat(node, heroId, isOpen ? null : isReached ? '点击开启' : `馆长${levelOfSeat(seat)}级`);
    onPress(
      NodeUtils.need(node, 'move_click'),
      {
        click: () => (isOpen ? heroId > 0 && this.formation.clear(heroId, this.save) : this.open(seat)),
        held: (touch) => heroId > 0 && carry(this.need('main_box'), node, touch, (place) => this.drop(seat, place)),
      },
      'none',
    );
  }

  private async open(siteNum: number): Promise<void> {
    // The guide goes on only after the server has agreed. With a level too low, nothing is sent.
    if (!isSeatReached(MyServer.sdPlayer, siteNum)) SuspendTip.add(`馆长${levelOfSeat(siteNum)}级开启`);
    else if (await ask('hero/OpenBattleSeat', { siteNum })) ISync.dispatch(NEW_GUIDE_CONTENT_EVENT, 'open_formation_seat');
  }

  /** The heroes of both seats change places. */
  private drop(from: number, place: Point): void {
    const to = this.comparingPos(place);
    const { seats } = this.formation;
    if (to < 0 || to === from) return;
    // Both seats change in one call, so they are saved together and no hero is lost or doubled in
    // between. Dragging hero 11 from seat 0 to the empty seat 2 gives seat 0 the 0 and seat 2 the
    // 11.
    if (this.isOpen(to)) this.formation.change({ [from]: seats[to], [to]: seats[from] }, this.save);
    else SuspendTip.add('编队位置暂未解锁');
  }

  /**
   * Compares in the coordinates of main_box and returns the first seat that fits, or -1. A seat
   * 120 high is hit up to 60 + 40 = 100 above or below its middle, but sideways only within half
   * its width.
   */
  private comparingPos({ x, y }: Point): number {
    const box = this.need('main_box');
    return this.formation.seats.findIndex((_, seat) => {
      const node = this.need(`seat_${seat + 1}`);
      const middle = NodeUtils.coverNodePos(NodeUtils.need(node, 'move_click'), box);
      return Math.abs(x - middle.x) <= node.width / 2 && Math.abs(y - middle.y) <= node.height / 2 + REACH_Y;
    });
  }

  // ---- heroes ----

  private toggle(heroId: number): void {
    const { formation, freeSeat } = this;
    if (formation.has(heroId)) formation.clear(heroId, this.save);
    else {
      GuideWeak.giveUp();
      // No free seat can mean two things: nine heroes are placed, or the empty seats left are not
      // usable yet. The number of heroes decides which message is shown.
      if (freeSeat >= 0) formation.change({ [freeSeat]: heroId }, this.save);
      else SuspendTip.add(formation.heroes.length === SEATS ? '当前编队人数已满，无法上阵' : '编队位置暂未解锁');
    }
  }
}
