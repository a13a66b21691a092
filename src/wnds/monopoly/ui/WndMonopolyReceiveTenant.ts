// A tenant pays his rent and moves out.
import { NodeUtils } from '../../../api/nodes/utils/NodeUtils';
import { StringUtils } from '../../../api/utils/StringUtils';
import type { TenantPlayer } from '../../../data/struct';
import type { SMGChess } from '../../../data/struct_monopoly';
import { fill } from '../../kit/fill';
import { showPerson } from '../../kit/person';
import { closeInAutoMode, LandingWnd } from './LandingWnd';

export class WndMonopolyReceiveTenant extends LandingWnd {
  /** The tenant may have gone from the board before his head was there. */
  override init(chess: SMGChess, tenant: TenantPlayer | null, coins: number, onClosed: (() => unknown) | null = null): void {
    // The base class gets the chess and the callback before loading starts, so it has both by the
    // time the button can close the window.
    this.land(chess, onClosed);
    // A null tenant becomes a nameless person with 1 for avatar, frame and title, so that
    // showPerson gets a complete record. The defaults replace undefined fields too, but not null
    // ones.
    const { playerId = '', nickname = '', avatar = 1, avatarFrame = 1, title = 1 } = tenant ?? {};
    const person = { playerId, nickname, avatar, avatarFrame, title };
    this.loadUIPrefab('ui/monopoly/monopoly_receive_tenant', (root) => {
      this.showMultiple();
      showPerson(NodeUtils.need(root, 'tenant'), person, undefined, false);
      fill(root, { num: StringUtils.getBigNumberCompleteShow(coins), speech: '这是这段时间的租金，合作愉快！' });
      // The button claims nothing itself; the coins above are only shown.
      this.click('btn_receive', () => this.close());
      closeInAutoMode(this);
    });
  }
}
