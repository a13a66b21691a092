// What the events of a battle carry. A list that comes with a question is for its answer: listeners fill it, and whoever asked
// reads it on the next line. Each effect adds its own events here; one that is missing takes anything.
import type { HashMap } from '../../api/struct/HashMap';
import type { SceneNode } from '../../engine';
import type { E_BDActorEvent, E_BDWorldEvent } from '../../shared/enums';
import type { CDBattleKingKillBuff, CDMapEffect, CDMapProp, CDMonsterSkill } from '../excel';
import type { BulletActor, HeroActor, MonsterActor, PlayerActor, PropActor, SBDActor, SummonedActor } from './actor';
import type { SBDBattleSelectSkill } from './battleSkill';
import type {
  SBDBattleSkill40000Bullet,
  SBDBattleSkill60000XInfo,
  SBDBattleSkill70000Bullet,
  SBDBattleSkill270000,
  SBDBattleSkill270000Info,
} from './fieldSkillStates';
import type { SBDNormalAttack } from './hero';
import type { SBDDaJiParclose, SBDFuErMoSiMagnifier, SBDSuoErCloud } from './heroAreaStates';
import type { SBDWuZeTianMachine } from './heroCreatureStates';
import type { SBDCCTieQuan, SBDSunWuKongGjqj } from './heroSkillStates';
import type { SBDHealing, SBDHit } from './hit';
import type { SBDLevelupRes } from './levelup';
import type { SBDMonsterSkill111Bullet, SBDMonsterSkill113Bullet, SBDMonsterSkill113Fly } from './monsterSkillStates';
import type {
  SBDBattleSkill80000Zone,
  SBDBattleSkill110000Fly,
  SBDBattleSkill250000Pot,
  SBDBattleSkill280000Bullet,
} from './selectSkillStates';
import type { SBDWorld } from './world';
import type { SBDWarnZone } from './zone';

/** World events are raised on the world, actor events on the actor that they are about. */
export interface BattleEvents {
  /**
   * Each entry pairs an enum member with the argument list of its event, written as a labelled
   * tuple. The labels are only for the reader; position and type are what bind, so a new argument
   * goes at the end unless listeners are changed along with it. The value of the member is the
   * key, and both enums share this one interface, so a world event and an actor event with equal
   * values would fall together into a single entry.
   */
  [E_BDWorldEvent.ActorCreate]: [actor: SBDActor];
  [E_BDWorldEvent.ActorDestroy]: [actor: SBDActor];
  /**
   * Only the former dead type is handed over. The new one is not among the arguments, so a
   * listener that compares the two has to get it from the actor.
   */
  [E_BDWorldEvent.ActorDeadTypeUpdate]: [actor: SBDActor, before: number];
  /**
   * Raised on the world, so the receiver has to be named. `ReceiveHit` of the actor events leaves
   * the receiver out and gives its HP after and before the hit instead.
   */
  [E_BDWorldEvent.ActorReceiveHit]: [receiver: SBDActor, hit: SBDHit];
  [E_BDWorldEvent.ActorReceiveHealing]: [actor: SBDActor, healing: SBDHealing];
  /** What a normal attack yields is not worth telling. */
  [E_BDWorldEvent.ActorReceiveMagic]: [actor: SBDActor, amount: number];
  /**
   * Typed as any actor in spite of the label, so a listener has to narrow it before it can use
   * what only a `MonsterActor` has.
   */
  [E_BDWorldEvent.ActorShowHp]: [monster: SBDActor];
  /**
   * Skill id first, release index second. Both are plain numbers, so the compiler accepts them in
   * the wrong order.
   */
  [E_BDWorldEvent.ActorStartReleaseSkill]: [actor: SBDActor, skillId: number, releaseIndex: number];
  [E_BDWorldEvent.ActorMagicallyChange]: [player: SBDActor];
  [E_BDWorldEvent.AttackTarget_Create]: [type: number];
  /** Questions: listeners change the hit. */
  [E_BDWorldEvent.CheckForceKill]: [receiver: SBDActor, hit: SBDHit];
  /**
   * The hit is an object that listeners write to, so a change that one of them makes is there for
   * whoever reads the same hit afterwards. A listener that replaces its parameter with a new
   * object changes nothing for the others.
   */
  [E_BDWorldEvent.ProcessActorHit]: [receiver: SBDActor, hit: SBDHit];
  [E_BDWorldEvent.Crit]: [receiver: SBDActor, hit: SBDHit];
  [E_BDWorldEvent.ExecuteExist]: [receiver: SBDActor];
  /**
   * Names the dead actor and nobody else. A listener that needs the killer has to find it by other
   * means.
   */
  [E_BDWorldEvent.KillEnemy]: [dead: SBDActor];
  /**
   * One event for any change of the state: the arguments don't say whether it began or ended.
   */
  [E_BDWorldEvent.InvincibleUpdate]: [actor: SBDActor];
  [E_BDWorldEvent.NormalAttackRelease]: [attack: SBDNormalAttack];

