// Result codes that the game server and the shared rules answer with, and what the player reads when the table of
// error texts has nothing better.

export enum E_MsgCode {
  Success = 0,

  // The request itself
  ParamError = 1,
  TokenInvalid = 2,
  ConfigNotFound = 3,
  DataNotFound = 4, // the player has no such hero, device, mail …

  // Limited actions
  ExpendNumConfigNotFound = 101,
  ExpendItemLimit = 102,

  // Refusals of the rules
  FeatureLocked = 201,
  ConditionNotMet = 202,
  TimeNotReached = 203,
  TimeOver = 204,
  AlreadyDone = 205,
  AlreadyReceived = 206,
  MaxLevel = 207,
  CountFull = 208, // no free slot, seat or place
  NoPermission = 209,
  NameInvalid = 210,
  NameUsed = 211,
  PlayerNotFound = 212,
  NoIncome = 213, // minutes of an income that the player doesn't have
  GiftCodeInvalid = 214,
  NotSaved = 215, // the server could not keep it

  // Shortages: the code is one of these plus the id of what is missing
  ResNotEnough = 1_000_000,
  PropertyNotEnough = 2_000_000,
}

export const MsgCodeStr: Record<number, string> = {
  [E_MsgCode.ParamError]: '参数错误',
  [E_MsgCode.TokenInvalid]: '登录已失效，请重新登录',
  [E_MsgCode.ConfigNotFound]: '配置不存在',
  [E_MsgCode.DataNotFound]: '数据不存在',
  [E_MsgCode.ExpendNumConfigNotFound]: '次数配置不存在',
  [E_MsgCode.ExpendItemLimit]: '次数已用完',
  [E_MsgCode.FeatureLocked]: '功能暂未解锁',
  [E_MsgCode.ConditionNotMet]: '条件未达成',
  [E_MsgCode.TimeNotReached]: '时间未到',
  [E_MsgCode.TimeOver]: '已结束',
  [E_MsgCode.AlreadyDone]: '请勿重复操作',
  [E_MsgCode.AlreadyReceived]: '奖励已领取',
  [E_MsgCode.MaxLevel]: '已满级',
  [E_MsgCode.CountFull]: '已满员',
  [E_MsgCode.NoPermission]: '权限不足',
  [E_MsgCode.NameInvalid]: '名字不可用，请重新输入',
  [E_MsgCode.NameUsed]: '名字已被使用',
  [E_MsgCode.PlayerNotFound]: '玩家不存在',
  [E_MsgCode.NoIncome]: '还没有这项收入，先赚起来再用吧',
  [E_MsgCode.GiftCodeInvalid]: '礼包码无效',
  [E_MsgCode.NotSaved]: '服务器暂时无法存档，请稍后再试',
};
