// Raises one of the player's weapons from star to star.
import { IAsync } from '../../api/event/IAsync';
import { ISync } from '../../api/event/ISync';
import { NodeUtils } from '../../api/nodes/utils/NodeUtils';
import { SuspendTip } from '../../api/nodes/wnd/SuspendTip';
import { StringUtils } from '../../api/utils/StringUtils';
import { CDItemType, CDPlayerProperty, CDPlayerWeapon, type CDWeaponTopped } from '../../data/excel';
import { MyServer } from '../../data/MyServer';
import { E_Weapon, Weapon } from '../../data/struct';
import { Color, type SceneNode } from '../../engine';
import { E_AsyncEvent, E_RedPointType, E_TaskType } from '../../shared/enums';
import { CEWeaponTopped } from '../../shared/excel_extend/weapon';
import { SDPlayer } from '../../shared/server_data/SDPlayer';
import { SDRes } from '../../shared/server_data/SDRes';
import { copies } from '../kit/copies';
import { fill } from '../kit/fill';
import { follow } from '../kit/follow';
import { badgeOfPiece } from '../kit/pieces';
import { ask } from '../kit/requests';
import { GuideWeak } from '../new_guide/GuideWeak';
import { NEW_GUIDE_FIND_NODE_EVENT } from '../new_guide/guideEvents';
import { guideNode, weakNode } from '../new_guide/guideNodes';
import { GameIconUtils, resIcon } from '../utils/GameIconUtils';
import { GameItemUtils } from '../utils/GameItemUtils';
import { RedPointUtils } from '../utils/RedPointUtils';
import { type Gain, type Step, StepTrackWnd } from './StepTrackWnd';
import { WndWeaponUpgradeSuccess } from './WndWeaponUpgradeSuccess';
import { showWeaponSkill, weaponSkill, weaponTier } from './weaponStars';

/**
 * The order counts: advance takes index 1 when the next step is a whole star and index 0 when it
 * is a small one.
 */
const BUTTONS = ['button_rise', 'button_upgrade'];
/**
 * Tasks that this window can fulfil: the buttons are pointed at for them, and they are given up
 * when the weapon has no step left.
 */
const TASKS = [E_TaskType.WeaponEvolveCount, E_TaskType.WeaponEvolveLevel, E_TaskType.WeaponForgingCount];
const SHORT = new Color(0xec, 0x3b, 0x3b);
const ENOUGH = new Color(0x27, 0xbe, 0x1c);

/**
 * Supplies the weapon's side of the star track: where it stands, what comes next, what that costs
 * and what it gives. The inherited class asks for these through place, next, tier, gains, drawMore
 * and advance.
 */
export class WndWeaponUpgradeInterface extends StepTrackWnd {
  protected override readonly shaken = ['previous_num', 'next_num'];
  private weaponId = 0;

  override init(weaponId: number): void {
    this.weaponId = weaponId;
    this.loadUIPrefab('ui/player/weapon_upgrade_interface');
  }

  override initPrefabUI(): void {
    const picture = GameIconUtils.getWeaponSpr(this.weaponId);
    fill(this, { weapon_icon: picture, top_weapon: picture, weapon_name: CDPlayerWeapon.getData(this.weaponId)?.name });
    this.track([Weapon, E_Weapon.TOPPED, E_Weapon.SUB_TOPPED]);
    // Redraws the costs when resources change, even if the weapon's star stays as it is.
    follow(this.need('reward_list'), () => this.drawCosts(), E_AsyncEvent.PlayerResUpdate);
    for (const name of BUTTONS) {
      RedPointUtils.setRedPoint(this.need(name), [[E_RedPointType.weaponCanStrengthen, this.weaponId]]);
      weakNode(this.need(name), TASKS, { angle: 0.01, outside: true });
    }
    // A weapon at its last star can't fulfil such a task, so the pointer is dropped instead of
    // waiting for a step that can't come.
    if (!this.next && TASKS.includes(GuideWeak.taskConfig?.questType ?? 0)) GuideWeak.giveUp();
    guideNode('lock_weapon_upgrade_top_box', this.need('top_box'));
    guideNode('lock_weapon_upgrade_unlock_skill_desc', this.need('unlock_box'));
    // At the last star the lesson skips what it would say about the button.
    ISync.on(NEW_GUIDE_FIND_NODE_EVENT, this, (name, answer) => {
      if (name !== 'lock_weapon_upgrade_button') return;
      // One of the two buttons is looked for by whether it is active at the moment of asking. If
      // neither is, the box for the full star is answered, with true as the second value.
      const button = BUTTONS.map((one) => this.need(one)).find(({ active }) => active);
      if (button) answer?.(button);
      else answer?.(this.need('full_star_box'), true);
    });
  }

  /**
   * The row of the step after the present place; null at the last star. The buttons' costs and the
   * gains are read from it.
   */
  private get row(): CDWeaponTopped | null {
    const { star, small } = this.place;
    return CEWeaponTopped.getNextLevelConfig(this.weaponId, star, small);
  }

