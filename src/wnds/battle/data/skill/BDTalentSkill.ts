// Talents of a player that help his heroes during a boss battle: from time to time, or with each level of the battle.
import type { Player } from '../../../../data/struct';
import type { HeroActor, PlayerActor, SBDWorld } from '../../../../data/struct_battle';
import { E_BDWorldEvent, E_CampMask, E_NumDepth, E_TalentSkill, HERO_HAVE_HP } from '../../../../shared/enums';
import { SDPlayer } from '../../../../shared/server_data/SDPlayer';
import { BDHero } from '../actors/BDHero';
import { BDPlayer } from '../actors/BDPlayer';
import { heal } from '../utils/effects';
import { rate } from '../utils/params';

const DEPTH = E_NumDepth.TimeSkillBuff;

export class BDTalentSkill {
  static update(world: SBDWorld): void {
    if (world.bossBattle) for (const player of world.getCampPlayerValues()) help(player);
  }

  /** Heroes who come from now on fight the harder the higher the level of the battle. */
  static processYXQH(world: SBDWorld, player: Player, campIndex: number): void {
    const [share = 0] = SDPlayer.getTalentSkillConfigParam(player, E_TalentSkill.YXQH) ?? [];
    if (share <= 0) return;
    world.on(E_BDWorldEvent.HeroCreate, world, (hero) => {
      if (hero.campIndex !== campIndex) return;
      const { attackPower } = hero;
      const level = (): number => world.bossBattle?.levelupRes?.config?.level ?? 0;
      attackPower.addSender(DEPTH, () => attackPower.getV(DEPTH - 1) * rate(share) * level());
    });
  }
}

const hasCome = (time: number, now: number): boolean => time > 0 && now >= time;

/** What is due while nobody stands waits for the next hero. */
function help(player: PlayerActor): void {
  const { gameTime, bossBattle, dice } = player.world;
  const talents = bossBattle?.getTalentSkill(player.campIndex);
  if (!talents) return;
  const heals = HERO_HAVE_HP && hasCome(talents.smyqNextTime, gameTime);
  const givesMp = hasCome(talents.fljjNextTime, gameTime);
  if (!heals && !givesMp) return;
  const heroes = BDPlayer.getCampActorList(player, [], true, E_CampMask.Hero) as HeroActor[];
  if (heroes.length === 0) return;
  if (heals) {
    talents.smyqNextTime = gameTime + talents.smyqDuration;
    const weakest = heroes.reduce((least, hero) => ((hero.living?.hp ?? 0) < (least.living?.hp ?? 0) ? hero : least));
    heal(player, weakest, talents.smyqHpRatio * (weakest.living?.maxHpV ?? 0));
  }
  if (givesMp) {
    talents.fljjNextTime = gameTime + talents.fljjDuration;
    BDHero.addMp(dice.pick(heroes), talents.fljjMp);
  }
}
