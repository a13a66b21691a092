import { afterEach, expect, test, vi } from 'vitest';
import { CDMonster } from '../../../../src/data/excel';
import { MyServer } from '../../../../src/data/MyServer';
import { BattleRecordParam } from '../../../../src/data/struct';
import { startHeadless } from '../../../../src/engine/testing';
import { E_BattleType, E_BDHeroSkillReleaseType, E_HeroConfigId } from '../../../../src/shared/enums';
import { BDHero } from '../../../../src/wnds/battle/data/actors/BDHero';
import { BDMonster } from '../../../../src/wnds/battle/data/actors/BDMonster';
import { WndBattle } from '../../../../src/wnds/battle/ui/WndBattle';
import { ownerOf } from '../../../support/battle';
import { loadTables } from '../../../support/tables';
import '../../../../src/game/GameInterface';

const t = await startHeadless({ scene: 'game' });
t.step();
loadTables();
afterEach(() => void vi.restoreAllMocks());

const hero = E_HeroConfigId;
/** What shows of each special skill besides bullets and creatures. */
const ART: Readonly<Record<number, string>> = {
  [hero.SunWuKong]: 'hero/sun_wu_kong/zha_di',
  [hero.CaoCao]: 'hero/cao_cao/zhen_di_tie_quan',
  [hero.YaDianNa]: 'hero/ya_dian_na/jia_gong_su',
  [hero.BeiDuoFen]: 'hero/bei_duo_fen/play_music',
  [hero.DaErWen]: 'hero/da_er_wen/darwin_bomb',
  [hero.MoZhaTe]: 'skill/tuzizha',
  [hero.SuoEr]: 'hero/suo_er/lei_dian',
  [hero.NeZha]: 'hero/ne_zha/huo_yan_xuan_feng',
  [hero.FanGao]: 'hero/fan_gao/fan_gao_ling_yu',
  [hero.PanGu]: 'hero/pan_gu/po_mie_zhi_ren',
  [hero.NvWa]: 'hero/nv_wa/shui_liu',
  [hero.FuXi]: 'hero/fu_xi/ba_gua',
  [hero.LvBu]: 'hero/lv_bu/xuan_feng_zhan',
  [hero.WuZeTian]: 'hero/wu_ze_tian/wu_ren_ji',
  [hero.AnTuSheng]: 'hero/an_tu_sheng/meng_jing_qie',
  [hero.BaoZheng]: 'hero/bao_zheng/yue_ren',
  [hero.WuSong]: 'hero/wu_song/fu_hu_quan',
  [hero.LiuBei]: 'skill/fire_path/huoqiang_a',
  [hero.LiBai]: 'hero/li_bai/li_bai_lighting',
  [hero.NiuDun]: 'hero/niu_dun/yin_li_zhen_new',
  [hero.ZhuGeLiang]: 'hero/zhu_ge_liang/zhu_ge_zi_dan',
  [hero.ZhouSi]: 'hero/zhou_si/yin_yue_kuang_chao',
  [hero.AiYinSiTan]: 'hero/ai_yin_si_tan/ai_yin_si_tan_ball',
  [hero.QinShiHuang]: 'hero/qin_shi_huang/sword_shadow',
  [hero.FuErMoSi]: 'hero/fu_er_mo_si/magnifier_line',
  [hero.HuaMuLan]: 'hero/hua_mu_lan/solider_wave_knife',
  [hero.DaJi]: 'hero/da_ji/ball',
};

test('every special skill is seen', { timeout: 60_000 }, async () => {
  const problems: unknown[][] = [];
  for (const kind of ['error', 'warn'] as const) vi.spyOn(console, kind).mockImplementation((...args) => void problems.push(args));
  const ids = Array.from({ length: hero.EnumCount - hero.StartId - 1 }, (_, i) => hero.StartId + 1 + i);
  const owner = ownerOf(ids, 10);
  MyServer.sdPlayer = owner;
  const wnd = WndBattle.open(Object.assign(BattleRecordParam.create(), { playType: E_BattleType.Chapter, chapterId: 1, bossLevel: 5 }));
  const { battleLayer: layer } = wnd;
  const { world } = layer;
  const done = { skipDialogDone: true, showChapterBuffDone: true, firstPayHeroSelectDone: true, talentSkillSelectDone: true };
  Object.assign(world.bossBattle ?? {}, done);
  await t.until(() => wnd.prefabUINode && layer.activeInHierarchy);
  const urls = new Set<string>();
  const add = layer.addNotActorShow.bind(layer);
  vi.spyOn(layer, 'addNotActorShow').mockImplementation((show) => {
    urls.add(show.showConfig.url);
    add(show);
  });
  world.heroMgr.skillReleaseType = E_BDHeroSkillReleaseType.Auto;
  const [row] = CDMonster.dataMap.getValues();
  for (let i = 0; i < 12; i++) {
    const monster = BDMonster.create(world, row, 1e12, 1);
    if (monster) Object.assign(monster, { x: 150 * Math.cos(i), y: 150 * Math.sin(i) });
  }
  for (const one of owner.heroMgr.getHeroValues()) BDHero.create(world, one);
  for (let i = 0; i < 2; i++) {
    for (const one of world.getHeroValues()) BDHero.setMp(one, 1e9);
    await t.run(2500);
  }
  const isDrawn = (art: string): boolean => [...urls].some((url) => url.includes(art));
  expect(Object.values(ART).filter((art) => !isDrawn(art))).toEqual([]);
  expect(world.getHeroValues().every(({ hero: { skillReleaseCount } }) => skillReleaseCount > 0)).toBe(true);
  expect(problems).toEqual([]);
  wnd.close();
});
