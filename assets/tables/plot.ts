/*
 * Turns a list of small stories into the rows of plots, their tasks and their dialogues, and a
 * second, separate list into the quests of the business books. A story's id ties its tables
 * together: it marks the plot and its opening dialogue, the number after it marks the closing one,
 * and task and line ids are multiples of it. Speakers' names are looked up in the customer and
 * hero lists, so a story holds only ids and spoken lines.
 */
import { CDBusinessBookQuest, CDCustomer, CDHeroBase, CDMainPlot, CDMainQuest, CDPlotQuest, CDPlotTalk } from '../../src/data/excel';
import {
  E_ActivateType,
  E_BIZCustomerType,
  E_BIZDeviceType,
  E_BIZVenueType,
  E_HeroConfigId,
  E_JumpType,
  E_ResId,
  E_RewardType,
  E_TaskCountType,
  E_TaskType,
} from '../../src/shared/enums';
import { gapless, rows } from '../../tools/tables/rows';
import { levelName, smallLevel } from './chapter';
import { CUSTOMERS } from './customer';
import { levelOf } from './device';
import { HEROES } from './heroes';
import { RESOURCES, REWARDS, resources, rewards } from './rewards';

const who = E_BIZCustomerType;
const { PopUpDialogue, ClickDialogue, ClickDialogueReward, ClickCustomerProject } = E_ActivateType;

/**
 * Spread over the finished row as it stands, so the fields must bear the names of the table's
 * columns, and whatever is given here wins over the defaults.
 */
interface Task {
  readonly questType: E_TaskType;
  readonly questText: string;
  readonly param?: number[];
  /**
   * Counts as 1 when left out. Do not write undefined instead, because the spread would put that
   * over the default.
   */
  readonly target?: number;
  readonly skip: E_JumpType;
  readonly windowParam?: number;
}

/**
 * Give it either a customer or a hero: the choice decides who speaks, and a hero also changes the
 * reward.
 */
interface Plot {
  /**
   * Keep the following number free as well, since it belongs to the closing dialogue. Tasks take
   * the id times ten, so plot 5 has task 51, and there is room for nine before the numbers of the
   * next id.
   */
  readonly id: number;
  /** Main quest after which it starts. */
  readonly after: number;
  readonly how: E_ActivateType;
  readonly customer?: E_BIZCustomerType;
  readonly hero?: E_HeroConfigId;
  readonly wish: string;
  readonly short: string;
  /** Lines of the dialogues; those with a dash are the player's. */
  readonly opening: string[];
  /**
   * Leave it out if there is none. An empty list still counts as present, and the plot would then
   * point to a dialogue without lines.
   */
  readonly closing?: string[];
  readonly tasks?: Task[];
  /**
   * Adds one item as a produce reward, numbered 60000 plus this: project 1000 gives item 61000.
   */
  readonly project?: number;
}

/**
 * Plots 5 and 10 are listed as needed by the export below, so they have to keep their ids.
 */
export const PLOTS: Plot[] = [
  {
    id: 5,
    after: 6,
    how: ClickDialogue,
    customer: who.Niumowang,
    wish: '牛魔王想要一张自己和擂台的合影。',
    short: '给擂台拍张照片',
    opening: ['馆长，我今天状态特别好。', '- 看出来了，你把门框撞歪了。', '快，趁现在，给我在擂台上拍一张！'],
    closing: ['拍得不错！……我的角怎么没拍全？'],
    tasks: [
      {
        questType: E_TaskType.PhotoDevice,
        questText: '拍下正在擂台上练拳的顾客',
        param: [1, E_BIZDeviceType.BoxingRing],
        skip: E_JumpType.FightHall,
      },
    ],
  },
  {
    id: 10,
    after: 8,
    how: PopUpDialogue,
    customer: who.XiaoHongMao,
    wish: '小红帽去外婆家的路被恶霸堵住了。',
    short: '打通去外婆家的路',
    opening: ['馆长，路口有一群铁皮人，我过不去了。', '- 别怕，我去和他们讲讲道理。', '用拳头讲吗？'],
    closing: ['路通了！外婆让我给你带了蛋糕。'],
    tasks: [
      { questType: E_TaskType.PassBossLevel, questText: `通过${levelName(1, 2)}`, param: [smallLevel(1, 2)], skip: E_JumpType.Explore },
    ],
  },
  {
    id: 20,
    after: 13,
    how: ClickCustomerProject,
    customer: who.ChouXiaoYa,
    project: 1000,
    wish: '丑小鸭想学会静下心来。',
    short: '为丑小鸭安排冥想指导',
    opening: ['他们都说我飞不起来……', '- 先坐下，深呼吸。', '听说这里有冥想指导？我想试试。'],
    closing: ['我好像……听见翅膀的声音了。'],
    tasks: [
      {
        questType: E_TaskType.DeviceProjectLevel,
        questText: '研究冥想指导',
        param: [1000],
        skip: E_JumpType.DeviceProject,
        windowParam: 1000,
      },
    ],
  },
  {
    id: 30,
    after: 19,
    how: ClickDialogue,
    hero: E_HeroConfigId.LiBai,
    wish: '李白想找个能喝酒也能练剑的地方。',
    short: '给李白准备一台饮料机',
    opening: ['此处灯火通明，可有好酒？', '- 只有运动饮料。', '……也行，先来三百杯。'],
    closing: ['好饮料！从今天起，我就住在你这儿了。'],
    tasks: [
      {
        questType: E_TaskType.UnlockDevice,
        questText: '建造饮料机',
        param: [levelOf(E_BIZDeviceType.DrinksMachine, 1)],
        skip: E_JumpType.CharityChamberDevice,
      },
    ],
  },
  {
    id: 40,
    after: 25,
    how: ClickDialogueReward,
    customer: who.Zhubajie,
    wish: '猪八戒只是路过。',
    short: '听猪八戒把话说完',
    opening: ['馆长，我问一句，你们管饭吗？', '- 不管。', '那我送你一袋金币，你再考虑考虑。'],
  },
];

