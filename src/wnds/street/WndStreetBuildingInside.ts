// Inside a shop of the street: heroes come to work, and the player sees what they earn.

import type { ItemCells } from '../../api/nodes/list/ItemCells';
import { NodeUtils } from '../../api/nodes/utils/NodeUtils';
import { PrefabUIWnd } from '../../api/nodes/wnd/PrefabUIWnd';
import { SuspendTip } from '../../api/nodes/wnd/SuspendTip';
import { E_Timer } from '../../api/timer/E_Timer';
import { CDBlockBuilding, type CDBlockProfit } from '../../data/excel';
import { MyServer } from '../../data/MyServer';
import { Building, BuildingWorkMgr, E_Building, E_BuildingWorkMgr, E_HeroMgr, ExpendItem, GameReward, HeroMgr } from '../../data/struct';
import { animate, type SceneNode, stopMotions } from '../../engine';
import { E_BIZBlockAttribute, E_RedPointType, E_TaskType } from '../../shared/enums';
import { CEBlockBuildingLevel, CEBlockProfit, WORK_PAY } from '../../shared/excel_extend/street';
import { SDHero } from '../../shared/server_data/SDHero';
import { SDReward } from '../../shared/server_data/SDReward';
import { SDStreet } from '../../shared/server_data/SDStreet';
import { WndConfirmTip } from '../com/WndConfirmTip';
import { copies } from '../kit/copies';
import { showFigure } from '../kit/figure';
import { fill } from '../kit/fill';
import { follow } from '../kit/follow';
import { lowerSheet } from '../kit/growStage';
import { HeroPicker } from '../kit/HeroPicker';
import { ask, claim } from '../kit/requests';
import { revealForLesson, revealForQuest } from '../kit/reveal';
import { rows } from '../kit/rows';
import { GuideMain } from '../new_guide/GuideMain';
import { GuideWeak } from '../new_guide/GuideWeak';
import { guideNode, unname, weakNode } from '../new_guide/guideNodes';
import { GameIconUtils, resIcon } from '../utils/GameIconUtils';
import { GameItemUtils } from '../utils/GameItemUtils';
import { RedPointUtils } from '../utils/RedPointUtils';
import { daysToWork, HASTE_LESSON, hasAds, showEarned, showHaste, showWorkTime } from './shopWork';
import { WndStreetBuildingUpgrade } from './WndStreetBuildingUpgrade';

const { Sensibility, Wise, Power, Enthusiasm, Affinity } = E_BIZBlockAttribute;
const NAMES: Readonly<Record<number, string>> = {
  [Sensibility]: '感性',
  [Wise]: '睿智',
  [Power]: '力量',
  [Enthusiasm]: '热情',
  [Affinity]: '亲和',
};
/** Between two grades on the scale. */
const GRADE_WIDTH = 150;
/**
 * Both places that make a HeroPicker pass this same object, so the placeholder crew and the real
 * one go by the same rules.
 */
const RULES = { refuse: () => '', full: '暂无可使用的打工位置' };
const WORK_TASKS = [E_TaskType.BuildingWork];
const ART = 'images/uis/street/street_building_inside';

/**
 * The crew is a draft: tapping a card or a place changes it on the client, and confirm sends it to
 * the server. Each accepted tap goes through toggle, which redraws the cards and then the places,
 * the grade and the pay. The income and working time at the top follow the server's data instead,
 * so they do not move with the draft.
 */
export class WndStreetBuildingInside extends PrefabUIWnd {
  override fullScreen = true;
  private buildingId = 0;
  /**
   * A placeholder without seats, so that the field is never null. initPrefabUI puts the heroes at
   * work in its place before the cards are built.
   */
  private crew = new HeroPicker(0, [], RULES);
  private cards: ItemCells<number> | null = null;
  /**
   * Decides where the hand points: at the first free hero while false, at the confirm button once
   * a hero has been moved.
   */
  private weakGuideToConfirm = false;
  /** From the lowest grade on. */
  private grades: readonly CDBlockProfit[] = [];
  /** The two attributes that count here. */
  private asked: readonly [up: number, down: number] = [0, 0];

