// Battle skills: where they come from, how heroes release them, and talents.

/** The source of a hit. */
export enum E_BattleSkillType {
  None = 0,
  NormalAttack = 1,
  Monster = 2,
  Hero = 3,
  Select = 4,
  MapEffect = 5,
  MapProp = 6,
  Weapon = 7,
  ChapterBuff = 8,
  EnumCount = 9,
}

export enum E_BattleSkillEffectType {
  None = 0,
  Active = 1,
  Passive = 2,
}

/** Where the pick of a skill or hero comes from. */
export enum E_BattleSkillSelType {
  None = 0,
  LevelUp = 1,
  Turntable = 2, // the prop
  Talent = 3,
  Gif = 4, // given by a showcase battle
  Record = 5, // repeated from a saved battle
  FirstPay = 6,
  Dominator = 7,
  FormationDefense = 8, // heroes only
  Debug = 9,
}

/** How heroes release their special skills. The player switches between the last two. */
export enum E_BDHeroSkillReleaseType {
  Auto = 0,
  SelectAuto = 1, // automatic by the player's choice
  Click = 2,
}

/** A tap on a hero stays valid for so many ms of world time. */
export const BDHeroSkillReleaseDelayTimeMax = 368;

/** The player's talents; what their parameters are. */
export enum E_TalentSkill {
  KTQX = 1, // picks at the start of a battle
  CXEC = 2, // rerolls of a pick
  SDBF = 3, // movement speed
  SMKC = 4, // more healing by props
  BLSH = 5, // critical hit rating
  SMZQ = 6, // health share
  JYZX = 7, // more power of heroes' hits
  SSHZ = 8, // a shield: every so many seconds, its strength
  LCNY = 9, // drumsticks from monsters: after so many, at most so many
  SSYJ = 10, // a stronger hit of the player: chance, factor
  WYYY = 11, // a larger area for collecting orbs
  JZSC = 12, // more experience from orbs
  SY = 13, // healing at each level-up pick
  GFSG = 14, // a stronger normal attack of heroes: chance, factor
  YXQH = 15, // heroes' attack for each level-up level
  SMYQ = 16, // healing for the weakest hero: every so many ms, its share
  FLJJ = 17, // MP for a random hero: every so many ms, its amount as third
}

/** Times (ms of world time) and sizes of particular skills. */
export const E_BattleSkillConfig = {
  SunWuKong_GJQJ_Time: 700,
  SunWuKong_GJQJ_RotateDelay: 350,
  SunWuKong_GJQJ_Delay: 400,
  CaoCao_ZhenDiTieQuan_Delay: 200,
  SelectSkill_40000_FlyTime: 309,
  SelectSkill_60000_Hurt: 1,
  SelectSkill_60000_Destroy: 206,
  SelectSkill_70000_Link_Duration: 61.8,
  SelectSkill_90000_Radius: 30,
  SelectSkill_110000_FlyTime: 618,
  SelectSkill_120000_MaxCount: 36,
  ChangE_GeDouTu_BoomDelay: 500,
  BoSaiDong_MeiRenYu_SmallScale: 0.7,
  SuoEr_Cloud_Free_Delay: 618,
  MonsterSkill_106_MaxOutScreenDelay: 30000,
  MonsterSkill_106_InAndOutDelay: 2000,
  MonsterSkill_110_HitDelay: 300,
  MonsterSkill_110_SkillActionDelay: 618,
  MonsterSkill_111_BulletHeight: 1000,
  LiuBei_ShiBing_SlowDown_Radius: 30,
};

/** Prefixes of the keys that skills put into the maps of the battle. */
export const MONSTER_SKILL_PREV = 'Monster_Skill_';
export const SELECT_SKILL_PREV = 'Select_31_Skill_';
export const WEAPON_SKILL_PREV = 'Weapon_Skill_';
