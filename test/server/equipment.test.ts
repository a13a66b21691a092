/*
 * Checks how endow converts equipment attributes that were given to the player into attributes of
 * the hero. One sits on a piece and one still waits to be confirmed, and both must be converted.
 */
import { expect, test } from 'vitest';
import { endow } from '../../server/equipment';
import { HeroEquip, HeroEquipAttr } from '../../src/data/struct';
import { E_AttrAddType, E_HeroAttrType, E_HeroEquipPart, E_PlayerPropertyId } from '../../src/shared/enums';
import { CEVicePro } from '../../src/shared/excel_extend/equipment';
import { fixturePlayer } from '../support/player';

const { Player, Hero } = E_AttrAddType;

test('what pieces from before gave to the player goes to their hero, once, and keeps its grade', () => {
  const player = fixturePlayer();
  const { heroEquipMgr } = player.heroMgr;
  const [attack, health] = [
    [E_PlayerPropertyId.Attack, 85],
    [E_PlayerPropertyId.Health, 150],
  ].map(([attrId, attrValue]) => HeroEquipAttr.create({ attrType: Player, attrId, attrValue }));
  const piece = HeroEquip.create({ id: 900, configId: 312 });
  piece.putRandomAttr(1, attack);
  heroEquipMgr.putHeroEquip(piece.id, piece);
  heroEquipMgr.putNoConfirmRandomAttr(1, health);
  // The second run must change nothing: 85 becomes 170 and 150 becomes 300, where doubling again
  // would give 340 and 600. The results are read from the same two objects, so the change has to
  // happen in place.
  for (let i = 0; i < 2; i++) endow(player);
  const told = [attack, health].map(({ attrType, attrId, attrValue }) => [attrType, attrId, attrValue]);
  expect(told).toEqual([
    [Hero, E_HeroAttrType.Attack, 170],
    [Hero, E_HeroAttrType.Hp, 300],
  ]);
  expect(told.map(([type, id, value]) => CEVicePro.getTag(E_HeroEquipPart.Ornament, type, id, value))).toEqual(['a', 'd']);
});