  /**
   * The id is stored before the prefab is asked for, because initPrefabUI and the getters read it.
   */
  override init(buildingId: number): void {
    this.buildingId = buildingId;
    this.loadUIPrefab('ui/street/build_inside/street_building_inside');
  }

  override initPrefabUI(): void {
    const { buildingId } = this;
    this.grades = CEBlockProfit.buildLevel.get(buildingId) ?? [];
    // A shop without grades has no pay to show. Leaving here also lets updateEfficientBox rely on
    // grades[0].
    if (!this.grades.length) {
      SuspendTip.add('即将开放，敬请期待');
      this.close();
      return;
    }
    const { jobRequirement = [], name = '' } = CDBlockBuilding.getData(buildingId) ?? {};
    // The first and the last entry count. A requirement of [3, 5] gives [3, 5], and a single [3]
    // gives [3, 3], so one attribute then fills both scales.
    this.asked = [jobRequirement[0], jobRequirement.at(-1) ?? 0];
    fill(this, { building_name: name, building_bg: GameIconUtils.getBuildingBackground(buildingId) });
    lowerSheet(this.need('bottom'));
    this.click('btn_back', () => this.close());
    this.click('btn_upgrade', () => this.upgrade());
    // Must come before buildList, as the order of the cards and their tags ask the crew who is in
    // it.
    this.takeCrew(this.building?.workMgr.getWorkHeroValues() ?? []);
    this.buildList();
    this.buildWork();
    const levelUp = (): void => {
      fill(this, { building_level: `Lv.${this.building?.level ?? 0}` });
      this.need('btn_upgrade').gray = this.isAtTop;
      // The picker gets its number of seats when it is made, so a new level needs a new picker.
      // Handing over the present seats keeps a choice that is not confirmed yet.
      this.takeCrew(this.crew.seats);
      this.updateHeroes();
    };
    follow(this.need('building_title'), levelUp, [Building, E_Building.LEVEL]);
    // Nothing to confirm while the heroes at work are the ones that are shown.
    this.need('btn_confirm').active = !this.building?.workMgr.workHero.size();
    guideNode('show_street_accredit_attribute', this.need('attribute_box'));
    for (const zone of ['new_guide_zone_1', 'new_guide_zone_2']) guideNode(zone, this.need(zone));
  }

  /**
   * Looked up anew at each use and possibly null, which is why the callers fall back to level 0 or
   * an empty crew.
   */
  private get building(): Building | null {
    return MyServer.sdPlayer.business.streetMgr.getBuilding(this.buildingId);
  }

  private get slots(): number {
    return SDStreet.getWorkPlaces(MyServer.sdPlayer, this.buildingId);
  }

  private takeCrew(heroes: readonly number[]): void {
    this.crew = new HeroPicker(this.slots, heroes, RULES);
  }

  /**
   * The top is reached when the table has no row for the level after this one. With rows 1 to 10,
   * level 9 finds row 10 and may go on, while level 10 finds nothing.
   */
  private get isAtTop(): boolean {
    return !CEBlockBuildingLevel.buildLevel.get(this.buildingId)?.get((this.building?.level ?? 0) + 1);
  }

  private upgrade(): void {
    if (this.isAtTop) SuspendTip.add('已达到最大等级');
    else WndStreetBuildingUpgrade.open(this.buildingId);
  }

  // ---- heroes ----

  private valuesOf(heroId: number): [up: number, down: number] {
    // Attributes count from 1 but the array from 0: for asked [3, 5] this reads values[2] and
    // values[4]. A missing value becomes 0, and getHeroList leaves such a hero out.
    const values = GameItemUtils.calculateHeroWorkAttr(MyServer.sdPlayer, heroId);
    return [values[this.asked[0] - 1] ?? 0, values[this.asked[1] - 1] ?? 0];
  }

