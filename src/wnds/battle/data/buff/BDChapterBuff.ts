// Bonuses of a whole battle, as its level brings them. Shares are over 10000, times in ms; their texts name the parameters in the
// order in which they are read here.
import type { DPNum } from '../../../../api/struct/DPNum';
import type { MonsterActor, PlayerActor, SBDActor, SBDChapterBuff, SBDWorld } from '../../../../data/struct_battle';
import {
  E_ActorDeadType,
  E_BattleSkillType,
  E_BDWorldEvent,
  E_Camp,
  E_CampMask,
  E_ChapterBuffType,
  E_NumDepth,
} from '../../../../shared/enums';
import { BDBlood } from '../actors/time_effect/BDBlood';
import { BDFrost, BDVertigo } from '../actors/time_effect/timedStates';
import { BDWorld } from '../BDWorld';
import { SHOW_CHAPTER_BUFF } from '../bossSetUp';
import { CampBonus } from '../utils/CampBonus';
import { forWhile, heal, hit } from '../utils/effects';
import { rate } from '../utils/params';
import { Bonus } from '../utils/stats';

/**
 * Gets the parameters as the level lists them. A wrapper such as `armed` or `every` takes the
 * first one for itself and hands on the rest, so wrappers can be nested.
 */
type Use = (player: PlayerActor, param: readonly number[]) => void;

const { Player, Hero } = E_CampMask;
const DEPTH = E_NumDepth.FixedSkillBuff;
const BLOW = { type: E_BattleSkillType.ChapterBuff, id: E_ChapterBuffType.AddMonsterBloodXSec };
/** A bleeding monster loses this share of the player's attack, so often. */
const BLEED_SHARE = 0.2;
const BLEED_EVERY_MS = 500;
const SLOW_SHARE = 0.3;

/**
 * The sign turns a bonus into a loss: an amount of 500 with sign -1 gives -0.05. As a share it is
 * taken of the number, otherwise added to it.
 */
const raise =
  (who: number, of: (actor: SBDActor) => DPNum, isShare = false, sign = 1): Use =>
  (player, [amount = 0]) =>
    void new CampBonus(player, { who, of, isShare, depth: DEPTH, value: () => sign * rate(amount) });

/**
 * Raises a number of the whole world instead of one on each actor, so it needs no camp.
 */
const raiseAll =
  (name: 'healHpRate' | 'heroMpNeed' | 'summonedPower', sign = 1): Use =>
  ({ world }, [amount = 0]) =>
    void Bonus.amount((world.chapterBuff as SBDChapterBuff)[name], E_NumDepth.Config, sign * rate(amount));

/** Only with one weapon. */
const armed =
  (use: Use): Use =>
  (player, [weapon, ...param]) => {
    // Looked at once, when the bonuses come into force; another weapon later does not start them.
    if (player.player.weapon.config.id === weapon) use(player, param);
  };

const every =
  (act: (player: PlayerActor, param: readonly number[]) => void): Use =>
  (player, [ms = 0, ...param]) => {
    const timer = BDWorld.stepTimer(player.world);
    // First acts after one full interval, not at once. An interval of 0 or less starts nothing.
    if (ms > 0) timer?.loop(ms, player, () => act(player, param));
  };

/** What befalls the monsters in view for so many ms. */
const befall = (act: (monster: MonsterActor, player: PlayerActor, ms: number) => void): Use =>
  every((player, [ms = 0]) => {
    // The interval is already cut off here: parameters of 5000 and 2000 mean every 5000 ms, for
    // 2000 ms.
    const { monster } = player.world;
    for (const one of monster.getValues()) if (one.inScreenView && one.dead.type === E_ActorDeadType.UnDead) act(one, player, ms);
  });

const attackPower = (actor: SBDActor): DPNum => actor.attackPower;
const attackSpeed = (actor: SBDActor): DPNum => actor.attackSpeed;
const maxHp = (actor: SBDActor): DPNum => (actor as PlayerActor).living.maxHp;

const type = E_ChapterBuffType;
/**
 * growWithLoss can stand here although it is declared further down, because function declarations
 * are hoisted; as a const it would fail while the module loads.
 */
