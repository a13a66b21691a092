// Equipment of heroes: wearing it, making it stronger, and making more of it.
import { HashMap } from '../../src/api/struct/HashMap';
import { CDEquipQuench, CDRecastExpend, CDSynthesis } from '../../src/data/excel';
import { type HeroEquip, HeroEquipAttr, type HeroEquipMgr, type Player } from '../../src/data/struct';
import { random } from '../../src/engine';
import { E_MsgCode, E_RewardType, E_TaskType } from '../../src/shared/enums';
import { CEEquipBasic, CEEquipLevel } from '../../src/shared/excel_extend/equipment';
import { SDHeroEquip } from '../../src/shared/server_data/SDHeroEquip';
import { priceOfEquipLevel } from '../../src/shared/server_data/terms';
import { countDeed } from '../deeds';
import { drawAttributes } from '../equipment';
import { grant, grantItems, noteReturned, pay, spend } from '../goods';
import { serve } from '../serve';

const { Success, ParamError, DataNotFound, ConditionNotMet, AlreadyDone, MaxLevel } = E_MsgCode;

/**
 * A worn piece is linked from both sides, by the hero's slot and by its own heroId, and both are
 * cleared together. An id that finds no worn piece changes nothing, so HeroEquipWear can pass
 * whatever the slot holds.
 */
function takeOff({ heroMgr }: Player, equipId: number): void {
  const equip = heroMgr.heroEquipMgr.getHeroEquip(equipId);
  if (!equip?.heroId) return;
  heroMgr.getHero(equip.heroId)?.putEquip(equip.basicConfig?.part ?? 0, 0);
  equip.heroId = 0;
}

serve('hero/equip/HeroEquipWear', (player, { heroId, equipId }) => {
  const hero = player.heroMgr.getHero(heroId);
  const equip = player.heroMgr.heroEquipMgr.getHeroEquip(equipId);
  const row = equip?.basicConfig;
  if (!hero || !equip || !row) return DataNotFound;
  if (equip.heroId || (row.camp && row.camp !== hero.basicConfig?.camp)) return ConditionNotMet;
  // Before the slot is overwritten: afterwards it no longer tells which piece was in it, and that
  // one would keep its heroId and count as worn.
  takeOff(player, hero.getEquip(row.part));
  hero.putEquip(row.part, equipId);
  equip.heroId = heroId;
  return Success;
});

serve('hero/equip/HeroEquipTakeOff', (player, { equipId }) => {
  if (!player.heroMgr.heroEquipMgr.getHeroEquip(equipId)?.heroId) return ConditionNotMet;
  takeOff(player, equipId);
  return Success;
});

serve('hero/equip/HeroEquipLock', ({ heroMgr }, { equipId, isLock }) => {
  const equip = heroMgr.heroEquipMgr.getHeroEquip(equipId);
  if (!equip) return DataNotFound;
  equip.isLock = isLock;
  return Success;
});

serve('hero/equip/HeroEquipLevelUp', (player, { equipId }) => {
  const equip = player.heroMgr.heroEquipMgr.getHeroEquip(equipId);
  const code = pay(player, priceOfEquipLevel(equip));
  if (equip && !code) equip.level++;
  return code;
});

/** What the levels of these pieces have taken, to be handed out. */
function refund(player: Player, pieces: readonly HeroEquip[]): HashMap<number, number> {
  const spent = new HashMap<number, number>();
  for (const { basicConfig, level } of pieces) HashMap.mergeMap(spent, CEEquipLevel.needRes.get(basicConfig?.color)?.get(level) ?? null);
  // Only the note is made here. Handing out stays with the caller, since synthesis adds the new
  // piece to the same grant.
  for (const id of spent.getKeys()) noteReturned(player, id, spent.get(id) ?? 0);
  return spent;
}

serve('hero/equip/HeroEquipReset', (player, { equipId }) => {
  const equip = player.heroMgr.heroEquipMgr.getHeroEquip(equipId);
  if (!equip) return DataNotFound;
  // Reads the level, so it has to run before the level is set to 0. The quench level stays.
  const spent = refund(player, [equip]);
  equip.level = 0;
  return grantItems(player, spent.getKeys(), spent.getValues());
});

/** A failure costs as much, and says so by leaving the level as it is. */
serve('hero/equip/HeroEquipQuench', (player, { equipId }) => {
  const equip = player.heroMgr.heroEquipMgr.getHeroEquip(equipId);
  const next = equip && CDEquipQuench.getData(equip.quenchLevel + 1);
  if (!next) return equip ? MaxLevel : DataNotFound;
  if (!equip.getRandomSkillKeys().length) return ConditionNotMet;
  const code = spend(player, next.expendItem, next.expendNum);
  if (code) return code;
  countDeed(player, E_TaskType.HeroEquipQuenchQualityCount, 1, [equip.basicConfig?.color ?? 0]);
  // successRate is out of 10,000: at 2500, a random() of 0.2 gives 2000 and succeeds, while 0.3
  // gives 3000 and fails.
  if (random() * 10_000 < next.successRate) equip.quenchLevel++;
  return Success;
});

// ---- recast ----

