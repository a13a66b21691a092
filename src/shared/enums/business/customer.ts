// Customers: the states they pass through, who they are and where they come from.

export enum E_BIZCustomerMainState {
  EnterInit = 0,
  UseEnterDevice = 1,
  UsePrimaryDevice = 2,
  UseNormalDevice = 3,
  VenueStroll = 4,
  ProcessDeviceProject = 5,
  WaitLeaveDevice = 6,
  UseLeaveDevice = 7,
  Leave = 8,
  RandomMoveInMansion = 9,
  VisitBuilding = 10,
  WatchBuilding = 11,
  StreetStroll = 12,
  InteractEventStand = 13,
  ReadyToEnterVenue = 14, // at the door, with a place reserved in the queue
  EnumCount = 15,
}

/** While a customer uses a device. */
export enum E_BIZCustomerSubState {
  Goto = 0,
  Wait = 1,
  Use = 2,
  CheckNext = 3, // done, but holds the place until the next device is found
  Complete = 4,
  EnumCount = 5,
}

/** At the entrance of a hall. */
export enum E_BIZCustomerWaitState {
  None = 0,
  Wait = 1,
  Ready = 2,
  EnumCount = 3,
}

export enum E_BIZCustomerDeviceProjectState {
  None = 0,
  Wait = 1,
  Moving = 2,
  Follow = 3,
  PrepareUse = 4,
  AngryLeave = 5,
  EnumCount = 6,
}

/** The fee of a served customer. */
export enum E_DeviceProjectRewardStatus {
  Wait = 0,
  RewardDoing = 1, // waits to be collected
  RewardDone = 2,
  NoReward = 3,
  EnumCount = 4,
}

export enum E_BIZCustomerVisitBuildingState {
  None = 0,
  Goto = 1,
  Ready = 2,
  EnterWait = 3,
  Visit = 4,
  Pay = 5,
  Complete = 6,
  EnumCount = 7,
}

export enum E_BIZCustomerWatchBuildingState {
  None = 0,
  Goto = 1,
  Ready = 2,
  Watch = 3,
  Complete = 4,
  EnumCount = 5,
}

/** Customers of a story plot. */
export enum E_BIZPlotCustomerState {
  None = 0,
  PlotInit = 1,
  MoveToPos = 2,
  PlotWait = 3,
  Leave = 4,
  EnumCount = 5,
}

/** Keys of the customer table. */
export enum E_BIZCustomerType {
  None = 0,
  Huasheng = 1001,
  Niumowang = 1002,
  Tangjihede = 1003,
  Zixiaxianzi = 1004,
  Zhubajie = 1005,
  Shaheshang = 1006,
  Wugang = 1007,
  Dongzhuo = 1008,
  Lijing = 1009,
  Lizhi = 1010,
  XiaoHongMao = 1011,
  ChouXiaoYa = 1012,
  Luozhuanghuangdi = 1013,
  Hamuleite = 1014,
  Luomiou = 1015,
  Zhuliye = 1016,
  Lierwang = 1017,
  Maikebai = 1018,
  Dayu = 1019,
  Zhangliao = 1020,
  Zhanzhao = 1021,
  Panjinlian = 1022,
  Wudalang = 1023,
  Ximenqing = 1024,
  Sunshangxiang = 1025,
  Huangzhong = 1026,
  Xifu = 1027,
  Huke = 1028,
  Shenwansan = 1029,
  Huxueyan = 1030,
  Pangtong = 1031,
  Lichunfeng = 1032,
  Yuantiangang = 1033,
  Huatuo = 1034,
  Hela = 1035,
  Gaogeng = 1036,
  Dawei = 1037,
  Mengnalisha = 1038,
  Yilisha = 1039,
  Annigongzhu = 1040,
  Motisi = 1041,
  Feiduo = 1042,
  Kelitong = 1043,
  Halei = 1044,
  Jiamiu = 1045,
  Luoji = 1046,
  Hexuli = 1047,
  Haidun = 1048,
  Shubote = 1049,
  Taiyizhenren = 1050,
  Taiyang = 1051,
  Adou = 1052,
  Shaonianweite = 1053,
  Tesila = 1054,
  Wanglun = 1055,
  Boer = 1056,
  Pulangke = 1057,
  Zhouwang = 1058,
  Huoyunxieshen = 1059,
  Annakalienina = 1060,
  Xiaoniren = 1061,
  Lisi = 1062,
  Xiangshaolong = 1063,
  Weinisiren = 1064,
  Lvbuwei = 1065,
  Fanli = 1066,
  Makeboluo = 1067,
  Kongyiji = 1068,
  Aq = 1069,
  Huaxiong = 1070,
}

export enum E_BIZCustomerCreateFrom {
  None = 0,
  Click = 1, // the player tapped a visitor
  Npc = 2,
  Draw = 3, // had been waiting to be let in
  HeroSkill = 4,
  Overview = 5, // recruited automatically
  CustomerInvite = 6,
  StreetBuilding = 7,
  PlayerGuide = 8,
  PlotTalk = 9,
  DeviceTraining = 10,
  SmallGame = 11,
  TimeExtremeTip = 12,
  PlotWish = 13, // handed over from a plot, to be served in a hall
  GameLoginGive = 14, // greets the player at the login
  EnumCount = 15,
}

export enum E_BIZCustomerSkillType {
  None = 0,
  GiveTip = 1,
  VenueUseDeviceDrop = 2,
  VenueConsumeGiveRes = 3,
  RecruitRecoverHuoLi = 4,
  RecruitGiveRes = 5,
  LeaveVenueGiveRes = 6,
  RecruitGotoStreet = 7,
  StreetBuildingConsumeGiveRes = 8,
  RecruitCustomer = 9,
  RecruitCampHeroGiveRes = 10,
  DayNightWeatherMoodGiveRes = 11,
  StreetBuildingGoodPlanGiveRes = 12,
  StreetConsumeGiveRes = 13,
  VenueUseDeviceDropNumRes = 14,
  SureToVisitVenue = 15,
  SureToVisitStreetBuilding = 16,
  EnumCount = 17,
}

/** Marks over the heads of special arrivals. */
export enum E_BIZCustomerSpecialCome {
  None = 0,
  AiMeiLi = 1,
  Street = 2,
  JingYing = 3, // recruited by a street building
  XiaoLiZi = 4, // brought by the fitness girl
  Overview = 5,
  Draw = 6,
  SmallGame = 7,
  EnumCount = 8,
}

/** Customers who wait to be let in. */
export enum E_UnRecruitCustomerType {
  None = 0,
  Handle = 1, // brought by the player's taps
  DrawCard = 2,
  System = 3,
  XLZ = 4, // brought by the fitness girl
  Auto = 5, // from any other source
  AML = 6, // brought by the beauty
  SmallGame = 7,
  EnumCount = 8,
}

export enum E_BIZCustomerUnlockCondition {
  None = 0,
  DeviceLevel = 1,
  BuildingLevel = 2,
  Favorability = 3,
  Popularity = 4,
  BattleLevel = 5,
  VipCard = 6,
  MainPlot = 99,
  Activity = 100,
  ChapterLevel = 101, // worded like BattleLevel
}
