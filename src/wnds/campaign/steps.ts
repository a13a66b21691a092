// The way to the small boss of a stage: a bar with a mark for each fight on it.
import { NodeUtils } from '../../api/nodes/utils/NodeUtils';
import { ITimer } from '../../api/timer/ITimer';
import { ApiUtils } from '../../api/utils/ApiUtils';
import { assign } from '../../api/utils/assign';
import type { CDSmallBossChapter } from '../../data/excel';
import { MyServer } from '../../data/MyServer';
import { Chapter, E_Chapter } from '../../data/struct';
import { animate, type SceneNode, stopMotions } from '../../engine';
import { CEChapterAuto, CESmallBossChapter } from '../../shared/excel_extend/chapter';
import { onChange } from '../kit/follow';
import { E_StageKind, QuickForwardUIUtils } from './QuickForwardUIUtils';

const MOVE_S = 0.618;

/** Before a boss those of the boss level before still show. */
export function stepsOfStage(): readonly CDSmallBossChapter[] {
  // If the next kind is Elite, a `bossLevel` of 5 gives the stops of level 5; for another kind it
  // gives those of level 4.
  const { chapterId, bossLevel, autoFightId } = MyServer.sdPlayer.chapter;
  const kind = QuickForwardUIUtils.nextKind(E_StageKind.Elite);
  const level = kind === E_StageKind.Elite ? bossLevel : bossLevel - 1;
  const stage = CEChapterAuto.getConfig(chapterId, level, autoFightId);
  if (!stage) ApiUtils.logError(`can not find auto chapter config.${chapterId}-${bossLevel}-${autoFightId}`);
  return (stage && CESmallBossChapter.chapter.get(stage.id)?.getValues()) ?? [];
}

/** The first one, where the player's record names none of them. */
export const currentStop = (steps: readonly CDSmallBossChapter[]): CDSmallBossChapter =>
  steps.findLast(({ goIndex }) => goIndex === MyServer.sdPlayer.chapter.miniBossFightIndex) ?? steps[0];

/**
 * Needs at least one step, since the last one sets the scale of the whole bar.
 */
export function initChapterProgress(bar: SceneNode, steps: readonly CDSmallBossChapter[]): void {
  const end = steps[steps.length - 1].goIndex;
  const [filled, row, template] = ['progress_ks', 'point_bg', 'point'].map((name) => NodeUtils.need(bar, name));
  // Taken before anything changes the width, because it stands for 100 percent in all that
  // follows.
  const full = filled.width;
  template.active = false;
  // The last stop gets no mark, nor does a stop without monsters.
  const marks = steps.slice(0, -1).flatMap(({ goIndex, monsterType }) => {
    if (!monsterType.length) return [];
    const mark = NodeUtils.instantiate(template);
    // Counted from the middle of the row: `goIndex` 5 of 20 on a row 400 wide gives 400 * (0.25 -
    // 0.5) = -100.
    assign(mark, { active: true, x: row.width * (goIndex / end - 0.5) });
    row.addChild(mark);
    return [{ goIndex, ahead: mark.children[0], passed: mark.children[1] }];
  });
  const mark = (reached: number): void => {
    for (const { goIndex, ahead, passed } of marks) {
      passed.active = goIndex <= reached;
      ahead.active = !passed.active;
    }
  };
  // Turns the drawn width back into an index, so marks change as the bar passes them: 150 of 300
  // with an end of 20 gives 10.
  const markByWidth = (): void => mark(Math.floor((filled.width / full) * end));
  const show = (seconds: number): void => {
    const reached = currentStop(steps).goIndex;
    const width = full * Math.min(1, reached / end);
    // Ends the marking in every frame and sets the exact width, then marks by the record instead
    // of by a rounded width.
    const arrive = (): void => {
      ITimer.clear(bar, markByWidth);
      filled.width = width;
      mark(reached);
    };
    // An earlier motion would go on writing the width and then call its own `arrive` with an older
    // goal.
    stopMotions(filled);
    if (seconds) {
      ITimer.frameLoop(1, bar, markByWidth);
      animate(filled, [{ to: { width }, in: seconds }, arrive]);
    } else arrive();
  };
  onChange(bar, () => show(MOVE_S), [Chapter, E_Chapter.MINI_BOSS_FIGHT_INDEX]);
  // The first picture stands at once; only later changes of the record glide.
  show(0);
}
