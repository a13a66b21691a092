// The button that releases the weapon's active skill: it fills with mana and glows when it is ready.
import { NodeUtils } from '../../../../api/nodes/utils/NodeUtils';
import { ITimer } from '../../../../api/timer/ITimer';
import { animate, Sprite, stopMotions } from '../../../../engine';
import { E_BDActorEvent } from '../../../../shared/enums';
import { fill } from '../../../kit/fill';
import { guideNode } from '../../../new_guide/guideNodes';
import { GameIconUtils } from '../../../utils/GameIconUtils';
import { WEAPON_RELEASE_ACTIVE_SKILL_MIN_STAR_LEVEL } from '../../data/player_weapon/BDWeapon';
import { pointWhile } from '../../show/guideHand';
import type { HudPart } from './HudPart';

/** Part of the way that the mana goes in a frame. */
const SPEED = 0.1;

/**
 * The button only reads the weapon and leaves a wish with it; mana and glow are worked out anew in
 * each frame.
 */
export const initActiveSkill: HudPart = (layer, hud) => {
  const button = NodeUtils.getChildByName(hud, 'release_skill');
  const weapon = layer.world.ctrlPlayer?.player.weapon;
  // A layout without the button, or a player without a configured weapon, gets nothing set up.
  if (!button || !weapon?.config) return;
  const { config, starLevel } = weapon;
  const isTrial = starLevel < WEAPON_RELEASE_ACTIVE_SKILL_MIN_STAR_LEVEL;
  const told = guideNode('release_weapon_active_skill', button);
  const release = (): void => {
    // Nothing is released here: the tap leaves a flag on the weapon and tells the guide.
    weapon.wantToRelease = true;
    told();
  };
  fill(button, {
    '': release,
    icon: GameIconUtils.getWeaponBattleSpr(config.id, 'b'),
    use_tip_layer: isTrial,
  });
  const [left, spent] = NodeUtils.need(button, 'use_tip_layer').children;
  const showTrial = (): void => {
    left.active = weapon.releaseActiveSkillCount <= 0;
    spent.active = !left.active;
  };
  weapon.on(E_BDActorEvent.WeaponReleaseActiveSkillCount, button, showTrial);
  // The event reports only later changes, so the first state is set by hand.
  showTrial();

  const mana = NodeUtils.need(button, 'fill', Sprite);
  const light = NodeUtils.need(button, 'light');
  const breathe = [{ set: { opacity: 0 } }, { to: { opacity: 255 }, in: 1 }, { to: { opacity: 0 }, in: 1 }];
  light.active = false;
  ITimer.frameLoop(1, button, () => {
    // 30 of 120 mana gives 0.25. Anything above the need stays at 1, and a need of 0 is divided as
    // 1.
    const share = Math.min(1, weapon.mp / (config.mp || 1));
    // From 0 towards 1 the fill goes 0.1, 0.19, 0.271 and so on, ever closer. The glow therefore
    // goes by share, not by the fill, which lags behind.
    mana.fillRange += (share - mana.fillRange) * SPEED;
    // Goes on only when readiness changes. Starting the motion anew in each frame would hold the
    // light at opacity 0.
    if (light.active === share >= 1) return;
    light.active = share >= 1;
    stopMotions(light);
    if (light.active) animate(light, breathe, { times: Infinity });
  });
  // Below the star level needed, the trial layer is shown and no hand points at the button.
  if (!isTrial) pointWhile(button, () => light.active, { outside: true });
};
