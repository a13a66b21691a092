// The services of a hall, by the type of device that serves them.

import { ISync } from '../../../api/event/ISync';
import { ScrollViewUtils } from '../../../api/nodes/list/ScrollViewUtils';
import { NodeUtils } from '../../../api/nodes/utils/NodeUtils';
import { PrefabUIWnd } from '../../../api/nodes/wnd/PrefabUIWnd';
import { StringUtils } from '../../../api/utils/StringUtils';
import { CDDeviceProject, CDDeviceType } from '../../../data/excel';
import { MyServer } from '../../../data/MyServer';
import { Business, Player } from '../../../data/struct';
import type { SceneNode } from '../../../engine';
import { type E_BIZVenueType, E_PlayerPropertyId, E_RedPointType, E_TaskType } from '../../../shared/enums';
import { CEDevice, CEDeviceProject } from '../../../shared/excel_extend/device';
import { SDDevice } from '../../../shared/server_data/SDDevice';
import { fill } from '../../kit/fill';
import { follow } from '../../kit/follow';
import { growStage } from '../../kit/growStage';
import { rows } from '../../kit/rows';
import { GuideWeak } from '../../new_guide/GuideWeak';
import { NEW_GUIDE_FIND_NODE_EVENT } from '../../new_guide/guideEvents';
import { guideNode, unname, weakNode } from '../../new_guide/guideNodes';
import { GameIconUtils } from '../../utils/GameIconUtils';
import { RedPointUtils } from '../../utils/RedPointUtils';
import { CustomerServiceItemUtils } from './CustomerServiceItemUtils';
import { levelOf, rowAt, showFee } from './projects';
import { WndDeviceProjectLevelUp } from './WndDeviceProjectLevelUp';
import { WndDeviceProjectUnlock } from './WndDeviceProjectUnlock';

const { UnlockDeviceProject, DeviceProjectLevel, PlotTask } = E_TaskType;
/** The tutorial researches this one. */
const GUIDED_PROJECT = 1000;
/**
 * How far below the cell's top edge the badge sits.
 */
const BADGE_DY = 22;
/**
 * The lesson's name for its node. `drawProject` names the cell by it, and the listener in
 * `initPages` answers to it, so both must use the same text.
 */
const LESSON = 'to_unlock_device_project';

/**
 * Two lists work together here: the tabs choose `selDeviceType`, and the page shows the projects
 * of that type in this hall. Both read the field when they draw, so it has to be changed before
 * they are refreshed.
 */
export class WndDeviceProject extends PrefabUIWnd {
  override fullScreen = true;
  private venueType = 0;
  /**
   * The type whose page is open. -1 means that the caller asked for none, and `initPages` then
   * chooses.
   */
  private selDeviceType = -1;

  override init(venueType: E_BIZVenueType, deviceType = -1): void {
    this.venueType = venueType;
    this.selDeviceType = deviceType;
    this.loadUIPrefab('ui/customer/service_item/wnd_device_project');
  }

  override initPrefabUI(): void {
    const { sdPlayer } = MyServer;
    const backdrop = GameIconUtils.getVenueSpr(this.venueType, 'stage');
    fill(this, { bg_node: backdrop });
    growStage(this.need('stage'), this.need('page_bg'));
    this.click('btn_back', () => this.close());
    const show = (): void =>
      fill(this, { pop_value: StringUtils.getBigNumberCompleteShow(sdPlayer.getProperty(E_PlayerPropertyId.Popularity)) });
    follow(this.need('pop'), show, Player);
    const types = this.deviceTypes();
    // A hall without a fitting device gets no tabs and no list, which is why `initPages` may count
    // on at least one type.
    if (types.length) this.initPages(types);
  }

  /** A tab for each type of device, and the list of its projects. */
  private initPages(types: number[]): void {
    // The type the guide is heading for, or -1, which matches no tab, so the test in `drawType`
    // then fails for all of them.
    const wanted = (GuideWeak.inGuide && GuideWeak.deviceProjectConfig?.deviceType) || -1;
    // The caller's wish comes first, then the guide's, then the first tab, skipping what this hall
    // does not offer. With tabs 3 and 7, a wish of -1 and a guide at 7, page 7 opens; a wish of 3
    // would win over the guide.
    this.selDeviceType = [this.selDeviceType, wanted, types[0]].find((type) => types.includes(type)) ?? types[0];
    // The list redraws on changes of the player or his business, so a new star or a new book shows
    // without reopening the window.
    const list = rows(this.need('page_bg'), 'page_list', 'item_prefab', () => this.projects, drawProject, {
      cellDy: 12,
      paddingTop: 6,
      on: [Player, Business],
      panel: 'page_bg',
    });
    const reveal = (): void =>
      ScrollViewUtils.scrollItemInVisible(this.need('project_select/scroll_view_root'), types.indexOf(this.selDeviceType));
    // The field is set first, because the tabs take their highlight from it and `projects` filters
    // by it. `tabs` is declared further down, which works because `select` runs only from a press
    // or the guide's event.
    const select = (type: number): void => {
      this.selDeviceType = type;
      tabs.show();
      list.show(this.projects);
      reveal();
    };
    const drawType = (cell: SceneNode, type: number): void => {
      // Cells are reused for other types, so the guide's marks from the last use are cleared
      // before new ones are set.
      unname(cell);
      this.showType(cell, type);
      fill(cell, { '': () => select(type) });
      // The hint stays on the tab only until its page is open. From then on the cells of the
      // project list carry it.
      weakNode(cell, [UnlockDeviceProject, DeviceProjectLevel, PlotTask], { test: () => type === wanted && type !== this.selDeviceType });
    };
    const tabs = rows(this.need('project_select'), 'scroll_view_root', 'type_prefab', () => types, drawType, {
      vertical: false,
      cellDx: 20,
      autoInMiddle: true,
    });
    reveal();
    // The lesson's service may stand on another page.
    ISync.on(NEW_GUIDE_FIND_NODE_EVENT, this, (name) => {
      // Other names give undefined and change nothing. The page is switched only if the hall has
      // that type and it is not open already, so the cell the guide looks for gets drawn.
      const type = name === LESSON ? CDDeviceProject.getData(GUIDED_PROJECT)?.deviceType : undefined;
      if (type && type !== this.selDeviceType && types.includes(type)) select(type);
    });
  }

