/**
 * The player's levels, cosmetics and times, and what players know of each other. SDPlayer adds attributes and power, so
 * nothing that this module needs may need SDPlayer.
 */
import { HashMap } from '../../api/struct/HashMap';
import { E_Timer } from '../../api/timer/E_Timer';
import { ITimer } from '../../api/timer/ITimer';
import { TimerUtils } from '../../api/timer/TimerUtils';
import { CDConstant, CDHeadFrameUnlock, CDMansionSkin, CDPlayerSkin, CDTitleUnlock } from '../../data/excel';
import { Hero, HeroEquip, HeroTeam, Player, Weapon } from '../../data/struct';
import { E_BattleType, E_BuyItemType, E_ConstantParam, E_PlayerPropertyId, E_ResId, type E_TalentSkill } from '../enums';
import { CEPlayerExp, CEPlayerLevel } from '../excel_extend/player';
import { CETalentSkill } from '../excel_extend/talent';
import { SDWeapon } from './SDWeapon';

/** How the server describes an opponent in a battle between players. Lists of one name run side by side. */
export interface PvpOpponent {
  readonly playerId: string;
  readonly info: { readonly playerId: string; readonly nickName: string; readonly avatar: number };
  readonly playerSkin: number;
  readonly attrIdArr: readonly number[];
  readonly attrValueArr: readonly number[];
  /** By seat, null for an empty one. */
  readonly lineup: readonly (PvpHero | null)[];
  readonly weapon: { readonly weaponId: number } & Rank;
  readonly talentIdArr?: readonly number[];
  readonly talentLevelArr?: readonly number[];
  readonly talentSkillIdArr?: readonly number[];
  readonly talentSkillLevelArr?: readonly number[];
  readonly vipLevel?: number;
}

/** Level, star and step within the star. */
interface Rank {
  readonly level: number;
  readonly startLevel: number;
  readonly subStartLevel: number;
}

interface PvpHero extends Rank {
  readonly heroId: number;
  readonly equipPartArr?: readonly number[];
  /** Records in their JSON form. */
  readonly equipArr?: readonly unknown[];
}

/** What other players see of a player. */
export type PlayerSummary = ReturnType<typeof SDPlayerProfile.playerDataToPlayerInfo>;

/** Every other player fights as this character. */
export const OPPONENT_CHARACTER = 1111;
/** Everybody has the first of each kind of cosmetics. */
const DEFAULT_COSMETIC = 1;
const NOT_RENEWED: readonly number[] = [E_BuyItemType.EnergyChallengeSkillRefresh, E_BuyItemType.Resurrection];

export class SDPlayerProfile {
  static getPlayerLevel(player: Player): number {
    return CEPlayerLevel.getConfig(player.getRes(E_ResId.Experience))?.level ?? 0;
  }

  /** The level of one of the five dimensions. */
  static calculatePlayerLevel(player: Player, dimension: E_PlayerPropertyId): number {
    return CEPlayerExp.getConfig(dimension, player.getProperty(dimension))?.level ?? 0;
  }

  static getTalentSkillConfigParam(player: Player, skill: E_TalentSkill): number[] | null {
    return CETalentSkill.talentSkill.get(skill)?.get(player.talentMgr.getTalentSkill(skill))?.param ?? null;
  }

  static isValidAvatarFrame({ settingsMgt }: Player, id: number): boolean {
    return isUsable(id, settingsMgt.getAvatarFrameUnlock(id), CDHeadFrameUnlock.getData(id));
  }

  static isValidTitle({ settingsMgt }: Player, id: number): boolean {
    return isUsable(id, settingsMgt.getTitleUnlock(id), CDTitleUnlock.getData(id));
  }

  static isValidPlayerSkin({ settingsMgt }: Player, id: number): boolean {
    return isUsable(id, settingsMgt.getPlayerSkinUnlock(id), CDPlayerSkin.getData(id));
  }

  static isValidMansionSkin({ settingsMgt }: Player, id: number): boolean {
    return isUsable(id, settingsMgt.getMansionSkinUnlock(id), CDMansionSkin.getData(id));
  }

  static getUseAvatarFrame(player: Player): number {
    const { avatarFrame } = player.playerInfo;
    return SDPlayerProfile.isValidAvatarFrame(player, avatarFrame) ? avatarFrame : DEFAULT_COSMETIC;
  }

