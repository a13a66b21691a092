/** What comes next in the campaign. */
import type { CDChapterAuto } from '../../data/excel';
import type { Player } from '../../data/struct';
import { CEChapterAuto } from '../excel_extend/chapter';
import { SDBattleLevel } from './SDBattleLevel';

export class SDChapter {
  /** The small level so many steps ahead of the player's; the last one of the boss level stands for all beyond it. */
  static getChapterConfig(player: Player, offset: number): CDChapterAuto | null {
    const { chapter } = player;
    const levels = CEChapterAuto.chapters.get(chapter.chapterId)?.get(chapter.bossLevel)?.getValues();
    if (!levels?.length) return null;
    SDBattleLevel.resetChapterFightIndex(player);
    return levels[Math.min(chapter.autoFightIndex + offset, levels.length - 1)] ?? null;
  }
}
