// What each level of heroes, weapons and battle cards brings in a fight. Prints a line for each that brings nothing, a loss, or
// clearly less than its text tells: "李白 4: 2.33 → 1.88". `node tools/run.mjs tools/playtest/gains.ts cards` looks at one kind alone,
// and with names in place of it tells of all their levels.
import { HashMap } from '../../src/api/struct/HashMap';
import { CDBattleSkill, CDHeroBase, CDPlayerWeapon } from '../../src/data/excel';
import { E_BattleSkillType, E_HeroConfigId } from '../../src/shared/enums';
import { CEBattleSkill, CEHeroSkill } from '../../src/shared/excel_extend/battle';
import { CEWeaponSkill } from '../../src/shared/excel_extend/weapon';
import { BDSelectSkill } from '../../src/wnds/battle/data/skill/BDSelectSkill';
import { FREE_RELEASES } from '../../src/wnds/battle/data/skill/freeRelease';
import { battleSkillText } from '../../src/wnds/hero/heroSkills';
import { loadTables } from '../../test/support/tables';
import { COUNTS, type Counts, fight, type Mode, NUMBERS, type Numbers, type Skill, type Tally } from './field';

const { CaoCao, PanGu, WuSong, SunWuKong, YaDianNa } = E_HeroConfigId;

interface Thing extends Skill {
  readonly name: string;
  /** What players read of each level. */
  readonly texts: readonly string[];
  /** Each text names what all levels so far bring. */
  readonly isTotal?: boolean;
  /** Nobody can be without it. */
  readonly isBasic?: boolean;
}

// ---- The things ----

loadTables();

/** The first entries of a map; at least one, as the rules know it so. */
function first<V>(map: HashMap<number, V>, count: number): HashMap<number, V> {
  const left = new HashMap<number, V>();
  for (let i = 0; i < Math.max(1, count); i++) left.put(map.getKeys()[i], map.getValues()[i]);
  return left;
}

const heroes = CEHeroSkill.heroSkills.getKeys().map((id, i): Thing => {
  const levels = CEHeroSkill.heroSkills.getValues()[i];
  return {
    name: CDHeroBase.getData(id)?.name ?? '',
    texts: levels.getValues().map((row) => battleSkillText(row)),
    heroes: [id, ...[CaoCao, PanGu, WuSong].filter((one) => one !== id).slice(0, 2)],
    isHeros: true,
    cut: (level) => void CEHeroSkill.heroSkills.put(id, first(levels, level)),
    begin(world, level) {
      const self = world.getHeroValues().find(({ hero }) => hero.config.id === id);
      if (self && level === 0) self.hero.updateFunc = null;
    },
    isIts: ({ skillType }, isOwn, byUnit) => isOwn && (byUnit || skillType === E_BattleSkillType.Hero),
  };
});

const weapons = CEWeaponSkill.skills.getKeys().map((id, i): Thing => {
  const stars = CEWeaponSkill.skills.getValues()[i];
  return {
    name: CDPlayerWeapon.getData(id)?.name ?? '',
    texts: stars.getValues().map((star) => star.map(({ text }) => text).join('，')),
    isBasic: true,
    heroes: [CaoCao, PanGu],
    weapon: id,
    cut: (level) => void CEWeaponSkill.skills.put(id, first(stars, level)),
    isIts: (_, isOwn) => isOwn,
  };
});

const families = new Map<number, CDBattleSkill[]>();
for (const row of CDBattleSkill.dataMap.getValues()) {
  const id = CEBattleSkill.getBelongId(row);
  families.set(id, [...(families.get(id) ?? []), row]);
}
const cards = [...families].map(([id, rows]): Thing => {
  const [{ skillName: name, prevWeapon }] = rows;
  const weapon = prevWeapon || undefined;
  return {
    name,
    texts: rows.map(({ skillDesc }) => skillDesc),
    isTotal: !weapon,
    heroes: [SunWuKong, YaDianNa],
    weapon,
    begin(world, level) {
      for (const row of rows.slice(0, level)) BDSelectSkill.process(world, row);
      // It would hide what they do to the weapon's ordinary attacks.
      if (weapon && world.ctrlPlayer) world.ctrlPlayer.player.weapon.releaseActiveSkill = null;
    },
    isIts({ skillType, skillId }, isOwn) {
      if (weapon) return isOwn;
      return id === FREE_RELEASES ? skillType === E_BattleSkillType.Hero : skillType === E_BattleSkillType.Select && skillId === id;
    },
  };
});

const KINDS = { heroes, weapons, cards };

// ---- What their texts promise ----

