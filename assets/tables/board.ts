import {
  CDBlockBuilding,
  CDDeviceArea,
  CDItemType,
  CDMiniWorldBasic,
  CDMiniWorldBoard,
  CDMiniWorldCellType,
  CDMiniWorldConst,
  CDMiniWorldEvent,
  CDMiniWorldFunny,
  CDMiniWorldLimitAct,
  CDMiniWorldLimitActBasic,
  CDMiniWorldQuest,
  CDMiniWorldQuestReward,
  CDShopGoods,
  CDVenue,
} from '../../src/data/excel';
import {
  E_JumpType,
  E_MGChessboardType,
  E_MiniWorldCellType,
  E_MiniWorldConstant,
  E_MiniWorldEventType,
  E_ResId,
  E_TaskCountType,
  E_TaskType,
} from '../../src/shared/enums';
import { countsAsMissing, gapless, rows } from '../../tools/tables/rows';
import { goods } from './goods';
import { items, RESOURCES, REWARDS, resources, rewards, rewardsAs } from './rewards';

const { Diamond, Coin, Book, EnergyShards, StarSoul, Dice, DrawCoupon, DrawCouponSenior } = E_ResId;
const C = E_MiniWorldCellType;

/** The kinds by the letters of the boards below. */
const KINDS: Readonly<Record<string, readonly [kind: E_MiniWorldCellType, name: string, tips: string]>> = {
  S: [C.Start, '起点', '经过或停留都能领取收益'],
  J: [C.Prison, '星际监狱', '路过看看，别进去'],
  I: [C.Imprison, '抓捕', '停在这里会被送进星际监狱'],
  P: [C.Park, '公园', '歇歇脚，捡到一点零钱'],
  K: [C.KickTheGuild, '踢馆', '去别人的武馆挑战一场'],
  E: [C.RandomEvent, '随机事件', '好事坏事，全凭运气'],
  G: [C.Defense, '护盾', '获得一个护盾，挡住一次踢馆'],
  T: [C.Tax, '税务所', '缴纳一笔税金'],
  Q: [C.QuantumTax, '量子税', '看不见的税，也要交'],
  F: [C.HappyFund, '欢乐基金', '存入一笔钱，参加小游戏赢回来'],
  D: [C.DeviceArea, '设施区', '设施越好，收益越高'],
  X: [C.Transportation, '传送门', '去另一张棋盘走走'],
  B: [C.BlockBuilding, '街区店铺', '收取店铺的收益'],
  Y: [C.BlockParty, '街头派对', '和邻居们热闹一下'],
  M: [C.MassiveCoins, '金币雨', '天上掉下大把金币'],
  R: [C.ResCell, '资源点', '获得一份资源'],
  L: [C.SpecialResCell, '惊喜点', '获得一份稀有资源'],
};

/** Each board from its first cell on, a side a word. Every area of the hall has a cell; the first throw of a new board is a 4. */
const BOARDS: Readonly<Record<E_MGChessboardType, string>> = {
  [E_MGChessboardType.Street_Chessboard]: 'SBRBL BMBRB YBRBL BMBBX',
  [E_MGChessboardType.FightHall_Chessboard]: 'SDGD PDKD JDED IDME',
  [E_MGChessboardType.GravityChamber_Chessboard]: 'SDEGM PDFKE JDRTX IDEGR',
  [E_MGChessboardType.AbilityChamber_Chessboard]: 'SDEGMR PDFKET JDRGXE IDEQRM',
  [E_MGChessboardType.Bathroom_Chessboard]: 'SDEGMRE PDFKETR JDRGXEM IDEQRKL',
  [E_MGChessboardType.TherapyRoom_Chessboard]: 'SDEGMREK PDFKETRG JDRGXEML IDEQRKLF',
};
const cells = Object.entries(BOARDS).flatMap(([board, sides]) => {
  const world = Number(board);
  const letters = [...sides.replaceAll(' ', '')];
  const counts = new Map<string, number>();
  return letters.map((letter, i) => {
    const nth = (counts.get(letter) ?? 0) + 1;
    counts.set(letter, nth);
    return { world, cell: i + 1, letter, nth };
  });
});

const PRIZES: Readonly<Record<string, readonly E_ResId[]>> = {
  R: [Book, EnergyShards, Coin],
  L: [StarSoul, Diamond],
  M: [Coin],
  P: [Coin],
};
/** The area or building that the cell stands for, or what it gives. */
function paramOf({ world, letter, nth }: { world: number; letter: string; nth: number }): number[] {
  if (letter === 'D') return [world * 10 + nth];
  if (letter === 'B') return [nth];
  const prizes = PRIZES[letter];
  return prizes ? [prizes[(nth - 1) % prizes.length]] : [];
}

