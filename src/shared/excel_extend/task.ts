/** Views of the quests' tables, and the order of the main line. */
import { HashMap } from '../../api/struct/HashMap';
import { CDAchievementQuest, CDDayQuest, CDMainPlot, CDMainQuest } from '../../data/excel';
import { E_ActivateType, E_TaskType } from '../enums';
import { extension, rowBy } from './grouping';

/** Behind every quest of the chain. */
const OUTSIDE = 99999;

export class CEMainQuest extends extension({
  /** Hero → the quest that asks for the reward of this hero's messages. */
  HERO_SHORT_MESSAGE_TASK: rowBy(CDMainQuest, [(row) => row.param[0]], {
    where: (row) => row.questType === E_TaskType.RecvHeroMsgReward,
  }),
  CUSTOMER_SHORT_MESSAGE_TASK: rowBy(CDMainQuest, [(row) => row.param[0]], {
    where: (row) => row.questType === E_TaskType.RecvCustomerMsgReward,
  }),
  /** Customer → the plot in which he wishes for a service. */
  projectPlot: rowBy(CDMainPlot, ['customer'], { where: (row) => row.produceType === E_ActivateType.ClickCustomerProject }),
}) {
  /** Quest → its place in the chain, from 1 on. */
  static readonly sortTaskMap = new HashMap<number, number>();

  static override init(): void {
    super.init();
    const { sortTaskMap } = CEMainQuest;
    for (let quest = CDMainQuest.dataMap.getValues()[0]; quest && !sortTaskMap.get(quest.questId); ) {
      sortTaskMap.put(quest.questId, sortTaskMap.size() + 1);
      quest = CDMainQuest.getData(quest.nextQuestId) as CDMainQuest;
    }
  }

  /** How far B lies ahead of A, below 0 once it is passed. A quest outside the chain is never passed. */
  static taskSortCompareNum(questA: number, questB: number): number {
    const { sortTaskMap } = CEMainQuest;
    return (sortTaskMap.get(questB) ?? OUTSIDE) - (sortTaskMap.get(questA) ?? 0);
  }

  /** The plot whose customer a quest of serving customers asks for; its hall is where he waits. */
  static get13001VenueId(questId: number): CDMainPlot | null {
    const quest = CDMainQuest.getData(questId);
    return quest?.questType === E_TaskType.ServiceXCustomerCount ? CEMainQuest.projectPlot.get(quest.param[0]) : null;
  }
}

export class CEDayQuest extends extension({
  /** Pool → quest. */
  poolMap: rowBy(CDDayQuest, ['randPool', 'questId']),
}) {}

export class CEAchievementQuest extends extension({
  /** Ladder → quest. */
  achievementQuestMap: rowBy(CDAchievementQuest, ['achievementId', 'questId']),
  achievementTaskTypeMap: rowBy(CDAchievementQuest, ['achievementId'], { value: (row) => row.questType }),
}) {}
