// The weapons: those that the player has, to use and to raise, and those that he could have.

import { Button } from '../../api/nodes/button/Button';
import { ItemCells } from '../../api/nodes/list/ItemCells';
import { NodeUtils } from '../../api/nodes/utils/NodeUtils';
import { SuspendTip } from '../../api/nodes/wnd/SuspendTip';
import { HashMap } from '../../api/struct/HashMap';
import { assign } from '../../api/utils/assign';
import { CDPlayerProperty, CDPlayerWeapon, type CDWeaponLevel, type CDWeaponSkill } from '../../data/excel';
import { MyServer } from '../../data/MyServer';
import { ActivityInfo, E_WeaponMgr, Weapon, WeaponMgr } from '../../data/struct';
import type { SceneNode } from '../../engine';
import {
  E_ActivityId,
  E_AsyncEvent,
  E_CardPoolType,
  E_GameFeature,
  E_RedPointType,
  E_RewardType,
  E_WeaponType,
  E_WeaponUnlockType,
  E_TaskType as T,
} from '../../shared/enums';
import { CEWeaponLevel, CEWeaponSkill, CEWeaponTopped } from '../../shared/excel_extend/weapon';
import { SDWeapon } from '../../shared/server_data/SDWeapon';
import { WndResetWeapon } from '../com/WndResetWeapon';
import { WndPlayerWeaponShare } from '../hero/WndPlayerWeaponShare';
import { WndWeaponUpgradeInterface } from '../hero/WndWeaponUpgradeInterface';
import { EXCLUSIVE, weaponTier } from '../hero/weaponStars';
import { showCost } from '../kit/amounts';
import { copies } from '../kit/copies';
import { fill, orHide } from '../kit/fill';
import { fitPanel } from '../kit/fitPanel';
import { follow, onChange } from '../kit/follow';
import { ask, EACH_TAP } from '../kit/requests';
import { rows } from '../kit/rows';
import { GuideWeak } from '../new_guide/GuideWeak';
import { guideNode, unname, weakNode } from '../new_guide/guideNodes';
import { isLent, LENT_WEAPON } from '../new_guide/lentWeapon';
import { ButtonActiveUtils } from '../utils/ButtonActiveUtils';
import { CommonEffectUtils } from '../utils/CommonEffectUtils';
import { GameDescUtils } from '../utils/GameDescUtils';
import { GameIconUtils } from '../utils/GameIconUtils';
import { GameItemUtils } from '../utils/GameItemUtils';
import { JumpPageUtils } from '../utils/JumpPageUtils';
import { pages } from '../utils/pages';
import { RedPointUtils } from '../utils/RedPointUtils';
import { propertyText } from './amounts';
import { isWeaponTaskCanReceive } from './badges';

/**
 * Detail marks the star button as the guide's target for these tasks, and the level button for the
 * next group.
 */
const STAR_TASKS = [T.WeaponEvolveCount, T.WeaponEvolveLevel, T.WeaponForgingCount];
const LEVEL_TASKS = [T.WeaponLevel, T.WeaponMaxLevel];
/** Those that may name a weapon. */
const NAMING_TASKS = [T.EquipmentWeapon, T.WeaponLevel, T.WeaponEvolveLevel];
export const WEAPON_TASKS = [T.EquipmentWeapon, ...LEVEL_TASKS, ...STAR_TASKS];

const { DiamondBuy, CashBuy, AdUnlock, ActivityUnlock } = E_WeaponUnlockType;
const WAYS: Partial<Record<number, string>> = {
  [DiamondBuy]: '钻石购买',
  [CashBuy]: '招募获取',
  [AdUnlock]: '广告解锁',
  [ActivityUnlock]: '活动获取',
};

/**
 * A way missing from the table gets the fallback text, so the result is a string for whatever
 * number the row holds.
 */
const getWeaponGetWayDesc = (way: number): string => WAYS[way] ?? '啥都没有';
const OWN_SKILL = '<b><color=#512811>专属技能：</c><size = 28><color=#c2461f>';

