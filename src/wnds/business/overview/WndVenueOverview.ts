// The management of the mansion: what can be built, the bonuses of the manager, and its looks.
import { IAsync } from '../../../api/event/IAsync';
import { ScrollViewUtils } from '../../../api/nodes/list/ScrollViewUtils';
import { NodeUtils } from '../../../api/nodes/utils/NodeUtils';
import { PrefabUIWnd } from '../../../api/nodes/wnd/PrefabUIWnd';
import { SuspendTip } from '../../../api/nodes/wnd/SuspendTip';
import { CDExtendBuilding, CDManagePrivilege, CDPlayerProperty } from '../../../data/excel';
import { MyServer } from '../../../data/MyServer';
import { OverviewMgr, Player } from '../../../data/struct';
import type { SceneNode } from '../../../engine';
import {
  E_AsyncEvent,
  E_ClientWeakGuide,
  E_ExtendBuilding,
  E_ExtendState,
  E_GameFeature,
  E_PlayerPropertyId,
  E_RedPointType,
  E_TaskType,
} from '../../../shared/enums';
import { CEPrivilegeLevel } from '../../../shared/excel_extend/vip';
import { SDPlayer } from '../../../shared/server_data/SDPlayer';
import { SDVenue } from '../../../shared/server_data/SDVenue';
import { showCost } from '../../kit/amounts';
import { closable } from '../../kit/closable';
import { fill } from '../../kit/fill';
import { ask } from '../../kit/requests';
import { rows } from '../../kit/rows';
import { Tabs } from '../../kit/Tabs';
import { GuideMain } from '../../new_guide/GuideMain';
import { GuideWeak } from '../../new_guide/GuideWeak';
import { GUIDE_ENTER_OVERVIEW } from '../../new_guide/guideEvents';
import { guideNode, unname, weakNode } from '../../new_guide/guideNodes';
import { FeatureUnLockUtils, isUnlocked } from '../../utils/FeatureUnLockUtils';
import { pages } from '../../utils/pages';
import { RedPointUtils } from '../../utils/RedPointUtils';
import { showMansionSkins } from './mansionSkins';
import { effectText, WndOverviewLevelup } from './WndOverviewLevelup';

/**
 * What the rows of both lists depend on: levels and buildings, the player's properties, and his
 * resources. A change in one of them draws the lists again.
 */
const SOURCES = [OverviewMgr, Player, E_AsyncEvent.PlayerResUpdate] as const;

/** In green what is reached. */
const need = (text: string, isReached: boolean): string => `<color=${isReached ? '#2f7f1e' : '#c22d20'}>${text}</color>`;

/**
 * A window of three tabs whose pages are built by functions of their own. The extension page needs
 * the window's `extension` and is therefore a method; the other two get by with their page node.
 */
export class WndVenueOverview extends PrefabUIWnd {
  /**
   * The extension to scroll to, as its `extendType`; 0 means that none was asked for.
   */
  private extension = 0;

  override init(tab = 0, extension = 0): void {
    this.extension = extension;
    const { guideState } = GuideMain;
    // While a guide runs or waits, the tab it names wins over the caller's; if it names none, the
    // caller's stays.
    const start = GuideMain.isInGuideOrWaitToGuide() ? (guideState.overview?.wndType ?? tab) : tab;
    // Held within the three tab keys: 5 opens tab 2, and -1 opens tab 0.
    this.loadUIPrefab('ui/business/venue_overview', () => this.show(Math.min(Math.max(start, 0), 2)));
  }

