// `npm run playtest`: a sensible player plays the sample world for two weeks, 39 minutes a day, against the
// real server. SEED=7 tries other luck. Halls and battles run for real, windows are skipped. Ends with an error if he misses a goal.
import { LocalServer } from '../server/LocalServer';
import { Session } from '../server/Session';
import { answer } from '../server/serve';
import '../server/handlers';
import { MathUtils } from '../src/api/math/MathUtils';
import { Random } from '../src/api/math/Random';
import { useSettings } from '../src/api/net/settings';
import * as t from '../src/data/excel';
import { MyServer } from '../src/data/MyServer';
import type { BattleRecordParam, Hero, Player } from '../src/data/struct';
import { platform, type Socket, setRandomSource } from '../src/engine';
import type { HeadlessPlatform } from '../src/engine/platform/HeadlessPlatform';
import {
  E_ActivityId,
  E_BattleType,
  E_BIZVenueType,
  E_CardPoolType,
  E_ExtendState,
  E_GameFeature,
  E_LuckDrawCount,
  E_PlayerPropertyId,
  E_ResBuyMethod,
  E_ResId,
  E_TaskCategory,
  E_TaskType,
  E_WeaponType,
} from '../src/shared/enums';
import { CEExerciseBasic } from '../src/shared/excel_extend/battleMode';
import { CEChapterAuto, CESmallBossChapter } from '../src/shared/excel_extend/chapter';
import { CEDeviceLevel } from '../src/shared/excel_extend/device';
import { CEHeroAdvance } from '../src/shared/excel_extend/hero';
import type { GameApi, GameReply, GameRequest } from '../src/shared/protocols/serviceProto_gameServer';
import { SDBattleLevel } from '../src/shared/server_data/SDBattleLevel';
import { SDBusiness } from '../src/shared/server_data/SDBusiness';
import { SDDevice } from '../src/shared/server_data/SDDevice';
import { SDHero } from '../src/shared/server_data/SDHero';
import { SDPlayer } from '../src/shared/server_data/SDPlayer';
import { SDTask } from '../src/shared/server_data/SDTask';
import { SDTower } from '../src/shared/server_data/SDTower';
import { SDVenue } from '../src/shared/server_data/SDVenue';
import { BDWorld, E_BattleResult } from '../src/wnds/battle/data/BDWorld';
import { BIZCustomer } from '../src/wnds/business/data/customer/BIZCustomer';
import { BIZVisitor } from '../src/wnds/business/data/mansion/BIZVisitor';
import { BIZReward } from '../src/wnds/business/data/venue/BIZReward';
import { frame, openSampleBusiness } from '../test/support/business';
import { fightOut, startFight } from '../test/support/fights';
import { loadTables } from '../test/support/tables';

const DAYS = 14;
const STAGES = 15;
/** When he plays, and for how many minutes. */
const SESSIONS = [
  [8, 3],
  [12.5, 15],
  [16, 3],
  [20, 15],
  [23, 3],
] as const;
const SECOND = 1000;
const FRAME = 100;
const MINUTE = 60 * SECOND;
const HOUR = 60 * MINUTE;
const { Coin, Book, EnergyShards, Diamond, Energy, Vitality } = E_ResId;
const { Normal, Special, NormalWeapon } = E_CardPoolType;
const { OneDraw, TenDraw } = E_LuckDrawCount;
const { Free } = E_ResBuyMethod;
const T = E_TaskType;

/**
 * Choices, battle seeds and the engine's random source all draw from this one generator. The same
 * SEED repeats a run, and one more draw anywhere shifts everything after it.
 */
const luck = new Random(Number(process.env.SEED ?? 1));
const pickOne = <V>(list: readonly V[]): V => list[Math.floor(luck.randBySeed(list.length))];
const say = (text: string): void => void process.stdout.write(`${text}\n`);
// The report goes through say(), straight to stdout, so silencing these two keeps the table free
// of messages from game code. Errors still show.
for (const kind of ['log', 'warn'] as const) console[kind] = () => {};

// ---- the line to the server ----

class Phone extends Session {
  /** Null when it is refused. That changes nothing, so nothing follows from it. */
  ask<K extends GameApi>(name: K, request: GameRequest<K>): GameReply<K> | null {
    // Null for a refusal lets callers try one request after another with && and ||, and lets the
    // habits below use the server's answer as their test of whether something can be done.
    const result = answer(name, this.player, request, this);
    if (!result.isSucc) return null;
    this.settle();
    return result.res as GameReply<K>;
  }
  hangUp = (): void => this.end();
}
const { clock } = platform as HeadlessPlatform;
// 16:00 UTC is midnight of the next day in UTC+8. The hours in SESSIONS and the days of today()
// are both counted from this moment.
clock.now = Date.UTC(2024, 0, 9, 16); // A Wednesday, midnight in UTC+8.
const born = clock.now;
useSettings({ serverUrl: 'http://127.0.0.1:8081/', scramblerKey: '0123456789abcdefghijklmnopqrstuvwxyz' });
loadTables();
const server = new LocalServer();
server.tokens.set('me', 'me');

/**
 * Both are set anew by session(). The helpers below read them when they are called, so none of
 * them may run before the first login.
 */
