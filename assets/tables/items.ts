/*
 * Builds two tables that refer to each other: the items a player can own and the ways to get them.
 * Items come from the named resources, from one piece for each hero and weapon, and from a few
 * gifts and boxes, and all of them pass through the same function that fills in defaults. An item
 * lists ids of ways in getWay, and a way may name in param the resource one must own. Texts for
 * resources are keyed by the names in E_ResId, and satisfies makes the compiler demand an entry
 * for each name, so a new resource needs its text here.
 */
import { CDGetWay, CDItemType } from '../../src/data/excel';
import type { Row } from '../../src/data/table';
import {
  E_BackPackLabel,
  E_BIZVenueType,
  E_ChannelType,
  E_GetWayType,
  type E_HeroCamp,
  E_HeroConfigId,
  E_ItemType,
  E_JumpType,
  E_ResId,
  E_ResSubType,
  E_RewardType,
  E_WeaponType,
} from '../../src/shared/enums';
import { rows } from '../../tools/tables/rows';
import { HEROES } from './heroes';
import { WEAPONS } from './weapons';

/**
 * Some columns of an item row, all optional. Helpers such as minutes and forCustomers return such
 * parts, which can be spread together; where two set the same column, the later one wins.
 */
type Item = Partial<Row<typeof CDItemType.columns>>;
/**
 * The short form of an item: three required values and then whatever else its row needs. The
 * description is plain text, so numbers in it, such as the minutes of income or the closeness of a
 * gift, have to be kept in step with the parameters by hand.
 */
type Text = readonly [name: string, quality: number, text: string, more?: Item];

/**
 * The tabs of the backpack that items here are put under. Minutes of income get ConsumeBackpack
 * only when a list of ways is passed, and an empty list counts as passed, because an empty array
 * is truthy: OneHourBattery is kept for use though it names no way, while CoinMin5 has no list and
 * is used automatically.
 */
const { ConsumeBackpack, Others, HeroBackpack, WeaponBackpack } = E_BackPackLabel;
/**
 * Short name for the ways that code knows. The constants below add ids outside this enum, and both
 * kinds need an entry in WAYS, since getWay refers to the rows of CDGetWay.
 */
const way = E_GetWayType;

/** Ways that no code asks for. */
const [DOMINATOR, TOWER, ERRANDS, CASES, SHOPS, MINE] = [204, 205, 703, 704, 705, 706];

/** So many minutes of income, kept until they are used; without a list of ways they turn into the resource as soon as they are gained. */
const minutes = (of: E_ResId, count: number, getWay?: number[]): Item => ({
  type: E_ItemType.BIZOfflineReward,
  param: [of, count],
  ...(getWay ? { getWay, canUse: 1, backpackLabel: ConsumeBackpack } : { isAutoUse: 1 }),
});
/**
 * Shared by many entries and only ever spread or read. Where a resource needs ways as well, it is
 * spread first and getWay is added beside it.
 */
const kept = { backpackLabel: Others };
/**
 * A present that raises closeness by the given number. CASES comes first among its ways, and
 * further ones follow in the order passed: forCustomers(30, way.diamondStore) gives param [30] and
 * getWay [704, way.diamondStore].
 */
const forCustomers = (closeness: number, ...ways: number[]): Item => ({
  ...kept,
  type: E_ItemType.CustomerGift,
  param: [closeness],
  getWay: [CASES, ...ways],
});

