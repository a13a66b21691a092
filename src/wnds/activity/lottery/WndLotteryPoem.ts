// The player's lines, as poems; with the drawn numbers, those that have won.
import { NodeUtils } from '../../../api/nodes/utils/NodeUtils';
import { PrefabUIWnd } from '../../../api/nodes/wnd/PrefabUIWnd';
import { TimerUtils } from '../../../api/timer/TimerUtils';
import { CDLuckyFishLexicon } from '../../../data/excel';
import { MyServer } from '../../../data/MyServer';
import { SDActivity } from '../../../shared/server_data/SDActivity';
import { copies } from '../../kit/copies';
import { countDown } from '../../kit/countDown';
import { fill } from '../../kit/fill';
import { fitPanel } from '../../kit/fitPanel';
import { seenMarks } from '../../utils/seenMarks';
import { lotterySeq } from './lotteryMarks';

/**
 * Used as a fixed height when the player holds no line: the scroll view is hidden then, so there
 * is no list to fit the box to.
 */
const EMPTY_HEIGHT = 450;
/** Stays free above the poems only while there is a count-down. */
const COUNT_DOWN_HEIGHT = 44;

export class WndLotteryPoem extends PrefabUIWnd {
  private drawn: readonly number[] = [];

  override init(drawn: readonly number[] = []): void {
    this.drawn = drawn;
    this.loadUIPrefab('ui/activity/lottery_poem');
  }

  override initPrefabUI(): void {
    const { drawn } = this;
    const { luckyNum, endTime } = MyServer.sdPlayer.activityMgr.luckyFishActivity;
    // A number is held only while its count is above 0, so keys with a zero or missing count give
    // no poem.
    const own = luckyNum.getKeys().filter((id) => (luckyNum.get(id) ?? 0) > 0);
    NodeUtils.touchNodesOutside([this.need('main_box')], this);
    seenMarks.newPoem.text = '0';
    // Marked only once numbers are drawn. hasWonLottery takes this mark as a sign that the player
    // has looked, and clears the stored numbers, so marking it during the sale would silence the
    // winner's badge of the same season.
    if (drawn.length) seenMarks.lotteryPoems.value = lotterySeq();
    fill(this, {
      open_time_box: !drawn.length,
      scroll_view_root: own.length > 0,
      // The gifts lie under this window.
      btn_pray: [!own.length && !drawn.length, () => this.close()],
      no_poem_tip: !own.length && [drawn.length ? '本期没有获得诗签' : '购买礼包即可获得诗签', true],
    });
    countDown(this.need('open_time'), endTime, { text: (ms) => TimerUtils.getTimeDesc(ms) });
    const poems = SDActivity.getLotteryPoemMap(own);
    copies(this.need('poem_list'), this.need('poem_box'), poems.getKeys(), (box, name) => {
      fill(box, { poem_name: name });
      copies(NodeUtils.need(box, 'lines'), this.need('poem'), poems.get(name) ?? [], (line, id) => {
        // Before the draw the array is empty, so no line is marked.
        const hasWon = drawn.includes(id);
        fill(line, { line_word: CDLuckyFishLexicon.getData(id)?.text ?? '', clicked: hasWon, show: hasWon });
      });
    });
    const [box, list] = [this.need('main_box'), this.need('scroll_view_root')];
    if (!own.length) box.height = EMPTY_HEIGHT;
    else {
      // With drawn numbers the count-down is hidden: the box gives up 44 of its height and the
      // list shifts by half of that, 22. Both come before fitPanel, which works from these sizes.
      if (drawn.length) {
        box.height -= COUNT_DOWN_HEIGHT;
        list.y += COUNT_DOWN_HEIGHT / 2;
      }
      fitPanel(box, list);
    }
  }
}
