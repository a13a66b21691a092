// The weapons and heroes that the arena and the royales favour. They are drawn by the number of the week or of the season, so all
// players have the same ones, also after the server was started anew.
import { Random } from '../../src/api/math/Random';
import { E_Timer } from '../../src/api/timer/E_Timer';
import { TimerUtils } from '../../src/api/timer/TimerUtils';
import { CDBattleBuff, CDHeroBase, CDHeroRandPro, CDPlayerWeapon, CDRandPlayerPro } from '../../src/data/excel';
import { BattleBuff, type Player } from '../../src/data/struct';
import { E_BattleType, E_ServerActivityType } from '../../src/shared/enums';
import { eachDay } from '../days';
// A new season has to begin before its bonuses are drawn.
import './royales';

/** The online royale keeps its bonuses for a season, the others for a week. */
function periodOf({ activityMgr }: Player, type: E_BattleType, now: number): number {
  const season = type === E_BattleType.TimeExtreme ? activityMgr.getActivityInfo(E_ServerActivityType.PVPChicken) : null;
  return Math.floor((season?.startTime ?? TimerUtils.getWeekZeroTime(now)) / E_Timer.Day);
}

/** So many different ones. */
function some(dice: Random, ids: readonly number[], count: number): number[] {
  const left = [...ids];
  return Array.from({ length: Math.min(count, ids.length) }, () => left.splice(dice.random(0, left.length - 1), 1)[0]);
}

function byWeight(dice: Random, rows: readonly { readonly id: number; readonly weight: number }[]): number {
  let left = dice.randBySeed(rows.reduce((sum, { weight }) => sum + weight, 0));
  return rows.find(({ weight }) => (left -= weight) < 0)?.id ?? 0;
}

function draw({ battleType, randWeapon, randHero }: CDBattleBuff, period: number): BattleBuff {
  const dice = new Random(period * 100 + battleType);
  const buff = BattleBuff.create({ type: battleType, heroAttrBuff: byWeight(dice, CDHeroRandPro.dataMap.getValues()) });
  for (const id of some(dice, CDHeroBase.dataMap.getKeys(), randHero)) buff.putHeroBuff(id, 1);
  for (const id of some(dice, CDPlayerWeapon.dataMap.getKeys(), randWeapon)) {
    buff.putWeaponBuff(id, 1);
    buff.putWeaponAttrBuff(id, byWeight(dice, CDRandPlayerPro.dataMap.getValues()));
  }
  return buff;
}

eachDay((player, now) => {
  for (const row of CDBattleBuff.dataMap.getValues())
    player.battleMgr.putBattleBuff(row.battleType, draw(row, periodOf(player, row.battleType, now)))?.destroy();
});
