// Badges of heroes, weapons, and the player's own looks and talents.
import type { HashMap } from '../../../api/struct/HashMap';
import { E_Timer } from '../../../api/timer/E_Timer';
import { ITimer } from '../../../api/timer/ITimer';
import {
  CDChiefPower,
  CDConstant,
  CDHeadFrameUnlock,
  CDHeroAdvance,
  CDHeroLevelup,
  CDItemType,
  CDPlayerWeapon,
  CDTalentSkill,
  CDTitleUnlock,
} from '../../../data/excel';
import type { Player } from '../../../data/struct';
import { E_ConstantParam, E_GameFeature, E_ResId, E_WeaponUnlockType, E_RedPointType as K } from '../../../shared/enums';
import { CEHeroAdvance, CEHeroRoster } from '../../../shared/excel_extend/hero';
import { CETalentLevel, CETalentSkill } from '../../../shared/excel_extend/talent';
import { CEWeaponLevel, CEWeaponResonance, CEWeaponTopped } from '../../../shared/excel_extend/weapon';
import { heroesIn } from '../../../shared/server_data/amounts';
import { SDHero } from '../../../shared/server_data/SDHero';
import { SDHeroEquip } from '../../../shared/server_data/SDHeroEquip';
import { SDPlayer } from '../../../shared/server_data/SDPlayer';
import { SDReward } from '../../../shared/server_data/SDReward';
import { SDWeapon } from '../../../shared/server_data/SDWeapon';
import { FeatureUnLockUtils } from '../FeatureUnLockUtils';
import { FrameTitleUtils } from '../FrameTitleUtils';
import { seenMarks } from '../seenMarks';
import { hasNewLook } from './business';
import { addRedPointRules, affordable, oneOrAny } from './rules';

/** Seats of the battle formation, counted from 1. */
const SEATS = [1, 2, 3, 4, 5, 6, 7, 8, 9];
const STARTING_SEATS = 6;
/** Everybody has this one from the first day. */
const FIRST_AVATAR = 1;

const heroIds = ({ heroMgr }: Player): number[] => heroMgr.getHeroKeys();
const startingTeam = ({ heroMgr }: Player): number[] => heroesIn(heroMgr.startingHero.getHeroValues());

function canRaiseStar(player: Player, heroId: number): boolean {
  const hero = player.heroMgr.getHero(heroId);
  const step = hero && CEHeroAdvance.getNextLevelConfig(heroId, hero.starLevel, hero.subStarLevel);
  if (!step) return false;
  const { expendCamp, expendAll } = CDHeroAdvance.index;
  const pieces = (column: number): number =>
    SDHero.getHeroStarPieceRes(player, heroId, column)
      .getValues()
      .reduce((sum, count) => sum + count, 0);
  return (
    player.getRes(SDHero.getHeroPieceId(heroId)) >= step.expendMyself &&
    player.getRes(E_ResId.CommonCampPiece) >= step.expendCommon &&
    (!step.expendCamp || pieces(expendCamp) >= step.expendCamp) &&
    (!step.expendAll || pieces(expendAll) >= step.expendAll)
  );
}

const reachesSeat = (player: Player, seat: number): boolean =>
  SDPlayer.getPlayerLevel(player) >= (CDConstant.getData(E_ConstantParam.BattleSeatNeedLevel)?.paramArr[seat - 1] ?? Infinity);
const isSeatOpen = ({ heroMgr }: Player, seat: number): boolean => heroMgr.getBattleTeamSiteStatus(seat - 1) > 0;

/** A weapon, or the one in use. */
const weapon =
  (test: (player: Player, weaponId: number) => boolean) =>
  (player: Player, weaponId: number | null): boolean =>
    FeatureUnLockUtils.isFeatureUnlock(player, E_GameFeature.WeaponFeature) && test(player, weaponId || player.weaponMgr.useWeaponId);

function canBreakThrough(player: Player): boolean {
  const skill = CDTalentSkill.getData(CETalentSkill.getLockTalentSkillList(player)[0]);
  if (!skill) return false;
  const { level } = player.talentMgr;
  const levels = CETalentLevel.talentLevel.get(CETalentLevel.talentIdArr[0]);
  const step = levels?.get(level + 1) ?? levels?.getValues().at(-1);
  const cost = level >= skill.level ? skill.itemNum[0] : step?.expendNum;
  return cost !== undefined && player.getRes(E_ResId.BreakthroughKey) >= cost;
}

/** Unlocked and never looked at; or lost after a while, and unlocked once more. */
const decoration = (
  unlocked: (player: Player) => HashMap<number, number>,
  table: { getData(id: number): { readonly continueTime: number } | null },
  seen: HashMap<number, number>,
) =>
  oneOrAny(
    (player) => unlocked(player).getKeys(),
    (player, id) => {
      const row = table.getData(id);
      const since = unlocked(player).get(id) ?? 0;
      const seenAt = seen.get(id);
      if (!row || since <= 0) return false;
      if (seenAt === null) return true;
      const lasts = row.continueTime * E_Timer.Minute;
      return lasts > 0 && ITimer.getServerTime() <= since + lasts && seenAt + lasts < since;
    },
  );

/** The first avatar counts as seen as soon as somebody asks. */
function isNewAvatar({ settingsMgt }: Player, id: number): boolean {
  if (settingsMgt.getAvatarUnlock(id) <= 0 || FrameTitleUtils.avatarSaveMap.get(id) !== null) return false;
  if (id === FIRST_AVATAR) FrameTitleUtils.setAvatarSaveMap(id, ITimer.getServerTime());
  return id !== FIRST_AVATAR;
}

