/*
 * Gives each shop a keeper and turns him into the talk around a training: a greeting before it, a
 * question with two answers after it, and a reward for either answer. The same list of shops also
 * carries the gossip and the newspaper's hints. Talk and rewards are separate tables that meet in
 * the section number and in the order of the two answers, so both sides must take these from the
 * same two helpers. Otherwise an answer would pay what belongs to the other one.
 */
import {
  CDBlockBuilding,
  CDCustomer,
  CDHeroBase,
  CDIrrelevantChat,
  CDIrrelevantNews,
  CDMainQuest,
  CDNewspaper,
  CDRelevantChat,
  CDRelevantNews,
  CDTalkBeforeBuy,
  CDTalkEvent,
  CDTalkExp,
  CDTalkReward,
} from '../../src/data/excel';
import { E_BIZCustomerType, E_HeroConfigId, E_PlayerPropertyId, E_ResId } from '../../src/shared/enums';
import { rows } from '../../tools/tables/rows';
import { RESOURCES, resources } from './rewards';
import { SHOP_NAMES } from './street';

const hero = E_HeroConfigId;

/** For each shop its keeper, what he says before a training, and the question he asks afterwards. */
const KEEPERS: [keeper: E_HeroConfigId, name: string, greeting: string, question: string, right: string, wrong: string, thanks: string][] =
  [
    [hero.WuSong, '武松', '来纹一只老虎？我熟。', '你说，这只老虎该往哪儿看？', '看着敌人', '看着我', '好眼光，这才有气势！'],
    [hero.LiBai, '李白', '今天这杯，算我的。', '酒过三巡，该做什么？', '写诗', '继续喝', '懂我！笔来！'],
    [hero.NeZha, '哪吒', '滑板而已，比风火轮稳多了。', '摔倒了怎么办？', '爬起来再滑', '哭一会儿', '哈，像我！'],
    [hero.QinShiHuang, '秦始皇', '所有护具，一个尺码。', '护具大了怎么办？', '多练点肌肉', '换一家店', '有志气！'],
    [hero.NiuDun, '牛顿', '投币之前，先算概率。', '抓娃娃的秘诀是什么？', '等它停稳', '用力拍机器', '没错，惯性！'],
    [hero.HouYi, '后羿', '三分线？再远点也行。', '最后一球，传还是投？', '传给队友', '自己投', '好球！这才是团队。'],
    [hero.AiDiSheng, '爱迪生', '什么都能修，除了懒。', '灯泡不亮，先看哪里？', '先看电源', '换个新的', '对！省了一个灯泡。'],
    [hero.PanGu, '盘古', '肉串，我论斤串。', '羊肉串要烤多久？', '烤到滋滋响', '随便烤烤', '懂行！这串送你。'],
    [hero.ZhuGeLiang, '诸葛亮', '书中自有八块腹肌。', '读书时困了怎么办？', '站起来读', '枕着书睡', '孺子可教。'],
    [hero.MoZhaTe, '莫扎特', '新唱片，刚写完的。', '这首曲子像什么？', '像清晨的跑步', '像闹钟', '你听懂了！'],
  ];
/**
 * Joined by position in the list of shops, not by id: moving a shop in that list gives it another
 * keeper, and BUZZ and SMALL_TALK move along in the same way. A shop without an entry in KEEPERS
 * would make the tables below fail while they take the keeper apart.
 */
const shops = SHOP_NAMES.map(({ id, name }, i) => ({ id, shop: name, keeper: KEEPERS[i] }));

/** What people say of each shop on a day on which it is in demand. Anybody may say it, the shop's own people as well. */
const BUZZ = [
  'xxx的队伍今天排到了街角，老虎图案都快画完了。',
  '今天xxx连吧台边都站满了人。',
  '半条街的孩子今天都去了xxx，吵得很。',
  '今天满街的人都提着xxx的袋子。',
  '街上的硬币全换光了，今天都去了xxx。',
  '今天xxx有比赛，去晚了可没有位置。',
  '一早上就有七个人抱着坏风扇往xxx走。',
  '闻到了吗？今天一条街的人都往xxx跑。',
  'xxx到了新书，天没亮就有人等着开门。',
  '新唱片今天到货，xxx的门都快挤坏了。',
];
/**
 * Talk that hints at nothing: unlike BUZZ, no line has the xxx in it. There must be at least one
 * for each shop, since the shop's position picks the line.
 */
