// For developers: what the debug switches ask for at the start of a battle.
import { ITimer } from '../../../api/timer/ITimer';
import type { Timer } from '../../../api/timer/Timer';
import { assign } from '../../../api/utils/assign';
import { CDBattleSkill } from '../../../data/excel';
import { SBDBattleSelectSkill, type SBDWorld } from '../../../data/struct_battle';
import {
  E_BattleConfig,
  E_BattleSkillSelType,
  E_BDWorldEvent,
  TEST_SEL_SKILL_BELONG_ID_LIST,
  TEST_SEL_SKILL_ID_LIST,
} from '../../../shared/enums';
import { CEBattleSkill } from '../../../shared/excel_extend/battle';
import { BDWorld } from '../data/BDWorld';
import { BDMapEffect } from '../data/map/BDMapEffect';
import { BDMapProp } from '../data/map/BDMapProp';

const FAMILIES = 30;
const SOON_MS = 1000;
const LEVEL_MS = 20;
const PROP_AWAY = 220;

/** Takes a skill with all levels below it, at once or one after the other. */
export function tryOutSkill(world: SBDWorld, id: number, timer?: Timer): void {
  // The remainder is the level and the rest is the family. If SPLIT_COUNT were 100, id 10003 would
  // mean level 3, and 10001, 10002 and 10003 would be taken in turn. An id with remainder 0 takes
  // nothing.
  const level = id % CEBattleSkill.SPLIT_COUNT;
  const take = (one: number): void => {
    const pick = SBDBattleSelectSkill.create();
    pick.skill = CDBattleSkill.getData(id - level + one);
    world.dispatch(E_BDWorldEvent.SelectSkillProcess, pick, E_BattleSkillSelType.Debug);
    // The pick is made for this one dispatch, so a listener must not hold on to it.
    pick.destroy();
  };
  for (let one = 1; world.battleSkill && one <= level; one++) {
    // With a timer, levels 1, 2 and 3 come after 20, 40 and 60 ms, which keeps them in rising
    // order.
    if (timer) ITimer.once(LEVEL_MS * one, world, () => take(one), null, timer);
    else take(one);
  }
}

export function startTrials(world: SBDWorld): void {
  const { DebugBattleBug, DebugBattleBugGiveAllSkill, DebugSelectSkillId, DebugMapEffectId, DebugMapPropId, DebugMapPropDuration } =
    E_BattleConfig;
  if (DebugBattleBug && DebugBattleBugGiveAllSkill) {
    // Level 6 is tried before level 5, so the first family gives 10006 if it exists, otherwise
    // 10005. A family with neither gives undefined and is filtered out below.
    const highest = Array.from({ length: FAMILIES }, (_, i) => [6, 5].map((level) => 10_000 * (i + 1) + level).find(CDBattleSkill.getData));
    // Replaced in place, because the list is imported and others that hold it must see the same
    // array.
    TEST_SEL_SKILL_ID_LIST.splice(0, Infinity, ...highest.filter((id) => id !== undefined));
  }
  const timer = BDWorld.worldTimerMap.get(world.uniqId) ?? undefined;
  for (const [i, id] of TEST_SEL_SKILL_ID_LIST.entries()) {
    tryOutSkill(world, id, timer);
    // Keeps the family of each skill at the same index as the skill itself.
    TEST_SEL_SKILL_BELONG_ID_LIST[i] = id - (id % CEBattleSkill.SPLIT_COUNT);
  }
  // The single skill counts only while the list is empty, also after the filling above.
  if (!TEST_SEL_SKILL_ID_LIST.length && DebugSelectSkillId) tryOutSkill(world, DebugSelectSkillId, timer);
  if (DebugMapEffectId) ITimer.once(SOON_MS, world, () => BDMapEffect.create(world, DebugMapEffectId), null, timer);
  if (!DebugMapPropId) return;
  // The player's place is read when the prop drops, not when the drop is planned. Without a player
  // it lands at x 220, y 0.
  const drop = (): void => {
    const { x = 0, y = 0 } = world.ctrlPlayer ?? {};
    assign(BDMapProp.create(world, DebugMapPropId), { x: x + PROP_AWAY, y });
  };
  ITimer.once(SOON_MS, world, drop, null, timer);
  // These drops come on top of the single one after a second.
  if (DebugMapPropDuration > 0) ITimer.loop(DebugMapPropDuration, world, drop, null, timer);
}
