// Trash keeps part of a hall's floor from its visitors.
import { ISync } from '../../api/event/ISync';
import { PrefabUIWnd } from '../../api/nodes/wnd/PrefabUIWnd';
import { StringUtils } from '../../api/utils/StringUtils';
import type { CDDeviceTrashArea } from '../../data/excel';
import { MyServer } from '../../data/MyServer';
import { Player } from '../../data/struct';
import { E_AsyncEvent, E_PlayerPropertyId, E_ResId } from '../../shared/enums';
import { SDRes } from '../../shared/server_data/SDRes';
import { closable } from '../kit/closable';
import { fill } from '../kit/fill';
import { follow } from '../kit/follow';
import { ask } from '../kit/requests';
import { NEW_GUIDE_CONTENT_EVENT } from '../new_guide/guideEvents';
import { guideNode } from '../new_guide/guideNodes';

/**
 * Green when the requirement is met, brown when it is not.
 */
const shade = (isEnough: boolean, text: string): string => `<color=${isEnough ? '#309F28' : '#512811'}>${text}</color>`;

export class WndCleanTrash extends PrefabUIWnd {
  override init(config: CDDeviceTrashArea): void {
    // The nodes exist only once the prefab is loaded, so everything that looks one up waits in
    // this callback.
    this.loadUIPrefab('ui/business/wnd_clean_trash', () => {
      closable(this);
      const { id: trashId, needPop, expendCoin } = config;
      const { sdPlayer } = MyServer;
      // The function is called without its class, so it must not rely on `this`.
      const big = StringUtils.getBigNumberShow;
      const draw = (): void => {
        const popularity = sdPlayer.getProperty(E_PlayerPropertyId.Popularity);
        const coins = SDRes.getResNum(sdPlayer, E_ResId.Coin);
        // Popularity alone decides which of the two buttons is shown. Too few coins change the
        // colour of the cost but leave the clean button in place.
        const isKnown = popularity >= needPop;
        fill(this, {
          need_text: `人气值达到${needPop}后可清理`,
          pop_text: shade(isKnown, `(${popularity}/${needPop})`),
          cost: shade(coins >= expendCoin, `${big(coins)}/${big(expendCoin)}`),
          btn_clean: isKnown,
          btn_gray: !isKnown,
        });
      };
      // Nothing else calls `draw`, so the texts and buttons depend on this line. Both sources are
      // needed, as popularity belongs to the player and coins are a resource.
      follow(this.need('main_box'), draw, Player, E_AsyncEvent.PlayerResUpdate);
      guideNode('clean_venue_trash', this.need('btn_clean'));
      this.click('btn_clean', async () => {
        const isDone = !!(await ask('business/device/DeviceCleanTrash', { trashId }));
        // The guide is told of either outcome, and before the window closes. After a refusal the
        // window stays open, so the player can try again.
        ISync.dispatch(NEW_GUIDE_CONTENT_EVENT, 'clean_venue_trash', isDone);
        if (isDone) this.close();
      });
    });
  }
}
