/*
 * Registers named samples that show the guide's light, tip, dialogue and weapon window without
 * running a lesson. Those that need a node of the mansion or a dialogue go through atMansion
 * first; the weapon window is opened directly, once without a weapon type and once with one.
 */
import { NodeUtils } from '../../api/nodes/utils/NodeUtils';
import { CDGuideDialog, CDGuideTip } from '../../data/excel';
import { sample } from '../../samples';
import { E_SyncEvent, E_WeaponType } from '../../shared/enums';
import { atMansion } from '../business/inBusiness';
import { GuideDialog } from './GuideDialog';
import { GuideLight } from './GuideLight';
import { GuideTip } from './GuideTip';
import { WndGuideLight } from './WndGuideLight';
import { WndGuideTrailWeapon } from './WndGuideTrailWeapon';

sample('guide/light and tip', () =>
  atMansion((mansion) => {
    const button = NodeUtils.need(mansion, 'battle');
    GuideLight.newLight().node = button;
    // The hole is there at once.
    NodeUtils.coverNodePos(button, mansion, undefined, WndGuideLight.lastLightPos);
    GuideLight.open();
    GuideTip.open(CDGuideTip.dataMap.getKeys()[0]);
    mansion.on(E_SyncEvent.NodeDestroy, GuideTip.close);
  }),
);
sample('guide/weak hand', () => atMansion((mansion) => GuideLight.setWeakGuideNode(NodeUtils.need(mansion, 'battle'))));
// The second entry is a position among the keys of the dialogue table, so both samples depend on
// the table's order: 0 takes its first key, 1 its second.
for (const [name, at] of [
  ['player', 0],
  ['hero', 1],
] as const)
  sample(`guide/line of the ${name}`, () => atMansion(() => GuideDialog.open(CDGuideDialog.dataMap.getKeys()[at])));
sample('guide/weapon lent', () => WndGuideTrailWeapon.open());
sample('guide/weapon won', () => WndGuideTrailWeapon.open(E_WeaponType.HeiJingQuanBi));
