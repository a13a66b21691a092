/** The heroes' special skills. */
import { E_HeroConfigId, type HeroId } from '../../../../../shared/enums';
import { BDAiDiSheng } from './BDAiDiSheng';
import { BDAiYinSiTan } from './BDAiYinSiTan';
import { BDAnTuSheng } from './BDAnTuSheng';
import { BDBaoZheng } from './BDBaoZheng';
import { BDBeiDuoFen } from './BDBeiDuoFen';
import { BDBoSaiDong } from './BDBoSaiDong';
import { BDCaoCao } from './BDCaoCao';
import { BDChangE } from './BDChangE';
import { BDDaErWen } from './BDDaErWen';
import { BDDaJi } from './BDDaJi';
import { BDDiaoChan } from './BDDiaoChan';
import { BDFanGao } from './BDFanGao';
import { BDFuErMoSi } from './BDFuErMoSi';
import { BDFuXi } from './BDFuXi';
import { BDGuanYu } from './BDGuanYu';
import { BDHouYi } from './BDHouYi';
import { BDHuaMuLan } from './BDHuaMuLan';
import { BDLiBai } from './BDLiBai';
import { BDLiuBei } from './BDLiuBei';
import { BDLvBu } from './BDLvBu';
import { BDMoZhaTe } from './BDMoZhaTe';
import { BDNeZha } from './BDNeZha';
import { BDNiuDun } from './BDNiuDun';
import { BDNvWa } from './BDNvWa';
import { BDPanGu } from './BDPanGu';
import { BDQinShiHuang } from './BDQinShiHuang';
import { BDShangYang } from './BDShangYang';
import { BDSunWuKong } from './BDSunWuKong';
import { BDSuoEr } from './BDSuoEr';
import { BDWuSong } from './BDWuSong';
import { BDWuZeTian } from './BDWuZeTian';
import { BDYaDianNa } from './BDYaDianNa';
import { BDZhouSi } from './BDZhouSi';
import { BDZhuGeLiang } from './BDZhuGeLiang';

/**
 * Maps a hero's config id to the class of his special skill. The entries are the classes
 * themselves, so building the table creates no skill, though importing it loads every module named
 * above. `satisfies` checks the keys in both directions: a HeroId without an entry and a key that
 * is no HeroId both fail to compile, while each entry keeps its own exact type for whoever looks
 * it up. The values are only held against `unknown`, which accepts anything, so a class under
 * another hero's key still compiles: compare both names when adding a line.
 */
export const heroSkills = {
  [E_HeroConfigId.SunWuKong]: BDSunWuKong,
  [E_HeroConfigId.CaoCao]: BDCaoCao,
  [E_HeroConfigId.YaDianNa]: BDYaDianNa,
  [E_HeroConfigId.ChangE]: BDChangE,
  [E_HeroConfigId.BoSaiDong]: BDBoSaiDong,
  [E_HeroConfigId.BeiDuoFen]: BDBeiDuoFen,
  [E_HeroConfigId.DaErWen]: BDDaErWen,
  [E_HeroConfigId.MoZhaTe]: BDMoZhaTe,
  [E_HeroConfigId.ShangYang]: BDShangYang,
  [E_HeroConfigId.SuoEr]: BDSuoEr,
  [E_HeroConfigId.NeZha]: BDNeZha,
  [E_HeroConfigId.FanGao]: BDFanGao,
  [E_HeroConfigId.PanGu]: BDPanGu,
  [E_HeroConfigId.NvWa]: BDNvWa,
  [E_HeroConfigId.FuXi]: BDFuXi,
  [E_HeroConfigId.HouYi]: BDHouYi,
  [E_HeroConfigId.AiDiSheng]: BDAiDiSheng,
  [E_HeroConfigId.LvBu]: BDLvBu,
  [E_HeroConfigId.DiaoChan]: BDDiaoChan,
  [E_HeroConfigId.WuZeTian]: BDWuZeTian,
  [E_HeroConfigId.AnTuSheng]: BDAnTuSheng,
  [E_HeroConfigId.BaoZheng]: BDBaoZheng,
  [E_HeroConfigId.WuSong]: BDWuSong,
  [E_HeroConfigId.LiuBei]: BDLiuBei,
  [E_HeroConfigId.LiBai]: BDLiBai,
  [E_HeroConfigId.NiuDun]: BDNiuDun,
  [E_HeroConfigId.ZhuGeLiang]: BDZhuGeLiang,
  [E_HeroConfigId.GuanYu]: BDGuanYu,
  [E_HeroConfigId.ZhouSi]: BDZhouSi,
  [E_HeroConfigId.AiYinSiTan]: BDAiYinSiTan,
  [E_HeroConfigId.QinShiHuang]: BDQinShiHuang,
  [E_HeroConfigId.FuErMoSi]: BDFuErMoSi,
  [E_HeroConfigId.HuaMuLan]: BDHuaMuLan,
  [E_HeroConfigId.DaJi]: BDDaJi,
} satisfies Record<HeroId, unknown>;
