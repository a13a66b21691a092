import { beforeEach, expect, test, vi } from 'vitest';
import { LocalStorage } from '../../../../src/api/io/LocalStorage';
import { MathUtils } from '../../../../src/api/math/MathUtils';
import { BattleRecordParam } from '../../../../src/data/struct';
import type { SBDWorld } from '../../../../src/data/struct_battle';
import { E_BattleSkillSelType, E_BattleType, E_BDWorldEvent } from '../../../../src/shared/enums';
import { BDRecord } from '../../../../src/wnds/battle/data/BDRecord';
import { BDWorld, E_BattleResult } from '../../../../src/wnds/battle/data/BDWorld';
import { BDLevelupRes } from '../../../../src/wnds/battle/data/levelup/BDLevelupRes';
import { getBattleSelectList } from '../../../../src/wnds/battle/data/skill/skillOffers';
import { runFrame, startTeamBattle } from '../../../support/battle';
import { fixturePlayer } from '../../../support/player';

const LONGEST_MS = 600_000;

beforeEach(() => {
  // Heroes without a special skill yet.
  vi.spyOn(console, 'error').mockImplementation(() => {});
});

function start(playType: E_BattleType, place: object): SBDWorld {
  return startTeamBattle(playType, [fixturePlayer()], BattleRecordParam.create(place));
}

function finish(world: SBDWorld, eachFrame = (): void => {}): void {
  while (!world.battleCompleteState && world.gameTime < LONGEST_MS) {
    runFrame(world);
    eachFrame();
  }
}

/** Whatever chance and order have done to the battle shows in one of these. */
function outcome({ battleCompleteState, gameTime, monsterMgr, ctrlPlayer, dice, calculatePower }: SBDWorld): unknown {
  const { killMonsterCount, deadMonsterCount } = monsterMgr;
  const hp = Math.floor(ctrlPlayer?.living.hp ?? 0);
  const damage = Math.round(calculatePower.player.normal + calculatePower.player.skill);
  return { battleCompleteState, gameTime, killMonsterCount, deadMonsterCount, hp, damage, next: dice.fraction() };
}

/** As a scene does: it listens to everything, looks at the orbs and has random numbers of its own. */
function watch(world: SBDWorld): () => void {
  const seen = { count: 0 };
  for (let event = 1; event < E_BDWorldEvent.EnumCount; event++) world.on(event as number, seen, () => void seen.count++);
  return () => {
    BDLevelupRes.updateZoneVisible(world, seen, () => MathUtils.random(0, 9));
  };
}

test.each([
  ['the idle battle', E_BattleType.BgHangup, { chapterId: 1, bossLevel: 1 }],
  ['a boss battle of the campaign', E_BattleType.Chapter, { chapterId: 1, bossLevel: 5 }],
])('%s is fought to its end, watched or not', (_, playType, place) => {
  const alone = start(playType, place);
  finish(alone);
  const result = outcome(alone);
  expect(result).toMatchObject({ battleCompleteState: E_BattleResult.Won });
  BDWorld.destroy(alone);
  const watched = start(playType, place);
  finish(watched, watch(watched));
  expect(outcome(watched)).toEqual(result);
});

/** Picks the first offer at each level. */
function pickSkills(world: SBDWorld): () => void {
  const { LevelUp } = E_BattleSkillSelType;
  let isDue = false;
  world.on(E_BDWorldEvent.SelectSkill, world, () => {
    isDue = true;
  });
  return () => {
    if (!isDue || !world.bossBattle?.levelupRes) return;
    isDue = false;
    const offers = getBattleSelectList(world, LevelUp);
    world.dispatch(E_BDWorldEvent.SelectSkillProcess, offers[0], LevelUp);
    world.bossBattle.levelupRes.skillSelectIndex++;
    BDLevelupRes.resetLevelConfig(world);
    world.dispatch(E_BDWorldEvent.SelectSkillDone, LevelUp);
    for (const offer of offers) offer.destroy();
  };
}

/** What a saved battle brings back. */
function progress({ bossBattle, battleSkill, ctrlPlayer, gameTime, ...world }: SBDWorld): unknown {
  const { monsterIndex, generateIndex, playTime, noMonsterSkipTime, nextBossIndex, levelupRes } = bossBattle ?? {};
  return {
    ...{ monsterIndex, generateIndex, playTime, noMonsterSkipTime, nextBossIndex, gameTime },
    ...{ energy: levelupRes?.energy, level: levelupRes?.config.level, picks: levelupRes?.skillSelectIndex },
    skills: battleSkill?.getSelectOrderValues().map((family) => [family, battleSkill.getLevel(family), battleSkill.getSelectTime(family)]),
    heroes: world.hero
      .getValues()
      .map(({ hero }) => hero.config.id)
      .sort(),
    hp: ctrlPlayer?.living.hp,
  };
}

test('a battle that was left goes on from its last wave, and to the same end', () => {
  LocalStorage.init();
  const place = { chapterId: 1, bossLevel: 1, battleConfigId: 1 };
  const first = start(E_BattleType.Tower, place);
  BDRecord.init(first);
  const pick = pickSkills(first);
  while ((first.bossBattle?.monsterIndex ?? 0) < 2) {
    runFrame(first);
    pick();
  }
  const left = progress(first);
  expect(left).toMatchObject({ monsterIndex: 2, generateIndex: 0 });
  finish(first, pick);
  const { battleCompleteState } = first;
  BDWorld.destroy(first);

  const goOn = (): unknown => {
    const world = start(E_BattleType.Tower, place);
    BDRecord.readBossBattleRecord(world);
    expect(progress(world)).toEqual(left);
    finish(world, pickSkills(world));
    const result = outcome(world);
    BDWorld.destroy(world);
    return result;
  };
  const result = goOn();
  expect(result).toMatchObject({ battleCompleteState });
  expect(goOn()).toEqual(result);
});
