// A weapon on its card: one that was just won, or one that is lent and flies to the button of the player's page.
import { AudioMgr } from '../../api/audio/AudioMgr';
import { ISync } from '../../api/event/ISync';
import { NodeUtils } from '../../api/nodes/utils/NodeUtils';
import { PrefabUIWnd } from '../../api/nodes/wnd/PrefabUIWnd';
import { WndMgr } from '../../api/nodes/wnd/WndMgr';
import { CDPlayerWeapon } from '../../data/excel';
import { animate, type SceneNode } from '../../engine';
import { tapAnywhere } from '../kit/closable';
import { fill } from '../kit/fill';
import { GameIconUtils } from '../utils/GameIconUtils';
import { WndUtils } from '../utils/WndUtils';
import { NEW_GUIDE_CONTENT_EVENT, NEW_GUIDE_FIND_NODE_EVENT } from './guideEvents';
import { LENT_WEAPON } from './lentWeapon';

const GROW_SECONDS = 0.618;

/**
 * A won card closes at the first tap, while a lent one first flies away. Either way it ends in
 * destroy, which reports to the caller.
 */
export class WndGuideTrailWeapon extends PrefabUIWnd {
  private closed: ((ok: true) => unknown) | null = null;

  /** Without a weapon it is the lent one. */
  override init(weaponId = 0, closed: ((ok: true) => unknown) | null = null): void {
    this.closed = closed;
    WndUtils.existWndList.push(this);
    this.loadUIPrefab('new_guide/new_guide_trial_weapon', (root) => {
      const weapon = this.need('weapon');
      // Zero stands for the lent weapon, so later tests ask weaponId, while name and picture go by
      // id.
      const id = weaponId || LENT_WEAPON;
      if (weaponId) AudioMgr.playEffect('unlock_weapon');
      fill(this, {
        title: weaponId ? '获得武器' : '武器试用',
        weapon_name: CDPlayerWeapon.getData(id)?.name,
        weapon: GameIconUtils.getWeaponSpr(id),
      });
      for (const node of [weapon, this.need('title_shiyong')])
        animate(node, [{ set: { scale: 0 } }, { to: { scale: 1 }, in: GROW_SECONDS }]);
      animate(this.need('round_light'), [{ by: { angle: -360 }, in: 3 }], { times: Infinity });
      let isTaken = false;
      // A lent card stays open for the flight of about 2.2 seconds (1 + 0.618 + 0.618), so isTaken
      // keeps further taps from starting a second one.
      const take = (): void => {
        if (weaponId) this.close();
        else if (!isTaken) this.flyToPlayer(weapon);
        isTaken = true;
      };
      tapAnywhere(this, root, take);
    });
  }

  /** Into the button that leads to the player's page; where there is none the card only closes. */
  private flyToPlayer(weapon: SceneNode): void {
    this.wndAutoMask = false;
    WndMgr.updateMask();
    fill(this, { round_light: false, title_shiyong: false, weapon_name: false, close_tip: false });
    let button: SceneNode | null = null;
    // The bus is synchronous: whoever shows the button has answered before the next statement
    // reads it. Hidden nodes don't count.
    ISync.dispatch(NEW_GUIDE_FIND_NODE_EVENT, 'enter_player', (node) => {
      if (node?.activeInHierarchy) button = node;
    });
    // Both outcomes end here, so the lesson hears of the arrival even when there was no button to
    // fly to.
    const arrive = (): void => {
      this.close();
      ISync.dispatch(NEW_GUIDE_CONTENT_EVENT, 'play_trial_weapon_move_complete');
    };
    // TypeScript doesn't follow the assignment inside the callback and would take button for null
    // here, hence the cast.
    const target = button as SceneNode | null;
    if (!target) {
      arrive();
      return;
    }
    const { x, y } = NodeUtils.coverNodePos(target, weapon.parent ?? this);
    // The smaller ratio keeps the picture within the button both ways: a weapon of 400 by 200 and
    // a button of 100 by 80 give min(0.25, 0.4) = 0.25, so it lands as 100 by 50.
    const scale = Math.min(target.width / weapon.width, target.height / weapon.height);
    animate(weapon, [{ to: { x, y, scale }, in: 1 }, GROW_SECONDS, { to: { opacity: 0 }, in: GROW_SECONDS }, arrive]);
  }

  override destroy(): boolean {
    const isFirst = super.destroy();
    // Told only when the base class reports true, so a repeated destroy that reports false doesn't
    // call back again.
    if (isFirst) this.closed?.(true);
    return isFirst;
  }
}