  /** The player comes along only when it was healed. */
  [E_BDWorldEvent.PlayerAddHP]: [hp: number, before: number, player?: SBDActor];
  /**
   * HP after the loss comes first, then HP before it, the same order as for `PlayerAddHP`. With 80
   * and 100 the player lost 20, `before - hp`; a gain reported as 100 and 80 is 20 the other way
   * round. From the third place on the two lists differ: here it is the hit, there the player.
   */
  [E_BDWorldEvent.PlayerLossHP]: [hp: number, before: number, hit: SBDHit, player: PlayerActor];
  /**
   * The sender is null when there is nobody to name, so test it before reading anything from it.
   */
  [E_BDWorldEvent.PlayerDead]: [player: PlayerActor, sender: SBDActor | null];
  /** A question: a listener may raise its HP again. */
  [E_BDWorldEvent.ProcessPlayerReBorn]: [player: PlayerActor];
  [E_BDWorldEvent.BattlePlayerReborn]: [];

  [E_BDWorldEvent.HeroCreate]: [hero: HeroActor];
  /**
   * Tells that the count has changed but not the count itself, which is not among the arguments.
   */
  [E_BDWorldEvent.HeroKillEnemyCountUpdate]: [hero: HeroActor];
  [E_BDWorldEvent.HeroReleaseMpSkill]: [hero: HeroActor, skillId: number];
  /**
   * Like other entries with an empty list, this is a bare signal: it says that something is out of
   * date, and the listener reads the present state itself.
   */
  [E_BDWorldEvent.HeroReleaseSkillTypeUpdate]: [];
  [E_BDWorldEvent.ActiveSkillMpUpdate]: [];
  [E_BDWorldEvent.SummonedCreate]: [unit: SummonedActor];
  [E_BDWorldEvent.SummonedCountUpdate]: [];

  /**
   * From here to the attack upgrade the events come in pairs, one for the start of a condition and
   * one for its end. Both carry the bearer and neither a duration nor a source, so whatever a
   * listener sets up at the start has to be found again by the actor at the end.
   */
  [E_BDWorldEvent.VertigoExist]: [actor: SBDActor];
  [E_BDWorldEvent.VertigoDisappear]: [actor: SBDActor];
  [E_BDWorldEvent.FrostExist]: [actor: SBDActor];
  [E_BDWorldEvent.FrostDisappear]: [actor: SBDActor];
  [E_BDWorldEvent.SleepExist]: [actor: SBDActor];
  [E_BDWorldEvent.SleepDisappear]: [actor: SBDActor];
  [E_BDWorldEvent.BloodExist]: [actor: SBDActor];
  [E_BDWorldEvent.BloodDisappear]: [actor: SBDActor];
  [E_BDWorldEvent.SlowDownExist]: [actor: SBDActor];
  [E_BDWorldEvent.SlowDownDisappear]: [actor: SBDActor];
  [E_BDWorldEvent.AtkUpgradeExist]: [actor: SBDActor];
  [E_BDWorldEvent.AtkUpgradeDisappear]: [actor: SBDActor];

