// Modes that keep a line-up of their own. Whoever has none there yet begins with the first heroes of his battle team.
import { assign } from '../../../api/utils/assign';
import { MyServer } from '../../../data/MyServer';
import { E_BattleFormations } from '../../../shared/enums';
import { ShowArenaUtils } from '../arena/ShowArenaUtils';

interface Mode {
  readonly service:
    | 'pvp/PVPSetDefendLineup'
    | 'battle/MonsterInvadeSetHeroLineup'
    | 'chicken/ChickenSetHeroLineup'
    | 'battle/time_space_relics/TimeSpaceRelicsSetHeroLineup'
    | 'battle/energy_challenge/EnergySetHeroLineup'
    | 'pvp_battle_king/BattleKingSetHeroLineup';
  readonly seats: number;
  /**
   * A function, so that each call reads the line-up as it is now and not as it was on loading.
   */
  readonly stored: () => readonly number[];
}

const { Arena, MonsterInvasion, TimeExtreme, TimeSpaceRelics, Dominator, BattleKing } = E_BattleFormations;
/**
 * Looked up at each use, as nothing here may hold on to the player found when the module loads.
 */
const player = (): typeof MyServer.sdPlayer => MyServer.sdPlayer;

/**
 * Kinds without an entry cannot be saved here: `saveFormations` answers false for them without a
 * request, and `setDefFormations` does nothing.
 */
export const modes: Partial<Record<E_BattleFormations, Mode>> = {
  [Arena]: { service: 'pvp/PVPSetDefendLineup', seats: 6, stored: () => ShowArenaUtils.battleHeroList },
  [MonsterInvasion]: {
    service: 'battle/MonsterInvadeSetHeroLineup',
    seats: 6,
    stored: () => player().battleMgr.monsterInvade.getHeroValues(),
  },
  [TimeExtreme]: { service: 'chicken/ChickenSetHeroLineup', seats: 6, stored: () => player().pvpMgr.getPvpChickenHeroValues() },
  [TimeSpaceRelics]: {
    service: 'battle/time_space_relics/TimeSpaceRelicsSetHeroLineup',
    seats: 3,
    stored: () => player().battleMgr.timeSpaceRelics.getHeroValues(),
  },
  [Dominator]: {
    service: 'battle/energy_challenge/EnergySetHeroLineup',
    seats: 3,
    stored: () => player().battleMgr.energyChallenge.getHeroValues(),
  },
  [BattleKing]: {
    service: 'pvp_battle_king/BattleKingSetHeroLineup',
    seats: 6,
    stored: () => player().pvpMgr.getPvpBattleKingHeroValues(),
  },
};

export class BattleFormationsUtils {
  static async saveFormations(kind: E_BattleFormations, heroIdArr: number[]): Promise<boolean> {
    const mode = modes[kind];
    const reply = mode && (await MyServer.deliver(mode.service, { heroIdArr }));
    if (!reply?.isSucc) return false;
    // Only after the server has agreed. `stored` of the arena reads this same list, so it has to
    // be brought up to date here.
    if (kind === Arena) assign(ShowArenaUtils, { battleHeroList: heroIdArr, defenseHeroList: null });
    return true;
  }

  /** For the main window of a mode, when it has loaded. */
  static setDefFormations(kind: E_BattleFormations): void {
    const mode = modes[kind];
    const { heroMgr } = MyServer.sdPlayer;
    // One real hero is enough to leave the line-up alone; a list that is empty or holds only -1
    // counts as none.
    if (!mode || mode.stored().some((id) => id > 0)) return;
    const team = heroMgr.getHeroTeam(heroMgr.onBattleTeam)?.getHeroValues() ?? [];
    const heroes = team.filter((id) => id > 0).slice(0, mode.seats);
    // Filled up to the mode's number of seats: with 3 seats, a team of 5, -1, 8 gives 5, 8 and is
    // sent as 5, 8, -1. Gaps close up, and a team without heroes sends nothing.
    if (heroes.length) BattleFormationsUtils.saveFormations(kind, [...heroes, ...Array<number>(mode.seats - heroes.length).fill(-1)]);
  }
}
