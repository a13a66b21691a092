// Gifts that are offered when something has happened, each for a while: what tells their kinds apart.
import { NodeUtils } from '../../../api/nodes/utils/NodeUtils';
import {
  CDChapterAuto,
  CDChapterShowConfig,
  CDGiftBag,
  CDHeroBase,
  CDPlayerWeapon,
  CDPushGoods,
  type CDShopGoods,
} from '../../../data/excel';
import { MyServer } from '../../../data/MyServer';
import type { SceneNode } from '../../../engine';
import { E_HeroConfigId, E_LimitGiftPermanent, E_PushGoodsOperateType, E_RewardType, E_WeaponType } from '../../../shared/enums';
import { SDActivity } from '../../../shared/server_data/SDActivity';
import { fill, orHide } from '../../kit/fill';
import { GameIconUtils } from '../../utils/GameIconUtils';

const { ResNotEnough, HeroStartUp, WeaponStartUp, PassChapter, PlayerLevelUp } = E_PushGoodsOperateType;

/** Those that run and are not sold out, the first to end in front. */
export const giftsOf = (kind: E_PushGoodsOperateType): CDPushGoods[] =>
  SDActivity.getLimitGiftCanShow(MyServer.sdPlayer, kind).flatMap((gifts) =>
    gifts.getActiveLogKeys().flatMap((id) => CDPushGoods.getData(id) ?? []),
  );

/** 0 without one. */
export const firstEndOf = (kind: E_PushGoodsOperateType): number =>
  SDActivity.getLimitGiftCanShow(MyServer.sdPlayer, kind)[0]?.minFinishTime ?? 0;

/**
 * The package is found by the gift's type, and the end within it by the gift's id. Without either
 * it is 0, which counts as the earliest end wherever ends are compared.
 */
export const endOf = ({ type, id }: CDPushGoods): number => MyServer.sdPlayer.shopMgr.getTimeGiftPackage(type)?.getPushLog(id) ?? 0;

/**
 * All that differs between kinds, so that LimitGiftNode and the windows need no cases of their
 * own.
 */
interface GiftKind {
  /**
   * 0 keeps a kind out of the tabbed window: tryOpen opens that one only for a tab other than 0.
   */
  readonly tab: E_LimitGiftPermanent | 0;
  readonly label: string;
  /**
   * Without the leading folder: getLoadUrl puts `prefabs/` in front, while LimitGiftNodeBase
   * passes it on to loadUIPrefab as it stands.
   */
  readonly layout: string;
  /** Behind the time that is left. */
  readonly gone: string;
  title(gift: CDPushGoods): string;
  /** Pictures of what the gift is about. */
  dress(page: SceneNode, gift: CDPushGoods, goods: CDShopGoods): unknown;
}

/**
 * The column holds an id as text: "12" gives 12. Text that is no number gives NaN, which like 0
 * falls through to the default hero.
 */
const heroOf = ({ picture }: CDPushGoods): number => Number(picture) || E_HeroConfigId.SunWuKong;
const weaponOf = ({ picture }: CDPushGoods): number => Number(picture) || E_WeaponType.HeiJingQuanBi;
/**
 * The layout decides how many flags there are; each direct child gets the same picture.
 */
const showEach = (flags: SceneNode, picture: string): void => {
  for (const flag of flags.children) fill(flag, { '': picture });
};

/** A gift for a chapter that was passed helps in the next one. */
function nextChapter({ param }: CDPushGoods): CDChapterShowConfig | null {
  // The parameter names a row of CDChapterAuto, not the chapter itself. If that row belongs to
  // chapter 7, chapter 8 is returned. Callers must cope with null, as for an unknown row.
  const passed = CDChapterAuto.getData(param[0]);
  return passed && CDChapterShowConfig.getData(passed.chapterId + 1);
}

/**
 * Not every operate type has an entry, so lookups must allow for undefined. Tabs other than 0 have
 * to be unique, because kindOfTab searches this table backwards.
 */
export const GIFT_KINDS: Readonly<Partial<Record<E_PushGoodsOperateType, GiftKind>>> = {
  [ResNotEnough]: {
    tab: 0,
    label: '限时礼包',
    layout: 'ui/activity/limit_gift_res',
    gone: '',
    title: ({ text }) => text,
    dress: (page, { type }) => fill(page, { spr: GameIconUtils.getResLimitGiftBanner(type) }),
  },
  [HeroStartUp]: {
    tab: E_LimitGiftPermanent.HeroStartUp,
    label: '格斗家升星',
    layout: 'ui/activity/limit_gift_hero',
    gone: '后永久消失',
    title: (gift) => gift.typeName || `${CDHeroBase.getData(heroOf(gift))?.name ?? ''}升星礼包`,
    dress: (page, gift) =>
      fill(page, {
        hero_score: orHide(GameIconUtils.getHeroScoreSpr(heroOf(gift))),
        hero_draw: GameIconUtils.getHeroFullSpr(heroOf(gift)),
      }),
  },
  [WeaponStartUp]: {
    tab: E_LimitGiftPermanent.WeaponStartUp,
    label: '武器升星',
    layout: 'ui/activity/limit_gift_weapon',
    gone: '后永久消失',
    title: (gift) => gift.typeName || `${CDPlayerWeapon.getData(weaponOf(gift))?.name ?? ''}礼包`,
    dress: (page, gift) => showEach(NodeUtils.need(page, 'weapon_flag'), GameIconUtils.getWeaponSpr(weaponOf(gift))),
  },
  [PlayerLevelUp]: {
    tab: E_LimitGiftPermanent.PlayerLevelUp,
    label: '等级礼包',
    layout: 'ui/activity/limit_gift_player',
    gone: '后消失',
    title: ({ typeName }) => typeName || '馆长礼包',
    dress(page, _gift, { rewardItem }) {
      // One hero among the contents of the bag is enough for the hero background; an unknown bag
      // gets the plain one. Both flags are set each time, since the page is dressed again when
      // another price is chosen.
      const hasHero = CDGiftBag.getData(rewardItem)?.itemType.includes(E_RewardType.Hero) ?? false;
      fill(page, { page_bg: !hasHero, page_bg_hero: hasHero });
    },
  },
  [PassChapter]: {
    tab: E_LimitGiftPermanent.PassChapter,
    label: '章节礼包',
    layout: 'ui/activity/limit_gift_chapter',
    gone: '后消失',
    title: (gift) => gift.typeName || `${nextChapter(gift)?.name ?? ''}礼包`,
    // With no next chapter to be found, the flags show the planet of the chapter the player is in.
    dress: (page, gift) =>
      showEach(
        NodeUtils.need(page, 'chapter_flag'),
        GameIconUtils.getPlanetSpr(nextChapter(gift)?.chapterId ?? MyServer.sdPlayer.chapter.chapterId),
      ),
  },
};
/**
 * Object keys are strings, hence the Number. A tab that no kind claims, such as CustomerStore,
 * gives 0, and WndLimitGiftPermanent tells the showcase by that.
 */
export const kindOfTab = (tab: E_LimitGiftPermanent): E_PushGoodsOperateType =>
  Number(Object.entries(GIFT_KINDS).find(([, kind]) => kind.tab === tab)?.[0] ?? 0);
