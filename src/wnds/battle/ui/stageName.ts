import { CDChapterShowConfig, CDExerciseBasic } from '../../../data/excel';
import type { SBDWorld } from '../../../data/struct_battle';
import { SDK_Brisal } from '../../../sdk/brisal/SDK_Brisal';
import { E_BattleType } from '../../../shared/enums';
import { CEChapterAuto } from '../../../shared/excel_extend/chapter';

/** For reports of stages that the tables don't know. */
const NO_STAGE = 10501;
const { TimeSpaceRelics, Tower, Invasion } = E_BattleType;

/** What was fought for. Modes that open the result screens themselves name their own stages; null where there is no name. */
export function stageName({ bossBattle, autoBattle }: SBDWorld, isOwnMode: boolean, difficulty = 0): string | null {
  const { param } = bossBattle ?? {};
  if (isOwnMode) {
    if (param?.playType === TimeSpaceRelics) return `时空遗迹 第${param.bossLevel}关`;
    const isInvasion = !param || param.playType === Invasion;
    return isInvasion ? `徘徊者入侵 难度${difficulty || autoBattle?.param.battleConfigId || 0}` : null;
  }
  if (!param) return null;
  if (param.playType === Tower) return `第${param.chapterId}层(${CDExerciseBasic.getData(param.configId)?.title || '神秘关'})`;
  const chapter = CDChapterShowConfig.getData(param.chapterId);
  return chapter ? `${chapter.name} 第${param.bossLevel}关` : '神秘关卡';
}

/** For the publisher's statistics. */
export function trackChapter({ bossBattle }: SBDWorld, success: boolean): void {
  const { playType = 0, chapterId = 0, bossLevel = 0 } = bossBattle?.param ?? {};
  if (playType !== E_BattleType.Chapter) return;
  trackStage(CEChapterAuto.chapters.get(chapterId)?.get(bossLevel)?.getValues()[0]?.id ?? NO_STAGE, chapterId, bossLevel, success);
}

/** Each kind of battles reports under the id of a row of its own table. */
export function trackStage(rowId: number, chapterId: number, bossLevel: number, success: boolean): void {
  const chapter = CDChapterShowConfig.getData(chapterId);
  if (SDK_Brisal.inUse && chapter) {
    SDK_Brisal.track('chapter_challenge', { chapter_id: rowId, chapter_name: `${chapter.name}第${bossLevel}关`, success });
  }
}
