/** What worn equipment adds to its hero and to the player, and the odds of making better equipment. */
import { HashMap } from '../../api/struct/HashMap';
import { type CDEquipBasic, CDSuitPro, CDSynthesis } from '../../data/excel';
import type { HeroEquip, Player } from '../../data/struct';
import { type E_AttrAddType, E_BIZConfig } from '../enums';
import { CEEquipLevel } from '../excel_extend/equipment';
import type { Amounts } from './amounts';

export class SDHeroEquip {
  static getAttrBySingleEquip(player: Player, equipId: number, addType: E_AttrAddType, output: Amounts = new HashMap()): Amounts {
    const equip = player.heroMgr.heroEquipMgr.getHeroEquip(equipId);
    if (equip) addEquip(equip, addType, output);
    return output;
  }

  /** All that a hero wears, and its suits. */
  static getAttrByHeroAllEquip(player: Player, heroId: number, addType: E_AttrAddType, output: Amounts = new HashMap()): Amounts {
    const { heroEquipMgr } = player.heroMgr;
    const suits: Amounts = new HashMap();
    for (const equipId of player.heroMgr.getHero(heroId)?.getEquipValues() ?? []) {
      const equip = heroEquipMgr.getHeroEquip(equipId);
      const row = equip && addEquip(equip, addType, output);
      if (row) HashMap.addV(suits, row.suit, 1);
    }
    for (const [i, suitId] of suits.getKeys().entries()) addSuit(CDSuitPro.getData(suitId), suits.getValues()[i], addType, output);
    return output;
  }

  /** How many pieces of a piece's suit are worn by the hero who wears it. */
  static getSuitHeroWearCount(player: Player, equip: HeroEquip, equipRow?: CDEquipBasic | null, suitRow?: CDSuitPro | null): number {
    const { heroEquipMgr } = player.heroMgr;
    const suit = suitRow ?? CDSuitPro.getData((equipRow ?? equip.basicConfig)?.suit);
    const worn = player.heroMgr.getHero(equip.heroId)?.getEquipValues() ?? [];
    return suit ? worn.filter((id) => heroEquipMgr.getHeroEquip(id)?.basicConfig?.suit === suit.id).length : 0;
  }

  /** Over 10000, with what earlier failures have added. */
  static getHeroEquipSynthesisSuccessRate(player: Player, synthesisId: number): number {
    const row = CDSynthesis.getData(synthesisId);
    return row ? row.successRate + player.heroMgr.heroEquipMgr.getSynthesisRateAdd(synthesisId) : 0;
  }
}

/** Adds the main property, raised by the level, and the random attributes; gives the piece's row. */
function addEquip(equip: HeroEquip, addType: E_AttrAddType, output: Amounts): CDEquipBasic | null {
  const row = equip.basicConfig;
  if (!row) {
    console.warn(`getAttrByHeroEquip-英雄装备配置未找到:${equip.configId}`);
    return null;
  }
  if (row.proType === addType) {
    const rate = CEEquipLevel.equipLevelAttrAdd.get(row.color)?.get(equip.level) ?? 0;
    HashMap.addV(output, row.proId, row.proNum * (1 + rate / E_BIZConfig.PERCENT_BASE));
  }
  for (const { attrType, attrId, attrValue } of equip.getRandomAttrValues())
    if (attrType === addType) HashMap.addV(output, attrId, attrValue);
  return row;
}

/** The bonuses of a suit add up: whoever wears four pieces has the one for two as well. */
function addSuit(suit: CDSuitPro | null, worn: number, addType: E_AttrAddType, output: Amounts): void {
  for (const [i, needed] of (suit?.equipNum ?? []).entries())
    if (suit && worn >= needed && suit.addType[i] === addType) HashMap.addV(output, suit.proId[i], suit.proNum[i]);
}