const weapons = (): WeaponMgr => MyServer.sdPlayer.weaponMgr;

/** The one in use, then those that the player has, then the best. */
export function sortWeaponList(a: number, b: number): number {
  const { useWeaponId } = weapons();
  // Gives -1 when only a passes the test, 1 when only b does and 0 when they are alike, so that ||
  // goes on to the next rule only on a tie.
  const first = (test: (id: number) => boolean): number => Number(test(b)) - Number(test(a));
  const score = (id: number): number => CDPlayerWeapon.getData(id)?.score ?? 0;
  // For two weapons not owned, with scores 50 and 80, the difference of 30 puts the second first.
  // Equal scores fall back to the smaller id, which keeps the order fixed between redraws.
  return first((id) => id === useWeaponId) || first((id) => !!weapons().getWeapon(id)) || score(b) - score(a) || a - b;
}

export function initWeaponBox(page: SceneNode): void {
  GameItemUtils.initBg(NodeUtils.need(page, 'roll_bg'), null, 0xd8a06a, 0xc78c58);
  const share = NodeUtils.need(page, 'button_share');
  fill(share, { '': () => WndPlayerWeaponShare.open() });
  RedPointUtils.setRedPoint(share, [[E_RedPointType.weaponCanActivateResonance]], E_GameFeature.WeaponFeature);
  initWeaponOwnBox(NodeUtils.need(page, 'weapon_own_box'), new Detail(NodeUtils.need(page, 'weapon_show')));
}

/**
 * Filtered and sorted anew at each call, so a weapon just won or put on moves to its place. The
 * filter makes a new array, and the sort works on that.
 */
const listed = (): number[] =>
  CDPlayerWeapon.dataMap
    .getKeys()
    .filter((id) => SDWeapon.isShowWeapon(MyServer.sdPlayer, id))
    .sort(sortWeaponList);

/** Lent ones don't count. */
const levelOf = (id: number): number => (isLent(id) ? 0 : (weapons().getWeapon(id)?.level ?? 0));

/** The weapon with which the quest that is explained goes on, where it is not just any; 0 for none. */
function guidedWeapon(): number {
  // Without a quest both values become 0, and so does the name when param is empty.
  const { questType = 0, param: [named = 0] = [] } = GuideWeak.quest ?? {};
  // The highest level leads: with levels 4, 9 and 9 it is the first of the two nines, since the
  // sort is stable and listed() has ordered them already. A lent weapon counts as level 0 and so
  // falls behind.
  if (questType === T.WeaponMaxLevel) return listed().sort((a, b) => levelOf(b) - levelOf(a))[0];
  // A named weapon counts only if the player has it; otherwise the list's own first choice stands.
  return NAMING_TASKS.includes(questType) && weapons().getWeapon(named) ? named : 0;
}

