// A customer who would like to train: what he asks for, and what the hall has to offer for it.

import { AudioMgr } from '../../api/audio/AudioMgr';
import { NodeUtils } from '../../api/nodes/utils/NodeUtils';
import { PrefabUIWnd } from '../../api/nodes/wnd/PrefabUIWnd';
import { SuspendTip } from '../../api/nodes/wnd/SuspendTip';
import { CDDevice, CDDeviceType, CDPlayerProperty, type CDSpecialTraining } from '../../data/excel';
import { MyServer } from '../../data/MyServer';
import type { TrainingCustomer } from '../../data/struct';
import type { SceneNode } from '../../engine';
import { SDK_UMeng } from '../../sdk/SDK_UMeng';
import { E_BIZDeviceType, E_BuryingType, E_JumpType, E_TaskType, E_TrainingRequireType } from '../../shared/enums';
import { CEDeviceLevel } from '../../shared/excel_extend/device';
import { SDSpecificTraining } from '../../shared/server_data/SDSpecificTraining';
import { closable } from '../kit/closable';
import { copies } from '../kit/copies';
import { fill } from '../kit/fill';
import { ask } from '../kit/requests';
import { GuideWeak } from '../new_guide/GuideWeak';
import { weakNode } from '../new_guide/guideNodes';
import { GameIconUtils } from '../utils/GameIconUtils';
import { JumpPageUtils } from '../utils/JumpPageUtils';
import { pages } from '../utils/pages';
import { durationText, showHead, showTrainingRewards, wishText } from './trainings';

/**
 * A short name for the enum, used just by the list below.
 */
const type = E_BIZDeviceType;
/** Their numbers in the reports. */
const REPORTED = [
  type.BoxingRing,
  type.WoodenDummy,
  type.MeditationMat,
  type.StrengthenMachine,
  type.WindArea,
  type.ExerciseArea,
  type.ChasingArea,
  type.FlashMove,
  type.ElectricityTool,
  type.FlamePractice,
  type.Sauna,
  type.HotSpringIn,
  type.HotSpringOut,
  type.WashPool,
  type.AcupunctureBed,
  type.MassageChair,
];

/**
 * Taken from the method's own return type, so that it follows when the shape of a requirement
 * changes.
 */
type Requirement = ReturnType<TrainingCustomer['getTrainingRequireValues']>[number];

/**
 * Both fields are set in init and read when the page is drawn, when a need is drawn and when
 * readiness is asked. Two ways lead out: arrange sends the request and closes this page, while a
 * tap on an unmet need jumps to where it can be met and closes the training page as well.
 */
export class WndTrainingHandlePage extends PrefabUIWnd {
  private trainingCustomer: TrainingCustomer | null = null;
  private trainingConfig: CDSpecialTraining | null = null;

  override init(customer: TrainingCustomer, row: CDSpecialTraining): void {
    this.trainingCustomer = customer;
    this.trainingConfig = row;
    // The load comes last, since initPrefabUI reads the two fields set above and stops early
    // without them.
    this.loadUIPrefab('ui/training/training_handle_page');
  }

  override initPrefabUI(): void {
    // Stands before the check below, so that it is done even when the customer or the row is
    // missing.
    closable(this);
    const { trainingCustomer: customer, trainingConfig: row } = this;
    if (!customer || !row) return;
    const { customerId, trainingDuration } = customer;
    showHead(this.need('main_box'), customerId);
    fill(this, {
      progress_text: durationText(trainingDuration),
      requirement: wishText(customer),
      no_need: !customer.getTrainingRequireValues().length,
      btn_arrange: () => this.arrange(customerId, row),
    });
    // One copy of the cell for each requirement. With an empty list no cell is drawn, and
    // "no_need" above is switched on instead.
    copies(this.need('requirement_list'), this.need('need_box'), customer.getTrainingRequireValues(), (cell, need) =>
      this.drawNeed(cell, need),
    );
    showTrainingRewards(this, row, trainingDuration);
    weakNode(this.need('btn_arrange'), [E_TaskType.ScheduleTraining]);
  }

