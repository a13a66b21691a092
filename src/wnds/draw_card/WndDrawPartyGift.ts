/*
 * Shows the gifts of one card pool in a window of its own: init keeps the pool and asks for the
 * layout, and once that is there the drawing is left to showPoolGifts.
 */
import { NodeUtils } from '../../api/nodes/utils/NodeUtils';
import { PrefabUIWnd } from '../../api/nodes/wnd/PrefabUIWnd';
import type { SceneNode } from '../../engine';
import { E_CardPoolType } from '../../shared/enums';
import { showPoolGifts } from './poolTasks';

/** Gifts that are sold during a feast. */
export class WndDrawPartyGift extends PrefabUIWnd {
  private pool = E_CardPoolType.FeastHero;

  override init(pool: E_CardPoolType): void {
    this.pool = pool;
    this.loadUIPrefab('ui/draw_card/draw_party_gift');
  }

  override initPrefabUI(node: SceneNode): void {
    NodeUtils.touchNodesOutside([this.need('main_box')], this);
    showPoolGifts(node, this.pool);
  }
}