  private showType(cell: SceneNode, type: number): void {
    const { name = '', imgName = '' } = CDDeviceType.getData(type) ?? {};
    // Without a device the level counts as 1, so that there is a picture to show.
    const level = SDDevice.getMaxLevel(SDDevice.getMaxLevelDevice(MyServer.sdPlayer, type)) || 1;
    const icon = GameIconUtils.getDeviceIconUrl(this.venueType, level, imgName);
    fill(cell, { type_icon: icon, word: name, selected: type === this.selDeviceType });
    // The selected tab also fills the large device and its name, so refreshing the tabs is enough
    // to update the top of the page.
    if (type === this.selDeviceType) fill(this, { device: icon, 'device_name/word': name });
    // The list ends with its cells, so the badge stays inside.
    const top = cell.height / 2 - BADGE_DY;
    // The height is measured from the middle of the cell: at a height of 100 the badge sits at 50
    // - 22 = 28.
    RedPointUtils.setRedPoint(cell, [[E_RedPointType.DeviceProjectCanUnlockOrLevelUp, type]], 0, 1, undefined, top);
  }

  /** Of the type that is selected. */
  private get projects(): CDDeviceProject[] {
    const all = CEDeviceProject.deviceProjectMap.get(this.selDeviceType)?.getValues() ?? [];
    // `filter` gives a new array, so the sorting does not disturb the shared table.
    return all.filter(({ venueId }) => venueId === this.venueType).sort(pageItemCmp);
  }

  /** Those of which the hall has a device. */
  private deviceTypes(): number[] {
    const hall = MyServer.sdPlayer.business.getVenue(this.venueType);
    const projects = CEDeviceProject.venueProjectMap.get(this.venueType)?.getValues() ?? [];
    // Several projects may share a device type; the set leaves one tab for them.
    const types = new Set(projects.map(({ deviceType }) => deviceType));
    const rank = (type: number): number => CDDeviceType.getData(type)?.projectRank ?? 0;
    // One device of the type in the hall is enough to keep it. Tabs go by rank, then by id: types
    // 4, 6 and 9 with ranks 2, 1 and 1 come out as 6, 9, 4.
    return [...types]
      .filter((type) => CEDevice.deviceTypeMap.get(type)?.some(({ id }) => hall?.getDevice(id)))
      .sort((a, b) => rank(a) - rank(b) || a - b);
  }
}

/** More stars first; of what is not researched yet, what the player has the book for. */
function pageItemCmp(a: CDDeviceProject, b: CDDeviceProject): number {
  const hasBook = ({ projectId }: CDDeviceProject): number => +SDDevice.isDeviceProjectHaveBook(MyServer.sdPlayer, projectId);
  // Books matter only between two projects at level 0, since the first comparison has settled
  // unequal levels. Project 12 at level 3, 11 at level 0 with its book and 10 at level 0 without
  // come out as 12, 11, 10. The id makes the order stable.
  return levelOf(b) - levelOf(a) || (levelOf(a) ? 0 : hasBook(b) - hasBook(a)) || a.projectId - b.projectId;
}

/**
 * Draws one project. The level is read once per drawing and kept by `open`, so the choice of
 * window is as fresh as the last redraw.
 */
function drawProject(cell: SceneNode, project: CDDeviceProject): void {
  unname(cell);
  const level = levelOf(project);
  const { projectId } = project;
  // Only the tutorial's project is named for the lesson. For the others `told` does nothing, so
  // `open` can call it without asking.
  const told = projectId === GUIDED_PROJECT ? guideNode(LESSON, cell, undefined, projectId) : () => {};
  const open = (): void => {
    if (level) WndDeviceProjectLevelUp.open(project);
    else WndDeviceProjectUnlock.open(project);
    // Reported after the window has been opened, so the lesson's next stage can look for it.
    told(projectId);
  };
  fill(cell, {
    project_icon: GameIconUtils.getDeviceProjectIconUrl(project),
    project_name: project.name,
    desc: project.text,
    arrange_star: level > 0,
    reward: level > 0,
    not_researched: !level,
    btn_research: [!level, open],
    can_rise: SDDevice.isDeviceProjectCanLevelup(MyServer.sdPlayer, projectId),
    '': open,
  });
  CustomerServiceItemUtils.setDeviceProjectStar(cell, projectId);
  // A project not researched yet is at level 0, so its fee is taken from the row of level 1.
  showFee(NodeUtils.need(cell, 'reward'), rowAt(project, Math.max(level, 1)));
  weakNode(cell, [UnlockDeviceProject, DeviceProjectLevel], { param: projectId });
}
