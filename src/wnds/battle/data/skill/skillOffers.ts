// What a player may pick from during a battle: heroes of his team, skills by their weights, and something to eat where nothing else
// is left. Offers belong to whoever asks for them.
import { HashMap } from '../../../../api/struct/HashMap';
import { SortUtils } from '../../../../api/utils/SortUtils';
import { CDBattleSkill, type CDChapterAuto, CDConstant, CDHeroBase } from '../../../../data/excel';
import { SBDBattleSelectSkill, type SBDBattleSkill, type SBDWorld } from '../../../../data/struct_battle';
import { E_BattleConfig, E_BattleSkillEffectType, E_BattleSkillSelType, TEST_SEL_SKILL_BELONG_ID_LIST } from '../../../../shared/enums';
import { CEBattleSkill, CEBattleSkillUnlock } from '../../../../shared/excel_extend/battle';
import { CEChapterAuto } from '../../../../shared/excel_extend/chapter';
import { BDHero } from '../actors/BDHero';
import { BDWorld } from '../BDWorld';
import { teamOf } from '../bossSetUp';
import { rate } from '../utils/params';

const { FirstPay, FormationDefense, Dominator } = E_BattleSkillSelType;

const CHOICES = 3;
/** Slots of the wheel. */
const SLOTS = 16;
const EVEN_WEIGHT = 100;
/** Constant: by how much a passive skill that the player needs grows more likely with each offer. */
const NEED_GROWTH = 802;

/** Skill rows by how likely they are. */
type Weights = HashMap<number, number>;
type Offer = Partial<Pick<SBDBattleSelectSkill, 'skill' | 'hero' | 'chickenLeg'>>;

const offer = (content: Offer): SBDBattleSelectSkill => Object.assign(SBDBattleSelectSkill.create(), content);
const offerFood = (count: number): SBDBattleSelectSkill[] => Array.from({ length: Math.max(0, count) }, () => offer({ chickenLeg: true }));

/** Three offers. */
export function getBattleSelectList(world: SBDWorld, origin: E_BattleSkillSelType): SBDBattleSelectSkill[] {
  const { battleSkill, dice } = world;
  if (!battleSkill) return offerFood(CHOICES);
  battleSkill.turnIndex++;
  const offers = origin === Dominator ? [] : offerHeroes(world, battleSkill, origin);
  const weights: Weights = new HashMap();
  if (offers.length < CHOICES) {
    const level = levelOf(world);
    for (const family of CEBattleSkill.battleSkills.getKeys()) {
      const next = battleSkill.getLevel(family) + 1;
      if (next <= E_BattleConfig.BattleSkillNormalLevel) weigh(world, battleSkill, level, CDBattleSkill.getData(family + next), weights);
    }
    for (const row of CEBattleSkill.specialSkill) weigh(world, battleSkill, level, row, weights);
  }
  offers.push(...offerFood(CHOICES - offers.length - weights.size()));
  offers.push(...draw(world, weights, CHOICES - offers.length));
  SortUtils.shuffle(offers, dice);
  return offers;
}

