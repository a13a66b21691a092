// A customer who would like to train: what he asks for, and what the hall has to offer for it.

import { AudioMgr } from '../../api/audio/AudioMgr';
import { NodeUtils } from '../../api/nodes/utils/NodeUtils';
import { E_WndPriority } from '../../api/nodes/wnd/E_WndPriority';
import { WndMgr } from '../../api/nodes/wnd/WndMgr';
import { CDDevice, CDDeviceType, CDPlayerProperty, CDSpecialTraining } from '../../data/excel';
import { MyServer } from '../../data/MyServer';
import type { TrainingCustomer } from '../../data/struct';
import type { SceneNode } from '../../engine';
import { SDK_UMeng } from '../../sdk/SDK_UMeng';
import { E_BIZDeviceType, E_BuryingType, E_JumpType, E_TaskType, E_TrainingRequireType } from '../../shared/enums';
import { CEDeviceLevel } from '../../shared/excel_extend/device';
import { SDSpecificTraining } from '../../shared/server_data/SDSpecificTraining';
import { SuspendTip } from '../com/SuspendTip';
import { closable } from '../kit/closable';
import { copies } from '../kit/copies';
import { fill } from '../kit/fill';
import { ask } from '../kit/requests';
import { showRewards } from '../kit/rewards';
import { weakNode } from '../new_guide/guideNodes';
import { GameDescUtils } from '../utils/GameDescUtils';
import { GameIconUtils } from '../utils/GameIconUtils';
import { JumpPageUtils } from '../utils/JumpPageUtils';
import { PrefabUIWnd } from '../utils/PrefabUIWnd';
import { pages } from '../utils/pages';
import { durationText, showHead, trainingRewards } from './trainings';

const type = E_BIZDeviceType;
/** Their numbers in the reports. */
const REPORTED = [
  ...[type.BoxingRing, type.WoodenDummy, type.MeditationMat, type.StrengthenMachine, type.WindArea, type.ExerciseArea, type.ChasingArea],
  ...[type.FlashMove, type.ElectricityTool, type.FlamePractice, type.Sauna, type.HotSpringIn, type.HotSpringOut, type.WashPool],
  ...[type.AcupunctureBed, type.MassageChair],
];

/** What stands between two marks is lit. */
export const litText = (text: string): string =>
  `<color=#1f2c3f>${text
    .split('&')
    .map((part, i, parts) => (i % 2 && i < parts.length - 1 ? `<color=#e9653c>${part}</c>` : part))
    .join('')}</color>`;

type Requirement = ReturnType<TrainingCustomer['getTrainingRequireValues']>[number];

export class WndTrainingHandlePage extends PrefabUIWnd {
  private customer: TrainingCustomer | null = null;
  private row: CDSpecialTraining | null = null;
  private started: () => unknown = () => {};

  override init(customer: TrainingCustomer, row: CDSpecialTraining, started: () => unknown): void {
    Object.assign(this, { customer, row, started });
    this.loadUIPrefab('ui/training/training_handle_page');
  }

  override initPrefabUI(): void {
    closable(this);
    const { customer, row } = this;
    if (!customer || !row) return;
    const { customerId, specificDeviceId, textIndex, trainingDuration } = customer;
    const { rewards, exp } = trainingRewards(row, trainingDuration);
    showHead(this.need('main_box'), customerId);
    fill(this, {
      progress_text: durationText(trainingDuration),
      requirement: litText(GameDescUtils.getTrainingContentText(textIndex, 1, CDSpecialTraining.getData(specificDeviceId) ?? row)),
      exp_item: `训练经验 +${exp}`,
      btn_arrange: () => this.arrange(customerId, row),
    });
    copies(this.need('requirement_list'), this.need('need_box'), customer.getTrainingRequireValues(), (cell, need) =>
      this.drawNeed(cell, need),
    );
    showRewards(this.need('reward_list'), rewards);
    weakNode(this.need('btn_arrange'), [E_TaskType.ScheduleTraining]);
  }

  private get isReady(): boolean {
    const { customer, row } = this;
    return !!customer && !!row && SDSpecificTraining.isMeetAllRequire(MyServer.sdPlayer, row.venueId, customer.getTrainingRequireValues());
  }

  private drawNeed(cell: SceneNode, need: Requirement): void {
    const { id, value } = need;
    const venueId = this.row?.venueId ?? 0;
    const isMet = SDSpecificTraining.isMeetRequire(MyServer.sdPlayer, venueId, need);
    const isDevice = need.type === E_TrainingRequireType.Device;
    const device = isDevice ? CDDevice.getData(id) : null;
    fill(cell, {
      icon: isDevice
        ? GameIconUtils.getDeviceIconUrl(venueId, value, CDDeviceType.getData(device?.deviceType ?? 0)?.imgName ?? '')
        : GameIconUtils.getPlayerAttrUrl(id),
      name: isDevice ? (device?.name ?? '') : (CDPlayerProperty.getData(id)?.type ?? ''),
      need_level: isDevice ? `${+isMet}/1` : `Lv.${value}`,
      finished: isMet,
      '': isMet ? () => {} : () => (isDevice ? this.toDevice(id, value) : this.leaveTo(E_JumpType.PlayerE, 0)),
    });
    NodeUtils.need(cell, 'icon').gray = !isMet;
  }

  private toDevice(id: number, level: number): void {
    const deviceId = CEDeviceLevel.deviceLevelMap.get(id)?.get(level)?.deviceId;
    if (deviceId) this.leaveTo(E_JumpType.DeviceUnlock, deviceId);
  }

  private leaveTo(jump: E_JumpType, param: number): void {
    JumpPageUtils.storePage(jump, param, (ok) => {
      if (!ok) return;
      this.close();
      pages.specialTraining.close();
    });
  }

  private async arrange(customerId: number, row: CDSpecialTraining): Promise<void> {
    if (!this.isReady) {
      SuspendTip.add('需求未达到');
      return;
    }
    const { started } = this;
    if (!(await ask('business/venue/training/VenueScheduleTraining', { venueId: row.venueId, customerId, deviceId: row.id }))) return;
    this.close();
    started();
    AudioMgr.playEffect('customer_favorability_up');
    const place = REPORTED.indexOf(row.deviceType);
    const name = `${place < 0 ? '' : `Train_${place + 1}`}(${CDDeviceType.getData(row.deviceType)?.name ?? ''})`;
    SDK_UMeng.buryingPoint(E_BuryingType.Train, 'Train', 'Train', name);
  }
}

WndMgr.register(WndTrainingHandlePage, E_WndPriority.Normal);
