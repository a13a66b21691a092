/*
 * Builds the rows of four tables of text that players read: help pages for game modes, mails,
 * daily activities and subscription messages. The help pages are kept in one record keyed by the
 * names of an enum, and the export turns each key into its id and spreads its texts over the
 * columns. Names, figures and chances inside the rules are taken from the sprint, prize and item
 * tables while the module loads, so a change there changes the wording here. For the same reason
 * the constants with shared text have to stand above the record that quotes them.
 */
import { CDDayWork, CDGameplayTips, CDMailText, CDSubscribe } from '../../src/data/excel';
import { E_CardPoolType, E_GamePlayInfo, E_JumpType, E_LimitRankType, E_ResId, E_SubscribeId } from '../../src/shared/enums';
import { rows } from '../../tools/tables/rows';
import { prizesOf } from './draw';
import { nameOfResource } from './items';
import { SPRINTS } from './limitRank';
import { rewardsAs } from './rewards';

/** The rules of a sprint name the figure that it ranks. */
function sprint(rank: E_LimitRankType): readonly [title: string, rules: string] {
  // A rank that SPRINTS doesn't list falls back to an empty title and an empty figure instead of
  // throwing, so every rank passed in below needs its entry there.
  const { name = '', figure = '' } = SPRINTS.find((one) => one.rank === rank) ?? {};
  // Only the figure differs between sprints; an edit to this sentence changes the rules of all of
  // them.
  return [name, `当天按${figure}排名，达到门槛即可上榜。结束后按名次发放奖励，通过邮件领取。`];
}
/**
 * Appended to the rules of both feasts straight after a full stop, so it has to begin a sentence
 * of its own.
 */
const FEAST = '按招募次数排名，结束后通过邮件发放奖励。剩余的盛宴信标和盛宴钥匙会在盛宴结束时清空。';

/**
 * Rates count in ten-thousandths: 10000 reads as 100% and 250 as 2.5%. Nothing is rounded, so
 * fractions of a per cent stay visible to the player.
 */
const percent = (rate: number): string => `${rate / 100}%`;
/**
 * The chance quoted for the poster is that of the first prize marked as up. With none marked the
 * page would quote 0%.
 */
const POSTER = prizesOf(E_CardPoolType.Special).find(({ up }) => up)?.rate ?? 0;
/**
 * One line for each prize, in the order of the pool. The prize with pity is shown as the grand
 * prize and not by name, because the player picks that piece of equipment himself. Another prize
 * with a count of 5 and a rate of 1200 ends in x5：12%.
 */
const TREASURES = prizesOf(E_CardPoolType.HeroEquip)
  .map(({ gives: [id, count], rate, pity }) => `${pity ? '大奖' : `${nameOfResource(id)}x${count}`}：${percent(rate)}`)
  .join('\n');

/** Title, rules, and for the battle modes a verse that stands above the rules. */
const PAGES: Record<keyof typeof E_GamePlayInfo, readonly [title: string, rules: string, verse?: string]> = {
  LimitDraw: [
    '限时招募',
    `活动期间，海报上的格斗家招募概率提升至${percent(POSTER)}。攒满次数必得SS级以上格斗家，重复获得的格斗家会转换为碎片。`,
  ],
  NormalDraw: ['格斗家招募', '使用招募信标可以招募格斗家。重复获得的格斗家会转换为碎片。'],
  weaponDraw: ['武器招募', '使用武器钥匙可以获得武器与武器碎片。重复获得的武器会转换为碎片。'],
  Game2048: ['重力芯片', '滑动合并相同的芯片，合得越大，积分越多。每滑动一次消耗一步。'],
  GameMining: ['能量矿坑', '用矿镐挖开地块，越往深处，晶石越多。'],
  GameSheep: ['汤池叠叠乐', '把三个相同的浴球放进木桶就能消除。木桶装满即告失败。'],
  GameLink: ['穴位连连看', '用不超过两个弯的线连接相同的银针即可消除。'],
  Lottery: ['锦鲤祈福', '活动期间，每买一份礼包就得到一句诗签。倒计时结束后开奖，手中的诗句中奖即可赢得该档的锦鲤大奖，奖励通过邮件发放。'],
  BusinessGoRank: sprint(E_LimitRankType.Manager),
  ChapterGoRank: sprint(E_LimitRankType.Chapter),
  ProfitGoRank: sprint(E_LimitRankType.IncomePerMinute),
  PowerGoRank: sprint(E_LimitRankType.Power),
  LimitDrawGoRank: sprint(E_LimitRankType.Draw),
  NormalDrawGoRank: sprint(E_LimitRankType.NormalDraw),
  BookGoRank: sprint(E_LimitRankType.Book),
  BatteryGoRank: sprint(E_LimitRankType.Battery),
  FeastHero: ['格斗盛宴', `盛宴期间可以招募限定格斗家，攒满次数必得其中一位。${FEAST}`],
  FeastWeapon: ['武器盛宴', `盛宴期间可以招募限定武器，攒满次数必得。${FEAST}`],
  TimeExtreme: [
    '极限挑战',
    '十位馆长同时开战，各自迎击不断涌来的怪物，撑得越久名次越高。\n捡到的道具可以帮自己，也可以捉弄对手。\n按名次增减积分，积分决定段位；赛季结束时按段位发放奖励。',
    '一寸光阴一寸汗，\n咬牙再撑三十秒。',
  ],
  Arena: [
    '竞技场',
    '每天有五次免费挑战，之后每次消耗一张门票。获胜得到积分，对手积分越高，所得越多。每天按名次发放奖励；每周一0点赛季结束，前五名晋级，最后五名降级。',
    '台上见真章，\n台下请喝茶。',
  ],
  WeaponDraw: sprint(E_LimitRankType.WeaponDraw),
  Diamond: sprint(E_LimitRankType.Diamond),
  CustomerFavor: sprint(E_LimitRankType.CustomerFavor),
  HeroStar: sprint(E_LimitRankType.HeroStar),
  BattleKing: [
    '王者之战',
    '五位馆长同场较量，最后站着的人获胜。\n毒圈会不断缩小，圈外会持续损失生命。\n击败对手可获得一项加成，场上的道具先到先得。\n按名次增减杯数，杯数决定所在的竞技场。',
    '群雄齐上阵，\n王座只一张。',
  ],
  HeroEquipSynthesis: ['装备合成', '四件同品质、同部位的装备可以合成一件更高品质的装备。合成失败会损失部分装备，但会提高下次的成功率。'],
  HeroEquipStrength: [
    '装备强化',
    '升级提高主属性，淬炼提高装备技能，重铸更换附加属性。\n重置只返还升级消耗的材料，淬炼等级与附加属性保持不变。',
  ],
  TimeTreasure: [
    '时空寻宝',
    `先选一件装备作为大奖，再用藏宝图寻宝，幸运值攒满必得大奖。\n全服寻宝次数达标时，人人都能领取奖励。\n藏宝图在活动结束时清空。\n每次寻宝的概率：\n${TREASURES}`,
  ],
  MeetingStar: ['追星大作战', '派出符合条件的格斗家，迎接大明星的到来。'],
  HappyFund: [
    '欢乐基金',
    '停在欢乐基金格时交的钱都存进这里，每周结算一次。\n投篮、飞刀、烤串和整理图书的成绩都计入本周排名，名次越高，分到的钱越多。',
  ],
  GuildRedPacket: ['俱乐部红包', '完成红包任务后，可以给俱乐部的成员发一个钻石红包，先到先得。每天能发和能领的个数有限。'],
  GuildCooperation: ['俱乐部互助', '许愿一位格斗家，集齐伙伴的帮助就能领取他的碎片。帮助伙伴消耗一枚互助印章，并获得俱乐部币。'],
  GuildTask: ['俱乐部任务', '全体成员一起积累进度，达成后人人有奖。'],
  GuildInfo: ['俱乐部', '加入俱乐部，与伙伴一起成长。会长可以任命副会长与干事。'],
  GmeBingo: ['气球宾果', '投出飞镖扎破气球，每个气球里都有奖品。连成一线还有额外奖励，全部扎破并领完奖励后，换上一批新的气球。'],
  LuckyWheel: ['幸运转盘', '转动转盘赢取奖品，最多转100次必得大奖。每次转动还能得到积分，可以兑换商品。'],
  PiggyBank: ['存钱罐', '你消耗的一部分金币、格斗书和电池会存进存钱罐，存满为止。倒计时结束后，可以免费领取一次。'],
};