let phone: Phone;
let me = null as unknown as Player;
const ask: Phone['ask'] = (name, request) => phone.ask(name, request);
const has = (id: number): number => me.getRes(id);
const isUnlocked = (feature: E_GameFeature): boolean => me.guideMgr.getFeatureUnlockLog(feature) > 0;
const power = (): number => SDPlayer.getBattleTotalPower(me, 0);
/**
 * Null once no main quest is left, which the day loop takes as all done.
 */
const quest = (): t.CDMainQuest | null => t.CDMainQuest.getData(me.taskMgr.getMainTaskKeys()[0]);
const openShops = () => me.business.streetMgr.getBuildingValues().filter(({ unlockTime }) => unlockTime);
/**
 * The venue with id 0 is no hall and is left out of the count.
 */
const openHalls = () => me.business.getVenueValues().filter(({ id, unlockTime }) => id && unlockTime);

// ---- the halls ----

let halls: ReturnType<typeof openSampleBusiness>;
let played = 0;

/** While he is busy, he taps passers-by, and picks up what lies there. */
async function pass(seconds: number): Promise<void> {
  // In milliseconds over all sessions. The end of a session is measured against it, so whatever
  // takes time has to add to it, as fight() does too.
  played += seconds * SECOND;
  const { world, mansion } = halls;
  for (let i = 0; i < seconds; i++) {
    // A second is ten frames of 100 ms, so the halls move in small steps rather than in one leap.
    for (let at = 0; at < SECOND; at += FRAME) frame(FRAME);
    // At most one visitor a second is tapped, with all the taps that he needs at once, and only
    // while there is room for another customer and vitality is left.
    const visitor = mansion.venue.getVisitorValues().find((one) => !one.visitor.clickDone);
    if (visitor && BIZCustomer.customerIdMap.size() < BIZCustomer.venueCustomerMaxCount && has(Vitality) > 0)
      for (let tap = 0; tap < visitor.visitor.config.needClickCount; tap++) BIZVisitor.click(visitor);
    for (const venue of world.getVenueValues()) for (const area of venue.venue.reward.getKeys()) BIZReward.pickUpReward(venue, area);
    // Replies to the client come as promises. This gives them a turn before the next second is
    // played.
    await null;
  }
  // Every stretch of time ends with a look at what is new, so progress is noted at the moment it
  // is reached and not just at the end of a session.
  look();
}

// ---- quests ----

/** What nobody does without being asked, beside what only the client sees, such as a chat. Everything else is a habit. */
const ERRANDS: Partial<Record<number, (param: number[]) => unknown>> = {
  [T.UnlockDeviceProject]: ([projectId]) => ask('business/device_project/ProjectUnlock', { projectId }),
  [T.ServiceXCustomerCount]: ([customerId]) => ask('business/device_project/RecvProjectFee', { customerId, projectIdArr: [1000] }),
  [T.VenueAccredit]: () => ask('business/venue/VenueAccreditHero', { venueId: 1, heroIdList: ranking().slice(0, 3) }),
  // Daily quests pass no param, so the first open shop is taken for them.
  [T.BuildingWork]: ([buildingId = openShops()[0]?.id]) =>
    ask('business/building/ScheduleHeroWork', { buildingId, heroIdList: ranking().slice(0, 1) }),
  [T.DealEventTotalCount]: () =>
    ask('event/DealEvent', { siteNum: me.eventMgr.getEventValues()[0]?.index, heroIdArr: ranking().slice(0, 1), exclusiveHeroId: 0 }),
  // Without its first entry, the cultivation in a shop, the list holds only the chores of the mini
  // world.
  [T.MWDiceCount]: () => work(pastimes().slice(1)),
  [T.MWPassCell]: () => work(pastimes().slice(1)),
  [T.MWUnLuckBoard]: () => ask('mini_world/MWLevelUp', {}) || work(pastimes().slice(1)),
  [T.Venue2GameCount]: ([venueId]) => ask('business/venue/game/UseVenueGameStep', { venueId }),
  // The next level after the one reached. The errand counts as done when the server accepts the
  // report, whether the battle was won or lost; mayFight() keeps him from trying the same level
  // without end.
  [T.MonsterInvadeCount]() {
    const levelId = me.battleMgr.monsterInvade.level + 1;
    if (has(E_ResId.MonsterInvade) < 1 || !mayFight(`invasion ${levelId}`)) return false;
    const isPass = fight(`invasion ${levelId}`, { playType: E_BattleType.Invasion, battleConfigId: levelId });
    return ask('battle/MonsterInvadePassLevel', { levelId, isPass });
  },
  [T.PVPCount]() {
    const [rival] = ask('pvp/PVPGetOpponents', { buyMethod: 0 })?.opponentArr ?? [];
    const playerId = rival?.player?.playerId ?? '';
    // No battle is run here: once the challenge is accepted, a win is reported.
    return ask('pvp/PVPChallenge', { playerId, buyMethod: Free }) && ask('pvp/PVPChallengeResult', { isWin: true });
  },
};

