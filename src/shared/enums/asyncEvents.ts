// Game-wide events of the asynchronous bus, and the arguments that each of them carries.
// The numbers are neither stored nor sent: a new event may stand wherever it belongs.

export enum E_AsyncEvent {
  None,

  // Touch, nodes and windows
  MouseDown,
  MouseMove,
  MouseUp,
  MyImageLoadComplete,
  DynamicSpriteLoaded,
  EditBoxTextChange,
  HtmlItemCreate,
  HtmlItemClick,
  PrefabUIOpenComplete,
  WndOpenComplete,
  ToggleUIShow,
  H5GameVisibilityState,

  // Network, login and platform
  NetInactive,
  NetLoadingShow,
  ProtoApiName,
  PlayerResUpdate,
  ServerResNotEnough,
  ServerPaySuccess,
  ResRecoverTimerUpdate,
  ShareResult,
  Login,
  Logout,

  // Business
  UpdateTime,
  UpdateDate,
  UpdateWeather,
  UpdateMood,
  UpdateCustomerNum,
  StreetCustomerNum,
  UpdateGoldMinEffect,
  OutDevice,
  VenueScrollInMiddle,
  VenueInMiddle,
  VenueMoveToDevice,
  VenueDeviceZIndexUpdate,
  JumpScrollToDevice,
  ShowDeviceUnlockBox,
  ShowUnlockDevice,
  UnlockDevice,
  DeviceLevelUpShine,
  DeviceOneKeyRepair,
  ShowCleanTrash,
  SelectDeviceProject,
  OnePickReceiveHeroProfit,
  PlotWishCustomerToNewActor,
  UIImportInfoUpdate,
  ShowBuildingButton,
  HideBuildingButton,
  BuildingUpdateAccreditInfo,
  CloseStreetInterface,
  GetStreetBusinessAward,
  ReceiveCustomerLimitMessage,
  PlayCustomerComeAni,
  StartPlayCustomerComeAni,
  ShowHuoLiUpdateDelay,
  ShowScrollNotice,
  MansionSkinUpdate,
  AllUpdateShowNode,
  ActivateMeetingStar,
  UpdateEventsHero,

  // Battle
  BossBattleUpLoadResult,
  BossBattleGiveUp,
  AutoBattleFinish,
  AutoBattleUpdate,
  BgHangupBattleResult,
  BgHangupBattleGetReward,
  LeaveQuickFight,
  ChapterUnlockComplete,
  WeaponStartLevelUpSuccess,
  HeroLevelUpSuccess,

  // Small games and the board
  KnifeGameOver,
  HappyFundGameResult,
  ReRequestFundRankData,
  MonopolyLayerCreateDestroy,
  Monopoly_MoveStop,
  MonopolyAutoJailDice,
  UpdateBlockStar,
  UpdateGoldMinEffectInMonopoly,
  ReqToGetHappyFundTotalReward,
  ShowCoinPop,

  // Tutorial, activities and draws
  GuideHideVenueUI,
  GuideTip_EnterBattleEntrance,
  GuideTip_EnterBattleEntrance_AniPlayOver,
  GuideTip_TimeExtremeComplete,
  OpenLimitGiftWnd,
  FeatureUnlockFlyNode,
  FlyDrawPoint,
  RefreshRank,
  DrawCardRecruit,
  CloseGetReward,
  PhotoComplete,

  // Guild, chat and friends
  GuildMapCreateDestroy,
  AddChatMsg,
  AddChatPrivate,
  ChatLogUpdate,
  ChatSendSuccess,
  GotoTalkToPlayer,
  FriendListUpdate,
  GameZoneUpdate,
  GetGroupShareReward,
  UpdateGroupShareState,
}

// The least that the carried objects have in common; whoever extends the map may narrow them to their classes.
type AnyNode = { name: string };
type AnyActor = { uniqId: number };
type AnyRow = { id: number };
type PlayerSummary = { playerId: string };
/** A node, or a point of a venue: z is the venue's type. */
type VenueTarget = AnyNode | { x: number; y: number; z: number };