/** Sixteen slots, and in `prizeSlots` the places of those that the player gets. Special skills are always among them. */
export function getTurntableList(world: SBDWorld, prizeSlots: number[], count: number): SBDBattleSelectSkill[] {
  const { battleSkill, dice, ctrlPlayer } = world;
  const prizeCount = Math.max(1, count);
  const wheel: SBDBattleSelectSkill[] = [];
  if (battleSkill) {
    battleSkill.turnIndex++;
    const level = levelOf(world);
    const specials = CEBattleSkill.specialSkill.filter((row) => _defComCheck(world, battleSkill, level, row, true) > 0);
    SortUtils.shuffle(specials, dice);
    wheel.push(...specials.slice(0, prizeCount).map((skill) => offer({ skill })));
    const weights: Weights = new HashMap();
    for (const [i, family] of CEBattleSkill.battleSkills.getKeys().entries()) {
      const held = battleSkill.getLevel(family);
      const [first] = CEBattleSkill.battleSkills.getValues()[i].getValues();
      if (held === 0 && first?.prevWeapon !== ctrlPlayer?.player.weapon.config.id) continue;
      for (let next = held + 1; next <= E_BattleConfig.BattleSkillNormalLevel; next++) {
        weigh(world, battleSkill, level, CDBattleSkill.getData(family + next), weights, true);
      }
    }
    const others = draw(world, weights, SLOTS - wheel.length);
    SortUtils.shuffle(others, dice);
    wheel.push(...others);
  }
  wheel.push(...offerFood((wheel.length ? prizeCount : SLOTS) - wheel.length));
  const prizes = wheel.slice(0, prizeCount);
  // What stands there once more must not give the prizes away.
  SortUtils.shuffle(wheel, dice);
  for (let i = 0, different = wheel.length; wheel.length < SLOTS; i++) {
    const { skill, hero, chickenLeg } = wheel[i % different];
    wheel.push(offer({ skill, hero, chickenLeg }));
  }
  SortUtils.shuffle(wheel, dice);
  for (const [i, prize] of prizes.entries()) prizeSlots[i] = wheel.indexOf(prize);
  return wheel;
}

/** Skills for the picks that are left before a dominator battle, each as often as it can still be taken. `picked` counts by id. */
export function getDominatorSkillList(world: SBDWorld, levels: number, picks: number, picked: HashMap<number, number>): number[] {
  const { battleSkill, dice } = world;
  const weights: Weights = new HashMap();
  if (battleSkill) {
    for (const family of CEBattleSkill.battleSkills.getKeys()) weigh(world, battleSkill, null, CDBattleSkill.getData(family + 1), weights);
  }
  const ids = weights.getKeys().flatMap((id) => Array<number>(Math.max(1, levels - (picked.get(id) ?? 0))).fill(id));
  SortUtils.shuffle(ids, dice);
  const taken = picked.getValues().reduce((sum, one) => sum + one, 0);
  return ids.slice(0, Math.max(0, picks - taken));
}

/** Where the player stands in the campaign: that decides which skills are open. */
function levelOf(world: SBDWorld): CDChapterAuto | null {
  const { chapterId, bossLevel, autoFightId } = BDWorld.getSDPlayer(world.ctrlPlayer).chapter;
  return CEChapterAuto.getConfig(chapterId, bossLevel, autoFightId);
}

/** Every other level-up may bring one hero, until there are three. Who was not offered yet comes first. */
function offerHeroes(world: SBDWorld, battleSkill: SBDBattleSkill, origin: E_BattleSkillSelType): SBDBattleSelectSkill[] {
  const { bossBattle, hero, ctrlPlayer, dice } = world;
  if (!bossBattle || !ctrlPlayer) return [];
  let there = hero.size();
  if (there > 0 && there < CHOICES && bossBattle.firstPayHeroSelectActive) there--;
  if (mostHeroes(world, origin) <= there) return [];
  const team = teamOf(BDWorld.getSDPlayer(ctrlPlayer), bossBattle.param);
  const absent = team.filter((id) => id > 0 && !BDHero.getHeroByConfigId(ctrlPlayer, id));
  const fresh = absent.filter((id) => !battleSkill.getExistSelectHero(id));
  const candidates = fresh.length > 0 ? fresh : absent;
  const chosen = origin === FirstPay ? drawHeroes(world, candidates) : candidates.length > 0 ? [dice.pick(candidates)] : [];
  return chosen.flatMap((id) => {
    const row = CDHeroBase.getData(id);
    if (!row) return [];
    battleSkill.putExistSelectHero(id, true);
    return offer({ hero: row });
  });
}

function mostHeroes({ bossBattle }: SBDWorld, origin: E_BattleSkillSelType): number {
  if (origin === FirstPay) return CHOICES;
  if (origin === FormationDefense) return E_BattleConfig.HeroHoldTheLineDistance_9_HeroCount;
  return Math.min(CHOICES, Math.floor(((bossBattle?.levelupRes?.skillSelectIndex ?? -1) + 1) / 2));
}