const T = E_MiniWorldEventType;
const gift = '\n你获得了&&</color>！';
const EVENTS: readonly (readonly [type: E_MiniWorldEventType, title: string, text: string, param: number[], minutes?: number])[] = [
  [T.GetRes, '热心观众', `观众为你的表演打赏，${gift}`, [Coin, 30]],
  [T.GetRes, '旧书摊', `在旧书摊淘到了宝贝，${gift}`, [Book, 30]],
  [T.LoseRes, '器材维修', '沙袋破了一个洞，花掉一笔修理费。', [Coin, 10]],
  [T.Forward, '顺风车', '搭上一辆顺风车，前进3格。', [3]],
  [T.Backward, '忘带钥匙', '钥匙落在更衣室了，后退2格。', [2]],
  [T.ForwardToType, '直达快线', '快线开通，前往最近的金币雨。', [C.MassiveCoins]],
  [T.TimeLimitTask, '限时订单', '在时限内掷出10次骰子，再送5颗骰子。', [10], 60],
  [T.TimeLimitCellReward, '设施大促', '一段时间内，停在设施区的收益提高。', [5000], 30],
  [T.TimeLimitDoubleReward, '双倍时刻', '一段时间内，所有收益翻倍。', [20000], 15],
  [T.TimeLimitExtraRentPlayer, '新邻居', '一位新租客搬进来了，记得去收租。', [1], 60],
];

interface Quest {
  readonly text: string;
  readonly type: E_TaskType;
  readonly target: number;
  readonly param?: number[];
}
/** A quest of each pool a day, the next one open once the one before is done. */
const QUESTS: readonly (readonly Quest[])[] = [
  [
    { text: '掷骰子', type: E_TaskType.MWDiceCount, target: 5 },
    { text: '掷骰子', type: E_TaskType.MWDiceCount, target: 10 },
  ],
  [
    { text: '掷出相同的点数', type: E_TaskType.MWSameDiceCount, target: 2 },
    { text: '停在设施区', type: E_TaskType.MWGoToCell, target: 3, param: [C.DeviceArea] },
  ],
  [
    { text: '经过起点', type: E_TaskType.MWPassCell, target: 2, param: [C.Start] },
    { text: '停在随机事件', type: E_TaskType.MWGoToCell, target: 2, param: [C.RandomEvent] },
  ],
];

const CYCLE = { goodsId: 140001, point: 5, types: [C.DeviceArea, C.KickTheGuild, C.Defense] };

