/*
 * Fights whole battles without a scene and compares their ends, so that a dependence on the
 * watcher, on the speed or on a break shows as a difference. A world is started, run frame by
 * frame until battleCompleteState is set, and reduced to plain values by outcome or progress
 * before BDWorld.destroy takes it away. Two hooks act between frames: watch listens and looks,
 * play steers and answers the offers of skills. The last test fights nothing and compares tables.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { LocalStorage } from '../../../../src/api/io/LocalStorage';
import { MathUtils } from '../../../../src/api/math/MathUtils';
import { assign } from '../../../../src/api/utils/assign';
import { CDBossReward, CDChapterProp, CDMapEffect, CDMonster, CDMonsterSkill } from '../../../../src/data/excel';
import { BattleRecordParam } from '../../../../src/data/struct';
import type { SBDWorld } from '../../../../src/data/struct_battle';
import { E_BattleSkillSelType, E_BattleType, E_BDWorldEvent, E_PlayRule } from '../../../../src/shared/enums';
import { BDRecord } from '../../../../src/wnds/battle/data/BDRecord';
import { BDWorld, E_BattleResult } from '../../../../src/wnds/battle/data/BDWorld';
import { BDLevelupRes } from '../../../../src/wnds/battle/data/levelup/BDLevelupRes';
import { getBattleSelectList } from '../../../../src/wnds/battle/data/skill/skillOffers';
import { runFrame, startTeamBattle } from '../../../support/battle';
import { fightOut, placeOf, playerAt, startFight } from '../../../support/fights';
import { fixturePlayer } from '../../../support/player';

/**
 * Ten minutes of game time. A battle that does not end leaves the loop here with
 * battleCompleteState still unset, so an expectation fails instead of the run hanging.
 */
const LONGEST_MS = 600_000;

beforeEach(() => {
  // Heroes without a special skill yet.
  vi.spyOn(console, 'error').mockImplementation(() => {});
});

function start(playType: E_BattleType, place: object): SBDWorld {
  return startTeamBattle(playType, [fixturePlayer()], BattleRecordParam.create(place));
}

/**
 * The hook runs after the frame, so what it changes is felt from the next frame on. It also runs
 * once more after the frame that ended the battle.
 */
function finish(world: SBDWorld, eachFrame = (): void => {}): void {
  while (!world.battleCompleteState && world.gameTime < LONGEST_MS) {
    runFrame(world);
    eachFrame();
  }
}

/** Whatever chance and order have done to the battle shows in one of these. */
function outcome({ battleCompleteState, gameTime, monsterMgr, ctrlPlayer, dice, calculatePower }: SBDWorld): unknown {
  const { killMonsterCount, deadMonsterCount } = monsterMgr;
  // Fractions are dropped from HP and damage. A world without a player counts as 0 HP.
  const hp = Math.floor(ctrlPlayer?.living.hp ?? 0);
  const damage = Math.round(calculatePower.player.normal + calculatePower.player.skill);
  // The next number of the dice tells whether two battles drew equally often, even if all else
  // agrees. Reading it draws a number, so call this once for a world, when its fight is over.
  return { battleCompleteState, gameTime, killMonsterCount, deadMonsterCount, hp, damage, next: dice.fraction() };
}

/** As a scene does: it listens to everything, looks at the orbs and has random numbers of its own. */
function watch(world: SBDWorld): () => void {
  // One object serves as the owner of the listeners and as their counter.
  const seen = { count: 0 };
  // Going by EnumCount takes in events that are added to the enum later.
  for (let event = 1; event < E_BDWorldEvent.EnumCount; event++) world.on(event as number, seen, () => void seen.count++);
  return () => {
    // These numbers come from MathUtils and not from world.dice. A battle that drew from the same
    // source would take another course when watched.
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
  // Without this, two battles that both ran out of time would pass as equal.
  expect(result).toMatchObject({ battleCompleteState: E_BattleResult.Won });
  BDWorld.destroy(alone);
  const watched = start(playType, place);
  finish(watched, watch(watched));
  expect(outcome(watched)).toEqual(result);
});

test.each([
  ['a boss battle with picks', E_BattleType.Chapter, 10],
  ['the idle battle', E_BattleType.BgHangup, 14],
  ['a small boss who is not beaten in time', E_BattleType.Quick, 14],
])('%s takes one course with 1, 2 and 5 steps a frame', (_, playType, stage) => {
  fixturePlayer();
  const [slow, ...faster] = [1, 2, 5].map((steps) => {
    const world = startFight([playerAt(9)], { playType, ...placeOf(stage) });
    // playSpeed counts the steps beyond the first: 1, 2 and 5 steps a frame are 0, 1 and 4.
    world.playSpeed = steps - 1;
    fightOut(world);
    const result = outcome(world);
    BDWorld.destroy(world);
    return result;
  });
  // The outcomes include gameTime and the dice, so a faster battle has to take the same steps, not
  // longer ones.
  expect(faster).toEqual([slow, slow]);
});

