// A piece of equipment in detail, beside the one that the hero wears in its place.
import { NodeUtils } from '../../../api/nodes/utils/NodeUtils';
import { PrefabUIWnd } from '../../../api/nodes/wnd/PrefabUIWnd';
import { SuspendTip } from '../../../api/nodes/wnd/SuspendTip';
import { WndMgr } from '../../../api/nodes/wnd/WndMgr';
import { CDEquipQuality } from '../../../data/excel';
import { MyServer } from '../../../data/MyServer';
import { type HeroEquip, HeroEquipMgr } from '../../../data/struct';
import { animate, Layout, type SceneNode } from '../../../engine';
import { EquipPartDefName } from '../../../shared/enums';
import { fill } from '../../kit/fill';
import { follow } from '../../kit/follow';
import { ask } from '../../kit/requests';
import { notTwice } from '../../kit/unhurried';
import { guideNode, weakNode } from '../../new_guide/guideNodes';
import { baseLines, randomLines, showLines, skillLines, suitLines, topLevel } from './equipTexts';
import { HeroEquipUtils, STRENGTHEN_TASKS } from './HeroEquipUtils';
import { refundOf, WndHeroEquipResetConfirm } from './WndHeroEquipResetConfirm';
import { E_HeroEquipStrengthenPage, WndHeroEquipStrengthen } from './WndHeroEquipStrengthen';

/** Of a worn piece, from the upper edge of the screen. */
const WORN_TOP = 260;
/** Between the panel and the cell that was tapped, or the edge of the screen. */
const [CELL_GAP, EDGE_GAP] = [16, 18];

/**
 * Shows the chosen piece in the main panel and, if the hero wears a different one of that part,
 * that piece in a second panel. Requests do not alter the panels directly: `follow` calls `draw`
 * again when the equipment changes, and `place` arranges whatever is then active.
 */
export class WndHeroEquipOnOff extends PrefabUIWnd {
  override wndAutoMask = false;
  private heroId = 0;
  private equipId = 0;
  /**
   * May be gone by the time the window is placed, hence the check of `isValid` in `place`.
   */
  private clickNode: SceneNode | null = null;
  private others: readonly number[] = [];
  /**
   * Does nothing until the prefab is there, so the window can be destroyed earlier without a
   * special case.
   */
  private tellClosed = (): void => {};
  private told = (): void => {};
  /** The worn piece stands beside the other one, and is not on its way out. */
  private allPanelInShow = false;
  private readonly isMeant = notTwice();

  /** `others`: the pieces that can be leafed through when it is strengthened. */
  override init(heroId: number, equipId: number, clickNode: SceneNode | null = null, others: readonly number[] = [equipId]): void {
    // The fields are set before loading starts, because `initPrefabUI` and `draw` work from them.
    this.heroId = heroId;
    this.equipId = equipId;
    this.clickNode = clickNode;
    this.others = others;
    WndMgr.fillScreen(this);
    this.loadUIPrefab('ui/hero/equip/wnd_equip_on_off');
  }

  override initPrefabUI(): void {
    const [main, other] = ['hero_equip_panel', 'worn_equip_panel'].map((name) => this.need(name));
    this.tellClosed = guideNode('leave_hero_equip_on_off', this.need('close_tip'));
    NodeUtils.touchNodesOutside([main, other], this);
    // `place` is an arrow function and keeps the window as its `this`, although the panel is given
    // as context. The panels change height as their texts are laid out, and the position depends
    // on that height.
    for (const panel of [main, other]) panel.on('resize', this.place, panel);
    this.told = guideNode('select_hero_equip_put_on', NodeUtils.need(main, 'btn_wear'));
    weakNode(NodeUtils.need(main, 'btn_qh'), STRENGTHEN_TASKS);
    follow(this, () => this.draw(main, other), HeroEquipMgr);
  }

  private draw(main: SceneNode, other: SceneNode): void {
    const equip = HeroEquipUtils.getEquip(this.equipId);
    if (!equip) {
      SuspendTip.add('找不到装备数据！');
      this.close();
      return;
    }
    const wornId = MyServer.sdPlayer.heroMgr.getHero(this.heroId)?.getEquip(equip.basicConfig?.part ?? 0) ?? 0;
    // When the shown piece is itself the worn one there is nothing to compare, and the main panel
    // stands alone.
    const worn = wornId === equip.id ? null : HeroEquipUtils.getEquip(wornId);
    this.initEquipShow(main, equip);
    if (worn) {
      other.active = true;
      this.initEquipShow(other, worn);
    } else if (this.allPanelInShow) this.destroyEquipShow(other);
    // Cleared as soon as the second panel starts to leave, so another draw during that motion does
    // not start it again.
    this.allPanelInShow = !!worn;
    this.place();
  }

