// The SDKs that a build can run with, and the events between them and the game.

export enum E_GameSDKType {
  None = 0,
  Android_Quick = 1,
  Android_Brisal = 2,
  Wechat = 3,
  Android_Quick_Root = 4,
  H5_Quick = 5,
  EnumCount = 6,
}

export enum E_SDKEvent {
  None = 0,
  AndroidCB = 1, // (type, result, extra): an answer of the native side
  H5CB = 2, // (type, result, extra): an answer of the web page
  TestApi = 3,
  Vibrate = 4, // ("short" or "long")
  CopyText = 5,
  CopyTextCB = 6, // ("success" or "fail")
  PasteText = 7,
  PasteTextCB = 8, // (ok, text)
  OpenWebview = 9, // (address, [header name, value])
  GetGameVersion = 10,
  LoadGameVersion = 11, // (version, empty when unknown)
  SDK_Init = 12,
  SDK_SetRoleInfo = 13, // (is the role new)
  SDK_Login = 14,
  SDK_SlienceLogin = 15,
  SDK_SetLogoutCB = 16,
  SDK_Logout = 17,
  SDK_CreateRole = 18, // (done)
  SDK_Pay = 19, // (joined parameters, reply)
  SDK_PreventingAddiction = 20,
  SDK_ShowPrivacy = 21, // (1 user agreement, 2 privacy policy, none: the prompt of the SDK)
  SDK_Exit = 22,
  SDK_ShowFloat = 23, // (show, on the left side)
  SDK_PlayerInfoLoaded = 24, // on the synchronous bus
  SDK_AgreePrivacy = 25,
  SDK_InitComplete = 26,
  SDK_LoginResult = 27, // (ok, login data)
  SDK_PayResult = 28, // (paid, order, may be compensated)
  SDK_PayCompensate = 29, // (ok)
  SDK_PayCheckStatus = 30, // (order, reply)
  AD_Init = 31,
  AD_Load = 32,
  AD_Show = 33, // (E_PlayAdType)
  AD_IsReady = 34,
  AD_IsLoading = 35,
  AD_Listener = 36, // (rewarded, kind)
  AD_Personalized = 37,
  AD_LoadInfo = 38,
  AD_ClearInfo = 39,
  AD_CB_Loaded = 40,
  AD_CB_Failed = 41,
  AD_CB_Show = 42,
  AD_CB_PlayStart = 43,
  AD_CB_PlayEnd = 44,
  AD_CB_PlayFailed = 45,
  AD_CB_Close = 46,
  AD_CB_Click = 47,
  AD_CB_Reward = 48,
  AD_CB_ClearInfo = 49,
  Gravity_Init = 50,
  Gravity_Register = 51,
  Gravity_Login = 52,
  Gravity_Logout = 53,
  Gravity_LoadAd = 54,
  Gravity_ShowAd = 55,
  Gravity_ClickAd = 56,
  Gravity_StartPlayAd = 57,
  Gravity_EndPlayAd = 58,
  UMeng_Init = 59,
  UMeng_SetLogEnabled = 60,
  UMeng_SaveData = 61,
  UMeng_Login = 62,
  UMeng_Logout = 63,
  UMeng_Event = 64,
  UMeng_GameTrack = 65,
  UMeng_UserMobile = 66,
  UMeng_UserEMail = 67,
  UMeng_UserProfile = 68,
  Brisal_Track = 69,
  EnumCount = 70,
}

/** Stages of a purchase that are reported. */
export enum E_GoodsTrackType {
  None = 0,
  Exposure = 1,
  Order = 2,
  Pay = 3,
}

export enum E_RegisterType {
  Login = 1,
  Register = 2,
  LoginOrReg = 3,
}
