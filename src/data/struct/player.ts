/** The player as a whole, and what belongs to no single feature: profile, settings, talents, environment, overview. */
import { stateRecord } from '../StateRecord';
import { Bool, Long, map, record, Text, Uint8, Uint16, Uint32 } from '../stateFields';
import { ActivityMgr } from './activity';
import { AdMgr } from './ad';
import { BattleMgr, Chapter, PvpMgr } from './battle';
import { Business } from './business';
import { ExpendItemMgr, GeneralCountMgr } from './counter';
import { EventMgr } from './customerEvent';
import { LuckDrawMgr } from './draw';
import { GuideMgr } from './guide';
import { GuildMgr } from './guild';
import { HeroMgr } from './hero';
import { MiniWorldMgr } from './miniWorld';
import { PassportMgr, ShopMgr, VipMgr } from './shop';
import { FriendMgr, MailMgr, MeetingStarMgr, MessageMgr, RankMgr, WechatMgr } from './social';
import { TaskMgr } from './task';
import { WeaponMgr } from './weapon';

/** All that the server keeps for a player: the one who is signed in, or another whose data a reply carries. */
export class Player extends stateRecord('Player', {
  playerId: [0, Text],
  userId: [1, Text],
  playerInfo: [2, record(() => PlayerInfo)],
  chapter: [3, record(() => Chapter)],
  playerBaseConfigId: [4, Uint32], // the player's own fighter
  nextUpdateTimeMap: [5, map(Uint32, Long)],
  property: [6, map(Uint32, Long)],
  res: [7, map(Uint32, Long)],
  heroMgr: [8, record(() => HeroMgr)],
  weaponMgr: [9, record(() => WeaponMgr)],
  envMgr: [10, record(() => EnvMgr)],
  business: [11, record(() => Business)],
  battleMgr: [12, record(() => BattleMgr)],
  eventMgr: [13, record(() => EventMgr)],
  luckDrawMgr: [14, record(() => LuckDrawMgr)],
  taskMgr: [15, record(() => TaskMgr)],
  overviewMgr: [16, record(() => OverviewMgr)],
  generalCountMgr: [17, record(() => GeneralCountMgr)],
  messageMgr: [18, record(() => MessageMgr)],
  mailMgr: [19, record(() => MailMgr)],
  settingsMgt: [20, record(() => SettingsMgr)],
  passportMgr: [21, record(() => PassportMgr)],
  activityMgr: [22, record(() => ActivityMgr)],
  guideMgr: [23, record(() => GuideMgr)],
  talentMgr: [24, record(() => TalentMgr)],
  shopMgr: [25, record(() => ShopMgr)],
  expendItemMgr: [26, record(() => ExpendItemMgr)],
  vipMgr: [27, record(() => VipMgr)],
  adMgr: [28, record(() => AdMgr)],
  pvpMgr: [29, record(() => PvpMgr)],
  rankMgr: [30, record(() => RankMgr)],
  redPoint: [31, map(Uint32, Uint32)],
  miniWorldMgr: [32, record(() => MiniWorldMgr)],
  wechatMgr: [33, record(() => WechatMgr)],
  friendMgr: [34, record(() => FriendMgr)],
  uid: [35, Text],
  channelId: [36, Text],
  meetingStarMgr: [37, record(() => MeetingStarMgr)],
  guildMgr: [38, record(() => GuildMgr)],
  subChannelId: [39, Text],
}) {}
export const E_Player = Player.index;

export class PlayerUtil {}

export class PlayerInfo extends stateRecord(
  'PlayerInfo',
  {
    createTime: [0, Long],
    lastLoginTime: [1, Long],
    lastLogoutTime: [2, Long],
    loginTime: [3, Long],
    logoutTime: [4, Long],
    gameTime: [5, Long],
    online: [6, Bool],
    nickname: [7, Text],
    headIcon: [8, Uint32],
    lastSetNameTime: [9, Long],
    setNameCount: [10, Uint16],
    power: [11, Long],
    serverId: [12, Text],
    serverOpenTime: [13, Long],
    serverName: [14, Text],
    todayGameTime: [15, Long], // up to loginTime
    avatarFrame: [16, Uint32],
    title: [18, Uint32],
    maxPowerAllHero: [19, Uint32],
    powerHero: [20, Uint32], // of the battle team
    powerAllHero: [21, Uint32],
    level: [23, Uint32], // for others to see: the signed-in player's follows from his experience
    loginDays: [24, Uint32],
    consecutiveLoginDays: [25, Uint32],
    playerSkin: [26, Uint32],
    mansionSkin: [27, Uint32],
  },
  29,
) {}
export const E_PlayerInfo = PlayerInfo.index;

/** Cosmetics by id, with the time of their last unlock. The switches are the server's: the device keeps its own. */
export class SettingsMgr extends stateRecord('SettingsMgr', {
  isOpenMusic: [0, Bool],
  isOpenSoundEffect: [1, Bool],
  isOpenVibration: [2, Bool],
  avatarUnlock: [3, map(Uint32, Long)],
  avatarFrameUnlock: [4, map(Uint32, Long)],
  titleUnlock: [5, map(Uint32, Long)],
  playerSkinUnlock: [6, map(Uint32, Long)],
  mansionSkinUnlock: [7, map(Uint32, Long)],
}) {}
export const E_SettingsMgr = SettingsMgr.index;

export class TalentMgr extends stateRecord('TalentMgr', {
  level: [0, Uint32],
  talent: [1, map(Uint32, Uint32)], // level by player property
  activeProcessId: [2, Uint32], // talent skills up to this id are active
  talentSkill: [3, map(Uint32, Uint32)], // level by E_TalentSkill
}) {}
export const E_TalentMgr = TalentMgr.index;

/** Mood, date and weather of the business world: which one, how long it has lasted (ms), when it came. */
export class EnvMgr extends stateRecord('EnvMgr', {
  feelingId: [0, Uint32],
  feelingUseTime: [1, Uint32],
  feelingUpdateTime: [2, Long],
  dateId: [3, Uint32],
  dateUseTime: [4, Uint32],
  dateUpdateTime: [5, Long],
  weatherId: [6, Uint32],
  weatherUseTime: [7, Uint32],
  weatherUpdateTime: [8, Long],
}) {}
export const E_EnvMgr = EnvMgr.index;

export class OverviewMgr extends stateRecord('OverviewMgr', {
  managerPrivilege: [0, map(Uint32, Uint8)], // level by E_PrivilegeType
  expansionLog: [1, map(Uint32, Long)], // by E_ExtendBuilding
}) {}
export const E_OverviewMgr = OverviewMgr.index;