  static getUseTitle(player: Player): number {
    const { title } = player.playerInfo;
    return SDPlayerProfile.isValidTitle(player, title) ? title : DEFAULT_COSMETIC;
  }

  static getUsePlayerSkin(player: Player): number {
    const { playerSkin } = player.playerInfo;
    return SDPlayerProfile.isValidPlayerSkin(player, playerSkin) ? playerSkin : DEFAULT_COSMETIC;
  }

  static getUseMansionSkin(player: Player): number {
    const { mansionSkin } = player.playerInfo;
    return SDPlayerProfile.isValidMansionSkin(player, mansionSkin) ? mansionSkin : DEFAULT_COSMETIC;
  }

  /** What the star steps of a weapon add to a property by now. */
  static getWeaponToppedAddAttrNum(player: Player, weaponId: number, property: E_PlayerPropertyId): number {
    const added = new HashMap<number, number>();
    SDWeapon.addWeaponToppedAddProperty(player, weaponId, added);
    return added.get(property) ?? 0;
  }

  /** Midnights since the role was created: 0 on its first day. */
  static getCreateDays({ playerInfo }: Player): number {
    const today = TimerUtils.getDayZeroTime(ITimer.getServerTime());
    return Math.max(0, (today - TimerUtils.getDayZeroTime(playerInfo.createTime)) / E_Timer.Day);
  }

  /** Whole minutes, as quests count them. */
  static getTodayOnlineTime({ playerInfo }: Player): number {
    const { todayGameTime, loginTime } = playerInfo;
    return Math.floor((todayGameTime + Math.max(0, ITimer.getServerTime() - loginTime)) / E_Timer.Minute);
  }

  /** Diamonds; the first change of the name is free. */
  static modifyNamePrice({ playerInfo }: Player): number {
    return playerInfo.setNameCount > 0 ? (CDConstant.getData(E_ConstantParam.ModifyNameDiamond)?.param ?? 0) : 0;
  }

  /** Whether the server has something to renew: after the day of the login, or when a counter of purchases starts anew. */
  static isNeedUpdate({ playerInfo, expendItemMgr }: Player, now = ITimer.getServerTime()): boolean {
    if (now > TimerUtils.getDayZeroTime(playerInfo.loginTime) + E_Timer.Day) return true;
    return expendItemMgr.getExpendItemMapKeys().some((action) => {
      if (action >= E_BuyItemType.EnumCount || NOT_RENEWED.includes(action)) return false;
      const counters = expendItemMgr.getExpendItemMap(action)?.getExpendItemValues() ?? [];
      return counters.some(({ nextUpdateTime }) => nextUpdateTime > 0 && nextUpdateTime <= now);
    });
  }

  /** An opponent as a player of his own, for the battle to treat like the one who is signed in. */
  static pvpPlayerToPlayer(opponent: PvpOpponent): Player {
    const { info, playerSkin, weapon } = opponent;
    const player = Player.create();
    player.playerBaseConfigId = OPPONENT_CHARACTER;
    player.playerId = info.playerId;
    player.playerInfo.nickname = info.nickName;
    player.playerInfo.headIcon = info.avatar;
    player.playerInfo.playerSkin = playerSkin;
    if (playerSkin > DEFAULT_COSMETIC) player.settingsMgt.putPlayerSkinUnlock(playerSkin, ITimer.getServerTime() - E_Timer.Minute);
    for (const [i, id] of opponent.attrIdArr.entries()) player.putProperty(id, opponent.attrValueArr[i]);
    if (opponent.lineup.length) addTeam(player, opponent.lineup);

    const used = Weapon.create();
    used.id = weapon.weaponId;
    used.level = weapon.level;
    used.topped = weapon.startLevel;
    used.subTopped = weapon.subStartLevel;
    player.weaponMgr.putWeapon(used.id, used);
    player.weaponMgr.useWeaponId = used.id;

    player.vipMgr.vipLevel = opponent.vipLevel ?? 0;
    const { talentMgr } = player;
    eachPair(opponent.talentIdArr, opponent.talentLevelArr, (id, level) => talentMgr.putTalent(id, level));
    eachPair(opponent.talentSkillIdArr, opponent.talentSkillLevelArr, (id, level) => talentMgr.putTalentSkill(id, level));
    return player;
  }

