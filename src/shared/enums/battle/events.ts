// Events of the battle. Brackets hold the arguments; `BattleEvents` lists them with their types. A question is answered at
// once: its raiser reads the record or the list that it passed as soon as the dispatch returns. Events of effects carry the
// zone or record they are about.

/** Raised on the world's record. All numbers lie below those of the actor events, which share the records' id space. */
export enum E_BDWorldEvent {
  // Actors and hits
  ActorCreate = 1, // (actor)
  ActorDestroy, // (actor)
  ActorDeadTypeUpdate, // (actor, previous state)
  ActorReceiveHit, // (receiver, hit)
  ActorReceiveHealing, // (actor, healing)
  ActorReceiveMagic,
  ActorShowHp,
  ActorStartReleaseSkill, // (actor, skill id, release index)
  ActorMagicallyChange,
  AttackTarget_Create, // (E_AttackTargetType)
  CheckForceKill, // question (receiver, hit)
  ProcessActorHit, // question (receiver, hit)
  Crit, // (receiver, hit)
  ExecuteExist, // (receiver)
  ExecuteDisappear,
  KillEnemy, // (dead actor)
  InvincibleUpdate,
  NormalAttackRelease,

  // The player
  PlayerAddHP, // (HP, HP before, player when healed)
  PlayerLossHP, // (HP, HP before, hit, player)
  PlayerDead, // (player, sender of the hit)
  ProcessPlayerReBorn, // question (player): a listener may raise its HP again
  BattlePlayerReborn,

  // Heroes and summoned units
  HeroCreate, // (hero)
  HeroKillEnemyCountUpdate, // (hero)
  HeroReleaseMpSkill, // (hero, skill id)
  HeroReleaseSkillTypeUpdate,
  ActiveSkillMpUpdate,
  SummonedCreate, // (unit)
  SummonedCountUpdate,

  // Status effects
  VertigoExist, // (actor), like the next twelve
  VertigoDisappear,
  FrostExist,
  FrostDisappear,
  SleepExist,
  SleepDisappear,
  BloodExist,
  BloodDisappear,
  SlowDownExist,
  SlowDownDisappear,
  AtkUpgradeExist,
  AtkUpgradeDisappear,
  DashExist,
  StorageDash,
  StorageDashSizeUpdate,

  // Monsters, boss and waves
  MonsterSkillNew, // (skill row)
  MonsterDead, // (monster)
  MonsterAngry, // (monster)
  MonsterCloseToPlayer, // (monster, player)
  MonsterBossLossHP, // (HP, HP before), also when healed
  MonsterBossAddHP,
  BossExist,
  BossPaling, // (zone of a post)
  BossFightComplete, // (won)
  BossMonsterToNextLevel,
  BigBossComing,
  BgHangupKillMonster, // (monster)
  CleanExistMonster,
  AutoFindMonsterClean,

  // Skill picks and level-up
  SelectSkill,
  SelectSkillProcess, // (pick or nothing, E_BattleSkillSelType)
  SelectSkillDone, // (E_BattleSkillSelType)
  SelectSkillUpdate, // (world)
  NotPauseShowSelectSkill,
  FormationDefenseSelectSkill,
  TalentInfoUpdate,
  LevelUpResAdd, // (orb), like the next three
  LevelUpResFly,
  LevelUpResRemove,
  ProcessGetLevelUpRes,

  // View and world
  ViewScaleUpdate,
  GetBattleUINode, // question (list for the node)
  AddWarnZone, // (zone)
  CoverMode_CoverCreate,
  CoverMode_CoverDestroy,

  // Map effects and props
  MapEffectNew, // (row of the map effect)
  MapEffect_1001_Zone,
  MapEffect_2001_Zone,
  MapEffect_3001_Zone,
  MapEffect_6001_Gas_Zone,
  PropItemDropNew, // (prop row, prop)
  PickUpMapProp, // (prop)
  Prop_1001_Zone,
  Prop_2001_Zone,
  Prop_5001_Boom,
  Prop_6001_PushZone,
  Prop_10001_Update,
  Prop_11001_Update,
  Prop_12001_Update,
  Prop_13001_FollowZone,
  Prop_15001_Update,

  // Play rules
  PoisonZone_Show,
  PoisonZoneBuffUpdate,
  PoisonZoneKillUpdate,
  LightFormationInfo_Show,
  LightFormationInfo_Update,
  LightFormationInfo_UpdateComplete,
  LightFormationInfo_Destroy,

  // Hero and summon effects
  DaErWen_BulletBoom,
  MoZhaTe_BulletBoom,
  WuZeTian_MachineBoom,
  GeDouTu_Boom,
  ZhaDanRen_Boom,
  DiaoChanCannonFire,
  LiuBei_ShiBing_Boom,
  LiuBeiShiBing_SlowDown,

  // Battle skills, by family
  Skill_30000_Bullet,
  Skill_30000_Bullet_Boom,
  Skill_30000_Fire,
  Skill_40000_Bullet,
  Skill_40000_Bullet_Hit,
  Skill_50000_Bullet,
  Skill_60000_Bullet,
  Skill_70000_Bullet,
  Skill_80000_Levelup,
  Skill_90000_Bullet,
  Skill_100000_Bullet,
  Skill_100000_Levelup,
  Skill_100000_Light,
  Skill_100000_LightBoom,
  Skill_110000_Fly,
  Skill_110000_Lighter,
  Skill_120000_Fire_Bullet,
  Skill_230000_Blood,
  Skill_240000_Ice,
  Skill_250000_PotBoom,
  Skill_250000_PotZone,
  Skill_250000_PullTarget,
  Skill_250000_PullZone,
  Skill_250000_SmallFireBoom,
  Skill_260000_Bullet,
  Skill_270000_AddPoint,
  Skill_270000_AddZone,
  Skill_280000_Bullet,
  Skill_280000_BulletHit,
  Skill_290000_Stone,
  Skill_290000_create_statue,

