/*
 * Fights many battles with known seeds to keep the game in balance: invented players, duels in the
 * arena, raids, and stages against players who have come so far. Players are made for a stage,
 * startFight puts them into a world with a launch record and a seed, and fightOut tells the result
 * and the seconds. One fight hangs on chance, so the tests mostly count wins over several seeds
 * and compare them with a limit. New numbers in the tables or rules of battle can therefore fail
 * here, too.
 */
import { afterEach, beforeAll, expect, test, vi } from 'vitest';
import { fighterOf, SEATS } from '../../../../server/arena';
import { RAID_SHARES, teamOf } from '../../../../server/handlers/board';
import { beginWith, others } from '../../../../server/others';
import { rivalOf } from '../../../../server/rivals';
import { E_Timer } from '../../../../src/api/timer/E_Timer';
import { ITimer } from '../../../../src/api/timer/ITimer';
import { assign } from '../../../../src/api/utils/assign';
import { CDExerciseBasic, CDTimeSpaceBasic, CDWeaponTopped } from '../../../../src/data/excel';
import { type BattleRecordParam, Player, Weapon } from '../../../../src/data/struct';
import type { SBDWorld } from '../../../../src/data/struct_battle';
import { E_BattleType, E_BDWorldEvent, E_HeroConfigId, E_WeaponType } from '../../../../src/shared/enums';
import { SDPlayer } from '../../../../src/shared/server_data/SDPlayer';
import { BDWorld, E_BattleResult } from '../../../../src/wnds/battle/data/BDWorld';
import { runFrame } from '../../../support/battle';
import { fightOut, placeOf, playerAt, readyFor, startFight } from '../../../support/fights';
import { fixturePlayer } from '../../../support/player';

const { Quick, BgHangup, Chapter, Tower, TimeSpaceRelics, Dominator, Invasion, Arena } = E_BattleType;
const { CaoCao, DaErWen, NeZha } = E_HeroConfigId;
const { BingShuangZhiJian, PaoPaoQiang } = E_WeaponType;
const SEEDS = [1, 2, 3, 4, 5];
/**
 * Of five fights this is 2.5, so mostly won means at least three wins and mostly lost at most two.
 */
const HALF = SEEDS.length / 2;

beforeAll(() => void fixturePlayer());
afterEach(() => {
  // Also clears the worlds of a test that failed before it came to its own destroy.
  for (const world of [...BDWorld.worldMap.getValues()]) BDWorld.destroy(world);
});

/**
 * A function and not a plain record, because the rows of a table test are built before beforeAll
 * has run. What a fight needs is looked up when it starts.
 */
interface Fight {
  (): Partial<BattleRecordParam>;
  /** Its stages are those of the campaign, which ask for more than the next one each. */
  isCampaign?: boolean;
}

/**
 * Allows the first heroes of the list, up to the number that the place admits.
 */
const few = (count: number) => ({ limitHeroSelect: true, canSelectHero: [CaoCao, DaErWen, NeZha].slice(0, count) });
/**
 * The flag is put on the function itself, so one value can be called for the record and asked for
 * its kind.
 */
const campaign = (playType: E_BattleType, stage: number): Fight => assign(() => ({ playType, ...placeOf(stage) }), { isCampaign: true });
const tower =
  (id: number): Fight =>
  () => {
    // The id has to exist in the table, as there is no other record to fall back on.
    const { chapterId, bossLevel, mapId, heroNum } = CDExerciseBasic.getData(id) as CDExerciseBasic;
    return { playType: Tower, chapterId, bossLevel, battleMapId: mapId, ...few(heroNum) };
  };
const relic =
  (bossLevel: number): Fight =>
  () => {
    const { chapterId, mapId } = CDTimeSpaceBasic.getData(bossLevel) as CDTimeSpaceBasic;
    return { playType: TimeSpaceRelics, chapterId, bossLevel, battleMapId: mapId, ...few(3) };
  };
const dominator: Fight = () => ({ playType: Dominator, chapterId: 201, bossLevel: 2, battleMapId: 1101, ...few(3) });
const invasion: Fight = () => ({ playType: Invasion, battleConfigId: 3 });
const duel = { playType: Arena, battleMapId: 1001 };

test('each invented player is stronger than the one who stands below him, and than he was some days ago', () => {
  const powersAfter = (days: number): number[] => {
    // A server that opened this many days ago stands for the time that the invented players have
    // had to grow.
    const playerInfo = { serverOpenTime: ITimer.getServerTime() - days * E_Timer.Day };
    beginWith({ roles: { all: [{ player: Player.create({ playerInfo }) }] } });
    return others().map((one) => SDPlayer.getBattleMaxHeroPower(one, 7));
  };
  const weeks = [0, 2, 5, 10].map(powersAfter);
  // toSorted works on a copy, so this compares the real order with the ascending one: the first is
  // the weakest.
  for (const powers of weeks) expect(powers).toEqual(powers.toSorted((a, b) => a - b));
  // Without its first entry the list is shifted by one, so index i is the time before: 2 days are
  // compared with 0, then 5 with 2. Each player must have gained, and equal power counts as a
  // failure.
  for (const [i, powers] of weeks.slice(1).entries()) expect(powers.filter((power, k) => power <= weeks[i][k])).toEqual([]);
});

