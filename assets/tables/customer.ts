/*
 * Builds the rows of the customer tables, of the phone conversations and of the friendship levels.
 * Each entry of CUSTOMERS is joined with its skill texts from SKILLS and its unlock condition from
 * CONDITIONS when the customer rows are made, so those two lists are keyed by the same
 * enumerations as the entries. Conversations are written as plain lines; `talk` numbers and links
 * them, and `leadsOn` checks the finished rows. Star, level and roster rows are computed from
 * their counters. Everything leaves through the default export, one `rows` call for each table;
 * CUSTOMERS and FRIENDSHIP are exported as well.
 */
import {
  CDCheerOn,
  CDCustomer,
  CDCustomerHandbook,
  CDCustomerLabel,
  CDCustomerLevel,
  CDCustomerMassage,
  CDCustomerRoster,
  CDCustomerRosterPoint,
  CDCustomerSkill,
  CDCustomerStar,
  CDHeroBase,
  CDHeroMassage,
  CDItemType,
  CDMassageType,
} from '../../src/data/excel';
import type { Row } from '../../src/data/table';
import {
  E_BIZCustomerSkillType,
  E_BIZCustomerType,
  E_BIZCustomerUnlockCondition,
  E_BIZDeviceType,
  E_BIZStreetBuilding,
  E_BIZVenueType,
  E_HeroCamp,
  E_HeroConfigId,
  E_MessageType,
  E_PlayerPropertyId,
  E_ResId,
} from '../../src/shared/enums';
import { gapless, rows } from '../../tools/tables/rows';
import { deviceOf } from './device';
import { GIFTS } from './items';
import { RESOURCES, resources } from './rewards';

const who = E_BIZCustomerType;
const hero = E_HeroConfigId;
/**
 * The talks take their message type from here. In the customer rows below, the parameter `kind` of
 * the skill lookup and of the check hides this constant and means a skill type instead.
 */
const kind = E_MessageType;
/**
 * The skill table counts its ids from 1 up to `EnumCount - 1`, so the skill types have to stay
 * numbered without holes and EnumCount has to stay last.
 */
const skill = E_BIZCustomerSkillType;

/**
 * The position gives the id: the first text is label 1, the eighth is label 8. A text put in the
 * middle would shift the ids of those after it, so new ones belong at the end.
 */
const LABELS = ['上班族', '学生', '江湖人', '贵族', '艺术家', '科学家', '神仙', '童话人物'];
/**
 * The names are tied to the texts by order alone: WORKER is 1, STUDENT 2, and so on to FAIRY, 8.
 * Change both lists together.
 */
const [WORKER, STUDENT, OUTLAW, NOBLE, ARTIST, SCIENTIST, GOD, FAIRY] = LABELS.map((_, i) => i + 1);

/** Time of day, and that a list of shops follows. */
const NIGHT = [1, 2, 2];

/** What the skills say, and their parameters. */
const SKILLS: Partial<Record<E_BIZCustomerSkillType, [desc: string, p: number[]]>> = {
  [skill.GiveTip]: ['离开时多给一些小费', [2, 1]],
  [skill.VenueUseDeviceDrop]: ['使用沙袋时，有几率付四倍的金币', [E_BIZDeviceType.Sandbag, 0, 1000, 4, E_ResId.Coin, 300]],
  [skill.VenueUseDeviceDropNumRes]: ['使用沙袋时，有几率多付一份格斗书', [E_BIZDeviceType.Sandbag, 0, 1000, 1, E_ResId.Book, 300]],
  [skill.VenueConsumeGiveRes]: ['在格斗馆用格斗书付账时，有几率付四倍', [E_BIZVenueType.FightHall, 0, 1000, 4, E_ResId.Book, 300]],
  [skill.RecruitRecoverHuoLi]: ['到店时，有几率恢复馆长的活力', [2000, 1, 200, 0]],
  [skill.RecruitGiveRes]: ['到店时，有几率当场送上见面礼', [1000, 3, 0, 100]],
  [skill.LeaveVenueGiveRes]: ['离开格斗馆时，有几率再付三份钱', [E_BIZVenueType.FightHall, 0, 1000, 3, 0, 100]],
  [skill.RecruitCampHeroGiveRes]: ['有驱魔系格斗家派驻时，有几率付双倍的钱', [E_HeroCamp.Exorcist, 1000, 2, 300]],
  [skill.RecruitGotoStreet]: ['更喜欢去街区逛逛', [1000, 300]],
  [skill.RecruitCustomer]: ['到店时，有几率带来一位朋友', [1000, 1, 2, 100, 0]],
  [skill.StreetConsumeGiveRes]: ['在街区消费时，有几率付三倍的钱', [1000, 3, 300]],
  [skill.StreetBuildingConsumeGiveRes]: ['在书店消费时，有几率付双倍的钱', [E_BIZStreetBuilding.BookStore, 0, 2000, 2, 300]],
  [skill.StreetBuildingGoodPlanGiveRes]: ['在经营策略选对的店铺，有几率付三倍的钱', [2000, 3, 300]],
  [skill.DayNightWeatherMoodGiveRes]: [
    '晚上在酒吧消费时，有几率付双倍的金币',
    [NIGHT, E_BIZStreetBuilding.Bar, 0, 2, E_ResId.Coin, 1000].flat(),
  ],
  [skill.SureToVisitStreetBuilding]: ['一定会去烧烤摊', [E_BIZStreetBuilding.Barbecue]],
  [skill.SureToVisitVenue]: ['一定会去温泉浴室和理疗室', [4, 5]],
};