/**
 * Gives an empty name when the list has no such id, so a wrong id does not stop the build here.
 */
const nameOf = (customer: number | undefined, hero: number | undefined): string =>
  (customer ? CUSTOMERS : HEROES).find(({ id }) => id === (customer ?? hero))?.name ?? '';

/**
 * The type is the dialogue's number, and the lines count on from a hundred times that. The three
 * opening lines of plot 5 are 501 to 503, with the end mark on 503 alone, and its closing line is
 * 601. A hundredth line would take an id past that block. Without lines there are no rows, which
 * is how a plot without a closing passes through.
 */
const dialogue = (type: number, { customer, hero }: Plot, lines: string[]) =>
  lines.map((line, i) => {
    // The space belongs to the mark: a dash alone leaves the line with the customer or hero. Both
    // characters are cut from the text afterwards.
    const mine = line.startsWith('- ');
    // The talker type is 0 for the player, 1 for a customer and 2 for a hero, and the sender's id
    // is written as a string.
    const speaker = mine
      ? { talkerType: 0, senderId: '0', name: '馆长' }
      : { talkerType: customer ? 1 : 2, senderId: `${customer ?? hero}`, name: nameOf(customer, hero) };
    return { id: type * 100 + i + 1, type, endMark: i === lines.length - 1 ? 1 : 0, ...speaker, text: mine ? line.slice(2) : line };
  });

/** The business books: what the quests of each one ask for. */
const BOOKS: [text: string, type: E_TaskType, target: number, skip: E_JumpType][][] = [
  [
    ['招揽20位顾客', E_TaskType.RecruitCustomer, 20, E_JumpType.Mansion],
    ['主楼评级达到2级', E_TaskType.BusinessLevel, 2, E_JumpType.Mansion],
    ['格斗家升级5次', E_TaskType.HeroLevelUpCount, 5, E_JumpType.Hero],
  ],
  [
    ['招揽100位顾客', E_TaskType.RecruitCustomer, 100, E_JumpType.Mansion],
    ['主楼评级达到3级', E_TaskType.BusinessLevel, 3, E_JumpType.Mansion],
    ['完成5次专项训练', E_TaskType.ScheduleTraining, 5, E_JumpType.SpecialTraining],
  ],
];

/**
 * Each plot gives 50 diamonds, and beside them either the hero himself or two of CoinMin10. Tasks
 * and talk lines are flattened from the same list, so a new plot needs no entry elsewhere in these
 * tables.
 */
export default [
  rows(
    CDMainPlot,
    PLOTS.map(({ id, after, how, customer = 0, hero = 0, wish, short, closing, project }) => ({
      startPlotId: id,
      produceCriteria: after,
      produceType: how,
      customer,
      hero,
      produceVenue: E_BIZVenueType.FightHall,
      text: wish,
      questText: short,
      endPlotId: closing ? id + 1 : 0,
      // A hero joins when his wish has come true.
      ...rewards([E_ResId.Diamond, 50], hero ? [hero, 1, E_RewardType.Hero] : [E_ResId.CoinMin10, 2]),
      ...(project ? { produceRewardItem: 60000 + project, produceRewardNum: 1 } : {}),
    })),
    {
      refers: { produceCriteria: CDMainQuest, customer: CDCustomer, hero: CDHeroBase },
      rewards: [REWARDS, [null, 'produceRewardItem', 'produceRewardNum']],
      needs: [5, 10],
      // Plot 5 closes with dialogue 6, so a plot with id 6 would be reported. An end id of 0
      // matches no plot and passes.
      check: ({ endPlotId }, all) => all.some((row) => row.startPlotId === endPlotId) && 'its closing dialogue is another plot',
    },
  ),
  rows(
    CDPlotQuest,
    PLOTS.flatMap(({ id, tasks = [] }) =>
      tasks.map((task, i) => ({ id: id * 10 + i + 1, plotId: id, target: 1, countType: E_TaskCountType.History, ...task })),
    ),
    { refers: { plotId: CDMainPlot } },
  ),
  rows(
    CDPlotTalk,
    PLOTS.flatMap((plot) => [...dialogue(plot.id, plot, plot.opening), ...dialogue(plot.id + 1, plot, plot.closing ?? [])]),
    { check: (row, all) => !row.endMark && !all.some((one) => one.type === row.type && one.id > row.id) && 'the dialogue has no end' },
  ),
  rows(
    CDBusinessBookQuest,
    BOOKS.flatMap((quests, book) =>
      gapless(quests.length, (n) => {
        // The count starts at 1 and the list at 0, hence the shift.
        const [questText, questType, target, skip] = quests[n - 1];
        // The first book has quests 101 to 103, the second 201 to 203. Rewards grow with the book,
        // not the quest: 20 diamonds and 2000 coins for each quest of the first, twice that in the
        // second.
        return {
          id: (book + 1) * 100 + n,
          bookId: book + 1,
          questText,
          questType,
          target,
          skip,
          countType: E_TaskCountType.History,
          ...resources([E_ResId.Diamond, 20 * (book + 1)], [E_ResId.Coin, 2000 * (book + 1)]),
        };
      }),
    ),
    { rewards: [RESOURCES] },
  ),
];
