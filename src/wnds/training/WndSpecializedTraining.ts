// The training devices of a hall: who waits for one, who trains, and what it has brought.
import { NodeUtils } from '../../api/nodes/utils/NodeUtils';
import { E_WndPriority } from '../../api/nodes/wnd/E_WndPriority';
import { WndMgr } from '../../api/nodes/wnd/WndMgr';
import { TimerUtils } from '../../api/timer/TimerUtils';
import { CDCustomer, CDShopGoods, CDSpecialTraining } from '../../data/excel';
import { MyServer } from '../../data/MyServer';
import { DeviceTraining, ExpendItem, SpecificTraining, type TrainingCustomer } from '../../data/struct';
import type { SceneNode } from '../../engine';
import { SDK_Brisal } from '../../sdk/brisal/SDK_Brisal';
import { type E_BIZVenueType, E_BuyItemType, E_ResBuyMethod, E_RewardType, E_TaskType } from '../../shared/enums';
import { CESpecialTraining } from '../../shared/excel_extend/device';
import { SDExpendItem } from '../../shared/server_data/SDExpendItem';
import { SDVenue } from '../../shared/server_data/SDVenue';
import { TrainingAnimeShow } from '../business/using_device_effect/TrainingAnimeShow';
import { SuspendTip } from '../com/SuspendTip';
import { copies } from '../kit/copies';
import { countDown, stopCountDown } from '../kit/countDown';
import { fill } from '../kit/fill';
import { follow } from '../kit/follow';
import { buy, claim } from '../kit/requests';
import { rewardsOf, showRewards } from '../kit/rewards';
import { rows } from '../kit/rows';
import { unname, weakNode } from '../new_guide/guideNodes';
import { GameDescUtils } from '../utils/GameDescUtils';
import { GameItemUtils } from '../utils/GameItemUtils';
import { PrefabUIWnd } from '../utils/PrefabUIWnd';
import {
  deviceIcon,
  durationText,
  endOf,
  isOver,
  levelAfter,
  levelRow,
  recordOf,
  showHead,
  trainingOf,
  trainingRewards,
} from './trainings';
import { WndProgressAnounce } from './WndProgressAnounce';
import { WndTrainingExpAdd } from './WndTrainingExpAdd';
import { WndTrainingHandlePage } from './WndTrainingHandlePage';
import { WndTrainingLevelIncrease } from './WndTrainingLevelIncrease';

enum E_Page {
  Devices = 'training_select_page',
  Customers = 'training_customer_select',
  Doing = 'training_doing_page',
}

const { SpecificTrainingRefreshCount } = E_BuyItemType;
const clock = (ms: number): string => TimerUtils.getTimeDesc(ms, 1);
const HEADS = 3;
const SOURCES = [SpecificTraining, DeviceTraining] as const;

export class WndSpecializedTraining extends PrefabUIWnd {
  override fullScreen = true;
  private venueType = 0;
  private page = E_Page.Devices;
  private device: CDSpecialTraining | null = null;

  override init(venueType: E_BIZVenueType): void {
    this.venueType = venueType;
    this.loadUIPrefab('ui/training/specialized_training');
  }

  override initPrefabUI(): void {
    const { venueType } = this;
    GameItemUtils.initBg(this.need('bg_node'), venueType);
    this.click('btn_back', () => (this.page === E_Page.Devices ? this.close() : this.show(E_Page.Devices)));
    this.click('btn_receive', () => this.receive());
    this.click('btn_announce', () => this.announce());
    const devices = (): CDSpecialTraining[] => CESpecialTraining.venueTrainingDevice.get(venueType)?.getValues() ?? [];
    rows(this.need(E_Page.Devices), 'device_list', 'training_item', devices, (cell, row) => this.drawDevice(cell, row), {
      ...{ cellDy: 12, paddingTop: 6 },
      on: [...SOURCES],
    });
    follow(this.need('main_box'), () => this.draw(), ...SOURCES, ExpendItem);
  }

  private show(page: E_Page, device = this.device): void {
    this.page = page;
    this.device = device;
    this.draw();
  }

