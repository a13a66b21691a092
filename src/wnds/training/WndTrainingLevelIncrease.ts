// A training device has reached its next level.
import { E_WndPriority } from '../../api/nodes/wnd/E_WndPriority';
import { WndMgr } from '../../api/nodes/wnd/WndMgr';
import type { CDSpecialTraining, CDTrainLevel } from '../../data/excel';
import { closable } from '../kit/closable';
import { fill } from '../kit/fill';
import { PrefabUIWnd } from '../utils/PrefabUIWnd';
import { deviceIcon } from './trainings';

export class WndTrainingLevelIncrease extends PrefabUIWnd {
  override init(row: CDSpecialTraining, { level }: CDTrainLevel): void {
    this.loadUIPrefab('ui/training/training_level_increase', () => {
      closable(this, 'box');
      fill(this, { name: row.titleDescription, device_spr: deviceIcon(row), pre_level: `${level - 1}级`, next_level: `${level}级` });
    });
  }
}

WndMgr.register(WndTrainingLevelIncrease, E_WndPriority.Normal);
