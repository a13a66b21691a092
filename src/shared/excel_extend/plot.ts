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
}) {
  /** A finished book gives what all of its quests gave once more, as resources side by side. */
  static getBookReward(bookId: number): [ids: number[], counts: number[]] {
    const sums = new Map<number, number>();
    for (const { rewardItem, rewardNum } of CEBusinessBookQuest.questMap.get(bookId)?.getValues() ?? [])
      for (const [i, id] of rewardItem.entries()) sums.set(id, (sums.get(id) ?? 0) + rewardNum[i]);
    return [[...sums.keys()], [...sums.values()]];
  }
}
