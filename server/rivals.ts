// Invented players as the arena shows them: whoever comes there meets equals, however far he has come.
import { assign } from '../src/api/utils/assign';
import { CDHeroBase, CDPlayerWeapon } from '../src/data/excel';
import { Hero, Player, Weapon } from '../src/data/struct';
import { CETalentLevel } from '../src/shared/excel_extend/talent';
import { SDHero } from '../src/shared/server_data/SDHero';
import { SDPlayer } from '../src/shared/server_data/SDPlayer';

export const HIGHEST_LEVEL = 200;

/** Ends with the least level up to `most` that is enough, or else with `most`; a higher one is never worth less. */
export function raise(most: number, isEnoughAt: (level: number) => boolean): void {
  let [low, high] = [1, most];
  while (low < high) {
    const middle = Math.floor((low + high) / 2);
    if (isEnoughAt(middle)) high = middle;
    else low = middle + 1;
  }
  isEnoughAt(low);
}

/** One of the invented players with `share` of somebody's power, beside heroes as rare as his. `index` tells them apart. */
export function rivalOf(viewer: Player, team: readonly Hero[], invented: Player, index: number, share: number): Player {
  const rival = Player.create(JSON.parse(invented.stringify(true)));
  recruit(rival, team, index);
  arm(rival, viewer, index);
  train(rival, viewer, share);
  // What he lacks himself his heroes make up for.
  const { playerInfo, heroMgr } = rival;
  const heroPower = team.reduce((sum, { configId }) => sum + SDHero.calculateHeroPower(viewer, configId), 0);
  const missing = (heroPower + SDPlayer.getPlayerAttrPower(viewer)) * share - SDPlayer.getPlayerAttrPower(rival);
  for (const [seat, id] of heroMgr.getHeroTeam(0)?.getHeroValues().entries() ?? []) {
    const wanted = (SDHero.calculateHeroPower(viewer, team[seat].configId) * missing) / heroPower;
    raise(HIGHEST_LEVEL, (level) => {
      assign(heroMgr.getHero(id), { level });
      return SDHero.calculateHeroPower(rival, id) >= wanted;
    });
  }
  const level = Math.max(1, Math.round(viewer.playerInfo.level * share));
  assign(playerInfo, { level, power: SDPlayer.getBattleTotalPower(rival, 0) });
  return rival;
}

function recruit({ heroMgr }: Player, team: readonly Hero[], index: number): void {
  const seats = heroMgr.getHeroTeam(0);
  seats?.clearHeroMap();
  heroMgr.clearHeroMap();
  for (const [seat, { configId, level, starLevel, subStarLevel }] of team.entries()) {
    const free = CDHeroBase.dataMap.getValues().filter((row) => !heroMgr.getHero(row.id));
    const equals = free.filter(({ score }) => score === CDHeroBase.getData(configId)?.score);
    // Where no equal is left any other will do: the hero's row is gone, or his last equal stands in for such a one.
    const candidates = equals.length ? equals : free;
    const { id } = candidates[(index * 5 + seat) % candidates.length];
    heroMgr.putHero(id, Hero.create({ configId: id, level, starLevel, subStarLevel }));
    seats?.putHero(seat, id);
  }
}

function arm({ weaponMgr }: Player, viewer: Player, index: number): void {
  const weapons = CDPlayerWeapon.dataMap.getKeys();
  const id = weapons[index % weapons.length];
  const { level = 1, topped = 1 } = viewer.weaponMgr.getWeapon(viewer.weaponMgr.useWeaponId) ?? {};
  weaponMgr.putWeapon(id, Weapon.create({ id, level, topped }));
  weaponMgr.useWeaponId = id;
}

/** Talents stand for all that a client does not hear of an opponent. */
function train(rival: Player, viewer: Player, share: number): void {
  const strength = SDPlayer.getPlayerAttr(viewer);
  for (const talent of CETalentLevel.talentIdArr) {
    const wanted = (strength.get(talent) ?? 0) * share;
    const levels = CETalentLevel.addAttrNumMap.get(talent)?.size() ?? 0;
    raise(levels, (level) => {
      rival.talentMgr.putTalent(talent, level);
      return (SDPlayer.getPlayerAttr(rival).get(talent) ?? 0) >= wanted;
    });
  }
}
