/*
 * Checks which picture or skeleton is chosen for heroes, customers, summoned creatures, resources
 * and the rest. The first two tests only compare paths, including the fallbacks for unknown ids.
 * The third fills a head built by hand in a headless game and reads which pictures arrived in its
 * sprites. The last asks for the paths of whole tables and looks for the files behind them, so a
 * row added without its picture fails here.
 */
import { existsSync, readFileSync } from 'node:fs';
import { expect, test, vi } from 'vitest';
import { WndMgr } from '../../../src/api/nodes/wnd/WndMgr';
import { assign } from '../../../src/api/utils/assign';
import { CDBattleSkill, CDChapterShowConfig, CDHeroBase, CDMansionSkin, CDPlayerSkin, CDPlayerWeapon } from '../../../src/data/excel';
import { MyServer } from '../../../src/data/MyServer';
import { SceneNode, Sprite, TextLabel } from '../../../src/engine';
import { FolderFiles } from '../../../src/engine/assets/FolderFiles';
import { startHeadless } from '../../../src/engine/testing';
import {
  E_BattleSkillEffectType,
  E_BIZCustomerSpecialCome,
  E_BIZCustomerType,
  E_BIZNpcType,
  E_HeroConfigId,
  E_RewardType,
  E_SummonedConfigId,
} from '../../../src/shared/enums';
import { GameIconUtils } from '../../../src/wnds/utils/GameIconUtils';
import { fixturePlayer } from '../../support/player';
import { loadTables } from '../../support/tables';
import '../../../src/game/GameInterface';

const hero = E_HeroConfigId;
const customer = E_BIZCustomerType;
const summoned = E_SummonedConfigId;

test('skeletons and still pictures; whoever has none is stood in for only when asked', () => {
  const both = <T>(get: (id: T, withDefault?: boolean) => string | null, id: T) => [get(id, false), get(id)];
  expect(both(GameIconUtils.getHeroSkeletonUrl, hero.MoZhaTe)[0]).toBe('heros/mo_zha_te/Shashibiya');
  expect(both(GameIconUtils.getHeroSkeletonUrl, 9 as E_HeroConfigId)).toEqual([null, 'heros/sunwukong/Sunwukong']);
  // These customers have folders spelled differently from their ids, such as Hamaleite for
  // Hamuleite, or Lingjing for Lijing. A path built from the id would miss the file.
  const named = [customer.Zhubajie, customer.ChouXiaoYa, customer.XiaoHongMao, customer.Hamuleite, customer.Lijing, customer.Kongyiji];
  expect(named.map((id) => GameIconUtils.getCustomerSkeletonUrl(id, false))).toEqual([
    'customer/Zhubajie/Zhubajie',
    'customer/Chouxiaoya/Chouxiaoya',
    'customer/Redhongmao/Xiaohongmao',
    'customer/Hamaleite/Hamaleite',
    'customer/Lingjing/Lingjing',
    'customer/Kouyiji/Kouyiji',
  ]);
  expect(both(GameIconUtils.getCustomerSkeletonUrl, customer.None)).toEqual([null, 'customer/Chouxiaoya/Chouxiaoya']);

  expect(both(GameIconUtils.getSummonedSkeletonUrl, summoned.ZhaDanRen)).toEqual([null, null]);
  expect(both(GameIconUtils.getSummonedSkeletonUrl, summoned.MuJi)).toEqual([null, 'summoned/gedoutu/Gedoutu']);
  expect(both(GameIconUtils.getSummonedImageUrl, summoned.HuaMuLan_Solider)).toEqual([null, null]);
  expect(both(GameIconUtils.getSummonedImageUrl, summoned.MuJi)).toEqual([null, 'images/battle/summoned/2004']);

  // Silences the console and records the warnings. The first one recorded is about npc 9, which
  // proves that the known npc before it raised none.
  const warn = vi.spyOn(console, 'warn').mockImplementation(() => {});
  expect(GameIconUtils.getNpcSkeletonUrl(E_BIZNpcType.DiPiXiaoHei, false)).toBe('npc/Dipi/Dipi');
  expect(both(GameIconUtils.getNpcSkeletonUrl, 9 as E_BIZNpcType)).toEqual([null, 'npc/Aimeili/Aimeili']);
  expect(warn.mock.calls[0]).toEqual(['未配置 npc = 9 的显示']);
});

