// Frame animations that do not simply repeat themselves: their first frames are an opening, shown once, or they play slowly.
import type { Ani } from '../../../api/nodes/ani/Ani';
import { atlasPath } from '../../../api/nodes/ani/atlases';

/** First and last frame of a stretch, and the pass (from 0) from which on it is left out. */
type Opening = readonly [first: number, last: number, fromPass: number];

const SHOT: readonly Opening[] = [[0, 1, 1]];
const OPENINGS: Readonly<Record<string, readonly Opening[]>> = {
  'plist/hero/an_tu_sheng/meng_jing_qie': [[0, 9, 1]],
  'plist/hero/nv_wa/shui_zhao': [[0, 2, 1]],
  'plist/hero/shang_yang/sword_power': [[0, 1, 2]],
  'plist/weapon/hei_jing_qian_bi/hei_jing_qian_bi': SHOT,
  'plist/weapon/hei_jing_qian_bi/hei_jing_qian_bi_final': SHOT,
  'plist/weapon/hei_jing_qian_bi/hei_jing_qian_bi_top': SHOT,
  'plist/weapon/hei_dong_mo_dao_shu/hei_dong_mo_dao_shu': [
    [0, 5, 1],
    [18, 18, 1],
  ],
  'plist/weapon/hei_dong_mo_dao_shu/hei_dong_mo_dao_shu_top': [
    [0, 4, 1],
    [17, 17, 1],
  ],
};
/** Milliseconds for each frame. */
const INTERVALS: Readonly<Record<string, number>> = { 'plist/hero/hua_mu_lan/solider': 250 };

export function prepareAni(url: string, ani: Ani): void {
  const path = atlasPath(url);
  for (const [first, last, fromPass] of OPENINGS[path] ?? []) ani.setUnPlay(last, first, fromPass, -1);
  if (INTERVALS[path]) ani.interval = INTERVALS[path];
}
