/*
 * Checks the sentences shown to players: templates are filled with numbers from table rows, raised
 * by level, and given the right unit. Most tests build a row by hand with assign and compare the
 * whole text, so the expected strings document the arithmetic; a few read real tables. Some
 * descriptions depend on the current player, which is why a fixture player is set before each
 * test.
 */
import { beforeEach, expect, test } from 'vitest';
import { assign } from '../../../src/api/utils/assign';
import { CDChapterAuto, CDCustomer, CDEquipRandomSkill, CDJobSkill, CDSpecialTraining } from '../../../src/data/excel';
import { MyServer } from '../../../src/data/MyServer';
import {
  E_AttrAddType,
  E_BIZCustomerSkillType,
  E_BIZCustomerType,
  E_BIZCustomerUnlockCondition,
  E_GuildLog,
  E_HeroAttrType,
  E_PlayerPropertyId,
  E_ServerActivityType,
} from '../../../src/shared/enums';
import { GameDescUtils } from '../../../src/wnds/utils/GameDescUtils';
import { fixturePlayer } from '../../support/player';

beforeEach(() => {
  MyServer.sdPlayer = fixturePlayer();
});

// A number between the marks is an index from 0, and empty marks take the values in turn. Before a
// percent sign the value is divided by 100, so 1250 becomes 12.5. A mark without a value stays as
// written, as &5& does. The name with $& guards against String.replace, which would read it as a
// pattern for the matched text.
test.each([
  ['提高&1&%', [7, 1250], '提高12.5%'],
  ['&&-&&', [3, 4], '3-4'],
  ['&1&比&0&高', ['甲', '$&乙'], '$&乙比甲高'],
  ['&0&和&5&', [1], '1和&5&'],
  ['没有标记&', [1], '没有标记&'],
  ['', [1], ''],
])('replace %j with %j', (template, values, text) => {
  expect(GameDescUtils.replace(template, values)).toBe(text);
});

// The first level is the base and each further one adds a step. At level 3, 1500 with a step of 1
// becomes 1502, shown as 15.02%, while 20 seconds shrink by 2 to 18. At level 2, 3000 plus 500
// gives 3500, shown as 1.35 times. In kind 2 the @ marks hold the time: 8 seconds less 2 is 6.
// Kind 0 changes its text at level 5, and an unknown kind leaves the template alone.
test.each<[readType: number, skillEffect: string, param: number[], level: number, text: string]>([
  [1, '每&0&秒恢复&1&%', [20000, 1500, 1], 3, '每18秒恢复15.02%'],
  [1, '收入变为&0&倍', [3000, 500], 2, '收入变为1.35倍'],
  [1, '提高&1&', [1, 10, 5], 3, '提高20'],
  [2, '提高&0&%，每@1@秒一次', [500, 8000, 100, 1], 3, '提高7%，每6秒一次'],
  [0, '可派驻', [], 4, '可派驻'],
  [0, '可派驻', [], 5, '可同时派驻在2个场馆'],
  [7, '&0&', [1], 1, '&0&'],
])('job skill of kind %i: %s', (readType, skillEffect, param, level, text) => {
  const row = assign(new CDJobSkill(), { readType, skillEffect, param });
  expect(GameDescUtils.getHeroJobSkillDesc(row, level)).toBe(text);
});

// Here the step counts once for every level of closeness, the first included. At level 3, 1000
// plus 3 times 100 is 1300, shown as 13%, and 5 plus 3 times 1 is 8.
test('skills of a customer grow with his closeness', () => {
  const { GiveTip, RecruitCustomer, GiveTip: third } = E_BIZCustomerSkillType;
  const customer = assign(new CDCustomer(), {
    id: E_BIZCustomerType.Niumowang,
    starLevel: 1,
    s1: GiveTip,
    s1Desc: '小费+&0&%，多@1@枚',
    p1: [1000, 5, 100, 1],
    s2: RecruitCustomer,
    s2Desc: '&0&到&1&位',
    p2: [10, 20, 1, 2],
    s3: third,
    s3Desc: '+&0&',
    p3: [100, 10],
  });
  // 300 of closeness is level 3 (from 240 on), as is asked for; the player knows this customer that well.
  const atThree = [
    [GiveTip, '小费+13%，多8枚'],
    [RecruitCustomer, '13到26位'],
    [third, '+130'],
  ];
  expect(GameDescUtils.getCustomerSkillDesc(customer, 300)).toEqual(atThree);
  // Without a closeness argument the player's own closeness to this customer is used, so the
  // result is the same.
  expect(GameDescUtils.getCustomerSkillDesc(customer)).toEqual(atThree);
  customer.id = E_BIZCustomerType.Adou;
  // A slot whose kind is 0 yields no line at all. This customer stands at level 1, so 10 and 20
  // become 11 and 22.
  customer.s1 = customer.s3 = 0;
  expect(GameDescUtils.getCustomerSkillDesc(customer)).toEqual([[RecruitCustomer, '11到22位']]);
});