function runErrands(): unknown {
  // A quest type without an errand is reported to the server once, as if the client had seen it
  // happen.
  const run = ({ questType, param = [] }: { questType: number; param?: number[] }): unknown =>
    ERRANDS[questType] ? ERRANDS[questType](param) : ask('task/StatisticsTaskByClient', { taskType: questType, value: 1, params: param });
  // The main quest comes first, then the daily ones, and the first errand that works ends the
  // search. Quests that have reached their target are passed over, since chores() collects their
  // rewards.
  const main = quest();
  if (main && SDTask.getMainTaskProcess(me, main.questId) < main.target && run(main)) return true;
  return me.taskMgr.getDailyTaskValues().some(({ taskId }) => {
    const daily = t.CDDayQuest.getData(taskId);
    return daily && SDTask.getDailyTaskProcess(me, taskId) < daily.target && run({ questType: daily.questType });
  });
}

// ---- the business ----

/** The quest's device first, then the one that pays back soonest. He saves for a hall that he is to open. */
function build(): unknown {
  const { questType, param = [] } = quest() ?? {};
  const isSaving = questType === T.ExpendBuilding && SDVenue.getExtendState(me, param[0]) === E_ExtendState.NeedRes;
  // He saves only for what a day can pay. At 100 coins a minute a day brings 144,000: for a hall
  // of 100,000 he buys no devices, while one of 200,000 does not hold him back.
  const dayIncome = (SDBusiness.getIncomePerMin(me).get(Coin) ?? 0) * 24 * 60;
  if (isSaving && (t.CDExtendBuilding.getData(param[0])?.expendNum ?? 0) < dayIncome) return false;
  const wanted = questType === T.UnlockDevice ? t.CDDeviceLevel.getData(param[0])?.deviceId : 0;
  // Each device makes at most one offer: its next sub-level while the present level has any left,
  // otherwise the next level. A device that he does not have starts at level 1, and one that is
  // complete offers nothing. Level 0 in an offer marks a sub-level and decides below which request
  // is sent.
  const offers = t.CDDevice.dataMap.getValues().flatMap(({ id: deviceId, venueId }) => {
    const device = me.business.getVenue(venueId)?.getDevice(deviceId);
    const levels = CEDeviceLevel.deviceLevelMap.get(deviceId);
    const now = device && levels?.get(SDDevice.getMaxLevel(device));
    if (device && now && device.subLevel < now.subLevelNum)
      return { deviceId, level: 0, price: now.subLevelExpend, gain: now.subLevelAddCoin };
    const next = levels?.get((now?.level ?? 0) + 1);
    // A book a minute is valued like five coins a minute.
    return next ? { deviceId, level: next.level, price: next.unlockCoin, gain: next.addCoinPerMin + next.addBookPerMin * 5 } : [];
  });
  // Income gained for each coin spent: a gain of 20 for 400 coins is worth 0.05. A price of 0
  // counts as 1 to avoid dividing by zero. The device of the quest gets a value that puts it in
  // front of the others.
  const worth = ({ deviceId, gain, price }: (typeof offers)[number]): number => (deviceId === wanted ? 1e9 : gain / (price || 1));
  for (const { deviceId, level, price } of offers.sort((a, b) => worth(b) - worth(a))) {
    // The wanted device is sorted first, so leaving here means that nothing else is bought until
    // there are coins for it. For any other device a refusal just leads on to the next offer.
    if (price > has(Coin) && deviceId === wanted) return false;
    const isDone = level ? ask('business/device/DeviceUnlock', { deviceId, level }) : ask('business/device/DeviceSubLevelUp', { deviceId });
    if (isDone) return true;
  }
  return false;
}

// ---- heroes ----

/** Rating and stars; nobody is worth least. */
function worthOf(id: number): number {
  // A score of 10 with 3 stars and 2 sub-stars gives 20 + 3 * 3.4 = 30.2. An id without a hero or
  // a score gives -27, below any hero he has, so that empty places are the first to be filled.
  const { starLevel = -9, subStarLevel = 0 } = me.heroMgr.getHero(id) ?? {};
  return (t.CDHeroBase.getData(id)?.score ?? 0) * 2 + 3 * (starLevel + subStarLevel / 5);
}
/**
 * Sorts a copy and gives a new list with each call, so callers may sort it again without touching
 * the hero manager.
 */
const ranking = (): number[] => [...me.heroMgr.getHeroKeys()].sort((a, b) => worthOf(b) - worthOf(a));

/** The best six lead, the best ones fight. */
function seatHeroes(): unknown {
  const { heroMgr } = me;
  const best = ranking();
  const leaders = [0, 1, 2, 3, 4, 5].map((seat) => heroMgr.startingHero.getHero(seat));
  const worst = leaders.reduce((low, id) => (worthOf(id) < worthOf(low) ? id : low));
  const next = best.find((id) => !leaders.includes(id));
  // Only a clear lead of more than 2 is worth a change: 30.2 replaces 28 but not 28.5. One leader
  // is changed at a time, and the battle team waits for a later call.
  if (next && worthOf(next) > worthOf(worst) + 2) return ask('hero/InStartingTeam', { heroId: next, siteNum: leaders.indexOf(worst) });
  // An open seat gets the hero whose rank is its number. Seats that are closed, or for which there
  // is no hero, get -1.
  const seats = [0, 1, 2, 3, 4, 5, 6, 7, 8].map((seat) => (heroMgr.getBattleTeamSiteStatus(seat) && best[seat]) || -1);
  const now = heroMgr.getHeroTeam(0)?.getHeroValues() ?? [];
  // Saved only if somebody is missing from the team; another order alone is no reason. Otherwise
  // this habit would succeed every time and those after it would never have their turn.
  return !seats.every((id) => id < 0 || now.includes(id)) && ask('hero/SaveHeroTeam', { teamId: 0, heroIdArr: seats });
}

