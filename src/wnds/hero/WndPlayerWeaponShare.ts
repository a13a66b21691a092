// Groups of weapons that grow stronger together.
import { NodeUtils } from '../../api/nodes/utils/NodeUtils';
import { PrefabUIWnd } from '../../api/nodes/wnd/PrefabUIWnd';
import { CDPlayerProperty } from '../../data/excel';
import { MyServer } from '../../data/MyServer';
import { E_WeaponMgr, WeaponMgr } from '../../data/struct';
import { Color, type SceneNode } from '../../engine';
import { E_PlayerPropertyId, E_RedPointType } from '../../shared/enums';
import { CEWeaponResonance } from '../../shared/excel_extend/weapon';
import { SDWeapon } from '../../shared/server_data/SDWeapon';
import { closable } from '../kit/closable';
import { copies } from '../kit/copies';
import { fill } from '../kit/fill';
import { follow } from '../kit/follow';
import { ask } from '../kit/requests';
import { rows } from '../kit/rows';
import { GameIconUtils } from '../utils/GameIconUtils';
import { GameItemUtils } from '../utils/GameItemUtils';
import { RedPointUtils } from '../utils/RedPointUtils';
import { byReadiness, E_ResonanceState, listedResonances, type Resonance, resonanceOf } from './resonances';

const { Health, Attack, HealthPercentage, AttackPercentage } = E_PlayerPropertyId;
/**
 * The order matters: the entry at index 0 fills total_name_1 and total_num_1, and so on up to 4.
 */
const TOTALS = [
  [Health, '生命值'],
  [Attack, '攻击力'],
  [HealthPercentage, '生命百分比'],
  [AttackPercentage, '攻击百分比'],
] as const;
const SHORT = new Color(0xe0, 0x3f, 0x3f);
const ENOUGH = new Color(0x30, 0x9f, 0x28);
/**
 * The list and the totals both watch this, so a raised resonance refreshes the two together.
 */
const CHANGES = [WeaponMgr, E_WeaponMgr.RESONANCE] as const;

/** Rates are over 10000. */
const amount = (property: number, value: number): string =>
  CDPlayerProperty.getData(property)?.numType === 1 ? `+${value}` : `+${value / 100}%`;

/**
 * Lists the resonances, with the sum of their bonuses in a box of its own. The rows ask the server
 * themselves and change nothing here; the window is redrawn when the player's resonance data
 * changes.
 */
export class WndPlayerWeaponShare extends PrefabUIWnd {
  override init(): void {
    this.loadUIPrefab('ui/player/player_weapon_resonance');
  }

  override initPrefabUI(): void {
    closable(this);
    const types = listedResonances();
    // A type without a resonance is dropped by the empty array. The types are taken once, but
    // their state and the order are worked out anew on each call.
    const list = (): Resonance[] => types.flatMap((type) => resonanceOf(type) ?? []).sort(byReadiness);
    rows(this, 'scroll_view_root', 'resonance_item', list, drawResonance, { on: [CHANGES], cellDy: 10, paddingTop: 4, panel: 'main_box' });
    const showTotals = (): void => {
      for (const [i, [id, name]] of TOTALS.entries())
        fill(this, {
          [`total_name_${i + 1}`]: name,
          [`total_num_${i + 1}`]: amount(id, SDWeapon.getWeaponResonanceAddNum(MyServer.sdPlayer, id)),
        });
    };
    follow(this.need('total_box'), showTotals, CHANGES);
  }
}

/**
 * Fills one row of the list. Level 0 means not yet activated: the lock and btn_activate are shown,
 * and from level 1 on btn_strengthen takes their place.
 */
function drawResonance(cell: SceneNode, { type, level, row, next, state }: Resonance): void {
  // A row may name several properties, but the first one alone is shown, with 0 if there is none.
  const [property = 0] = row.propertyType;
  const bonus = CEWeaponResonance.addAttrNumMap.get(type)?.get(row.resonanceLevel)?.get(property) ?? 0;
  // Decides both the grey buttons and whether a tap sends anything.
  const canGo = state !== E_ResonanceState.notReachCondition;
  // Both buttons send the same request, so activating and strengthening differ just in their
  // label. If the condition isn't met, the tap ends here without a request.
  const go = (): unknown => canGo && ask('player/weapon/WeaponResonance', { resonanceTypeId: type });
  fill(cell, {
    resonance_name: row.name,
    resonance_level: `${row.resonanceLevel}级`,
    attr_icon: GameIconUtils.getPlayerPropertyUrl(property, 'white'),
    attr_text: `${CDPlayerProperty.getData(property)?.type ?? ''}${amount(property, bonus)}`,
    btn_strengthen: [level > 0, go],
    'btn_strengthen/text': next ? '加 强' : '已满级',
    btn_activate: [level === 0, go],
    icon_lock: level === 0,
  });
  // Both get the grey and the mark, though the level lets just one of them be seen.
  for (const name of ['btn_strengthen', 'btn_activate']) {
    const button = NodeUtils.need(cell, name);
    button.gray = !canGo;
    RedPointUtils.setRedPoint(button, [[E_RedPointType.weaponCanActivateResonance, type]]);
  }
  copies(NodeUtils.need(cell, 'weapon_list'), NodeUtils.need(cell, 'weapon_cell'), row.weaponId, (one, id) => {
    GameItemUtils.showWeaponByStar(NodeUtils.need(one, 'weapon_item'), id, row.needStar);
    const weapon = MyServer.sdPlayer.weaponMgr.getWeapon(id);
    // Owning the weapon isn't enough; it must also have the star this resonance asks for.
    const isThere = !!weapon && weapon.topped >= row.needStar;
    // The level wanted is that of the next step, not of the present one. At the last step it is 0.
    const needed = next?.needLevel ?? 0;
    // Three cases: ready weapons show their level, such as "等级 12/20", owned ones with too few
    // stars say so, and the rest are not owned.
    const text = isThere ? `等级 ${weapon.level}/${needed}` : weapon ? '星级不足' : '未获得';
    // Once there is no next level a ready weapon needs no text, so it is hidden. A missing or too
    // weak one keeps its text.
    fill(one, { weapon_text: [!isThere || !!next, text] });
    // Reaching the level exactly is enough: 20/20 gets ENOUGH, 12/20 gets SHORT, as do the two
    // texts without a level.
    NodeUtils.need(one, 'weapon_text').color = isThere && weapon.level >= needed ? ENOUGH : SHORT;
  });
}
