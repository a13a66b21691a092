// A free training device, and the customers who would like to use one.

import { ScrollViewUtils } from '../../api/nodes/list/ScrollViewUtils';
import { NodeUtils } from '../../api/nodes/utils/NodeUtils';
import { SuspendTip } from '../../api/nodes/wnd/SuspendTip';
import { CDCustomer, type CDSpecialTraining } from '../../data/excel';
import { MyServer } from '../../data/MyServer';
import type { TrainingCustomer } from '../../data/struct';
import type { SceneNode } from '../../engine';
import { type E_BIZVenueType, E_BuyItemType, E_TaskType } from '../../shared/enums';
import { type ExpendCheck, SDExpendItem } from '../../shared/server_data/SDExpendItem';
import { fill } from '../kit/fill';
import { fitPanel } from '../kit/fitPanel';
import { unname, weakNode } from '../new_guide/guideNodes';
import { deviceIcon, durationText, levelAfter, levelRow, recordOf, showHead, showTrainingRewards, trainingOf, wishText } from './trainings';
import { WndProgressAnounce } from './WndProgressAnounce';
import { WndTrainingHandlePage } from './WndTrainingHandlePage';

/**
 * A function and not a constant, because the count changes with use: the button and the page both
 * need the state of the moment.
 */
const refreshes = (): ExpendCheck => SDExpendItem.next(MyServer.sdPlayer, E_BuyItemType.SpecificTrainingRefreshCount);

export class TrainingCustomerSelect {
  constructor(
    private readonly root: SceneNode,
    venueType: E_BIZVenueType,
  ) {
    fitPanel(NodeUtils.need(root, 'sheet'), NodeUtils.need(root, 'customer_list'));
    // The count is read at the press, so a page drawn while a refresh was left still refuses once
    // none is. Otherwise the announcement opens, and that window sends the request.
    fill(root, {
      btn_announce: () => (refreshes().leftCount ? WndProgressAnounce.open(venueType) : SuspendTip.add('当前使用次数已达上限')),
    });
  }

  /** Null hides the page. */
  show(row: CDSpecialTraining | null): void {
    const { root } = this;
    root.active = !!row;
    if (!row) return;
    // A device without a record counts as having no experience; it then shows level 1 if no level
    // row fits.
    const exp = recordOf(row)?.exp ?? 0;
    const level = levelRow(exp);
    const next = levelAfter(level);
    const start = level?.exp ?? 0;
    const customers = trainingOf(row.venueId)?.getWaitCustomerValues() ?? [];
    const { resNum, leftCount = 0 } = refreshes();
    // The bar measures the way within the level, the text the whole sum. With 150 experience, a
    // level that starts at 100 and a next one at 300, the bar stands at 50 / 200 = 0.25 while the
    // text reads 150/300. Without a next level the bar is full.
    fill(NodeUtils.need(root, 'device_box'), {
      device_icon: deviceIcon(row),
      name: row.name,
      desc: row.titleDescription,
      level: `训练等级 ${level?.level ?? 1}级`,
      exp_bar: next ? (exp - start) / (next.exp - start) : 1,
      exp_num: next ? `${exp}/${next.exp}` : '已满级',
    });
    // Being used up outranks the price. With 5 uses left, a resNum of 2 shows x2 and a resNum of 0
    // shows the 5 as free; with none left, neither appears.
    fill(root, {
      nobody: !customers.length,
      announce_icon: !!resNum,
      announce_num: !leftCount ? '已用完' : resNum ? `x${resNum}` : `免费:${leftCount}次`,
    });
    const [list, template] = [NodeUtils.need(root, 'customer_list'), NodeUtils.need(root, 'customer_item')];
    ScrollViewUtils.showItems(list, template, customers, (cell, customer, i) => drawCustomer(cell, row, customer, i), { cellDy: 12 });
  }
}

function drawCustomer(cell: SceneNode, row: CDSpecialTraining, customer: TrainingCustomer, index: number): void {
  const { customerId, trainingDuration } = customer;
  // Shared by the cell and its reward icons, so a tap on an icon invites the customer as well.
  const invite = (): unknown => WndTrainingHandlePage.open(customer, row);
  // Clears the cell before the first one is marked for the guide below, as a list may give a cell
  // to another customer.
  unname(cell);
  showHead(cell, customerId);
  fill(cell, {
    name: CDCustomer.getData(customerId)?.name ?? '',
    talk: wishText(customer),
    duration: durationText(trainingDuration),
    '': invite,
  });
  showTrainingRewards(cell, row, trainingDuration, { scale: 0.6, tap: invite });
  if (!index) weakNode(cell, [E_TaskType.ScheduleTraining]);
}
