// What the two offers for first purchases have in common: their sections, and the recharge that these ask for.

import { SuspendTip } from '../../../api/nodes/wnd/SuspendTip';
import type { CDFistPayActivityBase } from '../../../data/excel';
import { MyServer } from '../../../data/MyServer';
import type { SceneNode } from '../../../engine';
import { CEFistPayActivity } from '../../../shared/excel_extend/shop';
import { SDActivity } from '../../../shared/server_data/SDActivity';
import { Strip } from '../../kit/Strip';
import { showStripCell } from '../gifts/LimitGiftNode';

export const isSectionOpen = (section: number): boolean => SDActivity.getFirstPayOpenTime(MyServer.sdPlayer, section) > 0;

/** Sections that are open and still have something to give. */
export const runningSections = (): number[] =>
  CEFistPayActivity.firstPayActivity
    .getKeys()
    .filter((section) => isSectionOpen(section) && !SDActivity.isFirstChargeAllReceiveInSection(MyServer.sdPlayer, section));

export const sectionStrip = (
  box: SceneNode,
  icons: 'section_icon' | 'cheap_icon',
  caption: (section: number) => string,
  chosen: () => unknown,
  dress: (cell: SceneNode, section: number) => unknown = () => {},
): Strip<number> =>
  new Strip(box, {
    wraps: true,
    above: 20,
    chosen,
    draw(cell, section, isChosen) {
      showStripCell(cell, `first_charge/${icons}/${section}`, caption(section), isChosen);
      dress(cell, section);
    },
  });

/** Whether the player has paid enough in all; tells him what is missing. */
export function hasPaid({ needPrice }: CDFistPayActivityBase): boolean {
  const missing = needPrice - MyServer.sdPlayer.shopMgr.totalPay;
  if (missing > 0) SuspendTip.add(`再累计充值${missing}元可购买`);
  return missing <= 0;
}

export const paidText = ({ needPrice }: CDFistPayActivityBase): string =>
  `${Math.floor(Math.min(MyServer.sdPlayer.shopMgr.totalPay, needPrice))}/${needPrice}`;
