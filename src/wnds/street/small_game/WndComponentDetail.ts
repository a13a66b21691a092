// What a component gives now and with its next level, and what that costs.
import { AudioMgr } from '../../../api/audio/AudioMgr';
import { NodeUtils } from '../../../api/nodes/utils/NodeUtils';
import { PrefabUIWnd } from '../../../api/nodes/wnd/PrefabUIWnd';
import { SuspendTip } from '../../../api/nodes/wnd/SuspendTip';
import { ApiUtils } from '../../../api/utils/ApiUtils';
import { CDDeviceType, type CDGameComponentLevel, CDPlayerProperty } from '../../../data/excel';
import { MyServer } from '../../../data/MyServer';
import { E_VenueGame, VenueGame } from '../../../data/struct';
import { E_AsyncEvent, E_BIZVenueType, E_MsgCode, E_RedPointType, E_ResId } from '../../../shared/enums';
import { SDVenueGame } from '../../../shared/server_data/SDVenueGame';
import { held } from '../../kit/amounts';
import { fill } from '../../kit/fill';
import { follow } from '../../kit/follow';
import { ask, EACH_TAP } from '../../kit/requests';
import { weakNode } from '../../new_guide/guideNodes';
import { GameIconUtils, resIcon } from '../../utils/GameIconUtils';
import { RedPointUtils } from '../../utils/RedPointUtils';
import { COMPONENT_QUESTS } from './components';

/**
 * Shows one component of a venue with its gains now and at the next level, and asks the server to
 * raise it. The venue and component ids given to init select every row read here, while the level
 * is read from the player's data on each draw and never kept. Drawing is split into the gains, the
 * price and a strip of held resources, each handed to follow with the events that make it stale.
 * The upgrade itself redraws nothing: the changed player data has to arrive and set off those
 * events.
 */
const ENOUGH = ApiUtils.rgba(0xfefcf6);
const SHORT = ApiUtils.rgba(0xf15858);

const AMOUNTS = ['addVenueCoin', 'addVenueBook', 'addCoinUsed', 'addPop', 'addMovetimes'] as const;
/**
 * Maps the column with a property's id to the column with its amount. The two belong together, so
 * a new property needs both names here and a place in gainsOf.
 */
const PROPERTIES = { addProperty2: 'addPropertyNum2', addProperty1: 'addPropertyNum1' } as const;
type Gain = (typeof AMOUNTS)[number] | keyof typeof PROPERTIES;

const isProperty = (gain: Gain): gain is keyof typeof PROPERTIES => gain in PROPERTIES;
/**
 * Property columns hold lists, of which the first number counts; the other columns are plain
 * numbers. With addProperty1 [7] and addPropertyNum1 [30] the amount is 30, not 7.
 */
const amountOf = (row: CDGameComponentLevel, gain: Gain): number => (isProperty(gain) ? row[PROPERTIES[gain]][0] : row[gain]);

/**
 * The order matters, because showDetail takes smallIcon by the position in this list. A row with
 * only addVenueCoin 50, addPop 3 and addProperty1 [7] gives coin, pop, property, which use icons
 * 0, 1 and 2. A property counts only if its list holds exactly one id above 0.
 */
const gainsOf = (row: CDGameComponentLevel): Gain[] => [
  ...AMOUNTS.filter((gain) => row[gain] !== 0),
  ...(['addProperty2', 'addProperty1'] as const).filter((gain) => row[gain].length === 1 && row[gain][0] > 0),
];

/** Points whose three materials follow them. */
const POINTS: Partial<Record<E_BIZVenueType, E_ResId>> = {
  [E_BIZVenueType.AbilityChamber]: E_ResId.EnergyStone,
  [E_BIZVenueType.GravityChamber]: E_ResId.Point2048,
};

export class WndComponentDetail extends PrefabUIWnd {
  /**
   * The venue id; it goes to the server as venueId.
   */
  private vt = 0;
  private componentId = 0;

  override init(vt: number, componentId: number): void {
    this.vt = vt;
    this.componentId = componentId;
    this.loadUIPrefab('ui/small_game/component_detail');
  }

  /**
   * Level 0 stands for a component that isn't activated yet: the button then offers activation and
   * the current gains read +0.
   */
  private get level(): number {
    return SDVenueGame.getComponentLevel(MyServer.sdPlayer, this.vt, this.componentId);
  }

  /**
   * Null means that there is no such level. For level + 1 this is how the window recognizes the
   * highest level.
   */
  private rowOf(level: number): CDGameComponentLevel | null {
    return SDVenueGame.getComponentRow(this.vt, this.componentId, level);
  }

  override initPrefabUI(): void {
    NodeUtils.touchNodesOutside([this.need('main_box'), this.need('res_list')], this);
    this.initDetailBox();
    this.initUpgradeBox();
    this.showResources(POINTS[this.vt as E_BIZVenueType]);
  }

  /** The kinds of gains stay those of the level with which the window opened. */
  private initDetailBox(): void {
    // A component at level 0 is described by its first level, so that the player sees what
    // activation would bring.
    const row = this.rowOf(this.level || 1);
    if (!row) return;
    const gains = gainsOf(row);
    fill(this, { component_icon: GameIconUtils.getVenueComponentIcon(row.venueId, row.componentId) });
    follow(this, () => this.showDetail(gains), [VenueGame, E_VenueGame.COMPONENT]);
  }

