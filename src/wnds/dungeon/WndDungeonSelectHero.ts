// Who is to fight a stage of the tower. Each seat may want a camp or some stars, and nobody fights twice on a floor.

import { NodeUtils } from '../../api/nodes/utils/NodeUtils';
import { PrefabUIWnd } from '../../api/nodes/wnd/PrefabUIWnd';
import { SuspendTip } from '../../api/nodes/wnd/SuspendTip';
import type { CDExerciseBasic } from '../../data/excel';
import { MyServer } from '../../data/MyServer';
import { BattleRecordChapterBuff, type Hero } from '../../data/struct';
import type { SceneNode } from '../../engine';
import { E_BattleType } from '../../shared/enums';
import { SDHero } from '../../shared/server_data/SDHero';
import { SDTower } from '../../shared/server_data/SDTower';
import { heroesByStars, showSeats } from '../battle/modes/boxes';
import { launchParam } from '../battle/modes/launch';
import { WndBattle } from '../battle/ui/WndBattle';
import { WndTrans } from '../com/WndTrans';
import { closable } from '../kit/closable';
import { fill } from '../kit/fill';
import { fitPanel } from '../kit/fitPanel';
import { HeroPicker } from '../kit/HeroPicker';
import { guideNode, unname } from '../new_guide/guideNodes';
import { GameIconUtils } from '../utils/GameIconUtils';
import { GameItemUtils } from '../utils/GameItemUtils';
import { buffsOf, showBuffs } from './stageBuffs';
import { showNeeds, showStars } from './stageNeeds';

/**
 * Keyed by what SDTower.getUnmetNeed returns, so a new kind of need wants an entry here too.
 */
const REFUSALS = { camp: '格斗家阵营不满足！', star: '格斗家星级未满足！' };

/**
 * The picker holds the choice of heroes. Seats and cards are drawn from it, choosing a card
 * changes it and draws both again, and challenge reads its seats to start the battle.
 */
export class WndDungeonSelectHero extends PrefabUIWnd {
  private config!: CDExerciseBasic;
  private picker!: HeroPicker;

  override init(config: CDExerciseBasic): void {
    // Turns an unmet need of a seat into the message to show; the empty string means the hero may
    // sit there.
    const refuse = (hero: Hero, seat: number): string => {
      const unmet = SDTower.getUnmetNeed(config, seat, hero);
      return unmet ? REFUSALS[unmet] : '';
    };
    this.config = config;
    // Made before the prefab is loaded, because initPrefabUI draws from it.
    this.picker = new HeroPicker(config.heroNum, [], { refuse, full: '派遣格斗家人数已达上限！' });
    this.loadUIPrefab('ui/dungeon/dungeon_select_hero');
  }

  override initPrefabUI(): void {
    closable(this);
    const told = guideNode('enter_tower_battle_start_fight', this.need('btn_challenge'));
    fill(this, { title_name: this.config.title, btn_challenge: () => this.challenge(told) });
    this.initHeroList(this.need('hero_list'));
    showNeeds(this.need('need_box'), this.config);
    this.initHeroBox();
    showBuffs(this.need('buff_list'), this.config);
  }

  /**
   * The prefab has a fixed row of seats. With heroNum 2, indexes 0 and 1 are shown and the rest
   * hidden. Needs are drawn once here, as they belong to the stage; the heroes on the seats are
   * drawn again after each choice.
   */
  private initHeroList(list: SceneNode): void {
    for (const [i, seat] of list.children.entries()) {
      const { camp, star } = SDTower.getSeatNeed(this.config, i);
      // A need of 0 means none: camp then becomes false and no icon address is asked for.
      fill(seat, { '': i < this.config.heroNum, camp: camp > 0 && [GameIconUtils.getCampUrl(camp), true], star: star > 0 });
      if (star > 0) showStars(NodeUtils.need(seat, 'star'), star);
    }
    showSeats(list, this.picker.seats, 'hero_head');
  }

  private initHeroBox(): void {
    const { picker, config } = this;
    // Gives the stage of this chapter the hero was already sent to, or null. The card uses it both
    // to block the choice and to name that stage.
    const usedOn = (heroId: number): CDExerciseBasic | null => SDHero.getHeroSendDungeon(MyServer.sdPlayer, config.chapterId, heroId);
    const draw = (cell: SceneNode, hero: Hero, index: number): void => {
      const used = usedOn(hero.configId);
      unname(cell);
      // Only the first card is offered to the guide.
      const told = index === 0 ? guideNode('tower_battle_sel_hero', cell) : null;
      const choose = (): void => {
        // A hero already sent elsewhere never reaches the picker, and a toggle that returns false
        // leaves the screen as it was.
        if (used || !picker.toggle(hero)) return;
        // All cards are drawn again, not only the pressed one, because a changed seat can change
        // which other heroes still fit. cards is assigned further down, which works because choose
        // runs only on a later press.
        cards.show();
        showSeats(this.need('hero_list'), picker.seats, 'hero_head');
        told?.(true);
      };
      GameItemUtils.showHero(cell, hero.configId);
      fill(cell, { '': choose, battle_in: picker.has(hero.configId), mask: !!used, info: used ? `${used.title}已派遣` : '' });
      // A used hero is marked by the mask, so the cell is put back to full opacity instead of
      // being shaded by the picker.
      if (used) cell.opacity = 255;
      else picker.shade(cell, hero);
    };
    // Worked out once, so cards keep their order while heroes are picked and dropped.
    const heroes = heroesByStars((id) => !usedOn(id));
    const cards = this.list('scroll_view_root', 'hero_item', heroes, draw, { cellDx: 10, cellDy: 10, paddingTop: 10 });
    fitPanel(this.need('main_box'), this.need('scroll_view_root'));
  }

  /**
   * Needs every seat filled: with heroNum 3 and two heroes chosen it shows a tip, tells the guide
   * false and stays open. The guide hears true only once the battle has been opened.
   */
  private challenge(told: (isBegun: boolean) => void): void {
    const { picker, config } = this;
    const { id, chapterId, bossLevel, mapId, heroNum } = config;
    if (picker.count < heroNum) {
      SuspendTip.add(`需要上阵${heroNum}位格斗家才能挑战`);
      told(false);
      return;
    }
    const place = { playType: E_BattleType.Tower, chapterId, bossLevel, battleMapId: mapId, battleConfigId: id, configId: id };
    // The launch data is built inside the transition's callback, from the seats as they are then.
    // Buffs have to be put into it before the battle window receives it.
    WndTrans.open((lift) => {
      const param = launchParam(picker.seats, place);
      // The fields are copied into a newly created record, so param gets an object of that type
      // and not the one from buffsOf.
      for (const buff of buffsOf(config)) param.putChapterBuff(buff.buffType, Object.assign(BattleRecordChapterBuff.create(), buff));
      WndBattle.open(param, lift);
      this.close();
      told(true);
    }, '战斗');
  }
}
