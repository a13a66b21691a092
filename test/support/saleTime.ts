import { vi } from 'vitest';
import { TouchEventCtrl } from '../../src/api/nodes/button/TouchEventCtrl';
import { SDFeature } from '../../src/shared/server_data/SDFeature';
import { pages } from '../../src/wnds/utils/pages';
import { seenMarks } from '../../src/wnds/utils/seenMarks';

/** Offers may open by themselves: the first lessons are done, the player is at home, and he has seen none for long. */
export function saleTime(): void {
  vi.spyOn(SDFeature, 'getQuestDistance').mockReturnValue(-1);
  vi.spyOn(pages.mansion, 'isOnTop').mockReturnValue(true);
  TouchEventCtrl.lastTouchEventDispatchTime = 0;
  seenMarks.sale.text = '';
}