  private initUpgradeBox(): void {
    const { vt, componentId } = this;
    // Besides the level, the colours and the held amounts depend on the player's resources, so
    // this part also follows PlayerResUpdate.
    follow(this, () => this.showUpgrade(), [VenueGame, E_VenueGame.COMPONENT], E_AsyncEvent.PlayerResUpdate);
    const button = this.click('btn_upgrade', () => this.upgrade());
    weakNode(button, COMPONENT_QUESTS, { param: vt });
    // The badge's rule and upgrade() both ask SDVenueGame.checkLevelUp, so the badge and the tap
    // agree on what is possible.
    RedPointUtils.setRedPoint(button, [[E_RedPointType.venueComponentCanUpgradeSmall, [vt, componentId]]]);
  }

  private showDetail(gains: readonly Gain[]): void {
    const { level } = this;
    // At level 0 both are the row of level 1, and a gain of 50 reads +0 now and +50 next. At level
    // 3 they are rows 3 and 4; at the highest level next is null and the arrow goes.
    const [row, next] = [this.rowOf(level || 1), this.rowOf(level + 1)];
    if (!row) return;
    const device = CDDeviceType.getData(row.deviceType)?.name ?? '';
    fill(this, { level: `${level}级`, name: row.componentName, desc: row.componenteDescription, device: `使用设施：${device}` });
    const list = this.need('add_list');
    // This runs again after a change of level, and without clearing the new lines would pile up
    // under the old ones.
    list.clearChildren();
    for (const [i, gain] of gains.entries()) {
      const line = NodeUtils.instantiate(this.need('add_item'));
      list.addChild(line);
      fill(line, {
        '': true,
        icon: GameIconUtils.getSkillTypeIcon(row.smallIcon[i]),
        name: getProfitName(gain, row, device),
        now: `+${level ? amountOf(row, gain) : 0}`,
        arrow: !!next,
        next: next ? [true, `+${amountOf(next, gain)}`] : false,
      });
    }
  }

  /** What is asked for stands on a line of its own, the price then on the button. */
  private showUpgrade(): void {
    const { level } = this;
    const next = this.rowOf(level + 1);
    // At the highest level there is no next row; the empty lists then make hasNeed false and leave
    // the loop below nothing to do.
    const { needItem = [], needItemNum = [], costMaterialsId = [], costMaterialsCount = [] } = next ?? {};
    const hasNeed = needItem.length > 0;
    this.need('btn_upgrade').gray = !next;
    fill(this, {
      btn_word: next ? (level ? '升 级' : '激 活') : '已满级',
      condition: hasNeed,
      price: hasNeed,
      consume_layout: !!next && !hasNeed,
    });
    if (hasNeed) {
      fill(this.need('condition'), { icon: resIcon(needItem[0]), text: `需要达到${needItemNum[0]}` });
      // Holding exactly the required number is enough: of 100 needed, 100 gives ENOUGH and 99
      // gives SHORT.
      this.need('condition/text').color = held(needItem[0]) >= needItemNum[0] ? ENOUGH : SHORT;
      fill(this.need('price'), { icon: resIcon(costMaterialsId[0]), num: `${costMaterialsCount[0]}` });
      this.need('price/num').color = held(costMaterialsId[0]) >= costMaterialsCount[0] ? ENOUGH : SHORT;
      return;
    }
    const list = this.need('consume_layout');
    list.clearChildren();
    // Ids and counts are parallel lists joined by index. Holding 3 of a material whose count is 5
    // shows 3/5 in the colour SHORT.
    for (const [i, id] of costMaterialsId.entries()) {
      const item = NodeUtils.instantiate(this.need('consume_item'));
      list.addChild(item);
      fill(item, { '': true, icon: resIcon(id), num: `${held(id)}/${costMaterialsCount[i]}` });
      NodeUtils.need(item, 'num').color = held(id) >= costMaterialsCount[i] ? ENOUGH : SHORT;
    }
  }

  private showResources(point?: E_ResId): void {
    const strip = this.need('res_list');
    // Venues without an entry in POINTS get no strip, and nothing is followed for them.
    strip.active = point !== undefined;
    if (point === undefined) return;
    const draw = (): void => {
      fill(this.need('point_box'), { icon: resIcon(point), num: held(point) });
      // Relies on the numbering of E_ResId: for a point with id 40 the materials would be 41, 42
      // and 43, in the places 1 to 3. Renumbering the enum changes what is shown.
      for (const k of [1, 2, 3]) fill(this.need('material_box'), { [`icon_${k}`]: resIcon(point + k), [`num_${k}`]: held(point + k) });
    };
    follow(strip, draw, E_AsyncEvent.PlayerResUpdate);
  }

  private async upgrade(): Promise<void> {
    // The check on the client spares a request that can't succeed. Codes from ResNotEnough upwards
    // are all reported as missing resources, and the sound waits for a reply from the server.
    const code = SDVenueGame.checkLevelUp(MyServer.sdPlayer, this.vt, this.componentId);
    if (code === E_MsgCode.ConditionNotMet) SuspendTip.add('未达到升级条件');
    else if (code >= E_MsgCode.ResNotEnough) SuspendTip.add('资源不足');
    else if (await ask('business/venue/game/LevelUpVenueComponent', { venueId: this.vt, componentId: this.componentId }, EACH_TAP))
      AudioMgr.playEffect('enhance_1');
  }
}

function getProfitName(gain: Gain, row: CDGameComponentLevel, device: string): string {
  switch (gain) {
    case 'addVenueCoin':
      return '本场馆金币收入';
    case 'addVenueBook':
      return '本场馆格斗书收入';
    case 'addCoinUsed':
      return `${device}使用收入`;
    case 'addPop':
      return '人气值';
    case 'addMovetimes':
      return '移动步数上限';
    default:
      return CDPlayerProperty.getData(row[gain][0])?.type ?? '';
  }
}