  /**
   * Worked out anew at each reading, because the player's devices and attributes may change while
   * the page is open.
   */
  private get isReady(): boolean {
    const { trainingCustomer: customer, trainingConfig: row } = this;
    return !!customer && !!row && SDSpecificTraining.isMeetAllRequire(MyServer.sdPlayer, row.venueId, customer.getTrainingRequireValues());
  }

  private drawNeed(cell: SceneNode, need: Requirement): void {
    // For a device, id names the device and value is the level it must have. For an attribute, id
    // names the attribute and value is what it must reach. The icon, the name and the jump below
    // all follow this split.
    const { id, value } = need;
    const venueId = this.trainingConfig?.venueId ?? 0;
    // Decides the whole look of the cell. For a device the level text becomes 1/1 or 0/1, since
    // +isMet turns the boolean into a number; for an attribute it stays "Lv." with the value, met
    // or not. A met need gets a handler that does nothing.
    const isMet = SDSpecificTraining.isMeetRequire(MyServer.sdPlayer, venueId, need);
    const isDevice = need.type === E_TrainingRequireType.Device;
    const device = isDevice ? CDDevice.getData(id) : null;
    fill(cell, {
      icon: isDevice
        ? GameIconUtils.getDeviceIconUrl(venueId, value, CDDeviceType.getData(device?.deviceType ?? 0)?.imgName ?? '')
        : GameIconUtils.getPlayerAttrUrl(id),
      name: isDevice ? `${device?.name ?? ''} Lv.${value}` : (CDPlayerProperty.getData(id)?.type ?? ''),
      need_level: `<outline width=2 color=#291405>${isDevice ? `<color=${isMet ? '#ffffea' : '#f15b5a'}>${+isMet}</c><color=#ffffea>/1</color>` : `Lv.${value}`}</outline>`,
      finished: isMet,
      '': isMet ? () => {} : () => (isDevice ? this.toDevice(id, value) : this.toOwner()),
    });
    NodeUtils.need(cell, 'icon').gray = !isMet;
  }

  private toDevice(id: number, level: number): void {
    // The row for this very level supplies the id to jump to, which need not equal the id passed
    // in. When the map has no such device or level, nothing happens and the page stays open.
    const deviceId = CEDeviceLevel.deviceLevelMap.get(id)?.get(level)?.deviceId;
    if (deviceId) JumpPageUtils.storePage(E_JumpType.DeviceUnlock, deviceId, (ok) => ok && this.leave());
  }

  private toOwner(): void {
    // Nothing is closed unless the jump reports success, so a refused jump leaves the player where
    // he was.
    JumpPageUtils.storePage(E_JumpType.PlayerE, 0, (ok) => ok && this.leave());
  }

  private leave(): void {
    this.close();
    // The training page goes too, as the player is being taken elsewhere.
    pages.specialTraining.close();
  }

  private async arrange(customerId: number, row: CDSpecialTraining): Promise<void> {
    // Comes before the readiness check, so the guide hears of the tap even when the request is
    // then refused.
    GuideWeak.mayBeComplete(this.need('btn_arrange'));
    if (!this.isReady) {
      SuspendTip.add('需求未达到');
      return;
    }
    // The row's id is sent as the device's id. Without an answer the page stays open, with neither
    // sound nor report, and the player can try again.
    if (!(await ask('business/venue/training/VenueScheduleTraining', { venueId: row.venueId, customerId, deviceId: row.id }))) return;
    this.close();
    AudioMgr.playEffect('customer_favorability_up');
    // The number is the place in REPORTED plus one: WoodenDummy at place 1 gives "Train_2(...)".
    // Moving or inserting entries would change the numbers of those behind them, so new kinds
    // belong at the end. A kind that is not listed is reported by its name in brackets alone.
    const place = REPORTED.indexOf(row.deviceType);
    const name = `${place < 0 ? '' : `Train_${place + 1}`}(${CDDeviceType.getData(row.deviceType)?.name ?? ''})`;
    SDK_UMeng.buryingPoint(E_BuryingType.Train, 'Train', 'Train', name);
  }
}
