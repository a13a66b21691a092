/** What quests of all tables ask for. One about something that isn't there, or for more than there is, nobody could ever finish. */
import * as excel from '../../src/data/excel';
import { E_BIZVenueType, E_PlayerPropertyId, E_TaskCountType, E_TaskType as T } from '../../src/shared/enums';

export interface Named {
  readonly table: string;
}
export type AnyRow = Readonly<Record<string, unknown>>;
/** The rows of each table by their keys. */
export type Tables = ReadonlyMap<string, ReadonlyMap<unknown, AnyRow>>;

interface Kind {
  /** Where the thing that the quest names has its row, or what alone it can be. */
  readonly about?: Named | readonly number[];
  /** It has to name one. */
  readonly isNamed?: true;
  /** How far it can come. */
  readonly most?: (param: readonly number[], tables: Tables) => number;
}

const rowsOf = (tables: Tables, { table }: Named): AnyRow[] => [...(tables.get(table)?.values() ?? [])];
const numberOf = (tables: Tables, { table }: Named, id: number, column: string): number =>
  Number(tables.get(table)?.get(id)?.[column] ?? 0);

/** Deeds, or those alone that are done to what the quest names. */
const deed = (about: Named): Kind => ({ about });
/** Whether the named thing is there, else how many are. */
const has = (about: Named): Kind => ({ about, most: ({ length }, tables) => (length ? 1 : rowsOf(tables, about).length) });
/** How many there are, whatever the quest names. */
const all = (...tables: readonly Named[]): Kind => ({ most: (_, rows) => tables.flatMap((one) => rowsOf(rows, one)).length });
/** How many rows belong to the named thing, else to any. */
const part = (about: Named | undefined, of: Named, column: string): Kind => ({
  about,
  most: ([id], tables) => rowsOf(tables, of).filter((row) => (id === undefined ? row[column] : row[column] === id)).length,
});
/** Deeds that count whatever they are done to: one that the quest names would never come. */
const plain: Kind = { about: [] };
/** How high the named thing is, else the best one: as high as each of the columns goes. */
const level = (about: Named | undefined, ...columns: readonly (readonly [Named, column: string])[]): Kind => ({
  about,
  most: (_, tables) =>
    Math.min(...columns.map(([table, column]) => Math.max(0, ...rowsOf(tables, table).map((row) => row[column] as number)))),
});
/** Only what the quest names counts. */
const always = (about: Named | undefined, most = Infinity): Kind => ({ about, isNamed: true, most: () => most });
/** Each customer of the list is met once. */
const listed: Kind = { about: excel.CDCustomer, isNamed: true, most: ({ length }) => length };

const { CDBlockBuilding, CDCustomer, CDDeviceProject, CDHeroBase, CDPlayerWeapon } = excel;

/** What halls and their devices bring is all the popularity that there is. */
const POPULARITY = [
  [excel.CDDeviceLevel, 'addPop'],
  [excel.CDExtendBuilding, 'rewardPop'],
] as const;
const property: Kind = {
  ...always(excel.CDPlayerProperty),
  most: ([id], tables) =>
    id === E_PlayerPropertyId.Popularity
      ? POPULARITY.flatMap(([table, column]) => rowsOf(tables, table).map((row) => Number(row[column]))).reduce((sum, one) => sum + one, 0)
      : Infinity,
};

const heroLevel = level(CDHeroBase, [excel.CDHeroLevelup, 'level'], [excel.CDPlayerLevel, 'heroLevelMax']);
const dimension: Kind = { ...level(excel.CDPlayerProperty, [excel.CDPlayerExp, 'level']), isNamed: true };
const DIMENSIONS = 5;
/** How many of all are as high as the quest says. */
const reaching = (height: Kind, all: (tables: Tables) => number): Kind => ({
  isNamed: true,
  most: ([least], tables) => (least > (height.most?.([], tables) ?? 0) ? 0 : all(tables)),
});

