import { CDGuideDialog, CDGuideTip } from '../../data/excel';
import { sample } from '../../samples';
import { E_SyncEvent, E_WeaponType } from '../../shared/enums';
import { WndHome } from '../game_main/WndHome';
import { GuideDialog } from './GuideDialog';
import { GuideLight } from './GuideLight';
import { GuideTip } from './GuideTip';
import { WndGuideTrailWeapon } from './WndGuideTrailWeapon';

/** Over the home screen, once that is there. */
const atHome =
  (show: (home: WndHome) => unknown): (() => void) =>
  () => {
    const home = WndHome.open();
    home.openSuccessCloseCb = { close: () => show(home) };
  };

sample(
  'guide/light and tip',
  atHome((home) => {
    GuideLight.newLight().node = home.need('btn_leave');
    GuideLight.open();
    GuideTip.open(CDGuideTip.dataMap.getKeys()[0]);
    home.on(E_SyncEvent.NodeDestroy, GuideTip.close);
  }),
);
sample(
  'guide/weak hand',
  atHome((home) => GuideLight.setWeakGuideNode(home.need('btn_leave'))),
);
for (const [name, at] of [
  ['player', 0],
  ['hero', 1],
] as const)
  sample(
    `guide/line of the ${name}`,
    atHome(() => GuideDialog.open(CDGuideDialog.dataMap.getKeys()[at])),
  );
sample('guide/weapon lent', () => WndGuideTrailWeapon.open());
sample('guide/weapon won', () => WndGuideTrailWeapon.open(E_WeaponType.HeiJingQuanBi));
