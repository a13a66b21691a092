// News before the login, a tab for each.
import { IAsync } from '../../api/event/IAsync';
import type { ReplyOf } from '../../api/net/services';
import { Button } from '../../api/nodes/button/Button';
import { NodeUtils } from '../../api/nodes/utils/NodeUtils';
import { Color, RichText, type SceneNode, ScrollView, TextLabel } from '../../engine';
import type { serviceProto } from '../../shared/protocols/serviceProto_loginServer';
import { WndPaper } from '../com/WndPaper';

/**
 * Shows one notice at a time under a row of tabs. The list given to init stays as it is, and the
 * page number alone decides what is seen. Pressing a tab changes that number and dispatches an
 * event, which the window itself listens to in order to draw everything anew from the two fields.
 * An empty list closes the window before its layout is asked for.
 */
export type Notice = ReplyOf<(typeof serviceProto)['declared']['QueryNoticeForLogin']>['notices'][number];

const EVENT_CHANGE_PAGE = 'EVENT_Change_Page_WndNoticeBox';
const OPEN = new Color(0xff, 0xff, 0xea);
const CLOSED = new Color(0x51, 0x28, 0x11);

/**
 * The key must be spelt exactly like the string in EVENT_CHANGE_PAGE.
 */
declare module '../../api/event/events' {
  interface GameEvents {
    EVENT_Change_Page_WndNoticeBox: [page: number];
  }
}

export class WndNoticeBox extends WndPaper {
  /** Whether this run of the program has shown them, be it that there were none. */
  static isNoticeTip = false;

  protected override readonly layout = 'ui/com/notice_box';
  private notices: readonly Notice[] = [];
  /** The page that shows; the first is 1. */
  private index = 1;

  override init(notices: readonly Notice[] = []): void {
    WndNoticeBox.isNoticeTip = true;
    this.notices = notices;
    // showPage takes page 1 without checking that it exists, so the layout may only come up with
    // at least one notice.
    if (notices.length) super.init();
    else this.close();
  }

  override initPrefabUI(node: SceneNode): void {
    super.initPrefabUI(node);
    for (const tab of this.tabs)
      Button.addDefaultListener(tab, () => {
        // Pressing the open tab changes nothing, so the reader keeps his place in the text.
        if (pageOf(tab) === this.index) return;
        this.index = pageOf(tab);
        IAsync.dispatch(EVENT_CHANGE_PAGE, this.index);
      });
    IAsync.on(EVENT_CHANGE_PAGE, this, this.showPage);
    // No event announces the first page, so it is drawn directly.
    this.showPage();
  }

  private get tabs(): readonly SceneNode[] {
    return this.need('button_list').children;
  }

  private showPage(): void {
    const { title, content } = this.notices[this.index - 1];
    this.need('title_text', TextLabel).text = title;
    this.need('text_view/content', RichText).text = content;
    // All pages share this view; without the jump a new text would open where the last one was
    // scrolled to.
    this.need('text_view', ScrollView).jumpTo(0, 0);
    for (const tab of this.tabs) {
      const notice = this.notices[pageOf(tab) - 1];
      // The layout has a fixed row of tabs. With three notices, "tab_4" looks up index 3, finds
      // nothing and is hidden.
      tab.active = !!notice;
      if (notice) showTab(tab, notice.keyWord, pageOf(tab) === this.index);
    }
  }
}

/** Tabs are named "tab_1" and so on. */
const pageOf = (tab: SceneNode): number => Number(tab.name.split('_')[1]);

function showTab(tab: SceneNode, caption: string, isOpen: boolean): void {
  NodeUtils.need(tab, 'clicked').active = isOpen;
  const text = NodeUtils.need(tab, 'text', TextLabel);
  text.text = caption;
  text.node.color = isOpen ? OPEN : CLOSED;
  // CLOSED does double duty: it colours the caption of a closed tab and outlines the light caption
  // of the open one.
  text.outline = { width: isOpen ? 2 : 0, color: CLOSED };
}