  /** The place of a device: its training, or whom it could have. */
  showDevice(row: CDSpecialTraining): void {
    const isBusy = (recordOf(row)?.startTime ?? 0) > 0;
    if (isBusy || this.countLeft(row) > 0) this.show(isBusy ? E_Page.Doing : E_Page.Customers, row);
    else SuspendTip.add('已达今日使用次数上限');
  }

  private countLeft(row: CDSpecialTraining): number {
    return Math.max(row.dayCount - (recordOf(row)?.trainingCount ?? 0), 0);
  }

  private draw(): void {
    for (const page of Object.values(E_Page)) fill(this, { [page]: page === this.page });
    if (!this.device) return;
    if (this.page === E_Page.Customers) this.drawCustomers(this.device);
    if (this.page === E_Page.Doing) this.drawTraining(this.device);
  }

  // ---- all devices ----

  private drawDevice(cell: SceneNode, row: CDSpecialTraining): void {
    unname(cell);
    const { sdPlayer } = MyServer;
    const isOpen = SDVenue.isSpecificTrainingDeviceUnlock(sdPlayer, row.id);
    const isOwned = !!sdPlayer.business.getVenue(row.venueId)?.getDevice(row.id);
    const training = recordOf(row);
    const isBusy = !!training && training.startTime > 0;
    const left = this.countLeft(row);
    const waiting = trainingOf(row.venueId)?.getWaitCustomerKeys() ?? [];
    const heads = isBusy ? [training.trainingCustomer.customerId] : left ? waiting.slice(0, HEADS) : [];
    fill(cell, {
      ...{ device_icon: deviceIcon(row), name: row.name, level: `${levelRow(training?.exp ?? 0)?.level ?? 1}级` },
      ...{ count: `今日剩余次数：${left}/${row.dayCount}`, btn_unlock: [!isOpen && isOwned, () => buy(row.goodsId)] },
      '': () => (isOpen && isOwned ? this.showDevice(row) : SuspendTip.add('设施未解锁')),
    });
    if (!isOpen) fill(cell, { 'btn_unlock/text': `￥${CDShopGoods.getData(row.goodsId)?.buyPrice[0] ?? 0}` });
    copies(NodeUtils.need(cell, 'list'), NodeUtils.need(cell, 'head_cell'), heads, showHead);
    const state = NodeUtils.need(cell, 'state_text');
    stopCountDown(state);
    if (isBusy) countDown(state, endOf(training), { text: (ms) => `使用中 ${clock(ms)}`, over: '训练完成' });
    else fill(state, { '': !isOwned ? '设施未解锁' : !left ? '已达今日使用次数上限' : waiting.length ? '等待中...' : '闲置中...' });
    weakNode(cell, [E_TaskType.ScheduleTraining], { test: () => !isBusy && left > 0 });
  }

  // ---- who would like to train ----

  private drawCustomers(row: CDSpecialTraining): void {
    const exp = recordOf(row)?.exp ?? 0;
    const level = levelRow(exp);
    const next = levelAfter(level);
    const customers = trainingOf(row.venueId)?.getWaitCustomerValues() ?? [];
    const page = this.need(E_Page.Customers);
    fill(page, {
      ...{ device_icon: deviceIcon(row), name: row.name, desc: row.titleDescription, level: `训练等级 ${level?.level ?? 1}级` },
      ...{
        exp_bar: next ? (exp - (level?.exp ?? 0)) / (next.exp - (level?.exp ?? 0)) : 1,
        exp_num: next ? `${exp}/${next.exp}` : '已满级',
      },
      nobody: !customers.length,
    });
    const { resNum = 0, leftCount = 0 } = SDExpendItem.check(MyServer.sdPlayer, SpecificTrainingRefreshCount, E_ResBuyMethod.OtherRes);
    fill(this, { announce_num: leftCount ? `x${resNum}` : '已用完' });
    this.list('customer_list', 'customer_item', customers, (cell, customer) => this.drawCustomer(cell, row, customer), { cellDy: 12 });
  }