/**
 * The part of a customer that is written by hand. Weight, income bonus, gifts and unlock condition
 * are worked out or looked up when the row is made.
 */
interface Customer {
  readonly id: E_BIZCustomerType;
  readonly name: string;
  /**
   * From 1 to STARS. A higher star raises the income bonus and lowers the weight of the customer.
   */
  readonly starLevel: number;
  /**
   * Numbers counted from 1, as in LABELS; the customer table refers them to the label table.
   */
  readonly label: number[];
  readonly petPhrase: string;
  /**
   * One hero, who becomes the single entry of `needHeroId`.
   */
  readonly friend: E_HeroConfigId;
  /**
   * Three at most, the first being GiveTip: the row has three skill slots, and a fourth skill
   * would be dropped without a message.
   */
  readonly skills: E_BIZCustomerSkillType[];
}

/**
 * Puts GiveTip before the skills passed in, so it lands in slot `s1` for whoever is made here, and
 * two slots remain for skills of one's own.
 */
const customer = (
  id: E_BIZCustomerType,
  name: string,
  starLevel: number,
  label: number[],
  petPhrase: string,
  friend: E_HeroConfigId,
  ...skills: E_BIZCustomerSkillType[]
): Customer => ({ id, name, starLevel, label, petPhrase, friend, skills: [skill.GiveTip, ...skills] });

/**
 * Conditions stay out of these entries: a customer without one in CONDITIONS gets `None`. A skill
 * used here needs its text and parameters in SKILLS.
 */
