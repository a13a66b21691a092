// Players whom nobody plays: they rent cells, can be raided and robbed, and keep the rankings company.
import type { ValueOf } from '../src/api/net/kinds';
import { E_Timer } from '../src/api/timer/E_Timer';
import { ITimer } from '../src/api/timer/ITimer';
import { assign } from '../src/api/utils/assign';
import { CDChapterAuto, CDHeroBase } from '../src/data/excel';
import { Hero, type Player } from '../src/data/struct';
import { E_PlayerPropertyId, E_ResId } from '../src/shared/enums';
import type { PlayerSummary } from '../src/shared/protocols/gameServer/common';
import { SDPlayer } from '../src/shared/server_data/SDPlayer';
import { newPlayer } from './newPlayer';

const NAMES = [
  '铁拳阿武',
  '糖醋排骨',
  '云中鹤',
  '夜猫子教练',
  '一拳超甜',
  '老陈拳馆',
  '橘子汽水',
  '风里来浪里去',
  '月亮不营业',
  '胖虎',
  '沙袋杀手',
  '小石头',
  '星际武痴',
  '咏春小白',
  '豆浆油条',
  '无影脚李四',
  '银河保安队',
  '别打脸',
  '馆长本长',
  '晚风',
];
const TEAM = 4;
const EARNED = [E_ResId.Coin, E_ResId.Book, E_ResId.EnergyShards];

let players: Player[] | null = null;

/** Rarity counts for more than levels: nobody has commoner heroes than those who stand below him. */
function teamOf(rank: number): CDHeroBase[] {
  const heroes = CDHeroBase.dataMap.getValues().toSorted((a, b) => a.score - b.score);
  const first = Math.round((rank * (heroes.length - TEAM)) / (NAMES.length - 1));
  return heroes.slice(first, first + TEAM);
}

/** The first ones are beginners, the last ones have come far. */
export function others(): readonly Player[] {
  players ??= NAMES.map((name, i) => {
    const levels = CDChapterAuto.dataMap.getValues().filter(({ smallLevel }) => smallLevel === 1);
    const now = ITimer.getServerTime();
    const player = newPlayer(`other_${i + 1}`, name, { id: '', name: '' }, now - (i + 1) * E_Timer.Day);
    const heroes = CDHeroBase.dataMap.getKeys();
    const team = player.heroMgr.getHeroTeam(0);
    for (const [seat, { id: configId, startLevel }] of teamOf(i).entries()) {
      player.heroMgr.putHero(configId, Hero.create({ configId, level: 1 + 2 * i, starLevel: startLevel }));
      team?.putHero(seat, configId);
    }
    player.putProperty(E_PlayerPropertyId.Popularity, 50 * i * i);
    // Each is good at something else.
    for (const [k, resId] of EARNED.entries()) player.business.putEarnSpeed(resId, (10 + 12 * ((i + 7 * k) % NAMES.length) ** 2) >> k);
    const { chapterId, level: bossLevel } = levels[Math.min(i, levels.length - 1)];
    assign(player.chapter, { chapterId, bossLevel });
    player.battleMgr.challengeMgr.level = 1 + Math.floor(i / 3);
    const { playerInfo } = player;
    assign(playerInfo, {
      level: 1 + i,
      headIcon: heroes[i % heroes.length],
      online: i % 3 === 0,
      logoutTime: now - i * E_Timer.Hour,
    });
    playerInfo.power = SDPlayer.getBattleTotalPower(player, 0, false);
    return player;
  });
  return players;
}

export const summaryOf = (player: Player): ValueOf<typeof PlayerSummary> => SDPlayer.playerDataToPlayerInfo(player);

/** The weapon in use, as an opponent's client gets it. */
export function weaponOf({ weaponMgr }: Player) {
  const { level = 1, topped = 1, subTopped = 0 } = weaponMgr.getWeapon(weaponMgr.useWeaponId) ?? {};
  return { weaponId: weaponMgr.useWeaponId, level, startLevel: topped, subStartLevel: subTopped };
}

interface Server {
  readonly roles: { readonly all: readonly { readonly player: Player }[] };
}

/** Those whom nobody plays, and those whom somebody does. */
export const everybody = ({ roles }: Server): Player[] => [...others(), ...roles.all.map(({ player }) => player)];
