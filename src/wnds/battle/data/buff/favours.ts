// What the arena and the royales add, for a week or a season, to the weapons and heroes that they favour.
import { CDHeroRandPro, CDRandPlayerPro } from '../../../../data/excel';
import type { BattleBuff, Player } from '../../../../data/struct';
import type { PlayerActor, SBDWorld } from '../../../../data/struct_battle';
import { E_NumDepth } from '../../../../shared/enums';
import { BDAddBuff } from './BDAddBuff';

const favoursOf = ({ bossBattle }: SBDWorld, owner: Player): BattleBuff | null =>
  owner.battleMgr.getBattleBuff(bossBattle?.param.playType ?? 0);

/** Over 10000, of the power of his hits. */
export function heroFavour(world: SBDWorld, owner: Player, heroId: number): number {
  const favours = favoursOf(world, owner);
  return favours?.getHeroBuff(heroId) ? (CDHeroRandPro.getData(favours.heroAttrBuff)?.addHeroNum ?? 0) : 0;
}

/** For the weapon that the player fights with. */
export function favourWeapon(player: PlayerActor, owner: Player): void {
  const bonus = CDRandPlayerPro.getData(favoursOf(player.world, owner)?.getWeaponAttrBuff(player.player.weapon.config.id));
  if (bonus) BDAddBuff.processActorBuff(player, bonus.addPlayerNum, E_NumDepth.FixedSkillBuff, bonus.addPlayerPro);
}