function initWeaponOwnBox(box: SceneNode, detail: Detail): void {
  // A 0 from guidedWeapon falls through to the first of the list. The choice lives in this
  // closure, shared by the cells, the tap handler and the detail's refresh.
  let chosen = guidedWeapon() || listed()[0];
  const draw = (cell: SceneNode, id: number): void => {
    // The same cell can be drawn again, for another id as well, so its former guide name is taken
    // off before it gets the one for this weapon.
    unname(cell);
    const tellLesson = guideNode(`player_weapon_sel_${id}`, cell);
    const weapon = weapons().getWeapon(id);
    GameItemUtils.showAllForRewardType(cell, id, null, E_RewardType.Weapon, true, false);
    fill(cell, {
      level: weapon ? `Lv.${weapon.level}` : '',
      in_use: !!weapon && id === weapons().useWeaponId,
      lock: !weapon,
      selected: id === chosen,
    });
    Button.setDefaultListener(cell, () => {
      // Set before list.show(), because draw compares each id with it to place the selection
      // frame; the other way round the frame would stay on the old cell.
      chosen = id;
      list.show();
      detail.initWeaponShowBox(id);
      tellLesson();
    });
    RedPointUtils.setRedPoint(cell, [
      [E_RedPointType.weaponCanStrengthen, id],
      [E_RedPointType.weaponCanUpgrade, id],
    ]);
  };
  const template = GameItemUtils.setRewardItemDef(box.child('weapon_cell'));
  // The list follows the set of weapons, the one in use and changes within a single weapon, which
  // cover the level, in_use and lock marks of a cell.
  const on = [[WeaponMgr, E_WeaponMgr.WEAPON, E_WeaponMgr.USE_WEAPON_ID], Weapon] as const;
  const list = rows(box, 'scroll_view_root', template.name, listed, draw, {
    on,
    vertical: false,
    cellDx: 14,
    paddingTop: 10,
    paddingLeft: 8,
  });
  // The callback reads chosen when it runs, so a refresh keeps to the weapon last tapped.
  // ActivityInfo is followed because the unlock box depends on the state of an activity.
  follow(box, () => detail.initWeaponShowBox(chosen), WeaponMgr, Weapon, ActivityInfo);
}

/** All about one weapon, the player's or not. */
class Detail {
  /**
   * The weapon on show, 0 until initWeaponShowBox is first called. The button handlers are set
   * once in the constructor and read this at the tap, so they serve whichever weapon is shown.
   */
  private id = 0;
  private readonly skills: ItemCells<CDWeaponSkill>;
  private readonly tellLent: (weaponId: number) => void;

  constructor(private readonly box: SceneNode) {
    // The names must stay in the order of the variables on the left, since they are matched by
    // position.
    const [use, levelUp, starUp] = ['btn_use', 'btn_level_up', 'btn_star_up'].map((name) => NodeUtils.need(box, name));
    this.tellLent = guideNode('player_weapon_put_on', use, undefined, LENT_WEAPON);
    const tellStars = guideNode('player_main_enter_weapon_upgrade', starUp);
    const list = NodeUtils.need(box, 'weapon_info_box/scroll_view_root');
    this.skills = new ItemCells(list, NodeUtils.need(box, 'desc_box'), showSkill, { cellDy: 8 });
    fitPanel(box, list);
    // A change of the player's resources touches only what a level costs and whether it can be
    // paid, so the rest of the box is left alone.
    onChange(box, () => this.showLevelUp(), E_AsyncEvent.PlayerResUpdate);
    weakNode(use, [T.EquipmentWeapon]);
    weakNode(levelUp, LEVEL_TASKS);
    weakNode(starUp, STAR_TASKS);
    fill(box, {
      btn_use: () => this.use(),
      btn_level_up: () => this.levelUp(),
      btn_reset: () => WndResetWeapon.open(this.id),
      btn_star_up: () => {
        WndWeaponUpgradeInterface.open(this.id);
        tellStars();
      },
    });
  }

  /** A lent weapon is the tutorial's: it puts it on itself, and the server knows of none. */
  private use(): void {
    // The guide is told first and for any weapon; only the request to the server is held back for
    // a lent one.
    this.tellLent(this.id);
    if (!isLent(this.id)) ask('player/weapon/UseWeapon', { weaponId: this.id });
  }

  /**
   * Null both for a weapon the player doesn't have and for one at its highest level. At level 10
   * it looks up row 11, and where the table has none there is no next level.
   */
  private get nextLevel(): CDWeaponLevel | null {
    const weapon = weapons().getWeapon(this.id);
    return (weapon && CEWeaponLevel.weaponLevel.get(this.id)?.get(weapon.level + 1)) ?? null;
  }

  private async levelUp(): Promise<void> {
    if (!this.nextLevel) SuspendTip.add('武器已达最高等级');
    else if ((await ask('player/weapon/WeaponLevelUp', { weaponId: this.id }, EACH_TAP)) && this.box.isValid)
      CommonEffectUtils.shake(NodeUtils.need(this.box, 'weapon_level'));
  }