const SMALL_TALK = [
  '今天的风真大。',
  '昨晚又没睡好。',
  '谁家的猫跑出来了？',
  '午饭吃什么好呢？',
  '我的手机又没电了。',
  '路灯好像又坏了一盏。',
  '我的伞落在哪儿了？',
  '今天的云像个哑铃。',
  '膝盖一疼，准要下雨。',
  '隔壁的狗又学会了新动作。',
];
/** The paper's lines by their kind: what hints at a shop, and what hints at none. */
const PAPER = [
  {
    type: 1,
    informationTitle: '今日幸运',
    hints: [
      '星象显示，xxx今天人气兴旺。',
      '财神今天在xxx歇脚。',
      '今天的幸运地点是xxx。',
      '喜鹊一早就停在xxx的招牌上。',
      '今天往xxx走，脚步会变轻。',
    ],
    others: [
      '出门记得带伞，说不定能遇到好心人。',
      '穿红袜子，练腿不累。',
      '今天适合早睡，别的明天再练。',
      '少说话，多喝水。',
      '捡到硬币先别花，留着转运。',
    ],
  },
  {
    type: 2,
    informationTitle: '街区快讯',
    hints: [
      '名人现身xxx，粉丝蜂拥而至！',
      'xxx今天大酬宾，消息传遍全城！',
      '电视台今天在xxx取景，人人都想上镜。',
      'xxx开门三分钟，门口已有百人。',
      '旅行团今天点名要去xxx。',
    ],
    others: [
      '喷泉修好了，孩子们又有地方玩水了。',
      '流浪猫选出新首领，当选感言是“喵”。',
      '明天停水一小时，请提前洗澡。',
      '银杏黄了，扫地大爷请大家慢慢拍照。',
      '广场舞和太极拳和解，场地一人一半。',
    ],
  },
];

/** Number of the talk at a shop. */
const sectionOf = (shop: number): number => shop * 100 + 1;
/** In every other shop the right answer is the second one. */
const inOrder = <T>(shop: number, right: T, wrong: T): [first: T, second: T] => (shop % 2 ? [right, wrong] : [wrong, right]);

/**
 * Ids are built so that they cannot meet. Hints in the paper have the shop * 10 + kind, and shops
 * five places apart share a hint, as there are five of each kind. The lines without a hint have 2
 * * i + kind: 1, 3, 5, 7, 9 for the first kind and 2, 4, 6, 8, 10 for the second. A third kind
 * would need a wider step, since its first id would be 3 again. The newspaper's issues name quests
 * of the main line, 111 and 8020, so those numbers must stay there.
 */
