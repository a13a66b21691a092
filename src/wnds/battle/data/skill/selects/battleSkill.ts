// The frame of the skills that the player picks during a battle. A family climbs its levels row by row, also when it is taken at a
// high one at once, as after a resumed battle. A member says what its rows set and what it does.
import { CDBattleSkill } from '../../../../../data/excel';
import type { SBDBase } from '../../../../../data/RecordBase';
import type { PlayerActor, SBDWorld } from '../../../../../data/struct_battle';
import { E_BattleConfig, E_BDWorldEvent } from '../../../../../shared/enums';
import { CEBattleSkill } from '../../../../../shared/excel_extend/battle';
import type { Apply } from '../../utils/params';
import type { StateClass } from '../../utils/StateClass';

export type FamilyState = SBDBase & { skillLevel: number; config?: CDBattleSkill | null };

interface FamilyRules<S> {
  /** Once, when the family is taken: for what it listens to. */
  begin?(player: PlayerActor, skill: S): void;
  /** Each row on the way up to the new level. */
  readonly every?: Apply<S, PlayerActor>;
  /** Each row between the first and the breakthrough. */
  readonly grows?: Apply<S, PlayerActor>;
  /** Single rows on the way. */
  readonly levels?: Readonly<Record<number, Apply<S, PlayerActor> | undefined>>;
  /** The row of the new level alone, whose number `skillLevel` has. */
  readonly reached?: Apply<S, PlayerActor>;
  /** A breakthrough that stands alone: its row goes on top of the highest normal level, which comes first. */
  readonly top?: Apply<S, PlayerActor>;
  /** Every step from then on. */
  step?(player: PlayerActor, skill: S): void;
  /** After each pick, for the views. */
  announce?(player: PlayerActor, skill: S): void;
}

export interface BattleSkillFamily<S = unknown> {
  readonly MY_BELONG_ID: number;
  init(world: SBDWorld, row: CDBattleSkill): void;
  update(world: SBDWorld): void;
  /** Its state; null while it has not been taken, and in battles without picks. */
  of(world: SBDWorld): S | null;
}

export function battleSkill<S extends FamilyState>(
  belongId: number,
  state: () => StateClass<S>,
  rules: FamilyRules<S>,
): BattleSkillFamily<S> & (new () => object) {
  const of = (world: SBDWorld): S | null => (world.battleSkill?.getSkill(belongId) as S | null | undefined) ?? null;

  function update(world: SBDWorld): void {
    const skill = of(world);
    if (skill && world.ctrlPlayer) rules.step?.(world.ctrlPlayer, skill);
  }

  function take(player: PlayerActor): S {
    const { world } = player;
    const skill = state().create();
    // First of all: the views look for it as soon as they hear of the pick.
    world.battleSkill?.putSkill(belongId, skill);
    if (rules.step) world.on(E_BDWorldEvent.SelectSkillUpdate, skill, update);
    rules.begin?.(player, skill);
    return skill;
  }

  /** Rows that nobody reads may be missing. */
  function climb(player: PlayerActor, skill: S, from: number, to: number): void {
    for (let level = from + 1; level <= to; level++) {
      const grows = level > 1 && level <= E_BattleConfig.BattleSkillNormalLevel;
      const uses = [rules.every, grows ? rules.grows : undefined, rules.levels?.[level], level === to ? rules.reached : undefined];
      if (level < to && !uses.some(Boolean)) continue;
      const row = CDBattleSkill.getData(belongId + level);
      if (!row) {
        console.error(`battle skill ${belongId} has no level ${level}.`);
        continue;
      }
      if ('config' in skill) skill.config = row;
      for (const use of uses) use?.(player, skill, row.param);
    }
  }

  return class {
    static readonly MY_BELONG_ID = belongId;
    static readonly of = of;
    static readonly update = update;

    static init(world: SBDWorld, row: CDBattleSkill): void {
      const family = CEBattleSkill.getBelongId(row);
      if (family !== belongId) {
        console.error(`battle skill belong id error with id = ${family}.`);
        return;
      }
      const player = world.ctrlPlayer;
      if (!player || !world.battleSkill) return;
      const skill = of(world) ?? take(player);
      const level = CEBattleSkill.getLevel(row);
      const before = skill.skillLevel;
      if (level <= before) return;
      const standsAlone = !!rules.top && level === E_BattleConfig.BattleSkillNormalLevel + 1;
      skill.skillLevel = standsAlone ? level - 1 : level;
      climb(player, skill, before, skill.skillLevel);
      skill.skillLevel = level;
      if (standsAlone) rules.top?.(player, skill, row.param);
      rules.announce?.(player, skill);
    }
  };
}
