// The two bonuses of a stage of the tower.

import { StringUtils } from '../../api/utils/StringUtils';
import { CDChapterBuff, type CDExerciseBasic } from '../../data/excel';
import type { SceneNode } from '../../engine';
import { fill } from '../kit/fill';
import { GameIconUtils } from '../utils/GameIconUtils';

export const buffsOf = ({ buff, buffParam, buff2, buff2Param }: CDExerciseBasic): { buffType: number; param: number[] }[] => [
  { buffType: buff, param: [...buffParam] },
  { buffType: buff2, param: [...buff2Param] },
];

/** The list has a child with "icon" and "text" for each. */
export function showBuffs(list: SceneNode, stage: CDExerciseBasic): void {
  for (const [i, { buffType, param }] of buffsOf(stage).entries()) {
    const text = StringUtils.replaceAllSpecialWithFlag(CDChapterBuff.getData(buffType)?.buff ?? '', param);
    fill(list.children[i], { icon: GameIconUtils.getChapterBuffUrl(buffType, param), text });
  }
}
