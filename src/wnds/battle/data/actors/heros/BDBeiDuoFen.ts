// Plays music that strengthens everybody who hears its beginning. Later a halo around him heals, hastens and brings MP.
import { type HeroActor, type SBDActor, SBDBeiDuoFen, SBDBeiDuoFenHaloIn, type SBDWarnZone } from '../../../../../data/struct_battle';
import { E_BDActorEvent, E_BDWorldEvent, E_BulletType, E_NumDepth } from '../../../../../shared/enums';
import { BDCollision } from '../../utils/BDCollision';
import { heal, isDue, openZone } from '../../utils/effects';
import { ms, rate, row, whole } from '../../utils/params';
import { search } from '../../utils/search';
import { Bonus } from '../../utils/stats';
import { BDHero } from '../BDHero';
import { BDPlayer } from '../BDPlayer';
import { carry, hasten, isFriend, meet } from './halo';
import { heroSkill } from './heroSkill';

/**
 * Runs two separate effects on his friends. The music is a timed buff: a release lists the camp's
 * actors of that moment, adds senders to their attack power and speed, and takes them away again
 * when the time is over, at the next release or when he goes down. The halo, opened at the
 * beginning if it has a radius, is carried along at each step and looks for friends at intervals,
 * with a record per friend for haste, healing and MP. Both use the skill object as their memory.
 */
const { Config, Equip, FixedSkillBuff } = E_NumDepth;
const music = row<SBDBeiDuoFen>({ powerRate: rate, attackSpeed: rate, existTime: ms });

export class BDBeiDuoFen extends heroSkill('beiDuoFen', () => SBDBeiDuoFen, {
  bullet: E_BulletType.Hero_BeiDuoFen_Music,
  paysAlways: true,
  levels: [
    music,
    row({ haloRadius: whole, haloHpInterval: ms, haloHpRate: rate, haloAttackSpeed: rate }),
    (hero, _, [less = 0]) => Bonus.amount(hero.hero.maxMp, Config, -less),
    row({ haloRadius: whole }),
    row({ haloMpInterval: ms, haloMp: whole }),
    music,
  ],
  begin(hero, skill) {
    // Without a radius haloZone stays unset, and both step and down then pass the halo by.
    if (skill.haloRadiusV === 0) return;
    skill.haloZone = openZone(hero.world, hero);
    carry(hero, skill.haloZone, skill.haloRadiusV);
    hero.dispatch(E_BDActorEvent.BeiDuoFen_Halo);
  },
  canStart: (hero) => BDHero.defCheckReleaseSkill(hero, true),
  start: (hero) => hero.dispatch(E_BDActorEvent.BeiDuoFen_Play_Music),
  step(hero, skill) {
    // musicNativeTime is the time at which the music ends, and 0 means that none plays. The first
    // test keeps an idle step from turning it off again and again.
    if (skill.musicNativeTime > 0 && skill.musicNativeTime <= hero.world.gameTime) turnOffMusic(hero, skill);
    if (skill.haloZone) updateHalo(hero, skill, skill.haloZone);
  },
  effect(hero, skill) {
    // The old music must go first. Otherwise the map would be filled on top of the old entries,
    // and friends of the last release who are no longer listed would keep their buff.
    turnOffMusic(hero, skill);
    turnOnMusic(hero, skill);
  },
  down(hero, skill) {
    turnOffMusic(hero, skill);
    for (const one of skill.getHaloActorValues()) {
      if (skill.haloZone && one.actor?.isSame(one.actorId)) hasten(skill.haloZone, one, one.actor, false, () => 0);
    }
  },
}) {}

function turnOnMusic(hero: HeroActor, skill: SBDBeiDuoFen): void {
  const { world } = hero;
  skill.musicNativeTime = world.gameTime + skill.existTimeV;
  for (const actor of BDPlayer.getCampActorList(hero)) {
    skill.putMusicIn(actor.uniqId, actor);
    // The share is taken from the value at the Equip depth, not from the final one: 500 there and
    // a rate of 0.2 add 100. The skill serves as the key by which turnOffMusic finds the sender.
    actor.attackPower.addSender(FixedSkillBuff, () => skill.powerRateV * actor.attackPower.getV(Equip), skill);
    actor.attackSpeed.addSender(FixedSkillBuff, () => skill.attackSpeedV, skill);
    world.dispatch(E_BDWorldEvent.AtkUpgradeExist, actor);
  }
}

function turnOffMusic({ world }: HeroActor, skill: SBDBeiDuoFen): void {
  skill.musicNativeTime = 0;
  for (const [i, actor] of skill.getMusicInValues().entries()) {
    // Keys and values are read by the same index. An actor object that no longer answers to the id
    // stored with it is left alone.
    if (!actor.isSame(skill.getMusicInKeys()[i])) continue;
    actor.attackPower.removeSender(skill);
    actor.attackSpeed.removeSender(skill);
    world.dispatch(E_BDWorldEvent.AtkUpgradeDisappear, actor);
  }
  skill.clearMusicInMap();
}

function updateHalo(hero: HeroActor, skill: SBDBeiDuoFen, halo: SBDWarnZone): void {
  const { world } = hero;
  carry(hero, halo, skill.haloRadiusV);
  const everyHp = skill.haloHpIntervalV;
  // Without MP to give the interval is infinite, so it neither shortens the search interval nor
  // ever falls due.
  const everyMp = skill.haloMpV > 0 ? skill.haloMpIntervalV : Number.POSITIVE_INFINITY;
  // Searching at a third of the shorter interval keeps the gifts nearly punctual without a search
  // at each step: 3000 and 1500 give 500.
  if (isDue(world, skill, 'nextCheckTime', Math.min(everyHp, everyMp) / 3)) refreshFriends(hero, skill, halo, everyHp, everyMp);
}

function refreshFriends(hero: HeroActor, skill: SBDBeiDuoFen, halo: SBDWarnZone, everyHp: number, everyMp: number): void {
  const { world } = hero;
  const amount = (): number => skill.haloAttackSpeedV;
  const refresh = (one: SBDBeiDuoFenHaloIn, actor: SBDActor, isIn: boolean): void => {
    hasten(halo, one, actor, isIn, amount);
    // The times are kept per friend, so friends who came at different moments are healed at
    // different moments.
    if (isIn && actor.living && world.gameTime - one.lastAddHpTime >= everyHp) {
      one.lastAddHpTime = world.gameTime;
      heal(hero, actor, actor.living.maxHpV * skill.haloHpRateV);
    }
    if (isIn && actor.hero && world.gameTime - one.lastAddMpTime >= everyMp) {
      one.lastAddMpTime = world.gameTime;
      BDHero.addMp(actor as HeroActor, skill.haloMpV);
    }
  };
  search((found) => {
    BDCollision.retrieveZone(hero, halo, isFriend, found);
    meet(found, skill.haloActor, SBDBeiDuoFenHaloIn, refresh);
  });
}
