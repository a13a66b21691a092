// What happened on a cell with a question mark.
import { WndMgr } from '../../../api/nodes/wnd/WndMgr';
import { ITimer } from '../../../api/timer/ITimer';
import { StringUtils } from '../../../api/utils/StringUtils';
import { CDMiniWorldEvent } from '../../../data/excel';
import type { GameReward } from '../../../data/struct';
import type { SMGChess } from '../../../data/struct_monopoly';
import { animate } from '../../../engine';
import { E_MiniWorldEventType, E_ResId } from '../../../shared/enums';
import { SDReward } from '../../../shared/server_data/SDReward';
import { tapAnywhere } from '../../kit/closable';
import { fill } from '../../kit/fill';
import { GameIconUtils, resIcon } from '../../utils/GameIconUtils';
import { MonopolySoundUtils } from '../MonopolySoundUtils';
import { closeInAutoMode, LandingWnd } from './LandingWnd';

/** Nobody taps it away before he has read it. */
const READ_MS = 1000;

/** Every "&&" becomes the reward: its icon, and its amount in a colour that the text closes. */
export function eventText(text: string, bag: GameReward | null): string {
  // Without a reward the text goes back untouched, with any "&&" still in it.
  if (!bag || SDReward.isEmpty(bag)) return text;
  // Only the first resource of the bag is told, and a missing amount counts as 0.
  const reward = `<img src=${bag.getResKeys()[0]}/><color=#e9653c>${StringUtils.getBigNumberShow(bag.getResValues()[0] ?? 0)}`;
  // A function gives the replacement because replaceAll reads dollar signs in a plain string as
  // patterns.
  return text.replaceAll('&&', () => reward);
}

export class WndMonopolyRandomEvent extends LandingWnd {
  override init(eventId: number, chess: SMGChess, reward: GameReward | null = null, onClosed: (() => unknown) | null = null): void {
    this.land(chess, onClosed);
    WndMgr.fillScreen(this);
    const row = CDMiniWorldEvent.getData(eventId);
    const text = eventText(row?.text ?? '', reward);
    // The picture of findings shows coins.
    const found = row?.eventType === E_MiniWorldEventType.GetRes ? reward?.getResKeys().find((id) => id !== E_ResId.Coin) : 0;
    // The time runs from here and not from the end of loading, so a slow prefab uses up part of
    // it.
    const readable = ITimer.getFrameTime() + READ_MS;
    this.loadUIPrefab(
      'ui/monopoly/monopoly_random_event',
      (root) => {
        this.showMultiple();
        fill(root, {
          event_spr: found ? resIcon(found) : GameIconUtils.getMonopolyRandomEventSpr(row?.eventType ?? 0),
          title: row?.title,
          content: `<color=#512811>${text}</color>`,
        });
        const picture = this.need('event_spr');
        // A resource icon is made square by the node's height; the event pictures keep the width
        // of the layout.
        if (found) picture.width = picture.height;
        const panel = this.need('event');
        // The panel enters from y 200, rests at 0 and leaves to -200, so it travels one way all
        // through.
        animate(panel, [{ set: { opacity: 0, y: 200 } }, { to: { y: 0, opacity: 255 }, in: 0.2, ease: 'expoIn' }]);
        MonopolySoundUtils.playSound('mini_randomevent');
        let isLeaving = false;
        const leave = (): void => {
          // Taps are dropped until the text could be read, and again once the exit has begun;
          // without the flag a second tap would start the exit anew and close twice.
          if (isLeaving || ITimer.getFrameTime() < readable) return;
          isLeaving = true;
          animate(panel, [{ to: { y: -200, opacity: 0 }, in: 0.2, ease: 'expoIn' }, () => this.close()]);
        };
        tapAnywhere(this, root, leave);
        // This gets the window and not leave, so the reading time holds back taps alone.
        closeInAutoMode(this);
      },
      false,
    );
  }
}
