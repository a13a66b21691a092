/*
 * Lets the player raise a piece's level, quench its passive skill or recast its random attributes,
 * on three pages with one shared button. `draw` renders the current page from the stored piece,
 * and `costOf` decides both what is shown as the price and whether `act` may go ahead. Requests
 * leave the drawing to the change events that follow them. The set of locked attributes ties the
 * pages' state together: it fixes the recast price, is sent with the request and goes on to the
 * confirmation window.
 */
import { PrefabUIWnd } from '../../../api/nodes/wnd/PrefabUIWnd';
import { SuspendTip } from '../../../api/nodes/wnd/SuspendTip';
import { StringUtils } from '../../../api/utils/StringUtils';
import { CDEquipQuench, CDRecastExpend } from '../../../data/excel';
import { MyServer } from '../../../data/MyServer';
import { type HeroEquip, HeroEquipMgr } from '../../../data/struct';
import { E_AsyncEvent, E_GameFeature, E_GamePlayInfo, E_TaskType } from '../../../shared/enums';
import { CEEquipLevel } from '../../../shared/excel_extend/equipment';
import { attributeIcon, attributeName } from '../../com/itemInfoContent';
import { WndComPlayInfo } from '../../com/WndComPlayInfo';
import { showCost } from '../../kit/amounts';
import { copies } from '../../kit/copies';
import { fill } from '../../kit/fill';
import { fitPanel } from '../../kit/fitPanel';
import { onChange } from '../../kit/follow';
import { ask, EACH_TAP } from '../../kit/requests';
import { Tabs } from '../../kit/Tabs';
import { notTwice, singly } from '../../kit/unhurried';
import { weakNode } from '../../new_guide/guideNodes';
import { CommonEffectUtils } from '../../utils/CommonEffectUtils';
import { FeatureUnLockUtils, isUnlocked } from '../../utils/FeatureUnLockUtils';
import { GameDescUtils } from '../../utils/GameDescUtils';
import { showAttributeRows } from './attributeRows';
import { baseLines, baseValue, showLines, skillLines, skillsOf, suitLines, topLevel } from './equipTexts';
import { HeroEquipUtils } from './HeroEquipUtils';
import { WndHeroEquipRecastConfirm } from './WndHeroEquipRecastConfirm';

/**
 * The values double as indexes into `PAGES` and as endings of node names such as `page_1`, so
 * neither can be renumbered alone.
 */
export enum E_HeroEquipStrengthenPage {
  LevelUp = 0,
  Quench = 1,
  Recast = 2,
}

const { LevelUp, Quench, Recast } = E_HeroEquipStrengthenPage;
/**
 * Must stay in the order of the enum, since `draw` takes the name by `PAGES[page]`. A null feature
 * means that the page needs no unlocking.
 */
const PAGES = [
  { key: LevelUp, name: '升级', task: E_TaskType.HeroEquipLevelCount, feature: null },
  { key: Quench, name: '淬炼', task: E_TaskType.HeroEquipQuenchQualityCount, feature: E_GameFeature.HeroEquipQuench },
  { key: Recast, name: '重铸', task: E_TaskType.HeroEquipRecastQualityCount, feature: E_GameFeature.HeroEquipRecast },
] as const;

/** Costs and button below the attributes. */
const ACTION_ROOM = 186;
/** Of the bonuses of a suit that wait for more pieces. */
const IDLE_OPACITY = 176;

/**
 * Two parallel arrays: the amount at an index belongs to the item at the same index.
 */
interface Cost {
  readonly expendItem: readonly number[];
  readonly expendNum: readonly number[];
}

/**
 * Takes the last key for the highest level, which needs the table in ascending order.
 */
const topQuench = (): number => CDEquipQuench.dataMap.getKeys().at(-1) ?? 0;

/**
 * Not a plain test: on refusal it also tells the player what unlocks the page.
 */
function canEnter(feature: E_GameFeature | null): boolean {
  if (!feature || isUnlocked(feature)) return true;
  SuspendTip.add(`${FeatureUnLockUtils.getUnlockTipString(MyServer.sdPlayer, feature)}！`);
  return false;
}

export class WndHeroEquipStrengthen extends PrefabUIWnd {
  override fullScreen = true;
  private equipId = 0;
  /**
   * Guards quenching, where an extra tap would cost resources again; levelling is meant to take
   * repeated taps and goes without it.
   */
  private readonly isMeant = singly();
  private readonly isLockMeant = notTwice();
  private equipList: readonly number[] = [];
  /**
   * Null until the prefab is loaded, hence the fallbacks to `LevelUp`.
   */
  private tabs: Tabs<E_HeroEquipStrengthenPage> | null = null;
  /** Keys of the random attributes that a recast leaves alone. */
  private readonly lockIndexList = new Set<number>();

