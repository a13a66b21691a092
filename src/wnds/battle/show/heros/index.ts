import { E_BDActorEvent, E_HeroConfigId } from '../../../../shared/enums';
import { sound } from '../effects';
import {
  bombs,
  concert,
  covers,
  cuts,
  dreams,
  enclosures,
  glints,
  gravity,
  halos,
  magicBursts,
  magnifiers,
  music,
  paintings,
  rays,
  slams,
  soldierBursts,
  staffs,
  whirls,
} from './areas';
import { archer, fists, growingFists, type HeroView, knife, wideKnife } from './attacks';
import { balls, bolts, burningStrips, clouds, discs, dragons, fans, moonBlades, swords, tornados, waves } from './flying';
import { machineBursts, machines, magazine, swordsmen } from './helpers';

const hero = E_HeroConfigId;

/**
 * The effects of each hero's special skill and normal attack, by E_HeroConfigId. They are set up for each hero who joins. Who is
 * missing shows only by his bullets and helpers.
 */
export const heroViews: Readonly<Record<number, readonly HeroView[] | undefined>> = {
  [hero.SunWuKong]: [staffs, archer],
  [hero.CaoCao]: [slams, fists(0.6)],
  [hero.YaDianNa]: [halos],
  [hero.ChangE]: [fists(0.5)],
  [hero.BoSaiDong]: [archer],
  [hero.BeiDuoFen]: [concert],
  [hero.DaErWen]: [bombs, magazine],
  [hero.MoZhaTe]: [magicBursts],
  [hero.ShangYang]: [wideKnife],
  [hero.SuoEr]: [clouds, bolts, knife],
  [hero.NeZha]: [tornados, burningStrips, archer],
  [hero.FanGao]: [paintings, knife],
  [hero.PanGu]: [cuts, knife],
  [hero.NvWa]: [waves, covers],
  [hero.FuXi]: [discs, knife],
  [hero.HouYi]: [sound(E_BDActorEvent.HouYiFire, 'shejian')],
  [hero.LvBu]: [whirls, archer],
  [hero.DiaoChan]: [knife],
  [hero.WuZeTian]: [machines, machineBursts],
  [hero.AnTuSheng]: [dreams],
  [hero.BaoZheng]: [moonBlades],
  [hero.WuSong]: [growingFists, sound(E_BDActorEvent.WuSong_BodyScale, 'skill_wusong', (isTall) => isTall)],
  [hero.LiuBei]: [soldierBursts, knife],
  [hero.LiBai]: [swordsmen, knife],
  [hero.NiuDun]: [gravity],
  [hero.ZhuGeLiang]: [fans, knife],
  [hero.GuanYu]: [dragons, archer],
  [hero.ZhouSi]: [music, knife],
  [hero.AiYinSiTan]: [balls],
  [hero.QinShiHuang]: [swords, knife],
  [hero.FuErMoSi]: [magnifiers, rays, glints, knife],
  [hero.HuaMuLan]: [sound(E_BDActorEvent.HuaMuLan_Solider, 'skill_huamulan'), knife],
  [hero.DaJi]: [enclosures],
};
