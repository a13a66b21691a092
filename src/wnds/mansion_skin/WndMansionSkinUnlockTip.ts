/*
 * Presents a single look with its picture, through the layout steps of presentSkin, and also
 * provides the picture path that the sale window uses.
 */
import { E_WndPriority } from '../../api/nodes/wnd/E_WndPriority';
import { PrefabUIWnd } from '../../api/nodes/wnd/PrefabUIWnd';
import { WndMgr } from '../../api/nodes/wnd/WndMgr';
import type { CDMansionSkin } from '../../data/excel';
import { fill } from '../kit/fill';
import { presentSkin } from '../player/skin/skinCards';

/**
 * For id 3 this gives images/uis/business/mansion_skin/3/btn_zlpf_3.
 */
export const mansionPicture = (id: number): string => `images/uis/business/mansion_skin/${id}/btn_zlpf_${id}`;

/** Presents a look of the mansion; the title is for one that was just won. */
export class WndMansionSkinUnlockTip extends PrefabUIWnd {
  override init(skinConfig: CDMansionSkin, forPreShow = false): void {
    presentSkin(this, 'ui/mansion_skin/mansion_skin_unlock_tips', skinConfig, () => {
      // The title shows unless the caller asks for a preview; leaving the argument out counts as
      // just won.
      fill(this, { skin_node: mansionPicture(skinConfig.id), title_jllq: !forPreShow });
    });
  }
}

WndMgr.register(WndMansionSkinUnlockTip, E_WndPriority.ImportantTip);