export default [
  rows(
    CDTalkEvent,
    shops.flatMap(({ id: buildingId, keeper: [talkerId, name, , question, right, wrong, thanks] }) => {
      // Shop 3 has section 301, under which the table of rewards finds it too.
      const sectionId = sectionOf(buildingId);
      // The five lines take the ids from here on without a gap: 3011 to 3015 for shop 3. One digit
      // is left for them, so a section holds nine lines at most.
      const first = sectionId * 10 + 1;
      // The answers change places in shops with an even id, so that the right one is not always
      // the first.
      const [optionA, optionB] = inOrder(buildingId, right, wrong);
      const [optionAJump, optionBJump] = inOrder(buildingId, first + 3, first + 4);
      // Found by comparing the texts, so a keeper's two answers must differ; with equal ones this
      // would be 1 even where the right answer stands second.
      const optionCorrect = [optionA === right ? 1 : 2];
      return [
        { talkerId: 0, conteng: '练完之后，店主递来一杯水。' },
        { talkerId, name, conteng: question },
        { talkerId: 1, optionA, optionB, optionCorrect, optionAJump, optionBJump, ifKeyIssues: 1 },
        { talkerId, name, conteng: thanks, textJump: 1 },
        { talkerId, name, conteng: '……下次再说吧。', textJump: 1 },
      ].map((line, i) => ({ id: first + i, buildingId, sectionGroup: 1, sectionId, textId: i + 1, ...line }));
    }),
    {
      refers: { buildingId: CDBlockBuilding, optionAJump: CDTalkEvent, optionBJump: CDTalkEvent },
      // Follows the talk one step from each row, and returns a message where that step finds no
      // row of the same section. A jump into another shop's talk is therefore refused, although
      // its id exists.
      check(row, all) {
        // Options lead to their two jumps, and a `textJump` of 1 ends the talk; no line can have
        // that id. Otherwise the talk goes to the line named or, without one, to the next id. So
        // 3011 leads to 3012, and 3013 to 3014 or 3015. Without its 1 the thanks in 3014 would run
        // on into the refusal in 3015.
        const next = row.optionA ? [row.optionAJump, row.optionBJump] : row.textJump === 1 ? [] : [row.textJump || row.id + 1];
        // A line that ends the talk has an empty list here and passes.
        return next.some((id) => !all.some((one) => one.id === id && one.sectionId === row.sectionId)) && 'the talk leads to no line';
      },
    },
  ),
  rows(
    CDTalkReward,
    shops.map(({ id }) => {
      // Two neighbouring ids share an attribute: 1 and 2 the first, 9 and 10 the fifth. The table
      // of shops reckons `unlockProperty` in the same way, and a change to one must be made to
      // both.
      const attribute = E_PlayerPropertyId.Charm + Math.floor((id - 1) / 2);
      // Must be ordered like the answers. The right one gives 10, the wrong one 5: shop 1 has 10
      // and 5, shop 2 has 5 and 10.
      const [reward15dNum, reward25dNum] = inOrder(id, 10, 5);
      // Also in the order of the answers, three for the right one and one for the wrong one, so a
      // wrong answer still pays something.
      const [coins1, coins2] = inOrder(id, 3, 1);
      return {
        sectionId: sectionOf(id),
        reward15d: attribute,
        reward15dNum,
        reward25d: attribute,
        reward25dNum,
        reward1Item: [E_ResId.CoinMin10],
        reward1ItemNum: [coins1],
        reward2Item: [E_ResId.CoinMin10],
        reward2ItemNum: [coins2],
      };
    }),
    {
      rewards: [
        [null, 'reward1Item', 'reward1ItemNum'],
        [null, 'reward2Item', 'reward2ItemNum'],
      ],
    },
  ),
  rows(
    CDTalkExp,
    shops.flatMap(({ id: buildingId, keeper: [talkerId, name, greeting] }) =>
      [{ conteng: greeting }, { conteng: '想在我这儿练练YY吗？' }, { conteng: '', optionA: '修炼YY', optionB: '下次再来' }].map(
        (line, i) => ({ id: buildingId * 100 + i + 1, buildingId, textId: i + 1, talkerId, name, ...line }),
      ),
    ),
    { refers: { buildingId: CDBlockBuilding, talkerId: CDHeroBase } },
  ),
  rows(
    CDTalkBeforeBuy,
    shops.map(({ id, shop, keeper: [talkerId, name] }) => ({
      id,
      buildingId: id,
      textId: 1,
      talkerId,
      name,
      conteng: `欢迎光临${shop}，随便看看！`,
      satisfyOptionA: '就要这个！',
      satisfyOptionB: '给我来两份！',
      dissatisfy: '我再想想。',
    })),
    { refers: { buildingId: CDBlockBuilding, talkerId: CDHeroBase } },
  ),
  rows(
    CDRelevantChat,
    shops.map(({ id, shop }, i) => ({ id, buildingId: id, buildingName: shop, informationContent: BUZZ[i] })),
  ),
  rows(
    CDIrrelevantChat,
    shops.map(({ id, shop }, i) => ({ id: 1000 + id, buildingId: id, buildingName: shop, informationContent: SMALL_TALK[i] })),
    { check: ({ id }) => id <= 1000 && 'hints have these ids' },
  ),
  rows(
    CDRelevantNews,
    shops.flatMap(({ id: buildingId }, i) =>
      PAPER.map(({ hints, type, informationTitle }) => ({
        id: buildingId * 10 + type,
        buildingId,
        type,
        informationTitle,
        informationContent: hints[i % hints.length],
      })),
    ),
  ),
  rows(
    CDIrrelevantNews,
    PAPER.flatMap(({ others, type, informationTitle }) =>
      others.map((informationContent, i) => ({ id: 2 * i + type, type, informationTitle, informationContent })),
    ),
  ),
  rows(
    CDNewspaper,
    [
      {
        newspaperId: 1,
        produceCriteria: 111,
        day: '创刊号',
        outline: '新武馆开张！',
        text: '街角的老仓库亮起了灯，一家新武馆悄悄开张，据说馆长什么都敢练。',
        comment1: '我第一个报名！',
        comment2: '我已经到门口了。',
      },
      {
        newspaperId: 2,
        produceCriteria: 8020,
        day: '第二期',
        outline: '神秘客人现身',
        text: '有人看见一头牛在打木人桩。本报记者前往求证，被请去练了一组。',
        comment1: '那头牛还帮我扶稳了沙袋！',
        comment2: '记者第二天又去了，我看见的。',
      },
    ].map((issue) => ({
      ...issue,
      transpond: 128,
      commentNum: 56,
      upvote: 999,
      ...resources([E_ResId.Diamond, 20]),
      head1: E_BIZCustomerType.XiaoHongMao,
      name1: '小红帽',
      head2: E_BIZCustomerType.Zhuliye,
      name2: '朱丽叶',
    })),
    { rewards: [RESOURCES], refers: { produceCriteria: CDMainQuest, head1: CDCustomer, head2: CDCustomer } },
  ),
];
