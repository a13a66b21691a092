/** Views of story plots and of the business book. */
import { CDBusinessBookQuest, CDPlotQuest, CDPlotTalk } from '../../data/excel';
import { extension, rowBy } from './grouping';

/** Plots are looked up in their table; this keeps their place among the indexes. */
export class CEMainPlot extends extension({}) {}

export class CEPlotQuest extends extension({
  /** Plot → tasks of its wish. */
  plotTask: rowBy(CDPlotQuest, ['plotId', 'id']),
  taskTypeMap: rowBy(CDPlotQuest, ['questType', 'id']),
}) {}

export class CEPlotTalk extends extension({
  /** Dialogue → its lines. */
  talkMap: rowBy(CDPlotTalk, ['type', 'id']),
}) {}

export class CEBusinessBookQuest extends extension({
  questMap: rowBy(CDBusinessBookQuest, ['bookId', 'id']),
  questTypeMap: rowBy(CDBusinessBookQuest, ['questType', 'id']),
}) {}