export interface AsyncEventArgs {
  /** In world coordinates, like the next two. */
  [E_AsyncEvent.MouseDown]: [position: { x: number; y: number }];
  [E_AsyncEvent.MouseMove]: [position: { x: number; y: number }];
  [E_AsyncEvent.MouseUp]: [position: { x: number; y: number }];
  [E_AsyncEvent.MyImageLoadComplete]: [image: AnyNode, loaded: boolean];
  /** `loaded` is given, and false, only when the picture could not be loaded. */
  [E_AsyncEvent.DynamicSpriteLoaded]: [path: string, loaded?: boolean];
  [E_AsyncEvent.EditBoxTextChange]: [field: AnyNode, text: string];
  [E_AsyncEvent.HtmlItemCreate]: [html: AnyNode, name: string, element: AnyNode];
  [E_AsyncEvent.HtmlItemClick]: [html: AnyNode, clickName: string, name: string, element: AnyNode | null];
  [E_AsyncEvent.PrefabUIOpenComplete]: [wnd: AnyNode, opened: boolean];
  [E_AsyncEvent.WndOpenComplete]: [wnd: AnyNode];
  [E_AsyncEvent.ToggleUIShow]: [show?: boolean];
  [E_AsyncEvent.H5GameVisibilityState]: [visible: boolean];

  [E_AsyncEvent.NetInactive]: [connection: object];
  [E_AsyncEvent.NetLoadingShow]: [show: boolean, url: string];
  /** The service whose reply causes the resource changes that follow. */
  [E_AsyncEvent.ProtoApiName]: [path: string, request: object];
  /** The business world passes its unconfirmed amount as both. */
  [E_AsyncEvent.PlayerResUpdate]: [id: number, before: number, now: number];
  /** What the server's refusal named as missing; 0 or below where it is not the case. */
  [E_AsyncEvent.ServerResNotEnough]: [resId: number, propertyId: number];
  [E_AsyncEvent.ServerPaySuccess]: [orderId: string];
  /** Progress from 0 to 1 towards the next recovered unit. */
  [E_AsyncEvent.ResRecoverTimerUpdate]: [resId: number, progress: number];
  /** `tag` is what the sharer passed, to recognise its own share. */
  [E_AsyncEvent.ShareResult]: [succeeded: boolean, tag: object | null, shareType: number];
  [E_AsyncEvent.Login]: [];
  [E_AsyncEvent.Logout]: [];

  /** 1 day, 2 night. */
  [E_AsyncEvent.UpdateTime]: [dayOrNight: number];
  [E_AsyncEvent.UpdateDate]: [dateId: number];
  [E_AsyncEvent.UpdateWeather]: [weatherId: number];
  [E_AsyncEvent.UpdateMood]: [moodId: number];
  [E_AsyncEvent.UpdateCustomerNum]: [customerId: number];
  [E_AsyncEvent.StreetCustomerNum]: [count: number];
  [E_AsyncEvent.UpdateGoldMinEffect]: [amount: number, resId: number];
  [E_AsyncEvent.OutDevice]: [customer: AnyActor, device: AnyNode];
  /** With several nodes their middle is meant instead of the target. */
  [E_AsyncEvent.VenueScrollInMiddle]: [target: VenueTarget, durationMs?: number, nodes?: AnyNode[]];
  [E_AsyncEvent.VenueInMiddle]: [target: VenueTarget, nodes?: AnyNode[]];
  [E_AsyncEvent.VenueMoveToDevice]: [device: AnyRow, animate?: boolean];
  [E_AsyncEvent.VenueDeviceZIndexUpdate]: [venueType: number];
  [E_AsyncEvent.JumpScrollToDevice]: [deviceId: number, highlight?: boolean];
  [E_AsyncEvent.ShowDeviceUnlockBox]: [show: boolean];
  [E_AsyncEvent.ShowUnlockDevice]: [];
  /** Kind 1: a level was bought, 2: a level was put to use, 3: a whole hall changed its theme (device 0). */
  [E_AsyncEvent.UnlockDevice]: [deviceId: number, kind: number];
  [E_AsyncEvent.DeviceLevelUpShine]: [device: AnyRow, level: number];
  [E_AsyncEvent.DeviceOneKeyRepair]: [];
  [E_AsyncEvent.ShowCleanTrash]: [deviceId: number];
  [E_AsyncEvent.SelectDeviceProject]: [selecting: boolean];
  /** The id is a hall's, or else a street building's. */
  [E_AsyncEvent.OnePickReceiveHeroProfit]: [byVenue: boolean, id: number];
  [E_AsyncEvent.PlotWishCustomerToNewActor]: [oldActorId: number, newActorId: number];
  [E_AsyncEvent.UIImportInfoUpdate]: [];
  [E_AsyncEvent.ShowBuildingButton]: [buildingId: number];
  [E_AsyncEvent.HideBuildingButton]: [];
  [E_AsyncEvent.BuildingUpdateAccreditInfo]: [buildingId: number];
  [E_AsyncEvent.CloseStreetInterface]: [];
  [E_AsyncEvent.GetStreetBusinessAward]: [];
  [E_AsyncEvent.ReceiveCustomerLimitMessage]: [text: string];
  [E_AsyncEvent.PlayCustomerComeAni]: [];
  [E_AsyncEvent.StartPlayCustomerComeAni]: [];
  /** Vitality that the display holds back while its icons fly; negated when they land. */
  [E_AsyncEvent.ShowHuoLiUpdateDelay]: [delta: number];
  [E_AsyncEvent.MansionSkinUpdate]: [];
  [E_AsyncEvent.AllUpdateShowNode]: [];
  [E_AsyncEvent.ActivateMeetingStar]: [];
  [E_AsyncEvent.UpdateEventsHero]: [slot: number, heroId: number];

