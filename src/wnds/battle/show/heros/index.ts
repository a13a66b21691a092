// What is seen of a hero: what all have, and the effects of his own skill and attacks.
import { E_HeroConfigId } from '../../../../shared/enums';
import { initComListener } from '../heroCommon';
import * as areas from './areas';
import * as attacks from './attacks';
import * as flying from './flying';
import * as helpers from './helpers';

/**
 * Its members are the computed keys of the table below, so each entry is found by the config id
 * that a hero carries.
 */
const hero = E_HeroConfigId;

/** Who is missing shows only by his helpers. */
const HEROES: Readonly<Record<number, attacks.HeroView | undefined>> = {
  [hero.SunWuKong]: areas.ShowSunWuKong,
  [hero.CaoCao]: areas.ShowCaoCao,
  [hero.YaDianNa]: areas.ShowYaDianNa,
  [hero.ChangE]: attacks.ShowChangE,
  [hero.BoSaiDong]: attacks.ShowBoSaiDong,
  [hero.BeiDuoFen]: areas.ShowBeiDuoFen,
  [hero.DaErWen]: helpers.ShowDaErWen,
  [hero.MoZhaTe]: areas.ShowMoZhaTe,
  [hero.ShangYang]: attacks.ShowShangYang,
  [hero.SuoEr]: flying.ShowSuoEr,
  [hero.NeZha]: flying.ShowNeZha,
  [hero.FanGao]: areas.ShowFanGao,
  [hero.PanGu]: areas.ShowPanGu,
  [hero.NvWa]: flying.ShowNvWa,
  [hero.FuXi]: flying.ShowFuXi,
  [hero.HouYi]: attacks.ShowHouYi,
  [hero.LvBu]: areas.ShowLvBu,
  [hero.DiaoChan]: attacks.ShowDiaoChan,
  [hero.WuZeTian]: helpers.ShowWuZeTian,
  [hero.AnTuSheng]: areas.ShowAnTuSheng,
  [hero.BaoZheng]: flying.ShowBaoZheng,
  [hero.WuSong]: attacks.ShowWuSong,
  [hero.LiuBei]: areas.ShowLiuBei,
  [hero.LiBai]: helpers.ShowLiBai,
  [hero.NiuDun]: areas.ShowNiuDun,
  [hero.ZhuGeLiang]: flying.ShowZhuGeLiang,
  [hero.GuanYu]: flying.ShowGuanYu,
  [hero.ZhouSi]: areas.ShowZhouSi,
  [hero.AiYinSiTan]: flying.ShowAiYinSiTan,
  [hero.QinShiHuang]: flying.ShowQinShiHuang,
  [hero.FuErMoSi]: areas.ShowFuErMoSi,
  [hero.HuaMuLan]: attacks.ShowHuaMuLan,
  [hero.DaJi]: areas.ShowDaJi,
};

/** Once for each hero who joins. */
export const ShowHero: attacks.HeroView = (layer, actor) => {
  // Runs for every hero, before and independently of the table. A hero without an entry still gets
  // what all have.
  initComListener(layer, actor);
  // An id that is not in the table gives undefined, and the call is then left out. An entry alone
  // does not show anything yet: the views built with heroShow also ask for the hero's own skill
  // slot, so HouYi with an empty houYi slot stays at the common part.
  HEROES[actor.hero.config.id]?.(layer, actor);
};