/** What a clause speaks of, and how that shows. Clauses without any of these words are about the damage, or conditions. */
const WORDS: readonly (readonly [words: RegExp, unit: keyof Counts | keyof Numbers, mode?: Mode])[] = [
  [/伤害\+.*攻击力$/, 'blow'],
  [/能量球的经验/, 'orbs'],
  [/免费/, 'releases', 'long'],
  [/能量(?!球|满)/, 'releases', 'own'],
  [/恢复.*生命|治疗/, 'healed', 'mates'],
  [/光环范围/, 'healed', 'sparse'],
  [/抵挡|不再消耗生命|受到的伤害/, 'spared'],
  [/更容易受到暴击|必定暴击|可以暴击/, 'crits'],
  [/暴击伤害/, 'critPower', 'own'],
  [/暴击率提高/, 'crit'],
  [/攻击速度|攻击更快|弹得更快/, 'attacks', 'own'],
  [/攻击力?(提高|变为|的)/, 'power'],
  [/多困住/, 'held', 'sparse'],
  [/冻|晕|睡|困/, 'held'],
  [/减速/, 'slowed'],
  // Whoever releases the skill again before it ends has nothing of it.
  [/多.*秒$|时间延长/, 'damage', 'own'],
  [/生命(上限)?提高/, 'hp'],
  [/移动速度/, 'speed'],
  [/攻击距离|身形/, 'reach'],
  [/射程/, 'damage', 'sparse'],
  [/复活/, 'lives'],
  [/多召唤.*(美人鱼|士兵|兔)/, 'hp', 'sparse'],
  [/^(挥刀|拳劲)伤害/, 'plain'],
  [/^巨大拳劲的伤害/, 'special'],
];
/** These are shares themselves: a text tells how much is added. */
const SHARES = /crit|blow/;
/** These don't depend on luck. */
const STEADY = /\.(power|crit|hp|reach|speed)|blow/;

interface Gain {
  readonly unit: string;
  readonly mode: Mode;
  /** As a share, when the text names it and no condition. */
  readonly told: number;
  read(tally: Tally): number;
}

const whoseOf = (text: string): 'mates' | 'units' | null =>
  /全体(?!召)|伙伴|格斗家/.test(text) ? 'mates' : /美人鱼|士兵|兔|召唤物/.test(text) ? 'units' : null;

const shareIn = (words: RegExp, text: string): number => Number(words.exec(text)?.[1] ?? 0) / 100;

function gainsOf(text: string): Gain[] {
  const told = /[，；时后再内]/.test(text) ? 0 : shareIn(/(?:提高|增加)([\d.]+)%$/, text);
  const damage: Gain = { unit: 'damage', mode: 'usual', told, read: (tally) => tally.damage };
  const gains = text.split(/[，；]/).flatMap((clause): Gain[] => {
    const [, unit, mode = 'usual'] = (!clause.endsWith('时') && WORDS.find(([words]) => words.test(clause))) || [];
    if (!unit) return [];
    if (unit === 'blow') return [{ ...damage, unit, told: shareIn(/([\d.]+)%/, clause), read: ({ blow }) => blow }, damage];
    if (!(unit in NUMBERS)) return [{ unit, mode, told, read: (tally) => tally[unit as keyof Counts] }];
    const whose = whoseOf(clause) ?? whoseOf(text) ?? 'own';
    return [
      {
        unit: `${whose}.${unit}`,
        mode: unit === 'releases' && mode === 'own' && whose === 'mates' ? 'mates' : mode,
        told: whose === 'units' ? 0 : told,
        read: (tally) => tally[whose][unit as keyof Numbers],
      },
    ];
  });
  return gains.length ? gains : [damage];
}

// ---- The net ----

/** Less may be luck, and so may anything below the second one as long as there was only one fight. */
const LEAST = 0.02;
const SURE = 0.1;
const SEEDS = 4;
/** Attacks and hits are whole, and bonuses of others dilute a share. */
const CLEARLY = 2 / 3;
const WITHOUT: Tally = { ...COUNTS, own: NUMBERS, mates: NUMBERS, units: NUMBERS };

const words = process.argv.slice(2);
const isAsked = (name: string): boolean => words.some((word) => name.includes(word));

function look(thing: Thing, tellsAll: boolean): void {
  const fights = new Map<string, Tally>();
  const at = (level: number, mode: Mode, seed: number): Tally => {
    const key = `${level} ${mode} ${seed}`;
    const tally = fights.get(key) ?? (level === 0 && thing.isBasic ? WITHOUT : fight(thing, level, seed, mode));
    fights.set(key, tally);
    return tally;
  };
  for (const [i, text] of thing.texts.entries()) {
    for (const { unit, mode, told, read } of gainsOf(text)) {
      // A text that tells of all levels together is compared with none of them.
      const isTotal = thing.isTotal && told > 0 && unit !== 'blow';
      const least = Math.max(LEAST, told * CLEARLY);
      let [before, from, to, seeds] = [0, 0, 0, 0];
      const gain = (): number => (to - before) / (SHARES.test(unit) ? seeds : Math.abs(before) || Number.MIN_VALUE);
      while (seeds === 0 || (!STEADY.test(unit) && seeds < SEEDS && gain() < Math.max(least, SURE))) {
        seeds++;
        before += read(at(isTotal ? 0 : i, mode, seeds));
        from += read(at(i, mode, seeds));
        to += read(at(i + 1, mode, seeds));
      }
      const isRight = to > from && gain() >= least;
      if (isRight && !tellsAll) continue;
      const [less, more] = [from, to].map((sum) => +(sum / seeds).toFixed(2));
      process.stdout.write(`${isRight ? '' : 'WRONG '}${thing.name} ${i + 1}: ${less} → ${more} (${unit}: ${text})\n`);
    }
  }
}

for (const kind of ['log', 'warn', 'error'] as const) console[kind] = () => {};
for (const [kind, things] of Object.entries(KINDS)) {
  for (const thing of things) if (!words.length || isAsked(kind) || isAsked(thing.name)) look(thing, isAsked(thing.name));
}
process.exit();
