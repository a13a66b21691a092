// The HUD over a board. Its parts stand in `hud/`.

import { Loader } from '../../api/io/Loader';
import { Button } from '../../api/nodes/button/Button';
import { MyNode } from '../../api/nodes/MyNode';
import { clearOfNotch } from '../../api/nodes/utils/clearOfNotch';
import { NodeUtils } from '../../api/nodes/utils/NodeUtils';
import { WndMgr } from '../../api/nodes/wnd/WndMgr';
import type { SMGChessboard } from '../../data/struct_monopoly';
import { Prefab, type SceneNode } from '../../engine';
import { BIZUiLayerUtils } from '../hud/BIZUiLayerUtils';
import { guideNode } from '../new_guide/guideNodes';
import { MonopolyCommonParam } from '../utils/MonopolyCommonParam';
import { boardHooks } from './boardHooks';
import { goToHall } from './goToHall';
import { initRightTopLayer } from './hud/buffs';
import { watchDevices } from './hud/deviceUnlock';
import { initDiceLayer } from './hud/diceLayer';
import { initJail } from './hud/jail';
import { initReadyLevelUpTip } from './hud/levelUp';
import { initPassportEntrance, initRoadToRich } from './hud/passport';
import { initLeftBtnLayer, initTopBox } from './hud/topBox';

export class MonopolyUILayer extends MyNode {
  /** The curtain waits for it. */
  resLoadComplete = false;

  constructor(readonly chessboard: SMGChessboard) {
    super();
    // The board knows its HUD at once, though the HUD has no parts until the prefab has arrived.
    chessboard.uiNode = this;
    WndMgr.fillScreen(this);
    Loader.loadRes('prefabs/ui/monopoly/monopoly_ui', 'prefab', (_error, prefab) => {
      // After a failed load resLoadComplete stays false, and showBoard opens the curtain only at
      // its deadline. A layer destroyed in the meantime must not be filled any more.
      if (!(prefab instanceof Prefab) || this.destroyed) return;
      // showBoard looks at this flag once a frame, so setting it ahead of the steps below does not
      // open the curtain between them.
      this.resLoadComplete = true;
      const root = NodeUtils.instantiate(prefab);
      this.addChildAtOrder(root, 2);
      clearOfNotch(root);
      NodeUtils.updateAlignment(root);
      this.loadUI(root);
    });
  }

  /**
   * Hands each part of the loaded prefab to its own module. The parts up to the quests serve both
   * kinds of board, the rest only the halls.
   */
  private loadUI(root: SceneNode): void {
    const { chessboard } = this;
    this.initWays(root);
    initTopBox(NodeUtils.need(root, 'top_box'));
    initPassportEntrance(NodeUtils.need(root, 'passport_entrance'), chessboard);
    initLeftBtnLayer(NodeUtils.need(root, 'left_btn_layer'), NodeUtils.need(root, 'btn_dice'));
    initRightTopLayer(root);
    initDiceLayer(root, chessboard);
    initRoadToRich(NodeUtils.need(root, 'btn_road'), chessboard);
    initJail(root, chessboard);
    boardHooks.showQuests(root);
    // The level-up tip, the devices and the first-enter check belong to the halls, so the street's
    // HUD is complete here.
    if (chessboard.isInStreet) return;
    if (MonopolyCommonParam.isFirstEnter()) MonopolyCommonParam.showEverything();
    initReadyLevelUpTip(root, chessboard);
    watchDevices(root, chessboard);
  }

  /** Back, and on to the hall whose board this is. */
  private initWays(root: SceneNode): void {
    const back = NodeUtils.need(root, 'btn_back');
    BIZUiLayerUtils.initBackBtnWeakGuide(back);
    // guideNode ties the back button to two guide names and returns a report function for each.
    const reports = ['leave_monopoly', 'go_to_mansion_for_guide'].map((name) => guideNode(name, back));
    Button.addDefaultListener(back, () => {
      // Both guide names are reported before the window closes, and with it this HUD.
      for (const report of reports) report();
      WndMgr.getNodeWnd(this)?.close();
    });
    const go = NodeUtils.need(root, 'btn_go');
    // The street's board has no hall to go to, so the button is hidden there. Elsewhere the
    // board's id names the hall.
    go.active = !this.chessboard.isInStreet;
    Button.addDefaultListener(go, () => goToHall(this.chessboard.id));
  }
}
