/*
 * Tells the player that a training device has reached a new level: it takes the row of the level
 * reached and works out the one before, so a row with level 5 shows 4级 and 5级.
 */
import { PrefabUIWnd } from '../../api/nodes/wnd/PrefabUIWnd';
import type { CDSpecialTraining, CDTrainLevel } from '../../data/excel';
import { closable } from '../kit/closable';
import { fill } from '../kit/fill';
import { litDevice } from './trainings';

export class WndTrainingLevelIncrease extends PrefabUIWnd {
  override init(row: CDSpecialTraining, { level }: CDTrainLevel): void {
    this.loadUIPrefab('ui/training/training_level_increase', () => {
      closable(this, 'box');
      fill(this, { ...litDevice(row), name: row.titleDescription, pre_level: `${level - 1}级`, next_level: `${level}级` });
    });
  }
}