  /** `equipList`: the pieces that the arrows lead to. */
  override init(initEquipId: number, equipList: readonly number[] = [initEquipId], pageIndex = LevelUp): void {
    this.equipId = initEquipId;
    this.equipList = equipList;
    this.loadUIPrefab('ui/hero/equip/wnd_hero_equip_strengthen', () => {
      this.click('btn_back', () => this.close());
      fitPanel(this.need('page'), this.need('attribute_list'), ACTION_ROOM);
      this.click('btn_more', () => WndComPlayInfo.open(E_GamePlayInfo.HeroEquipStrength));
      this.click('btn_prev', () => this.leaf(-1));
      this.click('btn_next', () => this.leaf(1));
      this.click('btn_action', () => this.act());
      const tabs = PAGES.map(({ key, feature }) => ({ key, button: `page_${key}`, enter: () => canEnter(feature) }));
      this.tabs = new Tabs<E_HeroEquipStrengthenPage>(this, tabs, pageIndex, this.draw);
      for (const { key, task, feature } of PAGES) {
        const tab = this.need(`page_${key}`);
        if (feature) FeatureUnLockUtils.lockFeatureBtnInMain(tab, feature);
        // The hand goes in two steps. For a quench quest on the level page it points to the quench
        // tab; once that page is open, this test fails and the next one moves the hand to the
        // button.
        weakNode(tab, [task], { test: () => this.tabs?.key !== key });
        weakNode(this.need('btn_action'), [task], { test: () => this.tabs?.key === key });
      }
      onChange(this, this.draw, HeroEquipMgr, E_AsyncEvent.PlayerResUpdate);
    });
  }

  private get sdEquip(): HeroEquip | null {
    return HeroEquipUtils.getEquip(this.equipId);
  }

  private leaf(by: 1 | -1): void {
    // Pieces may have gone since the list was made. From 11 in 11, 12, 13 with 12 gone, the next
    // is 13. Beyond either end the lookup gives undefined, and a tip appears instead.
    const list = this.equipList.filter((id) => HeroEquipUtils.getEquip(id));
    const next = list[list.indexOf(this.equipId) + by];
    if (next === undefined) {
      SuspendTip.add(by < 0 ? '已到达最前一个装备！' : '已到达最后一个装备！');
      return;
    }
    this.equipId = next;
    // The keys belong to the attributes of the previous piece and mean nothing for the next one.
    this.lockIndexList.clear();
    this.draw();
  }

  private readonly draw = (page = this.tabs?.key ?? LevelUp): void => {
    const equip = this.sdEquip;
    if (!equip) {
      this.close();
      return;
    }
    HeroEquipUtils.showEquipItem(this.need('equip_tatoon/equipment_item'), equip);
    fill(this, {
      page_title: `装备${PAGES[page].name}`,
      equip_name: equip.basicConfig?.name,
      'btn_action/text': PAGES[page].name,
      level_up: page === LevelUp,
      quench: page === Quench,
      random_item: page !== Quench && equip.getRandomAttrKeys().length > 0,
    });
    showLines(this.need('left_info'), page === Quench ? baseLines(equip) : skillLines(equip));
    showLines(this.need('right_info'), suitLines(equip), IDLE_OPACITY);
    if (page === LevelUp) this.drawLevel(equip);
    // The `else` belongs to this condition alone, so the level page lists the random attributes
    // too, though without locks.
    if (page === Quench) this.drawQuench(equip);
    else
      showAttributeRows(this.need('random_item/list'), equip, equip.getRandomAttrKeys(), equip.getRandomAttrValues(), {
        ...(page === Recast && { locks: this.lockIndexList, toggle: (key: number) => this.toggle(key) }),
      });
    const { expendItem = [], expendNum = [] } = this.costOf(equip, page) ?? {};
    // Gray, but still open to taps: `act` then explains why nothing can be done.
    this.need('btn_action').gray = !this.costOf(equip, page);
    copies(this.need('cost_list'), this.need('cost_item'), expendItem, (cell, id, i) => showCost(cell, id, expendNum[i]));
  };

  private drawLevel(equip: HeroEquip): void {
    const { level, basicConfig } = equip;
    const { proType = 0, proId = 0 } = basicConfig ?? {};
    const top = topLevel(equip);
    // At level 9 of 10 both values and the arrow are shown, and the next level reads 10. At level
    // 10 the arrow and the current level disappear, and the `Math.min` below keeps the text at 10
    // instead of 11.
    const hasNext = level < top;
    const value = (at: number): string => StringUtils.getBigNumberShow(baseValue(equip, at));
    fill(this.need('level_up'), {
      icon: attributeIcon(proType, proId),
      name: attributeName(proType, proId),
      value: value(level),
      arrow: hasNext,
      next_value: hasNext ? [value(level + 1), true] : null,
    });
    fill(this.need('level_tip'), {
      cur_level: hasNext ? [`${level}级`, true] : null,
      equip_upgrade: hasNext,
      next_level: `${Math.min(level + 1, top)}级`,
    });
  }

