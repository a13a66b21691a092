// How the house is rated, and what that brings.
import { Loader } from '../../../api/io/Loader';
import { NodeUtils } from '../../../api/nodes/utils/NodeUtils';
import { PrefabUIWnd } from '../../../api/nodes/wnd/PrefabUIWnd';
import { SuspendTip } from '../../../api/nodes/wnd/SuspendTip';
import { E_Timer } from '../../../api/timer/E_Timer';
import { CDVenueLevel } from '../../../data/excel';
import { MyServer } from '../../../data/MyServer';
import { Business, E_Business } from '../../../data/struct';
import { Prefab, type SceneNode } from '../../../engine';
import { E_TaskType } from '../../../shared/enums';
import { fill } from '../../kit/fill';
import { follow } from '../../kit/follow';
import { guideNode, weakNode } from '../../new_guide/guideNodes';
import { WndBusinessRankUpgrade } from './WndBusinessRankUpgrade';

/**
 * The table holds hundredths of a percent, so 1250 reads as 12.5%.
 */
const percent = (value: number): string => `${value / 100}%`;
/**
 * The table value is in the unit of E_Timer.Hour, so half of that constant reads as 0.5小时.
 */
const hours = (value: number): string => `${value / E_Timer.Hour}小时`;
/** In the order of the layout. */
const BONUSES = [
  ['addEnergy', String],
  ['addEarnSpeed', percent],
  ['reviveTime', percent],
  ['heroSpeedBus', percent],
  ['afkTime', hours],
  ['fightTime', hours],
] as const;

/** The sign of a rating, in place of the one before. */
export function showSign(box: SceneNode, level: number, scale = 1, shown?: (sign: SceneNode) => unknown): void {
  const path = `prefabs/business/mansion/game_sign/sign_${level}`;
  // Notes on the box which sign was asked for last. Loads may end in another order, and one whose
  // path no longer matches the note is dropped below.
  box.bag['sign'] = path;
  Loader.loadRes(path, 'prefab', (_error, prefab) => {
    // A failed load ends here as well, and since the box is emptied only afterwards, the sign
    // before stays on view.
    if (!(prefab instanceof Prefab) || !box.isValid || box.bag['sign'] !== path) return;
    box.clearChildren();
    const sign = NodeUtils.instantiate(prefab);
    sign.scale = scale;
    box.addChild(sign);
    shown?.(sign);
  });
}

export class WndBusinessRank extends PrefabUIWnd {
  override fullScreen = true;

  override init(): void {
    this.loadUIPrefab('ui/business/business_rank', () => this.show());
  }

  private show(): void {
    this.click('btn_back', () => this.close());
    const [board, list, button] = ['board_show', 'attr_list', 'btn_upgrade'].map((name) => this.need(name));
    const draw = (): void => {
      const { level } = MyServer.sdPlayer.business;
      showSign(board, level, 1.6);
      const row = CDVenueLevel.getData(level);
      // The top rating is the one without a row after it.
      button.gray = !CDVenueLevel.getData(level + 1);
      // Bonuses and children of the list are matched by position alone, so a change of BONUSES
      // needs the same change in the layout. A rating without a row shows zeros, such as +0 and
      // +0%.
      for (const [i, [column, text]] of BONUSES.entries()) fill(list.children[i], { add_num: `+${text(row?.[column] ?? 0)}` });
    };
    follow(this, draw, [Business, E_Business.LEVEL]);
    guideNode('show_business_rank_level', board);
    guideNode('show_business_rank_add', list);
    const report = guideNode('btn_business_level', button);
    weakNode(button, [E_TaskType.BusinessLevel]);
    fill(button, {
      '': () => {
        // The level is read at the press and not kept from the opening, since it can rise while
        // this window is open.
        const { level } = MyServer.sdPlayer.business;
        if (!CDVenueLevel.getData(level + 1)) {
          SuspendTip.add('主楼评级已达最高等级');
          return;
        }
        WndBusinessRankUpgrade.open(level);
        report();
      },
    });
  }
}