/** The lowest leader: he sets the level of all others. */
function train(): unknown {
  const leaders = me.heroMgr.startingHero.getHeroValues().flatMap((id) => me.heroMgr.getHero(id) ?? []);
  // Starting from the first leader keeps this from failing on an empty list: the result is then
  // undefined and nothing is asked.
  const hero = leaders.reduce((low, one) => (one.level < low.level ? one : low), leaders[0]);
  return hero && ask('hero/HeroLevelUp', { heroId: hero.configId, level: hero.level + 1 });
}

const starUp = (): unknown =>
  ranking().some((heroId) => {
    const { starLevel = 0, subStarLevel = 0 } = me.heroMgr.getHero(heroId) ?? {};
    const next = CEHeroAdvance.getNextLevelConfig(heroId, starLevel, subStarLevel);
    if (!next) return false;
    const { expendAll, expendCamp } = t.CDHeroAdvance.index;
    // The amount still to be found. If the step asks for pieces of the first kind, those are
    // looked up, otherwise those of the camp.
    let left = next.expendAll + next.expendCamp;
    const usable = SDHero.getHeroStarPieceRes(me, heroId, next.expendAll ? expendAll : expendCamp);
    // Takes from each kind what it has until the need is met. For 30 pieces, with 20 of one kind
    // and 50 of another, it takes 20 and 10, and what is left becomes 0.
    const pieces = usable.getKeys().flatMap((id) => {
      const take = Math.min(left, usable.get(id) ?? 0);
      left -= take;
      return take > 0 ? [[id, take]] : [];
    });
    // The request wants ids and amounts as two lists of the same order, so the pairs are split
    // here. If anything is still left to be found, nothing is asked and the next hero is tried.
    const [resIdArr, resNumArr] = [0, 1].map((part) => pieces.map((one) => one[part]));
    return !left && ask('hero/HeroStarUp', { heroId, resIdArr, resNumArr });
  });

// ---- battles ----

/** What the client tells of a battle for the statistics. */
const NOTHING_PICKED = { heroIdArr: [], skillIdArr: [], skillMonsterCount: 0, skillBossCount: 0 };
/**
 * Battles that he has not won since their last defeat, by a name that has to be the same in
 * mayFight() and fight().
 */
const lost = new Map<string, { power: number; tries: number }>();
/** The share of his health that the last one still standing has lost. */
let hurt = 0;

/** After two defeats he comes back when he is stronger. */
function mayFight(key: string): boolean {
  const last = lost.get(key);
  // After two defeats at a power of 1000 he stays away until he has more than 1050.
  return !last || power() > last.power * 1.05 || last.tries < 2;
}

function fight(key: string, place: Partial<BattleRecordParam>): boolean {
  // The seed lies between 1 and 1,000,000 and is never 0.
  const world = startFight([me], place, 1 + Math.floor(luck.randBySeed(1e6)));
  const { result, seconds } = fightOut(world);
  const living = world.getMonsterValues()[0]?.living;
  // With 250 of 1000 health left this is 0.75, and 0 when no monster remains. It is overwritten by
  // each battle, so it has to be read right after the one it belongs to.
  hurt = living ? 1 - (living.hp ?? 0) / (living.maxHpV || 1) : 0;
  BDWorld.destroy(world);
  const isWon = result === E_BattleResult.Won;
  const last = lost.get(key);
  // A win clears the record. A defeat at about the same power adds a try, and one at clearly more
  // power starts again at 1. The power is noted anew each time: after defeats at 1000 and 1040 the
  // bar is 1092.
  if (isWon) lost.delete(key);
  else lost.set(key, { power: power(), tries: last && power() <= last.power * 1.05 ? last.tries + 1 : 1 });
  // The length of the battle counts here, both for the session and on the clock, so the seconds
  // given in HABITS cover only what lies around it.
  played += seconds * SECOND;
  clock.advance(seconds * SECOND);
  return isWon;
}

/** He goes where his quest sends him, and ahead of it only with clearly more power than the game advises. */
function mayExplore(stageId: number): boolean {
  const { questType, param = [] } = quest() ?? {};
  const advised = CESmallBossChapter.chapter.get(stageId)?.get(0)?.passNeedPower ?? 0;
  // Where 1000 is advised he waits for more than 1250, unless the main quest asks for this very
  // stage.
  return power() > advised * 1.25 || (questType === T.PassBossLevel && param[0] === stageId);
}

