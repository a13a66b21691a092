// How the battles of the modes begin, anew or where they were left.

import { BattleRecordParam } from '../../../data/struct';
import type { SBDWorld } from '../../../data/struct_battle';
import type { E_BattleType } from '../../../shared/enums';
import { WndTrans } from '../../com/WndTrans';
import { BDRecord } from '../data/BDRecord';
import { BattleUIUtils } from '../ui/BattleUIUtils';

/** Between the ropes, half of each side. */
const RING = { moveBorderWidth: 300, moveBorderHeight: 400 };

type OpenBattle = (param: BattleRecordParam, lift: () => void) => unknown;

/** For a battle in which the player is offered no skills. */
export const NO_PICKS = { unCareTalentSelectSkill: true, unCareFirstPaySelectSkill: true, unSelectSkill: true } as const;

/** For a battle with these heroes instead of the battle team. */
export const launchParam = (heroes: readonly number[], place: Partial<BattleRecordParam>): BattleRecordParam =>
  Object.assign(BattleRecordParam.create(), { limitHeroSelect: true, canSelectHero: [...heroes] }, place);

/** Nobody leaves the ring, which is one screen large, and the view stands still. */
export function holdInRing(world: SBDWorld): void {
  if (world.bossBattle) world.bossBattle.param.fms.lockScreen = true;
  Object.assign(world, RING);
}

/**
 * Whether the player is asked. `canCount` looks at the stage: a battle that the server would not take any more is dropped. Where a
 * new one would be refused for want of a ticket, `canPay` says so, and the battle waits.
 */
export function offerSavedBattle(
  playType: E_BattleType,
  canCount: (stageId: number) => boolean,
  open: OpenBattle,
  canPay: (stageId: number) => boolean = () => true,
): boolean {
  const saved = BDRecord.readBossBattleParam(playType);
  if (saved && !canCount(saved.battleConfigId)) BDRecord.clearBossBattleRecord(playType);
  saved?.destroy();
  return BattleUIUtils.askContinueBattle(playType, (goOn, param) => {
    if (goOn && param && canPay(param.battleConfigId)) WndTrans.open((lift) => open(param, lift), '战斗');
  });
}