  /** Only the first skill is told of; all of them grow. */
  private drawQuench(equip: HeroEquip): void {
    const [skill] = skillsOf(equip);
    const { quenchLevel } = equip;
    // Undefined without a skill and empty at the top level; in both cases the new side is hidden.
    const next = skill && CDEquipQuench.getData(quenchLevel + 1);
    fill(this.need('quench'), {
      tip_max_level: `装备的被动技能最多可淬炼至${topQuench()}级`,
      // Where nothing can be quenched the chance is 0.
      success_rate: `成功率：${StringUtils.toFixedWithoutEndZero((next?.successRate ?? 0) / 100)}%`,
      no_skill: !skill,
      list: !!skill,
      arrow_green_2: !!next,
      new_level: !!next,
    });
    // Reads `skill` without a check, so it may be called just where one exists; `next` implies
    // that.
    const tell = (row: string, level: number): void =>
      fill(this.need(row), { name: `${skill.name}Lv${level}`, desc: GameDescUtils.getHeroEquipSkillDesc(skill, level) });
    if (skill) tell('old_level', quenchLevel);
    if (next) tell('new_level', quenchLevel + 1);
  }

  private toggle(key: number): void {
    if (!this.isLockMeant(key)) return;
    // `delete` reports whether the key was there, so it unlocks and tests in one step; if it was
    // not, the key is added.
    const isLocked = this.lockIndexList.delete(key);
    if (!isLocked) this.lockIndexList.add(key);
    SuspendTip.add(isLocked ? '词条已解锁，重铸可能改变该词条！' : '该词条已锁定，重铸不会改变该词条！');
    // The number of locks sets the recast price, so costs and button have to be drawn again.
    this.draw();
  }

  // ---- doing it ----

  /** Null when there is nothing left to do. */
  private costOf(equip: HeroEquip, page: E_HeroEquipStrengthenPage): Cost | null {
    // The row of the level to be reached, not of the present one; at the top there is none.
    if (page === LevelUp) return CEEquipLevel.levelConfig.get(equip.basicConfig?.color)?.get(equip.level + 1) ?? null;
    if (page === Quench) return skillsOf(equip).length ? CDEquipQuench.getData(equip.quenchLevel + 1) : null;
    // At least one attribute must stay free. Of three with two locked, the price is the row of key
    // 2; with all three locked there is none.
    return this.lockIndexList.size < equip.getRandomAttrKeys().length ? CDRecastExpend.getData(this.lockIndexList.size) : null;
  }

  private async act(): Promise<void> {
    const equip = this.sdEquip;
    const page = this.tabs?.key ?? LevelUp;
    if (!equip) return;
    // An undecided recast comes before any question of price. It opens without locks, and the
    // window then derives them from what was left unchanged.
    if (page === Recast && MyServer.sdPlayer.heroMgr.heroEquipMgr.noConfirmEquipId) WndHeroEquipRecastConfirm.open();
    else if (!this.costOf(equip, page)) SuspendTip.add(whyNot(equip, page));
    else if (page === LevelUp) await this.levelUp(equip.id);
    else if (page === Recast) await recast(equip.id, new Set(this.lockIndexList));
    else if (this.isMeant()) await quench(equip);
  }

  private async levelUp(equipId: number): Promise<void> {
    // The window may have been closed while the request was under way, and its nodes must not be
    // touched then.
    if ((await ask('hero/equip/HeroEquipLevelUp', { equipId }, EACH_TAP)) && !this.destroyed)
      CommonEffectUtils.shake(this.need('level_up/value'));
  }
}

/** A failure costs as much, and leaves the level as it was. */
async function quench({ id: equipId, quenchLevel }: HeroEquip): Promise<void> {
  // A positive answer means that the attempt was made, not that it succeeded. The level was copied
  // out before the request, so comparing it with the stored piece tells the two outcomes apart.
  if (await ask('hero/equip/HeroEquipQuench', { equipId }))
    SuspendTip.add((HeroEquipUtils.getEquip(equipId)?.quenchLevel ?? 0) > quenchLevel ? '淬炼成功' : '淬炼失败');
}

/**
 * Gets a copy of the locks from `act`, so changes on the page during the request do not reach the
 * confirmation window.
 */
async function recast(equipId: number, locks: ReadonlySet<number>): Promise<void> {
  if (await ask('hero/equip/HeroEquipRecast', { equipId, lockArr: [...locks] }, 'recast')) WndHeroEquipRecastConfirm.open(locks);
}

/**
 * Mirrors the branches of `costOf` and holds only after that has returned nothing: for a recast,
 * having attributes then means that all of them are locked.
 */
function whyNot(equip: HeroEquip, page: E_HeroEquipStrengthenPage): string {
  if (page === LevelUp) return '装备已达最高等级';
  if (page === Quench) return skillsOf(equip).length ? '被动技能已达最高等级' : '该装备没有被动技能';
  return equip.getRandomAttrKeys().length ? '请至少保留一条未锁定的词条' : '该装备没有附加属性';
}
