// Heroes, their camps and ratings.

/** Keys of the hero table; the heroes lie strictly between StartId and EnumCount. */
export enum E_HeroConfigId {
  StartId = 1000,
  SunWuKong = 1001,
  CaoCao = 1002,
  YaDianNa = 1003,
  ChangE = 1004,
  BoSaiDong = 1005,
  BeiDuoFen = 1006,
  DaErWen = 1007,
  MoZhaTe = 1008,
  ShangYang = 1009,
  SuoEr = 1010,
  NeZha = 1011,
  FanGao = 1012,
  PanGu = 1013,
  NvWa = 1014,
  FuXi = 1015,
  HouYi = 1016,
  AiDiSheng = 1017,
  LvBu = 1018,
  DiaoChan = 1019,
  WuZeTian = 1020,
  AnTuSheng = 1021,
  BaoZheng = 1022,
  WuSong = 1023,
  LiuBei = 1024,
  LiBai = 1025,
  NiuDun = 1026,
  ZhuGeLiang = 1027,
  GuanYu = 1028,
  ZhouSi = 1029,
  AiYinSiTan = 1030,
  QinShiHuang = 1031,
  FuErMoSi = 1032,
  HuaMuLan = 1033,
  DaJi = 1034,
  EnumCount = 1035,
}
/** Tables that need an entry for each hero end with "satisfies Record<HeroId, …>". */
export type HeroId = Exclude<E_HeroConfigId, E_HeroConfigId.StartId | E_HeroConfigId.EnumCount>;

export enum E_HeroCamp {
  Fighter = 1,
  Exorcist = 2,
  Magician = 3,
}

export enum E_HeroRating {
  None = 0,
  ARank = 1,
  SRank = 2,
  SSRank = 3,
  SSSRank = 4,
}

export const HeroRatingName = ['', 'A', 'S', 'SS', 'SSS'];

export enum E_HeroRecruitSource {
  Activity = 1,
}
