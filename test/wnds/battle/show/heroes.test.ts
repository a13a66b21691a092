/*
 * Checks that the art of special skills and weapons appears in a running battle and that nothing
 * is missing or logged as a problem. Two of the tests use watch(), which opens a battle, begins
 * recording effects and sets up a ring of monsters as targets; the test then adds its heroes or
 * weapon and compares what was seen with a list of art names. The preview test instead advances
 * each hero's world directly until the skill goes off. Around each test, console errors and
 * warnings are collected and must stay empty.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { assign } from '../../../../src/api/utils/assign';
import { CDMonster } from '../../../../src/data/excel';
import { MyServer } from '../../../../src/data/MyServer';
import { type Player, Weapon } from '../../../../src/data/struct';
import type { SBDWorld } from '../../../../src/data/struct_battle';
import { startHeadless } from '../../../../src/engine/testing';
import { E_BDHeroSkillReleaseType, E_BDWorldEvent, E_HeroConfigId, E_WeaponType } from '../../../../src/shared/enums';
import { BDHero } from '../../../../src/wnds/battle/data/actors/BDHero';
import { BDMonster } from '../../../../src/wnds/battle/data/actors/BDMonster';
import { BDWorld } from '../../../../src/wnds/battle/data/BDWorld';
import type { WndBattle } from '../../../../src/wnds/battle/ui/WndBattle';
import { WndBattleGif } from '../../../../src/wnds/battle/ui/WndBattleGif';
import { ownerOf } from '../../../support/battle';
import { openBattle, watchEffects } from '../../../support/battleWindow';
import { playerAt } from '../../../support/fights';
import { missingArt } from '../../../support/missingArt';
import { loadTables } from '../../../support/tables';
import '../../../../src/game/GameInterface';

const t = await startHeadless({ scene: 'game' });
t.step();
loadTables();

const hero = E_HeroConfigId;
/** What shows of each special skill besides bullets and creatures. */
const ART: Readonly<Record<number, string>> = {
  [hero.SunWuKong]: 'hero/sun_wu_kong/gjqj',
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
  [hero.QinShiHuang]: 'hero/qin_shi_huang/sword',
  [hero.FuErMoSi]: 'hero/fu_er_mo_si/magnifier_line',
  [hero.HuaMuLan]: 'hero/hua_mu_lan/solider_wave_knife',
  [hero.DaJi]: 'hero/da_ji/ball',
};

/**
 * One array serves all tests and is emptied in place, because the console spies keep pushing into
 * this same object.
 */
const problems: unknown[][] = [];
beforeEach(() => {
  problems.length = 0;
  for (const kind of ['error', 'warn'] as const) vi.spyOn(console, kind).mockImplementation((...args) => void problems.push(args));
});
afterEach(() => {
  // The console is restored before the check, so a failing check cannot leave it replaced for the
  // next test.
  vi.restoreAllMocks();
  expect(problems).toEqual([]);
});

/** A battle among monsters that cannot die, and the art of all effects that show in it. */
async function watch(owner: Player): Promise<{ wnd: WndBattle; world: SBDWorld; missing: (arts: readonly string[]) => string[] }> {
  const { wnd, world } = await openBattle(t, 1, {}, owner);
  // Recording has to begin before monsters and heroes arrive, or their first effects would go
  // unnoticed.
  const missing = watchEffects(wnd);
  // Skills go off as soon as they are charged, since nobody taps a hero here.
  world.heroMgr.skillReleaseType = E_BDHeroSkillReleaseType.Auto;
  const [row] = CDMonster.dataMap.getValues();
  for (let i = 0; i < 12; i++) {
    const monster = BDMonster.create(world, row, 1e12, 1);
    // i is an angle in radians on a circle of 150 around the origin: 0 gives (150, 0), 1 gives
    // about (81, 126). The twelve points run almost twice around without meeting.
    if (monster) assign(monster, { x: 150 * Math.cos(i), y: 150 * Math.sin(i) });
  }
  return { wnd, world, missing };
}

test('every special skill is seen', { timeout: 60_000 }, async () => {
  // Counts the ids strictly between the two bounds: with 100 and 104 these would be the three from
  // 101 to 103. A gap in the enum would put an unknown id into the list.
  const ids = Array.from({ length: hero.EnumCount - hero.StartId - 1 }, (_, i) => hero.StartId + 1 + i);
  const owner = ownerOf(ids, 10);
  const { wnd, world, missing } = await watch(owner);
  for (const one of owner.heroMgr.getHeroValues()) BDHero.create(world, one);
  for (let i = 0; i < 2; i++) {
    // Filling the charge in both passes gives each hero a second chance, should the first release
    // have come to nothing.
    for (const one of world.getHeroValues()) BDHero.setMp(one, 1e9);
    expect(await missingArt(t, 2500)).toEqual([]);
  }
  expect(missing(Object.values(ART))).toEqual([]);
  // This also covers heroes without an entry in ART, whose skills show only bullets or creatures.
  expect(world.getHeroValues().every(({ hero: { skillReleaseCount } }) => skillReleaseCount > 0)).toBe(true);
  wnd.close();
});

test('the preview of a hero shows his special skill within ten seconds, also to a new player', { timeout: 60_000 }, async () => {
  MyServer.sdPlayer = playerAt(1);
  const late: number[] = [];
  for (let id = hero.StartId + 1; id < hero.EnumCount; id++) {
    // The number of worlds before opening is also the index of the one that the preview adds: with
    // none known, it is entry 0.
    const known = BDWorld.worldMap.size();
    const wnd = WndBattleGif.open(0, id);
    await t.until(() => BDWorld.worldMap.size() > known && wnd.prefabUINodeLoaded);
    const world = BDWorld.worldMap.getValues()[known];
    let isSeen = false;
    world.on(E_BDWorldEvent.HeroReleaseMpSkill, world, () => {
      isSeen = true;
    });
    // The world is advanced directly in steps of 16 ms, so ten seconds of battle take about 625
    // steps and need no drawn frames.
    while (!isSeen && world.gameTime < 10_000) BDWorld.update(world, 16);
    // Late heroes are collected and not failed at once, so that a single run names them all.
    if (!isSeen) late.push(id);
    wnd.close();
    t.step();
  }
  expect(late).toEqual([]);
});

test.each([
  [E_WeaponType.PoDao, ['com/wave_knife']],
  [E_WeaponType.PaoPaoQiang, ['bubble_boom', 'bao_zha_can_liu']],
  [E_WeaponType.HeiDongMoDaoShu, ['hei_dong_mo_dao_shu']],
  [E_WeaponType.BingShuangZhiJian, ['han_bing_jian', 'zhen_dang_bo']],
  [E_WeaponType.MoYinQin, ['weapon_1005_wave']],
])('weapon %i is seen', async (id, arts) => {
  const owner = ownerOf([]);
  owner.weaponMgr.putWeapon(id, Weapon.create({ id, level: 1, topped: 6 }));
  // The weapon is chosen before the battle opens, because the player in the world is made from
  // this owner.
  owner.weaponMgr.useWeaponId = id;
  const { wnd, world, missing } = await watch(owner);
  await t.run(2000);
  const { weapon } = world.ctrlPlayer?.player ?? {};
  // Two seconds of ordinary attacks have passed. Now the charge is filled to the weapon's own cost
  // and the release is requested, so its special attack falls into the next four seconds.
  assign(weapon, { mp: weapon?.config.mp, wantToRelease: true });
  expect(await missingArt(t, 4000)).toEqual([]);
  expect(missing(arts)).toEqual([]);
  wnd.close();
});