  private getHeroList(): number[] {
    const { sdPlayer } = MyServer;
    // Sort keys by falling weight, the larger value first: members of the draft, heroes not
    // reported as working elsewhere by this check, the sum of both values, the first value alone.
    // The level is negated, so of two equal heroes the lower one leads.
    const keys = [
      (id: number) => +this.crew.has(id),
      (id: number) => +!SDHero.isWorking(sdPlayer, id, this.buildingId),
      (id: number) => this.valuesOf(id)[0] + this.valuesOf(id)[1],
      (id: number) => this.valuesOf(id)[0],
      (id: number) => -(sdPlayer.heroMgr.getHero(id)?.level ?? 0),
    ];
    // A hero must have something of both attributes to be listed. The reduce stops at the first
    // key that differs, and the id settles a full tie, so the order does not depend on how the
    // keys come in.
    return sdPlayer.heroMgr
      .getHeroKeys()
      .filter((id) => this.valuesOf(id).every((value) => value > 0))
      .sort((a, b) => keys.reduce((found, key) => found || key(b) - key(a), 0) || a - b);
  }

  private buildList(): void {
    // Holds the list that the rows fetched last, so that free counts in the same order as the
    // cards. Without a free hero it gives -1, which matches no card.
    let order: number[] = [];
    // Lessons and the hand lead to the first hero without work.
    const free = (): number => order.findIndex((id) => !SDHero.isWorking(MyServer.sdPlayer, id));
    const box = this.need('accredit_hero_box');
    // The list is fetched through a function, so each refresh sorts again with the crew as it is
    // then. It also listens to changes of the heroes and of who works where.
    this.cards = rows(
      box,
      'scroll_view_root',
      'hero_item',
      () => (order = this.getHeroList()),
      (cell, id, i) => this.drawCard(cell, id, i === free()),
      {
        rowColSize: 4,
        cellDx: 18,
        cellDy: 30,
        paddingTop: 24,
        on: [
          [HeroMgr, E_HeroMgr.HERO],
          [BuildingWorkMgr, E_BuildingWorkMgr.WORK_HERO],
        ],
      },
    );
    revealForLesson(this.need('scroll_view_root'), 'show_street_accredit_skill', free);
    // This takes the index as it stands now, while the lesson above gets the function and can ask
    // later. Both read what the rows have put into order, so they belong after them.
    revealForQuest(this.need('scroll_view_root'), WORK_TASKS, free());
    const tellConfirmed = guideNode('street_accredit_hero_confirm', this.need('btn_confirm'));
    weakNode(this.need('btn_confirm'), WORK_TASKS, { test: () => this.weakGuideToConfirm });
    // The guide is told the result of confirm, so a refused request does not count as done.
    this.click('btn_confirm', async () => tellConfirmed(await this.confirm()));
  }

  private drawCard(cell: SceneNode, heroId: number, isGuided: boolean): void {
    const { buildingId } = this;
    // A cell can be drawn again for another hero, so names given for the guide are dropped before
    // the guided card gets them below.
    unname(cell);
    GameItemUtils.showHero(cell, heroId, buildingId);
    const isHere = this.crew.has(heroId);
    // This shop is judged by the draft and the others by the server's data. A hero who works in
    // shop 2 and is picked here in shop 5 shows 5, then 2. Taken out of the draft, he loses the
    // tag of this shop at once, even before it is confirmed.
    const others = SDHero.getWorkingPlace(MyServer.sdPlayer, heroId).filter((id) => id !== buildingId);
    const places = isHere ? [buildingId, ...others] : others;
    copies(NodeUtils.need(cell, 'tag_list'), NodeUtils.need(cell, 'battle_in'), places, (tag, id) =>
      fill(tag, { text: CDBlockBuilding.getData(id)?.name ?? '' }),
    );
    const told = isGuided ? guideNode('street_accredit_sel_hero', cell) : null;
    // isHere keeps the state from before the tap, so the guide hears of it when the hero was let
    // in, not when he was sent away or refused.
    fill(cell, { tag_list: places.length > 0, selected: isHere, '': () => this.toggle(heroId) && !isHere && told?.(2) });
    if (!isGuided) return;
    guideNode('show_street_accredit_skill', NodeUtils.need(cell, 'head_more'));
    weakNode(cell, WORK_TASKS, { test: () => !this.weakGuideToConfirm });
  }

