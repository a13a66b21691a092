// The buttons over the mansion. Each is declared; what they have in common stands here.
import { NodeUtils } from '../../api/nodes/utils/NodeUtils';
import { SuspendTip } from '../../api/nodes/wnd/SuspendTip';
import type { CDMainQuest } from '../../data/excel';
import { animate, type SceneNode } from '../../engine';
import type { E_GameFeature, E_TaskType } from '../../shared/enums';
import { fill } from '../kit/fill';
import { GuideWeak } from '../new_guide/GuideWeak';
import { guideNode, type WeakNode, weakNode } from '../new_guide/guideNodes';
import { FeatureUnLockUtils, isUnlocked } from '../utils/FeatureUnLockUtils';
import { GameParamUtils } from '../utils/GameParamUtils';
import { RedPointUtils } from '../utils/RedPointUtils';
import type { RedPointCondition } from '../utils/red_point/rules';
import { captionOf, showFlyButton } from './flyIn';

export interface Entry {
  /** The button in the layout. */
  readonly node: string;
  /** Hidden until it opens. */
  readonly feature?: E_GameFeature;
  /** What a new one does: it fades in, flies in under this name, or is just there. */
  readonly arrival?: string | ((button: SceneNode) => unknown);
  /** Not to be seen in builds that a platform is reviewing. */
  readonly isSale?: boolean;
  readonly open?: () => unknown;
  readonly badge?: readonly RedPointCondition[];
  /** Without its feature no condition lights the badge. */
  readonly isBadgeGated?: boolean;
  /** The part with the badge. */
  readonly badgeOn?: string;
  /** How lessons call it. */
  readonly lesson?: string;
  /** Quests that lead here, and those that do only now and then. */
  readonly quests?: readonly E_TaskType[];
  readonly questsIf?: readonly (readonly [type: E_TaskType, test: (quest: CDMainQuest) => boolean])[];
  readonly hand?: Pick<WeakNode, 'angle' | 'outside'>;
  /** What it has beyond all that. */
  readonly more?: (button: SceneNode, hud: SceneNode) => unknown;
}

export const quiet = (): void => {};

export function tweenMansionBtnLight(button: SceneNode): void {
  const light = button.child('light_out');
  if (light?.active) animate(light, [{ by: { angle: 360 }, in: 5 }], { times: Infinity });
}

export function addEntry(hud: SceneNode, entry: Entry): void {
  const { feature = 0, arrival, isSale, open, badge, isBadgeGated, badgeOn = '', lesson, quests = [], questsIf = [], hand, more } = entry;
  const button = NodeUtils.getChildByName(hud, entry.node);
  if (!button) return;
  tweenMansionBtnLight(button);
  const lock = (): void => {
    const arrive =
      typeof arrival === 'string'
        ? () => showFlyButton(button, feature ? captionOf(feature, arrival) : arrival)
        : arrival && (() => arrival(button));
    if (feature) FeatureUnLockUtils.lockFeatureBtnInMain(button, feature, true, arrive);
  };
  if (isSale) GameParamUtils.auditingHideBtn(button, lock);
  else lock();
  const report = lesson && guideNode(lesson, button);
  if (open)
    fill(button, {
      '': () => {
        if (feature && !isUnlocked(feature)) {
          SuspendTip.add('暂未解锁');
          GuideWeak.mayBeComplete(button);
          return;
        }
        open();
        if (report) report();
      },
    });
  if (badge) RedPointUtils.setRedPoint(badgeOn ? NodeUtils.need(button, badgeOn) : button, badge, isBadgeGated ? feature : 0);
  if (quests.length) weakNode(button, quests, hand);
  for (const [type, test] of questsIf)
    weakNode(button, [type], { ...hand, test: () => !!GuideWeak.taskConfig && test(GuideWeak.taskConfig) });
  more?.(button, hud);
}
