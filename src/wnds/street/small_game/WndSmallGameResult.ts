// The end of a score game: the score goes to the ranking, and the player may pay to play on.
import { AudioMgr } from '../../../api/audio/AudioMgr';
import { IAsync } from '../../../api/event/IAsync';
import { PrefabUIWnd } from '../../../api/nodes/wnd/PrefabUIWnd';
import { CDExpendNum } from '../../../data/excel';
import { MyServer } from '../../../data/MyServer';
import { E_AsyncEvent, E_BuyItemType, E_ResBuyMethod } from '../../../shared/enums';
import { SDExpendItem } from '../../../shared/server_data/SDExpendItem';
import { fill } from '../../kit/fill';
import { ask } from '../../kit/requests';
import { resIcon } from '../../utils/GameIconUtils';
import { MonopolyCommonParam } from '../../utils/MonopolyCommonParam';

/** What the player wants: to leave, or to play on with his score. */
export enum E_AfterResult {
  Exit = 1,
  Continue = 2,
}
type Continuation = (choice: E_AfterResult) => unknown;

const { MiniWorldMiniGameReborn } = E_BuyItemType;

export class WndSmallGameResult extends PrefabUIWnd {
  private point = 0;
  private cb: Continuation | null = null;
  private reborn = false;
  private finish = false;

  /** `reborn`: the run was continued before. `finish`: there is nothing left to play. */
  override init(point: number, cb: Continuation | null = null, reborn = false, finish = false): void {
    this.point = point;
    this.cb = cb;
    this.reborn = reborn;
    this.finish = finish;
    AudioMgr.playEffect('reward');
    this.loadUIPrefab('ui/small_game/small_game_result');
  }

  override initPrefabUI(): void {
    const { point, reborn } = this;
    if (!reborn) MonopolyCommonParam.oldGamePoint = point;
    fill(this, { score: `${point}分`, arrow_rise: false });
    const exit = this.click('btn_exit', () => {
      MonopolyCommonParam.oldGamePoint = 0;
      this.close();
      this.cb?.(E_AfterResult.Exit);
    });
    if (this.finish || !this.cb) {
      this.need('btn_continue').active = false;
      exit.x = 0;
    } else this.showContinue();
    // Only what the run has gained since its first end.
    void this.upload(reborn ? point - MonopolyCommonParam.oldGamePoint : point);
  }

  private showContinue(): void {
    const { resId = 0, resNum = [] } = CDExpendNum.getData(MiniWorldMiniGameReborn) ?? {};
    const { leftCount = 0 } = SDExpendItem.check(MyServer.sdPlayer, MiniWorldMiniGameReborn, E_ResBuyMethod.OtherRes);
    const price = leftCount ? [resIcon(resId), true] : false;
    fill(this, { need_res: price, need_num: leftCount ? `${resNum[0] ?? 0}` : '已用完', left_num: `剩余次数：${leftCount}` });
    this.click('btn_continue', async () => {
      if (!(await ask('mini_world/MWMiniGameStart', { buyMethod: E_ResBuyMethod.OtherRes, isReborn: true }))) return;
      this.cb?.(E_AfterResult.Continue);
      this.close();
    });
  }

  private async upload(score: number): Promise<void> {
    const reply = await ask('mini_world/MWMiniGameUploadResult', { score });
    if (!reply) return;
    const { newRank } = reply;
    const { myRank } = MonopolyCommonParam;
    if (!this.destroyed) fill(this, { rank_word: true, rank_num: [newRank || '未上榜', true] });
    if (newRank > 0 && (myRank <= 0 || newRank < myRank)) {
      MonopolyCommonParam.myRank = newRank;
      if (!this.destroyed && myRank > 0) fill(this, { arrow_rise: true, rise_num: myRank - newRank });
    }
    IAsync.dispatch(E_AsyncEvent.HappyFundGameResult);
  }

  override destroy(): boolean {
    const done = super.destroy();
    if (done) IAsync.dispatch(E_AsyncEvent.ReRequestFundRankData);
    return done;
  }
}
