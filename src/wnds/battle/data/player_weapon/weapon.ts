// The frame of the player's weapons: a member says what its stars set, how it attacks and what its active skill does.
import type { PlayerActor, SBDPlayerWeapon } from '../../../../data/struct_battle';
import { E_NormalAttackFireSubType, E_NormalAttackType } from '../../../../shared/enums';
import { CEWeaponSkill } from '../../../../shared/excel_extend/weapon';
import { BDActor } from '../actors/BDActor';
import type { Apply } from '../utils/params';
import type { StateClass } from '../utils/StateClass';

type Slot = Extract<keyof SBDPlayerWeapon, `ws${string}`>;
type StateIn<K extends Slot> = NonNullable<SBDPlayerWeapon[K]>;

interface WeaponRules<S> {
  /** A blow; the others shoot. */
  readonly blow?: E_NormalAttackType;
  /** Rows of the star levels, by the last digit of their id. */
  readonly kinds: Readonly<Record<number, Apply<S, PlayerActor> | undefined>>;
  /** Once, with the stars known: for what the weapon listens to. */
  begin?(player: PlayerActor, weapon: S): void;
  /** At the weapon's interval, while the player can act. */
  attack(player: PlayerActor, weapon: S): void;
  /** No attacks meanwhile. */
  isBusy?(weapon: S): boolean;
  /** Every step, also while the player lies down. */
  step?(player: PlayerActor, weapon: S): void;
  /** Starts the active skill. */
  release(player: PlayerActor, weapon: S): void;
}

export interface WeaponModule {
  init(player: PlayerActor): void;
  update(player: PlayerActor): void;
  releaseActiveSkill(player: PlayerActor): boolean;
}

export function weapon<K extends Slot>(
  slot: K,
  state: () => StateClass<StateIn<K>>,
  rules: WeaponRules<StateIn<K>>,
): WeaponModule & (new () => object) {
  const stateOf = (player: PlayerActor): StateIn<K> => player.player.weapon[slot] as StateIn<K>;
  return class {
    static init(player: PlayerActor): void {
      const { weapon } = player.player;
      weapon.attackType = rules.blow ?? E_NormalAttackType.Fire;
      weapon.attackSubType = rules.blow ? E_NormalAttackFireSubType.None : E_NormalAttackFireSubType.Gun;
      const made = state().create();
      weapon[slot] = made;
      // The first star comes with the weapon.
      const stars = CEWeaponSkill.skills.get(weapon.config.id);
      for (let star = 1; star <= Math.max(1, weapon.starLevel); star++) {
        for (const { id, param } of stars?.get(star) ?? []) rules.kinds[id % 10]?.(player, made, param);
      }
      rules.begin?.(player, made);
    }

    static update(player: PlayerActor): void {
      const { weapon } = player.player;
      const state = stateOf(player);
      if (weapon.unAttackTime >= player.attackCDV && !rules.isBusy?.(state) && BDActor.canReleaseSkill(player)) {
        weapon.unAttackTime = 0;
        rules.attack(player, state);
      }
      rules.step?.(player, state);
    }

    static releaseActiveSkill(player: PlayerActor): boolean {
      rules.release(player, stateOf(player));
      return true;
    }
  };
}
