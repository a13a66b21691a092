// How windows use lists, pages, buttons and text fields.
import { Button } from '../../api/nodes/button/Button';
import { ColorButton } from '../../api/nodes/button/ColorButton';
import { Grid } from '../../api/nodes/Grid';
import { Image9 } from '../../api/nodes/Image9';
import { Label } from '../../api/nodes/label/Label';
import { PageViewUtils } from '../../api/nodes/list/PageViewUtils';
import { ScrollViewUtils } from '../../api/nodes/list/ScrollViewUtils';
import { TextInput } from '../../api/nodes/TextInput';
import { NodeUtils } from '../../api/nodes/utils/NodeUtils';
import { PrefabUIWnd } from '../../api/nodes/wnd/PrefabUIWnd';
import { SuspendTip } from '../../api/nodes/wnd/SuspendTip';
import { Wnd } from '../../api/nodes/wnd/Wnd';
import { PageView, type SceneNode, TextLabel } from '../../engine';
import { sample } from '../../samples';

/**
 * Counts from 1, so upTo(3) gives [1, 2, 3] and the entries serve directly as ranks, gift numbers
 * and page numbers. A count of 0 gives an empty list.
 */
const upTo = (count: number): number[] => Array.from({ length: count }, (_, i) => i + 1);

class WndList extends PrefabUIWnd {
  override init(): void {
    this.loadUIPrefab('samples/list');
  }

  override initPrefabUI(): void {
    // The nodes are looked up here because init only asks for the prefab. showRank fills a row
    // from its entry alone, so a row needs no state of its own.
    this.list('scroll_view_root', 'row', upTo(1000), showRank, { cellDy: 10, paddingTop: 4, rowColSize: 1, autoInMiddle: true });
  }
}

function showRank(row: SceneNode, rank: number): void {
  NodeUtils.need(row, 'rank', TextLabel).text = `${rank}`;
  NodeUtils.need(row, 'name', TextLabel).text = `第${rank}名的馆长`;
  Button.setDefaultListener(NodeUtils.need(row, 'btn_get'), () => SuspendTip.add(`第${rank}名的奖励`));
  const [gifts, gift] = [NodeUtils.need(row, 'gifts'), NodeUtils.need(row, 'gift')];
  // The remainder runs from 0 to 5, so a row has 2 to 7 gifts: rank 5 gets 7, rank 6 drops back to
  // 2. This gives neighbouring rows lists of different lengths.
  ScrollViewUtils.showItems(gifts, gift, upTo(2 + (rank % 6)), showGift, { vertical: false, cellDx: 6 });
}

function showGift(gift: SceneNode, num: number): void {
  NodeUtils.need(gift, 'num', TextLabel).text = `×${num * 10}`;
}

class WndPages extends PrefabUIWnd {
  override init(): void {
    this.loadUIPrefab('samples/pages');
  }

  override initPrefabUI(): void {
    // The list comes before the jump at the end, which needs the pages to exist.
    this.list('page_view_root', 'page', upTo(4), showPage, { vertical: false, cellDx: 20 });
    const pages = this.need('page_view_root', PageView);
    PageViewUtils.setCtrl(pages.node, this.need('btn_left'), this.need('btn_right'), 0.3, 10);
    pages.scrollToPage(1, 0);
  }
}

function showPage(page: SceneNode, number: number): void {
  NodeUtils.need(page, 'title', TextLabel).text = `第${number}页`;
}

/** Nodes that are built in code, below each other. */
class WndControls extends Wnd {
  override init(): void {
    // The size is set first because the panel below takes its own width and height from the
    // window.
    this.width = 680;
    this.height = 420;
    this.addChildAtOrder(new Image9('images/common/bg/panel', this.width, this.height), 0);
    const field = new TextInput('images/common/bg/dark', 560, 70, 20).setPlaceHolderText('请输入昵称');
    const button = new ColorButton('images/common/btn/green');
    button.addChildAtOrder(new Label('确定', 0xffffff, 30, 2, 0x291405), 1);
    const grid = new Grid().setWidth(560);
    for (const word of ['武术', '博物馆', '参观者', '功夫', '太极拳', '咏春', '少林', '兵器']) grid.addItem(new Label(word, 0xe9653c, 34));
    // The index sets the height: the field sits at y 120, the button at 0 and the grid at -120.
    // All three get order 1, against the panel's 0.
    for (const [i, node] of [field, button, grid].entries()) this.addChildAtOrder(node.pos(0, 120 - i * 120), 1);
  }
}

// Each sample passes a callback, so its window opens only when the callback runs, not when this
// module loads.
sample('controls/list', () => WndList.open());
sample('controls/pages', () => WndPages.open());
sample('controls/in code', () => WndControls.open());
