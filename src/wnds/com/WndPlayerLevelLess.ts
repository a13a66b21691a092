// The player's level is too low for what he wants.
import { NodeUtils } from '../../api/nodes/utils/NodeUtils';
import { PrefabUIWnd } from '../../api/nodes/wnd/PrefabUIWnd';
import { MyServer } from '../../data/MyServer';
import { RichText, type SceneNode, TextLabel } from '../../engine';
import { E_LevelLessType, E_ResId } from '../../shared/enums';
import { CEPlayerLevel } from '../../shared/excel_extend/player';
import { SDRes } from '../../shared/server_data/SDRes';
import { wayToLevel } from '../utils/experience';
import { JumpPageUtils } from '../utils/JumpPageUtils';
import { pages } from '../utils/pages';

/**
 * Both are taken out of the enum once, since the title and the limit box each choose their words
 * by them.
 */
const { HeroTotalLevel, BuildBuilding } = E_LevelLessType;
/** What the layout holds besides what it says of the limit. */
const FRAME_HEIGHT = 330;

/**
 * The opener sets openType before the window is built, initPrefabUI and showLimit read it, and
 * destroy puts it back to 0. With 0 the window shows level and progress alone, without a word on
 * any limit.
 */
export class WndPlayerLevelLess extends PrefabUIWnd {
  /** Set by whoever opens it, for this one time. */
  static openType: E_LevelLessType | 0 = 0;

  override init(): void {
    this.loadUIPrefab('ui/com/player_level_less');
  }

  override initPrefabUI(node: SceneNode): void {
    NodeUtils.touchNodesOutside([node], this);
    // Experience is a resource like others, and the current and the next level row are both
    // derived from its total.
    const exp = SDRes.getResNum(MyServer.sdPlayer, E_ResId.Experience);
    const curConfig = CEPlayerLevel.getConfig(exp);
    const nextConfig = CEPlayerLevel.getNextConfig(exp);
    this.need('title_word', TextLabel).text = WndPlayerLevelLess.openType === BuildBuilding ? '馆长等级不足' : '等级受限';
    this.need('level', TextLabel).text = `${curConfig?.level ?? 1}`;
    // The rows hold total experience, so the bar measures from the start of the current level.
    // With rows at 100 and 300 and 150 owned, it fills to 50 / 200 = 0.25 and 150 are left to go.
    // Without a next row the bar is full and the text says that the highest level is reached.
    const first = curConfig?.exp ?? 0;
    this.need('progress').scaleX = nextConfig ? Math.min((exp - first) / (nextConfig.exp - first), 1) : 1;
    this.need('left_num', TextLabel).text = nextConfig ? `${nextConfig.exp - exp}` : '已满级';
    // showLimit switches rows of the box on and off, so it has to run before the layout is
    // updated. Only then is the box's height right for the window's own.
    this.showLimit(curConfig?.heroLevelMax ?? 0);
    NodeUtils.updateLayout(this.need('limit_box'));
    node.height = this.need('limit_box').height + FRAME_HEIGHT;
    NodeUtils.updateAlignment(node);
    const { jump, button } = wayToLevel();
    this.need('btn_go/text', TextLabel).text = button;
    this.click('btn_go', () => JumpPageUtils.storePage(jump, 0, (ok) => ok && this.leave()));
  }

  private showLimit(max: number): void {
    const { openType } = WndPlayerLevelLess;
    const box = this.need('limit_box');
    NodeUtils.need(box, 'text').active = NodeUtils.need(box, 'increase_tip').active = openType > 0;
    NodeUtils.need(box, 'limit_num').active = openType === HeroTotalLevel;
    // The two texts are hidden by now, so nothing needs to be written into them.
    if (!openType) return;
    const isHero = openType === HeroTotalLevel;
    NodeUtils.need(box, 'text', TextLabel).text = isHero ? '格斗家等级已达上限' : '馆长等级不足';
    // The limit has been reached, so the same number stands on both sides: a maximum of 40 reads
    // 40/40.
    NodeUtils.need(box, 'limit_num', RichText).text = `<color=#512811>(<color=#ec3b3b>${max}/${max}</c>)</color>`;
    NodeUtils.need(box, 'increase_tip', RichText).text = isHero
      ? '<color=#e9653c>提升馆长等级</c><color=#512811>可提高上限</color>'
      : `<color=#512811>${wayToLevel().how}提升馆长等级</color>`;
  }

  /** The player is on his way: what brought him here would be in the way. */
  private leave(): void {
    this.close();
    for (const [page, below] of [
      [pages.hero, pages.heroShare],
      [pages.streetBuild, pages.street],
    ] as const) {
      // The lower page is closed only together with the one that lies over it. If hero isn't open,
      // heroShare is left alone.
      if (!page.isOpen) continue;
      page.close();
      below.close();
    }
  }

  override destroy(): boolean {
    // The field is static and outlives the window; left as it is, its value would show up at the
    // next opening that sets none.
    WndPlayerLevelLess.openType = 0;
    return super.destroy();
  }
}
