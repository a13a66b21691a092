import type { CDNewspaper } from '../../data/excel';
import type { Player } from '../../data/struct';
import { CEMainQuest } from '../excel_extend/task';

export class SDNewspaper {
  /** An issue is out once the main quest of its row is passed, and is liked once. */
  static canLike({ taskMgr, business }: Player, { newspaperId, produceCriteria }: CDNewspaper): boolean {
    const [quest] = taskMgr.getMainTaskKeys();
    return (!quest || CEMainQuest.taskSortCompareNum(quest, produceCriteria) < 0) && !business.getNewspaperLikeLog(newspaperId);
  }
}