async function explore(): Promise<boolean> {
  const { chapterId, bossLevel, autoFightId } = me.chapter;
  // Taken before the battle and kept, so that the same stage is checked afterwards whatever has
  // become of his place in the chapter.
  const key = SDBattleLevel.levelToStr(me.chapter);
  const stage = CEChapterAuto.getConfig(chapterId, bossLevel, autoFightId);
  if (!stage || me.chapter.getPassLog(key) || !isUnlocked(E_GameFeature.Shop) || !mayExplore(stage.id) || !mayFight(key)) return false;
  const isBoss = stage.gotoBossType === 2;
  if (has(Energy) < (isBoss ? 10 : 6)) return false;
  if (isBoss) {
    ask('battle/energy/UseEnergy', { levelType: 1 });
    const isPass = fight(key, { playType: E_BattleType.Chapter, chapterId, bossLevel });
    ask('battle/PassBossLevel', { chapterId, bossLevel, isPass, ...NOTHING_PICKED });
  } else {
    // Each small fight is paid for first and takes 8 seconds. The loop ends at the third or when
    // the server refuses.
    while (me.chapter.miniBossFightIndex < 3 && ask('battle/energy/UseEnergy', { levelType: 5 })) await pass(8);
    if (fight(key, { playType: E_BattleType.Quick, chapterId, bossLevel })) ask('battle/PassAutoLevel', {});
  }
  if (me.chapter.getPassLog(key)) ask('battle/RecvBattleProcessReward', { isOneClickClaim: true, chapterId: 0, bossLevel: 0 });
  // True even after a defeat, because time has passed. What stops him from running into the same
  // stage for ever is mayFight().
  return true;
}

/** The tower: each stage takes other heroes. Whoever is far too strong need not fight. */
function climb(): unknown {
  const { challengeMgr } = me.battleMgr;
  const floor = CEExerciseBasic.exerciseMap.get(challengeMgr.level)?.getValues() ?? [];
  // The first stage of the floor that has not been passed, so stages are taken in the order of the
  // table.
  const stage = floor.find(({ id }) => !challengeMgr.getChallengePassLog(id)?.passTime);
  if (!isUnlocked(E_GameFeature.TowerBattle) || !stage || !mayFight(`tower ${stage.id}`)) return false;
  const { id: levelId, chapterId, bossLevel, mapId, skipNeedPower, heroNum } = stage;
  // The last stage of a floor asks for stars: whoever has most of them waits for it.
  const starOf = (id: number): number => me.heroMgr.getHero(id)?.starLevel ?? 0;
  // On the last stage this is false, which equals no id, so the hero who was held back is then
  // free to go.
  const star = bossLevel < 3 && ranking().sort((a, b) => starOf(b) - starOf(a))[0];
  const free = ranking().filter((id) => id !== star && !SDHero.getDungeonSendHero(me, chapterId).includes(id));
  const heroIdArr: number[] = [];
  // Seats are filled in order, each by the best free hero who meets its demands and is not seated
  // yet. An earlier choice is not taken back. 0 marks a seat that nobody fits, and then the stage
  // is left alone.
  for (let seat = 0; seat < heroNum; seat++) {
    const fits = (id: number): boolean => !heroIdArr.includes(id) && !SDTower.getUnmetNeed(stage, seat, me.heroMgr.getHero(id) as Hero);
    heroIdArr.push(free.find(fits) ?? 0);
  }
  if (heroIdArr.includes(0)) return false;
  const place = { playType: E_BattleType.Tower, chapterId, bossLevel, battleMapId: mapId, limitHeroSelect: true, canSelectHero: heroIdArr };
  // With enough power the battle is skipped and the stage is reported as passed at once.
  const isStrong = SDPlayer.getBattleHerosPower(me, heroIdArr) + SDPlayer.getPlayerAttrPower(me) >= skipNeedPower;
  if (!isStrong && !fight(`tower ${levelId}`, place)) return true;
  ask('battle/challenge/PassChallengeLevel', { ...NOTHING_PICKED, levelId, heroIdArr });
  ask('battle/challenge/RecvChallengeReward', { levelId });
  if (bossLevel === 3) ask('battle/challenge/RecvChallengeAchieveReward', { achieveId: chapterId });
  return true;
}

/** The dominators: his best battle is repeated for the other tickets of the day. */
function dominate(): unknown {
  const { energyChallenge } = me.battleMgr;
  const boss = t.CDEnergyBoss.getData(energyChallenge.level || 1);
  if (!boss || !isUnlocked(E_GameFeature.DominatorChallenge) || has(E_ResId.DominatorTest) < 1) return false;
  const { id: levelId, chapterId, bossLevel, mapId: battleMapId, hp1 } = boss;
  // 0 while he may fight. Otherwise it is the present level or the one before, whichever is found
  // passed first: at level 5 he looks at 5, then at 4. If neither was passed, he fights all the
  // same.
  const best = mayFight(`dominator ${levelId}`) ? 0 : [levelId, levelId - 1].find((id) => energyChallenge.getChallengePassLog(id));
  if (best) return ask('battle/energy_challenge/EnergySweep', { levelId: best });
  const place = { playType: E_BattleType.Dominator, chapterId, bossLevel, battleMapId };
  const isPass = fight(`dominator ${levelId}`, { ...place, limitHeroSelect: true, canSelectHero: ranking().slice(0, 3) });
  // A lost battle still counts for the damage done. If the boss has lost 0.75 of his health, the
  // report says 7500 of 10,000 and three quarters of hp1.
  const share = isPass ? 1 : hurt;
  const report = { levelId, isPass, damage: Math.floor(hp1 * share), damagePercent: Math.floor(10_000 * share) };
  return ask('battle/energy_challenge/EnergyPassChallengeLevel', report);
}

// ---- his days ----

type Chore = { [K in GameApi]: readonly [seconds: number, service: K, request: GameRequest<K>] }[GameApi];
/**
 * The type of the callback lets each literal be checked against the request of its service, which
 * a plain map would not do.
 */
const each = <V>(list: readonly V[], chore: (one: V) => Chore): Chore[] => list.map(chore);

