// The way to the small boss of a stage: a bar with a mark for each fight on it.
import { NodeUtils } from '../../api/nodes/utils/NodeUtils';
import type { CDSmallBossChapter } from '../../data/excel';
import { MyServer } from '../../data/MyServer';
import { Chapter, E_Chapter } from '../../data/struct';
import { animate, type SceneNode, stopMotions } from '../../engine';
import { CEChapterAuto, CESmallBossChapter } from '../../shared/excel_extend/chapter';
import { SDChapter } from '../../shared/server_data/SDChapter';
import { onChange } from '../kit/follow';

const SMALL_BOSS = 1;
const MOVE_S = 0.618;

/** Before a boss those of the boss level before still show. */
export function stepsOfStage(): readonly CDSmallBossChapter[] {
  const { chapterId, bossLevel, autoFightId } = MyServer.sdPlayer.chapter;
  const kind = SDChapter.getChapterConfig(MyServer.sdPlayer, 1)?.gotoBossType ?? SMALL_BOSS;
  const level = kind === SMALL_BOSS ? bossLevel : bossLevel - 1;
  const stage = CEChapterAuto.getConfig(chapterId, level, autoFightId);
  if (!stage) console.error(`can not find auto chapter config.${chapterId}-${bossLevel}-${autoFightId}`);
  return (stage && CESmallBossChapter.chapter.get(stage.id)?.getValues()) ?? [];
}

export function showSteps(bar: SceneNode, steps: readonly CDSmallBossChapter[]): void {
  const end = steps[steps.length - 1].goIndex;
  const [filled, row, template] = ['progress_ks', 'point_bg', 'point'].map((name) => NodeUtils.need(bar, name));
  const full = filled.width;
  template.active = false;
  const marks = steps.slice(0, -1).flatMap(({ goIndex, monsterType }) => {
    if (!monsterType.length) return [];
    const mark = NodeUtils.instantiate(template);
    Object.assign(mark, { active: true, x: row.width * (goIndex / end - 0.5) });
    row.addChild(mark);
    return [{ goIndex, ahead: mark.children[0], passed: mark.children[1] }];
  });
  const show = (seconds: number): void => {
    const reached = MyServer.sdPlayer.chapter.miniBossFightIndex;
    const width = full * Math.min(1, reached / end);
    const mark = (): void => {
      for (const { goIndex, ahead, passed } of marks) {
        passed.active = goIndex <= reached;
        ahead.active = !passed.active;
      }
    };
    stopMotions(filled);
    if (seconds) animate(filled, [{ to: { width }, in: seconds }, mark]);
    else {
      filled.width = width;
      mark();
    }
  };
  onChange(bar, () => show(MOVE_S), [Chapter, E_Chapter.MINI_BOSS_FIGHT_INDEX]);
  show(0);
}
