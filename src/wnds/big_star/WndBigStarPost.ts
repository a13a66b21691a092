/*
 * Announces a star's visit with a picture, and offers two ways on: to the main window, or a claim
 * for advertising the meeting. It draws from the table row alone, and the server is asked only
 * after a tap.
 */
import { PrefabUIWnd } from '../../api/nodes/wnd/PrefabUIWnd';
import { CDHeroBase, CDMeetingStar } from '../../data/excel';
import { closable } from '../kit/closable';
import { fill } from '../kit/fill';
import { claim } from '../kit/requests';
import { GameIconUtils } from '../utils/GameIconUtils';
import { WndBigStarMain } from './WndBigStarMain';

export class WndBigStarPost extends PrefabUIWnd {
  override init(id: string, configId: number): void {
    this.loadUIPrefab('ui/social_activity/big_star/big_star_post', () => {
      closable(this);
      // Without a row the window still opens, with star 0 and a reward of x0.
      const { starId = 0, advertisingRevenue = 0 } = CDMeetingStar.getData(configId) ?? {};
      const drawing = GameIconUtils.getHeroDrawingSpr(starId);
      fill(this, { star_name: CDHeroBase.getData(starId)?.name, drawing, drawing_shadow: drawing, reward_num: `x${advertisingRevenue}` });
      this.click('btn_go', () => {
        WndBigStarMain.checkToOpen(id, configId);
        this.close();
      });
      this.click('btn_advertise', async () => {
        // The button goes away only after a successful claim, so a failed one can be tried again.
        if ((await claim('meeting_star/MeetingStarAdvertise', { id })) && !this.destroyed) fill(this, { btn_advertise: false });
      });
    });
  }
}