const USES: Readonly<Record<number, Use | undefined>> = {
  [type.CritRate]: raise(Player | Hero, (actor) => actor.critRate),
  [type.CritPower]: raise(Player | Hero, (actor) => actor.critPowerRate),
  [type.PlayerAttackSpeed]: raise(Player, attackSpeed, true),
  [type.HeroAttackSpeed]: raise(Hero, attackSpeed, true),
  [type.PlayerMoveSpeed]: raise(Player, (actor) => actor.move.speed, true),
  [type.PlayerDefense]: raise(Player, (actor) => actor.injuryFreeRate),
  [type.PlayerHP]: raise(Player, maxHp, true),
  [type.PlayerCoverHPXSec]: every((player, [share = 0]) => heal(player, player, player.living.maxHpV * rate(share))),
  [type.AddHealHpRate]: raiseAll('healHpRate'),
  [type.DelHeroMpMax]: raiseAll('heroMpNeed', -1),
  [type.AddSummonedPower]: raiseAll('summonedPower'),
  [type.AddPowerWhenLoseHp]: growWithLoss,
  [type.DelTeamCritRate]: raise(Player | Hero, (actor) => actor.critRate, false, -1),
  [type.AddMonsterFrostXSec]: befall((monster, player, ms) => BDFrost.add(player, monster, player.world.gameTime + ms)),
  [type.AddMonsterVertigoXSec]: befall((monster, player, ms) => BDVertigo.add(player, monster, player.world.gameTime + ms)),
  [type.AddMonsterBloodXSec]: (player, param) => {
    // Made once per player and outside `befall`, because BDBlood.add knows a running bleeding by
    // its function. A new function each round would add a second bleeding instead of renewing the
    // end.
    const tick = (monster: SBDActor): void => hit(player, monster, player.attackPowerV * BLEED_SHARE, BLOW);
    const bleed = befall((monster, _player, ms) => BDBlood.add(player, monster, player.world.gameTime + ms, BLEED_EVERY_MS, tick));
    bleed(player, param);
  },
  [type.AddMonsterSlowDownXSec]: befall((monster, _player, ms) => {
    // Each call has its own variable, so the end takes off exactly the bonus that this beginning
    // set. A speed of 100 falls to 70 meanwhile.
    let slow: Bonus | null = null;
    const begin = (): void => void (slow = Bonus.share(monster.move.speed, E_NumDepth.TimeSkillBuff, -SLOW_SHARE));
    forWhile(monster, ms, begin, () => slow?.end());
  }),
  [type.WeaponPower]: armed(raise(Player, attackPower, true)),
  [type.WeaponHp]: armed(raise(Player, maxHp, true)),
};

export class BDChapterBuff {
  /** Once, when the player has seen them, or goes on with a saved battle. The battle no longer waits for that. */
  static active(world: SBDWorld): void {
    const { bossBattle, ctrlPlayer } = world;
    // The flag keeps bonuses from being added twice. Without a player nothing happens and the flag
    // stays false, so a later call can still do it.
    if (!bossBattle || bossBattle.showChapterBuffDone || !ctrlPlayer) return;
    // A type that the table does not know is passed over.
    for (const { buffType, param } of bossBattle.param.getChapterBuffValues()) USES[buffType]?.(ctrlPlayer, param);
    bossBattle.showChapterBuffDone = true;
    world.removePauseGame(SHOW_CHAPTER_BUFF);
  }
}

/** For each part of his HP that a fighter has lost. */
function growWithLoss(player: PlayerActor, [part = 0, amount = 0]: readonly number[]): void {
  // A part of 0 would divide by zero below.
  if (part <= 0) return;
  // Counts whole parts only. With a part of 1000 and an amount of 500, a fighter at 650 of 1000 HP
  // has lost 3.5 parts, so he gets 3 times 0.05, or 0.15.
  const value = ({ living }: SBDActor): number =>
    living?.maxHpV ? Math.floor((1 - living.hp / living.maxHpV) / rate(part)) * rate(amount) : 0;
  const bonus = new CampBonus(player, { who: Player | Hero, of: attackPower, depth: DEPTH, isShare: true, value });
  // Both events also come for actors of other camps, whose HP have no bearing on this bonus.
  const refresh = ({ camp }: SBDActor): void => {
    if (camp === E_Camp.Player) bonus.refresh();
  };
  // The value depends on present HP, so it has to be worked out again after hits and after
  // healing; with hits alone a healed fighter would keep too much.
  player.world.on(E_BDWorldEvent.ActorReceiveHit, player, refresh);
  player.world.on(E_BDWorldEvent.ActorReceiveHealing, player, refresh);
}
