// What a tap on a cell tells of the thing in it. It lies beside the cell, above everything, until the player touches anything else.
import { IAsync } from '../../api/event/IAsync';
import { ISync } from '../../api/event/ISync';
import { Loader } from '../../api/io/Loader';
import { MyNode } from '../../api/nodes/MyNode';
import { NodeUtils } from '../../api/nodes/utils/NodeUtils';
import { E_WndPriority } from '../../api/nodes/wnd/E_WndPriority';
import { WndMgr } from '../../api/nodes/wnd/WndMgr';
import { ITimer } from '../../api/timer/ITimer';
import { type NodeTouch, Prefab, type SceneNode, TextLabel } from '../../engine';
import { E_RewardType, E_SyncEvent } from '../../shared/enums';
import { GameParamUtils } from '../utils/GameParamUtils';
import { initEquipmentInfo, initTitleAndFrame, showItem, showPopularity } from './itemInfoContent';

declare module '../../api/event/events' {
  interface GameEvents {
    EVENT_Close_After_Long_Press: [];
  }
}

const SECTIONS = ['info_box', 'jump_box', 'only_text', 'title_and_frame', 'equipment_box'];
/** Between the cell and what lies below it. */
const GAP = 10;

export class ItemInfo extends MyNode {
  private content: SceneNode | null = null;

  /** With a text it shows that alone; `isProperty`: the id is one of the player's properties. */
  static add(anchor: SceneNode | null, id: number, isProperty = false, text?: string | null, kind?: E_RewardType | null): void {
    if (anchor?.isValid && !GameParamUtils.isAuditingVersion) new ItemInfo(anchor, id).load(isProperty, text, kind);
  }

  /** Closes all that are open. */
  static destroyItem(): void {
    IAsync.dispatch('EVENT_Close_After_Long_Press');
  }

  private constructor(
    readonly rewardNode: SceneNode,
    readonly resId: number,
  ) {
    super();
    WndMgr.topLayer.addChildAtOrder(this, WndMgr.getZOrderIndex(E_WndPriority.GLOBAL, 10));
    this.width = WndMgr.getScreenWidth();
    this.height = WndMgr.getScreenHeight();
    ITimer.frameLoop(1, this, () => rewardNode.isValid || this.destroy());
    IAsync.on('EVENT_Close_After_Long_Press', this, () => this.destroy());
    ISync.on(E_SyncEvent.TouchEvent, this, (event) => {
      const { type, target } = event as NodeTouch;
      if (type === 'touch-start' && !(this.content && NodeUtils.isChildOf(target, this.content))) this.destroy();
    });
  }

  private load(isProperty: boolean, text?: string | null, kind?: E_RewardType | null): void {
    Loader.loadRes('prefabs/ui/com/item_info', 'prefab', (_error, prefab) => {
      if (this.destroyed || !(prefab instanceof Prefab)) return;
      const content = NodeUtils.instantiate(prefab);
      this.content = content;
      this.addChildAtOrder(content, 1);
      this.fill(content, isProperty, text, kind);
      NodeUtils.updateLayout(content);
      this.calculatePos(content);
    });
  }

  private fill(content: SceneNode, isProperty: boolean, text?: string | null, kind?: E_RewardType | null): void {
    const id = this.resId;
    for (const name of SECTIONS) NodeUtils.need(content, name).active = false;
    if (text) {
      NodeUtils.need(content, 'only_text').active = true;
      NodeUtils.need(content, 'only_text', TextLabel).text = text;
    } else if (kind === E_RewardType.AvatarFrame || kind === E_RewardType.Title) initTitleAndFrame(content, id, kind);
    else if (kind === E_RewardType.HeroEquipment) initEquipmentInfo(content, id);
    else if (kind) content.active = false;
    else if (isProperty) showPopularity(content, id);
    else showItem(content, id, (ok) => this.leave(ok));
  }

  /** Whoever has gone on to another screen leaves a window behind that would lie over it. */
  private leave(isGone: boolean): void {
    const wnd = WndMgr.getNodeWnd(this.rewardNode);
    this.destroy();
    if (!isGone || !wnd || wnd.getWndPriority() <= E_WndPriority.Normal) return;
    wnd.close(true);
    WndMgr.update(true);
  }

  /** Above the cell, or below it where there is no room. At a side of the screen their edges are in line. */
  private calculatePos(content: SceneNode): void {
    const cell = NodeUtils.getBorderRect(this, [this.rewardNode]);
    const aside = this.width / 2 - Math.abs(cell.x) <= content.width / 2 ? (content.width - cell.width) / 2 : 0;
    content.x = cell.x - Math.sign(cell.x) * aside;
    const hasRoom = this.height / 2 - (cell.y + cell.height / 2) > content.height;
    content.y = hasRoom ? cell.y + cell.height / 2 + content.height : cell.y - cell.height / 2 - GAP;
  }
}
