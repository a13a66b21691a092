// When a lesson may begin: what the player has before him, and what he has reached.
import type { WndOrClass } from '../../api/nodes/wnd/WndMgr';
import { CDEnergyExpend, CDMainQuest } from '../../data/excel';
import type { Player } from '../../data/struct';
import { E_LevelType, E_ResId, E_TaskCategory, type E_TaskType } from '../../shared/enums';
import { SDFeature } from '../../shared/server_data/SDFeature';
import { SDTask } from '../../shared/server_data/SDTask';
import { pages } from '../utils/pages';
import { GuideMain } from './GuideMain';

export { isUnlocked } from '../utils/FeatureUnLockUtils';

export const isHome = (): boolean => pages.mansion.isOnTop();
export const isOnTop = (wnd: WndOrClass | null): boolean => !!wnd && GuideMain.isWndInTop(wnd);

export const hasEnergy = (player: Player): boolean =>
  player.getRes(E_ResId.Energy) >= (CDEnergyExpend.getData(E_LevelType.NormalLevel)?.expend ?? 0);
export const hasQuest = ({ taskMgr }: Player, ...types: readonly E_TaskType[]): boolean =>
  taskMgr.getMainTaskKeys().some((id) => types.includes(CDMainQuest.getData(id)?.questType ?? 0));
/** The main line has come to this quest, or further. */
export const hasReached = (player: Player, questId: number): boolean => (SDFeature.getQuestDistance(player, questId) ?? 0) <= 0;
/** Since the player exists. */
export const hasDone = (player: Player, type: E_TaskType, ...about: number[]): boolean =>
  SDTask.getHistoryTaskProcess(player, type, about, E_TaskCategory.Achievement) > 0;
export const isPastChapter1 = ({ chapter }: Player): boolean => chapter.chapterId > 1;
