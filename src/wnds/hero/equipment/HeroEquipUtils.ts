// What all screens of hero equipment share, and what badges and the tutorial's hand ask about it.
import { NodeUtils } from '../../../api/nodes/utils/NodeUtils';
import { HashMap } from '../../../api/struct/HashMap';
import { ITimer } from '../../../api/timer/ITimer';
import { MyServer } from '../../../data/MyServer';
import type { Hero, HeroEquip, Player } from '../../../data/struct';
import type { SceneNode } from '../../../engine';
import { E_GameFeature, E_HeroEquipPart, E_RedPointType, E_RewardType, E_TaskType } from '../../../shared/enums';
import { SDHero } from '../../../shared/server_data/SDHero';
import { isOpenTo, priceOfEquipLevel } from '../../../shared/server_data/terms';
import { ItemInfo } from '../../com/ItemInfo';
import { fill } from '../../kit/fill';
import { onPress } from '../../kit/hold';
import { GuideWeak } from '../../new_guide/GuideWeak';
import { isUnlocked } from '../../utils/FeatureUnLockUtils';
import { GameItemUtils } from '../../utils/GameItemUtils';
import type { RedPointCondition } from '../../utils/red_point/rules';
import { readPairs, writePairs } from '../../utils/storedPairs';

export const PARTS = [E_HeroEquipPart.Weapon, E_HeroEquipPart.Ornament, E_HeroEquipPart.Coat, E_HeroEquipPart.Pants];
export const EQUIP_TASKS = [
  E_TaskType.HeroEquipLevelCount,
  E_TaskType.HeroEquipSynthesisQualityCount,
  E_TaskType.HeroEquipQuenchQualityCount,
  E_TaskType.HeroEquipRecastQualityCount,
];

/** Those that are done on one piece. */
export const STRENGTHEN_TASKS = EQUIP_TASKS.filter((task) => task !== E_TaskType.HeroEquipSynthesisQualityCount);

const STORED = 'equipmentClickTime_';
/** Nothing is worn there. */
const NO_COLOUR = -1;

type Column = 'color' | 'part' | 'camp';
const column = (equip: HeroEquip, name: Column): number => equip.basicConfig?.[name] ?? 0;

export class HeroEquipUtils {
  /** When the player last looked at a piece, by its id. */
  static readonly equipmentClickTime = new HashMap<number, number>();
  /** The best colour of all pieces that nobody wears, by part and camp. */
  private static readonly bestFree = new Map<string, number>();
  private static bestFreeFor: Player | null = null;
  private static bestFreeFrame = -1;

  static getEquip(equipId: number): HeroEquip | null {
    return MyServer.sdPlayer.heroMgr.heroEquipMgr.getHeroEquip(equipId);
  }

  static isEquipCanLevelUp(equip: HeroEquip | number): boolean {
    const found = typeof equip === 'number' ? HeroEquipUtils.getEquip(equip) : equip;
    return isOpenTo(MyServer.sdPlayer, priceOfEquipLevel(found));
  }

  /**
   * A piece that nobody wears has a better colour than the hero's own of that part. Badges ask this for the whole team at once.
   * Before the relics open there is no tab to put it on.
   */
  static isHeroHaveBattleEquip(heroId: number): boolean {
    const hero = MyServer.sdPlayer.heroMgr.getHero(heroId);
    if (!hero || !isUnlocked(E_GameFeature.TimeSpaceRelics)) return false;
    HeroEquipUtils.findBestFree();
    const camps = [0, hero.basicConfig?.camp ?? 0];
    return PARTS.some((part) => {
      const worn = HeroEquipUtils.getEquip(hero.getEquip(part));
      const colour = worn ? column(worn, 'color') : NO_COLOUR;
      return camps.some((camp) => (HeroEquipUtils.bestFree.get(`${part}_${camp}`) ?? NO_COLOUR) > colour);
    });
  }

  /** What marks a hero for the sake of his equipment. Only the battle team is called to put on better pieces. */
  static marksOf(heroId: number): readonly RedPointCondition[] {
    const canWearBetter = (): boolean =>
      SDHero.isHeroOnDefBattleTeam(MyServer.sdPlayer, heroId) && HeroEquipUtils.isHeroHaveBattleEquip(heroId);
    return [[E_RedPointType.HeroEquip_WearEquipCanStrengthen, heroId], [canWearBetter]];
  }

