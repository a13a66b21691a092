// Who did how much damage, for the table on the result screen.
import { HashMap } from '../../../../api/struct/HashMap';
import { type SBDActor, SBDCalculatePowerItem, type SBDHit, type SBDLiving, type SBDWorld } from '../../../../data/struct_battle';
import { E_BattleConfig, E_BattleSkillType } from '../../../../shared/enums';
import { attackerOf } from '../actors/attackerOf';

/** Skills of weapons belong to a family of battle skills. */
const familyOfWeapon = (weaponId: number): number => 100_000 * (10 + (weaponId % 1000));

export class BDHitCalculate {
  /** Only what the signed-in player's side does to others counts. A bullet's damage is its firer's, a creature's its owner's. */
  static receiveHit(receiver: SBDActor, hit: SBDHit, before: number, { hp }: SBDLiving): void {
    const lostHp = before - hp;
    const { calculatePower } = receiver.world;
    const attacker = hit.sender && attackerOf(hit.sender);
    if (!attacker || attacker === receiver || attacker.campIndex !== 0) return;
    if (hit.skillType === E_BattleSkillType.Select) {
      HashMap.addV(calculatePower.selectSkill, hit.skillId, lostHp);
      return;
    }
    const fighter = attacker.summoned?.belongActor ?? attacker;
    const isNormal = hit.skillId < E_BattleConfig.HeroSpecialSkillStartId;
    if (fighter.hero) count(heroItem(receiver.world, fighter.hero.config.id), isNormal, lostHp);
    if (!fighter.player) return;
    count(calculatePower.player, isNormal, lostHp);
    // The weapon's own skill is listed with the picked ones.
    const weaponId = fighter.player.weapon.config?.id ?? 0;
    if (!isNormal && weaponId % 1000 > 0) HashMap.addV(calculatePower.selectSkill, familyOfWeapon(weaponId), 0);
  }

  /** For the testers' window. */
  static getPowerInfo({ calculatePower: { player, hero, selectSkill } }: SBDWorld): string {
    const lines = [`player: ${Math.floor(player.normal)} + ${Math.floor(player.skill)}`];
    for (const [i, id] of hero.getKeys().entries()) {
      const { normal, skill } = hero.getValues()[i];
      lines.push(`hero ${id}: ${Math.floor(normal)} + ${Math.floor(skill)}`);
    }
    for (const [i, id] of selectSkill.getKeys().entries()) lines.push(`skill ${id}: ${Math.floor(selectSkill.getValues()[i])}`);
    return lines.join('\n');
  }
}

function count(item: SBDCalculatePowerItem, isNormal: boolean, lostHp: number): void {
  if (isNormal) item.normal += lostHp;
  else item.skill += lostHp;
}

function heroItem({ calculatePower }: SBDWorld, heroId: number): SBDCalculatePowerItem {
  const known = calculatePower.getHero(heroId);
  if (known) return known;
  const item = SBDCalculatePowerItem.create();
  calculatePower.putHero(heroId, item);
  return item;
}
