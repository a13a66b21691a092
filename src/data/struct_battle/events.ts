// What the events of a battle carry. A list that comes with a question is for its answer: listeners fill it, and whoever asked
// reads it on the next line. Each effect adds its own events here; one that is missing takes anything.
import type { SceneNode } from '../../engine';
import type { E_BDActorEvent, E_BDWorldEvent } from '../../shared/enums';
import type { CDMapEffect, CDMapProp, CDMonsterSkill } from '../excel';
import type { BulletActor, HeroActor, MonsterActor, PlayerActor, PropActor, SBDActor, SummonedActor } from './actor';
import type { SBDBattleSelectSkill } from './battleSkill';
import type { SBDNormalAttack } from './hero';
import type { SBDHealing, SBDHit } from './hit';
import type { SBDLevelupRes } from './levelup';
import type { SBDWorld } from './world';
import type { SBDWarnZone } from './zone';

/** World events are raised on the world, actor events on the actor that they are about. */
export interface BattleEvents {
  [E_BDWorldEvent.ActorCreate]: [actor: SBDActor];
  [E_BDWorldEvent.ActorDestroy]: [actor: SBDActor];
  [E_BDWorldEvent.ActorDeadTypeUpdate]: [actor: SBDActor, before: number];
  [E_BDWorldEvent.ActorReceiveHit]: [receiver: SBDActor, hit: SBDHit];
  [E_BDWorldEvent.ActorReceiveHealing]: [actor: SBDActor, healing: SBDHealing];
  [E_BDWorldEvent.ActorStartReleaseSkill]: [actor: SBDActor, skillId: number, releaseIndex: number];
  [E_BDWorldEvent.ActorMagicallyChange]: [player: SBDActor];
  [E_BDWorldEvent.AttackTarget_Create]: [type: number];
  /** Questions: listeners change the hit. */
  [E_BDWorldEvent.CheckForceKill]: [receiver: SBDActor, hit: SBDHit];
  [E_BDWorldEvent.ProcessActorHit]: [receiver: SBDActor, hit: SBDHit];
  [E_BDWorldEvent.Crit]: [receiver: SBDActor, hit: SBDHit];
  [E_BDWorldEvent.ExecuteExist]: [receiver: SBDActor];
  [E_BDWorldEvent.KillEnemy]: [dead: SBDActor];
  [E_BDWorldEvent.InvincibleUpdate]: [actor: SBDActor];
  [E_BDWorldEvent.NormalAttackRelease]: [attack: SBDNormalAttack];

  /** The player comes along only when it was healed. */
  [E_BDWorldEvent.PlayerAddHP]: [hp: number, before: number, player?: SBDActor];
  [E_BDWorldEvent.PlayerLossHP]: [hp: number, before: number, hit: SBDHit, player: PlayerActor];
  [E_BDWorldEvent.PlayerDead]: [player: PlayerActor, sender: SBDActor | null];
  /** A question: a listener may raise its HP again. */
  [E_BDWorldEvent.ProcessPlayerReBorn]: [player: PlayerActor];
  [E_BDWorldEvent.BattlePlayerReborn]: [];

  [E_BDWorldEvent.HeroCreate]: [hero: HeroActor];
  [E_BDWorldEvent.HeroKillEnemyCountUpdate]: [hero: HeroActor];
  [E_BDWorldEvent.HeroReleaseMpSkill]: [hero: HeroActor, skillId: number];
  [E_BDWorldEvent.HeroReleaseSkillTypeUpdate]: [];
  [E_BDWorldEvent.ActiveSkillMpUpdate]: [];
  [E_BDWorldEvent.SummonedCreate]: [unit: SummonedActor];
  [E_BDWorldEvent.SummonedCountUpdate]: [];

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