/** What waits for him when he comes. */
function greetings(): Chore[] {
  const { signActivity } = me.activityMgr;
  const freeGoods = t.CDShopGoods.dataMap.getValues().filter(({ buyPrice }) => !buyPrice[0]);
  const minutesOfIncome = t.CDItemType.dataMap.getValues().filter(({ id, canUse }) => canUse && has(id));
  const idleShops = openShops().filter(({ workMgr }) => !workMgr.getWorkHeroValues().some((id) => id > 0));
  // Matched by position: the best hero without work goes to the first shop without one.
  const idleHeroes = ranking().filter((id) => !SDHero.isWorking(me, id));
  // The whole list is made on arrival, so amounts in it are those from before the first request.
  // In session() an entry of 0 seconds is sent without any time passing.
  return [
    ...each([Vitality, Energy, E_ResId.ActionValue, E_ResId.Dice], (resId) => [0, 'general_count/RecoverCount', { resId }]),
    [2, 'business/RecvOfflineIncome', { buyMethod: 0 }],
    [2, 'battle/RecvBattleAfkReward', {}],
    [2, 'battle/RecvQuickAfkReward', { buyMethod: Free }],
    [2, 'activity/DailySignIn', { day: signActivity.day, buyMethod: 0 }],
    [2, 'activity/RecvLoginReward', { type: 1, day: me.activityMgr.getLoginActivity(1)?.loginDays ?? 1 }],
    // Only the welcome: later mails pay for places in rankings against players whom nobody plays.
    ...each(today() > 1 ? [] : [''], (mailId) => [2, 'mail/RecvMailReward', { mailId, isRecvAll: true }]),
    ...each([Coin, Book, EnergyShards], (resId) => [2, 'activity/RecvGoldClickReward', { buyMethod: Free, resId }]),
    ...each(freeGoods, ({ id }) => [1, 'shop/BuyGoods', { goodsId: id, currencyType: 0, buyCount: 1 }]),
    ...each(minutesOfIncome, ({ id }) => [1, 'backpack/UseItem', { itemId: id, itemNum: has(id), seq: 0 }]),
    [0, 'player/weapon/UseWeapon', { weaponId: E_WeaponType.HeiJingQuanBi }],
    [2, 'business/building/RecvWorkIncome', { buildingId: 0 }],
    ...idleShops.map(({ id }, i): Chore => [3, 'business/building/ScheduleHeroWork', { buildingId: id, heroIdList: [idleHeroes[i]] }]),
    [3, 'business/venue/VenueAccreditHero', { venueId: 1, heroIdList: ranking().slice(0, 3) }],
  ];
}

/** What he looks for again and again: the server knows whether it is ready, and paid for. */
function chores(): Chore[] {
  const { Main, Daily, Achievement, BusinessBook } = E_TaskCategory;
  const { taskMgr, luckDrawMgr, business } = me;
  const { businessBookLevel: bookId } = taskMgr;
  const { SevenDay_NZ, Weapon_HJQB: activityId } = E_ActivityId;
  const tasks = [
    ...taskMgr.getMainTaskKeys().map((id) => [Main, id]),
    ...taskMgr.getDailyTaskValues().map(({ taskId }) => [Daily, taskId]),
    ...t.CDAchievementQuest.dataMap.getKeys().map((id) => [Achievement, id]),
    ...(taskMgr.getBusinessBookTask(bookId)?.getTaskValues() ?? []).map(({ taskId }) => [BusinessBook, taskId]),
  ];
  const carnival = t.CDSevenDayQuest.dataMap.getValues();
  const boxes = t.CDSevenDayReward.dataMap.getValues();
  const isDrawFree = luckDrawMgr.getLuckDrawInfo(Normal)?.freeDrawCount;
  // As long as the street is closed, no requests for shops are made at all.
  const shops = business.getVenue(E_BIZVenueType.Street)?.unlockTime ? t.CDBlockBuilding.dataMap.getKeys() : [];
  // The order is the priority, since work() stops at the first that is accepted. Every entry needs
  // more than 0 seconds: work() returns that number, and 0 would look as if nothing had been done.
  return [
    ...each(tasks, ([taskCategory, taskId]) => [taskCategory === Main ? 15 : 2, 'task/RecvTaskReward', { taskCategory, taskId }]),
    [2, 'task/RecvBusinessBookReward', { bookId }],
    ...each(carnival, ({ id: taskId, day }) => [2, 'activity/RecvSevenDayTaskReward', { activityId: SevenDay_NZ, day, taskId }]),
    ...each(boxes, ({ level }) => [2, 'activity/RecvSevenDayReward', { activityId: SevenDay_NZ, level }]),
    ...each(t.CDWeaponTask.dataMap.getKeys(), (taskId) => [2, 'activity/RecvWeaponActivityTaskReward', { activityId, taskId }]),
    [2, 'activity/RecvWeaponActivityReward', { activityId }],
    ...each(t.CDOnlineReward.dataMap.getKeys(), (id) => [2, 'activity/RecvOnlineReward', { id, buyMethod: 0 }]),
    [3, 'business/BusinessLevelUp', {}],
    ...each(business.getVenueKeys(), (venueId) => [3, 'business/venue/VenueUnlockComplete', { venueId }]),
    ...each(t.CDExtendBuilding.dataMap.getKeys(), (extendType) => [3, 'business/ExtendBuilding', { extendType }]),
    ...each(shops, (buildingId) => [4, 'business/building/BuildingUnlock', { buildingId }]),
    ...each(shops, (buildingId) => [4, 'business/building/BuildingUnlockComplete', { buildingId }]),
    ...each(shops, (buildingId) => [4, 'business/building/BuildingLevelUpComplete', { buildingId }]),
    ...each(shops, (buildingId) => [4, 'business/building/BuildingLevelUp', { buildingId }]),
    ...each(isDrawFree ? [Normal] : [], (cardPoolType) => [8, 'luck_draw/LuckDrawCard', { cardPoolType, drawCountType: OneDraw }]),
    ...each([Normal, Special, NormalWeapon], (cardPoolType) => [8, 'luck_draw/LuckDrawCard', { cardPoolType, drawCountType: TenDraw }]),
    ...each(has(Diamond) < 2000 ? [] : [2004], (goodsId) => [3, 'shop/BuyGoods', { goodsId, currencyType: Diamond, buyCount: 10 }]),
    ...each(freeSeats(), (siteNum) => [2, 'hero/OpenBattleSeat', { siteNum }]),
  ];
}
/**
 * Seats of the battle team that are not open yet. All are offered, and the server decides which
 * may be opened.
 */
