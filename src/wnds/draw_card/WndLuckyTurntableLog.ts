// What all players have won at the wheel of late.
import { NodeUtils } from '../../api/nodes/utils/NodeUtils';
import { PrefabUIWnd } from '../../api/nodes/wnd/PrefabUIWnd';
import { escapeText } from '../../engine';
import { E_CardPoolType } from '../../shared/enums';
import type { GameReply } from '../../shared/protocols/serviceProto_gameServer';
import { fill } from '../kit/fill';
import { lookUp } from '../kit/requests';
import { rows } from '../kit/rows';
import { GameItemUtils } from '../utils/GameItemUtils';

type Log = GameReply<'luck_draw/GetLuckDrawLog'>['logList'];

export class WndLuckyTurntableLog extends PrefabUIWnd {
  private log: Log = [];

  /**
   * Asks for the log first and opens the window with it. If no reply comes, nothing opens, so the
   * window never has to show a loading state.
   */
  static async checkToOpen(): Promise<void> {
    const reply = await lookUp('luck_draw/GetLuckDrawLog', { cardPoolType: E_CardPoolType.LuckyWheel });
    if (reply) WndLuckyTurntableLog.open(reply.logList);
  }

  override init(log: Log): void {
    // Stored before the prefab is loaded, because initPrefabUI gets no arguments and its rows read
    // the log from here.
    this.log = log;
    this.loadUIPrefab('ui/draw_card/lucky_turntable_log');
  }

  override initPrefabUI(): void {
    NodeUtils.touchNodesOutside([this.need('main_box')], this);
    rows(
      this,
      'scroll_view_root',
      'log_item',
      () => this.log,
      (cell, { nickname, rewardType, rewardId, rewardNum }) => {
        const item = GameItemUtils.setRewardItemDef(NodeUtils.need(cell, 'prize'));
        GameItemUtils.showAllForRewardType(item, rewardId, rewardNum, rewardType);
        // The name is read from a static field of GameItemUtils that belongs to the item shown
        // last. The call above must stay directly before this line, or the text would name another
        // prize.
        const prize = `${GameItemUtils.showAllForRewardTypeItemName ?? ''}x${rewardNum}`;
        // Players choose their names, and a name with tags in it would upset the colours of the
        // line.
        const who = `<color=#577bd0>${escapeText(nickname)}</c>`;
        fill(cell, { log_text: `${who}运气爆发，在幸运转盘活动中抽到了<color=#e9653c>${prize}</c>` });
      },
      { paddingTop: 10, cellDy: 15 },
    );
  }
}
