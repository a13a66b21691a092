// The present period of the relics.
import { CDRelicBasic, CDRelicQuestChapter } from '../../../data/excel';
import { MyServer } from '../../../data/MyServer';
import type { Activity, RelicActivity } from '../../../data/struct';
import { E_ServerActivityType } from '../../../shared/enums';
import { CERelicQuestChapter } from '../../../shared/excel_extend/activity';
import { SDActivity } from '../../../shared/server_data/SDActivity';
import { loggedCount } from '../../utils/red_point/rules';

export const relicLog = (): RelicActivity => MyServer.sdPlayer.activityMgr.relicActivity;
export const season = (): Activity | null => MyServer.sdPlayer.activityMgr.getActivityInfo(E_ServerActivityType.Relic);
export const periodRow = (): CDRelicBasic => CDRelicBasic.getData(season()?.id) ?? new CDRelicBasic();
export const chapters = (): CDRelicQuestChapter[] => CERelicQuestChapter.chapter.get(periodRow().id) ?? [];

/** The chapter in work; the last one when all are done. */
export const currentChapter = (): CDRelicQuestChapter | undefined =>
  CDRelicQuestChapter.getData(SDActivity.getRelicCurrentChapter(MyServer.sdPlayer)) ?? chapters().at(-1);
/** From 1 on. */
export const chapterNumber = ({ id, relicId }: CDRelicQuestChapter): number => id - 100 * relicId;

/** Tasks whose rewards were taken bring the pass forward. */
export const takenTasks = (): number => loggedCount(relicLog().taskRewardRecvLog);