  private drawCustomer(cell: SceneNode, row: CDSpecialTraining, customer: TrainingCustomer): void {
    unname(cell);
    const { customerId, textIndex, trainingDuration, specificDeviceId } = customer;
    const wish = CDSpecialTraining.getData(specificDeviceId) ?? row;
    showHead(cell, customerId);
    fill(cell, {
      name: CDCustomer.getData(customerId)?.name ?? '',
      talk: GameDescUtils.getTrainingContentText(textIndex, 1, wish).replaceAll('&', ''),
      duration: durationText(trainingDuration),
      '': () => WndTrainingHandlePage.open(customer, row, () => this.show(E_Page.Doing, row)),
    });
    showRewards(NodeUtils.need(cell, 'reward_list'), trainingRewards(row, trainingDuration).rewards, { scale: 0.5, tap: () => {} });
    weakNode(cell, [E_TaskType.ScheduleTraining]);
  }

  private announce(): void {
    const { leftCount = 0 } = SDExpendItem.check(MyServer.sdPlayer, SpecificTrainingRefreshCount, E_ResBuyMethod.OtherRes);
    if (leftCount > 0) WndProgressAnounce.open(this.venueType);
    else SuspendTip.add('当前使用次数已达上限');
  }

  // ---- the training of one device ----

  private drawTraining(row: CDSpecialTraining): void {
    const training = recordOf(row);
    if (!training?.startTime) return;
    const { customerId, trainingDuration, specificDeviceId, textIndex } = training.trainingCustomer;
    const name = CDCustomer.getData(customerId)?.name ?? '';
    const page = this.need(E_Page.Doing);
    const isDone = isOver(training);
    const isWished = specificDeviceId === row.id;
    const { rewards, exp } = trainingRewards(row, trainingDuration);
    showHead(page, customerId);
    fill(page, {
      ...{ device_name: row.name, exp_num: `训练经验 +${exp}` },
      tip: isDone ? `${name} 训练完成！` : `${name} 训练进行中...`,
      ...{ extra_box: isDone, extra_reward: isWished, extra_exp: isWished ? [`额外经验 +${row.extraExp}`, true] : null },
      talk: GameDescUtils.getTrainingContentText(textIndex, isWished ? 3 : 2, row).replaceAll('&', ''),
    });
    TrainingAnimeShow.add(NodeUtils.need(page, 'device_show'), row.venueId, row.id, customerId);
    const bar = NodeUtils.need(page, 'progress_bar');
    countDown(NodeUtils.need(page, 'progress_text'), endOf(training), {
      text: (ms) => {
        fill(bar, { '': 1 - ms / trainingDuration });
        return clock(ms);
      },
      over: '已完成',
      done: isDone ? undefined : () => this.draw(),
    });
    if (isDone) fill(bar, { '': 1 });
    this.need('btn_receive').gray = !isDone;
    showRewards(NodeUtils.need(page, 'reward_list'), rewards);
    if (isWished)
      showRewards(NodeUtils.need(page, 'extra_reward'), rewardsOf([training.extraRewardId], [training.extraRewardNum], [E_RewardType.Res]));
  }

  private async receive(): Promise<void> {
    const row = this.device;
    const training = row && recordOf(row);
    if (!row || !training) return;
    if (!isOver(training)) {
      SuspendTip.add('训练还未完成');
      return;
    }
    const before = training.exp;
    const reply = await claim('business/venue/training/RecvVenueTrainingReward', { venueId: row.venueId, deviceId: row.id });
    if (!this.destroyed) this.show(E_Page.Devices);
    if (!reply) return;
    const after = recordOf(row)?.exp ?? before;
    const level = levelRow(after);
    if (after > before && levelAfter(levelRow(before))) WndTrainingExpAdd.open(row, before, after);
    else if (level && level !== levelRow(before)) WndTrainingLevelIncrease.open(row, level);
    if (SDK_Brisal.inUse) SDK_Brisal.track('Train', { train_device_id: row.id, train_name: row.titleDescription || `专项训练${row.id}` });
  }
}

WndMgr.register(WndSpecializedTraining, E_WndPriority.Normal);