addRedPointRules({
  [K.heroCanUpgrade]: oneOrAny(startingTeam, (player, heroId) => {
    const next = CDHeroLevelup.getData((player.heroMgr.getHero(heroId)?.level ?? Infinity) + 1);
    return !!next && startingTeam(player).includes(heroId) && affordable(player, next.item, next.itemNum);
  }),
  [K.heroCanIncreaseStar]: oneOrAny(startingTeam, canRaiseStar),
  /** At the last level the chest stays: the roster itself says the same. */
  [K.heroRosterCanReceiveChest](player) {
    const { integralLevel } = player.heroMgr;
    const points = heroIds(player).reduce((sum, heroId) => sum + SDHero.calculateHeroRosterPoint(player, heroId), 0);
    return points >= (CEHeroRoster.levelNeedAllExp.get(integralLevel + 1) ?? CEHeroRoster.levelNeedAllExp.get(integralLevel) ?? Infinity);
  },
  [K.heroRosterPoint]: ({ heroMgr }) => heroMgr.getHeroValues().some((hero) => hero.starLevel > hero.receivedIntegralLevel),
  [K.startingHeroCanActivate](player) {
    const team = startingTeam(player);
    return team.length < STARTING_SEATS && heroIds(player).some((heroId) => !team.includes(heroId));
  },
  [K.StartingTeamCanUpgrade](player) {
    const { isActive, level } = player.heroMgr.startingHero;
    const next = CDChiefPower.getData(level + 1);
    return isActive && !!next && affordable(player, next.expendId, next.consumeNum);
  },

  [K.HeroEquip_WearEquipCanStrengthen](player, heroId) {
    const worn = player.heroMgr.heroEquipMgr.getHeroEquipValues().filter((equip) => equip.heroId > 0);
    return worn.some((equip) => (!heroId || equip.heroId === heroId) && SDHeroEquip.isEquipCanLevelUp(player, equip));
  },
  [K.HeroEquip_EquipCanStrengthen](player, equipId) {
    const equip = player.heroMgr.heroEquipMgr.getHeroEquip(equipId);
    return !!equip && SDHeroEquip.isEquipCanLevelUp(player, equip);
  },

  [K.BattleFormationCanUnlock]: oneOrAny(
    () => SEATS,
    (player, seat) => reachesSeat(player, seat) && !isSeatOpen(player, seat),
  ),
  [K.BattleFormationCanAccreditHero]: oneOrAny(
    () => SEATS,
    (player, seat) => {
      const team = player.heroMgr.getHeroTeam(player.heroMgr.onBattleTeam);
      if (!team || team.getHero(seat - 1) > 0 || !reachesSeat(player, seat) || !isSeatOpen(player, seat)) return false;
      return heroIds(player).some((heroId) => !team.getHeroValues().includes(heroId));
    },
  ),

  [K.weaponCanUpgrade]: weapon((player, weaponId) => {
    const had = player.weaponMgr.getWeapon(weaponId);
    const next = had && CEWeaponLevel.weaponLevel.get(weaponId)?.get(had.level + 1);
    return weaponId === player.weaponMgr.useWeaponId && !!next && affordable(player, next.expendId, next.expendNum);
  }),
  [K.weaponCanStrengthen]: weapon((player, weaponId) => {
    const had = player.weaponMgr.getWeapon(weaponId);
    const next = had && CEWeaponTopped.getNextLevelConfig(weaponId, had.topped, had.subTopped);
    return !!next && affordable(player, next.expendId, next.expendNum);
  }),
  [K.weaponCanActivateResonance]: oneOrAny(() => CEWeaponResonance.weaponResonance.getKeys(), SDWeapon.canResonate),
  [K.BreakthroughKeyCanBreakthrough]: canBreakThrough,

  [K.NewPlayerAvatar]: oneOrAny(({ settingsMgt }) => settingsMgt.getAvatarUnlockKeys(), isNewAvatar),
  [K.NewPlayerAvatarFrame]: decoration(({ settingsMgt }) => settingsMgt.avatarFrameUnlock, CDHeadFrameUnlock, FrameTitleUtils.frameSaveMap),
  [K.NewPlayerTitle]: decoration(({ settingsMgt }) => settingsMgt.titleUnlock, CDTitleUnlock, FrameTitleUtils.titleSaveMap),
  [K.PlayerSkinCanReplace]: hasNewLook(
    ({ settingsMgt }) => settingsMgt.playerSkinUnlock,
    seenMarks.playerSkins,
    SDPlayer.isValidPlayerSkin,
  ),
});

// ---- questions that screens ask themselves ----

/** So many advertisements were watched that the weapon can be taken. */
export const isAdUnlockWeaponCanGet = oneOrAny(
  () => CDPlayerWeapon.dataMap.getKeys(),
  ({ weaponMgr }, weaponId) => {
    const row = CDPlayerWeapon.getData(weaponId);
    if (row?.activeCondition !== E_WeaponUnlockType.AdUnlock || weaponMgr.getWeapon(weaponId)) return false;
    return weaponMgr.getAdUnlock(weaponId) >= row.param[0];
  },
);

/** Something to use came into the backpack and was not looked at. */
export function isBackPackHasUsefulItem(player: Player, itemId: number | null = null): boolean {
  if (!seenMarks.newUsefulItem.value) return false;
  const isUseful = (id: number): boolean => CDItemType.getData(id)?.canUse === 1 && player.getRes(id) > 0;
  return itemId ? SDReward.newUsefulItemList.includes(itemId) && isUseful(itemId) : player.getResKeys().some(isUseful);
}