  private initEquipShow(panel: SceneNode, equip: HeroEquip): void {
    // This `heroId` is the wearer of the piece, 0 for nobody, and not the hero for whom the window
    // was opened.
    const { id, level, isLock, heroId, basicConfig } = equip;
    const { name = '', color = 0, part = 0 } = basicConfig ?? {};
    HeroEquipUtils.showEquipItem(NodeUtils.need(panel, 'equipment_item'), equip);
    fill(panel, {
      name_word: `【${CDEquipQuality.getData(color)?.name ?? ''}】${name}`,
      level_word: level,
      level_next: `/${topLevel(equip)}`,
      part_word: EquipPartDefName[part],
      lock_0: !isLock,
      lock_1: isLock,
      // Requests the opposite of the state that was drawn; the redraw after the change brings the
      // next opposite.
      lock_layer: () => this.isMeant(id) && ask('hero/equip/HeroEquipLock', { equipId: id, isLock: !isLock }),
      wear_state: heroId > 0,
      btn_wear: [!heroId, () => this.wear()],
      btn_take_off: [heroId > 0, () => this.takeOff(id)],
      btn_qh: () => {
        this.close();
        WndHeroEquipStrengthen.open(id, this.others, E_HeroEquipStrengthenPage.LevelUp);
      },
      btn_reset: [refundOf(equip).length > 0, () => WndHeroEquipResetConfirm.open(equip)],
    });
    showLines(NodeUtils.need(panel, 'lines'), [...baseLines(equip), ...randomLines(equip), ...skillLines(equip), ...suitLines(equip)]);
  }

  private async wear(): Promise<void> {
    // Both ids are read before waiting. The guide is told whatever the answer is, while the window
    // closes on success alone.
    const { heroId, equipId } = this;
    const isWorn = await ask('hero/equip/HeroEquipWear', { heroId, equipId });
    this.told();
    if (isWorn) this.close();
  }

  /** Without the piece beside it the other one stays open. */
  private async takeOff(equipId: number): Promise<void> {
    if ((await ask('hero/equip/HeroEquipTakeOff', { equipId })) && equipId === this.equipId) this.close();
  }

  private destroyEquipShow(panel: SceneNode): void {
    // Scale and opacity are restored before the panel is switched off, so it is whole when shown
    // again. `place` has to come last: it takes an active second panel for a visible one and would
    // leave the main panel at the side.
    animate(panel, [
      { to: { scaleX: 0, opacity: 32 }, in: 0.36 },
      { set: { scaleX: 1, opacity: 255 } },
      () => (panel.active = false),
      this.place,
    ]);
  }

  /** Two panels stand in the middle, a worn piece hangs from above, any other one lies above its cell. */
  private readonly place = (): void => {
    const [bg, main] = [this.need('bg'), this.need('hero_equip_panel')];
    const isWorn = (HeroEquipUtils.getEquip(this.equipId)?.heroId ?? 0) > 0;
    const { clickNode } = this;
    const layout = bg.get(Layout);
    const isAlone = !this.need('worn_equip_panel').active;
    // The layout sets two panels side by side; for a single one it must be off, or it would
    // compete with the coordinates set below.
    if (layout) layout.enabled = !isAlone;
    main.y = 0;
    if (!isAlone) return;
    main.x = 0;
    // Coordinates start from the middle of the screen. With a screen height of 1280 and a panel
    // height of 400, y is 640 - 260 - 200 = 180, which puts the upper edge at 380, just 260 below
    // the top.
    if (isWorn) main.y = WndMgr.sh / 2 - WORN_TOP - main.height / 2;
    else if (clickNode?.isValid) {
      // The cell's upper edge, measured from its anchor: a height of 100 with an anchor at 0.5
      // gives 50.
      const top = { x: 0, y: clickNode.height * (1 - clickNode.anchorY) };
      // The layout itself still grows while its texts come.
      const { x, y } = NodeUtils.coverNodePos(clickNode, this, top);
      // How far the panel may move sideways. A screen width of 720 and a panel width of 500 leave
      // 360 - 250 - 18 = 92, so a cell at x -200 puts the panel at -92.
      const reach = WndMgr.sw / 2 - main.width / 2 - EDGE_GAP;
      main.x = Math.min(Math.max(x, -reach), reach);
      // Near the top the limit wins over the gap, and the panel may then cover the cell. Without a
      // valid cell it stays in the middle.
      main.y = Math.min(y + CELL_GAP + main.height / 2, WndMgr.sh / 2 - main.height / 2 - EDGE_GAP);
    }
  };

  override destroy(): boolean {
    // Read before the parent's `destroy` changes it, so that a repeated call does not tell the
    // guide twice.
    const isOpen = !this.destroyed;
    const done = super.destroy();
    if (isOpen) this.tellClosed();
    return done;
  }
}