export const CUSTOMERS: readonly Customer[] = [
  customer(who.Huasheng, '华生', 1, [SCIENTIST], '我的朋友说，你昨天没练腿。', hero.FuErMoSi, skill.RecruitCampHeroGiveRes),
  customer(who.Niumowang, '牛魔王', 1, [GOD, OUTLAW], '这木桩，扛得住我一拳吗？', hero.SunWuKong, skill.VenueUseDeviceDropNumRes),
  customer(who.Tangjihede, '堂吉诃德', 1, [NOBLE], '风车？那是我的陪练！', hero.HuaMuLan, skill.StreetBuildingGoodPlanGiveRes),
  customer(who.Zixiaxianzi, '紫霞仙子', 2, [GOD], '我的意中人，会踩着跑步机来娶我。', hero.SunWuKong, skill.RecruitGotoStreet),
  customer(who.Zhubajie, '猪八戒', 1, [GOD, WORKER], '先吃饱，再减肥。', hero.SunWuKong, skill.VenueConsumeGiveRes),
  customer(
    who.Shaheshang,
    '沙和尚',
    1,
    [GOD, WORKER],
    '大师兄说得对，二师兄也说得对。',
    hero.SunWuKong,
    skill.RecruitGiveRes,
    skill.LeaveVenueGiveRes,
  ),
  customer(who.XiaoHongMao, '小红帽', 1, [FAIRY, STUDENT], '外婆让我来学防身术。', hero.AnTuSheng, skill.RecruitCustomer),
  customer(who.ChouXiaoYa, '丑小鸭', 1, [FAIRY, STUDENT], '总有一天，我会飞起来的。', hero.AnTuSheng, skill.RecruitRecoverHuoLi),
  customer(who.Luozhuanghuangdi, '新衣皇帝', 2, [FAIRY, NOBLE], '我的运动服，聪明人才看得见。', hero.AnTuSheng, skill.StreetConsumeGiveRes),
  customer(who.Hamuleite, '哈姆雷特', 2, [NOBLE, ARTIST], '练，还是不练，这是个问题。', hero.LiBai, skill.DayNightWeatherMoodGiveRes),
  customer(who.Luomiou, '罗密欧', 2, [ARTIST], '阳台太高？所以我来练攀爬。', hero.LiBai, skill.RecruitGotoStreet),
  customer(who.Zhuliye, '朱丽叶', 2, [ARTIST], '他今天又迟到了。', hero.LiBai, skill.RecruitCustomer),
  customer(who.Dayu, '大禹', 3, [WORKER], '路过三次了，这次一定进来。', hero.PanGu, skill.VenueConsumeGiveRes, skill.StreetConsumeGiveRes),
  customer(who.Zhanzhao, '展昭', 2, [OUTLAW, WORKER], '今天休假，只抓肌肉。', hero.BaoZheng, skill.VenueUseDeviceDrop),
  customer(who.Wudalang, '武大郎', 1, [WORKER], '来个炊饼？练完就饿了。', hero.WuSong, skill.SureToVisitStreetBuilding),
  customer(
    who.Huangzhong,
    '黄忠',
    3,
    [OUTLAW],
    '老了？你问问这张弓。',
    hero.GuanYu,
    skill.VenueUseDeviceDropNumRes,
    skill.RecruitRecoverHuoLi,
  ),
  customer(
    who.Yuantiangang,
    '袁天罡',
    3,
    [SCIENTIST, GOD],
    '我算到你会给我打折。',
    hero.FuXi,
    skill.RecruitGotoStreet,
    skill.StreetConsumeGiveRes,
  ),
  customer(who.Huatuo, '华佗', 3, [SCIENTIST], '闪了腰？我这儿有五禽戏。', hero.CaoCao, skill.SureToVisitVenue),
  customer(
    who.Mengnalisha,
    '蒙娜丽莎',
    4,
    [ARTIST, NOBLE],
    '我笑什么？你猜。',
    hero.FanGao,
    skill.StreetConsumeGiveRes,
    skill.RecruitCustomer,
  ),
  customer(
    who.Taiyizhenren,
    '太乙真人',
    4,
    [GOD],
    '我徒弟又把火轮开进来了？',
    hero.NeZha,
    skill.RecruitCustomer,
    skill.VenueConsumeGiveRes,
  ),
  customer(
    who.Tesila,
    '特斯拉',
    4,
    [SCIENTIST],
    '你们的灯光，可以更亮。',
    hero.AiDiSheng,
    skill.VenueUseDeviceDrop,
    skill.SureToVisitVenue,
  ),
  customer(who.Wanglun, '王伦', 2, [OUTLAW], '我的山头……被人占了。', hero.WuSong, skill.RecruitGotoStreet),
  customer(
    who.Boer,
    '玻尔',
    3,
    [SCIENTIST],
    '我既在跑步机上，又不在。',
    hero.AiYinSiTan,
    skill.RecruitRecoverHuoLi,
    skill.SureToVisitVenue,
  ),
  customer(who.Kongyiji, '孔乙己', 1, [STUDENT, WORKER], '练功的事，怎么能算累？', hero.LiBai, skill.StreetBuildingConsumeGiveRes),
];

/** What brings a customer as soon as it is reached. */
const CONDITIONS: Partial<Record<E_BIZCustomerType, [condition: E_BIZCustomerUnlockCondition, conditionArg: number[]]>> = {
  [who.Niumowang]: [E_BIZCustomerUnlockCondition.DeviceLevel, [deviceOf(E_BIZDeviceType.WoodenDummy), 1]],
  [who.Zhuliye]: [E_BIZCustomerUnlockCondition.BuildingLevel, [1, 1]],
};

/**
 * Sets how far the star table, the qualities of the friendship levels and the roster points count.
 * Customers with a higher star than this would find no row in them.
 */