  static canTeamWearBetter(): boolean {
    const { heroMgr } = MyServer.sdPlayer;
    return !!heroMgr.getHeroTeam(heroMgr.onBattleTeam)?.getHeroValues().some(HeroEquipUtils.isHeroHaveBattleEquip);
  }

  private static findBestFree(): void {
    const { bestFree } = HeroEquipUtils;
    if (HeroEquipUtils.bestFreeFrame === ITimer.getFrame() && HeroEquipUtils.bestFreeFor === MyServer.sdPlayer) return;
    HeroEquipUtils.bestFreeFrame = ITimer.getFrame();
    HeroEquipUtils.bestFreeFor = MyServer.sdPlayer;
    bestFree.clear();
    for (const { heroId, basicConfig: row } of MyServer.sdPlayer.heroMgr.heroEquipMgr.getHeroEquipValues()) {
      if (heroId || !row) continue;
      const key = `${row.part}_${row.camp}`;
      bestFree.set(key, Math.max(row.color, bestFree.get(key) ?? NO_COLOUR));
    }
  }

  /** The first hero who passes: of the starting team, then of the list. With `fallback` somebody is found unless there is nobody. */
  static selectHeroByStarFirstInPrev(test: (hero: Hero | null) => boolean, list: () => readonly number[], fallback = true): number {
    const { heroMgr } = MyServer.sdPlayer;
    const seated = SDHero.getStartingTeam(MyServer.sdPlayer);
    const others = list();
    const found = [...seated, ...others].find((id) => test(heroMgr.getHero(id)));
    return found ?? (fallback ? (seated[0] ?? others[0] ?? 0) : 0);
  }

  /** The piece is one with which the quest that is being explained can go on. */
  static checkEquipCanWeakGuide(equip: HeroEquip | null): boolean {
    const quest = GuideWeak.taskConfig;
    if (!equip || !quest) return false;
    switch (quest.questType) {
      case E_TaskType.HeroEquipSynthesisQualityCount:
        return true;
      case E_TaskType.HeroEquipLevelCount:
        return equip.level < quest.target;
      case E_TaskType.HeroEquipQuenchQualityCount:
      case E_TaskType.HeroEquipRecastQualityCount:
        return column(equip, 'color') >= quest.param[0];
      default:
        return false;
    }
  }

  /** Fills a cell. With `click` a tap does that, and a long press tells about the piece. */
  static showEquipItem(cell: SceneNode, equip: HeroEquip, click?: (() => unknown) | null): void {
    GameItemUtils.showEquipmentItem(cell, equip.configId);
    if (!equip.basicConfig) return;
    cell.active = true;
    fill(cell, { level: [true, `Lv.${equip.level}`] });
    if (!click) return;
    const held = (): void => ItemInfo.add(NodeUtils.need(cell, 'icon'), equip.id, false, null, E_RewardType.HeroEquipment);
    onPress(cell, { click, held, released: ItemInfo.destroyItem });
  }

  // ---- taps ----

  static loadEquipmentClickTime(): void {
    const { equipmentClickTime: times } = HeroEquipUtils;
    times.clear();
    for (const [id, time] of readPairs(STORED)) if (typeof id === 'number' && typeof time === 'number') times.put(id, time);
  }

  /** Pieces that are gone are forgotten. */
  static saveEquipmentClickTime(): void {
    const { equipmentClickTime: times } = HeroEquipUtils;
    for (const id of [...times.getKeys()]) if (!HeroEquipUtils.getEquip(id)) times.remove(id);
    writePairs(STORED, times);
  }

  // ---- orders ----

  static cmpQuality(a: HeroEquip, b: HeroEquip): number {
    return column(b, 'color') - column(a, 'color') || b.level - a.level || a.configId - b.configId || a.id - b.id;
  }

  static cmpLevel(a: HeroEquip, b: HeroEquip): number {
    return b.level - a.level || HeroEquipUtils.cmpQuality(a, b);
  }

  static cmpPart(a: HeroEquip, b: HeroEquip): number {
    return column(a, 'part') - column(b, 'part') || HeroEquipUtils.cmpQuality(a, b);
  }

  static cmpCamp(a: HeroEquip, b: HeroEquip): number {
    return column(a, 'camp') - column(b, 'camp') || HeroEquipUtils.cmpQuality(a, b);
  }
}