  /** The reply is missing when the upload failed; `worldId` is the `uniqId` that the battle had. */
  [E_AsyncEvent.BossBattleUpLoadResult]: [uploaded: boolean, reply: object | null, skipped: boolean, won: boolean, worldId: number];
  [E_AsyncEvent.BossBattleGiveUp]: [];
  [E_AsyncEvent.AutoBattleFinish]: [won: boolean];
  [E_AsyncEvent.AutoBattleUpdate]: [];
  [E_AsyncEvent.BgHangupBattleResult]: [won: boolean];
  [E_AsyncEvent.BgHangupBattleGetReward]: [reply: object | null, chapterId: number, bossLevel: number];
  [E_AsyncEvent.LeaveQuickFight]: [];
  [E_AsyncEvent.ChapterUnlockComplete]: [];
  [E_AsyncEvent.WeaponStartLevelUpSuccess]: [];
  [E_AsyncEvent.HeroLevelUpSuccess]: [];

  [E_AsyncEvent.KnifeGameOver]: [];
  [E_AsyncEvent.HappyFundGameResult]: [];
  [E_AsyncEvent.ReRequestFundRankData]: [];
  /** The last two are given only at creation. */
  [E_AsyncEvent.MonopolyLayerCreateDestroy]: [layer: AnyNode, created: boolean, isStreet?: boolean, board?: AnyNode];
  [E_AsyncEvent.Monopoly_MoveStop]: [];
  [E_AsyncEvent.MonopolyAutoJailDice]: [];
  [E_AsyncEvent.UpdateBlockStar]: [lastCell: AnyNode, starredCells: AnyNode[]];
  [E_AsyncEvent.UpdateGoldMinEffectInMonopoly]: [amount: number, resId: number];
  [E_AsyncEvent.ReqToGetHappyFundTotalReward]: [];
  [E_AsyncEvent.ShowCoinPop]: [];

  [E_AsyncEvent.GuideHideVenueUI]: [hide: boolean];
  /** "monster_invasion", "tower_battle", "time_space_relics", "battle_king" or "dominator". */
  [E_AsyncEvent.GuideTip_EnterBattleEntrance]: [entrance: string];
  [E_AsyncEvent.GuideTip_EnterBattleEntrance_AniPlayOver]: [entrance: string];
  [E_AsyncEvent.GuideTip_TimeExtremeComplete]: [];
  /** `pushed`: the server announced the gift, the player did not ask for it. */
  [E_AsyncEvent.OpenLimitGiftWnd]: [giftId: number, pushed: boolean];
  [E_AsyncEvent.FeatureUnlockFlyNode]: [target: AnyNode, copy: AnyNode];
  [E_AsyncEvent.FlyDrawPoint]: [];
  [E_AsyncEvent.RefreshRank]: [cardPoolType: number];
  [E_AsyncEvent.DrawCardRecruit]: [reward: object];
  [E_AsyncEvent.CloseGetReward]: [];
  [E_AsyncEvent.PhotoComplete]: [];

  [E_AsyncEvent.GuildMapCreateDestroy]: [created: boolean, map: AnyNode];
  /** The channel is "private" or a group's key. */
  [E_AsyncEvent.AddChatMsg]: [channel: string, message: { content: string }];
  [E_AsyncEvent.AddChatPrivate]: [player: PlayerSummary];
  [E_AsyncEvent.ChatLogUpdate]: [chatType: number, channel: string, fromLog: boolean];
  [E_AsyncEvent.ChatSendSuccess]: [content: string];
  [E_AsyncEvent.GotoTalkToPlayer]: [player: PlayerSummary];
  [E_AsyncEvent.FriendListUpdate]: [listType: number];
  [E_AsyncEvent.GameZoneUpdate]: [];
  [E_AsyncEvent.GetGroupShareReward]: [];
  [E_AsyncEvent.UpdateGroupShareState]: [];
}
