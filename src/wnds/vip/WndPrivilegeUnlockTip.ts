/*
 * Tells the player how to unlock a battle convenience and takes him to the page where he can get
 * it. The feature given to init chooses the texts once the prefab has loaded. Two features share
 * one layout, with a player level as the other way, and lead to the welfare page; automatic
 * forwarding has texts of its own and leads to the VIP page. Both paths end in the same go button.
 */
import { PrefabUIWnd } from '../../api/nodes/wnd/PrefabUIWnd';
import { E_JumpType, E_VipPrivilegeType, E_VipType } from '../../shared/enums';
import { CEVipLevelPrivilege } from '../../shared/excel_extend/vip';
import { closable } from '../kit/closable';
import { fill } from '../kit/fill';
import { GameIconUtils } from '../utils/GameIconUtils';
import { JumpPageUtils } from '../utils/JumpPageUtils';
import { openingLevel } from './conveniences';

export enum E_VipUnlockFeature {
  OneClickForward = 1,
  BattleSpeedUp = 2,
  ChapterAutoForward = 3,
}

const { BattleAutoForward, BattleSpeedUp, FastPassMiniBoos } = E_VipPrivilegeType;
const USUAL_LEVEL = 5;

export class WndPrivilegeUnlockTip extends PrefabUIWnd {
  override init(feature: E_VipUnlockFeature, _unused?: unknown): void {
    this.loadUIPrefab('ui/business/privilege_unlock_tip', () => {
      closable(this);
      // The last branch takes every other value, so an unknown feature shows the one-click texts.
      if (feature === E_VipUnlockFeature.ChapterAutoForward) this.showAssociation();
      else if (feature === E_VipUnlockFeature.BattleSpeedUp)
        this.show(BattleSpeedUp, '2倍战斗加速功能', `或馆长等级达到${openingLevel('doubleSpeed')}级解锁`);
      else this.show(FastPassMiniBoos, '一键前进功能', `或者馆长等级达到${openingLevel('oneKeyForward')}级解锁`);
    });
  }

  private show(privilege: E_VipPrivilegeType, name: string, other: string): void {
    fill(this, { privilege_pic: GameIconUtils.getPrivilegeIcon(privilege), feature_name: name, other_way: other });
    this.lead(E_JumpType.WelfarePrivilege, E_VipType.MonthVip);
  }

  private showAssociation(): void {
    fill(this, {
      privilege_pic: GameIconUtils.getPrivilegeIcon(BattleAutoForward),
      heading: '格斗家协会等级\n达到大师5后解锁',
      feature_name: '自动挂机功能',
      other_way: null,
      btn_word: '前往协会',
    });
    // The fallback of 5 steps in when the table has no level for this privilege, and also when
    // that level is 0.
    this.lead(E_JumpType.VIP, CEVipLevelPrivilege.minLevel.get(BattleAutoForward) || USUAL_LEVEL);
  }

  private lead(type: E_JumpType, param: number): void {
    // The window closes only if the jump reports success; otherwise it stays open.
    this.click('btn_go', () => JumpPageUtils.storePage(type, param, (ok) => ok && this.close()));
  }
}