  private show(start: number): void {
    closable(this);
    const tabs = new Tabs(
      this,
      [
        { key: 0, button: 'tab_extend', page: 'extend_page', build: (page) => this.showExtensions(page) },
        { key: 1, button: 'tab_privilege', page: 'privilege_page', build: showPrivileges },
        { key: 2, button: 'tab_skin', page: 'skin_page', build: showMansionSkins },
      ],
      start,
    );
    const [extend, privilege, skin] = ['tab_extend', 'tab_privilege', 'tab_skin'].map((name) => this.need(name));
    RedPointUtils.setRedPoint(extend, [[E_RedPointType.VenueOverviewCanExtend]]);
    RedPointUtils.setRedPoint(privilege, [[E_RedPointType.VenueOverviewCanUpgrade]]);
    // The `test` functions here read the tab that is open at that moment, so a tab is not pointed
    // at while its page is already showing.
    weakNode(extend, [E_TaskType.ExpendBuilding, E_TaskType.UnlockVenue], { test: () => tabs.key !== 0 });
    weakNode(privilege, [E_TaskType.ManagePrivilege], { test: () => tabs.key !== 1 });
    // Without the feature the tab button is hidden, but its page stays registered under key 2.
    skin.active = isUnlocked(E_GameFeature.MansionSkin);
    RedPointUtils.setRedPoint(skin, [[E_RedPointType.MansionSkinCanReplace]], E_GameFeature.MansionSkin);
    weakNode(skin, [-E_ClientWeakGuide.ReplaceMansionSkin], { test: () => tabs.key !== 2 });
  }

  /** What is still to be built comes first. */
  private showExtensions(page: SceneNode): void {
    const isDone = (row: CDExtendBuilding): boolean => MyServer.sdPlayer.overviewMgr.getExpansionLog(row.extendType) > 0;
    // `false` counts as 0 and sorts before `true`, then `rank` decides: an unbuilt row of rank 9
    // stands above a built one of rank 1. `toSorted` returns a new array and leaves the one it got
    // as it was. The order is worked out anew at each call, so a finished extension moves down.
    const all = (): CDExtendBuilding[] =>
      CDExtendBuilding.dataMap.getValues().toSorted((a, b) => Number(isDone(a)) - Number(isDone(b)) || a.rank - b.rank);
    const cells = rows(page, 'scroll_view_root', 'extend_item', all, (cell, row) => showExtension(cell, row, isDone(row)), {
      on: SOURCES,
      cellDy: 10,
      panel: 'main_box',
    });
    const bring = (extension: number): void => {
      // The index is looked up in the same sorted order that the list uses, so it matches the
      // cell's place. An unknown type gives -1 and scrolls nowhere.
      const at = all().findIndex(({ extendType }) => extendType === extension);
      if (at >= 0) ScrollViewUtils.scrollItemInVisible(NodeUtils.need(page, 'scroll_view_root'), at);
    };
    const { quest } = GuideWeak;
    const asked = quest?.questType === E_TaskType.ExpendBuilding ? quest.param[0] : 0;
    // The guide's extension comes first, then the one the window was opened with, then the one the
    // current quest asks for. `||` is needed after the guide's, since an `extension` of 0 has to
    // fall through to the quest.
    bring(GuideMain.guideState.overview?.extendType ?? (this.extension || asked || 0));
    IAsync.on(GUIDE_ENTER_OVERVIEW, page, (extension) => {
      // The cells are drawn again before scrolling, because `showExtension` decides while drawing
      // which button belongs to the guide.
      cells.show();
      bring(extension);
    });
  }
}

