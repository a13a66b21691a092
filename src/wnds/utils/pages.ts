import type { ValueOf } from '../../api/net/kinds';
import { Page } from '../../api/nodes/wnd/Page';
import type { CDDeviceTrashArea, CDLimitRankBasic, CDMansionSkin, CDPlayerSkin } from '../../data/excel';
import type { GameReward } from '../../data/struct';
import type { SBDWorld } from '../../data/struct_battle';
import type { CustomerActor, NpcActor, SBIZNpcDialog } from '../../data/struct_business';
import type { E_BattleType, E_BIZVenueType, E_CardPoolType, E_RewardType, E_WndGameStrategy } from '../../shared/enums';
import type { PlayerSummary } from '../../shared/protocols/gameServer/common';

export type OtherPlayer = ValueOf<typeof PlayerSummary>;

/** Windows that cells and tips lead to. */
export const pages = {
  // Where the player lives; features unlock before his eyes there.
  mansion: new Page<[]>(),
  venue: new Page<never[]>(),
  board: new Page<never[]>(),
  /** WndPlayerMain, the player's own page. */
  playerMain: new Page<never[]>(),
  /** The training of a hall's customers on its special devices. */
  specialTraining: new Page<[venue: E_BIZVenueType]>(),
  /** WndAccreditExtraPage, the heroes at work in a hall (kind 1) or a shop (2), and whom to begin with. */
  accreditExtra: new Page<[place: number, kind: number, heroId: number, slot: number]>(),
  /** WndBattleEntrance, where the battle modes begin; WndDungeonUniverse, the tower. */
  battle: new Page<[]>(), // WndBattle
  battleEntrance: new Page<never[]>(),
  tower: new Page<never[]>(),
  arena: new Page<[]>(), // WndArenaMain
  invasion: new Page<[]>(), // WndDungeonInvasion
  dominator: new Page<[]>(), // WndDominatorMain
  relics: new Page<[]>(), // WndTimeSpaceRelics
  battleKing: new Page<[]>(), // WndBattleKingMain
  /** WndBattleBuffShow: the bonuses of a mode, with its name and how often they change. */
  battleBuff: new Page<[type: E_BattleType, words: [title: string, cycle: string]]>(),
  /** What a battle with the dominator has brought. */
  dominatorResult: new Page<never[]>(),
  /** WndDominatorSelectSkill: the skills that the player picks before he meets a dominator. */
  dominatorSkills: new Page<[world: SBDWorld]>(),
  /** WndChapterBuff: the bonuses of a level, before its battle. */
  chapterBuff: new Page<[world: SBDWorld]>(),
  /** WndTimeExtremeMain */
  timeExtreme: new Page<never[]>(),
  /** WndQuickFightLose */
  quickFightLose: new Page<[]>(),
  /** WndBattleUINew: the run through the player's stage, behind a curtain. */
  quickForward: new Page<[param: null, lift: () => void]>(),
  /** WndChapterSelect */
  chapterSelect: new Page<[announce?: boolean]>(),
  /** WndDrawCardMain */
  draw: new Page<[pool?: E_CardPoolType]>(),
  /** WndHeroRecommend, which advises whom to train. */
  heroAdvice: new Page<[]>(),
  /** WndServiceItemArrange, where the player arranges what a customer has ordered. */
  serviceArrange: new Page<[customer: CustomerActor]>(),
  /** What the idle battle has earned. */
  afkReward: new Page<[earned: GameReward]>(),
  /** WndHeroUpgradeMain: the hero, the heroes to leaf through, his place among them, and whether it is only a look. */
  hero: new Page<[heroId: number, heroIds: number[], index: number, isPreview: boolean]>(),
  /** WndHeroShareMain */
  heroShare: new Page<[]>(),
  /** WndBattleGif, the demonstration fight of a weapon. */
  weapon: new Page<[weaponId: number, heroId: number]>(),
  /** WndGuideTrailWeapon, the card of a weapon that was just won. */
  newWeapon: new Page<[weaponId: number]>(),
  /** WndCustomerCollection, the book of customers, and WndCustomerInformation, its page about one. */
  customerBook: new Page<never[]>(),
  customerInfo: new Page<never[]>(),
  /** WndCustomerUnlockTips */
  customer: new Page<[customerId: number, isPreview: boolean]>(),
  /** WndGiftSelectBox: lets the player choose from a free-choice pack that he is about to buy. */
  giftSelect: new Page<[packId: number, chosen: (index: number) => unknown]>(),
  /** WndItemShowInfo */
  choicePack: new Page<[itemId: number, count: number, kind: E_RewardType]>(),
  /** WndItemRandomInfo */
  randomPack: new Page<[itemId: number, count: number, kind: E_RewardType]>(),
  /** WndPlayerSkinUnlock */
  playerSkin: new Page<[row: CDPlayerSkin]>(),
  /** WndMansionSkinUnlockTip */
  mansionSkin: new Page<[row: CDMansionSkin, isPreview: boolean]>(),
  /** WndSubscribe, the messages that the mini-game platform can send. */
  subscribe: new Page<[]>(),
  /** WndPlayerInfo */
  player: new Page<[player: OtherPlayer]>(),
  hallOpened: new Page<[]>(), // WndVenueUnlockComplete
  /** WndVenueOverview: the tab, and the extension that it shows first. */
  venueOverview: new Page<[tab: number, extension: number]>(),
  /** WndCleanTrash */
  cleanTrash: new Page<[area: CDDeviceTrashArea]>(),
  // What the special guests before the mansion offer: WndNpcAmlGift (null when she isn't there), WndNpcAml and WndNpcAdDialog.
  npcAmlGift: new Page<[npc: NpcActor | null]>(),
  npcAml: new Page<[npc: NpcActor]>(),
  npcOffer: new Page<[offer: SBIZNpcDialog, npcId: number]>(),
  // Where the buttons over the mansion lead, if nothing else has named it above.
  activities: new Page<[]>(), // WndActivityEntrance
  backpack: new Page<[]>(), // WndBackPack
  challengeTop: new Page<[sprint: CDLimitRankBasic | null]>(), // WndChallengeTop
  chat: new Page<[]>(), // WndChatMain
  collect: new Page<[]>(), // WndCollect
  events: new Page<[]>(), // WndEventMain
  dailySign: new Page<[byButton: boolean]>(), // WndDailySign
  firstCharge: new Page<[]>(), // WndFirstCharge
  friends: new Page<[]>(), // WndFriendMain
  functionPreview: new Page<[]>(), // WndFunctionPreview
  gameZone: new Page<[]>(), // WndGameZone
  gmTool: new Page<[]>(), // WndGmTool, in development builds
  groupShare: new Page<[]>(), // WndGroupShare
  guild: new Page<[]>(), // WndGuildMain, or the search for a guild
  inviteFriends: new Page<[]>(), // WndFriendInvitingGift
  limitGift: new Page<[]>(), // WndLimitGiftPermanent
  mail: new Page<[]>(), // WndMailMain
  mansionSkinSale: new Page<[skinId: number]>(), // WndMansionSkinSale
  messages: new Page<[]>(), // WndMessageMain
  piggyBank: new Page<[]>(), // WndPiggyBank
  privileges: new Page<[]>(), // WndPrivilegeActivity
  playerSkinSale: new Page<[skinId: number]>(), // WndPlayerSkinBuy
  profit: new Page<[]>(), // WndProfitMain
  ranking: new Page<[]>(), // WndRankMain
  weaponActivity: new Page<[]>(), // WndWeaponActivity
  settings: new Page<[]>(), // WndSettingMain
  sevenDayLogin: new Page<[]>(), // WndSevenDayLogin
  strategy: new Page<[tab?: E_WndGameStrategy]>(), // WndGameStrategy
  venueProfit: new Page<[venue: E_BIZVenueType]>(), // WndVenueProfit
  /** WndStreet */
  street: new Page<[lift?: () => void]>(),
  /** WndStreetBuildingInside */
  streetInside: new Page<never[]>(),
  /** WndBuildingUnlockComplete: a shop has opened. */
  shopOpened: new Page<[buildingId: number]>(),
  /** WndStreetBuildingBuild */
  streetBuild: new Page<[buildingId: number]>(),
  mainTask: new Page<[]>(), // WndMainTask
  /** WndPlotDialogue: the talk before a wish (true) or after it. */
  plotDialogue: new Page<[plotId: number, start: boolean, over: (ok: true) => unknown]>(),
  /** WndWishComplete */
  wishComplete: new Page<[plotId: number, over: (endPlotId: number) => unknown]>(),
};