  /** Into the crew or out of it. False when he may not come. */
  private toggle(heroId: number): boolean {
    // A number of days still to wait blocks any change, and the player is told how many.
    const days = daysToWork();
    const hero = MyServer.sdPlayer.heroMgr.getHero(heroId);
    if (days) SuspendTip.add(`${days}天后开启打工`);
    // The picker has the last word, for instance when its seats are taken. On a refusal nothing is
    // redrawn and the confirm button stays as it was.
    if (days || !hero || !this.crew.toggle(hero)) return false;
    this.weakGuideToConfirm = this.need('btn_confirm').active = true;
    this.cards?.show();
    this.updateHeroes();
    return true;
  }

  private async confirm(): Promise<boolean> {
    const { buildingId, crew } = this;
    GuideWeak.mayBeComplete(this.need('btn_confirm'));
    // Empty places are held as 0 in the seats and are not sent. The list may be empty, which calls
    // everybody back.
    const reply = await ask('business/building/ScheduleHeroWork', { buildingId, heroIdList: crew.seats.filter((id) => id > 0) });
    // The window may have been closed during the request. Its nodes must not be touched then, but
    // the caller still learns whether the server agreed.
    if (!reply || this.destroyed) return !!reply;
    this.need('btn_confirm').active = false;
    // What the former crew has earned comes with the reply.
    const earned = GameReward.create();
    SDReward.loadFromNet(earned, reply);
    // The window about earnings opens only if the former crew had earned something.
    if (!SDReward.isEmpty(earned)) WndConfirmTip.open('人员更新', '打工人员更新，请领取当前收益', earned);
    return true;
  }

  // ---- crew, its grade and what that pays ----

  private updateHeroes(): void {
    const { crew, slots } = this;
    const days = daysToWork();
    const levels = CEBlockBuildingLevel.buildLevel.get(this.buildingId)?.getValues() ?? [];
    // The last level has the most places, and that many are drawn, so the player also sees the
    // ones still locked.
    const most = levels.at(-1)?.heroWorkNum ?? 0;
    copies(this.need('accredit_place'), this.need('place'), Array.from({ length: most }), (cell, _, slot) => {
      const heroId = crew.seats[slot] ?? 0;
      // The first level with more places than this index, which starts at 0. With 1, 1 and 2
      // places on levels 1 to 3, slot 1 opens at level 3.
      const opensAt = levels.find(({ heroWorkNum }) => heroWorkNum > slot)?.level ?? 0;
      // The wait for the feature goes before the shop's level, since until then no place can be
      // used whatever the level.
      const lock = days ? `${days}天后开启` : slot >= slots ? `店铺${opensAt}级解锁` : '';
      fill(cell, {
        marker: [!heroId, `${ART}/work_${lock ? 'lock' : 'add'}`],
        unlock_tip: lock,
        '': () => heroId > 0 && this.toggle(heroId),
      });
      const figure = NodeUtils.need(cell, 'figure');
      // The figure is loaded again only for another hero. On a fresh cell the note is undefined,
      // so even an empty place passes through here once.
      if (figure.bag.hero === heroId) return;
      figure.bag.hero = heroId;
      showFigure(figure, heroId ? GameIconUtils.getHeroSkeletonUrl(heroId) : null);
    });
    // One total per asked attribute over the seated heroes. Seats with 0 are skipped.
    const totals = this.asked.map((_, i) => crew.seats.reduce((sum, id) => sum + (id > 0 ? this.valuesOf(id)[i] : 0), 0));
    // The weaker total alone decides the grade: with 120 and 90 it is the second, and raising the
    // first would change nothing. On a tie the second is taken.
    const weaker = totals[0] < totals[1] ? 0 : 1;
    this.updateEfficientBox(this.asked[weaker], totals[weaker]);
    for (const [i, total] of totals.entries()) this.updateProgress(i, total);
  }

  private updateEfficientBox(attribute: number, total: number): void {
    const { grades, crew } = this;
    const grade = SDStreet.getLevelString(attribute, total, this.buildingId);
    // Without a crew there is no row, so the title and the grade are hidden and the pay reads 0.
    const row = crew.count ? grades.find(({ level }) => level === grade) : undefined;
    for (const i of [0, 1]) {
      // The lowest grade stands in when there is no row, so the icons and units of the two rewards
      // still appear.
      const resId = (row ?? grades[0]).reward[i];
      const [column, time] = WORK_PAY.get(resId) ?? [];
      const amount = row && column ? row[column] : 0;
      fill(this.need(`board_efficient_${i + 1}`), {
        icon: resId ? resIcon(resId) : null,
        num: resId ? `${amount}/${time === E_Timer.Hour ? '小时' : '分钟'}` : '',
      });
    }
    const isTop = grade === grades.at(-1)?.level;
    fill(this, {
      grade_title: !!row,
      grade: row ? grade : '',
      increase_tip: isTop ? '已达到最高效率' : `提升${NAMES[attribute] ?? '未知'}可以提高打工效率`,
    });
  }

