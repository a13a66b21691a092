// The controls over the mansion: who the player is, what he has, and the ways to everything else.
import { Loader } from '../../api/io/Loader';
import { MyNode } from '../../api/nodes/MyNode';
import { clearOfNotch } from '../../api/nodes/utils/clearOfNotch';
import { NodeUtils } from '../../api/nodes/utils/NodeUtils';
import { Prefab, type SceneNode } from '../../engine';
import { E_BIZVenueType, E_GameFeature } from '../../shared/enums';
import { fill } from '../kit/fill';
import { GameParamUtils } from '../utils/GameParamUtils';
import { BIZUiLayerUtils } from './BIZUiLayerUtils';
import { leftEntries, welfareEntries } from './entries/left';
import { mainEntries } from './entries/main';
import { menuEntries } from './entries/menu';
import { offerEntries } from './entries/offers';
import { addEntry } from './entry';
import { HUD_ROOT } from './flyIn';
import { adjustMansionLeft12, initHideShowLayer, initMansionRightTop } from './folding';
import { PopImpInfoLayer } from './PopImpInfoLayer';

/**
 * Loads the prefab of the controls and, once it is there, hangs it into the layer, aligns it and
 * has build wire it up. Until then the layer is empty. In build the shared panels come first, then
 * the folding group of welfare, whose node and unfold function the welfare entries need, then all
 * entries, and last the quests, notices and news.
 */
const { BusinessBook, GameStrategy, SevenDaysLogin, InviteFriend, WeChatGameZone, WeChatCollect, WeChatGroupShare } = E_GameFeature;
const WELFARE = [BusinessBook, GameStrategy, SevenDaysLogin];
const WECHAT_WELFARE = [InviteFriend, WeChatGameZone, WeChatCollect, WeChatGroupShare];

export class BIZUILayer extends MyNode {
  /**
   * Tells that loading has ended, not that it went well: it is set before the checks, so the
   * controls may still be missing.
   */
  resLoadComplete = false;

  constructor() {
    super();
    NodeUtils.addDefaultWidget(this);
    Loader.loadRes('prefabs/ui/business/main', 'prefab', (_error, prefab) => {
      this.resLoadComplete = true;
      // Loading takes time, and the layer may be destroyed meanwhile; then nothing is built.
      if (!(prefab instanceof Prefab) || !this.isValid) return;
      const hud = NodeUtils.instantiate(prefab);
      hud.name = HUD_ROOT;
      this.addChild(hud, 2);
      clearOfNotch(hud);
      NodeUtils.updateAlignment(this);
      build(hud);
      BIZUiLayerUtils.loadCleanButton(this, hud);
    });
  }
}

function build(hud: SceneNode): void {
  BIZUiLayerUtils.initPlayerLevel(hud, true);
  BIZUiLayerUtils.initProsperousAndFightScore(hud);
  BIZUiLayerUtils.initResNumShow(hud);
  BIZUiLayerUtils.initVitality(hud);
  BIZUiLayerUtils.initChatEnter(hud);
  BIZUiLayerUtils.countCustomers(hud);

  adjustMansionLeft12(hud);
  const group = NodeUtils.need(hud, 'fu_li_layer');
  // Must run before the entries are gathered, because welfareEntries takes the function it
  // returns.
  const unfold = initHideShowLayer(
    NodeUtils.need(hud, 'btn_fu_li'),
    group,
    GameParamUtils.isWeChatPlatform ? [...WELFARE, ...WECHAT_WELFARE] : WELFARE,
  );
  // Switched off before the entries are added, so that an entry which sets one of these nodes has
  // the last word.
  fill(hud, {
    huo_dong_layer: false,
    btn_huo_dong: false,
    btn_wqhd: false,
    btn_limit_gift_a: false,
    activity_box: false,
    btn_jingying: false,
  });
  const entries = [...leftEntries, ...offerEntries, ...welfareEntries(group, unfold), ...menuEntries, ...mainEntries];
  for (const entry of entries) addEntry(hud, entry);
  initMansionRightTop(hud);

  BIZUiLayerUtils.initMainTaskInfo(hud);
  BIZUiLayerUtils.initWishTaskInfo(hud);
  BIZUiLayerUtils.updateEnv(hud);
  BIZUiLayerUtils.addResEffect(NodeUtils.need(hud, 'res_bar'));
  BIZUiLayerUtils.initVenueCoin(hud, E_BIZVenueType.Mansion);
  BIZUiLayerUtils.addAttentionListener(hud);
  // Starts a loop bound to this hud's strip; build runs once for each hud, so there is one loop
  // for each.
  PopImpInfoLayer.show(hud);
}
