// Tuning numbers and switches of the business world. They are plain numbers, read by name; tests may change them.
// Times are ms of world time, lengths units of the venue. A switch is on when it is not 0.

export const E_BIZConfig = {
  WORLD_SCALE: 1,
  WORLD_FPS: 25,
  WORLD_DT: 40, // ms, the fixed step
  IS_DRAW_GRID: 0,
  PERCENT_BASE: 10000, // rates are over this
  ResUseSpeed: 1, // customers pay by the income of the place, not by table columns
  TransWaitTime: 6180, // a screen opens at the latest after this, real time
  CleanScreenToggle: 1, // development builds get a button that hides the interface
  USE_DEVICE_GIVE_BOOK_RATIO: 0.3, // chance of books instead of coins
  DeviceConsumeShowBtnRatio: 0.2, // share of the goods used before a device asks for more
  DeviceDuShowBtnRatio: 0.2, // share of wear before a device asks for repair
  DeviceConsumeWaitMaxTime: 45000,
  DeviceProjectFollowD: 68,
  DeviceProjectFollow2: 4624, // its square
  VisitorCreateIntervalActive: 1218, // while the mansion is on screen
  VisitorCreateIntervalNative: 2618, // while it is not
  VisitorClickTimeInterval: 2000, // a stopped visitor walks on after this
  VisitorWalkMinY: 208, // above the bottom edge
  VisitorWalkMaxY: 588,
  VisitorMaxWidth: 228,
  VisitorFlyHeight: 68,
  CustomerCreateInterval: 1618,
  CustomerInitStandTime: 618,
  CustomerEnterVenueTime: 618,
  CustomerTranPosPlayTime: 618,
  CustomerMoveSpeed: 60, // units a second
  CustomerSkillMulPayDelay: 360,
  CustomerSkillMulPayPlayTime: 6, // parts of a payment
  WaitInQueenAngryTime: 15000, // and the venue's own allowance
  WaitInQueenForwardTime: 4000, // forgiven for each place moved up
  OrientedEventBobDuration: 10000,
  OrientedEventBobShowTime: 10000,
  HeroRecruitTime: 0,
  NPCLeaveState: 99, // main state of an NPC that leaves
  RewardFlyTime: 618,
  PickUpResSameResInAreaShowMaxCount: 5,
  Street_CustomerEnterBuildingDelay: 500,
  Street_CustomerInBuildingTime_min: 8000,
  Street_CustomerInBuildingTime_max: 12000,
  Street_CustomerWatchBuildingTime_min: 5000,
  Street_CustomerWatchBuildingTime_max: 10000,
  CustomerMinZIndex: 10,
  CustomerDeviceZIndexMultiple: 100,
  CustomerMaxZIndex: 12810, // what covers all actors lies above
  CustomerSkeletonScale: 0.23,
  GuildPlayerSkeletonScale: 0.2,

  // Development: all 0 in a release
  DebugRunSpeed: 0, // 0 stands for 1
  DebugTipCustomer: 0, // 2: also as toasts
  DebugAutoCustomerTime: 0, // ms between two customers
  DebugAutoCustomerCount: 0,
  DebugCustomerType: 0,
  DebugVisitVenueCount: 0,
  DebugUseDeviceCount: 0,
  DebugUseDeviceFirst: 0, // a device
  DebugUseDeviceTime: 0,
  DebugWaitDeviceTime: 0,
  DebugCustomerGoToStreetImmediately: 0,
  DebugCustomerGoToStreetAfterLeave: 0,
  DebugStreetVisitCount: 0,
  DebugStreetBuildingTime: 0,
  DebugJustVisitVenueType: 0, // E_BIZVenueType
  DebugFirstVisitVenueType: 0, // E_BIZVenueType
  DebugCustomerSkill: 0, // E_BIZCustomerSkillType
  DebugCustomerSkillRate: 0, // over PERCENT_BASE
};
