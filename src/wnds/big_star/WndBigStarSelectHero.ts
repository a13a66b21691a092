// Chooses the three heroes who go to a star.
import { NodeUtils } from '../../api/nodes/utils/NodeUtils';
import { E_WndPriority } from '../../api/nodes/wnd/E_WndPriority';
import { WndMgr } from '../../api/nodes/wnd/WndMgr';
import { MyServer } from '../../data/MyServer';
import type { Hero } from '../../data/struct';
import type { SceneNode } from '../../engine';
import { CommonConstant } from '../../shared/server_data/SDConstant';
import { SuspendTip } from '../com/SuspendTip';
import { closable } from '../kit/closable';
import { copies } from '../kit/copies';
import { fill } from '../kit/fill';
import { HeroPicker } from '../kit/HeroPicker';
import { GameItemUtils } from '../utils/GameItemUtils';
import { PrefabUIWnd } from '../utils/PrefabUIWnd';
import { chooseHeroes, isBusy, listHeroes } from './heroChoice';
import { type Condition, E_Condition, meets, showCondition, showSeat, upNumLimit } from './meetings';

export class WndBigStarSelectHero extends PrefabUIWnd {
  /** The callback gets the heroes by seat, when they are sent. */
  override init(heroList: readonly number[], conditionArr: readonly Condition[], callback: (heroes: number[]) => unknown): void {
    const refuse = (hero: Hero, seat: number): string =>
      meets(hero, conditionArr[seat]) ? '' : conditionArr[seat].type === E_Condition.Camp ? '格斗家阵营不满足' : '格斗家星级不足';
    const picker = new HeroPicker(upNumLimit, heroList, { refuse, full: '派遣格斗家人数已达上限！' });
    const heroes = listHeroes(picker.seats);
    this.loadUIPrefab('ui/social_activity/big_star/big_star_select_hero', () => {
      closable(this);
      copies(this.need('condition_list'), this.need('condition_item'), conditionArr, showCondition);
      const draw = (): void => {
        copies(this.need('seat_list'), this.need('seat_item'), picker.seats, (cell, heroId, seat) => {
          showSeat(cell, conditionArr[seat], heroId);
          fill(cell, { '': () => heroId && leave(seat) });
        });
        cells.show();
      };
      const leave = (seat: number): void => {
        picker.seats[seat] = 0;
        draw();
      };
      const press = (hero: Hero): void => {
        if (isBusy(hero)) SuspendTip.add('该格斗家正在其他地方追星');
        else if (picker.toggle(hero)) draw();
      };
      const drawCard = (card: SceneNode, hero: Hero): void => {
        GameItemUtils.showHero(card, hero.configId);
        const tag = picker.has(hero.configId) ? '已选择' : isBusy(hero) ? '追星中' : '';
        fill(card, { state_tag: !!tag, '': () => press(hero) });
        fill(NodeUtils.need(card, 'state_tag'), { text: tag });
      };
      const layout = { cellDx: 10, cellDy: 10, paddingTop: 8, autoInMiddle: true };
      const cells = this.list('scroll_view_root', 'hero_card', heroes, drawCard, layout);
      draw();
      this.click('btn_one_key', () => {
        const chosen = chooseHeroes(
          heroes.filter((hero) => !isBusy(hero)),
          conditionArr,
        );
        if (chosen.includes(0)) SuspendTip.add('满足条件的格斗家数量不足');
        else {
          picker.set(chosen);
          draw();
        }
      });
      this.click('btn_send', () => {
        if (MyServer.sdPlayer.meetingStarMgr.joinCount >= CommonConstant.MeetingStarJoinLimit) SuspendTip.add('今日剩余次数已用完');
        else if (picker.count < upNumLimit) SuspendTip.add('需要派遣3个满足条件的格斗家');
        else {
          callback([...picker.seats]);
          this.close();
        }
      });
    });
  }
}

WndMgr.register(WndBigStarSelectHero, E_WndPriority.Normal);
