import { afterEach, beforeAll, expect, test } from 'vitest';
import { others } from '../../../../server/others';
import { assign } from '../../../../src/api/utils/assign';
import { CDExerciseBasic, CDTimeSpaceBasic } from '../../../../src/data/excel';
import type { BattleRecordParam, Player } from '../../../../src/data/struct';
import { E_BattleType, E_HeroConfigId } from '../../../../src/shared/enums';
import { BDWorld, E_BattleResult } from '../../../../src/wnds/battle/data/BDWorld';
import { fightOut, placeOf, playerAt, readyFor, startFight } from '../../../support/fights';
import { fixturePlayer } from '../../../support/player';

const { Quick, BgHangup, Chapter, Tower, TimeSpaceRelics, Dominator, Invasion, Arena } = E_BattleType;
const { CaoCao, DaErWen, NeZha } = E_HeroConfigId;
const SEEDS = [1, 2, 3];

beforeAll(() => void fixturePlayer());
afterEach(() => {
  for (const world of [...BDWorld.worldMap.getValues()]) BDWorld.destroy(world);
});

interface Fight {
  (): { place: Partial<BattleRecordParam>; against?: Player };
  /** Its stages are those of the campaign, which ask for more than the next one each. */
  isCampaign?: boolean;
}

const few = (count: number) => ({ limitHeroSelect: true, canSelectHero: [CaoCao, DaErWen, NeZha].slice(0, count) });
const campaign = (playType: E_BattleType, stage: number): Fight =>
  assign(() => ({ place: { playType, ...placeOf(stage) } }), { isCampaign: true });
const tower =
  (id: number): Fight =>
  () => {
    const { chapterId, bossLevel, mapId, heroNum } = CDExerciseBasic.getData(id) as CDExerciseBasic;
    return { place: { playType: Tower, chapterId, bossLevel, battleMapId: mapId, ...few(heroNum) } };
  };
const relic =
  (bossLevel: number): Fight =>
  () => {
    const { chapterId, mapId } = CDTimeSpaceBasic.getData(bossLevel) as CDTimeSpaceBasic;
    return { place: { playType: TimeSpaceRelics, chapterId, bossLevel, battleMapId: mapId, ...few(3) } };
  };
const dominator: Fight = () => ({ place: { playType: Dominator, chapterId: 201, bossLevel: 2, battleMapId: 1101, ...few(3) } });
const invasion: Fight = () => ({ place: { playType: Invasion, battleConfigId: 3 } });
const arena: Fight = () => ({ place: { playType: Arena, battleMapId: 1001 }, against: others()[1] });

test('each invented opponent is stronger than the one who stands below him', () => {
  const powers = others().map(({ playerInfo }) => playerInfo.power);
  expect(powers).toEqual(powers.toSorted((a, b) => a - b));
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
  ['the formation defence', () => ({ place: { playType: Chapter, ...placeOf(15) } }), 40, 15, 180],
  ['the first floor of the tower', tower(3), 4, null, 180],
  ['the third floor', tower(9), 10, 2, 180],
  ['the third relic', relic(3), 9, 3, 180],
  ['the second dominator', dominator, 10, 2, 180],
  ['the third invasion', invasion, 12, 4, 120],
  ['a first opponent in the arena', arena, 4, 1, 90],
])('%s is mostly won by who has come so far, lost by somebody far weaker, and ends in time', (_, fight, fitStage, weakStage, longest) => {
  const wins = (stage: number): number =>
    SEEDS.filter((seed) => {
      const { place, against } = fight();
      const world = startFight([playerAt(fight.isCampaign ? readyFor(stage) : stage), ...(against ? [against] : [])], place, seed);
      const { result, seconds } = fightOut(world);
      BDWorld.destroy(world);
      expect(seconds).toBeLessThan(longest);
      return result === E_BattleResult.Won;
    }).length;
  expect(wins(fitStage)).toBeGreaterThan(1);
  if (weakStage) expect(wins(weakStage)).toBeLessThan(2);
});