/** With a second parameter the quest counts the steps within the level. */
const deviceLevel: Kind = {
  ...always(excel.CDDeviceLevel),
  most: ([id, isSteps], tables) => (isSteps ? numberOf(tables, excel.CDDeviceLevel, id, 'subLevelNum') : 1),
};
const placesForHeroes: Kind = {
  ...always(excel.CDVenue),
  most: ([id], tables) => numberOf(tables, excel.CDVenue, id, 'dispatchHeroNum'),
};
const { GravityChamber, AbilityChamber, Bathroom, TherapyRoom } = E_BIZVenueType;

const KINDS = new Map(
  (
    [
      [always(excel.CDChapterAuto, 1), T.PassAutoLevel, T.PassBossLevel],
      [level(undefined, [excel.CDExerciseBasic, 'chapterId']), T.ChallengeLevelCount],

      // Places for fighters, and for those who lead all heroes.
      [{ most: () => 9 }, T.OnBattleTeamHeroCount],
      [{ most: () => 6 }, T.StartTeamHeroCount],

      [deed(CDHeroBase), T.HeroWorkLevelUpCount, T.RecvHeroMsgReward],
      // They talk when they bring a story.
      [part(CDHeroBase, excel.CDMainPlot, 'hero'), T.HeroChat],
      [has(CDHeroBase), T.RecruitHeroCount],
      [heroLevel, T.HeroLevel, T.HeroMaxLevel],
      [reaching(heroLevel, (tables) => rowsOf(tables, CDHeroBase).length), T.HeroLevelCountByHeroCount],
      [level(CDHeroBase, [excel.CDHeroAdvance, 'star']), T.HeroStar],
      [level(CDHeroBase, [excel.CDJobSkillLevel, 'skillLevel']), T.HeroWorkLevel],
      [deed(excel.CDEquipQuality), T.HeroEquipSynthesisQualityCount, T.HeroEquipQuenchQualityCount, T.HeroEquipRecastQualityCount],

      [property, T.Property],
      [dimension, T.Dimension],
      [reaching(dimension, () => DIMENSIONS), T.TypeXDimension],
      [all(excel.CDTalentSkill), T.TalentSkillCount],
      [has(CDPlayerWeapon), T.UnlockWeapon],
      [{ about: CDPlayerWeapon, most: () => 1 }, T.EquipmentWeapon],
      [level(CDPlayerWeapon, [excel.CDWeaponLevel, 'level']), T.WeaponLevel, T.WeaponMaxLevel],
      [level(CDPlayerWeapon, [excel.CDWeaponTopped, 'topperd']), T.WeaponEvolveLevel],

      [deed(CDCustomer), T.SendCustomerGiftCount, T.RecruitCustomer, T.ClickRecruitCustomer],
      [deed(CDCustomer), T.ServiceXCustomerCount, T.RecvCustomerMsgReward],
      [part(CDCustomer, excel.CDMainPlot, 'customer'), T.CustomerChat],
      [has(CDCustomer), T.UnlockCustomer],
      [level(CDCustomer, [excel.CDCustomerLevel, 'level']), T.CustomerFavorLevel, T.AnyCustomerFavorLevel],
      [listed, T.FindSpecialCustomer, T.RecruitSpecialCustomer],

      [level(undefined, [excel.CDVenueLevel, 'level']), T.BusinessLevel],
      [has(excel.CDVenue), T.UnlockVenue],
      [all(excel.CDVenue, CDBlockBuilding), T.VenueAccredit],
      [placesForHeroes, T.VenueAccreditHero],
      [has(excel.CDExtendBuilding), T.ExpendBuilding],
      [deviceLevel, T.UnlockDevice],
      [deed(excel.CDDeviceType), T.PhotoDevice],
      [has(CDDeviceProject), T.UnlockDeviceProject],
      [deed(excel.CDSpecialTraining), T.ScheduleTraining],
      [{ about: [GravityChamber] }, T.Venue2GameCount],
      [{ about: [AbilityChamber] }, T.Venue3GameCount],
      [{ about: [Bathroom] }, T.Venue4GameCount],
      [{ about: [TherapyRoom] }, T.Venue5GameCount],
      [part(excel.CDGameConfig, excel.CDGameComponentLevel, 'venueId'), T.VenueGameLevel, T.VenueGameLevelCount],
      [part(undefined, excel.CDBusinessBookQuest, 'bookId'), T.BusinessBookTask],
      [level(excel.CDManagePrivilege, [excel.CDPrivilegeLevel, 'level']), T.ManagePrivilege],
      [level(CDDeviceProject, [excel.CDDeviceProjectLevel, 'projectLevel']), T.DeviceProjectLevel],

      [deed(CDBlockBuilding), T.BuildingWork],
      [has(CDBlockBuilding), T.UnlockBuilding, T.BuildingAccredit],
      [level(CDBlockBuilding, [excel.CDBlockBuildingLevel, 'level']), T.BuildingLevel],
      [all(excel.CDBlockBuildingLevel), T.BuildingTotalLevel],

      [level(undefined, [excel.CDMiniWorldBasic, 'id']), T.MWUnLuckBoard],
      [always(excel.CDDeviceArea), T.MWDeviceAreaStart],
      [always(excel.CDDeviceArea, 1), T.UnLuckDeviceArea],
      [deed(excel.CDMiniWorldCellType), T.MWGoToCell, T.MWPassCell],

      [deed(excel.CDItemType), T.GetResCount, T.UseResCount, T.MWGetRes],
      [has(excel.CDMainPlot), T.PlotTask],

      [plain, T.AfkRewardCount, T.FastAutoBattle, T.PVPCount, T.PVPWinCount, T.MonsterInvadeCount, T.EnergyChallengeCount],
      [plain, T.ChickenGameCount, T.TimeSpaceRelicsCount, T.BattleKingGameCount, T.HeroStarLevelUpCount, T.HeroLevelUpCount],
      [plain, T.TalentLevelUpCount, T.WeaponEvolveCount, T.WeaponForgingCount],
      [plain, T.DrawCardCount, T.TenDrawCardCount, T.DrawWeapon, T.DrawWeaponByTen],
      [plain, T.AnyCustomerFavorAdd, T.CustomerLevelUpCount, T.RecruitVisitor, T.DealEventTotalCount, T.AbilityGetResCount],
      [plain, T.RecvBuildingAccreditIncome, T.StreetStrategy, T.MWDice, T.MWDiceCount, T.MWSameDiceCount],
      [plain, T.RecvMsgRewardCount, T.FriendGiftVitality, T.FriendInvite, T.RecvDayTaskReward],
    ] satisfies [Kind, ...T[]][]
  ).flatMap(([kind, ...types]) => types.map((type): [T, Kind] => [type, kind])),
);