/** Runs in circles to gather orbs until the boss comes, and picks a hero or the first skill at each level. */
function play(world: SBDWorld): () => void {
  const { LevelUp } = E_BattleSkillSelType;
  // The event only raises this flag. The pick follows after the frame, so that no skill is added
  // in the middle of a step.
  let isDue = false;
  world.on(E_BDWorldEvent.SelectSkill, world, () => {
    isDue = true;
  });
  return () => {
    const { ctrlPlayer, bossBattle } = world;
    if (ctrlPlayer) assign(ctrlPlayer.player, { inTouch: !bossBattle?.bossExist, touchAngle: world.gameTime / 10 });
    // The flag stays up while there is no levelupRes, so a pick that is due is not lost.
    if (!isDue || !bossBattle?.levelupRes) return;
    isDue = false;
    const offers = getBattleSelectList(world, LevelUp);
    world.dispatch(E_BDWorldEvent.SelectSkillProcess, offers.find(({ hero }) => hero) ?? offers[0], LevelUp);
    // The rest of a pick is done by hand here: the index goes up and the level is reset before
    // SelectSkillDone tells the listeners, who then find the new level.
    bossBattle.levelupRes.skillSelectIndex++;
    BDLevelupRes.resetLevelConfig(world);
    world.dispatch(E_BDWorldEvent.SelectSkillDone, LevelUp);
    // The chosen offer is one of these, so they are destroyed after both events have gone out.
    for (const offer of offers) offer.destroy();
  };
}

/** What a saved battle brings back. */
function progress({ bossBattle, battleSkill, ctrlPlayer, gameTime, ...world }: SBDWorld): unknown {
  const { monsterIndex, generateIndex, playTime, noMonsterSkipTime, nextBossIndex, levelupRes } = bossBattle ?? {};
  // Skills keep the order in which they were selected, which has to survive the break. Heroes are
  // sorted by id, as their order does not count.
  return {
    monsterIndex,
    generateIndex,
    playTime,
    noMonsterSkipTime,
    nextBossIndex,
    gameTime,
    energy: levelupRes?.energy,
    level: levelupRes?.config.level,
    picks: levelupRes?.skillSelectIndex,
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
  /** With energy for some picks. */
  const climb = (): SBDWorld => {
    const world = start(E_BattleType.Tower, { chapterId: 1, bossLevel: 1, battleConfigId: 1 });
    if (world.bossBattle?.levelupRes) world.bossBattle.levelupRes.energy = 200;
    return world;
  };
  // This battle is never left and sets the end that the others must reach.
  const whole = climb();
  finish(whole, play(whole));
  const { battleCompleteState } = whole;
  BDWorld.destroy(whole);

  const first = climb();
  BDRecord.init(first);
  const act = play(first);
  // Stops after the frame in which the index reaches 3. The hook still runs after that frame, so a
  // pick due then is part of what is compared.
  while ((first.bossBattle?.monsterIndex ?? 0) < 3) {
    runFrame(first);
    act();
  }
  const left = progress(first);
  BDWorld.destroy(first);
  // Matches a list with at least one entry that is neither null nor undefined. Had nothing been
  // picked, the comparison after the break would only compare empty lists.
  const some = expect.arrayContaining([expect.anything()]);
  expect(left).toMatchObject({ monsterIndex: 3, heroes: some, skills: some });

  const goOn = (): unknown => {
    const world = climb();
    BDRecord.readBossBattleRecord(world);
    // climb has just set the energy to 200, so this also shows that the record overrides what a
    // new battle starts with.
    expect(progress(world)).toEqual(left);
    finish(world, play(world));
    const result = outcome(world);
    BDWorld.destroy(world);
    return result;
  };
  const result = goOn();
  // Against the battle that was never left, only the way it ended is compared, not its time or
  // dice.
  expect(result).toMatchObject({ battleCompleteState });
  // The second run shows that reading the record does not use it up, and that the same record
  // gives the same battle to the last number.
  expect(goOn()).toEqual(result);
});

test('a player can meet every monster skill, effect of a map and play rule', () => {
  fixturePlayer();
  const skills = CDMonster.dataMap.getValues().flatMap(({ skill1, skill2, skill3 }) => [skill1, skill2, skill3]);
  const effects = CDChapterProp.dataMap.getValues().map(({ mapEffect }) => mapEffect);
  const rules = CDBossReward.dataMap.getValues().map(({ playRule }) => playRule);
  // arrayContaining asks that every key of the skill table occurs among the slots of the monsters.
  // Repeated or empty slots do no harm.
  expect(skills).toEqual(expect.arrayContaining(CDMonsterSkill.dataMap.getKeys()));
  expect(effects).toEqual(expect.arrayContaining(CDMapEffect.dataMap.getKeys()));
  expect(rules).toEqual(expect.arrayContaining([E_PlayRule.LightFormation, E_PlayRule.FormationDefense]));
});
