/*
 * Presents a single meeting with its star's name and its conditions, and leads on to the main
 * window. The details are fetched before the window opens, so init can draw them as soon as the
 * prefab is loaded; when nothing is found, no window appears.
 */
import { PrefabUIWnd } from '../../api/nodes/wnd/PrefabUIWnd';
import { CDHeroBase, CDMeetingStar } from '../../data/excel';
import { closable } from '../kit/closable';
import { copies } from '../kit/copies';
import { fill } from '../kit/fill';
import { findMeeting, type Meeting, showCondition, showMeeting } from './meetings';
import { WndBigStarMain } from './WndBigStarMain';

export class WndBigStarInfo extends PrefabUIWnd {
  /** Opens when the server knows of the meeting. */
  static async checkToOpen(id: string): Promise<void> {
    const info = await findMeeting(id);
    if (info) WndBigStarInfo.open(id, info);
  }

  override init(id: string, info: Meeting): void {
    this.loadUIPrefab('ui/social_activity/big_star/big_star_info', () => {
      closable(this);
      showMeeting(this, info);
      fill(this, { star_name: CDHeroBase.getData(CDMeetingStar.getData(info.configId)?.starId)?.name });
      copies(this.need('condition_list'), this.need('condition_item'), info.conditionArr, showCondition);
      this.click('btn_go', () => {
        // Not awaited: this window closes at once, while the main one opens after its own lookup.
        WndBigStarMain.checkToOpen(id, info.configId);
        this.close();
      });
    });
  }
}