  /**
   * Carries the table row of the skill, not a running state, and does not say which monster has
   * it.
   */
  [E_BDWorldEvent.MonsterSkillNew]: [skill: CDMonsterSkill];
  [E_BDWorldEvent.MonsterDead]: [monster: MonsterActor];
  [E_BDWorldEvent.MonsterAngry]: [monster: MonsterActor];
  [E_BDWorldEvent.MonsterCloseToPlayer]: [monster: MonsterActor, player: PlayerActor];
  /** Also when the boss was healed. */
  [E_BDWorldEvent.MonsterBossLossHP]: [hp: number, before: number];
  /**
   * Has no counterpart for the end in this list, unlike the paired conditions above; the same goes
   * for `ExecuteExist` and `DashExist`.
   */
  [E_BDWorldEvent.BossExist]: [];
  /**
   * A single post, while `SBDBossBattleMgr` keeps a whole map of them in `paling`. A listener
   * deals with one post for each event.
   */
  [E_BDWorldEvent.BossPaling]: [post: SBDWarnZone];
  [E_BDWorldEvent.BossFightComplete]: [won: boolean];
  [E_BDWorldEvent.BossMonsterToNextLevel]: [];
  /** False for a crowd. */
  [E_BDWorldEvent.BigBossComing]: [isBoss: boolean];
  [E_BDWorldEvent.BgHangupKillMonster]: [monster: MonsterActor];
  [E_BDWorldEvent.CleanExistMonster]: [];
  [E_BDWorldEvent.AutoFindMonsterClean]: [];

  [E_BDWorldEvent.SelectSkill]: [];
  /** Without a pick when there was nothing to choose. */
  [E_BDWorldEvent.SelectSkillProcess]: [pick: SBDBattleSelectSkill | null, origin: number];
  /**
   * The number is the same kind of `origin` that `SelectSkillProcess` has in second place. Here it
   * stands alone and the pick is not repeated, so a listener that needs the pick has to take it
   * from the earlier event.
   */
  [E_BDWorldEvent.SelectSkillDone]: [origin: number];
  [E_BDWorldEvent.SelectSkillUpdate]: [world: SBDWorld];
  [E_BDWorldEvent.NotPauseShowSelectSkill]: [];
  [E_BDWorldEvent.FormationDefenseSelectSkill]: [picks: number];
  [E_BDWorldEvent.TalentInfoUpdate]: [];
  /**
   * Adding, flying and removal hand over the same type of record, so a listener can file its
   * picture under the orb when it appears and look it up by the orb later.
   */
  [E_BDWorldEvent.LevelUpResAdd]: [orb: SBDLevelupRes];
  [E_BDWorldEvent.LevelUpResFly]: [orb: SBDLevelupRes];
  [E_BDWorldEvent.LevelUpResRemove]: [orb: SBDLevelupRes];
  /** A question: listeners add to `skillChangeValue`. */
  [E_BDWorldEvent.ProcessGetLevelUpRes]: [orb: SBDLevelupRes];

  [E_BDWorldEvent.ViewScaleUpdate]: [];
  /**
   * The asker passes a list and listeners push their node into it. Assigning a new array to the
   * parameter would be lost on the asker. The list stays as it was when nobody listens, so the
   * asker must allow for an empty answer.
   */
  [E_BDWorldEvent.GetBattleUINode]: [answer: SceneNode[]];
  [E_BDWorldEvent.AddWarnZone]: [zone: SBDWarnZone];
  [E_BDWorldEvent.CoverMode_CoverCreate]: [];
  [E_BDWorldEvent.CoverMode_CoverDestroy]: [];

