/*
 * Shows one mail with its text and attachments, and a button that first claims and later deletes.
 * The window keeps the mail's id and looks the record up afresh whenever it needs it. Changes
 * announced by MailMgr redraw the button, or close the window once the mail is gone.
 */
import { MathUtils } from '../../api/math/MathUtils';
import { PrefabUIWnd } from '../../api/nodes/wnd/PrefabUIWnd';
import { MyServer } from '../../data/MyServer';
import { type Mail, MailMgr, type Reward } from '../../data/struct';
import type { SceneNode } from '../../engine';
import { E_RewardType } from '../../shared/enums';
import { closable } from '../kit/closable';
import { fill } from '../kit/fill';
import { follow } from '../kit/follow';
import { ask, claim } from '../kit/requests';
import { rows } from '../kit/rows';
import { GameItemUtils } from '../utils/GameItemUtils';

/** Stars that heroes and weapons can have. */
const GRADES: Partial<Record<number, readonly [min: number, max: number]>> = {
  [E_RewardType.Hero]: [5, 10],
  [E_RewardType.Weapon]: [1, 6],
};

export class WndMailContent extends PrefabUIWnd {
  override init(mailId: string, content: string): void {
    this.loadUIPrefab('ui/mail/mail_content', () => this.show(mailId, content));
  }

  private show(mailId: string, content: string): void {
    closable(this);
    // The record may serve another mail once this one is gone.
    const find = (): Mail | null => MyServer.sdPlayer.mailMgr.getMail(mailId);
    // The rewards are read once, so the row stays on display after they are claimed. Without
    // rewards the whole box is hidden.
    const rewards = find()?.getRewardValues() ?? [];
    fill(this, { title: find()?.title, content, rewards_show_box: rewards.length > 0 });
    const template = GameItemUtils.setRewardItemDef(this.need('item_all'));
    rows(this.need('rewards_show_box'), 'scroll_view_root', template.name, () => rewards, showReward, {
      vertical: false,
      cellDx: 14,
      paddingTop: 12,
      autoInMiddle: true,
    });

    const isTaken = (): boolean => (find()?.recvTime ?? 0) > 0;
    // A receive time above 0 turns the button from claiming to deleting.
    const draw = (): void => (find() ? fill(this, { lbl: isTaken() ? '删 除' : '领 取' }) : this.close());
    follow(this.need('btn_receive'), draw, MailMgr.TOTAL_EVENT_ID);
    // The state is looked up at the moment of the tap, not when the window opened. After a claim
    // the window stays open; after a deletion it closes if the request gave a truthy answer.
    this.click('btn_receive', async () => {
      if (!isTaken()) await claim('mail/RecvMailReward', { mailId, isRecvAll: false });
      else if (await ask('mail/DeleteMail', { mailId })) this.close();
    });
  }
}

function showReward(cell: SceneNode, { id, type, num, quality }: Reward): void {
  // Quality is held within the range of its type: a hero of 3 shows 5 and a weapon of 8 shows 6.
  // Types without a range pass undefined on.
  const range = GRADES[type];
  GameItemUtils.showAllForRewardType(cell, id, num, type, false, false, range && MathUtils.clamp(quality, ...range), true);
}
