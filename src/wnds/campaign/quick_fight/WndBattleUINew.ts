import { MyServer } from '../../../data/MyServer';
import { E_StageKind, QuickForwardUIUtils } from '../QuickForwardUIUtils';
import { QuickRunWindow } from './QuickRunWindow';
/** The run that the campaign's window leads to. */
export class WndBattleUINew extends QuickRunWindow {
  protected readonly look = { layout: 'ui/battle/battle_ui_new', name: 'WndBattleUINew', refusal: '请求使用体力失败，请稍候重试！' };

  /** Before a boss the team stands in the level behind it. */
  protected get bossLevel(): number {
    return MyServer.sdPlayer.chapter.bossLevel - Number(QuickForwardUIUtils.nextKind(E_StageKind.Elite) !== E_StageKind.Elite);
  }
}