  [E_BDWorldEvent.MapEffectNew]: [effect: CDMapEffect];
  [E_BDWorldEvent.MapEffect_1001_Zone]: [mud: SBDWarnZone];
  [E_BDWorldEvent.MapEffect_2001_Zone]: [mark: SBDWarnZone];
  /** Where a gust blows, in radians. */
  [E_BDWorldEvent.MapEffect_3001_Zone]: [radian: number];
  [E_BDWorldEvent.MapEffect_6001_Gas_Zone]: [puff: SBDWarnZone];
  /**
   * The table row comes along with the prop that lies on the map; `PickUpMapProp` gives the prop
   * alone.
   */
  [E_BDWorldEvent.PropItemDropNew]: [row: CDMapProp, prop: PropActor];
  [E_BDWorldEvent.PickUpMapProp]: [prop: PropActor];
  [E_BDWorldEvent.Prop_1001_Zone]: [tornado: SBDWarnZone];
  [E_BDWorldEvent.Prop_2001_Zone]: [ray: SBDWarnZone];
  [E_BDWorldEvent.Prop_5001_Boom]: [explosion: SBDWarnZone];
  [E_BDWorldEvent.Prop_6001_PushZone]: [rod: SBDWarnZone];
  [E_BDWorldEvent.Prop_10001_Update]: [];
  /**
   * A step, not a total, and the type admits nothing but these two values. A listener that keeps
   * count adds them up: three times 1 and once -1 leave 2. The neighbouring updates without
   * arguments give no step, so there the state has to be read afresh.
   */
  [E_BDWorldEvent.Prop_11001_Update]: [change: 1 | -1];
  [E_BDWorldEvent.Prop_12001_Update]: [];
  [E_BDWorldEvent.Prop_13001_FollowZone]: [target: SBDWarnZone];
  [E_BDWorldEvent.Prop_15001_Update]: [];
  [E_BDWorldEvent.PoisonZone_Show]: [];
  /**
   * The killer is given by id, not as an actor, so it has to be looked up before anything can be
   * read from it.
   */
  [E_BDWorldEvent.PoisonZoneBuffUpdate]: [killerId: number, row: CDBattleKingKillBuff];
  /** When nobody is credited: the id of the fallen player alone. */
  [E_BDWorldEvent.PoisonZoneKillUpdate]: [killerId: number, fallen?: PlayerActor];
  [E_BDWorldEvent.LightFormationInfo_Show]: [];
  [E_BDWorldEvent.LightFormationInfo_Update]: [circleId: number];
  [E_BDWorldEvent.LightFormationInfo_UpdateComplete]: [circleId: number];
  /**
   * This number is the id of a formation, while the two updates above carry the id of a circle.
   * Both are plain numbers, so nothing stops a listener from looking one up among the other.
   */
  [E_BDWorldEvent.LightFormationInfo_Destroy]: [formationId: number];

  [E_BDWorldEvent.DaErWen_BulletBoom]: [explosion: SBDWarnZone];
  /**
   * Carries nothing, while the actor event of the same name hands over the explosion. A listener
   * that needs the place has to use that one.
   */
  [E_BDWorldEvent.MoZhaTe_BulletBoom]: [];
  [E_BDWorldEvent.WuZeTian_MachineBoom]: [machine: SBDWuZeTianMachine];
  [E_BDWorldEvent.GeDouTu_Boom]: [explosion: SBDWarnZone];
  [E_BDWorldEvent.ZhaDanRen_Boom]: [explosion: SBDWarnZone];
  [E_BDWorldEvent.DiaoChanCannonFire]: [];
  [E_BDWorldEvent.LiuBei_ShiBing_Boom]: [explosion: SBDWarnZone];
  [E_BDWorldEvent.LiuBeiShiBing_SlowDown]: [trail: SBDWarnZone, soldier: SBDActor];

