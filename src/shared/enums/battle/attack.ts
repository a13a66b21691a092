// Normal attacks and bullets.

export enum E_NormalAttackType {
  None = 0,
  Rod = 1,
  Knife = 2,
  Sword = 3,
  Fist = 4,
  Fire = 5, // a bullet
  Chant = 6, // several bullets that follow their target
  EnumCount = 7,
}

export enum E_NormalAttackFireSubType {
  None = 0,
  Throw = 1,
  Fire = 2,
  Gun = 3,
  EnumCount = 4,
}

/** Angles in degrees, delays in ms of world time, speeds in units a second. */
export const E_NormalAttackConfig = {
  RodAngle: 120,
  SwordAngle: 90,
  FistAngle: 60,
  ChantAngle: 60, // between two bullets
  RodDelay: 200,
  SwordDelay: 200,
  FistDelay: 200,
  FireDelay: 100,
  ChantDelay: 100,
  BulletSpeedThrow: 500,
  BulletSpeedFire: 400,
  BulletSpeedGun: 600,
  BulletSpeedMonster: 300,
  BulletSpeedMagic: 300,
};

export enum E_BulletType {
  None = 0,
  MonsterLine = 1, // the default of Fire, flies straight
  Monster_Skill_121_Fly = 2,
  Monster_Skill_124 = 3,
  Monster_Skill_130_Drop = 4,
  MonsterFollow = 5, // the default of Chant
  BossBullet = 6,
  BossBullet2 = 7,
  SkillQuanTao = 8,
  YaDianNa_Lance = 9,
  Hero_DaErWen = 10,
  Hero_MoZhaTe = 11,
  Hero_ShangYang = 12,
  Hero_SuoEr = 13,
  Hero_HouYi = 14,
  Hero_HouYiFire = 15,
  Hero_DiaoChanBattery = 16,
  Hero_AiDiSheng = 17,
  Hero_MoZhaTe_MagicBall = 18,
  Hero_BeiDuoFen_Music = 19,
  Hero_WuZeTian_NA = 20,
  Hero_WuZeTian_Machine = 21,
  Hero_WuSong = 22,
  Hero_LiBaiSoldier = 23,
  Hero_HouYi_Arrow = 24,
  Hero_BaoZheng_Lingpai = 25,
  Hero_NvWa_ShuiDan = 26,
  Hero_AnTuSheng_Tonghua = 27,
  Hero_WuZeTian_Zidan = 28,
  Hero_NiuDun_ZiDan = 29,
  Hero_AiYinSiTan_ZiDan = 30,
  Hero_DaJi = 31,
  Weapon_HeiJingQuanBi = 32,
  Weapon_PaoPaoQiang = 33,
  Weapon_HeiDongMoDaoShu = 34,
  Weapon_MoYinQin = 35,
  Weapon_PaoPaoQiang_Big = 36,
  Weapon_HeiJingQuanBi_Big = 37,
  SelectSkill_HBSX = 38,
  SelectSkill_DCSJ = 39,
  SelectSkill_PotBoomBullet = 40,
}