/** The resources that code names. */
const RESOURCES = {
  VipExp: ['认证经验', 4, '提升格斗家协会的大师等级，解锁更多特权。'],
  Famous: ['名气', 3, '街坊口口相传的好名声。'],
  FeastHeroCoupon: ['盛宴信标', 5, '参加格斗盛宴时使用。', kept],
  FeastWeaponCoupon: ['盛宴钥匙', 5, '参加武器盛宴时使用。', kept],
  HeroEquipCoupon: ['藏宝图', 4, '寻宝一次，挖出格斗家装备。', kept],
  LuckyWheelCoupon: ['幸运转盘券', 4, '转动一次幸运转盘。', kept],
  BingoGameArrow: ['飞镖', 3, '在气球宾果里投出一镖。', kept],
  StarSoul: ['星魂', 4, '街区店铺的收益，可在格斗商店兑换商品。', { getWay: [way.workProfit] }],
  DrawCoupon: ['招募信标', 3, '在全域广播里招募一次格斗家。', { ...kept, getWay: [way.diamondStore, way.dailyTask] }],
  DrawCouponSenior: ['高级招募信标', 4, '在定向广播里招募一次格斗家。', { ...kept, getWay: [way.diamondStore] }],
  DrawWeapon: ['武器钥匙', 4, '在武装矩阵里招募一次武器。', { ...kept, getWay: [way.diamondStore] }],
  CommonPiece: ['万能碎片', 4, '可以代替任意武器碎片。', kept],
  CommonCampPiece: ['通用阵营碎片', 5, '任意格斗家升星时都能使用。', { backpackLabel: HeroBackpack, getWay: [way.dailyTask] }],
  CampPiece1: ['格斗系碎片', 4, '格斗系格斗家升星时使用。', { backpackLabel: HeroBackpack }],
  CampPiece2: ['驱魔系碎片', 4, '驱魔系格斗家升星时使用。', { backpackLabel: HeroBackpack }],
  CampPiece3: ['魔法系碎片', 4, '魔法系格斗家升星时使用。', { backpackLabel: HeroBackpack }],
  ActionValue: ['行动力', 3, '馆长闲逛时消耗，会随时间恢复。', { lackMsg: '行动力不足，请补充行动力！' }],
  Diamond: ['钻石', 5, '闪闪发光，什么都能换到。', { giftSort: 1, needStatistics: 1, getWay: [way.storeGift, way.dailyTask] }],
  Coin: ['金币', 2, '经营武馆的根本。', { giftSort: 2, needStatistics: 1, getWay: [way.useItem, way.venue, way.workProfit] }],
  Book: ['格斗书', 3, '提升格斗家等级所需的秘传。', { giftSort: 3, needStatistics: 1, getWay: [way.useItem, way.battleHangup] }],
  Vitality: ['活力', 3, '招揽顾客时消耗，会随时间恢复。', { lackMsg: '活力不足，请补充活力！' }],
  EnergyShards: ['电池', 3, '升级武器消耗的能源。', { giftSort: 4, needStatistics: 1, getWay: [way.useItem, SHOPS] }],
  EnergyCrystals: ['能量水晶', 4, '纯度极高的能源，用来强化武器。', { getWay: [DOMINATOR] }],
  MeteoricIron: ['陨铁', 4, '天外来客，锻造武器的上等材料。', { getWay: [way.battleHangup] }],
  LoginPoints: ['登录积分', 3, '坚持登录的证明。'],
  AdCoupon: ['免广告券', 4, '跳过一次广告，奖励照拿。', kept],
  BreakthroughKey: ['突破钥匙', 4, '突破天赋瓶颈时使用。', { getWay: [TOWER, way.dailyTask] }],
  FormationBook: ['阵法书', 3, '宇宙试炼场每一层的奖励，用来提升首席阵容的等级。'],
  Energy: ['体力', 3, '踢馆时消耗，会随时间恢复。', { lackMsg: '体力不足，请补充体力！' }],
  EventPoint: ['委托点', 3, '完成顾客委托时获得。'],
  Step2048: ['芯片步数', 3, '重力室小游戏的步数，会随时间恢复。'],
  SheepPoint: ['泡汤体力', 3, '在汤池叠叠乐里每拿一个浴球消耗1点，会随时间恢复。'],
  Pickaxe: ['矿镐', 3, '异能室小游戏里挖一格，会随时间恢复。'],
  ConnectGamePoint: ['连连看次数', 3, '每开始一局穴位连连看消耗1次，会随时间恢复。'],
  SuperCrystal: ['能源晶石', 4, '从矿坑深处挖出的晶石。', { getWay: [MINE] }],
  DrawPoint: ['招募积分', 4, '每次招募都会积累，可兑换格斗家。'],
  Chest1: ['木宝箱', 1, '旧是旧了点，里面说不定有惊喜。'],
  Chest2: ['青铜宝箱', 2, '沉甸甸的宝箱。', { getWay: [way.chestInterval] }],
  Chest3: ['白银宝箱', 3, '擦得锃亮的宝箱。', { getWay: [way.chestInterval] }],
  Chest4: ['黄金宝箱', 4, '一看就很值钱。', { getWay: [way.chestInterval] }],
  Chest5: ['钻石宝箱', 5, '连锁都是钻石做的。', { getWay: [way.chestInterval] }],
  Experience: ['馆长经验', 3, '提升馆长等级。', { getWay: [way.battlePass, way.dailyTask] }],
  PassportToken: ['通行证代币', 3, '在通行证商店里兑换商品。'],
  JobSkillCoin: ['进修币', 3, '提升格斗家的经营技能。'],
  BattleReborn: ['复活券', 4, '倒下了？站起来再打！', kept],
  PVPChallenge: ['竞技场门票', 3, '在竞技场发起一次挑战。', kept],
  MonsterInvade: ['入侵防御次数', 3, '迎击一次入侵的徘徊者。', kept],
  DominatorTest: ['主宰者考验次数', 3, '挑战一次主宰者。', kept],
  ChickenPVPMatch: ['极限挑战次数', 3, '参加一次极限挑战。', kept],
  BattleKingMatch: ['王者之战次数', 3, '参加一场王者之战。', kept],
  FightRoll: ['格斗卷轴', 4, '格斗家委托的报酬，可在格斗商店里兑换商品。', { getWay: [ERRANDS] }],
  ArenaCoin: ['竞技币', 4, '在竞技场商店里兑换商品。'],
  Dice: ['骰子', 3, '在迷你世界里走几步全看它。', kept],
  NormalHeroLuckDrawPoint: ['招募积分', 4, '可在积分商店里兑换商品。'],
  LimitHeroLuckDrawPoint: ['限时招募积分', 4, '可在积分商店里兑换商品。'],
  FeastDrawPoint: ['盛宴积分', 4, '可在积分商店里兑换商品。'],
  LuckyWheelPoint: ['转盘积分', 4, '可在积分商店里兑换商品。'],
  NewHappyPoint: ['嘉年华积分', 4, '在嘉年华活动中积攒。'],
  BusinessBadge: ['经营徽章', 4, '提升武馆主楼评级。', { getWay: [way.dailyTask] }],
  DeviceProjectLevelUp: ['研究笔记', 3, '提升服务项目的星级。', { getWay: [way.battleHangup] }],
  GuildHelpStamp: ['互助印章', 3, '用来帮助俱乐部的伙伴实现心愿。', { getWay: [way.guildTask] }],
  GuildCoin: ['俱乐部币', 3, '在俱乐部的商贾那里购买商品。'],
  CoinMin5: ['金币小袋', 2, '5分钟的金币收益。', minutes(E_ResId.Coin, 5)],
  CoinMin10: ['金币中袋', 2, '10分钟的金币收益。', minutes(E_ResId.Coin, 10)],
  OneHourCoins: ['1小时金币', 3, '使用后获得1小时的金币收益。', minutes(E_ResId.Coin, 60, [way.giftStore])],
  EightHourCoins: ['8小时金币', 4, '使用后获得8小时的金币收益。', minutes(E_ResId.Coin, 480, [way.diamondStore])],
  TwentyFourHourCoins: ['24小时金币', 5, '使用后获得24小时的金币收益。', minutes(E_ResId.Coin, 1440, [])],
  BookMin5: ['格斗书小捆', 2, '5分钟的格斗书收益。', minutes(E_ResId.Book, 5)],
  BookMin10: ['格斗书大捆', 2, '10分钟的格斗书收益。', minutes(E_ResId.Book, 10)],
  OneHourBook: ['1小时格斗书', 3, '使用后获得1小时的格斗书收益。', minutes(E_ResId.Book, 60, [way.giftStore])],
  EightHourBook: ['8小时格斗书', 4, '使用后获得8小时的格斗书收益。', minutes(E_ResId.Book, 480, [way.diamondStore])],
  TwentyFourHourBook: ['24小时格斗书', 5, '使用后获得24小时的格斗书收益。', minutes(E_ResId.Book, 1440, [])],
  BatteryMin5: ['电池小盒', 2, '5分钟的电池收益。', minutes(E_ResId.EnergyShards, 5)],
  BatteryMin10: ['电池大盒', 2, '10分钟的电池收益。', minutes(E_ResId.EnergyShards, 10)],
  OneHourBattery: ['1小时电池', 3, '使用后获得1小时的电池收益。', minutes(E_ResId.EnergyShards, 60, [])],
  EightHourBattery: ['8小时电池', 4, '使用后获得8小时的电池收益。', minutes(E_ResId.EnergyShards, 480, [way.diamondStore])],
  TwentyFourHourBattery: ['24小时电池', 5, '使用后获得24小时的电池收益。', minutes(E_ResId.EnergyShards, 1440, [])],
  RecruitCustomer: ['顾客', 3, '跟着街头名人一起来的顾客。'],
  CustomerHandbookExp: ['图鉴经验', 3, '提升顾客图鉴的等级。'],
  Point2048: ['重力积分', 3, '重力室小游戏的积分。', { getWay: [way.venueGame] }],
  EnergyStone: ['异能石', 3, '升级异能室组件所需。', { getWay: [MINE] }],
} satisfies Record<keyof typeof E_ResId, Text>;