  initWeaponShowBox(id: number): void {
    const { box } = this;
    // Must come before the helpers below: nextLevel, showAttributes and initWeaponSkillDesc read
    // the id from here and would otherwise show the previous weapon.
    this.id = id;
    RedPointUtils.setRedPoint(NodeUtils.need(box, 'btn_level_up'), [[E_RedPointType.weaponCanUpgrade, id]]);
    RedPointUtils.setRedPoint(NodeUtils.need(box, 'btn_star_up'), [[E_RedPointType.weaponCanStrengthen, id]]);
    const row = CDPlayerWeapon.getData(id);
    const weapon = weapons().getWeapon(id);
    const isUsed = !!weapon && id === weapons().useWeaponId;
    // An owned weapon shows either btn_use or in_use, and one not owned shows get_way_box in place
    // of the buttons. Reset needs a level above 1, as there is nothing to give back at level 1.
    fill(box, {
      weapon_icon: GameIconUtils.getWeaponSpr(id),
      weapon_name: row?.name,
      weapon_level: weapon ? `Lv.${weapon.level}` : '未拥有',
      btn_use: !!weapon && !isUsed,
      in_use: isUsed,
      btn_level_up: !!weapon,
      btn_star_up: !!weapon,
      get_way_box: !weapon,
      btn_reset: !!weapon && weapon.level > 1 && !isLent(id),
    });
    // A weapon not owned is drawn with the stars of a first-tier one, topped 1 and subTopped 0.
    const stars = weaponTier(weapon?.topped ?? 1);
    GameItemUtils.updateStarLayout(NodeUtils.need(box, 'star_layout'), 0, NodeUtils.need(box, 'sub_star'), stars, weapon?.subTopped ?? 0);
    this.showAttributes(weapon);
    this.initWeaponSkillDesc();
    // The two branches fill different boxes: costs for a weapon the player has, the way to get it
    // for one he lacks. With neither a weapon nor a row both are left as they were.
    if (weapon) this.showLevelUp();
    else if (row) this.initWeaponUnlockBox(row);
  }

  private showAttributes(weapon: Weapon | null): void {
    // For a weapon not owned the defaults show what it would add when new, at level 1 and tier 1.
    const { level = 1, topped = 1, subTopped = 0 } = weapon ?? {};
    // A fresh map takes in both tables' values, so the maps of the tables, which every later call
    // reads again, aren't changed. A missing row is passed on as null.
    const added = new HashMap<number, number>();
    HashMap.mergeMap(added, CEWeaponLevel.addAttrNumMap.get(this.id)?.get(level) ?? null);
    HashMap.mergeMap(added, CEWeaponTopped.addAttrNumMap.get(this.id)?.get(topped)?.get(subTopped) ?? null);
    copies(NodeUtils.need(this.box, 'attr_list'), NodeUtils.need(this.box, 'attr_item'), added.getKeys(), (cell, id) =>
      fill(cell, {
        icon: GameIconUtils.getPlayerPropertyUrl(id, 'white'),
        name: CDPlayerProperty.getData(id)?.type,
        num: propertyText(id, added.get(id) ?? 0),
      }),
    );
  }

  private initWeaponSkillDesc(): void {
    this.skills.show(CEWeaponSkill.skillsUI.get(this.id)?.getValues() ?? []);
  }

  /**
   * Also runs on a resource change while a weapon not owned is shown. There is no next level then,
   * so the cost box stays hidden.
   */
  private showLevelUp(): void {
    const next = this.nextLevel;
    fill(this.box, { cost_box: !!next, level_word: next ? '升 级' : '已满级' });
    NodeUtils.need(this.box, 'btn_level_up').gray = !next;
    for (const i of [0, 1, 2]) {
      const cost = NodeUtils.need(this.box, `cost_${i + 1}`);
      // A level that takes two kinds of item shows cost_1 and cost_2 and hides cost_3. The nodes
      // are switched both ways, as the weapon before may have needed more or fewer.
      cost.active = !!next && i < next.expendId.length;
      if (next && cost.active) showCost(cost, next.expendId[i], next.expendNum[i]);
    }
  }