const STARS = 4;
/**
 * One title for each friendship level, so the length sets the number of levels: 8 titles for 4
 * qualities make 32 rows. The experience grows with the square of the position; the dearest row
 * now needs 7 * 7 * 60 * 4 = 11760. A tenth title would need 9 * 9 * 60 * 4 = 19440 and fail the
 * check, which allows 19000.
 */
export const FRIENDSHIP = ['初次见面', '点头之交', '有说有笑', '常来常往', '无话不谈', '铁杆老友', '生死之交', '一家人'];

/**
 * A line of a conversation before it has a number. `talk` derives the number and the links from
 * its place in the list.
 */
interface Line {
  /**
   * `contact` stands for the customer or hero whose id is given to `talk`; the player is written
   * as sender '0'.
   */
  readonly from: 'player' | 'contact';
  /**
   * Left empty where the player picks one of two answers, as the answers then carry the words.
   */
  readonly text: string;
  /**
   * Both or none, since the row has exactly two options.
   */
  readonly answers?: readonly [string, string];
}
/**
 * The other side has no answers to offer, so its lines always lead straight on.
 */
const they = (text: string): Line => ({ from: 'contact', text });
/**
 * The type allows no answers or exactly two. An empty list becomes undefined, because an empty
 * array counts as true and `talk` would then write options without texts.
 */
const you = (text: string, ...answers: [] | [string, string]): Line => ({
  from: 'player',
  text,
  answers: answers.length ? answers : undefined,
});

/** A conversation: both answers lead on to the next line, and the last line ends it. */
const talk = <K extends 'customerId' | 'heroId'>(
  column: K,
  id: number,
  type: E_MessageType,
  sectionId: number,
  name: string,
  lines: Line[],
) =>
  lines.map(({ from, text, answers }, i) => {
    // Section and place make the id: the second line of section 1001 is 100102. A talk may have 99
    // lines before its numbers run into those of the next section.
    const line = sectionId * 100 + i + 1;
    // Ends the talk: `endMark` is 1 and `natureSkip` is 0. Answers point to `line + 1` without
    // regard to this, so a talk has to close with a line that has none.
    const last = i === lines.length - 1;
    return {
      id: line,
      type,
      [column]: id,
      sectionId,
      endMark: last ? 1 : 0,
      senderId: from === 'player' ? '0' : `${id}`,
      name,
      text,
      ...(answers
        ? { optionA: answers[0], optionASkip: line + 1, optionB: answers[1], optionBSkip: line + 1 }
        : { natureSkip: last ? 0 : line + 1 }),
    };
  });

/** The phone cuts longer answers off. */
const LONGEST_ANSWER = 11;
/** Each line is the last one or leads on, and each answer is shown whole. */
const leadsOn = (row: Row<typeof CDCustomerMassage.columns> | Row<typeof CDHeroMassage.columns>) => {
  // An answer of exactly 11 letters passes. A returned text is the complaint, as in the other
  // checks of these tables.
  if (Math.max(row.optionA.length, row.optionB.length) > LONGEST_ANSWER) return `an answer is longer than ${LONGEST_ANSWER} letters`;
  // With two answers both skips must be set; one alone would leave the other answer hanging. A row
  // without both texts is judged by `natureSkip`, where 0 means no next line.
  const hasNext = row.optionA && row.optionB ? row.optionASkip && row.optionBSkip : row.natureSkip;
  // False means the row is fine. This tells only that a number is there; that it names a line of
  // the same table is left to `refers`.
  return !row.endMark && !hasNext && 'the talk leads to no line';
};

/**
 * Each friendship level takes its numbers from quality and position. Quality 2 at level 4, where
 * `i` is 3, has id 204, needs 3 * 3 * 60 * 2 = 1080 experience and gives 10 * 2 * 3 = 60 diamonds
 * and 20 handbook experience. Rewards come at even levels, where `i` is odd. In the handbook,
 * level 3 needs 2 * 3 * 25 = 150, and `addProperty2` is set at every fifth level.
 */