  /**
   * A weapon the player doesn't have counts as star 1 with no small star, where a hero would start
   * at 0.
   */
  protected override get place(): Step {
    const weapon = MyServer.sdPlayer.weaponMgr.getWeapon(this.weaponId);
    return { star: weapon?.topped ?? 1, small: weapon?.subTopped ?? 0 };
  }

  /**
   * The table spells its columns topperd and subTopperd, the player's weapon topped and subTopped;
   * the names can't be swapped.
   */
  protected override get next(): Step | null {
    const { row } = this;
    return row && { star: row.topperd, small: row.subTopperd };
  }

  protected override tier(star: number): number {
    return weaponTier(star);
  }

  /** At the last star: what its step has raised. */
  protected override get gains(): readonly Gain[] {
    const { row } = this;
    const { star, small } = this.place;
    // Types and numbers are parallel arrays. At the last star they come from the row of the
    // present place, and if that is missing too, both are empty and no gain is listed.
    const { PropertyType = [], PropertyNum = [] } = row ?? CEWeaponTopped.weaponTopped.get(this.weaponId)?.get(star)?.get(small) ?? {};
    return PropertyType.map((id, i) => {
      const { type: name = '', numType = 1 } = CDPlayerProperty.getData(id) ?? {};
      // With numType 1 the value is shown as it is, otherwise in hundredths of a percent: 250
      // becomes "2.5%". Nothing is rounded, unlike with heroes.
      const text = (value: number): string => (numType === 1 ? `${value}` : `${value / 100}%`);
      const now = SDPlayer.getWeaponToppedAddAttrNum(MyServer.sdPlayer, this.weaponId, id);
      const icon = GameIconUtils.getPlayerPropertyUrl(id, 'white');
      // The row holds the increase, so 120 with a gain of 15 shows 120 and then 135. At the last
      // star the numbers aren't added, and next is null.
      return { icon, name, now: text(now), next: row ? text(now + PropertyNum[i]) : null };
    });
  }

  protected override drawMore(): void {
    const { star } = this.place;
    // The index is added to the star: the first picture shows the weapon as it is, the second one
    // star higher.
    for (const [i, name] of ['previous_weapon', 'next_weapon'].entries())
      GameItemUtils.showWeaponByStar(this.need(name), this.weaponId, star + i);
    const box = this.need('unlock_box');
    // If the next star has no skill of its own, the one of the present star is shown.
    showWeaponSkill(box, weaponSkill(this.weaponId, star + 1) ?? weaponSkill(this.weaponId, star));
    fill(box, { skill_unlock: this.isStarNext, unlock_ready: this.isStarNext });
    // The two exclude each other: costs while there is a next step, the full star box when there
    // is none.
    fill(this, { reward_list: !!this.next, full_star_box: !this.next });
    this.drawCosts();
  }

  private drawCosts(): void {
    // Without a row the lists are empty, so no cells are made and the check below finds nothing
    // short.
    const { expendId = [], expendNum = [] } = this.row ?? {};
    copies(this.need('reward_list'), this.need('reward_item'), expendId, (cell, id, i) => this.drawCost(cell, id, expendNum[i]));
    // Compares the exact numbers, not the shortened ones on show. One resource that falls short
    // greys both buttons.
    const isShort = expendId.some((id, i) => SDRes.getResNum(MyServer.sdPlayer, id) < expendNum[i]);
    for (const name of BUTTONS) this.need(name).gray = isShort;
  }

  private drawCost(cell: SceneNode, id: number, needed: number): void {
    const held = SDRes.getResNum(MyServer.sdPlayer, id);
    const badge = badgeOfPiece(id);
    fill(cell, {
      quality_bg: GameIconUtils.getItemQualityBg(CDItemType.getData(id)?.quality ?? 1),
      icon: resIcon(id),
      score: badge ? [badge, true] : null,
      item_num: `${StringUtils.getBigNumberShow(held)}/${StringUtils.getBigNumberShow(needed)}`,
    });
    // Holding exactly the needed number is enough: 5 of 5 gets ENOUGH, 4 of 5 gets SHORT.
    NodeUtils.need(cell, 'item_num').color = held < needed ? SHORT : ENOUGH;
  }

  protected override async advance(): Promise<boolean> {
    // Done before the request, while isStarNext still speaks of the step being taken; afterwards
    // the other button could be meant.
    GuideWeak.mayBeComplete(this.need(BUTTONS[this.isStarNext ? 1 : 0]));
    const reply = await ask('player/weapon/WeaponEvolve', { weaponId: this.weaponId });
    // Without a reply there is neither a tip nor an event, and the caller learns that the step was
    // not made.
    if (!reply) return false;
    SuspendTip.add('进阶成功');
    // Tells listeners elsewhere that the weapon was raised, so it must not come before the reply.
    IAsync.dispatch(E_AsyncEvent.WeaponStartLevelUpSuccess);
    return true;
  }

  protected override celebrate(): void {
    WndWeaponUpgradeSuccess.open(this.weaponId);
  }
}