  // Monster skills, by type
  Skill_Monster_107_Zone,
  Skill_Monster_110_Zone,
  Skill_Monster_110_ZoneHit,
  Skill_Monster_111_Bullet,
  Skill_Monster_111_BulletHit,
  Skill_Monster_111_Zone,
  Skill_Monster_113_Bullet,
  Skill_Monster_113_Fly,
  Skill_Monster_115_Bullet,
  Skill_Monster_116_Finish_Jump,
  Skill_Monster_116_Start_Jump,
  Skill_Monster_116_Zone,
  Skill_Monster_117_Bullet,
  Skill_Monster_119_Zone,
  Skill_Monster_121_Zone,
  Skill_Monster_122_HitZone,
  Skill_Monster_123_Zone,
  Skill_Monster_126_Warn,
  Skill_Monster_126_Zone,
  Skill_Monster_126_ZoneHit,
  Skill_Monster_127_Zone,
  Skill_Monster_128_Copy,
  Skill_Monster_129_Zone,
  Skill_Monster_130_UpdateFlyState,

  // Weapons, by id
  Weapon_1000,
  Weapon_1002_Boom,
  Weapon_1002_HitZone,
  Weapon_1003_Hole,
  Weapon_1003_PullTarget,
  Weapon_1004_BoomIce,
  Weapon_1004_Finish,
  Weapon_1004_Zone,
  Weapon_1005_WaveRing,

  Skill_Monster_125_Cover,

  EnumCount,
}

/** Raised on a single record: an actor, the player's weapon, or any record at its end. */
export enum E_BDActorEvent {
  None = 10000,
  Create,
  Dead, // (actor)
  Destroy, // comes twice for an actor
  Reborn,
  BeVertigo,
  StartReleaseSkill, // (skill id, release index)
  StopReleaseSkill, // (cut short, skill id)
  KillEnemy, // (dead actor)
  ReceiveHit, // (hit, HP, HP before)
  ReceiveHealing, // (healing)
  NormalAttackDone,
  NormalAttackHitTarget,
  CheckCrit, // question (receiver, hit): may make it critical
  ProcessHit, // question (hit): may change or cancel it
  ProcessToHit, // question (receiver, hit), raised on the sender, and on whoever fired it
  CheckNormalAttack, // question (has no target, list for a yes or no)
  UpdateHeroMp,
  MapPropHpUpdate, // (negated power)
  MapPropOpenComplete,
  TalentShieldUpdate, // (renewed or used up)
  ShowResLoaded, // (node)
  Weapon_1005_Sleep,
  SunWuKong_GJQJ,
  CaoCao_ZhenDiTieQuan,
  CaoCao_ZhenDangBo,
  YaDianNa_SGJL,
  BeiDuoFen_Halo,
  BeiDuoFen_Play_Music,
  DaErWen_BulletBoom,
  DaErWen_BulletStorageUpdate,
  MoZhaTe_BulletBoom,
  SuoEr_Cloud,
  SuoEr_Lightning,
  SuoEr_Thunder_Num,
  NeZha_Tornado,
  NeZha_Burn,
  FanGao_Zone,
  PanGu_Attack,
  HouYiFire,
  NvWa_Water,
  NvWa_CoverUpdate,
  FuXi_BaGua,
  LvBu_Rotate,
  WuZeTian_MachineNumUpdate,
  WuZeTian_MachineCreate,
  WuZeTian_MachineBoom,
  AnTuSheng_Halo,
  BaoZheng_MoonBlade,
  WuSong_BodyScale,
  WuSong_Bullet,
  LiuBei_ShiBing_Boom,
  LiBai_ShadowDead,
  LiBai_SoliderBorn,
  LiBai_ShadowBorn,
  NiuDunZone,
  ZhuGeLiangFan,
  GuanYuDragon,
  ZhouSiZone,
  AiYinSiTanBall,
  QinShiHuang_Sword,
  QinShiHuang_SwordFly,
  QinShiHuang_SwordNumUpdate,
  DaJi_ParcloseCreate,
  DaJi_ParcloseBoom,
  DaJi_ParcloseDestroy,
  DaJi_ParcloseNumUpdate,
  FuErMoSi_Magnifier,
  FuErMoSi_Line,
  HuaMuLan_Solider,
  NormalAttack_FireBulletType, // question (list for an E_BulletType, bullet)
  NormalAttack_ChantBulletType, // question (list for an E_BulletType, bullet)
  NormalAttack_ProcessBullet, // (bullet)
  BulletHitTargetBefore, // question (bullet, target): may set the power
  BulletHitTargetAfter, // (bullet, target)
  Weapon_1001_Fire,
  WeaponReleaseActiveSkillCount,
  MagicallyChange,
  HeroDead,
  UpdateBuffStatus, // (prop row, 1 or -1, duration in ms)
  EnumCount,
}