const freeSeats = (): number[] => [0, 1, 2, 3, 4, 5, 6, 7, 8].filter((seat) => !me.heroMgr.getBattleTeamSiteStatus(seat));

/** Heroes come first: they need the iron, too. */
const forge = (weaponId = me.weaponMgr.useWeaponId): Chore[] => [
  [2, 'player/weapon/WeaponLevelUp', { weaponId }],
  [2, 'player/weapon/WeaponEvolve', { weaponId }],
  [2, 'player/talent/TalentLevelUp', {}],
  [2, 'hero/StartingTeamLevelUp', {}],
];

/** For when there is nothing better to do. */
const pastimes = (): Chore[] => [
  [4, 'business/building/PlayerCultivation', { buildingId: pickOne(openShops())?.id, rightEnvCond: 1, extraTaskType: 0 }],
  [1, 'mini_world/MWPVPResult', { isWin: true }],
  [3, 'mini_world/MWPVPChallenge', { playerId: '' }],
  [3, 'mini_world/MWDiceInImprison', {}],
  [3, 'mini_world/MWDice', { multiple: 1 }],
];

/** The seconds that the first one takes which the server accepts. */
const work = (list: readonly Chore[]): number => list.find(([, service, request]) => ask(service, request as never))?.[0] ?? 0;

/** The first that works, and the seconds that it takes unless it counts them itself. */
const HABITS: readonly (readonly [seconds: number, act: () => unknown])[] = [
  [0, () => work(chores())],
  [3, runErrands],
  [3, seatHeroes],
  [1, explore],
  [2, starUp],
  [1, train],
  [0, () => work(forge())],
  [1, build],
  [1, climb],
  [1, dominate],
  [0, () => work(pastimes())],
];

async function session(minutes: number): Promise<void> {
  // The socket does nothing, because replies are taken straight from answer().
  phone = new Phone(server, { send() {}, close() {} } as unknown as Socket, 'json', '');
  server.sessions.add(phone);
  // A name is sent only at the first login, when the server has no role yet. The role is there
  // only after this request, so the player can be read, and the halls opened for him, no earlier
  // than below.
  ask('player/LoginGame', { token: 'me', serverId: 's1', nickName: server.roles.all.length ? undefined : '馆长' });
  me = server.roles.all[0].player;
  halls = openSampleBusiness(me);
  // The halls get a new seed for each session, and the engine draws from the same luck, which
  // keeps a run repeatable.
  MathUtils.comRandom.setSeed(1 + Math.floor(luck.randBySeed(1e6)));
  setRandomSource(() => luck.randBySeed(1));
  // Requests that client code makes by itself take the same way as those of the player, and a
  // refusal reaches it as a failed reply.
  const callApi = async (name: GameApi, request: never) => {
    const res = ask(name, request);
    return res ? { isSucc: true, res } : { isSucc: false, err: {} };
  };
  MyServer.wsClient = { callApi } as unknown as typeof MyServer.wsClient;
  const end = played + minutes * MINUTE;
  for (const one of greetings()) if (work([one])) await pass(one[0]);
  while (played < end) {
    let seconds = 0;
    for (const [cost, act] of HABITS) {
      // After a habit that works, the search starts again from the top, so an earlier habit goes
      // before a later one each time.
      const done = await act();
      if (!done) continue;
      // A cost of 0 means that the habit returned its seconds itself: 15 from chores() stays 15,
      // while true from explore() takes the 1 from the list.
      seconds = cost || Number(done);
      break;
    }
    // With nothing to do he waits 10 seconds. Without that, time would stand still and the loop
    // would not end.
    await pass(seconds || 10);
  }
  phone.hangUp();
}

// ---- what is measured ----

const today = (): number => Math.floor((clock.now - born) / 24 / HOUR) + 1;
const seen = new Set<string>();
/** By day: how often there was a feature, hall, shop, device, hero, weapon, customer, stage or rank that he had not had before. */
const news = Array<number>(DAYS).fill(0);
/** The stage and the main quest that he is at, since when, and the most hours that one has taken. */
const steps = { stage: { now: '', since: born, longest: 0 }, quest: { now: '', since: born, longest: 0 } };

