/*
 * Builds the rows of what a player can wear or show: skins for himself and the mansion, avatar
 * frames, titles and avatars. Bonuses pass through one helper that splits pairs of property and
 * amount into two columns, and the shared options tie those columns to their tables. Avatars carry
 * no bonus; apart from two fixed ones they are derived from the lists of heroes and customers, so
 * a newcomer there gets one here by itself.
 */
import {
  CDHeadFrameUnlock,
  CDHeardUnlock,
  CDMansionSkin,
  CDPlayerProperty,
  CDPlayerSkin,
  CDShopGoods,
  CDTitleUnlock,
} from '../../src/data/excel';
import {
  E_AvatarFrameGetType,
  E_AvatarUnlockType,
  E_DecorationBuffType,
  E_MansionSkinType,
  E_PlayerPropertyId,
  E_RewardType,
  E_SkinGetWay,
} from '../../src/shared/enums';
import { rows } from '../../tools/tables/rows';
import { CUSTOMERS } from './customer';
import { HEROES } from './heroes';
import { skinGoods } from './shop';

/**
 * The properties that decorations raise. Their ids end up in param1.
 */
const { Attack, Health, CriticalHitValue, CoinPerMin } = E_PlayerPropertyId;
/**
 * In minutes, 1440 in all, which the tower's frames take as their continueTime.
 */
const DAY = 24 * 60;
/** Of the first in the tower; those of the second and the third follow it. */
export const TOWER_FRAME = 5;

/** What a decoration adds to the player. */
const adds = (...properties: (readonly [property: E_PlayerPropertyId, amount: number])[]) => ({
  buffType: E_DecorationBuffType.AddPlayerAttr,
  param1: properties.map(([id]) => id),
  param2: properties.map(([, amount]) => amount),
});
/**
 * Position links the two columns: Attack 100 and Health 1000 become param1 [Attack, Health] and
 * param2 [100, 1000]. Row 1 is the plain one without a bonus.
 */
const decoration = { needs: [1], refers: { param1: CDPlayerProperty }, parallel: [['param1', 'param2']] } as const;
/**
 * The inner spread matters: a new refers replaces the old one whole, and param1 would lose its
 * reference.
 */
const skin = { ...decoration, refers: { ...decoration.refers, goodsId: CDShopGoods } } as const;

/**
 * The tower's frames get ids 5, 6 and 7 with attack 60, 40 and 20, so the fixed frames before them
 * have to stay below TOWER_FRAME, and a fourth place would add nothing. In the last table heroes
 * keep their own id, while customers are moved up by 1000 to keep clear of them; unlockParam still
 * holds the customer's real id. A hero must therefore never have id 1 or 2, nor one that equals a
 * customer's id plus 1000.
 */
export default [
  rows(
    CDPlayerSkin,
    [
      { id: 1, name: '馆长便装', color: 2, getWay: E_SkinGetWay.Def, text: '舒服就好，反正动起来都是汗。' },
      {
        id: 2,
        name: '冠军战袍',
        color: 4,
        getWay: E_SkinGetWay.RMB,
        goodsId: skinGoods(E_RewardType.PlayerSkin, 2),
        text: '披上它，走路都带风。',
        ...adds([Attack, 100], [Health, 1000]),
      },
      {
        id: 3,
        name: '夏日泳装',
        color: 3,
        getWay: E_SkinGetWay.Activity,
        text: '温泉浴室的人气之选，幸运转盘的头奖。',
        ...adds([Health, 800]),
      },
      {
        id: 4,
        name: '黄金拳王',
        color: 5,
        getWay: E_SkinGetWay.Vip,
        windowParam: 8,
        text: '闪瞎对手的第一步。',
        ...adds([Attack, 200], [CriticalHitValue, 100]),
      },
      {
        id: 5,
        name: '下山猛虎',
        color: 4,
        getWay: E_SkinGetWay.Vip,
        windowParam: 5,
        text: '老虎不发威，也是老虎。',
        ...adds([Attack, 120], [Health, 600]),
      },
      {
        id: 6,
        name: '星海宗师',
        color: 6,
        getWay: E_SkinGetWay.Vip,
        windowParam: 9,
        text: '打遍星际，难逢敌手。',
        ...adds([Attack, 300], [Health, 2000]),
      },
    ],
    skin,
  ),
  rows(
    CDMansionSkin,
    [
      { id: E_MansionSkinType.Def, name: '老街武馆', color: 2, getWay: E_SkinGetWay.Def, text: '一砖一瓦，都是回忆。' },
      {
        id: E_MansionSkinType.DragonBoat,
        goodsId: skinGoods(E_RewardType.MansionSkin, E_MansionSkinType.DragonBoat),
        name: '端午龙舟',
        color: 4,
        getWay: E_SkinGetWay.Activity,
        text: '粽香四溢，鼓声阵阵。',
        ...adds([CoinPerMin, 100]),
      },
      {
        id: E_MansionSkinType.MidAutumn,
        goodsId: skinGoods(E_RewardType.MansionSkin, E_MansionSkinType.MidAutumn),
        name: '中秋月圆',
        color: 4,
        getWay: E_SkinGetWay.Activity,
        text: '月圆人团圆，练完吃月饼。',
        ...adds([CoinPerMin, 100]),
      },
    ],
    skin,
  ),
  rows(
    CDHeadFrameUnlock,
    [
      { id: 1, name: '默认头像框', text: '简简单单，挺好。' },
      { id: 2, name: '新星头像框', text: '首充好礼附赠。', ...adds([Health, 200]) },
      {
        id: 3,
        name: '霸榜头像框',
        text: '首充累计充值的特别奖励。',
        ...adds([Attack, 100]),
      },
      {
        id: 4,
        name: '征服者头像框',
        text: '锦鲤祈福特等奖的纪念。',
        ...adds([Attack, 80]),
      },
      ...['冠军', '亚军', '季军'].map((place, i) => ({
        id: TOWER_FRAME + i,
        name: `试炼${place}头像框`,
        text: `宇宙试炼场排行第${i + 1}的荣耀。`,
        rankType: E_AvatarFrameGetType.UniverseRank,
        continueTime: DAY,
        ...adds([Attack, 60 - 20 * i]),
      })),
    ],
    decoration,
  ),
  rows(
    CDTitleUnlock,
    [
      { id: 1, name: '无', text: '低调做人。' },
      { id: 2, name: '街区红人', text: '整条街都认识你。成长好礼附赠。', ...adds([CoinPerMin, 50]) },
      { id: 3, name: '拳王', text: '成长好礼累计充值的特别奖励。', ...adds([Attack, 150]) },
    ],
    decoration,
  ),
  rows(
    CDHeardUnlock,
    [
      { id: 1, name: '馆长', text: '默认头像' },
      { id: 2, needType: E_AvatarUnlockType.PlayerSkinUnlock, unlockParam: 2, name: '冠军', text: '拥有冠军战袍后解锁' },
      ...HEROES.map(({ id, name }) => ({ id, needType: E_AvatarUnlockType.HeroUnlock, unlockParam: id, name, text: `招募${name}后解锁` })),
      ...CUSTOMERS.map(({ id, name }) => ({
        id: id + 1000,
        needType: E_AvatarUnlockType.CustomerUnlock,
        unlockParam: id,
        name,
        text: `结识${name}后解锁`,
      })),
    ],
    { needs: [1] },
  ),
];