  /**
   * The first param has two uses: for an ad weapon it is the number of ads to watch, and for the
   * jump it is the page to go to. It is 1 when the list is empty.
   */
  private initWeaponUnlockBox({ id, text, activeCondition: way, param: [need = 1] }: CDPlayerWeapon): void {
    const watched = weapons().getAdUnlock(id);
    const isAd = way === AdUnlock;
    const isReady = watched >= need;
    const unlock = (): unknown =>
      isReady ? ask('player/weapon/AdUnlockWeapon', { weaponId: id }) : SuspendTip.add('看广告达到一定数量解锁本武器');
    // Three tasks bring it as well.
    const { sdPlayer } = MyServer;
    // The strict comparison matters: without the activity the value is undefined, not 0, and the
    // weapon doesn't count as a task reward.
    const isTask = id === E_WeaponType.HeiJingQuanBi && sdPlayer.activityMgr.getActivity(E_ActivityId.Weapon_HJQB)?.recvReward === 0;
    // The task's page goes first. The notice about a closed activity comes only for a weapon of
    // that kind whose draw isn't open, and in the other cases the jump is made.
    const go = (): void => {
      if (isTask) pages.weaponActivity.open();
      else if (way === ActivityUnlock && !ButtonActiveUtils.drawPartyState(E_CardPoolType.FeastWeapon)) SuspendTip.add('活动未开启');
      else JumpPageUtils.storePage(need, 0);
    };
    // With 2 of 5 ads watched the bar stands at 0.4 and the text says 2/5. With 7 of 5 the bar is
    // held at 1, while the text still says 7/5.
    fill(this.box, {
      weapon_sp: text,
      get_way_desc: getWeaponGetWayDesc(way),
      get_way_title: way === ActivityUnlock,
      ad_progress: isAd,
      btn_unlock: [isAd, unlock],
      btn_jump: [!isAd || isTask, go],
      jump_mark: isTask && isWeaponTaskCanReceive(sdPlayer),
      'ad_progress/progress': Math.min(watched / need, 1),
      progress_num: `${watched}/${need}`,
    });
    // Gray is only the look of it; a tap still reaches unlock, which then explains what is wanted.
    NodeUtils.need(this.box, 'btn_unlock').gray = !isReady;
    // Both buttons are visible exactly when an ad weapon is also a task reward. They are then set
    // 31 above and below the middle at 0.78 of their size; a single button goes back to the middle
    // at full size.
    const isPair = isAd && isTask;
    for (const [name, y] of [
      ['btn_jump', 31],
      ['btn_unlock', -31],
    ] as const)
      assign(NodeUtils.need(this.box, name), { y: isPair ? y : 0, scale: isPair ? 0.78 : 1 });
  }
}

function showSkill(cell: SceneNode, { weaponId, type, star, skillName, text }: CDWeaponSkill): void {
  const isOwn = type === EXCLUSIVE;
  // A weapon not owned counts as tier 0 here, unlike in the detail's stars, so even a skill of
  // star 1 is locked. With topped at 2, skills of star 1 and 2 are open and 3 is locked.
  const isLocked = star > (weapons().getWeapon(weaponId)?.topped ?? 0);
  fill(cell, {
    desc: text,
    sp_skill_name: orHide(isOwn ? `${OWN_SKILL}${skillName}</color>` : null),
    weapon_skill: orHide(isOwn ? GameIconUtils.getWeaponBattleSpr(weaponId, 'b') : null),
    weapon_quality: orHide(isOwn ? null : GameIconUtils.getWeaponQuality(star, 'skill')),
    lock: isLocked,
    unlock_tip: orHide(isLocked ? `${GameDescUtils.getWeaponQualityDesc(weaponTier(star))}解锁` : null),
  });
}