  [E_BDWorldEvent.Skill_30000_Fire]: [];
  [E_BDWorldEvent.Skill_30000_Bullet]: [strike: SBDWarnZone];
  [E_BDWorldEvent.Skill_30000_Bullet_Boom]: [burst: SBDWarnZone];
  /**
   * Hands over the whole record instead of its zone, so `maxFlyTime` can be read beside the place
   * where the weight lands.
   */
  [E_BDWorldEvent.Skill_40000_Bullet]: [weight: SBDBattleSkill40000Bullet];
  [E_BDWorldEvent.Skill_40000_Bullet_Hit]: [];
  [E_BDWorldEvent.Skill_50000_Bullet]: [ray: BulletActor];
  /**
   * One event may bring several crosses. The parts of a cross are told apart by their order in its
   * `bullet` list: without a burst the slashes are at 0 and 1, with one the burst is at 0 and the
   * slashes at 1 and 2.
   */
  [E_BDWorldEvent.Skill_60000_Bullet]: [crosses: SBDBattleSkill60000XInfo[]];
  /** The chain has a new link. */
  [E_BDWorldEvent.Skill_70000_Bullet]: [chain: SBDBattleSkill70000Bullet];
  [E_BDWorldEvent.Skill_80000_Levelup]: [level: number, areas: HashMap<number, SBDBattleSkill80000Zone>];
  [E_BDWorldEvent.Skill_90000_Bullet]: [fire: SBDWarnZone, by: SBDActor];
  [E_BDWorldEvent.Skill_100000_Bullet]: [hammer: SBDWarnZone];
  /**
   * The level comes first and the hammer second, unlike `Skill_100000_Bullet`, which starts with
   * the hammer.
   */
  [E_BDWorldEvent.Skill_100000_Levelup]: [level: number, hammer: SBDWarnZone];
  [E_BDWorldEvent.Skill_100000_Light]: [bolt: SBDWarnZone];
  [E_BDWorldEvent.Skill_100000_LightBoom]: [bolt: SBDWarnZone];
  [E_BDWorldEvent.Skill_110000_Fly]: [fly: SBDBattleSkill110000Fly];
  [E_BDWorldEvent.Skill_110000_Lighter]: [fire: SBDWarnZone];
  [E_BDWorldEvent.Skill_120000_Fire_Bullet]: [arrow: BulletActor];
  [E_BDWorldEvent.Skill_230000_Blood]: [target: SBDActor];
  [E_BDWorldEvent.Skill_240000_Ice]: [target: SBDActor];
  [E_BDWorldEvent.Skill_250000_PotZone]: [pot: SBDWarnZone];
  [E_BDWorldEvent.Skill_250000_PullZone]: [pull: SBDWarnZone];
  [E_BDWorldEvent.Skill_250000_PullTarget]: [held: SBDActor];
  /**
   * The pot is a state record here but a zone in `Skill_250000_PotZone`, so what a listener filed
   * under the zone cannot be found with this argument itself.
   */
  [E_BDWorldEvent.Skill_250000_PotBoom]: [pot: SBDBattleSkill250000Pot];
  [E_BDWorldEvent.Skill_250000_SmallFireBoom]: [burst: SBDWarnZone];
  [E_BDWorldEvent.Skill_260000_Bullet]: [blade: SBDWarnZone];
  [E_BDWorldEvent.Skill_270000_AddPoint]: [point: SBDWarnZone];
  /**
   * The two arguments complete each other: `skill` holds what its infos share, such as `width` and
   * `hitDuration`, and `lines` holds the points and lines that belong to one actor.
   */
  [E_BDWorldEvent.Skill_270000_AddZone]: [skill: SBDBattleSkill270000, lines: SBDBattleSkill270000Info];
  [E_BDWorldEvent.Skill_280000_Bullet]: [ball: SBDBattleSkill280000Bullet];
  [E_BDWorldEvent.Skill_280000_BulletHit]: [ball: SBDBattleSkill280000Bullet];
  [E_BDWorldEvent.Skill_290000_create_statue]: [statue: SBDActor];
  [E_BDWorldEvent.Skill_290000_Stone]: [stone: SBDWarnZone, statue: SBDActor];
  [E_BDWorldEvent.Skill_Monster_107_Zone]: [swamp: SBDWarnZone];
  [E_BDWorldEvent.Skill_Monster_110_Zone]: [cut: SBDWarnZone];
  [E_BDWorldEvent.Skill_Monster_110_ZoneHit]: [cut: SBDWarnZone];
  /**
   * The three events of this meteor carry one type of record, so a picture filed under it can be
   * followed from the marked place to the hit.
   */
  [E_BDWorldEvent.Skill_Monster_111_Zone]: [meteor: SBDMonsterSkill111Bullet];
  [E_BDWorldEvent.Skill_Monster_111_Bullet]: [meteor: SBDMonsterSkill111Bullet];
  [E_BDWorldEvent.Skill_Monster_111_BulletHit]: [meteor: SBDMonsterSkill111Bullet];
  /**
   * The flask and the pool are separate records of different types, so the pool cannot be matched
   * to its flask by comparing the two.
   */
  [E_BDWorldEvent.Skill_Monster_113_Fly]: [flask: SBDMonsterSkill113Fly];
  [E_BDWorldEvent.Skill_Monster_113_Bullet]: [pool: SBDMonsterSkill113Bullet];
  [E_BDWorldEvent.Skill_Monster_115_Bullet]: [zone: SBDWarnZone, bullet: BulletActor];
  [E_BDWorldEvent.Skill_Monster_116_Zone]: [circle: SBDWarnZone];
  [E_BDWorldEvent.Skill_Monster_116_Start_Jump]: [circle: SBDWarnZone, monster: MonsterActor];
  [E_BDWorldEvent.Skill_Monster_116_Finish_Jump]: [circle: SBDWarnZone, monster: MonsterActor];
  [E_BDWorldEvent.Skill_Monster_117_Bullet]: [boomerang: SBDWarnZone, monster: MonsterActor];
  [E_BDWorldEvent.Skill_Monster_119_Zone]: [blast: SBDWarnZone];
  [E_BDWorldEvent.Skill_Monster_121_Zone]: [blast: SBDWarnZone, skill: CDMonsterSkill];
  [E_BDWorldEvent.Skill_Monster_122_HitZone]: [thorn: SBDWarnZone];
  [E_BDWorldEvent.Skill_Monster_123_Zone]: [blade: SBDWarnZone, monster: MonsterActor];
  [E_BDWorldEvent.Skill_Monster_125_Cover]: [cover: SBDWarnZone];
  [E_BDWorldEvent.Skill_Monster_126_Warn]: [warning: SBDWarnZone];
  [E_BDWorldEvent.Skill_Monster_126_Zone]: [zone: SBDWarnZone];
  [E_BDWorldEvent.Skill_Monster_126_ZoneHit]: [zone: SBDWarnZone];
  [E_BDWorldEvent.Skill_Monster_127_Zone]: [wheel: SBDWarnZone];
  [E_BDWorldEvent.Skill_Monster_128_Copy]: [copy: SBDActor];
  [E_BDWorldEvent.Skill_Monster_129_Zone]: [body: SBDWarnZone, monster: MonsterActor];
  /**
   * One event for both directions: true when the monster is in the sky, false when it is not. A
   * listener has to handle both.
   */
  [E_BDWorldEvent.Skill_Monster_130_UpdateFlyState]: [monster: MonsterActor, inSky: boolean];
  [E_BDWorldEvent.StorageDash]: [path: SBDWarnZone];
  [E_BDWorldEvent.StorageDashSizeUpdate]: [path: SBDWarnZone];
  [E_BDWorldEvent.DashExist]: [monster: MonsterActor];