/**
 * Goes from the number back to the enum name, which numeric enums allow, and then to the first
 * value of the text, so the id of Diamond gives 钻石. It knows resources only: for the id of a hero
 * piece, a gift or a box there is no entry, and reading its name throws.
 */
export const nameOfResource = (id: number): string => RESOURCES[E_ResId[id] as keyof typeof E_ResId][0];

/**
 * Turns the short form into a row. The default giftSort of 100 comes before the extra columns so
 * that they can replace it; Diamond, Coin, Book and EnergyShards do so with 1 to 4. Since the
 * extras are spread last, they would replace id, name, quality or text just as well.
 */
const item = (id: number, [name, quality, text, more]: Text): Item => ({ id, name, quality, text, giftSort: 100, ...more });

/** What the player chooses from, and what is drawn from groups of rewards. */
export const GIFTS = { coffee: 21001, flowers: 21002, gloves: 21003, randomBox: 23001, choiceBox: 23002, legendBox: 23003 };

/** The halls to whose games these ways lead. */
const GAMES: Readonly<Record<number, E_BIZVenueType>> = {
  [way.venueGame]: E_BIZVenueType.GravityChamber,
  [MINE]: E_BIZVenueType.AbilityChamber,
};

/** What the button of a way says and where it leads; some are only offered to who owns a resource. */
const WAYS: readonly (readonly [way: number, text: string, jump: number, kind: E_ChannelType, owned?: E_ResId])[] = [
  [way.giftStore, '特惠礼包', E_JumpType.StoreDaily, E_ChannelType.Gift],
  [way.diamondStore, '钻石商城', E_JumpType.StoreDiamond, E_ChannelType.Gift],
  [way.recruitStore, '招募格斗家', E_JumpType.DrawHero, E_ChannelType.Play],
  [way.weaponDraw, '招募武器', E_JumpType.DrawWeapon, E_ChannelType.Play],
  [way.battleHangup, '挂机收益', E_JumpType.HangUpRewards, E_ChannelType.Play],
  [way.battlePass, '踢馆胜利', E_JumpType.Explore, E_ChannelType.Play],
  [way.battleChapter, '踢馆关卡', E_JumpType.Explore, E_ChannelType.Play],
  [DOMINATOR, '主宰者考验', E_JumpType.Dominator, E_ChannelType.Play],
  [TOWER, '宇宙试炼场', E_JumpType.Tower, E_ChannelType.Play],
  [way.ad, '观看广告', 0, E_ChannelType.Gift],
  [way.chest1, '木宝箱', E_JumpType.Chest, E_ChannelType.Play, E_ResId.Chest1],
  [way.chest2, '青铜宝箱', E_JumpType.Chest, E_ChannelType.Play, E_ResId.Chest2],
  [way.chest3, '白银宝箱', E_JumpType.Chest, E_ChannelType.Play, E_ResId.Chest3],
  [way.chest4, '黄金宝箱', E_JumpType.Chest, E_ChannelType.Play, E_ResId.Chest4],
  [way.chest5, '钻石宝箱', E_JumpType.Chest, E_ChannelType.Play, E_ResId.Chest5],
  [way.chestInterval, '开启宝箱', E_JumpType.Chest, E_ChannelType.Play],
  [way.useItem, '使用道具', E_JumpType.BackPack, E_ChannelType.Play],
  [way.rosterReward, '花名册奖励', E_JumpType.HeroRoster, E_ChannelType.Play],
  [way.playerExercise, '馆长闲逛', E_JumpType.PlayerE, E_ChannelType.Play],
  [way.workProfit, '街区打工', E_JumpType.StreetWork, E_ChannelType.Play],
  [ERRANDS, '格斗家委托', E_JumpType.Street, E_ChannelType.Play],
  [SHOPS, '店铺收益', E_JumpType.Street, E_ChannelType.Play],
  [CASES, '万事屋', E_JumpType.Events, E_ChannelType.Play],
  [way.dailyTask, '每日任务', E_JumpType.DailyTask, E_ChannelType.Play],
  [way.weeklyTask, '每周任务', E_JumpType.WeeklyTask, E_ChannelType.Play],
  [way.guildTask, '俱乐部任务', E_JumpType.GuildTask, E_ChannelType.Play],
  [way.device, '解锁设施', E_JumpType.DeviceUnlock, E_ChannelType.Play],
  [way.venue, '场馆收益', E_JumpType.Mansion, E_ChannelType.Play],
  [way.venueGame, '场馆小游戏', E_JumpType.VenueGame, E_ChannelType.Play],
  [MINE, '场馆小游戏', E_JumpType.VenueGame, E_ChannelType.Play],
  [way.drawParty, '格斗盛宴', E_JumpType.FeastHero, E_ChannelType.Gift],
  [way.activityPurchase, '活动特卖', E_JumpType.Store, E_ChannelType.Gift],
  [way.newServerBuy, '新服特卖', E_JumpType.Store, E_ChannelType.Gift],
  [way.newServerBuyPoint, '嘉年华积分', E_JumpType.Store, E_ChannelType.Gift],
  [way.storeGift, '商城礼包', E_JumpType.Store, E_ChannelType.Gift],
];

