// What screens, heroes and single skills bring to the core of the battle. Each fills its place in its `feature.ts`.
import type { Wnd } from '../../../api/nodes/wnd/Wnd';
import type { AttackTargetActor, PlayerActor, PropActor, SBDHit, SBDMapEffect, SBDWorld, SummonedActor } from '../../../data/struct_battle';
import type { HeroSkill } from './actors/heros/heroSkill';
import type { WeaponModule } from './player_weapon/weapon';
import type { MonsterSkill } from './skill/monster/monsterSkill';
import type { BattleSkillFamily } from './skill/selects/battleSkill';

export type WndClass = abstract new (...args: never[]) => Wnd;

/** Windows that show battles. Of several open ones the first in this order counts; the last stands behind the main screen. */
export const battleWindows = {
  WndBattleUINew: null as WndClass | null,
  WndBattle: null as WndClass | null,
  WndArenaBattle: null as WndClass | null,
  WndBattleGif: null as WndClass | null,
  WndQuickFight: null as WndClass | null,
  WndTimeExtremeBattle: null as WndClass | null,
  WndDominatorBattle: null as WndClass | null,
  WndMonopolyBattle: null as WndClass | null,
  WndTimeSpaceRelicsBattle: null as WndClass | null,
  WndBattleKingBattle: null as WndClass | null,
  WndBgHangupBattle: null as WndClass | null,
};
/** The one of battles that fight themselves. */
export const autoBattleWindow = { WndBattleInvasion: null as WndClass | null };

/** What happens to an attack target when it is hit, by E_AttackTargetType. */
export const attackTargetHits = new Map<number, (target: AttackTargetActor, hit: SBDHit) => void>();

/** What is special about a kind of summoned units. */
export interface SummonedSkill {
  create(unit: SummonedActor): void;
  dead?(unit: SummonedActor): void;
}

/** What a prop does for whoever picks it up; kinds that several battles share stand in the core. */
export type PropEffect = (player: PlayerActor, prop: PropActor, param: readonly number[]) => void;

/** Starts an effect of the map, which then goes on to the end of the battle. */
export type MapEffect = (world: SBDWorld, effect: SBDMapEffect, param: readonly number[]) => void;

/** What other parts of the game do in a battle. */
export const hooks = {
  /** At the end of a boss's entrance. */
  bossHasEntered(_world: SBDWorld): void {},
  openTurntable(_world: SBDWorld): void {},
  /** While the player learns it, the first circle lies close to him. */
  teachesLightFormation: (): boolean => false,
};

/** The families whose members are known by a number. */
export const members = {
  battleSkills: {} as Readonly<Record<number, BattleSkillFamily | undefined>>,
  heroSkills: {} as Readonly<Record<number, HeroSkill | undefined>>,
  mapEffects: {} as Readonly<Record<number, MapEffect | undefined>>,
  monsterSkills: {} as Readonly<Record<number, MonsterSkill | undefined>>,
  props: {} as Readonly<Record<number, PropEffect | undefined>>,
  summoned: {} as Readonly<Record<number, SummonedSkill | undefined>>,
  weapons: {} as Readonly<Record<number, WeaponModule | undefined>>,
};
