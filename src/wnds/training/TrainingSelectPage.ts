// The training devices of a hall, each with what goes on there.

import { NodeUtils } from '../../api/nodes/utils/NodeUtils';
import { SuspendTip } from '../../api/nodes/wnd/SuspendTip';
import { CDShopGoods, type CDSpecialTraining } from '../../data/excel';
import { MyServer } from '../../data/MyServer';
import { DeviceTraining, ShopMgr, SpecificTraining } from '../../data/struct';
import { Color, type SceneNode } from '../../engine';
import { type E_BIZVenueType, E_RedPointType, E_TaskType } from '../../shared/enums';
import { CESpecialTraining } from '../../shared/excel_extend/device';
import { SDVenue } from '../../shared/server_data/SDVenue';
import { copies } from '../kit/copies';
import { countDown, stopCountDown } from '../kit/countDown';
import { fill } from '../kit/fill';
import { showGoods } from '../kit/goods';
import { rows } from '../kit/rows';
import { unname, weakNode } from '../new_guide/guideNodes';
import { RedPointUtils } from '../utils/RedPointUtils';
import { clock, deviceIcon, endOf, isBusy, isOver, levelRow, recordOf, showHead, trainingOf, usesLeft } from './trainings';

/**
 * Limits the waiting customers shown in a cell; a device in use shows the one who trains.
 */
const HEADS = 3;
const AT_LIMIT = '已达今日使用次数上限';
const PLAIN = new Color(0xff, 0xff, 0xea);
const FINISHED = new Color(0xff, 0xc9, 0x56);
const { TrainingCanOperate, TrainingCustomerIsComplete } = E_RedPointType;

export class TrainingSelectPage {
  constructor(
    readonly root: SceneNode,
    venueType: E_BIZVenueType,
    private readonly enter: (row: CDSpecialTraining) => unknown,
  ) {
    // Asked for as a function, so the list can fetch its rows again; a hall type without devices
    // gives an empty list.
    const devices = (): CDSpecialTraining[] => CESpecialTraining.venueTrainingDevice.get(venueType)?.getValues() ?? [];
    rows(root, 'device_list', 'training_item', devices, (cell, row) => this.drawDevice(cell, row), {
      cellDy: 12,
      paddingTop: 6,
      on: [SpecificTraining, DeviceTraining, ShopMgr],
      panel: 'sheet',
    });
  }

  private drawDevice(cell: SceneNode, row: CDSpecialTraining): void {
    unname(cell);
    const { sdPlayer } = MyServer;
    const isOwned = !!sdPlayer.business.getVenue(row.venueId)?.getDevice(row.id);
    // Null once the device is unlocked. Otherwise it is the shop row that unlocks it, shown in the
    // unlock box if the hall already has the device.
    const goods = SDVenue.isSpecificTrainingDeviceUnlock(sdPlayer, row.id) ? null : CDShopGoods.getData(row.goodsId);
    const isOpen = isOwned && !goods;
    // An empty text means that the device can be entered. A busy one can be entered even with no
    // uses left, or its reward could not be fetched; an idle one with 0 uses gets the limit text.
    // A locked device is refused before either is asked.
    const refusal = !isOpen ? '设施未解锁' : isBusy(row) || usesLeft(row) ? '' : AT_LIMIT;
    fill(cell, {
      device_icon: deviceIcon(row),
      name: row.name,
      level: `${levelRow(recordOf(row)?.exp ?? 0)?.level ?? 1}级`,
      count: `今日剩余次数：${usesLeft(row)}/${row.dayCount}`,
      unlock_box: isOwned && !!goods,
      '': () => (refusal ? SuspendTip.add(refusal) : this.enter(row)),
    });
    // Grey marks a locked device, not one that has reached its daily limit.
    NodeUtils.need(cell, 'device_icon').gray = !isOpen;
    if (goods) showGoods(NodeUtils.need(cell, 'unlock_box'), goods, { scale: 0.45 });
    drawState(cell, row, refusal);
    const about = { deviceId: row.id, vt: row.venueId };
    RedPointUtils.setRedPoint(cell, [
      [TrainingCanOperate, about],
      [TrainingCustomerIsComplete, about],
    ]);
    // The test asks isBusy anew when it is called, but refusal is the one from this drawing.
    weakNode(cell, [E_TaskType.ScheduleTraining], { param: row.id, test: () => !refusal && !isBusy(row) });
  }
}

/** Who trains there and how long, or who waits. */
function drawState(cell: SceneNode, row: CDSpecialTraining, refusal: string): void {
  // From here on, a training that is over but not yet collected is treated like a running one as
  // long as isBusy holds.
  const training = isBusy(row) ? recordOf(row) : null;
  // A refused device shows no waiting customers, as none could be invited to it. They belong to
  // the hall, so its open, idle devices all show the same ones.
  const waiting = refusal ? [] : (trainingOf(row.venueId)?.getWaitCustomerKeys() ?? []);
  // With 5 customers waiting, the first 3 are shown.
  const heads = training ? [training.trainingCustomer.customerId] : waiting.slice(0, HEADS);
  copies(NodeUtils.need(cell, 'list'), NodeUtils.need(cell, 'head_cell'), heads, showHead);
  const state = NodeUtils.need(cell, 'state_text');
  // Called now and again when the countdown ends, so the colour turns at that moment without a new
  // drawing of the cell.
  const paint = (): unknown => (state.color = training && isOver(training) ? FINISHED : PLAIN);
  paint();
  // A cell may be drawn again while its old countdown runs, and that would overwrite the text set
  // below.
  stopCountDown(state);
  // The refusal comes before the waiting and idle texts, so a locked device says why it cannot be
  // used.
  if (training) countDown(state, endOf(training), { text: (ms) => `使用中 ${clock(ms)}`, over: '训练完成', done: paint });
  else fill(state, { '': refusal || (waiting.length ? '等待中...' : '闲置中...') });
}