  [E_BDWorldEvent.MonsterSkillNew]: [skill: CDMonsterSkill];
  [E_BDWorldEvent.MonsterDead]: [monster: MonsterActor];
  [E_BDWorldEvent.MonsterAngry]: [monster: MonsterActor];
  [E_BDWorldEvent.MonsterCloseToPlayer]: [monster: MonsterActor, player: PlayerActor];
  /** Also when the boss was healed. */
  [E_BDWorldEvent.MonsterBossLossHP]: [hp: number, before: number];
  [E_BDWorldEvent.BossExist]: [];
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
  [E_BDWorldEvent.SelectSkillDone]: [origin: number];
  [E_BDWorldEvent.SelectSkillUpdate]: [world: SBDWorld];
  [E_BDWorldEvent.NotPauseShowSelectSkill]: [];
  [E_BDWorldEvent.TalentInfoUpdate]: [];
  [E_BDWorldEvent.LevelUpResAdd]: [orb: SBDLevelupRes];
  [E_BDWorldEvent.LevelUpResFly]: [orb: SBDLevelupRes];
  [E_BDWorldEvent.LevelUpResRemove]: [orb: SBDLevelupRes];
  /** A question: listeners add to `skillChangeValue`. */
  [E_BDWorldEvent.ProcessGetLevelUpRes]: [orb: SBDLevelupRes];

  [E_BDWorldEvent.ViewScaleUpdate]: [];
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
  [E_BDWorldEvent.PropItemDropNew]: [row: CDMapProp, prop: PropActor];
  [E_BDWorldEvent.PickUpMapProp]: [prop: PropActor];
  [E_BDWorldEvent.LightFormationInfo_Show]: [];
  [E_BDWorldEvent.LightFormationInfo_Update]: [circleId: number];
  [E_BDWorldEvent.LightFormationInfo_UpdateComplete]: [circleId: number];
  [E_BDWorldEvent.LightFormationInfo_Destroy]: [formationId: number];

  [E_BDWorldEvent.Skill_Monster_107_Zone]: [swamp: SBDWarnZone];
  [E_BDWorldEvent.Skill_Monster_119_Zone]: [blast: SBDWarnZone];

  [E_BDWorldEvent.Weapon_1000]: [blade: SBDWarnZone];

  [E_BDActorEvent.Dead]: [actor: SBDActor];
  /** Any record's end; its fields are reset by then. Comes twice for an actor. */
  [E_BDActorEvent.Destroy]: [];
  [E_BDActorEvent.Reborn]: [];
  /** Weapons tell their own id, and some nothing else. */
  [E_BDActorEvent.StartReleaseSkill]: [skillId: number, releaseIndex?: number, unused?: null, weaponId?: number];
  [E_BDActorEvent.StopReleaseSkill]: [cutShort: boolean, skillId: number];
  [E_BDActorEvent.KillEnemy]: [dead: SBDActor];
  [E_BDActorEvent.ReceiveHit]: [hit: SBDHit, hp: number, before: number];
  [E_BDActorEvent.ReceiveHealing]: [healing: SBDHealing];
  [E_BDActorEvent.NormalAttackDone]: [];
  [E_BDActorEvent.NormalAttackHitTarget]: [];
  /** Questions: listeners change the hit. The last one is raised on its sender. */
  [E_BDActorEvent.CheckCrit]: [receiver: SBDActor, hit: SBDHit];
  [E_BDActorEvent.ProcessHit]: [hit: SBDHit];
  [E_BDActorEvent.ProcessToHit]: [receiver: SBDActor, hit: SBDHit];
  [E_BDActorEvent.CheckNormalAttack]: [hasNoTarget: boolean, answer: boolean[]];
  [E_BDActorEvent.UpdateHeroMp]: [];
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
  [E_BDActorEvent.HeroDead]: [];
  [E_BDActorEvent.NeZha_Tornado]: [column: SBDWarnZone];
  /** Its direction in degrees. */
  [E_BDActorEvent.NeZha_Burn]: [strip: SBDWarnZone, angle: number];
  [E_BDActorEvent.UpdateBuffStatus]: [row: CDMapProp, change: 1 | -1, duration?: number];
}
