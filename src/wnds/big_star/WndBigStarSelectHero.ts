// Chooses the three heroes who go to a star.

import type { ItemCells } from '../../api/nodes/list/ItemCells';
import { NodeUtils } from '../../api/nodes/utils/NodeUtils';
import { PrefabUIWnd } from '../../api/nodes/wnd/PrefabUIWnd';
import { SuspendTip } from '../../api/nodes/wnd/SuspendTip';
import { MyServer } from '../../data/MyServer';
import type { Hero } from '../../data/struct';
import type { SceneNode } from '../../engine';
import { CommonConstant } from '../../shared/server_data/SDConstant';
import { closable } from '../kit/closable';
import { copies } from '../kit/copies';
import { fill } from '../kit/fill';
import { fitPanel } from '../kit/fitPanel';
import { HeroPicker } from '../kit/HeroPicker';
import { GameItemUtils } from '../utils/GameItemUtils';
import { chooseHeroes, isBusy, listHeroes } from './heroChoice';
import { type Condition, E_Condition, meets, showCondition, showSeat, upNumLimit } from './meetings';

/**
 * The picker holds the choice as one hero id per seat, with 0 for an empty seat, and each seat has
 * the condition of the same index. Taps change the picker first and then call draw, which renders
 * seats and cards from it.
 */
export class WndBigStarSelectHero extends PrefabUIWnd {
  private conditions: readonly Condition[] = [];
  private picker!: HeroPicker;
  private cards!: ItemCells<Hero>;

  /** The callback gets the heroes by seat, when they are sent. */
  override init(heroList: readonly number[], conditionArr: readonly Condition[], callback: (heroes: number[]) => unknown): void {
    const refuse = (hero: Hero, seat: number): string =>
      meets(hero, conditionArr[seat]) ? '' : conditionArr[seat].type === E_Condition.Camp ? '格斗家阵营不满足' : '格斗家星级不足';
    this.conditions = conditionArr;
    this.picker = new HeroPicker(upNumLimit, heroList, { refuse, full: '派遣格斗家人数已达上限！' });
    // Listed once, from the seats as they are at opening, so the cards don't change places while
    // the player chooses.
    const heroes = listHeroes(this.picker.seats);
    this.loadUIPrefab('ui/social_activity/big_star/big_star_select_hero', () => this.build(heroes, callback));
  }

  private build(heroes: readonly Hero[], sent: (heroes: number[]) => unknown): void {
    const layout = { cellDx: 10, cellDy: 10, paddingTop: 8, autoInMiddle: true };
    closable(this);
    copies(this.need('condition_list'), this.need('condition_item'), this.conditions, showCondition);
    // Must be assigned before the first draw, which calls show on it.
    this.cards = this.list('scroll_view_root', 'hero_card', heroes, (card, hero) => this.drawCard(card, hero), layout);
    fitPanel(this.need('main_box'), this.need('scroll_view_root'));
    this.draw();
    // Filtered at each tap, so a hero who has become busy since the opening is left out.
    this.click('btn_one_key', () => this.chooseFrom(heroes.filter((hero) => !isBusy(hero))));
    this.click('btn_send', () => this.send(sent));
  }

  private draw(): void {
    copies(this.need('seat_list'), this.need('seat_item'), this.picker.seats, (cell, heroId, seat) => {
      showSeat(cell, this.conditions[seat], heroId);
      // On an empty seat the id is 0 and the tap does nothing.
      fill(cell, { '': () => heroId && this.vacate(seat) });
    });
    this.cards.show();
  }

  private drawCard(card: SceneNode, hero: Hero): void {
    // Being chosen here takes precedence over being busy.
    const tag = this.picker.has(hero.configId) ? '已选择' : isBusy(hero) ? '追星中' : '';
    GameItemUtils.showHero(card, hero.configId);
    fill(card, { state_tag: !!tag, '': () => this.toggle(hero) });
    fill(NodeUtils.need(card, 'state_tag'), { text: tag });
    this.picker.shade(card, hero);
  }

  private vacate(seat: number): void {
    // The seat is emptied, not removed, as the others must keep their conditions: [11, 12, 13]
    // becomes [11, 0, 13] for seat 1.
    this.picker.seats[seat] = 0;
    this.draw();
  }

  private toggle(hero: Hero): void {
    if (isBusy(hero)) SuspendTip.add('该格斗家正在其他地方追星');
    else if (this.picker.toggle(hero)) this.draw();
  }

  private chooseFrom(heroes: Hero[]): void {
    const chosen = chooseHeroes(heroes, this.conditions);
    // A 0 marks a seat that no hero could fill. It is all or nothing: the player's present choice
    // then stays untouched.
    if (chosen.includes(0)) SuspendTip.add('满足条件的格斗家数量不足');
    else {
      this.picker.set(chosen);
      this.draw();
    }
  }

  private send(sent: (heroes: number[]) => unknown): void {
    // The daily limit is checked first, so a player with no tries left isn't told to fill seats.
    if (MyServer.sdPlayer.meetingStarMgr.joinCount >= CommonConstant.MeetingStarJoinLimit) SuspendTip.add('今日剩余次数已用完');
    else if (this.picker.count < upNumLimit) SuspendTip.add('需要派遣3个满足条件的格斗家');
    else {
      // A copy, so the receiver doesn't share the array that the picker works on.
      sent([...this.picker.seats]);
      this.close();
    }
  }
}
