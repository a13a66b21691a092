/** States of the battle skills that the player has picked, by family. Times are ms of world time. */
import type { CDBattleSkill } from '../excel';
import { battleRecord, num, numMap, ref } from '../runtimeRecord';

/** Heroes earn free releases of their special skills. */
export class SBDBattleSkill20000 extends battleRecord('SBDBattleSkill20000', {
  skillLevel: num,
  config: ref<CDBattleSkill>(), // of the highest normal level
  releaseTime: numMap<number>(), // releases since the last reward, by hero
  releaseAdd: numMap<number>(), // free ones that a hero holds
}) {}
