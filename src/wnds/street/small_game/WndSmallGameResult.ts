// The end of a score game: the score goes to the ranking, and the player may pay to play on.
import { AudioMgr } from '../../../api/audio/AudioMgr';
import { IAsync } from '../../../api/event/IAsync';
import { blockFirstTaps } from '../../../api/nodes/utils/blockTaps';
import { NodeUtils } from '../../../api/nodes/utils/NodeUtils';
import { PrefabUIWnd } from '../../../api/nodes/wnd/PrefabUIWnd';
import { MyServer } from '../../../data/MyServer';
import { E_AsyncEvent, E_BuyItemType, E_ResBuyMethod } from '../../../shared/enums';
import { SDExpendItem } from '../../../shared/server_data/SDExpendItem';
import { fill } from '../../kit/fill';
import { ask } from '../../kit/requests';
import { askRanking } from '../../monopoly/ui/fund';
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
  private stars: readonly number[] = [];

  /** What the stroll has brought that led into the game, as long as that is open. */
  static stroll: { readonly attribute: string; readonly gain: number } | null = null;

  /** `reborn`: the run was continued before. `finish`: there is nothing left to play. `stars`: the scores that light them. */
  override init(point: number, cb: Continuation | null = null, reborn = false, finish = false, stars: readonly number[] = []): void {
    this.point = point;
    this.cb = cb;
    this.reborn = reborn;
    this.finish = finish;
    this.stars = stars;
    AudioMgr.playEffect('reward');
    this.loadUIPrefab('ui/small_game/small_game_result');
  }

  override initPrefabUI(): void {
    // The finger was still playing.
    blockFirstTaps(this);
    const { point, reborn } = this;
    if (!reborn) MonopolyCommonParam.oldGamePoint = point;
    const { stroll } = WndSmallGameResult;
    const next = this.stars.find((score) => point < score);
    const lit = this.stars.filter((score) => point >= score).length;
    fill(this, {
      score: `${point}分`,
      arrow_rise: false,
      stars: [
        this.stars.length > 0,
        `${lit ? `点亮${lit}颗星，` : ''}${next ? `再得${next - point}分点亮${lit ? '下' : '第'}一颗` : '全部点亮！'}`,
      ],
      stroll: [!!stroll, `闲逛收获：${stroll?.attribute}+${stroll?.gain}`],
    });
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
    const {
      leftCount = 0,
      resId = 0,
      resNum = 0,
    } = SDExpendItem.check(MyServer.sdPlayer, MiniWorldMiniGameReborn, E_ResBuyMethod.OtherRes);
    const button = this.click('btn_continue', async () => {
      if (!(await ask('mini_world/MWMiniGameStart', { buyMethod: E_ResBuyMethod.OtherRes, isReborn: true }))) return;
      this.cb?.(E_AfterResult.Continue);
      this.close();
    });
    button.gray = !leftCount;
    fill(button, {
      need_res: leftCount ? [resIcon(resId), true] : false,
      need_num: [leftCount > 0, resNum],
      left_num: `剩余次数：${leftCount}`,
    });
    if (!leftCount) NodeUtils.need(button, 'text').x = 0;
  }

  private async upload(score: number): Promise<void> {
    // Where he stood in this season before; the score doesn't wait for it.
    const [before, reply] = await Promise.all([askRanking(0), ask('mini_world/MWMiniGameUploadResult', { score })]);
    if (!reply) return;
    const { newRank } = reply;
    const myRank = before?.myRank?.rank ?? 0;
    if (!this.destroyed) fill(this, { rank_word: true, rank_num: [newRank || '未上榜', true] });
    if (newRank > 0 && newRank < myRank && !this.destroyed) fill(this, { arrow_rise: true, rise_num: myRank - newRank });
    IAsync.dispatch(E_AsyncEvent.HappyFundGameResult);
    // A server that has said nothing so far would keep the player waiting once more.
    const best = before !== undefined && newRank > 0 && (await askRanking(0))?.myRank?.score;
    if (best && !this.destroyed) fill(this, { best: [`本周最佳：${best}分`, true] });
  }

  override destroy(): boolean {
    const done = super.destroy();
    if (done) IAsync.dispatch(E_AsyncEvent.ReRequestFundRankData);
    return done;
  }
}
