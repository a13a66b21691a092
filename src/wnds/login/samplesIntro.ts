// What players read and see around the login.

import { PrefabUIWnd } from '../../api/nodes/wnd/PrefabUIWnd';
import type { SceneNode } from '../../engine';
import { sample } from '../../samples';
import { WndPrivacy } from '../com/WndPrivacy';
import { WndTrans } from '../com/WndTrans';
import { WndUserProt } from '../com/WndUserProt';
import { WndAgeTip } from './WndAgeTip';
import { type Notice, WndNoticeBox } from './WndNoticeBox';
import { WndStoryboard } from './WndStoryboard';
import { WndWebView } from './WndWebView';

/**
 * The first notice is long, with sixteen numbered lines made in a loop, to show how the text
 * scrolls; the other two are a single line each.
 */
const NOTICES: readonly Notice[] = [
  {
    keyWord: '更新',
    title: '周四更新公告',
    content: [
      '<color=#e9653c><b>新内容</b></color>',
      '1. 新格斗家<color=#3f9a2c>后羿</color>加入招募。',
      '2. 重力训练室新增三种设施，训练效率更高。',
      '',
      '<color=#e9653c><b>优化</b></color>',
      ...Array.from({ length: 16 }, (_, i) => `${i + 1}. 修正了第${i + 1}层训练塔中怪物偶尔不出现的问题。`),
    ].join('\n'),
  },
  { keyWord: '活动', title: '七日签到', content: '每天登录领取钻石，第七天赠送五星格斗家！' },
  { keyWord: '防诈骗', title: '谨防诈骗', content: '官方不会以任何理由向您索取密码。' },
];

sample('intro/notices', () => WndNoticeBox.open(NOTICES));
// The same three notices twice make six entries.
sample('intro/many notices', () => WndNoticeBox.open([...NOTICES, ...NOTICES]));
sample('intro/user agreement', () => WndUserProt.open());
sample('intro/privacy policy', () => WndPrivacy.open());
sample('intro/age notice', () => WndAgeTip.open());
// This address does not match the http test in WndWebView.init, so the window keeps its initial
// one and the sample needs no network.
sample('intro/web page', () => WndWebView.open('about:blank'));

/** A page or a scene of the comic as it stands at its end. */
class WndStill extends PrefabUIWnd {
  override fullScreen = true;

  /**
   * It loads the same prefab as WndStoryboard but plays nothing. One page is switched on and the
   * other off, then the chosen scene is shown whole. For the letter, page and scene are the same
   * node.
   */
  override init(page: string, scene: string): void {
    this.loadUIPrefab('login/wnd_storyboard', () => {
      for (const name of ['page_1', 'page_2']) this.need(name).active = name === page;
      showAll(this.need(scene));
    });
  }
}

/**
 * Goes down through all descendants, because a node that is switched on still hides any child that
 * is switched off. This brings out parts that the story reveals one by one.
 */
function showAll(node: SceneNode): void {
  node.active = true;
  for (const child of node.children) showAll(child);
}

sample('intro/comic', () => WndStoryboard.open());
sample('intro/comic letter', () => WndStill.open('page_1', 'page_1'));
// Makes four samples, one for each scene of the second page. The other scenes on that page are not
// touched and stay as the prefab has them.
for (const scene of ['flight', 'crash', 'master', 'promise']) sample(`intro/comic ${scene}`, () => WndStill.open('page_2', scene));

// The curtain gets a callback that does nothing, so nothing follows it.
sample('intro/curtain', () => WndTrans.open(() => {}, '重力训练室'));