export default [
  rows(
    CDCustomer,
    CUSTOMERS.map(({ id, name, starLevel, label, petPhrase, friend, skills }) => {
      // The cow king, for one, gets `DeviceLevel` with the device number of the wooden dummy and
      // level 1. Both parts come from one entry, so the arguments fit their condition.
      const [condition, conditionArg] = CONDITIONS[id] ?? [E_BIZCustomerUnlockCondition.None, []];
      // The defaults step in for undefined: for a slot beyond the customer's skills, and also for
      // a skill that SKILLS lacks. The latter would keep its number but show no text. With two
      // skills, the third slot gets '' and [].
      const [[s1Desc, p1] = ['', []], [s2Desc, p2] = ['', []], [s3Desc, p3] = ['', []]] = skills.map((kind) => SKILLS[kind]);
      // 0 marks an empty slot. The order is that of the list above, so `s2`, `p2` and `s2Desc`
      // speak of the same skill.
      const [s1 = 0, s2 = 0, s3 = 0] = skills;
      // One star gives a bonus of 5 and a weight of 400, four stars give 20 and 100; a fifth would
      // bring the weight to 0. Gifts are the first three of GIFTS, so their order there matters.
      // The check below finds the resource of a device skill three places after the first 0: in
      // [Sandbag, 0, 1000, 4, Coin, 300] that is index 1 + 3, the coin. Other parameter layouts
      // would break this.
      return {
        id,
        name,
        starLevel,
        label,
        petPhrase,
        condition,
        conditionArg,
        needHeroId: [friend],
        giftItem: Object.values(GIFTS).slice(0, 3),
        addAttr: [E_PlayerPropertyId.CoinPerMin],
        addNum: [starLevel * 5],
        weight: 500 - starLevel * 100,
        s1,
        p1,
        s1Desc,
        s2,
        p2,
        s2Desc,
        s3,
        p3,
        s3Desc,
      };
    }),
    {
      refers: {
        label: CDCustomerLabel,
        needHeroId: CDHeroBase,
        giftItem: CDItemType,
        s1: CDCustomerSkill,
        s2: CDCustomerSkill,
        s3: CDCustomerSkill,
      },
      parallel: [['addAttr', 'addNum']],
      // Customers choose their devices themselves, and pay coins there.
      check: ({ s1, p1, s2, p2, s3, p3 }) =>
        (
          [
            [s1, p1],
            [s2, p2],
            [s3, p3],
          ] as const
        ).some(([kind, p]) => kind === skill.VenueUseDeviceDrop && p[p.indexOf(0) + 3] !== E_ResId.Coin) && 'devices pay nothing but coins',
      needs: [who.Niumowang, who.XiaoHongMao, who.ChouXiaoYa, who.Zhuliye, who.Zhanzhao, who.Yuantiangang, who.Taiyizhenren, who.Wanglun],
    },
  ),
  rows(
    CDCustomerLabel,
    LABELS.map((text, i) => ({ id: i + 1, text })),
  ),
  rows(
    CDCustomerSkill,
    gapless(skill.EnumCount - 1, (id) => ({ id, name: E_BIZCustomerSkillType[id], skillIcon: `customer_${id}` })),
  ),
  rows(
    CDCustomerStar,
    gapless(STARS, (star) => ({ star, trainProb: 1000 + star * 500, project1Num: 4, project2Num: star })),
  ),
  rows(
    CDCustomerLevel,
    gapless(STARS, (quality) =>
      FRIENDSHIP.map((qualityDesc, i) => ({
        id: quality * 100 + i + 1,
        quality,
        level: i + 1,
        exp: i * i * 60 * quality,
        qualityDesc,
        ...(i % 2 ? resources([E_ResId.Diamond, 10 * quality * i], [E_ResId.CustomerHandbookExp, 10 * quality]) : {}),
      })),
    ).flat(),
    { rewards: [RESOURCES], gapless: ['level:quality'], check: ({ exp }) => exp > 19000 && 'out of reach' },
  ),
  rows(
    CDCustomerHandbook,
    gapless(20, (level) => ({
      level,
      needExp: (level - 1) * level * 25,
      rewardItem: E_ResId.Diamond,
      rewardNum: 20 + level * 10,
      addProperty1: level * 5,
      addProperty2: level % 5 ? 0 : 500,
    })),
    { rewards: [[null, 'rewardItem', 'rewardNum']], gapless: ['level'] },
  ),
  rows(
    CDCustomerRoster,
    gapless(10, (rosterLeave) => ({
      rosterLeave,
      leavePoint: rosterLeave * 10,
      leaveAward: [E_ResId.Diamond],
      awardNum: [rosterLeave * 10],
    })),
    { rewards: [[null, 'leaveAward', 'awardNum']] },
  ),
  rows(
    CDCustomerRosterPoint,
    gapless(STARS, (customerStar) => ({ customerStar, starPoint: customerStar })),
  ),

  rows(
    CDCustomerMassage,
    [
      talk('customerId', who.ChouXiaoYa, kind.UnlockCustomer, 1001, '丑小鸭', [
        they('馆长，他们说鸭子不能练拳击。'),
        you('', '谁说的？让他来试试！', '鸭子也有翅膀呀。'),
        they('嗯！那我明天六点就来！'),
        you('……武馆八点才开门。'),
      ]),
      talk('customerId', who.Niumowang, kind.UnlockCustomer, 1002, '牛魔王', [
        they('馆长，你那个木人桩……'),
        you('又坏了？'),
        they('没坏，就是矮了一截。'),
      ]),
      talk('customerId', who.XiaoHongMao, kind.UnlockCustomer, 1003, '小红帽', [
        they('外婆说她也想来练拳，可以吗？'),
        you('', '当然，带她来吧！', '外婆的牙有点大吧？'),
        they('外婆说，拳套要最大号的。'),
      ]),
      talk('customerId', who.ChouXiaoYa, kind.CompleteCustomerEvent, 1004, '丑小鸭', [
        they('谢谢馆长帮我解围！'),
        you('练拳的人，路见不平嘛。'),
      ]),
      talk('customerId', who.ChouXiaoYa, kind.CompleteAddFavorability, 1005, '丑小鸭', [
        they('我攒了一根羽毛，送给你。'),
        you('我会把它挂在大厅里的。'),
      ]),
    ].flat(),
    {
      refers: {
        customerId: CDCustomer,
        type: CDMassageType,
        natureSkip: CDCustomerMassage,
        optionASkip: CDCustomerMassage,
        optionBSkip: CDCustomerMassage,
      },
      check: leadsOn,
    },
  ),
  rows(
    CDHeroMassage,
    [
      talk('heroId', hero.SunWuKong, kind.RecruitHero, 2001, '孙悟空', [
        they('馆长，我的棍子放不进储物柜。'),
        you('', '让它变小一点。', '靠墙放着吧。'),
        they('变小了……现在找不到了。'),
      ]),
      talk('heroId', hero.CaoCao, kind.RecruitHero, 2002, '曹操', [
        they('说来就来，我到门口了。'),
        you('现在是凌晨三点。'),
        they('……那我在门口练一会儿。'),
      ]),
      talk('heroId', hero.FanGao, kind.RecruitHero, 2003, '梵高', [
        they('我想把大厅的墙刷成星空。'),
        you('', '好主意，多来点黄色！', '先刷一小块看看？'),
        they('颜料已经买好了，花了馆里的钱。'),
        you('', '……从你工资里扣。', '算了，画得好看就行。'),
        they('我保证，整条街都会来看！'),
      ]),
      talk('heroId', hero.SunWuKong, kind.Chat, 2004, '孙悟空', [they('香蕉吃完了。'), you('那是顾客的加餐……')]),
      talk('heroId', hero.CaoCao, kind.ActiveHeroAgentTag, 2005, '曹操', [
        they('街区的生意，我看可以再扩大些。'),
        you('先把今天的账对完。'),
      ]),
      talk('heroId', hero.FanGao, kind.PlayerCultivation, 2006, '梵高', [
        they('馆长练拳的样子，我画下来了。'),
        you('怎么只画了一只耳朵？'),
      ]),
    ].flat(),
    {
      refers: {
        heroId: CDHeroBase,
        type: CDMassageType,
        natureSkip: CDHeroMassage,
        optionASkip: CDHeroMassage,
        optionBSkip: CDHeroMassage,
      },
      check: leadsOn,
    },
  ),
  rows(
    CDMassageType,
    Object.values(E_MessageType).flatMap((type) =>
      typeof type === 'number' ? { type, sendChance: '', rewardItem: E_ResId.Diamond, rewardNum: type === kind.Chat ? 5 : 10 } : [],
    ),
    { rewards: [[null, 'rewardItem', 'rewardNum']] },
  ),
  rows(CDCheerOn, []),
];