/** With those who fight in the arena. */
function duellist(stage: number): Player {
  const player = playerAt(stage);
  const team = player.heroMgr.getHeroTeam(0);
  // Takes out whoever stands beyond the seats of the arena. The keys are copied first, since the
  // team changes during the loop.
  for (const seat of [...(team?.getHeroKeys() ?? [])].slice(SEATS)) team?.removeHero(seat);
  return player;
}

test('another player fights with all that he has, and uses his weapon', () => {
  const [player, twin] = [duellist(12), duellist(12)];
  // Two players made alike need different ids to be told apart in one world.
  twin.playerId = 'twin';
  for (const one of [player, twin]) one.vipMgr.vipLevel = 5;
  const fights = SEEDS.map((seed) => {
    // Only the twin goes through fighterOf and back into a player. Whatever gets lost on that way
    // shows as a difference from the player who did not.
    const world = startFight([player, SDPlayer.pvpPlayerToPlayer(fighterOf(twin))], duel, seed);
    const [own, other] = world.getCampPlayerValues();
    expect([other.living.maxHpV, other.attackPowerV, other.critRateV]).toEqual([own.living.maxHpV, own.attackPowerV, own.critRateV]);
    const [heroes, others] = world.getCampHeroValues().map((camp) => camp.getCampHeroValues().map((hero) => hero.attackPowerV));
    expect(others).toEqual(heroes);
    fightOut(world);
    // Read before the world is destroyed together with its actors.
    const uses = other.player.weapon.releaseActiveSkillCount;
    BDWorld.destroy(world);
    return uses;
  });
  // The smallest count decides, so the weapon has to be used in each fight and not just on
  // average.
  expect(Math.min(...fights)).toBeGreaterThan(0);
});

/** With some stars both throw more and more that brings no energy. */
test.each([BingShuangZhiJian, PaoPaoQiang])('weapon %i uses its skill in the first boss battle and in a duel, whatever its stars', (id) => {
  const arm = (player: Player, topped: number): Player => {
    const { weaponMgr } = player;
    // The new weapon takes over the level of the one in use, so only the kind and the stars differ
    // between fights.
    const { level = 1 } = weaponMgr.getWeapon(weaponMgr.useWeaponId) ?? {};
    weaponMgr.putWeapon(id, Weapon.create({ id, level, topped }));
    weaponMgr.useWeaponId = id;
    return player;
  };
  const uses = (world: SBDWorld): number => {
    fightOut(world);
    const { releaseActiveSkillCount = 0 } = world.ctrlPlayer?.player.weapon ?? {};
    BDWorld.destroy(world);
    return releaseActiveSkillCount;
  };
  // The table has a row for more than the stars alone, so the set keeps each number of stars once.
  const stars = [...new Set(CDWeaponTopped.dataMap.getValues().map(({ topperd }) => topperd))];
  const fights = stars.flatMap((star) => [
    uses(startFight([arm(playerAt(readyFor(5)), star)], campaign(Chapter, 5)())),
    uses(startFight([arm(duellist(5), star), SDPlayer.pvpPlayerToPlayer(fighterOf(duellist(5)))], duel)),
  ]);
  expect(fights.filter((count) => count === 0)).toEqual([]);
});

/** Much hangs on who is in a small team, and each new hero draws others into the rivals': only many fights tell what is usual. */
const EARLY_STAGE = 4;
/**
 * Seeds 1 to 16 up to the early stage, and the usual five after it.
 */
const seedsAt = (stage: number): readonly number[] => (stage > EARLY_STAGE ? SEEDS : Array.from({ length: 16 }, (_, i) => i + 1));