  [E_BDWorldEvent.Weapon_1000]: [blade: SBDWarnZone];
  [E_BDWorldEvent.Weapon_1002_Boom]: [burst: SBDWarnZone, bubble: number];
  [E_BDWorldEvent.Weapon_1002_HitZone]: [puddle: SBDWarnZone];
  [E_BDWorldEvent.Weapon_1003_Hole]: [hole: SBDWarnZone];
  [E_BDWorldEvent.Weapon_1003_PullTarget]: [caught: SBDActor];
  [E_BDWorldEvent.Weapon_1004_Zone]: [sword: SBDWarnZone, isBig: boolean];
  [E_BDWorldEvent.Weapon_1004_Finish]: [sword: SBDWarnZone, player: SBDActor];
  [E_BDWorldEvent.Weapon_1004_BoomIce]: [burst: SBDWarnZone];
  [E_BDWorldEvent.Weapon_1005_WaveRing]: [ring: SBDWarnZone];

  [E_BDActorEvent.Dead]: [actor: SBDActor];
  /** Any record's end; its fields are reset by then. Comes twice for an actor. */
  [E_BDActorEvent.Destroy]: [];
  [E_BDActorEvent.Reborn]: [];
  /** Weapons tell their own id, and some nothing else. */
  [E_BDActorEvent.StartReleaseSkill]: [skillId: number, releaseIndex?: number, unused?: null, weaponId?: number];
  /**
   * The flag comes first and the skill id second, whereas `StartReleaseSkill` begins with the id.
   * One handler cannot serve both without reordering.
   */
  [E_BDActorEvent.StopReleaseSkill]: [cutShort: boolean, skillId: number];
  [E_BDActorEvent.KillEnemy]: [dead: SBDActor];
  /**
   * HP after the hit, then before it: 70 and 100 mean a loss of 30.
   */
  [E_BDActorEvent.ReceiveHit]: [hit: SBDHit, hp: number, before: number];
  [E_BDActorEvent.ReceiveHealing]: [healing: SBDHealing];
  [E_BDActorEvent.NormalAttackDone]: [];
  [E_BDActorEvent.NormalAttackHitTarget]: [];
  /** Questions: listeners change the hit. The last one is raised on its sender. */
  [E_BDActorEvent.CheckCrit]: [receiver: SBDActor, hit: SBDHit];
  /**
   * Has no receiver among its arguments, while `ProcessToHit` names it because it is raised on the
   * other side of the hit.
   */
  [E_BDActorEvent.ProcessHit]: [hit: SBDHit];
  [E_BDActorEvent.ProcessToHit]: [receiver: SBDActor, hit: SBDHit];
  /**
   * Listeners push their verdict into `answer`; a returned value is not part of this contract. The
   * list may hold several verdicts or none, and the asker has to cope with both.
   */
  [E_BDActorEvent.CheckNormalAttack]: [hasNoTarget: boolean, answer: boolean[]];
  [E_BDActorEvent.UpdateHeroMp]: [];
  /**
   * The change of the HP, not what is left of it.
   */
  [E_BDActorEvent.MapPropHpUpdate]: [change: number];
  [E_BDActorEvent.MapPropOpenComplete]: [];
  [E_BDActorEvent.TalentShieldUpdate]: [isOpen: boolean];
  [E_BDActorEvent.ShowResLoaded]: [node: SceneNode];
  /** Questions: the first E_BulletType in the list replaces the usual one. */
  [E_BDActorEvent.NormalAttack_FireBulletType]: [answer: number[], bullet: BulletActor];
  [E_BDActorEvent.NormalAttack_ChantBulletType]: [answer: number[], bullet: BulletActor];
  [E_BDActorEvent.NormalAttack_ProcessBullet]: [bullet: BulletActor];
  /** A question: listeners set the bullet's `powerRate`. */
  [E_BDActorEvent.BulletHitTargetBefore]: [bullet: BulletActor, target: SBDActor];
  [E_BDActorEvent.BulletHitTargetAfter]: [bullet: BulletActor, target: SBDActor];
  [E_BDActorEvent.WeaponReleaseActiveSkillCount]: [];
  [E_BDActorEvent.MagicallyChange]: [];
  [E_BDActorEvent.Weapon_1001_Fire]: [];
  [E_BDActorEvent.Weapon_1005_Sleep]: [radius: number];
  [E_BDActorEvent.HeroDead]: [];