/** The new attributes wait for the player's choice. Until then he may only draw them once more. */
serve('hero/equip/HeroEquipRecast', (player, { equipId, lockArr }) => {
  const { heroEquipMgr } = player.heroMgr;
  const equip = heroEquipMgr.getHeroEquip(equipId);
  if (!equip) return DataNotFound;
  // Only one piece at a time can have an open choice, as the drawn attributes are kept in one map
  // for all equipment. The same piece passes and is drawn again.
  if (heroEquipMgr.noConfirmEquipId && heroEquipMgr.noConfirmEquipId !== equipId) return AlreadyDone;
  const locks = new Set(lockArr);
  const cost = CDRecastExpend.getData(locks.size);
  // The number of distinct locks picks the cost row. At least one attribute has to stay free: with
  // three of them, two locks pass and three are refused. A lock on an empty slot is refused, too.
  if (!cost || locks.size >= equip.getRandomAttrKeys().length || lockArr.some((slot) => !equip.getRandomAttr(slot))) return ParamError;
  const code = spend(player, cost.expendItem, cost.expendNum);
  if (code) return code;
  countDeed(player, E_TaskType.HeroEquipRecastQualityCount, 1, [equip.basicConfig?.color ?? 0]);
  heroEquipMgr.noConfirmEquipId = equipId;
  // A locked slot is offered what the piece has now, in place of the draw. That comes from the
  // piece itself and not from an earlier offer, so a second draw doesn't build on the first.
  for (const [slot, drawn] of drawAttributes(equip))
    heroEquipMgr.putNoConfirmRandomAttr(slot, copyOf(locks.has(slot) ? equip.getRandomAttr(slot) : drawn));
  return Success;
});

serve('hero/equip/HeroEquipRecastConfirm', ({ heroMgr: { heroEquipMgr } }, { isNew }) => {
  const equip = heroEquipMgr.getHeroEquip(heroEquipMgr.noConfirmEquipId);
  if (!heroEquipMgr.noConfirmEquipId) return ConditionNotMet;
  // If the player keeps the old attributes, or the piece is gone, nothing is written, but the
  // recast is closed all the same.
  if (equip && isNew)
    for (const slot of heroEquipMgr.getNoConfirmRandomAttrKeys())
      equip.putRandomAttr(slot, copyOf(heroEquipMgr.getNoConfirmRandomAttr(slot)));
  endRecast(heroEquipMgr);
  return Success;
});

function endRecast(heroEquipMgr: HeroEquipMgr): void {
  heroEquipMgr.noConfirmEquipId = 0;
  heroEquipMgr.clearNoConfirmRandomAttrMap();
}

/**
 * Copies by way of the stringified form, so that the offer and the piece don't hold the same
 * object.
 */
const copyOf = (attr: HeroEquipAttr | null): HeroEquipAttr => HeroEquipAttr.create(attr?.stringify(false));

// ---- synthesis ----

/** A failure destroys some of the pieces and makes the next try more likely. What their levels have taken comes back. */
serve('hero/equip/HeroEquipSynthesis', (player, { idArr }) => {
  const { heroEquipMgr } = player.heroMgr;
  // Repeated and unknown ids drop out here, and the length check below notices it: [7, 7, 9]
  // leaves at most two pieces for three ids and is refused.
  const pieces = [...new Set(idArr)].flatMap((id) => heroEquipMgr.getHeroEquip(id) ?? []);
  const { color = 0, part = 0 } = pieces[0]?.basicConfig ?? {};
  const recipe = CDSynthesis.getData(color + 1);
  const isUsable = pieces.every(
    ({ heroId, isLock, basicConfig }) => !heroId && !isLock && basicConfig?.color === color && basicConfig.part === part,
  );
  if (!recipe || pieces.length !== recipe.expendNum || idArr.length !== pieces.length || !isUsable) return ParamError;
  const isMade = random() * 10_000 < SDHeroEquip.getHeroEquipSynthesisSuccessRate(player, recipe.color);
  // A success uses up all the pieces, since a slice to undefined runs to the end. A failure takes
  // the first ones in the order sent: with failDestroyNum 1, the second and later pieces stay,
  // levels and all.
  const used = pieces.slice(0, isMade ? undefined : recipe.failDestroyNum);
  const spent = refund(player, used);
  const [ids, counts] = [[...spent.getKeys()], [...spent.getValues()]];
  const kinds = ids.map(() => E_RewardType.Res);
  if (isMade) {
    const results = CEEquipBasic.quality.get(recipe.color)?.getValues() ?? [];
    const fitting = results.filter((row) => row.part === part);
    // The three arrays belong together by index, so the new piece goes to the front of each. With
    // 50 of resource 1 coming back, they end as [HeroEquipment, Res], [new id, 1] and [1, 50].
    kinds.unshift(E_RewardType.HeroEquipment);
    ids.unshift(fitting[Math.floor(random() * fitting.length)].id);
    counts.unshift(1);
    countDeed(player, E_TaskType.HeroEquipSynthesisQualityCount, 1, [recipe.color]);
  }
  // Before the others go: the new piece must not get the number of one of them.
  const reply = grant(player, kinds, ids, counts);
  for (const { id } of used) heroEquipMgr.removeHeroEquip(id);
  // If the piece with the open choice was among those used, the choice goes with it. Its id would
  // otherwise keep blocking recasts of other pieces.
  if (!heroEquipMgr.getHeroEquip(heroEquipMgr.noConfirmEquipId)) endRecast(heroEquipMgr);
  // Kept per colour of the result: with a failAddRate of 500, two failures in a row add up to
  // 1000, and a success sets it back to 0.
  heroEquipMgr.putSynthesisRateAdd(recipe.color, isMade ? 0 : heroEquipMgr.getSynthesisRateAdd(recipe.color) + recipe.failAddRate);
  return reply;
});
