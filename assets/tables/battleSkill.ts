import {
  CDBattleBuff,
  CDBattleEnergy,
  CDBattleLevelup,
  CDBattleSkill,
  CDBattleSkillUnlock,
  CDExpCreate,
  CDHeroRandPro,
  CDRandPlayerPro,
} from '../../src/data/excel';
import { E_BattleSkillEffectType, E_BattleType, E_HeroAttrType, E_PlayerPropertyId } from '../../src/shared/enums';
import { gapless, rows } from '../../tools/tables/rows';
import { smallLevel } from './chapter';

const { Active, Passive } = E_BattleSkillEffectType;

/** A family of skills: the parameters of its levels from 1 on. The sixth is the breakthrough, which another family has to join. */
function family(belong: number, skillName: string, skillDesc: string, levels: number[][], partner = 0) {
  return levels.map((param, i) => ({
    ...{ id: belong + i + 1, skillName, skillDesc, param, effectType: partner ? Active : Passive },
    prevSkill: i >= 5 ? [belong + 5, partner + 5] : [],
    promoteRate: i >= 5 ? 10000 : 0,
  }));
}

/** An active family grows evenly: each step up to the fifth brings one more of its objects, and power. */
const active = (belong: number, name: string, desc: string, partner: number, first: number[], top: number[]) =>
  family(belong, name, desc, [first, [1, 2000], [1, 2000], [1, 2000], [1, 3000], top], partner);

/** A passive family: one number that grows with the level. */
const passive = (belong: number, name: string, desc: string, step: number) =>
  family(
    belong,
    name,
    desc,
    [step, step * 2, step * 3, step * 4, step * 5].map((value) => [value]),
  );

const skills = [
  active(30000, '连环拳套', '朝前方打出一排拳套', 160000, [2000, 2, 500, 600, 8000], [8000, 200, 200]),
  active(40000, '天降杠铃', '杠铃从天而降，砸向敌人', 130000, [2500, 2, 120, 120, 10000], [8000, 240, 240]),
  active(50000, '寒冰射线', '射线贯穿最近的敌人', 190000, [2500, 1, 700, 9000], [8000, 1500]),
  active(70000, '闪电锁链', '闪电在敌人之间跳跃', 200000, [3000, 1, 3, 9000], [8000, 4]),
  passive(130000, '强健体魄', '馆长的生命上限提高', 1000),
  passive(140000, '轻盈步伐', '馆长的移动速度提高', 600),
  passive(150000, '快枪手', '馆长的攻击速度提高', 1000),
  passive(160000, '全力以赴', '馆长和格斗家的攻击力提高', 800),
  passive(170000, '铜皮铁骨', '馆长受到的伤害降低', 500),
  passive(180000, '勤学苦练', '获得的能量增加', 1000),
  passive(190000, '鹰眼', '馆长和格斗家的暴击率提高', 400),
  passive(200000, '致命一击', '馆长和格斗家的暴击伤害提高', 2000),
  passive(210000, '并肩作战', '格斗家的攻击速度提高', 1000),
  family(
    220000,
    '气息调匀',
    '格斗家定时恢复能量',
    gapless(5, (level) => [6000 - level * 600, level + 1]),
  ),
].flat();

export default [
  rows(CDBattleSkill, skills, {
    refers: { prevSkill: CDBattleSkill },
    check: ({ id }, all) => id % 10000 > 1 && id % 10000 < 7 && !all.some((row) => row.id === id - 1) && 'the level before is missing',
  }),
  rows(
    CDBattleSkillUnlock,
    [
      { id: 1, needChapterId: smallLevel(1, 1), unlockSkill: [30001, 40001, 130001, 150001, 160001, 190001] },
      { id: 2, needChapterId: smallLevel(1, 3), unlockSkill: [50001, 170001, 200001] },
      { id: 3, needChapterId: smallLevel(1, 5), unlockSkill: [70001, 140001, 180001, 210001, 220001] },
    ],
    { refers: { unlockSkill: CDBattleSkill } },
  ),
  rows(
    CDBattleLevelup,
    gapless(60, (level) => ({ level, exp: 20 + level * level * 5, activeWeight: 100, passivityWeight: level < 3 ? 50 : 100 })),
    { gapless: ['level'] },
  ),
  rows(
    CDBattleEnergy,
    [
      { type: 1, exp: 1 },
      { type: 2, exp: 5 },
      { type: 3, exp: 20 },
      { type: 4, exp: 100 },
      { type: 99, exp: 1000 },
    ],
    {
      needs: [1, 2, 3],
      check: ({ type, exp }, all) => all.some((row) => row.type < type && row.exp >= exp) && 'not worth more than a lower type',
    },
  ),
  rows(
    CDExpCreate,
    [
      { id: 1, time: 4000, warLevel: 5, exp1Prob: 10000 },
      { id: 2, time: 5000, warLevel: 15, exp1Prob: 7000, exp2Prob: 3000 },
      { id: 3, time: 6000, warLevel: 255, exp1Prob: 4000, exp2Prob: 4500, exp3Prob: 1500 },
    ],
    { gapless: ['id'] },
  ),
  rows(CDBattleBuff, [{ battleType: E_BattleType.Arena }]),
  rows(CDHeroRandPro, [
    { id: 1, addHeroPro: E_HeroAttrType.AttackRate, addHeroNum: 1000, weight: 100 },
    { id: 2, addHeroPro: E_HeroAttrType.HpRate, addHeroNum: 1500, weight: 100 },
    { id: 3, addHeroPro: E_HeroAttrType.CritRate, addHeroNum: 500, weight: 50 },
  ]),
  rows(CDRandPlayerPro, [
    { id: 1, addPlayerPro: E_PlayerPropertyId.AttackPercentage, addPlayerNum: 1000, weight: 100 },
    { id: 2, addPlayerPro: E_PlayerPropertyId.HealthPercentage, addPlayerNum: 1500, weight: 100 },
  ]),
];
