// What the player's records cost at login, at a resync and at each reply.
import { CallLater } from '../src/api/timer/CallLater';
import { E_Player, Player } from '../src/data/struct';
import { bench, benchHeap } from './bench';

const NOW = 1_700_000_000_000;

/** An object with `count` members from `first` on. */
function keyed<V>(first: number, count: number, value: (id: number) => V): Record<number, V> {
  // Numeric keys turn into strings: keyed(1001, 2, (id) => id * 7) gives { '1001': 7007, '1002':
  // 7014 }, and a count of 0 gives an empty object.
  return Object.fromEntries(Array.from({ length: count }, (_, i) => [first + i, value(first + i)]));
}

/**
 * Odd ids have a recvTime and even ones 0, so both cases occur: 901 gets value 901 % 9 = 1 and
 * NOW, 902 gets 2 and 0.
 */
const task = (taskId: number): object => ({ taskId, value: taskId % 9, recvTime: taskId % 2 ? NOW : 0 });
const stationed = { accreditTime: NOW, accreditHero: { 0: 1001, 1: -1 }, accreditInfo: { 1001: { heroId: 1001, lastRecvTime: NOW } } };

/** Everything that a player of the last levels owns, with as many resources and pieces of equipment as asked for. */
function veteran(resources: number, pieces: number): object {
  // The heroes 1001 to 1100 name pieces up to 1100 + 300 = 1400 in their four slots, so it takes
  // 400 pieces for all these ids to exist. In passLog 32 entries share a first number: i = 999
  // gives 999 >> 5 = 31 and 999 & 31 = 7, thus '32-7-1'.
  return {
    playerId: 'p1',
    playerInfo: { createTime: NOW, nickname: '馆长', level: 120 },
    res: keyed(1001, resources, (id) => id * 7),
    property: keyed(1, 40, (id) => id * 100),
    heroMgr: {
      hero: keyed(1001, 100, (configId) => ({
        configId,
        starLevel: 5,
        level: 300,
        subStarLevel: 2,
        workLevel: 20,
        heroAgent: { experience: 900, tag: { 3: 3, 8: 8 } },
        equip: { 1: configId, 2: configId + 100, 3: configId + 200, 4: configId + 300 },
      })),
      heroEquipMgr: {
        heroEquip: keyed(1001, pieces, (id) => ({
          id,
          configId: 40_000 + (id % 90),
          level: 20,
          quenchLevel: 5,
          heroId: 1001 + (id % 100),
          randomSkill: { 1: 12, 2: 40 },
          randomAttr: keyed(1, 4, (slot) => ({ attrType: 2, attrId: 200 + slot, attrValue: id })),
        })),
      },
    },
    business: {
      venue: keyed(0, 6, (id) => ({
        id,
        unlockTime: NOW,
        accreditMgr: stationed,
        device: keyed(id * 1000, 60, (device) => ({ id: device, showLevel: 20, unlockTime: keyed(1, 20, () => NOW) })),
      })),
      customerMgr: { typeInfo: keyed(1001, 80, (id) => ({ id, favorability: 900, receivedLevelMap: keyed(1, 8, () => 1) })) },
      streetMgr: {
        building: keyed(1, 10, (id) => ({
          id,
          level: 90,
          unlockTime: NOW,
          accreditMgr: stationed,
          workMgr: { scheduleTime: NOW, workHero: { 0: 1002, 1: 1003 } },
          heroTask: { heroId: 1004, taskGroupId: 5, taskInfo: keyed(1, 3, task) },
        })),
      },
      allDeviceLevel: keyed(1, 2000, () => NOW),
    },
    chapter: { chapterId: 20, passLog: Object.fromEntries(Array.from({ length: 1000 }, (_, i) => [`${1 + (i >> 5)}-${i & 31}-1`, NOW])) },
    taskMgr: { mainTask: keyed(900, 3, task), dailyTask: keyed(1, 12, task), achievementTaskRewardLog: keyed(1, 400, () => NOW) },
    messageMgr: {
      heroMessage: keyed(1001, 100, (senderId) => ({ senderId, messageList: keyed(1, 5, (id) => ({ sectionId: id, createTime: NOW })) })),
    },
  };
}

/**
 * Made once, outside the measured function, which reads the text anew in each run, so that
 * JSON.parse counts too.
 */
const reply = JSON.stringify({ player: veteran(3000, 2300) });
// The former player keeps his records, as at each new login.
bench(`a login reply of ${(reply.length / 1e6).toFixed(1)} MB`, () => Player.create().parse(JSON.parse(reply).player, true), {
  limitMs: 100,
});

const player = Player.create(veteran(20_000, 400));
const fresh = player.clone();
const compare = (): void => {
  if (fresh.getCompareInfo(player)) throw new Error('there is no difference');
};
// Has to run before the benchmarks that change amounts: they move resource 1025 of the player,
// while the clone still holds 1025 * 7 = 7175, and compare would throw.
bench('comparing two equal players', compare, { limitMs: 2 });
// The server makes one for each answer.
benchHeap('the same', compare, 100, 400_000);

/**
 * Both benchmarks below count on from here, so each run brings an amount that the player doesn't
 * hold yet. With a constant only the first run would change anything.
 */
let amount = 0;
bench('one changed amount', () => {
  player.processUpdate([E_Player.RES, 1025, ++amount, 0]);
  CallLater.sysCallLater.update();
});
bench('resync of a player with one changed amount', () => {
  fresh.putRes(1025, ++amount);
  // Applying the difference makes the two equal again, so the next run starts from a single new
  // one: if the player holds 500, fresh gets 501 and the update takes the player there.
  player.processUpdate(fresh.getCompareInfo(player));
  CallLater.sysCallLater.update();
});