/** Why nobody could finish the quest of a row, if it is one. */
export function questFault(row: AnyRow, tables: Tables): string | null {
  const { questType, countType, param, target } = row as { questType?: T; countType?: E_TaskCountType; param: number[]; target: number };
  if (questType === undefined || !target) return null;
  const name = T[questType];
  if (!name) return `there is no quest of type ${questType}`;
  const kind = KINDS.get(questType) ?? {};
  const { about, isNamed, most }: Kind = kind;
  // A photo's first parameter is how it was taken.
  const named = kind === listed ? param : [param[questType === T.PhotoDevice ? 1 : 0]];
  const isMissing = (id: number | undefined): boolean =>
    id !== undefined && !!about && !('table' in about ? tables.get(about.table)?.has(id) : about.includes(id));
  const missing = named.find(isMissing);
  if (about && missing !== undefined)
    return `${name} wants ${'table' in about ? `a row of ${about.table}` : about.join(' or ') || 'no parameter'}, not ${missing}`;
  // What servers count from a day on, or for a whole guild, has no end. Achievements have no column for it.
  if (kind !== listed && countType !== E_TaskCountType.History && !('achievementId' in row)) return null;
  if (isNamed && !param.length) return `${name} wants a parameter`;
  const end = most?.(param, tables) ?? Infinity;
  return target > end ? `${name} comes to ${end} at most, not to ${target}` : null;
}