/**
 * A page with a verse puts it into tips and moves the rules to tips2, as the arena does; one
 * without, such as the recruiting page, has its rules in tips and leaves tips2 empty. Keys are
 * case-sensitive: weaponDraw and WeaponDraw are two pages, a draw and a sprint. The text of a
 * subscription has its key derived from the id, so id 3 gives message_3.
 */
export default [
  rows(
    CDGameplayTips,
    Object.entries(PAGES).map(([page, [title, rules, verse]]) => ({
      id: E_GamePlayInfo[page as keyof typeof E_GamePlayInfo],
      gameplay: title,
      title,
      tips: verse ?? rules,
      tips2: verse ? rules : '',
    })),
  ),
  rows(
    CDMailText,
    [
      {
        id: 1,
        title: '欢迎来到武馆',
        text: '馆长您好！武馆重新开张，街坊们凑了份贺礼，请收下。祝生意兴隆，拳脚不停！',
        ...rewardsAs('rewardType', 'rewardId', 'rewardNum', [
          [E_ResId.Diamond, 200],
          [E_ResId.DrawCoupon, 10],
        ]),
      },
      { id: 2, title: '馆长须知', text: '跟着主线任务走，武馆会越开越大。遇到问题，可以在设置里联系客服。' },
    ],
    { needs: [1], rewards: [['rewardType', 'rewardId', 'rewardNum']] },
  ),
  rows(CDDayWork, [
    { id: 1, title: '踢馆', text: '挑战各个星球的恶霸，赢取馆长经验。', jump: E_JumpType.Explore },
    { id: 2, title: '每日任务', text: '完成任务领取钻石与招募信标。', jump: E_JumpType.DailyTask },
    { id: 3, title: '竞技场', text: '和其他馆长切磋，提升名次。', jump: E_JumpType.Arena },
    { id: 4, title: '街区打工', text: '派格斗家去街区打工，赚取星魂。', jump: E_JumpType.StreetWork },
  ]),
  rows(
    CDSubscribe,
    [
      { id: E_SubscribeId.EnergyFull, title: '体力已满', text: '体力回满了，快来出战吧！' },
      { id: E_SubscribeId.OfflineIncomeFull, title: '离线收益已满', text: '武馆的钱箱装不下啦，快来领取！' },
      { id: E_SubscribeId.AfkIncomeFull, title: '挂机收益已满', text: '格斗家们满载而归，等你验收。' },
      { id: E_SubscribeId.MiniGame, title: '游戏步数恢复', text: '小游戏的步数恢复了，再来一局！' },
      { id: E_SubscribeId.LimitRank, title: '冲榜提醒', text: '冲榜活动即将结算，看看你的名次。' },
      { id: E_SubscribeId.VersionUpdate, title: '版本更新', text: '新版本上线，新的格斗家来报到了。' },
    ].map((row) => ({ ...row, type: 1, subscribeMsg: `message_${row.id}` })),
    { gapless: ['id'] },
  ),
];
