// Heroes or weapons that the player had already have become pieces.
import { NodeUtils } from '../../api/nodes/utils/NodeUtils';
import type { GameReward } from '../../data/struct';
import type { SceneNode } from '../../engine';
import { E_RewardType } from '../../shared/enums';
import { SDHero } from '../../shared/server_data/SDHero';
import { SDWeapon } from '../../shared/server_data/SDWeapon';
import { copies } from '../kit/copies';
import { fill } from '../kit/fill';
import { flash } from '../kit/motions';
import { GameItemUtils } from '../utils/GameItemUtils';

/** Fills "piece_tip", which fades by itself. */
export function showPieceChangeTip(root: SceneNode, ids: readonly number[], isWeapon: boolean, reward: GameReward): void {
  // The root may be gone by the time this is called, and without ids there is nothing to tell.
  if (!root.isValid || !ids.length) return;
  const tip = NodeUtils.need(root, 'piece_tip');
  fill(tip, { piece_word: isWeapon ? '已有武器转化为碎片' : '已有格斗家转化为碎片' });
  // Each id gets one row, however often it came: [7, 7, 9] makes two rows, for 7 and 9.
  copies(NodeUtils.need(tip, 'piece_list'), NodeUtils.need(tip, 'piece_row'), [...new Set(ids)], (row, id) => {
    const pieceId = isWeapon ? SDWeapon.getWeaponPieceId(id) : SDHero.getHeroPieceId(id);
    const show = (name: string, kind: E_RewardType, what: number, count: number | null): void =>
      GameItemUtils.showAllForRewardType(GameItemUtils.setRewardItemDef(NodeUtils.need(row, name)), what, count, kind, true, isWeapon);
    show('thing', isWeapon ? E_RewardType.Weapon : E_RewardType.Hero, id, null);
    // The number is what the whole reward holds of this piece. That is why repeated ids must be
    // merged above: a second row would show the same total again.
    show('pieces', E_RewardType.Res, pieceId, reward.getRes(pieceId));
  });
  // Comes last, when the rows are already filled, so that the tip does not appear with old
  // contents.
  flash(tip, 1.5);
}
