// The switch between heroes who use their skills by themselves and heroes who wait for the player's tap.
import { Loader } from '../../../../api/io/Loader';
import { NodeUtils } from '../../../../api/nodes/utils/NodeUtils';
import { SuspendTip } from '../../../../api/nodes/wnd/SuspendTip';
import { MyServer } from '../../../../data/MyServer';
import { animate, type SceneNode, stopMotions } from '../../../../engine';
import { E_BDHeroSkillReleaseType, E_BDWorldEvent } from '../../../../shared/enums';
import { fill } from '../../../kit/fill';
import { guideNode } from '../../../new_guide/guideNodes';
import { mayUse, openingLevel } from '../../../vip/conveniences';
import type { BattleLogicLayer } from '../../layers/BattleLogicLayer';
import { pointWhile } from '../../show/guideHand';
import { initReleaseSkillType } from '../../show/heroCommon';
import { withPrefab } from '../../show/pins';
import type { HudPart } from './HudPart';

/**
 * The player id is appended by keyOf, so players who share a device keep separate choices. The
 * value under it is the text 'true' or 'false', written by toggle.
 */
export const AUTO_RELEASE_HERO_SKILL_STORAGE_PREV = 'auto_release_hero_skill_';
const KNOWN = 'indicate_complete_hero_auto_release_skill_';
const TURN_S = 2;
const { Auto, SelectAuto, Click } = E_BDHeroSkillReleaseType;

const keyOf = (prefix: string): string => prefix + MyServer.sdPlayer.playerId;

/**
 * Asked anew at each use, so a right gained during the battle counts from the next tap.
 */
const isAllowed = (): boolean => mayUse('automaticSkills');

/** Takes up the player's last choice. */
export function loadHeroReleaseSkillAuto(layer: BattleLogicLayer): void {
  const { world } = layer;
  if (!world.bossBattle?.param.fms.heroSkillReleaseCanWait) return;
  // Just the stored text 'false' means off. A player who has never chosen has nothing stored and
  // starts with SelectAuto.
  const isOff = Loader.getLocalStorage(keyOf(AUTO_RELEASE_HERO_SKILL_STORAGE_PREV)) === 'false';
  world.heroMgr.skillReleaseType = isOff ? Click : SelectAuto;
  // toReversed gives a copy, so the array that getHeroValues returned keeps its order. The new
  // release type is already set on heroMgr when the heroes are gone through.
  for (const hero of world.getHeroValues().toReversed()) initReleaseSkillType(layer, hero);
}

export const initHeroReleaseSkillAuto: HudPart = (layer, hud) => {
  const { heroMgr } = layer.world;
  const corner = NodeUtils.getChildByName(hud, 'right_bottom_layer') ?? NodeUtils.getChildByName(hud, 'top_left_info_layer');
  // Under Auto there is nothing to switch, so the button exists for SelectAuto and Click alone.
  if (heroMgr.skillReleaseType === Auto || !corner) return;
  withPrefab(layer, 'battle/play_type/hero_release_skill', null, (button) => {
    // The prefab may arrive after the corner is gone. The button has no parent yet, so it must be
    // destroyed here.
    if (!corner.isValid) {
      button.destroy();
      return;
    }
    corner.addChild(button, 3);
    // Offered to the guide if the player may use the feature and has it off at this moment. The
    // function that comes back is called at a tap, before the switch itself.
    const tellGuide = isAllowed() && heroMgr.skillReleaseType === Click ? guideNode('to_open_hero_auto_release_skill', button) : null;
    const show = (): void => showState(button, heroMgr.skillReleaseType === SelectAuto);
    // toggle does not touch the button. It dispatches this event, and show then reads the new type
    // from heroMgr.
    layer.world.on(E_BDWorldEvent.HeroReleaseSkillTypeUpdate, button, show);
    show();
    fill(button, {
      '': () => {
        tellGuide?.();
        toggle(layer);
      },
    });
    // The answer is null once the known mark is stored; until then it is true or false by the
    // player's right to the feature.
    pointWhile(button, () => (isKnown() ? null : isAllowed()), { outside: true, y: -20 });
  });
};

const isKnown = (): boolean => Loader.getLocalStorage(keyOf(KNOWN)) === '1';

function showState(button: SceneNode, isOn: boolean): void {
  fill(button, { click: !isOn, auto: isOn, word: isOn ? '托管中' : '技能托管' });
  const wheel = NodeUtils.need(button, 'btn');
  // A wheel that is already turning is stopped first, or a second call with isOn would lay another
  // endless turn over it.
  stopMotions(wheel);
  if (isOn) {
    animate(wheel, [{ by: { angle: -360 }, in: TURN_S }], { times: Infinity });
    // Written whenever the button is drawn as on, so a start with SelectAuto sets the mark too,
    // without a tap.
    Loader.setLocalStorage(keyOf(KNOWN), '1');
  }
}

function toggle({ world }: BattleLogicLayer): void {
  // Without the right, neither direction works: the tap ends in a tip and leaves type and storage
  // as they are.
  if (!isAllowed()) {
    SuspendTip.add(`开通月卡或馆长${openingLevel('automaticSkills')}级解锁格斗家技能托管！`);
    return;
  }
  const { heroMgr } = world;
  // The type must change before the dispatch, because the listeners read it from heroMgr.
  heroMgr.skillReleaseType = heroMgr.skillReleaseType === Click ? SelectAuto : Click;
  world.dispatch(E_BDWorldEvent.HeroReleaseSkillTypeUpdate);
  Loader.setLocalStorage(keyOf(AUTO_RELEASE_HERO_SKILL_STORAGE_PREV), `${heroMgr.skillReleaseType === SelectAuto}`);
}