  [E_BDActorEvent.SunWuKong_GJQJ]: [strike: SBDSunWuKongGjqj];
  [E_BDActorEvent.CaoCao_ZhenDiTieQuan]: [fist: SBDCCTieQuan];
  [E_BDActorEvent.CaoCao_ZhenDangBo]: [fist: SBDCCTieQuan];
  [E_BDActorEvent.YaDianNa_SGJL]: [];
  [E_BDActorEvent.BeiDuoFen_Halo]: [];
  [E_BDActorEvent.BeiDuoFen_Play_Music]: [];
  [E_BDActorEvent.DaErWen_BulletBoom]: [explosion: SBDWarnZone];
  [E_BDActorEvent.DaErWen_BulletStorageUpdate]: [];
  [E_BDActorEvent.MoZhaTe_BulletBoom]: [explosion: SBDWarnZone];
  [E_BDActorEvent.SuoEr_Cloud]: [cloud: SBDWarnZone];
  /** Whom it strikes, or a point under the cloud. */
  [E_BDActorEvent.SuoEr_Lightning]: [cloud: SBDWarnZone, at: { readonly x: number; readonly y: number }];
  /**
   * Passes the state of the cloud, while `SuoEr_Cloud` and `SuoEr_Lightning` pass a zone under the
   * same label. The two types are not interchangeable as keys.
   */
  [E_BDActorEvent.SuoEr_Thunder_Num]: [cloud: SBDSuoErCloud];
  [E_BDActorEvent.NeZha_Tornado]: [column: SBDWarnZone];
  /** Its direction in degrees. */
  [E_BDActorEvent.NeZha_Burn]: [strip: SBDWarnZone, angle: number];
  [E_BDActorEvent.FanGao_Zone]: [area: SBDWarnZone];
  [E_BDActorEvent.PanGu_Attack]: [cut: SBDWarnZone];
  [E_BDActorEvent.HouYiFire]: [arrow: BulletActor];
  /** Its direction in degrees. */
  [E_BDActorEvent.NvWa_Water]: [wave: SBDWarnZone, angle: number];
  /** A new cover; without one, the present cover has taken a hit. */
  [E_BDActorEvent.NvWa_CoverUpdate]: [cover: SBDWarnZone | null];
  [E_BDActorEvent.FuXi_BaGua]: [disc: SBDWarnZone];
  [E_BDActorEvent.LvBu_Rotate]: [whirl: SBDWarnZone];
  [E_BDActorEvent.WuZeTian_MachineNumUpdate]: [];
  [E_BDActorEvent.WuZeTian_MachineCreate]: [machine: SBDWuZeTianMachine];
  [E_BDActorEvent.WuZeTian_MachineBoom]: [machine: SBDWuZeTianMachine];
  [E_BDActorEvent.AnTuSheng_Halo]: [halo: SBDWarnZone];
  [E_BDActorEvent.BaoZheng_MoonBlade]: [blade: SBDWarnZone];
  [E_BDActorEvent.WuSong_BodyScale]: [isTall: boolean];
  [E_BDActorEvent.WuSong_Bullet]: [fist: BulletActor];
  [E_BDActorEvent.LiuBei_ShiBing_Boom]: [explosion: SBDWarnZone];
  /**
   * Does not say which shadow has died, although `LiBai_ShadowBorn` names the one that appears.
   */
  [E_BDActorEvent.LiBai_ShadowDead]: [];
  [E_BDActorEvent.LiBai_SoliderBorn]: [soldier: SBDActor];
  [E_BDActorEvent.LiBai_ShadowBorn]: [shadow: SBDActor];
  [E_BDActorEvent.NiuDunZone]: [field: SBDWarnZone];
  [E_BDActorEvent.ZhuGeLiangFan]: [fan: SBDWarnZone];
  [E_BDActorEvent.GuanYuDragon]: [head: SBDWarnZone];
  [E_BDActorEvent.ZhouSiZone]: [area: SBDWarnZone];
  [E_BDActorEvent.AiYinSiTanBall]: [ball: SBDWarnZone];
  [E_BDActorEvent.QinShiHuang_Sword]: [sword: SBDWarnZone];
  [E_BDActorEvent.QinShiHuang_SwordFly]: [sword: SBDWarnZone];
  [E_BDActorEvent.QinShiHuang_SwordNumUpdate]: [];
  [E_BDActorEvent.DaJi_ParcloseCreate]: [parclose: SBDDaJiParclose];
  /** An enclosure ends with one of these two. */
  [E_BDActorEvent.DaJi_ParcloseBoom]: [parclose: SBDDaJiParclose];
  [E_BDActorEvent.DaJi_ParcloseDestroy]: [parclose: SBDDaJiParclose];
  [E_BDActorEvent.DaJi_ParcloseNumUpdate]: [];
  [E_BDActorEvent.FuErMoSi_Magnifier]: [magnifier: SBDWarnZone];
  /**
   * The line is a zone but the magnifier is its state record, whereas `FuErMoSi_Magnifier` gives a
   * zone for it.
   */
  [E_BDActorEvent.FuErMoSi_Line]: [line: SBDWarnZone, magnifier: SBDFuErMoSiMagnifier];
  [E_BDActorEvent.HuaMuLan_Solider]: [];
  /**
   * The step is 1 or -1, as for `Prop_11001_Update`, here together with the row it concerns.
   * `duration` may be left out and is then undefined, which turns any sum with it into NaN, so
   * check it first.
   */
  [E_BDActorEvent.UpdateBuffStatus]: [row: CDMapProp, change: 1 | -1, duration?: number];
}