test.each([
  [EARLY_STAGE, 0.4],
  [12, 0.8],
  [25, 0.8],
])('at stage %i a rival of the arena is an equal: all fight, and specials are seen before it ends', (stage, leastWins) => {
  const player = duellist(stage);
  const team = teamOf(player);
  const own = SDPlayer.getBattleTotalPower(player, 0);
  const fight = (share: number, seed: number): boolean => {
    const rival = rivalOf(player, team, others()[seed], seed, share);
    // The power of a rival only comes near the share asked for, and a tenth either way is allowed.
    expect(Math.abs(rival.playerInfo.power / own - share)).toBeLessThan(0.1);
    const world = startFight([player, SDPlayer.pvpPlayerToPlayer(fighterOf(rival))], duel, seed);
    // Heroes of both sides who have had no target yet. Each leaves the set as soon as he has one,
    // and a Set may lose entries while it is walked through.
    const idle = new Set(world.getCampHeroValues().flatMap((camp) => [...camp.getCampHeroValues()]));
    const specials = vi.fn();
    world.on(E_BDWorldEvent.HeroReleaseMpSkill, world, specials);
    while (world.gameTime < 10_000) {
      runFrame(world);
      for (const hero of idle) if (hero.hero.attackTarget) idle.delete(hero);
    }
    const { result, seconds } = fightOut(world);
    // Compares names and not a count, so that a failure tells who stood idle.
    expect([...idle].map(({ aAName }) => aAName)).toEqual([]);
    // Specials of both sides are counted together, so there have to be more than one for each hero
    // of the player's team.
    expect(specials.mock.calls.length).toBeGreaterThan(team.length);
    expect(world.ctrlPlayer?.player.weapon.releaseActiveSkillCount).toBeGreaterThan(0);
    expect(seconds).toBeGreaterThan(12);
    expect(seconds).toBeLessThan(90);
    BDWorld.destroy(world);
    return result === E_BattleResult.Won;
  };
  const seeds = seedsAt(stage);
  const wins = (share: number): number => seeds.filter((seed) => fight(share, seed)).length;
  // Somebody a little weaker may have a lucky day.
  expect(wins(0.85) / seeds.length).toBeGreaterThanOrEqual(leastWins);
  // Against somebody a third stronger no seed may win, so a choice of rival has to matter.
  expect(wins(1.35)).toBe(0);
});

test.each([
  [EARLY_STAGE, 0.3],
  [12, 0.6],
  [25, 0.6],
])('at stage %i many raids are won, and none is over at once', (stage, leastWins) => {
  // Raids are fought with the whole team, not with the shortened one of the arena.
  const player = playerAt(stage);
  // Every share meets every seed, and the wins are counted over all of them. A weak share may make
  // up for a strong one.
  const fights = RAID_SHARES.flatMap((percent) =>
    seedsAt(stage).map((seed) => {
      const rival = rivalOf(player, teamOf(player), others()[seed], seed, percent / 100);
      const world = startFight([player, rival], { playType: E_BattleType.MonopolyBattle, battleMapId: 1001 }, seed);
      const fight = fightOut(world);
      BDWorld.destroy(world);
      return fight;
    }),
  );
  // The shortest fight counts, whether won or lost.
  expect(Math.min(...fights.map(({ seconds }) => seconds))).toBeGreaterThan(8);
  expect(fights.filter(({ result }) => result === E_BattleResult.Won).length / fights.length).toBeGreaterThanOrEqual(leastWins);
});

test.each<[name: string, fight: Fight, fitStage: number, weakStage: number | null, longestSeconds: number]>([
  ['the first small boss', campaign(Quick, 1), 1, null, 10],
  ['the first idle battle', campaign(BgHangup, 1), 1, null, 90],
  ['a small boss of the second chapter', campaign(Quick, 9), 9, 4, 20],
  ['the last small boss', campaign(Quick, 14), 15, 7, 20],
  ['the last idle battle', campaign(BgHangup, 14), 14, 6, 120],
  ['the first boss', campaign(Chapter, 5), 5, 1, 180],
  ['the light formation', campaign(Chapter, 10), 10, 4, 180],
  // By then players have more stars and better weapons than the one here, who makes up for it with levels.
  ['the formation defence', () => ({ playType: Chapter, ...placeOf(15) }), 40, 15, 180],
  ['the first floor of the tower', tower(1), 4, null, 180],
  ['the third floor', tower(7), 10, 2, 180],
  ['the third relic', relic(3), 9, 3, 180],
  ['the second dominator', dominator, 10, 2, 180],
  ['the third invasion', invasion, 12, 4, 120],
])('%s is mostly won by who has come so far, lost by somebody far weaker, and ends in time', (_, fight, fitStage, weakStage, longest) => {
  const wins = (stage: number): number =>
    SEEDS.filter((seed) => {
      // For the campaign the player is the one who is ready for the stage, elsewhere the one who
      // stands at it.
      const world = startFight([playerAt(fight.isCampaign ? readyFor(stage) : stage)], fight(), seed);
      const { result, seconds } = fightOut(world);
      BDWorld.destroy(world);
      // Inside the count, so the limit of time holds for the weak player's fights as well as for
      // the fit one's.
      expect(seconds).toBeLessThan(longest);
      return result === E_BattleResult.Won;
    }).length;
  expect(wins(fitStage), `fights of ${SEEDS.length} won by a player of stage ${fitStage}`).toBeGreaterThan(HALF);
  // Null marks the places where no weaker player is tried, such as the very first stages.
  if (weakStage) expect(wins(weakStage), `fights of ${SEEDS.length} won by a player of stage ${weakStage}`).toBeLessThan(HALF);
});