test('frames, badges and icons', () => {
  MyServer.sdPlayer = fixturePlayer();
  const frames = 'images/dynamic_icon';
  const quality = ([kind, star]: [number, number]) => GameIconUtils._getHeroQuality(kind, star).slice(frames.length);
  // Kind 1 uses the star as the frame number, but 3 stars still get frame 5. For kinds 2 to 4 the
  // number at the end is the star less 4, so 6 gives 2 and 7 gives 3. An unknown kind gets frame 5
  // whatever its stars.
  expect(
    (
      [
        [1, 3],
        [1, 9],
        [2, 6],
        [3, 5],
        [4, 7],
        [9, 7],
      ] as [number, number][]
    ).map(quality),
  ).toEqual(['/hero_bg/5', '/hero_bg/9', '/quality_bg/huaming_2', '/quality_bg/shouxi_1', '/quality_bg/YX_name_3', '/hero_bg/5']);
  const { sdPlayer } = MyServer;
  // Only the last character of the path is compared, so this holds for frame numbers of one digit.
  expect([hero.FanGao, hero.LvBu].map((id) => GameIconUtils.getHeroQuality(sdPlayer, id, 1).at(-1))).toEqual(['7', '6']);

  const { Active, Passive } = E_BattleSkillEffectType;
  const bg = (id: number, effectType: number, prevSkill: number[] = []) =>
    GameIconUtils.getSkillBg(assign(new CDBattleSkill(), { id, effectType, prevSkill })).slice(frames.length);
  // An active skill gets the breakthrough frame if it has earlier skills, and 10006 gets it even
  // without any. Being passive outranks both, as the last case shows with the same id.
  expect([bg(10005, Active), bg(10006, Active), bg(10001, Active, [1, 2]), bg(10006, Passive)]).toEqual([
    '/battle_skill/skill_zhudong.png',
    '/battle_skill/skill_tupo.png',
    '/battle_skill/skill_tupo.png',
    '/battle_skill/skill_beidong.png',
  ]);

  const { Res, HeroEquipment } = E_RewardType;
  // Some resources stand for a hero or a weapon and must borrow that one's picture instead of
  // having their own.
  expect([
    GameIconUtils.getResIcon(Res, 11001),
    GameIconUtils.getResIcon(Res, 30201),
    GameIconUtils.getResIcon(HeroEquipment, 311),
  ]).toEqual([GameIconUtils.getHeroIcon(1001), GameIconUtils.getWeaponSpr(1001), GameIconUtils.getHeroEquipIcon(311)]);
  expect([GameIconUtils.getHeroScoreSpr(9), GameIconUtils.getHeroCamp(9), GameIconUtils.getWeaponScoreSpr(9, 2)]).toEqual([
    null,
    null,
    null,
  ]);
  expect(GameIconUtils.getHeroCamp(hero.SunWuKong, 'big')).toBe(`${frames}/camp/1_big`);
  expect(GameIconUtils.getPlayerSkeletonUrl()).toBe('player/skin_2/Player');
  expect(GameIconUtils.getCustomerSpecialComeHeadIcon(E_BIZCustomerSpecialCome.None)).toBeNull();
});

test('the head of a hero shows five golden stars, or the red ones beyond', async () => {
  const t = await startHeadless({ scene: 'game' });
  const head = new SceneNode();
  WndMgr.baseLayer.addChild(head);
  // The names must be those the code under test looks up. Every part gets a sprite except the
  // label for added stars, which holds text.
  const add = (to: SceneNode, name: string): SceneNode => {
    const node = new SceneNode(name);
    if (name === 'star_add_label') node.add(TextLabel);
    else node.add(Sprite);
    to.addChild(node);
    return node;
  };
  const [quality, , badge, row] = ['quality_bg', 'icon', 'score_spr', 'star_bg'].map((name) => add(head, name));
  const [, , , label] = ['star_red', 'star_gold', 'split', 'star_add_label'].map((name) => add(row, name));
  // Fills the head, waits for the pictures to load and sums up what is visible. The third value is
  // the picture shared by all stars, or false if they differ, so a mix of gold and red cannot
  // pass.
  const shown = async (id: number, star: number, added = 0) => {
    GameIconUtils.initHeroIconAndStarShow(head, id, star, added);
    await t.run(50);
    // The split mark also has a sprite but is no star, so it is left out by name. The row starts
    // with only two star nodes; the further ones counted here are added by the call.
    const stars = row.children.filter((node) => node.active && node.get(Sprite) && node.name !== 'split');
    const pathOf = (node: SceneNode): string => node.get(Sprite)?.frame?.path.split('/').slice(-2).join('/') ?? '';
    return [pathOf(quality), stars.length, new Set(stars.map(pathOf)).size === 1 && pathOf(stars[0]), badge.active, label.active];
  };
  // Fewer than five stars are shown as five golden ones.
  expect(await shown(hero.SunWuKong, 3)).toEqual(['hero_bg/5', 5, 'hero_star/gold', true, false]);
  // Beyond five only the excess is drawn, in red: 7 less 5 leaves 2. The label appears because
  // stars were added.
  expect(await shown(hero.SunWuKong, 7, 2)).toEqual(['hero_bg/7', 2, 'hero_star/red', true, true]);
  // At 12 stars the red ones stop at five although the excess is 7, while the frame still follows
  // the full number. The unknown hero has no badge.
  expect(await shown(9, 12)).toEqual(['hero_bg/12', 5, 'hero_star/red', false, false]);
});

test('every folder of pictures is there, and has one for each row that asks for it', () => {
  // Collects the folder names from the source text, so a new folder is checked without touching
  // this test. It finds only names written directly in single quotes within the call, and the
  // relative path needs the project root as working directory.
  const folders = readFileSync('src/wnds/utils/GameIconUtils.ts', 'utf8').matchAll(/pictures\('(\w+)'\)/g);
  const absent = [...folders].map(([, name]) => `assets/images/dynamic_icon/${name}`).filter((folder) => !existsSync(folder));
  // The tables must be loaded before their keys are read below.
  loadTables();
  const files = new FolderFiles().open();
  const G = GameIconUtils;
  const asked = [
    ...CDHeroBase.dataMap.getKeys().flatMap((id) => [G.getHeroIcon(id), G.getHeroPicture(id), G.getHeroDrawingSpr(id)]),
    ...CDPlayerSkin.dataMap.getKeys().flatMap((id) => [G.getPlayerSkinIconUrl(id), G.getPlayerSkinPackUrl(id)]),
    ...CDMansionSkin.dataMap.getKeys().flatMap((id) => [G.getMansionSkinIconUrl(id), G.getMansionBannerIconUrl(id)]),
    ...CDPlayerWeapon.dataMap.getKeys().map((id) => G.getWeaponSpr(id)),
    ...CDChapterShowConfig.dataMap.getKeys().map((id) => G.getPlanetSpr(id)),
  ];
  // Joins missing folders and missing files into one list, so a failure names all of them at once.
  expect([...absent, ...asked.filter((path) => !files.kindOf(path))]).toEqual([]);
});