  /** The strip moves below its needle. */
  private updateProgress(index: number, total: number): void {
    const attribute = this.asked[index];
    // What each grade asks of this attribute, in the order of grades. A grade without an entry
    // asks 0. The search below expects the needs to rise.
    const needs = this.grades.map(({ level }) => CEBlockProfit.buildAttr.get(this.buildingId)?.get(level)?.get(attribute) ?? 0);
    const box = this.need(`attr_${index + 1}`);
    const strip = NodeUtils.need(box, 'strip');
    fill(box, { name: NAMES[attribute] ?? '未知', total });
    // The first grade still out of reach. For needs of 0, 100 and 300 and a total of 150 this is
    // 2, and -1 once the total is 300 or more.
    const above = needs.findIndex((need) => need > total);
    const last = above < 0 ? needs.length - 1 : Math.max(above - 1, 0);
    // How far the total is on its way to the next grade: (150 - 100) / (300 - 100) = 0.25. It is 0
    // at the top and below the first need, which also avoids reading outside the array.
    const share = above > 0 ? (total - needs[last]) / (needs[above] - needs[last]) : 0;
    // In the example (1 + 0.25) * 150 = 187.5. The grades stand equally far apart, however much
    // their needs differ.
    const reached = (last + share) * GRADE_WIDTH;
    const room = NodeUtils.need(box, 'window').width / 2;
    copies(strip, NodeUtils.need(box, 'mark'), needs, (mark, need, i) => {
      mark.x = i * GRADE_WIDTH;
      fill(mark, { need, level: this.grades[i].level });
      // At the edge only half of it could be read.
      mark.opacity = Math.abs(mark.x - reached) + mark.width / 2 > room ? 0 : 255;
    });
    NodeUtils.need(box, 'attr_progress').width = reached;
    // A slide from an earlier tap could still be running and would pull the strip towards an old
    // total.
    stopMotions(strip);
    animate(strip, [{ to: { x: -reached }, in: 0.3 }]);
  }

  // ---- the work that goes on ----

  private buildWork(): void {
    const { buildingId } = this;
    // The names are in the order of the variables on the left. Changing one list means changing
    // the other.
    const [income, time, speed, receive] = ['income_box', 'work_time_box', 'btn_speed', 'btn_receive'].map((name) => this.need(name));
    showEarned(this.need('income_list'), this.need('income'), buildingId);
    const tellHastened = guideNode(HASTE_LESSON, speed);
    const draw = (): void => {
      income.active = time.active = SDStreet.isWorkingHero(MyServer.sdPlayer, buildingId);
      showWorkTime(this.need('time'), this.need('limit_tip'), buildingId);
      // The guide needs this button for its lesson, so it is shown then even without
      // advertisements.
      speed.active = hasAds() || GuideMain.isInGuideOrWaitToGuide();
      showHaste(speed, buildingId, tellHastened);
    };
    const { WORK_HERO, JOB_TIME, SCHEDULE_TIME } = E_BuildingWorkMgr;
    // Redrawn on changes of the crew, of the two times and of the items held, as haste may depend
    // on them.
    follow(this.need('top'), draw, [BuildingWorkMgr, WORK_HERO, JOB_TIME, SCHEDULE_TIME], ExpendItem);
    const tellReceived = guideNode('street_accredit_receive_reward', receive);
    guideNode('show_accredit_info_box', time);
    // A failed claim is passed on as false, so the lesson does not move on without the reward.
    this.click('btn_receive', async () => tellReceived(!!(await claim('business/building/RecvWorkIncome', { buildingId }))));
    RedPointUtils.setRedPoint(receive, [[E_RedPointType.BuildingCanReceiveProfit, buildingId]]);
  }
}