  /** The summary of a player, or of his JSON form, with the heroes who fight in a mode. */
  static playerDataToPlayerInfo(source: Player | string | object, battleType = E_BattleType.Chapter) {
    const player = source instanceof Player ? source : Player.create().parse(source);
    const { playerInfo, business, heroMgr } = player;
    const heroes = fighters(player, battleType).flatMap((heroId) => (heroId > 0 && heroMgr.getHero(heroId)) || []);
    const summary = {
      playerId: player.playerId,
      nickname: playerInfo.nickname,
      avatar: playerInfo.headIcon,
      avatarFrame: SDPlayerProfile.getUseAvatarFrame(player),
      title: SDPlayerProfile.getUseTitle(player),
      playerSkin: SDPlayerProfile.getUsePlayerSkin(player),
      mansionSkin: SDPlayerProfile.getUseMansionSkin(player),
      serverName: playerInfo.serverName,
      isOnline: playerInfo.online,
      logoutTime: playerInfo.logoutTime,
      power: playerInfo.power,
      level: playerInfo.level,
      heroArr: heroes.map(({ configId, level, starLevel, subStarLevel }) => ({
        heroId: configId,
        level,
        startLevel: starLevel,
        subStartLevel: subStarLevel,
      })),
      attrArr: [
        { type: E_PlayerPropertyId.CoinPerMin, value: business.getEarnSpeed(E_ResId.Coin) },
        { type: E_PlayerPropertyId.BookPerMin, value: business.getEarnSpeed(E_ResId.Book) },
        { type: E_PlayerPropertyId.BatteryPerMin, value: business.getEarnSpeed(E_ResId.EnergyShards) },
        { type: E_PlayerPropertyId.Popularity, value: player.getProperty(E_PlayerPropertyId.Popularity) },
        { type: E_PlayerPropertyId.Prosperous, value: business.prosperous },
      ],
    };
    if (player !== source) player.destroy();
    return summary;
  }
}

/** Owned and not expired. */
function isUsable(id: number, unlockTime: number, row: { readonly continueTime: number } | null): boolean {
  if (id === DEFAULT_COSMETIC) return true;
  const minutes = row?.continueTime ?? 0;
  return unlockTime > 0 && (minutes <= 0 || ITimer.getServerTime() <= unlockTime + minutes * E_Timer.Minute);
}

/** By seat; an empty one is 0 or -1. */
function fighters({ battleMgr, pvpMgr, heroMgr }: Player, battleType: E_BattleType): readonly number[] {
  switch (battleType) {
    case E_BattleType.Invasion:
      return battleMgr.monsterInvade.getHeroValues();
    case E_BattleType.TimeExtreme:
      return pvpMgr.getPvpChickenHeroValues();
    case E_BattleType.BattleKing:
      return pvpMgr.getPvpBattleKingHeroValues();
    default:
      return heroMgr.getHeroTeam(heroMgr.onBattleTeam)?.getHeroValues() ?? [];
  }
}

/** Lists that don't fit together say nothing. */
function eachPair(ids: readonly number[] = [], values: readonly number[] = [], visit: (id: number, value: number) => void): void {
  if (ids.length === values.length) for (const [i, id] of ids.entries()) visit(id, values[i]);
}

/** The line-up becomes team 0, which a new player has in use. */
function addTeam({ heroMgr }: Player, lineup: PvpOpponent['lineup']): void {
  const team = HeroTeam.create();
  heroMgr.putHeroTeam(team.teamId, team);
  for (const [seat, entry] of lineup.entries()) {
    team.putHero(seat, entry?.heroId ?? -1);
    if (!entry) continue;
    const hero = Hero.create();
    hero.configId = entry.heroId;
    hero.level = entry.level;
    hero.starLevel = entry.startLevel;
    hero.subStarLevel = entry.subStartLevel;
    for (const [i, json] of (entry.equipArr ?? []).entries()) {
      const equip = HeroEquip.create().parse(json);
      hero.putEquip(entry.equipPartArr?.[i] ?? 0, equip.id);
      heroMgr.heroEquipMgr.putHeroEquip(equip.id, equip);
    }
    heroMgr.putHero(hero.configId, hero);
  }
}
