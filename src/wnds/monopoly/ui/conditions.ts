// What the next board waits for, as its windows tell it.

import { NodeUtils } from '../../../api/nodes/utils/NodeUtils';
import { ApiUtils } from '../../../api/utils/ApiUtils';
import { CDMiniWorldBasic, CDVenue } from '../../../data/excel';
import { MyServer } from '../../../data/MyServer';
import type { SceneNode } from '../../../engine';
import { E_PlayerPropertyId } from '../../../shared/enums';
import { SDMiniWorld } from '../../../shared/server_data/SDMiniWorld';
import { fill } from '../../kit/fill';

/**
 * One need as a row shows it; progress is empty where there is no count to tell, as with the
 * devices.
 */
export interface Condition {
  readonly text: string;
  readonly progress: string;
  readonly isMet: boolean;
}

const MET = 0x309f28;
const MISSING = 0xec3b3b;
const hallName = (id: number): string => CDVenue.getData(id)?.name ?? '';

/** Null on the last board. */
export function conditionsAbove(level: number): { readonly [K in 'venue' | 'popularity' | 'devices']: Condition } | null {
  const { sdPlayer } = MyServer;
  const needs = SDMiniWorld.getNeeds(sdPlayer, level + 1);
  // A missing row asks for no popularity, which also keeps this line harmless on the last board.
  const need = CDMiniWorldBasic.getData(level + 1)?.needPopularity ?? 0;
  // The two hall names differ on purpose of the rule: from level 4, hall 5 must be open and hall 4
  // must have all its devices. The venue counts as 0/1 or 1/1, and popularity shows the present
  // value even beyond the goal.
  return (
    needs && {
      venue: { text: `解锁${hallName(level + 1)}`, progress: `${Number(needs.venue)}/1`, isMet: needs.venue },
      popularity: {
        text: `人气值达到${need}`,
        progress: `${sdPlayer.getProperty(E_PlayerPropertyId.Popularity)}/${need}`,
        isMet: needs.popularity,
      },
      devices: { text: `解锁${hallName(level)}所有设施`, progress: '', isMet: needs.devices },
    }
  );
}

/** Fills "text", "mark" and "progress", as far as it is there. */
export function showCondition(row: SceneNode, { text, progress, isMet }: Condition): void {
  // The flag becomes the last digit of the picture's name, so both mark_xy0 and mark_xy1 have to
  // exist.
  fill(row, { text, mark: `images/common/embellish/mark_xy${Number(isMet)}`, 'progress?': progress });
  const label = NodeUtils.getChildByName(row, 'progress');
  // The colour is set on the node directly, and rows without a progress label are left alone.
  if (label) label.color = ApiUtils.rgba(isMet ? MET : MISSING);
}