/** Three, some of them twice when there are fewer. */
function drawHeroes({ dice }: SBDWorld, candidates: readonly number[]): number[] {
  const drawn = [...candidates];
  if (drawn.length > CHOICES) SortUtils.shuffle(drawn, dice);
  while (drawn.length > 0 && drawn.length < CHOICES) drawn.push(dice.pick(candidates));
  return drawn.slice(0, CHOICES);
}

function weigh(
  world: SBDWorld,
  battleSkill: SBDBattleSkill,
  level: CDChapterAuto | null,
  row: CDBattleSkill | null,
  weights: Weights,
  onWheel = false,
): void {
  const weight = row ? _defComCheck(world, battleSkill, level, row, onWheel) : 0;
  if (row && weight > 0) weights.put(row.id, weight);
}

/** How likely a row is, 0 when it cannot be had. The wheel gives several levels of a family at once. */
function _defComCheck(
  world: SBDWorld,
  battleSkill: SBDBattleSkill,
  level: CDChapterAuto | null,
  row: CDBattleSkill,
  onWheel = false,
): number {
  const { ctrlPlayer, bossBattle } = world;
  const { BattleSkillNormalLevel, BattleSkillTypeMaxCount } = E_BattleConfig;
  const family = CEBattleSkill.getBelongId(row);
  const isActive = row.effectType === E_BattleSkillEffectType.Active;
  const held = battleSkill.getLevel(family);
  const weapon = CEBattleSkill.weaponSkill.get(family);
  if (battleSkill.getTime(row.id) > 0 || !ctrlPlayer) return 0;
  if (weapon && weapon !== ctrlPlayer.player.weapon.config.id) return 0;
  if (row.exclusiveHero > 0 && !BDHero.getHeroByConfigId(ctrlPlayer, row.exclusiveHero)) return 0;
  if (isActive && held > BattleSkillNormalLevel) return 0;
  const open = level && CEBattleSkillUnlock.getCanSelSkillIdList(level.id);
  if (open && !open.get(family) && !TEST_SEL_SKILL_BELONG_ID_LIST.includes(family)) return 0;
  if (held === 0 && (isActive ? battleSkill.activeCount : battleSkill.passiveCount) >= BattleSkillTypeMaxCount) return 0;
  const isReady = row.prevSkill.every((id) => {
    const [needed, levelNeeded] = [CEBattleSkill.getBelongId(id), CEBattleSkill.getLevel(id)];
    return battleSkill.getLevel(needed) >= levelNeeded || (onWheel && needed === family && levelNeeded < BattleSkillNormalLevel);
  });
  if (!isReady) return 0;

  const { activeWeight = EVEN_WEIGHT, passivityWeight = EVEN_WEIGHT } = bossBattle?.levelupRes?.config ?? {};
  const isPromoted = row.prevWeapon > 0 || row.prevSkill.length > 0 || row.prevHero === 0;
  const weight = EVEN_WEIGHT * (1 + (isPromoted ? rate(row.promoteRate) : 0)) * (isActive ? activeWeight : passivityWeight);
  const neededSince = isActive ? 0 : battleSkill.getNativeSkillNeed(row.id);
  const growth = neededSince && (battleSkill.turnIndex - neededSince) * rate(CDConstant.getData(NEED_GROWTH)?.param ?? 0);
  return weight * (1 + growth);
}

/** So many rows, the likelier ones more often; fewer when there are not enough. */
function draw({ dice }: SBDWorld, weights: Weights, count: number): SBDBattleSelectSkill[] {
  const drawn: SBDBattleSelectSkill[] = [];
  while (drawn.length < count && weights.size() > 0) {
    const at = dice.weighted(weights.getValues());
    drawn.push(offer({ skill: CDBattleSkill.getData(weights.getKeys()[at]) }));
    weights.removeAtIndex(at);
  }
  return drawn;
}