export default [
  rows(
    CDMiniWorldBasic,
    Object.entries(BOARDS).map(([board, sides]) => {
      const id = Number(board);
      return {
        id,
        cellCount: sides.replaceAll(' ', '').length,
        maxDef: Math.max(3, id),
        diceNum: 2,
        eventType: Object.values(T).filter((type) => typeof type === 'number'),
        eventWeight: [30, 15, 10, 10, 10, 5, 8, 7, 5],
        needPopularity: id > 1 ? Math.round(75 * 2 ** (id - 1)) : 0,
        needVenue: id ? [id] : [],
        ...(id ? rewards([Diamond, 100 * id], [Dice, 10]) : {}),
        addDiceMax: id * 5,
        newCells:
          id < 2
            ? []
            : [...new Set(sides)]
                .filter((letter) => letter !== ' ' && !BOARDS[(id - 1) as E_MGChessboardType].includes(letter))
                .map((letter) => KINDS[letter][0]),
      };
    }),
    {
      needs: [0, 1, 2, 3, 4, 5],
      rewards: [REWARDS],
      refers: { needVenue: CDVenue, newCells: CDMiniWorldCellType },
      parallel: [['eventType', 'eventWeight']],
      check: ({ cellCount }) => cellCount % 4 > 0 && 'the sides are not equal',
    },
  ),
  ...[
    { letters: 'D', refersTo: CDDeviceArea },
    { letters: 'B', refersTo: CDBlockBuilding },
    { letters: Object.keys(KINDS).join('').replace(/[DB]/g, ''), refersTo: CDItemType },
  ].map(({ letters, refersTo }) =>
    rows(
      CDMiniWorldBoard,
      cells
        .filter(({ letter }) => letters.includes(letter))
        .map((at) => ({
          id: at.world * 100 + at.cell,
          worldId: at.world,
          cellNum: at.cell,
          cellType: KINDS[at.letter][0],
          cellParam: paramOf(at),
        })),
      { refers: { cellParam: refersTo, cellType: CDMiniWorldCellType } },
    ),
  ),
  rows(
    CDMiniWorldCellType,
    Object.values(KINDS).map(([id, cellType, tips]) => ({ id, cellType, tips })),
    { needs: Object.values(C).filter((kind) => typeof kind === 'number') },
  ),
  rows(
    CDMiniWorldConst,
    [
      { id: 301, name: '寻宝收益（分钟）', paramArr: [30, 15, 5] },
      { id: 311, name: '踢馆胜利收益（分钟）', param: 20 },
      { id: 312, name: '踢馆失败收益（分钟）', param: 3 },
      { id: E_MiniWorldConstant.DeviceRewardRatio, name: '设施区收益（分钟）', param: 10 },
      { id: 603, name: '租金（分钟）', param: 5 },
      { id: E_MiniWorldConstant.defendAddHp, name: '守方血量加成', param: 2000 },
      { id: 801, name: '基金初始奖池', param: 100000 },
      { id: 901, name: '棋盘行人上限', paramArr: [4, 6, 8, 10, 12] },
      { id: 1001, name: '第一张棋盘首次点数', param: 4 },
      { id: 1002, name: '第二张棋盘首次点数', param: 4 },
      { id: E_MiniWorldConstant.PassportRewardAdd, name: '令牌收益加成', param: 1000 },
      { id: E_MiniWorldConstant.PassportDiceAdd, name: '令牌骰子上限', param: 10 },
      { id: E_MiniWorldConstant.PassportStartPointAdd, name: '令牌起点加成', param: 5000 },
    ],
    { needs: [E_MiniWorldConstant.defendAddHp, 901], check: (row) => row.id !== E_MiniWorldConstant.defendAddHp && countsAsMissing(row) },
  ),
  rows(
    CDMiniWorldEvent,
    EVENTS.map(([eventType, title, text, param1, duration = 0], i) => ({
      id: i + 1,
      weight: 10,
      eventType,
      duration,
      param1,
      title,
      text,
    })),
    { check: ({ text }) => text.includes('&&') !== text.includes('</color>') && 'the reward opens a colour that the text closes' },
  ),
  rows(
    CDMiniWorldFunny,
    (
      [
        [1, 2000],
        [2, 1500],
        [3, 1000],
        [10, 400],
        [50, 50],
      ] as const
    ).map(([rank, share], i) => ({ id: i + 1, rank, rewardNum: [share] })),
    { gapless: ['id'] },
  ),
  rows(
    CDMiniWorldQuest,
    QUESTS.flatMap((pool, randPool) =>
      pool.map(({ text, type, target, param = [] }, i) => ({
        questId: (randPool + 1) * 10 + i,
        randPool: randPool + 1,
        countType: E_TaskCountType.Open,
        questType: type,
        param,
        target,
        questTypeTxt: text,
        ...resources([Dice, 3 + randPool]),
        rewardPoint: 10 * (randPool + 1),
        skip: E_JumpType.Monopoly,
        needNimiLevel: 1,
      })),
    ),
    { rewards: [RESOURCES], check: ({ rewardPoint }) => !rewardPoint && 'no points' },
  ),
  rows(
    CDMiniWorldQuestReward,
    gapless(6, (id) => {
      const { rewardType: itemType, ...items } = rewards(id % 2 ? [Dice, 5 * id] : [DrawCoupon, id]);
      return { id, point: id * 60, itemType, ...items };
    }),
    { gapless: ['id'], rewards: [['itemType', 'rewardItem', 'rewardNum']], check: (_, all) => all.length !== 6 && 'the bar has six boxes' },
  ),
  ...goods(140, [{ id: CYCLE.goodsId, name: '探险者奖励', yuan: 68, gives: items(Diamond, 680), stock: 1 }]),
  rows(
    CDMiniWorldLimitActBasic,
    [
      {
        id: 1,
        duration: 7 * 24 * 60,
        cdTime: 24 * 60,
        point: CYCLE.point,
        type: CYCLE.types,
        nextId: 1,
        goodsId: CYCLE.goodsId,
        finalRewardId: DrawCouponSenior,
      },
    ],
    { refers: { nextId: CDMiniWorldLimitActBasic, goodsId: CDShopGoods, type: CDMiniWorldCellType, finalRewardId: CDItemType } },
  ),
  rows(
    CDMiniWorldLimitAct,
    gapless(12, (level) => ({
      id: 100 + level,
      cycle: 1,
      giftLevel: level,
      point: 20 * level + 5 * level * level,
      ...rewards(level % 3 ? [Dice, 5] : [DrawCoupon, level]),
      ...rewardsAs('advanceRewardType', 'advanceReward', 'advanceRewardNum', [level % 3 ? [Diamond, 60] : [DrawCouponSenior, level]]),
    })),
    { rewards: [REWARDS, ['advanceRewardType', 'advanceReward', 'advanceRewardNum']], refers: { cycle: CDMiniWorldLimitActBasic } },
  ),
];