test('how to win a customer', () => {
  // Returns both wordings for one condition: what is still needed, and how the customer is won.
  const of = (condition: number, ...conditionArg: number[]) => {
    const customer = assign(new CDCustomer(), { condition, conditionArg });
    return [GameDescUtils.getCustomerUnlockCondition(customer), GameDescUtils.getCustomerGetFromCondition(customer)];
  };
  const { BuildingLevel, Favorability, Popularity, BattleLevel, VipCard, MainPlot, Activity, ChapterLevel } = E_BIZCustomerUnlockCondition;
  expect(of(BuildingLevel, 1, 3)).toEqual(['需解锁【纹身店】到3级', '通过解锁3级【纹身店】获得']);
  expect(of(Favorability, E_BIZCustomerType.Niumowang, 5)).toEqual(['需要牛魔王的好感度达到5', '通过牛魔王的好感度达到5级获得']);
  expect(of(Popularity, 500)).toEqual(['人气值达到500解锁', '通过人气值达到500获得']);
  // Takes the second key from the chapter table instead of a fixed number; the text then speaks of
  // stage 2.
  const [, second] = CDChapterAuto.dataMap.getKeys();
  expect(of(BattleLevel, second)).toEqual(['通过蔚蓝星第2关', '通关蔚蓝星第2关获得']);
  expect(of(ChapterLevel, second)).toEqual(of(BattleLevel, second));
  expect(of(VipCard, 301)).toEqual(['终身卡特权解锁', '通过终身卡特权解锁']);
  // A condition that is not known gives null in both wordings, so callers have to cope with a
  // missing text.
  expect([of(MainPlot)[0], of(Activity)[1], of(0)]).toEqual(['主线剧情解锁', '通过特殊活动解锁', [null, null]]);
});

test('attributes with their sign and unit', () => {
  const { Player, Hero } = E_AttrAddType;
  const { CoinPerMin, AttackPercentage, Attack } = E_PlayerPropertyId;
  // Taken off the class and called bare, so it must not rely on this.
  const amount = GameDescUtils.getHeroEquipAttributeNum;
  // A plus sign is written for gains, while a negative amount keeps its own minus. Income is given
  // per minute, and percentages are stored in hundredths: -1250 reads -12.5%. An attribute that is
  // not known gets a sign but no unit.
  expect([amount(Player, CoinPerMin, 120), amount(Hero, E_HeroAttrType.Manage, 0.5), amount(Player, AttackPercentage, -1250)]).toEqual([
    '+120/分',
    '+0.5/分',
    '-12.5%',
  ]);
  expect([GameDescUtils.getHeroEquipAttributeDesc(Player, Attack, 600 * 1.1), amount(Hero, 999, 3)]).toEqual(['攻击+660', '+3']);
  // As with customers, the step counts for every level: 500 plus 2 times 50 is 600, shown as 6%.
  const skill = assign(new CDEquipRandomSkill(), { skillType: 4, param: [500, 50], text: '攻击提高&0&%' });
  expect(GameDescUtils.getHeroEquipSkillDesc(skill, 2)).toBe('攻击提高6%');
});

test('lines of the guild take names as they are', () => {
  const line = GameDescUtils.getGuildLogDesc;
  const { Join, LevelUp, AppointJob } = E_GuildLog;
  // Inserted names are not searched for marks again. A player called &1& keeps that name, and the
  // second value still lands in its own place.
  expect(line('&0&邀请了&1&', Join, ['&1&', '$&'])).toBe('&1&邀请了$&');
  expect([line('升到&0&级', LevelUp, [5]), line('&0&成为&1&', AppointJob, ['甲', 2])]).toEqual(['升到5级', '甲成为副会长']);
  // Numbers become titles for an appointment, but a title that is already a word is kept. With no
  // values the mark stays.
  expect([line('成为&0&', AppointJob, [4]), line('成为&0&', AppointJob, ['馆长']), line('&0&', Join, [])]).toEqual([
    '成为成员',
    '成为馆长',
    '&0&',
  ]);
  // For this kind the mark is dropped although a value was given.
  expect(line('a&0&', E_GuildLog.EnumCount, [1])).toBe('a');
});

test('words and keys', () => {
  expect(GameDescUtils.getLocalStorageKey('Down_Hero_')).toBe('Down_Hero_player-1');
  // Passed straight to map, these functions also receive the index and must ignore it. A ranking
  // without a name of its own is simply called a ranking.
  expect([E_ServerActivityType.MaxPower, E_ServerActivityType.PVP].map(GameDescUtils.getRankTypeName)).toEqual(['最高7人战力', '排名']);
  expect(GameDescUtils.getPrivilegeDesc('每&0&秒，收入+&1&%', [8000, 1000])).toBe('每8秒，收入+10%');
  // Both 0 and 7 stand for Sunday, so either way of counting the week works.
  expect([0, 1, 6, 7].map(GameDescUtils.transWeekDayToChinese).join('')).toBe('日一六日');
  const [training] = CDSpecialTraining.dataMap.getValues();
  // The first part takes its text from text1, where 2 means the second entry; parts 2 and 3 are
  // the two entries of text2.
  const said = ([1, 2, 3] as const).map((part) => GameDescUtils.getTrainingContentText(2, part, training));
  expect(said).toEqual([training.text1[1], ...training.text2]);
});