function look(): void {
  const { guideMgr, heroMgr, business, chapter, weaponMgr } = me;
  const there = {
    feature: t.CDUnlockFeature.dataMap.getKeys().filter((id) => guideMgr.getFeatureUnlockLog(id)),
    place: [...openHalls(), ...openShops()].map(({ id }) => id),
    device: business.getVenueValues().flatMap((venue) => venue.getDeviceKeys()),
    hero: heroMgr.getHeroKeys(),
    weapon: weaponMgr.getWeaponKeys(),
    customer: business.customerMgr.getTypeInfoKeys(),
    stage: chapter.passLog.getKeys(),
    rank: [business.level],
  };
  const known = seen.size;
  for (const [kind, ids] of Object.entries(there)) for (const id of ids) seen.add(`${kind} ${id}`);
  // Counts looks that found something, not the things themselves: a shop and two devices found in
  // the same look add 1.
  if (seen.size > known) news[today() - 1]++;
  // After the last stage nothing more is measured, or the days that follow would count as one very
  // long stage.
  if (chapter.passLog.size() < STAGES) measure('stage', SDBattleLevel.levelToStr(chapter));
  if (quest()) measure('quest', `${quest()?.questId}`, quest()?.questType !== T.PassBossLevel);
}

/** A quest that asks for a stage takes as long as that does, and doesn't count. */
function measure(kind: keyof typeof steps, now: string, counts = true): void {
  const step = steps[kind];
  // A change starts the time anew. Hours are those of the clock, with the breaks between sessions:
  // a quest that came at 12:30 and is still there at 20:00 has taken 7.5.
  if (step.now !== now) Object.assign(step, { now, since: clock.now });
  if (counts) step.longest = Math.max(step.longest, (clock.now - step.since) / HOUR);
}

/** What heroes earn by themselves, in percent of all coins. */
function shareOfHeroes(): number {
  // The same income with and without heroes. With 120 and 100 coins a minute and an income of 200,
  // the heroes' share is 10 percent.
  const [all, others] = [false, true].map((noHero) => SDPlayer.getPlayerAttr(me, true, noHero).get(E_PlayerPropertyId.CoinPerMin) ?? 0);
  return (100 * (all - others)) / (SDBusiness.getIncomePerMin(me).get(Coin) ?? 1);
}

/**
 * What is never reached stays infinite and so misses its goal.
 */
let [lastStage, lastQuest, share] = [Infinity, Infinity, 0];
say(`| day | stages | main quest | power | shops | halls | new things |\n|${'---|'.repeat(7)}`);
for (let day = 1; day <= DAYS; day++) {
  for (const [hour, minutes] of SESSIONS) {
    // Moves on to the hour of the session, 12.5 being 12:30. If the one before ran past that, the
    // clock stays where it is, since it must not go back.
    clock.advance(Math.max(0, born + ((day - 1) * 24 + hour) * HOUR - clock.now));
    await session(minutes);
  }
  if (day === 1) share = shareOfHeroes();
  const stages = me.chapter.passLog.size();
  // The smallest day is kept, so later days do not replace the one on which it was first seen.
  if (stages === STAGES) lastStage = Math.min(lastStage, day);
  if (!quest()) lastQuest = Math.min(lastQuest, day);
  const places = [openShops(), openHalls()].map(({ length }) => length);
  say(`| ${[day, stages, quest()?.questId ?? 'all done', power(), ...places, news[day - 1]].join(' | ')} |`);
}

/**
 * The average for each day, with both ends included: for days 3 to 5 it adds three entries and
 * divides by 3.
 */
const newsOf = (from: number, to: number): number => news.slice(from - 1, to).reduce((sum, one) => sum + one, 0) / (to - from + 1);
const GOALS: readonly (readonly [what: string, value: number, least: number, most: number])[] = [
  ['day on which the last stage is won', lastStage, 8, 10],
  ['day on which the last main quest is done', lastQuest, 13, 14],
  ['hours for the longest stage', steps.stage.longest, 0, 60],
  ['hours for the longest other main quest', steps.quest.longest, 0, 48],
  ['new things on day 1', newsOf(1, 1), 60, Infinity],
  ['new things on day 2', newsOf(2, 2), 6, Infinity],
  ['new things a day on days 3 to 5', newsOf(3, 5), 5, Infinity],
  ['new things a day on days 6 to 8', newsOf(6, 8), 3, Infinity],
  ['open shops', openShops().length, 9, Infinity],
  ['open halls', openHalls().length, 6, Infinity],
  ["heroes' share of the coins on day 1, in percent", share, 0, 20],
];
say('');
for (const [what, value, least, most] of GOALS) {
  const isMet = value >= least && value <= most;
  // Rounding is for the eye only. The check uses the exact value, so 20.04 is shown as 20 and
  // still misses a limit of 20.
  say(`${isMet ? 'fine  ' : 'MISSED'} ${what}: ${+value.toFixed(1)} (${least} to ${most})`.replace(' to Infinity', ' or more'));
  // Only the exit code is set here, so the remaining goals are still printed.
  if (!isMet) process.exitCode = 1;
}
// Ends with the code set above, even if timers or connections would keep the process alive.
process.exit();
