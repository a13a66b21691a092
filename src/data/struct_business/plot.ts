/** Figures who stand there for a story until they are tapped. */
import type { CDCustomer, CDMainPlot } from '../excel';
import { businessRecord, flag, link, list, num, ref } from '../runtimeRecord';

export class SBIZPlotCustomer extends businessRecord('SBIZPlotCustomer', {
  config: link<CDCustomer>(),
  plotConfig: ref<CDMainPlot>(),
  fromType: num, // E_BIZCustomerCreateFrom
  mainState: num, // E_BIZPlotCustomerState
  startPlotId: num,
  showPop: flag,
  doneWish: flag,
  plotMovePathId: num,
  leaveVenuePathId: num,
  zone: list<number>(),
}) {}
export const E_SBIZPlotCustomer = SBIZPlotCustomer.index;
