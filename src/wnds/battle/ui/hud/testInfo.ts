// Figures for developers.
import { NodeUtils } from '../../../../api/nodes/utils/NodeUtils';
import { ITimer } from '../../../../api/timer/ITimer';
import type { SBDWorld } from '../../../../data/struct_battle';
import { SDKMain } from '../../../../sdk/SDKMain';
import { E_GameSDKType } from '../../../../shared/enums';
import { fill } from '../../../kit/fill';
import { WndBattlePowerInfo } from '../WndBattlePowerInfo';
import type { HudPart } from './HudPart';

/**
 * Frames between two refreshes of the figures.
 */
const EVERY = 10;

/**
 * A missing value counts as 0 and fractions are cut off, so 37.9 becomes 37. This keeps the health
 * line readable when there is no player.
 */
const whole = (share: number | undefined): number => Math.floor(share ?? 0);

/**
 * The keys are names of nodes inside the box, and each function makes the text for its node from
 * the world. A new figure needs an entry here and a node of the same name.
 */
const TEXTS: Readonly<Record<string, (world: SBDWorld) => string>> = {
  small_boss_level: ({ bossBattle }) => `${bossBattle?.monsterIndex}-${bossBattle?.generateIndex}`,
  monster_num: ({ monster }) => `${monster.size()}`,
  monster_in_view_num: ({ monsterMgr }) => `${monsterMgr.inViewCount}`,
  player_hp: ({ ctrlPlayer }) => `馆长血量：${whole(ctrlPlayer?.living.hp)}/${whole(ctrlPlayer?.living.maxHpV)}`,
  mp_layer: (world) =>
    world
      .getHeroValues()
      .map(({ hero }) => `${hero.config.name} : ${whole(hero.mp)} / ${whole(hero.maxMpV)}`)
      .join('\n'),
};

export const initTestInfo: HudPart = ({ world }, hud) => {
  // Both must hold: a development build, and a start without a platform SDK.
  const isTest = DEVELOPMENT && SDKMain.sdkType === E_GameSDKType.None;
  const box = NodeUtils.getChildByName(hud, 'test_info');
  if (!box) return;
  // Set in either case, so a box that the layout leaves visible is hidden from players.
  box.active = isTest;
  if (!isTest) return;
  fill(box, { btn_power_info: () => WndBattlePowerInfo.open(world) });
  // The id is noted at set-up and compared at each refresh. Once isSame no longer accepts it, the
  // texts stay as they are.
  const { uniqId } = world;
  ITimer.frameLoop(EVERY, box, () => {
    if (world.isSame(uniqId)) fill(box, Object.fromEntries(Object.entries(TEXTS).map(([name, text]) => [name, text(world)])));
  });
};