/**
 * Words for the description of hero pieces, the same as in the names of CampPiece1 to CampPiece3.
 * The Record type demands an entry for each camp, so the compiler reports a camp added without its
 * word.
 */
const CAMPS: Record<E_HeroCamp, string> = { 1: '格斗系', 2: '驱魔系', 3: '魔法系' };

/**
 * Pieces take their ids from their owner, heroes at id + 10000 and weapons at id + 29200, so those
 * ranges must stay clear of resources and gifts. In the two choice boxes param, param2 and param3
 * belong together by position as type, id and amount: the fourth choice of legendBox is Res,
 * Diamond, 500. The lists must keep the same length. For the ways, venueGame and MINE open the
 * same window, and only skipParam from GAMES tells which hall is meant. Object.values of a numeric
 * enum also yields the names, hence the filter for numbers in needs.
 */
export default [
  rows(
    CDItemType,
    [
      ...Object.entries(RESOURCES).map(([name, texts]) => item(E_ResId[name as keyof typeof E_ResId], texts as Text)),
      ...HEROES.map(({ id, name, camp, score }) =>
        item(id + 10000, [
          `${name}碎片`,
          score + 1,
          `${CAMPS[camp]}格斗家${name}的碎片，用于招募与升星。`,
          { sonType: E_ResSubType.HeroPiece, backpackLabel: HeroBackpack, getWay: [way.recruitStore, way.drawParty] },
        ]),
      ),
      ...WEAPONS.map(({ id, name, score }) =>
        item(id + 29200, [
          `${name}碎片`,
          score + 1,
          `用于${name}升星。`,
          { sonType: E_ResSubType.WeaponPiece, backpackLabel: WeaponBackpack, getWay: [way.weaponDraw] },
        ]),
      ),
      item(GIFTS.coffee, ['提神咖啡', 2, '送给顾客，好感度+10。', forCustomers(10)]),
      item(GIFTS.flowers, ['一束鲜花', 3, '送给顾客，好感度+30。', forCustomers(30, way.diamondStore)]),
      item(GIFTS.gloves, ['签名拳套', 4, '送给顾客，好感度+100。', forCustomers(100)]),
      item(GIFTS.randomBox, [
        '随机补给箱',
        3,
        '打开后随机获得一种补给和一张券。',
        { type: E_ItemType.GiftPackage, param: [1, 2], canUse: 1, backpackLabel: ConsumeBackpack },
      ]),
      item(GIFTS.choiceBox, [
        '自选补给箱',
        4,
        '打开后任选一种补给。',
        {
          type: E_ItemType.SelectGiftPackage,
          canUse: 1,
          backpackLabel: ConsumeBackpack,
          param: [1, 1, 1],
          param2: [E_ResId.OneHourCoins, E_ResId.OneHourBook, E_ResId.OneHourBattery],
          param3: [3, 3, 3],
        },
      ]),
      item(GIFTS.legendBox, [
        '传奇自选箱',
        5,
        '打开后任选一份传奇收藏。',
        {
          type: E_ItemType.SelectGiftPackage,
          canUse: 1,
          backpackLabel: ConsumeBackpack,
          param: [E_RewardType.Hero, E_RewardType.Weapon, E_RewardType.HeroEquipment, E_RewardType.Res],
          param2: [E_HeroConfigId.CaoCao, E_WeaponType.HeiJingQuanBi, 511, E_ResId.Diamond],
          param3: [1, 1, 1, 500],
        },
      ]),
    ],
    { refers: { getWay: CDGetWay } },
  ),
  rows(
    CDGetWay,
    WAYS.map(([id, text, skipWindow, wayEnum, owned]) => ({
      id,
      text,
      skipWindow,
      skipParam: GAMES[id] ? [GAMES[id]] : [],
      wayEnum,
      param: owned ? [owned] : [],
      isActive: 1,
    })),
    { needs: Object.values(E_GetWayType).filter((id) => typeof id === 'number'), refers: { param: CDItemType } },
  ),
];