function showExtension(cell: SceneNode, row: CDExtendBuilding, isDone: boolean): void {
  const { sdPlayer } = MyServer;
  const { extendType, typeName, rewardPop, needPlayerLevel, needPopularity, need5d, expendItem, expendNum } = row;
  // Done before the early return for finished rows, so that a cell that is drawn again for a built
  // extension does not keep the guide name of its former row.
  unname(cell);
  // An empty `need5d` gives level 0, and the check on `level` below then leaves this condition
  // out.
  const [attribute = 0, level = 0] = need5d;
  // A condition that does not apply yields `false` and is filtered out before joining. If none is
  // left, a green line says that it can be built at any time.
  const needs = [
    needPlayerLevel > 1 && need(`馆长Lv.${needPlayerLevel}`, SDPlayer.getPlayerLevel(sdPlayer) >= needPlayerLevel),
    needPopularity > 0 && need(`人气${needPopularity}`, sdPlayer.getProperty(E_PlayerPropertyId.Popularity) >= needPopularity),
    level > 0 &&
      need(`${CDPlayerProperty.getData(attribute)?.type ?? ''}Lv.${level}`, SDPlayer.calculatePlayerLevel(sdPlayer, attribute) >= level),
  ];
  fill(cell, {
    name: typeName,
    add: `人气+${rewardPop}`,
    needs: needs.filter(Boolean).join('　') || need('随时可以扩建', true),
    done: isDone,
    price: !isDone,
    btn_extend: !isDone,
  });
  if (isDone) return;
  showCost(cell, expendItem, expendNum, 'price_icon', 'price_num');
  const button = NodeUtils.need(cell, 'btn_extend');
  // The lesson has named its extension before it looks for the button.
  const isGuided = GuideMain.guideState.overview?.extendType === extendType;
  // Null unless the guide asks for this very extension, so building another one reports nothing to
  // it.
  const report = isGuided ? guideNode('extend_building', button) : null;
  weakNode(button, [E_TaskType.ExpendBuilding, E_TaskType.UnlockVenue], { param: extendType });
  // Who pays before the feature opens would see nothing of it.
  const isShut = extendType === E_ExtendBuilding.MiniWorld && !isUnlocked(E_GameFeature.MiniWorld);
  const shutBy = isShut ? FeatureUnLockUtils.getUnlockTipString(sdPlayer, E_GameFeature.MiniWorld) : '';
  const extend = async (): Promise<void> => {
    // When the request fails, the window stays open and the guide is not told.
    if (!(await ask('business/ExtendBuilding', { extendType }))) return;
    report?.(extendType);
    SuspendTip.add(`${typeName}扩建成功，人气+${rewardPop}`);
    // What was built stands in the mansion.
    pages.venueOverview.close();
  };
  // This decides the colour only. A gray button can still be tapped, and unless the feature is
  // shut the request goes out and the server decides.
  const isReady = !shutBy && SDVenue.getExtendState(sdPlayer, extendType) === E_ExtendState.Ready;
  const tapped = (): void => (shutBy ? SuspendTip.add(shutBy) : void extend());
  // Takes the place of the plain visibility given to `btn_extend` above, now with picture and
  // handler.
  fill(cell, { btn_extend: [`images/common/btn/${isReady ? 'green' : 'gray'}`, tapped] });
}

/**
 * Lists the manager's bonuses by rank. The button only opens `WndOverviewLevelup`, where price and
 * request are handled; a change of level comes back to this list through `SOURCES`.
 */
function showPrivileges(page: SceneNode): void {
  const all = (): CDManagePrivilege[] => CDManagePrivilege.dataMap.getValues().toSorted((a, b) => a.rank - b.rank);
  const draw = (cell: SceneNode, { type, name, effect }: CDManagePrivilege): void => {
    unname(cell);
    // The same floor of 1 as in the level-up window, so both show the same level.
    const level = Math.max(1, MyServer.sdPlayer.overviewMgr.getManagerPrivilege(type));
    const next = CEPrivilegeLevel.privilegeLevel.get(type)?.get(level + 1);
    fill(cell, {
      name,
      level: `Lv.${level}`,
      effect: effectText(effect, type, level),
      full: !next,
      btn_levelup: [!!next, () => WndOverviewLevelup.open(type)],
    });
    weakNode(NodeUtils.need(cell, 'btn_levelup'), [E_TaskType.ManagePrivilege], { param: type });
  };
  rows(page, 'scroll_view_root', 'privilege_item', all, draw, { on: SOURCES, cellDy: 10, panel: 'main_box' });
}
